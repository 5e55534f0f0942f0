// The offer packs' rules and the daily store, against the stand-in.
#include "game/data/account/data_manager.h"
#include "game/data/currency/currency_data.h"
#include "game/state/progress/level_data_runtime.h"
#include "game/state/rewards/arrivals.h"
#include "game/state/ships/equipment/equipment_requests.h"
#include "game/state/ships/equipment/inventory.h"
#include "game/state/ships/ship_data_manager.h"
#include "game/state/shop/daily_store/daily_shop_manager.h"
#include "game/state/shop/mystic/mystic_shop.h"
#include "game/state/shop/offers/offer_packs.h"
#include "protocol/messages/home.h"
#include "standin/server/handlers.h"
#include "standin/server/messages/equipment.h"
#include "tests/game/online.h"

namespace game::shop {
namespace {

struct OfferRules : OnlineTest {
  static InappPackReqManager& Offers() { return *InappPackReqManager::Instance(); }
  // Returns a copy, so a test that wants to change a record has to reach into
  // dictInappPackDynamicData.
  static InAppPackDynamicData Of(ShopID pack) { return Offers().inappPackData.RecordOf(pack); }
  void LogInAgain() {
    // The first Settle lets what is under way end before the restart cuts it off; the second does
    // the same for what the login starts.
    ASSERT_TRUE(Settle());
    Restart();
    ASSERT_TRUE(GoOnline() && Settle());
  }
  static void PassUpTo(int last) {
    using namespace progress::LevelDataRuntime;
    // Begins at the level the campaign has reached, so calls can follow each other with rising
    // numbers and each adds only the levels in between.
    for (int level = MaxLevelNormal(); level <= last; ++level) SetPassLevelData(level, TrialModePlay::NORMAL);
  }
};

TEST_F(OfferRules, NothingIsWrittenBeforeTheAccountWasRead) {
  // Init and a tick without a login must leave the stored packs alone, because the account's own
  // records are not known yet.
  GoOffline();
  Offers().Init();
  game->Tick();
  EXPECT_EQ(DataManager::GetDataString("starterpack1"), "");
  ASSERT_TRUE(GoOnline() && Settle());
  EXPECT_EQ(DataManager::GetDataString("bosspack8"),
            R"({"iA":true,"iBA":false,"tBT":0,"iSHD":true,"timeOut":"0001-01-01T00:00:00"})");
  EXPECT_TRUE(Of(ShopID::newbiepack).iBA);
  EXPECT_EQ(Offers().GetPackShowHome(), ShopID::None);
}

TEST_F(OfferRules, PacksOpenWithTheCampaignAndStayGoneOnceBoughtOrOwned) {
  ASSERT_TRUE(GoOnline() && Settle());
  // The campaign is not reset between the rows, so their levels have to rise. Each pack is checked
  // on both sides of its level: bosspack1 is still closed after level 3 and open after level 4.
  for (const auto& [pack, level] : {std::pair(ShopID::bosspack1, 4),
                                    {ShopID::bosspack2, 14},
                                    {ShopID::starterpack2, 20},
                                    {ShopID::frozenpack, 30}}) {
    PassUpTo(level - 1);
    EXPECT_FALSE(Of(pack).iBA) << level;
    PassUpTo(level);
    EXPECT_TRUE(Of(pack).iBA) << level;
  }
  // Four cases meet in one login. A bought boss pack is gone, and so is starterpack2, since its
  // ship, index 4, is owned already. The stone pack can be bought again, and bosspack2, whose
  // record can't be read, is set up anew and open because level 14 has been passed.
  Offers().inappPackData.BuyPack(ShopID::bosspack1);
  Offers().inappPackData.BuyPack(ShopID::stonepack1);
  ShipDataManager::UnlockShip(ShipIndex(4));
  DataManager::SendSetDataStringAsync("bosspack2", "no record");
  LogInAgain();
  EXPECT_FALSE(Of(ShopID::bosspack1).iA || Of(ShopID::starterpack2).iA);
  EXPECT_TRUE(Of(ShopID::stonepack1).iBA && Of(ShopID::bosspack2).iBA);
}

TEST_F(OfferRules, EachPackIsAdvertisedOnceInTheOrderOfTheList) {
  ASSERT_TRUE(GoOnline() && Settle());
  // Marks three packs as not yet advertised. Each call of GetPackShowHome uses up the pack it
  // returns, and newbiepack comes first although it stands last here. starterpack2 is still
  // unadvertised at the end, but its level has not been reached, so the third call returns None.
  for (const ShopID pack : {ShopID::starterpack2, ShopID::bosspack2, ShopID::newbiepack})
    Offers().inappPackData.dictInappPackDynamicData[pack].iSHD = false;
  for (const ShopID due : {ShopID::newbiepack, ShopID::bosspack2, ShopID::None})
    EXPECT_EQ(Offers().GetPackShowHome(), due) << "the second starter pack waits for its world";
}

TEST_F(OfferRules, AWeeklyOfferReturnsWhateverDayIsStoredWithIt) {
  DataManager::SetData("dmysticshop", std::string(R"({"mysticShopWeekly":
      [{"iBuyTime": 1, "lastDay": 1000000, "daytoEndWeek": 6, "year": 2026}]})"));
  MysticShop shop = MysticShop::Load();
  // The day passed in lies in a later week than the stored purchase, so the count goes from 1 back
  // to 0.
  shop.Refresh(engine::DateTime::Of(2027, 2, 1));
  EXPECT_EQ(shop.mysticShopWeekly[0].iBuyTime, 0);
}

TEST_F(OfferRules, AMonthlyOfferReturnsWithTheNextMonthAlsoIfThatIsAYearLater) {
  // Each visit expects the count that Refresh leaves, then buys once for the next visit to find.
  // The first of January 2027 clears the purchase made a day earlier, while the 31st keeps the one
  // made in the same month. In January 2028 the month's number is the same again, so the year has
  // to be compared as well.
  const std::pair<engine::DateTime, int> visits[] = {{engine::DateTime::Of(2026, 12, 31), 0},
                                                     {engine::DateTime::Of(2027, 1, 1), 0},
                                                     {engine::DateTime::Of(2027, 1, 31), 1},
                                                     {engine::DateTime::Of(2028, 1, 1), 0},
                                                     {engine::DateTime::Of(2028, 1, 2), 1}};
  MysticShop shop = MysticShop::Load();
  for (const auto& [day, bought] : visits) {
    shop.Refresh(day);
    EXPECT_EQ(shop.mysticShopMonthly[1].iBuyTime, bought) << day.Text();
    shop.mysticShopMonthly[1].iBuyTime = 1;
  }
}

TEST_F(OfferRules, TheFrozenPackIsRenewedOnlyWithinItsFirstThreeDays) {
  ASSERT_TRUE(GoOnline() && Settle());
  PassUpTo(30);
  // The hours add up. The login at hour 71 is within the first 72 and renews the pack, which now
  // ends at about hour 143. The login at hour 141 still finds it but must not renew it, so at hour
  // 144 it is over.
  for (const auto& [hours, isOffered] : {std::pair(71, true), {70, true}, {3, false}}) {
    PassTime(TimeSpan::Hours(hours));
    LogInAgain();
    EXPECT_EQ(Offers().isFrozenPackBuyAvail(), isOffered) << hours;
  }
}

TEST_F(OfferRules, AWrongDateCostsNoOfferThatComesOnlyOnce) {
  ASSERT_TRUE(GoOnline() && Settle());
  PassUpTo(30);
  // Gives both offers the chance to begin. It runs once under the wrong date and once after the
  // login, and only the second run may count.
  const auto meetOffers = [] {
    progress::LevelDataRuntime::RefreshMaxLevelAndStarTotal();
    Offers().CheckInappFrozenPack();
    StoneFlashSale::StartIfDue(ShopID::stonepack1);
  };
  for (const int ahead : {400, -400}) {
    SCOPED_TRACE(ahead);
    // Clears the marks of a begun offer, so the second round does not find what the first one
    // started.
    for (const char* begun : {"kfsft", "ActiveFlashstonepack1"}) DataManager::SendSetDataAsync(begun, 0);
    DataManager::SendSetDataStringAsync("frozenpack", "");
    ASSERT_TRUE(Settle());
    Restart();
    // With the clock 400 days ahead or behind, a start noted now would lie far from the real time,
    // and an offer begun too early would be over as soon as the date is corrected. Nearly the full
    // time must therefore be left after the login.
    SetAhead(TimeSpan::Days(ahead));
    meetOffers();
    ASSERT_TRUE(GoOnline() && Settle());
    meetOffers();
    EXPECT_GT(Offers().FrozenPackLeft(), 71 * 3600);
    EXPECT_GT(StoneFlashSale::SecondsLeft(ShopID::stonepack1), 3500);
  }
}

TEST_F(OfferRules, TheFrozenPackWaitsForTheLoginAndForTheNetworksTime) {
  ASSERT_TRUE(GoOnline() && Settle());
  GoOffline();
  PassUpTo(30);
  EXPECT_EQ(Offers().FrozenPackLeft(), 0) << "three days on an island would end it";
  Restart();
  // The clock's server can't be reached here, so the login succeeds while the network's time stays
  // unknown. The pack must not begin on the phone's own time.
  TheSettings().clock = "http://127.0.0.1:1/";
  ASSERT_TRUE(GoOnline() && Settle());
  EXPECT_EQ(Offers().FrozenPackLeft(), 0);
  // As soon as the time arrives, the pack begins during ordinary ticks, without another login.
  TimeFromToGoogle::Instance()->server = TheSettings().gate;
  EXPECT_TRUE(TickUntil([] { return Offers().FrozenPackLeft() > 71 * 3600; }));
}

TEST_F(OfferRules, TheFrozenPackThatHasEndedOnAnotherPhoneDoesNotComeAgain) {
  ASSERT_TRUE(GoOnline() && Settle());
  server.PassStages(30);
  // The account on the server says that the pack has begun and that its time ran out long ago,
  // which this phone has not heard yet.
  server.AsPlayer([](standin::Context& c) {
    c.account.numbers["kfsft"] = 1;
    c.account.texts["kfsst"] = "20250101000000";
  });
  Restart();
  // Before the login the pack could look new to this phone. The server's record has to win, or it
  // would start a second time.
  Offers().Init();  // as a start without a network does
  game->Run(2);
  ASSERT_TRUE(GoOnline() && Settle());
  EXPECT_EQ(Offers().FrozenPackLeft(), 0);
}

struct FleetDailyStore : OfferRules {
  // True means that the request was accepted and everything has settled, not that an item came:
  // slot 5 below returns true and brings nothing.
  static bool Buy(int slot) { return DailyShopManager::RequestBuySlot(slot) && Settle(); }
};

TEST_F(FleetDailyStore, ChargesOnlyWhatTheServerConfirmsAndDeliversTheShownItem) {
  using namespace DailyShopManager;
  ASSERT_TRUE(GoOnline() && Settle());
  server.Give("gold", 0);
  // Adding the difference sets an exact amount whatever the player had. With 7999 gold slot 3 is
  // refused; slot 2 costs 90 of the 300 gems.
  CurrencyDataSystem::ChangeGold(7999 - CurrencyDataSystem::Gold());
  CurrencyDataSystem::ChangeGem(300 - CurrencyDataSystem::Gem(), ConsumeGemPos::NONE);
  EXPECT_FALSE(Buy(3));

  const std::string shown = GetSlotConfig(2).itemData.value().id;
  EXPECT_TRUE(RequestBuySlot(2));
  EXPECT_FALSE(RequestBuySlot(2)) << "it is being bought";
  ASSERT_TRUE(Settle());
  EXPECT_EQ(CurrencyDataSystem::Gem(), 210);
  EXPECT_TRUE(ships::InventoryRuntimeManager::GetItemByID(shown));
  EXPECT_EQ(server.Kept<standin::Inventory>().items.back().id, shown);

  server.AsPlayer([](standin::Context& c) {
    // Replaces the server's handler with one that names the slot but brings no goods and takes no
    // payment. The gems must stay at 210, so the game may not charge on its own account.
    standin::Handlers::All().answers["dsb"].reply(c, Json::Map{{"c", "dsb"}, {"i", 5}});
  });
  EXPECT_TRUE(Buy(5));
  EXPECT_EQ(CurrencyDataSystem::Gem(), 210) << "another device has bought it";

  LogInAgain();
  // isItemAvail is true for a slot that has been bought and false while it is for sale. The
  // purchase outlasts a new login and ends with the day.
  EXPECT_TRUE(GetSlotConfig(2).isItemAvail());
  PassTime(TimeSpan::Days(1));
  // Asking for the day's login is what turns the store over to the new day while the game keeps
  // running.
  ASSERT_TRUE(Await(Ask(protocol::GetDayLogin{})) && Settle());
  EXPECT_FALSE(GetSlotConfig(2).isItemAvail());
  EXPECT_EQ(GetTargetTime(), TimeFromToGoogle::Instance()->Now().Date() + TimeSpan::Days(1));
}

TEST_F(FleetDailyStore, AnItemWhoseReplyIsLostComesAlsoAfterMidnight) {
  using namespace DailyShopManager;
  ASSERT_TRUE(GoOnline() && Settle());
  CurrencyDataSystem::ChangeGem(300 - CurrencyDataSystem::Gem(), ConsumeGemPos::NONE);
  ASSERT_TRUE(Settle());
  // The server carries the purchase out but its answer never arrives, so it has taken the gems
  // while the game knows of nothing.
  server.Guide([](const std::string& code) { return standin::Passage{.isAnswered = code != "dsb"}; });
  const std::string bought = GetSlotConfig(2).itemData.value().id;
  ASSERT_TRUE(RequestBuySlot(2));
  // The answers may be let through again only after the server has heard the request, or this one
  // would be answered too.
  ASSERT_TRUE(TickUntil([&] { return !server.Heard("dsb").empty(); }));
  server.Guide({});
  PassTime(TimeSpan::Days(1));
  Restart();
  ASSERT_TRUE(GoOnline() && Settle());
  // The item arrives under the id that was shown yesterday and is paid for once, 300 - 90 = 210,
  // though the slot already offers another one.
  EXPECT_EQ(rewards::Arrivals::TakeAll().items, rewards::ItemIds{bought});
  EXPECT_EQ(server.Number("crystal"), 210);
  EXPECT_NE(GetSlotConfig(2).itemData.value().id, bought);
}

TEST_F(FleetDailyStore, WhatWasFreeYesterdayLeavesTodaysFreeGemsAlone) {
  using namespace DailyShopManager;
  // Three ways in which the free gems of slot 0 get caught by midnight. After each, exactly 20
  // gems must have come, and today's slot must be untouched with a buy count of 0.
  const std::pair<const char*, std::function<void()>> mishaps[] = {
      {"the answer is lost",
       [&] {
         server.Guide([](const std::string& code) { return standin::Passage{.isAnswered = code != "dsb"}; });
         RequestBuySlot(0);
         ASSERT_TRUE(TickUntil([&] { return !server.Heard("dsb").empty(); }));
         GoOffline();
         PassMidnight();
       }},
      {"the line is dead",
       [&] {
         GoOffline();
         RequestBuySlot(0);
         PassMidnight();
       }},
      {"the answer comes after midnight",
       [&] {
         PassMidnight();
         // Five seconds back from midnight, with an answer that takes eight, the request belongs
         // to the old day and its answer to the new one.
         PassTime(TimeSpan::Seconds(-5));
         server.Guide(
             [](const std::string& code) { return standin::Passage{.seconds = code == "dsb" ? 8.f : 0.f}; });
         RequestBuySlot(0);
         game->Run(6 * 60);
         ASSERT_TRUE(Await(Ask(protocol::GetDayLogin{})));
       }},
  };
  ASSERT_TRUE(GoOnline() && Settle());
  for (const auto& [mishap, live] : mishaps) {
    SCOPED_TRACE(mishap);
    const int gems = CurrencyDataSystem::Gem();
    live();
    server.Guide({});
    ASSERT_TRUE(GoOnline() && Settle());
    EXPECT_EQ(CurrencyDataSystem::Gem(), gems + 20);
    EXPECT_EQ(GetSlotConfig(0).iBuyTime, 0);
  }
}

TEST_F(FleetDailyStore, AnItemThatWasNotBoughtIsNotMistakenForThatOfAChest) {
  ASSERT_TRUE(GoOnline() && Settle());
  CurrencyDataSystem::ChangeGem(300 - CurrencyDataSystem::Gem(), ConsumeGemPos::NONE);
  ASSERT_TRUE(Settle());
  // The purchase never reaches the server's handler, while the chest is opened and only its answer
  // is lost. After the restart the account holds a new item, but it is no proof that slot 2 was
  // bought: all 300 gems must remain.
  server.Ignore("dsb");
  server.Guide([](const std::string& code) { return standin::Passage{.isAnswered = code != "a&"}; });
  ASSERT_TRUE(DailyShopManager::RequestBuySlot(2));
  ships::EquipmentWSExtension::CreateGachaReq(ships::ChestKind::Rare, 1);
  game->Run(2 * 60);
  Restart();
  server.Guide({});
  ASSERT_TRUE(GoOnline() && Settle());
  EXPECT_EQ(server.Number("crystal"), 300);
}

TEST_F(FleetDailyStore, WhatIsPaidJustBeforeMidnightComesAsItWasShown) {
  using namespace DailyShopManager;
  ASSERT_TRUE(GoOnline() && Settle());
  CurrencyDataSystem::ChangeGem(300 - CurrencyDataSystem::Gem(), ConsumeGemPos::NONE);
  ASSERT_TRUE(Settle());
  // Leaves one second of the day, while the answer takes five. The day therefore changes between
  // the payment and the delivery.
  PassTime(GetTargetTime() - TimeFromToGoogle::Instance()->Now() - TimeSpan::Seconds(1));
  server.Guide(
      [](const std::string& code) { return standin::Passage{.seconds = code == "dsb" ? 5.f : 0.f}; });
  const std::string shown = GetSlotConfig(2).itemData.value().id;
  ASSERT_TRUE(RequestBuySlot(2));
  game->Run(2 * 60);
  ASSERT_TRUE(Await(Ask(protocol::GetDayLogin{})));
  EXPECT_TRUE(TickUntil([&] { return GetSlotConfig(2).itemData.value().id != shown; }));
  ASSERT_TRUE(Settle());
  // What counts is the id that was shown at the payment, although the slot has changed since.
  EXPECT_TRUE(ships::InventoryRuntimeManager::GetItemByID(shown));
  EXPECT_FALSE(GetSlotConfig(2).isItemAvail()) << "the new day's item is still for sale";
}

}  // namespace
}  // namespace game::shop
