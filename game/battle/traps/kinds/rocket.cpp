/*
 * Flies a rocket after a warning, unless something ends it first. StartFromLevel goes through
 * Setup, which fixes the start with SetRightPos before ShowWarning runs Fly, and Fly leaves when
 * the flight is done. Coll or Explosion may cut that short; isSpent lets the first of them win
 * until Enabled resets it for the next life.
 */
#include "game/battle/traps/kinds/rocket.h"

#include "engine/collision/collider.h"
#include "engine/tween/tween.h"
#include "game/battle/fight/motion/owned_tween.h"
#include "game/battle/traps/trap_effects.h"
#include "game/core/play_area.h"
#include "game/core/util/effects.h"

namespace game::traps {

DESCRIBE(RocketTrap, distanceAttack, warningIcon, linePS, expPS, rends, sfxExp);

void RocketTrap::StartFromLevel(const TrapData& data) {
  Setup(data.pos.x, data.pos.y, data.distanceAttack, data.angle, {});
}

// The flight time isn't a parameter, yet Fly uses timeMove, so a direct caller has to set it
// itself.
void RocketTrap::Setup(float x, float y, float distance, float angle, TrapCallback onDisappeared) {
  object->SetWorldPosition({x, y, 0});
  object->SetAngle(angle);
  SetRightPos();
  distanceAttack = distance;
  callbackOnDisabled = std::move(onDisappeared);
  ShowWarning();
}

// Along its axis to the border of the play area: just outside from within, just inside from without.
void RocketTrap::SetRightPos() {
  constexpr int kMostSteps = 101;
  Vec3 at = object->WorldPosition();
  const bool beganInside = UIPosToWorld::IsInsideScreen(at);
  const Vec3 step = object->Up() * (beganInside ? 0.5f : -0.5f);
  // Half a unit a step: from 1.2 units inside the border, measured along the axis, it takes 3
  // steps and ends 0.3 outside. After 101 steps, 50.5 units, it stays where it has got to.
  for (int i = 0; i < kMostSteps && UIPosToWorld::IsInsideScreen(at) == beganInside; ++i) at += step;
  object->SetWorldPosition(at);
}

void RocketTrap::ShowWarning() {
  StopRoutines();  // an earlier flight would switch it off in the middle of this one
  warningIcon->SetActive(true);
  ParticleSystemExtension::PlayIfExisted(linePS.Get());
  Run(Fly());
}

Routine RocketTrap::Fly() {
  co_await engine::Seconds(2.5f);
  warningIcon->SetActive(false);
  SoundFxToPlay{.sound = "TrapRocket_2", .randomSounds = {}}.PlaySound();
  const Vec3 end = object->WorldPosition() - object->Up() * distanceAttack;
  co_await fight::Owned(engine::Tween(object).InWorld().MoveTo(end, timeMove).Ease(engine::Ease::Linear));
  Leave();
}

void RocketTrap::Coll() {
  constexpr float kEffectSeconds = 1;
  if (std::exchange(isSpent, true)) return;
  StopRoutines();
  warningIcon->SetActive(false);
  SwitchOff({linePS.Get()});
  for (const Ref<engine::Drawer>& rend : rends) rend->SetEnabled(false);
  Get<engine::Collider>()->SetEnabled(false);
  sfxExp.PlaySound();
  // The object stays on for this second with its renderers off, which gives the sound and the
  // effect that Explosion adds time to play.
  After<TrapBase>(kEffectSeconds, &RocketTrap::Leave);
}

void RocketTrap::Explosion() {
  // Coll returns silently on a spent rocket, so without this check the explosion effect would play
  // again.
  if (isSpent) return;
  Coll();
  ParticleSystemExtension::PlayIfExisted(expPS.Get());
}

void RocketTrap::Enabled() {
  TrapBase::Enabled();
  isSpent = false;
  for (const Ref<engine::Drawer>& rend : rends) rend->SetEnabled(true);
}

void RocketTrap::Disabled() {
  // Before the base call, which reports the trap to its callback.
  SwitchOff({linePS.Get(), expPS.Get()});
  TrapBase::Disabled();
}

}  // namespace game::traps
