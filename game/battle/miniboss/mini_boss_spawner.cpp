// Places a mini-boss in a scene, by difficulty. Nobody sets it up: it keeps its own hit points and damage.
#include "engine/object/template.h"
#include "engine/object/world.h"
#include "game/app/game_manager.h"

namespace game::miniboss {
namespace {

class MiniBossSpawner : public engine::Component {
 public:
  engine::TemplateRef prefabMedium, prefabHard, prefabCrazy;
  bool spawnOnStart = true;

  void SpawnByCurrentGameMode() { Spawn(GameManager::Instance()->trialModePlay); }
  void Spawn(TrialModePlay difficulty) {
    if (difficulty == TrialModePlay::NORMAL) engine::Clone(*prefabMedium);
    if (difficulty == TrialModePlay::HARD) engine::Clone(*prefabHard);
    if (difficulty == TrialModePlay::CRAZY) engine::Clone(*prefabCrazy);
  }

  void Start() override {
    if (spawnOnStart) SpawnByCurrentGameMode();
  }
};
DESCRIBE(MiniBossSpawner, prefabMedium, prefabHard, prefabCrazy, spawnOnStart, SpawnByCurrentGameMode, Spawn);

}  // namespace
}  // namespace game::miniboss
