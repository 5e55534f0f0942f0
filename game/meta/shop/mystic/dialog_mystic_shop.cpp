// The mystic shop's dialog: a tab for each line, the day's milestones, and the robot that keeps the shop.
#include "engine/object/game.h"
#include "game/app/menu_hub.h"
#include "game/core/time/time_texts.h"
#include "game/data/account/daily_values.h"
#include "game/meta/shop/free/day_widgets.h"
#include "game/net/login/login.h"
#include "game/services/ads/ads_manager.h"
#include "game/state/shop/mystic/mystic_shop_manager.h"
#include "game/state/shop/store/in_app_manager.h"
#include "game/ui/kit/arrivals_shown.h"
#include "game/ui/notices/toasts.h"

namespace game::shop {

// The open tab decides nearly everything: CheckToggle builds its list of products, Fill draws a
// card from that list, and CountToReset picks the day on which the line starts over. Refresh
// redraws the open tab when the shop or the supply of ads changes. Two routines run beside this,
// for the robot and for the marks on the tabs.
class DialogMysticShop : public BasePopupUI {
 public:
  void Opened() override {
    Shop().InitIfNeeded();
    Shop().changed.RemoveOwner(this);
    Shop().changed.Add(this, &DialogMysticShop::Refresh);
    services::AdsManager::Instance()->handleVideoAvail.RemoveOwner(this);
    services::AdsManager::Instance()->handleVideoAvail.Add(this, &DialogMysticShop::Refresh);
    Parts().Get<kit::Tabs>("Tabs").Choose(kDaily);
    Run(AnimateRobot());
    Run(KeepTabMarks());
    Run(kit::KeepShowingArrivals(&kit::IsFree<DialogMysticShop>));
  }
  void CheckToggle(int tab) {
    // Stores the tab before anything is drawn, since Fill and CountToReset read it. Choosing the
    // open tab again does nothing.
    if (std::exchange(tabActive, tab) == tab) return;
    static constexpr std::array kHeadlines{"mystic-headline-daily", "mystic-headline-weekly",
                                           "mystic-headline-monthly"};
    Parts().SetText("Banner/Headline", engine::Wording::Key(kHeadlines.at(tab)));
    products.clear();
    // The event's packs come before the daily products, so the daily tab has nine cards during the
    // event and six otherwise.
    if (tab == kDaily && IsEventOn())
      products = {ShopID::neventpack1, ShopID::neventpack2, ShopID::neventpack3};
    // Relies on ShopID numbering each line's products without gaps, beginning with the one for a
    // video: that one plus 0 to 5.
    for (int i = 0; i < kProductsInLine; ++i)
      products.push_back(static_cast<ShopID>(static_cast<int>(MysticShopManager::kVideoProducts[tab]) + i));
    Parts().Get<kit::List>("Sales").Show(products.size(), {this, &DialogMysticShop::Fill});
    Refresh();
  }
  void Refresh() {
    // Both listeners outlive the closing of the dialog, so a call may come while it is off.
    if (!On()) return;
    const MysticShopLine& line = Shop().mysticShop.mysticShopLine;
    ShowMilestones(&Parts().Find("Milestones"), MysticShopLine::kMilestones, line.packBuyedThisDay,
                   line.claimedIndex);
    Parts().Get<kit::List>("Sales").Refresh();
    CountToReset();
  }
  void Claim(int milestone) {
    if (RequireOnline()) Shop().ClaimProgress(milestone);
  }
#if STARVEIL_DEV
  void CheatDay() { Shop().CheatOneDay(++cheatDay); }
  int cheatDay = 0;
#endif

 private:
  static constexpr int kDaily = 0, kWeekly = 1, kProductsInLine = 6;

  static bool IsEventOn() { return VelmOther::GetAssetInt("e1", 0) >= 1; }
  static MysticShopManager& Shop() { return *MysticShopManager::Instance(); }
  kit::View Parts() const { return object; }

  void CountToReset() {
    const DateTime today = AccountDay();
    // Whole days left after today. On the 28th of a month with 31 days the monthly line gets 3, to
    // which the rest of today is added below.
    const int days = tabActive == kDaily    ? 0
                     : tabActive == kWeekly ? DaysToSunday(today)
                                            : DateTime::DaysIn(today.Year(), today.Month()) - today.Day();
    kit::Countdown& countdown = Parts().Get<kit::Countdown>("Refresh");
    // The choice of format is stored by value. Refresh calls this method after each change of tab,
    // which replaces it.
    countdown.format = [withDays = tabActive != kDaily](TimeSpan left) -> std::string {
      if (left.ticks == 0) return {};
      // Days stand apart from the clock here, while the daily line has no days and shows its total
      // hours.
      if (withDays) return engine::Texts::Of("time-days-clock", left.Day(), left.Text("hh:mm:ss"));
      return engine::Format("{0:00}:{1}", static_cast<int>(left.TotalHours()), left.Text("mm:ss"));
    };
    countdown.For(TimeSpan::Days(days) + TimeSpan::Seconds(VelmUtil::GetSecondsToEndDay(today)));
  }

  void Fill(kit::View card, int index) {
    const ShopID product = products[index];
    const MysticShop& shop = Shop().mysticShop;
    // Null for a product without a counter, so it is tested before each use below.
    const MysticShopCounted* counted = shop.Counted(product);
    // Relies on the event's packs having the highest numbers in ShopID.
    const bool isOfEvent = product >= ShopID::neventpack1;
    // Larger for dearer products. The event packs are numbered from 0, the others from 1 after the video.
    const int capsule = static_cast<int>(product) % 10 + isOfEvent;
    const bool isVideo = product == MysticShopManager::kVideoProducts[tabActive];
    // Exactly one of "Buy", "Watch", "Wait" and "Done" shows: an obtained product is done, another
    // one for money can be bought, and a video is either open or waiting.
    const bool isObtained = shop.IsObtained(product), isOpenVideo = isVideo && !isObtained;
    const bool waits = isOpenVideo && counted && !counted->isCounDownDone();

    card.SetPicture({}, isObtained ? "kit/card_done" : isVideo ? "kit/card_ready" : "kit/card");
    card.SetPicture("Box", isVideo
                               ? "fleet_home/video"
                               : engine::Format("emblems/capsule{0}{1}", capsule, isObtained ? "_open" : ""));
    // Lower when the "Watched" bar is shown, which has the same condition, to leave room for it.
    card.Get<engine::Frame>("Reward").SetSize({200, isOpenVideo && counted ? 150.f : 197.f});
    card.Get<kit::RewardRow>("Goods").Show(MysticShopManager::GoodsOf(product));
    card.Show("Buy", !isVideo && !isObtained);
    card.Show("Watch", isOpenVideo && !waits);
    card.SetText("Watch/Text", engine::Texts::Of("lbl_watch") + " <size=28><sprite=10></size>");
    card.Show("Wait", waits);
    card.Show("Watched", isOpenVideo && counted);
    card.Show("Done", isObtained);
    if (counted) card.Get<kit::ProgressBar>("Watched").Set(counted->iBuyTime, counted->iBuyLimit);
    if (waits) card.Get<kit::Countdown>("Wait").For(TimeSpan::Seconds(counted->GetCounDown()));
    // A product for a video has no price to ask the store for.
    if (!isVideo) InAppManager::GetPrice(card.Get<engine::Label>("Buy"), product);
    card.Get<kit::Badge>("Watch/Badge").Show(isVideo && Shop().CanWatch(product));
    // The other tabs leave being offline to the store and the ads.
    const auto mayAct = [this] { return tabActive != kDaily || RequireOnline(); };
    card.OnClick("Buy", {this, [=] {
                           if (!mayAct()) return;
                           // The event can end while its packs are still on the screen, so it is
                           // asked about again before the purchase.
                           if (isOfEvent && !IsEventOn())
                             return ToastManager::Refuse(engine::Texts::Of("event-over"));
                           InAppManager::PurchaseProduct(product);
                         }});
    card.OnWatch("Watch", {this, [=] {
                             if (mayAct()) Shop().WatchVideo(product);
                           }});
  }

  engine::Routine AnimateRobot() {
    const Ref<engine::Skeleton> robot = &Parts().Get<engine::Skeleton>("Robot");
    std::string animation = "start";
    // "start" plays once, then idle animations follow, chosen anew each time. The loop ends when
    // Done() gives false.
    while (co_await robot->Play(engine::Name(animation)).Done())
      animation = "idle" + std::to_string(engine::App().showRandom.Within(1, 3));
  }
  engine::Routine KeepTabMarks() {
    for (;;) {
      // Goes through the lines in the order of the tabs, so kVideoProducts must keep the order of
      // kDaily and kWeekly. The marks are polled ten times a second, because a video's wait can
      // run out on a tab that is not open.
      for (int tab = 0; const ShopID video : MysticShopManager::kVideoProducts)
        Parts().Get<kit::Tabs>("Tabs").SetBadge(tab++, Shop().CanWatch(video));
      co_await engine::RealSeconds(0.1f);
    }
  }

  // No tab yet: -1 differs from every real tab, so the first choice gets past the check in
  // CheckToggle.
  int tabActive = -1;
  // Must be rebuilt before the list is shown, as Fill looks up its product here by the card's
  // index.
  std::vector<ShopID> products;  // of the open tab
};
#if STARVEIL_DEV
DESCRIBE(DialogMysticShop, CheckToggle, Refresh, Claim, CheatDay);
#else
DESCRIBE(DialogMysticShop, CheckToggle, Refresh, Claim);
#endif

}  // namespace game::shop
