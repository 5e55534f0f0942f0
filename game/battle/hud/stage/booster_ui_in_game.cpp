/*
 * Runs the booster strip of a stage. Start gathers the boosters taken along and shows the buttons
 * that can be used; a press goes through Use, which checks the battle, takes one from stock and
 * hides the button before the effect begins. Rings and ailment icons follow the ship's own events,
 * not the presses. The strip's alpha is shared by dimming, touch and use, so whoever sets it first
 * ends the tween that is running.
 */
#include "game/battle/hud/stage/booster_ui_in_game.h"

#include "engine/input/input.h"
#include "engine/tween/tween.h"
#include "engine/ui/arrangers.h"
#include "game/app/game_manager.h"
#include "game/battle/drops/clear_object_gameplay_manager.h"
#include "game/battle/field/drops.h"
#include "game/battle/field/event_names.h"
#include "game/battle/player/player.h"
#include "game/core/game_event_manager.h"
#include "game/core/play_area.h"
#include "game/data/currency/booster_data.h"
#include "game/data/deeds.h"
#include "game/state/ships/equipment/loadout.h"

namespace game {

using engine::Tween;

DESCRIBE(AdverseShipIconUI, icon);
DESCRIBE(BoosterUiInGame::Ring, frame, fill);
DESCRIBE(BoosterUiInGame, boosterCanvasGroup, rocketBtn, shieldBtn, superBtn, powerBtn, availableBooster,
         super, shield, magnet, acidAdverseIcon, iceAdverseIcon, fireAdverseIcon, stunAdverseIcon,
         OnSuperBtnClick, OnShieldBoosterBtnClick, OnRocketBoosterBtnClick, OnPowerBtnClick);

namespace {
constexpr float kShieldBoosterLasts = 8;  // seconds
bool IsTryOut() { return GameManager::Instance()->modePlay == GamePlayMode::TryNow; }
}  // namespace

void AdverseShipIconUI::Show(float seconds) {
  timeShow = timeRuntime = seconds;
  icon->SetFilled(1);
  object->SetActive(true);
}

void AdverseShipIconUI::Update() {
  timeRuntime -= engine::Time().delta;
  // Tested before the division, so a duration of zero hides the icon at once. With 3 of 4 seconds
  // left the icon is filled to 0.75.
  if (timeRuntime <= 0) return Hide();
  icon->SetFilled(timeRuntime / timeShow);
}

// --- Coming up ---

void BoosterUiInGame::Start() {
  boosterCanvasGroup->alpha = 1;
  // Appended to a list of its own, because GameplaySceneControl::SpawnBoosters resets the
  // manager's choice a few seconds into the battle.
  const std::vector<BoosterType> chosen =
      IsTryOut() ? engine::AllValues<BoosterType>() : GameManager::Instance()->boosterUsingList;
  availableBooster.insert(availableBooster.end(), chosen.begin(), chosen.end());
  powerBtn->SetActive(IsTryOut());
  DecideWhatBoosterAvailable();
  // The strip starts bright and dims later, unless a touch comes first and cancels that.
  HideBoosterBtns(false);
  // Either event closes the buttons for good, so no booster is spent with nothing left to fight.
  for (const char* nothingLeft : {KtCommonDatas::LastBossDied, KtCommonDatas::LevelEnterWin})
    GameEventManager::StartListening(nothingLeft, this, [this] { isWon = true; });
  After(1, &BoosterUiInGame::ListenToShip);
}

// Runs a second after Start and needs the player to exist by then. As the rings hang on these
// events, super mode, shield or magnet is counted down whatever set it off.
void BoosterUiInGame::ListenToShip() {
  Player& ship = *Player::Instance();
  ship.playerController->StartSuperModeEvent.Add(this, &BoosterUiInGame::StartCDSuper);
  ship.StartShieldAction.Add(this, &BoosterUiInGame::StartCDShield);
  ship.playerMagnetField->ActiveMagnet.Add(this, &BoosterUiInGame::StartCDMagnet);
  ship.Adverse.set.Add(this, &BoosterUiInGame::ShowAdverseShipIcon);
  ship.DieAction.Add(this, &BoosterUiInGame::EndMagnet);
}

// Null for boosters without a button, such as ShipDamage and Power. Use does not check for it, so
// it may be called only with Super, Bomb or Shield.
SceneObject* BoosterUiInGame::ButtonOf(BoosterType booster) const {
  if (booster == BoosterType::Super) return superBtn.Get();
  if (booster == BoosterType::Bomb) return rocketBtn.Get();
  return booster == BoosterType::Shield ? shieldBtn.Get() : nullptr;
}

void BoosterUiInGame::DecideWhatBoosterAvailable() {
  for (const BoosterType booster : availableBooster) {
    if (SceneObject* button = ButtonOf(booster))
      button->SetActive(IsTryOut() || BoosterDataSystem::BoosterNumber(booster) > 0);
  }
}

// --- The buttons ---

// False if it would be wasted.
bool BoosterUiInGame::Use(BoosterType booster) {
  // Must come before the stock is touched, or a dead ship or a won battle would still cost a
  // booster.
  if (Ship()->IsDead() || isWon) return false;
  // Leaves before the stock, the hiding of the button and the raised deed, so the try-out can
  // press again and again.
  if (IsTryOut()) return true;
  BoosterDataSystem::ChangeBoosterNumber(booster, -1);
  SceneObject& button = *ButtonOf(booster);
  // The others stay where they are: a second tap would take the next one.
  button.Parent()->Get<engine::Column>()->SetEnabled(false);
  button.SetActive(false);
  OnBoosterClick(booster);
  return true;
}

// Hides the whole strip until the next touch: a finger going down brings it to half, and its
// release to full.
void BoosterUiInGame::OnBoosterClick(BoosterType booster) {
  deeds::Raise(deeds::BoosterUsed{static_cast<int>(booster)});
  engine::TweensOf(*boosterCanvasGroup).End();
  boosterCanvasGroup->alpha = 0;
  wasJustUsed = true;
}

void BoosterUiInGame::OnSuperBtnClick() {
  if (Use(BoosterType::Super)) Player::Instance()->StartSuperMode();
}

void BoosterUiInGame::OnShieldBoosterBtnClick() {
  const float longer =
      ships::ItemEquippedDataManager::GetSkillValue(ships::ItemSkill::IncreaseTimeShieldBooster);
  // The effect starts only if Use agreed. An equipped skill worth 2 would make the shield last 8 +
  // 2 = 10 seconds.
  if (Use(BoosterType::Shield)) Ship()->EnableShield(kShieldBoosterLasts + longer);
}

void BoosterUiInGame::OnRocketBoosterBtnClick() {
  if (Use(BoosterType::Bomb)) ClearObjectGameplayManager::Instance()->ClearByBombBooster();
}

void BoosterUiInGame::OnPowerBtnClick() {
  DropBonus()->DropItem(DropBoosterType::Power, UIPosToWorld::RandomInTop(), 100);
}

// --- Dimming ---

void BoosterUiInGame::Update() {
  const engine::Finger& finger = engine::Input::Get().pointer;
  // Read and cleared in one step, so just one tick is skipped. Otherwise the release that pressed
  // the button would show the strip again at once.
  if (std::exchange(wasJustUsed, false)) return;
  if (finger.wentDown) HideBoosterBtns(true);
  if (finger.cameUp) ShowBoosterBtns();
}

void BoosterUiInGame::HideBoosterBtns(bool hideInstance) {
  // A dimming still waiting from an earlier call is dropped first, so at most one is pending.
  Cancel(&BoosterUiInGame::Dim);
  if (hideInstance) return Dim();
  After(6, &BoosterUiInGame::Dim);
}

void BoosterUiInGame::Dim() {
  Tween(boosterCanvasGroup).To(&engine::FadeGroup::alpha, 0.5f, 0.2f).Ease(engine::Ease::Linear);
}

void BoosterUiInGame::ShowBoosterBtns() {
  // Both the waiting and the running dim must go before alpha is set, or they would pull the strip
  // down to half again.
  Cancel(&BoosterUiInGame::Dim);
  engine::TweensOf(*boosterCanvasGroup).End();
  boosterCanvasGroup->alpha = 1;
}

// --- Rings and icons ---

void BoosterUiInGame::StartCDSuper() { StartCD(super, Player::Instance()->SuperTime()); }

void BoosterUiInGame::StartCD(const Ring& ring, float seconds) {
  SceneObject* shown = ring.frame->object;
  // Without this, two countdowns would drive one fill, and the first to finish would hide the
  // ring: an 8-second shield renewed after 5 seconds would lose its ring 3 seconds later.
  engine::TweensOf(*ring.fill).End();
  shown->SetActive(true);
  ring.fill->SetFilled(1);
  Tween(ring.fill).To(&engine::Image::filled, 0, seconds).Ease(engine::Ease::Linear).OnEnd(shown, [shown] {
    shown->SetActive(false);
  });
}

// The ship's death switches its magnet field off.
void BoosterUiInGame::EndMagnet() {
  // The countdown is stopped along with the ring, so it cannot run on and hide a magnet started
  // later.
  engine::TweensOf(*magnet.fill).End();
  magnet.frame->object->SetActive(false);
}

// Each ailment has its own icon, so several can run at once. The same one again starts its time
// over.
void BoosterUiInGame::ShowAdverseShipIcon(AdverseEffect effect, float seconds) {
  if (effect == AdverseEffect::Ice) iceAdverseIcon->Show(seconds);
  if (effect == AdverseEffect::Fire) fireAdverseIcon->Show(seconds);
  if (effect == AdverseEffect::Stun) stunAdverseIcon->Show(seconds);
  if (effect == AdverseEffect::Poison) acidAdverseIcon->Show(seconds);
}

}  // namespace game
