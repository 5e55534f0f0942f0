// The screens of the main-stage event and of the user-level event.
#include "game/state/liveops/events/progress_events.h"

#include "game/core/constants.h"
#include "game/meta/liveops/parts/milestone_rows.h"
#include "game/net/login/login.h"
#include "game/state/shop/store/in_app_manager.h"
#include "game/ui/notices/toasts.h"

namespace game::liveops {

// Draws two milestone screens from their event managers, which own the progress, the claims and
// what has been bought. The first shows one tab at a time, and its `tab` decides the product, the
// rows and the prizes; the second shows its tracks side by side. On both, a purchase reaches
// UpdateUI through the manager's callback, which refreshes the rows. A claim first passes the
// checks for connection, status and purchase, then goes through the claim flow, and is noted in
// the manager only when that calls back.
class EventMainStagePopUp : public BasePopupUI {
 public:
  void Created() override { Event().RefreshWhenBuy.Add(this, &EventMainStagePopUp::UpdateUI); }
  // Fills no rows itself: that is done in ChangeTab.
  void Opened() override { Parts().Get<kit::Tabs>("Tabs").Choose(0); }

  // `tab` has to be set before the list is shown, because Fill reads it for the goal, the status
  // and the prizes.
  void ChangeTab(int index) {
    tab = static_cast<PopUpMainStageTab>(index);
    Rows().Show(EventMainStageManager::kRows, {this, &EventMainStagePopUp::Fill});
    UpdateUI();
  }
  void OnBuyBtnClick() { shop::InAppManager::PurchaseProduct(EventMainStageManager::ProductOf(tab)); }

  // Redraws all that depends on a purchase. The caption of the chosen tab is put into the buy
  // text, so the two always name the same stages.
  void UpdateUI() {
    const std::string stages = Parts().Get<kit::Tabs>("Tabs").tabs[static_cast<size_t>(tab)].caption.Now();
    Parts().SetText("Buy/Text", engine::Wording::Key("event-stage-rewards", stages));
    shop::InAppManager::GetPrice(Parts().Get<engine::Label>("Buy/Price"),
                                 EventMainStageManager::ProductOf(tab));
    // The buy buttons go away once the tab's product is active.
    Parts().Show("Buttons", !Event().Active(tab));
    Rows().Refresh();
  }

  void OnGetBtnClick() {
    ToastManager::Refuse(engine::Texts::Of("event-buy-first"));
    TweenBuyBtn();
  }
  void TweenBuyBtn() {
    // Brings a running punch to its end first, so that quick taps don't start the next one from a
    // half-swollen button.
    punch.Complete();
    punch = engine::Tween(Parts().Find("Buy")).PunchScale(0.2f, 1.25f, 10, 1).InRealTime();
  }

  void OnClaimBtnClick(int index) {
    if (!RequireOnline()) return;
    // Asks again although the row hides its claim button when it can't be used, since the state
    // may have changed after the row was drawn.
    if (!Event().CanClaim(index, tab)) return;
    ClaimEventPrize(EventMainStageManager::RewardOf(index, tab),
                    {this, [=, this] { Event().ClaimReward(index, tab), Rows().Refresh(); }});
  }

 private:
  static EventMainStageManager& Event() { return EventMainStageManager::Get(); }
  kit::View Parts() const { return object; }
  kit::List& Rows() const { return Parts().Get<kit::List>("Milestones"); }

  void Fill(kit::View row, int index) {
    const int stage = EventMainStageManager::RewardRequired(index, tab);
    const ClaimTrack::Status status = Event().RewardStatus(tab)[index];
    // The goal is reached but the tab isn't bought. Such a row shows "Get", which points to the
    // buy button, in place of "Action"; exactly one of the two is visible.
    const bool waitsForPurchase = status == ClaimTrack::Status::Claimable && !Event().Active(tab);
    // Stages beyond MAX_LEVEL_CLAIM are counted from one again, as hard ones. If that limit were
    // 100, stage 100 would read as 100 and stage 120 as hard 20.
    const int onHard = stage - KtCommonDatas::MAX_LEVEL_CLAIM;
    row.SetText("Goal", onHard > 0 ? engine::Wording::Key("event-stage-step-hard", onHard)
                                   : engine::Wording::Key("event-stage-step", stage));
    ShowCount(row, Event().counter, stage);
    row.Get<kit::RewardRow>("Prizes").Show(EventMainStageManager::RewardOf(index, tab));
    ShowMilestone(row, status, kit::ClaimButton::State::NotYet);
    row.Show("Action", !waitsForPurchase);
    row.Show("Get", waitsForPurchase);
    row.OnClick("Get", {this, &EventMainStagePopUp::OnGetBtnClick});
    row.OnClick("Claim", {this, [=, this] { OnClaimBtnClick(index); }});
  }

  PopUpMainStageTab tab = PopUpMainStageTab::Tab1;
  engine::RunningTween punch;
};
DESCRIBE(EventMainStagePopUp, ChangeTab, OnBuyBtnClick, UpdateUI, OnGetBtnClick, TweenBuyBtn,
         OnClaimBtnClick);

// A row is a level on the rope, with a cell for each track.
class EventUserLevelPopUp : public BasePopupUI {
 public:
  using Track = EventUserLevelType;

  void Created() override { Event().RefreshUiWhenBuy.Add(this, &EventUserLevelPopUp::UpdateUI); }
  void Opened() override {
    Rows().Show(protocol::kLevelRequired.size(), {this, &EventUserLevelPopUp::Fill});
    UpdateUI();
  }

  void OnBuyBtnClick() { Buy(Track::Active999); }
  void OnBuyBtnClick2() { Buy(Track::Active1999); }

  void UpdateUI() {
    Rows().Refresh();
    // Only the two paid tracks have a head with a price; the free one isn't sold. The first pair
    // is spelled out so that the compiler can deduce the type of the list.
    for (const auto& [track, name] : {std::pair{Track::Active999, "Silver"}, {Track::Active1999, "Gold"}}) {
      const kit::View head(&kit::View(object).Find(std::string("Heads/") + name));
      head.Show("Bought", Event().IsOpen(track));
      head.Show("Buy", !Event().IsOpen(track));
      shop::InAppManager::GetPrice(head.Get<engine::Label>("Buy"), EventUserLevelManager::ProductOf(track));
    }
  }

 private:
  static EventUserLevelManager& Event() { return EventUserLevelManager::Get(); }
  static void Buy(Track track) {
    shop::InAppManager::PurchaseProduct(EventUserLevelManager::ProductOf(track));
  }
  kit::List& Rows() const { return kit::View(object).Get<kit::List>("Levels"); }

  // Lights the rope as far as the player has come. With `reached` at 2, the knots of rows 0 to 2
  // are lit, but only the ropes of rows 0 and 1, since row 2's rope leads on to a level not
  // reached yet. The last row has no rope.
  void Fill(kit::View row, int index) {
    const int reached = Event().GetLevelIndex();
    row.SetText("Knot/Number", std::to_string(protocol::kLevelRequired[index]));
    row.SetPicture("Knot", index <= reached ? "events/knot_lit" : "events/knot");
    row.Show("Rope", index + 1 < std::ssize(protocol::kLevelRequired));
    row.Show("Rope/Lit", index < reached);
    for (const auto& [track, name] :
         {std::pair{Track::Free, "Free"}, {Track::Active999, "Silver"}, {Track::Active1999, "Gold"}}) {
      const kit::View cell(&row.Find(name));
      cell.Get<kit::RewardRow>().Show(PrizeOf(track, index));
      ShowPrizeMarks(cell, Event().RewardStatus(track)[index]);
      cell.OnClick({}, {this, [=, this] { OnBtnClick(track, index); }});
    }
  }
  // Wraps the gem count as rewards, so that the cell and the claim use the same prize.
  static rewards::Rewards PrizeOf(Track track, int index) {
    return {{RewardItem::Gem, EventUserLevelManager::GemsOf(track, index)}};
  }

  // The order of the checks decides which message the player sees. A level that isn't reached on a
  // track that isn't bought is refused for the level, not for the purchase.
  void OnBtnClick(Track track, int index) {
    using engine::Texts;
    const ClaimTrack::Status status = Event().RewardStatus(track)[index];
    if (!RequireOnline()) return;
    if (status == ClaimTrack::Status::Claimed)
      return ToastManager::Refuse(Texts::Of("event-claimed-already"));
    if (status == ClaimTrack::Status::NotMet)
      return ToastManager::Refuse(Texts::Of("event-level-not-yet", protocol::kLevelRequired[index]));
    // This is asked for the free track too, so IsOpen has to be true for it, or its prizes
    // couldn't be claimed.
    if (!Event().IsOpen(track)) return ToastManager::Refuse(Texts::Of("event-level-buy-first"));
    // Builds the claim here and not with ClaimEventPrize, because this one also carries a reason
    // and a title.
    kit::ClaimFlow::Claim(
        {.rewards = PrizeOf(track, index),
         .reason = ConsumeGemPos::CLAIM_USER_LEVEL_EVENT,
         .server = kit::ClaimFlow::Server::MustHear,
         .title = engine::Wording::Key("event-level-reward"),
         .taken = {this, [=, this] { Event().ClaimReward(track, index), Rows().Refresh(); }}});
  }
};
DESCRIBE(EventUserLevelPopUp, OnBuyBtnClick, OnBuyBtnClick2, UpdateUI);

}  // namespace game::liveops
