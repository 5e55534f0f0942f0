// A server, a disk or a clock that does not behave: nothing is lost, and nothing hangs.
#include <fcntl.h>
#include <sys/stat.h>

#include <fstream>

#include "engine/value/log.h"
#include "game/core/time/network_clock.h"
#include "game/data/files/account_file.h"
#include "game/data/settings.h"
#include "game/net/app_facts.h"
#include "game/net/login/social_sign_in.h"
#include "protocol/messages/reports.h"
#include "tests/game/expected_errors.h"
#include "tests/game/net/player.h"

using namespace game;

namespace {

using DataManager::GetDataInt;
using DataManager::SendChangeDataAsync;
using DataManager::SendSetDataAsync;

bool Press(void (Login::*button)()) {
  (Login::Get().*button)();
  return TickUntil([] { return !Login::Get().Busy(); });
}
// Done when no login type is left. What is played afterwards still goes into an account on the
// device.
bool LogOut() {
  Login::Get().CreateForceLogout();
  return TickUntil([] { return Login::Get().Type() == LoginType::None; });
}

struct Mishaps : OnlineTest {
  // The hooks in theApp are global and would otherwise reach into the next test.
  ~Mishaps() override { theApp = {}; }

  // The id of the write of this key, once the server has heard it.
  int64_t HeardId(const std::string& code, const std::string& key) {
    // Zero stands for not heard yet. If several frames set the key, the last one gives the id.
    int64_t id = 0;
    EXPECT_TRUE(TickUntil([&] {
      for (const std::string& frame : server.Heard(code)) {
        if (const Json write = Json::Parse(frame); write.At("d").Find(key)) id = write.At("tId").Whole();
      }
      return id != 0;
    }));
    return id;
  }
  // Collected into a list first, so the caller can overwrite files or start games without
  // disturbing the walk through the folder.
  std::vector<std::filesystem::path> FilesOnDevice() {
    std::vector<std::filesystem::path> files;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(device.path)) {
      if (entry.is_regular_file()) files.push_back(entry.path());
    }
    return files;
  }

  engine::LogCapture log;
};

TEST_F(Mishaps, TheDeviceIdSurvivesTheLossOfAnyOneFile) {
  const std::string id = engine::Device::Get().id;
  game.reset();
  for (const std::filesystem::path& file : FilesOnDevice()) {
    // No spoilt file is put back, so the id has to outlive the loss of each file in turn, not just
    // of one.
    std::ofstream(file) << "spoilt";
    // Another seed, so that an id made afresh would not happen to be the same.
    const engine::Game other({.data = device.path, .seed = 99});
    EXPECT_EQ(engine::Device::Get().id, id) << file;
  }
}

TEST_F(Mishaps, AChangeIsOnTheDiskBeforeItIsSent) {
  ASSERT_TRUE(GoOnline() && Settle());
  const TestFolder killed("killed");
  SendChangeDataAsync("gold", 100);
  ASSERT_TRUE(TickUntil([&] { return server.Number("gold") == 100; }));
  game->files.Finish();
  // The copy is what a game killed just after sending would leave behind. The original must be
  // gone before the player below starts from the copy.
  std::filesystem::copy(device.path, killed.path, std::filesystem::copy_options::recursive);
  game.reset();

  Player player(killed.path, server.Gate(), -1);  // and its clock was set back
  EXPECT_EQ(GetDataInt("gold"), 100);
  SendChangeDataAsync("gold", 5);
  ASSERT_TRUE(player.GoOnline() && player.Settled());
  // The 100 is not counted again, and the 5 is not lost, as it would be if it took an id which the
  // server had already done.
  EXPECT_EQ(server.Number("gold"), 105);
}

// The server does only one change of an id, and each side goes on from the last one that it knows.
TEST_F(Mishaps, WhatWasPlayedAloneCountsAfterTheClockWasSetBack) {
  // Adds 10 by turns, first to the crystals and then to the gold. The comma keeps the run inside
  // the loop, so the changes are made at different times.
  const auto win = [this](int times) {
    for (int i = 0; i < times; ++i) SendChangeDataAsync(i % 2 ? "gold" : "crystal", 10), game->Run(60);
  };
  SetAhead(engine::TimeSpan::Hours(1));
  win(2);
  Restart();
  SetAhead({});
  ASSERT_TRUE(GoOnline() && Settle());
  win(4);
  ASSERT_TRUE(Settle());
  ASSERT_TRUE(LogOut());
  win(6);
  Login::Get().AsGuest();
  ASSERT_TRUE(TickUntil([] { return Login::Get().IsOnline(); }) && Settle());
  // 2, 4 and 6 wins make 12, half of them gold: 6 times 10 is 60. A change with a repeated id
  // would be missing from this sum.
  EXPECT_EQ(server.Number("gold"), 60);
  EXPECT_EQ(server.Number("crystal"), 60);
}

TEST(SlowDisk, WhoLogsInAgainTellsNothingThatIsNotWrittenYet) {
  const TestFolder device("slow");
  standin::StandIn server({});
  engine::Game game({.data = device.path, .manualClock = {}});  // with a manual one it waits for the disk
  TheSettings().gate = server.Gate();
  CloseAccountAtLogOut();
  const auto isOnline = [] { return Login::Get().IsOnline(); };
  Login::Get().Again();
  ASSERT_TRUE(TickUntil(isOnline));
  SendChangeDataAsync("gold", 20);
  ASSERT_TRUE(TickUntil([] { return AccountData::Now().changes.Empty(); }));
  Login::Get().PlayOffline();
  game.files.Finish();

  const std::string id = AccountData::Now().id;
  // The name under which the next save of this data is first written. A pipe there stops the
  // writer as a very slow disk would.
  const std::string pipe =
      device.path + "/" + engine::Save(AccountData::Now().savedAs, {}).FileOf("userInfoData") + ".new";
  ASSERT_EQ(mkfifo(pipe.c_str(), 0600), 0);  // whoever writes it waits for a reader
  SendChangeDataAsync("gold", 50);
  ASSERT_TRUE(LogOut());
  Login::Get().AsGuest();
  ASSERT_TRUE(TickUntil(isOnline));
  // The player sees 20 + 50 at once, but the server still has 20: the 50 may not be sent before it
  // is on the disk.
  EXPECT_EQ(GetDataInt("gold"), 70);
  server.As(id, [](standin::Context& c) { EXPECT_EQ(c.account.numbers["gold"], 20); });
  // Opened without blocking, so it succeeds at once and lets the writer go on. It stays open until
  // the files are finished, because the writer needs a reader to the end.
  const int end = open(pipe.c_str(), O_RDONLY | O_NONBLOCK);
  game.files.Finish();
  close(end);
}

TEST_F(Mishaps, AWriteThatIsPutOffIsNotOvertaken) {
  ASSERT_TRUE(GoOnline() && Settle());
  server.Ignore("u");
  SendSetDataAsync("SL2", 1);
  const int64_t first = HeardId("u", "SL2");
  server.Ignore("u", false);
  // An answer made by hand for the first write, with the status that puts it off.
  server.SayToPlayer(Json(Json::Map{{"c", "u"}, {"s", 1}, {"d", Json::Map{{"tId", first}}}}).Write());
  // A later value for the same key has to queue behind the one put off. If the 1 were sent after
  // the 2, the server would end with 1.
  SendSetDataAsync("SL2", 2);
  SendChangeDataAsync("gold", 9);
  ASSERT_TRUE(TickUntil([&] { return server.Number("gold") == 9; })) << "other values go on";
  GoOffline();
  ASSERT_TRUE(GoOnline() && Settle());
  EXPECT_EQ(server.Number("SL2"), 2);
  EXPECT_EQ(GetDataInt("SL2"), 2);
}

// All values start at 100. Stone7 ends on the server at 100 - 30 - 50 = 20, but the client cannot
// tell whether its -30 is in that, so it shows 0, as 20 less 30 would be below zero. For Stone8
// the server says 50 and the -30 is really missing, so 20 is shown.
TEST_F(Mishaps, WritesThatAreNeverAnsweredHoldUpNoLoginAndCountOnce) {
  const struct {
    const char* key;
    int change;
    bool isDone;    // only the answer was lost
    int elsewhere;  // meanwhile, such as a gift
    int shown;      // never more than there is, though the server does not tell what its value holds
  } cases[] = {
      {"gold", 30, true, 0, 130},    {"Stone1", 30, false, 0, 130},  {"Stone2", -30, true, 0, 70},
      {"Stone3", -30, false, 0, 70}, {"Stone4", 30, true, -10, 120}, {"Stone5", 30, true, -50, 80},
      {"Stone6", 30, true, 50, 180}, {"Stone7", -30, true, -50, 0},  {"Stone8", -30, false, -50, 20}};
  ASSERT_TRUE(GoOnline());
  for (const auto& one : cases) server.Give(one.key, 100);
  ASSERT_TRUE(Settle());
  // The changes still reach the server but are neither done nor answered.
  server.Ignore("s");
  for (const auto& one : cases) SendChangeDataAsync(one.key, one.change);
  HeardId("s", "gold");
  // Plays what the server did: the changes that count as done are added and their ids noted, so
  // the same id sent again has no second effect. The others are left for the client to send once
  // more.
  server.AsPlayer([&](standin::Context& c) {
    for (const auto& one : cases) {
      c.account.numbers[one.key] += one.elsewhere + (one.isDone ? one.change : 0);
      for (const Change& change : AccountData::Now().changes.All()) {
        if (one.isDone && change.Touches(one.key)) c.account.Note(change.tId);
      }
    }
  });
  // After this the client knows only what its disk tells about the open changes.
  Restart();
  ASSERT_TRUE(GoOnline());
  for (const auto& one : cases) EXPECT_EQ(GetDataInt(one.key), one.shown) << one.key;
  server.Ignore("s", false);
  GoOffline();
  ASSERT_TRUE(GoOnline() && Settle());
  // With answers again, both sides agree on the plain sum. For Stone5 that is 100 + 30 - 50 = 80.
  for (const auto& one : cases) EXPECT_EQ(GetDataInt(one.key), 100 + one.change + one.elsewhere) << one.key;
}

TEST_F(Mishaps, ACostThatTheServerDoesNotCoverIsPaidOutOfTheNextGain) {
  ASSERT_TRUE(GoOnline() && Settle());
  GoOffline();
  SendChangeDataAsync("gold", 500);
  // Both are spent with nothing there. This must not spoil the 500 gold gained at the same time.
  for (const char* spent : {"Stone3", "crystal"}) SendChangeDataAsync(spent, -5);
  ASSERT_TRUE(GoOnline() && Settle());
  EXPECT_EQ(server.Number("gold"), 500);
  for (const char* spent : {"Stone3", "crystal"}) {
    EXPECT_EQ(server.Number(spent), 0) << spent;
    EXPECT_EQ(GetDataInt(spent), 0) << spent;
    // 5 are owed. The first gain of 3 goes into the debt and leaves 2, so 0 is shown; of the
    // second gain 2 are used up and 1 is left.
    SendChangeDataAsync(spent, 3);
    ASSERT_TRUE(Settle());
    EXPECT_EQ(GetDataInt(spent), 0) << spent;
    SendChangeDataAsync(spent, 3);
    ASSERT_TRUE(Settle());
    EXPECT_EQ(server.Number(spent), 1) << spent;
    EXPECT_EQ(GetDataInt(spent), 1) << spent;
  }
}

// A small type for trying out LocalSaving; DESCRIBE makes its field known for saving.
struct Diary {
  int days = 0;
};
DESCRIBE(Diary, days);

TEST_F(Mishaps, TheFirstGuestGoesOnInWhatWasPlayedBefore) {
  // Items, a saved object and a plain file are all made before any login, while the account
  // belongs to nobody. The first guest must take over all three.
  AccountData::Now().items["sword"] = 1;
  // The item was put straight into the map, so the account has to be told.
  AccountData::Now().ItemsChanged();
  LocalSaving::Saving(Diary{3});
  BrinJsonUtil::CreateFile("pass", "[7]");
  Restart();
  Login::Get().Again();
  ASSERT_TRUE(TickUntil([] { return AccountData::Now().id == "100001"; }));
  EXPECT_TRUE(AccountData::Now().items.Has("sword"));
  EXPECT_EQ(LocalSaving::GetData<Diary>().days, 3);
  EXPECT_EQ(BrinJsonUtil::ReadFile("pass"), "[7]");

  ASSERT_TRUE(GoOnline());
  // Taken before the log-out, as it is needed to search the files afterwards.
  const std::string token = AccountInfomation::Token();
  ASSERT_TRUE(LogOut());
  EXPECT_EQ(LocalSaving::GetData<Diary>().days, 3) << "also after a log-out";
  game->files.Finish();
  // After a log-out no file on the device may still hold the token of the old login.
  for (const std::filesystem::path& file : FilesOnDevice())
    EXPECT_EQ(engine::ReadFile(file)->find(token), std::string::npos) << file;
}

TEST_F(Mishaps, TheFirstGuestGoesOnInItThoughAnotherAccountIsOpen) {
  SendChangeDataAsync("gold", 50);
  engine::Referable screen;
  Login::Get().Open(screen);
  ASSERT_TRUE(Press(&Login::WithGoogle));
  // The Google account is another one, so the 50 played before must not be seen in it.
  EXPECT_EQ(GetDataInt("gold"), 0);
  Login::Get().PlayOffline();
  AccountInfomation::RemoveLoginData();  // the server had refused it
  // The first press only tells that another account will be played, and the second does it.
  ASSERT_TRUE(Press(&Login::AsGuest) && Press(&Login::AsGuest)) << "he is told first";
  ASSERT_TRUE(Login::Get().IsOnline());
  EXPECT_EQ(GetDataInt("gold"), 50);
}

TEST_F(Mishaps, AGuestWhomTheServerKnowsHasWhatHeHadThere) {
  server.With([](standin::Accounts& all) {
    // The server already has an account for this device, so its 700 must win over the 50 played
    // locally; they are not added.
    standin::Account& known = all.Make("guest " + engine::Device::Get().id);
    known.numbers["gold"] = 700, known.numbers["FTL"] = 1;
  });
  SendChangeDataAsync("gold", 50);
  // The hook captures nothing and can only read a static. It is set again on the next line because
  // a static keeps its value when the test is repeated.
  static bool isOpen;
  isOpen = false;
  theApp.isBattleOpen = [] { return isOpen; };
  Login::Get().Again();
  // The battle opens in the middle of the login, when the server is already being greeted.
  ASSERT_TRUE(TickUntil([] { return WebSocketManager::Get().Now() == WebSocketManager::Stage::Greeting; }));
  isOpen = true;
  ASSERT_TRUE(TickUntil([] { return !Login::Get().Busy(); }));
  EXPECT_EQ(GetDataInt("gold"), 50) << "until the battle is over";
  isOpen = false;
  // Asks for the login again on each tick until the account has changed hands, and goes offline
  // right then, before the login is through.
  ASSERT_TRUE(TickUntil([] { return Login::Get().Again(), !AccountData::Now().IsNobodys(); }));
  GoOffline();
  EXPECT_EQ(GetDataInt("gold"), 700) << "though the login has not ended";
  ASSERT_TRUE(GoOnline() && Settle());
  EXPECT_EQ(GetDataInt("gold"), 700);
  EXPECT_EQ(server.Number("gold"), 700);
}

TEST_F(Mishaps, AFirstLoginMayBeKilledAtAnyTick) {
  SendChangeDataAsync("gold", 50);
  SendSetDataAsync("FTL", 1);
  // Written to the disk before the first kill, which could otherwise take the gold with it.
  AccountData::Now().Keep();
  const auto isToldAll = [] { return Login::Get().IsOnline() && AccountData::Now().changes.Empty(); };
  // Each pass starts anew and lets the login live one tick longer than the last, until one pass
  // gets through with nothing left to tell. The tick count belongs to the lambda and so begins at
  // 0 in each pass.
  for (int kill = 1; !isToldAll(); ++kill) {
    Kill();
    Login::Get().Again();
    TickUntil([&, tick = 0]() mutable { return tick++ == kill || isToldAll(); });
  }
  ASSERT_TRUE(Settle());
  EXPECT_EQ(GetDataInt("gold"), 50);
  // Neither lost in one of the kills nor counted once for each try.
  EXPECT_EQ(server.Number("gold"), 50);
}

TEST_F(Mishaps, NullIsAbsentAndAnUnaskedReadCounts) {
  // The name is null, and the reply must still be read as a success.
  const GateReply reply = ReadGateReply(
      {.code = 200,
       .body = R"({"status":"0","data":{"id":"1","token":"t","wsUrls":["ws://x"],"aT":4,"name":null}})"});
  EXPECT_EQ(reply.status, GateStatus::Success);

  ASSERT_TRUE(GoOnline() && Settle());
  // Nobody asked for this message, and it has nulls at several depths. The gold beside them must
  // still be taken.
  server.SayToPlayer(
      R"({"c":"9","s":0,"d":{"w":{"gold":77,"Exp":null},"y":{"d":null},"z":{"a":null},"zz":null}})");
  ASSERT_TRUE(TickUntil([] { return GetDataInt("gold") == 77; }));

  std::string message;
  Login::Get().restart.Add(&server, [&](std::string why) { message = why; });
  // A text stands where the values should be. This cannot be read around, so the game is to
  // restart with a message.
  server.SayToPlayer(R"({"c":"9","s":0,"d":{"w":"lots"}})");
  ASSERT_TRUE(TickUntil([&] { return !message.empty(); }));
  EXPECT_EQ(message, "Error when reading the data from the server");
}

TEST_F(Mishaps, ABattleIsPlayedToItsEndWhateverTheServerSays) {
  static bool isOpen;
  isOpen = false;
  theApp.isBattleOpen = [] { return isOpen; };
  bool wasOnline = false;
  // Notes whether the player was online at the very moment of the event, not some time after it.
  WebSocketManager::Get().OnLoginDoneEvent.Add(&server, [&] { wasOnline = Login::Get().IsOnline(); });
  Login::Get().Again();
  isOpen = true;
  // The reference is true only as long as this account object lives, so it shows whether the
  // account was exchanged during the battle.
  const engine::Ref<AccountData> first = &AccountData::Now();
  ASSERT_TRUE(TickUntil([] { return !Login::Get().Busy(); }));
  EXPECT_TRUE(first) << "the guest's account is opened after the battle";
  isOpen = false;
  ASSERT_TRUE(GoOnline() && Settle());
  EXPECT_TRUE(wasOnline);

  std::string message;
  Login::Get().restart.Add(&server, [&](std::string why) { message = why; });
  isOpen = true;
  server.SayToPlayer(R"({"c":"e","s":0})");
  // This would end the session, but while a battle is open it may neither stop the replies nor
  // bring up the message.
  server.SayToPlayer(R"({"c":"b","s":2})");
  EXPECT_TRUE(Settle()) << "replies still count";
  EXPECT_EQ(message, "");
  isOpen = false;
  server.SayToPlayer(R"({"c":"d}","s":2})");  // to the first question of the menu
  ASSERT_TRUE(TickUntil([&] { return !message.empty(); }));
  EXPECT_EQ(message, "You have been logged out of the game");
}

TEST_F(Mishaps, ASilentConnectionIsGivenUpAfterTheStageWhoseResultIsKept) {
  static bool isInStage;
  theApp.mayServerBeSilent = [] { return isInStage; };
  ASSERT_TRUE(GoOnline() && Settle());
  isInStage = true;
  // The server goes silent while the connection itself stays open.
  server.Ignore("b");
  game->Run(33 * 60);
  EXPECT_TRUE(Login::Get().IsOnline());
  // The result of the stage is accepted on the dead connection and kept for the next one.
  EXPECT_TRUE(Report(protocol::EndCampMode{}));
  isInStage = false;
  // One tick after the stage is enough to give up the silent connection.
  game->Tick();
  EXPECT_FALSE(Login::Get().IsOnline());
  server.Ignore("b", false);
  ASSERT_TRUE(GoOnline() && Settle());
  // Sent exactly once over the new connection: neither lost with the old one nor repeated.
  EXPECT_EQ(server.Heard("as1").size(), 1u);
}

TEST_F(Mishaps, AStageThatEndsOnADeadConnectionGetsANewOne) {
  theApp.mayServerBeSilent = [] { return true; };
  ASSERT_TRUE(GoOnline() && Settle());
  server.Ignore("b");
  game->Run(33 * 60);
  server.Ignore("b", false);
  // The two differ here: the player still counts as logged in, but his connection is no longer fit
  // for use. Reconnect must look at the connection and not only at the login.
  EXPECT_TRUE(Login::Get().IsOnline() && !WebSocketManager::Get().ConnectReady());
  Login::Get().Reconnect();
  EXPECT_TRUE(TickUntil([] { return WebSocketManager::Get().ConnectReady(); }));
}

TEST_F(Mishaps, TheConnectionOutlastsAnAdForWhichThePhoneStopsTheGame) {
  ASSERT_TRUE(GoOnline() && Settle());
  // Lets 40 seconds go by inside a single tick, as when the phone halts the game. The server was
  // not silent in that time, so the jump must not count as silence.
  game->On(engine::Phase::Touches, {&server, [] { engine::Time().realTime += 40; }});
  game->Tick();
  EXPECT_TRUE(WebSocketManager::Get().ConnectReady());
}

TEST_F(Mishaps, ALoginOutlastsACallForWhichThePhoneStopsTheGame) {
  // Slow replies keep each step open long enough for the interruption to fall into it.
  server.Behave({.seconds = 1});
  Login::Get().Again();
  for (const LoginStep step : {LoginStep::ConnectWithWSAndLogin, LoginStep::ReadDatas}) {
    ASSERT_TRUE(TickUntil([step] { return Login::Get().StepCurrent() == step; }));
    game->Run(30);
    game->On(engine::Phase::Touches, {&server, [] { engine::Time().realTime += 40; }});
    ASSERT_TRUE(TickUntil([] { return !Login::Get().Busy(); }));
    EXPECT_TRUE(Login::Get().IsOnline()) << engine::NameOf(step);
    Login::Get().PlayOffline();
  }
}

TEST_F(Mishaps, ARefusedRemovalOfTheAccountIsTold) {
  ASSERT_TRUE(GoOnline());
  // The settings are shared with the other tests, so the old word is kept and put back at the end.
  const std::string word = std::exchange(TheSettings().deletionWord, "removeMe");
  std::string told;
  Login::Get().told.Add(&server, [&](const LoginNews& news) { told = news.text; });
  server.SayToPlayer(R"({"c": "removeMe", "s": 1})");
  EXPECT_TRUE(TickUntil([&] { return !told.empty(); }));
  EXPECT_EQ(told, "The server could not clear the user's data");
  TheSettings().deletionWord = word;
}

TEST_F(Mishaps, PlayGamesIsLinkedOnceTheSessionIsOpen) {
  ASSERT_TRUE(GoOnline());
  const engine::Answer<engine::SignedIn> answer = engine::SignIn::Get().Ask("GPS");
  ASSERT_TRUE(TickUntil([&] { return answer.Came(); }));
  Restart();
  ASSERT_TRUE(GoOnline());
  EXPECT_TRUE(TickUntil([] { return AccountInfomation::GetConnectStr() == "GPS"; }));
  // The Play Games user is tied to the guest account already in use; no second account is made.
  EXPECT_EQ(AccountData::Now().id, "100001");
}

TEST_F(Mishaps, WhoeverCameByFacebookKeepsHisPictureThoughPlayGamesIsOn) {
  ASSERT_TRUE(Press(&Login::WithFacebook));
  const engine::Answer<engine::SignedIn> answer = engine::SignIn::Get().Ask("GPS");
  ASSERT_TRUE(TickUntil([&] { return answer.Came(); }));
  Restart();
  ASSERT_TRUE(GoOnline());
  // Gives a link to Play Games the time to happen, if one were wrongly made.
  game->Run(60);
  ASSERT_TRUE(Settle());
  EXPECT_EQ(AccountInfomation::GetConnectStr(), "Facebook");
}

TEST_F(Mishaps, WhatAPlayGamesUserPlaysOfflineAfterALogOutIsThereInTheNextRun) {
  const engine::Answer<engine::SignedIn> answer = engine::SignIn::Get().Ask("GPS");
  ASSERT_TRUE(TickUntil([&] { return answer.Came(); }) && GoOnline() && Settle());
  ASSERT_TRUE(LogOut());
  GoOffline();
  // Played after the log-out and without a connection, so only the device can bring it into the
  // next run.
  SendChangeDataAsync("gold", 500);
  Restart();
  EXPECT_EQ(GetDataInt("gold"), 500);
}

TEST_F(Mishaps, AnotherPlayGamesUserDoesNotGetTheKeptLogin) {
  // Starts the game anew with this Play Games user and says whether he got online. With no presses
  // it shows what the login does by itself; each press stands for one tap on the guest button.
  const auto startAs = [this](const std::string& user, int presses = 0) {
    Restart();
    static_cast<engine::DesktopSignIn&>(engine::SignIn::Get()).answers["GPS"] = {true, user, "token"};
    const engine::Answer<engine::SignedIn> answer = engine::SignIn::Get().Ask("GPS");
    TickUntil([&] { return answer.Came(); });
    engine::Referable screen;
    Login::Get().Open(screen);
    TickUntil([] { return !Login::Get().Busy(); });
    for (; presses > 0; --presses) Press(&Login::AsGuest);
    return Login::Get().IsOnline();
  };
  ASSERT_TRUE(startAs("ann", 1));
  const std::string anns = AccountData::Now().id;
  EXPECT_TRUE(startAs("ann"));
  // The login kept on the phone is Ann's, so it must not open by itself for Ben.
  EXPECT_FALSE(startAs("ben"));
  EXPECT_FALSE(startAs("ben", 1)) << "he is told that he will play another account";
  // Each call restarts the game, so the press of the call before does not count and two are needed
  // again.
  ASSERT_TRUE(startAs("ben", 2));
  EXPECT_NE(AccountData::Now().id, anns);
  // Now the kept login is Ben's own, and he needs no press.
  EXPECT_TRUE(startAs("ben"));
}

// Without Play Games he would be this phone's own guest.
TEST_F(Mishaps, APlayGamesUserWhoHadLoggedOutIsHimselfInTheNextRun) {
  ASSERT_TRUE(GoOnline());
  ASSERT_TRUE(LogOut());
  const engine::Answer<engine::SignedIn> answer = engine::SignIn::Get().Ask("GPS");
  ASSERT_TRUE(TickUntil([&] { return answer.Came(); }));
  {
    engine::Referable screen;
    Login::Get().Open(screen);
    // After the first press he is still the phone's guest 100001 and has only been told. The
    // second press opens 100002, the account of the Play Games user.
    for (const char* id : {"100001", "100002"}) {
      ASSERT_TRUE(Press(&Login::AsGuest));
      EXPECT_EQ(AccountData::Now().id, id) << "he is told before he plays another account";
    }
  }
  ASSERT_TRUE(LogOut());
  Restart();
  EXPECT_TRUE(GoOnline());
  EXPECT_EQ(AccountData::Now().id, "100002");
}

TEST(Reconnect, TheFourthFailureInARowRestartsTheGame) {
  // The address is this machine's own and nothing is expected to answer there, so each try fails.
  Player player("", "http://127.0.0.1:1/r1/gate/res");
  const NetworkTrouble expected;
  std::string message;
  Login::Get().restart.Add(&player.game, [&](std::string why) { message = why; });
  for (int press = 0; press < 4; ++press) {
    // Checked before each of the four presses, so three failures must still bring no message. If
    // the double tap counted twice, it would come after two rounds.
    EXPECT_EQ(message, "") << press;
    Login::Get().Reconnect();
    Login::Get().Reconnect();  // a double tap is one press
    ASSERT_TRUE(TickUntil([] { return !Login::Get().Busy(); }));
    player.game.Run(2 * 60);
  }
  EXPECT_EQ(message, "The network connection is not stable. Please log in again.");
}

TEST(NetworkClock, FollowsTheGateOverScenes) {
  standin::StandIn server({});
  const engine::DateTime truth = engine::DateTime::Of(2031, 3, 4, 5);
  server.SetTime(truth);
  Player player("", server.Gate());
  Login::Get().Again();
  ASSERT_TRUE(TickUntil([] { return TimeFromToGoogle::Instance()->HasNetworkTime(); }));
  // The server's date is far from the phone's, so being within a minute of it shows that the gate
  // is followed.
  EXPECT_LT(std::abs((TimeFromToGoogle::Instance()->Now() - truth).TotalSeconds()), 60);
  for (const double ahead : {1.5, 4.}) {
    // Puts the server behind the phone's clock by this many seconds. Even so small a difference
    // must be taken over, or the client's day would change too early.
    const engine::DateTime time = engine::Time().Utc() - engine::TimeSpan::Seconds(ahead);
    server.SetTime(time);
    TimeFromToGoogle::Instance()->RequestTimeGoogle();
    EXPECT_TRUE(TickUntil([&] { return TimeFromToGoogle::Instance()->TimeGoogle() <= time; }))
        << "its day would begin before the server's";
  }
  const engine::DateTime later = truth + engine::TimeSpan::Days(1);
  server.SetTime(later);
  TimeFromToGoogle::Instance()->RequestTimeGoogle();
  EXPECT_TRUE(TickUntil([&] { return TimeFromToGoogle::Instance()->Now() >= later; }));
  const std::vector<engine::SceneObject*>& kept = player.game.scenes.KeptRoots();
  // The clock's object is kept over scenes and must be there once, however often the time was
  // asked for.
  EXPECT_EQ(std::count(kept.begin(), kept.end(), TimeFromToGoogle::Instance()->object), 1);
}

}  // namespace
