/*
 * Reads a drone's stats from curves over its level and handles prices made of several currencies.
 * The whole-number stats go through one rounding helper, and paying checks the full price before
 * it takes the first pack.
 */
#include "game/state/drones/drone_profile.h"

#include <cmath>

#include "game/core/util/numbers.h"
#include "game/data/currency/currency_data.h"

namespace game::drones {

DESCRIBE(SOPlayerDrone, index, droneName, bossLevelAcquired, bossName, droneAssetRef, hostileDroneAssetRef,
         previewObjectUI, icon, parts, colorTheme, normalSkill, specialSkill, energyCapacityOverLevel,
         lifeTimeOverLevel, combatPowerOverLevel, damageOverLevel);
DESCRIBE(CurrencyPack, currencyType, amount);
DESCRIBE(CurrencyPackGroup, packs);
DESCRIBE(DroneCatalog, drones, numDronesAvailableInRelease, currencyToUnlockDrone, currencyToUpgradeOverLevel,
         timeoutRequestServer);

namespace {
int WholeAtLevel(const engine::Curve& curve, int level) {
  return Rounded(curve(SOPlayerDrone::GetDroneUpgradeProgress(level)));
}
}  // namespace

engine::Curve SOPlayerDrone::LinearCurveOverLevel(float startValue, float endValue) {
  // The ends lie at levels 1 and 30. A curve from 100 to 400 gives about 244.8 at level 15, as 14
  // of the 29 steps are done.
  return {{1, startValue}, {MAX_UPGRADE_LEVEL, endValue}};
}
engine::Curve SOPlayerDrone::EaseCurveOverLevel(float startValue, float endValue) {
  return engine::Curve::Smooth({1, startValue}, {MAX_UPGRADE_LEVEL, endValue});
}

int SOPlayerDrone::GetEnergyCapcity(int level) const { return WholeAtLevel(energyCapacityOverLevel, level); }
int SOPlayerDrone::GetLifeTime(int level) const { return WholeAtLevel(lifeTimeOverLevel, level); }
int SOPlayerDrone::GetCombatPower(int level) const { return WholeAtLevel(combatPowerOverLevel, level); }

int CurrencyPackGroup::GetAmountInPack(RewardItem currency) const {
  const auto found = std::ranges::find(packs, currency, &CurrencyPack::currencyType);
  return found == packs.end() ? 0 : found->amount;
}

bool CurrencyPackGroup::IsPlayerOwnEnough() const {
  // Each pack is compared with the balance on its own, and a price without packs counts as
  // affordable.
  return std::ranges::all_of(packs, [](const CurrencyPack& pack) {
    return CurrencyDataSystem::GetCurrency(pack.currencyType) >= pack.amount;
  });
}

bool CurrencyPackGroup::Spend(ConsumeGemPos reason) const {
  // The packs are taken one by one and nothing is given back, so a shortage has to be found before
  // the first change.
  if (!IsPlayerOwnEnough()) return false;
  for (const CurrencyPack& pack : packs)
    CurrencyDataSystem::ChangeCurrency(pack.currencyType, -pack.amount, reason);
  return true;
}

}  // namespace game::drones
