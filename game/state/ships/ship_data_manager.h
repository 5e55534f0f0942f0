// The eight ships of the open account: which it owns, their levels, and what they are worth.
//
//   ShipDataManager::GetShipHp(ShipIndex(2))    of the third ship at its level, with all ships' bonus
//   ShipDataManager::UnlockShip(ShipIndex(3))
//
// Reads clamp the index. Numbers by level come from assets/config/ShipStat/Ship1.json to Ship8.json.
#pragma once

#include <array>
#include <numeric>
#include <string>
#include <vector>

#include "engine/event/event.h"
#include "engine/text/texts.h"
#include "game/data/keys.h"

namespace game {

// One ship's numbers, as designers set them.
struct SOShipStat {
  std::string ShipName;
  engine::Wording ShipDescription;
  int shipLevel = 0, shipStar = 1;
  int attBase = 0, attAdd = 0;  // at level 0, and for each level
  int hpBase = 0, hpAdd = 0;
  int armorBase = 0, armorAdd = 0;
  std::array<int, 4> AddAt10203040{1, 2, 3, 4};  // more for each level from 10, 20, 30 and 40 on
  int bulletLevelBase = 7;
  std::vector<int> BulletLevelAdd{5, 10, 16, 22, 29, 36, 43, 50};

  // For an editor: it rewrites the four extras as BaseAddAdd + 1 to + 4.
  int BaseAddAdd = 0;
  void OnValidate() { std::iota(AddAt10203040.begin(), AddAt10203040.end(), BaseAddAdd + 1); }
};

// Another form of a ship's numbers: they begin at level 1, and each stat has extras of its own.
struct ShipDataSO {
  int damageBase = 0, damageUpgrade = 0, hpBase = 0, hpUpgrade = 0, armorBase = 0, armorUpgrade = 0;
  // More for each level from 10, 20, ... on.
  std::vector<int> damageUpgradeAdd, hpUpgradeAdd, armorUpgradeAdd;

  std::array<int, 3> GetDataByLevel(int level) const;  // damage, HP, armor
};

namespace ShipDataManager {

constexpr int TotalShip = kShipCount, kHighestLevel = 50;
inline int GetTotalShipCurrentlyHaveForDeveloper() { return TotalShip; }

const SOShipStat& GetSO(ShipIndex ship);
inline const std::string& GetShipNameTxt(ShipIndex ship) { return GetSO(ship).ShipName; }

// --- What the account has ---
int GetShipLv(ShipIndex ship);      // -1 without the ship; the first one is always there
int GetShipUnlock(ShipIndex ship);  // 1 or 0
int GetTotalShipUnlock();
std::vector<int> GetAllShipLv();
void SetShipLv(ShipIndex ship, int value, bool sync = false);  // never lower than it is
void UnlockShip(ShipIndex ship);
inline void SetShipUnlock(ShipIndex ship) { UnlockShip(ship); }
inline void UnlockShipButNotSelect(ShipIndex ship) { UnlockShip(ship); }
// Before the level is written; packs that sell the ship retire on it.
engine::Event<ShipIndex>& OnUnlockShip();
// The player's choice, which flies in every battle that brings no ship of its own (GameManager::LendShip).
ShipIndex GetFavShipIndex();
void SetFavShip(ShipIndex ship);

// --- What a ship is worth. `isBase`: at level 1, without bonuses ---
int GetShipDmg(ShipIndex ship, bool isBase = false);
int GetShipHp(ShipIndex ship, bool isBase = false);
int GetShipArmor(ShipIndex ship, bool isBase = false);
int GetShipPower(ShipIndex ship, bool isBase = false);  // the highest power of its guns
int GetShipPowerByLevel(int level);
std::array<int, 5> GetShipStatsLv0(ShipIndex ship);
std::array<int, 6> GetShipData(ShipIndex ship);  // level, damage, HP, armor, power, 0
// Only equipment gives combat points.
inline int GetShipCpOnlyByLevel(ShipIndex, int /*level*/ = 1) { return 0; }

// These include the equipment that the ship wears.
int GetFinalShipDmg(ShipIndex ship);
int GetFinalShipHp(ShipIndex ship);
int GetFinalShipArmor(ShipIndex ship);
std::array<int, 6> GetFinalShipData(ShipIndex ship);

// Every owned ship makes all of them stronger.
int GetAtkBuffByIndex(ShipIndex ship);
int GetHpBuffByIndex(ShipIndex ship);
int GetArmorBuffByIndex(ShipIndex ship);
int GetTotalBuffAtk();
int GetTotalBuffHp();
int GetTotalBuffArmor();
inline int GetTotalBuffUnlockShip() { return GetTotalBuffAtk() + GetTotalBuffHp() + GetTotalBuffArmor(); }

// --- The account's keys. The game reads only the level back ---
inline std::string GetShipLevelString(ShipIndex ship) { return Const::ShipLevel(ship); }
inline std::string GetShipDmgString(ShipIndex ship) { return "SD" + std::to_string(ship.value); }
inline std::string GetShipHpString(ShipIndex ship) { return "SH" + std::to_string(ship.value); }
inline std::string GetShipArmorString(ShipIndex ship) { return "SA" + std::to_string(ship.value); }
inline std::string GetShipPowerString(ShipIndex ship) { return "SP" + std::to_string(ship.value); }
inline std::string GetShipCpString(ShipIndex ship) { return "CP" + std::to_string(ship.value); }
inline std::string GetShipUnlockString(ShipIndex ship) { return "SU" + std::to_string(ship.value); }

void SetShipAllData(ShipIndex ship, const std::array<int, 6>& datas);  // as GetShipData lists them
void IncreaseShipStatsByTool(ShipIndex ship);  // for developers: a level up, with all numbers written

}  // namespace ShipDataManager
}  // namespace game
