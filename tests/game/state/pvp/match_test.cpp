// Whole matches between the game and the stand-in, without screens.
#include <set>

#include "game/core/game_event_manager.h"
#include "game/state/pvp/season/pvp_manager.h"
#include "tests/game/pvp_match.h"

namespace {

using namespace game;
using namespace game::pvp;
using namespace game::pvp::PvPWSExtension;
using engine::TimeSpan;
using protocol::PvPCode;

struct Match : OnlineTest, engine::Referable {
  void SetUp() override {
    ASSERT_TRUE(GoOnline());
    MatchNews().ended.Add(this, [this](bool won) { results.push_back(won); });
    MatchNews().told.Add(this, [this](const MatchNotice& notice) { told.push_back(notice.text); });
    MatchNews().attacked.Add(this, [this](const std::string& card) { cards.push_back(card); });
  }
  bool AwaitResult() {
    return TickUntil([this] { return !results.empty(); });
  }
  // Follows the pointer without a check, so a room must have named an opponent before this is
  // called.
  const OtherUserPvPRuntimeData& Opponent() { return *Config().GetFirstOtherUserData(); }
  KtPvPConfig& Config() { return *KtPvPConfig::Instance(); }

  Rival rival{server};
  TestBattle battle;
  std::vector<bool> results;
  std::vector<std::string> told, cards;
};

TEST_F(Match, ShowsWhatTheOpponentDoesUntilItsLastShipIsLost) {
  std::string raised;
  // The name is captured by value, since the loop variable changes while the listeners stay. SEGUL
  // is listened to in order to show that a winner never raises it.
  for (const char* name : {"LevelWin", "SEGUW", "SEGUL"})
    GameEventManager::StartListening(name, this, [&raised, name] { raised += std::string(name) + " "; });
  ASSERT_TRUE(rival.StartMatch());
  EXPECT_TRUE(State().isReadyPlayPvP && State().isPrivateMode);
  EXPECT_EQ(Config().TimeRemainPvP(), 303);
  EXPECT_EQ(Config().GetOtherUserData()->n, "Rival");
  EXPECT_EQ((*Config().GetFirstListShipOtherUser())[2], ShipNumber(7));

  int superSeconds = 0;
  MatchNews().opponentSuper.Add(this, [&](const std::string&, int seconds) { superSeconds = seconds; });
  rival.Say({.c = "w", .w = 4});
  rival.Say({.c = "s", .sU = 1});
  rival.Say({.c = "ss", .hp = PerSlot{0, 100, 500}, .sU = 1, .po = 6});
  rival.Say({.c = "sp", .du = 7});
  rival.Say({.c = "a", .t = 1, .d = "{PvPCId:2}"});
  // The rival's commands pass through the server, so the state is compared only after they have
  // arrived.
  ASSERT_TRUE(Settle());
  EXPECT_EQ(Opponent().wave, 4);
  EXPECT_EQ(Opponent().power, 6);
  EXPECT_FLOAT_EQ(Opponent().FillAmountHP(), 0.25f);
  EXPECT_EQ(superSeconds, 7);
  EXPECT_EQ(cards, std::vector<std::string>{"{PvPCId:2}"});

  rival.Say({.c = "d"});
  ASSERT_TRUE(TickUntil([&] { return raised == "LevelWin SEGUW "; }));
  // The match is over, so neither the power nor the attack may be sent any more, and the repeated
  // result must not raise the event a second time.
  SetPowerPvP(3);
  UserAttack(1, "{PvPCId:3}");
  ReconnectPvP();  // brings the result again
  ASSERT_TRUE(Settle());
  EXPECT_EQ(results, std::vector{true});
  EXPECT_TRUE(HeardCommands(server, "p").empty() && HeardCommands(server, "a").empty());
}

TEST_F(Match, SpeaksTheRoomsWords) {
  // Ship indexes go out as numbers one higher, so index 4 is sent as 5. The -1 is refused and slot
  // 1 keeps its ship, which gives [5,2,3].
  Config().SetShipInSlot(0, 4);
  Config().SetShipInSlot(1, -1);
  // The keys are compared in the order they are written. Joining a private room sends r, its
  // number, where the other two send m.
  for (const auto& [join, code, keys] :
       {std::tuple(
            +[] { JoinPublicRoomPvP(); }, "a4", "c elo cp m wD sp hp sk sU po "),
        std::tuple(
            +[] { JoinPrivateRoomPvP("7"); }, "a4", "c elo cp r wD sp hp sk sU po "),
        std::tuple(
            +[] { CreatePrivateRoomPvP(); }, "a6", "c elo cp m wD sp hp sk sU po ")}) {
    join();
    ASSERT_TRUE(Settle());
    const Json frame = Json::Parse(server.Heard(code).back());
    std::string found;
    for (const auto& [key, value] : frame.Members()) found += key + " ";
    EXPECT_EQ(found, keys);
    EXPECT_EQ(frame.At("sp").Write(), "[5,2,3]");
    LeftRoomPvP();
    ASSERT_TRUE(Settle());
  }
  // Only the private join of room 7 fails, so over all three rounds there is one notice.
  EXPECT_EQ(told, std::vector<std::string>{"This room is already in battle or was canceled!"});

  // The 7.9 seconds of the super are cut to 7, not rounded.
  ReadStatePvP(), NextWavePvP(3), ChangeShipPvP(1), SetPowerPvP(4), UsingSuperPvP(7.9f);
  // The key tK is written only for the attack that was given a third argument.
  UserAttack(1, "x"), UserAttack(0, "y", "9"), UserDiePvP(), CreatePingPvP(), LeftRoomPvP();
  ASSERT_TRUE(Settle());
  const std::vector<std::string> heard = server.Heard("a5");
  for (const std::string d :
       {R"("u","t":1)", R"("w","w":3)", R"("s","sU":1)", R"("p","po":4)", R"("sp","du":7)",
        R"("a","t":1,"d":"x")", R"("a","t":0,"d":"y","tK":"9")", R"("d")", R"("i")", R"("l")"})
    EXPECT_TRUE(std::ranges::count(heard, R"({"c":"a5","d":{"c":)" + d + "}}")) << d;
  // An empty level text goes out as null rather than as an empty string.
  EXPECT_EQ(protocol::PvPFrame(protocol::PvPCommand{.c = "rp", .wD = ""}),
            R"({"c":"a5","d":{"c":"rp","wD":null}})");
}

TEST_F(Match, EndsByTheRoomsRules) {
  struct Case {
    const char* what;
    std::function<void()> play;
    bool won;
  };
  // Settle comes first, so that the room has heard all the moves before its clock jumps to the
  // end.
  const auto timeRunsOut = [this] { Settle(), PassTime(TimeSpan::Seconds(303)); };
  // With 5 health left the player is behind the rival whenever health decides.
  battle.own = {.slot = 2, .health = 5};
  // At the end of the time the wave is compared first and health only on equal waves: wave 2 wins
  // with 5 health, and without that lead the same 5 lose. An absence of 30 seconds loses the
  // match, but one that ends in time is forgiven.
  const std::vector<Case> cases{
      {"dies", [] { UserDiePvP(); }, false},
      {"the rival leaves", [&] { rival.Say({.c = "l"}); }, true},
      {"the rival stays away", [&] { rival.LoseConnection(), PassTime(TimeSpan::Seconds(30)); }, true},
      {"a wave ahead, with less health", [&] { NextWavePvP(2), SetShipDataPvP(), timeRunsOut(); }, true},
      {"level, with less health", [&] { SetShipDataPvP(), timeRunsOut(); }, false},
      {"the rival comes back ahead",
       [&] { rival.LoseConnection(), rival.Say({.c = "rc"}), rival.Say({.c = "w", .w = 2}), timeRunsOut(); },
       false},
  };
  for (const Case& one : cases) {
    // AwaitResult only asks whether there is a result, so one from the case before would satisfy
    // it at once.
    results.clear();
    ASSERT_TRUE(rival.StartMatch()) << one.what;
    one.play();
    ASSERT_TRUE(AwaitResult()) << one.what;
    EXPECT_EQ(results, std::vector{one.won}) << one.what;
  }
}

TEST_F(Match, APublicRoomPairsTwoPlayersOnTheFirstOnesLevel) {
  // The rival comes first, so its level is the one that both will play.
  rival.JoinPublic();
  JoinPublicRoomPvP();
  // The clock stands for the stand-in while nothing ticks, so no scripted opponent can come between.
  while (server.Heard("a4").empty()) std::this_thread::yield();
  ASSERT_TRUE(AwaitStart(server));
  EXPECT_EQ(Opponent().userName, rival.id);
  EXPECT_FALSE(State().isPrivateMode);
  EXPECT_EQ(Config().pvpLevelRuntimeDatas->ToString(), rival.join.wD);
}

TEST_F(Match, APlayerWhoLeavesAsAnOpponentComesIsNotDrawnIntoTheBattleAndLosesNone) {
  CreatePrivateRoomPvP();
  ASSERT_TRUE(Settle());
  bool begins = false;
  MatchNews().countdownBegan.Add(this, [&] { begins = true; });
  // The room is full now, so its countdown starts just as the player leaves.
  rival.JoinPrivate(Config().roomID);
  LeftRoomPvP();  // the countdown's push is on its way
  ASSERT_TRUE(Settle());
  EXPECT_FALSE(begins || Config().usingPvPPing);
  PvPManager::Get().Fetch();
  ASSERT_TRUE(Settle());
  // Without this check a failed reading would also show zero losses.
  EXPECT_TRUE(PvPManager::Get().GetRankingDataSuccess());
  EXPECT_EQ(PvPManager::Get().totalLose, 0);
}

// The battle never opened: its phone was dead before.
TEST_F(Match, OnlyWhoeverHasFlownInAMatchCanLoseIt) {
  // The round without a flight has to come first, because losses add up: the counter is 0 after it
  // and 1 after the second.
  for (const bool hasFlown : {false, true}) {
    ASSERT_TRUE(rival.StartMatch());
    if (hasFlown) NextWavePvP(1);
    ASSERT_TRUE(Settle() && LosesLine(server));
    PassTime(TimeSpan::Seconds(standin::arena::kLongestAbsence));
    ASSERT_TRUE(GoOnline());
    // The ranking would otherwise come from the cache and not show the match just decided.
    PvPManager::Get().ClearCache();
    PvPManager::Get().Fetch();
    ASSERT_TRUE(Settle());
    EXPECT_EQ(PvPManager::Get().totalLose, hasFlown);
  }
}

TEST_F(Match, ASearchFindsNoOpponentWhileThePlayerIsAway) {
  // Takes the room through its phases one after the other, the wait for players, the countdown and
  // the start, and then asks the server whether the rival is in a battle.
  const auto isInBattleLater = [this] {
    using namespace standin::arena;
    for (const double seconds : {kWaitForPlayers, kCountdown, kReady}) PassTime(TimeSpan::Seconds(seconds));
    bool isInBattle = false;
    server.As(rival.id, [&](standin::Context& c) { isInBattle = IsInBattle(c); });
    return isInBattle;
  };
  rival.JoinPublic();
  rival.LoseConnection();
  EXPECT_FALSE(isInBattleLater());
  // The search was only resting: once the rival is back it finds an opponent without joining
  // again.
  rival.Say({.c = "rc"});
  EXPECT_TRUE(isInBattleLater());
}

TEST_F(Match, ComesBackAfterALostConnectionWithTheLiveShip) {
  ASSERT_TRUE(rival.StartMatch());
  // The values of the ship in flight, which the game has to report by itself after the
  // reconnection.
  battle.own = {.slot = 1, .health = 42, .power = 5, .wave = 7};
  ASSERT_TRUE(LosesLine(server));
  // Both commands are given while the line is dead, so they have to be caught up on after the
  // login.
  rival.Say({.c = "w", .w = 3});
  rival.Say({.c = "a", .t = 1, .d = "{PvPCId:4}"});
  ASSERT_TRUE(GoOnline());
  ASSERT_TRUE(TickUntil([&] { return Opponent().wave == 3 && cards.size() == 1; }));
  ASSERT_TRUE(Settle());
  const protocol::PvPCommand ship = HeardCommands(server, "ss").back();
  // Slot 1 is in flight, so slot 0 counts as lost, and slot 2 has not been used and is still at
  // full health.
  EXPECT_EQ(ship.hp, (PerSlot{0, 42, Config().shipHPMaxs[2]}));
  EXPECT_EQ(ship.sU, 1);
  PassTime(TimeSpan::Seconds(303));  // wave 7 has arrived, and the absence is forgiven
  ASSERT_TRUE(AwaitResult());
  // The player's wave 7 beats the rival's 3.
  EXPECT_TRUE(results[0]);
}

TEST_F(Match, WhoeverWaitsForARematchHearsAfterABreakThatTheOpponentHasLeft) {
  ASSERT_TRUE(rival.StartMatch());
  rival.Say({.c = "d"});
  ASSERT_TRUE(TickUntil([&] { return !results.empty(); }));
  ReplayPvP();
  ASSERT_TRUE(Settle());
  bool isGone = false;
  MatchNews().opponentLeft.Add(this, [&] { isGone = true; });
  ASSERT_TRUE(LosesLine(server));
  // The push about this goes to a dead line, so the player can only learn of it after logging in
  // again.
  rival.Say({.c = "l"});
  ASSERT_TRUE(GoOnline());
  EXPECT_TRUE(TickUntil([&] { return isGone; }));
}

TEST_F(Match, PingsOnlyASilentRoomAndReportsHealthOnceASecond) {
  ASSERT_TRUE(rival.StartMatch());
  ASSERT_TRUE(Settle());
  // The server still hears the commands but does not answer them, so the only replies are those
  // that push makes up.
  server.Ignore("a5");
  // Counts how many commands of one kind are heard while the game runs for some seconds; eachTick
  // comes before each tick.
  const auto countDuring = [&](int seconds, const char* command, const std::function<void()>& eachTick) {
    const size_t before = HeardCommands(server, command).size();
    for (int tick = 0; tick < seconds * 60; ++tick) eachTick(), game->Tick();
    const size_t marks = HeardCommands(server, "a").size();
    UserAttack(1, "mark");  // all before it is heard once it is, and no tick passes meanwhile
    while (HeardCommands(server, "a").size() == marks) std::this_thread::yield();
    return HeardCommands(server, command).size() - before;
  };
  const auto push = [] { OnHandleResponsePvP(Json::Map{{"c", 14}}); };
  // The term 1 + tick % 7 lies between 1 and 7, so the exclusive or changes the health at each
  // tick. Of these 300 changes about five may be reported.
  EXPECT_NEAR(countDuring(5, "ss", [&] { battle.own.health ^= 1 + game->clock.tick % 7, push(); }), 5, 1);
  // The health now stands still, so at most the last change of the run before may follow.
  EXPECT_LE(countDuring(5, "ss", push), 1u);
  // Something arrives at each tick, so the room is not silent and no ping is needed.
  EXPECT_EQ(countDuring(5, "i", push), 0u);
  // With nothing arriving, 41 seconds bring about 20 pings, one every two seconds.
  EXPECT_NEAR(countDuring(41, "i", [] {}), 20, 1);
  EXPECT_TRUE(Login::Get().IsOnline());  // the session's own check for silence rests
}

TEST_F(Match, APenaltyOnlyShortensTheClockAlsoOneInServerTime) {
  // The server's clock is an hour behind the phone's, so end times cannot be compared with the
  // device's time directly.
  const int64_t serverNow = DeviceMilliseconds() - 3'600'000;
  const auto hear = [](PvPCode code, const auto& record) {
    OnHandleResponsePvP(protocol::PvPPayload(code, record));
  };
  // The end is given together with the server's present time, and only their difference counts: 65
  // seconds, shown as 01:05.
  hear(PvPCode::Room,
       protocol::RoomData{.st = PvP5StateEnum::OnGoing, .sE = serverNow + 65'000, .ti = serverNow});
  EXPECT_EQ(Config().GetTimeRemainString().text, "01:05");
  hear(PvPCode::Penalty, protocol::Nothing{});
  EXPECT_EQ(Config().GetTimeRemainString().seconds, 45);
  PassTime(TimeSpan::Seconds(10));
  // With 35 seconds left a second penalty changes nothing; it must not put the clock back to 45.
  hear(PvPCode::Penalty, protocol::Nothing{});
  EXPECT_EQ(Config().GetTimeRemainString().seconds, 35);
  // 40 seconds are more than the 35 left, and the display stops at zero instead of going below it.
  PassTime(TimeSpan::Seconds(40));
  EXPECT_EQ(Config().GetTimeRemainString().text, "00:00");

  ASSERT_TRUE(rival.StartMatch());
  rival.Say({.c = "w", .w = 31});  // it has cleared the level
  ASSERT_TRUE(Settle());
  EXPECT_EQ(Config().TimeRemainPvP(), 45);
  PassTime(TimeSpan::Seconds(45));
  ASSERT_TRUE(AwaitResult());
}

TEST_F(Match, GoesOnHoweverThePhonesDateIsSet) {
  ASSERT_TRUE(rival.StartMatch());
  const int left = Config().GetTimeRemainString().seconds;
  for (const int ahead : {10, -10}) {
    // The remaining time must not be worked out from the phone's date, or ten minutes ahead would
    // end the match at once.
    SetAhead(TimeSpan::Minutes(ahead));
    EXPECT_EQ(Config().GetTimeRemainString().seconds, left) << ahead;
  }
}

TEST_F(Match, AHostileOpponentsValuesAreBroughtIntoRange) {
  rival.join.wD = R"({"Turns":[{"L":99,"W":-1}],"ConfigIndex":0})";
  rival.JoinPublic();
  JoinPublicRoomPvP();
  while (server.Heard("a4").empty()) std::this_thread::yield();
  ASSERT_TRUE(AwaitStart(server));
  // The level sent had a single turn; it has to be brought to the full number before anybody flies
  // it.
  EXPECT_EQ(std::ssize(Config().pvpLevelRuntimeDatas.value().Turns), kTurnsOfLevel);

  // Nearly each field is out of range or badly formed, while k is the rival's real id, so the
  // record is taken up and must be corrected.
  const protocol::UserShipData wild{.cc = "../x",
                                    .k = rival.id,
                                    .n = "a\n" + std::string(999, 'b'),
                                    .sp = PerSlot{0, 9, INT_MIN},
                                    .hp = {-5, 7, INT_MAX},
                                    .po = 999,
                                    .sU = 3,
                                    .w = 250};
  // Neither the bare user nor the unknown one below may add an opponent; both dictionaries stay at
  // one entry.
  rival.Push(PvPCode::UserJoined, protocol::RoomData{.us = {wild, {.k = "bare"}}});
  rival.Push(PvPCode::UserShip, protocol::UserShipData{.k = "nobody"});
  // Health comes as a text where a list belongs, followed by an unknown code and an attack of 5000
  // open braces. None of it may stop the game.
  rival.Push(PvPCode::UserHealth, Json(Json::Map{{"k", rival.id}, {"hp", "full"}}));
  rival.Push(static_cast<PvPCode>(77));
  rival.Push(PvPCode::Attacked, protocol::UserAttackData{std::string(5000, '{')});
  for (int i = 0; i < 100; ++i) rival.Say({.c = "a", .d = "{PvPCId:2}"});
  server.Ignore("a5");
  ASSERT_TRUE(Settle());
  EXPECT_EQ(Config().otherUserDataRuntimeDict.Size(), 1);
  EXPECT_EQ(Config().otherUserBaseInfoDataDict.Size(), 1);
  // Ship numbers are held between 1 and 8, so 0 and INT_MIN become 1 and 9 becomes 8.
  EXPECT_EQ(Opponent().shipUsings, (Lineup{ShipNumber(1), ShipNumber(8), ShipNumber(1)}));
  // Slot 3 becomes 2, the last one, power 999 becomes 16, wave 250 becomes 100, and the health bar
  // is no more than full.
  EXPECT_EQ(
      std::tuple(Opponent().shipUsingIndex, Opponent().FillAmountHP(), Opponent().power, Opponent().wave),
      std::tuple(2, 1.f, 16, 100));
  EXPECT_EQ(Config().GetOtherUserData()->cc, "");
  EXPECT_LE(Config().GetOtherUserData()->n->size(), 32u);
  // Of a hundred attacks at once fewer than half get through, and the 5000 braces are not among
  // them.
  EXPECT_TRUE(!cards.empty() && cards.size() < 50 && cards[0] == "{PvPCId:2}");
}

TEST_F(Match, GoesOnToItsEndWhenTheOpponentDeletesItsAccount) {
  CreatePrivateRoomPvP();
  ASSERT_TRUE(Settle());
  rival.JoinPrivate(Config().roomID);
  // The account goes between the join and the start, so the room has to go on from what it already
  // knows of the rival.
  server.With([&](standin::Accounts& accounts) { accounts.Remove(rival.id); });
  ASSERT_TRUE(AwaitStart(server));
  PassTime(TimeSpan::Seconds(303));
  EXPECT_TRUE(AwaitResult());
}

TEST_F(Match, TheScriptedOpponentSuffersFromAttacksButNotFromThePlayersBuffs) {
  for (const auto& [card, hurts] :
       {std::pair("{PvPCId:1}", false), {"{PvPCId:8}", false}, {"{PvPCId:2}", true}}) {
    results.clear();
    JoinPublicRoomPvP();
    ASSERT_TRUE(Settle());
    // Nobody else joins during this wait, so the room brings in its scripted opponent.
    PassTime(TimeSpan::Seconds(standin::arena::kWaitForPlayers));
    ASSERT_TRUE(AwaitStart(server));
    server.AsPlayer([&](standin::Context& c) {  // enough for three ships, if they hurt
      for (int i = 0; i < 70; ++i) standin::arena::Command(c, {.c = "a", .d = card});
    });
    // The player does nothing but play cards, so he wins only if they have cost the opponent its
    // ships.
    PassTime(TimeSpan::Seconds(303));
    ASSERT_TRUE(AwaitResult());
    EXPECT_EQ(results[0], hurts) << card;
  }
}

TEST_F(Match, TheScriptedOpponentBeatsAnIdlePlayerAndLosesToADecentOne) {
  std::set<OpponentChange> changes;
  MatchNews().opponentChanged.Add(this,
                                  [&](const std::string&, OpponentChange what) { changes.insert(what); });
  for (int match = 0; match < 6; ++match) {
    // Idle and decent play take turns, three matches each, so that one lucky match does not decide
    // the test.
    const bool isDecent = match % 2;
    results.clear();
    JoinPublicRoomPvP();
    ASSERT_TRUE(Settle());
    PassTime(TimeSpan::Seconds(standin::arena::kWaitForPlayers));
    ASSERT_TRUE(AwaitStart(server));
    // Reports the wave in one step: 10 must be too few against the scripted opponent, and 23
    // enough.
    NextWavePvP(isDecent ? 23 : 10);
    ASSERT_TRUE(Settle());
    PassTime(TimeSpan::Seconds(303));
    ASSERT_TRUE(AwaitResult());
    EXPECT_EQ(results[0], isDecent) << "against wave " << Opponent().wave;
  }
  EXPECT_EQ(changes.size(), 4u);  // waves, health, power and lost ships; left alone it survives
  EXPECT_FALSE(cards.empty());
}

}  // namespace
