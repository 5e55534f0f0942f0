// A lost connection, and the ways back online.
#include "engine/platform/device.h"
#include "engine/text/texts.h"
#include "engine/value/format.h"
#include "engine/value/log.h"
#include "game/data/account/account_data.h"
#include "game/data/settings.h"
#include "game/net/app_facts.h"
#include "game/net/login/login.h"
#include "game/net/session/web_socket_manager.h"

namespace game {

using engine::Device;

// While a login is under way the state stays EnterLogin, so Busy() holds until that login ends by
// itself. Only the type drops to Offline here.
void Login::LostConnectHandle() {
  if (!Busy()) SetState(LoginState::NoLogin);
  SetLoginType(LoginType::Offline);
  LostConnectNoti();
  TryLater();
}

void Login::LostConnectNoti() {
  lastTimeExitConnect = engine::Time().realTime;
  told.Raise({LoginNews::Kind::TopToast, engine::Texts::Of("network-lost")});
}

void Login::Disconnect() { type == LoginType::Offline ? SetLoginType(LoginType::Offline) : PlayOffline(); }

// --- By itself ---

void Login::TryLater() {
  constexpr float kLongestPause = 60;
  if (TheSettings().gate.empty() || !Device::Get().Online()) return;  // its return is told
  // Cancelled first, so that at most one Retry is pending however often this is called.
  engine::Timers::Get().Cancel({this, &Login::Retry});
  engine::Timers::Get().After(pause, {this, &Login::Retry}, engine::TimeKind::Real);
  // Doubles up to the cap: the waits are 3, 6, 12, 24, 48 and then 60 seconds, until ReachChanged
  // sets the pause back.
  pause = std::min(pause * 2, kLongestPause);
}

void Login::Retry() {
  if (IsOnline()) return;
  Again(false);
  // Again may have refused, for instance within three seconds of the last try, so the timer is set
  // anew. A login under way needs none.
  if (!Busy()) TryLater();
}

void Login::ReachChanged() {
  if (!Device::Get().Online()) {
    if (!IsOnline()) LostConnectNoti();  // else the session's end tells it
    return WebSocketManager::Get().Cut();
  }
  // With the network back, the long pauses of earlier failures no longer count: one try now, and
  // if it is refused the next comes in 3 seconds.
  pause = kShortestPause;
  Retry();
}

bool Login::Again(bool isAsked) {
  // The login screen is about to open, perhaps after a battle.
  const bool isRestarting = afterBattle.Running() || (left && type == LoginType::None);
  if (isRestarting || isFull || (waitsForPlayer && !isAsked)) return false;
  // An open screen runs its own logins through Begin, so none is started behind it.
  if (IsOnline() || Busy() || HasScreen() || !LightweightLoginProcess::IsCanTryReconnect()) return false;
  const bool isKnown = AccountInfomation::HaveLoginData();
  if ((!isKnown || AccountData::Now().IsNobodys()) && theApp.isBattleOpen())
    return false;  // the guest's account could not be opened now
  engine::LogInfo("LW: Enter Try reconnect!");
  Begin(isKnown ? Way::Again : Way::Guest);
  return true;
}

// --- At the player's request ---

void Login::Reconnect() {
  constexpr int kMost = 3;
  WebSocketManager& session = WebSocketManager::Get();
  if (session.ConnectReady() || theApp.isInBattle() || afterBattle.Running() || reconnecting.Running())
    return;
  // Cut before Reconnecting starts, because Again refuses while the type is Online.
  if (IsOnline()) session.Cut();  // its connection is dead, which had not been noticed yet
  engine::LogInfo("Reconnect Action");
  // Presses without a network are not counted, as the left side fails first. Presses one to three
  // try again; the fourth makes it 4 > 3 and logs out, unless Connected has reset the count in
  // between.
  if (Device::Get().Online() && ++reconnects > kMost) return Left("network-unstable");
  reconnecting = Start(Reconnecting());
}

engine::Routine Login::Reconnecting() {
  constexpr double kShortest = 1.5;  // seconds: presses within them are one
  const double began = engine::Time().realTime;
  engine::Token overlay = WebSocketManager::Get().ShowWaiting();
  if (Device::Get().Online()) {
    engine::LogInfo(engine::Format("Reconnect {0} ..........", reconnects));
    // Lifts the three-second limit, so that a background try one second ago does not make Again
    // refuse the player.
    lastTry = 0;
    Again();
    // If Again refused because a login was already under way, this waits for that one instead.
    co_await engine::Until([this] { return !Busy(); });
    if (!IsOnline()) connectFailed.Raise(0.2f);
  } else {
    co_await engine::RealSeconds(1);
    connectFailed.Raise(0);
    told.Raise({LoginNews::Kind::Toast, engine::Texts::Of("network-no-internet")});
  }
  overlay.End();
  // The overlay is gone, but the routine still counts as running, and Reconnect ignores presses
  // meanwhile. A try that failed after 0.4 seconds blocks them for another 1.1.
  co_await engine::Until([began] { return engine::Time().realTime - began >= kShortest; });
}

namespace LightweightLoginProcess {

bool IsCanTryReconnect() {
  const double last = Login::Get().LastTry();
  // Zero means no try yet, or one that Reconnecting has wiped. Exactly three seconds is still too
  // early.
  return last == 0 || engine::Time().realTime - last > Login::kShortestPause;
}
bool IsCanReconnect() { return Login::Get().Type() == LoginType::Offline && IsCanTryReconnect(); }

void EnterTryLoginAsync(bool isAsked) {
  Login& login = Login::Get();
  if (login.Again(isAsked)) return;
  engine::LogInfo(
      engine::Format("LoginType: {0} / IsStartTryLogin: {1}", engine::NameOf(login.Type()), login.LastTry()));
}

void ClickBtnRequireLoginHandle() { SayOffline(); }

}  // namespace LightweightLoginProcess

void SayOffline(const char* key) {
  // Comes first, since on a full disk the login below would be refused anyway.
  if (SayIfFull()) return;
  Login::Get().told.Raise({LoginNews::Kind::Toast, engine::Texts::Of(key)});
  LightweightLoginProcess::EnterTryLoginAsync(true);
}

bool SayIfFull() {
  const bool isFull = engine::Files::Get().IsStuck();
  if (isFull) Login::Get().told.Raise({LoginNews::Kind::NoRoom});
  return isFull;
}

bool RequireOnline() {
  if (Login::Get().IsOnline()) return true;
  // This starts a login but does not wait for it: the caller still gets false, and the player has
  // to press again once he is online.
  SayOffline();
  return false;
}

}  // namespace game
