#include "game/net/login/login.h"

#include <map>

#include "engine/net/http.h"
#include "engine/object/game.h"
#include "engine/platform/analytics.h"
#include "engine/platform/device.h"
#include "engine/platform/sign_in.h"
#include "engine/value/log.h"
#include "engine/value/text.h"
#include "game/data/account/account_data.h"
#include "game/data/account/account_information.h"
#include "game/data/settings.h"
#include "game/net/session/web_socket_manager.h"

namespace game {
namespace {

using engine::Device;
using Kind = LoginNews::Kind;
using AccountInfomation::ConnectStatus;

constexpr float kShortestPause = 3, kLongestPause = 60;  // seconds between tries in the background
constexpr double kLongestGoodbye = 5;

double Now() { return engine::Time().realTime; }

// Some gates write their numbers as texts.
int NumberFrom(const engine::Json& json) {
  return json.IsText() ? engine::ParseInt(json.Text()).value_or(-1) : json.Int();
}

struct Refusal {
  const char* text;
  Kind kind = Kind::Note;
  bool forget = true;  // the login that this device has kept is worth nothing any more
  const char* registering = nullptr;
};
const Refusal& RefusalOf(int status) {
  static const std::map<int, Refusal> all{
      {-1, {"Error unknown, please login again!", Kind::Toast, false}},
      {1, {"Error system, please login again!", Kind::Note, false}},
      {2, {"User not found, please login again!"}},
      {3,
       {"Invalid token, please login again!", Kind::Note, true,
        "Please login to the game by Guest or Facebook and then link to your KOVO account!"}},
      {4, {"Authentication fail, please login again!"}},
      {5, {"", Kind::Outdated, false}},
      {6, {"", Kind::Forbidden, false}},
      {7, {"User existed, please login again!", Kind::Note, false}},
      {8, {"Action invalid!", Kind::Toast, false}},
      {9, {"The server is under maintenance, please come back later!", Kind::Note, false}},
  };
  const auto found = all.find(status);
  return found == all.end() ? all.at(-1) : found->second;
}

// What was done on this device before anybody had logged in here belongs to its guest.
struct Nameless {
  std::string id;
  LocalBehaviourCaching changes;
  Json::Map numbers, texts;
  bool applied;

  explicit Nameless(const AccountData& data)
      : id(data.id), changes(data.changes), numbers(data.numbers), texts(data.texts), applied(data.applied) {}

  void MoveToOpenAccount() {
    AccountData& data = AccountData::Now();
    data.applied = applied;
    if (data.id == id) return;
    data.TakeOver(numbers, texts, changes);
    data.Keep();  // first there, then no more here: if the game is killed between, the server knows them by
                  // their numbers
    AccountData(id).Forget();
  }
};

}  // namespace

Login& Login::Get() { return Exists() ? Service::Get() : engine::App().Add<Login>(); }

Login::Login() : pause(kShortestPause) { Device::Get().reachChanged.Add(this, &Login::ReachChanged); }

// --- What is told ---

void Login::SetStep(LoginStep to) {
  if (std::exchange(step, to) != to) changed.Raise();
}
void Login::SetState(LoginState to) {
  if (std::exchange(state, to) != to) changed.Raise();
}
void Login::SetType(LoginType to) {
  if (std::exchange(type, to) == to) return;
  engine::LogInfo("==================Start " + engine::NameOf(to) + " Mode!=====================");
  engine::Analytics::Get().Send({.event = "ConnectType", .values = {{"ConnectType", engine::NameOf(to)}}});
  changed.Raise();
}
void Login::Tell(Kind kind, const std::string& text) {
  if (HasScreen() || kind == Kind::TopToast)
    told.Raise({kind, text});
  else if (!text.empty())
    engine::LogInfo("LW: " + text);
}

// --- Beginnings ---

void Login::Open(engine::Referable& opened, bool waits) {
  screen = &opened;
  waitsForScreen = false;
  if (IsOnline()) return End(true);
  if (!Device::Get().Online() || TheSettings().gate.empty()) return End(false);
  if (waits || Busy()) return;
  if (AccountInfomation::HaveLoginData()) return Begin(Way::Again);
  if (std::exchange(forceGuest, false)) Begin(Way::Guest);
}

void Login::AsGuest() { Begin(Way::Guest); }
void Login::WithFacebook() { Begin(Way::Facebook); }
void Login::WithGoogle() { Begin(Way::Google); }
void Login::WithAccount(const std::string& name, const std::string& secret) {
  if (engine::Trim(name).empty()) return Tell(Kind::Toast, "Please enter the correct username!");
  if (engine::Trim(secret).empty()) return Tell(Kind::Toast, "Please enter the correct password!");
  user = name;
  password = secret;
  Begin(Way::Register);
}

void Login::Again() {
  if (IsOnline() || Busy() || HasScreen() || waitsForScreen || Now() - lastTry < kShortestPause) return;
  Begin(AccountInfomation::HaveLoginData() ? Way::Again : Way::Guest);
}

void Login::Begin(Way way) {
  if (Busy()) return;
  if (!Device::Get().Online()) {
    Tell(Kind::Toast, "Not have internet!");
    return HasScreen() ? void() : End(false);
  }
  lastTry = Now();
  SetState(LoginState::EnterLogin);
  running = engine::Routines::Get().Start(Course(way), this, engine::Lasts::Program);
}

void Login::PlayOffline() {
  running.Stop();
  WebSocketManager::Get().Close();
  End(false);
}

// --- The course ---

engine::Routine Login::Course(Way way) {
  SetStep(LoginStep::IdentifyServer);
  const std::string gate = TheSettings().gate;
  if (gate.empty()) {
    End(false);
    co_return;
  }
  Form form;
  co_await FillIn(way, form);
  if (form.Empty()) {
    Stop("");
    co_return;
  }

  SetStep(LoginStep::LoginHttpRequest);
  const float limit = way != Way::Guest ? Limit() : HasScreen() ? 10 : 5;
  const engine::HttpCall call = engine::Send({.url = gate, .form = std::move(form), .timeLimit = limit});
  co_await call;
  int status = -1;
  try {
    if (call->Ok()) status = NumberFrom(Json::Parse(call->body).At("status"));
    if (status == 0) Take(call->body, way);
  } catch (const std::exception&) {  // its message might quote the answer
    status = -2;
  }
  if (!call->Ok() || status == -2) {
    Tell(Kind::Toast, call->Ok() ? "Error when connect to Server, try again!"
                                 : "Error when connect to the Server, try again (Step 2)!\nCode error: " +
                                       std::to_string(call->code) + "\nCode: " + call->error);
    End(false);
    co_return;
  }
  if (status != 0) {
    Refuse(status, way);
    co_return;
  }

  SetStep(LoginStep::ConnectWithWSAndLogin);
  WebSocketManager& session = WebSocketManager::Get();
  using Stage = WebSocketManager::Stage;
  engine::Routine connecting = session.Connect(AccountInfomation::Urls(), AccountInfomation::CurrentID(),
                                               AccountInfomation::Token(), Limit());
  co_await std::move(connecting);
  if (session.Now() != Stage::Closed) {
    SetStep(LoginStep::ReadDatas);
    const double end = game::Now() + Limit();
    co_await engine::Until(
        [&] { return session.Now() == Stage::Ready || session.Now() == Stage::Closed || game::Now() > end; });
  }
  if (session.Now() == Stage::Ready) {
    End(true);
    co_return;
  }
  const int number = static_cast<int>(step);
  Tell(Kind::Toast, number == 3 ? "Timeout when connect to websocket. Restart game and try again! (Step 3)"
                                : "Timeout when read datas. Restart game and try again! (Step 4)");
  engine::Analytics::Get().Send(
      {.event = "LoginFailStep", .values = {{"LoginFailStep", std::to_string(number)}}});
  session.Close();
  End(false);
}

// Leaves the form empty if the player did not want to.
engine::Routine Login::FillIn(Way way, Form& form) {
  using namespace KtPostRequestHttp;
  if (way == Way::Facebook || way == Way::Google) {
    const char* service = way == Way::Facebook ? "Facebook" : "Google";
    const engine::Answer<engine::SignedIn> answer = engine::SignIn::Get().Ask(service);
    const bool came = co_await answer;
    if (!came || !answer->in) co_return;
    form = way == Way::Facebook ? CreateFBLoginForm(answer->token, answer->id)
                                : CreateGGLoginForm(answer->token, answer->id);
  } else if (way == Way::Register) {
    form = CreateRegisterKovoAccountForm(user, password, Device::Get().id, AccountInfomation::Token());
    user.clear(), password.clear();
  } else {
    form = way == Way::Guest ? CreateGuestLoginForm() : CreateReloginForm();
  }
}

void Login::Take(const std::string& reply, Way way) {
  const Json json = Json::Parse(reply);
  const Json& data = json.At("data");
  const int connect = NumberFrom(data.At("aT"));
  const std::string open = AccountData::Now().id;
  const bool wasNameless =
      way == Way::Guest && !AccountInfomation::HaveLoginData() && open == AccountInfomation::CurrentID();
  std::optional<Nameless> left;
  if (wasNameless) left.emplace(AccountData::Now());
  if (data.At("id").Text() != open) AccountData::Close();  // kept under the account that it belongs to
  AccountInfomation::SetLoginData(reply);
  AccountInfomation::SetConnect(static_cast<ConnectStatus>(connect));
  AccountInfomation::SetUsername(data.TextOr("name", ""));
  if (left) left->MoveToOpenAccount();
}

void Login::Refuse(int status, Way way) {
  const Refusal& refusal = RefusalOf(status);
  if (refusal.forget && way == Way::Again) {
    AccountInfomation::RemoveLoginData();
    AccountInfomation::RemoveConnectInfo();
  }
  // Somebody in the middle of the game goes on with no other account than this one.
  if (refusal.forget && way == Way::Again && !HasScreen()) return Left(refusal.text);
  Tell(refusal.kind, way == Way::Register && refusal.registering ? refusal.registering : refusal.text);
  Stop("");
}

// --- Ends ---

void Login::Stop(const std::string& text) {
  if (!text.empty()) Tell(Kind::Toast, text);
  if (!HasScreen()) return End(false);
  SetStep(LoginStep::Idle);
  SetState(LoginState::NoLogin);
}

void Login::End(bool online) {
  step = LoginStep::Idle;
  AccountData::Now().applied = true;
  SetType(online ? LoginType::Online : LoginType::Offline);
  SetState(online ? LoginState::DoneLogin : LoginState::NoLogin);
  if (online)
    pause = kShortestPause;
  else
    TryLater();
  ended.Raise(online);
}

void Login::Lost() {
  SetState(LoginState::NoLogin);
  SetType(LoginType::Offline);
  Tell(Kind::TopToast, "You have lost connection!");
  TryLater();
}

void Login::TryLater() {
  if (TheSettings().gate.empty() || !Device::Get().Online()) return;  // its return is told
  engine::Timers::Get().Cancel({this, &Login::Retry});
  engine::Timers::Get().After(pause, {this, &Login::Retry}, engine::TimeKind::Real);
  pause = std::min(pause * 2, kLongestPause);
}

void Login::Retry() {
  if (IsOnline()) return;
  Again();
  if (!Busy()) TryLater();
}

void Login::ReachChanged() {
  if (!Device::Get().Online()) return WebSocketManager::Get().Cut();
  pause = kShortestPause;
  Retry();
}

void Login::Leave() { running = engine::Routines::Get().Start(Leaving(), this, engine::Lasts::Program); }

engine::Routine Login::Leaving() {
  // Who goes on elsewhere should find everything there.
  double end = game::Now() + kLongestGoodbye;
  if (IsOnline()) {
    co_await engine::Until(
        [&] { return !IsOnline() || AccountData::Now().changes.Empty() || game::Now() > end; });
  }
  if (IsOnline()) {
    WebSocketManager::Get().AskToLeave();
    end = game::Now() + kLongestGoodbye;
    co_await engine::Until([&] { return !IsOnline() || game::Now() > end; });
  }
  if (type != LoginType::None) Left({});
}

void Login::Left(const std::string& message) {
  running.Stop();
  WebSocketManager::Get().Close();
  DataManager::ClearAllData();
  if (message.empty()) {
    AccountInfomation::RemoveLoginData();
    AccountInfomation::RemoveConnectInfo();
  }
  step = LoginStep::Idle;
  state = LoginState::NoLogin;
  waitsForScreen = true;
  SetType(LoginType::None);
  restart.Raise(message);
}

void LightweightLoginProcess::ClickBtnRequireLoginHandle() {
  Login::Get().told.Raise({Kind::Toast, "Please check your internet connection!"});
  Login::Get().Again();
}

}  // namespace game
