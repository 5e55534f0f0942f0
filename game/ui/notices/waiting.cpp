/*
 * Runs the waiting overlay, takes the player offline when the connection is lost, and shows notes
 * that have to be closed. ShowWaiting and HideWaiting keep waitingUIState in step with the
 * overlay, and Update ends a wait that has lasted too long. The paths for a lost connection meet
 * in GoOffline, which raises onDisconnect and leaves the rest to its listeners.
 */
#include "game/ui/notices/waiting.h"

#include "engine/file/preferences.h"
#include "engine/platform/device.h"
#include "game/app/game_manager.h"
#include "game/app/progress.h"
#include "game/app/scene_names.h"
#include "game/core/ui/ui_extension.h"
#include "game/data/settings.h"
#include "game/net/login/login.h"
#include "game/net/login/social_sign_in.h"
#include "game/net/session/web_socket_manager.h"
#include "game/services/analytics/tracking_manager.h"
#include "game/ui/notices/second_tap.h"

namespace game {

using engine::Time;

void ServerProcessUI::Created() {
  OSingeton::Created();
  UIExtension::HideImmedialyCanvas(waitingUI.Get(), true);
  UIExtension::HideImmedialyCanvas(disconnectUI.Get(), true);
}

void ServerProcessUI::ShowWaiting() {
  // A battle is never covered, so callers can't count on waitingUIState being true after this
  // call.
  if (GameManager::GameStateCurrent() == GameState::InGameplay) return;
  if (const CampaignProgress& campaign = CampaignProgress::Get(); campaign.passed > 0 && !isTimeSet) {
    // Set once, at the first wait after a campaign level has been passed: Next() of 10 gives 2
    // seconds, 11 to 20 gives 3, and 21 or more gives 4. Later progress doesn't change it.
    TIME_SHOW_WAITING = campaign.Next() <= 10 ? 2 : campaign.Next() <= 20 ? 3 : 4;
    isTimeSet = true;
  }
  UIExtension::ShowImmedialyCanvas(waitingUI.Get());
  // Each call starts the limit anew: with 2 seconds, calls at 0 and 1.5 hide the overlay after
  // 3.5.
  lastTimeShowWaiting = Time().realTime;
  waitingUIState = true;
}

void ServerProcessUI::HideWaiting() {
  waitingUIState = false;
  UIExtension::HideImmedialyCanvas(waitingUI.Get(), true);
}

void ServerProcessUI::Update() {
  // Real time, so a paused or slowed game doesn't prolong the wait.
  if (!waitingUIState || Time().realTime - lastTimeShowWaiting <= TIME_SHOW_WAITING) return;
  HideWaiting();
  engine::LogWarning(
      engine::Format("Force hide waiting: no answer came in {0} s, but it still may", TIME_SHOW_WAITING));
}

void ServerProcessUI::ShowDisconnectPopup() {
  if (KtSceneSystem::IsScene(SceneName::NEW_Login)) return;
  GoOffline();
  engine::LogInfo("Disconnect: the player is offline now");
}

void ServerProcessUI::ShowDisconnectPopupAfter(float time) {
  if (!KtSceneSystem::IsScene(SceneName::NEW_Login)) After(time, &ServerProcessUI::GoOfflineUnlessBack);
}

void ServerProcessUI::GoOfflineUnlessBack() {
  // Asked only when the delay is over, so a connection that has come back by then keeps the player
  // online.
  if (!WebSocketManager::Get().ConnectReady()) GoOffline();
}

void ServerProcessUI::GoOffline() {
  onDisconnect.Raise();
  services::TrackingManager::Instance()->SetConnectType(LoginType::Offline);
}

void ServerProcessUI::HideDisconnectPopup() { UIExtension::HideImmedialyCanvas(disconnectUI.Get()); }

void ServerProcessUI::ConnectEvent() {
  // Without stored login data there is nothing to reconnect with, so only the popup goes.
  engine::Prefs().Has("_loginData") ? onReconnect.Raise() : HideDisconnectPopup();
}

void ServerProcessUI::SupportEvent() {
  const Settings& settings = TheSettings();
  const bool hasApp = KtFacebookExtension::CheckPackageAppIsPresent(settings.communityPackage);
  // The link is opened both when the app is absent and when opening it fails.
  if (!(hasApp && engine::Device::Get().Open(settings.communityApp)))
    engine::Device::Get().Open(settings.communityLink);
}

DESCRIBE(ServerProcessUI, waitingUI, disconnectUI, onDisconnect, onReconnect, ShowWaiting, HideWaiting,
         ConnectEvent, SupportEvent);

void LogOutPlayer() {
  if (Login::Get().IsLost() || RequireOnline()) Login::Get().CreateForceLogout();
}

void NoteLoginUIPopup::SetNote(const std::string& note, bool restartGame, engine::Callback<> CloseAction) {
  noteText->SetText(note);
  isRestartGame = restartGame;
  OnCloseAction = std::move(CloseAction);
  UIExtension::PushIn(object->GetOrAdd<FadeGroup>(), 1, 0.2f, 0.2f);
  // The note may have come up under a finger that is about to tap again.
  ExpectSecondTap();
}

// Dialogs may still open below it.
void NoteLoginUIPopup::Update() {
  // Checked each frame, so that the back action reaches this note first even after another dialog
  // has been pushed.
  if (BackSystem::Instance()->Top() != this) BackSystem::Instance()->Push(*this);
}

void NoteLoginUIPopup::ClosePopup() {
  // Taken out before it is called: the action may set a new note with its own action, which
  // clearing afterwards would wipe out. It runs last, when this note is already inactive.
  const engine::Callback<> then = std::move(OnCloseAction);
  OnCloseAction = {};
  object->SetActive(false);
  ExpectSecondTap();
  then();
}
DESCRIBE(NoteLoginUIPopup, noteText, ok, ClosePopup);

}  // namespace game
