/*
 * Takes one side mode's battle from set-up through preload and play to its win or loss. Set-up and
 * preload hand on by callbacks, and play begins once both the mode's assets and the ship's intro
 * are done. From then on a repeating call counts TimeCount until LevelFinish cancels it. Endings
 * are accepted only while the state is PLAYING, and they reach other parts of the game as events.
 */
#include "game/battle/modes/side/flow.h"

#include "game/battle/field/event_names.h"
#include "game/battle/player/player.h"
#include "game/battle/player/player_controller.h"
#include "game/core/game_event_manager.h"

namespace game::side {

DESCRIBE(GameplayFlowManagerAbstract, isAutoStartScene, TimeMax, title, props, onStartPlay, WinGame,
         LoseGame);

using Flow = GameplayFlowManagerAbstract;

namespace {
constexpr float kEndingSeconds = 1.5f;
// Empty until a flow runs StartScene, so code that may run earlier, as ProtectedStation::Update
// can, has to test Instance() first.
engine::Scoped<engine::Ref<Flow>> startedFlow(engine::Scope::App);
}  // namespace

engine::Ref<Flow> Flow::Instance() { return *startedFlow; }

void Flow::Created() {
  GameEventManager::StartListening(KtCommonDatas::LevelWin, this, &Flow::LevelFinish);
  GameEventManager::StartListening(KtCommonDatas::ShowLose, this, &Flow::OnLost);
}

void Flow::Start() {
  if (isAutoStartScene) StartScene();
}

// --- Into play ---

void Flow::StartScene(engine::Callback<> onFinishedSetUp) {
  // Brings the shared mode in line with this flow, which matters when isAutoStartScene starts it
  // without a choice by SubGameSceneControl.
  GameManager::Instance()->modePlay = GameMode();
  *startedFlow = this;
  CurrentState = State::SETUP;
  for (const auto& prop : props) prop->SetActive(true);
  SetUpScene({this, [this, onFinishedSetUp] {
                onFinishedSetUp();
                Preload();
              }});
}

void Flow::Preload() {
  CurrentState = State::PRELOAD_ASSETS;
  // Both flags must be cleared first: the general preload calls back at once, so the mode's own
  // loading already starts within the next line.
  isDonePreLoadAssets = isDoneShipIntro = false;
  PreloadGeneralAssetsForAllMiniGameMode({this, &Flow::PreloadOwn});
  // Subscribed before the two events go out, so an intro that ends while they are handled is still
  // noticed.
  Player::Instance()->playerController->onDoneIntro.Add(this, &Flow::OnDoneIntro);
  GameEventManager::TriggerEvent(KtCommonDatas::EnterLevel);
  GameEventManager::TriggerEvent(KtCommonDatas::StartPlayLevel);
}

void Flow::PreloadOwn() {
  PreloadAssets({this, [this] {
                   isDonePreLoadAssets = true;
                   StartPlayIfReady();
                 }});
}

void Flow::OnDoneIntro() {
  Player::Instance()->playerController->onDoneIntro.Remove(this, &Flow::OnDoneIntro);
  isDoneShipIntro = true;
  StartPlayIfReady();
}

void Flow::StartPlayIfReady() {
  // Called from both sides; the one that finishes last gets through and starts play.
  if (!isDonePreLoadAssets || !isDoneShipIntro) return;
  CurrentState = State::PLAYING;
  StartPlay();
  onStartPlay.Raise();
  // Counts once by hand ahead of the ShipFinishAnim event, so its listeners, such as the HUD's
  // clock, find TimeCount at 1 and not 0.
  LocalFunc();
  Every(1, &Flow::LocalFunc);
  GameEventManager::TriggerEvent(KtCommonDatas::ShipFinishAnim);
}

// --- Its end ---

bool Flow::CanWin() const { return IsPlaying() && !Ship()->IsDead(); }

void Flow::WinAtTimeLimit() {
  if (!CanWin() || TimeCount < TimeMax) return;
  WinGame();
  // LevelWin would stop the counter only after the 1.5 seconds of EndWin; stopping it here keeps
  // TimeCount at the value that won.
  LevelFinish();
}

void Flow::WinGame() {
  if (!IsPlaying()) return;
  CurrentState = State::WIN;
  Run(EndWin());
}

engine::Routine Flow::EndWin() {
  GameEventManager::TriggerEvent(KtCommonDatas::LevelEnterWin);
  co_await engine::Seconds(kEndingSeconds);
  GameEventManager::TriggerEvent(KtCommonDatas::LevelWin);
}

void Flow::LoseGame() {
  if (!IsPlaying()) return;
  OnLost();
  After(kEndingSeconds, &Flow::AskForRescue);
}

void Flow::AskForRescue() { GameEventManager::TriggerEvent(KtCommonDatas::ShowSaveMeUI); }

void Flow::OnLost() {
  // Also runs on the ShowLose event. A state that is no longer PLAYING is kept, so a loss reported
  // after a win leaves WIN in place.
  if (IsPlaying()) CurrentState = State::LOSE;
  LevelFinish();
}

// Starts the flow of the chosen mode; any other mode leaves the scene idle.
class SubGameSceneControl : public engine::Component {
 public:
  engine::Ref<Flow> modeSurvivor1HP, modeBombMaster, modeProtectStation, modeRescuePilot;

  void Start() override {
    for (const auto& flow : {modeSurvivor1HP, modeBombMaster, modeProtectStation, modeRescuePilot}) {
      if (flow->GameMode() == Flow::Mode()) return flow->StartScene();
    }
  }
};
DESCRIBE(SubGameSceneControl, modeSurvivor1HP, modeBombMaster, modeProtectStation, modeRescuePilot);

}  // namespace game::side
