// The basic family: a plain entity with one attack component beside it. The level gives hit points and
// damage, the template all else; the attack begins when the enemy has flown in.
#pragma once

#include "engine/draw/sprite.h"
#include "game/battle/bullets/shots/zedo_base_shot.h"
#include "game/battle/enemies/entity/enemy_entity.h"
#include "game/fx/skeletal_animation_custom.h"

namespace game {

class BasicEnemy;

class EAttackBase : public Component {
 public:
  Ref<SkeletalAnimationCustom> anim;
  bool isActive = false;

  virtual void Initialize() = 0;
  virtual void ActiveAttack();
  virtual void Disablize();
  void RotateTo(float time, Vec3 dir);  // until its lower side points along `dir`

  void Created() override { enemy = Get<BasicEnemy>(); }
  void Disabled() override { Disablize(); }

 protected:
  Vec3 ToShip() const;
  float PlayThenIdle(Name animation) { return anim->PlayAnimation(animation, {.resetToIdle = true}); }
  void HoldStill(bool hold);  // stops its roaming for an attack; false turns it upright and lets it roam on
  static void CountDown(float& seconds);

  Ref<BasicEnemy> enemy;
};

// What an EnemyBasicAttack does. FR: seconds until the next time; BN: bullets; BB: seconds between them.
struct BasicAttackConfig {
  bool isFireLine = false;  // straight ahead
  int fireLineBN = 1;
  float fireLineFR = 3, fireLineBB = 0.2f, fireLineBulletSpeed = 4;
  bool isFireTarget = false;  // at the ship
  int fireTargetBN = 1;
  float fireTargetFR = 3, fireTargetBB = 0.2f, fireTargetBulletSpeed = 4;
  bool isMakeShield = false;
  float makeShieldFR = 4, shieldTime = 2;
  bool isTele = false, spawnBombTele = false;  // teleports to the ship for `teleTime` seconds, and back
  float teleFR = 5, teleTime = 1;
  bool isJumpToShipAfterTime = false;
  float jumpAfterTime = 4, jumpSpeed = 40;

  // Stored only: no trick reads these.
  bool shieldWhenFlyStart = false, isJumpToShipWhenAttacked = false;
  bool isDieExplosion = false, isFreezeShip = false, isHealing = false;
  float freezeTime = 0, healingRatio = 0;
};

// Any mix of five small tricks, each with a countdown of its own.
class EnemyBasicAttack : public EAttackBase {
 public:
  BasicAttackConfig config;
  Ref<ZedoBaseShot> fireLineComp, fireTargetComp;  // without a shot only the animation plays
  Ref<engine::Sprite> shieldObject;
  TemplateRef teleBomb;

  void Setup(const BasicAttackConfig& to) { config = to, Initialize(); }
  void Initialize() override;
  void Disablize() override;
  void ResetConfigWhenDie();  // switches every trick off

  // For animation events; they only write to the log.
  void DieExpAction();
  void FreezeShipAction();
  void HealingAction();

  void Created() override;
  void Enabled() override { config = templateConfig; }
  void Update() override;
  void LateUpdate() override;

 private:
  static constexpr float kRuns = 10000;  // what a trick's countdown is set to while the trick is played

  Routine FireLine();
  Routine FireTarget();
  Routine Fire(Ref<ZedoBaseShot> shot, int bullets, float speed, float gap);
  Routine MakeShield();
  Routine Teleport();
  Routine JumpToShip();
  void ReleaseShip();
  bool Sleeps() const;

  BasicAttackConfig templateConfig;  // every life begins with it
  float fireLineIn = 0, fireTargetIn = 0, shieldIn = 0, teleIn = 0, jumpIn = 0;
  bool isAttacking = false, isFollowPlayer = false;
};

class BasicEnemy : public EnemyEntity, public ISetDamage, public IGetDamage {
 public:
  std::vector<engine::SkeletonRef> skinDatas;
  Ref<EAttackBase> attack;

  void Setup(std::shared_ptr<const EnemyData> data,
             engine::Callback<EnemyEntity*> onDisappeared = {}) override;
  // For an enemy that no level has spawned. Its attack must be an EnemyBasicAttack, and begins at once.
  void BasicEnemySetup(int skin, float hp, int damage, const BasicAttackConfig& config);
  void Disabled() override;

  void SetDamage(int to) override;  // of its body, and of all shots and beams below it
  int GetDamage() override { return entityDamageBase; }

 private:
  void FinishDeath() override { object->SetActive(false); }
  void Arrived();
  std::optional<engine::SkeletonRef> templateSkin;  // the template's own, kept while it wears another
};

}  // namespace game
