// The pieces of a boss that has a MiniBossStateMachine.
#pragma once

#include "engine/collision/contact.h"
#include "game/battle/fight/body/boss_part.h"
#include "game/fx/sound_fx.h"

namespace game::fight {

class BossPartThrower;
class MiniBossStateMachine;

class MiniBossPart : public BossPart {
 public:
  Ref<MiniBossStateMachine> owner;  // default: the one above
  Ref<engine::Collider> coll;       // default: the one beside it
  Ref<SceneObject> center;          // default: itself
  Name getHitAnim;                  // of the boss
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
  bool isDestroyed = false;

  void SetInfo(PartInfo info, MiniBossStateMachine& boss);  // whole again
  void SetPartBlockDamage(bool blocks) { isPartBlockDamage = blocks; }
  void SetSeen(bool seen);  // while its boss is unseen it cannot be hit and has no bar
  void DestroyPart();

  bool IsBlockDamage() const override;

  void Created() override;
  void Enabled() override;
  void Touched(const engine::Contact& contact) override;

 protected:
  void HurtBoss(float damage) override;
  void Break() override { DestroyPart(); }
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
