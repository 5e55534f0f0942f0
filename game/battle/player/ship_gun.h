// How a ship's main gun fires at each power, 0 to 15 and 16 in super mode: assets/config/ships/guns/.
#pragma once

#include <array>

#include "engine/object/template.h"
#include "game/data/ship_id.h"

namespace game {

// The base of every weapon's damage, at the ship's present level.
float ShipDamage(ShipIndex ship, int power);

// One bullet of a volley, from the gun's muzzle.
struct GunShot {
  float x = 0, y = 0, angle = 0;
  float factor = 1;     // of the volley's damage
  bool pair = false;    // a second one mirrors it
  bool homing = false;  // a side bullet, which looks for a target on its own side
};

struct ShipGun {
  using ByPower = std::array<float, 17>;

  engine::Name sound;
  float volume = 1;
  float ahead = 1;  // of the ship's middle, where bullets begin
  engine::TemplateRef bullet, sideBullet;
  ByPower interval{};  // seconds between volleys
  ByPower share{};     // of the ship's damage, for a bullet of factor 1
  ByPower speed{}, size{}, sideSize{};
  float sideSpeed = 0;
  bool addsWingBonus = true;  // once more, on top of the one that is in the ship's damage
  // Super mode counts on their order: a middle shot first, then pairs from the inside out.
  std::vector<std::vector<GunShot>> levels;

  // The player's ship and its wingman fire the same volleys.
  struct Volley {
    const engine::SceneObject& from;
    ShipIndex ship;
    int power = 0;
    int before = power;  // in super mode, the power at its start
    float late = 0;      // seconds that its bullets have flown already
  };
  static const ShipGun* Of(ShipIndex ship);  // nullptr for a ship with a weapon of its own
  void Fire(const Volley& volley) const;

 private:
  void Shoot(const Volley& volley, const GunShot& shot, float damage, float side,
             engine::SceneObject* target) const;
};

}  // namespace game
