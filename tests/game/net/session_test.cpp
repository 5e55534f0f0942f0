/*
 * Plays logins, lost connections and saving against a server in the same process. A StandIn holds
 * the accounts, a Player is the game on a device whose folder can outlive it, and a test drives
 * them through Login and DataManager. Changes sent with the Async calls show in GetDataInt at once
 * and wait in AccountData::Now().changes until the server has them; OnServer tells what arrived.
 * Answers are taken in while the game ticks, hence TickUntil and Settled between a step and its
 * check. The last test fetches pictures from the web.
 */
#include <gtest/gtest.h>

#include <set>

#include "engine/platform/device.h"
#include "engine/value/log.h"
#include "engine/value/text.h"
#include "game/data/account/finished_plays.h"
#include "game/data/currency/currency_events.h"
#include "game/net/login/social_sign_in.h"
#include "game/net/session/orders.h"
#include "game/net/web_pictures.h"
#include "standin/server/stand_in.h"
#include "tests/game/expected_errors.h"
#include "tests/game/net/player.h"

using namespace game;
using standin::StandIn;

namespace {

using DataManager::GetDataInt;

// The default id is looked up at each call, so it follows whoever plays now. The account must
// exist, since Find is dereferenced; a number it has never had counts as 0.
double OnServer(StandIn& server, const std::string& key, const std::string& id = AccountData::Now().id) {
  double value = 0;
  server.With([&](standin::Accounts& accounts) {
    const double* found = accounts.Find(id)->numbers.Find(key);
    value = found ? *found : 0;
  });
  return value;
}

TEST(Session, WhatWasEarnedOfflineArrives) {
  const TestFolder device("device");
  StandIn server({});
  {
    // Without a gate nothing can be sent. The block ends this first game, and the next Player
    // reads what it left in the same folder.
    Player player(device.path, "");
    TotalDataCachedMsg::AddMessage({.level = 7, .isWin = true});
    TotalDataCachedMsg::AddMessage({.level = 8});
    DataManager::SendChangeDataAsync("gold", 50);
    DataManager::SendChangeDataAsync("gold", -20);
    DataManager::SendChangeGemAsync(7, ConsumeGemPos::ADS_DAILY_REWARD);
    DataManager::SendSetDataStringAsync("tlce", "20260105120000");
    // Five: both plays as one, gold +50, gold -20, the gems and the string. So the gems are at
    // index 3 below.
    EXPECT_EQ(AccountData::Now().changes.All().size(), 5u)
        << "the plays are joined; a cost and a gain are not";
    EXPECT_EQ(AccountData::Now().changes.All()[3].t, static_cast<int>(ConsumeGemPos::FROM_LOCAL));
  }
  Player player(device.path, server.Gate(), 1);
  // 50 - 20, from the folder and before any login; the gold added next waits in the same way and
  // makes 31.
  EXPECT_EQ(GetDataInt("gold"), 30);
  DataManager::SendChangeDataAsync("gold", 1);
  ASSERT_TRUE(player.GoOnline());
  EXPECT_EQ(GetDataInt("gold"), 31);
  EXPECT_EQ(GetDataInt("crystal"), 7);
  EXPECT_FALSE(TotalDataCachedMsg::HasMsgCached());
  server.With([](standin::Accounts& accounts) {
    const engine::Json::List& plays = accounts.Find("100001")->plays;
    ASSERT_EQ(plays.size(), 2u);
    EXPECT_EQ(plays[1].At("level").Int(), 8);
  });
  EXPECT_EQ(GetDataInt("energy"), 100) << "what the server gives to new players";
  EXPECT_TRUE(AccountData::Now().applied);
  EXPECT_EQ(OnServer(server, "gold"), 31);
  DataManager::SendChangeDataAsync("gold", 4);
  EXPECT_EQ(GetDataInt("gold"), 35) << "at once";
  EXPECT_TRUE(player.Settled());
  EXPECT_EQ(OnServer(server, "gold"), 35);
}

TEST(Session, WithoutANetworkTheGameGoesOnAtOnce) {
  const TestFolder device("device");
  StandIn server({});
  Player player(device.path, server.Gate());
  player.game.clock.manual->zone = engine::TimeSpan::Hours(-5);
  auto& phone = static_cast<engine::DesktopDevice&>(engine::Device::Get());
  std::string told;
  Login::Get().told.Add(&player.game, [&](const LoginNews& news) { told += news.text; });
  phone.SetReach(engine::Reach::None);
  Login::Get().Again();
  EXPECT_TRUE(AccountData::Now().applied);
  EXPECT_EQ(Login::Get().Type(), LoginType::Offline);
  player.game.Tick();
  EXPECT_EQ(told, "You have lost connection!");
  // Nothing asks for a login here: the network's return alone has to start it.
  phone.SetReach(engine::Reach::Carrier);
  EXPECT_TRUE(TickUntil([] { return Login::Get().IsOnline(); }));
  server.With([](standin::Accounts& accounts) {
    EXPECT_EQ(accounts.Find("100001")->zone, -5) << "its days begin when the player's do";
  });
}

TEST(Session, AnUnreliableServerLosesAndDoublesNothing) {
  StandIn server({});
  Player player("", server.Gate());
  ASSERT_TRUE(player.GoOnline());
  server.Behave({.seconds = 0.002f, .drop = 0.15f, .twice = 0.2f, .late = 0.3f});
  engine::Random random(3);
  int gold = 0;
  for (int i = 0; i < 200; ++i) {
    const int change = random.Range(1, 20);
    gold += change;
    DataManager::SendChangeDataAsync("gold", change);
    // A few frames, or none, pass between changes, so that they meet the answers at varying
    // moments.
    for (int tick = random.Below(4); tick > 0; --tick) player.game.Tick();
    std::this_thread::sleep_for(std::chrono::milliseconds(1));
    EXPECT_EQ(GetDataInt("gold"), gold) << "no late answer takes anything back";
  }
  // The queue has to empty while messages still get lost; only then does the server behave again
  // for the final count.
  TickUntil([] { return AccountData::Now().changes.Empty(); });
  server.Behave({});
  ASSERT_TRUE(player.Settled());
  EXPECT_EQ(GetDataInt("gold"), gold);
  EXPECT_EQ(OnServer(server, "gold"), gold);
}

TEST(Session, ComesBackByItselfWhenTheServerDoes) {
  const TestFolder device("device"), disk("server");
  // The accounts lie in a file, so the second server started on it knows the same player.
  std::optional<StandIn> server(StandIn::Options{.accounts = disk.path + "/accounts.json"});
  Player player(device.path, server->Gate());
  ASSERT_TRUE(player.GoOnline());
  const int port = std::stoi(server->Gate().substr(17));
  const NetworkTrouble expected;
  server.reset();
  // Sent before the game has noticed the loss, and 6 more after it. Both must arrive once: 5 + 6 =
  // 11.
  DataManager::SendChangeDataAsync("gold", 5);
  ASSERT_TRUE(TickUntil([] { return !Login::Get().IsOnline(); }));
  DataManager::SendChangeDataAsync("gold", 6);
  EXPECT_TRUE(AccountInfomation::HaveLoginData());
  server.emplace(StandIn::Options{.accounts = disk.path + "/accounts.json", .port = port});
  ASSERT_TRUE(TickUntil([] { return Login::Get().IsOnline(); }));
  ASSERT_TRUE(player.Settled());
  EXPECT_EQ(GetDataInt("gold"), 11);
  EXPECT_EQ(OnServer(*server, "gold"), 11);
}

// Joins all calls in one string, so a test compares their order and number as well as their words.
// News without a text gives "Outdated ;", and Done needs "SL2" among the values it is handed.
struct Hears : engine::Referable {
  std::string story;
  void Told(const LoginNews& news) { story += engine::NameOf(news.kind) + " " + news.text + ";"; }
  void Done(const Numbers& values) {
    story += "done " + std::to_string(static_cast<int>(*values.Find("SL2"))) + ";";
  }
  void Fail() { story += "fail;"; }
  void Restart(std::string message) { story += "restart " + message + ";"; }
};

TEST(Session, TheStoredLoginLeadsBackWithoutTheGate) {
  StandIn server({});
  Player player("", server.Gate());
  ASSERT_TRUE(player.GoOnline());
  Login::Get().PlayOffline();
  TheSettings().gate = "http://127.0.0.1:1/";
  Login::Get().SetupWSConnect();
  EXPECT_TRUE(TickUntil([] { return Login::Get().IsOnline(); }));
}

TEST(Session, AccountsOfOneDeviceNeverMix) {
  const TestFolder device("device");
  StandIn server({});
  Hears screen;
  Player player(device.path, "");
  Login::Get().restart.Add(&screen, &Hears::Restart);
  DataManager::SendChangeDataAsync("gold", 50);  // offline, before anybody has logged in
  TheSettings().gate = server.Gate();
  Login::Get().Open(screen);
  Login::Get().WithFacebook();
  ASSERT_TRUE(TickUntil([] { return Login::Get().IsOnline(); }));
  EXPECT_EQ(AccountInfomation::Username(), "Pilot") << "the name at Facebook";
  // The 50 belongs to the device and stays there; this account begins with nothing.
  EXPECT_EQ(GetDataInt("gold"), 0);
  DataManager::SendChangeDataAsync("gold", 7);
  Login::Get().CreateForceLogout();
  ASSERT_TRUE(TickUntil([&] { return screen.story == "restart ;"; }));
  EXPECT_FALSE(AccountInfomation::HaveLoginData());
  EXPECT_EQ(GetDataInt("gold"), 50) << "the device's own again";
  // A new guest takes over what the device had earned: 50 goes to 100002, while the 7 went to the
  // Facebook account 100001.
  Login::Get().AsGuest();
  ASSERT_TRUE(TickUntil([] { return Login::Get().IsOnline(); }));
  EXPECT_EQ(GetDataInt("gold"), 50);
  EXPECT_EQ(OnServer(server, "gold", "100001"), 7) << "sent before the player left";
  EXPECT_EQ(OnServer(server, "gold", "100002"), 50);
  Login::Get().CreateForceLogout();
  ASSERT_TRUE(TickUntil([] { return !Login::Get().IsOnline(); }));
  EXPECT_EQ(GetDataInt("gold"), 50) << "the last guest's account is played offline";
}

TEST(Session, ScreensShowAnotherAccountOnceItsDataIsThere) {
  StandIn server({});
  const auto logIn = [] {
    Login::Get().WithFacebook();
    return TickUntil([] { return Login::Get().IsOnline(); });
  };
  {
    Player player("", server.Gate());
    ASSERT_TRUE(logIn());
    DataManager::SendChangeDataAsync("gold", 500);
    ASSERT_TRUE(player.Settled());
  }
  Player player("", server.Gate());  // on a new phone, after a while alone
  DataManager::SendChangeDataAsync("gold", 100);
  std::set<int> shown;
  // Added after the 100, so it notes what is shown from the login on. A 0 between the accounts, or
  // 600 from both, would join the set and fail the test.
  CurrencyDataSystem::goldChangeListner().Add(&player.game, [&](int) { shown.insert(GetDataInt("gold")); });
  ASSERT_TRUE(logIn());
  EXPECT_EQ(shown, std::set{500});
}

TEST(Session, WhomTheServerHasLostIsToldOnceAndBeforeHeBeginsAnew) {
  for (const bool keepsLogin : {true, false}) {
    SCOPED_TRACE(keepsLogin);
    const TestFolder device("device");
    StandIn server({});
    std::optional<Player> player(std::in_place, device.path, server.Gate());
    ASSERT_TRUE(player->GoOnline());
    Hears game;
    const auto listen = [&] {
      Login::Get().restart.Add(&game, &Hears::Restart);
      // Ends without a semicolon: a wait for ';' is over only when the restart message has
      // followed. The gold is read here while the closing account still has it.
      Login::Get().accountCloses.Add(
          &game, [&] { game.story += "closes with " + std::to_string(GetDataInt("gold")); });
    };
    listen();
    const auto isLedToLogIn = [&] {
      return std::exchange(game.story, "")
          .starts_with("closes with 50restart Your login doesn't lead to the account");
    };
    Login::Get().PlayOffline();
    DataManager::SendChangeDataAsync("gold", 50);
    // Points at the old account's save while that account is still the current one; the end of the
    // test reads it to see that the 50 outlived everything.
    engine::Save save(AccountData::Now().savedAs, {{"userInfoData", 1}});
    if (!keepsLogin) AccountInfomation::RemoveLoginData();  // he had logged out
    server.With([](standin::Accounts& accounts) { accounts.Remove("100001"); });
    for (const bool isNextStart : {false, true}) {  // the game was closed before he had read it
      // The commas put all of it under the if: a new game on the device needs its listeners again.
      if (isNextStart) player.emplace(device.path, server.Gate(), 1), listen(), SayOffline();
      ASSERT_TRUE(TickUntil([&] { return game.story.ends_with(';'); }));
      EXPECT_TRUE(isLedToLogIn());
    }
    {
      // He sees the login screen and chooses to play offline. Before this the next start told him
      // again; from here on the message does not come back by itself.
      engine::Referable screen;
      Login::Get().Open(screen, true);
      Login::Get().PlayOffline();
    }
    for (const bool isNextStart : {false, true}) {
      if (isNextStart) player.emplace(device.path, server.Gate(), 2), listen();
      player->game.Run(100 * 60);
      SayOffline();  // he has touched what needs the server
      EXPECT_TRUE(Login::Get().Busy());
      ASSERT_TRUE(TickUntil([] { return !Login::Get().Busy(); }));
      EXPECT_EQ(game.story, "") << "he is left to play";
    }
    Login::Get().CreateForceLogout();
    EXPECT_TRUE(isLedToLogIn());
    EXPECT_EQ(GetDataInt("gold"), 50);

    engine::Referable screen;
    Login::Get().Open(screen, true);
    // The first try still ends with the lost account's id; only the second makes 100002.
    for (const char* id : {"100001", "100002"}) {
      Login::Get().AsGuest();
      ASSERT_TRUE(TickUntil([] { return !Login::Get().Busy(); }));
      EXPECT_EQ(AccountData::Now().id, id);
    }
    EXPECT_TRUE(Login::Get().IsOnline());
    EXPECT_EQ(GetDataInt("gold"), 0);
    EXPECT_EQ(save.Load()->Find("userInfoData")->data.At("Datas").At("gold").Int(), 50);
  }
}

// Anybody else would be a new guest, with nothing.
TEST(Session, OnlyAGuestWhoseTokenHasRunOutIsLoggedInAgainByItself) {
  const struct {
    std::function<void()> login;
    bool isGuest;
  } cases[] = {{[] { Login::Get().AsGuest(); }, true},
               {[] { Login::Get().WithFacebook(); }, false},
               {[] { Login::Get().WithGoogle(); }, false},
               {[] { Login::Get().RegisterKovoAccount("ada", "hunter22"); }, false}};
  for (const auto& c : cases) {
    StandIn server({});
    Player player("", server.Gate());
    Hears game;
    Login::Get().restart.Add(&game, &Hears::Restart);
    c.login();
    ASSERT_TRUE(TickUntil([] { return Login::Get().IsOnline(); }));
    const std::string id = AccountData::Now().id;
    Login::Get().PlayOffline();
    // The account stays and only its tokens go, so the stored login is refused while the server
    // still knows the player.
    server.With([&](standin::Accounts& accounts) { accounts.Find(id)->tokens.clear(); });
    ASSERT_TRUE(TickUntil([&] { return Login::Get().IsOnline() || !game.story.empty(); }));
    // A guest gets in again without a word; the other three are sent to the login with the reason.
    EXPECT_EQ(game.story, c.isGuest ? "" : "restart Invalid token, please log in again!;") << &c - cases;
    EXPECT_EQ(AccountData::Now().id, id) << "also for whoever goes on offline";
    server.With([](standin::Accounts& accounts) { EXPECT_EQ(accounts.All().Size(), 1); });
    if (c.isGuest) continue;
    {
      engine::Referable screen;
      Login::Get().Open(screen);
      ASSERT_TRUE(TickUntil([] { return !Login::Get().Busy(); }));
      Login::Get().PlayOffline();
    }
    const double last = Login::Get().LastTry();
    player.game.Run(100 * 60);
    EXPECT_EQ(Login::Get().LastTry(), last) << "they are left to play";
  }
}

TEST(Session, WhoeverWasLoggedOutByAnotherDeviceComesBackOnlyWhenAsked) {
  for (const bool isLoggingIn : {false, true}) {
    SCOPED_TRACE(isLoggingIn);
    StandIn server({});
    Player player("", server.Gate());
    ASSERT_TRUE(player.GoOnline());
    if (isLoggingIn) {
      // Holds the login at ReadDatas, so the message comes in the middle of it. This round has to
      // end like the other, where the player was fully online.
      server.Ignore("w");
      Login::Get().PlayOffline();
      ASSERT_TRUE(TickUntil([] { return Login::Get().StepCurrent() == LoginStep::ReadDatas; }));
    }
    server.Say(AccountData::Now().id, R"({"c":"e","s":0})");
    ASSERT_TRUE(TickUntil([] { return !Login::Get().IsOnline() && !Login::Get().Busy(); }));
    // The server answers again from here, so only the game's own restraint keeps it offline below.
    server.Ignore("w", false);
    Login::Get().PlayOffline();
    auto& phone = static_cast<engine::DesktopDevice&>(engine::Device::Get());
    // The network goes and comes back, which after an ordinary loss starts a login by itself.
    for (const engine::Reach reach : {engine::Reach::None, engine::Reach::Carrier}) phone.SetReach(reach);
    const double last = Login::Get().LastTry();
    player.game.Run(100 * 60);
    LightweightLoginProcess::EnterTryLoginAsync();  // as every menu does
    EXPECT_EQ(Login::Get().LastTry(), last);
    SayOffline();  // he has touched what needs the server
    EXPECT_TRUE(TickUntil([] { return Login::Get().IsOnline(); }));
  }
}

TEST(Session, WhoeverLogsOutIsLoggedOutWhateverTheServerAnswers) {
  for (const char* answer : {R"({"c":"d","s":2})", R"({"c":"e","s":0})"}) {
    StandIn server({});
    Player player("", server.Gate());
    Hears game;
    Login::Get().restart.Add(&game, &Hears::Restart);
    ASSERT_TRUE(player.GoOnline());
    // Keeps the server from answering "d", so the answer under test is the one that arrives.
    server.Ignore("d");
    Login::Get().CreateForceLogout();
    ASSERT_TRUE(TickUntil([&] { return !server.Heard("d").empty(); }));
    const Refusals expected;
    server.Say("100001", answer);
    ASSERT_TRUE(TickUntil([] { return !Login::Get().IsOnline(); }));
    EXPECT_EQ(game.story, "restart ;") << answer;
    EXPECT_FALSE(AccountInfomation::HaveLoginData()) << answer;
  }
}

TEST(Session, WhoeverWaitsForTheServerHearsItsAnswer) {
  StandIn server({});
  Player player("", server.Gate());
  Hears hangar;
  const auto set = [&](int level) {
    hangar.story.clear();
    DataManager::SendSetDataSync("SL2", level, {&hangar, &Hears::Done}, {&hangar, &Hears::Fail});
  };
  set(3);
  EXPECT_EQ(hangar.story, "fail;") << "offline";
  ASSERT_TRUE(player.GoOnline());
  set(4);
  // SendSetDataSync leaves the value alone until the server agrees, unlike the Async calls that
  // show at once.
  EXPECT_EQ(GetDataInt("SL2"), 0);
  ASSERT_TRUE(TickUntil([&] { return !hangar.story.empty(); }));
  EXPECT_EQ(hangar.story, "done 4;");
  EXPECT_EQ(GetDataInt("SL2"), 4);

  // Somebody has spent the gold on another device.
  engine::LogCapture log;
  DataManager::SendChangeDataAsync("gold", 10);
  ASSERT_TRUE(player.Settled());
  server.With([](standin::Accounts& accounts) { accounts.Find("100001")->numbers["gold"] = 2; });
  DataManager::SendChangeDataAsync("gold", -5);
  // The game counted on 10, but the server has 2: 2 - 5 would be -3, which is shown as 0. The debt
  // stays, so 7 more give 4 and not 7.
  ASSERT_TRUE(TickUntil([] { return GetDataInt("gold") == 0; }));
  DataManager::SendChangeDataAsync("gold", 7);
  ASSERT_TRUE(player.Settled());
  EXPECT_EQ(GetDataInt("gold"), 4) << "what was owed is paid";
}

TEST(Login, TellsWhyItWasRefusedAndKeepsWhatIsStillGood) {
  StandIn server({});
  Player player("", server.Gate());
  ASSERT_TRUE(player.GoOnline());
  Login::Get().PlayOffline();
  Hears screen;
  Login::Get().told.Add(&screen, &Hears::Told);
  // The order matters: status 3 drops the stored login, and the cases before it expect one to be
  // there. 77, a status without a text of its own, tells nothing.
  const struct {
    float status;
    const char* told;
    bool keeps;
  } cases[] = {{9, "Note The server is under maintenance, please come back later!;", true},
               {5, "Outdated ;", true},
               {6, "Forbidden ;", true},
               {77, "", true},
               {3, "Note Invalid token, please log in again!;", false}};
  for (const auto& c : cases) {
    screen.story.clear();
    server.Behave({.status = c.status});
    Login::Get().Open(screen);
    EXPECT_TRUE(Login::Get().Busy());
    ASSERT_TRUE(TickUntil([] { return !Login::Get().Busy(); }));
    EXPECT_EQ(screen.story, c.told);
    EXPECT_EQ(AccountInfomation::HaveLoginData(), c.keeps);
  }
  server.Behave({});
  Login::Get().AsGuest();
  ASSERT_TRUE(TickUntil([] { return Login::Get().IsOnline(); }));
}

TEST(Login, LinksPlayGamesWithoutRenamingThePlayerAndSaysIfItBelongsToAnotherAccount) {
  StandIn server({});
  Player player("", server.Gate());
  Hears screen;
  Login::Get().told.Add(&screen, &Hears::Told);
  const auto logIn = [&](void (Login::*way)()) {
    screen.story.clear();
    Login::Get().PlayOffline();
    (Login::Get().*way)();
    // Being online is not the end: the link of Play Games may be answered after the login, so the
    // wait also covers open traffic.
    return TickUntil([] { return Login::Get().IsOnline() && !engine::Traffic::IsAnswerDue(); });
  };
  const std::string taken = "Note This Play Games account has been linked to another account;";
  ASSERT_TRUE(logIn(&Login::AsGuest));
  engine::SignIn::Get().Ask("GPS");
  ASSERT_TRUE(TickUntil(&GooglePlayServices::IsAuthAndVerifyDone));
  ASSERT_TRUE(logIn(&Login::WithGoogle));
  EXPECT_EQ(AccountInfomation::GetConnectStr(), "GPS");
  EXPECT_EQ(AccountInfomation::Username(), "Pilot100002");
  EXPECT_EQ(screen.story, "");
  ASSERT_TRUE(logIn(&Login::WithGoogle));
  EXPECT_EQ(AccountInfomation::GetConnectStr(), "Google")
      << "it was linked before, and the picture is Google's";
  // The first round links nothing, since the Play Games account belongs to 100002, and says so;
  // the second stays silent.
  for (const std::string& told : {taken, std::string()}) {
    ASSERT_TRUE(logIn(&Login::WithFacebook));
    EXPECT_EQ(screen.story, told) << "once is enough";
  }
}

// A picture of one pixel.
constexpr char kPixel[] =
    "iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNk+M9QDwADhgGAWjR9awAAAABJRU5ErkJggg==";

struct Face : engine::Referable {
  // -1 until Show is called, 0 when no picture came, else its width; the waits test for 0 or more.
  int width = -1;
  void Show(const engine::Picture* picture) { width = picture ? static_cast<int>(picture->size.x) : 0; }
};

TEST(WebPictures, ComeOnceAndOnlyIfTheyArePictures) {
  int asked = 0;
  // The handler refers to the very server it is given to. It needs the port only when a request
  // comes, after the server is built.
  standin::Line server(0, {.posted = [&](const std::string& path, const std::string&) {
                         ++asked;
                         const std::string self = "http://127.0.0.1:" + std::to_string(server.Port());
                         // The slash in "ada/1" has to come as %2F, or it would split the path.
                         if (path.starts_with("/people/ada%2F1?"))
                           return R"({"photos":[{"url":")" + self + "/face.png\"}]}";
                         // Wrapped so that every return is a std::string: a lambda's return type
                         // is deduced and must be the same everywhere.
                         if (path != "/face.png") return std::string("<html>");
                         return *engine::FromBase64(kPixel);
                       }});
  Player player("", "");
  const NetworkTrouble expected;
  const std::string url = "http://127.0.0.1:" + std::to_string(server.Port());
  TheSettings().googlePeople = url + "/people/";
  Face face;
  const auto wait = [&] { return TickUntil([&] { return face.width >= 0; }); };
  KtGetRequestHttp::GetGoogleTexture("ada/1", {&face, &Face::Show});
  ASSERT_TRUE(wait());
  EXPECT_GT(face.width, 0);
  EXPECT_EQ(asked, 2);
  KtGetRequestHttp::GetTexture(url + "/face.png", {&face, &Face::Show});
  // The same address again adds no request: the picture was kept.
  EXPECT_EQ(asked, 2);
  face.width = -1;
  KtGetRequestHttp::GetTexture(url + "/page", {&face, &Face::Show});
  ASSERT_TRUE(wait());
  EXPECT_EQ(face.width, 0);
}

}  // namespace
