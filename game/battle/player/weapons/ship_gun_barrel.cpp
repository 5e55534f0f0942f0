/*
 * Turns a barrel's settings into shots and launches them as bullets. Setup has to come first,
 * since the damage is 0 until then, and each shot rolls its own angle.
 */
#include "game/battle/player/weapons/ship_gun_barrel.h"

#include "engine/object/pool.h"
#include "game/battle/player/ship_data_runtime_provider.h"
#include "game/core/util/random_utility.h"

namespace game {

DESCRIBE(ShipGunBarrel, fireState, bulletRef, prePoolNumber, firePos, angleFrom, angleTo, speed, scale,
         bulletTimelife, isPlaySound, shootClip, superShootClip, volume, volumeSuper, minTimeShot,
         muzzleEffStatic);

void ShipGunBarrel::Setup(float dmg, float newSpeed, float newScale, BulletCallbacks with) {
  PoolOf(*bulletRef).Fill(prePoolNumber);
  damage = dmg;
  // Replaces the earlier callbacks, so a Setup without any clears them. A speed or scale given
  // here stays, and is what a later 0 keeps.
  callbacks = std::move(with);
  if (newSpeed != 0) speed = newSpeed;
  if (newScale != 0) scale = newScale;
}

BulletShot ShipGunBarrel::NextShot() const {
  return {damage, Rules().Range(angleFrom, angleTo), speed, scale, bulletTimelife, firePos->WorldPosition()};
}

BulletShipNEW* ShipGunBarrel::Fire(SceneObject* target) {
  if (fireState == State::NoFire) return nullptr;
  BulletShot shot = NextShot();
  shot.callbacks = callbacks;
  shot.target = target;
  BulletShipNEW& bullet = BulletShipNEW::Launch(bulletRef, shot);
  if (isPlaySound) PlayShot();
  if (muzzleEffStatic) muzzleEffStatic->SetActive(true);
  return &bullet;
}

void ShipGunBarrel::FireRandomInsideTime(int bulletNum) const {
  if (fireState == State::NoFire) return;
  for (int i = 0; i < bulletNum; ++i) {
    // NextShot leaves callbacks and target unset; Fire adds them, this does not.
    BulletShot shot = NextShot();
    shot.speed *= Rules().Range(0.85f, 1.15f);
    BulletShipNEW::Launch(bulletRef, shot);
  }
}

void ShipGunBarrel::PlayShot() {
  const bool super = ShipDataRuntimeProvider::IsSuper();
  // A gap of 0.2 seconds becomes 0.15 in super mode. Even with a gap of 0, two shots at the same
  // moment make one sound, because equal times are refused.
  if (engine::Time().time - lastTimeShot <= minTimeShot * (super ? 0.75f : 1)) return;
  lastTimeShot = engine::Time().time;
  SoundManager::PlayOneShot(super ? superShootClip : shootClip, super ? volumeSuper : volume);
}

}  // namespace game
