// The young of Vanta Squid. They swim about and shoot; one that is killed turns into a strike, which runs
// straight down the screen after a warning.
#pragma once

#include "game/battle/bosses/boss10/swim.h"
#include "game/battle/bullets/shooter/mini_boss_shooter.h"
#include "game/battle/enemies/entity/enemy_entity.h"
#include "game/battle/field/boss_setup.h"

namespace game::bosses {

class Boss10ChildEntity : public EnemyEntity, public IBossSetup {
 public:
  // All children of a boss share one record: a new summoning also changes those that already live.
  struct ChildConfig {
    float baseSpeed = 1, baseDifficulty = 1;
    AnimAssetGroupConfig animMove, animShoot;
    float attackInterval = 3;  // from the start of one pattern to the next
    TemplateRef prefabVfxExplodeDie;
    AnimAssetGroupConfig animDying, animChangeStrike, animPrepareStrike;
    float durationDying = 1, durationChangeStrike = 1;
    float durationPrepareStrike = 1, delayAfterNotify = 1;  // divided by the speed
    TemplateRef prefabVfxPrepareStrike, prefabVfxNotifyStrike, prefabVfxStrike;
    float strikeStartOffset = 1;  // above the child
    float strikeRadius = 1;       // half its width
    LayerMask playerMask;
    SoundFxToPlay sfxExplode, sfxPrepare, sfxStrike;
    int shakeOnStrike = 1;
    float bulletDamageScale = 1, strikeDamageScale = 3;

    void SetupMetric(float speed, float difficulty) { baseSpeed = speed, baseDifficulty = difficulty; }
  };

  float baseDamage = 5, baseHP = 100;
  Ref<Drawer> renderer;
  Ref<SkeletalAnimManager> animManager;
  Ref<Boss10MoveSwim> moveControl;
  Ref<MiniBossShooterBase> shooter;

  using EnemyEntity::Setup;
  void Setup(int hp, int damage, int bossType) override;
  void SetupConfig(float hp, float damage, std::shared_ptr<const ChildConfig> config);
  void Spawn(engine::Callback<Boss10ChildEntity*> onDead);  // where it stands
  void Die() override;

  void Update() override;

 private:
  void SetUpStats(float hp, float damage);
  void StartMove();
  void PlanNextAttack() {
    nextTimeToAttack = Time().time + childConfig->attackInterval / childConfig->baseSpeed;
  }
  Routine Dying();
  void Strike(Vec2 top);

  std::shared_ptr<const ChildConfig> childConfig;  // shared: its strike may come after the boss is gone
  engine::Callback<Boss10ChildEntity*> callbackOnDead;
  bool isAlive = false;
  double nextTimeToAttack = 0;
};

}  // namespace game::bosses
