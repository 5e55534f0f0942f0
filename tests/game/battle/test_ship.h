// A ship that only keeps numbers.
#pragma once

#include "engine/collision/collisions.h"
#include "engine/object/game.h"
#include "engine/ui/canvas.h"
#include "engine/ui/frame.h"
#include "game/battle/field/ship_powers.h"
#include "game/core/play_area.h"

namespace game {

// Every hit, whether from a bullet or a collision, goes through TakeHit, so a test reads the whole
// damage from the public health field. Shields, ice, poison and bomb effects are ignored, which
// keeps that number free of side effects.
class TestShip : public engine::Component, public IShip, public IShipPowers {
 public:
  float health = 200, healthMax = 200;
  int power = 1;
  float super = 0, magnet = 0;

  // Makes itself the ship that Ship() gives out; a later TestShip would take its place.
  void Created() override { Ship() = this; }

  SceneObject& Object() override { return *object; }
  Vec2 Velocity() const override { return {}; }
  bool IsDead() const override { return health <= 0; }
  bool TakesDamage() const override { return !IsDead(); }
  void TakeHit(float damage) override { health = std::max(0.f, health - damage); }
  void TakeHitInCollision(float damage) override { TakeHit(damage); }
  void EnableShield(float) override {}
  void SetIceAdverseEffect(float) override {}
  void SetPoisonAdverseEffect(float, float, engine::Callback<>) override {}

  float HealthCurrent() const override { return health; }
  float HealthMax() const override { return healthMax; }
  float Endurance() const override { return healthMax; }
  // Held within 0 and healthMax at both ends: +50 at 180 of 200 gives 200.
  void ChangeHealthCurrent(float by) override { health = std::clamp(health + by, 0.f, healthMax); }
  void ChangeHealthCurrentByRatio(float share) override {
    // Cut to whole points toward zero: a share of 0.333 of 200 is 66.6 and changes health by 66.
    ChangeHealthCurrent(std::trunc(share * healthMax));
  }
  void Revival(float share) override { health = share * healthMax; }
  int PowerLevel() const override { return power; }
  int MaxPowerLevel() const override { return 10; }
  void LevelBullUp(int up) override { power += up; }
  void StartSuperMode() override { super = 7; }
  float SuperTime() const override { return super; }
  void ActivateMagnet(float seconds) override { magnet = seconds; }
  bool IsMagnetOn() const override { return magnet > 0; }
  void ShowBombFX() override {}
};

inline engine::Layer LayerOf(const char* name) {
  return {static_cast<uint8_t>(engine::Layers::Get().Find(name))};
}

// What the screen shows of the world.
inline void MakePlayArea() {
  // Made inactive so that the canvas, the frame and the converter are all in place before any of
  // them wakes.
  engine::SceneObject& area = engine::MakeObject("area", {.active = false});
  area.Add<engine::Canvas>();
  area.Add<engine::Frame>();
  area.Add<UIPosToWorld>();
  area.SetActive(true);
}

inline TestShip& MakeShip(engine::Vec3 at = {0, -4}) {
  // Stays inactive until tag, layer and collider are set, so the ship enters the world complete.
  // The object belongs to the engine; the caller gets a reference.
  SceneObject& object = engine::MakeObject("ship", {.position = at, .active = false});
  object.tag = "Player";
  object.layer = LayerOf("Player");
  object.Add<engine::CircleCollider>().radius = 0.2f;
  TestShip& ship = object.Add<TestShip>();
  object.SetActive(true);
  return ship;
}

}  // namespace game
