/*
 * Pays out trial and level rewards. Each claim checks the profile for something due, then marks it
 * and pays the wallet within one Together, so that the mark and the payment are saved as one. The
 * mark is what makes a repeated claim return nothing.
 */
#include "game/state/chapter/profile_rewards.h"

#include "game/data/files/account_file.h"
#include "game/services/analytics/chapter_tracking_manager.h"
#include "game/state/chapter/currency_converter.h"
#include "game/state/chapter/player_data_manager.h"

namespace game::chapter {

using rewards::CurrencyType;
using rewards::GiftData;

std::vector<GiftData> TrialReward(int diffIndex) {
  const GiftData gems = CurrencyGift(CurrencyType::Crystal, 200),
                 core = CurrencyGift(CurrencyType::TalentCore, 1);
  // Difficulty 2 gives both a core and 200 crystals; an index outside the array throws.
  const std::array<std::vector<GiftData>, kTrialDifficulties> byDifficulty{{{gems}, {core}, {core, gems}}};
  return byDifficulty.at(diffIndex);
}

std::vector<GiftData> ClaimTrialReward(int chapterIndex, int diffIndex) {
  PlayerDataManager& profile = *PlayerDataManager::Instance();
  // Locked and Open trials are not won yet, and a Claimed one is already paid.
  if (profile.GetArenaMode(chapterIndex, diffIndex).status != ArenaStatus::Cleared) return {};
  const engine::Files::Together set;
  profile.SetArenaModeStatus(chapterIndex, diffIndex, ArenaStatus::Claimed);
  const std::vector<GiftData> gifts = TrialReward(diffIndex);
  CurrencyConverter::ChangeCurrency(gifts);
  return gifts;
}

bool IsTrialRewardWaiting() {
  for (const auto& [chapterIndex, trials] : PlayerDataManager::Instance()->Data().arenaModes) {
    // One Cleared trial in any chapter is enough, as claiming moves it on to Claimed.
    if (std::ranges::count(trials, ArenaStatus::Cleared, &ArenaModeData::status)) return true;
  }
  return false;
}

std::vector<GiftData> ClaimLevelReward() {
  PlayerDataManager& profile = *PlayerDataManager::Instance();
  const int level = profile.GetLevelAndExp().level;
  if (level == profile.GetLevelRewarded()) return {};
  const auto [gem, energy] = profile.GetLevelRewardByIndex(level);
  const std::vector gifts{CurrencyGift(CurrencyType::Crystal, gem),
                          CurrencyGift(CurrencyType::Energy, energy)};
  const engine::Files::Together set;
  CurrencyConverter::ChangeCurrency(gifts);
  // Stores the current level as rewarded, so the next claim waits until the level differs again.
  profile.UpdateLevelRewarded();
  services::ChapterTrackingManager::Instance()->User_Level_Up(level);
  return gifts;
}

}  // namespace game::chapter
