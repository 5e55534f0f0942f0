/*
 * Keeps the progress of boss mode: how far each boss is beaten, the crystals earned from it and
 * the reward for beating it fully. The boss and difficulty in play sit in a Selection shared by
 * the whole account, and several functions read them from there instead of taking arguments.
 * EndStage therefore fills the selection first, then adds the bonuses and finally opens the next
 * difficulty. Progress is one number for each boss, while crystals and received rewards are lists
 * of numbers stored as text.
 */
#include "game/state/progress/boss_mode/boss_mode_manager.h"

#include "engine/asset/config.h"
#include "engine/value/text.h"
#include "game/app/menu_hub.h"
#include "game/core/util/boss_names.h"
#include "game/data/account/data_manager.h"
#include "game/state/progress/level_data_runtime.h"
#include "game/state/progress/stages/stage_result.h"
#include "game/state/rewards/reward_tables.h"

namespace game::progress {

DESCRIBE(BossChoice, bossNumber);

namespace BossModeManager {
namespace {

constexpr const char kEarnedKey[] = "EarnedCrystalBM", kReceivedKey[] = "BossModeRewardReceived";

std::string PlayableKey(int boss) { return "BMPL" + std::to_string(boss); }
int SelectedBoss() { return BossOf(Selected().CurrentBossLevelIndex); }
Slots Stored(const char* key) { return ConvertStringToArr(DataManager::GetDataString(key)); }

void StoreSlot(const char* key, int slot, int value) {
  // The whole list is read, changed in one place and written back, so the other slots keep their
  // values.
  Slots slots = Stored(key);
  slots.at(slot) = value;
  DataManager::SendSetDataStringAsync(key, ConvertArrToString(slots));
}

void EndStage(StageResult& result) {
  if (!result.won) return;
  const int boss = BossOf(result.level), difficulty = static_cast<int>(result.difficulty);
  // The bonus, the crystal count and SetBossModePlayable() below all read the selection, so boss
  // and difficulty must both be set before them.
  Select(boss);
  Selected().LastBossModeSelected = difficulty;

  rewards::AddUp(result.allResourcesEarned, {RewardItem::Gold, GetEndBonusBossMode()});
  if (const int gems = result.Earned(RewardItem::Gem)) IncreaseCrystalEarnInBossMode(gems);
  // The bonus for a first win has to be tested before the progress is raised. With 1 stored, a win
  // on difficulty 1 pays and stores 2; a repeat finds 2 and pays nothing.
  if (GetBossModePlayable(boss) <= difficulty)
    rewards::AddUp(result.rewardEndBonus, RewardForMode(boss).at(difficulty));
  SetBossModePlayable();
}

const ModeEnd bossModeEnd(GamePlayMode::BossMode, &EndStage);
const StarSource bossStars(&TotalBossModeStar);

}  // namespace

Selection& Selected() {
  static engine::Scoped<Selection> selection(engine::Scope::Account);
  return *selection;
}

// The difficulty is left as it was, so whoever needs another one sets LastBossModeSelected as
// well.
void Select(int boss) {
  Selected().CurrentBossLevelIndex = LevelOf(boss);
  Selected().CurrentBossSelectedName = NameOf(boss);
}

std::string NameOf(int boss) { return TitleOfBoss(VelmOther::GetBossName(static_cast<BossName>(boss + 1))); }

bool IsReached(int boss) { return LevelDataRuntime::MaxLevelNormal() >= LevelOf(boss); }
// Gives -1 for a boss with nothing stored; otherwise it is the number of difficulties open by
// wins, and the next to beat.
int GetBossModePlayable(int boss) { return DataManager::GetDataInt(PlayableKey(boss), -1); }

int TotalBossModeStar() {
  int stars = 0;
  // The clamp turns the -1 of an untouched boss into 0, so that it takes no star from the sum.
  for (int boss = 0; boss < TotalBoss; ++boss) stars += std::clamp(GetBossModePlayable(boss), 0, 4);
  return stars;
}

void SetBossModePlayable() {
  const int difficulty = Selected().LastBossModeSelected;
  // Progress never falls here: with 2 stored, a win on 0 changes nothing and a win on 2 stores 3.
  if (difficulty >= GetBossModePlayable(SelectedBoss())) SetBossModePlayable(SelectedBoss(), difficulty + 1);
}

void SetBossModePlayable(int boss, int value) {
  DataManager::SendSetDataAsync(PlayableKey(boss), std::clamp(value, 0, kDifficulties));
}

// Missing or unreadable numbers become 0 and surplus ones are dropped, so a shorter text still
// fills all slots.
Slots ConvertStringToArr(const std::string& text) {
  Slots slots{};
  const std::vector<std::string> words = engine::Words(text);
  for (size_t i = 0; i < std::min(words.size(), slots.size()); ++i)
    slots[i] = engine::ParseInt(words[i]).value_or(0);
  return slots;
}

std::string ConvertArrToString(const Slots& slots) {
  std::string text;
  for (const int value : slots) text += std::to_string(value) + ' ';
  return text;
}

Slots GetEarnedCrystalInBossMode() { return Stored(kEarnedKey); }

void IncreaseCrystalEarnInBossMode(int value) {
  IncreaseCrystalEarnInBossMode(Selected().CurrentBossLevelIndex, Selected().LastBossModeSelected, value);
}

void IncreaseCrystalEarnInBossMode(int campaignLevel, int bossHardMode, int value) {
  // A level that is not exactly a boss's own is ignored, as its crystals would land on some boss's
  // slot.
  if (LevelOf(BossOf(campaignLevel)) != campaignLevel) return;
  // Each boss has kDifficulties slots in a row: difficulty 1 of boss 2 is at 2 * kDifficulties +
  // 1.
  const int slot = BossOf(campaignLevel) * kDifficulties + bossHardMode;
  StoreSlot(kEarnedKey, slot, Stored(kEarnedKey).at(slot) + value);
}

rewards::RewardBonus RewardForThreeStar(int boss) {
  return engine::Config<rewards::SO_ListReward>("RewardEndBonus/RewardBossThreeStar").listReward.at(boss);
}

int GetReceivedReward(int boss) { return Stored(kReceivedKey).at(boss); }
void SetReceivedReward(int boss, int value) { StoreSlot(kReceivedKey, boss, value); }

bool CanTakeThreeStarReward(int boss) {
  // Progress reaches kDifficulties only with a win on the last difficulty. Any received value
  // other than 0 blocks the reward, so the caller must store one when granting it.
  return GetBossModePlayable(boss) >= kDifficulties && GetReceivedReward(boss) == 0;
}

const rewards::Rewards& RewardForMode(int boss) {
  return engine::Config<rewards::SO_RewardEndBonus>("RewardEndBonus/RewardBossModeMode")
      .GetBonus()
      .at(boss)
      .level;
}

int GetEndBonusBossMode() {
  return engine::Config<rewards::SO_RewardEndBonus>("RewardEndBonus/RewardEndBonusBossMode")
      .GetRewardBonusBossMode(SelectedBoss(), Selected().LastBossModeSelected);
}

}  // namespace BossModeManager
}  // namespace game::progress
