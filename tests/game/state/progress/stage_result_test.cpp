/*
 * Follows a finished stage from its bonus gold to its report and the video offer. The tests build
 * StageResult values by hand: AddEndBonus changes one in place, while GetDoubleReward picks an
 * offer from what was earned. Deliver reports a play at once or, offline, leaves it in the cache
 * until the next login, so the server's tallies are read after GoOnline and Settle.
 */
#include "game/state/progress/stages/stage_result.h"

#include "game/data/account/finished_plays.h"
#include "game/state/progress/stages/end_offers.h"
#include "standin/server/messages/tally.h"
#include "tests/game/online.h"

namespace game::progress {
namespace {

using enum GamePlayMode;
using enum RewardItem;

struct StageResults : OnlineTest {};

TEST_F(StageResults, AWinDoublesTheGoldAndAStageWithLootPaysAtLeastOne) {
  // A won campaign stage without gold is first raised to one and then doubled to 2, and a lost
  // heroic one gets just the one. A daily challenge keeps its 70, and BombMaster may pay nothing.
  const struct {
    GamePlayMode mode;
    bool won;
    int collected, paid;
  } cases[] = {{Campaign, false, 120, 120}, {Campaign, true, 0, 2},         {Heroic, false, 0, 1},
               {Heroic, true, 70, 140},     {DailyChallenge, true, 70, 70}, {BombMaster, true, 0, 0}};
  for (const auto& one : cases) {
    StageResult result{.mode = one.mode, .won = one.won};
    if (one.collected) result.allResourcesEarned = {{Gold, one.collected}};
    AddEndBonus(result);
    EXPECT_EQ(result.Earned(Gold), one.paid) << engine::NameOf(one.mode);
    // Heroic gold is doubled too, but only a campaign win lists the bonus separately.
    EXPECT_EQ(result.rewardEndBonus.empty(), one.mode != Campaign || !one.won);
  }
  // A mode without a bonus rule throws, so a PVP result must not be passed in.
  StageResult duel{.mode = PVP};
  EXPECT_THROW(AddEndBonus(duel), std::out_of_range);
}

TEST_F(StageResults, APlayIsReportedOnceWhetherOnlineOrOffline) {
  ASSERT_TRUE(GoOnline());
  Deliver({.mode = Heroic, .difficulty = TrialModePlay::CRAZY, .level = 7, .won = true});
  ASSERT_TRUE(Settle());
  EXPECT_NE(server.Heard("as3").at(0).find(R"("l":7,"s":1)"), std::string::npos);
  GoOffline();
  // A TryNow play is not reported, so it leaves nothing in the cache.
  Deliver({.mode = TryNow});
  EXPECT_FALSE(TotalDataCachedMsg::HasMsgCached());
  Deliver({.mode = Campaign, .level = 12, .won = true, .killEnemyCount = 90, .killBossCount = 1});
  EXPECT_TRUE(TotalDataCachedMsg::HasMsgCached());
  ASSERT_TRUE(GoOnline());
  ASSERT_TRUE(Settle());
  server.AsPlayer([](standin::Context& c) {
    using enum standin::Act;
    EXPECT_EQ(standin::Tally(c, CampaignWon), 1);
    EXPECT_EQ(standin::Tally(c, EnemyKilled), 90);
    EXPECT_EQ(standin::Tally(c, BossKilled), 1);
    EXPECT_EQ(standin::CampaignLevelPassed(c), 12);
  });
}

TEST_F(StageResults, AVideoOffersOnlyWhatFits) {
  using Kind = DailyChallengeType;
  using Offer = std::optional<rewards::RewardBonus>;
  // Gold is offered in larger amounts than a doubling, 2000 for 500 and 5000 for 1300. For stones
  // the offer is a single one of the earned kind, not all four, and without a matching item there
  // is none.
  const struct {
    Kind kind;
    rewards::Rewards earned;
    Offer offer;
  } cases[] = {{Kind::Gold, {{Gold, 500}}, {{Gold, 2000}}},
               {Kind::Gold, {{Gold, 1300}}, {{Gold, 5000}}},
               {Kind::Stone, {{Gold, 1}, {NoelSock, 2}, {Stone3, 4}}, {{Stone3, 1}}},
               {Kind::Recipe, {{Gold, 1}, {Stone3, 4}}, std::nullopt}};
  for (const auto& one : cases)
    EXPECT_EQ(GetDoubleReward({.mode = DailyChallenge, .allResourcesEarned = one.earned}, one.kind),
              one.offer);
}

}  // namespace
}  // namespace game::progress
