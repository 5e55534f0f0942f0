// Ranks, seasons, the pass and daily rewards, against the stand-in.
#include "game/data/account/data_manager.h"
#include "game/data/currency/currency_data.h"
#include "game/state/pvp/season/pvp_manager.h"
#include "game/state/rewards/arrivals.h"
#include "game/state/shop/store/in_app_manager.h"
#include "game/state/social/gift_codes.h"
#include "tests/game/arena_results.h"
#include "tests/game/expected_errors.h"

namespace game::pvp {
namespace {

struct ArenaSeason : OnlineTest {
  void SetUp() override { ASSERT_TRUE(GoOnline() && Read()); }
  static PvPManager& Arena() { return PvPManager::Get(); }
  // Clears the cache before fetching, so that the checks after it do not see values left from
  // local play.
  static bool Read() {
    Arena().ClearCache();
    Arena().Fetch();
    return Settle();
  }
  // A failed ASSERT leaves only this helper, and the test that called it goes on.
  void EndSeason() {
    PassTime(engine::TimeSpan::Days(14));
    ASSERT_TRUE(Settle() && Read() && Arena().CheckSeasonEnd());
  }
  // Adds up the gold of ranks 0 to lastRank inclusive, because a claim pays for each rank reached:
  // index 5 means six rewards. Rewards of other kinds are skipped.
  static int GoldOf(Track track, int lastRank) {
    int gold = 0;
    for (int rank = 0; rank <= lastRank; ++rank) {
      const rewards::RewardBonus reward = PvPManager::SeasonReward(track, rank);
      if (reward.rewardItem == RewardItem::Gold) gold += reward.amount;
    }
    return gold;
  }
  // Measures the claim by the change in the balance, so a refused claim gives 0.
  static int GoldOfClaim() {
    const int before = CurrencyDataSystem::Gold();
    Await(Arena().ClaimSeason());
    return CurrencyDataSystem::Gold() - before;
  }
  static void Deliver(Track paid) { shop::ProductGrant::Of(ProductOf(paid))->grant(ProductOf(paid)); }
};

TEST_F(ArenaSeason, PointsGiveTheRank) {
  // Both sides of the first border are tried, 49 and 50. Points below zero still give the lowest
  // rank, and the line break is part of the name.
  const std::pair<int, std::string> cases[] = {
      {-5, "Iron"},       {49, "Iron"}, {50, "Bronze\nIII"}, {13600, "Master"}, {16000, "Grand\nMaster"},
      {99999, "Champion"}};
  for (const auto& [points, name] : cases) {
    Arena().totalPoint = points;
    EXPECT_EQ(Arena().GetRankName(true), name);
  }
}

TEST_F(ArenaSeason, StreaksCountAlikeOnBothSidesAndTheDayStartsOver) {
  // The same nine wins and one loss are entered on the server and then locally, so the local sum
  // can be compared with the one read back.
  PlayArena(server, 9, 1);
  for (int win = 0; win < 9; ++win) Arena().Win1v1();
  Arena().Lose1v1();
  // A win pays one point more for each win in a row, from 37 up to 44, where it stays for the
  // ninth. The loss takes 28, so 368 - 28 leaves 340.
  constexpr int kPoints = 37 + 38 + 39 + 40 + 41 + 42 + 43 + 44 + 44 - 28;
  EXPECT_EQ(Arena().dailyPoint, kPoints);
  ASSERT_TRUE(Read());
  EXPECT_EQ(std::tuple(Arena().totalPoint, Arena().dailyPoint, Arena().totalWin, Arena().totalLose),
            std::tuple(kPoints, kPoints, 9, 1));

  // Claiming reward 4 does not claim reward 3 along with it.
  Arena().ClaimDailyReward(4);
  ASSERT_TRUE(Read());
  EXPECT_EQ(Arena().ProcessStatus(3), DailyStatus::Claimable);
  EXPECT_EQ(Arena().ProcessStatus(4), DailyStatus::Claimed);
  EXPECT_EQ(Arena().ProcessStatus(5), DailyStatus::Locked);

  PassTime(engine::TimeSpan::Days(1));
  // The new day opens with a loss, which leaves the daily points at 0 and not at -28.
  PlayArena(server, 0, 1);
  ASSERT_TRUE(Read());
  EXPECT_EQ(Arena().dailyPoint, 0);
  EXPECT_EQ(Arena().ProcessStatus(4), DailyStatus::Locked);
}

TEST_F(ArenaSeason, TheLowestRankClaimsOnceAndBeginsTheNextSeason) {
  const Refusals expected;
  EXPECT_EQ(GoldOfClaim(), 0) << "the season still runs";
  EndSeason();
  EXPECT_FALSE(Arena().AllowShowResetBtn());
  EXPECT_EQ(GoldOfClaim(), GoldOf(Track::Normal, 0));
  EXPECT_TRUE(Arena().AllowShowResetBtn());
  EXPECT_EQ(GoldOfClaim(), 0);

  // The reset goes unheard for 700 ticks and the connection then drops, so it has to be sent again
  // after the next login. The server must listen again before GoOnline, or that attempt would be
  // lost too.
  server.Ignore(protocol::ResetToNewSeason::kCode);
  Arena().ResetToNewSeason();
  for (int tick = 0; tick < 700; ++tick) game->Tick();
  GoOffline();
  server.Ignore(protocol::ResetToNewSeason::kCode, false);
  ASSERT_TRUE(GoOnline() && Settle());
  EXPECT_TRUE(Arena().CheckSeasonEqual()) << "the login has read the season before";
  PlayArena(server, 1, 0);
  ASSERT_TRUE(Read());
  EXPECT_TRUE(Arena().CheckSeasonEqual());
  EXPECT_FALSE(Arena().CheckClaimedAll());
  EXPECT_EQ(Arena().totalPoint, 37) << "it has heard of the reset before the first match ended";
}

TEST_F(ArenaSeason, AResetWhoseReplyIsLostDoesNotSkipTheNextSeasonsRewards) {
  const Refusals expected;
  EndSeason();
  GoldOfClaim();
  // The server still carries out "psr" but its answer is held back, so the client cannot know that
  // the reset took place.
  server.Guide([](const std::string& code) { return standin::Passage{.isAnswered = code != "psr"}; });
  Arena().ResetToNewSeason();
  ASSERT_TRUE(TickUntil([&] { return !server.Heard("psr").empty(); }));
  GoOffline();
  server.Guide({});
  // These 14 days end the season that the reset began. A second reset sent at login would move
  // past it, and CheckSeasonEnd would be false.
  PassTime(engine::TimeSpan::Days(14));
  ASSERT_TRUE(GoOnline() && Settle());
  EXPECT_TRUE(Arena().CheckSeasonEnd());
}

TEST_F(ArenaSeason, APassPaysWithTheClaimOrAtOnceAfterIt) {
  PlayArena(server, 25, 0);
  EndSeason();
  PlayArena(server, 20, 0);  // too late for it
  ASSERT_EQ(Arena().GetOldRankIndex(), 5);
  // Delivered before the claim, the Plus pass is paid by that same claim.
  Deliver(Track::Plus);
  EXPECT_EQ(GoldOfClaim(), GoldOf(Track::Normal, 5) + GoldOf(Track::Plus, 5));

  const int before = CurrencyDataSystem::Gold();
  // Holds how many claims the server had heard when claimAllEvent first fired. The claim above is
  // one, so a value of 1 means that the Premium gold came before a second claim went out.
  std::optional<size_t> claimsAtPayment;
  Arena().claimAllEvent.Add(&server, [&] {
    if (!claimsAtPayment) claimsAtPayment = server.Heard("psc").size();
  });
  Deliver(Track::Premium);
  ASSERT_TRUE(Settle() && Read());
  EXPECT_EQ(claimsAtPayment, 1u) << "it pays first";
  EXPECT_TRUE(Await(Ask(protocol::GetSeasonData{}))->mr);
  EXPECT_EQ(CurrencyDataSystem::Gold() - before, GoldOf(Track::Premium, 5));
  EXPECT_TRUE(Arena().Of(Track::Premium).endSeasonClaimStatus);
}

TEST_F(ArenaSeason, AClaimWhoseReplyIsLostIsPaidOnceAllTheSame) {
  // The server hears the claim, and no request waits for its reply.
  const auto claimUnheard = [] { return Requests::Get().Send(R"({"c":"psc"})") && Settle(); };
  // The first round asks again in the same run and the second restarts instead. Both must pay the
  // same sum once, and each ends with a reset so that the next round has a season of its own.
  for (const bool restarts : {false, true}) {
    PlayArena(server, 25, 0);
    Deliver(Track::Plus);
    ASSERT_TRUE(Settle());
    EndSeason();
    const int before = CurrencyDataSystem::Gold();
    ASSERT_TRUE(claimUnheard());
    ASSERT_EQ(CurrencyDataSystem::Gold(), before);
    if (restarts) {
      Restart();
      // No claim is made here: login and reading alone have to bring the gold.
      ASSERT_TRUE(GoOnline() && Read());
    } else {
      GoldOfClaim();
    }
    ASSERT_TRUE(Settle() && Arena().AllowShowResetBtn() && Read());
    EXPECT_EQ(CurrencyDataSystem::Gold() - before, GoldOf(Track::Normal, 5) + GoldOf(Track::Plus, 5));
    EXPECT_FALSE(rewards::Arrivals::TakeAll().counted.empty());
    Arena().ResetToNewSeason();
    ASSERT_TRUE(Settle());
  }
}

TEST_F(ArenaSeason, AnotherOpenOrderIsNotTakenForAPass) {
  // The ignored request stays open, and its code "pa" is also the name of a field in the season
  // reply. It must not be mistaken for a pass waiting to be reported.
  server.Ignore(protocol::UseGiftCode::kCode);
  social::UseGiftCodeReq("pa");
  ASSERT_TRUE(Await(Ask(protocol::GetSeasonData{})));
  EXPECT_FALSE(Arena().Owns(Track::Plus));
}

TEST_F(ArenaSeason, APassDeliveredOfflineReachesTheServerInALaterRun) {
  GoOffline();
  Deliver(Track::Premium);
  // The pass has to outlast the restart, since the server has not heard of it yet.
  game->Tick();
  Restart();
  ASSERT_TRUE(GoOnline() && Settle());
  const auto told = Await(Ask(protocol::GetSeasonData{}));
  EXPECT_TRUE(told->ma && !told->pa);

  // The pass counts for one season only. Were the delivery still kept after the reset, the next
  // login would report it for the new season.
  EndSeason();
  GoldOfClaim();
  Arena().ResetToNewSeason();
  ASSERT_TRUE(Settle());
  Restart();
  ASSERT_TRUE(GoOnline() && Settle() && Read());
  EXPECT_FALSE(Arena().Owns(Track::Premium)) << "it is not reported again";
}

}  // namespace
}  // namespace game::pvp
