#include "game/battle/enemies/level/chapter_set.h"
#include "game/core/singletons.h"

namespace game {

// Lets a scene name the chapters that it belongs with.
class ChapterManager : public Singleton<ChapterManager> {
 public:
  std::vector<engine::ConfigRef<EnemyChapterRuntimeDataSO>> chapters;
};
DESCRIBE(ChapterManager, chapters);

}  // namespace game
