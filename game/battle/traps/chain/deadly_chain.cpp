/*
 * Runs the chain's life as several routines that StartMoveWithConfig launches together: one steps
 * the object along its way, one cycles its scale, one cycles its angle, one builds the lines
 * between the joints and one switches the trails on. They don't wait for each other; they share
 * the object's transform and the time stamps behind the Progress getters. Joints poll those
 * getters for their color, while bridges are told of scale changes by events. SetUp has to come
 * first, because the travel reads the angle it stores. The life ends when a step has carried the
 * whole figure past the edge it heads for.
 */
#include "game/battle/traps/chain/deadly_chain.h"

#include "game/battle/field/danger_zone.h"
#include "game/battle/fight/motion/owned_tween.h"
#include "game/core/play_area.h"

namespace game::traps {

using engine::Time;
using fight::Owned;

DESCRIBE(TrapDeadlyChainPresetMove, moveStepEase, moveStepDuration, durationWaitBetweenStep,
         moveStepDistance);
DESCRIBE(TrapDeadlyChainPresetScale, easeChangeScale, scaleSequence, durationChangeScale,
         durationWaitChangeScale);
DESCRIBE(TrapDeadlyChainPresetRotate, easeChangeAngle, rotateAngleSequence, durationChangeAngle,
         durationWaitChangeAngle);
DESCRIBE(TrapDeadlyChainJoint, vfxControl, trail, gradientWaitRotate);
DESCRIBE(TrapDeadlyChainBridge, lineRenderer, colorKeepScale, colorScaleUp, colorScaleDown);
DESCRIBE(TrapDeadlyChain, presetMove, presetScale, presetRotate, trapSize, isClosed, joints, prefabBridge,
         enableTrails, edgeCollider, updateColliderInterval);

// The sign only gives the direction, so the size alone counts: -0.5 is a turn, 0.4 is none. The
// test sees the angle as the preset has it, before the multiplier.
static bool IsTurn(float angle) { return std::abs(angle) >= 0.5f; }  // smaller ones are skipped

void TrapDeadlyChainJoint::SetUp(TrapDeadlyChain& chain) {
  trapDeadlyChain = &chain;
  SetEnabled(true);
}

// Clears whether it turns the trail on or off, so that points from an earlier place are not joined
// to the new one.
void TrapDeadlyChainJoint::SetEnableTrail(bool on) {
  trail->Clear();
  trail->SetEnabled(on);
}

void TrapDeadlyChainJoint::Update() {
  if (!trapDeadlyChain) return;
  const TrapDeadlyChain& chain = *trapDeadlyChain;
  // The wait runs through the gradient from 0 to 1 and the turn from 1 to 0: a quarter into a turn
  // reads it at 0.75. A chain that never turns has no wait duration, so its progress is 1 and the
  // joint rests on the gradient's last color.
  const Color color =
      gradientWaitRotate.At(chain.IsRotating() ? 1 - chain.ProgressRotating() : chain.ProgressWaitRotate());
  vfxControl->SetColor(color);
  trail->colors = engine::Gradient{{0, color}, {1, Color{color.r, color.g, color.b, 0}}};
}

// Called once for each bridge, right after it is cloned; a second call would add the handlers
// again.
void TrapDeadlyChainBridge::SetUp(TrapDeadlyChain& chain, const TrapDeadlyChainJoint& start,
                                  const TrapDeadlyChainJoint& end) {
  chain.startedScaleUp.Add(this, &TrapDeadlyChainBridge::ChangeColorScaleUp);
  chain.startedScaleDown.Add(this, &TrapDeadlyChainBridge::ChangeColorScaleDown);
  chain.startedKeepScale.Add(this, &TrapDeadlyChainBridge::ChangeColorKeepScale);
  // Both positions are relative to the chain, and the line's points are relative to the start
  // joint: joints at (1, 0) and (1, 3) give the points (0, 0) and (0, 3). The line then follows
  // the chain's scale and angle by itself, but not a joint that is moved later.
  const Vec3 way = end.object->Position() - start.object->Position();
  object->SetPosition(start.object->Position());
  lineRenderer->points = {Vec3{}, way};
  if (auto* danger = Get<DangerZone>()) danger->to = way.XY();
}

void TrapDeadlyChain::SetUp(const TrapData& data, TrapCallback onDisabled, bool start) {
  // The base gets false because the position and mainAngle are not set yet; the start is made at
  // the end instead.
  TrapGeneralBase::SetUp(data, std::move(onDisabled), false);
  dropRatio = -1;
  // Lifts the chain until it is wholly above the top edge, so that it doesn't pop up in view. With
  // the edge at 5 and a half height of 2, a record at 3 starts at 7, and one at 9 stays there.
  object->SetWorldPosition(
      {data.pos.x, std::max(data.pos.y, UIPosToWorld::Get().yMax + trapSize.y), data.pos.z});
  mainAngle = data.angle;
  if (start) StartMove();
}

void TrapDeadlyChain::StartMoveWithConfig(const MoveConfig& config) {
  const float distance = presetMove->moveStepDistance * config.moveDistanceMul;
  // The speeds are divisors further down, and a step of 0 would never carry the chain off the
  // screen. The speeds for pulsing and turning matter only if the chain does so, hence the two
  // conditions.
  if (std::min({distance, config.moveSpeedMul, config.scale}) <= 0 ||
      (Pulses() && config.scaleSpeedMul <= 0) || (Turns(config) && config.rotateSpeedMul <= 0))
    return Reject("its step, its scale or one of its speeds is not above 0");
  for (const auto& joint : joints) joint->SetUp(*this);
  Run(BuildBridges());
  // Puts the last update further back than the interval, so that the throttle lets the next call
  // through and the collider has its points from the start.
  lastTimeUpdateCollider = Time().realTime - updateColliderInterval - 1;
  UpdateCollider();
  Run(Travel(distance, config.moveSpeedMul));
  Run(Pulse(config));
  Run(Turn(config));
  Run(ShowTrails());
}

// One in each tick. A life that ends early leaves the rest to the next.
Routine TrapDeadlyChain::BuildBridges() {
  // Five joints need 4 bridges when open and 5 when closed; fewer than two joints need none.
  const size_t count = joints.size() < 2 ? 0 : joints.size() - (isClosed ? 0 : 1);
  for (size_t i = bridges.size(); i < count; ++i) {
    bridges.emplace_back(engine::Clone(*prefabBridge, {.parent = object}).Get<TrapDeadlyChainBridge>());
    // The remainder matters for the last bridge of a closed chain: of 5 joints, bridge 4 runs from
    // joint 4 back to joint 0.
    bridges.back()->SetUp(*this, *joints[i], *joints[(i + 1) % joints.size()]);
    co_await engine::NextTick();
  }
}

Routine TrapDeadlyChain::Travel(float distance, float speed) {
  const TrapDeadlyChainPresetMove preset = *presetMove;
  const Vec2 way = engine::Direction(mainAngle);
  // The edge is checked after each whole step, so the chain may travel up to one step further than
  // needed.
  do {
    // Speed shortens the wait as well as the move: at speed 2 a step of 1 second takes 0.5. The
    // preset's default wait of -1 is clamped to no delay.
    co_await Owned(engine::Tween(object)
                       .MoveBy(way * distance, preset.moveStepDuration / speed)
                       .Ease(preset.moveStepEase)
                       .Delay(std::max(0.f, preset.durationWaitBetweenStep / speed)));
  } while (!HasLeft(way));
  Explosion();
}

// Only the edges that the chain heads for count. Otherwise one that starts above the screen on its
// way down would be gone at once. The margin grows with the current scale: a low edge at -5, a
// half height of 1 and a scale of 2 let it go below -7.
bool TrapDeadlyChain::HasLeft(Vec2 way) const {
  const Vec2 at = object->WorldPosition().XY();
  const Vec2 margin{trapSize.x * object->Scale().x, trapSize.y * object->Scale().y};
  const Rect& area = UIPosToWorld::Get().worldRect;
  const Vec2 low = area.Min() - margin, high = area.Max() + margin;
  return (way.y < 0 && at.y < low.y) || (way.x < 0 && at.x < low.x) || (way.x > 0 && at.x > high.x) ||
         (way.y > 0 && at.y > high.y);
}

bool TrapDeadlyChain::Pulses() const { return presetScale && !presetScale->scaleSequence.empty(); }

Routine TrapDeadlyChain::Pulse(MoveConfig config) {
  // Cleared first, since a chain without a pulse returns early and would keep the durations of an
  // earlier life.
  durationChangeScale = durationWaitChangeScale = 0;
  if (!Pulses()) {
    object->SetScale(config.scale);
    startedKeepScale.Raise();
    co_return;
  }
  const TrapDeadlyChainPresetScale preset = *presetScale;
  const std::vector<float>& sizes = preset.scaleSequence;
  const int count = static_cast<int>(sizes.size());
  durationChangeScale = preset.durationChangeScale / config.scaleSpeedMul;
  durationWaitChangeScale = preset.durationWaitChangeScale / config.scaleSpeedMul;
  // The first size and the events go by the start index clamped, the later sizes by that index wrapped.
  int current = std::clamp(config.startScaleIndex, 0, count - 1);
  // The second remainder brings negative indices into range, as % keeps the sign. With 3 sizes, a
  // start of -1 gives current 0 and next 2, a start of 4 gives 2 and 1; a start within range gives
  // the same index for both.
  int next = (config.startScaleIndex % count + count) % count;
  object->SetScale(sizes[current] * config.scale);
  while (true) {
    timeStartScale = Time().time;
    startedKeepScale.Raise();
    if (durationWaitChangeScale > 0) co_await engine::Seconds(durationWaitChangeScale);

    // One stamp serves both phases, so it is set anew here, and each scale getter has a meaning
    // only during its own phase.
    timeStartScale = Time().time;
    const float before = sizes[current];
    current = (current + 1) % count, next = (next + 1) % count;
    (before < sizes[current]   ? startedScaleUp
     : before > sizes[current] ? startedScaleDown
                               : startedKeepScale)
        .Raise();
    // The collider is offered an update at each tween step; its own interval decides which of them
    // do any work.
    co_await Owned(engine::Tween(object)
                       .ScaleTo(sizes[next] * config.scale, durationChangeScale)
                       .Ease(preset.easeChangeScale)
                       .OnStep(this, [this](float) { UpdateCollider(); }));
  }
}

// Turn relies on this answer: with no angle large enough, its endless loop would skip every entry
// and never reach a co_await.
bool TrapDeadlyChain::Turns(const MoveConfig& config) const {
  return presetRotate && config.rotateAngleMultiplier != 0 &&
         std::ranges::any_of(presetRotate->rotateAngleSequence, &IsTurn);
}

Routine TrapDeadlyChain::Turn(MoveConfig config) {
  object->SetAngle(config.startAngle);
  durationChangeAngle = durationWaitChangeAngle = 0;
  // A life can end in the middle of a turn, so the flag may still be set from the last one.
  isRotating = false;
  if (!Turns(config)) co_return;
  const TrapDeadlyChainPresetRotate preset = *presetRotate;
  durationChangeAngle = preset.durationChangeAngle / config.rotateSpeedMul;
  durationWaitChangeAngle = preset.durationWaitChangeAngle / config.rotateSpeedMul;
  while (true) {
    for (const float angle : preset.rotateAngleSequence) {
      // A skipped entry costs no wait either.
      if (!IsTurn(angle)) continue;
      timeStartRotate = Time().time, isRotating = false;
      if (durationWaitChangeAngle > 0) co_await engine::Seconds(durationWaitChangeAngle);
      timeStartRotate = Time().time, isRotating = true;
      // Turns are relative and add up: {90, -45} with a multiplier of 2 turns by 180, then back by
      // 90. A negative multiplier mirrors the sequence.
      co_await Owned(engine::Tween(object)
                         .TurnBy(angle * config.rotateAngleMultiplier, durationChangeAngle)
                         .Ease(preset.easeChangeAngle));
    }
  }
}

// Waits until the start position, scale and angle have taken effect, so that the trails don't
// record the jump to them.
Routine TrapDeadlyChain::ShowTrails() {
  co_await engine::NextTick();
  co_await engine::NextStep();
  for (const auto& joint : joints) joint->SetEnableTrail(enableTrails);
}

// Throttled by real time, so lastTimeUpdateCollider must come from that clock too. A closed chain
// repeats its first point to shut the outline: 4 joints give 5 points.
void TrapDeadlyChain::UpdateCollider() {
  if (Time().realTime - lastTimeUpdateCollider <= updateColliderInterval) return;
  lastTimeUpdateCollider = Time().realTime;
  std::vector<Vec2>& points = edgeCollider->points;
  points.clear();
  for (const auto& joint : joints) points.push_back(joint->object->Position().XY());
  if (isClosed && !points.empty()) points.push_back(points.front());
}

// Without a duration there is nothing to divide by, so the caller names the result: 1 for a wait
// that is over, 0 for a change that never begins. The result isn't clamped and passes 1 once the
// duration is exceeded.
float TrapDeadlyChain::Progress(double start, float duration, float withoutDuration) {
  return duration > 0 ? static_cast<float>(Time().time - start) / duration : withoutDuration;
}

void TrapDeadlyChain::Disabled() {
  TrapGeneralBase::Disabled();
  for (const auto& joint : joints) {
    // A joint may already be gone by now, hence the check. The bridges are left alone, as the next
    // life uses them again.
    if (joint) joint->SetEnableTrail(false);
  }
}

}  // namespace game::traps
