/*
 * Works out a ship's bullet damage, its greatest HP and its starting power from fixed tables, its
 * equipment and the talents. Two bonuses live as long as the battle and are handed out by
 * reference, so whoever sets them changes every later damage result. The other numbers are worked
 * out anew at each call.
 */
#include "game/state/ships/kt_formulas.h"
#include "game/state/chapter/talents/talent_manager.h"

#include <algorithm>

#include "engine/object/scoped.h"
#include "game/state/ships/equipment/loadout.h"
#include "game/state/ships/ship_data_manager.h"

namespace game {
namespace {

constexpr float kBullBaseDmgMult[] = {5, 6.5f, 9.5f, 10, 13, 15, 21.5f, 26};
constexpr float kUpgradeValue = 0.1f;

// One row for each ship by index, one column for each power from 0 to 16.
constexpr float kBullPowerDmgMult[][17] = {
    {1, 1.133f, 1.267f, 1.4f, 1.533f, 1.667f, 1.8f, 1.933f, 2.067f, 2.2f, 2.33f, 2.467f, 2.6f, 2.733f, 2.867f,
     3, 3},
    {1, 1.133f, 1.267f, 1.4f, 1.533f, 1.6f, 1.8f, 1.9f, 2.1f, 2.25f, 2.15f, 2.3f, 2.45f, 2.7f, 2.45f, 2.75f,
     3},
    {1, 1.133f, 1.267f, 1.4f, 1.533f, 1.667f, 1.8f, 1.933f, 2.067f, 2.2f, 2.33f, 2.467f, 2.6f, 2.733f, 2.867f,
     3, 3},
    {1, 1.133f, 1.267f, 1.4f, 1.533f, 1.667f, 1.8f, 1.933f, 2.067f, 2.2f, 2.33f, 2.467f, 2.6f, 2.733f, 2.867f,
     3, 3.5f},
    {1, 1.133f, 1.267f, 1.4f, 1.533f, 1.667f, 1.8f, 1.933f, 2.067f, 2.2f, 2.25f, 2.3f, 2.45f, 2.55f, 2.7f,
     2.8f, 2.25f},
    {1, 1.133f, 1.267f, 1.4f, 1.533f, 1.667f, 1.8f, 1.933f, 2.067f, 2.2f, 2.33f, 2.467f, 2.6f, 2.733f, 2.867f,
     3, 3},
    {1, 1.133f, 1.267f, 1.5f, 1.575f, 1.667f, 1.9f, 2.1f, 2.3f, 2.5f, 2.7f, 2.9f, 3.1f, 3.3f, 3.5f, 3.85f, 4},
    {1, 1.133f, 1.267f, 1.4f, 1.533f, 1.667f, 1.8f, 1.933f, 2.067f, 2.2f, 2.33f, 2.467f, 2.6f, 2.7f, 2.867f,
     3.2f, 3},
};

// Zero means no bonus, as the damage formula adds each of them to 1.
struct Bonuses {
  float wing = 0, booster = 0;
};
Bonuses& OfBattle() {
  static engine::Scoped<Bonuses> bonuses(engine::Scope::Battle);
  return *bonuses;
}

}  // namespace

float& KtFormulas::DmgMultiplyByWing() { return OfBattle().wing; }
float& KtFormulas::DmgIncreaseByBooster() { return OfBattle().booster; }

float KtFormulas::GetDamageShipByLevelPower(ShipIndex index, int power, int upgradeLevel) {
  // Ship and power are clamped because they index the tables; the upgrade level is taken as it
  // comes.
  const int ship = index.Clamped().value;
  // Levels add to the factor by power, so a level is worth a tenth of the ship's base damage.
  const float byPower =
      kBullPowerDmgMult[ship][std::clamp(power, 0, 16)] + kUpgradeValue * static_cast<float>(upgradeLevel);
  const float equipment = ships::ItemEquippedDataManager::GetTotalDamageIncreaseRuntime();
  const float talent = chapter::TalentBonus(chapter::TalentType::PowerUp);
  // Ship 0 at power 3 and level 5 has 5 * (1.4 + 0.5) = 9.5. Equipment and talent of 25 together
  // add 2.5, which makes 12. A wing's 50 percent raises that to 18, and a booster's 0.5 to 27.
  return (1 + DmgIncreaseByBooster()) *
         ((kBullBaseDmgMult[ship] * byPower + (equipment + talent) / 10) * (1 + DmgMultiplyByWing() / 100));
}

float KtFormulas::GetShipHPMax(ShipNumber ship) {
  // GetShipHp already holds the bonus for owned ships, so it must not be added again.
  return ships::ItemEquippedDataManager::GetAllItemBaseStaticValueOnAShip(ship).hp +
         static_cast<float>(ShipDataManager::GetShipHp(ship.Index())) +
         chapter::TalentBonus(chapter::TalentType::FullEnergy);
}

int KtFormulas::GetStartPower(ShipNumber ship) {
  using namespace ships::ItemEquippedDataManager;
  const bool wholeSet = GetItemEquippedDataByShip(ship).skillActiveBySet.HaveSkill(
      ships::SkillSetEquipmentName::WinterWyvernSkill2);
  return (wholeSet ? 2 : 0) + static_cast<int>(GetSkillValue(ships::ItemSkill::IncreaseStartPower, 0, ship));
}

int KtFormulas::GetItemPoint(const ships::ItemData& item) {
  // Name 3 with rarity 2 gives 32. Different items keep different points as long as rarity stays
  // below 10.
  return static_cast<int>(item.rarity) + 10 * static_cast<int>(item.name);
}

}  // namespace game
