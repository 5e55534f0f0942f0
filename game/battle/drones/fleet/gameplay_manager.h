// Flies up to two drones beside the ship. Which ones come and go is up to a state that the battle's mode
// chooses, see manager_states.h. A battle gets drones, their bars and their pickups with the template
// "drones/fleet". A drone whose profile names no template is wanted in its slot, but does not fly.
#pragma once

#include "game/battle/drones/body/drone_entity.h"
#include "game/battle/drones/fleet/manager_states.h"
#include "game/core/singletons.h"

namespace game::drones {

class PlayerDroneGameplayManager : public OSingeton<PlayerDroneGameplayManager> {
 public:
  enum class PlayerPosition { CLOSE_BY_LEFT_BOUND, INSIDE, CLOSE_BY_RIGHT_BOUND };
  struct Slot {
    int droneIndex = kNoDrone, droneLevel = 0;  // of the drone that is wanted
    Ref<PlayerDroneEntity> drone;               // the one that flies
    engine::Event<int, int> onChangedDrone;     // the old and the new index
  };

  Ref<SceneObject> mount;  // holds the anchors and the scanner, and goes onto the ship
  // Near an edge the drone that would leave the screen takes the reserve on the ship's other side.
  Ref<SceneObject> positionDroneLeft, positionDroneRight, positionDroneLeftReserve, positionDroneRightReserve;
  float playerRelativePositionXLimitUsePositionReserve = 1;  // share of half the screen's width
  Ref<PlayerDroneTargetScanner> scanner;
  bool isSpawnEquippedDroneOnChangeShip = true, isSpawnEquippedDroneInPvP = true;
  int droneLevelToTry = 1;
  TemplateRef pickup;
  float pickupWeight = 10;  // among the random drops

  // The part that a boss has dropped in this battle.
  int droneIndexCollectedCurrentLevel = -1, partIndexCollectedCurrentLevel = -1;

  Slot& At(Side side) { return slots[static_cast<int>(side)]; }
  std::vector<PlayerDroneEntity*> Flying() const;
  const PlayerDroneGameplayManagerState* CurrentState() const { return currentState.get(); }

  // kNoDrone empties the slot. `onSpawned` is called if the drone appears.
  void ChangeDrone(Side side, int droneIndex, int droneLevel = 0, engine::Callback<> onSpawned = {});
  void CollectDroneBonusItem(int newDroneIndex);
  void RemoveAllDrones();
  void SaveDroppedPart();

  void Start() override;
  void Step() override;
  void Destroyed() override;

 private:
  Routine SetUpAfterIntro();
  std::unique_ptr<PlayerDroneGameplayManagerState> StateOfMode();
  void OfferPickups();
  PlayerDroneEntity* EntityOf(int droneIndex);
  void FollowEdgeRule();
  void OnPowerUp(int bulletLevel);
  void OnLevelWin();

  std::array<Slot, 2> slots;
  std::vector<Ref<PlayerDroneEntity>> cacheSpawnedDroneEntities;  // by drone index
  std::unique_ptr<PlayerDroneGameplayManagerState> currentState;
  PlayerPosition currentPlayerPosition = PlayerPosition::INSIDE;
  bool isWon = false;
};

}  // namespace game::drones
