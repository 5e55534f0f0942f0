// The rules of ship equipment that game and server both count by. Types, rarities and tiers are the numbers
// of messages, each from 0.
#pragma once

namespace protocol {

inline constexpr int kItemTypes = 4, kRarities = 7, kTiers = 4, kHighestItemLevel = 80;
// Sub types 0 to 2 are the plain designs of a type.
inline constexpr int kSecondFamilySubType = 3, kSetSubType = 50;

int MaxItemLevel(int rarity);  // -1 for an unknown rarity
int WithRecycleBonus(int amount, int tier);
int RecycledChaosCores(int rarity, int tier);

// Modifier ids come in a block for each item type, 1 to 15, 101 to 115, 201 to 215 and 301 to 317, and rise
// with their rarity.
int ModifierType(int id);
int ModifierRarity(int id);  // 0 beside the blocks, but 1 below the first

}  // namespace protocol
