/*
 * Stateless arithmetic on item numbers: level caps, chaos cores for recycling, and the type and
 * rarity behind a modifier id.
 */
#include "protocol/item_rules.h"

#include <algorithm>

namespace protocol {

int MaxItemLevel(int rarity) {
  if (rarity < 0 || rarity >= kRarities) return -1;
  // The top rarity skips a step: 5 gives 60, but 6 gives 80, not 70.
  return rarity == kRarities - 1 ? kHighestItemLevel : 10 * (rarity + 1);
}

int WithRecycleBonus(int amount, int tier) {
  constexpr float kBonus[kTiers] = {0, 0.1f, 0.2f, 0.4f};
  // The cast drops fractions: 5 at tier 1 would gain 0.5 and stays 5.
  return tier < 0 || tier >= kTiers ? amount
                                    : amount + static_cast<int>(static_cast<float>(amount) * kBonus[tier]);
}

int RecycledChaosCores(int rarity, int tier) {
  if (rarity < 0 || rarity >= kRarities) return 0;
  return WithRecycleBonus(std::max(5, 10 * rarity), tier);
}

// A gap counts to the block after it, so 16 to 100 give 1.
int ModifierType(int id) { return id < 16 ? 0 : id < 116 ? 1 : id < 216 ? 2 : 3; }

int ModifierRarity(int id) {
  // The last place in a block of each rarity from 1 on.
  constexpr int kLast[] = {4, 7, 10, 12, 14, 15}, kLastOfChips[] = {5, 9, 12, 14, 16, 17};
  if (id < 1) return 1;
  const int type = id / 100, place = id % 100;
  const auto& last = type == 3 ? kLastOfChips : kLast;
  // The first entry not below `place` decides: id 105 has place 5, finds 7 at index 1 and gets
  // rarity 2.
  const auto found = std::ranges::lower_bound(last, place);
  if (type >= kItemTypes || place == 0 || found == std::end(last)) return 0;
  return 1 + static_cast<int>(found - std::begin(last));
}

}  // namespace protocol
