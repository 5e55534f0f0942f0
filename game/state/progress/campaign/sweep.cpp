/*
 * Replays a level by dice. Make rolls the loot, prices and reports the sweep, takes the energy and
 * one allowance, then grants the loot. Two stored counters hold the free and the video sweeps, and
 * a component refills both on a new day.
 */
#include "game/state/progress/campaign/sweep.h"

#include "game/app/new_day.h"
#include "game/data/account/account_data.h"
#include "game/data/account/daily_values.h"
#include "game/data/account/data_manager.h"
#include "game/data/currency/currency_data.h"
#include "game/net/session/ask.h"
#include "game/state/progress/reward_bonus_manager.h"
#include "game/state/rewards/arrivals.h"
#include "game/state/rewards/reward_draws.h"
#include "protocol/messages/reports.h"

namespace game::progress {
namespace {
constexpr const char kFreeSweeps[] = "ATPR", kVideoSweeps[] = "ATAPR";
int SweepDice(int sides) { return engine::App().random.Below(sides); }

// Free sweeps go first. With both counters at zero nothing is taken, so the caller has to check
// beforehand.
void UseAllowance() {
  using Sweep::RemainingAutoPlay, Sweep::RemainingAutoPlayAd;
  if (RemainingAutoPlay() >= 1) return ChangeAllowance(kFreeSweeps, -1, kSweepsADay);
  if (RemainingAutoPlayAd() >= 1) ChangeAllowance(kVideoSweeps, -1, kSweepsADay);
}

rewards::Rewards Roll(int level, TrialModePlay mode) {
  const int m = static_cast<int>(mode);
  int firstClear = 0;
  for (const auto& [item, amount] :
       RewardBonusManager::GetBonusRewardCampaign(level, TrialModePlay::NORMAL, false)) {
    // The gold of the normal mode is the base for every difficulty, which only enters through the
    // factor below.
    if (item == RewardItem::Gold) firstClear = amount;
  }
  // With a first clear of 500, a throw of 20 and mode 1, this is 1.3 * (20 + 100) = 156. The
  // division by 5 drops the remainder.
  const float gold = std::array{1.f, 1.3f, 1.6f}.at(m) * static_cast<float>(SweepDice(50) + firstClear / 5);
  rewards::Rewards rolled{{RewardItem::Gold, static_cast<int>(gold)}};

  // Throws up to 50, 70 or 90 bring recipes, by mode. The stone and the key below have their own
  // throws, so one sweep may bring all of them.
  const bool hasRecipes = SweepDice(100) <= 50 + 20 * m;
  const rewards::Rewards recipes = rewards::RandomRecipeGreater(SweepDice(100) <= 50 ? 1 : 2);
  if (hasRecipes) rolled.insert(rolled.end(), recipes.begin(), recipes.end());
  if (SweepDice(100) <= 5 + 5 * m) rolled.push_back(rewards::RandomStoneGreater(1).front());
  if (SweepDice(100) <= 20 + 10 * m) rolled.push_back({RewardItem::KeyRare, 1});
  return rolled;
}
}  // namespace

// Gives both allowances back each day.
class SweepAllowance : public engine::Component {
 public:
  void Created() override { NewDay().Add(this, &SweepAllowance::Refill); }

 private:
  void Refill() {
    // Sets the counters instead of adding to them, so unused sweeps don't pile up.
    DataManager::SendSetDataAsync(Numbers{{kFreeSweeps, kSweepsADay}, {kVideoSweeps, kSweepsADay}});
  }
};
DESCRIBE(SweepAllowance);

int Sweep::RemainingAutoPlay() { return DataManager::GetDataInt(kFreeSweeps, kSweepsADay); }
int Sweep::RemainingAutoPlayAd() { return DataManager::GetDataInt(kVideoSweeps, kSweepsADay); }

int Sweep::ProcessEnergyAuto(TrialModePlay mode) {
  return RemainingAutoPlay() < 1 ? 0 : 10 + 2 * static_cast<int>(mode);
}

rewards::Rewards Sweep::Make(int level, TrialModePlay mode) {
  const rewards::Rewards rolled = Roll(level, mode);
  // Must be read before UseAllowance: taking the last free sweep would turn the price into 0.
  const int energy = ProcessEnergyAuto(mode);
  Report(protocol::AutoPlayCampaign{level, static_cast<int>(mode), energy});
  CurrencyDataSystem::ChangeEnergy(-energy);
  UseAllowance();
  rewards::Claim(rolled, ConsumeGemPos::NONE, {&AccountData::Now(), &rewards::Arrivals::Add});
  return rolled;
}

// 200 gold gives 1500, 400 gives 2000, and 1200 gives 5000.
int Sweep::GetDoubleGold(int gold) { return std::clamp(gold * 5, 1500, 5000); }

}  // namespace game::progress
