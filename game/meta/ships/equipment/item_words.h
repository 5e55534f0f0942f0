// The words with which screens describe an item.
#pragma once

#include "engine/text/texts.h"
#include "game/state/ships/equipment/item.h"

namespace game::ships {

engine::Wording NameWord(ItemName item);
engine::Wording RarityWord(ItemRarity rarity);
// The modifier's description with its one to five values; empty for any other number or an unknown id.
std::string SetDecsString(const ModRawData& modifier);

}  // namespace game::ships
