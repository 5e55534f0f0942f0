// A second battle pass, which lives only in the file "BPData". The screens use the server's:
// battle_pass_manager.h.
#pragma once

#include "game/state/rewards/reward_tables.h"
#include "protocol/record.h"

namespace game::liveops {

struct BPData {
  bool Active = false;
  int Season = 1;
  std::vector<int> RewardActiveStatus, RewardNormalStatus;  // 0 locked, 1 claimable, 2 claimed
  int BpLevel = 1, BpPoint = 0;
  FIELDS(Active, Season, RewardActiveStatus, RewardNormalStatus, BpLevel, BpPoint);
};

namespace NewBattlePassManager {

constexpr const char BPDataPath[] = "BPData";
constexpr int BpMaxPointPerLevel = 200;

BPData& BpData();
inline const rewards::SO_ListGift *ActiveGifts = nullptr, *NormalGifts = nullptr;  // no track has rewards

void Setup();  // a missing or damaged file is replaced by the default record
void Save();
// An index outside the record reads 0 and is not set. A status only rises.
int GetActiveRewardStatus(int index);
int GetNormalRewardStatus(int index);
void SetActiveRewardStatus(int index, int value);
void SetNormalRewardStatus(int index, int value);
void IncreaseBpPoint(int points);  // one level at most
void BuyPass();
constexpr int ConvertPointToLevel() { return 1; }

}  // namespace NewBattlePassManager
}  // namespace game::liveops
