// The base of every hostile actor of a battle: regular and special enemies, captains, bosses, their parts.
//
// A pooled enemy is taken, set up from its level record, and returned by being deactivated. That clears its
// record, its listeners and its routines.
#pragma once

#include "engine/collision/collider.h"
#include "engine/draw/drawer.h"
#include "engine/time/routine.h"
#include "engine/tween/tweens.h"
#include "game/battle/enemies/level/chapter_data.h"
#include "game/fx/sound_fx.h"

namespace game {

using engine::Event;
using engine::LifeRef;
using engine::Name;
using engine::Ref;
using engine::TemplateRef;

class EnemyHealth;
class EnemyMovement;
class EnemyTakedDamage;

class EnemyEntity : public Component, public ITakeDamage, public IEnemy {
 public:
  enum class DieType { Normal, Explosion };

  // --- From its template ---
  EnemyType enemyType = EnemyType::Normal;
  int enemyIndex = 0;  // among those of its type
  float weight = 1;    // knockback is divided by this; 0: immune
  DieType dieType = DieType::Normal;
  bool countWhenDie = true;  // off: its kill is not reported, and so earns nothing
  SoundFxToPlay acDie;
  bool useDefaultDieSfx = true;  // without a sound of its own
  TemplateRef templateDie;       // an effect where it died
  Event<SceneObject*> onSpawnDieObject;
  Ref<engine::Drawer> rend;
  Ref<engine::Collider> coll;
  bool customInteractiveWithShip = false;  // its body does not hurt the ship
  Event<> onCollEvent;                     // its body has hit the ship
  // Parts of a larger enemy.
  Ref<EnemyEntity> parentEntity;
  std::vector<Ref<EnemyEntity>> childEntities;
  bool canLiveWithoutChildren = false, canDieWithoutChildren = false;
  int childIndex = 0;  // stored only

  // --- Reset at each spawn ---
  EnemyState state = EnemyState::Fly;
  std::shared_ptr<const EnemyData> enemyData;  // none for loose enemies
  std::optional<BossData> bossData;
  bool isBlockDamage = false, isBlockForce = false;
  bool isShielded = false;  // its EnemyShieldBase is up, whatever else blocks damage
  int entityDamageBase = 0;
  struct DropBoosterData {
    DropBoosterType bonusType = DropBoosterType::Random;
    float ratio = 0;  // percent
  };
  std::optional<DropBoosterData> dropBonusData;
  std::optional<DropEquipmentData> dropEquipmentData;  // stored only
  int spawnByTurnIndex = 0;
  LifeRef<SceneObject> halfHpEffectGO;  // a pooled effect that shows its wounds; released with it

  Event<> onDieAction;        // killed, or gone at the end of its path
  Event<> onDieByKillAction;  // killed
  Event<> onDisableAction;    // gone at the end of its path
  Event<> onAttackedAction;   // before every hit that counts
  Event<float> onAttackedAction2;

  EnemyHealth* Health() const { return health.Get(); }
  EnemyMovement* Movement() const { return movement.Get(); }
  int EnemyID() const;  // its pool id

  virtual void Setup(std::shared_ptr<const EnemyData> data,
                     engine::Callback<EnemyEntity*> onDisappeared = {});
  // A turn waits for the enemies on the main list to be gone.
  void AddToEnemyList(bool isMain);
  void SetDropBonusData(float ratio, DropBoosterType type) { dropBonusData = {type, ratio}; }
  const std::optional<DropBoosterData>& GetDropBonusData() const { return dropBonusData; }
  void SetDropNull() { dropBonusData.reset(); }
  bool IsAttackByJob() const;  // KtEnemyAttackCommon fires for it at intervals

  // --- Hits. They go through the object's EnemyTakedDamage if it has one. ---
  float TakedDamage(float damage) override;
  float TakedDamage(float damage, Vec3 worldPositionHit, float critRatio = 0,
                    const engine::Callback<SceneObject*>& onTargetKilled = {},
                    const IDamageSourceInfo* damageSource = nullptr) override;
  bool IsBlockDamage() const override { return isBlockDamage || isShielded; }
  void EnableBlockDamage() { isBlockDamage = true; }
  void DisableBlockDamage() { isBlockDamage = false; }
  bool IsCanTakeDamage() const;  // on the screen, alive, and nothing blocks it
  float TakedDamageOnEntity(float damage) override;

  // --- Knockback, slow and freeze; the effect depends on the enemy's type ---
  void ApplyForce(Vec2 force, float forceDuration) override;
  void AddForce(Vec2 force, float duration);
  void AddSlow(float ratio, float duration);
  void AddFreeze(float duration);
  virtual void Freeze(float) {}  // the visual effect only
  bool IsFreezeState() const { return state == EnemyState::Freeze; }

  // Turns until its lower side faces the place.
  engine::RunningTween TweenRotateToTarget(Vec3 target, float time, engine::Ease ease = engine::Ease::Linear);
  // Runs a routine that moves it, in place of the last one.
  void HandleMovementData(engine::Routine next);

  // --- Death: enemy_death.cpp shows its course ---
  // At once. A kind that can refuse its death or put it off overrides this, and calls it when it does die.
  void Die() override;
  void Explosion() { dieType = DieType::Explosion, Die(); }
  virtual void DisableMoveDone();                // its path is over
  virtual void OnDieExplosionAction();           // the volley of its wreck
  virtual void RaiseItemSkillsWhenEnemyDie() {}  // a hook, called first when it is killed
  // Kills it if the ship's equipment finishes off enemies with so little health left.
  void RaiseSkillsWhenEnemyTakedDmg();
  void DropBoosterAction();
  virtual void OnChildDie(EnemyEntity& child);
  virtual void OnChildDisable();
  bool IsAnyChildAlive() const;
  bool IsAnyChildActive() const;

  virtual void ShowEntity() { Show(true); }
  virtual void HideEntity() { Show(false); }

  EnemyType Type() const override { return enemyType; }
  EnemyState State() const override { return state; }
  float HealthRatio() const override;
  float HpMax() const override;

  void Created() override;
  void Enabled() override;
  void Disabled() override;
  void Touched(const engine::Contact& contact) override { TouchBody(contact); }
  void Touching(const engine::Contact& contact) override { TouchBody(contact); }

 protected:
  virtual void TouchBody(const engine::Contact& contact);
  // How its kind dies, where that differs from the others.
  struct DeathHabits {
    bool isQuiet = false;    // without the usual sound, effect and event: FinishDeath shows it
    bool endsLater = false;  // its booster drops first, and FinishDeath raises onDieAction
  };
  virtual DeathHabits HowItDies() const { return {}; }
  // The last step: its kind bursts in its own way and switches it off, at once or after a while. Without one
  // it stays where it died.
  virtual void FinishDeath() {}
  bool WaitsForChildren() const;  // they must die first

 private:
  void Show(bool on);
  void ShowDeath();

  Ref<EnemyHealth> health;
  Ref<EnemyMovement> movement;
  Ref<EnemyTakedDamage> takedDamage;
  engine::Callback<EnemyEntity*> disappeared;
  engine::RunningRoutine movementRoutine;
  DieType ownDieType = DieType::Normal;
  bool listed = false, onMainList = false;
  double nextBodyDamage = 0;
};
ENUM_NAMES(EnemyEntity::DieType, Normal, Explosion);

}  // namespace game
