// What a ship's own numbers, its equipment and its bonuses come to in a battle.
#pragma once

#include "game/data/currency/reward_item.h"
#include "game/data/ship_id.h"

namespace game::ships {
class Item;
struct ItemData;
struct ItemSO;
}  // namespace game::ships

namespace game::KtFormulas {

// The damage of one bullet of its main gun. Power runs from 0 to 16, where
// 16 is super mode. The equipment that counts is that of the ship in use.
float GetDamageShipByLevelPower(ShipIndex ship, int power, int upgradeLevel);
float GetShipHPMax(ShipNumber ship);
int GetStartPower(ShipNumber ship);  // what its equipment adds to the power with which it begins

int GetItemPoint(const ships::ItemData& item);  // equal for items of one name and rarity
// Items have none, but the fuse and swap screens show it.
inline int GetPropertyValueItem(const ships::ItemSO*, const ships::ItemData&) { return 0; }
inline int GetPropertyValueItem(const ships::ItemSO*, int /*level*/, ItemRarity) { return 0; }
inline int GetPropertyValueItem(const ships::Item&) { return 0; }

// Bonuses of the running battle.
float& DmgMultiplyByWing();     // percent, while a wing's super mode lasts
float& DmgIncreaseByBooster();  // a share, by the booster that was taken along

// The weapons of ships 5 and 6, by power.
using ByPower = std::array<float, 17>;
inline constexpr ByPower kShip5BullMainScale{1,    1.2f, 1.3f, 1.4f, 1.5f, 1.6f, 1.7f, 1.9f, 2,
                                             2.2f, 2.3f, 2.4f, 2.6f, 2.7f, 2.9f, 3,    3.25f};
inline constexpr ByPower kShip5ExpEffScale{1,    1.1f,  1.15f, 1.25f, 1.3f,  1.35f, 1.4f, 1.5f, 1.6f,
                                           1.7f, 1.75f, 1.8f,  1.9f,  1.95f, 2.05f, 2.1f, 2.3f};
inline constexpr ByPower kShip5SubBulletTimeCD{2,      1.9375f, 1.875f, 1.8125f, 1.75f,  1.6875f,
                                               1.625f, 1.5625f, 1.5f,   1.4375f, 1.375f, 1.3125f,
                                               1.25f,  1.1875f, 1.125f, 1,       0.5f};
inline constexpr ByPower kShip6BullMainScale{0.4f,  0.45f, 0.5f, 0.55f, 0.6f,  0.65f, 0.7f, 0.7f, 0.75f,
                                             0.75f, 0.8f,  0.8f, 0.85f, 0.85f, 0.85f, 0.9f, 1.2f};
inline constexpr ByPower kShip6BullSubScale{0.66f, 0.66f, 0.66f, 0.66f, 0.77f, 0.77f, 0.77f, 0.77f, 0.91f,
                                            0.91f, 0.91f, 0.91f, 0.91f, 0.91f, 0.91f, 0.91f, 1};
inline constexpr ByPower kShip6BullMainSpeed{17, 18, 19, 20, 21, 21, 21, 22, 22,
                                             22, 24, 25, 25, 26, 27, 27, 32};
inline constexpr ByPower kShip6BullSubSpeed{10, 11, 12, 13, 14, 14, 14, 15, 15,
                                            15, 17, 18, 18, 19, 20, 20, 25};

}  // namespace game::KtFormulas
