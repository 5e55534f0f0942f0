/*
 * Turns the contacts and blasts of drone bullets into damage and pooled effects. Free helpers find
 * the enemy behind a body part and pass a hit on. The pellet derives size and damage from its age
 * and distance, while the exploding bullet does its area damage when its object is disabled, so
 * whatever deactivates it near the screen sets it off. State of a single life is renewed in
 * Enabled, because the objects are used again.
 */
#include "game/battle/drones/shots/drone_bullets.h"

#include "engine/collision/collisions.h"
#include "engine/object/pool.h"
#include "game/battle/enemies/damage/enemy_taked_damage.h"
#include "game/battle/enemies/entity/enemy_entity.h"
#include "game/battle/field/run_stats.h"
#include "game/core/play_area.h"

namespace game::drones {

DESCRIBE(DroneProjectile, damage, critRatio, damageTextGroupId, isForceShowTextDamageGroup, prefabExplode);
DESCRIBE(PlayerDroneBulletBase, damage, speed, accuracy);
DESCRIBE(PlayerDroneZEDOBullet);
DESCRIBE(PlayerDroneZEDOBulletShotgun, positionSpawnExplodeOffset, maxDistanceCauseDamage, lifeTime,
         initScale, damageMultplierOverDistance, scaleOverLifeTime);
DESCRIBE(PlayerDroneZEDOBulletExplode, sfxExplode, shakeOnExplode, explodeHitLayer, isCauseAoE,
         isUseCircleExplode, explodeRadius, explodeBoxSize, explodeOffsetPosition, damageScaleOverLifetime);
DESCRIBE(PlayerDrone001BulletEnergyWave, spriteRenderer, sizeScaleOverLifetime, alphaOverLifetime);

void ShowEffectAt(const engine::TemplateRef& effect, const SceneObject& place) {
  if (!effect) return;
  // Spawned inactive, so that the effect already has its size when it starts to play.
  SceneObject& shown = engine::Spawn(
      *effect, {.angle = place.WorldAngle(), .active = false, .inWorld = place.WorldPosition()});
  shown.SetScale(place.Scale().x);
  shown.SetActive(true);
}

SceneObject& EnemyOf(SceneObject& target) {
  const auto* part = target.Get<EnemyTakedDamage>();
  return part && part->entity ? *part->entity->object : target;
}

std::vector<engine::LifeRef<SceneObject>> EnemiesOnce(const std::vector<engine::Hit>& hits) {
  std::vector<engine::LifeRef<SceneObject>> targets;
  MeetingsByEnemy meetings;
  for (const engine::Hit& hit : hits) {
    SceneObject& target = *hit.collider->object;
    // The count is 0 only at the first part met of an enemy, so its later parts are dropped.
    // Targets without this component skip the count.
    if (!target.Get<EnemyTakedDamage>() || meetings[EnemyOf(target).Id()]++ == 0)
      targets.emplace_back(&target);
  }
  return targets;
}

// Enemies get the whole bullet info and so can read its critical ratio and text group; other
// receivers get a bare amount, and `at` has no effect on them. The result tells that a receiver
// exists, not that it lost health.
bool HurtInBlast(SceneObject& target, IBulletInfo& blast, std::optional<Vec3> at) {
  auto* const receiver = target.Get<ITakeDamage>();
  if (auto* enemy = target.Get<EnemyTakedDamage>()) {
    enemy->TakedDamage(at.value_or(target.WorldPosition()), blast);
  } else if (receiver) {
    receiver->TakedDamage(DamageAgainst(target, blast.GetDamage()));
  }
  return receiver;
}

// Pure virtual, yet it needs a body, since the destructors of derived classes call it.
PlayerDroneBulletBase::~PlayerDroneBulletBase() = default;

void DroneProjectile::ShowExplosion() const { ShowEffectAt(prefabExplode, *object); }

bool DroneProjectile::IsNearScreen() const {
  // The shrunken position widens the limit: with a screen edge at 5, a bullet at 6 is tested as
  // 4.8 and still counts as near.
  return UIPosToWorld::IsInsideScreen(object->WorldPosition() * 0.8f);
}

void PlayerDroneZEDOBullet::OnInteractive(Vec3) {
  ShowExplosion();
  object->SetActive(false);
}

// --- The pellet ---

void PlayerDroneZEDOBulletShotgun::Enabled() {
  // Falloff is measured from here, so the pellet must stand at its starting place before it is
  // enabled.
  positionStartShoot = object->WorldPosition().XY();
  timeStartShoot = engine::Time().time;
}

void PlayerDroneZEDOBulletShotgun::Update() {
  const auto age = static_cast<float>(engine::Time().time - timeStartShoot);
  object->SetScale(initScale * scaleOverLifeTime(age / lifeTime));
}

float PlayerDroneZEDOBulletShotgun::GetDamage() const {
  // The straight distance from the start: 4 flown of a maximum of 8 reads the curve at 0.5, and a
  // factor of 0.5 there turns damage 10 into 5.
  const float flown = Distance(positionStartShoot, object->WorldPosition().XY());
  return damage * damageMultplierOverDistance(flown / maxDistanceCauseDamage);
}

void PlayerDroneZEDOBulletShotgun::OnInteractive(Vec3 hit) {
  const Vec2 offset = engine::Turned(positionSpawnExplodeOffset.XY(), object->WorldAngle());
  // Moved before the base call, which shows the explosion at the object's position.
  object->SetWorldPosition(object->WorldPosition() + Vec3(offset));
  PlayerDroneZEDOBullet::OnInteractive(hit);
}

// --- The exploding bullet ---

float PlayerDroneZEDOBulletExplode::Age() const {
  return static_cast<float>(engine::Time().time - timeEnabled);
}

float PlayerDroneZEDOBulletExplode::GetDamage() const {
  // With area damage on, a touch in flight is worth 0, and the real amount exists only while
  // HurtArea runs. This keeps one enemy from paying for both the touch and the blast.
  return isCauseAoE && !isExploding ? 0 : damage * damageScaleOverLifetime(Age());
}

void PlayerDroneZEDOBulletExplode::Enabled() {
  timeEnabled = engine::Time().time;
  isExploding = false;
  OnStartShoot();
}

void PlayerDroneZEDOBulletExplode::Touched(const engine::Contact& contact) {
  if (contact.object.tag == "enemy") object->SetActive(false);
}

void PlayerDroneZEDOBulletExplode::Disabled() {
  // Shutdown, destruction and an end far off the screen also disable the object, and must not
  // explode.
  if (engine::App().Closing() || object->Dying() || !IsNearScreen()) return;
  ShowExplosion();
  if (!isCauseAoE) return;
  sfxExplode.PlaySound();
  shakeOnExplode.StartShake();
  isExploding = true;
  HurtArea();
  isExploding = false;
}

void PlayerDroneZEDOBulletExplode::HurtArea() {
  const Vec2 center = object->WorldPosition().XY() + explodeOffsetPosition;
  // A circle grows with the bullet: radius 1.5 at scale 2 reaches 3. The offset is added in world
  // axes, not turned with the bullet.
  const engine::Probe area = isUseCircleExplode
                                 ? engine::Probe::Circle(center, explodeRadius * object->Scale().x)
                                 : engine::Probe::Box(center, explodeBoxSize, -object->WorldAngle());
  std::vector<engine::LifeRef<SceneObject>> targets;  // one may take others with it
  for (const engine::Hit& hit : engine::Colliders().All(area, explodeHitLayer))
    targets.emplace_back(hit.collider->object);
  std::vector<Vec3> enemiesHit;
  for (const engine::LifeRef<SceneObject>& target : targets) {
    if (!target) continue;
    // Noted before the hit, after which the enemy may be gone.
    if (target->Get<EnemyTakedDamage>()) enemiesHit.push_back(EnemyOf(*target).WorldPosition());
    Hurt(*target);
  }
  OnExploded(enemiesHit);
}

// --- The energy wave ---

void PlayerDrone001BulletEnergyWave::OnStartShoot() {
  initSizeScale.reset();
  // Runs whenever the wave is enabled, so a listener has to be set after that or it is wiped here.
  onExploded = {};
  spriteRenderer->color.a = alphaOverLifetime(0);
}

void PlayerDrone001BulletEnergyWave::Update() {
  if (!initSizeScale) initSizeScale = object->Scale().x;
  // Multiplies the remembered size rather than the current one, or the growth would compound each
  // frame.
  object->SetScale(*initSizeScale * sizeScaleOverLifetime(Age()));
  spriteRenderer->color.a = alphaOverLifetime(Age());
}

}  // namespace game::drones
