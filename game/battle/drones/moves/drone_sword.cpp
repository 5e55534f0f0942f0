/*
 * Makes a drone act as a sword that can float until it is picked up, then cuts through enemies in
 * slowed time and returns. Float leads from None through Floating to Slashing, or back to None
 * when its time runs out. BeginSlashing takes hold of the time scale and the background, and
 * EndSlashing gives both back. Perform calls EndSlashing itself when it runs to its end; Cancel
 * and Disabled do so for a slash that is cut short.
 */
#include "game/battle/drones/moves/drone_sword.h"

#include "engine/collision/collisions.h"
#include "engine/object/pool.h"
#include "engine/tween/tween.h"
#include "game/battle/backdrop/bg_fade_color.h"
#include "game/battle/field/ship_facts.h"
#include "game/core/play_area.h"
#include "game/core/time/time_control.h"
#include "game/core/util/random_utility.h"

namespace game::drones {

DESCRIBE(DroneSword, isFloatingWaitPickUp, animFloating, durationMoveToFloatingPoint, positionStartFloating,
         positionEndFloating, durationFloating, floatingRadius, floatingFrequency, pickUpRadius,
         vfxStartFloating, vfxlFloating, vfxPickedUpSword, sfxStartFloating, sfxPickedUp, timeScaleOnSlash,
         durationChangeBgrColor, fillBgrColorOnSlashing, addBgrColorOnSlashing, trailMove, vfxlUsingSword,
         vfxEndSlashing, prefabSlash, sfxHitWhileSlowTime, sfxEndSlashing, shakeHitWhileSlowTime,
         shakeEndSlashing, isDelayHitUntilEnd, delayToFinished);
DESCRIBE(FlurrySword, useEnemyPickUp, colliderCheckEnemyPickup, checkTargetLayers, unscaledDelayBeforeSlash,
         unscaledDelayBetweenSlash, unscaledDelayAfterSlash, targetPositionRadiusVariance,
         overshotDistanceRange, maxSlashParticleSpawnEachEnemy);

namespace {
Vec2 HalfPlayArea() { return {UIPosToWorld::Get().width / 2, UIPosToWorld::Get().height / 2}; }
// Shares count from the centre, with 1 at the edge: 0.5 of a half width of 3 is 1.5.
Vec2 InPlayArea(Vec2 share) { return {share.x * HalfPlayArea().x, share.y * HalfPlayArea().y}; }
}  // namespace

void DroneSword::Created() {
  drone = object->Parent();
  // Entering None right away switches off the trail and, for a flurry, the pickup collider.
  Enter(State::None);
}

void DroneSword::Enter(State state) {
  currentState = state;
  trailMove->emitting = IsSlashing();
  if (state != State::Floating) ParticleSystemExtension::StopIfExisted(vfxlFloating.Get());
  // Comes last, so that a subclass reacts when state, trail and floating effect are already
  // settled.
  OnEnter(state);
}

// --- Floating ---

engine::Routine DroneSword::Float() {
  // Without a wait the slashing begins at once, from where the drone is.
  if (!isFloatingWaitPickUp) co_return BeginSlashing();

  drone->GetBelow<SkeletalAnimManager>()->PlayAnimGroup(animFloating);
  ParticleSystemExtension::PlayIfExisted(vfxStartFloating.Get());
  sfxStartFloating.PlaySound();
  const Vec2 start = InPlayArea(positionStartFloating), end = InPlayArea(positionEndFloating);
  tweenMoveToFloatingPosition = engine::Tween(*drone)
                                    .InWorld()
                                    .MoveTo(start, durationMoveToFloatingPoint)
                                    .Ease(engine::Ease::InOutQuad);
  co_await tweenMoveToFloatingPosition;

  // Only now can the sword be taken. PickUp ignores a touch on the way here, since the state is
  // not yet Floating.
  Enter(State::Floating);
  ParticleSystemExtension::PlayIfExisted(vfxlFloating.Get());
  onStartFloating.Raise();
  const double timeStartFloating = engine::Time().time;
  // PickUp by a touched enemy, or Cancel, changes the state during the wait for the next tick and
  // so ends this loop.
  while (currentState == State::Floating) {
    const float age = static_cast<float>(engine::Time().time - timeStartFloating);
    // A negative duration floats without limit. When a limit is reached, the sword goes back to
    // None without slashing.
    if (durationFloating >= 0 && age >= durationFloating) {
      Enter(State::None);
      co_return ParticleSystemExtension::PlayIfExisted(vfxEndSlashing.Get());
    }
    // One second into a duration of 4, the anchor is a quarter of the way from start to end. A
    // duration of 0 has returned above, so there is no division by zero.
    const Vec2 anchor = durationFloating < 0 ? start : Lerp(start, end, age / durationFloating);
    // The sine begins at 0, so the bobbing starts from the anchor without a jump.
    const Vec2 at = anchor + Vec2{0, floatingRadius * std::sin(age * floatingFrequency)};
    drone->SetWorldPosition(at);
    if (!Ship()) co_return onShipGone.Raise();
    // Squares are compared to spare the root: a radius of 2 is met below 4.
    if (LengthSquared(ShipPosition().XY() - at) < pickUpRadius * pickUpRadius) co_return PickUp();
    co_await engine::NextTick();
  }
}

void DroneSword::PickUp() {
  // Ship and enemy can both trigger a pickup; the state lets only the first begin the slashing.
  if (currentState == State::Floating) BeginSlashing();
}

// --- Slashing ---

void DroneSword::BeginSlashing() {
  // Old trail points go before Enter turns the emission on, or the new trail could join up with
  // them.
  trailMove->Clear();
  Enter(State::Slashing);
  ParticleSystemExtension::PlayParticlesGroup({vfxPickedUpSword, vfxlUsingSword});
  sfxPickedUp.PlaySound();
  // Time scale and background are both held under this object, and EndSlashing must release them
  // under the same one.
  TimeControl::Instance()->RegisterTimeScale(this, timeScaleOnSlash);
  BGFadeColor::Hold(this, {fillBgrColorOnSlashing, addBgrColorOnSlashing}, durationChangeBgrColor);
  isHitAnything = false;
}

void DroneSword::ShowSlash(Vec3 at) {
  if (prefabSlash) engine::Spawn(*prefabSlash, {.inWorld = at});
  sfxHitWhileSlowTime.PlaySound();
  shakeHitWhileSlowTime.StartShake();
  isHitAnything = true;
}

void DroneSword::EndSlashing() {
  Enter(State::None);
  ParticleSystemExtension::StopIfExisted(vfxlUsingSword.Get());
  TimeControl::Instance()->UnregisterTimeScale(this);
  ParticleSystemExtension::PlayIfExisted(vfxEndSlashing.Get());
  BGFadeColor::LetGo(this, durationChangeBgrColor);
  // A flurry that hit nothing ends without the final sound and shake.
  if (!isHitAnything) return;
  sfxEndSlashing.PlaySound();
  shakeEndSlashing.StartShake();
}

void DroneSword::Cancel() {
  tweenMoveToFloatingPosition.End();
  IsSlashing() ? EndSlashing() : Enter(State::None);
}

// A drone disabled in the middle of a slash would otherwise leave the time scale and the
// background held.
void DroneSword::Disabled() {
  if (IsSlashing() && !engine::App().Closing()) EndSlashing();
}

// --- The flurry ---

void FlurrySword::OnEnter(State state) {
  colliderCheckEnemyPickup->SetEnabled(useEnemyPickUp && state == State::Floating);
}

void FlurrySword::Touched(const engine::Contact& contact) {
  if (contact.object.tag == "enemy") PickUp();
}

// Searches the whole play area, centred on the origin, and shuffles the result so that the order
// of the cuts varies.
std::vector<FlurrySword::Target> FlurrySword::FindTargets() const {
  std::vector<Target> targets;
  for (const engine::Hit& hit :
       engine::Colliders().All(engine::Probe::Box({}, HalfPlayArea() * 2), checkTargetLayers))
    targets.push_back({hit.collider->object});
  Rules().Shuffle(targets);
  return targets;
}

// The targets take turns. The one slashed last is asked last, so a lone one is slashed again and again.
engine::Routine FlurrySword::Perform(Flurry flurry) {
  const Vec3 origin = drone->WorldPosition();
  std::vector<Target> targets = FindTargets();
  if (!targets.empty()) {
    const auto isOpen = [&flurry](const Target& target) {
      // A target drops out when it is gone, has had its share of slashes or cannot take damage.
      return target.object && target.slashes < flurry.maxHitEachEnemy && target.object->Get<ITakeDamage>();
    };
    bool isAnyOpen = true;
    for (int i = 0; i < flurry.slashes && isAnyOpen; ++i) {
      const auto next = std::ranges::find_if(targets, isOpen);
      isAnyOpen = next != targets.end();
      if (isAnyOpen) {
        // From A, B, C a slash at A leaves B, C, A, so B is next. If A is closed, B is found and
        // the order becomes C, A, B. The slashed target is always at the back, where the next line
        // picks it up.
        std::ranges::rotate(targets, next + 1);
        Target& target = targets.back();
        const Vec3 at = target.object->WorldPosition();
        const float damage = flurry.slash();
        // With the delay, three slashes of 10 add up and are dealt as a single 30 after the
        // slashing.
        isDelayHitUntilEnd ? void(target.totalDamage += damage) : flurry.deal(*target.object, damage);
        DashThrough(at.XY());
        if (target.slashes++ < maxSlashParticleSpawnEachEnemy) ShowSlash(at);
        // Slashes beyond maxSlashParticleSpawnEachEnemy skip ShowSlash but still count as hits.
        isHitAnything = true;
      }
      // The wait is scaled down to offset the slowed time: 0.2 at a time scale of 0.25 becomes
      // 0.05, which still lasts 0.2 in real time.
      co_await engine::Seconds(unscaledDelayBetweenSlash * timeScaleOnSlash);
    }
    drone->SetAngle(0);
    drone->SetWorldPosition(origin);
    flurry.onReturned();
    co_await engine::Seconds(unscaledDelayAfterSlash * timeScaleOnSlash);
  } else {
    // The caller hears of the return even when there was nothing to slash.
    flurry.onReturned();
  }

  EndSlashing();
  if (isDelayHitUntilEnd) co_await engine::NextTick();
  for (const Target& target : targets) {
    // Targets can vanish before the delayed damage is dealt. The total stays 0 when damage was
    // dealt slash by slash, so nothing is dealt twice.
    if (target.totalDamage > 0 && target.object) flurry.deal(*target.object, target.totalDamage);
  }
  co_await engine::Seconds(delayToFinished);
}

// It lands beyond the target, so that its trail draws the cut.
void FlurrySword::DashThrough(Vec2 target) {
  const Vec2 aim = target + Rules().InCircle(targetPositionRadiusVariance);
  const float overshot = Rules().Range(overshotDistanceRange.x, overshotDistanceRange.y);
  // The heading is taken from the last landing point, so the cuts run on from one another.
  const float heading = AngleOf(aim - drone->WorldPosition().XY());
  const Vec2 to = aim + engine::Direction(heading) * overshot, half = HalfPlayArea();
  // A heading of 90 leaves the drone at angle 0.
  drone->SetAngle(heading - 90);
  // Near an edge the overshoot is cut short: with a half width of 3, a landing at 3.4 becomes 3.
  drone->SetWorldPosition({std::clamp(to.x, -half.x, half.x), std::clamp(to.y, -half.y, half.y)});
}

}  // namespace game::drones
