// The screens of the purchase event and of the gem event.
#include "game/state/liveops/events/limited_events.h"

#include "game/core/time/time_texts.h"
#include "game/meta/liveops/parts/milestone_rows.h"
#include "game/net/session/ask_until_told.h"
#include "protocol/event_steps.h"

namespace game::liveops {

// A list of milestones, whose go buttons lead to the shop.
class SpendingEventPopUp : public BasePopupUI {
 public:
  // Hangs on creation and not on Opened, which the gem event's screen can run twice for one
  // opening.
  void Created() override { CloseAtMidnight(*this); }  // the event may be over
  void OnGoBtnClick() { LeaveForShop(*this); }
  // Asks the track again, since the row may have been drawn before the status changed. Take marks
  // the milestone as claimed only once ClaimEventPrize calls back, and the refresh follows it so
  // that the rows read the new status.
  void OnClaimBtnClick(int index) {
    if (Statuses().CanClaim(index))
      ClaimEventPrize(RewardOf(index), {this, [=, this] { Take(index), Rows().Refresh(); }});
  }

 protected:
  virtual const ClaimTrack& Statuses() const = 0;
  virtual const rewards::Rewards& RewardOf(int index) const = 0;
  virtual void ShowGoal(kit::View row, int index) const = 0;
  virtual void Take(int index) = 0;

  kit::List& Rows() const { return kit::View(object).Get<kit::List>("Milestones"); }
  // Takes the seconds that are left, not a date. A negative rest is shown as zero.
  void ShowEndTime(int64_t secondsLeft) {
    const std::string left = TimeExtension::ConvertSecondToDHMString(std::max<double>(secondsLeft, 0));
    kit::View(object).SetText("EndTime", engine::Wording::Key("event-end-after", left));
  }
  void ShowEvent(size_t milestones, const engine::Wording& total) {
    kit::View(object).SetText("Total", total);
    Rows().Show(milestones, {this, &SpendingEventPopUp::Fill});
  }

 private:
  // Reads status, goal and prize through the virtual methods at the time of filling, so the same
  // code serves both events and a refill shows what a claim has changed.
  void Fill(kit::View row, int index) {
    ShowMilestone(row, Statuses()[index]);
    ShowGoal(row, index);
    row.Get<kit::RewardRow>("Prizes").Show(RewardOf(index));
    row.OnClick("Go", {this, &SpendingEventPopUp::OnGoBtnClick});
    row.OnClick("Claim", {this, [=, this] { OnClaimBtnClick(index); }});
  }
};

class EventPurchasePopUp : public SpendingEventPopUp {
 public:
  void Opened() override {
    const int dollars = Event().totalPurchase;
    ShowEvent(protocol::kPurchaseDollars.size(),
              engine::Wording::Key("event-purchase-total", Points(dollars), dollars));
    // Sets the text once directly, so that it is right on opening; the timer then repeats it in
    // real time, whatever the game's own clock does.
    UpdateEndTime();
    Every(60, &EventPurchasePopUp::UpdateEndTime, engine::TimeKind::Real);
  }

 private:
  static EventPurchaseManager& Event() { return EventPurchaseManager::Get(); }
  static int Points(int dollars) { return dollars * EventPurchaseManager::kPointsPerDollar; }
  // The value goes to ShowEndTime unchanged, so `endTime` has to hold the remaining seconds.
  void UpdateEndTime() { ShowEndTime(Event().endTime); }

  const ClaimTrack& Statuses() const override { return Event().eachStatus; }
  const rewards::Rewards& RewardOf(int index) const override { return EventPurchaseManager::RewardOf(index); }
  void Take(int index) override { Event().ClaimEvent(index); }
  void ShowGoal(kit::View row, int index) const override {
    // The milestones are kept in dollars but shown in points, as the total is. At a rate of 10, a
    // step of 5 dollars would read 50.
    row.SetText("Goal",
                engine::Wording::Key("event-purchase-step", Points(protocol::kPurchaseDollars[index])));
  }
};
DESCRIBE(EventPurchasePopUp, OnGoBtnClick, OnClaimBtnClick);

class EventSpendGemPopUp : public SpendingEventPopUp {
 public:
  // Draws what the manager holds at once, even if the event's state is still unknown, and runs
  // again from OpenOnceTold when the answer is there.
  void Opened() override {
    const EventSpendGemManager& gems = Event();
    ShowEvent(gems.rewardMilestone.size(), engine::Wording::Key("event-spend-total", gems.counterGem));
    ShowEndTime(gems.endTimeSecond);
    // Needs at least four claimed milestones and 2500 gems. With four claimed and 2499 gems the
    // list stays at its top.
    if (Statuses().Count(ClaimTrack::Status::Claimed) > 3 && gems.counterGem > 2499) ScrollDownTo(Rows(), 4);
    if (gems.eventStatus == kEventUnknown) Run(OpenOnceTold());
  }

 private:
  // Shows the list as waiting while it asks. Without an answer Opened isn't run again, so the list
  // is left waiting.
  engine::Routine OpenOnceTold() {
    Rows().ShowWaiting();
    if (co_await AskUntilTold(protocol::GetSpendGemEvent{})) Opened();
  }

  static EventSpendGemManager& Event() { return EventSpendGemManager::Get(); }

  const ClaimTrack& Statuses() const override { return Event().rewardStatus; }
  const rewards::Rewards& RewardOf(int index) const override { return EventSpendGemManager::RewardOf(index); }
  void Take(int index) override { Event().ClaimReward(index); }
  void ShowGoal(kit::View row, int index) const override {
    if (index >= std::ssize(Event().rewardMilestone)) return;  // a read has ended the event meanwhile
    const int gems = Event().rewardMilestone[index];
    row.SetText("Goal", engine::Wording::Key("season-mission-12", gems));
    row.Get<kit::ProgressBar>("Bar").Set(Event().counterGem, gems);
  }
};
DESCRIBE(EventSpendGemPopUp, OnGoBtnClick, OnClaimBtnClick);

}  // namespace game::liveops
