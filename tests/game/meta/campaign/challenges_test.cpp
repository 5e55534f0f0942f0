// The map's stations and the challenges tab, by touch against the stand-in.
#include "game/app/back_system.h"
#include "game/app/kept.h"
#include "game/core/time/network_clock.h"
#include "game/data/currency/currency_data.h"
#include "game/meta/campaign/play/battle_choices.h"
#include "game/state/drones/player_drone_data_manager.h"
#include "game/state/progress/challenges/daily_challenge_manager.h"
#include "game/state/progress/challenges/stations.h"
#include "game/state/progress/level_data_runtime.h"
#include "game/state/progress/stages/stage_result.h"
#include "game/state/ships/ship_data_manager.h"
#include "tests/game/expected_errors.h"
#include "tests/game/online.h"
#include "tests/game/screen_faults.h"
#include "tests/game/toasts.h"

namespace game {
namespace {

using namespace progress;
using namespace DailyChallengeManager;
using enum DailyChallengeMode;

// Drives the challenge stations, modes and coin shop through touches and direct manager calls,
// against a game that is already online. Most tests report a run, let the messages settle, fetch
// and then compare coins, prices or milestones, so that the numbers have made the round trip.
// Ignoring a message code, going offline or moving the clock in between shows what outlives a lost
// message or a new day. Settle comes before Fetch because a read that overtakes a report would
// return the old numbers.
struct Challenges : OnlineTest {
  Driver ui{*game, Driver::Pace::WithServer};

  // A fatal failure in SetUp keeps the test body from running, so each test may take the
  // connection for granted.
  void SetUp() override {
    game->Add<engine::Screen>(engine::ScreenOptions{});
    game->Add<engine::Touches>();
    MakeKeptServices();
    ASSERT_TRUE(GoOnline());
    ui.Seconds(1.1f);
    ASSERT_TRUE(Settle());
  }
  // Progress is given to the server before the scene loads. A test may call this again with a
  // higher count, which loads the map anew.
  void OpenMap(int passed) {
    server.PassStages(passed, 3);
    game->Load("NEW_SelectLevel");
    ui.Seconds(1.5f);
  }
  // The 0.7 s give whatever was opened time to come in. Tests use ui.Tap directly where the very
  // first picture matters.
  void Tap(const std::string& path) {
    ui.WaitFor(path);
    ui.Tap(path);
    ui.Seconds(0.7f);
  }
  // Waits for the back lock to lift before pressing back. A failed ASSERT leaves just this helper,
  // and the test itself goes on.
  void Dismiss() {
    ASSERT_TRUE(ui.Until([] { return !BackSystem::Instance()->isLock(); }));
    ui.Back();
    ui.Seconds(1);
  }
  // Comparing with an empty list makes a failure print the faults themselves. The screen must
  // exist, as the found object is dereferenced.
  void Look(const std::string& name, const std::string& screen) {
    ui.Picture("challenges_" + name);
    EXPECT_EQ(ScreenFaults::Of(*ui.Find(screen)), std::vector<std::string>{});
  }
};

// Nine passed stages put station 2 on the map as playable, while its row in the list still waits
// for stage 11. A tap on the row must therefore bring a toast and no dialog.
TEST_F(Challenges, AMarkerOpensOneLevelBeforeItsRowAndARowPlaysItsOwnStation) {
  OpenMap(8);
  EXPECT_FALSE(ui.Sees("Stations"));
  OpenMap(9);
  EXPECT_EQ(RefreshDCDatas().size(), 6u);
  EXPECT_EQ(RefreshDCDatas()[1].OnMap(), PlayDailyChallengeState::Canplay);
  EXPECT_TRUE(ui.Sees("Stations/Badge"));
  ui.Picture("challenges_map");
  Tap("Stations");
  Look("list", "dcListPopup");
  EXPECT_EQ(ui.TextOf("Row1/Info"), "Unlock at stage 11");
  Tap("Row1");
  ui.Picture("challenges_toast");
  const engine::Vec2 toast = engine::Objects().FindFirst<ToastObj>()->Get<engine::Frame>()->Size();
  EXPECT_LT(toast.x, 720);  // its long text wraps
  EXPECT_GT(toast.y, 100);
  EXPECT_FALSE(ui.Sees("DialogPlayDailyChallenger/Play"));

  server.Give("pL10", 3);
  server.Give("DC2", 1);
  // The two values were given singly and not through PassStages, so the highest level is refreshed
  // by hand before the row is tried again.
  LevelDataRuntime::RefreshMaxLevelAndStarTotal();
  Tap("Row1");
  Look("station", "DialogPlayDailyChallenger");
  // Row1 counts from 0 and LevelPlay from 1, so the second row plays station 2.
  EXPECT_EQ(GameManager::Instance()->LevelPlay, 2);
  EXPECT_EQ(ui.TextOf("DialogPlayDailyChallenger/Title"), "Gem Station");
  EXPECT_EQ(ui.TextOf("Banner/Remain"), "REMAINING TODAY 1/2");
  EXPECT_TRUE(ui.Sees("PlayVideo"));
}

TEST_F(Challenges, AStationsDialogShowsTheDronesOfTheShipInUse) {
  drones::PlayerDroneDataManager& owned = *drones::PlayerDroneDataManager::Instance();
  owned.UnlockDroneWithoutCondition(std::vector{3});
  ShipDataManager::UnlockShip(ShipIndex(1));
  ShipDataManager::SetShipLv(ShipIndex(1), 7);
  owned.SetEquipDroneLeft(ShipIndex(1), 3, true);
  OpenMap(9);
  // The favourite changes after the map has loaded, so the dialog has to look up the ship and its
  // drones when it opens.
  ShipDataManager::SetFavShip(ShipIndex(1));
  Tap("Page/Station");
  EXPECT_EQ(ui.TextOf("DialogPlayDailyChallenger/LeftSlot/Name"), "Ripsaw");
}

TEST_F(Challenges, MilestonesPayOnceAndTheirCoinsBuyOnceAPeriod) {
  const Refusals expected;
  // 367 seconds are 6 × 60 + 7, hence the best time of 06m : 07s below. They reach milestones 0
  // and 1 but not 2.
  ReportPlay(Survival1Hp, 367);
  OpenMap(9);
  Tap("Help");
  Tap("loseStreakPopUp/Challenges");
  ASSERT_TRUE(ui.WaitFor("Survival/Badge"));
  Look("tab", "DailyChallengeGroup");
  EXPECT_FALSE(ui.Sees("Protect/Badge"));
  Tap("Survival/Play");
  Look("play", "dcPlay");
  EXPECT_EQ(ui.TextOf("Top/Best"), "Daily best: 06m : 07s");
  Dismiss();

  const int gold = CurrencyDataSystem::Gold();
  Tap("Survival/Chest");
  for (const char* claim : {"Row0/Claim", "Row1/Claim"}) {
    ui.Picture("challenges_milestones");
    Tap(claim);
    Dismiss();
    EXPECT_FALSE(ui.Sees(claim));
  }
  EXPECT_FALSE(ui.Sees("Row2/Claim"));
  Dismiss();
  // These two go past the buttons straight to the server, which has to refuse them itself. The
  // fetched balance stays at the 20 + 30 coins of the two real claims.
  Report(protocol::ClaimDc{.rs = 0, .rp = {}});  // taken
  Report(protocol::ClaimDc{.rs = 2, .rp = {}});  // not reached
  ASSERT_TRUE(Settle() && Await(Fetch()));
  EXPECT_EQ(ChallengeCoin(), 50);

  // Tapped without the helper's pause, so that the price is read before anything could correct it.
  ui.Tap("ShopTab");
  EXPECT_EQ(ui.TextOf("Daily/Offer0/Buy"), "30") << "in its first picture";
  Tap("Daily/Offer0/Buy");
  Dismiss();
  Look("shop", "DailyChallengeGroup");
  EXPECT_EQ(ui.TextOf("Shop/Coins"), "20");
  EXPECT_FALSE(Await(BuyShop(Enumly::Daily, 1)));  // too dear
  // The offer brings 2,000 gold, as the lost order's test below shows; the other 1,000 came with
  // the two milestones.
  EXPECT_EQ(CurrencyDataSystem::Gold(), gold + 3000);
  ASSERT_TRUE(Await(Fetch()));
  EXPECT_TRUE(IsBought(Enumly::Daily, 0));
  EXPECT_FALSE(IsBought(Enumly::Daily, 1));

  // Kept from before the day changes, to be compared with the next day's. Coins outlast the day,
  // whereas milestones lock again and the daily offer can be bought anew.
  const auto buff = GetDailyBuff();
  const auto debuff = GetDailyDebuff();
  PassTime(engine::TimeSpan::Days(1));
  EXPECT_TRUE(ui.WaitFor("Daily/Offer0/Buy"));
  EXPECT_EQ(ChallengeCoin(), 20);
  EXPECT_EQ(GetRewardStatus(Survival1Hp, 0), MilestoneStatus::Locked);
  EXPECT_NE(GetDailyBuff(), buff);
  EXPECT_NE(GetDailyDebuff(), debuff);
}

TEST_F(Challenges, CoinsArePaidAtTheTapAndOnceThoughTheOrderIsLost) {
  const NetworkTrouble troubles;
  ReportPlay(Survival1Hp, 367);
  for (const int milestone : {0, 1}) ClaimReward(Survival1Hp, milestone);
  OpenMap(9);
  Tap("Help");
  Tap("loseStreakPopUp/Challenges");
  Tap("ShopTab");
  ASSERT_EQ(ui.TextOf("Shop/Coins"), "50");
  // The order is lost, yet the 30 coins must leave the balance at the tap: 50 - 30 = 20.
  server.Ignore("dcb");
  Tap("Daily/Offer0/Buy");
  EXPECT_EQ(ui.TextOf("Shop/Coins"), "20");
  ui.Seconds(2);
  server.Ignore("dcb", false);
  server.Ignore("dcg");
  // Read after the order was lost, so the 2,000 gold can come only from the order being sent again
  // without another tap. The balance must then still be 20, not 30 less.
  const int gold = CurrencyDataSystem::Gold();
  ASSERT_TRUE(ui.Until([&] { return CurrencyDataSystem::Gold() == gold + 2000; }, 20));
  EXPECT_EQ(ui.TextOf("Shop/Coins"), "20");
  EXPECT_TRUE(IsBought(Enumly::Daily, 0));
}

TEST_F(Challenges, AClaimThatWasLostIsReportedAgain) {
  // A claim goes out only once it is on the disk.
  const auto hasHeardClaims = [&](size_t count) {
    return TickUntil([&] { return server.Heard(protocol::ClaimDc::kCode).size() == count; });
  };
  ReportPlay(Survival1Hp, 367);
  ASSERT_TRUE(Settle() && Await(Fetch()));
  server.Ignore(protocol::ClaimDc::kCode);
  ClaimReward(Survival1Hp, 0);
  // An ignored message still counts as heard: the first is the lost claim, the second its
  // repetition after the reconnect.
  ASSERT_TRUE(hasHeardClaims(1));
  server.Ignore(protocol::ClaimDc::kCode, false);
  GoOffline();
  ASSERT_TRUE(GoOnline());
  // The second read shows that a claim once answered is neither sent a third time nor paid twice.
  for (int reads = 0; reads < 2; ++reads) {
    ASSERT_TRUE(Await(Fetch()) && hasHeardClaims(2) && Settle());
    EXPECT_EQ(GetRewardStatus(Survival1Hp, 0), MilestoneStatus::Taken);
    EXPECT_EQ(ChallengeCoin(), 20);
  }
  EXPECT_EQ(server.Heard(protocol::ClaimDc::kCode).size(), 2u);
}

TEST_F(Challenges, ALostClaimPaysItsCoinsAlsoOnTheNextDay) {
  ReportPlay(Survival1Hp, 367);
  ASSERT_TRUE(Settle() && Await(Fetch()));
  // Holds back the claims alone; other messages still arrive, so the run itself is known to the
  // server.
  server.Guide(
      [](const std::string& code) { return standin::Passage{.arrives = code != protocol::ClaimDc::kCode}; });
  ClaimReward(Survival1Hp, 0);
  ASSERT_TRUE(Settle());
  server.Guide({});
  GoOffline();
  PassTime(engine::TimeSpan::Days(1));
  game->Run(1);
  // Milestone 1 was reached but not claimed, so it is gone with its day. Milestone 0 was claimed
  // in time, and its 20 coins must still come after the reconnect.
  EXPECT_EQ(GetRewardStatus(Survival1Hp, 1), MilestoneStatus::Locked) << "it was yesterday's";
  ASSERT_TRUE(GoOnline() && Await(Fetch()));
  EXPECT_EQ(ChallengeCoin(), 20);
}

TEST_F(Challenges, AClaimInTheDaysLastMomentStillCountsForIt) {
  ReportPlay(Survival1Hp, 367);
  ASSERT_TRUE(Settle() && Await(Fetch()));
  ClaimReward(Survival1Hp, 0);
  // There is no Settle between claim and midnight, so the claim may still be under way when the
  // day changes.
  PassMidnight();
  game->Run(60 * 20);
  ASSERT_TRUE(Settle() && Await(Fetch()));
  EXPECT_EQ(ChallengeCoin(), 20);
}

TEST_F(Challenges, ThePriceFallsAtMidnightAlsoOnAPhoneWhoseClockIsAhead) {
  for (const bool wasTabOpen : {false, true}) {
    // Three plays bring the price to 20 gems, so a return to 10 energy can be told from no change
    // at all.
    for (int play = 0; play < 3; ++play) ReportPlay(Protect);
    ASSERT_TRUE(Settle());
    if (wasTabOpen) {
      OpenMap(9);
      Tap("TabBar/DailyChallenge");
      ASSERT_TRUE(ui.Until([] { return GetModePlayTime(Protect) == 3; }));
      Tap("Protect/Play");
    }
    // For 1.9 seconds around midnight the phone and the server disagree about the day. A read in
    // that gap must not bring yesterday's count back, which is why the price is checked again
    // after a long run.
    SetAhead(engine::TimeSpan::Seconds(1.9));
    PassMidnight();
    game->Run(1);
    // With the tab open nobody fetches for the game: it has to notice the new day by itself.
    if (!wasTabOpen) ASSERT_TRUE(Await(Fetch()));
    EXPECT_FALSE(HasRewardToClaim(Protect)) << "it was yesterday's";
    EXPECT_EQ(PriceToPlay(Protect), rewards::RewardBonus(RewardItem::Energy, 10)) << wasTabOpen;
    game->Run(60 * 20);
    EXPECT_EQ(PriceToPlay(Protect), rewards::RewardBonus(RewardItem::Energy, 10)) << wasTabOpen;
  }
  // The last round left the play dialog open since before midnight, so its label must have
  // followed the price too.
  EXPECT_EQ(ui.TextOf("dcPlay/Play/Price"), "10");
}

TEST_F(Challenges, ARunThatEndsAtMidnightIsTheNewDaysFirst) {
  for (const double behind : {0., 1.9}) {
    ASSERT_TRUE(Await(Fetch()));
    // Coins add up over both rounds, while the play count must start again at 1 in each.
    const int coins = ChallengeCoin();
    SetAhead(engine::TimeSpan::Seconds(behind));
    PassMidnight();
    // A single tick lies between midnight and the report, the narrowest case for counting the run
    // to the wrong day.
    game->Tick();
    ReportPlay(Survival1Hp, 367);
    game->Run(60 * 20);
    ASSERT_TRUE(Settle());
    EXPECT_EQ(GetModePlayTime(Survival1Hp), 1) << behind;
    ClaimReward(Survival1Hp, 0);
    ASSERT_TRUE(Settle() && Await(Fetch()));
    EXPECT_EQ(ChallengeCoin(), coins + 20) << behind;
  }
}

TEST_F(Challenges, ARunBeforeTheDaysFirstLoginCountsForThatDay) {
  ASSERT_TRUE(Await(Fetch()));
  GoOffline();
  PassTime(engine::TimeSpan::Days(1));
  game->Run(1);
  // Reported offline on a day the server has not yet opened for this player. If it were booked on
  // the day before, the claim below would pay nothing.
  ReportPlay(Survival1Hp, 367);
  ASSERT_TRUE(GoOnline() && Await(Fetch()) && Settle());
  ClaimReward(Survival1Hp, 0);
  ASSERT_TRUE(Settle() && Await(Fetch()));
  EXPECT_EQ(ChallengeCoin(), 20);
}

TEST_F(Challenges, WhatThePlayDialogOpensComesOverIt) {
  // Five plays raise this mode's price to 80 gems, more than the player owns, so its Play button
  // leads to the gem shop.
  for (int play = 0; play < 5; ++play) ReportPlay(Protect);
  ASSERT_TRUE(Settle());
  OpenMap(9);
  // One point short of the 10 that Survival costs, so Play has to offer energy first.
  CurrencyDataSystem::SetEnergy(9);
  const int gems = CurrencyDataSystem::Gem();
  ASSERT_LT(gems, 80);
  Tap("TabBar/DailyChallenge");
  const std::pair<std::vector<const char*>, std::string> ways[] = {
      {{"Survival/Play", "Fleet/Ship"}, "DialogSelectShip"},
      {{"Survival/Play", "dcPlay/Play"}, "buyEnergy"},
      {{"Survival/Play", "dcPlay/Play", "ByGem/Buy", "Yes"}, "dialogInapp"},
      {{"Protect/Play", "dcPlay/Play"}, "dialogInapp"}};
  for (const auto& [touches, dialog] : ways) {
    for (const char* touched : touches) Tap(touched);
    ui.Picture("challenges_over_" + dialog);
    EXPECT_TRUE(ui.Find(dialog));
    EXPECT_FALSE(ui.Sees("dcPlay/Play")) << dialog;
    Dismiss();
    // One step back must return to the play dialog, even from the third way, where two more
    // dialogs lay between.
    EXPECT_TRUE(ui.Sees("dcPlay/Play")) << dialog;
    Dismiss();
  }
  // Survival is still paid in energy and shows a cost at the ships. Protect is priced in gems by
  // now, so it must show none.
  for (const auto& [mode, takesEnergy] : {std::pair{"Survival", true}, {"Protect", false}}) {
    Tap(mode + std::string("/Play"));
    Tap("Fleet/Ship");
    EXPECT_EQ(ui.Sees("DialogSelectShip/Cost"), takesEnergy) << mode;
    Dismiss();
    Dismiss();
  }
  EXPECT_EQ(CurrencyDataSystem::Gem(), gems);
  EXPECT_EQ(CurrencyDataSystem::Energy(), 9);
  PassTime(engine::TimeSpan::Minutes(6));
  EXPECT_TRUE(campaign::HasEnergyFor(10)) << "a point has come back";
}

TEST_F(Challenges, AModeWithoutADialogReportsThatItCostsNoEnergy) {
  OpenMap(9);
  // A value left by an earlier play, which would be reported for this one if the mode did not
  // reset it.
  GameManager::LastEnergyConsume() = 5;  // the play before
  Tap("TabBar/DailyChallenge");
  ui.Tap("Rescue/Play");
  EXPECT_EQ(StageResult().energy, 0);
}

TEST_F(Challenges, AWeeksOfferReturnsOnSundayAndAMonthsOnTheFirst) {
  const auto today = [] { return TimeFromToGoogle::Instance()->Now(); };
  for (const Enumly period : {Enumly::Weekly, Enumly::Monthly}) {
    ASSERT_TRUE(Await(Fetch()));
    // Milestones pay once a day, so each round moves on a day, plays 900 seconds and claims all
    // four until the offer can be paid.
    while (ChallengeCoin() < Shop(period)[0].cost) {
      PassTime(engine::TimeSpan::Days(1));
      ASSERT_TRUE(Await(Fetch()));
      ReportPlay(Survival1Hp, 900);
      for (int index = 0; index < 4; ++index) ClaimReward(Survival1Hp, index);
      ASSERT_TRUE(Settle() && Await(Fetch()));
    }
    ASSERT_TRUE(Await(BuyShop(period, 0)));
    // No month has more than 31 days, so 32 steps are enough to reach the next first.
    for (int days = 0; days < 32 && IsBought(period, 0); ++days) {
      PassTime(engine::TimeSpan::Days(1));
      ASSERT_TRUE(Await(Fetch()));
    }
    EXPECT_FALSE(IsBought(period, 0));
    EXPECT_EQ(period == Enumly::Weekly ? today().DayOfWeek() : today().Day() - 1, 0);
  }
}

TEST_F(Challenges, ThePriceRisesWithTheModesOwnPlays) {
  using Price = std::optional<rewards::RewardBonus>;
  const auto gems = [](int amount) { return Price({RewardItem::Gem, amount}); };
  // The prices after one to six plays: none after the first, then doubling from 10 gems up to 80,
  // where it stays.
  for (const Price& price : {Price(), gems(10), gems(20), gems(40), gems(80), gems(80)}) {
    ReportPlay(Protect);
    ASSERT_TRUE(Settle() && Await(Fetch()));
    EXPECT_EQ(PriceToPlay(Protect), price);
  }
  EXPECT_EQ(ConvertHighScoreToIndex(Protect), 5);
  EXPECT_EQ(PriceToPlay(Survival1Hp), Price({RewardItem::Energy, 10}));
}

TEST_F(Challenges, TheTabOpensAtOnceIfTheServerRefusesItsReadAndCallsNobodyOffline) {
  const Refusals expected;
  OpenMap(9);
  const std::string code = protocol::GetDataDc::kCode;
  // The real answer is held back so that the refusal written by hand below is the one the tab
  // gets.
  server.Ignore(code);
  Tap("TabBar/DailyChallenge");
  server.SayToPlayer(R"({"c":")" + code + R"(","s":1})");
  EXPECT_TRUE(ui.Until([&] { return ui.Sees("Today/Reset"); }, 1));
  EXPECT_NE(ui.TextOf("Today/Reset"), "You are offline");
  EXPECT_FALSE(ToastSays("Please check your internet connection!"));
}

TEST_F(Challenges, TheTabIsReadAtOnceWhenABrokenLineIsBack) {
  OpenMap(9);
  server.Ignore(protocol::GetDataDc::kCode);
  Tap("TabBar/DailyChallenge");
  GoOffline();
  server.Ignore(protocol::GetDataDc::kCode, false);
  ASSERT_TRUE(GoOnline());
  // Half a second is all the tab gets to read again after the reconnect. Had it waited for the
  // lost read to time out, Play would not open yet.
  ui.Seconds(0.5f);
  Tap("Survival/Play");
  EXPECT_TRUE(ui.Sees("dcPlay/Play"));
}

TEST_F(Challenges, OfflineTheTabAndTheStationsSayItAndCanBeLeft) {
  OpenMap(9);
  GoOffline();
  Tap("Page/Station");
  EXPECT_TRUE(ToastSays("Please check your internet connection!"));
  Tap("TabBar/DailyChallenge");
  EXPECT_EQ(ui.TextOf("Today/Reset"), "You are offline");
  Tap("Survival/Play");
  EXPECT_FALSE(ui.Sees("dcPlay/Play"));
  Tap("TabBar/Campaign");
  EXPECT_TRUE(ui.Sees("Level1"));
}

}  // namespace
}  // namespace game
