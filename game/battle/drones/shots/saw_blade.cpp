/*
 * Swings a blade around a moving anchor and strikes what it touches, with a waiting time for each
 * target object. StartFly sets up the flight, Update steers it by its progress from 0 to 1, and
 * Touched keeps the list of recent cuts. Each way out deactivates the object, and Disabled then
 * reports the end to the callback given to StartFly.
 */
#include "game/battle/drones/shots/saw_blade.h"

#include "engine/collision/contact.h"
#include "game/core/constants.h"

namespace game::drones {

DESCRIBE(PlayerDrone003SawBlade, spriteTransform, spriteRotateSpeed, trail, anchorFlyAround, flyDuration,
         angleSpeed, flyRadius, angleSpeedOverTime, flyRadiusOverTime, flyLerpRatio, damage, critRatio,
         intervalAllowNextHitOnSameEntity, prefabVfxVanish, vfxHit, sfxHit, shakeOnHit);

void PlayerDrone003SawBlade::StartFly(Vec2 position, Vec2 direction,
                                      engine::Callback<PlayerDrone003SawBlade*> onFinished) {
  object->SetWorldPosition({position, object->WorldPosition().z});
  // Cleared after the move, so that no streak is drawn from the blade's old place.
  if (trail) trail->Clear();
  flyAngle = AngleOf(direction);
  timeStartFly = engine::Time().time;
  onFinishedFly = std::move(onFinished);
  recentCuts.clear();
  ResetCounts();
}

void PlayerDrone003SawBlade::Disappear() {
  ShowEffectAt(prefabVfxVanish, *object);
  object->SetActive(false);
}

void PlayerDrone003SawBlade::Update() {
  const engine::Clock& clock = engine::Time();
  const float progress = static_cast<float>(clock.time - timeStartFly) / flyDuration;
  // A lost anchor ends the flight early. This check also guards the reads of the anchor below.
  if (progress >= 1 || !anchorFlyAround) return Disappear();
  flyAngle += angleSpeedOverTime(progress) * angleSpeed * clock.delta;
  const Vec2 onOrbit = anchorFlyAround->WorldPosition().XY() +
                       engine::Direction(flyAngle) * flyRadius * flyRadiusOverTime(progress);
  const Vec3 at = object->WorldPosition();
  // Trails behind the orbit point by a share of the gap, and keeps its own depth.
  object->SetWorldPosition({Lerp(at.XY(), onOrbit, flyLerpRatio), at.z});
  spriteTransform->SetAngle(spriteTransform->Angle() + spriteRotateSpeed * clock.delta);
}

void PlayerDrone003SawBlade::Touched(const engine::Contact& contact) {
  SceneObject& target = contact.object;
  if (!Layers::EnemyAndTrapMask().Has(target.layer.number) || !target.Get<ITakeDamage>()) return;
  const double now = engine::Time().time;
  // With an interval of 0.25, a target cut at 2.0 is ignored at 2.2 and cut again at 2.3. Ignored
  // touches do not prolong the wait, since just a real cut is recorded.
  std::erase_if(recentCuts,
                [&](const Cut& cut) { return now > cut.time + intervalAllowNextHitOnSameEntity; });
  // Compares the touched objects themselves, so two parts of one enemy wait separately.
  if (std::ranges::any_of(recentCuts, [&](const Cut& cut) { return cut.target.Get() == &target; })) return;
  recentCuts.push_back({&target, now});
  Strike(target, damage, critRatio);
  ParticleSystemExtension::PlayIfExisted(vfxHit.Get());
  sfxHit.PlaySound();
  shakeOnHit.StartShake();
}

}  // namespace game::drones
