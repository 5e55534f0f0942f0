// The eight ships of the open account: which it owns, their levels, and what they are worth.
//
//   ShipDataManager::GetShipHp(2)            of the third ship at its level, with the bonus of all owned ones
//   ShipDataManager::UnlockShip(3)
//
// A ship's index goes from 0 to 7, its number from 1 to 8; everything here takes the index. What reads clamps
// it. Numbers by level come from assets/config/ships/1.json to 8.json.
#pragma once

#include <array>
#include <string>
#include <vector>

namespace game {

// One ship's numbers, as designers set them.
struct SOShipStat {
  std::string ShipName, ShipDescription;
  int shipStar = 1;
  int attBase = 0, attAdd = 0;  // at level 0, and for each level
  int hpBase = 0, hpAdd = 0;
  int armorBase = 0, armorAdd = 0;
  std::array<int, 4> AddAt10203040{1, 2, 3, 4};  // more for each level from 10, 20, 30 and 40 on
  int bulletLevelBase = 7;
  std::vector<int> BulletLevelAdd{5, 10, 16, 22, 29, 36, 43, 50};
};

namespace ShipDataManager {

constexpr int TotalShip = 8, kHighestLevel = 50;
inline int GetTotalShipCurrentlyHaveForDeveloper() { return TotalShip; }

const SOShipStat& GetSO(int shipIndex);
inline const std::string& GetShipNameTxt(int shipIndex) { return GetSO(shipIndex).ShipName; }

// --- What the account has ---
int GetShipLv(int shipIndex);      // -1 without the ship; the first one is always there
int GetShipUnlock(int shipIndex);  // 1 or 0
int GetTotalShipUnlock();
std::vector<int> GetAllShipLv();
void SetShipLv(int shipIndex, int value, bool sync = false);  // never lower than it is
void UnlockShip(int shipIndex);
inline void SetShipUnlock(int shipIndex) { UnlockShip(shipIndex); }
int GetFavShipIndex();  // chosen for the next battle
void SetFavShip(int shipIndex);

// --- What a ship is worth. `isBase`: at level 1, without bonuses ---
int GetShipDmg(int shipIndex, bool isBase = false);
int GetShipHp(int shipIndex, bool isBase = false);
int GetShipArmor(int shipIndex, bool isBase = false);
int GetShipPower(int shipIndex, bool isBase = false);  // the highest power of its guns
int GetShipPowerByLevel(int level);
std::array<int, 5> GetShipStatsLv0(int shipIndex);
std::array<int, 6> GetShipData(int shipIndex);  // level, damage, HP, armour, power, 0

// Every owned ship makes all of them stronger.
int GetAtkBuffByIndex(int shipIndex);
int GetHpBuffByIndex(int shipIndex);
int GetArmorBuffByIndex(int shipIndex);
int GetTotalBuffAtk();
int GetTotalBuffHp();
int GetTotalBuffArmor();
inline int GetTotalBuffUnlockShip() { return GetTotalBuffAtk() + GetTotalBuffHp() + GetTotalBuffArmor(); }

std::string GetShipLevelString(int shipIndex);  // the account's key for its level
void IncreaseShipStatsByTool(int shipIndex);    // for developers: a level up, with all numbers written

}  // namespace ShipDataManager
}  // namespace game
