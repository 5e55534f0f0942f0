// What the server promises of the equipment chests. The game shows these numbers and the stand-in draws by
// them.
#pragma once

#include <array>

namespace protocol {

// Percent, by rarity from common to mythical.
using ChestOdds = std::array<int, 4>;
constexpr ChestOdds kRareChestOdds{60, 32, 8, 0}, kMythicalChestOdds{0, 56, 36, 8};

constexpr int kMythicalWithin = 10, kSetItemWithin = 50;  // chests
constexpr float kSetShareOfMythical = 0.15f;              // in the set chest

}  // namespace protocol
