// Records that describe gear for the run. Nothing reads them: the run's numbers come from the chapter's gear
// manager.
#include "game/battle/survivor/skills/skill_assets.h"

namespace game {

enum class EquipmentSkillType {
  NONE,
  INCREASE_HP,
  INCREASE_ATK,
  INCREASE_HP_PERCENTAGE,
  INCREASE_ATK_PERCENTAGE
};
ENUM_NAMES(EquipmentSkillType, NONE, INCREASE_HP, INCREASE_ATK, INCREASE_HP_PERCENTAGE,
           INCREASE_ATK_PERCENTAGE);

// One piece, of any slot but the weapon's.
struct SOSurvivorEquipment {
  // PowerCore only fills the field until a record sets its own slot; it does not mark a piece as
  // unset.
  rewards::EItemType itemType = rewards::EItemType::PowerCore;
  engine::Wording name, description;
  engine::PictureRef icon;
  EquipmentSkillType raritySkillType = EquipmentSkillType::NONE;
  std::vector<float> raritySkillStat;
};
DESCRIBE(SOSurvivorEquipment, itemType, name, description, icon, raritySkillType, raritySkillStat);

// One stat type serves the whole slot, while the amount comes from a separate curve for each
// rarity.
struct UpgradeStat {
  // Indexed by rarity, nine entries in rising order. Being static, it is the same for every record
  // and is not among the described fields.
  static constexpr std::array LimitLevelByRarity{10, 20, 30, 50, 60, 80, 90, 100, 120};
  EquipmentSkillType skillType = EquipmentSkillType::NONE;
  std::vector<Curve> statsByRarity;  // over the piece's level
};
DESCRIBE(UpgradeStat, skillType, statsByRarity);

// Weapons refer to skill records, since a weapon is also a skill; the other five slots refer to
// plain equipment records. Upgrade stats are held per slot, not per piece.
struct SOSurvivorEquipmentStats {
  std::vector<engine::ConfigRef<WeaponSkill>> weapons;
  std::vector<engine::ConfigRef<SOSurvivorEquipment>> belts, powerCores, skateboards, suits, shoes;
  UpgradeStat weaponUpgradeStat, beltUpgradeStat, powerCoreUpgradeStat, skateboardUpgradeStat,
      suitUpgradeStat, shoeUpgradeStat;

  // Searches in list order, so the first of two weapons with the same item name wins. Gives null
  // when none matches, which callers must check.
  const WeaponSkill* GetWeaponSO(rewards::EItemName item) const {
    for (const auto& weapon : weapons) {
      if (weapon->itemName == item) return &*weapon;
    }
    return nullptr;
  }
};
DESCRIBE(SOSurvivorEquipmentStats, weapons, belts, powerCores, skateboards, suits, shoes, weaponUpgradeStat,
         beltUpgradeStat, powerCoreUpgradeStat, skateboardUpgradeStat, suitUpgradeStat, shoeUpgradeStat);

}  // namespace game
