// Wings: each ship carries one at most, which acts when super mode starts or ends. Which ones the player owns
// and carries, their levels and their uses are values of the account, so they last and reach the server like
// any other.
//
//   WingManager::EquipWing(WingType::WingHeal, ship);
//   const WingSO& wing = *WingManager::GetWingSO(WingManager::GetWingUsingOnShip(ship));
#pragma once

#include "engine/draw/picture.h"
#include "engine/skeleton/skeleton_data.h"
#include "game/data/currency/reward_item.h"
#include "game/data/ship_id.h"

namespace game::ships {

// WingBase does nothing, and on a ship stands for no wing. The values are saved.
enum class WingType { WingBase, WingFreezeEnemy, WingBuffShield, WingHeal, WingEvil };
ENUM_NAMES(WingType, WingBase, WingFreezeEnemy, WingBuffShield, WingHeal, WingEvil);

// One wing, as designers set it: assets/config/WingSO/.
struct WingSO {
  static constexpr int kLevels = 4;

  WingType wingType = WingType::WingBase;
  std::string wingName;
  ItemTier itemTier = ItemTier::TierA;
  std::array<int, kLevels> cp{};
  std::array<int, kLevels> specialValue{};  // seconds of freeze or shield; percent of HP or damage
  std::array<int, kLevels> superTimeBasedOnLevel{7, 8, 9, 10};
  // What it takes to evolve from level 1, 2 and 3.
  std::array<int, kLevels - 1> costGemEvolve{}, costRecipeEvolve{}, timeUseToNextLevel{100, 300, 600};
  engine::PictureRef wingSpriteIcon;
  engine::SkeletonRef wingSkeleton;

  // What it does, with the values of the levels that it has reached in green.
  std::string GetDescriptionString(int wingLevel) const;
};

namespace WingManager {

using Wings = std::vector<WingType>;

const WingSO* GetWingSO(WingType type);  // nullptr for an unknown type
std::string WingLevelKey(WingType wing);
int GetWingLevel(WingType wing);    // 1 to 4
int GetTimeUseWing(WingType wing);  // super modes so far
void IncreaseWingLevel(WingType wing);
void IncreaseTimeUseWing(WingType wing);

Wings GetListWingOwned();     // in the order in which they were collected
Wings GetListWingUsing();     // by ship index
Wings GetListWingNotUsing();  // owned, and on no ship
WingType GetWingUsingOnShip(ShipIndex ship);
int GetWingCpByShipIndex(ShipIndex ship);

void CollectWing(WingType wing);
inline void CollectWing(std::string_view name) {
  CollectWing(engine::FromName<WingType>(name).value_or(WingType::WingBase));
}
// Whether the wing is owned and free is for the caller to check. Without `saveNow` the server is not told
// before SaveListWingUsing. These throw std::out_of_range for a ship that does not exist.
void EquipWing(WingType wing, ShipIndex ship, bool saveNow = true);
inline void UnEquipWing(ShipIndex ship, bool saveNow = true) { EquipWing(WingType::WingBase, ship, saveNow); }
void SwapWing(ShipIndex from, ShipIndex to);
void SaveListWingUsing();

}  // namespace WingManager
}  // namespace game::ships
