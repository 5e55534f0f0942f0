// Whole matches against the stand-in's scripted opponent, from the lobby's buttons to the result and back.
#include "game/battle/enemies/spawn/enemy_manager.h"
#include "tests/game/devtools/arena_battle.h"
#include "tests/game/screen_faults.h"

namespace game::pvp {
namespace {

// Plays arena matches to their end and compares the outcome with the waves reached, then looks at
// the battle and result screens in fourteen languages. Play goes from the lobby's buttons through
// the battle and back, and stores both wave numbers for the test. Where it gets stuck it returns
// words that are neither "won" nor "lost", so the comparison in the test names the step that
// failed.
struct ArenaMatch : ArenaBattle {
  // Gives the logo that the result screen showed.
  std::string Play(int shipLevel, bool flies, const std::string& name) {
    for (int ship = 0; ship < kLineupSize; ++ship) ShipDataManager::SetShipLv(ShipIndex(ship), shipLevel);
    for (const char* button : {"Mode1v1", "Public", "pvpArena/Play"}) ui.Tap(button);
    if (!BattleBegins()) return "no battle";
    const engine::Ref<SceneObject> pilot = flies ? MakePilot() : nullptr;
    for (int second = 1; second < 400 && !PvPWSExtension::State().isEndedGame; ++second) {
      game->Run(60);
      // Adding 100 keeps the numbers at three digits, from 125 to 475, so the pictures sort by
      // time.
      if (second % 25 == 0) ui.Picture(name + std::to_string(100 + second));
    }
    if (pilot) Destroy(*pilot);
    if (!ui.WaitFor("Result/Next", 20)) return "no result";
    ui.Seconds(0.5f);
    ui.Picture(name + "_result");
    EXPECT_FALSE(Driver::Sees("Prompt/Replay"));
    const std::string logo = Driver::Find("Result/Won") ? "won" : "lost";
    // Read before Next is tapped, while the result screen still shows them.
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
  // Equal waves do not tell who wins, so then the logo is not checked.
  if (ownWave != otherWave) EXPECT_EQ(logo, ownWave > otherWave ? "won" : "lost");
}

TEST_F(ArenaMatch, ShipsThatStandStillLose) { EXPECT_EQ(Play(1, false, "loss"), "lost"); }

TEST_F(ArenaMatch, AfterTheThirtiethWaveTheFirstComesAgainAndAllCanBeRead) {
  engine::Screen::Get().safeTop = 88;
  // A fault is added without stopping, so one run reports every language. English comes last and
  // is what the game is left in.
  const auto readAll = [&](const std::string& path, const std::string& name) {
    for (const char* language :
         {"ar", "de", "es", "fr", "id", "it", "ja", "ko", "pt", "ru", "th", "vi", "zh", "en"}) {
      engine::Texts::Get().SetLanguage(language);
      game->Run(2);
      for (const std::string& fault : ScreenFaults::Of(*Driver::Find(path)))
        ADD_FAILURE() << language << fault;
      ui.Picture(name + "_" + language);
    }
  };
  for (int ship = 0; ship < kLineupSize; ++ship) ShipDataManager::SetShipLv(ShipIndex(ship), 60);
  Rival rival(server);
  PvPWSExtension::CreatePrivateRoomPvP();
  ASSERT_TRUE(Settle());
  rival.JoinPrivate(Match().roomID);
  ASSERT_TRUE(Reaches(SceneName::NEW_Gameplay_PvP));
  // Set between the scene's arrival and the battle's start. The index counts from 0, so 30 shows
  // as "WAVE 31", and its enemies are those of turn 0 again.
  Match().waveStartIndex = 30;
  ASSERT_TRUE(BattleBegins());
  const engine::Token safe = Player::Instance()->untouchable.Ask();
  MakePilot();
  for (int second = 0; second < 200 && !Driver::Find("Top/Penalty"); ++second) game->Run(60);
  EXPECT_EQ(ui.TextOf("Own/Wave"), "WAVE 31");
  EXPECT_TRUE(ui.Until([] {
    // There may be no current turn at a given moment, hence the null check before its index.
    const TurnData* turn = EnemyManager::Instance()->GetTurnDataCurrent();
    return turn && turn->index == 0;
  }));
  readAll("Safe/Top", "hud");
  rival.Say({.c = "d"});
  ASSERT_TRUE(ui.WaitFor("Prompt/Replay", 20));
  ui.Seconds(0.5f);
  readAll("End/Result", "result");
}

}  // namespace
}  // namespace game::pvp
