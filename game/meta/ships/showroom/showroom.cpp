#include "game/meta/ships/showroom/showroom.h"

#include "engine/ui/properties.h"
#include "game/app/menu_hub.h"
#include "game/core/game_event_manager.h"
#include "game/fx/sound_manager.h"
#include "game/meta/ships/scene/upgrade_scene_controller.h"

namespace game::ships {

DESCRIBE(Showroom, showroomSlideTime);
DESCRIBE(SpaceshipShowroom, OnNextShipBtnClick, OnPreviousShipBtnClick);
DESCRIBE(EachItemInShowroom);
DESCRIBE(EachShipInShowroom, animation, shipIndex);
DESCRIBE(EachShipInShowroomAnimation, animStart, animIdle, animUpgrade);
DESCRIBE(SwipeShowroomHandler, showroom, next, back);

// --- The carousel ---

void Showroom::Start() {
  gapBetweenShips = Get<engine::Frame>()->Width();
  for (int i = 0; i < Count(); ++i) {
    engine::Frame& slide = *object->Children()[i]->Get<engine::Frame>();
    slide.SetAnchoredPosition(slide.AnchoredPosition() + engine::Vec2{gapBetweenShips * i, 0});
  }
}

// Round an end it comes from far beyond the target, so that it still moves the way the finger went.
int Showroom::CaculateIndex(bool plus) {
  const int last = Count() - 1, index = CurrentSlideIndex + (plus ? 1 : -1);
  if (index < 0) {
    SlideTo(last, 2 * last);
  } else if (index > last) {
    SlideTo(0, -last);
  } else {
    SlideTo(index);
  }
  slideOneTime = true;
  return CurrentSlideIndex;
}

void Showroom::JumpTo(int index) {
  if (!slideOneTime && index != CurrentSlideIndex) SlideTo(index);
  CurrentSlideIndex = index;
}

void Showroom::SetSlide(int index) {
  engine::Frame& frame = *Get<engine::Frame>();
  frame.SetAnchoredPosition({-gapBetweenShips * index, frame.AnchoredPosition().y});
}

void Showroom::SlideTo(int index, std::optional<int> from) {
  move.Complete();
  if (from) SetSlide(*from);
  CurrentSlideIndex = index;
  move = engine::Tween(Get<engine::Frame>())
             .To(engine::kAnchoredX, -gapBetweenShips * index, showroomSlideTime)
             .OnEnd(this, &Showroom::Entry);
}

EachShipInShowroom& SpaceshipShowroom::GetCurrentShip() const {
  return *object->Children().at(CurrentSlideIndex)->Get<EachShipInShowroom>();
}

void SpaceshipShowroom::Select(ShipIndex ship) {
  JumpTo(ship.value);
  for (EachShipInShowroom* slot : object->AllBelow<EachShipInShowroom>()) slot->Subscribe(false);
  GetCurrentShip().Subscribe(true);
}

void SpaceshipShowroom::GoTo(ShipIndex ship) {
  if (ship.value == CurrentSlideIndex) return;
  ResetShowroomSlide();
  Announce(ship.value);
}

void SpaceshipShowroom::Announce(int index) {
  UpgradeSceneController::Instance()->OnSelectedShipClick.Raise(ShipIndex(index));
  GameEventManager::TriggerEvent(KtCommonDatas::RefreshSlotsUI);
}

void SpaceshipShowroom::Entry() {
  GetCurrentShip().animation->PlayShipEntryAnim();
  SoundManager::PlaySoundFx("SwitchShip");
}

// --- Swiping ---

void EachItemInShowroom::DragBy(float units) {
  bounce.End();
  engine::Frame& frame = *Get<engine::Frame>();
  if (!oriPosAtShowroom) oriPosAtShowroom = frame.AnchoredPosition().x;
  frame.SetAnchoredPosition(frame.AnchoredPosition() + engine::Vec2{units, 0});
}

void EachItemInShowroom::BounceBackOriPos() {
  if (!oriPosAtShowroom) return;
  bounce = engine::Tween(Get<engine::Frame>())
               .To(engine::kAnchoredX, *oriPosAtShowroom, 0.1f)
               .Ease(engine::Ease::Linear);
}

void EachItemInShowroom::PutBack() {
  if (oriPosAtShowroom) DragBy(*oriPosAtShowroom - Get<engine::Frame>()->AnchoredPosition().x);
}

void SwipeShowroomHandler::DragBegan(const engine::Touch&) {
  deltaValue = 0;
  item = showroom->object->Children().at(showroom->CurrentSlideIndex)->Get<EachItemInShowroom>();
}

void SwipeShowroomHandler::Dragged(const engine::Touch& touch) {
  const float pulled = (touch.inWorld.x - touch.from.x) * 100;
  item->DragBy(pulled - std::exchange(deltaValue, pulled));
}

void SwipeShowroomHandler::DragEnded(const engine::Touch&) {
  constexpr float kTurnsFrom = 100;
  if (std::round(std::abs(deltaValue)) <= kTurnsFrom) return item->BounceBackOriPos();
  (deltaValue < 0 ? next : back).Raise();
  item->PutBack();
}

// --- A ship's slide ---

void EachShipInShowroom::Created() {
  VelmOther::GetShipSkeletonData(shipIndex, *animation->Get<engine::Skeleton>());
}

void EachShipInShowroom::Subscribe(bool isSub) {
  engine::Event<>& upgrade = UpgradeSceneController::Instance()->OnUpgradeBtnClick;
  if (!isSub) return void(upgrade.Remove(this, &EachShipInShowroom::Upgrade));
  upgrade.Add(this, &EachShipInShowroom::Upgrade);
  AnnounceNextStep();
}

bool EachShipInShowroom::CheckEnoughResourcesForAction(bool showMessages) const {
  if (ShipUpgrades::IsMaxLevel(shipIndex)) return false;
  return std::ranges::all_of(ShipUpgrades::PriceOfNextStep(shipIndex), [&](const rewards::RewardBonus& cost) {
    const auto& [item, amount] = cost;
    return UpgradeSceneController::Instance()->CheckResources(item, amount, showMessages);
  });
}

void EachShipInShowroom::AnnounceNextStep() const {
  UpgradeSceneController& scene = *UpgradeSceneController::Instance();
  if (scene.CurrentShip() != shipIndex) return;
  scene.StoneRequired.Raise(ShipUpgrades::StonesForNextStep(shipIndex));
  if (ShipUpgrades::IsMaxLevel(shipIndex)) scene.CurrentShipMaxLevel.Raise();
}

void EachShipInShowroom::Upgrade() {
  ShipUpgrades::Upgrade(shipIndex, {this, &EachShipInShowroom::Upgraded});
}

void EachShipInShowroom::Upgraded() {
  AnnounceNextStep();
  UpgradeSceneController::Instance()->UpdateNoti.Raise();
  UpgradeSceneController::Instance()->OnUpgradeSuccess.Raise();
}

bool EachShipInShowroom::UnlockShip() {
  if (unlocked() || !CheckEnoughResourcesForAction(true) || !ShipUpgrades::UnlockShip(shipIndex))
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
  if (const auto scene = UpgradeSceneController::Instance())
    scene->OnUpgradeSuccess.Remove(this, &EachShipInShowroomAnimation::UpgradeAnim);
}

void EachShipInShowroomAnimation::PlayShipEntryAnim() {
  entry.Stop();
  entry = Run(Enter());
}

engine::Routine EachShipInShowroomAnimation::Enter() {
  co_await Get<engine::Skeleton>()->Play(animStart).Done();
  Get<engine::Skeleton>()->Play(animIdle, {.loop = true, .speed = 0.5f});
}

void EachShipInShowroomAnimation::UpgradeAnim() {
  Get<engine::Skeleton>()->Play(animUpgrade, {.track = 1});
  Get<engine::Skeleton>()->QueueFade(1, 0.1f);
}

}  // namespace game::ships
