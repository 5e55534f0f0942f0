// How a side mode's battle runs: set-up, preload and the ship's fly-in, then play with a counter of seconds,
// then the win or the loss. The scene "NEW_Gameplay_SubGameMode" holds one flow for each mode, and starts the
// one of GameManager's mode.
#pragma once

#include "engine/ui/label.h"
#include "game/app/game_manager.h"

namespace game::side {

class GameplayFlowManagerAbstract : public engine::Component {
 public:
  enum class State { SETUP, PRELOAD_ASSETS, PLAYING, PAUSED, WIN, LOSE };

  static engine::Ref<GameplayFlowManagerAbstract> Instance();  // the one that started last

  bool isAutoStartScene = false;
  int TimeMax = 0;                                      // seconds
  engine::Wording title;                                // on the result panel
  std::vector<engine::Ref<engine::SceneObject>> props;  // switched on for this mode alone
  engine::Event<> onStartPlay;

  State CurrentState = State::SETUP;
  int TimeCount = 0;  // 1 as play starts

  static GamePlayMode Mode() { return GameManager::Instance()->modePlay; }
  virtual GamePlayMode GameMode() const = 0;
  bool IsPlaying() const { return CurrentState == State::PLAYING; }
  virtual int WinningSeconds() const { return TimeMax; }

  void StartScene(engine::Callback<> onFinishedSetUp = {});
  // Only the first of the two counts.
  void WinGame();
  void LoseGame();
  void LevelFinish() { Cancel(&GameplayFlowManagerAbstract::LocalFunc); }  // the counter stops
  // What all modes load ahead of their own assets: nothing so far.
  static void PreloadGeneralAssetsForAllMiniGameMode(const engine::Callback<>& onFinished) { onFinished(); }

  // What a mode does in each phase.
  virtual void SetUpScene(engine::Callback<> onFinished) = 0;
  virtual void PreloadAssets(engine::Callback<> onFinished) = 0;
  virtual void StartPlay() = 0;

  void Created() override;
  void Start() override;

 protected:
  bool CanWin() const;  // a dead ship is revived first, or the run is lost
  void WinAtTimeLimit();

 private:
  void Preload();
  void PreloadOwn();
  void OnDoneIntro();
  void StartPlayIfReady();
  void LocalFunc() { ++TimeCount; }
  void OnLost();
  engine::Routine EndWin();
  void AskForRescue();

  bool isDonePreLoadAssets = false, isDoneShipIntro = false;
};

}  // namespace game::side
