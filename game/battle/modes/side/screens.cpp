// The side modes' HUD and their one result panel: assets/templates/side/{hud,result}.json.
#include "engine/asset/config.h"
#include "game/app/catalogs.h"
#include "game/battle/field/event_names.h"
#include "game/battle/hud/stage/gameplay_ui_manager.h"
#include "game/battle/modes/side/flow.h"
#include "game/battle/player/player.h"
#include "game/battle/results/gameplay_win_lose_base.h"
#include "game/core/game_event_manager.h"
#include "game/core/ui/ui_extension.h"
#include "game/fx/sound_manager.h"
#include "game/state/progress/stages/decided_stage.h"
#include "game/ui/kit/view.h"

namespace game::side {

namespace {

// Valid only once a flow has run StartScene; before that there is nothing to dereference.
GameplayFlowManagerAbstract& RunningFlow() { return *GameplayFlowManagerAbstract::Instance(); }

// Whole hours are dropped.
engine::Wording TimeText(int seconds) {
  // 3725 seconds are 62 minutes and 5 seconds, and give 2 and 5.
  return engine::Wording::Key("side-time", seconds / 60 % 60, seconds % 60);
}

// If the battle ended now.
progress::StageResult ResultOf(bool won) {
  const GameplayFlowManagerAbstract& flow = RunningFlow();
  int seconds = flow.TimeCount;
  // Survivor1HP reports exactly the winning time for a win and at least one second less for a
  // loss. If 180 seconds win, a loss at a count of 180 is reported as 179.
  if (flow.GameMode() == GamePlayMode::Survivor1HP)
    seconds = won ? flow.WinningSeconds() : std::min(seconds, flow.WinningSeconds() - 1);
  return {.mode = flow.GameMode(), .won = won, .duration = seconds};
}

}  // namespace

// It grants nothing: the server rates what is reported.
class GameplayDcWinLoseUI : public GameplayWinLoseBase {
 public:
  Ref<SceneObject> winLogo, loseLogo, shipImg;
  Ref<Label> modeTxt, timeTxt;

  // Fixes the outcome and the time for Show, which reads both and so has to come later. The stage
  // kept while the outcome was pending is dropped, as the final result is now handed on.
  void CommonEndGame(bool isWin) {
    progress::StageResult result = ResultOf(isWin);
    won = isWin;
    seconds = result.duration;
    progress::DecidedStage::Forget();
    progress::AddEndBonus(result);
  }

  void Show() {
    GameManager::GameStateCurrent() = GameState::InUI;
    SoundManager::PlayEndOfBattle(won);
    winLogo->SetActive(won);
    loseLogo->SetActive(!won);
    modeTxt->SetText(RunningFlow().title);
    timeTxt->SetText(TimeText(seconds));
    const ShipIndex ship = GameManager::Instance()->ShipUsingIndex();
    kit::View(shipImg.Get()).SetPicture({}, engine::Config<MenuFigures>().ships.at(ship.value).skeleton);
    UIExtension::ShowCanvas(Get<FadeGroup>(), 0.2f);
  }

 private:
  bool won = false;
  int seconds = 0;
};
DESCRIBE(GameplayDcWinLoseUI, winLogo, loseLogo, shipImg, modeTxt, timeTxt);

// Keeps the HUD hidden until play begins, then runs its clock until the outcome is known. It also
// records a pending result as soon as the ship's outcome changes, and opens the result panel.
class GameplayDCUIManager : public GameplayUiManagerBase {
 public:
  Ref<Label> timeTxt;
  Ref<GameplayDcWinLoseUI> winLoseUI;

  void Created() override {
    GameplayUiManagerBase::Created();
    HideGameplayUI();
    onOutcome.Add(this, [this](bool won) {
      // The clock stops before the result is taken.
      LevelFinish();
      winLoseUI->CommonEndGame(won);
    });
  }

  void Start() override {
    Player::Instance()->outcomeChanged.Add(this, [] {
      const std::optional<bool> won = Ship()->Outcome();
      // This tests whether there is an outcome, not whether it is a win: a loss is kept as well.
      // When the outcome is withdrawn, the kept stage is forgotten.
      won ? progress::DecidedStage::Keep(ResultOf(*won)) : progress::DecidedStage::Forget();
    });
    GameEventManager::StartListening(KtCommonDatas::ShipFinishAnim, this, &GameplayDCUIManager::OnPlay);
  }

  void LevelFinish() { Cancel(&GameplayDCUIManager::ShowTime); }

  void ShowWinUI() override {
    CommonWinLose();
    winLoseUI->Show();
  }
  // One panel serves both endings; it chooses the logo by the outcome that CommonEndGame stored.
  void ShowLoseUI() override { ShowWinUI(); }

 private:
  // The clock's ticks follow the flow's, which has just begun to count.
  void OnPlay() {
    // Listening ends at the first event, so a repeated one can't start a second clock.
    GameEventManager::StopListening(KtCommonDatas::ShipFinishAnim, this, &GameplayDCUIManager::OnPlay);
    ShowGameplayUI();
    ShowTime();
    Every(1, &GameplayDCUIManager::ShowTime);
  }

  void ShowTime() {
    const GameplayFlowManagerAbstract& flow = RunningFlow();
    // Survivor1HP counts up and modes with a limit count down: with TimeMax at 180, the first
    // reading is 179 seconds, or 2 and 59. Without a limit the label is left as it is.
    if (flow.Mode() == GamePlayMode::Survivor1HP) {
      timeTxt->SetText(TimeText(flow.TimeCount));
    } else if (flow.TimeMax > 0) {
      timeTxt->SetText(TimeText(flow.TimeMax - flow.TimeCount));
    }
  }
};
DESCRIBE(GameplayDCUIManager, timeTxt, winLoseUI);

}  // namespace game::side
