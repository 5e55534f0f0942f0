// The seasonal event's screen, for both variants: its login track, its missions and its exchange.
#include "game/core/util/motion.h"
#include "game/data/currency/currency_data.h"
#include "game/meta/liveops/parts/milestone_rows.h"
#include "game/state/liveops/seasonal/halloween_event_manager.h"
#include "game/state/shop/store/in_app_manager.h"
#include "game/ui/notices/toasts.h"

namespace game::liveops {
namespace {
HalloweenEventManager& TheSeason() { return HalloweenEventManager::Get(); }
}  // namespace

class HalloweenEventPopUp : public BasePopupUI {
 public:
  // The picture of the event's points. The mission and exchange rows read it from here too, so the
  // whole screen shows the same one.
  std::string eventPointSprite;

  void Created() override {
    TheSeason().ChangePoint.Add(this, &HalloweenEventPopUp::ChangePointTxt);
    // While the window is open the mark only goes out: what has become due may be on another tab.
    TheSeason().UpdateNoti.Add(this, [this](bool on) {
      if (!on) MissionsBadge().Show(false);
    });
    CloseAtMidnight(*this);  // it would still sell the day that has come
  }
  void Opened() override {
    kit::View(object).SetPicture("Points/Icon", eventPointSprite);
    // Written at once, without a roll, so the window opens on the points known now.
    WritePoints(TheSeason().eventPoint);
    Tabs().Choose(0);
    // The badge gets its state here, because the subscription above can only put it out.
    MissionsBadge().Show(TheSeason().haveNoti);
  }
  void OnTabBtnClick(int index) {
    // Opening the missions counts as having seen them, so the notice is withdrawn.
    if (index == kMissionsTab) TheSeason().ChangeNotiData(false);
  }

  void ChangePointTxt() {
    // The running roll is ended first, or two would write the same label. The new one starts from
    // the number on screen: if a roll from 100 to 150 is at 120 when the points become 180, it
    // goes on from 120 to 180.
    roll.End();
    roll =
        BrinUtil::TweenInt(*this, shownPoints, TheSeason().eventPoint, [this](int now) { WritePoints(now); });
  }

 private:
  // A place in the tabs, counted from 0, so it must follow their order in the layout.
  static constexpr int kMissionsTab = 1;
  kit::Tabs& Tabs() const { return kit::View(object).Get<kit::Tabs>("Tabs"); }
  kit::Badge& MissionsBadge() const { return kit::View(object).Get<kit::Badge>("Tabs/Missions"); }

  void WritePoints(int points) {
    // Kept on each step of a roll, so that a roll cut short leaves the number that was last shown.
    shownPoints = points;
    kit::View(object).SetText("Points/Amount", engine::Format("{0:N0}", points));
  }

  int shownPoints = 0;
  engine::RunningTween roll;
};
DESCRIBE(HalloweenEventPopUp, eventPointSprite, OnTabBtnClick, ChangePointTxt);

// A page of that screen, with one list.
class SeasonalTab : public engine::Component {
 public:
  void Start() override { Keep(ShowOnceTold()); }

 protected:
  // Builds the page once the season is known. It must run once per page: the overrides subscribe
  // to events, and the missions add to their order without clearing it.
  virtual void Show() = 0;
  HalloweenEventPopUp& Popup() const { return *object->GetAbove<HalloweenEventPopUp>(); }
  kit::List& Rows() const { return kit::View(object).Get<kit::List>(); }
  void Refresh() { Rows().Refresh(); }

 private:
  engine::Routine ShowOnceTold() {
    // A day below 0 means that the season hasn't been read yet. The page then shows the waiting
    // sign and goes on after the reply; otherwise it is built straight away.
    if (TheSeason().day < 0) {
      Rows().ShowWaiting();
      co_await TheSeason().ReadUntilTold();
      // The window opened with the points held before the reply, so the counter now rolls to the
      // new ones.
      Popup().ChangePointTxt();
    }
    Show();
  }
};

class HalloweenEventLoginTab : public SeasonalTab {
 public:
  void ActiveLogin() { shop::InAppManager::PurchaseProduct(shop::ShopID::signinevent999); }

  void Show() override {
    // Both the pass and the day decide how the rows look, so a change in either redraws the page.
    TheSeason().ActiveCallback.Add(this, &HalloweenEventLoginTab::UpdateUI);
    TheSeason().UnlockDayCallback.Add(this, &HalloweenEventLoginTab::UpdateUI);
    shop::InAppManager::GetPrice(kit::View(object).Get<engine::Label>("Buy"), shop::ShopID::signinevent999);
    Rows().Show(TheSeason().Days(), {this, &HalloweenEventLoginTab::Fill});
    UpdateUI();
    // Puts the day before the current one at the top, so the player sees it above today's: day 5
    // scrolls to row 4. Days 0 and 1 need no scrolling.
    if (TheSeason().day > 1) ScrollDownTo(Rows(), TheSeason().day - 1);
  }

  void UpdateUI() {
    const HalloweenEventManager& season = TheSeason();
    // Days count from 0 in the code and from 1 on screen, so day 0 reads as 1.
    kit::View(object).SetText("SignedIn", engine::Wording::Key("season-day", season.day + 1));
    kit::View(object).Show("Offer", !season.active);
    Refresh();
  }

  void OnFreeBtnClick(int index) {
    // The prize itself is the button and takes taps in any state, so the status is checked here.
    if (!TheSeason().loginFreeReward.CanClaim(index)) return;
    // The day is marked as claimed only in the callback, once the prize is taken. Until then it
    // stays claimable.
    ClaimEventPrize(HalloweenEventManager::FreeLoginReward(index),
                    {this, [=, this] { TheSeason().ClaimFreeLogin(index), Refresh(); }});
  }
  void OnPaidBtnClick(int index) {
    // The pass is checked before the day, so without it a tap on any paid prize, even one of a
    // later day, tells the player to buy it.
    if (!TheSeason().active) return ToastManager::Refuse(engine::Texts::Of("season-buy-first"));
    if (!TheSeason().loginPaidReward.CanClaim(index)) return;
    ClaimEventPrize(HalloweenEventManager::PaidLoginReward(index),
                    {this, [=, this] { TheSeason().ClaimPaidLogin(index), Refresh(); }});
  }
  void OnUnlockLvBtnClick() {
    // Too few gems lead to the offer before the claim flow is begun. Nothing is redrawn here after
    // an unlock, as UpdateUI listens to UnlockDayCallback.
    if (!CurrencyDataSystem::isBuyAvailbleByCrystal(HalloweenEventManager::kGemPriceUnlock))
      return OfferGems();
    if (kit::ClaimFlow::Begin(kit::ClaimFlow::Server::MustHear)) TheSeason().UnlockDay();
  }

 private:
  void Fill(kit::View row, int index) {
    using enum ClaimTrack::Status;
    const HalloweenEventManager& season = TheSeason();
    // With day 2, rows 0 to 2 have lit knots and full colour, the rope is lit on rows 0 and 1, and
    // row 3 has the unlock button. The last row has no rope below it, and on the last day no row
    // offers an unlock.
    const bool isAhead = season.day < index;
    const ClaimTrack::Status paid = season.loginPaidReward[index];
    row.SetText("Knot/Number", std::to_string(index + 1));
    row.SetPicture("Knot", isAhead ? "events/knot" : "events/knot_lit");
    row.Show("Rope", index + 1 < season.Days());
    row.Show("Rope/Lit", index < season.day);
    // The first row never offers an unlock, even while the day is -1 and the second condition
    // would hold for it.
    row.Show("Unlock", index > 0 && index == season.day + 1);
    for (const char* line : {"Free", "Paid"}) row.Get<engine::FadeGroup>(line).alpha = isAhead ? 0.55f : 1;

    row.Get<kit::RewardRow>("Free").Show(HalloweenEventManager::FreeLoginReward(index));
    row.Get<kit::RewardRow>("Paid").Show(HalloweenEventManager::PaidLoginReward(index));
    ShowPrizeMarks(&row.Find("Free"), season.loginFreeReward[index]);
    // The track can call a paid prize claimable before the pass is bought. It then gets the
    // padlock, in line with OnPaidBtnClick, which refuses it.
    ShowPrizeMarks(&row.Find("Paid"), paid == Claimable && !season.active ? NotMet : paid);
    row.OnClick("Free", {this, [=, this] { OnFreeBtnClick(index); }});
    row.OnClick("Paid", {this, [=, this] { OnPaidBtnClick(index); }});
    row.Get<kit::PriceButton>("Unlock").SetPrice(RewardItem::Gem, HalloweenEventManager::kGemPriceUnlock);
    row.OnClick("Unlock", {this, &HalloweenEventLoginTab::OnUnlockLvBtnClick});
  }

  void OfferGems() {
    // The shop opens only if the player confirms; until then the season's screen stays open.
    CanvasPopup::instance()->ShowDialogConfirm(engine::Wording::Key("hangar-notice"),
                                               engine::Wording::Key("season-no-gems"),
                                               {this, [this] { LeaveForShop(Popup()); }});
  }
};
DESCRIBE(HalloweenEventLoginTab, ActiveLogin, UpdateUI, OnUnlockLvBtnClick, OnFreeBtnClick, OnPaidBtnClick);

class HalloweenEventMissionTab : public SeasonalTab {
 public:
  // What can be claimed goes to the top, and what is claimed to the end. A row keeps its place after that.
  void Show() override {
    const HalloweenEventManager& season = TheSeason();
    std::vector<int> claimed;
    for (int i = 0; i < std::ssize(season.questData); ++i) {
      if (season.questStatus[i] == ClaimTrack::Status::Claimed) {
        claimed.push_back(i);
      } else {
        // Each claimable mission goes in front of those before it, so they end up in reverse. Of
        // missions 0 to 3, with 0 claimed and 1 and 3 claimable, the order is 3, 1, 2, 0.
        order.insert(season.questStatus.CanClaim(i) ? order.begin() : order.end(), i);
      }
    }
    order.insert(order.end(), claimed.begin(), claimed.end());
    Rows().Show(order.size(), {this, &HalloweenEventMissionTab::Fill});
  }

  void OnClaimBtnClick(int index) {
    if (!kit::ClaimFlow::Begin(kit::ClaimFlow::Server::MustHear)) return;
    TheSeason().ClaimQuest(index);
    // Redraws the rows by the stored order, which is not sorted again.
    Refresh();
  }

  void OnGoBtnClick(int index) {
    // Returns early because LeaveForShop closes the popup itself.
    if (index >= 9 && index <= 12) return LeaveForShop(Popup());
    Popup().CloseByBackSystem();
    // Missions 1 to 6 lead to the levels, with 4 alone in Heroic mode.
    if (index >= 1 && index <= 6) GoToLevels(index == 4 ? GamePlayMode::Heroic : GamePlayMode::Campaign);
    // The quests and the chest spin belong to the home screen, so without a hub missions 7 and 8
    // only close the window.
    if (const Ref<home::Hub> hub = home::Hub::Now()) {
      if (index == 7) hub->ClickQuest();
      if (index == 8) hub->ClickSpinChest();
    }
  }

 private:
  using State = kit::ClaimButton::State;
  static constexpr int kKindsOfMission = 13;

  void Fill(kit::View row, int place) {
    // A row's place is not its mission: the order translates it, and the click handlers below
    // capture the mission.
    const int index = order[place];
    const protocol::HalloweenQuest& mission = TheSeason().questData.at(index);
    row.SetPicture("Reward/Icon", Popup().eventPointSprite);
    row.Get<kit::ItemInfoIcon>("Reward").SetText(std::to_string(mission.p));
    row.SetText("Name",
                engine::Wording::Key("season-mission-" + std::to_string(index % kKindsOfMission), mission.m));
    ShowCount(row, mission.c, mission.m);
    const bool isLogin = index % kKindsOfMission == 0;  // nothing leads there
    ShowMilestone(row, TheSeason().questStatus[index], isLogin ? State::NotYet : State::Go);
    row.OnClick("Claim", {this, [=, this] { OnClaimBtnClick(index); }});
    row.OnClick("Go", {this, [=, this] { OnGoBtnClick(index); }});
  }

  // Filled once by Show and read on each Fill, so a claim can't move rows under the player's
  // finger.
  std::vector<int> order;  // missions, from the top
};
DESCRIBE(HalloweenEventMissionTab, OnClaimBtnClick, OnGoBtnClick);

class HalloweenEventExchangeTab : public SeasonalTab {
 public:
  void Show() override {
    // A change in points can alter what CanExchange allows, so the cards are drawn again.
    TheSeason().ChangePoint.Add(this, [this] { Refresh(); });
    Rows().Show(TheSeason().exchangeData.size(), {this, &HalloweenEventExchangeTab::Fill});
  }

  // Points and chance are taken at the touch, also for equipment, which comes later.
  void OnExchangeBtnClick(int index) {
    // The button also works while the exchange isn't possible, so this is checked at the tap. A
    // refusal leads to the offer of more points below.
    if (TheSeason().CanExchange(index)) {
      // The flow takes a list, so the single reward is wrapped in one. The manager hears of the
      // exchange only when the reward is taken.
      return void(ClaimEventPrize({HalloweenEventManager::ExchangeRewards().at(index)},
                                  {this, [index] { TheSeason().ExchangeGift(index); }}));
    }
    const auto buyMore = [this] {
      Popup().CloseByBackSystem();
      CanvasPopup::instance()->Show("ShowDialogMysticShop");
    };
    CanvasPopup::instance()->ShowDialogConfirm(engine::Wording::Key("season-no-points-title"),
                                               engine::Wording::Key("season-no-points"), {this, buyMore});
  }

 private:
  void Fill(kit::View row, int index) {
    const protocol::HalloweenExchange& offer = TheSeason().exchangeData.at(index);
    const auto [item, amount] = HalloweenEventManager::ExchangeRewards().at(index);
    kit::ItemInfoIcon& cell = row.Get<kit::ItemInfoIcon>("Reward");
    cell.SetKind(item);
    // The flag is false for two items only, WingEvil and ship_8.
    cell.ShowNum(item, item != RewardItem::WingEvil && item != RewardItem::ship_8, amount);
    row.SetText("Chances", engine::Wording::Key("season-chances", offer.c, offer.l));
    row.SetPicture("Cost/Icon", Popup().eventPointSprite);
    row.SetText("Cost/Amount", engine::Format("x{0:N0}", offer.p));
    // An exchange that is possible now wins over the other two pictures, which are chosen only
    // when CanExchange says no.
    row.SetPicture({}, TheSeason().CanExchange(index) ? "kit/card_ready"
                       : offer.c > 0                  ? "kit/card"
                                                      : "kit/card_done");
    row.Get<engine::Button>("Trade").SetInteractable(offer.c != 0);
    row.OnClick("Trade", {this, [=, this] { OnExchangeBtnClick(index); }});
  }
};
DESCRIBE(HalloweenEventExchangeTab, OnExchangeBtnClick);

}  // namespace game::liveops
