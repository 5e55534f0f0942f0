/*
 * Holds the steps that guns and flying projectiles share. A gun repeats animation, delay and shot
 * for each wave, while the caller supplies the shot. A projectile needs BeginFlight first, as it
 * sets the direction that Advance moves along and TurnTowards bends, and the form that picks its
 * look.
 */
#include "game/battle/skills/weapons/weapon_parts.h"

namespace game::skills {

DESCRIBE(GunControl, animSpeedPerLevel, delayTriggerShoot);
DESCRIBE(WeaponProjectile, sprite, spriteEvolved, vfxlFlying, vfxlFlyingEvolved);

Routine GunControl::FireWaves(std::function<void()> shoot) {
  for (int wave = 0; wave < numWaves; ++wave) {
    playerModelControl->TriggerGunShootAnim(At(animSpeedPerLevel));
    co_await engine::Seconds(delayTriggerShoot / At(animSpeedPerLevel));
    shoot();
    // Not scaled by the animation speed, unlike the delay before the shot, so a faster animation
    // shortens the whole wave.
    co_await engine::Seconds(DelayBetweenWaves() - delayTriggerShoot);
  }
}

void WeaponProjectile::BeginFlight(Vec2 direction, float size, bool evolved) {
  way = direction;
  isEvolved = evolved;
  timeStartFly = engine::Time().time;
  object->SetScale(size);
  ShowLook(true);
}

void WeaponProjectile::ShowLook(bool shown) {
  // Both looks are set, so a reused object drops the other form's sprite.
  for (const auto& look : {sprite, spriteEvolved}) look->SetActive(shown && look == UsedSpriteRenderer());
  vfxlFlying->SetActive(shown && !isEvolved);
  vfxlFlyingEvolved->SetActive(shown && isEvolved);
}

void WeaponProjectile::Advance(float speed) {
  object->SetWorldPosition(Position() + way * (speed * engine::Time().delta));
}

void WeaponProjectile::TurnTowards(const SceneObject& target, float radiansPerSecond) {
  const float wanted = engine::AngleOf(target.WorldPosition().XY() - Position());
  // Caps the turn for this tick, so a large angle is closed over several.
  const float step = radiansPerSecond * engine::kDegrees * engine::Time().delta;
  way = engine::Direction(engine::TurnTowards(engine::AngleOf(way), wanted, step));
}

void WeaponProjectile::ClearTouchedBullets() {
  constexpr int kMostInATick = 64;
  for (const auto& target : TargetsIn(Probe::Of(*Get<engine::Collider>()), kMostInATick, true)) {
    // Whatever can take damage is skipped, which leaves enemies to the ordinary strikes.
    if (target && !target->Get<ITakeDamage>()) Strike(*target, {.clearsBullets = true});
  }
}

}  // namespace game::skills
