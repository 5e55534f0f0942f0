// Chapter data that scenes and assets may hold, and that no battle reads.
#include "engine/skeleton/skeleton.h"
#include "game/battle/enemies/level/chapter_set.h"
#include "game/core/singletons.h"

namespace game {

// Lets a scene name the chapters that it belongs with.
class ChapterManager : public Singleton<ChapterManager> {
 public:
  std::vector<engine::ConfigRef<EnemyChapterRuntimeDataSO>> chapters;
};
DESCRIBE(ChapterManager, chapters);

// The older form of EnemyChapterRuntimeDataSO.
struct EnemyChapterDataSO {
  std::vector<engine::SkeletonRef> baseEnemies;
  EnemyChapterRuntimeDataSO::Templates specialEnemies, captainEnemies, traps;
  EnemyChapterRuntimeDataSO::Templates bosses, bossesHard, bossesCrazy;
};
DESCRIBE(EnemyChapterDataSO, baseEnemies, specialEnemies, captainEnemies, traps, bosses, bossesHard,
         bossesCrazy);

}  // namespace game
