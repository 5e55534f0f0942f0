/*
 * Starts, stops and clears engine trails, and gives one of them a collider. StartEffect wipes the
 * old trail and enables the component, whose Update then copies the trail's points at an interval
 * until StopEffect disables it again. The small components wipe a trail around the moment their
 * object is enabled or disabled.
 */
#include "game/fx/trails/trail_controls.h"

#include "engine/time/clock.h"
#include "game/core/time/wait_for_second_cache.h"

namespace game {

DESCRIBE(CollideableTrail, collider, head, trail, vfxl, timeControlledVfxs, trailTimeAdditionalOffset,
         intervalUpdateCollider, StopEffect);
DESCRIBE(DelayTrailOneFrame, EnableTrails);
DESCRIBE(TrailClearer, clearOnEnable, clearOnDisable, ClearTrail);
DESCRIBE(KtClearOneTrail);
DESCRIBE(KtClearTrail, trails);
DESCRIBE(KtSetTrailSizeByScale, byOnTransform, scaleDefault);

void CollideableTrail::StartEffect(float decayTime, engine::Callback<engine::SceneObject*> touched) {
  object->SetWorldPosition({});
  onTriggerEntered = std::move(touched);
  trail->time = trailTimeAdditionalOffset + decayTime;
  for (const engine::Ref<Effect>& effect : timeControlledVfxs) effect->SetSeconds(decayTime);
  ParticleSystemExtension::PlayIfExisted(vfxl.Get());
  SetRunning(true);
  nextTimeUpdateCollider = engine::Time().time + intervalUpdateCollider;
}

void CollideableTrail::StopEffect() {
  onTriggerEntered = {};
  ParticleSystemExtension::StopIfExisted(vfxl.Get());
  SetRunning(false);
}

// Either way the collider goes off, since it may still hold the previous run's points; the first
// Update past the interval refills it and turns it on.
void CollideableTrail::SetRunning(bool running) {
  trail->Clear();
  trail->emitting = running;
  collider->SetEnabled(false);
  SetEnabled(running);
}

void CollideableTrail::Update() {
  if (engine::Time().time <= nextTimeUpdateCollider) return;
  nextTimeUpdateCollider = engine::Time().time + intervalUpdateCollider;
  collider->points.clear();
  for (const engine::Trail::Point& point : trail->Points()) collider->points.push_back(point.at.XY());
  // Joins the last trail point to the tip. Without trail points this is the only one, which makes
  // no edge, so the collider stays off.
  collider->points.push_back(head->WorldPosition().XY());
  collider->SetEnabled(!trail->Points().empty());
}

void DelayTrailOneFrame::Enabled() {
  Get<engine::Trail>()->emitting = false;
  ComponentExtension::WaitOneFrame(*this, [this] { EnableTrails(); });
}

void DelayTrailOneFrame::EnableTrails() {
  Get<engine::Trail>()->Clear();
  Get<engine::Trail>()->emitting = true;
}

void KtClearOneTrail::ClearTrail() {
  if (auto* trail = Get<engine::Trail>()) trail->Clear();
}

void KtClearTrail::ClearTrail() {
  for (const engine::Ref<engine::Trail>& trail : trails) {
    if (trail) trail->Clear();
  }
}

}  // namespace game
