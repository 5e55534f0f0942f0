// The bullets of the ship's main guns, and of the wingmen's. Straight ones fly up at half their speed,
// seekers turn towards their target at the whole of it.
#pragma once

#include "engine/draw/sprite.h"
#include "game/battle/field/damage.h"

namespace game {

class BulletCharacter : public Component, public IBulletInfo {
 public:
  static constexpr float kHighest = 10;  // above it, it goes back to its pool

  float critRatio = 0.03f;
  bool alwaysSeekTarget = false;  // also without a target given; twice as fast while it has one
  bool piercing = false;          // flies on through what it hits
  int groupID = 0;                // of its damage numbers: one for each volley

  // Initializes a bullet that was just taken from its pool.
  void setBull(float damage, float speed, SceneObject* target = nullptr);
  void Fly(float seconds);
  void SetScaleFade(float alpha, float scale);  // a factor of its template's size
  void Destroy() { object->SetActive(false); }  // back to its pool
  // It has one collider and hears of its hits by OnInteractive, so these do nothing.
  void SetCol(int /*index*/) {}
  void NotifyTakedDamage() {}

  float GetDamage() const override { return dmg; }
  float GetCritRatio() const override { return critRatio; }
  void OnInteractive(Vec3 at) override;
  bool IsForceShowTextDamageGroup() const { return false; }
  int GetTextDamageGroup() const { return groupID; }

  void Created() override;
  void Step() override { Fly(engine::Clock::kTick); }
  void Touched(const engine::Contact& contact) override;

 private:
  void Seek();

  engine::Ref<engine::Sprite> sprite;
  Vec3 oriScale;
  float dmg = 0, speed = 0;
  bool seeks = false, hit = false;
  engine::LifeRef<SceneObject> target;
};

}  // namespace game
