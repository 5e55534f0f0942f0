// What can go wrong in the real battle scene: a hostile opponent, a log-out, a room that is gone.
#include "game/battle/versus/cards/card_manager.h"
#include "game/state/progress/level_data_runtime.h"
#include "tests/game/devtools/arena_battle.h"

namespace game::pvp {
namespace {

// Puts a running arena battle through wild messages, a log-out and a lost room, and checks that
// the player still reaches the result or the lobby. Each test first brings a rival into a private
// room through Meets, which must let the creation of the room settle before its ID can be read.
// After that, messages are sent either in the rival's name or straight from the server to the
// player.
struct ArenaMishap : ArenaBattle {
  bool Meets(Rival& rival) {
    PvPWSExtension::CreatePrivateRoomPvP();
    if (!Settle()) return false;
    rival.JoinPrivate(Match().roomID);
    return BattleBegins();
  }
  // The whole text has to match; a label that merely contains the words does not count.
  static bool Reads(const std::string& words) {
    return std::ranges::count(engine::Objects().FindAll<engine::Label>(), words, &engine::Label::Words) > 0;
  }
};

TEST_F(ArenaMishap, AHostileOpponentCannotKeepTheMatchFromItsResult) {
  Rival rival(server, "<size=9999>\u202E<sprite=999>{0}" + std::string(200, 'W'));
  rival.join.hp = {999'999, 1, 999'999};
  rival.join.sk = {INT_MIN, 0, INT_MAX};
  rival.join.po = rival.join.cp = rival.join.sU = INT_MAX;
  ASSERT_TRUE(Meets(rival));
  // Kept to the end of the test, so that the player's ship is not shot down before the clock
  // decides the match.
  const engine::Token safe = Player::Instance()->untouchable.Ask();
  const std::string cards[] = {"{PvPCId:7,PvPDrIdL:0,PvPDrIdR:5,PvPDrLvL:1e9,PvPDrLvR:-1e9}",
                               "{PvPCId:2}",
                               "{,,::}",
                               "{PvPCId:4}",
                               "{PvPCId:3}",
                               "{PvPCId:5}",
                               "{PvPCId:-1e38}"};
  size_t mostEffects = 0;
  // Each burst sends 27 messages, nine for each wild number, and then lets a quarter of a second
  // pass: 3240 messages in 30 seconds.
  for (int burst = 0; burst < 120; ++burst) {
    for (const int wild : {INT_MIN, -1, INT_MAX}) {
      rival.Say({.c = "a", .t = wild, .d = cards[burst % std::size(cards)]});
      for (const char* c : {"ss", "s", "p", "sp", "rp", "rc", "?"})
        rival.Say({.c = c, .hp = PerSlot{wild, wild, wild}, .sU = wild, .po = wild, .du = wild});
      rival.Push(protocol::PvPCode::UserWave, protocol::UserWaveData{rival.id, wild});
    }
    ui.Seconds(0.25f);
    mostEffects = std::max(mostEffects, engine::Objects().FindAll<versus::PvpCardEffectControl>().size());
  }
  ui.Picture("hostile");
  // Without this the upper limit would also hold if no card had had an effect.
  EXPECT_GT(mostEffects, 0u);
  EXPECT_LE(mostEffects, 32u);
  EXPECT_TRUE(Login::Get().IsOnline());

  server.PassTime(engine::TimeSpan::Seconds(303));
  ASSERT_TRUE(ui.WaitFor("Result/Next", 20));
  ui.Picture("hostile_result");
  ui.Tap("Result/Next");
  EXPECT_TRUE(ReachesLobby());
}

TEST_F(ArenaMishap, ALoginAfterALogOutLeadsBackIntoTheBattleAndALostRoomToTheLobby) {
  engine::Prefs().Set("Tutorial", 1);
  for (int level = 1; level <= 5; ++level)
    progress::LevelDataRuntime::SetPassLevelData(level, TrialModePlay::NORMAL);
  Rival rival(server);
  ASSERT_TRUE(Meets(rival));
  // Ship and wave are changed and settled before the log-out, so that finding ship 1 and wave 5
  // afterwards proves that the battle was restored and not begun anew.
  PvPWSExtension::ChangeShipPvP(1);
  PvPWSExtension::NextWavePvP(5);
  ASSERT_TRUE(Settle());

  server.SayToPlayer(R"({"c":"e","s":0})");  // the player's other phone
  ASSERT_TRUE(Reaches(SceneName::NEW_Login));
  ui.Tap("Note/Panel/Buttons/Ok");
  ui.Tap("Buttons/Guest");
  ASSERT_TRUE(Reaches(SceneName::NEW_Gameplay_PvP));
  EXPECT_TRUE(Shows("Own/Wave", "WAVE 5") && Shows("Opponent/Health", "300/300"));
  EXPECT_TRUE(ui.WaitFor("Top/Own", 20)) << "no loading screen is left over it";
  EXPECT_EQ(Player::Instance()->AttackComp->typeShip, ShipIndex(1));

  server.SayToPlayer(R"({"c":"a5","s":9})");
  EXPECT_TRUE(ui.Until([] { return Reads("This room no longer exists!"); }, 20));
  ui.Seconds(0.25f);
  ui.Picture("room_gone");
  EXPECT_TRUE(ReachesLobby());
}

}  // namespace
}  // namespace game::pvp
