/*
 * Carries a bomb from the pool to its blast. Take spawns it and draws its speeds; once Activate is
 * called, a tween flies it to a random point of its area, and the tween's end turns on the
 * floating that Step carries out. TriggerExplode turns that off and starts Explode, which waits,
 * tries the ship first and falls back on bullets, then deactivates the object.
 */
#include "game/battle/miniboss/faello/wandering_bomb.h"

#include "engine/collision/collisions.h"
#include "engine/object/pool.h"
#include "engine/tween/tween.h"
#include "game/battle/field/ship_facts.h"
#include "game/core/util/effects.h"
#include "game/core/util/numbers.h"
#include "game/core/util/random_utility.h"

namespace game::miniboss {

using namespace engine;
using namespace fight;

DESCRIBE(MiniBoss003StateAttack3Bomb, durationMoveToArea, easeMoveToArea, moveArea, moveSpeed, accelerate,
         destination, distanceTriggerReachDestination, isAutoChangeDestination, normalColor, dangerColor,
         colorTransitionDuration, particles, explosionRange, prefabExplosion, explosionMask, sfxExplosion,
         shot, damage, bulletDamageScale, numBulletPerAddDifficulty, baseBulletSpeed, baseReleaseTime);

DESCRIBE(BombConfig, prefab, spawnAmountRange, speedRange, accelerateRange, durationMoveToArea);

MiniBoss003StateAttack3Bomb& BombConfig::Take(Vec3 boxCenter, Vec3 boxSize, const Rect& moveArea) const {
  // The box is centred on boxCenter: a width of 4 shifts the bomb by -2 to 2 in x.
  const Vec3 offset = RandomUtility::InsideBox(boxSize * -0.5f, boxSize * 0.5f);
  auto& bomb =
      *Spawn(*prefab, {.angle = 0.f, .inWorld = boxCenter + offset}).Get<MiniBoss003StateAttack3Bomb>();
  bomb.moveArea = moveArea;
  bomb.moveSpeed = speedRange.Pick(Rules());
  bomb.accelerate = accelerateRange.Pick(Rules());
  bomb.durationMoveToArea = durationMoveToArea;
  return bomb;
}

void MiniBoss003StateAttack3Bomb::SetUpDamage(float to) {
  damage = to;
  if (shot) shot->SetDamage(Rounded(bulletDamageScale * damage));
}

// Speed is a divisor here, so it must not be 0. With the defaults, speed 2 gives bullets a speed
// of 6 and a release time of 2.5, and difficulty 2.5 gives 1.5 * 2 = 3 bullets.
void MiniBoss003StateAttack3Bomb::SetUpMetric(float newDamage, float speed, float difficulty) {
  SetUpDamage(newDamage);
  if (!shot) return;
  shot->bulletSpeed = speed * baseBulletSpeed;
  shot->autoReleaseTime = baseReleaseTime / speed;
  shot->bulletNum = Rounded((difficulty - 1) * numBulletPerAddDifficulty);
}

void MiniBoss003StateAttack3Bomb::Activate() {
  // A reused bomb still has the state and colour of its last life. With the flag off, Step leaves
  // the position to the tween.
  isFloating = false;
  floating = {};
  Tint(normalColor);
  destination = RandomPointIn(moveArea, Rules());
  Tween(object)
      .InWorld()
      .MoveTo(Vec3(destination), durationMoveToArea)
      .Ease(easeMoveToArea)
      .OnEnd(this, &MiniBoss003StateAttack3Bomb::OnFinishMoveToArea);
}

void MiniBoss003StateAttack3Bomb::Step() {
  if (!isFloating) return;
  const Vec3 at = object->WorldPosition();
  const Vec2 velocity = floating.Step(destination - at.XY(), distanceTriggerReachDestination, moveSpeed,
                                      accelerate, [this] { return ChangeDestination(); });
  object->SetWorldPosition(at + Vec3(velocity * Time().delta));
}

bool MiniBoss003StateAttack3Bomb::ChangeDestination() {
  if (isAutoChangeDestination) destination = RandomPointIn(moveArea, Rules());
  return isAutoChangeDestination;
}

void MiniBoss003StateAttack3Bomb::NotifyDanger() {
  Tween(this).Roll(tint, dangerColor, colorTransitionDuration, &MiniBoss003StateAttack3Bomb::Tint);
}

void MiniBoss003StateAttack3Bomb::Tint(Color to) {
  tint = to;
  for (const Ref<Effect>& effect : particles) effect->SetColor(to);
}

void MiniBoss003StateAttack3Bomb::TriggerExplode(float delay) {
  isFloating = false;
  Run(Explode(delay));
}

Routine MiniBoss003StateAttack3Bomb::Explode(float delay) {
  co_await Seconds(delay);
  if (prefabExplosion) Spawn(*prefabExplosion, {.inWorld = object->WorldPosition()});
  if (!HitShip() && shot) shot->Shot();
  sfxExplosion.PlaySound();
  // Comes last because deactivating the object ends this routine too.
  Vanish();
}

bool MiniBoss003StateAttack3Bomb::HitShip() const {
  for (const Hit& hit :
       Colliders().All(Probe::Circle(object->WorldPosition().XY(), explosionRange), explosionMask)) {
    // The mask may let other colliders through, so hits that aren't the ship are skipped.
    // Returning at the first match hurts the ship once, even if several of its colliders are in
    // range.
    if (!Ship() || hit.collider->object != &Ship()->Object()) continue;
    Ship()->TakeHit(Rounded(damage));
    return true;
  }
  return false;
}

}  // namespace game::miniboss
