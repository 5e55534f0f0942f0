/*
 * Runs the dialog of one campaign level. SetUp stores the level here and in GameManager, switches
 * on a difficulty card and calls ChooseDifficulty, which writes the difficulty to GameManager and
 * redraws rewards, price and sweep buttons. Play and sweep then read the difficulty back from
 * GameManager, so that write must come before them. Lessons run beside this as routines; the
 * tokens they take on the back button end when the lesson is used or the dialog closes.
 */
#include "game/meta/campaign/play/dialog_play_campaign.h"

#include "engine/tween/tween.h"
#include "engine/ui/properties.h"
#include "engine/ui/raise.h"
#include "game/app/hub.h"
#include "game/data/account/data_manager.h"
#include "game/meta/campaign/clear_enemy_process_ui.h"
#include "game/net/login/login.h"
#include "game/services/ads/ads_manager.h"
#include "game/services/analytics/tracking_manager.h"
#include "game/state/progress/campaign/sweep.h"
#include "game/state/progress/clear_enemy_data_runtime.h"
#include "game/state/progress/level_data_runtime.h"
#include "game/state/progress/reward_bonus_manager.h"
#include "game/state/ships/ship_data_manager.h"
#include "game/ui/kit/cells/reward_cell.h"
#include "game/ui/kit/top_bar/top_bar.h"
#include "game/ui/kit/widgets.h"
#include "game/ui/notices/toasts.h"
#include "game/ui/popups/canvas_popup.h"
#include "game/ui/popups/highlight.h"

namespace game::campaign {
using engine::Wording;
namespace Sweep = progress::Sweep;

namespace {

// A reference into GameManager: assigning to it changes what the battle and the sweep will use.
TrialModePlay& Difficulty() { return GameManager::Instance()->trialModePlay; }

// A control that is pointed at once, when its level is the next to play.
struct Lesson {
  int level;
  // The control is a path below the dialog. The key names a saved number that stays 0 until the
  // lesson is done.
  const char *control, *doneKey;
};
constexpr Lesson kLessons[] = {{1, "Play", "isplaylevel0"},
                               {5, "Boosters/Power", "ulboosterpower"},
                               {7, "Boosters/Super", "ulboostersuper"},
                               {10, "Boosters/Bomb", "ulboosterbomb"}};
constexpr Lesson kShipLesson = {6, "Ship", "ulship2"};  // done once the second ship is chosen

}  // namespace

DESCRIBE(DialogPlayCampaign, toggleSelectPlayModes, onShipChanged, ChooseDifficulty, ShipChosen, PlayBtnEvent,
         AutoPlayBtnClick, AutoPlayBtnVideoClick, InfoAutoPlayBtnClick);

int DialogPlayCampaign::Passed() const { return progress::LevelDataRuntime::GetPassedLevel(currentLevel); }
// With 2 passed, difficulties 0 and 1 are replays and 2 is a first win still to come.
bool DialogPlayCampaign::IsReplay() const { return static_cast<int>(Difficulty()) < Passed(); }

void DialogPlayCampaign::SetUp(const progress::LevelChoice& choice) {
  GameManager::Instance()->LevelPlay = currentLevel = choice.level;
  kit::View(object).SetText("Title", Wording::Key("txt-stagex", currentLevel));
  StartTutorials();
  for (int index = 0; const auto& toggle : toggleSelectPlayModes) toggle->SetStatus(index++, Passed());
  // Starts on the first difficulty not yet passed, held at the last card: 0 passed gives card 0, 1
  // gives card 1, and both 2 and 3 give card 2.
  toggleSelectPlayModes.at(std::min(Passed(), 2))->SetToggleManual(true);
  // Called outright, so the dialog is filled in whether or not setting the toggle reported a
  // change.
  ChooseDifficulty();
  ShipChosen();
}

void DialogPlayCampaign::ChooseDifficulty() {
  const auto on =
      std::ranges::find_if(toggleSelectPlayModes, [](const auto& one) { return one->isToggleOn(); });
  // With no card on, the difficulty and all that is shown stay as they were.
  if (on == toggleSelectPlayModes.end()) return;
  const int index = static_cast<int>(on - toggleSelectPlayModes.begin());
  // Has to precede the rest, since IsReplay() and UpdateAutoPlayBtn() read the difficulty from
  // there.
  Difficulty() = static_cast<TrialModePlay>(index);

  const kit::View parts(object);
  parts.Show("ClearEnemies", Login::Get().IsOnline());
  if (Login::Get().IsOnline()) {
    parts.Get<ClearEnemyProcessUI>("ClearEnemies")
        .Setup(progress::ClearEnemyDataRuntime::GetProcess(currentLevel, Difficulty()), Difficulty());
  }
  kit::RewardRow& rewards = parts.Get<kit::RewardRow>("Rewards");
  rewards.Show(
      progress::RewardBonusManager::GetOriginRewardEndBonusCampaign(currentLevel, Difficulty(), IsReplay()));
  rewards.FadeIn();
  // With 1 passed, cards 0 and 1 can be played. Card 2 can be looked at with its rewards and
  // price, but its play button is forbidden.
  ShowPlayButton(parts, progress::EnergyToPlay(Difficulty()), index <= Passed());
  UpdateAutoPlayBtn();
}

void DialogPlayCampaign::ShowShip() {
  // One height for each ship index, 0 to 7. A further ship needs its entry here before it can be
  // shown.
  static constexpr float kHeights[] = {-14, 1.6f, 1.6f, -5.79f, 9.16f, 2.18f, -28.21f, -28.21f};
  const float height = kHeights[GameManager::Instance()->ShipUsingIndex().value];
  engine::Tween(kit::View(object).Get<engine::Frame>("Ship/Model")).To(engine::kAnchoredY, height, 0.1f);
}

void DialogPlayCampaign::ShipChosen() {
  ShowShip();
  onShipChanged.Raise(GameManager::Instance()->ShipUsingIndex().value);
}

void DialogPlayCampaign::PlayBtnEvent() {
  const int energyReq = progress::EnergyToPlay(Difficulty());
  // IsOpen() is tested first, so a touch during closing cannot bring up the energy offer or the
  // toast.
  if (!IsOpen() || !CanStartBattle(energyReq)) return;
  services::TrackingManager::Instance()->CampaignPlay(currentLevel);
  StartBattle(*this, GamePlayMode::Campaign, energyReq, ChosenBoosters(*object));
}

// --- The sweep ---

void DialogPlayCampaign::UpdateAutoPlayBtn() {
  const kit::View parts(object);
  // Free sweeps are used up before those by video. With 0 free and 2 by video, a replay shows the
  // video button and the line says 2 remain; with none of either, the whole part is hidden.
  const int free = Sweep::RemainingAutoPlay(), byVideo = Sweep::RemainingAutoPlayAd();
  // Marks the passed cards while free sweeps last: with 2 passed, cards 0 and 1.
  for (int index = 0; const auto& toggle : toggleSelectPlayModes)
    kit::View(toggle->object).Show("Sweepable", index++ < Passed() && free > 0);
  parts.Show("Sweep", IsReplay() && (free > 0 || byVideo > 0));
  parts.Show("AutoPlay", free > 0);
  parts.Show("AutoPlayVideo", free < 1);
  parts.Get<kit::PriceButton>("AutoPlay")
      .SetPrice(RewardItem::Energy, Sweep::ProcessEnergyAuto(Difficulty()));
  parts.SetText("Remain", Wording::Key("sweep-remain", free > 0 ? free : byVideo));
}

void DialogPlayCampaign::AutoPlayBtnClick() {
  // Only checks the energy. The sweep itself is made by the popup as it opens, from the level and
  // difficulty in GameManager.
  if (!HasEnergyFor(Sweep::ProcessEnergyAuto(Difficulty()))) return;
  const auto shown = [this](BasePopupUI*) {
    // The counts are read again a second after the popup is shown, when its sweep has been made.
    engine::Sequence().Wait(1).Call(this, [this] { UpdateAutoPlayBtn(); });
  };
  CanvasPopup::instance()->Show("ShowPlayOptionPopUp", {.shown = {this, shown}});
}

void DialogPlayCampaign::AutoPlayBtnVideoClick() {
  services::AdsManager::Instance()->ShowVideoAds(services::VideoPosOls::AutoPlay,
                                                 {this, &DialogPlayCampaign::AutoPlayBtnClick});
}

void DialogPlayCampaign::InfoAutoPlayBtnClick() {
  ToastManager::ShowWithCustomColor(engine::Texts::Of("sweep-info"), {1, 0, 0}, 3);
}

// --- Lessons of the first levels ---

void DialogPlayCampaign::StartTutorials() {
  // Opening an older level again starts no lesson, even if one was never done.
  if (currentLevel != progress::LevelDataRuntime::MaxLevelNormal()) return;
  const auto isDue = [this](const Lesson& lesson) {
    return lesson.level == currentLevel && DataManager::GetDataInt(lesson.doneKey) == 0;
  };
  for (const Lesson& lesson : kLessons) {
    if (isDue(lesson)) Run(PointAt(lesson.control, lesson.doneKey));
  }
  // ShipNumber(2) and ShipIndex(1) are the same ship, as numbers count from 1 and indexes from 0.
  // The lesson needs that ship owned but not yet in use.
  if (isDue(kShipLesson) && GameManager::ShipUsing() != ShipNumber(2) &&
      ShipDataManager::GetShipUnlock(ShipIndex(1)) == 1)
    Run(PointAtShip());
}

// Takes its strings by value because the routine goes on after the caller has returned; references
// could dangle by then.
engine::Routine DialogPlayCampaign::PointAt(std::string control, std::string doneKey) {
  co_await engine::Seconds(0.25f);
  if (!IsOpen()) co_return;
  const auto bar = kit::TopBarControl::Instance();
  // In the first lesson the bar's back button is raised and stays usable. In the others, or
  // without a bar, going back is locked until the control is used or the dialog closes.
  if (currentLevel == 1 && bar)
    wayHome = engine::Raise(kit::View(bar->object).Find("Back"));
  else
    backLock = BackSystem::Instance()->lock.Ask();
  // Serves both branches above, so it ends both tokens although only one was taken.
  const auto used = [this, doneKey] {
    DataManager::SendSetDataAsync(doneKey, 1);
    backLock.End();
    wayHome.End();
    TutorialHighlight::Instance()->EndTutorialWithLastStep();
  };
  TutorialHighlight::Instance()->ShowTutorialAtOnce(kit::View(object).Find(control), {this, used});
}

engine::Routine DialogPlayCampaign::PointAtShip() {
  co_await engine::Seconds(0.5f);
  // If the dialog has closed or another popup lies over it, the lesson is dropped without saving
  // its key and can start at a later opening.
  if (!IsOpen() || BackSystem::Instance()->Top() != this) co_return;
  VelmManager::Instance()->tutorial.StartTutorialSelectShip();
  TutorialHighlight::Instance()->ShowTutorialWithBTN(kit::View(object).Find(kShipLesson.control), {});
  // The key is saved only once the second ship is in use; pointing at the control is not enough.
  co_await engine::Until([] { return GameManager::ShipUsing() == ShipNumber(2); });
  DataManager::SendSetDataAsync(kShipLesson.doneKey, 1);
}

void DialogPlayCampaign::ClosePopup() {
  backLock.End();
  // Moved out before the base closes, so the test below still knows whether the first lesson was
  // under way.
  const engine::Token shownHome = std::move(wayHome);
  BasePopupUI::ClosePopup();
  const bool goesHome = shownHome && closedBy == ClosedBy::Player;
  // The exchange stands on the left so that it runs in every case. On the right it would be
  // skipped when goesHome is true, and the flag would stay set.
  if (std::exchange(VelmManager::Instance()->tutorial.isTutorialSelectShip, false) || goesHome)
    TutorialHighlight::Instance()->EndTutorialWithLastStep();
  // This dialog is already closed here, so the pop takes what lay under it. That happens only when
  // the player closed it during the first lesson.
  if (goesHome) BackSystem::Instance()->Pop(ClosedBy::Player);
}

}  // namespace game::campaign
