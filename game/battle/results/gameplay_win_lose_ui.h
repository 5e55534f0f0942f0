// The end screens of the wave modes, assets/templates/results/{win,lose}.json. They show, piece by piece,
// what InGameProgressManager has saved: logo, summary, level bar, rewards, buttons.
#pragma once

#include "engine/object/template.h"
#include "engine/skeleton/skeleton.h"
#include "engine/ui/button.h"
#include "game/battle/hud/stage/clear_enemy_end_game_ui.h"
#include "game/battle/hud/stage/piggy_bank_in_game_ui.h"
#include "game/battle/results/double_reward_money_ad.h"
#include "game/battle/results/gameplay_win_lose_base.h"
#include "game/ui/kit/cells/reward_item_group.h"

namespace game {

class GameplayWinLoseUI : public GameplayWinLoseBase {
 public:
  engine::Ref<engine::SceneObject> logoContainer;
  engine::Ref<engine::Skeleton> iconAnim;
  std::array<engine::SkeletonRef, 2> logos;  // the usual one; that of bosses and heroic stages
  engine::Name logoAnimName;
  engine::Ref<engine::FadeGroup> contentCanvas, summaryCg, centerCg, collectedCg, btns;
  engine::Ref<engine::Label> mainLvTxt, hpRemainTxt, durableLossTxt, bestUserTxt;
  engine::Ref<kit::ProgressBar> durableSlider;
  engine::Ref<engine::Image> iconShip;
  engine::Ref<engine::Frame> summaryRect, collectedGrandFather, collectedScrollRect;
  float summaryDesiredY = 207.5f, winSizeDeltaY = 244.27f;
  engine::Ref<kit::RewardItemGroup> collectedItemGroup;
  engine::Ref<DoubleRewardMoneyAd> doubleRewardMoneyAd;
  engine::Ref<ClearEnemyEndGameUI> clearEnemyUI;
  engine::Ref<PiggyBankInGameUI> piggyBank;
  engine::Ref<engine::Button> piggyButton, mainMenuBtn, nextBtn, upgradeBtn;
  engine::Ref<engine::SceneObject> skipImg;  // swallows touches until nearly all is shown
  engine::TemplateRef tutPar;

  void ShowEvent();
  void StartShowingUI() { Run(ShowUI()); }

 protected:
  virtual void SideProcess();
  virtual void DecideShowRewardGroupItem() {}
  virtual void ShowTutorials(int /*level*/) {}
  void InstantiateTutPar(engine::Button& target);
  // A box with its heading, and what the stage has brought into it.
  static void ShowUnlessEmpty(engine::FadeGroup& box, kit::RewardItemGroup& rewards);

 private:
  engine::Routine ShowUI();
  static engine::Routine AwaitConnection();
  engine::Routine ShowLogo();
  engine::Routine OfferSpin();
  engine::Routine ShowContent();
  void SetLevelInfo();
  void SetSummary();
  void ShowPiggyBank();
  engine::Routine MarkBonusSeen();
  void OfferDoubleReward();
  void ShowGranted();
  void TweenCollectedRectBigger();

  bool hasShownSpin = false;
  bool allowSkip = false;  // the summary has opened
};

class GameplayWinUI : public GameplayWinLoseUI {
 public:
  engine::Ref<engine::FadeGroup> rewardCG;
  engine::Ref<kit::RewardItemGroup> rewardItemParent;
  engine::Ref<engine::SceneObject> newShipTxt;
  engine::Ref<engine::SceneObject> firstFlight;  // fills the place of the summary, which the tutorial lacks
  engine::TemplateRef tutCanvas;

  void FirstTimePassLevel(int level) { isFirstTimePassLevel = level; }

 protected:
  void SideProcess() override;
  void DecideShowRewardGroupItem() override;
  void ShowTutorials(int level) override;

 private:
  int isFirstTimePassLevel = 0;  // the level that this stage's win passed for the first time
};

class GameplayLoseUI : public GameplayWinLoseUI {
 public:
  engine::Ref<engine::SceneObject> noti, blackMarketBtn;

 protected:
  void SideProcess() override;
  void ShowTutorials(int level) override;
};

}  // namespace game
