// Counts what a stage of the wave modes brings. When the stage is lost, or won by the last kill, it has the
// result paid, saved and reported: stage_settlement.h. Until then a game that ends must not lose it:
// decided_stage.h.
#pragma once

#include "game/battle/results/stage_settlement.h"
#include "game/core/singletons.h"

namespace game {

class AccountData;

class InGameProgressManager : public Singleton<InGameProgressManager> {
 public:
  std::array<int, kShipCount> expEarnedByEachShip{};
  progress::StageResult result;
  StageSettlement settlement;     // complete once there is an outcome
  int timesPlayThisCampaign = 1;  // a battle is one play
  float timeCount = 0;            // seconds of fighting since the ship changed or gained experience
  int endLevelWin = 0;            // 0 while the stage runs, 1 won, 2 lost
  int saveMeFree = 0;
  engine::Event<> onSaveDataEndStage;

  void IncreaseResource(RewardItem item, int amount);  // also shows the total, if the HUD counts that kind
  void IncreaseSourceCollide(RewardItem item, int amount);  // the ship touched it
  void AddToResourceEarned(RewardItem item, int val) { AddUp(result.allResourcesEarned, {item, val}); }
  void AddToRewardBonus(RewardItem item, int val) { AddUp(result.rewardEndBonus, {item, val}); }
  void IncreaseExp();
  int GetTotalExpEarned() const;
  void IncreaseBpPointInGameplay(int val);  // up to what one battle may add; the stage's end saves them

  void IsEndLevelWinLose(bool isWin);  // the outcome; only the first one counts

  void Created() override;
  void Start() override;
  void Update() override;
  void Destroyed() override;

 private:
  void ChangeShip(ShipIndex ship);
  void UpdateWaveAchievement();
  void TakeOutcome(bool isWin);
  void KeepOutcome();
  void LevelFinish();

  engine::Ref<AccountData> account;  // whose battle it is
  ShipIndex currentShipIndex;
  int bpInGameCount = 0;
};

}  // namespace game
