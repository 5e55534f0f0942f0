/*
 * Applies a group's settings to its guns, fires or stops them together, and supplies the timing
 * and angle sums that shooters need. SetupGeneral writes into the guns themselves, so it has to
 * run before Shoot.
 */
#include "game/battle/bullets/shooter/gun_group.h"

namespace game {

DESCRIBE(GunGroupConfig, gunLayout, guns, delayShoot, bulletScale, damageScale, prefabBullet);

void GunGroupConfig::SetupGeneral(float baseDamage) const {
  for (const Ref<ZedoBaseShot>& gun : guns) {
    gun->scaleBullets = true;
    gun->bulletScale = bulletScale;
    gun->damage = damageScale * baseDamage;
  }
}

void GunGroupConfig::Shoot() const {
  for (const Ref<ZedoBaseShot>& gun : guns) gun->Shot();
}

void GunGroupConfig::StopShooting() const {
  for (const Ref<ZedoBaseShot>& gun : guns) {
    if (gun) gun->CancelShot();
  }
}

float PauseBeforeShot(const std::vector<GunGroupConfig>& groups, size_t shot, float betweenRounds) {
  // The list must not be empty. With group delays of 0.2 and 0.5 and 1 between rounds, shots 0, 1
  // and 2 wait 0.2, 0.5 and 1.2.
  const size_t group = shot % groups.size();
  const bool wraps = group == 0 && shot > 0;
  return (wraps ? std::max(betweenRounds, 0.f) : 0) + std::max(groups[group].delayShoot, 0.f);
}

float AimAngle(const ZedoBaseShot& gun, Vec2 target) {
  return std::nearbyint(engine::AngleBetween(90, AngleOf(target - gun.object->WorldPosition().XY())));
}

float AimAngle(const SceneObject* shootDirectionRefer) {
  return shootDirectionRefer ? std::nearbyint(AngleOf(shootDirectionRefer->Up().XY())) : -90;
}

void SetChances(ZedoChanceShot& gun, float rangeSize, Vec2 speeds, Vec2 delays) {
  gun.randomRangeSize = rangeSize;
  gun.randomSpeedMin = speeds.x, gun.randomSpeedMax = speeds.y;
  gun.randomDelayMin = delays.x, gun.randomDelayMax = delays.y;
}

float TimeToReturn(float speed, float acceleration, float otherwise) {
  // Speed 5 with acceleration -2 is back after 5 s. Opposite signs are required, which also rules
  // out a division by zero.
  return speed * acceleration < 0 ? -2 * speed / acceleration : otherwise;
}

}  // namespace game
