// Achievements, the battle pass and mail against the stand-in.
#include "engine/file/files.h"
#include "engine/object/template.h"
#include "game/core/time/network_clock.h"
#include "game/data/account/account_helpers.h"
#include "game/data/currency/currency_data.h"
#include "game/net/session/ask_until_told.h"
#include "game/state/chapter/chapter_currency.h"
#include "game/state/chapter/talents/talent_manager.h"
#include "game/state/chapter/talents/talents_of_account.h"
#include "game/state/liveops/achievements/achievement_manager.h"
#include "game/state/liveops/battle_pass/battle_pass_manager.h"
#include "game/state/liveops/battle_pass/new_battle_pass_manager.h"
#include "game/state/liveops/mail/mail_manager.h"
#include "game/state/progress/clear_enemy_data_runtime.h"
#include "game/state/progress/stages/stage_deeds.h"
#include "game/state/progress/stages/stage_result.h"
#include "game/state/rewards/claim.h"
#include "game/state/shop/store/in_app_manager.h"
#include "protocol/messages/home.h"
#include "standin/server/messages/liveops/mail.h"
#include "tests/engine/file/full_disk.h"
#include "tests/game/expected_errors.h"
#include "tests/game/online.h"

namespace game::liveops {
namespace {

namespace achieved = AchievementManager;
namespace pass = BattlePassManager;
using CurrencyDataSystem::Gem;

// Drives achievements, the battle pass and mail through late, lost and unanswered messages, and
// compares what the phone shows with what the server keeps. Deeds are raised as events and move
// the achievements; points, levels and the premium pass go through the pass manager, and what is
// left of a season comes by mail. Ignore makes the server miss a message, while Guide can let it
// act and withhold the answer, and the two need different recoveries. BeginAgain restarts the game
// and logs in, so that what it finds afterwards was really kept. UntilHeard stops between the
// arrival of a message and its answer.
struct Passes : OnlineTest {
  void SetUp() override { Begin(); }
  void Begin() {
    Clone(*engine::TemplateRef("app/features/passes"));
    shop::Purchases::Instance();
    ASSERT_TRUE(GoOnline());
    ASSERT_TRUE(Settle());
  }
  // Settles before the restart, so that it tests what was kept and not what was still under way.
  // Tests that want to lose something call Restart or Kill themselves.
  void BeginAgain() {
    ASSERT_TRUE(Settle());
    Restart();
    Begin();
  }
  static void Win(GamePlayMode mode, int level) {
    progress::StageResult result{.mode = mode, .level = level, .won = true};
    // The bonus belongs to the result and so has to be added before the result is saved.
    progress::AddEndBonus(result);
    progress::Save(result);
  }
  // Leaves out achievements that stand at 0, so an empty map means that no deed has counted.
  static std::map<int, int> Progress() {
    std::map<int, int> all;
    for (int index = 0; index < achieved::kTotalAchievement; ++index) {
      if (const int value = achieved::GetAchievementPassValue(index)) all[index] = value;
    }
    return all;
  }
  void BuyPremium() {
    // Takes away the desktop store's delay. The cast relies on the tests running with that store.
    static_cast<engine::DesktopStore&>(engine::Store::Get()).seconds = 0;
    ASSERT_TRUE(TickUntil(&shop::Purchases::IsInitialized));
    shop::InAppManager::PurchaseProduct(shop::ShopID::battlepass);
    // Waits for the phone to show the pass as paid, not for the server to know it. That is why it
    // also works while the save is being ignored.
    ASSERT_TRUE(TickUntil([] { return pass::Now().isPaid; }));
  }
  // Slows down the reads of the pass alone; other messages pass at once, so a purchase or a gain
  // can overtake a read.
  void AnswerReadsAfter(float seconds) {
    server.Guide([seconds](const std::string& code) {
      return standin::Passage{.seconds = code == protocol::GetBattlePass::kCode ? seconds : 0};
    });
  }
  // Goes on as soon as the message that follows from the deed has reached the server.
  template <class Message>
  void UntilHeard(const std::function<void()>& deed) {
    // Counted before the deed, because an earlier message of the same kind would end the wait at
    // once.
    const size_t earlier = server.Heard(Message::kCode).size();
    deed();
    ASSERT_TRUE(TickUntil([&] { return server.Heard(Message::kCode).size() > earlier; }));
  }
};

TEST_F(Passes, DeedsMoveTheirAchievementsAndAStageSavesThem) {
  GameManager& battle = *GameManager::Instance();
  // A kill in the tutorial must not count. The mode is set on the shared GameManager, so it holds
  // for the deeds that follow until it is changed.
  battle.modePlay = GamePlayMode::Tutorial;
  deeds::Raise(deeds::EnemyKilled{});
  EXPECT_TRUE(Progress().empty());

  battle.modePlay = GamePlayMode::BossMode;
  battle.trialModePlay = TrialModePlay::HARD;
  for (const int level : {10, 5, 5}) {  // only the milestone's boss counts for boss mode, and once
    battle.LevelPlay = level;
    deeds::Raise(deeds::EnemyKilled{.isBoss = true});
  }
  deeds::Raise(deeds::EnemyKilled{.isCaptain = true});
  deeds::Raise(deeds::CampaignWaveEntered{});
  deeds::Raise(deeds::BoosterUsed{});
  deeds::Raise(deeds::ShipUpgraded{});
  deeds::Raise(deeds::WheelSpun{});
  deeds::Raise(deeds::ItemUpgraded{});
  deeds::Raise(deeds::ChestOpened{.count = 10});
  for (const int stars : {2, 3}) deeds::Raise(deeds::CampaignStarWon{.stars = stars});
  for (const int rarity : {0, 1, 2, 2, 3, 4, 5, 6}) deeds::Raise(deeds::ItemGained{.rarity = rarity});
  progress::ClearEnemyDataRuntime::SetProcess(1, TrialModePlay::NORMAL, 100);
  Win(GamePlayMode::Campaign, 1);
  for (const GamePlayMode mode : {GamePlayMode::TryNow, GamePlayMode::Heroic}) Win(mode, 30);
  for (const int level : {1, 2, 3}) deeds::Raise(deeds::TalentUnlocked{level});

  // Some values show the rules: index 6 has 4 kills, from three bosses and a captain, index 17 has
  // 10 from a single deed with a count of 10, and index 15 has 1 although three talent levels were
  // raised.
  const std::map<int, int> expected{{0, 1},  {2, 1},  {4, 1},  {5, 1},  {6, 4},  {7, 1},  {8, 3},   {9, 1},
                                    {10, 1}, {11, 1}, {12, 1}, {13, 1}, {15, 1}, {16, 2}, {17, 10}, {18, 1},
                                    {19, 2}, {20, 1}, {21, 1}, {22, 1}, {23, 1}, {24, 1}};
  EXPECT_EQ(Progress(), expected);
  BeginAgain();
  EXPECT_EQ(Progress(), expected);
  // Both have the value 1, but it reaches the first milestone of achievement 2 and not that of
  // achievement 0.
  EXPECT_TRUE(achieved::IsClaimable(2));
  EXPECT_FALSE(achieved::IsClaimable(0));

  GoOffline();
  deeds::Raise(deeds::EnemyKilled{});
  EXPECT_EQ(Progress(), expected);
}

TEST_F(Passes, ADeedThatAFullPhoneCanNotSaveDoesNotCount) {
  const size_t single = server.Heard("~").size(), lists = server.Heard("!").size();
  const engine::LogCapture log;
  // With no room to save the change, neither kind of push may go out: the server would otherwise
  // count something that the phone has no record of.
  const FullDisk full;
  DataManager::SendChangeDataAsync("powerB", -1);
  deeds::Raise(deeds::BoosterUsed{});
  deeds::Raise(deeds::StageEnded{});
  // Gives a push that should not be sent the time to show itself.
  game->Run(60);
  EXPECT_EQ(server.Heard("~").size(), single);
  EXPECT_EQ(server.Heard("!").size(), lists);
}

TEST_F(Passes, ADeedIsSavedTogetherWithItsPriceAndItsGoods) {
  server.Give("SpinTicket", 1);
  server.Give("gold", 0);
  ASSERT_TRUE(Settle());
  DataManager::SendChangeDataAsync("SpinTicket", -1);
  deeds::Raise(deeds::WheelSpun{});
  DataManager::SendChangeDataAsync("gold", 100);
  Kill();
  // The kill may come before or after the save, so both ends are right: 100 gold and no ticket, or
  // no gold and the ticket still there. A mixture would mean that they were saved apart.
  EXPECT_EQ(DataManager::GetDataInt("SpinTicket"), CurrencyDataSystem::Gold() == 100 ? 0 : 1);
}

TEST_F(Passes, ADeedCountsAlsoIfTheLineBreaksBeforeItIsTold) {
  constexpr int kSpins = 11;
  deeds::Raise(deeds::WheelSpun{});
  // There is no Settle after the deed, so it may still be waiting when the connection goes.
  GoOffline();
  ASSERT_TRUE(GoOnline() && Settle());
  EXPECT_EQ(achieved::GetAchievementPassValue(kSpins), 1);
  // Asks the server as well, since the phone alone could show a deed that was not reported.
  EXPECT_EQ(Await(Ask(protocol::ReadAchievement{}))->arr.at(kSpins).c, 1);
}

struct PassesOfANewPlayer : Passes {
  // Leaves out the login of Passes, so that the test can slow down the first read of the
  // achievements before it.
  void SetUp() override { Clone(*engine::TemplateRef("app/features/passes")); }
};

TEST_F(PassesOfANewPlayer, ADeedBeforeTheAchievementsAreReadCountsOnce) {
  server.Guide([](const std::string& code) {
    return standin::Passage{.seconds = code == protocol::ReadAchievement::kCode ? 0.5f : 0};
  });
  // Tries the login again on each tick until it holds; the comma throws away the result of the
  // attempt and returns the state.
  ASSERT_TRUE(TickUntil([] { return Login::Get().Again(), Login::Get().IsOnline(); }));
  ASSERT_FALSE(achieved::ReadyToGetData());
  deeds::Raise(deeds::ChestOpened{.count = 5});
  achieved::ClaimAchievement(17);  // too early: the list may know of its claim
  ASSERT_TRUE(TickUntil(&achieved::ReadyToGetData) && Settle());
  // The 5 chests were opened before the list arrived. They must be added to it, neither
  // overwritten by it nor counted twice.
  EXPECT_EQ(Progress(), (std::map{std::pair(17, 5)}));
  EXPECT_EQ(Gem(), 0);
  achieved::ClaimAchievement(17);
  ASSERT_TRUE(Settle());
  // The early claim paid nothing, and the same claim pays its 10 gems once the list is there.
  EXPECT_EQ(Gem(), 10);
}

TEST_F(Passes, ATalentCountsAlsoIfOnlyTheNextLoginHearsOfIt) {
  constexpr int kTalents = 15;
  chapter::ChapterCurrency::Change(chapter::CurrencyType::Gold, 1000);
  // The server takes the talent but its answer is withheld, so the phone can't count it yet.
  server.Guide([](const std::string& code) { return standin::Passage{.isAnswered = code != "d7"}; });
  UntilHeard<protocol::RequestPushSaveTalent>(
      [] { chapter::TalentManager::Instance()->CreateRequestUnlockTalent(chapter::TalentType::PowerUp, 0); });
  GoOffline();
  // Answers are let through again after the connection has gone, so it is the next login that
  // brings the news.
  server.Guide({});
  ASSERT_TRUE(GoOnline() && Settle());
  EXPECT_EQ(achieved::GetAchievementPassValue(kTalents), 1);
}

TEST_F(Passes, KillsOfAChapterRunCountAlsoIfTheGameIsClosedAfterIt) {
  deeds::Raise(deeds::EnemyKilled{});
  // The run ends without a saved stage result, so the end itself has to keep the kill.
  deeds::Raise(deeds::StageEnded{.mode = static_cast<int>(GamePlayMode::Chapter)});
  BeginAgain();
  EXPECT_EQ(Progress(), (std::map{std::pair(6, 1)}));
}

TEST_F(Passes, EachMilestoneIsPaidOnceWhateverHappensDuringItsClaim) {
  constexpr int kChests = 17;
  achieved::ChangeAchievementPassValue(kChests, 5000, true);
  // The value is cut off at 1000, which is enough for all six milestones.
  EXPECT_EQ(achieved::GetAchievementPassValue(kChests), 1000);
  const int before = Gem();
  // Total gems after each claim, so the milestones pay 10, 10, 10, 20, 20 and 30.
  for (const int total : {10, 20, 30, 50, 70, 100}) {
    ASSERT_TRUE(achieved::GetNoti());
    achieved::ClaimAchievement(kChests);
    deeds::Raise(deeds::ChestOpened{});
    deeds::Raise(deeds::WheelSpun{});
    deeds::Raise(deeds::StageSaved{});
    // The second claim is made while the first may still be open, with other deeds in between. It
    // must not pay the milestone twice or jump to the next one.
    achieved::ClaimAchievement(kChests);
    ASSERT_TRUE(Settle());
    EXPECT_EQ(Gem() - before, total);
  }
  deeds::Raise(deeds::ChestOpened{});
  EXPECT_TRUE(achieved::IsMaxAchievement(kChests));
  EXPECT_FALSE(achieved::IsClaimable(kChests));
}

TEST_F(Passes, AListFromBeforeAClaimDoesNotOfferItAgain) {
  constexpr int kChests = 17;
  achieved::ChangeAchievementPassValue(kChests, 5, true);
  ASSERT_TRUE(Settle());
  const auto before = Await(Ask(protocol::ReadAchievement{}));
  achieved::ClaimAchievement(kChests);
  ASSERT_TRUE(Settle());
  // Loads a list in which the milestone is still unclaimed, as if a slow answer had arrived after
  // the claim.
  achieved::LoadAll(*before);
  EXPECT_FALSE(achieved::IsClaimable(kChests));
}

TEST_F(Passes, TheServerHearsOfADeedThatWasDoneDuringAClaim) {
  constexpr int kChests = 17;
  achieved::ChangeAchievementPassValue(kChests, 5, true);
  ASSERT_TRUE(Settle());
  achieved::ClaimAchievement(kChests);
  deeds::Raise(deeds::ChestOpened{});
  ASSERT_TRUE(Settle() && Settle());
  Kill();
  Begin();
  // The 5 from before and the chest opened while the claim was under way. The process was killed,
  // so the number comes from what was kept.
  EXPECT_EQ(achieved::GetAchievementPassValue(kChests), 6);
}

TEST_F(Passes, AnAchievementsClaimWhoseAnswerIsLostIsPaidOnce) {
  constexpr int kChests = 17;
  achieved::ChangeAchievementPassValue(kChests, 5000, true);
  ASSERT_TRUE(Settle());
  const int before = Gem();
  for (const int milestone : {1, 2}) {
    const bool isAnsweredLater = milestone == 1;  // else the server only says that it was done
    server.KeepReplies(isAnsweredLater);
    const size_t pushes = server.Heard("~").size();
    // An hour's delay keeps the answer away for the rest of the step. The claim has reached the
    // server, but the phone must not pay before it knows the outcome.
    server.Behave({.seconds = 3600});
    achieved::ClaimAchievement(kChests);
    ASSERT_TRUE(TickUntil([&] { return server.Heard("~").size() > pushes; }));
    EXPECT_EQ(Gem(), before + 10 * (milestone - 1));
    server.Behave({});
    // The value of 1000 covers the next milestone too, so the achievement becomes claimable again
    // as soon as this claim is settled.
    ASSERT_TRUE(TickUntil([] { return achieved::IsClaimable(kChests); }));
    ASSERT_TRUE(Settle());
    EXPECT_EQ(achieved::GetAchievementDoneState(kChests), milestone);
    // Ten gems for each of the first two milestones, whether the old answer is repeated or the
    // server just says that it was done.
    EXPECT_EQ(Gem(), before + 10 * milestone);
  }
}

TEST_F(Passes, TheServerHearsOfADeedThoughTheAnswerToTheClaimBeforeItIsLost) {
  constexpr int kChests = 17;
  achieved::ChangeAchievementPassValue(kChests, 5, true);
  ASSERT_TRUE(Settle());
  const size_t pushes = server.Heard("~").size();
  server.KeepReplies(false);
  server.Behave({.seconds = 3600});
  achieved::ClaimAchievement(kChests);
  ASSERT_TRUE(TickUntil([&] { return server.Heard("~").size() > pushes; }));
  deeds::Raise(deeds::ChestOpened{});
  server.Behave({});
  ASSERT_TRUE(Settle());
  // The chest was opened while the claim had no answer. It must neither be dropped nor be taken
  // for a part of that claim.
  EXPECT_EQ(Await(Ask(protocol::ReadAchievement{}))->arr.at(kChests).c, 6);
}

TEST_F(Passes, AClaimedListOfItemsIsCountedInOnePush) {
  const size_t single = server.Heard("~").size(), lists = server.Heard("!").size();
  ASSERT_TRUE(rewards::Claim({{RewardItem::MythItemRandom, 2}, {RewardItem::RareItemRandom, 1}},
                             ConsumeGemPos::NONE));
  ASSERT_TRUE(Settle());
  EXPECT_EQ(server.Heard("~").size(), single);
  // Three items from one claim make one list and no single pushes. The two mythical items count
  // for achievement 20; the rare one moves none.
  EXPECT_EQ(server.Heard("!").size(), lists + 1);
  BeginAgain();
  EXPECT_EQ(Progress(), (std::map<int, int>{{20, 2}}));
}

TEST_F(Passes, PointsMakeOneLevelAtATimeAndASeasonTakesAllAway) {
  const Refusals expected;
  const int room = VelmUtil::GetMaxEneryCollec();
  pass::IncreaseBpPoint(6500, false);
  // A level costs 3000 points here, and one gain makes at most one level: of 6500 points 3500
  // stay, though they would pay for another.
  EXPECT_EQ(std::pair(pass::Now().level, pass::Now().point), std::pair(2, 3500));
  pass::IncreaseBpPoint(1, false);
  Win(GamePlayMode::Campaign, 1);
  EXPECT_FALSE(pass::CanClaim(2, pass::Track::Paid));
  BuyPremium();
  for (const int level : {1, 2, 3, 4}) pass::ClaimFreeReward(level), pass::ClaimPaidReward(level);

  BeginAgain();
  // The single point sets off the next level: 3500 + 1 - 3000 = 501.
  EXPECT_EQ(std::pair(pass::Now().level, pass::Now().point), std::pair(3, 501));
  // Level 4 is not reached, so its claims are missing, and level 1 has nothing to claim on the
  // paid track.
  EXPECT_EQ(pass::Now().freeLvClaimed, (std::vector{1, 2, 3}));
  EXPECT_EQ(pass::Now().paidLvClaimed, (std::vector{2, 3}));
  EXPECT_FALSE(pass::AreRewardsWaiting());
  EXPECT_EQ(VelmUtil::GetMaxEneryCollec(), room + 100);

  PassTime(engine::TimeSpan::Days(31));
  ASSERT_TRUE(Await(Ask(protocol::GetDayLogin{})) && Settle());
  // A season has 30 days. Day 31 is one day into the second, which leaves 29, and level, claims,
  // premium pass and the extra energy are gone.
  EXPECT_EQ(std::tuple(pass::Now().season, pass::Now().level, pass::Now().remainingDays),
            std::tuple(2, 1, 29));
  EXPECT_TRUE(pass::CanClaim(1, pass::Track::Free));
  EXPECT_FALSE(pass::Now().isPaid);
  EXPECT_EQ(VelmUtil::GetMaxEneryCollec(), room);
}

TEST_F(Passes, ThePremiumPassHoldsMoreEnergyUntilItsSeasonEndsAlsoOffline) {
  const int most = VelmUtil::GetMaxEneryCollec();
  server.Ignore("d5");
  BuyPremium();
  Restart();
  PassTime(engine::TimeSpan::Days(31));
  // The server has not heard of the purchase yet, so it is not used up by the season that has
  // ended.
  EXPECT_EQ(VelmUtil::GetMaxEneryCollec(), most + 100) << "it will count for the season that has come";
  server.Ignore("d5", false);
  Begin();
  ASSERT_TRUE(Settle());
  // Restarts without a login, so the limit has to come from what the phone has kept.
  Restart();
  EXPECT_EQ(VelmUtil::GetMaxEneryCollec(), most + 100);
  PassTime(engine::TimeSpan::Days(31));
  EXPECT_EQ(VelmUtil::GetMaxEneryCollec(), most);
}

TEST_F(Passes, LostSavesNeitherGiveAFreeLevelNorLoseThePassNorOfferARewardAgain) {
  server.Give("crystal", 300);
  pass::IncreaseBpPoint(500, true);
  ASSERT_TRUE(Settle());
  server.Ignore("d5");
  pass::BuyPassOneLv();
  EXPECT_TRUE(pass::IsBuyingLevel());
  EXPECT_FALSE(pass::CanClaim(2, pass::Track::Free));
  // The level costs 250 gems with 500 points in hand; without points it costs 300. The price is
  // taken at once, but the level can't be claimed from before the server has agreed.
  EXPECT_EQ(Gem(), 50);

  BuyPremium();
  pass::ClaimFreeReward(1);
  // The server knows nothing of the claim yet, so its answer would offer the reward again if the
  // phone did not remember it.
  ASSERT_TRUE(Await(Ask(protocol::GetBattlePass{})));
  EXPECT_FALSE(pass::CanClaim(1, pass::Track::Free));
  pass::IncreaseBpPoint(100, true);
  Restart();
  server.Ignore("d5", false);
  server.Ignore("d4");
  Begin();
  pass::IncreaseBpPoint(200, true);
  Restart();
  server.Ignore("d4", false);
  Begin();
  // The 500 points went into the level, so the 300 are the 100 and 200 gained in the two later
  // sessions.
  EXPECT_EQ(std::pair(pass::Now().level, pass::Now().point), std::pair(2, 300))
      << "also what was gained before the pass was read";
  EXPECT_FALSE(pass::CanClaim(1, pass::Track::Free));
  EXPECT_TRUE(pass::CanClaim(2, pass::Track::Free));
  const auto kept = Await(Ask(protocol::GetBattlePass{}));
  EXPECT_EQ(std::tuple(kept->l, kept->p, kept->a, kept->f), std::tuple(2, 300, true, std::vector{1}));
  // The 50 gems that were left and 300 more: neither the price nor the reward may be booked a
  // second time by the repeated reports.
  EXPECT_EQ(Gem(), 350);
}

TEST_F(Passes, PointsWhoseReportWasLostArriveAfterTheNextLogin) {
  // The totals grow by 200 each time. A report that was sent again once too often would show up as
  // more than 400 in the second pass.
  for (const int total : {200, 400}) {
    server.Ignore("d5");
    pass::IncreaseBpPoint(200, true);
    ASSERT_TRUE(Settle());
    server.Ignore("d5", false);
    GoOffline();
    ASSERT_TRUE(GoOnline() && Settle());
    EXPECT_EQ(Await(Ask(protocol::GetBattlePass{}))->p, total);
  }
}

TEST_F(Passes, ARefusedLevelGivesBackItsGemsAndPoints) {
  const Refusals expected;
  server.Give("crystal", 300);
  pass::IncreaseBpPoint(500, true);
  ASSERT_TRUE(Settle());
  // Puts the player on level 9 behind the phone's back, so that a purchase of level 2 no longer
  // fits.
  server.AsPlayer([](standin::Context& c) { c.account.features["battlePass"]["data"]["l"] = 9; });
  pass::BuyPassOneLv();
  ASSERT_TRUE(Settle());
  EXPECT_EQ(std::tuple(pass::Now().level, pass::Now().point, Gem()), std::tuple(9, 500, 300))
      << "and shows how far the player has got";
}

TEST_F(Passes, PointsThatOvertakeALevelsPurchaseComeOnTopOfIt) {
  server.Give("crystal", 300);
  pass::IncreaseBpPoint(500, true);
  ASSERT_TRUE(Settle());
  server.Ignore("d5");
  // The purchase is sent and lost, and the points gained next reach the server before it is
  // repeated.
  UntilHeard<protocol::SaveBattlePass>(&pass::BuyPassOneLv);
  server.Ignore("d5", false);
  pass::IncreaseBpPoint(200, true);
  ASSERT_TRUE(Settle());
  const auto kept = Await(Ask(protocol::GetBattlePass{}));
  // The purchase uses up the 500 points and costs 250 of the 300 gems; the later 200 must stay and
  // not be swallowed with them.
  EXPECT_EQ(std::tuple(kept->l, kept->p, Gem()), std::tuple(2, 200, 50));
  EXPECT_EQ(std::pair(pass::Now().level, pass::Now().point), std::pair(2, 200));
}

TEST_F(Passes, ABoughtLevelStaysWhenAnEarlierReadIsAnsweredAfterIt) {
  server.Give("crystal", 600);
  AnswerReadsAfter(3);
  std::optional<Asked<protocol::GetBattlePass>> read;
  // Keeps the request outside the lambda so that its answer can be awaited later. The read has to
  // be at the server before the purchase is made, or it would already contain level 2.
  UntilHeard<protocol::GetBattlePass>([&] { read = Ask(protocol::GetBattlePass{}); });
  pass::BuyPassOneLv();
  ASSERT_TRUE(TickUntil([] { return pass::Now().level == 2; }));
  ASSERT_EQ(Await(*read)->l, 1);
  // The late answer says level 1, but it is older than the purchase and must not undo it. The 300
  // missing gems are the price without any points.
  EXPECT_EQ(std::pair(pass::Now().level, Gem()), std::pair(2, 300));
}

TEST_F(Passes, NothingCountsForANewSeasonBeforeItIsRead) {
  server.Give("crystal", 300);
  pass::IncreaseBpPoint(6500, true);
  ASSERT_TRUE(Settle());
  PassTime(engine::TimeSpan::Days(31));
  AnswerReadsAfter(3);
  // The day's login makes the phone read the pass. The test goes on while that read is under way,
  // when the phone knows that the old season is over but not yet the new one.
  UntilHeard<protocol::GetBattlePass>([] { Ask(protocol::GetDayLogin{}); });
  pass::BuyPassOneLv();
  pass::IncreaseBpPoint(200, true);
  ASSERT_TRUE(Settle());
  const auto kept = Await(Ask(protocol::GetBattlePass{}));
  // No level was bought, so the 300 gems are untouched. The 200 points wait for the read and count
  // for season 2, without the old 6500.
  EXPECT_EQ(std::tuple(kept->i, kept->l, kept->p, Gem()), std::tuple(2, 1, 200, 300));
  EXPECT_EQ(std::pair(pass::Now().level, pass::Now().point), std::pair(1, 200));
}

TEST_F(Passes, ASeasonWithoutEndIsNoneThatIsOver) {
  pass::LoginSetup({.e = 100'000'000});
  EXPECT_FALSE(pass::MustAwaitSeason());
}

TEST_F(Passes, ASeasonThatBeginsWhileTheOldOneIsBeingReadIsReadToo) {
  const engine::DateTime now = TimeFromToGoogle::Instance()->Now(),
                         end = now.Date() + engine::TimeSpan::Days(30);
  // Stops one second before the season changes. The read takes 3 seconds, so its answer arrives in
  // the new season but was asked for in the old one.
  PassTime(end - now - engine::TimeSpan::Seconds(1));
  ASSERT_TRUE(Settle());
  AnswerReadsAfter(3);
  AskUntilTold(protocol::GetBattlePass{});
  ASSERT_TRUE(TickUntil([=] { return TimeFromToGoogle::Instance()->Today() == end; }));
  ASSERT_TRUE(Await(Ask(protocol::GetDayLogin{})) && Settle());
  EXPECT_EQ(pass::Now().season, 2);
}

TEST_F(Passes, WhatWasGainedOfflineDoesNotCountInTheNextSeason) {
  GoOffline();
  pass::IncreaseBpPoint(6500, true);
  PassTime(engine::TimeSpan::Days(31));
  AnswerReadsAfter(1);
  ASSERT_TRUE(GoOnline() && Settle());
  const auto kept = Await(Ask(protocol::GetBattlePass{}));
  // These points were gained before the season ended, so they end with it even though the server
  // did not hear of them in time.
  EXPECT_EQ(std::tuple(kept->i, kept->l, kept->p), std::tuple(2, 1, 0));
}

TEST_F(Passes, ALevelThatTheSeasonsEndOvertakesGivesBackItsPrice) {
  server.Give("crystal", 300);
  for (const bool isHeeded : {false, true}) {  // the first is lost, the second only goes unanswered
    server.Ignore("d5", !isHeeded);
    // In the second case the server books the level but the phone doesn't learn of it. In both,
    // the season is over before the purchase is settled.
    server.Guide([](const std::string& code) { return standin::Passage{.isAnswered = code != "d5"}; });
    UntilHeard<protocol::SaveBattlePass>(&pass::BuyPassOneLv);
    PassTime(engine::TimeSpan::Days(31));
    ASSERT_TRUE(Await(Ask(protocol::GetBattlePass{})));
    server.Ignore("d5", false);
    server.Guide({});
    BeginAgain();
    // The full 300 come back each time, which also leaves the second case the gems it needs.
    EXPECT_EQ(std::tuple(pass::Now().level, Await(Ask(protocol::GetBattlePass{}))->l, Gem()),
              std::tuple(1, 1, 300));
  }
}

TEST_F(Passes, APremiumPassCountsForTheSeasonInWhichTheServerHearsOfIt) {
  // If the server heard of the payment in the old season, it ended with that season. If the report
  // was lost, it arrives in the new one and counts there. The paid case comes last, as it leaves
  // the pass active.
  for (const bool isHeeded : {true, false}) {
    server.Ignore("d5", !isHeeded);
    server.Guide([](const std::string& code) { return standin::Passage{.isAnswered = code != "d5"}; });
    UntilHeard<protocol::SaveBattlePass>([this] { BuyPremium(); });
    PassTime(engine::TimeSpan::Days(31));
    server.Ignore("d5", false);
    server.Guide({});
    Restart();
    Begin();
    ASSERT_TRUE(Settle());
    EXPECT_EQ(std::pair(pass::Now().isPaid, Await(Ask(protocol::GetBattlePass{}))->a),
              std::pair(!isHeeded, !isHeeded));
  }
}

TEST_F(Passes, ALostLevelGivesBackItsPriceIfThePlayerHasGoneFurtherOnAnotherPhone) {
  const Refusals expected;
  server.Give("crystal", 300);
  server.Ignore("d5");
  UntilHeard<protocol::SaveBattlePass>(&pass::BuyPassOneLv);
  Restart();
  server.Ignore("d5", false);
  // The lost purchase of level 2 is repeated at the next login and meets an account at level 9. It
  // must give back the price and not pull the level down.
  server.AsPlayer([](standin::Context& c) { c.account.features["battlePass"]["data"]["l"] = 9; });
  Begin();
  ASSERT_TRUE(Settle());
  EXPECT_EQ(std::tuple(pass::Now().level, Await(Ask(protocol::GetBattlePass{}))->l, Gem()),
            std::tuple(9, 9, 300));
}

TEST_F(Passes, WhatAPlayerHasNotClaimedInASeasonComesByMail) {
  // Two gains, because one gain makes at most one level. They lead to level 3, and after the two
  // claims the free rewards of 2 and 3 and the paid one of 3 are left.
  pass::IncreaseBpPoint(3000, false);
  pass::IncreaseBpPoint(3000, true);
  BuyPremium();
  pass::ClaimFreeReward(1);
  pass::ClaimPaidReward(2);
  ASSERT_TRUE(Settle());
  PassTime(engine::TimeSpan::Days(31));
  // The second login must not send the leftovers again, so the mailbox holds them once, beside the
  // mail that was there before.
  for (int time = 0; time < 2; ++time) ASSERT_TRUE(Await(Ask(protocol::GetDayLogin{})) && Settle());
  ASSERT_EQ(MailManager::MailCounter(), 2);
  EXPECT_EQ(MailManager::GiftsOf(MailManager::Mails()[1]),
            (rewards::Rewards{{RewardItem::Energy, 10}, {RewardItem::Power, 2}, {RewardItem::Gold, 10000}}));
}

TEST_F(Passes, TheLocalPassIsKeptInItsFile) {
  namespace local = NewBattlePassManager;
  local::BpData().RewardNormalStatus = {0, 0, 2};
  local::BpData().RewardActiveStatus = {0};
  // A status of 2 does not go back to 1, and a place outside the list, like 7 in a list of one, is
  // passed over without making it longer.
  local::SetNormalRewardStatus(2, 1);
  local::SetActiveRewardStatus(0, 1);
  local::SetActiveRewardStatus(7, 1);
  local::IncreaseBpPoint(450);
  local::BuyPass();
  BeginAgain();
  // A level takes 200 points in this pass: 450 make level 2 with 250 left, again one level for one
  // gain.
  EXPECT_EQ(std::tuple(local::BpData().BpLevel, local::BpData().BpPoint, local::BpData().Active),
            std::tuple(2, 250, true));
  EXPECT_EQ(std::pair(local::GetNormalRewardStatus(2), local::GetActiveRewardStatus(0)), std::pair(2, 1));

  // A file that can't be parsed is replaced by a fresh pass, which is written back at once.
  engine::Files::Get().Write(local::BPDataPath, "{broken");
  local::Setup();
  EXPECT_EQ(
      engine::Files::Get().Read(local::BPDataPath),
      R"({"Active":false,"Season":1,"RewardActiveStatus":[],"RewardNormalStatus":[],"BpLevel":1,"BpPoint":0})");
}

TEST(MailGifts, NamesBecomeRewardsAndUnknownOnesAreLeftOut) {
  using enum RewardItem;
  const std::pair<const char*, RewardItem> known[] = {
      {"Stone-3", Stone3},        {"Stone-10", Stone10},        {"Ticket-2", Ticket2},
      {"UnlockShip-5", ship_5},   {"Spin", SpinTicket},         {"RareChest", KeyRare},
      {"MythicalChest", KeyMyth}, {"ArmorRecipe", RecipeArmor}, {"MythItemRandom", MythItemRandom},
      {"Gem", RewardItem::Gem}};
  // Each name is tried together with one that is unknown, which must be left out without taking
  // its neighbour along.
  for (const auto& [name, item] : known)
    EXPECT_EQ(MailManager::GiftsOf({.g = {{"Moon", 9}, {name, 2}}}), (rewards::Rewards{{item, 2}})) << name;
}

TEST_F(Passes, ClaimingAllMailGrantsEachGiftOnceEvenIfTheReportIsLost) {
  server.AsPlayer([](standin::Context& c) { standin::SendMail(c, {.t = "News"}); });
  ASSERT_TRUE(Await(Ask(protocol::Get100Mail{})));
  const int before = Gem();
  server.Ignore("df");
  // The reports are lost both times, so the second list from the server still shows the mails as
  // unclaimed. The phone has to remember what it has paid.
  for (int time = 0; time < 2; ++time) {
    EXPECT_TRUE(MailManager::ClaimAll({"m1", "m2"}));
    EXPECT_TRUE(MailManager::AllMailRead());
    ASSERT_TRUE(Settle());
    if (time == 0) EXPECT_EQ(server.Heard("df").size(), 2u);
    ASSERT_TRUE(Await(Ask(protocol::Get100Mail{})));
  }
  server.Ignore("df", false);
  BeginAgain();
  EXPECT_TRUE(MailManager::ClaimAll({"m1"}));
  EXPECT_TRUE(MailManager::AllMailRead());
  server.SayToPlayer(R"({"c":"dc","s":0,"d":{}})");  // the notice of a new mail asks for nothing
  const size_t reads = server.Heard("db").size();
  ASSERT_TRUE(Settle());
  EXPECT_EQ(server.Heard("db").size(), reads);
  EXPECT_TRUE(server.Kept<standin::Mailbox>().mails.at(0).ic);
  // The gems of m1 are paid once, after three claims and a restart.
  EXPECT_EQ(Gem() - before, 50);
  GoOffline();
  EXPECT_FALSE(MailManager::ClaimAll({"m1"}));
}

TEST_F(Passes, AMailWhoseGiftOnlyANewerVersionKnowsWaitsForIt) {
  server.AsPlayer([](standin::Context& c) {
    c.Kept<standin::Mailbox>().mails.clear();
    standin::SendMail(c, {.t = "Moons", .g = {{"Gem", 5}, {"Moon", 1}}});
    standin::SendMail(c, {.t = "Gems", .g = {{"Gem", 7}}});
  });
  ASSERT_TRUE(Await(Ask(protocol::Get100Mail{})));
  const int before = Gem();
  // The mail with the unknown gift stays closed as a whole: its 5 gems are not paid either, so 7
  // gems arrive and not 12.
  EXPECT_TRUE(MailManager::ClaimAll({"m2", "m3"}));
  ASSERT_TRUE(Settle());
  EXPECT_EQ(Gem() - before, 7);
  const std::vector<protocol::MailData> mails = server.Kept<standin::Mailbox>().mails;
  EXPECT_EQ(std::pair(mails.at(0).ic, mails.at(1).ic), std::pair(false, true));
  // Still claimable, so a version that knows the gift can pay all of it.
  EXPECT_TRUE(MailManager::HasUnclaimedGifts(*MailManager::Find("m2")));
}

}  // namespace
}  // namespace game::liveops
