// A run's character with its skill manager, and enemies that stand still.
#pragma once

#include <gtest/gtest.h>

#include "game/battle/survivor/run/chapter_gameplay_manager.h"
#include "game/battle/survivor/skills/apply_equipment.h"
#include "tests/game/battle/enemies/enemies_fixture.h"

namespace game {

// The character stands at (0, -5), owns nothing, and never hits critically. Its base damage is 100.
struct SkillsTest : EnemiesTest {
  Ref<ShipSurvivorSkillManager> build;
  Ref<GameplaySurvivorStatsAndBuffs> stats;

  void SetUp() override {
    EnemiesTest::SetUp();
    stats = engine::Clone(*TemplateRef("battle/run")).Get<GameplaySurvivorStatsAndBuffs>();
    build = engine::Clone(*TemplateRef("survivor/character"), {.parent = ship->object, .active = false})
                .Get<ShipSurvivorSkillManager>();
    build->Get<ApplyEquipmentOnPlayerStats>()->initCritRate = 0;
    build->object->SetActive(true);
    game.Tick();
    build->RemoveActiveSkill(Named<WeaponSkill>("HitechGun"));
    SurvivorGameplayStatistic::Instance()->SetUp();
    game.Tick();
  }

  template <class Kind = ActiveSkill>
  static const Kind& Named(std::string_view name) {
    return dynamic_cast<const Kind&>(*SurvivorSkillSOLibrary::Get().Find(name));
  }
  // It attacks only when the test calls Attack, or StartAutoTriggerSkill.
  SurvivorTriggeredControl& Give(std::string_view name, int level = 1,
                                 WeaponRarity rarity = WeaponRarity::COMMON) {
    const ActiveSkill& skill = Named(name);
    skill.IsWeaponSkill() ? build->AddWeaponSkill(Named<WeaponSkill>(name), rarity, level)
                          : build->AddActiveSkill(skill, level);
    build->ControlOf(skill)->StopAutoTriggerSkill();
    return *build->ControlOf(skill)->As<SurvivorTriggeredControl>();
  }
  // One attack, once the scanner has seen the enemies, and so many seconds.
  void Attack(SurvivorTriggeredControl& control, float seconds) {
    Seconds(0.3f);
    control.TriggerSkill();
    Seconds(seconds);
  }

  static constexpr float kDummyHealth = 1e6f;
  BaseEnemy& Dummy(Vec3 at) { return Spawn("enemies/stinger", at, kDummyHealth); }
  static float Lost(const EnemyEntity& enemy) {
    return std::round(enemy.HpMax() * (1 - enemy.HealthRatio()));
  }
};

}  // namespace game
