/*
 * Turns the levels stored for the account into each ship's damage, HP, armor and power. The stored
 * level decides both ownership and growth; designers' numbers come from the config, and owned
 * ships add a bonus to all. The final numbers add equipment on top of that. Nothing is cached
 * here, so a changed level shows at the next call. SetShipLv only raises a level, while
 * SetShipAllData writes what it is given.
 */
#include "game/state/ships/ship_data_manager.h"

#include "engine/asset/config.h"
#include "engine/object/scoped.h"
#include "game/app/game_manager.h"
#include "game/data/account/data_manager.h"
#include "game/net/session/orders.h"
#include "game/state/ships/equipment/loadout.h"

namespace game {

DESCRIBE(SOShipStat, ShipName, ShipDescription, shipLevel, shipStar, attBase, attAdd, hpBase, hpAdd,
         armorBase, armorAdd, BaseAddAdd, AddAt10203040, bulletLevelBase, BulletLevelAdd);
DESCRIBE(ShipDataSO, damageBase, damageUpgrade, damageUpgradeAdd, hpBase, hpUpgrade, hpUpgradeAdd, armorBase,
         armorUpgrade, armorUpgradeAdd);

namespace {

using Stat = int SOShipStat::*;

// For owning each ship: damage, HP, armor.
constexpr int kStarveilBuff[ShipDataManager::TotalShip][3] = {{0, 0, 0},    {10, 10, 10}, {20, 15, 20},
                                                              {30, 20, 30}, {40, 25, 40}, {50, 30, 50},
                                                              {60, 35, 60}, {70, 40, 70}};

// `kind` is the column: 0 damage, 1 HP, 2 armor. Owning just the first three ships gives 30, 25
// and 30.
int TotalBuff(int kind) {
  int total = 0;
  for (const ShipIndex ship : kAllShips) {
    if (ShipDataManager::GetShipUnlock(ship)) total += kStarveilBuff[ship.value][kind];
  }
  return total;
}

// Levels from 10, 20, 30 and 40 on add more and more. The last band has eleven levels.
int ByLevel(ShipIndex ship, Stat base, Stat add, bool isBase) {
  // With base 100, add 10 and extras 1 to 4, level 25 gives 100 + 9 * 10 = 190, then ten levels of
  // 11 make 300 and six of 12 make 372. The later bands clamp to 0 levels.
  const SOShipStat& stat = ShipDataManager::GetSO(ship);
  const int step = stat.*add;
  if (isBase) return stat.*base + step;
  const int level = ShipDataManager::GetShipLv(ship);
  int value = stat.*base + step * std::min(level, 9);
  for (int band = 0; band < 4; ++band) {
    const int first = 10 * (band + 1), longest = band == 3 ? 11 : 10;
    value += (step + stat.AddAt10203040[band]) * std::clamp(level - first + 1, 0, longest);
  }
  return value;
}

// Equipment stats are floats; the fraction is dropped before they are added to a ship's whole
// numbers.
int OfEquipment(ShipIndex ship, float ships::BaseInfoCaching::*stat) {
  return static_cast<int>(ships::ItemEquippedDataManager::GetAllItemBaseStaticValueOnAShip(ship.Number()).*
                          stat);
}

}  // namespace

const SOShipStat& ShipDataManager::GetSO(ShipIndex ship) {
  // The files count from 1 and the index from 0, so index 0 reads Ship1.
  return engine::Config<SOShipStat>("ShipStat/Ship" + std::to_string(ship.Clamped().Number().value));
}

int ShipDataManager::GetShipLv(ShipIndex ship) {
  // Without a stored level the first ship has 1 and the others -1. The test is `<= 0` because a
  // negative index is clamped to the first ship.
  const int level = DataManager::GetDataInt(GetShipLevelString(ship.Clamped()), ship.value <= 0 ? 1 : -1);
  return std::min(level, kHighestLevel);  // levels gained on two devices add up
}

int ShipDataManager::GetShipUnlock(ShipIndex ship) {
  // A stored level of 0 does not count as owning, except for the first ship.
  return ship.Clamped().value == 0 || GetShipLv(ship) > 0;
}

int ShipDataManager::GetTotalShipUnlock() {
  int owned = 0;
  for (const ShipIndex ship : kAllShips) owned += GetShipUnlock(ship);
  return owned;
}

std::vector<int> ShipDataManager::GetAllShipLv() {
  std::vector<int> levels;
  // Ships that are not owned show -1, also when a 0 is stored for them.
  for (const ShipIndex ship : kAllShips) levels.push_back(GetShipUnlock(ship) ? GetShipLv(ship) : -1);
  return levels;
}

void ShipDataManager::SetShipLv(ShipIndex ship, int value, bool sync) {
  const std::string key = GetShipLevelString(ship);
  // Equal or lower values are dropped without a write, so unlocking a ship twice can't throw its
  // upgrades away.
  if (value < 0 || DataManager::GetDataInt(key) >= value) return;
  if (sync) {
    DataManager::SendSetDataSync(key, value);
  } else {
    DataManager::SendSetDataAsync(key, value);
  }
}

engine::Event<ShipIndex>& ShipDataManager::OnUnlockShip() {
  static engine::Scoped<engine::Event<ShipIndex>> event(engine::Scope::App);
  return *event;
}

void ShipDataManager::UnlockShip(ShipIndex ship) {
  // Handlers run before the write, so GetShipUnlock still gives them 0 for a new ship. The event
  // is also raised for a ship that is already owned.
  if (ship.Exists()) OnUnlockShip().Raise(ship);
  SetShipLv(ship, 1);
}

ShipIndex ShipDataManager::GetFavShipIndex() { return GameManager::ChosenShip().Index(); }
void ShipDataManager::SetFavShip(ShipIndex ship) {
  // The key holds the number, which counts from 1, not the index.
  DataManager::SendSetDataAsync(Const::ShipSelected, ship.Number().value);
}

int ShipDataManager::GetShipDmg(ShipIndex ship, bool isBase) {
  // The bonus for owned ships goes to every ship, but not into base numbers; HP and armor follow
  // the same rule.
  return ByLevel(ship, &SOShipStat::attBase, &SOShipStat::attAdd, isBase) + (isBase ? 0 : GetTotalBuffAtk());
}
int ShipDataManager::GetShipHp(ShipIndex ship, bool isBase) {
  return ByLevel(ship, &SOShipStat::hpBase, &SOShipStat::hpAdd, isBase) + (isBase ? 0 : GetTotalBuffHp());
}
int ShipDataManager::GetShipArmor(ShipIndex ship, bool isBase) {
  return ByLevel(ship, &SOShipStat::armorBase, &SOShipStat::armorAdd, isBase) +
         (isBase ? 0 : GetTotalBuffArmor());
}

int ShipDataManager::GetShipPower(ShipIndex ship, bool isBase) {
  const int level = GetShipLv(ship);
  // A ship that is not owned counts as level 0 and gets 7. Passing on its -1 would give 15, the
  // highest power.
  return isBase ? 7 : GetShipPowerByLevel(level == -1 ? 0 : level);
}

int ShipDataManager::GetShipPowerByLevel(int level) {
  constexpr int kFrom[] = {5, 10, 15, 20, 25, 35, 45, 50};
  if (level < 0) return 15;
  // Counts the thresholds that the level has reached, itself included: level 4 gives 7, level 5
  // gives 8, level 22 gives 11, and 50 gives 15.
  return 7 +
         static_cast<int>(std::upper_bound(std::begin(kFrom), std::end(kFrom), level) - std::begin(kFrom));
}

std::array<int, 5> ShipDataManager::GetShipStatsLv0(ShipIndex ship) {
  const SOShipStat& stat = GetSO(ship);
  // These are the bare bases, while the `isBase` numbers already hold the step of one level.
  return {1, stat.attBase, stat.hpBase, stat.armorBase, stat.bulletLevelBase};
}

std::array<int, 6> ShipDataManager::GetShipData(ShipIndex ship) {
  const int level = GetShipLv(ship);
  return {level == -1 ? 1 : level, GetShipDmg(ship),   GetShipHp(ship),
          GetShipArmor(ship),      GetShipPower(ship), 0};
}

int ShipDataManager::GetFinalShipDmg(ShipIndex ship) {
  return GetShipDmg(ship) + OfEquipment(ship, &ships::BaseInfoCaching::dmg);
}
int ShipDataManager::GetFinalShipHp(ShipIndex ship) {
  return GetShipHp(ship) + OfEquipment(ship, &ships::BaseInfoCaching::hp);
}
int ShipDataManager::GetFinalShipArmor(ShipIndex ship) {
  return GetShipArmor(ship) + OfEquipment(ship, &ships::BaseInfoCaching::armor);
}

std::array<int, 6> ShipDataManager::GetFinalShipData(ShipIndex ship) {
  // Equipment changes only damage, HP and armor; level and power are those of GetShipData.
  return {GetShipData(ship)[0],    GetFinalShipDmg(ship), GetFinalShipHp(ship),
          GetFinalShipArmor(ship), GetShipPower(ship),    0};
}

// What this ship gives once it is owned, whether or not it is; the totals count only owned ships.
int ShipDataManager::GetAtkBuffByIndex(ShipIndex ship) { return kStarveilBuff[ship.Clamped().value][0]; }
int ShipDataManager::GetHpBuffByIndex(ShipIndex ship) { return kStarveilBuff[ship.Clamped().value][1]; }
int ShipDataManager::GetArmorBuffByIndex(ShipIndex ship) { return kStarveilBuff[ship.Clamped().value][2]; }
int ShipDataManager::GetTotalBuffAtk() { return TotalBuff(0); }
int ShipDataManager::GetTotalBuffHp() { return TotalBuff(1); }
int ShipDataManager::GetTotalBuffArmor() { return TotalBuff(2); }

void ShipDataManager::IncreaseShipStatsByTool(ShipIndex ship) {
  const int level = GetShipLv(ship) + 1;
  // At the highest level nothing is written at all.
  if (level > kHighestLevel) return;
  const SOShipStat& stat = GetSO(ship);
  const auto reached = std::find_if(stat.BulletLevelAdd.begin(), stat.BulletLevelAdd.end(),
                                    [&](int from) { return from >= level; });
  const int power = 7 + static_cast<int>(reached - stat.BulletLevelAdd.begin());
  SetShipAllData(ship, {level, GetShipDmg(ship) + stat.attAdd, GetShipHp(ship) + stat.hpAdd,
                        GetShipArmor(ship) + stat.armorAdd, power, 0});
}

void ShipDataManager::SetShipAllData(ShipIndex ship, const std::array<int, 6>& datas) {
  // The order must match that of GetShipData, since values are paired with keys by position. All
  // six go out in one write, without SetShipLv's check against a lower level.
  constexpr std::array kKeys{GetShipLevelString, GetShipDmgString,   GetShipHpString,
                             GetShipArmorString, GetShipPowerString, GetShipCpString};
  Numbers values;
  for (size_t i = 0; i < kKeys.size(); ++i) values[kKeys[i](ship)] = datas[i];
  DataManager::SendSetDataSync(values);
}

std::array<int, 3> ShipDataSO::GetDataByLevel(int level) const {
  const auto grown = [level](int value, int upgrade, const std::vector<int>& extras) {
    // Each pass is the step from level `from` to the next, so level 1 or less gives the bare base.
    // With base 100, upgrade 10 and extras 1 and 2, level 12 takes eleven steps; those from 10 and
    // 11 add 1 more each, which makes 212.
    for (int from = 1; from < level; ++from) {
      // Levels beyond the last extra go on using it, and an empty list gives none.
      const int band = std::min(from / 10, static_cast<int>(extras.size()));
      value += upgrade + (band > 0 ? extras[band - 1] : 0);
    }
    return value;
  };
  return {grown(damageBase, damageUpgrade, damageUpgradeAdd), grown(hpBase, hpUpgrade, hpUpgradeAdd),
          grown(armorBase, armorUpgrade, armorUpgradeAdd)};
}

}  // namespace game
