// The last minutes of a run have a music of their own.
#include "game/battle/survivor/run/chapter_gameplay_manager.h"
#include "game/fx/sound_manager.h"

namespace game {

class RunMusic : public engine::Component {
 public:
  int finale = 840;  // seconds on the run's clock

  void Update() override {
    const engine::Ref<ChapterGameplayManager> run = ChapterGameplayManager::Instance();
    if (plays || run->Time < finale || run->State != GameplayState::Playing) return;
    plays = true;
    SoundManager::PlayBossMusic();
  }

 private:
  bool plays = false;
};
DESCRIBE(RunMusic, finale);

}  // namespace game
