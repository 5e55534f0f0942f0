/*
 * Plays the end of a stage as one long routine. ShowEvent() opens the screen and ShowUI() then
 * goes through connection, logo, spin, summary and level bar, rewards and buttons, each waiting
 * for the one before where it must. The win and loss screens change the course through
 * SideProcess(), DecideShowRewardGroupItem() and ShowTutorials(). The rewards are booked already;
 * the screen reads them from the stage's result and settlement, and only the double reward adds to
 * them.
 */
#include "game/battle/results/gameplay_win_lose_ui.h"

#include "engine/asset/config.h"
#include "engine/object/game.h"
#include "engine/object/world.h"
#include "engine/tween/tween.h"
#include "game/app/back_system.h"
#include "game/app/catalogs.h"
#include "game/app/progress.h"
#include "game/battle/drops/loot/item_drops.h"
#include "game/battle/hud/stage/gameplay_ui_manager.h"
#include "game/battle/player/player.h"
#include "game/battle/player/player_controller.h"
#include "game/core/ui/ui_extension.h"
#include "game/fx/sound_manager.h"
#include "game/net/login/login.h"
#include "game/net/session/web_socket_manager.h"
#include "game/state/liveops/spin/end_game_spin.h"
#include "game/state/progress/clear_enemy_mission.h"
#include "game/state/progress/level_data_runtime.h"
#include "game/state/progress/stages/end_offers.h"
#include "game/state/progress/stages/tutorial_manager.h"
#include "game/state/rewards/arrivals.h"
#include "game/state/ships/hangar_lesson.h"
#include "game/state/ships/upgrade_scene_manager.h"
#include "game/state/shop/mystic/mystic_shop_manager.h"
#include "game/ui/kit/tutorial_panel.h"
#include "game/ui/kit/view.h"
#include "game/ui/popups/canvas_popup.h"

namespace game {

using engine::Seconds;
using engine::Tween;
using engine::Wording;
using progress::LevelDataRuntime::MaxLevelNormal;

DESCRIBE(GameplayWinLoseUI, logoContainer, iconAnim, logos, logoAnimName, contentCanvas, summaryCg, centerCg,
         collectedCg, btns, mainLvTxt, hpRemainTxt, durableLossTxt, bestUserTxt, durableSlider, iconShip,
         summaryRect, collectedGrandFather, collectedScrollRect, summaryDesiredY, winSizeDeltaY,
         collectedItemGroup, doubleRewardMoneyAd, clearEnemyUI, piggyBank, piggyButton, mainMenuBtn, nextBtn,
         upgradeBtn, skipImg, tutPar);
DESCRIBE(GameplayWinUI, rewardCG, rewardItemParent, newShipTxt, firstFlight, tutCanvas);
DESCRIBE(GameplayLoseUI, noti, blackMarketBtn);

// Opens the screen that the HUD asks for. Both are inactive until then.
class EndScreens : public engine::Component {
 public:
  Ref<GameplayWinUI> win;
  Ref<GameplayLoseUI> lose;

  // The screens are inactive, so this component listens for them; ShowEvent() switches the right
  // one on.
  void Start() override {
    GameplayUiManager::Instance()->onShowWinUI.Add(win.Get(), &GameplayWinLoseUI::ShowEvent);
    GameplayUiManager::Instance()->onShowLoseUI.Add(lose.Get(), &GameplayWinLoseUI::ShowEvent);
    progress::LevelDataRuntime::OnPassNormalLevelEvent().Add(win.Get(), &GameplayWinUI::FirstTimePassLevel);
  }
};
DESCRIBE(EndScreens, win, lose);

namespace {

Wording GetVictoryText() {
  return Wording::Key("result-won-" + std::to_string(engine::App().random.Within(1, 6)));
}

// The first line comes twice as often.
Wording GetLoseText() {
  return Wording::Key("result-lost-" + std::to_string(std::max(engine::App().random.Within(0, 5), 1)));
}

void SetHeight(engine::Frame& frame, float height) { frame.SetSize({frame.Size().x, height}); }

Tween TweenHeight(engine::Frame& frame, float to, float seconds) {
  // The frame is held by reference and must outlive the tween.
  return Tween(frame).Roll(frame.Size().y, to, seconds, [&frame](float now) { SetHeight(frame, now); });
}

}  // namespace

void GameplayWinLoseUI::ShowEvent() {
  // Has to come first, as the screen is inactive until now and its routine needs a live object.
  object->SetActive(true);
  SoundManager::PlayEndOfBattle(Stage().result.won);
  UIExtension::ShowCanvas(Get<FadeGroup>());
  StartShowingUI();
}

engine::Routine GameplayWinLoseUI::ShowUI() {
  GameManager::GameStateCurrent() = GameState::InUI;
  co_await AwaitConnection();
  // Runs after the wait for the connection, since the loss screen looks at the login here.
  SideProcess();
  SetLevelInfo();
  logoContainer->SetActive(true);
  // The tutorial skips the logo, the spin, the summary and the level bar and goes straight to the
  // content.
  if (Stage().result.mode != GamePlayMode::Tutorial) {
    co_await ShowLogo();
    if (Login::Get().IsOnline() &&
        liveops::EndGameSpin::Offers(Stage().result, engine::App().random.Within(0, 99)))
      co_await OfferSpin();
    ShowPiggyBank();
    allowSkip = true;
    summaryRect->object->SetActive(true);
    // Unfolds from nothing; the text appears when the full height is reached, so it is not
    // squeezed on the way.
    SetHeight(*summaryRect, 0);
    SetSummary();
    TweenHeight(*summaryRect, summaryDesiredY, 0.25f).OnEnd(this, [this] {
      UIExtension::ShowCanvas(summaryCg.Get());
    });
    // Runs beside this routine, which waits a fixed second. Without a new level the bar takes 0.5
    // + 0.5 seconds and is just done; with one it takes 1.25, and the content begins a little
    // earlier.
    Run(DoLevelAnim());
    co_await Seconds(GetAnimLevelTime());
  }
  co_await ShowContent();
}

void GameplayWinLoseUI::SideProcess() {
  mainMenuBtn->object->SetActive(CampaignProgress::Get().HasFleetHome());
  // From the fourth level on. The loss screen ties its first lesson to this button.
  upgradeBtn->object->SetActive(MaxLevelNormal() > 3);
}

void GameplayWinLoseUI::SetLevelInfo() {
  const progress::StageResult& result = Stage().result;
  const std::string difficulty =
      engine::Texts::Of("result-difficulty-" + std::string(engine::NameOf(result.difficulty)));
  switch (result.mode) {
    case GamePlayMode::Campaign:
      return mainLvTxt->SetText(Wording::Key("result-stage", result.level, difficulty));
    case GamePlayMode::BossMode:
      // One boss in five levels: level 15 is boss 3. The division drops the rest.
      return mainLvTxt->SetText(Wording::Key("result-boss", result.level / 5, difficulty));
    case GamePlayMode::Heroic:
      return mainLvTxt->SetText(Wording::Key("result-heroic", result.level));
    case GamePlayMode::DailyChallenge:
      return mainLvTxt->SetText(
          GameManager::GetDailyChallengeName(GameManager::Instance()->dailyChallengeType));
    default:
      // Other modes keep the label's own text.
      return;
  }
}

// The spin, the piggy bank and the double reward need the server.
engine::Routine GameplayWinLoseUI::AwaitConnection() {
  constexpr float kPatience = 5;
  const auto isReady = [] { return WebSocketManager::Get().ConnectReady(); };
  // Offline players do not wait, as there is no connection to come.
  if (!Login::Get().IsOnline() || isReady()) co_return;
  Login::Get().Reconnect();
  // Limits the wait to five seconds of real time, which a slowed or stopped game clock cannot
  // stretch. The screen goes on either way.
  const double until = engine::Time().realTime + kPatience;
  co_await engine::Until([=] { return isReady() || engine::Time().realTime > until; });
}

engine::Routine GameplayWinLoseUI::ShowLogo() {
  const GamePlayMode mode = Stage().result.mode;
  // The comparison serves as the index: 1 for boss and heroic stages, 0 for the rest, so logos
  // needs two entries.
  iconAnim->SetSkeleton(logos[mode == GamePlayMode::BossMode || mode == GamePlayMode::Heroic]);
  // Hidden until the container has shrunk from five times its size, then played once and kept in
  // its idle loop.
  iconAnim->object->SetActive(false);
  logoContainer->SetScale(5);
  co_await Tween(logoContainer).ScaleTo(1, 0.5f).Ease(engine::Ease::Flash);
  iconAnim->object->SetActive(true);
  iconAnim->Play(logoAnimName);
  co_await Seconds(iconAnim->Length(logoAnimName));
  iconAnim->Play("idle", {.loop = true});
}

engine::Routine GameplayWinLoseUI::OfferSpin() {
  // Rules out the double reward later on; a stage offers one or the other.
  hasShownSpin = true;
  // Counted before the spin opens, so that the last wait can tell whether the popups that followed
  // it are closed.
  const int popups = BackSystem::Instance()->getPopupAliveCount();
  const auto type = static_cast<liveops::SpinEndGameType>(engine::App().random.Within(0, 1));
  co_await CanvasPopup::instance()->Show("ShowSpinEndGame", liveops::SpinEndGameChoice{type});
  // The wait below would pass at once if the spin did not exist yet.
  co_await Seconds(0.5f);
  co_await engine::Until([] { return !liveops::EndGameSpin::Instance(); });
  co_await engine::Until([popups] { return BackSystem::Instance()->getPopupAliveCount() <= popups; });
}

void GameplayWinLoseUI::ShowPiggyBank() {
  // The button goes by the account's present fill and is set even after a loss, before the method
  // may return.
  piggyButton->object->SetActive(Login::Get().IsOnline() && progress::PiggyBankFill::OfAccount().IsFull());
  const progress::PiggyBankFill& before = Stage().settlement.before.piggyBank;
  if (!Stage().result.won || before.max <= 0) return;
  // Starts from the fill before the stage, so the gems of this stage can be seen going in. A piggy
  // bank without a capacity is skipped above.
  piggyBank->Setup(before.current, before.max);
  piggyBank->gemCollected = Stage().result.exp * before.expToPiggyEarn;
  piggyBank->ShowPiggy();
}

void GameplayWinLoseUI::SetSummary() {
  const PlayerHealth& health = *Player::Instance()->Health;
  // Health may have gone below zero at death; 0 is shown then. Fractions are cut off.
  hpRemainTxt->SetText(Wording::Key("result-hp", static_cast<int>(std::max(health.HealthCurrent(), 0.f)),
                                    static_cast<int>(health.HealthMax())));
  durableLossTxt->SetText(Wording::Key("result-durable", health.LostDurable));
  const ShipIndex ship = Player::Instance()->playerController->CurrentShipIndex();
  // A ship's whole picture has the name of its skeleton.
  kit::View(iconShip->object).SetPicture({}, engine::Config<MenuFigures>().ships.at(ship.value).skeleton);
  const progress::StageResult& result = Stage().result;
  // A campaign win leaves this line alone; any loss and the other wins get a random one.
  if (!result.won || result.mode != GamePlayMode::Campaign)
    bestUserTxt->SetText(result.won ? GetVictoryText() : GetLoseText());

  const auto showDurability = [this](int percent) {
    durableSlider->SetShare(static_cast<float>(percent) / 100);
    durableSlider->text->SetText(Wording::Key("percent", percent));
  };
  // Set once by hand, because the tween starts 0.6 seconds later and the bar would show an old
  // value until then.
  showDurability(health.StartDurable);
  Tween(durableSlider).Roll(health.StartDurable, health.EndDurable(), 0.5f, showDurability).Delay(0.6f);
}

engine::Routine GameplayWinLoseUI::ShowContent() {
  UIExtension::ShowCanvas(contentCanvas.Get());
  co_await Seconds(0.75f);
  UIExtension::ShowCanvas(centerCg.Get());
  DecideShowRewardGroupItem();
  // Must come before the double reward, which looks for its cell among those made here.
  ShowUnlessEmpty(*collectedCg, *collectedItemGroup);
  // Not waited for: it may hang on a dialog the player has not closed, and the buttons should come
  // regardless.
  Run(MarkBonusSeen());
  OfferDoubleReward();
  co_await Seconds(1);
  skipImg->SetActive(false);
  co_await Seconds(0.5f);
  // Empty when the stage did not count towards the mission; the panel is then left out.
  if (const std::optional<int> cleared = Stage().settlement.processClearEnemy) {
    clearEnemyUI->Setup(*cleared, progress::ClearEnemyMission::Target(Stage().result.difficulty),
                        *collectedItemGroup->object);
  }
  // Before the tutorials, whose hints point at these buttons.
  UIExtension::ShowImmedialyCanvas(btns.Get());
  ShowTutorials(Stage().result.level);
}

void GameplayWinLoseUI::ShowUnlessEmpty(FadeGroup& box, kit::RewardItemGroup& rewards) {
  rewards.Show({.endBonus = Stage().result.rewardEndBonus,
                .resources = Stage().result.allResourcesEarned,
                .items = ItemdropOnGamePlayManager::Instance()->listEquipCollect,
                .dronePart = Stage().settlement.dronePart});
  // The cells are filled in any case, but a box with none stays hidden. ShowGranted() comes here
  // again after a grant.
  if (!rewards.IsEmpty()) UIExtension::ShowCanvas(&box);
}

engine::Routine GameplayWinLoseUI::MarkBonusSeen() {
  const auto isInView = [] { return BackSystem::Instance()->isBackSystemFree(); };
  co_await engine::Until(isInView);  // the dialog of a new level may lie over it
  // A copy, since ships are struck from it and the result must keep them.
  rewards::Rewards seen = Stage().result.rewardEndBonus;
  // A won ship stays among the arrivals, where the way out of the screen finds it.
  std::erase_if(seen, [](const auto& won) { return rewards::ShipOf(won.rewardItem); });  // to be unveiled
  rewards::Arrivals::Remove({.counted = seen});
}

void GameplayWinLoseUI::OfferDoubleReward() {
  const progress::StageResult& result = Stage().result;
  if (!progress::PaysLoot(result.mode) || hasShownSpin || !Login::Get().IsOnline()) return;
  // The limit is 200 gold: 199 gets no offer, 200 does. A daily challenge is offered whatever its
  // gold.
  const bool isLittle = result.mode != GamePlayMode::DailyChallenge && result.Earned(RewardItem::Gold) < 200;
  // Without an offer the list may take up the room at once; otherwise it grows after the grant.
  if (isLittle || MaxLevelNormal() < 3) return TweenCollectedRectBigger();
  if (result.won) SetHeight(*collectedGrandFather, winSizeDeltaY);
  // The offer finds its cell and locks the buttons through these, so they are set before it is
  // shown.
  doubleRewardMoneyAd->rewardGroup = collectedItemGroup->object;
  doubleRewardMoneyAd->btnsCanvasGroup = btns;
  doubleRewardMoneyAd->onGranted.Add(this, &GameplayWinLoseUI::ShowGranted);
  doubleRewardMoneyAd->LoseUIDecideToShow();
}

// What the stage itself has not brought has no cell yet, and perhaps no box.
void GameplayWinLoseUI::ShowGranted() {
  // A missing cell means the item is new to the list, so the list is built again from the result,
  // which now includes the grant.
  if (!doubleRewardMoneyAd->HasCell()) ShowUnlessEmpty(*collectedCg, *collectedItemGroup);
  TweenCollectedRectBigger();
}

void GameplayWinLoseUI::TweenCollectedRectBigger() { TweenHeight(*collectedScrollRect, 156, 0.2f); }

void GameplayWinLoseUI::InstantiateTutPar(engine::Button& target) {
  // Two seconds pass before the hint hangs itself on the button. The button is held by reference,
  // so it must still be there.
  engine::Sequence().Wait(2).Call(this,
                                  [this, &target] { engine::Clone(*tutPar, {.parent = target.object}); });
}

// --- A win ---

void GameplayWinUI::SideProcess() {
  GameplayWinLoseUI::SideProcess();
  const GamePlayMode mode = Stage().result.mode;
  firstFlight->SetActive(mode == GamePlayMode::Tutorial);
  // These two modes get a hint on the next button and nothing about new ships.
  if (mode == GamePlayMode::Tutorial || mode == GamePlayMode::TryNow) return InstantiateTutPar(*nextBtn);
  const ships::ShipOffer offer = ships::UpgradeSceneManager::IsNewShipAvailable();
  newShipTxt->SetActive(offer.available);
  // Passed on even when the offer is not available; just the label depends on that.
  ships::UpgradeSceneManager::Get().Set(offer.ship);
}

void GameplayWinUI::DecideShowRewardGroupItem() {
  const GamePlayMode mode = Stage().result.mode;
  // Their bonus gets no box of its own.
  if (mode == GamePlayMode::Tutorial || mode == GamePlayMode::Heroic) return;
  ShowUnlessEmpty(*rewardCG, *rewardItemParent);
}

void GameplayWinUI::ShowTutorials(int) {
  // The lesson is begun by the question itself, so the mode is checked first; a win elsewhere does
  // not use it up.
  if (Stage().result.mode == GamePlayMode::Campaign && ships::HangarLesson::Begin())
    engine::Clone(*tutCanvas).Get<kit::KtTutorialPanel>()->Setup(*upgradeBtn, {});
}

// --- A loss ---

void GameplayLoseUI::SideProcess() {
  GameplayWinLoseUI::SideProcess();
  // Until a first loss is recorded, the hint leads to the upgrades with the ship in use chosen.
  if (!progress::TutorialManager::FirstLose()) {  // hidden in the first stages
    InstantiateTutPar(*upgradeBtn);
    ships::UpgradeSceneManager::Get().Set(GameManager::ShipUsingIndex());  // the inventory holds little yet
  }
  // The advice leads to the market now and then, once that is open.
  const bool leadsThere =
      Login::Get().IsOnline() && shop::MysticShopManager::IsOpen() && engine::App().random.Chance(0.3f);
  // Online and with the market open, three losses in ten lead there; otherwise the text stays as
  // it is.
  blackMarketBtn->SetActive(leadsThere);
  if (leadsThere) kit::View(noti.Get()).SetText("Text", Wording::Key("result-market"));
}

// The buttons are in view, and the hint with them.
void GameplayLoseUI::ShowTutorials(int) {
  // Recorded only if the upgrade button was there to be seen. A loss in the first three levels
  // leaves the lesson for a later one.
  if (upgradeBtn->object->IsActive()) progress::TutorialManager::SetFirstLose();
}

}  // namespace game
