/*
 * Moves pickups and turns a touch by the ship into gain. A falling pickup starts in Launch, which
 * resets its state; Step then steers it to the ship, bounces it or lets it sink, until it is
 * collected or leaves the screen. Touched leads to CollectItem, which counts the loot, shows it on
 * the ship and deactivates the object. The kinds add their own throw, attraction or gain, while
 * ItemGameplayCollide starts and counts its loot through Enabled and GiveBonus.
 */
#include "game/battle/drops/loot/pickups.h"

#include "engine/collision/contact.h"
#include "engine/ui/fade_group.h"
#include "game/battle/field/ship_facts.h"
#include "game/core/play_area.h"
#include "game/core/util/random_utility.h"

namespace game {

using namespace engine;

DESCRIBE(FallingPickup, positionYDisappear, enableBounceWithGravity, gravity, maxBounceBottom,
         maxBounceLeftRight, bounceLeftRightMultiplier, bounceBottomMultiplier, speedLerpRatio, flyDownSpeed,
         flyDownGravity, pull);
DESCRIBE(ScatteredPickup, delayColliderAfterSpawn);
DESCRIBE(CoinDropItemObject, coinType, coinValue);
DESCRIBE(GemDropItem);
DESCRIBE(HoppingPickup, initVelocityXRange, initVelocityYRange, effectColor);
DESCRIBE(InfiniteStoneObject, stoneType, rewardItem);
DESCRIBE(ItemDropGamePlay);
DESCRIBE(ItemGameplayCollide, rewardItem, amount);

// --- The motion ---

void FallingPickup::Launch(Vec3 position, Vec2 thrownWith, int bounceLeftRight, int bounceBottom) {
  object->SetWorldPosition(position);
  BeginToCount();
  velocity = thrownWith;
  // A negative count means the pickup's own maximum, while 0 means no bounce at all.
  bounceLeftRightCount = bounceLeftRight < 0 ? maxBounceLeftRight : bounceLeftRight;
  bounceBottomCount = bounceBottom < 0 ? maxBounceBottom : bounceBottom;
  flyDownSpeedReal = flyDownSpeed;
  timeStartSpawn = Time().time;
  pull.Begin();
  Hide(false);
}

double FallingPickup::Age() const { return Time().time - timeStartSpawn; }

// The flag also stops Step and Touched, so a hidden pickup neither moves nor can be collected.
void FallingPickup::Hide(bool on) {
  hidden = on;
  object->GetOrAdd<FadeGroup>().Show(!on);
}

void FallingPickup::Step() {
  if (hidden) return;
  const Vec3 at = object->WorldPosition();
  if (at.y < positionYDisappear) return VanishOnOutsideScreen();
  // The pull goes before bouncing and sinking. As it latches, these return only when there is no
  // living ship.
  if (IsDrawn(at)) {
    pull.Grow();
    velocity = pull.Steer(at, velocity);
  } else if (enableBounceWithGravity) {
    Bounce(at);
  } else {
    // Converts a ratio meant for 1/50 s to this step, so that the speed settles equally fast: 0.1
    // becomes 1 - 0.9^(50/60), about 0.084.
    const float share = 1 - std::pow(1 - speedLerpRatio, kStepShare);
    flyDownSpeedReal -= flyDownGravity * Clock::kTick;
    velocity = Lerp(velocity, {0, flyDownSpeedReal}, share);
  }
  object->SetWorldPosition(at + velocity * Clock::kTick);
}

void FallingPickup::Bounce(Vec3 at) {
  const Rect& bound = UIPosToWorld::Get().worldRect;
  // Only outward movement counts. Otherwise a pickup still outside after a bounce would be turned
  // back again in the next step and use up another one.
  const bool outwards = (at.x < bound.x && velocity.x < 0) || (at.x > bound.Max().x && velocity.x > 0);
  if (bounceLeftRightCount > 0 && outwards) --bounceLeftRightCount, velocity.x *= -bounceLeftRightMultiplier;
  if (bounceBottomCount > 0 && at.y < bound.y && velocity.y < 0)
    --bounceBottomCount, velocity.y *= -bounceBottomMultiplier;
  // The top has no count. At the sides and the bottom a pickup gets out once its bounces are used
  // up.
  if (at.y > bound.Max().y && velocity.y > 0) velocity.y *= -bounceBottomMultiplier;
  velocity.y -= gravity * Clock::kTick;
}

void FallingPickup::Touched(const Contact& contact) {
  if (hidden || !On() || !Ship() || Ship()->IsDead() || !contact.object.IsBelow(Ship()->Object())) return;
  CollectItem();
}

void FallingPickup::CollectItem() {
  // A second contact after the first has deactivated the pickup does nothing. Loot already counted
  // at the stage's end gains nothing more here, but is still shown and removed.
  if (!object->IsActive()) return;
  Count();
  if (auto* collector = Ship() ? Ship()->Object().Get<ILootCollector>() : nullptr) ShowOn(*collector);
  object->SetActive(false);
}

void HoppingPickup::Hop(Vec3 position) {
  Launch(position, {initVelocityXRange.Pick(Rules()), initVelocityYRange.Pick(Rules())});
}

// --- The kinds ---

void CoinDropItemObject::StartSpawn(Vec3 position, Vec2 thrownWith, float value, bool useBounce,
                                    int bounceLeftRight, int bounceBottom) {
  valueMultiplier = value;
  enableBounceWithGravity = useBounce;
  Launch(position, thrownWith, bounceLeftRight, bounceBottom);
}

void InfiniteStoneObject::StartSpawn(Vec3 position, engine::Callback<int> collected,
                                     engine::Callback<> vanished, bool enableBouncing) {
  onCollected = std::move(collected);
  onVanishedOutsideScreen = std::move(vanished);
  enableBounceWithGravity = enableBouncing;
  Hop(position);
}

void InfiniteStoneObject::Gain() {
  onCollected(stoneType);
  OnCollideResource().Raise(rewardItem, 1);
}

// Tells whoever spawned the stone that it has left; the check keeps that to once while it is
// active.
void InfiniteStoneObject::VanishOnOutsideScreen() {
  if (!object->IsActive()) return;
  onVanishedOutsideScreen();
  object->SetActive(false);
}

bool ItemDropGamePlay::IsDrawn(Vec3 at) {
  if (!Ship() || Ship()->IsDead()) return false;
  const Vec2 way = (ShipPosition() - at).XY();
  // Needs no magnet field: being below the ship is enough at any distance, as is being within
  // range. The result is stored, so the pickup keeps flying if the ship later moves below it.
  return pull.flies = pull.flies || way.y > 0 || Length(way) < pull.magneticRange;
}

void ItemGameplayCollide::Enabled() {
  // Must come with each enabling, or an object used again would still be marked as counted and
  // give nothing.
  BeginToCount();
  StartSpawn();
}

bool ItemGameplayCollide::GiveBonus() {
  Count();
  return true;
}

}  // namespace game
