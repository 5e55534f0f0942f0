// What unlocking a ship and raising its level cost, and the two transactions. Prices come from
// assets/config/ShipUpgrade/Ship1.json to Ship8.json.
//
//   if (!ShipUpgrades::FirstLacking(ShipUpgrades::GetNeededUpgradeResource(ship)))
//   ShipUpgrades::Upgrade(ship);
#pragma once

#include "game/data/currency/consume_gem_pos.h"
#include "game/state/rewards/reward_bonus.h"
#include "game/state/ships/ship_data_manager.h"

namespace game::ships {

struct SOShipUpgrade {
  int idShip = 0;
  int levelUnlock = 0;          // the campaign level that must be passed
  rewards::Rewards costUnlock;  // gold or gems, then the stones
  std::string CostIAP;          // the store's product; empty if money does not buy it
  // For designers; the game does not read these two.
  std::vector<int> levelRequireUpgrade, shipLevelsUpgradeRequireCampain{1, 6, 11, 17, 23, 30, 37, 45};
  // By the current level, in thousands of gold or in tens of gems. Its length is the highest level.
  std::vector<int> costUpgrade;
  std::array<bool, ShipDataManager::kHighestLevel> costUpgradeUseCrystal{};
  std::vector<int> stoneRequired = DefaultStones();  // by the level to reach; none beyond its end

  // For an editor: with `refresh` it reads a pasted row of numbers into costUpgrade.
  std::string input;
  bool refresh = false;
  void OnValidate();

  static std::vector<int> DefaultStones();
};

inline RewardItem StoneOf(ShipIndex ship) {
  return static_cast<RewardItem>(static_cast<int>(RewardItem::Stone1) + ship.value);
}
inline RewardItem TicketOf(ShipIndex ship) {
  return static_cast<RewardItem>(static_cast<int>(RewardItem::Ticket1) + ship.value);
}
inline bool IsShipStone(RewardItem item) { return item >= RewardItem::Stone1 && item <= RewardItem::Stone10; }

namespace ShipUpgrades {

const SOShipUpgrade& GetSO(ShipIndex ship);

bool IsMaxLevel(ShipIndex ship);
bool CheckShipLevelReach8Milestone(ShipIndex ship);  // its next level adds bullet power
// Stones, then gold or gems. None at the last level.
rewards::Rewards GetNeededUpgradeResource(ShipIndex ship);
const rewards::Rewards& GetCostUnlock(ShipIndex ship);
rewards::Rewards PriceOfNextStep(ShipIndex ship);  // of the upgrade, or of the unlock if not owned
int StonesForNextStep(ShipIndex ship);
bool IsStagePassed(ShipIndex ship);
bool QualifyToUnlock(ShipIndex ship);

// Both throw std::invalid_argument for anything but stones, gems and gold.
std::optional<RewardItem> FirstLacking(const rewards::Rewards& price);
void MinusResources(RewardItem type, int amount, ConsumeGemPos reason = ConsumeGemPos::UPGRADE_SHIP);

// One level up. Online the level counts and is paid when the server has confirmed it, whether or not a screen
// still waits; until then a further upgrade of this ship is refused. `done` runs after the payment.
void Upgrade(ShipIndex ship, engine::Callback<> done = {});

// Both refuse a ship that is owned.
bool UnlockShipFree(ShipIndex ship);
bool UnlockShip(ShipIndex ship);  // for its price, with three of its tickets

}  // namespace ShipUpgrades
}  // namespace game::ships
