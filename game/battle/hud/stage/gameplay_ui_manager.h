// The HUD of the wave modes, assets/templates/stage/hud.json: it turns the battle's events into warnings,
// counters and banners, and two seconds after the stage's end hands over to the end screens.
//
// The first of LevelEnterWin, LevelWin and ShowLose tells the stage's outcome. It can't change from then on,
// and there is no pause.
#pragma once

#include "game/battle/hud/battle_hud.h"
#include "game/battle/hud/battle_texts.h"
#include "game/battle/hud/gameplay_warning.h"
#include "game/battle/hud/stage/booster_ui_in_game.h"
#include "game/battle/hud/stage/stage_progress.h"
#include "game/battle/hud/stage/ui_pause.h"

namespace game {

// What offers a dead ship its revival.
class ISaveMeOffer {
 public:
  virtual ~ISaveMeOffer() = default;
  virtual void ShowSaveMeUI() = 0;
  virtual void Hide() = 0;
};

// The side modes and PvP derive their managers from it.
class GameplayUiManagerBase : public BattleHud {
 public:
  Ref<FadeGroup> ingameUI;
  Ref<GameplayStartLevelTextUI> startLevelTextUI;
  Ref<SceneObject> endLevelWinTextUI, endLevelLoseTextUI;
  Ref<ISaveMeOffer> saveMeUI;  // without one the ship's death loses the stage
  Ref<BoosterUiInGame> boosterUiInGame;
  Ref<GameplayWarningBoss> warningBoss;
  Ref<GameplayWarning> warningNormal;
  Ref<engine::Image> hurtImg;
  Ref<SceneObject> bossGOB;  // the banner with the boss's name
  Ref<Label> bossGOBTxt;
  Ref<UIPause> pausePanel;  // none where the battle can't be paused

  engine::Event<bool> onOutcome;  // once, with whether the stage is won
  bool HasEnded() const override { return isWon.has_value(); }

  void ShowGameplayUI();
  void HideGameplayUI();             // also raises PausedGameplay
  void BeginWin() { Decide(true); }  // the last enemy is dead
  void ShowWin() { End(true); }
  void ShowLose() { End(false); }
  void ShowSaveMeUI();
  void HideSaveMeUI();
  void ShowNormalWarning();
  void ShowBossWarning();
  void ShowHurtRedUI();
  void ShowStartLevelText();
  BoosterUiInGame* GetBoosterManager() const { return boosterUiInGame.Get(); }
  void LeaveStage();  // for the menu that it was started from, with nothing recorded

  // These follow the banners: the first two open the end screens, the third does what both share.
  virtual void ShowWinUI() {}
  virtual void ShowLoseUI() {}
  virtual void CommonWinLose();

  void Created() override;
  void Disabled() override;

 protected:
  bool Decide(bool won);  // unless it is decided already; returns whether this is the outcome

 private:
  void End(bool won);
  void ShowBossName();
  void ShowPause() override;
  void PauseIfAway() override;
  engine::Routine StandStill();

  std::optional<bool> isWon;  // once the stage has ended
  bool hasShownEnd = false;
  bool offersRevival = false;
};

// The manager of the campaign, the tutorial, the try-out, boss mode, heroic stages and map challenges.
class GameplayUiManager : public GameplayUiManagerBase {
 public:
  static Ref<GameplayUiManager> Instance();  // empty outside such a battle

  Ref<Label> coinTxt, stonetxt, equipmentTxt, hlwPumpkinTxt, noelSockTxt;
  Ref<SceneObject> coinImg, hlwPumpkinImg, noelSockImg;
  Ref<ProcessLevelUI> processLevelUI;

  engine::Event<> onShowWinUI, onShowLoseUI;  // one of them, two seconds after the banner

  // Each takes what the stage has earned so far.
  void UpdateCoinTxt(int currentCoin);
  void UpdateStoneTxt(int stoneIndex, int val);
  void UpdateEquipmentTxt();
  void UpdatePumpkinCoin(int count);
  void UpdateNoelSock(int count);

  // The first call opens the end screen, and ends a stage that still runs. The other outcome's does nothing.
  void ShowWinUI() override;
  void ShowLoseUI() override;

  void Created() override;
  void Start() override;

 private:
  void OpenEndScreen(bool won);

  bool isEndScreenOpen = false;
};

}  // namespace game
