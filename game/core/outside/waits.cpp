/*
 * Runs routines on a component that act after some frames, once a condition holds, or to freeze
 * time for a while. No routine is started for a condition that already holds or a freeze of no
 * length.
 */
#include "game/core/outside/waits.h"

namespace game {
namespace {

Routine DelayFrames(Action action, int frames) {
  for (int i = 0; i < frames; ++i) co_await engine::NextTick();
  if (action) action();
}
Routine DelayToDoUntil(Action action, std::function<bool()> predicate) {
  const bool met = co_await engine::Until([&predicate] { return predicate(); });
  if (met && action) action();
}
Routine DoQuickStopTime(float seconds) {
  // The request for scale 0 lasts as long as this local, so it must outlive the wait. The wait
  // counts real seconds because game time stands still.
  const engine::Token still = engine::Time().scale.Ask(0);
  co_await engine::RealSeconds(seconds);
}

}  // namespace

RunningRoutine ComponentExtension::WaitFrames(Component& on, Action action, int numFrames) {
  return on.Run(DelayFrames(std::move(action), numFrames));
}
RunningRoutine ComponentExtension::WaitToDoUntil(Component& on, Action action,
                                                 std::function<bool()> predicate) {
  // If the condition holds already, the action runs within this call and the returned routine is
  // empty.
  if (!predicate()) return on.Run(DelayToDoUntil(std::move(action), std::move(predicate)));
  if (action) action();
  return {};
}
RunningRoutine ComponentExtension::QuickStopTime(Component& on, float durationRealtime) {
  return durationRealtime > 0 ? on.Run(DoQuickStopTime(durationRealtime)) : RunningRoutine();
}

}  // namespace game
