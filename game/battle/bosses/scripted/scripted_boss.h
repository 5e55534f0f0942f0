// What the hand-scripted bosses share. They are cloned, not pooled: the death effect switches the whole boss
// off at its end, and that destroys it.
#pragma once

#include "game/battle/bosses/framework/boss_die_fx.h"
#include "game/battle/enemies/entity/enemy_entity.h"
#include "game/battle/field/boss_setup.h"
#include "game/fx/skeletal_animation_custom.h"

namespace game::bosses {

class ScriptedBoss : public EnemyEntity, public IBossSetup, public IGetDamage {
 public:
  std::string bossName;
  Ref<BossDieFX> dieFX;
  Color bgColor;                 // of the sky while it is there
  float laserTakeDmgTimeCD = 0;  // least time between two laser hits, of all its lasers together

  using EnemyEntity::Setup;
  int GetDamage() override { return entityDamageBase; }
  void Meeting();  // the ship's equipment reacts to it

  void Created() override;
  void Disabled() override;
  void LateUpdate() override { CountDown(laserTakeDmgTimeCDRuntime); }

 protected:
  static void CountDown(float& seconds);
  static int Difficulty();  // 0 to 2
  void HitByLaser(float damage);

  Ref<Skeleton> skeleton;
  Ref<SkeletalAnimationCustom> animation;

 private:
  void Explode();

  float laserTakeDmgTimeCDRuntime = 0;
};

}  // namespace game::bosses
