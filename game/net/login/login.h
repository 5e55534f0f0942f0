// Logging in. One course for the login screen and for the background: gate, HTTP login, session, the
// account's data. Whichever way it ends, the game goes on: online, or offline on what the device has kept.
//
//   Login& login = Login::Get();
//   login.told.Add(this, &LoginUI::Tell);       notes, toasts and popups for the player
//   login.changed.Add(this, &LoginUI::Refresh); Busy(): the loading mark, else the buttons
//   login.ended.Add(this, &LoginUI::GoOn);      true: online; false: offline. The account's data is there
//   login.Open(*this);                          the screen has opened
//   login.AsGuest();                            its buttons
//
// While a screen is open it gets the texts, and steps are shorter; without one a failed login only writes log
// lines and is tried again later.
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

// What the player must be told.
struct LoginNews {
  enum class Kind {
    Note,       // a popup with a close button
    Toast,      // for a second in the middle
    TopToast,   // for two seconds at the top
    Outdated,   // the popup that this version is too old
    Forbidden,  // the popup of a banned account
  } kind;
  std::string text;
};
ENUM_NAMES(LoginNews::Kind, Note, Toast, TopToast, Outdated, Forbidden);

class Login : public engine::Service<Login> {
 public:
  static Login& Get();  // made when first asked for

  LoginStep StepCurrent() const { return step; }
  LoginState State() const { return state; }
  LoginType Type() const { return type; }
  bool IsOnline() const { return type == LoginType::Online; }
  bool Busy() const { return state == LoginState::EnterLogin; }

  engine::Event<const LoginNews&> told;
  engine::Event<> changed;             // step, state or type
  engine::Event<bool> ended;           // a login: online or not
  engine::Event<std::string> restart;  // the session was ended: clear everything and log in anew, with this
                                       // message to show, or none

  // Logs in again if somebody was logged in on this device, else leaves it to the buttons. Without a network
  // it ends at once, offline. With `waits` nothing begins by itself, since there is a message to be read.
  void Open(engine::Referable& screen, bool waits = false);
  void AsGuest();
  void WithFacebook();
  void WithGoogle();
  void WithAccount(const std::string& user, const std::string& password);  // registers it
  void PlayOffline();
  // In the background, at most every three seconds.
  void Again();
  void Leave();  // logs out: the server is told, then `restart` is raised without a message

  bool forceGuest = false;  // the next screen logs in as a guest by itself, if nobody was logged in

  Login();

  // --- For the session ---
  void Lost();                            // the line broke while the player was online
  void Left(const std::string& message);  // the server ended it; without a message the player had asked

 private:
  enum class Way { Again, Guest, Facebook, Google, Register };

  void Begin(Way way);
  engine::Routine Course(Way way);
  engine::Routine FillIn(Way way, Form& form);
  void Take(const std::string& reply, Way way);
  void Refuse(int status, Way way);
  void Stop(const std::string& text);  // back to the buttons
  void End(bool online);
  void SetStep(LoginStep to);
  void SetState(LoginState to);
  void SetType(LoginType to);
  void Tell(LoginNews::Kind kind, const std::string& text);
  bool HasScreen() const { return static_cast<bool>(screen); }
  float Limit() const { return HasScreen() ? 15 : 20; }  // seconds for a step
  void ReachChanged();
  void TryLater();
  void Retry();
  engine::Routine Leaving();

  LoginStep step = LoginStep::Idle;
  LoginState state = LoginState::NoLogin;
  LoginType type = LoginType::None;
  engine::Ref<engine::Referable> screen;
  engine::RunningRoutine running;
  std::string user, password;   // of a registration, until it is posted
  bool waitsForScreen = false;  // after a log-out nobody logs in by himself
  double lastTry = -1000;       // real seconds
  float pause;                  // until the next try in the background
};

// The names under which features ask.
namespace LightweightLoginProcess {
inline bool IsOnlineType() { return Login::Get().IsOnline(); }
// What a button does that needs the server while there is none.
void ClickBtnRequireLoginHandle();
inline void EnterTryLoginAsync() { Login::Get().Again(); }
}  // namespace LightweightLoginProcess

}  // namespace game
