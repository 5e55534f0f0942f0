/*
 * Keeps one record in memory and writes it whole to its file after a change, so Setup has to run
 * first, or a change would save the default record over the stored one.
 */
#include "game/state/liveops/battle_pass/new_battle_pass_manager.h"

#include "engine/file/files.h"
#include "engine/object/scoped.h"

namespace game::liveops::NewBattlePassManager {
namespace {

int StatusAt(const std::vector<int>& statuses, int index) {
  return index >= 0 && index < std::ssize(statuses) ? statuses[index] : 0;
}

void RaiseStatus(std::vector<int>& statuses, int index, int value) {
  if (index < 0 || index >= std::ssize(statuses)) return;
  // A claimed 2 does not fall back when a later call sets 1. The save comes even if the status
  // stays as it was.
  statuses[index] = std::max(statuses[index], value);
  Save();
}

}  // namespace

BPData& BpData() {
  static engine::Scoped<BPData> data(engine::Scope::App);
  return *data;
}

void Setup() {
  try {
    BpData() =
        protocol::Read<BPData>(engine::Json::Parse(engine::Files::Get().Read(BPDataPath).value_or("")));
  } catch (const engine::JsonError&) {
    BpData() = {};
    Save();
  }
}

void Save() { engine::Files::Get().Write(BPDataPath, protocol::Write(BpData()).Write()); }

int GetActiveRewardStatus(int index) { return StatusAt(BpData().RewardActiveStatus, index); }
int GetNormalRewardStatus(int index) { return StatusAt(BpData().RewardNormalStatus, index); }
void SetActiveRewardStatus(int index, int value) { RaiseStatus(BpData().RewardActiveStatus, index, value); }
void SetNormalRewardStatus(int index, int value) { RaiseStatus(BpData().RewardNormalStatus, index, value); }

void IncreaseBpPoint(int points) {
  BPData& data = BpData();
  data.BpPoint += points;
  // What is left over stays, even if it is worth another level: 150 + 100 gives a level and 50
  // points; 0 + 500 gives one level and 300 points, and the next call takes the next level.
  if (data.BpPoint >= BpMaxPointPerLevel) ++data.BpLevel, data.BpPoint -= BpMaxPointPerLevel;
  Save();
}

void BuyPass() {
  BpData().Active = true;
  Save();
}

}  // namespace game::liveops::NewBattlePassManager
