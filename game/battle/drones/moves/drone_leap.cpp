/*
 * Takes a drone up out of sight and down onto a mark, in two routines that run in order. Charge
 * drags the mark along with the drone and leaves it where the drone last was. JumpAndFall reads
 * that place through Impact for the fall and the blast, so the mark must not move in between.
 */
#include "game/battle/drones/moves/drone_leap.h"

#include "engine/tween/tween.h"

namespace game::drones {

DESCRIBE(DroneLeap, chargingDuration, vfxIndicateExplodeAreaPositonOffset, vfxIndicateExplodeArea,
         vfxDroneCharging, sfxCharging, jumpDistance, jumpDuration, easeJump, vfxJump, sfxJump, shakeOnJump,
         delayBeforeFall, fallDistance, fallDuration, easeFall, vfxFall, sfxFall, vfxExplode, sfxExplode,
         shakeOnExplode, delayFinishAfterExplode);

// As children of the drone these effects would be carried off by the jump, so they are detached
// from it.
void DroneLeap::Start() {
  for (const auto& effect : EffectsInWorld()) effect->object->SetParent(nullptr, engine::KeepPlace::Local);
}

// Having no parent, they do not go away with the drone and must be destroyed here, unless they are
// already gone.
void DroneLeap::Destroyed() {
  for (const auto& effect : EffectsInWorld()) {
    if (effect) engine::Destroy(*effect->object);
  }
}

engine::Routine DroneLeap::Charge(float radius) {
  engine::SceneObject& mark = *vfxIndicateExplodeArea->object;
  // Mark and blast take the same radius, so the warning shows the size of the explosion.
  mark.SetScale(radius);
  vfxExplode->object->SetScale(radius);
  for (const auto& effect : {vfxIndicateExplodeArea, vfxDroneCharging}) {
    if (effect) effect->Clear();
  }
  ParticleSystemExtension::PlayParticlesGroup({vfxIndicateExplodeArea, vfxDroneCharging});
  sfxCharging.PlaySound();
  const double leapsAt = engine::Time().time + chargingDuration;
  // The mark is placed at least once, even with no charging time.
  do {
    mark.SetWorldPosition(object->ToWorld(vfxIndicateExplodeAreaPositonOffset));
    co_await engine::NextTick();
  } while (engine::Time().time < leapsAt);
  ParticleSystemExtension::StopIfExisted(vfxDroneCharging.Get());
}

engine::Routine DroneLeap::JumpAndFall() {
  using ParticleSystemExtension::PlayIfExisted;
  engine::SceneObject& drone = *object->Parent();
  PlayIfExisted(vfxJump.Get());
  sfxJump.PlaySound();
  shakeOnJump.StartShake();
  tweenJumpFall = engine::Tween(drone)
                      .InWorld()
                      .MoveYTo(object->WorldPosition().y + jumpDistance, jumpDuration)
                      .Ease(easeJump)
                      .OnEnd(this, [this] { ShowDrone(false); });
  co_await engine::Seconds(delayBeforeFall);

  // The jump must be over before the fall starts, or two tweens would pull at the drone. Its end
  // hides the drone, so ShowDrone(true) comes after it.
  tweenJumpFall.End();
  PlayIfExisted(vfxFall.Get(), Impact());
  sfxFall.PlaySound();
  ShowDrone(true);
  // The fall starts straight above the mark: with the mark at height -2 and a fallDistance of 1,
  // from -1 down to -2.
  drone.SetWorldPosition(Impact() + Vec2{0, fallDistance});
  tweenJumpFall = engine::Tween(drone).InWorld().MoveYTo(Impact().y, fallDuration).Ease(easeFall);
  co_await tweenJumpFall;

  ParticleSystemExtension::StopIfExisted(vfxIndicateExplodeArea.Get());
  PlayIfExisted(vfxExplode.Get(), Impact());
  sfxExplode.PlaySound();
  shakeOnExplode.StartShake();
}

void DroneLeap::Cancel() {
  tweenJumpFall.End();
  // The drone may have been stopped between jump and fall, while it was hidden.
  ShowDrone(true);
  ParticleSystemExtension::StopParticlesGroup({vfxIndicateExplodeArea, vfxDroneCharging});
}

void DroneLeap::ShowDrone(bool isShown) const {
  object->Parent()->GetBelow<engine::Skeleton>(true)->SetEnabled(isShown);
}

}  // namespace game::drones
