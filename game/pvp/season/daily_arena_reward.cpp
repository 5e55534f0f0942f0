// The lobby's tab with today's points and their ten rewards: "arena/daily".
#include "game/core/time/time_texts.h"
#include "game/net/session/reports.h"
#include "game/pvp/lobby/pvp_room_ui.h"
#include "game/state/pvp/season/pvp_manager.h"
#include "game/ui/kit/claim_flow.h"
#include "game/ui/kit/widgets.h"
#include "game/ui/notices/toasts.h"

namespace game::pvp {

// The rows follow PvPManager's daily data. The list shows a waiting state until that data is
// there, and ShowToday then fills it. A paid claim raises the lobby's onRewardClaim, which
// refreshes the rows here and the badge on the lobby's tab, so neither has to know the other.
class DailyArenaReward : public engine::Component {
 public:
  void Start() override {
    UpdateResetUi();
    Every(1, &DailyArenaReward::UpdateResetUi);
    PvPRoomUI::Instance()->onRewardClaim.Add(this, [this] { Milestones().Refresh(); });
    Milestones().ShowWaiting();
    // The day's data may have come before this tab started, and then dayTold would not bring it.
    // The listener below serves the answers that come later.
    if (PvPManager::Get().getDailyDataSuccess) ShowToday();
    PvPManager::Get().dayTold.Add(this, &DailyArenaReward::ShowToday);
  }

  void UpdateResetUi() {
    kit::View(object).SetText(
        "Reset", engine::Wording::Key("arena-daily-reset", TimeExtension::GetHMToEndDay(Reports::Today())));
  }

  void ShowToday() {
    kit::View(object).SetText("DailyPoint",
                              engine::Wording::Key("arena-daily-point", PvPManager::Get().dailyPoint));
    Milestones().Show(PvPManager::kDailyRewards, {this, &DailyArenaReward::FillMilestone});
    for (kit::ItemInfoIcon* icon : Milestones().object->AllBelow<kit::ItemInfoIcon>()) icon->FadeIn();
  }

  void OnMainBtnClick(int index) {
    // Asked anew at the tap and not taken from the row, which shows the state of its last fill.
    // Only a claimable milestone gets past the two refusals.
    const DailyStatus status = PvPManager::Get().ProcessStatus(index);
    if (status == DailyStatus::Locked) return ToastManager::Refuse(engine::Texts::Of("arena-daily-not-yet"));
    if (status == DailyStatus::Claimed) return ToastManager::Refuse(engine::Texts::Of("arena-daily-claimed"));
    const bool isPaid =
        kit::ClaimFlow::Claim({.rewards = PvPManager::ProcessReward(index),
                               .server = kit::ClaimFlow::Server::MustHear,
                               .dialog = kit::ClaimFlow::Dialog::Bigger,
                               .taken = {this, [index] { PvPManager::Get().ClaimDailyReward(index); }}});
    // Raised only when the claim went through; a refused one leaves rows and badge as they are.
    if (isPaid) PvPRoomUI::Instance()->onRewardClaim.Raise();
  }

 private:
  kit::List& Milestones() const { return kit::View(object).Get<kit::List>(); }

  void FillMilestone(kit::View row, int index) {
    using State = kit::ClaimButton::State;
    const DailyStatus status = PvPManager::Get().ProcessStatus(index);
    // Reached covers both claimable and claimed. So a claimed milestone keeps its green piece of
    // the bar, and only the button and the card tell it from one that still waits.
    const bool isReached = status != DailyStatus::Locked;
    const State state = !isReached                         ? State::NotYet
                        : status == DailyStatus::Claimable ? State::Claim
                                                           : State::Claimed;
    row.SetPicture({}, kit::ClaimButton::CardFor(state));
    row.Get<kit::ClaimButton>().Set(state);
    row.SetText("Points", engine::Format("{0:N0}", PvPManager::DailyPointMileStone[index]));
    for (const char* part : {"Piece", "Node"})
      row.SetPicture(part, isReached ? "ui/bar_green" : "ui/bar_back");
    ShowBare(row.Get<kit::ItemInfoIcon>("Reward"), PvPManager::DailyArenaReward(index));
    ShowBare(row.Get<kit::ItemInfoIcon>("BattlePass"),
             {RewardItem::BP_POINT, PvPManager::BpRewardPoint[index]});
    row.OnClick({}, {this, [=, this] { OnMainBtnClick(index); }});
  }

  static void ShowBare(kit::ItemInfoIcon& cell, const rewards::RewardBonus& reward) {
    cell.Set(reward);
    cell.ShowFrame(false);
    // Written after Set, so that this plain number is the one that stays in the label.
    cell.labelNum->SetText(engine::Format("{0:N0}", reward.amount));
  }
};
DESCRIBE(DailyArenaReward, UpdateResetUi, OnMainBtnClick);

}  // namespace game::pvp
