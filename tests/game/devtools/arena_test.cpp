// A match in the real battle scene, against an opponent whom the test plays.
#include "game/battle/enemies/entity/enemy_entity.h"
#include "game/battle/field/kills.h"
#include "game/battle/versus/cards/card_manager.h"
#include "game/battle/versus/screens/match_ui_manager.h"
#include "game/state/pvp/match/match_scene.h"
#include "game/ui/notices/session_voice.h"
#include "protocol/messages/reports.h"
#include "standin/server/arena/room.h"
#include "tests/engine/file/full_disk.h"
#include "tests/game/devtools/arena_battle.h"
#include "tests/game/toasts.h"

namespace game::pvp {
namespace {

struct ArenaDuel : ArenaBattle {
  // An ASSERT that fails here leaves only this method, so callers wrap it in
  // ASSERT_NO_FATAL_FAILURE. Settle comes before roomID is read, because the rival needs the
  // number of a room that the server has already made.
  void Meet() {
    PvPWSExtension::CreatePrivateRoomPvP();
    ASSERT_TRUE(Settle());
    rival.emplace(server);
    rival->JoinPrivate(Match().roomID);
    ASSERT_TRUE(Reaches(SceneName::NEW_Gameplay_PvP));
  }
  static auto Effects() { return engine::Objects().FindAll<versus::PvpCardEffectControl>(); }
  // Changes the room on the server directly. The game is told nothing, so it has to find out by
  // itself.
  void WithRoom(const std::function<void(standin::arena::Room&)>& change) {
    server.AsPlayer(
        [&](standin::Context& c) { change(c.Live<standin::arena::Rooms>().byId.at(Match().roomID)); });
  }
  // Counts all commands of this kind heard so far, not new ones. To wait for a second one, ask for
  // 2.
  bool Hears(const std::string& command, size_t times = 1) {
    return TickUntil([&] { return HeardCommands(server, command).size() >= times; });
  }

  // Empty until a test lets the rival join, and some tests never do.
  std::optional<Rival> rival;
};

TEST_F(ArenaDuel, ThreeShipsAreLostInTurnAndARematchStartsClean) {
  ASSERT_NO_FATAL_FAILURE(Meet());
  EXPECT_TRUE(Shows("pvpDetailWaiting/Enemy/Name", "Rival"));
  ui.Seconds(1);
  ui.Picture("versus");
  // Going back must not close the panel of the countdown.
  ui.Back();
  EXPECT_TRUE(Driver::Find("pvpDetailWaiting"));
  ASSERT_TRUE(BattleBegins());
  ASSERT_TRUE(Hears("w"));
  EXPECT_EQ(HeardCommands(server, "w").back().w, 1);
  const auto enemies = [] { return engine::Objects().FindAll<EnemyEntity>(); };
  ASSERT_TRUE(ui.Until([&] { return !enemies().empty(); }));
  // Announces a kill without a fight, so that the report at the end of the match has one to count.
  AnnounceKill(*enemies().front(), {});

  Player& ship = *Player::Instance();
  ship.LevelBullUp(1);
  ship.StartSuperMode();
  ASSERT_TRUE(Hears("p") && Hears("sp"));
  EXPECT_EQ(HeardCommands(server, "p").back().po, ship.PowerLevel());
  EXPECT_EQ(HeardCommands(server, "sp").back().du, 7);

  // A copy taken before anything is lost, to compare later ships and the total loss with.
  const PerSlot whole = Match().shipHPMaxs;
  for (int slot = 1; slot < kLineupSize; ++slot) {
    // Zero health loses the ship in play. In the first turn ship 0 goes and ship 1 follows with
    // its full health, and one more "s" tells the server which slot flies now.
    ship.Health->SetHealthCurrent(0);
    EXPECT_EQ(Match().GetHpCurrents()[slot], whole[slot]) << "the next ship is not the wreck";
    ASSERT_TRUE(ui.Until([&] { return !ship.IsDead(); }));
    EXPECT_EQ(ship.AttackComp->typeShip, ShipIndex(slot));
    EXPECT_EQ(ship.HealthCurrent(), whole[slot]);
    ASSERT_TRUE(Hears("s", slot));
    EXPECT_EQ(HeardCommands(server, "s").back().sU, slot);
  }
  EXPECT_EQ(Strip("Own"), "xxo");
  ship.Health->SetHealthCurrent(0);
  EXPECT_FALSE(versus::GameplayPvpUiManager::Instance()->HasEnded()) << "the room decides";
  ASSERT_TRUE(ui.WaitFor("Result/Prompt/Replay", 20));
  ui.Seconds(0.5f);
  ui.Picture("private_loss");
  EXPECT_TRUE(Driver::Find("Result/Lost") && !Driver::Find("Result/Won"));
  // All three ships were lost from full health, so the loss shown is the sum of their maximums.
  EXPECT_EQ(ui.TextOf("Me/HpLoss/Value"), std::to_string(whole[0] + whole[1] + whole[2]));
  const std::vector<std::string> reports = server.Heard("as9");
  ASSERT_EQ(reports.size(), 1u);
  EXPECT_GT(protocol::FromFrame<protocol::PlayArena>(engine::Json::Parse(reports[0])).ke, 0);

  ui.Tap("Prompt/Replay");
  ASSERT_TRUE(Hears("rp"));
  // The rematch begins once both sides have sent "rp". The rival repeats the wD it joined with.
  rival->Say({.c = "rp", .wD = rival->join.wD});
  ASSERT_TRUE(ui.Until([] { return Driver::Find("pvpDetailWaiting"); }, 30));
  ASSERT_TRUE(BattleBegins());
  EXPECT_EQ(Strip("Own"), "ooo");
  EXPECT_EQ(Player::Instance()->HealthMax(), whole[0]);
}

TEST_F(ArenaDuel, TheOpponentsPanelAndTheClockFollowTheRoom) {
  ASSERT_NO_FATAL_FAILURE(Meet());
  ASSERT_TRUE(BattleBegins());
  // Held until the test ends, so that the ship is not lost while the opponent's side is tried out.
  const engine::Token safe = Player::Instance()->untouchable.Ask();
  EXPECT_TRUE(Shows("Opponent/Health", "300/300"));
  // Slots count from 0, so sU = 1 is the second ship, with 150 of its 400. The first has 0 left
  // and turns grey, which gives "xoo".
  rival->Say({.c = "ss", .hp = PerSlot{0, 150, 500}, .sU = 1, .po = 5});
  rival->Say({.c = "w", .w = 7});
  EXPECT_TRUE(Shows("Opponent/Health", "150/400"));
  EXPECT_TRUE(Shows("Opponent/Wave", "WAVE 7"));
  EXPECT_EQ(Strip("Opponent"), "xoo");
  rival->Say({.c = "sp", .du = 3});
  EXPECT_TRUE(ui.Until([] { return Driver::Find("Opponent/Power/Glow"); }));

  rival->Say({.c = "a", .t = 1, .d = "{PvPCId:4}"});
  EXPECT_TRUE(ui.Until([] { return !Effects().empty(); }, 20));
  ui.Seconds(1.5f);
  ui.Picture("attacked");

  const engine::Image& away = *Driver::Find("Top/Disconnected")->Get<engine::Image>();
  rival->Push(protocol::PvPCode::UserDisconnected);
  EXPECT_TRUE(ui.Until([&] { return away.color.a > 0; }));
  rival->Push(protocol::PvPCode::Penalty);
  ASSERT_TRUE(ui.Until([] { return Driver::Find("Top/Penalty"); }));
  // Compares texts, not times. That works because minutes and seconds have two digits each, so
  // "00:44" sorts before "00:45".
  EXPECT_LE(ui.TextOf("Clock/Text"), "00:45");
  ui.Picture("penalty");
  // A sign of life from the rival takes the disconnected mark away again. Its wave 8 is what the
  // result shows later.
  rival->Say({.c = "w", .w = 8});
  EXPECT_TRUE(ui.Until([&] { return away.color.a == 0; }));
  EXPECT_FALSE(Driver::Find("Clock/Pulse"));
  ASSERT_TRUE(ui.Until([] { return static_cast<bool>(engine::Audio().music); }));
  // Remembered now, because the lobby's music is compared with it at the end.
  const auto ofBattle = engine::Audio().music->clip;
  // At most 45 seconds were left, so at most 8 remain after this, and the clock begins to pulse.
  server.PassTime(engine::TimeSpan::Seconds(37));
  EXPECT_TRUE(ui.Until([] { return Driver::Find("Clock/Pulse"); }));

  // The rival's "d" ends the match in the player's favor.
  rival->Say({.c = "d"});
  ASSERT_TRUE(ui.WaitFor("Result/Prompt/Leave", 20));
  EXPECT_TRUE(Driver::Find("Result/Won"));
  EXPECT_EQ(engine::Audio().Level(engine::SoundGroup::SFX), -80) << "the battle is unheard behind it";
  EXPECT_EQ(ui.TextOf("Enemy/Wave/Value"), "8");
  ui.Tap("Prompt/Leave");
  EXPECT_TRUE(Hears("l"));
  ui.Tap("Result/Next");
  EXPECT_TRUE(ReachesLobby());
  ASSERT_TRUE(engine::Audio().music);
  EXPECT_NE(engine::Audio().music->clip, ofBattle) << "the menu's music plays";
}

TEST_F(ArenaDuel, AResultThatIsLostIsAskedForAgain) {
  ASSERT_NO_FATAL_FAILURE(Meet());
  ASSERT_TRUE(BattleBegins());
  const engine::Token safe = Player::Instance()->untouchable.Ask();
  // Ends the room without sending a result. Every seat but the rival's has won, so the screen can
  // only show a win if the game asks the server.
  WithRoom([&](standin::arena::Room& room) {
    room.phase = PvP5StateEnum::EndPvP;
    for (standin::arena::Seat& seat : room.seats) seat.won = seat.user.k != rival->id;
  });
  EXPECT_TRUE(ui.WaitFor("Result/Next", 20));
  EXPECT_TRUE(Driver::Find("Result/Won"));
}

TEST_F(ArenaDuel, AMatchWhoseResultNeverComesIsLeftSoonAfterItsTime) {
  ASSERT_NO_FATAL_FAILURE(Meet());
  ASSERT_TRUE(BattleBegins());
  const engine::Token safe = Player::Instance()->untouchable.Ask();
  WithRoom([](standin::arena::Room& room) { ++room.round; });  // it forgets to end
  // Five seconds after the time has passed the battle must still stand, to give a late result a
  // chance. Then ReachesLobby allows 30 seconds for leaving it.
  server.PassTime(engine::TimeSpan::Seconds(303));
  ui.Seconds(5);
  EXPECT_TRUE(KtSceneSystem::IsScene(SceneName::NEW_Gameplay_PvP));
  EXPECT_TRUE(ReachesLobby());
}

TEST_F(ArenaDuel, ARematchNeedsALineAndSaysIfTheRivalIsGone) {
  ASSERT_NO_FATAL_FAILURE(Meet());
  ASSERT_TRUE(BattleBegins());
  rival->Say({.c = "d"});
  ASSERT_TRUE(ui.WaitFor("Prompt/Replay", 20));
  // Without a line the tap must not show that the game waits for an answer. The same tap works
  // once it is online again.
  GoOffline();
  ui.Tap("Prompt/Replay");
  EXPECT_FALSE(Driver::Find("Prompt/Waiting"));
  ASSERT_TRUE(GoOnline());
  ui.Tap("Prompt/Replay");
  ASSERT_TRUE(Hears("rp"));
  EXPECT_TRUE(Driver::Find("Prompt/Waiting"));
  rival->LoseConnection();  // its game was killed
  // The server gives up a lost player only after this time, and only then can the prompt say that
  // the rival is gone.
  server.PassTime(engine::TimeSpan::Seconds(standin::arena::kLongestAbsence));
  EXPECT_TRUE(ui.Until([] { return Driver::Find("Prompt/Gone"); }));
  EXPECT_FALSE(Driver::Find("Prompt/Waiting"));
  ui.Seconds(0.5f);
  ui.Picture("rematch_gone");
}

TEST_F(ArenaDuel, AnOpponentWhoLeavesInTheCountdownLocksNobodyIn) {
  ASSERT_NO_FATAL_FAILURE(Meet());
  // The result arrives during the countdown, before any battle has begun, and must still open a
  // way out.
  rival->Push(protocol::PvPCode::Result, protocol::ResultPvPData{.wi = true});
  ASSERT_TRUE(ui.WaitFor("Result/Next", 20));
  ui.Tap("Result/Next");
  EXPECT_TRUE(ReachesLobby());
}

// Killed, it would not know what the match has cost.
TEST_F(ArenaDuel, APhoneThatFillsUpDuringTheSearchBeginsNoMatch) {
  PvPWSExtension::CreatePrivateRoomPvP();
  ASSERT_TRUE(Settle());
  const engine::LogCapture log;
  // The disk fills up after the room is made but before the rival joins, so the game has to stop
  // at the start of the match.
  const FullDisk full;
  rival.emplace(server);
  rival->JoinPrivate(Match().roomID);
  EXPECT_FALSE(BattleBegins());
}

TEST_F(ArenaDuel, APhoneThatFillsUpDuringAMatchEndsItAlsoOnABadLineAndBeginsNoRematch) {
  ASSERT_NO_FATAL_FAILURE(Meet());
  ASSERT_TRUE(BattleBegins());
  const engine::LogCapture log;
  const FullDisk full;
  // Gives the game something to write while the disk is full.
  engine::Prefs().Set("music", 1);
  ui.Seconds(5);
  server.Cut();
  // Waits for the loss of the line first. Otherwise the next wait would be met by the old
  // connection before the cut was noticed.
  ASSERT_TRUE(ui.Until([] { return !Login::Get().IsOnline(); }));
  ASSERT_TRUE(ui.Until([] { return Login::Get().IsOnline(); }));
  rival->Say({.c = "d"});
  ASSERT_TRUE(ui.WaitFor("Prompt/Replay", 20));
  ui.Tap("Prompt/Replay");
  EXPECT_TRUE(ui.Until([] { return ToastSays(engine::Texts::Of("notice-no-room")); }, 1));
  // The toast alone is not enough: no request may have reached the server either.
  EXPECT_TRUE(HeardCommands(server, "rp").empty());
}

TEST_F(ArenaDuel, AResultThatComesBeforeTheBattleIsShownInIt) {
  // Sets the end of the match before its scene loads, as if the result had come early. No rival is
  // needed for that.
  PvPWSExtension::State().isEndedGame = true;
  Match().ShowPvPDetail();
  LoadMatchScene();
  ASSERT_TRUE(ui.WaitFor("Result/Next", 20));
  EXPECT_TRUE(Driver::Find("Result/Lost"));
  ui.Tap("Result/Next");
  EXPECT_TRUE(ReachesLobby());
}

TEST_F(ArenaDuel, ANoteThatIsUnreadWaitsForTheEndOfTheMatch) {
  // The note is shown but never answered, so it has to appear again once the match is over and the
  // lobby is back.
  SessionVoice::Instance()->Note("Your device is full");
  ASSERT_TRUE(ui.WaitFor("Note/Ok"));
  PvPWSExtension::State().isEndedGame = true;
  Match().ShowPvPDetail();
  LoadMatchScene();
  ASSERT_TRUE(ui.WaitFor("Result/Next", 20));
  ui.Tap("Result/Next");
  ASSERT_TRUE(Reaches(SceneName::PvP_Room));
  EXPECT_TRUE(ui.WaitFor("Note/Ok"));
}

TEST_F(ArenaDuel, WithTheLevelToolNoOpponentIsAwaited) {
  LoadMatchScene();
  ASSERT_TRUE(Reaches(SceneName::NEW_Gameplay_PvP));
  engine::Clone(
      *engine::Templates::Get().Build("Tool", engine::Json::Parse(R"({"LevelToolManagerNEW": {}})")));
  // These are 30 seconds at 60 frames each. Without the tool, a battle that nobody joins is left
  // for the lobby, as the next test shows.
  game->Run(30 * 60);
  EXPECT_TRUE(KtSceneSystem::IsScene(SceneName::NEW_Gameplay_PvP));
}

TEST_F(ArenaDuel, ABattleThatNeverStartsIsLeft) {
  SceneObject& menuBar = engine::Clone(*engine::TemplateRef("kit/top_bar"));
  // Kept across scene changes, so that the same bar can be seen hidden in the battle and shown
  // again in the lobby.
  engine::App().scenes.Keep(menuBar);
  const auto isBarShown = [&] { return menuBar.Get<engine::FadeGroup>()->alpha == 1; };
  Match().ShowPvPDetail();
  LoadMatchScene();
  ASSERT_TRUE(Reaches(SceneName::NEW_Gameplay_PvP));
  ui.Seconds(1);
  EXPECT_FALSE(isBarShown());
  ui.Picture("versus_waiting");
  EXPECT_TRUE(ReachesLobby());
  EXPECT_TRUE(isBarShown());
  EXPECT_TRUE(Hears("l"));
}

TEST_F(ArenaDuel, AReconnectGoesOnWithTheShipAndWaveOfTheRoom) {
  ASSERT_NO_FATAL_FAILURE(Meet());
  ASSERT_TRUE(AwaitStart(server));
  // Sets by hand what a reconnect would have brought: the second ship with 17 health, power 2 and
  // wave 31. Loading the empty scene then makes the battle start anew from these values.
  Match().shipCurrentIndex = 1, Match().powerStart = 2, Match().waveStartIndex = 31;
  Match().shipHPCurrents[1] = 17;
  game->Load("Empty");
  LoadMatchScene();
  ASSERT_TRUE(Reaches(SceneName::NEW_Gameplay_PvP) && Shows("Own/Wave", "WAVE 31"));
  const Player& ship = *Player::Instance();
  EXPECT_EQ(ship.AttackComp->typeShip, ShipIndex(1));
  EXPECT_EQ(ship.HealthCurrent(), 17);
  EXPECT_EQ(ship.PowerLevel(), 2);
  EXPECT_EQ(Strip("Own"), "xoo");
  ASSERT_TRUE(Hears("w"));
  EXPECT_EQ(HeardCommands(server, "w").back().w, 31);

  EXPECT_TRUE(TickUntil([&] {
    // Set again in every turn of the wait, because an answer from the server could renew the time
    // and end the silence.
    PvPWSExtension::State().lastTimeResPvP = engine::Time().realTime - 7;
    return !HeardCommands(server, "rc").empty();
  })) << "a silent room is asked for a reconnect";
}

}  // namespace
}  // namespace game::pvp
