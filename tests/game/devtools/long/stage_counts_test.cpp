// What is done in a flown stage reaches the server's achievements and quests.
#include "game/battle/results/in_game_progress_manager.h"
#include "game/data/currency/booster_data.h"
#include "game/devtools/stage_flight.h"
#include "protocol/messages/achievements.h"
#include "protocol/messages/quests.h"
#include "tests/game/driver.h"
#include "tests/game/online.h"
#include "tests/game/whole_app.h"

namespace game {
namespace {

// The parameter is the campaign level. One flight with an immortal pilot gives both the local
// result and the counts on the server, which are then compared.
struct StageCounts : OnlineTest, testing::WithParamInterface<int> {};

TEST_P(StageCounts, ReachAchievementsAndQuests) {
  // Positions in the server's lists of counts, so the order matters: kWaves is 5, kBoosters 9, and
  // kKillBosses 14.
  enum Achievement { kVictories = 4, kWaves, kAliens, kCaptains, kBosses, kBoosters };
  enum Quest { kPlayCampaign = 1, kKillEnemies = 13, kKillBosses };
  const int level = GetParam();
  StartWholeApp(*game);
  ASSERT_TRUE(GoOnline());
  Driver ui(*game);
  // The booster is both chosen and owned before the flight begins, so that its button can be
  // tapped once in battle.
  GameManager::Instance()->boosterUsingList = {BoosterType::Shield};
  BoosterDataSystem::SetBoosterNumber(BoosterType::Shield, 1);
  // A reference, so the seconds and waves read below are those of the flight as it goes on.
  const StageFlight& flight =
      StageFlight::Begin({.level = level, .ship = 3, .shipLevel = 40, .pilot = PilotKind::immortal});
  ASSERT_TRUE(ui.Until([&] { return flight.Seconds() > 3; }, 45));
  ui.Tap("Boosters/Buttons/Shield");
  ASSERT_TRUE(ui.Until([] { return Driver::Find("Win/Next"); }, 600)) << flight.Line();
  // The counts are asked for only after the traffic with the server has settled, or they could lag
  // behind the won stage.
  ASSERT_TRUE(Settle());

  const progress::StageResult& result = InGameProgressManager::Instance()->result;
  // Used as a number below: 0 for level 14, 1 for level 15.
  const int bosses = level % 5 == 0;
  const auto achievements = Await(Ask(protocol::ReadAchievement{}));
  const auto count = [&](Achievement index) { return achievements->arr.at(index).c; };
  EXPECT_GT(result.killEnemyCount, 50);
  // The achievement counts a boss among the aliens, while killEnemyCount and the quest for kills
  // leave it out.
  EXPECT_EQ(count(kAliens), result.killEnemyCount + bosses);
  EXPECT_EQ(count(kWaves), std::ssize(flight.turnSeconds));
  // A stage has either captains or a boss: on level 15 the captains must stay at zero.
  EXPECT_EQ(count(kCaptains) > 0, !bosses);
  EXPECT_EQ(std::tuple(count(kVictories), count(kBosses), count(kBoosters)), std::tuple(1, bosses, 1));
  const auto quests = Await(Ask(protocol::GetDailyQuest{}));
  EXPECT_EQ(std::tuple(quests->c.at(kPlayCampaign), quests->c.at(kKillEnemies), quests->c.at(kKillBosses)),
            std::tuple(1, result.killEnemyCount, bosses));
}

// The first has captains, the second a boss.
INSTANTIATE_TEST_SUITE_P(Of, StageCounts, testing::Values(14, 15));

}  // namespace
}  // namespace game
