// A piece of a boss that has hit points of its own. What hurts it hurts the boss as well.
#pragma once

#include "engine/collision/contact.h"
#include "game/battle/enemies/entity/enemy_health.h"
#include "game/fx/sound_fx.h"

namespace game::fight {

class BossPartThrower;
class MiniBossStateMachine;

struct PartInfo {
  float hpRatio = 0;  // of the boss's base hit points
};

class MiniBossPart : public Component, public ITakeDamage {
 public:
  Ref<MiniBossStateMachine> owner;  // default: the one above
  Ref<engine::Collider> coll;       // default: the one beside it
  Ref<SceneObject> center;          // default: itself
  Ref<EnemyHealthBar> healthBar;
  Vec3 healthBarPos;
  Name getHitAnim;  // of the boss
  bool isPartBlockDamage = false;
  bool respawnOnEnable = false;

  // --- When it is destroyed ---
  std::vector<Ref<SceneObject>> deactivateOnDestroy, activateOnDestroy;
  bool deactivateOnDestroyed = true;  // off: only its collider goes
  engine::TemplateRef prefabFxDestroy;
  Ref<SceneObject> expFxPos;  // default: its center
  SoundFxGroup sfxDestroy;
  Event<MiniBossPart*> onPartDestroyed;
  // For bosses that keep it in sight, or throw it away.
  Name expAnim, expIdleAnim;
  float expFxScale = 1;
  Ref<BossPartThrower> partThrower;

  int partIndex = 0;
  PartInfo partInfo;
  float hpOrigin = 0, hp = 0;
  bool isDestroyed = false;

  void SetInfo(PartInfo info, MiniBossStateMachine& boss);  // whole again
  void SetPartBlockDamage(bool blocks) { isPartBlockDamage = blocks; }
  void SetSeen(bool seen);  // while its boss is unseen it cannot be hit and has no bar
  void SetHealthBar();      // puts the bar at its place on the part
  void DestroyPart();

  float TakedDamage(float damage) override { return TakedDamage(damage, object->WorldPosition()); }
  float TakedDamage(float damage, Vec3 worldPositionHit, float critRatio = 0,
                    const engine::Callback<SceneObject*>& onTargetKilled = {},
                    const IDamageSourceInfo* damageSource = nullptr) override;
  bool IsBlockDamage() const override;
  void ApplyForce(Vec2, float) override {}

  void Created() override;
  void Enabled() override;
  void Touched(const engine::Contact& contact) override;
};

// Tells whose health a piece of a boss belongs to.
class MiniBossHealthPart : public Component, public ISharesHealth {
 public:
  Ref<EnemyHealth> enemyHealth;  // default: the one above
  EnemyHealth* SharedHealth() const override {
    return enemyHealth ? enemyHealth.Get() : object->GetAbove<EnemyHealth>();
  }
};

}  // namespace game::fight
