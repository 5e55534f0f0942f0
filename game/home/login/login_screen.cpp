/*
 * Shows the state of the login and leaves for the next scene when it has ended. Start deals with
 * the message of a restart and then calls Begin, which subscribes to the login and opens it. From
 * then on Refresh switches between buttons and loading mark, Tell shows refusals, and GoOn picks
 * the scene. isIdle and isLeaving hold the screen's own state, and Refresh derives the first from
 * the second and the login.
 */
#include "game/home/login/login_screen.h"

#include "game/app/loading.h"
#include "game/app/restart.h"
#include "game/core/ui/ui_extension.h"
#include "game/net/session/web_socket_manager.h"
#include "game/state/progress/level_data_runtime.h"
#include "game/state/progress/stages/tutorial_manager.h"
#include "game/ui/kit/downloads/download_manager.h"
#include "game/ui/notices/second_tap.h"
#include "game/ui/notices/session_voice.h"
#include "game/ui/notices/toasts.h"
#include "game/ui/popups/canvas_popup.h"

namespace game {

// Kept for the app's whole run, so it outlives this screen and tells a later login from the first.
static engine::Scoped<bool> hasLoggedIn(engine::Scope::App);

// The app's first login goes on where the account was, and so does one that leads back into a match. Whoever
// has only played chapters was at home.
static SceneName SceneAfterLogin(bool online) {
  // The exchange runs only when online, so an offline start does not use up the first login.
  const bool isLater = online && std::exchange(*hasLoggedIn, true);
  const bool leadsToMatch = WebSocketManager::Get().IsReconnectToPvPGameplay;
  const bool knowsFleet =
      progress::TutorialManager::IsFinished() || progress::LevelDataRuntime::MaxLevelNormal() > 1;
  // For a player who knows the fleet, the first online login gives LoadStart and the second Home,
  // unless a match waits, which gives LoadStart again. Offline gives LoadStart too.
  return !knowsFleet || (isLater && !leadsToMatch) ? SceneName::Home : SceneName::LoadStart;
}

void LoginUI::Start() {
  UIExtension::HideImmedialyCanvas(btnCanvas.Get(), true);
  UIExtension::HideImmedialyCanvas(loadingCanvas.Get(), true);
  UIExtension::HideImmedialyCanvas(cancel.Get(), true);
  // What a restart has to say comes first.
  const ClearSceneControl::Message message = ClearSceneControl::Buffer();
  // Emptied before the message is shown, so that the next visit to this screen does not repeat it.
  ClearSceneControl::ClearBuffer();
  if (message.showType == ShowInfoWhenRestartType::Popup && SessionVoice::Exists())
    return SessionVoice::Instance()->Note(message.bufferStr, {this, [this] { Begin(true); }});
  if (message.showType == ShowInfoWhenRestartType::Toast) ToastManager::Show(message.bufferStr);
  Begin(false);
}

void LoginUI::Begin(bool waits) {
  Login& login = Login::Get();
  // These two are attached before Open, so that a result or refusal that comes during the call is
  // not missed. Refresh is attached after it and therefore called once by hand.
  login.ended.Add(this, &LoginUI::GoOn);
  login.told.Add(this, &LoginUI::Tell);
  login.Open(*this, waits);
  login.changed.Add(this, &LoginUI::Refresh);
  Refresh();
}

void LoginUI::Refresh() {
  // The exchange yields the former state, so the buttons fade in only on the change to idle. A
  // later Refresh thus does not bring back buttons that ShowButtons has hidden behind a form.
  const bool wasIdle = std::exchange(isIdle, !isLeaving && Login::Get().State() == LoginState::NoLogin);
  if (!isIdle) {
    UIExtension::HideImmedialyCanvas(btnCanvas.Get(), true);
    UIExtension::ShowImmedialyCanvas(loadingCanvas.Get());
  } else if (!wasIdle) {
    UIExtension::HideImmedialyCanvas(loadingCanvas.Get(), true);
    UIExtension::ShowCanvas(btnCanvas.Get());
  }
  if (Login::Get().IsSigningIn()) {
    UIExtension::ShowCanvas(cancel.Get());
    // While a sign-in waits, the back key reaches Close, which breaks it off.
    BackSystem::Instance()->Push(*this);
  } else {
    UIExtension::HideImmedialyCanvas(cancel.Get(), true);
    BackSystem::Remove(*this);
  }
}

void LoginUI::Close(ClosedBy) {
  Login::Get().BreakTryLoginAction();
  ExpectSecondTap();
}

void LoginUI::ShowKovoAccount() { CanvasPopup::instance()->Show("ShowKovoAccount"); }

void LoginUI::ShowButtons(bool on) {
  // Ignored unless idle, so a form that closes during a login does not put the buttons over the
  // loading mark.
  if (isIdle) on ? UIExtension::ShowCanvas(btnCanvas.Get()) : UIExtension::HideCanvas(btnCanvas.Get());
}

void LoginUI::Tell(const LoginNews& news) {
  if (news.kind == LoginNews::Kind::Forbidden) CanvasPopup::instance()->Show("ShowForbiddenPopup");
  if (news.kind == LoginNews::Kind::Outdated) CanvasPopup::instance()->Show("ShowVersionOutdatePopup");
}

void LoginUI::GoOn(bool online) {
  // Only the first end counts. The flag is set before Refresh, which then keeps the loading mark
  // up until the scene changes.
  if (std::exchange(isLeaving, true)) return;
  Refresh();
  const SceneName next = SceneAfterLogin(online);
  const engine::Callback<> leave(this, [next] { WaitScene::Instance()->LoadScene(next); });
  // Online, the assets are loaded first and the scene follows as their callback; offline it
  // follows at once.
  online ? kit::DownloadAssetDependencyManager::Instance()->LoadAllAssetGame(leave) : leave();
}

DESCRIBE(LoginUI, btnCanvas, loadingCanvas, cancel, GuestLoginEvent, LoginWithFBEvent, LoginWithGGEvent,
         ShowKovoAccount, PlayOffline);

}  // namespace game
