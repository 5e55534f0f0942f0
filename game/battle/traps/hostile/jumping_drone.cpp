// The hostile Bulwark: it marks where the ship is, charges, jumps out of sight and explodes on the mark.
#include "engine/collision/collisions.h"
#include "game/battle/traps/hostile/hostile_drone.h"

namespace game::traps {

// OnStartAttack repeats one round: Charge fixes the mark and warns, JumpAndFall hides the drone
// and drops it there, Explode tests for a hit. The three share lookTarget, so the warning, the
// landing and the blast agree on one place even if the ship has moved on.
class HostileDrone004 : public HostileDrone {
 public:
  Ref<engine::Skeleton> droneRenderer;
  float rotateLerpRatio = 0.1f;
  float chargingDuration = 3, delayBeforeFall = 0.5f, delayRelaxAfterFall = 1;  // the fall's: from the jump
  float jumpDistance = 1, jumpDuration = 0.1f, fallDistance = 1, fallDuration = 0.1f;
  engine::Ease easeJump = engine::Ease::OutQuad, easeFall = engine::Ease::InQuad;
  Ref<Effect> vfxIndicateExplodeArea, vfxDroneCharging, vfxJump, vfxFall, vfxExplode;
  SoundFxToPlay sfxCharging, sfxJump, sfxFall, sfxExplode;
  ShakingConfig shakeOnJump, shakeOnExplode;
  engine::LayerMask explodeHitLayer;
  Curve explodeRadiusOverLevel = 1;
  float difficultyAffectExplodeScale = 0, speedAffectNotifySpeed = 0, speedAffectRelaxSpeed = 0;

  // Between rounds lookTarget keeps the last mark, so the drone goes on facing it until the next
  // Charge. Before the first, it faces a point far below.
  void Update() override { TurnTowards(lookTarget, rotateLerpRatio); }

 private:
  Routine OnStartAttack() override {
    explodeRadius = At(explodeRadiusOverLevel) * ByDifficulty(difficultyAffectExplodeScale);
    LeaveInWorld(*vfxDroneCharging->object);
    for (const Ref<Effect>& effect : {vfxFall, vfxIndicateExplodeArea, vfxExplode}) {
      LeaveInWorld(*effect->object);
      // One radius scales the effects and, in Explode, sizes the hit circle, so the area shown
      // grows with the area that hurts.
      effect->object->SetScale(explodeRadius);
    }
    animManager->DoIdle();
    // The ship is looked for again before each round, so no new round begins once it is gone.
    for (int attack = 0; attack < Attacks() && Ship(); ++attack) {
      co_await Charge();
      co_await JumpAndFall();
      Explode();
      co_await engine::Seconds(delayRelaxAfterFall / BySpeed(speedAffectRelaxSpeed));
    }
  }

  Routine Charge() {
    const float seconds = chargingDuration / BySpeed(speedAffectNotifySpeed);
    const Vec3 at = object->WorldPosition();
    lookTarget = ShipPosition();
    vfxIndicateExplodeArea->object->SetWorldPosition(lookTarget);
    // The zone has to last until the blast, so the wait and the fall are added to the charge. At a
    // speed factor of 1.5, 3 / 1.5 = 2 s of charging gives 2 + 0.5 + 0.1 = 2.6 s.
    ShowWarningZone(vfxIndicateExplodeArea.Get(), explodeRadius, seconds + delayBeforeFall + fallDuration);
    ParticleSystemExtension::PlayIfExisted(vfxDroneCharging.Get(), at, (lookTarget - at).XY());
    sfxCharging.PlaySound();
    co_await engine::Seconds(seconds);
    vfxDroneCharging->Stop();
  }

  Routine JumpAndFall() {
    ParticleSystemExtension::PlayIfExisted(vfxJump.Get());
    sfxJump.PlaySound();
    shakeOnJump.StartShake();
    {
      // The wait below runs beside the jump, not after it. With the defaults the jump ends after
      // 0.1 s and hides the drone, which leaves about 0.4 s out of sight.
      const fight::Owned jump(
          engine::Tween(object).MoveBy({0, jumpDistance}, jumpDuration).Ease(easeJump).OnEnd(this, [this] {
            droneRenderer->SetEnabled(false);
          }));
      co_await engine::Seconds(delayBeforeFall);
    }
    ParticleSystemExtension::PlayIfExisted(vfxFall.Get(), lookTarget);
    sfxFall.PlaySound();
    droneRenderer->SetEnabled(true);
    object->SetWorldPosition(lookTarget + Vec3{0, fallDistance});
    co_await fight::Owned(engine::Tween(object).MoveTo(lookTarget, fallDuration).Ease(easeFall));
  }

  void Explode() {
    SwitchOff({vfxIndicateExplodeArea.Get()});
    ParticleSystemExtension::PlayIfExisted(vfxExplode.Get(), lookTarget);
    sfxExplode.PlaySound();
    shakeOnExplode.StartShake();
    // Tested once, around the mark and not the drone, so a ship that enters the circle later is
    // not hurt.
    if (ReachesShip(engine::Probe::Circle(lookTarget.XY(), explodeRadius), explodeHitLayer))
      Ship()->TakeHitInCollision(Rounded(damage));
  }

  void OnCanceledAttack() override {
    // A cancel may come while the drone is hidden between jump and fall; without this it would
    // stay invisible.
    droneRenderer->SetEnabled(true);
    SwitchOff({vfxIndicateExplodeArea.Get(), vfxDroneCharging.Get()});
  }

  Vec3 lookTarget{0, -99};  // the mark
  float explodeRadius = 1;
};
DESCRIBE(HostileDrone004, droneRenderer, rotateLerpRatio, chargingDuration, vfxIndicateExplodeArea,
         vfxDroneCharging, sfxCharging, vfxJump, jumpDistance, jumpDuration, easeJump, sfxJump, shakeOnJump,
         delayBeforeFall, vfxFall, fallDistance, fallDuration, easeFall, sfxFall, delayRelaxAfterFall,
         explodeHitLayer, vfxExplode, sfxExplode, shakeOnExplode, explodeRadiusOverLevel,
         difficultyAffectExplodeScale, speedAffectNotifySpeed, speedAffectRelaxSpeed);

}  // namespace game::traps
