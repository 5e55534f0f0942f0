/*
 * Merges three equal stones into a higher one. MergeStones checks the balance, rolls, lets
 * MergeResult turn the roll into a stone, then books the change and announces the new stone as an
 * arrival.
 */
#include "game/state/ships/stone_merge.h"

#include "engine/asset/config.h"
#include "engine/object/game.h"
#include "engine/value/format.h"
#include "engine/value/log.h"
#include "game/data/currency/currency_data.h"
#include "game/state/rewards/arrivals.h"

namespace game::ships {

struct MergeStoneTable {
  std::vector<MergeStoneRatio> listRatio;
};
DESCRIBE(MergeStoneRatio, Stone, Ratio);
DESCRIBE(MergeStoneTable, listRatio);

const MergeStoneRatio* MergeStoneRatio::Of(RewardItem stone) {
  const auto& all = engine::Config<MergeStoneTable>("ships/stone_merge").listRatio;
  const auto found = std::ranges::find(all, stone, &MergeStoneRatio::Stone);
  return found == all.end() ? nullptr : &*found;
}

RewardItem MergeResult(RewardItem stone, int roll) {
  const MergeStoneRatio* odds = MergeStoneRatio::Of(stone);
  // A stone without an entry becomes Stone2 whatever the roll.
  if (!odds) return RewardItem::Stone2;
  // With Ratio 70, 25, 5 a roll of 70 gives one step, 95 two and 96 three. The third number is not
  // read; it is what remains.
  const int steps = roll <= odds->Ratio.at(0) ? 1 : roll <= odds->Ratio.at(0) + odds->Ratio.at(1) ? 2 : 3;
  return static_cast<RewardItem>(static_cast<int>(stone) + steps);
}

std::optional<RewardItem> MergeStones(RewardItem stone) {
  if (CurrencyDataSystem::GetCurrency(stone) < kStonesToMerge) return {};
  const RewardItem result = MergeResult(stone, engine::App().random.Below(100));
  engine::LogInfo(engine::Format("Merge Ra Stone {0}",
                                 static_cast<int>(result) - static_cast<int>(RewardItem::Stone1) + 1));
  CurrencyDataSystem::ChangeCurrency(result, 1);
  CurrencyDataSystem::ChangeCurrency(stone, -kStonesToMerge);
  rewards::Arrivals::Add({.counted = {{result, 1}}});
  return result;
}

}  // namespace game::ships
