/*
 * Describes the shop's argument to the engine by its two fields.
 */
#include "game/state/rewards/shop_choice.h"

#include "engine/object/class_info.h"

namespace game::rewards {

DESCRIBE(ShopChoice, tab, entry);

}  // namespace game::rewards
