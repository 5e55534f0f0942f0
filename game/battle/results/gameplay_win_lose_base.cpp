/*
 * Shows the account's progress after a stage and leads the player out of the battle. DoLevelAnim()
 * replays what is already booked, from the level and experience before the stage to the present
 * ones. Leaving for the next level, home or the upgrades first passes Unveil(), which shows a
 * newly won ship and then runs the step it was given; the next level goes on through GoOn(), which
 * may put one more dialog before the map.
 */
#include "game/battle/results/gameplay_win_lose_base.h"

#include "engine/tween/tween.h"
#include "game/app/loading.h"
#include "game/app/restart.h"
#include "game/battle/field/event_names.h"
#include "game/core/game_event_manager.h"
#include "game/core/ui/ui_extension.h"
#include "game/net/login/login.h"
#include "game/state/progress/level_data_runtime.h"
#include "game/state/progress/map_suggestion.h"
#include "game/state/progress/player_level.h"
#include "game/state/rewards/arrivals.h"
#include "game/state/ships/ship_data_manager.h"
#include "game/state/ships/upgrade_scene_manager.h"
#include "game/ui/kit/claim_flow.h"
#include "game/ui/popups/canvas_popup.h"

namespace game {

DESCRIBE(GameplayWinLoseBase, lvProgressAndBestUserGroup, expEarn, lvTxt, lvProgressImg, lvUpParSys,
         gotoLogin, NextLevelEvent, ReplayLevelEvent, BackToHomeScene, BackToUpgradeScene,
         OnPiggyBankBtnClick);

namespace {
// 150 of 600 experience fill a quarter of the bar. The casts avoid a whole-number division, which
// would give 0 below a full level.
float ShareOfLevel(int level, int exp) {
  return static_cast<float>(exp) / static_cast<float>(progress::PlayerLv::PlayerExpTotalEachLv(level));
}
}  // namespace

// --- The level bar ---

engine::Routine GameplayWinLoseBase::DoLevelAnim() {
  // These are the values after the payment; the ones before it come from the settlement.
  const int level = progress::PlayerLevelAndExpManager::GetCurrentLevel();
  const int exp = progress::PlayerLevelAndExpManager::GetCurrentExp();
  const auto& before = Stage().settlement.before;
  const std::optional<rewards::RewardBonus> reward = Stage().result.levelUpReward;
  const int paid = Stage().result.paidExp;
  const auto showPaid = [this](int left) { expEarn->SetText("+" + std::to_string(left)); };
  UIExtension::ShowCanvas(lvProgressAndBestUserGroup.Get());
  lvTxt->SetText(std::to_string(before.level));
  lvProgressImg->SetShare(ShareOfLevel(before.level, before.exp));
  expEarn->object->SetActive(paid > 0);
  showPaid(paid);
  co_await engine::Seconds(0.5f);
  // Not waited for, so the number runs down to 0 while the bar fills.
  engine::Tween(this).Roll(paid, 0, 0.5f, showPaid).Ease(engine::Ease::Linear).OnEnd(this, [this] {
    expEarn->object->SetActive(false);
  });

  // A new level takes two strokes: from 0.9 to full, then from empty to, say, 0.2, with the label
  // changed in between. The label jumps to the present level, even if several were gained.
  if (reward) {
    co_await FillTo(1, 0.25f);
    lvUpParSys->SetActive(true);
    lvProgressImg->SetShare(0);
    lvTxt->SetText(std::to_string(level));
    kit::ClaimFlow::Show({.title = engine::Wording::Key("result-level-up"), .rewards = {*reward}});
    co_await engine::Seconds(0.25f);
  }
  co_await FillTo(ShareOfLevel(level, exp), reward ? 0.25f : 0.5f);
}

engine::Routine GameplayWinLoseBase::FillTo(float share, float seconds) {
  const auto fill = [this](float now) { lvProgressImg->SetShare(now); };
  // Starts at what the bar shows now, so the strokes join without a jump.
  co_await engine::Tween(lvProgressImg)
      .Roll(lvProgressImg->Share(), share, seconds, fill)
      .Ease(engine::Ease::InOutQuad);
}

// --- Leaving ---

void GameplayWinLoseBase::NextLevelEvent() {
  // The restart passes by Unveil() and the dialogs of GoOn().
  if (gotoLogin) {
    KtSceneSystem::RestartGame();
    Login::Get().forceGuestLogin = true;
    return;
  }
  Unveil({this, &GameplayWinLoseBase::GoOn});
}

// A ship that the stage has brought is the player's already; whichever way he takes leads past it. If the
// game ends before, the next menu unveils it.
void GameplayWinLoseBase::Unveil(engine::Callback<> then) {
  const std::optional<ShipIndex> ship = rewards::Arrivals::Ship();
  // With no new ship the next step follows at once; otherwise it travels with the popup.
  if (!ship) return then();
  CanvasPopup::instance()->Show("ShowUnlockedNewShipEndGame", ships::ShipChoice{*ship, then});
}

void GameplayWinLoseBase::GoOn() {
  const progress::StageResult& result = Stage().result;
  if (result.mode != GamePlayMode::Campaign) return GoToMap();
  const ships::ShipOffer offer = ships::UpgradeSceneManager::IsNewShipAvailable();
  // Asks after a win of level 10 while 11 is the highest level reached. Later replays of level 10
  // no longer ask, as the highest level has moved on.
  if (result.won && result.level == 10 && progress::LevelDataRuntime::MaxLevelNormal() == 11) {
    // This dialog goes before the ship offer, and either one leads to the map when it is done.
    CanvasPopup::instance()->Show("ShowRate", ShowOptions{.closed = {this, &GameplayWinLoseBase::GoToMap}});
  } else if (offer.available && !Login::Get().IsOnline()) {
    CanvasPopup::instance()->Show("ShowNewShipEndGamePopUp",
                                  ships::ShipChoice{offer.ship, {this, &GameplayWinLoseBase::GoToMap}});
  } else {
    GoToMap();
  }
}

void GameplayWinLoseBase::GoToMap() {
  Leave(SceneName::NEW_SelectLevel);
  progress::IsSuggestSelectLevel() = true;
}

// Goes to the map directly, without the unveiling, the dialogs or the suggestion of a level.
void GameplayWinLoseBase::ReplayLevelEvent() { WaitScene::Instance()->LoadScene(SceneName::NEW_SelectLevel); }

void GameplayWinLoseBase::Leave(SceneName scene) {
  // Sent before the scene changes, while the battle's listeners still exist to hear it.
  GameEventManager::TriggerEvent(EventString::ResumedGameplay);
  WaitScene::Instance()->LoadScene(scene);
}

void GameplayWinLoseBase::OnPiggyBankBtnClick() { CanvasPopup::instance()->Show("ShowPiggyBank"); }

}  // namespace game
