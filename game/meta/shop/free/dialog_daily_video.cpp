// The daily videos' dialog: a row for each slot, and the day's milestones.
#include "engine/tween/tween.h"
#include "game/core/constants.h"
#include "game/meta/shop/free/day_widgets.h"
#include "game/state/shop/free/daily_video_manager.h"
#include "game/ui/kit/claim_flow.h"
#include "game/ui/popups/canvas_popup.h"

namespace game::shop {

// Refresh is the centre: it draws the milestones and rows, then starts a short delay after which
// ClaimWhatIsDue offers the rewards that are due. When such a claim closes, Refresh runs again,
// and so on until nothing is due. The opening is separate: one rolled time, revealedFor, sets how
// far each row has unfolded.
class DialogDailyVideo : public BasePopupUI {
 public:
  void Opened() override {
    if (!Videos().isDailyVideoAvail) Videos().Load();
    // The dialog can be opened more than once, and without this each opening would add another
    // listener.
    Videos().changed.RemoveOwner(this);
    Videos().changed.Add(this, &DialogDailyVideo::Refresh);
    CountToRefresh(Parts().Get<kit::Countdown>("Refresh"));
    // Starts with no rows and only hands over Fill. Refresh sets the real number once the videos
    // are loaded.
    Parts().Get<kit::List>("Slots").Show(0, {this, &DialogDailyVideo::Fill});  // the rows move in by Reveal
    // Keeps the back system locked while the rows come in. Reveal ends the lock, and Disabled does
    // so too in case the dialog goes away earlier.
    backLock = BackSystem::Instance()->lock.Ask(this);
    Reveal(0);
    // The last row starts after all the others and then needs two fades, one for its card and one
    // for what is on it. The roll goes from 0 to `seconds` in `seconds` and is linear, so the
    // value Reveal gets is simply the time passed.
    const float seconds = kRowAfterRow * (Rows() - 1) + 2 * Const::timeUIAppearFade;
    engine::Tween(this)
        .Roll(0.f, seconds, seconds, &DialogDailyVideo::Reveal)
        .Ease(engine::Ease::Linear)
        .InRealTime();
    Refresh();
  }
  void ClosePopup() override {
    if (!IsOpen()) return;
    // Otherwise a claim still waiting out its delay could come up over a dialog that is closing.
    Cancel(&DialogDailyVideo::ClaimWhatIsDue);
    BasePopupUI::ClosePopup();
    engine::Tween(this).Roll(1.f, 0, Const::timeUIAppearFade, &DialogDailyVideo::FoldRows).InRealTime();
  }
  void Disabled() override {
    backLock.End();
    BasePopupUI::Disabled();
  }
  void Refresh() {
    if (!IsOpen() || !Videos().isDailyVideoAvail) return;
    const DailyVideo& track = Videos().dailyVideo;
    ShowMilestones(&Parts().Find("Milestones"), DailyVideo::kMilestones, track.videoWatched, track.claimeds);
    Parts().Get<kit::List>("Slots").Refresh(Rows());
    // Each refresh restarts the delay, so several changes within 0.3 seconds lead to one round of
    // claims.
    Cancel(&DialogDailyVideo::ClaimWhatIsDue);
    After(0.3f, &DialogDailyVideo::ClaimWhatIsDue, engine::TimeKind::Real);
  }
  void ClaimProgress(int index) {
    // The manager books the milestone only in `taken`, not when the claim is put up.
    kit::ClaimFlow::Claim({.rewards = {DailyVideo::kMilestones.at(index).prize},
                           .title = Title(index > 0),
                           .taken = {this, [index] { Videos().ClaimProgress(index); }}});
  }
  void onComplete() {
    CanvasPopup::instance()->ShowDialogConfirmOK(engine::Wording::Key("lbl-notice"),
                                                 engine::Wording::Key("lbl-yrara"));
  }
  void onListnerRech24hEvent() {
    // The lock has to end first, because the close goes through the very system it locks.
    backLock.End();
    CloseByBackSystem();
  }
  void ShowSpinPopUp() {
    backLock.End();
    CloseByBackSystem();
    CanvasPopup::instance()->Show("ShowSpinPopUp");
  }

 private:
  static constexpr float kRowAfterRow = 0.05f;  // seconds

  static int Rows() { return std::ssize(DailyVideoManager::Slots()); }
  static DailyVideoManager& Videos() { return *DailyVideoManager::Instance(); }
  static engine::Wording Title(bool congratulates) {
    return engine::Wording::Key(congratulates ? "lbl-congratulation" : "claim-title");
  }
  kit::View Parts() const { return object; }

  // `card` unfolds the row and `inside` fades in what is on it; both go from 0 to 1.
  static void Pose(kit::View row, float card, float inside) {
    // Blends between a thin strip and the full card: at 0 it is 1 by 141, at 0.5 it is 310.5 by
    // 160.5, at 1 it is 620 by 180.
    row.Get<engine::Frame>("Card").SetSize(engine::Vec2{1, 141} * (1 - card) + engine::Vec2{620, 180} * card);
    row.Get<engine::FadeGroup>("Card").alpha = card;
    engine::FadeGroup& parts = row.Get<engine::FadeGroup>("Inside");
    parts.alpha = inside;
    // Buttons on a row take no taps until it is practically in full view.
    parts.interactable = inside > 0.99f;
  }
  void PoseRevealed(kit::View row, int index) const {
    // Counts in fades since the row's own start. Row 2 starts at 0.1 seconds: from 0 to 1 its card
    // unfolds, from 1 to 2 its contents fade in, and Clamp01 holds both at their ends before and
    // after.
    const float fades = (revealedFor - kRowAfterRow * index) / Const::timeUIAppearFade;
    Pose(row, engine::Clamp01(fades), engine::Clamp01(fades - 1));
  }
  engine::SceneObject* RowAt(int index) const { return Parts().Get<kit::List>("Slots").cells->CellOf(index); }
  void Reveal(float seconds) {
    revealedFor = seconds;
    if (seconds >= kRowAfterRow * Rows()) backLock.End();
    for (int index = 0; index < Rows(); ++index) {
      // A row may have no cell at the moment, and is then passed over. Fill gives it the right
      // pose when it gets one.
      if (engine::SceneObject* row = RowAt(index)) PoseRevealed(row, index);
    }
  }
  void FoldRows(float share) {
    for (int index = 0; index < Rows(); ++index) {
      if (engine::SceneObject* row = RowAt(index)) Pose(row, share, share);
    }
  }

  void Fill(kit::View row, int index) {
    PoseRevealed(row, index);
    const VideoSlot& slot = DailyVideoManager::Slots()[index];
    const DailyVideoElem& elem = Videos().Elem(index);
    // A finished slot no longer counts as waiting, so exactly one of "Watch", "Wait" and "Done"
    // shows below.
    const bool isDone = elem.IsFinished(), waits = !isDone && elem.IsCoolingDown();
    row.SetPicture("Card", isDone ? "kit/card_done" : "kit/card");
    row.Get<kit::RewardRow>("Prize").Show(slot.least);
    // The row was filled with the least amounts, and now each number is replaced by a range. This
    // relies on `least` and `most` listing the same rewards in the same order, one child for each.
    for (size_t i = 0; i < slot.most.size(); ++i) {
      engine::Label& range = *row.Find("Prize").Children()[i]->Get<kit::ItemInfoIcon>()->labelNum;
      range.Get<engine::Frame>()->SetOffsets({4, 10}, {-10, 70});  // room for two lines
      range.level = engine::TextLevel::Bottom;
      // The larger amount decides: 50 to 200 reads "50-200" on one line, while 500 to 1500 breaks
      // after the dash and reads "500-" above "1,500".
      range.SetText(engine::Format(slot.most[i].amount < 1000 ? "{0}-{1}" : "{0:N0}-\n{1:N0}",
                                   slot.least[i].amount, slot.most[i].amount));
    }
    const int mostToday = Videos().GetLimitVideoByDay(index);
    row.SetText("Remaining",
                engine::Wording::Key("txt-remainingtoday", mostToday - Videos().GetVideoWatchedByDay(index),
                                     mostToday));
    row.Get<kit::ProgressBar>("Bar").Set(Videos().GetVideoWatchedTimeLine(index),
                                         Videos().GetVideoReq(index));
    row.Show("Watch", !isDone && !waits);
    row.Show("Wait", waits);
    row.Show("Done", isDone);
    row.SetText("Watch/Text", engine::Texts::Of("lbl_watch") + "  <sprite=10>");
    row.Get<kit::Countdown>("Wait").format = [](engine::TimeSpan rest) {
      return rest.Text("mm:ss") + "  <sprite=10>";
    };
    // From 04:59 on, as its last second is not waited for.
    if (waits) row.Get<kit::Countdown>("Wait").Until(elem.lastTimeRewarded - engine::TimeSpan::Seconds(1));
    row.OnWatch("Watch", {this, [index] { Videos().WatchVideo(index); }});
  }
  // A claim that can't be made now stays due until the next refresh.
  void ClaimWhatIsDue() {
    for (int index = 0; index < Rows(); ++index) {
      if (!Videos().isDailyVideoAvail || !Videos().Elem(index).IsClaimDue()) continue;
      const VideoSlot& slot = DailyVideoManager::Slots()[index];
      const RewardItem kind = slot.least.front().rewardItem;
      // The slot is marked through onClaim only when the reward is taken. Closing calls Refresh,
      // which starts the next round for whatever is still due.
      kit::ClaimFlow::Claim({.rewards = slot.Draw(),
                             .reason = slot.reason,
                             .title = Title(kind == RewardItem::ReviveItem || kind == RewardItem::D_Gear),
                             .taken = {this, [index] { Videos().onClaim(index); }},
                             .closed = {this, &DialogDailyVideo::Refresh}});
    }
  }

  float revealedFor = 0;  // seconds
  engine::Token backLock;
};
DESCRIBE(DialogDailyVideo, Refresh, ClaimProgress, onComplete, onListnerRech24hEvent, ShowSpinPopUp);

// While the videos are not loaded, goOn is not called and the dialog does not open.
static const BeforeShow whenVideosAreLoaded("ShowDialogRewardVideo", [](auto goOn) {
  if (DailyVideoManager::Instance()->isDailyVideoAvail) goOn();
});

}  // namespace game::shop
