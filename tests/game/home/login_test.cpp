// The login screen and its dialogs, by touch, against the stand-in.
#include "engine/platform/analytics.h"
#include "engine/platform/sign_in.h"
#include "engine/ui/input_field.h"
#include "game/app/hub.h"
#include "game/app/kept.h"
#include "game/app/progress.h"
#include "game/app/scene_names.h"
#include "game/core/ui/ui_extension.h"
#include "game/data/currency/currency_data.h"
#include "game/state/progress/home/home_hub.h"
#include "game/state/progress/level_data_runtime.h"
#include "game/ui/kit/downloads/download_manager.h"
#include "game/ui/notices/waiting.h"
#include "protocol/messages/shop.h"
#include "tests/engine/file/full_disk.h"
#include "tests/game/driver.h"
#include "tests/game/expected_errors.h"
#include "tests/game/online.h"
#include "tests/game/toasts.h"

using namespace game;

namespace {

// Opens the login screen on a prepared app and follows a player's touches until a scene, a note or
// the login's state shows the outcome. Buttons start a login that runs over several ticks, so
// tests wait with Reaches, TickUntil or the driver and do not read the result at once. The test
// server is slowed, cut or made to refuse in order to reach the failures, while the desktop
// versions of sign-in, device and analytics play the phone's part. Account, settings and
// connection are shared by the whole game, so the order of log-outs and logins within a test
// matters.
struct LoginScreen : OnlineTest {
  LoginScreen() {
    game->Add<engine::Screen>(engine::ScreenOptions{});
    game->Add<engine::Touches>();
    PrepareApp(*game);
    engine::Prefs().Set("Tutorial", 1);
    game->Load("NEW_Login");
  }
  bool Reaches(SceneName scene) {
    return TickUntil([=] { return KtSceneSystem::IsScene(scene); });
  }
  // Relies on the Tutorial preference being 1, which makes the login lead to the map. With 0 it
  // leads to Home, and the wait here would fail.
  void PlayAsGuest() {
    ui.Tap("Buttons/Guest");
    ASSERT_TRUE(Reaches(SceneName::NEW_SelectLevel));
    ASSERT_TRUE(Settle());
    ui.Seconds(0.5f);
  }
  // So long after the touch that Facebook or Google is asked.
  void AnswerSignInsAfter(float seconds) {
    ui.Seconds(1);  // Play Games has been asked at the start
    // The delay is set after that first question has been answered, so it holds for the touched
    // button alone. ACheckByPlayGamesThatIsNeverAnswered sets it at once, to hold up the first
    // question too.
    static_cast<engine::DesktopSignIn&>(engine::SignIn::Get()).seconds = seconds;
  }
  void FillIn(const char* user, const char* password) {
    ui.WaitFor("Body/Password");
    Driver::Find("Body/User")->Get<engine::InputField>()->SetText(user);
    Driver::Find("Body/Password")->Get<engine::InputField>()->SetText(password);
  }

  Driver ui{*game, Driver::Pace::WithServer};
  engine::LogCapture log;
};

TEST_F(LoginScreen, OnlyAnAnswerThatTakesAWhileDarkensThePicture) {
  PlayAsGuest();
  // The overlay can block touches while it is still clear, so darkness is read from the drawers:
  // one that is seen and has a fade above zero is enough.
  const auto isDark = [] {
    return std::ranges::any_of(
        ServerProcessUI::Instance()->waitingUI->object->AllBelow<engine::Drawer>(),
        [](const engine::Drawer* drawer) { return drawer->Seen() && drawer->fade > 0; });
  };
  for (const float seconds : {0.1f, 1.f}) {
    server.Behave({.seconds = seconds});
    const auto asked = Ask(protocol::GetDailyShop{}, Overlay::Shown);
    bool wasTouchable = false, wasDark = false;
    while (!asked.Ended()) {
      ui.Seconds(1 / 60.f);
      // The tick may just have ended the request, after which the tab may rightly be touched. That
      // is why Ended is asked again before the touch counts as a failure.
      wasTouchable |= !asked.Ended() && ui.Sees("TabBar/Boss");
      wasDark |= isDark();
    }
    // One more frame lets the overlay go before the screen is expected to be clear and usable.
    ui.Seconds(1 / 60.f);
    EXPECT_FALSE(wasTouchable) << seconds;
    EXPECT_EQ(wasDark, seconds == 1);
    EXPECT_TRUE(!isDark() && ui.Sees("TabBar/Boss")) << seconds;
  }
}

TEST_F(LoginScreen, AMakerAccountIsRegisteredAndFoundAgainWithoutItsPasswordBeingKept) {
  ui.Tap("Buttons/Kovo");
  // A name of spaces with no password must not start a login, so Confirm leaves the login idle.
  FillIn("   ", "");
  ui.Tap("Confirm");
  EXPECT_FALSE(Login::Get().Busy());
  ui.Back();
  ui.Tap("Buttons/Kovo");
  FillIn("ada", "hunter22");
  ui.Seconds(1.5f);
  ui.Picture("kovo");
  ui.Tap("Confirm");
  ASSERT_TRUE(Reaches(SceneName::NEW_SelectLevel));
  const std::string id = AccountData::Now().id;

  Login::Get().CreateForceLogout();
  ASSERT_TRUE(Reaches(SceneName::NEW_Login));
  ui.Tap("Buttons/Kovo");
  // The name is already registered, so a different password is refused and does not open a second
  // account.
  FillIn("ada", "guess");
  EXPECT_EQ(ui.TextOf("Panel/Buttons/Confirm"), "Login");
  ui.Tap("Confirm");
  ui.WaitFor("Note/Ok");
  EXPECT_EQ(ui.TextOf("Note/Message"), "Authentication failed, please log in again!");
  ui.Picture("note");
  ui.Tap("Note/Ok");
  FillIn("ada", "hunter22");
  ui.Tap("Confirm");
  ASSERT_TRUE(Reaches(SceneName::Home)) << "the app's first login alone leads on to the next stage";
  EXPECT_EQ(AccountData::Now().id, id);
  // Files may still be waiting to be written. They have to be on the disk before the search, or a
  // kept password could be missed.
  game->files.Finish();
  // Looks through whatever the app has stored on the device. A file that cannot be read counts as
  // empty.
  for (const auto& entry : std::filesystem::recursive_directory_iterator(device.path))
    EXPECT_EQ(engine::ReadFile(entry.path()).value_or("").find("hunter22"), std::string::npos)
        << entry.path();
}

TEST_F(LoginScreen, LinkingKeepsTheAccountAndAForcedLogOutWaitsAtTheButtons) {
  ui.WaitFor("Buttons/Guest");
  ui.Seconds(0.3f);
  ui.Picture("login");
  PlayAsGuest();
  // The reference goes empty when its account is dropped, so it shows whether linking kept the
  // very same account and not just an equal one.
  const engine::Ref<AccountData> account = &AccountData::Now();
  const engine::Outcome linked = Login::Get().LinkKovoAccount("bob", "secret");
  ASSERT_TRUE(TickUntil([&] { return linked.Ended(); }));
  EXPECT_TRUE(linked.Ok() && account && Login::Get().IsOnline());
  EXPECT_EQ(AccountInfomation::Username(), "bob");

  bool wasOpen = false;
  // Notes at the moment of the log-out whether the old account still exists, since listeners may
  // want to read or save from it.
  VelmManager::Instance()->onLogOut.Add(&server, [&] { wasOpen = static_cast<bool>(account); });
  server.SayToPlayer(R"({"c":"e","s":0})");
  ASSERT_TRUE(Reaches(SceneName::NEW_Login));
  EXPECT_TRUE(wasOpen) << "features hear of the log-out once, while the account is open";
  ui.Tap("Note/Ok");
  ui.WaitFor("Buttons/Guest");
  // Once the note has been read the screen waits for a choice. A login that started by itself
  // would bring the player straight back.
  EXPECT_FALSE(Login::Get().Busy());
}

TEST_F(LoginScreen, WhoHasOnlyPlayedChaptersComesBackToThem) {
  engine::Prefs().Set("Tutorial", 0);
  // The fixture has already opened the login with Tutorial at 1, so it is loaded again after the
  // change.
  game->Load("NEW_Login");
  ui.Tap("Buttons/Guest");
  ASSERT_TRUE(Reaches(SceneName::Home));
  ui.Seconds(0.5f);
  EXPECT_EQ(home::FrontInView(), home::Front::Chapter);
}

// A mistyped name makes a new account, which has no service menu yet.
TEST_F(LoginScreen, ANewAccountCanBeLeftFromTheChaptersSettings) {
  engine::Prefs().Set("Tutorial", 0);
  game->Load("NEW_Login");
  ui.Tap("Buttons/Kovo");
  FillIn("adda", "hunter22");
  ui.Tap("Confirm");
  ASSERT_TRUE(Reaches(SceneName::Home));
  ui.Tap("TopBar/Settings");
  ui.Seconds(0.5f);
  ui.Picture("settings");
  ui.Tap("settingPanel/Panel/Buttons/LogOut");
  ASSERT_TRUE(Reaches(SceneName::NEW_Login));
  EXPECT_TRUE(ui.WaitFor("Buttons/Kovo"));
}

TEST_F(LoginScreen, TheMenuCannotBeUsedWhileASlowServerHearsOfTheLogOut) {
  PlayAsGuest();
  ui.Seconds(3);  // the whole minute has been counted
  server.Behave({.seconds = 1.5f});
  // The changed gold gives the server something to hear, so the log-out has to wait out the slow
  // answer.
  CurrencyDataSystem::ChangeGold(5);
  LogOutPlayer();
  bool isUsable = false;
  ASSERT_TRUE(ui.Until([&] {
    // Checked at each step of the wait: one moment that is still online but without the overlay is
    // enough to fail the test.
    isUsable |= Login::Get().IsOnline() && !ServerProcessUI::Instance()->waitingUIState;
    return !Login::Get().IsOnline();
  }));
  EXPECT_FALSE(isUsable);
}

TEST_F(LoginScreen, WhoeverPlaysOfflineAfterALogOutHasTheEnergyForIt) {
  PlayAsGuest();
  Login::Get().CreateForceLogout();
  ASSERT_TRUE(Reaches(SceneName::NEW_Login));
  ui.Tap("Buttons/Offline");
  ASSERT_TRUE(Reaches(SceneName::NEW_SelectLevel));
  EXPECT_EQ(CurrencyDataSystem::Energy(), 100);
}

TEST_F(LoginScreen, AGuestWhomTheServerHasLostReadsItBeforeHeBeginsAnew) {
  PlayAsGuest();
  server.PassStages(4);  // to the fleet's home
  const std::string id = AccountData::Now().id;
  Login::Get().CreateForceLogout();
  ASSERT_TRUE(Reaches(SceneName::NEW_Login));
  // The account is removed on the server while the player is logged out, so the device still holds
  // an id that the server no longer knows.
  server.With([&](standin::Accounts& accounts) { accounts.Remove(id); });
  ui.Tap("Buttons/Guest");
  ui.WaitFor("Note/Ok");
  ui.Seconds(0.5f);
  ui.Picture("lost");
  ui.Tap("Note/Ok");
  ui.Tap("Buttons/Offline");
  ASSERT_TRUE(Reaches(SceneName::Home));
  ui.Tap("ToChapter");
  ui.Tap("TopBar/Settings");
  ui.WaitFor("Buttons/LogOut");
  ui.Seconds(0.5f);
  const engine::Vec2 logOut = Driver::PlaceOf(*Driver::Find("Buttons/LogOut"));
  // The place was read beforehand because the first tap may take the button away. The second tap
  // stands for an impatient double touch and must not upset the log-out.
  for (int tap = 0; tap < 2; ++tap) ui.TapAt(logOut);
  ASSERT_TRUE(Reaches(SceneName::NEW_Login));
  ui.Tap("Note/Ok");
  ui.Tap("Buttons/Guest");
  ui.Tap("Note/Ok");
  // Reading the note does not yet give the old account up. The next tap on Guest is what makes a
  // new one, with a new id.
  EXPECT_EQ(AccountData::Now().id, id);
  ui.Tap("Buttons/Guest");
  ASSERT_TRUE(ui.Until([] { return Login::Get().IsOnline(); }));
  EXPECT_NE(AccountData::Now().id, id);
}

TEST_F(LoginScreen, TheDisconnectPanelStaysUntilAConnectionOpens) {
  PlayAsGuest();
  ServerProcessUI& notices = *ServerProcessUI::Instance();
  auto& reports = static_cast<engine::DesktopAnalytics&>(engine::Analytics::Get()).sent;
  // The second loss starts with the player already offline and still has to be reported by both.
  for (int loss = 0; loss < 2; ++loss) {
    reports.clear();
    notices.ShowDisconnectPopup();
    EXPECT_FALSE(Login::Get().IsOnline());
    EXPECT_EQ(reports.size(), 2u) << "from the login and from the notice";
  }

  UIExtension::ShowImmedialyCanvas(notices.disconnectUI.Get());
  // Nothing answers at this gate, so the login fails. The old gate is kept, to be put back for the
  // second try.
  const std::string gate = std::exchange(TheSettings().gate, "http://127.0.0.1:1/");
  {
    // The expectation of network errors is confined to this block, so errors after the right gate
    // is back would count again.
    const NetworkTrouble expected;
    reports.clear();
    ui.Tap("Disconnected/Buttons/Reconnect");
    EXPECT_TRUE(Login::Get().Busy());
    ASSERT_TRUE(TickUntil([] { return !Login::Get().Busy(); }));
    ui.Seconds(1.5f);
    EXPECT_EQ(reports.size(), 2u);
  }
  ui.Picture("disconnected");
  TheSettings().gate = gate;
  ui.Tap("Disconnected/Buttons/Reconnect");
  notices.ShowDisconnectPopup();
  EXPECT_TRUE(Login::Get().Busy()) << "a slow login is not cut short";
  // The delayed notice falls due while the player is online again. It must then neither show the
  // panel nor end the session.
  notices.ShowDisconnectPopupAfter(5);
  ASSERT_TRUE(TickUntil([] { return Login::Get().IsOnline(); }));
  EXPECT_FALSE(ui.Sees("Disconnected/Buttons/Reconnect"));
  ui.Seconds(5);
  EXPECT_TRUE(Login::Get().IsOnline()) << "the session was back before the delay had passed";

  UIExtension::ShowImmedialyCanvas(notices.disconnectUI.Get());
  // Without login data there is nothing to reconnect with, and the button simply puts the panel
  // away.
  AccountInfomation::RemoveLoginData();
  ui.Tap("Disconnected/Buttons/Reconnect");
  EXPECT_FALSE(ui.Sees("Disconnected/Buttons/Reconnect"));
}

TEST_F(LoginScreen, AConnectionThatBreaksUnderAMessageIsReportedThreeTimes) {
  PlayAsGuest();
  auto& reports = static_cast<engine::DesktopAnalytics&>(engine::Analytics::Get()).sent;
  reports.clear();
  server.Cut();
  const NetworkTrouble expected;
  ASSERT_TRUE(WebSocketManager::Get().ConnectReady()) << "the next tick tells the game";
  // The sockets work without a tick of the game. The break thus reaches them while the game still
  // believes in the connection, and the message is sent into it.
  for (int i = 0; i < 20; ++i) engine::Traffic::LetSocketsWork();
  WebSocketManager::Get().SendMessage("{}");
  ui.Seconds(0.5f);
  EXPECT_FALSE(Login::Get().IsOnline());
  EXPECT_EQ(reports.size(), 3u) << "from the login, again, and from the notice";
}

TEST_F(LoginScreen, WhoseConnectionBreaksInTheLoginPlaysOfflineUnlessTheyTryAgain) {
  server.Behave({.seconds = 1});
  for (int attempt = 0; attempt < 2; ++attempt) {
    ui.Tap("Buttons/Guest");
    EXPECT_TRUE(Login::Get().Busy());
    const NetworkTrouble expected;
    // Cuts anew at each tick until the login gives up, because the connection to be broken may not
    // be open yet at the first cut.
    const auto isCut = [this] { return server.Cut(), !Login::Get().Busy(); };
    ASSERT_TRUE(TickUntil(isCut));
    ui.WaitFor("Buttons/Guest");
    // Ten seconds are too short for offline play to start by itself, and the second attempt starts
    // the wait afresh. Without that, about 20 s would have passed by the end of the loop, more
    // than the 15 s after which it has begun below.
    ui.Seconds(10);
    EXPECT_EQ(Login::Get().Type(), LoginType::None);
  }
  const NetworkTrouble expected;
  ui.Seconds(5);
  EXPECT_EQ(Login::Get().Type(), LoginType::Offline);
  EXPECT_TRUE(Reaches(SceneName::NEW_SelectLevel));
}

TEST_F(LoginScreen, WhoeverPlaysOfflineAfterTheServerHasForgottenTheSessionIsSoonOnlineAgain) {
  PlayAsGuest();
  server.SayToPlayer(R"({"c":"b","s":2})");
  ASSERT_TRUE(Reaches(SceneName::NEW_Login));
  ui.WaitFor("Note/Ok");
  // Long enough to show that the wait for offline play does not run out behind the open message.
  ui.Seconds(10);
  EXPECT_EQ(Login::Get().Type(), LoginType::None) << "the message is read first";
  ui.Tap("Note/Ok");
  ui.Tap("Buttons/Offline");
  ASSERT_TRUE(ui.Until([] { return Login::Get().Type() == LoginType::Offline; }));
  EXPECT_TRUE(ui.Until([] { return Login::Get().IsOnline(); }, 10));
}

TEST_F(LoginScreen, ASignInThatIsNotAnsweredCanBeLeftAndEndsByItself) {
  AnswerSignInsAfter(5);
  ui.Tap("Buttons/Facebook");
  ui.WaitFor("Screen/Cancel");
  ui.Seconds(0.3f);
  ui.Picture("sign_in");
  const engine::Vec2 place = Driver::PlaceOf(*Driver::Find("Screen/Cancel"));
  for (int tap = 0; tap < 2; ++tap) ui.TapAt(place);  // the second one would play offline
  ui.WaitFor("Buttons/Google");
  // The sign-in that was left answers after 5 s, so its answer falls within these six.
  ui.Seconds(6);
  EXPECT_FALSE(Login::Get().Busy()) << "a late answer changes nothing";
  EXPECT_EQ(Login::Get().Type(), LoginType::None);

  // From here on the service as good as never answers. The first touch is left with the back key,
  // the second is left to run out.
  AnswerSignInsAfter(1000);
  ui.Tap("Buttons/Google");
  ui.WaitFor("Screen/Cancel");
  ui.Back();
  ui.Tap("Buttons/Google");
  // After 14 s the login is still waiting. The time-out comes later and brings the player to the
  // map with the note.
  ui.Seconds(14);
  EXPECT_TRUE(Login::Get().Busy());
  ASSERT_TRUE(Reaches(SceneName::NEW_SelectLevel));
  ui.WaitFor("Note/Ok");
  EXPECT_EQ(ui.TextOf("Note/Message"),
            "You have problems connecting to the server. Restart game and try again! (Step 2)");
}

TEST_F(LoginScreen, ACheckByPlayGamesThatIsNeverAnsweredCanBeLeftAndKeepsNobodyFromSigningIn) {
  auto& signIn = static_cast<engine::DesktopSignIn&>(engine::SignIn::Get());
  // Set before the first second has passed, so the check made at the start hangs as well. The
  // second touch must get its own answer and not wait behind it.
  signIn.seconds = 1000;
  ui.Tap("Buttons/Google");
  ui.Tap("Screen/Cancel");
  signIn.seconds = 0.5f;
  ui.Tap("Buttons/Google");
  ASSERT_TRUE(ui.Until([] { return Login::Get().IsOnline(); }, 20));
  EXPECT_EQ(AccountInfomation::GetConnectStr(), "Google");
}

TEST_F(LoginScreen, WhoeverHasLoggedOutStaysSoAfterASignInThatWasLeft) {
  PlayAsGuest();
  Login::Get().CreateForceLogout();
  ASSERT_TRUE(Reaches(SceneName::NEW_Login));
  AnswerSignInsAfter(1000);
  ui.Tap("Buttons/Google");
  ui.Tap("Screen/Cancel");
  ui.Tap("Buttons/Offline");
  ASSERT_TRUE(Reaches(SceneName::NEW_SelectLevel));
  // A player who logged out on purpose is not brought online behind his back, even though a
  // connection could be had. RequireOnline then asks for it expressly.
  ui.Seconds(10);
  EXPECT_EQ(Login::Get().Type(), LoginType::Offline);
  RequireOnline();
  EXPECT_TRUE(ui.Until([] { return Login::Get().IsOnline(); }));
}

TEST_F(LoginScreen, AGuestWhoCouldNotBeLoggedInAfterALogOutIsSoonOnline) {
  PlayAsGuest();
  auto& phone = static_cast<engine::DesktopDevice&>(engine::Device::Get());
  // The login fails in two ways: with a network but a gate that does not answer, which leaves a
  // note to read, and with no network at all, where no note is tapped away.
  for (const bool hasNetwork : {true, false}) {
    SCOPED_TRACE(hasNetwork);
    Login::Get().CreateForceLogout();
    ASSERT_TRUE(Reaches(SceneName::NEW_Login));
    ui.WaitFor("Buttons/Guest");
    const std::string gate = std::exchange(TheSettings().gate, "http://127.0.0.1:1/");
    {
      const NetworkTrouble expected;
      if (!hasNetwork) phone.SetReach(engine::Reach::None);
      ui.Tap("Buttons/Guest");
      if (hasNetwork) ui.Tap("Note/Ok");
      ui.Tap("Buttons/Offline");
      // The check is that the login has been left and does not name the next scene.
      ASSERT_TRUE(TickUntil([] { return !KtSceneSystem::IsScene(SceneName::NEW_Login); }));
    }
    TheSettings().gate = gate;
    // With the gate and the network back, the player has to come online without a further touch.
    phone.SetReach(engine::Reach::Carrier);
    EXPECT_TRUE(ui.Until([] { return Login::Get().IsOnline(); }, 20));
  }
}

TEST_F(LoginScreen, ASignInMayTakeAMinuteOnTheServicesOwnScreen) {
  AnswerSignInsAfter(61);
  ui.Tap("Buttons/Google");
  // Real time leaps by a minute while the game hardly ticks. A time-out measured by real time
  // would run out before the answer and make the player a guest.
  game->On(engine::Phase::Touches, {&server, [] { engine::Time().realTime += 60; }});  // the game stood still
  ASSERT_TRUE(ui.Until([] { return Login::Get().IsOnline(); }));
  EXPECT_EQ(AccountInfomation::GetConnectStr(), "Google") << "not a guest after a time-out";
}

TEST_F(LoginScreen, OnAFullPhoneNobodyWhoAsksForHisAccountBeginsInAnother) {
  // Held in an optional so that room can be made again halfway through the test with reset.
  std::optional<FullDisk> full(std::in_place);
  // A change that has to be saved makes the full disk show, which brings up the note tapped away
  // next.
  engine::Prefs().Set("music", 1);
  ui.Tap("Note/Ok");
  ui.Tap("Buttons/Google");
  EXPECT_TRUE(ui.Until([] { return ToastSays(engine::Texts::Of("notice-no-room")); }, 1));
  ui.Seconds(1);
  EXPECT_EQ(Login::Get().Type(), LoginType::None);
  full.reset();
  // Waits for the writes that are now possible, so the second try does not start on top of the
  // failed ones.
  game->files.Finish();
  ui.Tap("Buttons/Google");
  ASSERT_TRUE(ui.Until([] { return Login::Get().IsOnline(); }));
  EXPECT_EQ(AccountInfomation::GetConnectStr(), "Google");
}

TEST_F(LoginScreen, ABannedPlayerCanWriteToSupport) {
  TheSettings().supportMail = "help@example.org";
  server.Behave({.status = 6});
  ui.Tap("Buttons/Google");
  ui.WaitFor("Buttons/Mail");
  ui.Tap("Buttons/Mail");
  const auto& opened = static_cast<engine::DesktopDevice&>(engine::Device::Get()).opened;
  ASSERT_EQ(opened.size(), 1u);
  // Just the beginning is compared, since the rest of the subject may vary. The desktop device
  // notes what it is asked to open and so lets the test read it.
  EXPECT_TRUE(opened[0].starts_with("mailto:help@example.org?subject=Feedback%20for%20Starveil%20"))
      << opened[0];
}

TEST_F(LoginScreen, TheWorldsThatWereReachedAreDownloadedAlsoAfterAFailure) {
  engine::Downloads& downloads = engine::Downloads::Made();
  // A shift by 20 turns megabytes into bytes. Chapter2 with 30 and Chapter3 with 10 make up the
  // 40.0 MB shown below, and fails = 1 lets the first attempt at Chapter3 fail.
  downloads.Set("Chapter2", {.bytes = 30 << 20, .seconds = 0.5f});
  downloads.Set("Chapter3", {.bytes = 10 << 20, .seconds = 0.5f, .fails = 1});
  auto& manager = *kit::DownloadAssetDependencyManager::Instance();
  // With 19 stages passed neither of these chapters is needed yet, and with 40 both are.
  CampaignProgress::Get().passed = 19;
  EXPECT_EQ(manager.CheckAllDownloadSizeByLevelCurrent().Size(), 0);

  CampaignProgress::Get().passed = 40;
  int done = 0, silentlyDone = 0;
  // The silent run is started first and then overtaken by the one with a popup. Its callback must
  // stay uncalled.
  manager.DownloadAllAssetSilientAsync({&server, [&] { ++silentlyDone; }});
  manager.LoadAllAssetGame({&server, [&] { ++done; }});
  ui.WaitFor("Buttons/Retry");
  ui.Picture("download_failed");
  EXPECT_EQ(ui.TextOf("Amount/Total"), "40.0 MB");
  EXPECT_EQ(done, 0);
  ui.Tap("Buttons/Retry");
  EXPECT_TRUE(ui.Until([&] { return done == 1; }));
  EXPECT_EQ(engine::PendingBytes("Chapter3"), 0);
  EXPECT_GT(engine::PendingBytes("Chapter4"), 0) << "the silent run gave way";
  EXPECT_EQ(silentlyDone, 0);

  CampaignProgress::Get().passed = 60;
  manager.LoadAllAssetGame({&server, [&] { ++done; }});
  ui.Seconds(0.5f);
  ui.Back();
  // Leaving the popup also calls the callback, which takes the count from 1 to 2, so whatever
  // waits for the download can go on.
  EXPECT_TRUE(ui.Until([&] { return done == 2; }, 0.5f)) << "a popup that is left holds up no login";
}

TEST_F(LoginScreen, GrantedLevelsRiseByOneDifficultyAndLeadHome) {
  using namespace progress::LevelDataRuntime;
  PlayAsGuest();
  SetPassLevelData(1, TrialModePlay::NORMAL);
  bool left = false;
  // Home counts once a scene has been left, which shows that the granted levels themselves caused
  // the change.
  game->scenes.left.Add(&*game, [&](const std::string&) { left = true; });
  SetPassToLevel(3);
  EXPECT_EQ(MaxLevelNormal(), 2) << "the server has not answered yet";
  ASSERT_TRUE(ui.Until([&] { return left && KtSceneSystem::IsScene(SceneName::Home); }));
  EXPECT_EQ(FindMaxLevelAndStarTotal(), (Standing{4, 2, 1, 4}));
  EXPECT_EQ(server.Number("pL3"), 1);
}

TEST_F(LoginScreen, HomeBringsDebtsBackToZero) {
  PlayAsGuest();
  server.Give("FTL", 1);  // no welcome gift
  for (const char* key : {"energy", "crystal", "gold", "bombB", "ship7TK", "ship9TK"}) server.Give(key, -7);
  game->Load("Home");
  ASSERT_TRUE(Settle());
  for (const char* key : {"energy", "crystal", "gold", "bombB", "ship7TK"})
    EXPECT_EQ(server.Number(key), 0) << key;
  // The repair covers certain keys and not whatever is negative: ship7TK returns to zero while
  // ship9TK keeps its debt.
  EXPECT_EQ(server.Number("ship9TK"), -7);
}

}  // namespace
