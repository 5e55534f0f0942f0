/*
 * Picks a gun's configuration by ship and turns the shots listed for a power into bullets, each
 * with its place, damage and target. In super mode it merges in the volley from before, so that
 * nothing gets weaker. The tables share one index, so powers have to lie within 0 to 16.
 */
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
  // A base damage of 25 makes the scale 2.5; one of 5 leaves it at 1.
  const float scale = RunStats() ? std::max(1.f, RunStats()->BaseDamage() / kOwnBase) : 1;
  return scale * KtFormulas::GetDamageShipByLevelPower(ship, power, ShipDataManager::GetShipLv(ship) - 1);
}

const ShipGun* ShipGun::Of(ShipIndex ship) {
  constexpr int kGuns = 4;
  // Indices start at 0, so index 3 is ship 4, the last one with a gun here.
  if (ship.value >= kGuns) return nullptr;
  return &engine::Config<ShipGun>("ships/guns/" + std::to_string(ship.Number().value));
}

void ShipGun::Fire(const Volley& volley) const {
  SoundManager::PlaySoundFx(sound, volume);
  const float wing = addsWingBonus ? 1 + KtFormulas::DmgMultiplyByWing() / 100 : 1;
  const auto damage = [&](int power) { return ShipDamage(volley.ship, power) * share[power] * wing; };
  SceneObject *left = nullptr, *right = nullptr;  // what its seekers go for
  // Searched once for a volley, so all seekers of a side share one target.
  if (sideBullet) {
    left = FindNearestTarget(volley.from, {.side = -1});
    right = FindNearestTarget(volley.from, {.side = 1});
  }
  // Each shot from before super mode goes on in its place, no weaker: wherever an enemy is, it takes no less.
  const float least = damage(volley.before) * (interval[volley.power] / interval[volley.before]);
  std::span<const GunShot> before = levels.at(volley.before);
  for (GunShot shot : levels.at(volley.power)) {
    float dealt = damage(volley.power) * shot.factor;
    // Old shots are used up in order, each by the next shot of its kind. With an old volley of one
    // pair and a new one of a middle shot and two pairs, the middle shot and the outer pair are
    // additions, and the inner pair takes the old place.
    if (!before.empty() && before.front().pair == shot.pair) {
      shot = before.front();
      before = before.subspan(1);
      dealt = std::max(dealt, least * shot.factor);
    }
    Shoot(volley, shot, dealt, 1, right);
    if (shot.pair) Shoot(volley, shot, dealt, -1, left);
  }
}

void ShipGun::Shoot(const Volley& volley, const GunShot& shot, float damage, float side,
                    SceneObject* target) const {
  // A side of -1 mirrors both the offset and the angle.
  const Vec3 at = volley.from.WorldPosition() + Vec3{shot.x * side, ahead + shot.y};
  SceneObject& made =
      Spawn(*(shot.homing ? sideBullet : bullet), {.angle = shot.angle * side, .inWorld = at});
  BulletCharacter& flying = *made.Get<BulletCharacter>();
  flying.SetScaleFade(1, (shot.homing ? sideSize : size)[volley.power]);
  flying.setBull(damage, shot.homing ? sideSpeed : speed[volley.power], shot.homing ? target : nullptr);
  // Bullets made in the same tick share a group.
  flying.groupID = static_cast<int>(engine::Time().tick);
  flying.Fly(volley.late);
}

}  // namespace game
