/*
 * Works out the bonus that a video brings after a stage, from what the stage has earned and the
 * kind of daily challenge, and holds the piggy bank's figures for the account. The bonus is merely
 * returned, neither added to the result nor paid.
 */
#include "game/state/progress/stages/end_offers.h"

#include "engine/object/game.h"

namespace game::progress {

namespace {

engine::Scoped<PiggyBankFill> piggyBank(engine::Scope::Account);

bool IsOfChallenge(RewardItem item, DailyChallengeType challenge) {
  using enum RewardItem;
  if (challenge == DailyChallengeType::Stone) return item >= Stone1 && item <= Stone10;
  return item == RecipeArmor || item == RecipeChip || item == RecipeEnergy || item == RecipeWeapon;
}

}  // namespace

std::optional<rewards::RewardBonus> GetDoubleReward(const StageResult& result, DailyChallengeType challenge) {
  using rewards::RewardBonus;
  if (!PaysLoot(result.mode)) throw std::out_of_range("this mode has no double reward");
  // A mode other than DailyChallenge lands here whatever challenge is passed. 200 gold earned
  // makes 800, raised to 1500; 1000 makes 4000; 2000 makes 8000, cut to 5000.
  if (result.mode != GamePlayMode::DailyChallenge || challenge == DailyChallengeType::Gold)
    return RewardBonus{RewardItem::Gold, std::clamp(result.Earned(RewardItem::Gold) * 4, 1500, 5000)};
  if (challenge == DailyChallengeType::Gem)
    return RewardBonus{RewardItem::Gem, engine::App().random.Within(result.level == 2 ? 5 : 10,
                                                                    MostGemsByVideo(result.level))};
  // The first fitting entry decides: a RecipeChip that came before a RecipeArmor is the one
  // offered.
  for (const RewardBonus& earned : result.allResourcesEarned) {
    if (IsOfChallenge(earned.rewardItem, challenge))
      return RewardBonus{earned.rewardItem,
                         challenge == DailyChallengeType::Stone ? 1 : engine::App().random.Within(1, 3)};
  }
  return std::nullopt;
}

PiggyBankFill& PiggyBankFill::OfAccount() { return *piggyBank; }

}  // namespace game::progress
