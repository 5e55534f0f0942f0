// Whole matches against the stand-in's scripted opponent, from the lobby's buttons to the result and back.
#include "tests/game/devtools/arena_battle.h"

namespace game::pvp {
namespace {

struct ArenaMatch : ArenaBattle {
  // Gives the logo that the result screen showed.
  std::string Play(int shipLevel, bool flies, const std::string& name) {
    for (int ship = 0; ship < kLineupSize; ++ship) ShipDataManager::SetShipLv(ShipIndex(ship), shipLevel);
    for (const char* button : {"Mode1v1", "Public", "pvpArena/Play"}) ui.Tap(button);
    if (!BattleBegins()) return "no battle";
    engine::Ref<SceneObject> pilot;
    if (flies)
      pilot =
          &engine::Clone(*engine::Templates::Get().Build("Pilot", engine::Json::Parse(R"({"Pilot": {}})")));
    for (int second = 1; second < 400 && !PvPWSExtension::State().isEndedGame; ++second) {
      game->Run(60);
      if (second % 25 == 0) ui.Picture(name + std::to_string(100 + second));
    }
    if (pilot) Destroy(*pilot);
    if (!ui.WaitFor("Result/Next", 20)) return "no result";
    ui.Seconds(0.5f);
    ui.Picture(name + "_result");
    EXPECT_FALSE(Driver::Sees("Prompt/Replay"));
    const std::string logo = Driver::Find("Result/Won") ? "won" : "lost";
    ownWave = std::stoi(ui.TextOf("Me/Wave/Value")), otherWave = std::stoi(ui.TextOf("Enemy/Wave/Value"));
    ui.Tap("Result/Next");
    return ReachesLobby() ? logo : "no way back";
  }

  int ownWave = 0, otherWave = 0;
};

// The waves and the opponent's pace are drawn, so the pilot is not sure to win.
TEST_F(ArenaMatch, AtTheClocksEndTheHigherWaveWins) {
  const std::string logo = Play(30, true, "flown");
  EXPECT_GE(ownWave, 12) << logo;
  if (ownWave != otherWave) EXPECT_EQ(logo, ownWave > otherWave ? "won" : "lost");
}

TEST_F(ArenaMatch, ShipsThatStandStillLose) { EXPECT_EQ(Play(1, false, "loss"), "lost"); }

}  // namespace
}  // namespace game::pvp
