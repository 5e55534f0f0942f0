/*
 * Throws a part off a boss with physics and cleans up afterwards. ThrowPart hides the bone if one
 * is given, detaches the target and switches it on, then gives it a body with gravity, a push and
 * a spin. A tween shrinks it meanwhile, and the end of that tween destroys both objects. Enabled
 * can start the same throw in a random direction.
 */
#include "game/battle/fight/companions/boss_part_thrower.h"

#include "engine/collision/body.h"
#include "engine/object/game.h"
#include "engine/tween/tween.h"
#include "game/battle/fight/motion/detach.h"

namespace game::fight {

using namespace engine;

DESCRIBE(BossPartThrower, target, overrideBone, cloneAndResetBone, expTorque, expForce, expForceRange,
         expGrav, throwOnEnable, use3d, scaleDelay, scaleDuration);

namespace {
float EitherSide(float value) { return App().showRandom.Chance(0.5f) ? value : -value; }
}  // namespace

void BossPartThrower::Enabled() {
  if (!throwOnEnable) return;
  // The direction is not normalized: its length lies between about 0.71 and 1.41 and scales the
  // force as well.
  const float x = EitherSide(App().showRandom.Range(0.5f, 1.f)), y = App().showRandom.Range(0.5f, 1.f);
  ThrowPart({x, use3d ? EitherSide(y) : y});
}

void BossPartThrower::ThrowPart(Vec2 direction) {
  Random& chance = App().showRandom;
  throwOnEnable = false;  // switching the target on must not throw it again
  if (!target) target = object;
  if (overrideBone) HideBone();
  target->name = "[THROWING] " + target->name.Text();
  Detach(*target, *object);
  target->SetActive(true);

  Body& body = target->GetOrAdd<Body>();
  body.gravity = expGrav;
  if (expForceRange != FloatRange()) expForce = expForceRange.Pick(chance);
  // At a force of 6 the factor is 4.2 to 6, so equal throws still differ a little.
  body.Push(direction * (expForce * chance.Range(0.7f, 1.f)));
  body.PushSpin(EitherSide(expTorque.Pick(chance)) * kDegrees);
  Tween(target)
      .ScaleTo(target->Scale().x * 0.001f, scaleDuration)
      .Delay(scaleDelay)
      .Ease(Ease::InQuad)
      .OnEnd(this, [this] { Destroy(*target), Destroy(*object); });
}

void BossPartThrower::HideBone() {
  Skeleton* skeleton =
      overrideBone->skeleton ? overrideBone->skeleton.Get() : overrideBone->object->GetAbove<Skeleton>();
  Bone* bone = skeleton ? skeleton->FindBone(overrideBone->bone) : nullptr;
  // The follower goes off even when its bone is not found; only the hiding below depends on the
  // bone.
  overrideBone->SetEnabled(false);
  overrideBone->object->name = "[THREW] " + overrideBone->object->name.Text();
  if (!bone) return;
  if (cloneAndResetBone) bone->Release();
  bone->hidden = true;
}

}  // namespace game::fight
