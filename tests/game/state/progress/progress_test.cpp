#include "game/app/progress.h"

#include "game/data/account/data_manager.h"
#include "game/data/deeds.h"
#include "game/state/progress/campaign/preparation.h"
#include "game/state/progress/campaign/star_chests.h"
#include "game/state/progress/challenges/daily_challenge_manager.h"
#include "game/state/progress/clear_enemy_data_runtime.h"
#include "game/state/progress/level_data_runtime.h"
#include "game/state/progress/player_level.h"
#include "tests/game/expected_errors.h"
#include "tests/game/online.h"

using namespace game;
using namespace game::progress;
using namespace game::progress::LevelDataRuntime;
using namespace game::progress::ClearEnemyDataRuntime;
using namespace game::progress::PlayerLevelAndExpManager;
using enum TrialModePlay;

namespace {

struct Progress : OnlineTest, engine::Referable {};

TEST_F(Progress, TheWalkFillsGapsAndEndsAtAZero) {
  EXPECT_EQ(FindMaxLevelAndStarTotal(), (Standing{1, 1, 1, 0}));
  DataManager::SetData("pL1", 3);
  DataManager::SetData("pL3", 1);
  // Level 2 has no value, yet the walk goes on to level 3 and names 4 as the next; the stars are 3
  // + 1 = 4.
  EXPECT_EQ(FindMaxLevelAndStarTotal(), (Standing{4, 2, 2, 4}));
  // The refresh stores one star for the gap at level 2, so the total becomes 3 + 1 + 1 = 5.
  RefreshMaxLevelAndStarTotal();
  EXPECT_EQ(FindMaxLevelAndStarTotal(), (Standing{4, 2, 2, 5}));
  EXPECT_EQ(CampaignProgress::Get().passed, 3);
  // A half star counts as zero and ends the walk at level 2, so the star of level 3 is no longer
  // reached and 3 remain.
  DataManager::SetData("pL2", 0.5);
  EXPECT_EQ(FindMaxLevelAndStarTotal(), (Standing{2, 2, 2, 3}));
}

TEST_F(Progress, AWinCountsOnceAndReachesTheServerLater) {
  std::string heard;
  eventPassLevelFirstTime().Add(this, [&](int level) { heard += "first" + std::to_string(level) + " "; });
  OnPassNormalLevelEvent().Add(this, [&](int level) { heard += "normal" + std::to_string(level) + " "; });
  SetPassLevelData(1, HARD);
  EXPECT_EQ(GetPassedLevel(1), 1) << "a first result is one star";
  // CRAZY raises level 1 to three stars, and the HARD win after it must not lower them again.
  SetPassLevelData(1, CRAZY);
  SetPassLevelData(1, HARD);
  // A stored zero differs from no value: the win on level 2 then raises the normal event instead
  // of the first-time one, and LastPastData stays at level 1.
  DataManager::SetData("pL2", 0);
  SetPassLevelData(2, NORMAL);
  SetPassLevelData(2, NORMAL);
  EXPECT_EQ(heard, "first1 normal2 ");
  EXPECT_EQ(LastPastData().level, 1);

  // The wins were made offline, so they have to outlast the restart on the device before the login
  // can send them.
  Restart();
  ASSERT_TRUE(GoOnline() && Settle());
  EXPECT_EQ(server.Number("pL1"), 3);
  EXPECT_EQ(StarTotal(), 4);
  EXPECT_EQ(CampaignProgress::Get().passed, 2);

  for (const int level : {19, 20}) {
    SetPassLevelData(level, NORMAL);
    EXPECT_EQ(HasReachedNewWorld(), level == 20);
  }
}

TEST_F(Progress, WhatTheChallengeShopSoldComesOnceWhateverAnotherPhoneDid) {
  using namespace DailyChallengeManager;
  const TestFolder other("other-phone");
  // Continues the same account on the given phone. The clock is copied before the reset because it
  // belongs to the game that is destroyed there, and the new game must not fall back in time.
  const auto take = [this](const TestFolder& phone) {
    const engine::Clock::Manual clock = *game->clock.manual;
    game.reset();
    game.emplace(engine::GameOptions{.data = phone.path, .manualClock = clock});
    server.Join();
    return GoOnline() && Settle() && Await(Fetch());
  };
  const Refusals expected;  // of what another phone has bought already
  // The coins are what the other phone's play adds or takes by itself. The price of entry 0 is
  // left out, since the last check of each round works it out.
  struct Case {
    const char* name;
    int coins;
    std::function<void()> play;
  };
  const Case cases[] = {{"nothing", 0, [] {}},
                        {"wins the price", 30, [] { ClaimReward(DailyChallengeMode::Survival1Hp, 1); }},
                        {"buys something else", -40, [] { Await(BuyShop(Enumly::Daily, 1)); }},
                        {"buys the same", 0, [] {
                           // If the first phone's purchase has arrived, this phone already knows
                           // of it and has nothing to buy.
                           if (!IsBought(Enumly::Daily, 0)) Await(BuyShop(Enumly::Daily, 0));
                         }}};
  ASSERT_TRUE(GoOnline());
  for (const auto& [arrives, days] : {std::pair{false, 0}, {true, 0}, {false, 1}, {true, 1}}) {
    for (const auto& [name, coins, play] : cases) {
      SCOPED_TRACE(testing::Message() << "arrives: " << arrives << ", known after days: " << days
                                      << ", the other phone " << name);
      // A new day makes the milestones claimable and entry 0 buyable again, so the rounds do not
      // disturb each other.
      PassTime(engine::TimeSpan::Days(1));
      ReportPlay(DailyChallengeMode::Survival1Hp, 900);
      // Milestone 1 is left for the other phone, which claims it in one of the cases for 30 coins.
      for (const int milestone : {0, 2, 3}) ClaimReward(DailyChallengeMode::Survival1Hp, milestone);
      ASSERT_TRUE(Settle() && Await(Fetch()));
      // Pending writes must be on disk before the folder is copied, or the other phone would start
      // from an older state.
      game->files.Finish();
      std::filesystem::remove_all(other.path);
      std::filesystem::copy(device.path, other.path, std::filesystem::copy_options::recursive);
      const double gold = server.Number("gold");
      const int held = ChallengeCoin();

      // The answer to the purchase is lost in each round; whether the request itself arrives
      // depends on the case.
      server.Guide([arrives = arrives](const std::string& code) {
        return standin::Passage{.arrives = arrives || code != "dcb", .isAnswered = code != "dcb"};
      });
      BuyShop(Enumly::Daily, 0);
      game->Run(2 * 60);  // it is on its way
      EXPECT_TRUE(IsBought(Enumly::Daily, 0)) << "its button would do nothing";
      const int left = ChallengeCoin();
      BuyShop(Enumly::Daily, 0);
      EXPECT_EQ(ChallengeCoin(), left) << "touched again";
      server.Guide({});
      ASSERT_TRUE(take(other));
      play();
      ASSERT_TRUE(Settle());
      PassTime(engine::TimeSpan::Days(days));
      ASSERT_TRUE(take(device) && Settle() && Await(Fetch()));
      // Entry 0 gives 2000 gold for 30 coins, so both sides count its sales. If the other phone
      // won 30 coins and one purchase went through, the coins are back at the held number: (held +
      // 30 - held) / 30 = 1, and the gold must have grown by 2000 exactly once.
      EXPECT_EQ((server.Number("gold") - gold) / 2000, (held + coins - ChallengeCoin()) / 30.0);
    }
  }
}

TEST_F(Progress, WhatTheChallengeShopSoldBeforeMidnightIsForSaleAgainAfterIt) {
  using namespace DailyChallengeManager;
  ASSERT_TRUE(GoOnline());
  PassMidnight();
  // Goes back to five seconds before midnight, so that a purchase which takes five seconds is
  // answered on the next day.
  PassTime(engine::TimeSpan::Seconds(-5));
  ReportPlay(DailyChallengeMode::Survival1Hp, 900);
  for (const int milestone : {0, 2, 3}) ClaimReward(DailyChallengeMode::Survival1Hp, milestone);
  ASSERT_TRUE(Settle() && Await(Fetch()));
  server.Guide(
      [](const std::string& code) { return standin::Passage{.seconds = code == "dcb" ? 5.f : 0.f}; });
  const auto buy = []() -> engine::Routine { co_await BuyShop(Enumly::Daily, 0); };
  // The game keeps the routine instead of the test awaiting it, so the purchase is still under way
  // as midnight passes.
  game->Keep(buy());
  game->Run(5 * 60);
  ASSERT_TRUE(Await(Fetch()) && Settle());
  EXPECT_FALSE(IsBought(Enumly::Daily, 0));
}

TEST_F(Progress, ChallengesThatCouldNotBeReadAreReadLater) {
  using namespace DailyChallengeManager;
  // Waits without calling Fetch again: the game has to repeat the failed reading by itself.
  const auto isReadLater = [] { return TickUntil([] { return ReadyToGetData(); }); };
  Fetch();
  EXPECT_FALSE(ReadyToGetData()) << "offline";
  ASSERT_TRUE(GoOnline());
  EXPECT_TRUE(isReadLater());
  server.Guide([](const std::string& code) { return standin::Passage{.arrives = code != "dcg"}; });
  Fetch();
  game->Run(60 * 12);
  EXPECT_FALSE(ReadyToGetData()) << "lost";
  server.Guide({});
  EXPECT_TRUE(isReadLater());
}

TEST_F(Progress, AStarChestPaysOnceThoughItIsClaimedOnTwoDevices) {
  // The claim is made offline, with and without another device claiming too, or online, where the
  // request is lost or only its answer is.
  const struct {
    bool isOffline, arrives, isClaimedElsewhere;
  } cases[] = {{true, true, false}, {true, true, true}, {false, false, true}, {false, true, false}};
  // Each case takes the chest of another slide, because a claimed chest stays claimed.
  for (int slide = 0; const auto& [isOffline, arrives, isClaimedElsewhere] : cases) {
    SCOPED_TRACE(slide);
    const StarChests chests{MapPage::AtSlide(slide)};
    const int prize = chests.GetReward().front().amount;
    ASSERT_TRUE(GoOnline() && Settle());
    const double gold = server.Number("gold");
    server.Guide([=](const std::string& code) {
      return standin::Passage{.arrives = arrives || code != "u", .isAnswered = code != "u"};
    });
    if (isOffline) GoOffline();
    EXPECT_EQ(chests.Claim().front().amount, prize);
    EXPECT_TRUE(chests.GetChestClaim(0));
    EXPECT_EQ(DataManager::GetDataInt("gold"), gold + prize);
    game->Run(2 * 60);  // it is on its way
    server.Guide({});
    Restart();
    if (isClaimedElsewhere) {
      // Writes the other device's claim straight into the account: the prize and the mark of chest
      // 0, which is CSSC10 for slide 1.
      server.AsPlayer([&](standin::Context& c) {
        c.account.numbers["gold"] += prize;
        c.account.numbers["CSSC" + std::to_string(slide) + "0"] = 1;
      });
    }
    ASSERT_TRUE(GoOnline() && Settle());
    EXPECT_TRUE(chests.GetChestClaim(0));
    // The prize is there once, not twice, although in two of the cases both devices have claimed
    // it.
    EXPECT_EQ(server.Number("gold"), gold + prize);
    EXPECT_EQ(DataManager::GetDataInt("gold"), gold + prize);
    ++slide;
  }
}

TEST_F(Progress, ABoostersVideoIsUsedUpAlsoIfAnOlderVersionHasNotedIt) {
  UseBoosterVideo(BoosterType::Power);
  // After 400 days the day of the year differs as well, by 34 or 35, so neither the date nor its
  // day number can match by chance.
  PassTime(engine::TimeSpan::Days(400));
  EXPECT_FALSE(IsBoosterVideoUsed(BoosterType::Power));
  // A bare day of the year under this key must count as a note made today.
  DataManager::SendSetDataAsync("Powerbuywatch", TimeFromToGoogle::Instance()->Today().DayOfYear());
  EXPECT_TRUE(IsBoosterVideoUsed(BoosterType::Power));
}

TEST_F(Progress, ClearSharesOnlyGrowAndABadBlockCostsNoOther) {
  // This block is cut off in the middle and cannot be parsed.
  DataManager::SetData("CED0", "{\"DataDict\":[");
  // The share of 120 is cut to 100, and the 90 that follows does not lower it. Level 80 goes into
  // a block other than CED1.
  SetProcess(15, HARD, 120);
  SetProcess(15, HARD, 90);
  SetProcess(80, NORMAL, 100);
  EXPECT_EQ(DataManager::GetDataString("CED1"), R"({"DataDict":{"1015":100}})");
  Restart();
  DataManager::SetData("pL80", 1);
  const engine::LogCapture log;
  EXPECT_EQ(GetCountTotalClearAll(NORMAL), 1);
  EXPECT_EQ(GetProcess(15, HARD), 100);
  // The broken block is warned of once, and the shares in the others are still read.
  EXPECT_EQ(log.Count(engine::LogLevel::Warning), 1);
}

TEST_F(Progress, TheAccountGainsOneLevelAtATime) {
  int total = 0;
  // The last level is left out of the sum, since no further level follows it.
  for (int level = 1; level < PlayerLv::kLastLevel; ++level) total += PlayerLv::PlayerExpTotalEachLv(level);
  EXPECT_EQ(total, 324'120);

  // Level 1 takes 30 points and level 2 takes 40. A gain of 100 at level 2 therefore leaves 60 at
  // level 3, which is more than the 50 needed there, but the next level comes only with the next
  // call, even one that gains nothing: 60 - 50 = 10 at level 4.
  const struct {
    int gain, level, exp;
  } steps[] = {{29, 1, 29}, {1, 2, 0}, {100, 3, 60}, {0, 4, 10}, {0, 4, 10}};
  for (const auto& step : steps) {
    // Asked before the gain is added, it has to foretell whether the level will rise.
    EXPECT_EQ(CheckOverheadLevel(step.gain), step.level > GetCurrentLevel());
    IncreaseExp(step.gain);
    SaveLevelAndExpData();
    EXPECT_EQ(std::pair(GetCurrentLevel(), GetCurrentExp()), std::pair(step.level, step.exp));
  }
  GameManager::Instance()->modePlay = GamePlayMode::Tutorial;
  IncreaseExp(1000);
  EXPECT_EQ(GetCurrentLevel(), 4);

  GameManager::Instance()->modePlay = GamePlayMode::Campaign;
  DataManager::SetData("Level", 150);
  // Level 150 does not rise any more, and the points stop at 5450 however many are gained.
  IncreaseExp(100'000);
  SaveLevelAndExpData();
  EXPECT_EQ(std::pair(GetCurrentLevel(), GetCurrentExp()), std::pair(150, 5450));
}

}  // namespace
