// The weapons of ships 6 and 7, which fire gun barrels on two timers.
#include "game/battle/field/damage_numbers.h"
#include "game/battle/field/enemy_facts.h"
#include "game/battle/player/look/ship_animation.h"
#include "game/battle/player/weapons/ship_gun_barrel.h"
#include "game/battle/player/weapons/ship_weapon.h"
#include "game/core/util/random_utility.h"
#include "game/fx/vfx_control.h"
#include "game/state/ships/kt_formulas.h"

namespace game {

// The timers run on under a fire block, so the first shot after one comes at once.
class BarrelWeapon : public ShipWeapon {
 public:
  void Update() override {
    if (!IsBlocked() && !engine::Time().Paused()) Fire();
  }
  void LateUpdate() override { TimeCDTick(); }
  void TimeCDTick() {
    attackTimeCDRuntime -= engine::Time().delta;
    secondTimeCDRuntime -= engine::Time().delta;
  }

 protected:
  float attackTimeCDRuntime = 0, secondTimeCDRuntime = 0;
};

// Heavy shells that break into a fan of fragments, and a pair of light bullets.
class Ship6Attack : public BarrelWeapon {
 public:
  ShipGunBarrel mainFire, leftFire, rightFire;
  ByPower attackTimeCDs{}, subAttackTimeCDs{};
  int circleBulletNumberDefault = 4;
  ShipBulletExplosion bulletExp;

  void Created() override {
    ShipWeapon::Created();
    bulletExp.Init();
  }

  void RefreshBulletByLevel(int level) override {
    using namespace KtFormulas;
    levelPowerCurrent = level;
    mainTimeCD = attackTimeCDs.at(OrSuper(level));
    subTimeCD = subAttackTimeCDs.at(OrSuper(level));
    const float damage = ShipDamage(ShipIndex(5), OrSuper(level)) * mainTimeCD * 10;
    expDamage = 0.85f * damage * 0.5f;
    const engine::Callback<Vec3> burst{this, &Ship6Attack::CircleBulletExp};
    mainFire.Setup(0.85f * damage, kShip6BullMainSpeed[level], kShip6BullMainScale[level] * 1.5f,
                   {.onInteractiveAction = burst, .onKillAction = burst});
    for (ShipGunBarrel* side : {&leftFire, &rightFire})
      side->Setup(0.125f * damage, kShip6BullSubSpeed[level], kShip6BullSubScale[level] * 1.5f);
  }

  void Fire() override {
    if (attackTimeCDRuntime <= 0) {
      attackTimeCDRuntime = mainTimeCD;
      mainFire.Fire();
      Get<ShipAnimation>()->Recoil();
    }
    if (secondTimeCDRuntime <= 0) {
      secondTimeCDRuntime = subTimeCD;
      leftFire.Fire();
      rightFire.Fire();
    }
  }

 private:
  static int GetSubBulletExpNumber(int level) {
    constexpr std::array kBonus{0, 0, 1, 1, 2, 2, 3, 3, 3, 4, 4, 4, 5, 5, 5, 6, 6};
    return kBonus.at(level);
  }

  void CircleBulletExp(Vec3 at) {
    constexpr int kInSuperMode = 11;
    const int level = shipComp ? shipComp->AttackComp->levelBullet : levelPowerCurrent;
    const int count = IsOwnSuper() ? kInSuperMode : circleBulletNumberDefault + GetSubBulletExpNumber(level);
    bulletExp.Setup(expDamage, at + Vec3{0, 0.5f}, count);
    bulletExp.Fire();
  }

  float expDamage = 0, mainTimeCD = 0, subTimeCD = 0;
  int levelPowerCurrent = 0;
};
DESCRIBE(Ship6Attack, mainFire, leftFire, rightFire, attackTimeCDs, subAttackTimeCDs,
         circleBulletNumberDefault, bulletExp);

// Weaving bullets from the left and the right in turn, and now and then a core shot against tough enemies.
class Ship7Attack : public BarrelWeapon {
 public:
  std::vector<ShipGunBarrel> leftMainGuns, rightMainGuns;
  ShipGunBarrel coreGun;
  ByPower attackTimeCDs{}, coreAttackTimeCDs{};
  ByPower rangeBullets{}, bulletSpeedMutiply{}, scaleBulletMutiply{};  // of the weaving bullets

  void Enabled() override {
    ShipWeapon::Enabled();
    secondTimeCDRuntime = Rules().Range(6.f, 10.f);
  }

  void RefreshBulletByLevel(int level) override {
    levelCurrent = OrSuper(level);
    const float damage = attackTimeCDs.at(levelCurrent) * 10 * ShipDamage(ShipIndex(6), levelCurrent);
    coreDamage = 7.5f * damage;
    const engine::Callback<Vec3> showHit{this, [](Vec3 at) { KtVfxRuntime::ShowShip7BulletHit(at); }};
    for (ShipGunBarrel& gun : leftMainGuns) gun.Setup(0.5f * damage, {.onInteractiveAction = showHit});
    for (ShipGunBarrel& gun : rightMainGuns) gun.Setup(0.5f * damage, {.onInteractiveAction = showHit});
    coreGun.Setup(damage, {.onInteractiveWithEntityAction = {this, &Ship7Attack::TakeDmgEntityCoreGun}});
  }

  // The core shot that opens super mode waits for a fire block to end.
  void RefreshWhenSuper() override {
    ShipWeapon::RefreshWhenSuper();
    secondTimeCDRuntime = 0;
    if (!IsBlocked()) FireCore(kSuperLevel);
  }

  void Fire() override {
    const int level = shipComp ? shipComp->AttackComp->Power() : levelCurrent;
    if (attackTimeCDRuntime <= 0) {
      attackTimeCDRuntime = attackTimeCDs[level];
      for (ShipGunBarrel& gun : bulletCounter++ % 2 == 1 ? rightMainGuns : leftMainGuns) {
        if (BulletShipNEW* bullet = gun.Fire())
          bullet->SetConfig(rangeBullets[levelCurrent], bulletSpeedMutiply[level], scaleBulletMutiply[level]);
      }
    }
    if (secondTimeCDRuntime <= 0) FireCore(level);
  }

 private:
  void FireCore(int level) {
    secondTimeCDRuntime = coreAttackTimeCDs[level];
    coreGun.Fire();
    Get<ShipAnimation>()->Recoil();
  }

  void TakeDmgEntityCoreGun(Component* hit) {
    const auto* enemy = hit->object->GetAbove<IEnemy>();
    auto* target = hit->object->GetBelow<ITakeDamage>();
    if (!enemy || !target || enemy->State() == EnemyState::Die || enemy->Type() == EnemyType::Normal) return;
    const Vec3 at = hit->object->WorldPosition() + Vec3{0, 0.35f};
    target->TakedDamageOnEntity(coreDamage);
    if (DamageNumbers()) DamageNumbers()->SpawnCritTextDamage(static_cast<int>(coreDamage), at);
  }

  int levelCurrent = 0, bulletCounter = 0;
  float coreDamage = 0;
};
DESCRIBE(Ship7Attack, leftMainGuns, rightMainGuns, coreGun, attackTimeCDs, coreAttackTimeCDs, rangeBullets,
         bulletSpeedMutiply, scaleBulletMutiply);

}  // namespace game
