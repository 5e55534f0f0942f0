/*
 * Shows the state of the drone slots and lets the player try the drones' skills. A bar listens to
 * its slot: a change of drone loads the profile and fades the bar in or out, and each update then
 * reads lifetime and cooldown afresh. The group listens to both bars to switch their common frame.
 * The try-now panel acts on the flying drones through the fleet and holds back its special button
 * until their attacks are over.
 */
#include "game/battle/drones/fleet/drone_hud.h"

#include "engine/object/pool.h"
#include "engine/tween/tween.h"
#include "game/app/game_manager.h"
#include "game/state/drones/player_drone_data_manager.h"

namespace game::drones {

DESCRIBE(HUDDroneLifetime, isShowLifeTimeDroneRight, canvasGroup, curveAlphaAppear, durationAppear,
         isUseDroneThemeFill, imageIcon, imageFill, tintOverFillAmount, imageSpecialFill, fillSpecialRange,
         imageSpecialNotify, amountFillStartShowNotify);
DESCRIBE(HUDDroneLifetimeGroup, HUDDroneLifetimeLeft, HUDDroneLifetimeRight, frame);
DESCRIBE(UIInGameTryDroneSkills, graphics, buttonPerformSpecialSkill, buttonLevelUpDrone,
         buttonSummonHostileDrone, textDroneLevel, prefabVfxLevelUpDrone, PerformDroneSpecialSkill,
         LevelUpDrone, SummonHostileDrone);

// --- A bar ---

void HUDDroneLifetime::Start() {
  // isShow starts as true, so this call does take effect and the bar stays hidden if there is no
  // fleet.
  Hide(false);
  fleet = PlayerDroneGameplayManager::Instance();
  if (!fleet) return;
  fleet->At(OwnSide()).onChangedDrone.Add(this, &HUDDroneLifetime::OnChangedDrone);
  // A drone may have entered the slot before this bar listened.
  OnChangedDrone();
}

void HUDDroneLifetime::OnChangedDrone() {
  const PlayerDroneGameplayManager::Slot& slot = fleet->At(OwnSide());
  if (!slot.drone) return Hide(true);
  const SOPlayerDrone& profile = *PlayerDroneDataManager::Instance()->GetDroneProfile(slot.droneIndex);
  droneLifeTime = static_cast<float>(profile.GetLifeTime(slot.droneLevel));
  imageIcon->picture = profile.icon;
  colorTheme = isUseDroneThemeFill ? profile.colorTheme : engine::Color{};
  for (const Ref<engine::Image>& gauge : imageSpecialFill) gauge->color = colorTheme;
  Show(true);
  // Fills the gauges at once for the new drone. It has to follow Show, as Update does nothing
  // while isShow is false.
  Update();
}

void HUDDroneLifetime::Update() {
  if (!isShow || !fleet) return;
  const PlayerDroneGameplayManagerState* state = fleet->CurrentState();
  // After 12 of 30 seconds 0.6 is left. Without a state the bar is full, and a drone that outstays
  // droneLifeTime keeps it at 0.
  const float left = engine::Clamp01(1 - (state ? state->GetExistedTime(OwnSide()) / droneLifeTime : 0));
  imageFill->color = colorTheme * tintOverFillAmount.At(left);
  imageFill->filled = left;
  const Ref<PlayerDroneEntity>& drone = fleet->At(OwnSide()).drone;
  if (imageSpecialFill.empty() || !drone) return;
  // Progress runs past 1 while a due attack waits, hence the clamp. With a range of 0.2 to 0.8,
  // progress 0.25 fills 0.35; the notify threshold is compared with this mapped value, not with
  // the progress.
  const float charge =
      engine::Lerp(fillSpecialRange.x, fillSpecialRange.y, engine::Clamp01(drone->SpecialCooldownProgress()));
  for (const Ref<engine::Image>& gauge : imageSpecialFill) gauge->filled = charge;
  imageSpecialNotify->SetActive(charge >= amountFillStartShowNotify);
}

void HUDDroneLifetime::Fade(bool in, bool isUseTween) {
  // A repeated request for the same direction neither restarts the fade nor raises events.
  if (std::exchange(isShow, in) == in) return;
  fade.End();
  if (in) {
    // The child goes on before the event, because listeners ask IsVisible, which looks at this
    // object. When hiding it stays on until FinishFade, so the frame lasts as long as the fade.
    canvasGroup->object->SetActive(true);
    onBeganShow.Raise();
  }
  if (!isUseTween) return FinishFade();
  fade = engine::Tween(canvasGroup)
             .To(&engine::FadeGroup::alpha, in ? 1.f : 0.f, durationAppear)
             .Ease(in ? curveAlphaAppear : engine::Ease::OutQuad)
             .OnEnd(this, &HUDDroneLifetime::FinishFade);
}

// Ends both the tweened and the immediate change. It goes by isShow, so alpha and activity match
// the latest request.
void HUDDroneLifetime::FinishFade() {
  canvasGroup->alpha = isShow ? 1 : 0;
  canvasGroup->object->SetActive(isShow);
  onFinishedShowHide.Raise();
}

void HUDDroneLifetimeGroup::Start() {
  for (const auto& bar : {HUDDroneLifetimeLeft, HUDDroneLifetimeRight}) {
    // Both events are needed: the first brings the frame as a bar begins to appear, the second
    // takes it away once the last bar has faded out.
    bar->onBeganShow.Add(this, &HUDDroneLifetimeGroup::OnFinishedShowHideHUD);
    bar->onFinishedShowHide.Add(this, &HUDDroneLifetimeGroup::OnFinishedShowHideHUD);
  }
  OnFinishedShowHideHUD();
}

void HUDDroneLifetimeGroup::OnFinishedShowHideHUD() {
  frame->SetActive(HUDDroneLifetimeLeft->IsVisible() || HUDDroneLifetimeRight->IsVisible());
}

// --- The try-now panel ---

void UIInGameTryDroneSkills::Start() {
  fleet = PlayerDroneGameplayManager::Instance();
  if (!fleet || GameManager::Instance()->modePlay != GamePlayMode::TryNow ||
      !PlayerDroneDataManager::Instance()->isInTryNowMode) {
    return object->SetActive(false);
  }
  for (const Ref<SceneObject>& graphic : graphics) graphic->SetActive(true);
  buttonPerformSpecialSkill->SetInteractable(true);
  ShowLevel(fleet->droneLevelToTry);
}

// After the drones' own update, in which a forced attack starts.
void UIInGameTryDroneSkills::LateUpdate() {
  buttonSummonHostileDrone->object->SetActive(onSendHostileDrones.Count() > 0);
  // The button comes back when no flying drone is in its special attack. If all have left, there
  // is none to wait for and it comes back too.
  if (!isPerformingSpecialAttack ||
      std::ranges::any_of(fleet->Flying(), &PlayerDroneEntity::IsPerformingSpecialAttack)) {
    return;
  }
  isPerformingSpecialAttack = false;
  buttonPerformSpecialSkill->SetInteractable(true);
}

void UIInGameTryDroneSkills::PerformDroneSpecialSkill() {
  if (std::exchange(isPerformingSpecialAttack, true)) return;
  buttonPerformSpecialSkill->SetInteractable(false);
  for (PlayerDroneEntity* drone : fleet->Flying()) drone->ForceAttackSpecial();
}

void UIInGameTryDroneSkills::LevelUpDrone() {
  const std::vector<PlayerDroneEntity*> flying = fleet->Flying();
  if (flying.empty()) return;
  // All flying drones are brought to one level: with drones at 3 and 5, both go to 6, or to the
  // maximum if that is lower. The largest element needs a list that is not empty, hence the return
  // above.
  const int highest = std::ranges::max(flying, {}, &PlayerDroneEntity::DroneLevel)->DroneLevel();
  const int level = std::min(highest + 1, SOPlayerDrone::MAX_UPGRADE_LEVEL);
  for (PlayerDroneEntity* drone : flying) Run(RaiseLevel(drone, level));
  ShowLevel(level);
}

// The reference is taken by value so that it outlives the caller's loop. During the two ticks the
// drone may die or leave its slot, so both are checked before its level is raised.
Routine UIInGameTryDroneSkills::RaiseLevel(Ref<PlayerDroneEntity> drone, int level) {
  engine::Spawn(*prefabVfxLevelUpDrone, {.inWorld = drone->object->WorldPosition()});
  co_await engine::NextTick();
  co_await engine::NextTick();
  if (drone && std::ranges::count(fleet->Flying(), drone.Get()) > 0) drone->ChangeUpgradeLevel(level);
}

void UIInGameTryDroneSkills::ShowLevel(int level) {
  textDroneLevel->SetText(engine::Wording::Key("gear-slot-level", level));
  buttonLevelUpDrone->SetInteractable(level < SOPlayerDrone::MAX_UPGRADE_LEVEL);
}

void UIInGameTryDroneSkills::SummonHostileDrone() {
  HostileDrones copies;
  for (const Side side : kSides) {
    const PlayerDroneGameplayManager::Slot& slot = fleet->At(side);
    if (!slot.drone) continue;
    copies.droneIndex[static_cast<int>(side)] = slot.droneIndex;
    // Read from the drone, not the slot: the slot keeps the level given to ChangeDrone, which the
    // level-up button does not change.
    copies.droneLevel[static_cast<int>(side)] = slot.drone->DroneLevel();
  }
  onSendHostileDrones.Raise(copies);
}

}  // namespace game::drones
