// A boss's body as the ship meets it: colliders that are switched together, and zones that hurt.
#pragma once

#include "engine/collision/contact.h"
#include "engine/particles/effect.h"
#include "game/battle/field/damage.h"
#include "game/core/util/numbers.h"
#include "game/fx/sound_fx.h"

namespace game::fight {

using engine::Ref;

// Beside a collider.
class MiniBossBodyInflictDamage : public Component, public IGetDamage {
 public:
  bool useTriggerEnter = false, useTriggerStay = true;
  SoundFxToPlay sfxImpact;
  Ref<engine::Effect> fxImpact;  // shown at the ship
  float damageMultiplier = 1;

  // Sets who hurts what it touches: the collider control or an attack. `inflict` returns whether it hit.
  template <class T>
  void HandleContactsBy(T* owner, bool (T::*inflict)(SceneObject& other, int damage)) {
    handler = [owner = Ref<T>(owner), inflict](SceneObject& other, int damage) {
      return owner && (*owner.*inflict)(other, damage);
    };
  }

  virtual void SetDamage(float damage) { baseDamage = damage; }
  int GetDamage() override { return Rounded(baseDamage * damageMultiplier); }

  void Touched(const engine::Contact& contact) override {
    if (useTriggerEnter) Hurt(contact.object);
  }
  void Touching(const engine::Contact& contact) override {
    if (useTriggerStay) Hurt(contact.object);
  }

 private:
  void Hurt(SceneObject& other);
  std::function<bool(SceneObject&, int)> handler;
  float baseDamage = 1;
};

class MiniBossColliderControl : public Component {
 public:
  std::vector<Ref<engine::Collider>> colliders;
  float delayAfterInflictDamage = 1;  // seconds between two hits, whichever zones they come from
  int shakeStrengthOnCollidePlayer = 2;
  std::vector<Ref<SceneObject>>
      bodyInfDmgContainers;  // the zones lie below these; none: beside the colliders

  void EnableAllColliders() { Switch(true); }
  void DisableAllColliders() { Switch(false); }
  void SetDamage(float damage);
  bool InflictDamage(SceneObject& other, int damage);  // false if it is not the ship, or too early

  void Created() override;

 private:
  void Switch(bool on);
  std::vector<Ref<MiniBossBodyInflictDamage>> zones;
  double lastTimeTakeHit = 0;
};

}  // namespace game::fight
