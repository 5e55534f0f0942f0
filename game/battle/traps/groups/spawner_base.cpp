/*
 * Runs the life of a trap group: a start, one end of the emitting, and a separate notice that the
 * traps are gone. Finishing and canceling compete for one flag, so only the first of them takes
 * effect after a start. A composite passes its metric and its start on to its children, and works
 * out its own end and notice from their state whenever one of them reports.
 */
#include "game/battle/traps/groups/spawner_base.h"

namespace game::traps {

DESCRIBE(TrapGroupSpawnerMetric, duration, damage, health, speed, difficulty);
DESCRIBE(TrapGroupSpawnerMetricCurve, duration, damage, health, speed, difficulty);
DESCRIBE(TrapGroupSpawnerComposite::ChildSpawnerConfig, spawner, isScaleMetric, metricScale);
DESCRIBE(TrapGroupSpawnerComposite, childSpawners);

TrapGroupSpawnerMetric TrapGroupSpawnerMetric::Scale(const TrapGroupSpawnerMetric& by) const {
  return {duration * by.duration, damage * by.damage, health * by.health, speed * by.speed,
          difficulty * by.difficulty};
}

TrapGroupSpawnerMetric TrapGroupSpawnerMetricCurve::GetMetric(float progress) const {
  // Filled by position, so the order must stay that of the struct's fields.
  return {duration(progress), damage(progress), health(progress), speed(progress), difficulty(progress)};
}

void TrapGroupSpawnerBase::StartSpawn(engine::Callback<> onFinished, engine::Callback<> onCanceled,
                                      engine::Callback<> onAllDisappeared) {
  onFinishedSpawning = std::move(onFinished);
  onCanceledSpawning = std::move(onCanceled);
  onAllTrapDisappeared = std::move(onAllDisappeared);
  // Flag and callbacks are set before OnStartSpawn, since a spawner may finish or lose its last
  // trap inside it.
  isSpawning = true;
  OnStartSpawn();
}

void TrapGroupSpawnerBase::FinishSpawn() {
  // Clearing the flag first makes any further finish or cancel return here, even one made from the
  // hook or the callback below.
  if (!std::exchange(isSpawning, false)) return;
  OnFinishedSpawn();
  onCanceledSpawning = {};
  // Moved out before the call, so that a callback which starts the group again does not lose the
  // new callbacks.
  std::exchange(onFinishedSpawning, {})();
}

void TrapGroupSpawnerBase::CancelSpawn() {
  if (!std::exchange(isSpawning, false)) return;
  OnCanceledSpawn();
  onFinishedSpawning = {};
  std::exchange(onCanceledSpawning, {})();
}

void TrapGroupSpawnerComposite::SetUpMetric(const TrapGroupSpawnerMetric& to) {
  metric = to;
  for (const ChildSpawnerConfig& child : childSpawners)
    child.spawner->SetUpMetric(child.isScaleMetric ? metric.Scale(child.metricScale) : metric);
}

void TrapGroupSpawnerComposite::OnStartSpawn() {
  // Holds back both checks while children start. If the first of two ended at once, the second,
  // not yet started, would count as ended too and finish the group early.
  isSpawningChild = isHaveAnyTrapActive = true;
  isCanceled = false;
  SetUpMetric(metric);
  const engine::Callback<> ended(this, &TrapGroupSpawnerComposite::CheckChildrenEnded);
  for (const ChildSpawnerConfig& child : childSpawners)
    child.spawner->StartSpawn(ended, ended, {this, &TrapGroupSpawnerComposite::CheckChildrenTraps});
  isSpawningChild = false;
  // Makes up for the checks held back above. A composite without children finishes and reports
  // here at once.
  CheckChildrenEnded();
  CheckChildrenTraps();
}

void TrapGroupSpawnerComposite::OnCanceledSpawn() {
  // Set before the children are canceled, as each of them reports its end and CheckChildrenEnded
  // must not take that for a finish.
  isCanceled = true;
  for (const ChildSpawnerConfig& child : childSpawners) child.spawner->CancelSpawn();
}

void TrapGroupSpawnerComposite::CheckChildrenEnded() {
  const auto spawns = [](const ChildSpawnerConfig& child) { return child.spawner->IsSpawning(); };
  if (!isSpawningChild && !isCanceled && std::ranges::none_of(childSpawners, spawns)) FinishSpawn();
}

void TrapGroupSpawnerComposite::CheckChildrenTraps() {
  const auto goesOn = [](const ChildSpawnerConfig& child) {
    return child.spawner->IsSpawning() || child.spawner->IsHaveAnyTrapActive();
  };
  if (isSpawningChild || std::ranges::any_of(childSpawners, goesOn)) return;
  // Cleared before the notice: a composite above this one asks IsHaveAnyTrapActive from within
  // that callback.
  isHaveAnyTrapActive = false;
  NotifyAllTrapDisappeared();
}

}  // namespace game::traps
