/*
 * Changes scenes in a routine behind the loading screen and picks the scene in which an account
 * continues. LoadScene stops a running change, stores the options and starts Load, which lets the
 * new scene in after a minimum time and then either hides the screen or waits for it to be
 * released. The screen counts as shown while it holds a back-key token. Failures and timeouts both
 * end in GiveUp, which frees the screen before reporting.
 */
#include "game/app/loading.h"

#include "engine/draw/screen.h"
#include "engine/file/preferences.h"
#include "engine/object/scoped.h"
#include "engine/text/texts.h"
#include "game/app/back_system.h"
#include "game/app/game_manager.h"
#include "game/app/progress.h"
#include "game/core/ui/ui_extension.h"
#include "game/net/session/match_room.h"
#include "game/net/session/web_socket_manager.h"

namespace game {

using engine::Time;
using std::clamp;

namespace {
constexpr float kShortest = 0.25f;  // real seconds that a change takes at least, so that the bar is seen
}

// --- The screen ---

void LoadingController::Start() {
  // Many loads later it is still not the same picture that begins each run.
  if (changeBGCounter == 0) changeBGCounter = engine::App().showRandom.Range(0, 100);
}

void LoadingController::Show() {
  if (!IsShown()) {
    lock = BackSystem::Instance()->lock.Ask();
    ++changeBGCounter;
    // Integer division keeps a picture for four shows: with 3 pictures, counts 8 to 11 give index
    // 2 and count 12 gives index 0.
    if (bgImg && !bgSprites.empty()) bgImg->picture = bgSprites[changeBGCounter / 4 % bgSprites.size()];
    engine::Screen::Get().waitsForPages = true;
  }
  UIExtension::ShowImmedialyCanvas(cg.Get());
}

void LoadingController::Hide() {
  isStartLoad = false;
  lock.End();
  UIExtension::HideCanvas(cg.Get(), 0.2f, 0, true);
}

void LoadingController::ForceHideLoadingContent() {
  if (!IsShown()) return;
  isStartLoad = false;
  lock.End();
  // The lock is already released, so a Show during this half second takes a new one and the final
  // Hide is skipped.
  engine::Tween(this).To(&LoadingController::filled, 1, 0.5f).InRealTime().OnEnd(this, [this] {
    if (!IsShown()) Hide();
  });
}

void LoadingController::LateUpdate() {
  if (isStartLoad) {
    const float time = timeLoad();
    // Without dumpProgress the bar is half full at 0.15 s and full at 0.2 s, as (0.2 - 0.15) / 0.1
    // + 0.5 = 1, which is before kShortest is over. A held screen stops at 0.8.
    const float share = time <= 0.15f ? time / 0.3f : (time - 0.15f) / 0.1f + 0.5f;
    const bool held = WaitScene::Exists() && WaitScene::Instance()->IsHoldingShowLoading;
    filled = clamp(share + dumpProgress, 0.f, held ? 0.8f : 1.f);
  }
  if (imageUi && imageUi->anchors.max.x != filled) imageUi->SetAnchors({{0, 0}, {filled, 1}});
}

DESCRIBE(LoadingController, cg, bgImg, bgSprites, imageUi, dumpProgress);

// --- The way ---

void WaitScene::LoadScene(const std::string& name, bool alwayShowLoading, bool show,
                          engine::Callback<> OnLoadDone) {
  engine::LogInfo("load scene " + name);
  theMatchRoom.leaveLobby();
  running.Stop();
  IsHoldingShowLoading = alwayShowLoading;
  showLoading = show;
  running = Keep(Load(name, std::move(OnLoadDone)));
}

engine::Routine WaitScene::Load(std::string name, engine::Callback<> done) {
  // Copied because HideHoldShowLoading may clear the flag during the load. The screen is then
  // already being hidden, and Load must not hide it a second time.
  const bool isHeld = IsHoldingShowLoading;
  if (showLoading) loading->Show();
  loading->BeginBar();
  co_await engine::NextTick();
  const std::shared_ptr<engine::SceneLoad> load = engine::App().scenes.Load(name, true);
  while (!load->done.Ended()) {
    if (loading->timeLoad() >= kShortest) load->held = false;
    co_await engine::NextTick();
  }
  if (!load->done.Ok()) {
    GiveUp("loading-unreachable");
    co_return;
  }
  if (!isHeld) loading->Hide();
  if (done) done();
  // The timeout counts from the end of the load, not from LoadScene. GiveUp clears the flag, which
  // also ends this loop.
  const double since = Time().realTime;
  while (IsHoldingShowLoading) {
    co_await engine::NextTick();
    if (Time().realTime - since > kLongest) GiveUp("loading-slow");
  }
}

void WaitScene::GiveUp(const std::string& whyKey) {
  const std::string why = engine::Texts::Of(whyKey);
  engine::LogWarning("a scene does not come: " + why);
  IsHoldingShowLoading = false;
  loading->Hide();
  // What was chosen for a battle that did not come is not meant for the next one.
  if (!IsBattle(engine::App().scenes.ActiveName())) engine::EndScope(engine::Scope::Battle);
  onFailed.Raise(why);
}

void WaitScene::HideHoldShowLoading() {
  IsHoldingShowLoading = false;
  if (loading) loading->ForceHideLoadingContent();
}

void WaitScene::LoadNextScene() {
  const CampaignProgress& campaign = CampaignProgress::Get();
  // Read before the preference is written below, so a device that is marked only in this call does
  // not try to rejoin a match.
  const bool knowsBattle = engine::Prefs().Int("Tutorial", 0) != 0;
  if (!knowsBattle && campaign.passed == 0) {
    GameManager::Instance()->modePlay = GamePlayMode::Tutorial;
    GameManager::Instance()->trialModePlay = TrialModePlay::NORMAL;  // not that of a chapter trial before it
    return LoadScene(SceneName::NEW_Gameplay, true);
  }
  engine::Prefs().Set("Tutorial", 1);
  const SceneName scene = campaign.HasFleetHome() ? SceneName::Home : SceneName::NEW_SelectLevel;
  const bool isInMatch = WebSocketManager::Exists() && WebSocketManager::Get().IsReconnectToPvPGameplay;
  if (knowsBattle && scene == SceneName::Home && isInMatch && theMatchRoom.rejoin)
    return theMatchRoom.rejoin();
  LoadScene(scene, false, loading->IsShown());
}

DESCRIBE(WaitScene, loading, onFailed, OpenScene, HideHoldShowLoading, LoadNextScene);
DESCRIBE(SceneChoice);

}  // namespace game
