/*
 * Turns battle events into warnings, counters, banners and, at the end, a hand-over to the end
 * screens. Events reach the base class through one table of listeners. An outcome goes through
 * Decide(), which fixes it; End() then hides the HUD, unfolds a banner and two seconds later calls
 * the virtual ShowWinUI() or ShowLoseUI(), which the stages' HUD leads to OpenEndScreen(). The
 * flags isWon, hasShownEnd, offersRevival and isEndScreenOpen keep repeated or late events from
 * running a step twice.
 */
#include "game/battle/hud/stage/gameplay_ui_manager.h"

#include "engine/draw/properties.h"
#include "engine/input/input.h"
#include "engine/tween/tween.h"
#include "game/app/loading.h"
#include "game/battle/drops/loot/item_drops.h"
#include "game/battle/field/event_names.h"
#include "game/core/game_event_manager.h"
#include "game/core/time/time_control.h"
#include "game/core/ui/ui_extension.h"
#include "game/core/util/boss_names.h"
#include "game/data/account/account_data.h"

namespace game {

using engine::Tween;

DESCRIBE(GameplayUiManagerBase, ingameUI, startLevelTextUI, endLevelWinTextUI, endLevelLoseTextUI,
         boosterUiInGame, warningBoss, warningNormal, hurtImg, bossGOB, bossGOBTxt, pausePanel,
         ShowStartLevelText, Pause, LeaveStage);
DESCRIBE(GameplayUiManager, coinTxt, stonetxt, equipmentTxt, hlwPumpkinTxt, noelSockTxt, coinImg,
         hlwPumpkinImg, noelSockImg, processLevelUI);

namespace {

engine::Scoped<Ref<GameplayUiManager>> liveHud(engine::Scope::App);

GamePlayMode PlayedMode() { return GameManager::Instance()->modePlay; }

// It opens, stays for a second and closes.
void UnfoldBanner(SceneObject& banner) {
  banner.SetActive(true);
  banner.SetScale({1, 0, 1});
  // In all 0.3 + 1 + 0.3 = 1.6 seconds, so a banner of End() has closed before the end screen
  // follows at 2 seconds.
  engine::Sequence()
      .Append(Tween(banner).ScaleTo({1, 1, 1}, 0.3f))
      .Wait(1)
      .Append(Tween(banner).ScaleTo({1, 0, 1}, 0.3f))
      .Call(&banner, [&banner] { banner.SetActive(false); });
}

void PunchCounter(SceneObject& icon) {
  // Ends a punch that still runs before the scale is reset, so pickups in quick succession don't
  // add up to a wrong size.
  engine::TweensOf(icon).End();
  icon.SetScale(1);
  Tween(icon).PunchScale(0.1f, 0.1f);
}

// A counter with its icon, under a parent that shows only above 0.
void ShowTokens(Label& text, SceneObject& icon, int count) {
  text.object->Parent()->SetActive(count > 0);
  text.SetText(std::to_string(count));
  PunchCounter(icon);
}

using HudBase = GameplayUiManagerBase;
// Created() and Disabled() both walk this table, so an event added here is also removed again.
constexpr std::pair<const char*, void (HudBase::*)()> kHeardByHud[] = {
    {KtCommonDatas::LevelEnterWin, &HudBase::BeginWin},
    {KtCommonDatas::LevelWin, &HudBase::ShowWin},
    {KtCommonDatas::ShowLose, &HudBase::ShowLose},
    {EventString::ShowNormalWarning, &HudBase::ShowNormalWarning},
    {EventString::ShowBossWarning, &HudBase::ShowBossWarning},
    {KtCommonDatas::ShowHurtImg, &HudBase::ShowHurtRedUI},
    {KtCommonDatas::ShowGameplayUI, &HudBase::ShowGameplayUI},
    {KtCommonDatas::ShowSaveMeUI, &HudBase::ShowSaveMeUI},
    {KtCommonDatas::HideSaveMeUI, &HudBase::HideSaveMeUI},
};

}  // namespace

// --- What every HUD does ---

void GameplayUiManagerBase::Created() {
  BattleHud::Created();
  for (const auto& [event, act] : kHeardByHud) GameEventManager::StartListening(event, this, act);
  // In the try-out the two win events are taken off again. Of the outcomes in the table only
  // ShowLose still reaches End().
  if (PlayedMode() == GamePlayMode::TryNow) {
    GameEventManager::StopListening(KtCommonDatas::LevelEnterWin, this, &HudBase::BeginWin);
    GameEventManager::StopListening(KtCommonDatas::LevelWin, this, &HudBase::ShowWin);
  }
  if (pausePanel) pausePanel->onBackKey.Add(this, &HudBase::Pause);
  UIExtension::HideImmedialyCanvas(ingameUI.Get());
}

void GameplayUiManagerBase::Disabled() {
  for (const auto& [event, act] : kHeardByHud) GameEventManager::StopListening(event, this, act);
}

void GameplayUiManagerBase::ShowGameplayUI() { UIExtension::ShowCanvas(ingameUI.Get()); }

void GameplayUiManagerBase::HideGameplayUI() {
  UIExtension::HideCanvas(ingameUI.Get());
  GameEventManager::TriggerEvent(EventString::PausedGameplay);
}

bool GameplayUiManagerBase::Decide(bool won) {
  // Once decided, a call just compares. After BeginWin() a ShowLose() gets false and stops in
  // End(), while ShowWin() gets true and goes on to the banner.
  if (HasEnded()) return *isWon == won;
  // Set before onOutcome is raised, so a listener that asks HasEnded() gets true, and a Decide()
  // called from a listener returns at the comparison above.
  isWon = won;
  // Drops an open revival offer: a HideSaveMeUI() that comes later returns at once and doesn't
  // bring the HUD back over the banner.
  offersRevival = false;
  TimeControl::Instance()->StepBack();  // slow motion would go on through the end screens
  onOutcome.Raise(won);
  AccountData::Now().Keep();  // at once, for whoever closes the game in that moment
  return true;
}

void GameplayUiManagerBase::End(bool won) {
  // Decide() has to come first, so that the losing side of a race doesn't use up hasShownEnd. The
  // exchange then lets one banner through, even if LevelWin is heard twice.
  if (!Decide(won) || std::exchange(hasShownEnd, true)) return;
  HideGameplayUI();
  UnfoldBanner(won ? *endLevelWinTextUI : *endLevelLoseTextUI);
  // The pointers name virtual methods, so the derived manager's override runs.
  After(2, won ? &GameplayUiManagerBase::ShowWinUI : &GameplayUiManagerBase::ShowLoseUI);
}

void GameplayUiManagerBase::ShowSaveMeUI() {
  if (HasEnded()) return;
  // The loss goes out as an event and not as a direct call, so other listeners hear it too. This
  // HUD gets it back through its own table.
  if (!saveMeUI) return GameEventManager::TriggerEvent(KtCommonDatas::ShowLose);
  offersRevival = true;
  HideGameplayUI();
  if (boosterUiInGame) boosterUiInGame->object->SetActive(false);
  saveMeUI->ShowSaveMeUI();
}

void GameplayUiManagerBase::HideSaveMeUI() {
  // Does nothing unless an offer is open. The flag is set only after saveMeUI was found present,
  // so it needs no check below.
  if (!std::exchange(offersRevival, false)) return;
  ShowGameplayUI();
  if (boosterUiInGame) boosterUiInGame->object->SetActive(true);
  saveMeUI->Hide();
}

void GameplayUiManagerBase::ShowNormalWarning() {
  if (!warningNormal) return engine::LogInfo("==============NULL WARNING============== " + Describe());
  warningNormal->Play();
}

void GameplayUiManagerBase::ShowBossWarning() {
  warningBoss->Play2();
  After(3.75f, &GameplayUiManagerBase::ShowBossName);
}

void GameplayUiManagerBase::ShowBossName() {
  using enum GamePlayMode;
  const GamePlayMode mode = PlayedMode();
  // In these modes the boss warning plays without a name banner.
  if (mode == Heroic || mode == DailyChallenge || mode == PVP) return;
  // The try-out and the tutorial have a fixed boss each; the remaining modes look the name up by
  // the level played.
  bossGOBTxt->SetText(mode == TryNow     ? TitleOfBoss("Red Falcon")
                      : mode == Tutorial ? TitleOfBoss("Lycarus")
                                         : BossNameOfStage(GameManager::Instance()->LevelPlay));
  UnfoldBanner(*bossGOB);
}

void GameplayUiManagerBase::ShowHurtRedUI() {
  // A hit during the half second ends the running fade, so that one tween drives the alpha and the
  // flash starts over. With InCubic it lingers: halfway through, 0.5 cubed = 0.125 of the fade is
  // done.
  engine::TweensOf(*hurtImg).End();
  hurtImg->color = {1, 1, 1};
  Tween(hurtImg).To(engine::kSpriteAlpha, 0, 0.5f).Ease(engine::Ease::InCubic);
}

void GameplayUiManagerBase::ShowStartLevelText() {
  if (startLevelTextUI) startLevelTextUI->ShowOfBattle();
}

void GameplayUiManagerBase::CommonWinLose() {
  HideGameplayUI();
  // Gives up the back key, so that it can't open the pause over the end screen.
  if (pausePanel) pausePanel->LeaveBackKey();
}

void GameplayUiManagerBase::PauseIfAway() {
  // Only the tutorial stands still without a panel; other modes take the common way.
  if (PlayedMode() != GamePlayMode::Tutorial) return BattleHud::PauseIfAway();
  if (engine::Input::Get().IsAway() && !HasEnded()) Run(StandStill());
}

// The first flight goes on by itself once he is back. Time stands only after the ship has lifted the loading
// screen.
engine::Routine GameplayUiManagerBase::StandStill() {
  co_await engine::Until([] { return !WaitScene::Exists() || !WaitScene::Instance()->IsHoldingShowLoading; });
  // The token holds the time scale at 0 for as long as this routine lives. It ends with the
  // routine, once he is back, and no button is needed.
  const engine::Token still = engine::Time().scale.Ask(0);
  co_await engine::Until([] { return !engine::Input::Get().IsAway(); });
}

void GameplayUiManagerBase::ShowPause() {
  if (pausePanel) pausePanel->ShowPauseUI();
}

void GameplayUiManagerBase::LeaveStage() {
  // The try-out loads no scene here: where to go next is left to the listeners of the callback.
  if (PlayedMode() == GamePlayMode::TryNow) return GameManager::Instance()->TryNowEndCallback.Raise();
  WaitScene::Instance()->LoadScene(SceneName::NEW_SelectLevel);
}

// --- The stages' HUD ---

Ref<GameplayUiManager> GameplayUiManager::Instance() { return *liveHud; }

void GameplayUiManager::Created() {
  *liveHud = this;
  GameplayUiManagerBase::Created();
  // The parent goes, not just the bar, so whatever else stands under it disappears as well.
  if (PlayedMode() != GamePlayMode::Campaign && PlayedMode() != GamePlayMode::DailyChallenge)
    processLevelUI->object->Parent()->SetActive(false);
}

void GameplayUiManager::Start() {
  ItemdropOnGamePlayManager::Instance()->pickedUp.Add(this, &GameplayUiManager::UpdateEquipmentTxt);
}

void GameplayUiManager::ShowWinUI() { OpenEndScreen(true); }
void GameplayUiManager::ShowLoseUI() { OpenEndScreen(false); }

// Each opening reports the stage to the server.
void GameplayUiManager::OpenEndScreen(bool won) {
  // End() comes here after its delay. A direct call on a running stage decides the outcome itself
  // and skips the banner. In both cases the flag lets the events below go out once.
  if (!Decide(won) || std::exchange(isEndScreenOpen, true)) return;
  CommonWinLose();
  (won ? onShowWinUI : onShowLoseUI).Raise();
}

void GameplayUiManager::UpdateCoinTxt(int currentCoin) {
  coinTxt->SetText(engine::Format("{0:N0}", currentCoin));
  PunchCounter(*coinImg);
}

void GameplayUiManager::UpdateStoneTxt(int stoneIndex, int val) {
  // Switched on by the first stone and not off again here, so a later 0 stays visible.
  if (val > 0) stonetxt->object->SetActive(true);
  // The icon follows the number as a sprite tag, offset by 2: 7 stones of index 1 give "7
  // <size=17><sprite=3>".
  stonetxt->SetText(engine::Format("{0} <size=17><sprite={1}>", val, stoneIndex + 2));
  PunchCounter(*stonetxt->object);
}

void GameplayUiManager::UpdateEquipmentTxt() {
  // Read afresh from the list on each pickup, so the text can't drift from it. At 0 the text stays
  // as it was.
  const size_t count = ItemdropOnGamePlayManager::Instance()->listEquipCollect.size();
  if (count > 0 && equipmentTxt) equipmentTxt->SetText(std::to_string(count));
}

void GameplayUiManager::UpdatePumpkinCoin(int count) { ShowTokens(*hlwPumpkinTxt, *hlwPumpkinImg, count); }
void GameplayUiManager::UpdateNoelSock(int count) { ShowTokens(*noelSockTxt, *noelSockImg, count); }

}  // namespace game
