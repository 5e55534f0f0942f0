// A crate that the ship's equipment sends: it sinks through the screen, and leaves a bonus if it is shot
// open.
#pragma once

#include "engine/object/template.h"
#include "game/battle/field/damage.h"
#include "game/battle/field/drops.h"

namespace game {

class BoxDropByItemModifier : public Component, public ITakeDamage {
 public:
  engine::TemplateRef explosionEffPrefab;
  int health = 5;  // hits, whatever their damage

  void Setup(DropBoosterType type);  // places it above the screen and lets it sink

  float TakedDamage(float) override;
  float TakedDamage(float damage, Vec3, float, const engine::Callback<SceneObject*>&,
                    const IDamageSourceInfo*) override {
    return TakedDamage(damage);
  }
  bool IsBlockDamage() const override { return false; }
  void ApplyForce(Vec2, float) override {}

  void Enabled() override { healthCurrent = health; }
  void Touched(const engine::Contact& contact) override;

 private:
  void Disappear() { object->SetActive(false); }

  int healthCurrent = 0;
  DropBoosterType dropBoosterType = DropBoosterType::Random;
};

}  // namespace game
