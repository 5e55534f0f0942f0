#include "game/state/ships/ship_data_manager.h"

#include "engine/asset/config.h"
#include "engine/value/format.h"
#include "game/app/game_manager.h"
#include "game/data/account/data_manager.h"

namespace game {

DESCRIBE(SOShipStat, ShipName, ShipDescription, shipStar, attBase, attAdd, hpBase, hpAdd, armorBase, armorAdd,
         AddAt10203040, bulletLevelBase, BulletLevelAdd);

namespace {

using Stat = int SOShipStat::*;

// For owning each ship: damage, HP, armour.
constexpr int kBuffs[ShipDataManager::TotalShip][3] = {{0, 0, 0},    {10, 10, 10}, {20, 15, 20},
                                                       {30, 20, 30}, {40, 25, 40}, {50, 30, 50},
                                                       {60, 35, 60}, {70, 40, 70}};

int Clamped(int shipIndex) { return std::clamp(shipIndex, 0, ShipDataManager::TotalShip - 1); }

int TotalBuff(int kind) {
  int total = 0;
  for (int ship = 0; ship < ShipDataManager::TotalShip; ++ship) {
    if (ShipDataManager::GetShipUnlock(ship)) total += kBuffs[ship][kind];
  }
  return total;
}

// Levels from 10, 20, 30 and 40 on add more and more. The last band has eleven levels.
int ByLevel(int shipIndex, Stat base, Stat add, bool isBase) {
  const SOShipStat& ship = ShipDataManager::GetSO(shipIndex);
  const int step = ship.*add;
  if (isBase) return ship.*base + step;
  const int level = ShipDataManager::GetShipLv(shipIndex);
  int value = ship.*base + step * std::min(level, 9);
  for (int band = 0; band < 4; ++band) {
    const int first = 10 * (band + 1), longest = band == 3 ? 11 : 10;
    value += (step + ship.AddAt10203040[band]) * std::clamp(level - first + 1, 0, longest);
  }
  return value;
}

}  // namespace

const SOShipStat& ShipDataManager::GetSO(int shipIndex) {
  return engine::Config<SOShipStat>("ships/" + std::to_string(Clamped(shipIndex) + 1));
}

std::string ShipDataManager::GetShipLevelString(int shipIndex) { return "SL" + std::to_string(shipIndex); }

int ShipDataManager::GetShipLv(int shipIndex) {
  const int ship = Clamped(shipIndex);
  return DataManager::GetDataInt(GetShipLevelString(ship), ship == 0 ? 1 : -1);
}

int ShipDataManager::GetShipUnlock(int shipIndex) {
  return Clamped(shipIndex) == 0 || GetShipLv(shipIndex) > 0;
}

int ShipDataManager::GetTotalShipUnlock() {
  int owned = 0;
  for (int ship = 0; ship < TotalShip; ++ship) owned += GetShipUnlock(ship);
  return owned;
}

std::vector<int> ShipDataManager::GetAllShipLv() {
  std::vector<int> levels;
  for (int ship = 0; ship < TotalShip; ++ship) levels.push_back(GetShipUnlock(ship) ? GetShipLv(ship) : -1);
  return levels;
}

void ShipDataManager::SetShipLv(int shipIndex, int value, bool sync) {
  const std::string key = GetShipLevelString(shipIndex);
  if (value < 0 || DataManager::GetDataInt(key) >= value) return;
  if (sync) {
    DataManager::SendSetDataSync(key, value);
  } else {
    DataManager::SendSetDataAsync(key, value);
  }
}

void ShipDataManager::UnlockShip(int shipIndex) { SetShipLv(shipIndex, 1); }

int ShipDataManager::GetFavShipIndex() { return GameManager::Instance()->ShipUsingIndex(); }
void ShipDataManager::SetFavShip(int shipIndex) { GameManager::Instance()->shipUsing = shipIndex + 1; }

int ShipDataManager::GetShipDmg(int shipIndex, bool isBase) {
  return ByLevel(shipIndex, &SOShipStat::attBase, &SOShipStat::attAdd, isBase) +
         (isBase ? 0 : GetTotalBuffAtk());
}
int ShipDataManager::GetShipHp(int shipIndex, bool isBase) {
  return ByLevel(shipIndex, &SOShipStat::hpBase, &SOShipStat::hpAdd, isBase) +
         (isBase ? 0 : GetTotalBuffHp());
}
int ShipDataManager::GetShipArmor(int shipIndex, bool isBase) {
  return ByLevel(shipIndex, &SOShipStat::armorBase, &SOShipStat::armorAdd, isBase) +
         (isBase ? 0 : GetTotalBuffArmor());
}

int ShipDataManager::GetShipPower(int shipIndex, bool isBase) {
  return isBase ? 7 : GetShipPowerByLevel(std::max(0, GetShipLv(shipIndex)));
}

int ShipDataManager::GetShipPowerByLevel(int level) {
  constexpr int kFrom[] = {5, 10, 15, 20, 25, 35, 45, 50};
  if (level < 0) return 15;
  return 7 +
         static_cast<int>(std::upper_bound(std::begin(kFrom), std::end(kFrom), level) - std::begin(kFrom));
}

std::array<int, 5> ShipDataManager::GetShipStatsLv0(int shipIndex) {
  const SOShipStat& ship = GetSO(shipIndex);
  return {1, ship.attBase, ship.hpBase, ship.armorBase, ship.bulletLevelBase};
}

std::array<int, 6> ShipDataManager::GetShipData(int shipIndex) {
  const int level = GetShipLv(shipIndex);
  return {level == -1 ? 1 : level, GetShipDmg(shipIndex),   GetShipHp(shipIndex),
          GetShipArmor(shipIndex), GetShipPower(shipIndex), 0};
}

int ShipDataManager::GetAtkBuffByIndex(int shipIndex) { return kBuffs[Clamped(shipIndex)][0]; }
int ShipDataManager::GetHpBuffByIndex(int shipIndex) { return kBuffs[Clamped(shipIndex)][1]; }
int ShipDataManager::GetArmorBuffByIndex(int shipIndex) { return kBuffs[Clamped(shipIndex)][2]; }
int ShipDataManager::GetTotalBuffAtk() { return TotalBuff(0); }
int ShipDataManager::GetTotalBuffHp() { return TotalBuff(1); }
int ShipDataManager::GetTotalBuffArmor() { return TotalBuff(2); }

void ShipDataManager::IncreaseShipStatsByTool(int shipIndex) {
  const int level = GetShipLv(shipIndex) + 1;
  if (level > kHighestLevel) return;
  const SOShipStat& ship = GetSO(shipIndex);
  const auto reached = std::find_if(ship.BulletLevelAdd.begin(), ship.BulletLevelAdd.end(),
                                    [&](int from) { return from >= level; });
  const int power = 7 + static_cast<int>(reached - ship.BulletLevelAdd.begin());
  Numbers values;
  const auto set = [&](const char* key, int value) { values[key + std::to_string(shipIndex)] = value; };
  set("SL", level);
  set("SD", GetShipDmg(shipIndex) + ship.attAdd);
  set("SH", GetShipHp(shipIndex) + ship.hpAdd);
  set("SA", GetShipArmor(shipIndex) + ship.armorAdd);
  set("SP", power);
  set("CP", 0);
  DataManager::SendSetDataSync(values);
}

}  // namespace game
