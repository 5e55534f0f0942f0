// Logging in. One flow for the login screen and for the background: gate, HTTP login, session, the account's
// data. Whichever way it ends, the game goes on: online, or offline on the device's save.
//
//   Login& login = Login::Get();
//   login.told.Add(this, &LoginUI::Tell);       notes, toasts and popups for the player
//   login.changed.Add(this, &LoginUI::Refresh); Busy(): the loading mark, else the buttons
//   login.ended.Add(this, &LoginUI::GoOn);      true: online; false: offline. The account's data is there
//   login.Open(*this);                          the screen has opened
//   login.AsGuest();                            its buttons
//
// While a screen is open it gets the messages, and timeouts are shorter; without one a failed login only
// writes log lines and is tried again later. In a battle the account is never changed or closed, but for a
// match that is undecided.
//
// On a full disk the game is played offline, since a killed game would not know what the server has done. It
// logs in again once there is room. Only a match that is undecided goes on.
#pragma once

#include "engine/event/event.h"
#include "engine/event/service.h"
#include "engine/time/routine.h"
#include "game/net/login/gate.h"

namespace game {

enum class LoginStep { Idle, IdentifyServer, LoginHttpRequest, ConnectWithWSAndLogin, ReadDatas };
ENUM_NAMES(LoginStep, Idle, IdentifyServer, LoginHttpRequest, ConnectWithWSAndLogin, ReadDatas);
enum class LoginState { NoLogin, EnterLogin, DoneLogin };
ENUM_NAMES(LoginState, NoLogin, EnterLogin, DoneLogin);
enum class LoginType { None, Online, Offline };  // None: nobody has logged in yet
ENUM_NAMES(LoginType, None, Online, Offline);

// A message of the login for the player.
struct LoginNews {
  enum class Kind {
    Note,       // a popup with a close button
    Toast,      // for a second in the middle
    TopToast,   // for two seconds at the top
    Outdated,   // the popup that this version is too old
    Forbidden,  // the popup of a banned account
    NoRoom,     // the notice that the device is full
  } kind;
  std::string text = {};
};
ENUM_NAMES(LoginNews::Kind, Note, Toast, TopToast, Outdated, Forbidden, NoRoom);

class Login : public engine::Service<Login> {
 public:
  static Login& Get();  // created on first use

  LoginStep StepCurrent() const { return step; }
  LoginState State() const { return state; }
  LoginType Type() const { return type; }
  bool IsOnline() const { return type == LoginType::Online; }
  bool Busy() const { return state == LoginState::EnterLogin; }
  bool IsLeaving() const { return isLeaving; }  // the player has logged out, and the server is being told
  // Until Facebook or Google has said who the player is, and then the gate.
  bool IsSigningIn() const {
    return (newest == Way::Facebook || newest == Way::Google) &&
           (step == LoginStep::IdentifyServer || step == LoginStep::LoginHttpRequest);
  }
  double LastTry() const { return lastTry; }  // real seconds since the start; 0 before the first

  engine::Event<const LoginNews&> told;
  engine::Event<> changed;        // step, state or type
  engine::Event<bool> ended;      // a login: online or not
  engine::Event<> accountCloses;  // before an account switch or log-out; its data is still readable
  // No connection could be had, or it broke under a message: the player is to go on offline in so many
  // seconds.
  engine::Event<float> connectFailed;
  // The session was ended: clear everything and log in again. The argument is a message to show, or empty.
  engine::Event<std::string> restart;

  // Logs in again if somebody was logged in on this device, else leaves it to the buttons. Without a network
  // it ends at once, offline. With `waits` nothing begins by itself, since the player has a message to read.
  void Open(engine::Referable& screen, bool waits = false);
  void AsGuest() { Begin(Way::Guest); }
  void WithFacebook() { Begin(Way::Facebook); }
  void WithGoogle() { Begin(Way::Google); }
  // RegisterKovoAccount logs in by username and password, and registers the account if it is new;
  // LinkKovoAccount gives the open account this name and password. The outcome is true once the player is
  // online with it. The password is never stored.
  engine::Outcome RegisterKovoAccount(const std::string& user, const std::string& password);
  engine::Outcome LinkKovoAccount(const std::string& user, const std::string& password);
  void PlayOffline() { End(Ending::Offline); }
  // PlayOffline, unless the player is offline already: then a login that is under way goes on. Analytics
  // counts each time.
  void Disconnect();
  // Retries the login in the background. False if it does not: within three seconds of the last try, where
  // there is nothing to do, on a full disk, and after a log-out unless the player has asked for it.
  bool Again(bool isAsked = true);
  void BreakTryLoginAction();  // gives up the login that is under way
  void SetupWSConnect();       // goes online with the stored login, without asking the gate
  // Retries at the player's request, behind the waiting overlay. The fourth failure in a row restarts.
  void Reconnect();
  // Whether the player was told that his login does not lead to the account that he plays here.
  bool IsLost() const;
  // The player logs out: the server is told, then `restart` is raised without a message. Whose account is
  // lost keeps it, and reads again what a new login means.
  void CreateForceLogout();

  static constexpr float kShortestPause = 3;  // seconds between two tries in the background
  double lastTimeExitConnect = 0;             // the last lost connection, in real seconds since the start
  bool forceGuestLogin = false;  // the next screen logs in as a guest by itself, if nobody was logged in

  Login();

  // --- For the session ---
  void TryLoginDone();                  // the session is ready
  void Connected() { reconnects = 0; }  // a socket has opened
  void LostConnectHandle();             // the connection broke while the player was online
  // This device's first guest has an account on the server already: it is opened, and what was played here
  // before any login is left aside.
  void OpenOwnAccount();
  // The player is logged out and the game starts over, after the battle if this device decides it. `why` is
  // the key of what he is told; empty if it was his wish.
  void Left(std::string why);

 private:
  // The last three lead to an account that the player has chosen.
  enum class Way { Again, Stored, Guest, Facebook, Google, Maker };
  // All ways in which a login ends.
  enum class Ending {
    Online,     // with the server's data; the screen goes on
    Offline,    // with this device's data; the screen goes on, and the login is tried again later
    Unchanged,  // as it was before: at the screen's buttons, or online. Without a screen it is Offline
    LoggedOut,  // by the player: the account is closed, and this device forgets the login
    ThrownOut,  // the account is closed; the next start logs in again
  };

  engine::RunningRoutine Start(engine::Routine routine) {
    return engine::Routines::Get().Start(std::move(routine), this, engine::Lasts::Program);
  }
  void Begin(Way way, Form makerForm = {});
  engine::Outcome BeginAsMaker(const std::string& user, const std::string& password, Form form);
  engine::Routine Course(Way way, Form form);
  engine::Routine FillIn(Way way, Form& form);
  engine::Routine Enter();
  engine::Routine LinkPlayGames();
  void Take(const GateReply& reply, Way way);
  void Refuse(const GateReply& reply, Way way);
  void TellOfLoss();
  void Tick();
  void TimeOut();
  void End(Ending how);
  void GoOn(LoginType as);
  void Rest(LoginType as);
  void ChangeAccount(const std::function<void()>& choose);
  void SetStep(LoginStep to);
  void SetState(LoginState to);
  void SetLoginType(LoginType to);
  void Tell(LoginNews::Kind kind, const std::string& text);
  void LostConnectNoti();
  bool HasScreen() const { return static_cast<bool>(screen); }
  float Limit() const { return HasScreen() ? 15 : 20; }  // timeout of a step, in seconds
  void ReachChanged();
  void TryLater();
  void Retry();
  engine::Routine Reconnecting();
  engine::Routine Leaving();
  engine::Routine LeavingAfterBattle(std::string why);

  LoginStep step = LoginStep::Idle;
  LoginState state = LoginState::NoLogin;
  LoginType type = LoginType::None;
  engine::Ref<engine::Referable> screen;
  engine::Ref<engine::Referable> whereToldOfLoss;  // the last screen that showed TellOfLoss
  engine::RunningRoutine running, reconnecting, afterBattle;
  engine::Pledge attempt;
  // Why Left was called last; empty before. With type None the login screen is open then, or soon will be.
  std::optional<std::string> left;
  bool waitsForPlayer = false;  // no login begins by itself
  bool isLeaving = false;
  bool isFull = false;      // the disk, unless it has filled up in a match that is still undecided
  Way newest = Way::Again;  // of all logins
  bool hasToldUnreadable = false;
  int reconnects = 0;            // since a socket last opened
  int64_t stepBegan = 0;         // the tick
  double lastTry = 0;            // real seconds
  float pause = kShortestPause;  // seconds until the next retry in the background
};

namespace LightweightLoginProcess {
bool IsCanTryReconnect();                       // the last try began more than three seconds ago
void EnterTryLoginAsync(bool isAsked = false);  // Again, and logs why it does not

// --- For code outside this repository: the game calls none of these ---
inline bool IsOnlineType() { return Login::Get().IsOnline(); }
bool IsCanReconnect();              // IsCanTryReconnect, and the player is offline
void ClickBtnRequireLoginHandle();  // SayOffline
}  // namespace LightweightLoginProcess

// Tells the player why he gets nothing now: his device is full, or he is offline (the text's key), and a
// login begins.
void SayOffline(const char* key = "network-offline");
// Tells him that his device is full, and is true. If it has room, it is false and nothing is said.
bool SayIfFull();
// For buttons that need the server. False if there is none, after SayOffline.
bool RequireOnline();

}  // namespace game
