// A player with two phones on one account.
#include "game/state/liveops/spin/spin_manager.h"
#include "game/state/progress/campaign/sweep.h"
#include "game/state/progress/challenges/stations.h"
#include "game/state/shop/mystic/mystic_shop_manager.h"
#include "tests/game/devtools/deals/phone.h"

namespace game {
namespace {

using namespace liveops;

// From here on `Elsewhere` is his other phone, and this one has no line until it logs in.
void SplitOffline(deals::Phone& phone) {
  phone.Keep();
  phone.PutBack();
  GoOffline();
}

TEST(TwoPhones, ADayThatOneHasBegunGoesOnAfterTheOtherBeganItOffline) {
  deals::Phone phone;
  ASSERT_TRUE(phone.LogIn());
  SplitOffline(phone);
  SpinManager::CountSpin(SpinType::SpinNormal);
  progress::CountStationPlay(1);
  phone.server.PassTime(engine::TimeSpan::Days(1));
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
  EXPECT_EQ(progress::Sweep::RemainingAutoPlay(), 0);
  EXPECT_EQ(progress::StationPlaysLeft(1), 1);
  EXPECT_EQ(shop::MysticShopManager::Instance()->mysticShop.mysticShopLine.packBuyedThisDay, 1);
}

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

}  // namespace
}  // namespace game
