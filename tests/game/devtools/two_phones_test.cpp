// A player with two phones on one account.
#include "game/data/currency/currency_data.h"
#include "game/state/drones/player_drone_data_manager.h"
#include "game/state/liveops/battle_pass/battle_pass_manager.h"
#include "game/state/liveops/seasonal/halloween_event_manager.h"
#include "game/state/liveops/spin/spin_manager.h"
#include "game/state/progress/campaign/preparation.h"
#include "game/state/progress/campaign/sweep.h"
#include "game/state/progress/challenges/stations.h"
#include "game/state/rewards/arrivals.h"
#include "game/state/ships/chests/chest_manager.h"
#include "game/state/ships/ship_upgrade.h"
#include "game/state/ships/wing_evolution.h"
#include "game/state/shop/daily_store/daily_shop_manager.h"
#include "game/state/shop/free/daily_video_manager.h"
#include "game/state/shop/free/online_reward_time_manager.h"
#include "game/state/shop/mystic/mystic_shop_manager.h"
#include "game/state/shop/store/gold_exchange.h"
#include "tests/game/devtools/deals/phone.h"

namespace game {
namespace {

using namespace liveops;

// Another phone of his, `Elsewhere`, begins with the same account.
bool BeginOnBoth(deals::Phone& phone, int gems = 0) {
  // The state is kept after a login, so both phones begin with an account they already know. The
  // gems reach the server only after that login, so a caller logs in once more before it spends
  // them.
  if (!phone.LogIn()) return false;
  if (gems > 0) phone.server.Give("crystal", gems);
  phone.Keep();
  phone.PutBack();
  return true;
}

// From here on `Elsewhere` is his other phone, and this one has no line until it logs in.
void SplitOffline(deals::Phone& phone) {
  // The state is kept before the caller uses anything, so what this phone does next is not part of
  // the other one's beginning.
  phone.Keep();
  phone.PutBack();
  GoOffline();
}

// One spin and one station play belong to the first day and must drop out. On the second day this
// phone makes 3 spins and 4 sweeps offline, the other 3 spins, 2 sweeps and a station play online.
// The login has to add up the second day alone: 6 spins, not 7.
TEST(TwoPhones, ADayThatOneHasBegunGoesOnAfterTheOtherBeganItOffline) {
  deals::Phone phone;
  ASSERT_TRUE(phone.LogIn());
  SplitOffline(phone);
  SpinManager::CountSpin(SpinType::SpinNormal);
  progress::CountStationPlay(1);
  phone.server.PassTime(engine::TimeSpan::Days(1));
  // The offline phone has to notice the new day by itself first, or the next spins would go to the
  // old one.
  ASSERT_TRUE(TickUntil([] { return SpinManager::SpinTimesInOneDay(SpinType::SpinNormal) == 0; }));
  for (int spin = 0; spin < 3; ++spin) SpinManager::CountSpin(SpinType::SpinNormal);
  for (int sweep = 0; sweep < 4; ++sweep) progress::Sweep::Make(1, TrialModePlay::NORMAL);

  phone.Elsewhere([&] {
    ASSERT_TRUE(phone.LogIn());
    for (int spin = 0; spin < 3; ++spin) SpinManager::CountSpin(SpinType::SpinNormal);
    for (int sweep = 0; sweep < 2; ++sweep) progress::Sweep::Make(1, TrialModePlay::NORMAL);
    progress::CountStationPlay(1);
    shop::MysticShopManager::Instance()->GrantPurchase(shop::ShopID::neventpack1);
    ASSERT_TRUE(Settle());
  });
  ASSERT_TRUE(phone.LogIn());
  EXPECT_EQ(phone.server.Number("SPON"), 6);
  EXPECT_EQ(SpinManager::SpinTimesInOneDay(SpinType::SpinNormal), 6);
  for (const int chest : {0, 1}) {  // reached by each, and together
    EXPECT_EQ(SpinManager::GetRewardProgressStatus(SpinType::SpinNormal, chest),
              SpinManager::ProgressStatus::Claimable);
  }
  // 4 + 2 sweeps exceed the day's 5, and what remains stops at 0 instead of falling to -1. One of
  // the day's 2 station plays is left, as the offline play of the day before does not count.
  EXPECT_EQ(progress::Sweep::RemainingAutoPlay(), 0);
  EXPECT_EQ(progress::StationPlaysLeft(1), 1);
  EXPECT_EQ(shop::MysticShopManager::Instance()->mysticShop.mysticShopLine.packBuyedThisDay, 1);
}

// Zones 9 and -8 are 17 hours apart, so the same moment can have a later date in the east. What
// was used there must still count in the west, though the local date has gone back: one milestone
// and one spin, neither lost nor doubled.
TEST(TwoPhones, ADayThatOneHasBegunInTheEastGoesOnInTheWest) {
  const auto milestones = [] {
    return shop::MysticShopManager::Instance()->mysticShop.mysticShopLine.claimedAvail.size();
  };
  deals::Phone phone;
  const auto flyTo = [&](double zone) { phone.game->clock.manual->zone = engine::TimeSpan::Hours(zone); };
  ASSERT_TRUE(phone.LogIn());
  SplitOffline(phone);
  phone.server.PassTime(engine::TimeSpan::Hours(4));
  flyTo(9);
  phone.Elsewhere([&] {  // on the 6th
    ASSERT_TRUE(phone.LogIn());
    shop::MysticShopManager::Instance()->GrantPurchase(shop::ShopID::neventpack1);
    SpinManager::CountSpin(SpinType::SpinNormal);
    ASSERT_TRUE(Settle());
    flyTo(-8);
  });
  ASSERT_TRUE(phone.LogIn());  // on the 5th
  EXPECT_EQ(milestones(), 1u);
  EXPECT_EQ(SpinManager::SpinTimesInOneDay(SpinType::SpinNormal), 1);
}

// Either this phone uses the thing, or only a new day begins on it; in both cases its message "v"
// gets no answer. The other phone then uses the thing online, and the first must show both uses
// (2) or the other's alone (1).
TEST(TwoPhones, WhatOneHasUsedHidesNothingOfTheOthersThoughItsAnswerWasLost) {
  using namespace shop;
  const struct {
    const char* name;
    std::function<void()> use;
    std::function<int()> used;
  } things[] = {{"market", [] { MysticShopManager::Instance()->GrantPurchase(ShopID::neventpack1); },
                 [] { return MysticShopManager::Instance()->mysticShop.mysticShopLine.packBuyedThisDay; }},
                {"daily video", [] { DailyVideoManager::Instance()->AddVideoWatched(0); },
                 [] { return DailyVideoManager::Instance()->GetVideoWatchedByDay(0); }}};
  for (const auto& thing : things) {
    for (const bool isBeginningLost : {false, true}) {
      SCOPED_TRACE(testing::Message() << thing.name << isBeginningLost);
      deals::Phone phone;
      const auto logIn = [&] { return phone.LogIn() && (phone.game->Run(60), true); };
      ASSERT_TRUE(logIn());
      phone.Keep();
      phone.PutBack();
      ASSERT_TRUE(logIn());
      std::atomic<bool> isMet = false;
      // Messages other than "v" are answered as usual. The flag is atomic because it is set in the
      // server's callback while the test ticks and polls it.
      phone.server.Guide([&](const std::string& code) {
        isMet = isMet || code == "v";
        return standin::Passage{.isAnswered = code != "v"};
      });
      isBeginningLost ? phone.server.PassTime(engine::TimeSpan::Days(1)) : thing.use();
      ASSERT_TRUE(TickUntil([&] { return isMet.load(); }));
      phone.Elsewhere([&] {
        phone.server.Guide({});
        ASSERT_TRUE(logIn());
        thing.use();
        ASSERT_TRUE(Settle());
      });
      ASSERT_TRUE(logIn());
      EXPECT_EQ(thing.used(), isBeginningLost ? 1 : 2);
    }
  }
}

// Spins that both phones know of must not be added twice. With before = 2 this phone stands at 3
// and the other at 4, and the login has to find 2 + 1 + 2 = 5, not 7. With before = 0, only the
// sum of 1 and 2 reaches the chest.
TEST(TwoPhones, TheirSpinsReachAWheelsChestTogether) {
  using enum SpinManager::ProgressStatus;
  for (const int before : {0, 2}) {  // with 2, each counts to the chest
    SCOPED_TRACE(before);
    deals::Phone phone;
    const auto spin = [](int times) {
      for (; times > 0; --times) SpinManager::CountSpin(SpinType::SpinNormal);
    };
    const auto chest = [] { return SpinManager::GetRewardProgressStatus(SpinType::SpinNormal, 0); };
    ASSERT_TRUE(phone.LogIn());
    spin(before);
    ASSERT_TRUE(Settle());
    SplitOffline(phone);
    spin(1);
    phone.Elsewhere([&] {
      ASSERT_TRUE(phone.LogIn());
      spin(2);
      ASSERT_TRUE(Settle());
    });
    ASSERT_TRUE(phone.LogIn());
    EXPECT_EQ(SpinManager::SpinTimesInOneDay(SpinType::SpinNormal), before + 3);
    EXPECT_EQ(chest(), Claimable);
    SpinManager::MarkProgressClaimed(SpinType::SpinNormal, 0);
    ASSERT_TRUE(Settle());
    phone.Elsewhere([&] {
      ASSERT_TRUE(phone.LogIn());
      EXPECT_EQ(chest(), Claimed);
    });
  }
}

// The other phone begins the new day but uses nothing, so any use found after the login would be
// yesterday's. The untouched allowances are 5 sweeps and 2 station plays.
TEST(TwoPhones, WhatOneHasNotToldOfYesterdayIsNotCountedToday) {
  deals::Phone phone;
  ASSERT_TRUE(phone.LogIn());
  SplitOffline(phone);
  SpinManager::CountSpin(SpinType::SpinNormal);
  progress::Sweep::Make(1, TrialModePlay::NORMAL);
  progress::CountStationPlay(1);

  phone.Elsewhere([&] {
    phone.server.PassTime(engine::TimeSpan::Days(1));
    ASSERT_TRUE(phone.LogIn());
  });
  ASSERT_TRUE(phone.LogIn());
  EXPECT_EQ(SpinManager::SpinTimesInOneDay(SpinType::SpinNormal), 0);
  EXPECT_EQ(progress::Sweep::RemainingAutoPlay(), 5);
  EXPECT_EQ(progress::StationPlaysLeft(1), 2);
}

TEST(TwoPhones, WhatOneHasNotToldOfYesterdayReplacesNothingOfToday) {
  using namespace shop;
  const auto use = [] {
    DailyVideoManager::Instance()->AddVideoWatched(0);
    GoldExchange::StartOverOnNewDay(), GoldExchange::Take(0);
    progress::UseBoosterVideo(BoosterType::ShipDamage);
  };
  for (const bool beginsTodayOffline : {false, true}) {
    SCOPED_TRACE(beginsTodayOffline);
    deals::Phone phone;
    ASSERT_TRUE(phone.LogIn());
    SplitOffline(phone);
    phone.game->Run(60);
    use();
    phone.Elsewhere([&] {
      phone.server.PassTime(engine::TimeSpan::Days(1));
      ASSERT_TRUE(phone.LogIn());
      phone.game->Run(60);  // the day's videos are read
      use();
      ASSERT_TRUE(Settle());
    });
    // Here the first phone begins the new day itself before it logs in. It then brings an empty
    // day of its own, which must not replace the other's uses either.
    if (beginsTodayOffline) GoOffline(), phone.game->Run(60);
    ASSERT_TRUE(phone.LogIn());
    phone.game->Run(60);
    GoldExchange::StartOverOnNewDay();
    // Each phone watched one video, on different days: 1 is today's, 2 would be both added up, and
    // 0 would mean that today's was wiped. StartOverOnNewDay above must likewise leave the
    // exchange where today's Take put it.
    EXPECT_EQ(DailyVideoManager::Instance()->GetVideoWatchedByDay(0), 1);
    EXPECT_EQ(GoldExchange::CurrentStep(), GoldExchange::Step::Video);
    EXPECT_TRUE(progress::IsBoosterVideoUsed(BoosterType::ShipDamage));
  }
}

// The offline phone brings the day to 4 spins in each round, past the chest, and claims nothing.
// The gold must come to 1500 whether the server knew of the chest when the other phone began the
// new day (before = 3) or hears of it only with the late login.
TEST(TwoPhones, AChestThatOneLeavesUnopenedIsPaidOnceTheOtherHasBegunTheNextDay) {
  for (const int before : {0, 2, 3}) {  // with 3, the server knows of the chest
    SCOPED_TRACE(before);
    deals::Phone phone;
    const auto spin = [](int times) {
      for (; times > 0; --times) SpinManager::CountSpin(SpinType::SpinNormal);
    };
    ASSERT_TRUE(phone.LogIn());
    spin(before);
    ASSERT_TRUE(Settle());
    SplitOffline(phone);
    spin(4 - before);
    phone.Elsewhere([&] {
      phone.server.PassTime(engine::TimeSpan::Days(1));
      ASSERT_TRUE(phone.LogIn());
      spin(1);
      ASSERT_TRUE(Settle());
    });
    ASSERT_TRUE(phone.LogIn());
    EXPECT_EQ(phone.server.Number("gold"), 1500);
    EXPECT_EQ(SpinManager::SpinTimesInOneDay(SpinType::SpinNormal), 1);
  }
}

// 2 sweeps here and 3 there make exactly the day's 5; with 4 there it is one too many. The online
// seconds add up likewise: 60 + 600 = 660.
TEST(TwoPhones, WhatBothUseAndWaitOnADayCounts) {
  for (const int elsewhere : {3, 4}) {  // with 4, they sweep more than a day allows
    SCOPED_TRACE(elsewhere);
    deals::Phone phone;
    ASSERT_TRUE(phone.LogIn());
    SplitOffline(phone);
    for (int sweep = 0; sweep < 2; ++sweep) progress::Sweep::Make(1, TrialModePlay::NORMAL);
    shop::OnlineRewardTimeManager& online = *shop::OnlineRewardTimeManager::Instance();
    online.secondsOnlineTime += 60, online.SaveTimeOnlineReward();
    phone.Elsewhere([&] {
      ASSERT_TRUE(phone.LogIn());
      for (int sweep = 0; sweep < elsewhere; ++sweep) progress::Sweep::Make(1, TrialModePlay::NORMAL);
      shop::OnlineRewardTimeManager& online = *shop::OnlineRewardTimeManager::Instance();
      online.secondsOnlineTime += 600, online.SaveTimeOnlineReward();
      ASSERT_TRUE(Settle());
    });
    ASSERT_TRUE(phone.LogIn());
    EXPECT_EQ(progress::Sweep::RemainingAutoPlay(), 0);
    EXPECT_TRUE(
        TickUntil([] { return shop::OnlineRewardTimeManager::Instance()->GetSecondsOnline() >= 660; }));
    phone.server.PassTime(engine::TimeSpan::Days(1));
    ASSERT_TRUE(TickUntil([] { return progress::Sweep::RemainingAutoPlay() > 0; }) && Settle());
    // A sweep beyond the limit is not carried over: the new day has its full 5 also after a day
    // with 6.
    EXPECT_EQ(phone.server.Number("ATPR"), 5);
  }
}

TEST(TwoPhones, APaymentOnEachBuysTwoChristmases) {
  const auto read = [] { return HalloweenEventManager::Get().Read(), Settle(); };
  const auto pay = [] { HalloweenEventManager::Get().GrantPaidLine(); };
  deals::Phone phone;
  ASSERT_TRUE(BeginOnBoth(phone) && phone.LogIn() && read());
  GoOffline();
  pay();
  phone.Elsewhere([&] {
    ASSERT_TRUE(phone.LogIn() && read());
    pay();
    ASSERT_TRUE(Settle());
  });
  // A year passes after each look. Two payments cover the first two looks, and only the third
  // finds the event inactive. If the login kept just one of the payments, the second look would
  // fail.
  for (const bool isPaid : {true, true, false}) {
    ASSERT_TRUE(phone.LogIn() && read());
    EXPECT_EQ(HalloweenEventManager::Get().active, isPaid);
    phone.server.PassTime(engine::TimeSpan::Days(365));
  }
}

// Places an order whose answer is lost; `isDone` if the server has heard of it.
void OrderUnanswered(deals::Phone& phone, const std::function<void()>& order, const std::string& message,
                     bool isDone) {
  std::atomic<bool> isMet = false;
  // Only the given message is held up. With `arrives` false the server does not get the order,
  // with true it does, and in both cases the phone hears nothing.
  phone.server.Guide([&](const std::string& code) {
    if (code != message) return standin::Passage();
    isMet = true;
    return standin::Passage{.arrives = isDone, .isAnswered = false};
  });
  order();
  EXPECT_TRUE(TickUntil([&] { return isMet.load(); }));
  // isMet turns true before the guide has returned its Passage, so the server gets a turn here
  // before the guide is lifted.
  phone.server.With([](standin::Accounts&) {});
  phone.server.Guide({});
}

// A phone is killed before its order for an item is answered, and a chest is opened on the other.
TEST(TwoPhones, AnItemThatOneHasBoughtIsNotTakenForTheOthersOrder) {
  using namespace ships;
  const auto buy = [] {
    engine::App().Keep(ChestManager::Get().Open({ChestBox::Set, 1, ChestPay::Gem, 300}));
  };
  const auto buyInStore = [] { shop::DailyShopManager::RequestBuySlot(2); };  // for 90
  const auto win = [] { rewards::Claim({{RewardItem::RareItemRandom, 1}}, ConsumeGemPos::NONE); };
  // Of 1000 gems the other phone spends 300 on a chest, which leaves 700 and one item. A first
  // order that was sold takes its own price too: 300 more leaves 400, or 90 leaves 610, with two
  // items. A sale that did not arrive is dropped, while a prize costs nothing and is made in the
  // end either way.
  const struct {
    const char *name, *message;
    std::function<void()> order;
    bool isDone;       // the server has heard of it
    bool breaksThere;  // the other phone's line, under the answer
    int gems;          // that are left
    size_t items;
  } cases[] = {{"a chest that was not sold", "a_", buy, false, false, 700, 1},
               {"the other phone learns late of its own", "a_", buy, false, true, 700, 1},
               {"a chest that was sold", "a_", buy, true, false, 400, 2},
               {"an item of the store that was not sold", "dsb", buyInStore, false, false, 700, 1},
               {"an item of the store that was sold", "dsb", buyInStore, true, false, 610, 2},
               {"a prize that was not made", "a+", win, false, false, 700, 2},
               {"a prize that was made", "a+", win, true, false, 700, 2}};
  for (const auto& c : cases) {
    SCOPED_TRACE(c.name);
    deals::Phone phone;
    ASSERT_TRUE(BeginOnBoth(phone, 1000) && phone.LogIn());
    OrderUnanswered(phone, c.order, c.message, c.isDone);
    // Killed with its order open, the phone cannot know at the next login whether it was carried
    // out, and a new item in the account may be the other phone's.
    phone.Kill();
    phone.Elsewhere([&] {
      ASSERT_TRUE(phone.LogIn());
      if (c.breaksThere) {
        OrderUnanswered(phone, buy, "a_", true);
        GoOffline();
        ASSERT_TRUE(phone.LogIn());
      } else {
        buy();
        ASSERT_TRUE(Settle());
      }
    });
    ASSERT_TRUE(phone.LogIn());
    EXPECT_EQ(phone.server.Number("crystal"), c.gems);
    EXPECT_EQ(InventoryRuntimeManager::GetAllItems().size(), c.items);
  }
}

// Ten items cost 2700 of 3000 gems, and the other phone burns one. The first then finds nine items
// for its order of ten, and must still take the order as done: 300 gems stay, with no refund and
// no second purchase.
TEST(TwoPhones, TenChestsArePaidForThoughTheOtherHasUsedUpAnItem) {
  using namespace ships;
  deals::Phone phone;
  ASSERT_TRUE(BeginOnBoth(phone, 3000) && phone.LogIn());
  OrderUnanswered(
      phone,
      [] {
        engine::App().Keep(ChestManager::Get().Open({ChestBox::Set, 10, ChestPay::Gem, 2700}));
      },
      "a_", true);
  phone.Kill();
  phone.Elsewhere([&] {
    ASSERT_TRUE(phone.LogIn());
    EquipmentWSExtension::BurnItemReq({InventoryRuntimeManager::AllIds().front()});
    ASSERT_TRUE(Settle());
  });
  ASSERT_TRUE(phone.LogIn());
  EXPECT_EQ(phone.server.Number("crystal"), 300);
  EXPECT_EQ(InventoryRuntimeManager::GetAllItems().size(), 9u);
}

// The pass is activated on the other phone only, which leaves the energy at 20. A day later the
// first phone, which learns of the pass by logging in, must come to 200.
TEST(TwoPhones, EnergyComesBackUpToThePremiumPassThatTheOtherHasBought) {
  using CurrencyDataSystem::Energy;
  deals::Phone phone;
  ASSERT_TRUE(BeginOnBoth(phone));
  phone.Elsewhere([&] {
    ASSERT_TRUE(phone.LogIn());
    BattlePassManager::ActiveBattlePass();
    CurrencyDataSystem::SetEnergy(20);
    ASSERT_TRUE(Settle());
  });
  phone.server.PassTime(engine::TimeSpan::Days(1));
  Clone(*TemplateRef("home/top_bar"));
  ASSERT_TRUE(phone.LogIn());
  EXPECT_EQ(Energy(), 200);
}

// Both phones have ordered items and heard no answer when the one that ordered first logs in again.
TEST(TwoPhones, EachGetsAndPaysForWhatItHasOrdered) {
  using namespace ships;
  // One order of `count` items, from paid chests or as a free prize. Price gives 300 for one chest
  // and 2680 for any other count, which the cases use only for ten.
  struct Items {
    int count;
    bool areMade;  // the server has heard of the order
    bool arePrize = false;
    int Price() const { return arePrize ? 0 : count == 1 ? 300 : 2680; }
    void Order() const {
      if (arePrize)
        rewards::Claim({{RewardItem::RareItemRandom, count}}, ConsumeGemPos::NONE);
      else
        engine::App().Keep(ChestManager::Get().Open({ChestBox::Set, count, ChestPay::Gem, Price()}));
    }
  };
  // With one and ten both sold, 5000 - 300 - 2680 leaves 2020 gems and 11 items. With ten unsold
  // and a prize of two, all 5000 gems stay and there are 2 items.
  const struct {
    const char* name;
    Items first, second;
    bool breaksAgain = false;  // the first one's line, once its items are read
  } cases[] = {{"one and one", {1, true}, {1, true}},
               {"one and ten", {1, true}, {10, true}},
               {"ten and one", {10, true}, {1, true}},
               {"only the second one's ten", {1, false}, {10, true}},
               {"only the second one's one", {10, false}, {1, true}},
               {"only the second one's, while the first logs in", {1, false}, {1, true}, true},
               {"only the second one's prize", {10, false}, {2, true, true}},
               {"a prize that was not made, and a smaller one", {3, false, true}, {2, true, true}}};
  for (const auto& c : cases) {
    SCOPED_TRACE(c.name);
    deals::Phone phone;
    const auto logIn = [&] { ASSERT_TRUE(phone.LogIn()); };
    const auto order = [&](const Items& items) {
      logIn();
      OrderUnanswered(
          phone, [&] { items.Order(); }, items.arePrize ? "a+" : "a_", items.areMade);
    };
    ASSERT_TRUE(BeginOnBoth(phone, 5000));
    order(c.first);
    phone.Kill();
    phone.Elsewhere([&] { order(c.second); });
    // Either a plain login, or one in which the answer to "a7" is lost, so that the open order is
    // still to be settled at the first phone's last login.
    c.breaksAgain ? OrderUnanswered(phone, &GoOnline, "a7", true) : logIn();
    phone.Elsewhere(logIn);
    logIn();
    int gems = 5000, count = 0;
    for (const Items& items : {c.first, c.second}) {
      // Chests count only if the server heard of the order, since an unsold one is not repeated. A
      // prize counts in any case, as it must reach the player even if the first claim was lost.
      if (items.areMade || items.arePrize) gems -= items.Price(), count += items.count;
    }
    EXPECT_EQ(phone.server.Number("crystal"), gems);
    EXPECT_EQ(std::ssize(InventoryRuntimeManager::GetAllItems()), count);
  }
}

// Both phones buy the step to the last level. The first phone's purchase must cost nothing in the
// end, whether it was made offline or was an order that got lost and is sent again.
TEST(TwoPhones, TheLastLevelIsPaidForOnceAlsoIfBothBuyIt) {
  using namespace ships;
  const auto ship = [] { ShipUpgrades::Upgrade({}); };
  const auto wing = [] { EvolveWing(WingType::WingHeal); };
  const auto drone = [] { drones::PlayerDroneDataManager::Instance()->UpgradeDrone(1); };
  const struct {
    const char *name, *level, *currency;
    int last;
    std::function<void()> buy;
    bool isOnline;  // the first one; its order is lost, and the phone is killed
  } cases[] = {
      {"a ship", "SL0", "crystal", 50, ship, false},
      {"a ship's lost order", "SL0", "crystal", 50, ship, true},
      {"a wing", "WL3", "crystal", 4, wing, false},
      {"a drone's lost order", "DRL1", "DGEAR", drones::SOPlayerDrone::MAX_UPGRADE_LEVEL, drone, true}};
  for (const auto& c : cases) {
    SCOPED_TRACE(c.name);
    deals::Phone phone;
    ASSERT_TRUE(phone.LogIn());
    for (const char* owned : {"crystal", "DGEAR", "gold", "Stone1", "recipeWing", "WU3"})
      phone.server.Give(owned, 100'000);
    phone.server.Give("DRP1", 7);
    // One level below the last, so the other phone's purchase reaches the end and leaves the first
    // one's nothing to buy.
    phone.server.Give(c.level, c.last - 1);
    WingManager::CollectWing(WingType::WingHeal);
    ASSERT_TRUE(Settle());
    phone.Keep();
    phone.PutBack();
    if (c.isOnline) {
      ASSERT_TRUE(phone.LogIn());
      OrderUnanswered(phone, c.buy, "u", false);
      phone.Kill();
    } else {
      GoOffline();
      c.buy();
    }
    // The price is measured on the other phone as 100'000 minus what is left, so none has to be
    // written here. Finding the same difference at the end means that one payment was taken.
    double paid = 0;
    phone.Elsewhere([&] {
      ASSERT_TRUE(phone.LogIn());
      c.buy();
      ASSERT_TRUE(Settle());
      EXPECT_EQ(phone.server.Number(c.level), c.last);
      paid = 100'000 - phone.server.Number(c.currency);
      EXPECT_GT(paid, 0);
    });
    if (c.isOnline) {  // it is sent again, and the line breaks under the answer
      // Going online sends the kept order, which now arrives after the other phone's purchase, but
      // its answer is lost again. The phone learns the outcome only at the login that follows.
      OrderUnanswered(phone, &GoOnline, "u", true);
      GoOffline();
    }
    ASSERT_TRUE(phone.LogIn());
    EXPECT_EQ(phone.server.Number(c.level), c.last);
    EXPECT_EQ(100'000 - phone.server.Number(c.currency), paid);
    EXPECT_FALSE(rewards::Arrivals::All().counted.empty());
  }
}

}  // namespace
}  // namespace game
