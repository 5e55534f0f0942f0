// Keeps what a stage of the wave modes brings while it runs. With its outcome, at a win that of the last
// kill, all of that is paid, saved and reported, whatever the connection does and whether or not any screen
// follows. The rules are in stage_result.h.
#pragma once

#include "game/core/singletons.h"
#include "game/data/deeds.h"
#include "game/state/progress/stages/end_offers.h"
#include "game/ui/kit/cells/reward_item_group.h"

namespace game {

class AccountData;

class InGameProgressManager : public Singleton<InGameProgressManager> {
 public:
  std::array<int, kShipCount> expEarnedByEachShip{};
  progress::StageResult result;
  int timesPlayThisCampaign = 1;  // a battle is one play
  float timeCount = 0;            // seconds of fighting since the ship changed or gained experience
  int endLevelWin = 0;            // 0 while the stage runs, 1 won, 2 lost
  int saveMeFree = 0;
  engine::Event<> onSaveDataEndStage;

  // --- For the end screens ---
  struct {
    int level = 1, exp = 0, nextStage = 1;
    progress::PiggyBankFill piggyBank;
  } before;                              // the account as the stage ended
  std::optional<int> processClearEnemy;  // percent, if the stage's clear-enemy mission was still open
  kit::StageEarnings Earnings() const;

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
  void CountKill(const deeds::EnemyKilled& kill);
  void UpdateWaveAchievement();
  void LevelFinish();
  void SettleClearEnemy();
  void TrackStart() const;
  void GameplayModesEndProcess();
  void SaveDataEndStage();

  engine::Ref<AccountData> account;  // whose battle it is
  ShipIndex currentShipIndex;
  kit::DronePartChoice dronePart;
  int bpInGameCount = 0;
};

}  // namespace game
