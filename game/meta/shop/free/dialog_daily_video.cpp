// The daily videos' dialog: a row for each slot, and the day's milestones.
#include "game/meta/shop/free/day_widgets.h"
#include "game/state/shop/free/daily_video_manager.h"
#include "game/ui/kit/claim_flow.h"
#include "game/ui/popups/canvas_popup.h"

namespace game::shop {

class DialogDailyVideo : public BasePopupUI {
 public:
  void Opened() override {
    if (!Videos().isDailyVideoAvail) Videos().Init();
    Videos().changed.RemoveOwner(this);
    Videos().changed.Add(this, &DialogDailyVideo::Refresh);
    CountToRefresh(Parts().Get<kit::Countdown>("Refresh"));
    Parts().Get<kit::List>("Slots").Show(DailyVideoManager::Slots().size(), {this, &DialogDailyVideo::Fill});
    Refresh();
  }
  void Refresh() {
    if (!On() || !Videos().isDailyVideoAvail) return;
    const DailyVideo& track = Videos().dailyVideo;
    ShowMilestones(&Parts().Find("Milestones"), DailyVideo::kMilestones, track.videoWatched, track.claimeds);
    Parts().Get<kit::List>("Slots").Refresh();
    Cancel(&DialogDailyVideo::ClaimWhatIsDue);
    After(0.3f, &DialogDailyVideo::ClaimWhatIsDue, engine::TimeKind::Real);
  }
  void ClaimProgress(int index) {
    kit::ClaimFlow::Claim({.rewards = {DailyVideo::kMilestones.at(index).prize},
                           .title = Title(index > 0),
                           .taken = {this, [index] { Videos().ClaimProgress(index); }}});
  }
  void Peek(int index) { PeekAtMilestone(DailyVideo::kMilestones.at(index)); }
  void Expire() { CloseByBackSystem(); }
  void ShowSpinPopUp() {
    CloseByBackSystem();
    CanvasPopup::instance()->Show("ShowSpinPopUp");
  }

 private:
  static DailyVideoManager& Videos() { return *DailyVideoManager::Instance(); }
  static engine::Wording Title(bool congratulates) {
    return engine::Wording::Key(congratulates ? "lbl-congratulation" : "claim-title");
  }
  kit::View Parts() const { return object; }

  void Fill(kit::View row, int index) {
    const VideoSlot& slot = DailyVideoManager::Slots()[index];
    const DailyVideoElem& elem = Videos().Elem(index);
    const bool isDone = elem.IsFinished(), waits = !isDone && elem.IsCoolingDown();
    row.SetPicture({}, isDone ? "kit/card_done" : "kit/card");
    row.Get<kit::RewardRow>("Prize").Show(slot.least);
    for (size_t i = 0; i < slot.most.size(); ++i) {
      const auto range = engine::Format("{0}-{1}", slot.least[i].amount, slot.most[i].amount);
      row.Find("Prize").Children()[i]->Get<kit::ItemInfoIcon>()->labelNum->SetText(range);
    }
    const int left = elem.videoLimitDay - elem.videoWatchedByDay;
    row.SetText("Remaining", engine::Wording::Key("txt-remainingtoday", left, elem.videoLimitDay));
    row.Get<kit::ProgressBar>("Bar").Set(elem.videoWatchedTimeLine, elem.videoReq);
    row.Show("Watch", !isDone && !waits);
    row.Show("Wait", waits);
    row.Show("Done", isDone);
    if (waits) row.Get<kit::Countdown>("Wait").Until(elem.lastTimeRewarded);
    row.OnWatch("Watch", {this, [index] { Videos().WatchVideo(index); }});
  }
  // A claim that can't be made now stays due until the next refresh.
  void ClaimWhatIsDue() {
    for (int index = 0; index < std::ssize(DailyVideoManager::Slots()); ++index) {
      if (!Videos().isDailyVideoAvail || !Videos().Elem(index).IsClaimDue()) continue;
      const VideoSlot& slot = DailyVideoManager::Slots()[index];
      const RewardItem kind = slot.least.front().rewardItem;
      kit::ClaimFlow::Claim({.rewards = slot.Draw(),
                             .reason = slot.reason,
                             .title = Title(kind == RewardItem::ReviveItem || kind == RewardItem::D_Gear),
                             .taken = {this, [index] { Videos().onClaim(index); }},
                             .closed = {this, &DialogDailyVideo::Refresh}});
    }
  }
};
DESCRIBE(DialogDailyVideo, Refresh, ClaimProgress, Peek, Expire, ShowSpinPopUp);

static const BeforeShow whenVideosAreLoaded("ShowDialogRewardVideo", [](auto goOn) {
  if (DailyVideoManager::Instance()->isDailyVideoAvail) goOn();
});

}  // namespace game::shop
