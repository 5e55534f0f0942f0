// What the shop says when it can't sell or show something.
#include "engine/object/template.h"
#include "engine/object/world.h"
#include "engine/platform/ads.h"
#include "engine/platform/device.h"
#include "game/data/currency/currency_data.h"
#include "game/meta/shop/offers/pack_buttons.h"
#include "game/meta/shop/store/inapp_button.h"
#include "game/services/ads/ads_manager.h"
#include "game/state/rewards/shop_choice.h"
#include "game/state/shop/daily_store/daily_shop_manager.h"
#include "game/state/shop/free/online_reward_time_manager.h"
#include "game/ui/notices/waiting.h"
#include "game/ui/popups/canvas_popup.h"
#include "standin/server/handlers.h"
#include "tests/game/driver.h"
#include "tests/game/online.h"
#include "tests/game/rewards.h"
#include "tests/game/whole_app.h"

namespace game::shop {
namespace {

struct ShopRefusals : OnlineTest {
  Driver ui{*game, Driver::Pace::WithServer};

  void SetUp() override { StartWholeApp(*game); }
  void Open(const char* dialog) {
    CanvasPopup::instance()->Show(dialog);
    ui.Seconds(0.8f);
  }
  void OpenShop(int tab) { CanvasPopup::instance()->Show("ShowDialogIAP", rewards::ShopChoice{tab}); }
  // Polls for up to 15 seconds, since some refusals come only after a reply is missed. A label
  // left over from an earlier refusal with the same words would count at once, so two equal
  // refusals need a pause between them.
  bool Says(const std::string& text) {
    const auto isShown = [&] {
      return std::ranges::any_of(engine::Objects().FindAll<engine::Label>(), [&](const engine::Label* label) {
        return label->On() && label->Words() == text;
      });
    };
    return ui.Until(isShown, 15);
  }
  bool SaysKey(const char* key) { return Says(engine::Texts::Of(key)); }
  static engine::DesktopDevice& Phone() { return static_cast<engine::DesktopDevice&>(engine::Device::Get()); }
};

TEST_F(ShopRefusals, TheShopStaysShutIfItsStoreIsNeverRead) {
  // Muted before the login, so that the first read of the goods gets no answer either.
  server.Ignore("dsg");
  ASSERT_TRUE(GoOnline());
  OpenShop(0);
  EXPECT_TRUE(SaysKey("network-offline"));
  EXPECT_FALSE(Driver::Find("ResourcesTab"));
}

TEST_F(ShopRefusals, TheDailyStoreChargesNothingWhenGemsLackTheServerRefusesOrMidnightBringsOtherGoods) {
  ASSERT_TRUE(GoOnline());
  OpenShop(4);
  ui.WaitFor("ResourcesTab");
  ui.Seconds(0.5f);
  ui.ScrollTo("Slot1/Buy");
  ui.Tap("Slot1/Buy");
  ui.Tap("Yes");
  EXPECT_TRUE(SaysKey("daily-store-no-Gem"));

  server.Give("crystal", 100);
  // Slot 1 is bought on the server behind the client's back. The client still offers it, so the
  // refusal has to come from the server.
  server.AsPlayer([](standin::Context& c) {  // on another device
    standin::Handlers::All().answers["dsb"].reply(c, Json::Map{{"c", "dsb"}, {"i", 1}});
  });
  ui.Tap("Slot1/Buy");
  ui.Tap("Yes");
  EXPECT_TRUE(ServerProcessUI::Instance()->waitingUIState);
  EXPECT_TRUE(SaysKey("daily-store-refused"));
  EXPECT_EQ(CurrencyDataSystem::Gem(), 100);

  ui.Tap("Slot2/Buy");
  // The question for slot 2 is open while its goods change. The id read here shows when that has
  // happened, and the Yes after it must not buy the other goods.
  const std::string asked = DailyShopManager::GetSlotConfig(2).itemData.value().id;
  PassTime(engine::TimeSpan::Days(1));
  EXPECT_TRUE(ui.Until([&] { return DailyShopManager::GetSlotConfig(2).itemData.value().id != asked; }));
  ui.Tap("Yes");
  ASSERT_TRUE(Settle());
  EXPECT_EQ(CurrencyDataSystem::Gem(), 100);

  // Only the read of the goods takes 3 seconds, which leaves a gap after midnight in which the
  // client still has yesterday's goods.
  server.Guide([](const std::string& code) {
    return standin::Passage{.seconds = code == "dsg" ? 3.f : 0};  // the new day's goods
  });
  // In the first pass Yes comes after the new goods have arrived, in the second while the old ones
  // still stand. Both must be refused.
  for (const bool haveCome : {true, false}) {
    ui.Seconds(3);
    PassMidnight();
    // Half a second is well within the 3 seconds of delay, so the tap and the id read below still
    // concern the old goods.
    ui.Seconds(0.5f);
    ui.Tap("Slot2/Buy");
    const std::string old = DailyShopManager::GetSlotConfig(2).itemData.value().id;
    const auto areNew = [&] { return DailyShopManager::GetSlotConfig(2).itemData.value().id != old; };
    if (haveCome) EXPECT_TRUE(ui.Until(areNew));
    ui.Tap("Yes");
    EXPECT_TRUE(SaysKey("daily-store-refused"));
    // The second pass has not waited for the goods yet. They must be in before the delay is taken
    // away.
    ASSERT_TRUE(ui.Until(areNew) && Settle());
    EXPECT_EQ(CurrencyDataSystem::Gem(), 100) << haveCome;
  }
  server.Guide({});

  ui.Seconds(3);
  server.Ignore("dsg");  // the new goods are still on their way
  ui.Tap("Slot2/Buy");
  PassTime(engine::TimeSpan::Days(1));
  ui.Tap("Yes");
  EXPECT_TRUE(SaysKey("daily-store-refused"));
  ASSERT_TRUE(Settle());
  EXPECT_EQ(CurrencyDataSystem::Gem(), 100);

  ui.Seconds(3);
  GoOffline();
  ui.Tap("Slot2/Buy");
  ui.Tap("Yes");
  EXPECT_TRUE(SaysKey("network-offline"));

  server.Ignore("dsg", false);
  ASSERT_TRUE(GoOnline());
  // The read that was missed has to be made up first, or the purchase below would be refused like
  // those above.
  ASSERT_TRUE(ui.Until([] { return !DailyShopManager::MayChange(); }, 20));
  // With replies a second late, the purchase is asked for while the goods are being read again. As
  // they turn out the same, it goes through: slot 2 costs 90, so 100 gems become 10.
  server.Behave({.seconds = 1});
  DailyShopManager::Init();  // the same goods come
  ui.Tap("Slot2/Buy");
  ui.Tap("Yes");
  EXPECT_TRUE(ui.Until([] { return CurrencyDataSystem::Gem() == 10; }, 15));
}

TEST_F(ShopRefusals, TheDailyStoreSellsNoNewGoodsBehindAPurchaseInDoubt) {
  ASSERT_TRUE(GoOnline());
  server.Give("crystal", 500);
  OpenShop(4);
  ui.WaitFor("ResourcesTab");
  ui.Seconds(0.5f);
  ui.ScrollTo("Slot5/Buy");
  const TimeFromToGoogle& clock = *TimeFromToGoogle::Instance();
  // Moves the clock to 7 seconds before midnight. At 14:00 this is 10 hours less 7 seconds, which
  // gives 23:59:53.
  PassTime(clock.Today() + engine::TimeSpan::Days(1) - clock.Now() - engine::TimeSpan::Seconds(7));
  // The count rises only for "dsb": the first gives 1 > 1 and stays unanswered, and from the
  // second on they are answered.
  int asked = 0;
  server.Guide(
      [&](const std::string& code) { return standin::Passage{.isAnswered = code != "dsb" || ++asked > 1}; });
  ui.Tap("Slot2/Buy");
  ui.Tap("Yes");
  // Takes 4.5 of the 7 seconds, so the second purchase is asked for close to midnight, after the
  // first went unanswered.
  ui.Seconds(4.5f);
  ui.Tap("Slot5/Buy");
  ui.Tap("Yes");
  ui.Seconds(20);
  ASSERT_TRUE(Settle());
  // 500 less the 90 of slot 2, taken once although its first request had no answer.
  EXPECT_EQ(CurrencyDataSystem::Gem(), 410) << "only the first was bought";
}

TEST_F(ShopRefusals, GemsThatAreDueShowNoOtherVideoAndKeepNothingElseWaiting) {
  ASSERT_TRUE(GoOnline() && Settle());
  DailyShopManager::RequestBuySlot(0);
  ASSERT_TRUE(Settle());
  server.Ignore("dsb");
  // This second request stays open, and while it does the goods may not change.
  DailyShopManager::RequestBuySlot(0);
  ui.Seconds(1);
  EXPECT_FALSE(DailyShopManager::MayChange());
  PassTime(engine::TimeSpan::Minutes(6));
  OpenShop(4);
  TakeReward(ui, "dialogRewardBigger");  // the first gems
  ui.ScrollTo("Slot0/Buy");
  ui.Tap("Slot0/Buy");
  // Until gives up only after the full 2 seconds, so an ad that starts late would be noticed too.
  EXPECT_FALSE(ui.Until([] { return services::AdsManager::Instance()->ShowingAd(); }, 2));
}

TEST_F(ShopRefusals, VideoButtonsSayThatThereIsNoAdUnlessNoneIsNeeded) {
  static_cast<engine::DesktopAds&>(engine::Ads::Get()).works = false;
  ASSERT_TRUE(GoOnline());
  Open("ShowDialogBuyEnergy");
  ui.Tap("AdPreventGob");
  EXPECT_TRUE(Says("Ads loading"));
  ui.Back();
  OnlineRewardTimeManager::Instance()->secondsOnlineTime = 600;
  Open("ShowDialogOnlineReward");
  ui.TapAt(Driver::PlaceOf(*Driver::Find("Tiers/Row0/Watch")));
  EXPECT_TRUE(Says("Video not available. Try again"));
  // With NoAds the same tap claims the reward, though the ads still do not work.
  server.Give("NoAds", 1);
  ui.TapAt(Driver::PlaceOf(*Driver::Find("Tiers/Row0/Watch")));
  EXPECT_TRUE(ui.Until(
      [] { return !OnlineRewardTimeManager::Instance()->CanClaim(0, OnlineRewardTimeManager::Way::Video); }));
  Open("ShowDialogBuyEnergy");
  EXPECT_FALSE(ui.Sees("AdPreventGob"));
}

TEST_F(ShopRefusals, NothingIsSoldWithoutANetwork) {
  // The store must be ready, so that the refusals below are due to the network and not to a store
  // that is still starting.
  ASSERT_TRUE(GoOnline() && ui.Until(&Purchases::IsInitialized));
  EXPECT_EQ(InAppManager::GetCurrencyCode("gem099"), "USD");
  EXPECT_EQ(InAppManager::GetDescription("nothing"), "UnKnow");
  OpenShop(rewards::ShopChoice::kStones);
  ui.WaitFor("ResourcesTab");
  ui.Seconds(1);
  // Only the phone's own report of its network changes here; the connection to the server is cut
  // further down.
  Phone().SetReach(engine::Reach::None);
  engine::Objects().FindFirst<InappStonePackButton>()->ClickBuy();
  EXPECT_TRUE(Says("Check Internet Connection!"));
  // Both buttons refuse in the same words, so the first notice gets time to go before the second
  // is looked for.
  ui.Seconds(2);
  // The clone is given no product, so the network has to be checked before one is needed.
  engine::Clone(*engine::TemplateRef("shop/buy_button"), {.parent = Driver::Find("PacksTab")})
      .Get<InappButton>()
      ->ClickBuy();
  EXPECT_TRUE(Says("Check Internet Connection!"));

  GoOffline();
  Open("ShowDialogMysticShop");
  ui.Tap("Sales/Row1/Buy");
  EXPECT_FALSE(Purchases::Instance()->IsBuying());
}

}  // namespace
}  // namespace game::shop
