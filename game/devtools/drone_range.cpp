// The scene "TestDrone": one drone fights a crowd that comes back, as in a try-now battle. The Gallery's page
// "Drones" leads to it.
//
//   DRONE=3 ./play --scene TestDrone --level 30      with DRONE_SPECIAL=1 it opens with its special attack
#include <cstdlib>

#include "engine/object/scoped.h"
#include "game/app/game_manager.h"
#include "game/app/scene_names.h"
#include "game/battle/drones/fleet/drone_hud.h"
#include "game/battle/player/player.h"
#include "game/core/game_event_manager.h"
#include "game/state/drones/player_drone_data_manager.h"

namespace game::drones {
namespace {

struct DroneOnShow {
  int index = 0, level = 1;
};
engine::Scoped<std::optional<DroneOnShow>> chosenDrone(engine::Scope::App);

void ShowOnRange(DroneOnShow drone) {
  *chosenDrone = drone;
  KtSceneSystem::LoadScene("TestDrone");
}

// A cell for each drone that flies, at its first and its top level.
class DroneRoster : public Component {
 public:
  TemplateRef cell;

  void Created() override {
    const PlayerDroneDataManager& all = *PlayerDroneDataManager::Instance();
    for (int index = 0; index < all.NumDronesAvailable(); ++index) {
      if (!all.GetDroneEntityObject(index)) continue;
      for (const int level : {1, SOPlayerDrone::MAX_UPGRADE_LEVEL})
        AddCell(*all.GetDroneProfile(index), level);
    }
  }

 private:
  void AddCell(const SOPlayerDrone& drone, int level) {
    SceneObject& made = engine::Clone(*cell, {.parent = object});
    const std::string caption = engine::Format("{0} {1}", drone.droneName, level);
    made.name = engine::Name(caption);
    made.FindBelow("Picture")->Get<engine::Image>()->picture = drone.icon;
    made.FindBelow("Caption")->Get<engine::Label>()->SetText(caption);
    made.Get<engine::Button>()->onClick.Add(this, [index = drone.index, level] {
      ShowOnRange({index, level});
    });
  }
};
DESCRIBE(DroneRoster, cell);

class DroneRange : public Component {
 public:
  static constexpr int kOrder = -10;  // chooses the mode before the fleet looks at it
  Ref<engine::Label> headline;

  void NextDrone() {
    const PlayerDroneDataManager& all = *PlayerDroneDataManager::Instance();
    do {
      shown.index = (shown.index + 1) % all.NumDronesAvailable();
    } while (!all.GetDroneEntityObject(shown.index));
    ShowOnRange(shown);
  }
  void SwitchLevel() { ShowOnRange({shown.index, shown.level == 1 ? SOPlayerDrone::MAX_UPGRADE_LEVEL : 1}); }
  void ToGallery() { KtSceneSystem::LoadScene("Gallery"); }

  void Start() override {
    const char* asked = std::getenv("DRONE");
    const int level = std::clamp(engine::App().options.level, 1, SOPlayerDrone::MAX_UPGRADE_LEVEL);
    shown = std::exchange(*chosenDrone, {}).value_or(DroneOnShow{asked ? std::atoi(asked) : 0, level});
    PlayerDroneDataManager& all = *PlayerDroneDataManager::Instance();
    if (const SOPlayerDrone* profile = all.GetDroneProfile(shown.index))
      headline->SetText(profile->droneName);
    GameManager::Instance()->modePlay = GamePlayMode::TryNow;
    all.SetTryDrone(shown.index, kNoDrone);
    tried = &all;
    PlayerDroneGameplayManager::Instance()->droneLevelToTry = shown.level;
    Player::Instance()->playerController->isDoneIntroShip = true;
    After(0.05f, &DroneRange::ClearClouds);
    Every(2, &DroneRange::Scratch);
    if (std::getenv("DRONE_SPECIAL")) After(0.5f, &DroneRange::ForceSpecial);
  }
  void Destroyed() override {
    if (tried) tried->StopTryDrone();
  }

 private:
  void ClearClouds() { GameEventManager::TriggerEvent(KtCommonDatas::ShowGameplayUI); }
  // For the drones that heal, or answer blows.
  void Scratch() { Player::Instance()->Health->TakeDamage(1); }
  void ForceSpecial() {
    for (PlayerDroneEntity* drone : PlayerDroneGameplayManager::Instance()->Flying())
      drone->ForceAttackSpecial();
  }

  DroneOnShow shown;
  Ref<PlayerDroneDataManager> tried;
};
DESCRIBE(DroneRange, headline, NextDrone, SwitchLevel, ToGallery);

}  // namespace
}  // namespace game::drones
