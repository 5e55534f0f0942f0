// An item's rarity in the player's language.
#pragma once

#include "engine/text/texts.h"
#include "game/state/ships/equipment/item_name.h"

namespace game::ships {

inline engine::Wording RarityName(ItemRarity rarity) {
  return engine::Wording::Key(rarity == ItemRarity::Immortal
                                  ? "hangar-rarity-immortal"
                                  : "gear-rarity-" + std::string(engine::NameOf(rarity)));
}

}  // namespace game::ships
