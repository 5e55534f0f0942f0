#include "game/battle/bullets/shots/zedo_services.h"
#include "game/battle/enemies/damage/enemy_shield.h"
#include "game/battle/enemies/special/healing.h"
#include "game/battle/enemies/special/older/special_enemy.h"

namespace game {

// Heals all enemies around it; empowered, it also shields itself for a third of its cooldown.
// Stats: ..., its reach, the percent that it heals.
class SpecialEnemyHealingAttack : public SpecialEnemyAttackBase {
 public:
  TemplateRef mainHealEffect, healEffect;
  Ref<EnemyShieldBase> shield;

  size_t OwnStats() const override { return 2; }

  void Created() override {
    SpecialEnemyAttackBase::Created();
    for (const TemplateRef& effect : {mainHealEffect, healEffect})
      ZedoObjectPool::Instance()->PrePooling(&*effect, 1);
  }

 protected:
  void SpecialStats(const Floats& stats) override {
    healRadius = FromEnd(stats, 2);
    healAmount = std::trunc(FromEnd(stats, 1));
  }

  Routine Attack() override {
    Animate("attack");
    CastHealing({Position(), healRadius, healAmount, mainHealEffect, healEffect});
    if (IsEmpowerSkill()) {
      const float seconds = std::trunc(attackCdOri / 3);
      shield->Setup(MakeShieldType::HaveCooldown, {attackCdOri, seconds});
      shield->ActiveShield(seconds);
    }
    co_return;
  }

 private:
  float healRadius = 0, healAmount = 10;
};
DESCRIBE(SpecialEnemyHealingAttack, mainHealEffect, healEffect, shield);

}  // namespace game
