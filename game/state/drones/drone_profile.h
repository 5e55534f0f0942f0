// What designers set for the eight drones: a profile for each in assets/config/drones/, and the prices in
// assets/config/DroneCatalog.json.
#pragma once

#include <array>

#include "engine/asset/config.h"
#include "engine/draw/picture.h"
#include "engine/object/template.h"
#include "game/core/util/skill_description.h"
#include "game/data/currency/consume_gem_pos.h"
#include "game/data/currency/reward_item.h"

namespace game::drones {

struct SOPlayerDrone {
  static constexpr int MAX_UPGRADE_LEVEL = 30, NUM_PARTS = 3;
  static constexpr int SHIP_LEVEL_UNLOCK_DRONE_LEFT_SLOT = 5, SHIP_LEVEL_UNLOCK_DRONE_RIGHT_SLOT = 10;

  static bool IsAnySlotUnlocked(int shipLevel) { return shipLevel >= SHIP_LEVEL_UNLOCK_DRONE_LEFT_SLOT; }
  static bool IsBothSlotUnlocked(int shipLevel) { return shipLevel >= SHIP_LEVEL_UNLOCK_DRONE_RIGHT_SLOT; }
  static int GetNumSlotUnlocked(int shipLevel) {
    return IsAnySlotUnlocked(shipLevel) + IsBothSlotUnlocked(shipLevel);
  }

  // Curves from level 1 to the highest, and where they are read for a level.
  static float GetDroneUpgradeProgress(int level) { return static_cast<float>(level); }
  static engine::Curve ConstantCurveOverLevel(float value) { return LinearCurveOverLevel(value, value); }
  static engine::Curve LinearCurveOverLevel(float startValue, float endValue);
  static engine::Curve EaseCurveOverLevel(float startValue, float endValue);

  int index = -1;
  std::string droneName;
  int bossLevelAcquired = 0;  // the campaign level whose boss drops its parts
  std::string bossName;
  engine::TemplateRef droneAssetRef, hostileDroneAssetRef, previewObjectUI;
  engine::PictureRef icon;
  std::array<engine::PictureRef, NUM_PARTS> parts;  // by the difficulty that drops them
  engine::Color colorTheme{1, 1, 1};
  SkillDescription normalSkill, specialSkill;
  engine::Curve energyCapacityOverLevel = LinearCurveOverLevel(50, 120);
  engine::Curve lifeTimeOverLevel = LinearCurveOverLevel(50, 120);  // seconds
  engine::Curve combatPowerOverLevel = LinearCurveOverLevel(100, 400);
  engine::Curve damageOverLevel = LinearCurveOverLevel(10, 40);

  int GetEnergyCapcity(int level) const;
  int GetLifeTime(int level) const;
  int GetCombatPower(int level) const;
  float GetDamage(int level) const { return damageOverLevel(GetDroneUpgradeProgress(level)); }
};

struct CurrencyPack {
  RewardItem currencyType = RewardItem::Gold;
  int amount = 0;
};
// A price in several currencies.
struct CurrencyPackGroup {
  std::vector<CurrencyPack> packs;

  int GetAmountInPack(RewardItem currency) const;  // 0 if it is not part of the price
  bool IsPlayerOwnEnough() const;
  bool Spend(ConsumeGemPos reason) const;  // all of it, or nothing and false
};

struct DroneCatalog {
  std::vector<engine::ConfigRef<SOPlayerDrone>> drones;  // by index
  int numDronesAvailableInRelease = 999;
  std::vector<CurrencyPackGroup> currencyToUnlockDrone;       // by index
  std::vector<CurrencyPackGroup> currencyToUpgradeOverLevel;  // entry L leads from level L to L + 1
  float timeoutRequestServer = 5;                             // real seconds
};

}  // namespace game::drones
