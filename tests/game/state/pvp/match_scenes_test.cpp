// The ways between lobby, battle and home, on scenes that have their names and nothing in them.
#include <fstream>

#include "engine/draw/screen.h"
#include "engine/file/preferences.h"
#include "game/app/back_system.h"
#include "game/app/game_manager.h"
#include "game/app/loading.h"
#include "game/app/progress.h"
#include "game/state/pvp/match/match_scene.h"
#include "game/state/pvp/season/pvp_manager.h"
#include "game/state/ships/ship_data_manager.h"
#include "tests/game/pvp_match.h"

namespace {

using namespace game;
using namespace game::pvp;
using namespace game::pvp::PvPWSExtension;

// A whole game with a scene system, a lobby and a battle, driven tick by tick on a manual clock.
// What the lobby's own objects would do, such as opening the battle at the countdown, the tests
// attach by hand.
struct MatchScenes : testing::Test, engine::Referable {
  void SetUp() override {
    std::filesystem::create_directories(folder.path + "/assets/scenes");
    // Config, texts and sorting layers are the real ones, linked into the folder; only the scenes
    // are replaced.
    for (const std::string part : {"assets/config", "assets/texts", "assets/sorting_layers.json"})
      std::filesystem::create_directory_symlink(std::filesystem::absolute(part), folder.path + "/" + part);
    for (const std::string scene : {"Home", "PvP_Room", "NEW_Gameplay_PvP", "LoadStart"})
      std::ofstream(folder.path + "/assets/scenes/" + scene + ".json") << R"({"children": {}})";
    game.emplace(engine::GameOptions{.assets = folder.path + "/assets",
                                     .data = folder.path + "/data",
                                     .manualClock = engine::Clock::Manual{}});
    game->Add<engine::Screen>();
    game->Load("Home");
    // WaitScene must outlive each scene change, so it sits on an object that the scene system
    // keeps. Its loading controller is set by hand, because no scene lays it out.
    engine::SceneObject& router = engine::MakeObject("Router");
    router.Add<WaitScene>().loading = &router.Add<LoadingController>();
    game->scenes.Keep(router);
    server.Join();
    ASSERT_TRUE(GoOnline());
    // Notices are strung together, so an empty string proves that the player was told nothing at
    // all.
    MatchNews().told.Add(this, [this](const MatchNotice& notice) { told += notice.text; });
  }
  static bool Reaches(SceneName scene) {
    return TickUntil([scene] { return KtSceneSystem::IsScene(scene); });
  }
  bool PlayAMatch() {
    // This has to listen before the rival starts the match, or the countdown would pass and nobody
    // would open the battle. It stays attached, so a second countdown in the same test opens the
    // battle again.
    MatchNews().countdownBegan.Add(this, &LoadMatchScene);
    KtSceneSystem::LoadScene(SceneName::PvP_Room);
    return Reaches(SceneName::PvP_Room) && rival.emplace(server).StartMatch() &&
           Reaches(SceneName::NEW_Gameplay_PvP);
  }

  // Stands for starting the app anew within the same process. The ping flag is cleared by hand
  // since it would otherwise survive, and LoadNextScene comes last because it picks its goal by
  // what the login and the preferences say.
  bool LogsInAgain() {
    KtSceneSystem::LoadScene(SceneName::LoadStart);
    KtPvPConfig::Instance()->usingPvPPing = false;
    if (!Reaches(SceneName::LoadStart) || !GoOnline()) return false;
    engine::Prefs().Set("Tutorial", 1);
    CampaignProgress::Get().passed = 20;  // the login has read the account
    WaitScene::Instance()->LoadNextScene();
    return true;
  }

  // The order matters: members are destroyed from the last to the first, so the rival and the game
  // go before the server and the folder they use.
  TestFolder folder{"scenes"};
  TestServer server;
  std::optional<engine::Game> game;
  std::optional<Rival> rival;
  std::string told;
};

TEST_F(MatchScenes, AnInvitationLeadsToTheLobbyWhichAloneJoins) {
  KtPvPConfig& config = *KtPvPConfig::Instance();
  EXPECT_FALSE(config.HasLineup());
  // Slots 1 and 2 get ships that are still locked, so three filled slots alone do not make a
  // lineup.
  for (const int slot : {0, 1, 2}) config.SetShipInSlot(slot, slot);
  EXPECT_FALSE(config.HasLineup()) << "two are locked";
  for (const int ship : {1, 2}) ShipDataManager::UnlockShip(ShipIndex(ship));
  EXPECT_TRUE(config.HasLineup());
  // The jump only notes the room and opens the lobby. No join, which is an a4 frame, may have been
  // sent by then, or the room would be joined twice.
  config.JumpToFindingPlayer("123");
  ASSERT_TRUE(Reaches(SceneName::PvP_Room) && Settle());
  EXPECT_TRUE(config.instanceShowFinding && config.roomID == "123" && server.Heard("a4").empty());

  int findings = 0;
  MatchNews().findingBegan.Add(this, [&] { ++findings; });
  CreatePrivateRoomPvP();
  ASSERT_TRUE(Settle());
  EXPECT_EQ(findings, 1);
  EXPECT_EQ(PrivateRoom().size(), 6u);
  LeftRoomPvP();
  EXPECT_EQ(PrivateRoom(), "");
}

// In the lobby, on a line that takes most of a second. Whoever is in a match that he does not see loses it.
TEST_F(MatchScenes, WhoeverHasLeftASearchIsInNoMatchAndCanSearchAgainAtOnce) {
  const struct {
    const char* how;
    std::function<void()> leave;
  } ways[] = {
      {"cancels", [] { LeftRoomPvP(); }},
      {"goes home", [] { WaitScene::Instance()->LoadScene(SceneName::Home); }},
      {"puts the phone away", [this] { game->paused.Raise(true), game->paused.Raise(false); }},
      {"cancels on a dead line", [] { GoOffline(), LeftRoomPvP(); }},
  };
  // Asks the server, because the game could believe that it has left while the room still counts
  // the player in.
  const auto isInMatch = [this] {
    bool isIn = false;
    server.AsPlayer([&](standin::Context& c) { isIn = standin::arena::IsInBattle(c); });
    return isIn;
  };
  int countdowns = 0;
  MatchNews().countdownBegan.Add(this, [&] { ++countdowns; });
  for (const auto& [how, leave] : ways) {
    for (const bool isAnswered : {false, true}) {
      SCOPED_TRACE(std::string(how) + (isAnswered ? "" : " before the room has answered"));
      server.Behave({.seconds = 0.7f});
      KtSceneSystem::LoadScene(SceneName::PvP_Room);
      ASSERT_TRUE(Reaches(SceneName::PvP_Room));
      JoinPublicRoomPvP();
      // Without this wait the player leaves while the join is still unanswered, so the leaving has
      // to catch up with the room later.
      if (isAnswered) ASSERT_TRUE(TickUntil([] { return !State().joining; }));
      leave();
      // Ten seconds at 60 ticks each, far more than the 0.7 of the line, so a late countdown would
      // have shown up by then.
      for (int tick = 0; tick < 10 * 60; ++tick) game->Tick();
      // One of the ways cuts the line, so the leaving can only be finished after a new login.
      ASSERT_TRUE(GoOnline() && TickUntil([] { return !State().isLeaving; }));
      for (int tick = 0; tick < 10 * 60; ++tick) game->Tick();
      EXPECT_FALSE(isInMatch() || countdowns > 0 || KtPvPConfig::Instance()->usingPvPPing);
    }
  }

  // The first room is full at once, and its countdown is on the way as the player asks for another.
  server.Behave({.seconds = 0.7f});
  rival.emplace(server);
  rival->JoinPublic();
  KtSceneSystem::LoadScene(SceneName::PvP_Room);
  ASSERT_TRUE(Reaches(SceneName::PvP_Room));
  // The searches above have been heard too, so the new join is recognised by the count going up.
  const size_t joins = server.Heard("a4").size();
  JoinPublicRoomPvP();
  ASSERT_TRUE(TickUntil([&] { return server.Heard("a4").size() > joins; }));
  // The server has the join, but its answer is still travelling. The countdown of that first room
  // must not be taken for one of the private room.
  CreatePrivateRoomPvP();
  ASSERT_TRUE(TickUntil([] { return !PrivateRoom().empty(); }));
  for (int tick = 0; tick < 10 * 60; ++tick) game->Tick();
  EXPECT_EQ(countdowns, 0);
  // The private room itself still has to work, and its countdown is the only one that is heard.
  rival->JoinPrivate(PrivateRoom());
  EXPECT_TRUE(TickUntil([&] { return countdowns == 1; }));
}

TEST_F(MatchScenes, ARoomIsNotTakenForGoneAfterSearchesThatWereLeftOnASlowLine) {
  // Lets the sockets and the server have a turn at each tick, so that game time does not run ahead
  // of the messages.
  const auto wait = [this](int seconds) {
    for (int tick = 0; tick < seconds * 60; ++tick) {
      game->Tick();
      engine::Traffic::LetSocketsWork();
      server.With([](standin::Accounts&) {});
    }
  };
  server.Behave({.seconds = 3.2f});
  KtSceneSystem::LoadScene(SceneName::PvP_Room);
  ASSERT_TRUE(Reaches(SceneName::PvP_Room));
  // A search lasts one second and is followed by one second of rest, while the line takes 3.2. The
  // answer to the first search therefore arrives during the second, and must not be held against
  // the room created at the end.
  for (int search = 0; search < 3; ++search) JoinPublicRoomPvP(), wait(1), LeftRoomPvP(), wait(1);
  CreatePrivateRoomPvP();
  wait(10);
  EXPECT_EQ(told, "");
  EXPECT_FALSE(PrivateRoom().empty());
}

TEST_F(MatchScenes, AFriendFindsThePrivateRoomOfAPlayerWhoIsTellingHimItsNumber) {
  KtSceneSystem::LoadScene(SceneName::PvP_Room);
  ASSERT_TRUE(Reaches(SceneName::PvP_Room));
  CreatePrivateRoomPvP();
  ASSERT_TRUE(TickUntil([] { return !PrivateRoom().empty(); }));
  // He switches to another app to pass on the number. Unlike a public search, a private room has
  // to survive this.
  game->paused.Raise(true), game->paused.Raise(false);
  rival.emplace(server).JoinPrivate(PrivateRoom());
  EXPECT_TRUE(AwaitStart(server));
}

TEST_F(MatchScenes, TheBackKeyLeavesTheLobbyOnceStageFiveIsPassed) {
  KtSceneSystem::LoadScene(SceneName::PvP_Room);
  ASSERT_TRUE(Reaches(SceneName::PvP_Room));
  // Stage 4 comes first, since after stage 5 the back key has left the lobby and there would be
  // nothing more to test.
  for (const int passed : {4, 5}) {
    CampaignProgress::Get().passed = passed;
    BackSystem::Instance()->Pop();
    for (int tick = 0; tick < 60; ++tick) game->Tick();
    EXPECT_EQ(KtSceneSystem::IsScene(SceneName::Home), passed == 5) << passed;
  }
}

TEST_F(MatchScenes, AReplayPassesThroughTheLobbyAndStartsClean) {
  ASSERT_TRUE(PlayAMatch());
  KtPvPConfig& config = *KtPvPConfig::Instance();
  bool isOffered = false, startsClean = false;
  MatchNews().replayOffered.Add(this, [&] { isOffered = true; });
  // Leaves the rival with two lost ships and slot 2 in use, so that remains of the first match
  // would show in the second.
  rival->Say({.c = "ss", .hp = PerSlot{0, 0, 9}, .sU = 2});
  rival->Say({.c = "d"});
  rival->Say({.c = "rp", .wD = rival->join.wD});
  ASSERT_TRUE(TickUntil([&] { return isOffered; }));
  const std::string firstLevel = config.pvpLevelRuntimeDatas->ToString();
  // Looks at the moment the countdown begins: the lobby must be open and the ended state already
  // cleared.
  MatchNews().countdownBegan.Add(
      this, [&] { startsClean = KtSceneSystem::IsScene(SceneName::PvP_Room) && !State().isEndedGame; });
  ReplayPvP();
  ASSERT_TRUE(TickUntil([&] { return startsClean; }) && AwaitStart(server));
  EXPECT_NE(config.pvpLevelRuntimeDatas->ToString(), firstLevel);
  // The opponent is back at the health it joined with, not at the 0, 0, 9 of the first match.
  EXPECT_EQ(config.GetFirstOtherUserData()->shipHPCurrents, rival->join.hp);
}

TEST_F(MatchScenes, AMatchThatRunsOverTheSeasonsEndCountsForItAndIsTheLast) {
  constexpr float kLeft = 60;  // seconds, as it begins
  // The server gives the time left in et, in milliseconds. With 3,600,000 of them the clock would
  // move on by 3600 - 60 = 3540 seconds.
  server.PassTime(engine::TimeSpan::Seconds(Await(Ask(protocol::GetSeasonData{}))->et / 1000. - kLeft));
  ASSERT_TRUE(PlayAMatch());
  // The season ends here while the match is still undecided.
  server.PassTime(engine::TimeSpan::Seconds(kLeft));
  rival->Say({.c = "d"});
  ASSERT_TRUE(TickUntil([] { return State().isEndedGame; }));
  ASSERT_TRUE(Await(Ask(protocol::GetSeasonData{}))) << "as a login during the match does";

  const size_t joins = server.Heard("a4").size(), rooms = server.Heard("a6").size();
  // Each way into a new match must tell the player about the reward, end in the lobby and send no
  // request. The plus turns the lambda into a plain function pointer like the other three.
  for (void (*enter)() :
       {&ReplayPvP, &JoinPublicRoomPvP, &CreatePrivateRoomPvP, +[] { JoinPrivateRoomPvP("7"); }}) {
    told.clear();
    enter();
    EXPECT_EQ(told, "Please claim the season reward and reset to play the new season");
    ASSERT_TRUE(Reaches(SceneName::PvP_Room) && Settle());
  }
  EXPECT_EQ(server.Heard("a4").size() + server.Heard("a6").size(), joins + rooms);
  EXPECT_TRUE(HeardCommands(server, "rp").empty());
  EXPECT_EQ(HeardCommands(server, "l").size(), 1u) << "the opponent does not wait";
  EXPECT_EQ(Await(Ask(protocol::GetSeasonData{}))->op, 37);
}

TEST_F(MatchScenes, ALoginLeadsBackIntoTheBattleOrHomeIfItIsGone) {
  ASSERT_TRUE(PlayAMatch());
  // Slot and wave are what the login has to restore; slot 1 holds ship number 2.
  ChangeShipPvP(1);
  NextWavePvP(5);
  ASSERT_TRUE(Settle());
  ASSERT_TRUE(LosesLine(server) && LogsInAgain());
  ASSERT_TRUE(Reaches(SceneName::NEW_Gameplay_PvP));
  EXPECT_EQ(GameManager::ShipUsing(), ShipNumber(2));
  EXPECT_EQ(KtPvPConfig::Instance()->waveStartIndex, 5);
  EXPECT_TRUE(State().isReadyPlayPvP);

  LeftRoomPvP();
  // The flag promises a battle, but the room has just been left, so none will come.
  WebSocketManager::Get().IsReconnectToPvPGameplay = true;
  WaitScene::Instance()->LoadNextScene();
  // This is just short of ten seconds, during which the loading still waits for the battle before
  // it gives up and goes home.
  for (int tick = 0; tick < 590; ++tick) game->Tick();
  EXPECT_FALSE(KtSceneSystem::IsScene(SceneName::Home));
  EXPECT_TRUE(Reaches(SceneName::Home));
}

TEST_F(MatchScenes, ALoginLeadsOnceToTheResultOfAMatchThatWasDecidedMeanwhile) {
  ASSERT_TRUE(PlayAMatch() && LosesLine(server));
  // Said while the player is away, so the result can only reach him with the next login.
  rival->Say({.c = "d"});
  ASSERT_TRUE(LogsInAgain());
  ASSERT_TRUE(Reaches(SceneName::NEW_Gameplay_PvP));
  ASSERT_TRUE(TickUntil([] { return State().isEndedGame; }));
  EXPECT_TRUE(State().hasWon);
  ASSERT_TRUE(LosesLine(server));
  bool& leadsBack = WebSocketManager::Get().IsReconnectToPvPGameplay;
  leadsBack = true;  // since a login in a menu, where nothing takes it up
  ASSERT_TRUE(GoOnline());
  // A login that finds no running match takes the flag back, or the next scene change would wait
  // for a battle again.
  EXPECT_FALSE(leadsBack);
}

TEST_F(MatchScenes, ARoomThatIsGoneSendsTheBattleBackToTheLobby) {
  ASSERT_TRUE(PlayAMatch());
  const TestBattle battle;
  // The room's end arrives as a push that answers no request of the player.
  server.SayToPlayer(R"({"c":"a5","s":9})");
  ASSERT_TRUE(Reaches(SceneName::PvP_Room));
  EXPECT_EQ(told, "This room no longer exists!");
  EXPECT_FALSE(KtPvPConfig::Instance()->usingPvPPing);
}

TEST_F(MatchScenes, ARoomThatEndsBehindTheLoadingScreenIsLeft) {
  ASSERT_TRUE(PlayAMatch());
  // Holds the loading screen, so that the room ends before the battle can be shown.
  WaitScene::Instance()->IsHoldingShowLoading = true;
  rival->Push(protocol::PvPCode::Room, protocol::RoomData{.st = PvP5StateEnum::EndPvP});
  ASSERT_TRUE(Reaches(SceneName::PvP_Room) && Settle());
  EXPECT_EQ(told, "The arena battle could not be loaded!");
  // The room hears exactly one leave, so it does not go on counting a player who never got into
  // the battle.
  EXPECT_EQ(HeardCommands(server, "l").size(), 1u);
}

TEST_F(MatchScenes, TheVersusScreenCostsTenEnergyOrNothing) {
  // 12 - 10 leaves 2, while 9 are too few and stay untouched instead of going below zero.
  for (const auto& [before, after] : {std::pair(12, 2), {9, 9}}) {
    server.Give("energy", before);
    KtPvPConfig::Instance()->ShowPvPDetail();
    ASSERT_TRUE(Settle());
    EXPECT_EQ(DataManager::GetDataInt("energy"), after);
  }
}

}  // namespace
