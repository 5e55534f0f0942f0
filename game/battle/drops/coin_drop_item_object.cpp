/*
 * Moves a coin from its throw until the ship collects it or it falls too low. In each step the
 * pull has priority; failing that, the coin bounces or drifts, depending on how StartSpawn was
 * called. StartSpawn resets the motion, the bounce counts and the delay, so an instance can be
 * thrown again.
 */
#include "game/battle/drops/coin_drop_item_object.h"

#include "engine/collision/contact.h"
#include "engine/ui/fade_group.h"
#include "game/battle/field/ship_facts.h"
#include "game/core/play_area.h"

namespace game {

using namespace engine;

DESCRIBE(CoinDropItemObject, coinType, coinValue, positionYDisappear, gravity, maxBounceBottom,
         maxBounceLeftRight, bounceMultiplier, speedLerpRatio, flyDownSpeed, flyDownGravity,
         delayColliderAfterSpawn, pull, onCollected);

void CoinDropItemObject::StartSpawn(Vec3 position, Vec2 thrownWith, float value, bool useBounce,
                                    int bounceLeftRight, int bounceBottom) {
  object->SetWorldPosition(position);
  velocity = thrownWith, valueMultiplier = value, bounces = useBounce;
  leftRight = bounceLeftRight < 0 ? maxBounceLeftRight : bounceLeftRight;
  bottom = bounceBottom < 0 ? maxBounceBottom : bounceBottom;
  driftSpeed = -flyDownSpeed;
  thrown = Time().time;
  pull.Begin();
  Hide(false);
}

void CoinDropItemObject::Hide(bool on) {
  hidden = on;
  object->GetOrAdd<FadeGroup>().Show(!on);
}

void CoinDropItemObject::Step() {
  if (hidden) return;
  const Vec3 at = object->WorldPosition();
  if (at.y < positionYDisappear) return object->SetActive(false);
  // The delay holds back only the start of the attraction; a coin already flying is not tested
  // again.
  const bool mayFly = pull.flies || Time().time - thrown > delayColliderAfterSpawn;
  if (mayFly && pull.Draws(at)) {
    pull.Grow();
    velocity = pull.Steer(at, velocity);
  } else if (bounces) {
    Bounce(at);
  } else {
    // Scales the ratio to one step so that the steps compound: with 0.3 and an exponent of 0.5 the
    // share is about 0.163, and two such steps leave 0.7 of the difference, just as one full ratio
    // does.
    const float share = 1 - std::pow(1 - speedLerpRatio, kStepShare);
    driftSpeed -= flyDownGravity * Clock::kTick;
    velocity = Lerp(velocity, {0, driftSpeed}, share);
  }
  object->SetWorldPosition(at + velocity * Clock::kTick);
}

void CoinDropItemObject::Bounce(Vec3 at) {
  const Rect& bound = UIPosToWorld::Get().worldRect;
  // Requires the coin to be still moving outwards. One that has just turned back may be outside
  // for another step, and would otherwise use up a second bounce and turn outwards again.
  const bool outwards = (at.x < bound.x && velocity.x < 0) || (at.x > bound.Max().x && velocity.x > 0);
  if (leftRight > 0 && outwards) --leftRight, velocity.x *= -bounceMultiplier;
  // Each bounce uses up one of the count: a fall at 5 becomes a rise at 4 with a multiplier of
  // 0.8. With none left the coin falls on through the bottom. The top edge below has no such
  // limit.
  if (bottom > 0 && at.y < bound.y && velocity.y < 0) --bottom, velocity.y *= -bounceMultiplier;
  if (at.y > bound.Max().y && velocity.y > 0) velocity.y *= -bounceMultiplier;
  velocity.y -= gravity * Clock::kTick;
}

void CoinDropItemObject::Touched(const Contact& contact) {
  if (hidden || !On() || !Ship() || Ship()->IsDead() || !contact.object.IsBelow(Ship()->Object())) return;
  onCollected.Raise();
  object->SetActive(false);
}

}  // namespace game
