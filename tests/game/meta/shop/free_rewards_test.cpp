// The mystic shop, daily videos, online time and the offline reward, by touch against the stand-in.
#include "game/app/game_manager.h"
#include "game/app/menu_hub.h"
#include "game/core/time/network_clock.h"
#include "game/data/account/data_manager.h"
#include "game/data/currency/currency_data.h"
#include "game/state/liveops/seasonal/halloween_event_manager.h"
#include "game/state/ships/equipment/inventory.h"
#include "game/state/shop/free/daily_video_manager.h"
#include "game/state/shop/free/offline_reward.h"
#include "game/state/shop/free/online_reward_time_manager.h"
#include "game/state/shop/mystic/mystic_shop_manager.h"
#include "game/state/shop/store/in_app_manager.h"
#include "game/ui/kit/widgets.h"
#include "game/ui/popups/canvas_popup.h"
#include "protocol/messages/quests.h"
#include "standin/server/messages/equipment.h"
#include "tests/game/driver.h"
#include "tests/game/online.h"
#include "tests/game/toasts.h"
#include "tests/game/videos.h"
#include "tests/game/whole_app.h"

namespace game::shop {
namespace {

struct FreeRewards : OnlineTest {
  void SetUp() override {
    StartWholeApp(*game);
    ASSERT_TRUE(GoOnline());
    ui.Seconds(0.4f);
  }
  static int Owned(RewardItem item) { return CurrencyDataSystem::GetCurrency(item); }
  void Open(const char* row) {
    CanvasPopup::instance()->Show(row);
    ui.Seconds(0.8f);
  }
  // Closes what lies over it.
  void ReturnTo(const char* path) {
    // Gives popups that are still on their way time to open; otherwise the count could already be
    // 1 and the loop would end too early.
    ui.Seconds(0.5f);
    // Eight tries are the limit, so a popup that will not close cannot hang the test.
    for (int tries = 0; tries < 8 && BackSystem::Instance()->getPopupAliveCount() > 1; ++tries)
      ui.Back(), ui.Seconds(0.6f);
    ui.WaitFor(path);
  }
  void Sleep(TimeSpan span) { ui.PassTime(span), ui.Seconds(1.2f); }

  Driver ui{*game};
};

TEST(MysticWeek, EndsAfterItsSundayAlsoOverNewYear) {
  const DateTime monday = DateTime::Of(2026, 12, 28), sunday = DateTime::Of(2026, 3, 8);
  // Each case holds the opening day, the days that pass and whether the count must start over. 28
  // December 2026 is a Monday: 6 days later is Sunday, 3 January, still the same week, and 7 days
  // later a new one begins. 8 March 2026 is a Sunday, so one day is enough. A clock set back by a
  // day must reset nothing.
  const std::tuple<DateTime, int, bool> cases[]{{monday, 6, false}, {monday, 7, true}, {monday, -1, false},
                                                {sunday, 0, false}, {sunday, 1, true}, {sunday, 365, true}};
  for (const auto& [opened, daysLater, resets] : cases) {
    MysticShopWeekly entry;
    entry.Refresh(opened);
    entry.iBuyTime = 1;
    // The added 0.9 of a day moves the time to 21:36, so the last day of the week is tested near
    // its end.
    entry.Refresh(opened + TimeSpan::Days(daysLater + 0.9));
    EXPECT_EQ(entry.iBuyTime == 0, resets) << opened.Text() << " + " << daysLater;
  }
}

TEST_F(FreeRewards, MysticPurchasesUnlockMilestonesAndVideosWaitForTheNextDay) {
  // The loop below moves on to a Monday, so that the weekly videos, watched on three days running,
  // fall on Monday, Tuesday and Wednesday of one week.
  MysticShopManager& shop = *MysticShopManager::Instance();
  while (TimeFromToGoogle::Instance()->Now().DayOfWeek() != 1) Sleep(TimeSpan::Days(1));
  const int gems = Owned(RewardItem::Gem);
  VelmOther::AddAsset("e1", 0);  // no event packs before the day's
  Open("ShowDialogMysticShop");
  WatchVideo(ui, "Sales/Row0/Watch");
  ReturnTo("Sales/Row0/Done");
  EXPECT_EQ(Owned(RewardItem::Gem), gems + 20);
  EXPECT_EQ(ui.TextOf("Milestones/Total"), "00") << "a video is no purchase";

  ui.Tap("Sales/Row1/Buy");
  ui.Seconds(0.5f);
  static_cast<engine::DesktopStore&>(engine::Store::Get()).Decide(engine::PurchaseEnd::Paid);
  ASSERT_TRUE(ui.Until([&] { return shop.mysticShop.IsObtained(ShopID::ndailysale1); }));
  ReturnTo("Sales/Row1/Done");
  ui.Picture("mystic");
  ui.Tap("Milestones/Chest0");
  ReturnTo("Milestones/Chest0/Check");
  // Neither call may pay. The sum below has room for 20 gems from the video and 230 from the
  // purchase and the first chest together.
  shop.ClaimProgress(0), shop.ClaimProgress(1);  // claimed, and locked
  EXPECT_EQ(Owned(RewardItem::Gem), gems + 20 + 150 + 80);

  ui.Tap("Tabs/Weekly");
  // The weekly video can be watched once a day and pays only at the third. After two days the
  // count is 2/3 and the gems are unchanged; the third video brings 50.
  for (int day = 1; day <= 2; ++day) {
    WatchVideo(ui, "Sales/Row0/Watch");
    EXPECT_TRUE(ui.Find("Sales/Row0/Wait") && !ui.Find("Sales/Row0/Watch"));
    EXPECT_EQ(ui.TextOf("Sales/Row0/Watched"), std::to_string(day) + "/3");
    ui.Picture("mystic_weekly");
    Sleep(TimeSpan::Days(1) + TimeSpan::Minutes(2));
  }
  EXPECT_EQ(Owned(RewardItem::Gem), gems + 250);
  // The daily sale is open again after the change of day, while the weekly count goes on.
  EXPECT_FALSE(shop.mysticShop.IsObtained(ShopID::ndailysale1));
  WatchVideo(ui, "Sales/Row0/Watch");
  EXPECT_EQ(Owned(RewardItem::Gem), gems + 300);
}

TEST_F(FreeRewards, WhatArrivesInAFightIsShownInTheNextShop) {
  // The second value is the number of equipment entries that the reward popup must show: none for
  // the first product, one for the other.
  for (const auto& [product, items] : {std::pair{ShopID::nmonthlysale1, 0u}, {ShopID::nmonthlysale4, 1u}}) {
    SCOPED_TRACE(engine::NameOf(product));
    // During a battle the grant must open no popup. The reward is kept and shown when the shop
    // opens in the menu.
    GameManager::GameStateCurrent() = GameState::InGameplay;
    MysticShopManager::Instance()->GrantPurchase(product);
    ASSERT_TRUE(Settle());
    ui.Seconds(1);
    EXPECT_TRUE(BackSystem::Instance()->isBackSystemFree());
    GameManager::GameStateCurrent() = GameState::InUI;
    Open("ShowDialogMysticShop");
    ASSERT_TRUE(ui.WaitFor("dialogRewardBigger"));
    ui.Seconds(0.5f);
    ui.Picture("mystic_equipment");
    EXPECT_EQ(Driver::Find("dialogRewardBigger")->AllBelow<kit::EquipmentUiInfo>().size(), items);
    // Closes the reward and then the shop beneath it, so the next product starts without popups.
    for (int popup = 0; popup < 2; ++popup) ui.Back(), ui.Seconds(0.6f);
  }
}

TEST_F(FreeRewards, TheMonthlyVideoCountsAndEventPacksStayOnSaleUntilItsEnd) {
  // Sets e1 to 1, which puts the event's pack on sale in the first row.
  VelmOther::ReadAsset(engine::Json::Parse(R"({"e1": 1})"));
  Open("ShowDialogMysticShop");
  ui.Tap("Sales/Row0/Buy");
  ui.Seconds(0.5f);
  static_cast<engine::DesktopStore&>(engine::Store::Get()).Decide(engine::PurchaseEnd::Paid);
  ASSERT_TRUE(ui.Until([] { return liveops::HalloweenEventManager::Get().eventPoint == 100; }));
  ui.Seconds(1);
  ui.Picture("mystic_paid");
  ReturnTo("Sales/Row0/Buy");
  EXPECT_EQ(ui.TextOf("Milestones/Total"), "01");
  // The event ends while its pack is still on the open page, so the tap must be answered by a
  // toast and not by a purchase.
  VelmOther::AddAsset("e1", 0);
  ui.Tap("Sales/Row0/Buy");
  EXPECT_TRUE(ToastSays(engine::Texts::Of("event-over")));

  ui.Tap("Tabs/Monthly");
  ui.Seconds(0.5f);
  ui.Picture("mystic_monthly");
  WatchVideo(ui, "Sales/Row0/Watch");
  EXPECT_EQ(ui.TextOf("Sales/Row0/Watched"), "1/7");
}

TEST_F(FreeRewards, DailyVideosPayCoolDownAndStartOverOnANewDay) {
  const int gems = Owned(RewardItem::Gem), revives = Owned(RewardItem::ReviveItem);
  Open("ShowDialogRewardVideo");
  // This row pays only after two videos. The first one moves the bar to 1/2, gives nothing and
  // hides the button until 5 minutes have passed.
  WatchVideo(ui, "Slots/Row1/Watch");
  EXPECT_EQ(ui.TextOf("Slots/Row1/Bar"), "1/2");
  EXPECT_EQ(Owned(RewardItem::ReviveItem), revives);
  EXPECT_FALSE(ui.Find("Slots/Row1/Watch"));
  Sleep(TimeSpan::Minutes(5));
  WatchVideo(ui, "Slots/Row1/Watch");
  ReturnTo("Slots/Row1/Done");
  EXPECT_EQ(Owned(RewardItem::ReviveItem), revives + 1);

  WatchVideo(ui, "Slots/Row0/Watch");
  ReturnTo("Slots/Row0/Wait");
  ui.Picture("videos");
  // The gems of this row vary between 5 and 20, so the amount is measured and carried into the
  // next sum, where the chest adds 20.
  const int drawn = Owned(RewardItem::Gem) - gems;
  EXPECT_TRUE(drawn >= 5 && drawn <= 20) << drawn;
  ui.Tap("Milestones/Chest0");
  ReturnTo("Milestones/Chest0/Check");
  EXPECT_EQ(Owned(RewardItem::Gem), gems + drawn + 20);

  DailyVideoManager& videos = *DailyVideoManager::Instance();
  // Reads the saved state again: the two videos of Row1 and the one of Row0 must still count as 3.
  videos.Load();
  EXPECT_EQ(videos.dailyVideo.videoWatched, 3) << "it is read back on the same day";
  Sleep(TimeSpan::Days(1));
  // A new day sets the count to 0 and also closes the open dialog.
  EXPECT_EQ(videos.dailyVideo.videoWatched, 0);
  EXPECT_FALSE(ui.Find("dailyvideo"));
}

TEST_F(FreeRewards, AVideoClaimThatWasInterruptedIsPaidAtTheNextOpening) {
  DailyVideoManager& videos = *DailyVideoManager::Instance();
  // Counts one video for each of the slots 2 to 5 without claiming it, which is the state an
  // interruption leaves behind. Opening the dialog then has to pay them.
  for (int slot = 2; slot < 6; ++slot) videos.AddVideoWatched(slot);
  Open("ShowDialogRewardVideo");
  for (int slot = 2; slot < 6; ++slot) {
    // The slots are paid one after the other, so each reward is closed before the next slot is
    // awaited.
    EXPECT_TRUE(TickUntil([&] { return videos.Elem(slot).rewardTime == 1; })) << slot;
    ASSERT_TRUE(Settle());
    ReturnTo("dailyvideo/Close");
  }
  EXPECT_EQ(Owned(RewardItem::D_Gear), 1);
  EXPECT_TRUE(Await(Ask(protocol::DailyVideo{})));

  ui.Tap("dailyvideo/Spin");
  ui.Seconds(0.8f);
  // Spin replaces the dialog with another popup: the old one is gone, yet one is still open.
  EXPECT_FALSE(ui.Find("dailyvideo"));
  EXPECT_EQ(BackSystem::Instance()->getPopupAliveCount(), 1);
}

TEST_F(FreeRewards, AnOnlineTierPaysOnceEachWayAndTheDayStartsOver) {
  OnlineRewardTimeManager& online = *OnlineRewardTimeManager::Instance();
  const int gold = Owned(RewardItem::Gold);
  // Opening takes 0.8 seconds, so the buttons are looked for at about 597.8 seconds, before the
  // first tier at 600. Three more seconds reach it while the dialog is open.
  online.secondsOnlineTime = 597;
  Open("ShowDialogOnlineReward");
  EXPECT_FALSE(ui.Find("Tiers/Row0/Claim") || ui.Find("Tiers/Row0/Watch"));
  ui.Seconds(3);
  EXPECT_NEAR(online.GetProgress(), 0.103f, 0.001f);
  ui.Tap("Tiers/Row0/Claim");
  ReturnTo("Tiers/Row0/Claimed");
  ui.Picture("online");
  WatchVideo(ui, "Tiers/Row0/Watch");
  ReturnTo("Tiers/Row0/Done");
  // The 3,000 gold are the plain claim and the video together.
  EXPECT_EQ(Owned(RewardItem::Gold), gold + 3000);
  for (int swipe = 0; swipe < 3; ++swipe) ui.Drag({360, 150}, {360, 700});
  ui.Seconds(1);
  EXPECT_TRUE(ui.Find("Tiers/Row8/End") && !ui.Find("Tiers/Row8/Free"));
  ui.Picture("online_end");

  // Saves and reads back on the same day: neither the online time nor the claimed video may be
  // lost.
  online.UserLogOutEvent(), online.SaveTimeOnlineReward(), online.Init();
  EXPECT_GE(online.secondsOnlineTime, 600);
  EXPECT_FALSE(online.CanClaim(0, OnlineRewardTimeManager::Way::Video));
  Sleep(TimeSpan::Days(1));
  // Only the moments since the change of day count, about the 1.2 seconds that Sleep runs.
  EXPECT_LT(online.secondsOnlineTime, 3);
  EXPECT_FALSE(online.IsClaimed(0, OnlineRewardTimeManager::Way::Normal));
}

TEST_F(FreeRewards, AVideoThatRunsOverMidnightPays) {
  struct {
    const char *dialog, *button;
    RewardItem prize;
  } const videos[] = {{"ShowDialogOnlineReward", "Tiers/Row0/Watch", RewardItem::Gold},
                      {"ShowDialogRewardVideo", "Slots/Row0/Watch", RewardItem::Gem}};
  for (const auto& [dialog, button, prize] : videos) {
    OnlineRewardTimeManager::Instance()->secondsOnlineTime = 600;
    const int before = Owned(prize);
    Open(dialog);
    const TimeFromToGoogle& clock = *TimeFromToGoogle::Instance();
    // Jumps to one second before midnight, so the video ends on the next day. At 15:00 the jump
    // would be 8 hours, 59 minutes and 59 seconds.
    ui.PassTime(clock.Today() + TimeSpan::Days(1) - clock.Now() - TimeSpan::Seconds(1));
    WatchVideo(ui, button);
    EXPECT_TRUE(ui.Until([&] { return Owned(prize) > before; })) << dialog;
    ui.Seconds(1);
    while (BackSystem::Instance()->getPopupAliveCount() > 0) ui.Back(), ui.Seconds(0.6f);
  }
}

TEST_F(FreeRewards, AVideoThatEndsAsThePhoneWakesOnTheNextDayCounts) {
  DailyVideoManager& videos = *DailyVideoManager::Instance();
  PassTime(TimeSpan::Days(1));
  // The video is counted right after the jump, with no wait in between. The reset for the new day
  // must not wipe it out, so the count has to be 1 and not 0.
  videos.AddVideoWatched(0);
  ui.Seconds(1.5f);
  EXPECT_EQ(videos.dailyVideo.videoWatched, 1);
  EXPECT_TRUE(videos.Elem(0).IsClaimDue());
}

TEST_F(FreeRewards, TheOfflineOfferOutlastsTheRunningGameUntilItIsClaimed) {
  Sleep(TimeSpan::Minutes(1));
  // The offer begins between 416 and 417 minutes away: the shorter absence gives nothing, the
  // longer one 498 gold.
  Sleep(TimeSpan::Minutes(416));
  EXPECT_EQ(OfflineReward::MinutesOnOffer(), 0);
  Sleep(TimeSpan::Minutes(417));
  EXPECT_EQ(OfflineReward{OfflineReward::MinutesOnOffer()}.Gold(), 498);
  // Three days are more than ten times 417 minutes, yet the gold grows only from 498 to 1,728, so
  // it does not rise in step with the time.
  Sleep(TimeSpan::Days(3));

  const int gold = Owned(RewardItem::Gold);
  CanvasPopup::instance()->Show("ShowDialogOfflineReward", OfflineReward{OfflineReward::MinutesOnOffer()});
  ui.Seconds(0.6f);
  EXPECT_EQ(ui.TextOf("Prize/Gold"), "1,728");
  ui.Picture("offline");
  WatchVideo(ui, "Triple/Watch");
  // The video triples the prize, 3 × 1,728 = 5,184, and claiming it uses up the offer.
  EXPECT_EQ(Owned(RewardItem::Gold), gold + 5184);
  EXPECT_EQ(OfflineReward::MinutesOnOffer(), 0);
}

}  // namespace
}  // namespace game::shop
