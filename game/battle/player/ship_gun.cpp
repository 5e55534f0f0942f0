#include "game/battle/player/ship_gun.h"

#include "engine/asset/config.h"
#include "engine/object/pool.h"
#include "game/battle/field/run_stats.h"
#include "game/battle/field/targets.h"
#include "game/battle/player/bullets/bullet_character.h"
#include "game/fx/sound_manager.h"
#include "game/state/ships/kt_formulas.h"
#include "game/state/ships/ship_data_manager.h"

namespace game {

DESCRIBE(GunShot, x, y, angle, factor, pair, homing);
DESCRIBE(ShipGun, sound, volume, ahead, bullet, sideBullet, interval, share, speed, size, sideSize, sideSpeed,
         addsWingBonus, levels);

// A run's enemies are measured by the run's base damage: there the guns grow with it.
float ShipDamage(ShipIndex ship, int power) {
  constexpr float kOwnBase = 10;
  const float scale = RunStats() ? std::max(1.f, RunStats()->BaseDamage() / kOwnBase) : 1;
  return scale * KtFormulas::GetDamageShipByLevelPower(ship, power, ShipDataManager::GetShipLv(ship) - 1);
}

const ShipGun* ShipGun::Of(ShipIndex ship) {
  constexpr int kGuns = 4;
  if (ship.value >= kGuns) return nullptr;
  return &engine::Config<ShipGun>("ships/guns/" + std::to_string(ship.Number().value));
}

void ShipGun::Fire(const Volley& volley) const {
  SoundManager::PlaySoundFx(sound, volume);
  const float wing = addsWingBonus ? 1 + KtFormulas::DmgMultiplyByWing() / 100 : 1;
  const float damage = ShipDamage(volley.ship, volley.power) * share[volley.power] * wing;
  SceneObject *left = nullptr, *right = nullptr;  // what its seekers go for
  if (sideBullet) {
    left = FindNearestTarget(volley.from, {.side = -1});
    right = FindNearestTarget(volley.from, {.side = 1});
  }
  // Super mode spreads what may have been one ray. Its middle shot, the first, makes up for that.
  float more = 0;
  for (const float distance : {5.f, 9.f}) {
    const float lost =
        Ahead(volley.ship, volley.before, distance) - Ahead(volley.ship, volley.power, distance);
    more = std::max(more, interval[volley.power] * wing * lost);
  }
  for (const GunShot& shot : levels.at(volley.power)) {
    const float dealt = damage * shot.factor + std::exchange(more, 0.f);
    Shoot(volley, shot, dealt, 1, right);
    if (shot.pair) Shoot(volley, shot, dealt, -1, left);
  }
}

// The damage a second that a small enemy takes at this distance straight ahead.
float ShipGun::Ahead(ShipIndex ship, int power, float distance) const {
  constexpr float kReach = 0.4f;  // of the enemy and the bullet
  float factors = 0;
  for (const GunShot& shot : levels.at(power)) {
    const float aside = shot.x + engine::Turned({0, distance}, shot.angle).x;
    if (shot.homing || std::abs(aside) < kReach) factors += shot.factor * (shot.pair ? 2.f : 1.f);
  }
  return factors * share[power] * ShipDamage(ship, power) / interval[power];
}

void ShipGun::Shoot(const Volley& volley, const GunShot& shot, float damage, float side,
                    SceneObject* target) const {
  const Vec3 at = volley.from.WorldPosition() + Vec3{shot.x * side, ahead + shot.y};
  SceneObject& made =
      Spawn(*(shot.homing ? sideBullet : bullet), {.angle = shot.angle * side, .inWorld = at});
  BulletCharacter& flying = *made.Get<BulletCharacter>();
  flying.SetScaleFade(1, (shot.homing ? sideSize : size)[volley.power]);
  flying.setBull(damage, shot.homing ? sideSpeed : speed[volley.power], shot.homing ? target : nullptr);
  flying.groupID = static_cast<int>(engine::Time().tick);
  flying.Fly(volley.late);
}

}  // namespace game
