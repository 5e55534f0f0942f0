// By touch alone: from Home through a match against the scripted opponent to the day's first arena reward.
#include "game/data/currency/currency_data.h"
#include "tests/game/after_stage.h"
#include "tests/game/devtools/arena_battle.h"

namespace game::pvp {
namespace {

// A player past the tutorial who owns three strong ships and has never been to the arena.
struct ArenaJourney : ArenaBattle {
  void SetUp() override {
    StartWholeApp(*game);
    ASSERT_TRUE(GoOnline());
    BeginAfterStage(server, 4);
    for (int ship = 0; ship < kLineupSize; ++ship) {
      if (ship > 0) ShipDataManager::UnlockShip(ShipIndex(ship));
      ShipDataManager::SetShipLv(ShipIndex(ship), 30);
    }
    game->Load("Home");
  }

  // The pilot steers with a finger.
  void FlyToResult() {
    ASSERT_TRUE(ui.WaitFor("pvpFinding/Cancel"));
    ASSERT_TRUE(Reaches(SceneName::NEW_Gameplay_PvP) && AwaitPhase(protocol::PvP5StateEnum::OnGoing));
    const engine::Ref<SceneObject> pilot =
        &engine::Clone(*engine::Templates::Get().Build("Pilot", engine::Json::Parse(R"({"Pilot": {}})")));
    for (int second = 0; second < 400 && !PvPWSExtension::State().isEndedGame; ++second) game->Run(60);
    Destroy(*pilot);
    ASSERT_TRUE(ui.WaitFor("Result/Next", 20));
  }
};

TEST_F(ArenaJourney, LeadsFromHomeToAResultAndAClaimedReward) {
  ui.Tap("ToFleet");
  ui.Tap("Safe/Arena");
  ASSERT_TRUE(ui.WaitFor("downloadAssets/Bar", 20) && ReachesLobby());
  EXPECT_FALSE(Driver::Find("DailyTab/Badge"));

  // The waves and the opponent's pace are drawn, so a match may be lost; that earns nothing.
  bool hasWon = false;
  for (int match = 0; match < 5 && !hasWon; ++match) {
    ui.Tap("Mode1v1");
    ui.Tap("Public");
    for (int slot = 0; match == 0 && slot < kLineupSize; ++slot) {
      const std::string ship = "Ship" + std::to_string(slot + 1);
      ui.Tap(std::string("Slot") + "ABC"[slot]);
      ui.Tap("ShipList/" + ship);
      ui.Tap(ship + "/Confirm");
    }
    ui.Tap("pvpArena/Play");
    ASSERT_NO_FATAL_FAILURE(FlyToResult());
    hasWon = Driver::Find("Result/Won");
    ui.Tap("Result/Next");
    ASSERT_TRUE(ReachesLobby());
  }
  ASSERT_TRUE(hasWon);
  EXPECT_EQ(ui.TextOf("Profile/Count"), "37/50");
  EXPECT_TRUE(Driver::Find("DailyTab/Badge"));

  const int gold = CurrencyDataSystem::Gold();
  ui.Tap("DailyTab");
  ui.Tap("Milestones/Row0");
  ASSERT_TRUE(ui.Until([] { return Driver::Find("dialogRewardBigger"); }) && Settle());
  EXPECT_EQ(server.Number("gold"), gold + PvPManager::DailyArenaReward(0).amount);
  EXPECT_TRUE(Await(Ask(protocol::GetPvPDailyReward{}))->r.at(0));
}

}  // namespace
}  // namespace game::pvp
