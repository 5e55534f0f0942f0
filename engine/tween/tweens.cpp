/*
 * Keeps the list of runs and drives them once a frame. Start adds a run and Restart gives it its
 * first values; Tick then moves each by its own kind of time, and End and Complete both close it
 * through Finish. Swings are collected while the tweens move, laid over the finished values at the
 * end of Tick and taken off again in LiftSwings. `holders` maps each claimed property to its runs,
 * so that a new claim can end older rivals.
 */
#include "engine/tween/tweens.h"

#include "engine/object/game.h"

namespace engine {

Tweens& Tweens::Made() { return Exists() ? Get() : App().Add<Tweens>(); }

Tweens::Tweens() {
  App().On(Phase::Tweens, {this, &Tweens::Tick});
  App().On(Phase::AfterPicture, {this, &Tweens::LiftSwings});
  // Otherwise the first tick would count all real time so far as its delta.
  lastReal = Time().realTime;
}

// --- Starting and ending ---

RunningTween Tweens::Start(std::unique_ptr<TweenRun> made, bool paused) {
  if (App().Closing()) return {};
  const std::shared_ptr<TweenRun> run = std::move(made);
  runs.push_back(run);
  RunningTween handle(run);
  // A paused run is only prepared: it claims nothing and reads no start value until it is resumed
  // and ticks.
  if (paused) {
    run->paused = run->running = true;
    run->Prepare(*run);
  } else {
    Restart(run);
  }
  return handle;
}

void Tweens::Restart(const std::shared_ptr<TweenRun>& run) {
  run->Prepare(*run);
  run->elapsed = 0;
  run->running = true;
  run->paused = false;
  // A pledge that is still open is kept, so whoever awaits a run that is restarted midway goes on
  // waiting for it.
  if (run->pledge.Get().Ended()) run->pledge = Pledge();
  // Its first values are there at once. The end of a tween without duration is told in the tweens' turn.
  if (!run->Alive() || !Guarded(run->target.Get(), "a tween", [&] { run->Seek(0, true); })) End(*run);
}

void Tweens::Finish(TweenRun& run, bool ok) {
  if (!run.running) return;
  // Cleared before the callbacks, so that one of them ending this run again returns at once.
  run.running = false;
  run.LetGo();
  run.pledge.End(ok);
  if (!ok) return;
  run.lapped();
  run.ended();
}
void Tweens::End(TweenRun& run) { Finish(run, false); }

void Tweens::Complete(TweenRun& run) {
  if (!run.running) return;
  // An endless tween stops a hair before its lap is over: in lap 3 with seconds 2 that is just
  // under 8, which Seek still counts as lap 3.
  const double end = run.laps < 0 ? run.delay + run.seconds * (run.lap + 1. - 1e-6) : run.Total();
  if (run.Alive()) Guarded(run.target.Get(), "a tween", [&] { run.Seek(end); });
  Finish(run, true);
}

// --- Who moves what ---

void Tweens::Take(TweenRun& run) {
  if (run.added || run.access->property.Empty()) return;
  run.held = TweenRun::Held{run.access->owner->Id(), run.access->property, run.motion->Swings()};
  // A copy, because End leads to LetGo, which erases from this very list and may drop the whole
  // entry.
  const std::vector<TweenRun*> before = holders[*run.held];
  for (TweenRun* other : before) {
    // Steps of one sequence don't end each other, nor do tweens of separate parts, such as x and
    // y. A rival step takes its whole sequence with it.
    if (other->root != run.root && (other->access->parts & run.access->parts)) End(*other->root);
  }
  holders[*run.held].push_back(&run);
}

void Tweens::LetGo(TweenRun& run) {
  if (!run.held) return;
  const auto entry = holders.find(*run.held);
  run.held.reset();
  std::erase(entry->second, &run);
  if (entry->second.empty()) holders.erase(entry);
}

// --- The tick ---

void Tweens::Tick() {
  const double real = Time().realTime, realDelta = real - std::exchange(lastReal, real);
  const size_t count = runs.size();  // new ones begin to move in the next tick
  for (size_t i = 0; i < count; ++i) {
    // Holds the run itself, since a callback may start tweens and so move the list's storage.
    const std::shared_ptr<TweenRun> run = runs[i];
    if (!run->running || run->paused) continue;
    if (!run->Alive()) {
      End(*run);
      continue;
    }
    const double delta = run->time == TimeKind::Game ? Time().delta : realDelta;
    run->elapsed += delta;
    const bool done = run->elapsed >= run->Total() - 1e-6;  // so that sums of ticks don't miss their mark
    const bool ok = Guarded(run->target.Get(), "a tween",
                            [&] { run->Seek(done ? run->Total() : run->elapsed, delta == 0 && !done); });
    if (!ok) {
      // `elapsed` is 0 if a callback has just rewound the run, or if a tween without length waits
      // for time to move; neither is finished here.
      End(*run);
    } else if (done && run->elapsed > 0) {
      Finish(*run, true);
    }
  }
  // Swings on one value stack: 5 with ways 1 and 2 is shown as 6, then 8. `shown` is read back
  // because the setter may store something else than it was given.
  for (Laid& swing : laid) {
    if (!swing.access->owner) continue;
    swing.under = swing.access->get();
    swing.access->set(swing.under + swing.way);
    swing.shown = swing.access->get();
  }
  std::erase_if(runs, [](const std::shared_ptr<TweenRun>& run) {
    return !run->running && !(run->keptFor && *run->keptFor);
  });
}

void Tweens::LiftSwings() {
  // Last laid, first lifted: 8 goes back to 6, then to 5.
  for (size_t i = laid.size(); i-- > 0;) {
    const TweenRun::Access& access = *laid[i].access;
    if (access.owner && access.get() == laid[i].shown)
      access.set(laid[i].under);  // else somebody placed it anew
  }
  laid.clear();
}

// --- Handles ---

std::vector<std::shared_ptr<TweenRun>> Tweens::Of(Name id) const {
  std::vector<std::shared_ptr<TweenRun>> found;
  for (const auto& run : runs) {
    if (run->running && run->id == id) found.push_back(run);
  }
  return found;
}
std::vector<std::shared_ptr<TweenRun>> Tweens::Of(const Referable* object) const {
  std::vector<std::shared_ptr<TweenRun>> found;
  for (const auto& run : runs) {
    if (run->running && (run->group == object || run->Moves(object))) found.push_back(run);
  }
  return found;
}
int Tweens::Count() const {
  return static_cast<int>(
      std::count_if(runs.begin(), runs.end(), [](const auto& run) { return run->running; }));
}

void TweensOf::End() {
  for (const auto& run : found) Tweens::Made().End(*run);
}
void TweensOf::Complete() {
  for (const auto& run : found) Tweens::Made().Complete(*run);
}
void TweensOf::Pause() {
  for (const auto& run : found) run->paused = true;
}
void TweensOf::Resume() {
  for (const auto& run : found) run->paused = false;
}

bool RunningTween::Running() const {
  const std::shared_ptr<TweenRun> held = run.lock();
  return held && held->running;
}
void RunningTween::End() {
  if (const auto held = run.lock()) Tweens::Made().End(*held);
}
void RunningTween::Complete() {
  if (const auto held = run.lock()) Tweens::Made().Complete(*held);
}
void RunningTween::Pause() {
  if (const auto held = run.lock()) held->paused = true;
}
void RunningTween::Resume() {
  if (const auto held = run.lock()) held->paused = false;
}
void RunningTween::Rewind() {
  const auto held = run.lock();
  if (!held) return;
  // GoBack needs `begun` and `last`, which Reset clears.
  held->GoBack();
  held->Reset();
  held->elapsed = 0;
  held->running = held->paused = true;
}
void RunningTween::Restart() {
  const auto held = run.lock();
  if (!held) return;
  Tweens::Made().Restart(held);
  // Restart may have made a new pledge, so the old outcome would no longer tell of this run.
  outcome = held->pledge.Get();
}

}  // namespace engine
