// One barrel of a weapon: which bullet it fires, from where and how. It has no timer of its own.
//
//   barrel.Setup(damage, {.onInteractiveAction = {this, &Cannon::Burst}});      once for each power level
//   barrel.Fire();
#pragma once

#include "engine/value/enum_names.h"
#include "game/battle/player/bullets/bullet_ship.h"

namespace game {

struct ShipGunBarrel {
  enum class State { Fire, NoFire };

  State fireState = State::Fire;
  engine::TemplateRef bulletRef;
  int prePoolNumber = 0;
  engine::Ref<SceneObject> firePos;
  int angleFrom = 0, angleTo = 0;  // a whole number of degrees below `angleTo`, or the one that both name
  float speed = 10, scale = 1, bulletTimelife = 4;
  bool isPlaySound = false;
  engine::Name shootClip, superShootClip;
  float volume = 1, volumeSuper = 1;
  float minTimeShot = 0;  // seconds between two sounds; a quarter less in super mode
  engine::Ref<SceneObject> muzzleEffStatic;

  // A speed or scale of 0 keeps the barrel's own.
  void Setup(float dmg, float speed, float scale, BulletCallbacks callbacks = {});
  void Setup(float dmg, BulletCallbacks with = {}) { Setup(dmg, 0, 0, std::move(with)); }
  BulletShipNEW* Fire(SceneObject* target = nullptr);  // nullptr while it is silenced
  // So many at once, up to 15 % faster or slower; without callbacks, sound or flash.
  void FireRandomInsideTime(int bulletNum) const;

 private:
  BulletShot NextShot() const;
  void PlayShot();

  float damage = 0;
  BulletCallbacks callbacks;
  double lastTimeShot = -1000;
};
ENUM_NAMES(ShipGunBarrel::State, Fire, NoFire);

}  // namespace game
