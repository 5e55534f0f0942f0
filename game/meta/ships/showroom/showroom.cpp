/*
 * Turns the carousel to the chosen ship and carries out the upgrade or unlock of the ship on show.
 * A choice leaves GoTo as a scene event; Select then moves the carousel and ties the upgrade
 * button to that one slide. A press runs through Upgrade into ShipUpgrades, whose callback
 * Upgraded raises the scene's events, and the slide's animation plays on the last of them. A
 * ship's value serves as both slide number and child position, so the children must stand in ship
 * order.
 */
#include "game/meta/ships/showroom/showroom.h"

#include "game/app/menu_hub.h"
#include "game/core/game_event_manager.h"
#include "game/fx/sound_manager.h"
#include "game/meta/ships/scene/upgrade_scene_controller.h"
#include "game/state/shop/purchases.h"

namespace game::ships {

DESCRIBE(SpaceshipShowroom, spaceShipBottomBtn, OnShipBtnClick);
DESCRIBE(EachShipInShowroom, animation, shipIndex);
DESCRIBE(EachShipInShowroomAnimation, animStart, animIdle, animUpgrade);

// --- The carousel ---

EachShipInShowroom& SpaceshipShowroom::GetCurrentShip() const {
  return *object->Children().at(CurrentSlideIndex)->Get<EachShipInShowroom>();
}

void SpaceshipShowroom::Select(ShipIndex ship) {
  JumpTo(ship.value);
  TwoSubscribeController(ship);
}

// Every slide is taken off first, so one press never upgrades two ships, and choosing the same
// ship again does not add it twice.
void SpaceshipShowroom::TwoSubscribeController(ShipIndex ship) {
  for (EachShipInShowroom* slot : object->AllBelow<EachShipInShowroom>()) slot->Subscribe(false);
  object->Children().at(ship.value)->Get<EachShipInShowroom>()->Subscribe(true);
}

void SpaceshipShowroom::GoTo(ShipIndex ship) {
  if (ship.value == CurrentSlideIndex) return;
  ResetShowroomSlide();
  UpgradeSceneController::Instance()->OnSelectedShipClick.Raise(ship);
  GameEventManager::TriggerEvent(KtCommonDatas::RefreshSlotsUI);
}

void SpaceshipShowroom::Entry() {
  GetCurrentShip().animation->PlayShipEntryAnim();
  SoundManager::PlaySoundFx("SwitchShip");
}

// --- A ship's slide ---

void EachShipInShowroom::Created() {
  VelmOther::GetShipSkeletonData(shipIndex, *animation->Get<engine::Skeleton>());
}

// A newly tied slide also announces its next step, so the scene learns the stones needed without
// waiting for an upgrade.
void EachShipInShowroom::Subscribe(bool isSub) {
  engine::Event<>& upgrade = UpgradeSceneController::Instance()->OnUpgradeBtnClick;
  if (!isSub) return void(upgrade.Remove(this, &EachShipInShowroom::Upgrade));
  upgrade.Add(this, &EachShipInShowroom::Upgrade);
  AnnounceNextStep();
}

// A ship at its highest level is refused without a message. The costs are checked in order and the
// check stops at the first that cannot be paid, so later ones bring no message. An empty price
// counts as payable.
bool EachShipInShowroom::CheckEnoughResourcesForAction(bool showMessages) const {
  if (CheckShipMaxLevel(false)) return false;
  return std::ranges::all_of(ShipUpgrades::PriceOfNextStep(shipIndex), [&](const rewards::RewardBonus& cost) {
    const auto& [item, amount] = cost;
    return UpgradeSceneController::Instance()->CheckResources(item, amount, showMessages);
  });
}

void EachShipInShowroom::CheckNeedStoneForAction() const {
  UpgradeSceneController::Instance()->StoneRequired.Raise(ShipUpgrades::StonesForNextStep(shipIndex));
}

bool EachShipInShowroom::CheckShipMaxLevel(bool raises) const {
  const bool isMax = ShipUpgrades::IsMaxLevel(shipIndex);
  if (isMax && raises) UpgradeSceneController::Instance()->CurrentShipMaxLevel.Raise();
  return isMax;
}

void EachShipInShowroom::AnnounceNextStep() const {
  // These events belong to the whole scene, so a slide whose ship is not the current one must stay
  // silent.
  if (UpgradeSceneController::Instance()->CurrentShip() != shipIndex) return;
  CheckNeedStoneForAction();
  CheckShipMaxLevel(true);
}

void EachShipInShowroom::Upgrade() {
  // Nothing is announced here; that waits until ShipUpgrades calls Upgraded.
  ShipUpgrades::Upgrade(shipIndex, {this, &EachShipInShowroom::Upgraded});
}

void EachShipInShowroom::Upgraded() {
  AnnounceNextStep();
  UpgradeSceneController::Instance()->UpdateNoti.Raise();
  UpgradeSceneController::Instance()->OnUpgradeSuccess.Raise();
}

bool EachShipInShowroom::UnlockShip() {
  // The order matters: the check that may show messages runs only for a ship not yet owned and
  // with no store wait, and the unlock itself comes last, once all the others have passed.
  if (unlocked() || shop::Purchases::Instance()->MustAwaitStore() || !CheckEnoughResourcesForAction(true) ||
      !ShipUpgrades::UnlockShip(shipIndex))
    return false;
  AnnounceUnlock();
  return true;
}

void EachShipInShowroom::AnnounceUnlock() const {
  UpgradeSceneController::Instance()->OnUnlockShipSuccess.Raise();
  GameEventManager::TriggerEvent(KtCommonDatas::RefreshSlotsUI);
  UpgradeSceneController::Instance()->UpdateNoti.Raise();
}

void EachShipInShowroomAnimation::Enabled() {
  PlayShipEntryAnim();
  UpgradeSceneController::Instance()->OnUpgradeSuccess.Add(this, &EachShipInShowroomAnimation::UpgradeAnim);
}

void EachShipInShowroomAnimation::Disabled() {
  // The scene controller may already be gone when the slide is disabled, so it is tested first.
  if (const auto scene = UpgradeSceneController::Instance())
    scene->OnUpgradeSuccess.Remove(this, &EachShipInShowroomAnimation::UpgradeAnim);
}

void EachShipInShowroomAnimation::PlayShipEntryAnim() {
  // Ends an entry still under way; otherwise its wait could finish later and put idle over the new
  // start animation.
  entry.Stop();
  entry = Run(Enter());
}

engine::Routine EachShipInShowroomAnimation::Enter() {
  co_await Get<engine::Skeleton>()->Play(animStart).Done();
  Get<engine::Skeleton>()->Play(animIdle, {.loop = true, .speed = 0.5f});
}

void EachShipInShowroomAnimation::UpgradeAnim() {
  // Plays on track 1, beside the entry and idle animations, which name no track, and then fades
  // that track out over 0.1 seconds.
  Get<engine::Skeleton>()->Play(animUpgrade, {.track = 1});
  Get<engine::Skeleton>()->QueueFade(1, 0.1f);
}

}  // namespace game::ships
