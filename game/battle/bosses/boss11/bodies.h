// Matrix Ray enters the fight as two bodies, a bat and a shark. Each moves and attacks by itself, but hits on
// either wear down the boss's one health. A body that the other one's laser strikes loses its shield, is
// stunned, and costs the boss dearly. When the first phase ends they merge (merging.cpp).
#pragma once

#include "game/battle/bosses/boss11/body_movement.h"
#include "game/battle/bosses/framework/boss_main_entity.h"
#include "game/battle/enemies/damage/enemy_taked_damage.h"
#include "game/battle/fight/body/boss_looks.h"

namespace game::bosses {

// As an IEnemy it stands in for the boss, so that weapons aim at it.
class Boss11SeparatedBoss : public Component, public IEnemy {
 public:
  float damage = 1, speed = 1, difficulty = 1;
  Ref<SceneObject> mainTransform;
  Ref<BossMainEntity> mainEntity;
  Ref<MiniBossColliderControl> colliderControl;
  Ref<EnemyAttackManager> attackManager;
  Ref<SkeletalAnimManager> animManager;
  Ref<Skeleton> skeletonAnimation;

  // --- The shield ---
  Ref<Effect> vfxChargeShield, vfxFinishedChargeShield;
  Ref<MiniBossCustomMaterialRuntime> customMaterial;
  int materialShieldIndex = 0;
  Ref<SceneObject> shieldBubble;  // a bubble that comes and goes with the shield's material; optional
  std::vector<Ref<EnemyTakedDamage>> enemyTakedDamages;
  float takedDamageScaleOnShield = 0.05f;

  // --- Being hurt ---
  Ref<Effect> vfxHitByLaser, vfxHurt;
  ShakingConfig shakeOnHitByLaser;
  float damagePercentageOnHitByLaser = 0.1f;  // of the boss's base health, divided by the difficulty
  float shakeBodyStrength = 1, durationShakeBody = 0.5f, shakeRotateAngle = 10;
  float durationStun = 0.5f, delayAfterHurt = 1;
  SoundFxToPlay sfxHurt;

  // --- Anger and merging ---
  AnimAssetGroupConfig animIdleAngry, animTransform;
  Ref<Effect> vfxAngry, vfxMerging, vfxTransform;
  SoundFxToPlay sfxAngry, sfxMerging;
  float moveSpeedOnAngry = 10;
  ShakingConfig shakeOnStartMerging;
  Easing easeTransformAndMerge = Ease::InBack;

  void SetUp();  // leaves the boss's tree, to move on its own
  void SetUpMetric(float newDamage, float newSpeed, float newDifficulty);
  void StartAttacks(const Attacks& chain, engine::Callback<> onFinished) {
    attackManager->StartAttacks(chain, std::move(onFinished));
  }
  void CancelCurrentActions() { attackManager->CancelAllAttacks(), Movement().StopMove(); }
  void OnEndPhase() { attackManager->OnEndPhase(); }
  void MoveAround() { Movement().StartMoveAround(); }
  void MoveOutside() { Movement().StartMoveOutside(); }

  void ChargeShield() { PlayIfExisted(vfxChargeShield.Get()); }
  virtual void CancelChargeShield() { StopIfExisted(vfxChargeShield.Get()); }
  void CreateShield();
  bool IsShieldActive() const { return isShieldActive; }

  void Hurt(engine::Callback<> onFinishedHurt);  // its animation stands still until another one is played
  void TakeLaserHit();
  virtual void HurtAndAngry() { Hurt({this, &Boss11SeparatedBoss::Rage}); }
  virtual void StartPrepareMerge(Vec2 position, engine::Callback<> onFinished) = 0;
  void StartTransformAndMerge(Vec2 position, float duration);
  void DisappearAfterMerge() { mainTransform->SetActive(false); }

  EnemyType Type() const override { return EnemyType::Boss; }
  game::EnemyState State() const override { return mainEntity ? mainEntity->State() : game::EnemyState::Die; }
  float HealthRatio() const override { return mainEntity ? mainEntity->HealthRatio() : 0; }
  float HpMax() const override { return mainEntity ? mainEntity->HpMax() : 0; }

 protected:
  virtual Boss11SeparatedBossMovement& Movement() const = 0;
  virtual void SpeedUp() = 0;
  void ShowMerging();

 private:
  void ShowShield(bool on);
  void DropShield();
  Routine Jolt(float restSeconds, engine::Callback<> then);
  void Rage();

  int jolts = 0;  // under way; the laser's hit may end the phase, which hurts it again
  Vec2 joltedFrom;
  bool isShieldActive = false;
  std::vector<float> originTakedDamageScale;
};

// The bat charges the shields of both bodies.
class Boss11Bat : public Boss11SeparatedBoss {
 public:
  Ref<Boss11BatMovement> bossMove;
  AnimAssetGroupConfig animOpen, animCharge, animClose;
  float durationOpen = 1, durationChargeShield = 5, durationClose = 1;
  SoundFxToPlay sfxOpen, sfxClose;
  float maxSteeringOnAngry = 1;

  void StartCreateShield(engine::Callback<> onStartCharge, engine::Callback<> onFinishedCharge,
                         engine::Callback<> onFinishedAll);
  void CancelChargeShield() override;
  void StartPrepareMerge(Vec2 position, engine::Callback<> onFinished) override;

 protected:
  Boss11SeparatedBossMovement& Movement() const override { return *bossMove; }
  void SpeedUp() override {
    bossMove->maxSpeed = moveSpeedOnAngry, bossMove->maxSteeringForce = maxSteeringOnAngry;
  }

 private:
  Routine Charge(engine::Callback<> onStartCharge, engine::Callback<> onFinishedCharge,
                 engine::Callback<> onFinishedAll);
  RunningRoutine charging;
};

class Boss11Shark : public Boss11SeparatedBoss {
 public:
  Ref<Boss11SharkMovement> bossMove;
  AnimAssetGroupConfig animPrepareMerge;
  Ref<SceneObject> lookTargetOnMerging;
  Ref<Effect> vfxPrepareMerge;  // stored only

  void HurtAndAngry() override;
  void StartPrepareMerge(Vec2 position, engine::Callback<> onFinished) override;

 protected:
  Boss11SeparatedBossMovement& Movement() const override { return *bossMove; }
  void SpeedUp() override { bossMove->moveSpeed = moveSpeedOnAngry; }
};

// Stands beside a body's colliders, where the other body's laser finds it.
class Boss11BatTakedDamageByLaser : public Component {
 public:
  Ref<Boss11Bat> bat;
  void TakedDamageByLaser() { bat->TakeLaserHit(); }
};
class Boss11SharkTakedDamageByLaser : public Component {
 public:
  Ref<Boss11Shark> shark;
  void TakedDamageByLaser() { shark->TakeLaserHit(); }
};

}  // namespace game::bosses
