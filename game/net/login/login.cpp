#include "game/net/login/login.h"

#include <map>

#include "engine/file/preferences.h"
#include "engine/net/http.h"
#include "engine/object/game.h"
#include "engine/platform/device.h"
#include "engine/text/texts.h"
#include "engine/value/format.h"
#include "engine/value/log.h"
#include "engine/value/text.h"
#include "game/core/time/network_clock.h"
#include "game/data/account/account_data.h"
#include "game/data/account/account_information.h"
#include "game/data/deeds.h"
#include "game/data/settings.h"
#include "game/net/app_facts.h"
#include "game/net/login/kept_login.h"
#include "game/net/login/social_sign_in.h"
#include "game/net/pellar_log.h"
#include "game/net/session/match_room.h"
#include "game/net/session/web_socket_manager.h"

namespace game {
namespace {

using engine::Device;
using Kind = LoginNews::Kind;
using Stage = WebSocketManager::Stage;

constexpr double kLongestGoodbye = 5;  // seconds
constexpr float kFormLimit = 10, kBackgroundGuestLimit = 5;
constexpr char kDefaultAvatar[] = "avatars/pilot0";
constexpr char kLost[] = "login-lost";  // the login does not lead to the account that is played here
// The Play Games user of whom the player was told that he belongs to another account. Every login tries to
// link him, so once is enough.
constexpr char kTakenPlayGames[] = "_takenPlayGamesUser";
constexpr char kLostAccount[] = "_lostAccountId";  // the account whose player has been told kLost

struct GateRefusal {
  const char* textKey;
  Kind kind = Kind::Note;
  bool forgets = false;  // the login that this device has kept is worth nothing any more
};
const GateRefusal* RefusalOf(GateStatus status) {
  using enum GateStatus;
  static const std::map<GateStatus, GateRefusal> all{
      {Unknown, {"login-error-unknown", Kind::Toast}},
      {Error, {"login-error-system"}},
      {UserNotFound, {"login-no-user"}},
      {TokenInvalid, {"login-token-invalid", Kind::Note, true}},
      {AuthenticationFail, {"login-refused", Kind::Note, true}},
      {VersionOutdate, {"", Kind::Outdated}},
      {Forbidden, {"", Kind::Forbidden}},
      {UserExisted, {"login-user-exists"}},
      {ActionInvalid, {"login-action-invalid", Kind::Toast}},
      {ServerMaintain, {"login-maintenance"}},
  };
  const auto found = all.find(status);
  return found == all.end() ? nullptr : &found->second;
}

// `why` is the key of what ended a session; empty if the player has logged out. After anything else the login
// is still good, and is tried again as after a broken connection.
bool WaitsAfter(const std::string& why) {
  return why.empty() || why == "login-logged-out" || why == "login-token-invalid" || why == kLost;
}

// Its data stays open: the present scene still reads it, and goes with the restart, which closes it.
void LeaveAccount() {
  WebSocketManager::Get().CloseLoginClient();
  Login::Get().accountCloses.Raise();
}

engine::Routine AskPlayGames() {
  GooglePlayServices::Check();
  co_await engine::Until(&GooglePlayServices::IsAuthAndVerifyDone);
}

void SetNetworkClock() {
  TimeFromToGoogle& clock = *TimeFromToGoogle::Instance();
  clock.server = TheSettings().clock.empty() ? TheSettings().gate : TheSettings().clock;
  clock.RequestTimeGoogle();
}

}  // namespace

Login& Login::Get() { return Exists() ? Service::Get() : engine::App().Add<Login>(); }

Login::Login() {
  Device::Get().reachChanged.Add(this, &Login::ReachChanged);
  engine::App().On(engine::Phase::Routines, {this, &Login::Tick});
}

// --- What is told ---

void Login::SetStep(LoginStep to) {
  stepBegan = engine::Time().tick;
  if (std::exchange(step, to) != to) changed.Raise();
}
void Login::SetState(LoginState to) {
  if (std::exchange(state, to) != to) changed.Raise();
}
void Login::SetLoginType(LoginType to) {
  const bool isNew = std::exchange(type, to) != to;
  PellarLog::LogSuccess("==================Start " + engine::NameOf(to) + " Mode!=====================");
  deeds::Raise(deeds::LoginTypeChanged{static_cast<int>(to)});  // analytics counts each time
  if (isNew) changed.Raise();
}
void Login::Tell(Kind kind, const std::string& text) {
  if (HasScreen())
    told.Raise({kind, text});
  else if (!text.empty())
    engine::LogInfo("LW: " + text);
}

// --- Beginnings ---

void Login::Open(engine::Referable& opened, bool waits) {
  screen = &opened;
  if (waits && left == kLost) engine::Prefs().Set(kLostAccount, AccountData::Now().id);  // he has read it
  KtFacebookExtension::Init();
  if (IsOnline()) return End(Ending::Online);
  if (!Device::Get().Online()) engine::LogInfo("No connection! The device is offline");
  if (!Device::Get().Online() || TheSettings().gate.empty()) return PlayOffline();
  GooglePlayServices::Check();
  AccountInfomation::Country();  // looked up by the time it is needed
  if (waits || Busy()) return;
  if (AccountInfomation::HaveLoginData()) return Begin(Way::Again);
  if (std::exchange(forceGuestLogin, false)) Begin(Way::Guest);
}

engine::Outcome Login::RegisterKovoAccount(const std::string& user, const std::string& password) {
  return BeginAsMaker(user, password,
                      KtPostRequestHttp::CreateRegisterKovoAccountForm(user, password, Device::Get().id,
                                                                       AccountInfomation::Token()));
}

engine::Outcome Login::LinkKovoAccount(const std::string& user, const std::string& password) {
  return BeginAsMaker(user, password,
                      KtPostRequestHttp::LinkKovoAccountForm(user, password, AccountInfomation::CurrentID(),
                                                             AccountInfomation::Token()));
}

engine::Outcome Login::BeginAsMaker(const std::string& user, const std::string& password, Form form) {
  const char* obstacle = engine::Trim(user).empty()       ? "login-enter-user"
                         : engine::Trim(password).empty() ? "login-enter-password"
                         : !Device::Get().Online()        ? "login-no-internet"
                         : TheSettings().gate.empty()     ? "network-none"
                                                          : nullptr;
  if (obstacle) {
    told.Raise({Kind::Toast, engine::Texts::Of(obstacle)});
    return {};
  }
  BreakTryLoginAction();  // a try in the background gives way to the player
  Begin(Way::Maker, std::move(form));
  return attempt.Get();
}

void Login::Begin(Way way, Form makerForm) {
  if (Busy()) return;
  // If it fails, the background goes on with the same.
  if (way == (AccountInfomation::HaveLoginData() ? Way::Again : Way::Guest)) waitsForPlayer = false;
  if (!Device::Get().Online()) {
    const std::string text = engine::Texts::Of(way == Way::Again ? "network-none" : "login-no-internet");
    if (HasScreen()) engine::LogInfo(text);  // without a screen, Tell logs it
    Tell(Kind::Toast, text);
    return HasScreen() ? void() : End(Ending::Unchanged);
  }
  lastTry = engine::Time().realTime;
  attempt = engine::Pledge();
  SetState(LoginState::EnterLogin);
  running = Start(Course(way, std::move(makerForm)));
}

void Login::SetupWSConnect() {
  if (!IsOnline() && AccountInfomation::HaveLoginData()) Begin(Way::Stored);
}

// --- The course ---

void Login::Tick() {
  const bool isMatch = theApp.isBattleOpen() && theMatchRoom.isUndecided();
  const bool wasFull = std::exchange(isFull, engine::Files::Get().IsStuck() && (isFull || !isMatch));
  if (isFull && (IsOnline() || Busy()) && !isLeaving) {
    // Whoever has chosen an account would begin in an empty one. He may try again once there is room.
    const bool isChosen = Busy() && newest >= Way::Facebook && SayIfFull();
    End(isChosen ? Ending::Unchanged : Ending::Offline);
  }
  if (wasFull && !isFull) {
    pause = kShortestPause;
    Retry();
  }
  // In ticks, since a phone stops the game behind the screen of Facebook or Google.
  const float seconds = (engine::Time().tick - stepBegan) * engine::Clock::kTick;
  if (step != LoginStep::Idle && seconds > Limit()) TimeOut();
}

engine::Routine Login::Course(Way way, Form form) {
  newest = way;
  SetStep(LoginStep::IdentifyServer);
  const std::string gate = TheSettings().gate;
  SetNetworkClock();
  if (gate.empty()) co_return End(Ending::Offline);
  if (way == Way::Stored) {
    co_await Enter();
    co_return;
  }
  if (HasScreen() && !GooglePlayServices::IsAuthAndVerifyDone()) co_await AskPlayGames();
  if (way == Way::Again && HasScreen() && IsLoginOfAnotherPlayGamesUser()) {
    AccountInfomation::RemoveLoginData();
    co_return End(Ending::Unchanged);
  }
  SetStep(LoginStep::LoginHttpRequest);
  co_await FillIn(way, form);
  if (form.Empty()) co_return End(Ending::Unchanged);

  const float limit = way == Way::Guest && !HasScreen()        ? kBackgroundGuestLimit
                      : way == Way::Guest || way == Way::Maker ? kFormLimit
                                                               : 2 * Limit();  // the step's limit comes first
  const engine::HttpCall call = PostToGate(std::move(form), limit);
  co_await call;
  const GateReply reply = ReadGateReply(*call);
  if (reply.status != GateStatus::Success) co_return Refuse(reply, way);
  const std::string& open = AccountData::Now().id;
  if (reply.id != open && theApp.isBattleOpen()) co_return End(Ending::Unchanged);
  // If a guest's login leads away from the account that is played here, the player is told first. If he
  // presses again, on the same login screen, he gets the other account.
  const bool isAnother = way == Way::Guest && reply.id != open && open != Device::Get().id;
  if (isAnother && !GooglePlayServices::IsAuthAndVerifyDone()) {  // the account may be that of its user
    co_await AskPlayGames();
    co_await Course(way, {});
    co_return;
  }
  if (isAnother && (!HasScreen() || std::exchange(whereToldOfLoss, screen) != screen)) co_return TellOfLoss();

  const bool isSameSession = IsOnline() && reply.id == AccountData::Now().id;
  Take(reply, way);
  if (isSameSession) co_return TryLoginDone();
  co_await Enter();
}

// Leaves the form empty if the player did not want to.
engine::Routine Login::FillIn(Way way, Form& form) {
  using namespace KtPostRequestHttp;
  engine::SignedIn player;
  if (way == Way::Facebook) {
    co_await KtFacebookExtension::Login(player);
    if (player.in) form = CreateFBLoginForm(player.token, player.id);
  } else if (way == Way::Google) {
    co_await KtGoogleExtension::Login(player);
    if (!player.in) co_return;
    engine::LogInfo("Start create web request from GG Login");
    form = CreateGGLoginForm(player.token, player.id);
  } else if (way != Way::Maker) {
    form = way == Way::Guest ? CreateGuestLoginForm() : CreateReloginForm();
  }
}

void Login::Take(const GateReply& reply, Way way) {
  const std::string open = AccountData::Now().id;
  if (way == Way::Guest) {
    const bool isFirst = AccountInfomation::IsGuest("") && reply.id != open;
    if (isFirst) AccountInfomation::NoteFirstGuest(reply.id);  // what was played before any login is his
    if (open == Device::Get().id) AccountData::Now().id = reply.id;
    AccountInfomation::NoteGuest(reply.id);
  }
  if (reply.id == AccountData::Now().id) {
    KeepLogin(reply);
  } else {
    WebSocketManager::Get().CloseLoginClient();
    ChangeAccount([&] {
      if (IsOnline()) SetLoginType(LoginType::Offline);
      KeepLogin(reply);
    });
  }
  if (way == Way::Maker) NoteMaker(reply.id);
  if (IsLost()) engine::Prefs().Delete(kLostAccount);  // his login leads to it again
  engine::PictureRef& avatar = AccountInfomation::Avatar();
  if (way == Way::Guest || reply.id != open || !avatar) avatar.Set(engine::Name(kDefaultAvatar));
  if (way != Way::Facebook) return;
  if (reply.name.empty()) KtFacebookExtension::GetUserName();
  KtFacebookExtension::GetAvatar();
}

// Only failures come to its end: a session that is ready calls TryLoginDone.
engine::Routine Login::Enter() {
  waitsForPlayer = false;
  SetStep(LoginStep::ConnectWithWSAndLogin);
  WebSocketManager& session = WebSocketManager::Get();
  co_await session.Connect(AccountInfomation::Urls(), AccountInfomation::CurrentID(),
                           AccountInfomation::Token());
  if (session.Now() != Stage::Closed) {
    SetStep(LoginStep::ReadDatas);
    co_await engine::Until([&] { return session.Now() == Stage::Closed; });
  }
  const std::string& why = session.WhyClosed();
  waitsForPlayer = WaitsAfter(why);
  if (why == WebSocketManager::kUnreadable) {
    if (!std::exchange(hasToldUnreadable, true) || HasScreen())
      told.Raise({Kind::Note, engine::Texts::Of(why)});
    co_return End(Ending::Unchanged);
  }
  Tell(Kind::Toast, engine::Texts::Of(why));
  if (!HasScreen()) co_return End(Ending::Unchanged);
  attempt.End(false);
  SetState(LoginState::NoLogin);  // the step goes on: whoever presses no button plays offline at its end
}

void Login::TryLoginDone() {
  End(Ending::Online);
  engine::Routines::Get().Start(LinkPlayGames(), &AccountData::Now(), engine::Lasts::Program);
}

// Links the open account to the Play Games user who is signed in. "Play as guest" logs in as that user, so a
// guest who has logged out gets his account again. Who came by Facebook or Google logs in by that again, and
// is linked only if Play Games was asked before.
engine::Routine Login::LinkPlayGames() {
  using AccountInfomation::ConnectStatus;
  const bool isGuest = AccountInfomation::GetConnectStatus() == ConnectStatus::Guest;
  if (isGuest && !GooglePlayServices::IsAuthAndVerifyDone()) co_await AskPlayGames();
  const bool isNew = GooglePlayServices::Verify() == GooglePlayServices::VerifyStatus::Success &&
                     AccountInfomation::GetConnectStatus() != ConnectStatus::GPS;
  if (!isNew || !IsOnline()) co_return;
  const std::string user = GooglePlayServices::UserID();
  const engine::HttpCall call = PostToGate(KtPostRequestHttp::CreateSyncGPSForm(), Limit());
  co_await call;
  GateReply reply = ReadGateReply(*call);
  if (reply.status == GateStatus::UserExisted && engine::Prefs().Text(kTakenPlayGames) != user) {
    engine::Prefs().Set(kTakenPlayGames, user);
    told.Raise({Kind::Note, engine::Texts::Of("login-link-taken", "Play Games")});
  }
  if (reply.status != GateStatus::Success || !IsOnline() || reply.id != AccountData::Now().id) co_return;
  reply.name = AccountInfomation::Username();  // the session has told it, and the gate may know none
  KeepLogin(reply);
}

bool Login::IsLost() const { return engine::Prefs().Text(kLostAccount) == AccountData::Now().id; }

// The player's login does not lead to the account that he plays here. He is led to the login screen to read
// it, but only once: then he plays on offline until he logs in anew.
void Login::TellOfLoss() {
  if (!IsLost() && !HasScreen()) return Left(kLost);
  engine::Prefs().Set(kLostAccount, AccountData::Now().id);
  waitsForPlayer = true;
  Tell(Kind::Note, engine::Texts::Of(kLost));
  End(Ending::Unchanged);
}

void Login::Refuse(const GateReply& reply, Way way) {
  const bool isLost = way == Way::Again && reply.status == GateStatus::UserNotFound;
  if (isLost && !theApp.isBattleOpen()) return TellOfLoss();
  if (way == Way::Guest) AccountInfomation::Avatar().Set(engine::Name(kDefaultAvatar));
  LoginNews news{Kind::Note, reply.trouble};
  if (const GateRefusal* refusal = reply.trouble.empty() ? RefusalOf(reply.status) : nullptr) {
    news = {refusal->kind, *refusal->textKey ? engine::Texts::Of(refusal->textKey) : ""};
    const bool isToken = reply.status == GateStatus::TokenInvalid;
    if (way == Way::Again && IsLoginOfGuest()) {
      if (HasScreen() ? refusal->forgets : isToken) ForgetLogin();  // a new one leads to the same account
    } else if (way == Way::Again && isToken) {                      // as a guest the player would begin anew
      if (!HasScreen() && !theApp.isBattleOpen()) return Left(refusal->textKey);
      waitsForPlayer = HasScreen();
    }
    if (way == Way::Maker && isToken) news.text = engine::Texts::Of("login-link-first");
  }
  if (way == Way::Maker && !HasScreen()) {
    if (!news.text.empty()) told.Raise({Kind::Toast, news.text});
  } else if (!news.text.empty() || news.kind != Kind::Note) {
    Tell(news.kind, news.text);
  }
  End(Ending::Unchanged);
}

void Login::TimeOut() {
  const int number = static_cast<int>(step);
  const std::string text = engine::Texts::Of(
      "login-time-out", engine::Texts::Of(engine::Format("login-time-out-{0}", number)), number);
  if (HasScreen() && step != LoginStep::LoginHttpRequest)
    engine::LogError(text);
  else
    Tell(Kind::Note, text);
  if (HasScreen()) deeds::Raise(deeds::LoginTimedOut{number});
  End(IsOnline() ? Ending::Unchanged : Ending::Offline);
}

// --- Ends ---

void Login::End(Ending how) {
  running.Stop();
  isLeaving = false;
  attempt.End(how == Ending::Online);
  if (how == Ending::Unchanged && !HasScreen()) {
    engine::LogInfo("Break try login!");
    if (!IsOnline()) how = Ending::Offline;  // nobody is there to choose
  }
  switch (how) {
    case Ending::Online:
      pause = kShortestPause;
      return GoOn(LoginType::Online);
    case Ending::Offline:
      WebSocketManager::Get().CloseLoginClient();
      TryLater();
      return GoOn(LoginType::Offline);
    case Ending::Unchanged:
      if (!IsOnline()) WebSocketManager::Get().CloseLoginClient();
      return Rest(type);
    case Ending::LoggedOut:
      LeaveAccount();
      AccountInfomation::RemoveLoginData();
      AccountInfomation::RemoveConnectInfo();
      KtFacebookExtension::LogoutFB();
      return Rest(LoginType::None);
    case Ending::ThrownOut:
      LeaveAccount();
      return Rest(LoginType::None);
  }
}

void Login::GoOn(LoginType as) {
  AccountData::Now().applied = true;
  Rest(as);
  ended.Raise(as == LoginType::Online);
}

void Login::Rest(LoginType as) {
  SetStep(LoginStep::Idle);
  if (type != as) SetLoginType(as);
  SetState(IsOnline() ? LoginState::DoneLogin : LoginState::NoLogin);
}

void Login::BreakTryLoginAction() {
  if (Busy()) End(Ending::Unchanged);
}

// --- Logging out ---

void Login::CreateForceLogout() {
  if (IsLost()) return Left(kLost);
  running.Stop();
  SetStep(LoginStep::Idle);
  isLeaving = true;
  running = Start(Leaving());
}

engine::Routine Login::Leaving() {
  engine::Token waiting = WebSocketManager::Get().ShowWaiting();
  // Who goes on elsewhere should find everything there.
  double end = engine::Time().realTime + kLongestGoodbye;
  const auto isAllSaid = [] { return Requests::Get().Idle() && AccountData::Now().changes.Empty(); };
  if (IsOnline())
    co_await engine::Until([&] { return !IsOnline() || isAllSaid() || engine::Time().realTime > end; });
  if (IsOnline()) {
    waiting = WebSocketManager::Get().ShowWaiting();  // anew: it goes by itself after some seconds
    WebSocketManager::Get().AskToLeave();
    end = engine::Time().realTime + kLongestGoodbye;
    co_await engine::Until([&] { return !IsOnline() || engine::Time().realTime > end; });
  }
  Left({});
}

// Until then the session stays as it is, so that replies which are on their way still count.
engine::Routine Login::LeavingAfterBattle(std::string why) {
  co_await engine::Until([] { return !theApp.isBattleOpen(); });
  afterBattle = {};
  Left(why);
}

void Login::Left(std::string why) {
  if (isLeaving) why.clear();  // whatever the server says to it
  left = why;
  waitsForPlayer |= WaitsAfter(why);
  if (afterBattle.Running()) return;  // what came first is the reason
  // An undecided match goes on without this device, and the next login leads back into it.
  if (theApp.isBattleOpen() && !theMatchRoom.isUndecided()) {
    afterBattle = Start(LeavingAfterBattle(why));
    return;
  }
  reconnects = 0;
  End(why.empty() ? Ending::LoggedOut : Ending::ThrownOut);
  restart.Raise(why.empty() ? "" : engine::Texts::Of(why));
}

void Login::ChangeAccount(const std::function<void()>& choose) {
  const bool applied = AccountData::Now().applied;
  accountCloses.Raise();
  DataManager::ClearAllData();
  choose();
  AccountData::Now().applied = applied;
}

void Login::OpenOwnAccount() {
  ChangeAccount([] { AccountInfomation::NoteFirstGuest({}); });
}

}  // namespace game
