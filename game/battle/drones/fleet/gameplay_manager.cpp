/*
 * Runs the two drone slots of a battle. After the ship's intro it picks one state object by game
 * mode; that state is updated in each step and told of pickups and removals. Slots are filled and
 * emptied through ChangeDrone, which reuses one cached object per drone and tells the slot's
 * listeners. Once the level is won, no further drone can enter. Each step also moves drones to
 * reserve anchors when the ship nears the side of the play area.
 */
#include "game/battle/drones/fleet/gameplay_manager.h"

#include "game/app/game_manager.h"
#include "game/battle/drops/drop_bonus_manager.h"
#include "game/battle/player/player.h"
#include "game/core/game_event_manager.h"
#include "game/core/play_area.h"
#include "game/state/drones/player_drone_data_manager.h"

namespace game::drones {

DESCRIBE(PlayerDroneGameplayManager, mount, positionDroneLeft, positionDroneRight, positionDroneLeftReserve,
         positionDroneRightReserve, playerRelativePositionXLimitUsePositionReserve, scanner,
         isSpawnEquippedDroneOnChangeShip, isSpawnEquippedDroneInPvP, droneLevelToTry, pickup, pickupWeight);

// --- The battle's start and end ---

void PlayerDroneGameplayManager::Start() {
  // Without a player no state is ever made, and Step then does nothing.
  if (!Player::Instance()) return;
  mount->SetParent(Player::Instance()->object, engine::KeepPlace::Local);
  scanner->SetUp();
  Run(SetUpAfterIntro());
}

Routine PlayerDroneGameplayManager::SetUpAfterIntro() {
  const Ref<PlayerController> controller = Player::Instance()->playerController;
  while (controller && !controller->isDoneIntroShip) co_await engine::NextTick();
  // The controller can disappear during the intro, which ends the loop as well, so it is tested
  // again here.
  if (!controller) co_return;
  // Must precede the state's SetUp: while the cache is empty, EntityOf finds no drone for any
  // index.
  cacheSpawnedDroneEntities.resize(PlayerDroneDataManager::Instance()->NumDronesAvailable());
  OfferPickups();
  currentState = StateOfMode();
  currentState->SetUp(*this);
  GameEventManager::StartListening(KtCommonDatas::LevelWin, this, &PlayerDroneGameplayManager::OnLevelWin);
  controller->PowerUpAction.Add(this, &PlayerDroneGameplayManager::OnPowerUp);
}

std::unique_ptr<PlayerDroneGameplayManagerState> PlayerDroneGameplayManager::StateOfMode() {
  using WithLifetime = PlayerDroneGameplayManagerStatePlayUsingLifeTimeMechanics;
  switch (GameManager::Instance()->modePlay) {
    case GamePlayMode::Tutorial:
      return std::make_unique<PlayerDroneGameplayManagerStateTutorial>();
    case GamePlayMode::TryNow:
      if (!PlayerDroneDataManager::Instance()->isInTryNowMode)
        return std::make_unique<PlayerDroneGameplayManagerStateTryNowShipWithoutDrone>();
      return std::make_unique<PlayerDroneGameplayManagerStateTryNowDrone>();
    case GamePlayMode::PVP:
      return std::make_unique<WithLifetime>(isSpawnEquippedDroneInPvP);
    default:
      // PvP and the remaining modes share one state class and differ in the flag that decides
      // about the equipped drones.
      return std::make_unique<WithLifetime>(isSpawnEquippedDroneOnChangeShip);
  }
}

// Drone pickups join the battle's drops only if there is a drone for them to bring.
void PlayerDroneGameplayManager::OfferPickups() {
  if (!DropBonusManager::IsExistInstance() || CraftedDronesThatFly().empty()) return;
  DropBonusManager& drops = *DropBonusManager::Instance();
  drops.allItemTypes.push_back({DropBoosterType::Drone, pickup});
  for (DropTable* table : {&drops.randomDropBonusOnCampaign, &drops.randomDropBonusOnChapter})
    table->push_back({DropBoosterType::Drone, pickupWeight});
}

void PlayerDroneGameplayManager::OnLevelWin() {
  // Set before the slots are emptied: from here on ChangeDrone turns every requested index into
  // kNoDrone, whoever asks.
  isWon = true;
  for (const Side side : kSides) ChangeDrone(side, kNoDrone);
}

void PlayerDroneGameplayManager::SaveDroppedPart() {
  PlayerDroneDataManager& owned = *PlayerDroneDataManager::Instance();
  const int drone = droneIndexCollectedCurrentLevel, part = partIndexCollectedCurrentLevel;
  // A negative index means that there is nothing to save. Ownership is tested again, since the
  // part may have been collected after it dropped.
  if (drone >= 0 && part >= 0 && !owned.IsDronePartCollected(drone, part))
    owned.CollectDronePart(drone, part);
}

void PlayerDroneGameplayManager::Destroyed() {
  // There is no state yet if the battle is torn down during the intro.
  if (currentState) currentState->OnDestroy();
  OSingeton::Destroyed();
}

// --- Slots ---

std::vector<PlayerDroneEntity*> PlayerDroneGameplayManager::Flying() const {
  std::vector<PlayerDroneEntity*> flying;
  for (const Slot& slot : slots) {
    if (slot.drone) flying.push_back(slot.drone.Get());
  }
  return flying;
}

// Sends the slot's present drone away and brings the new one, if there is one. With kNoDrone it
// just empties the slot. Asking for the drone that is already there starts it afresh: it is sent
// off and at once taken back by SetupSpawn.
void PlayerDroneGameplayManager::ChangeDrone(Side side, int droneIndex, int droneLevel,
                                             engine::Callback<> onSpawned) {
  if (isWon) droneIndex = kNoDrone;
  // There is one object for each drone, so it gives up the other slot.
  const Side other = side == Side::Left ? Side::Right : Side::Left;
  // If drone 2 flies on the left and is wanted on the right, the left slot is emptied first, and
  // the same object, already leaving, is then set up on the right. The inner call passes kNoDrone,
  // so it goes no deeper.
  if (droneIndex != kNoDrone && At(other).droneIndex == droneIndex) ChangeDrone(other, kNoDrone);

  Slot& slot = At(side);
  const int old = std::exchange(slot.droneIndex, droneIndex);
  slot.droneLevel = droneLevel;
  if (slot.drone) slot.drone->FlyAwayOnOutOfEnergy();
  // Null for kNoDrone and also for a drone without a template. The slot then keeps the requested
  // index but has no drone, so code that needs one must test slot.drone.
  slot.drone = EntityOf(droneIndex);
  if (slot.drone) {
    const Ref<SceneObject>& anchor = side == Side::Left ? positionDroneLeft : positionDroneRight;
    // Placed and turned before it is switched on, so that it does not show up where it last was.
    slot.drone->object->SetWorldPosition(anchor->WorldPosition());
    slot.drone->object->SetAngle(0);
    slot.drone->object->SetActive(true);
    slot.drone->moveControl->moveAnchor = anchor;
    // Stats come before SetupSpawn, which takes the first cooldowns from them. The ship's power is
    // read now because OnPowerUp reaches just the drones in flight.
    slot.drone->UpdateStats(droneLevel, Player::Instance()->PowerLevel());
    slot.drone->SetupSpawn(*scanner);
    onSpawned();
  }
  // Raised for an emptied slot too, and last, so that listeners find the slot complete. onSpawned,
  // in contrast, runs only when a drone came.
  slot.onChangedDrone.Raise(old, droneIndex);
}

PlayerDroneEntity* PlayerDroneGameplayManager::EntityOf(int droneIndex) {
  if (droneIndex < 0 || droneIndex >= std::ssize(cacheSpawnedDroneEntities)) return nullptr;
  Ref<PlayerDroneEntity>& cached = cacheSpawnedDroneEntities[droneIndex];
  const TemplateRef source = PlayerDroneDataManager::Instance()->GetDroneEntityObject(droneIndex);
  // Cloned inactive, so that ChangeDrone can place it first. The clone stays in the cache when it
  // leaves its slot and is used again the next time.
  if (!cached && source) cached = engine::Clone(*source, {.active = false}).Get<PlayerDroneEntity>();
  return cached.Get();
}

void PlayerDroneGameplayManager::CollectDroneBonusItem(int newDroneIndex) {
  // A pickup taken before the state exists has no effect.
  if (currentState) currentState->OnCollectedDroneBonusItem(newDroneIndex);
}

void PlayerDroneGameplayManager::RemoveAllDrones() {
  for (const Side side : kSides) ChangeDrone(side, kNoDrone);
  // The state is told after both slots are empty.
  if (currentState) currentState->OnRemoveAllDrones();
}

void PlayerDroneGameplayManager::OnPowerUp(int bulletLevel) {
  for (PlayerDroneEntity* drone : Flying()) drone->ChangedShipPowerLevel(bulletLevel);
}

// --- In flight ---

void PlayerDroneGameplayManager::Step() {
  if (!currentState || !Ship()) return;
  // The state goes first, as it may change the slots that the edge rule then reads.
  currentState->OnUpdate();
  FollowEdgeRule();
}

void PlayerDroneGameplayManager::FollowEdgeRule() {
  using enum PlayerPosition;
  // With a width of 10 and a share of 0.8 the limit is 4. At x = -4.5 the left drone moves to the
  // right reserve anchor and the right one keeps its own; at exactly 4 the ship still counts as
  // inside.
  const float limit = playerRelativePositionXLimitUsePositionReserve * UIPosToWorld::Get().width / 2;
  const float x = ShipPosition().x;
  const PlayerPosition now = x < -limit ? CLOSE_BY_LEFT_BOUND : x > limit ? CLOSE_BY_RIGHT_BOUND : INSIDE;
  // Anchors are assigned when the ship passes from one zone to another, not in every step.
  if (std::exchange(currentPlayerPosition, now) == now) return;
  if (const auto& left = At(Side::Left).drone)
    left->moveControl->moveAnchor =
        now == CLOSE_BY_LEFT_BOUND ? positionDroneRightReserve : positionDroneLeft;
  if (const auto& right = At(Side::Right).drone)
    right->moveControl->moveAnchor =
        now == CLOSE_BY_RIGHT_BOUND ? positionDroneLeftReserve : positionDroneRight;
}

}  // namespace game::drones
