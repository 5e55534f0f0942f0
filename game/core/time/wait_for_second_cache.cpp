#include "game/core/time/wait_for_second_cache.h"
#include "engine/object/scoped.h"

namespace game {

static engine::Scoped<engine::Referable> coroutineHost(engine::Scope::App);

RunningRoutine CoroutineHandler::StartStaticCoroutine(Routine routine) {
  return engine::Routines::Get().Start(std::move(routine), &*coroutineHost, engine::Lasts::Life);
}
void CoroutineHandler::StopAllCoroutine() { engine::Routines::Get().StopAll(*coroutineHost); }
namespace {

void Do(const Action& action) {
  if (action) action();
}

Routine DelayOneFrame(Action action) {
  co_await engine::EndOfFrame();
  Do(action);
}
Routine DelayFrames(Action action, int frames) {
  for (int i = 0; i < frames; ++i) co_await engine::NextTick();
  Do(action);
}
Routine DelayToDoUntil(Action action, std::function<bool()> predicate) {
  const bool met = co_await engine::Until([&predicate] { return predicate(); });
  if (met) Do(action);
}
Routine DoQuickStopTime(float seconds) {
  const engine::Token still = engine::Time().scale.Ask(0);
  co_await engine::RealSeconds(seconds);
}

}  // namespace

Routine CoroutineUtils::DelaySeconds(Action action, float delay) {
  co_await engine::Seconds(delay);
  Do(action);
}
RunningRoutine CoroutineUtils::PlayCoroutine(Action action, float delay) {
  return CoroutineHandler::StartStaticCoroutine(DelaySeconds(std::move(action), delay));
}

RunningRoutine ComponentExtension::WaitOneFrame(Component& on, Action action) {
  return on.Run(DelayOneFrame(std::move(action)));
}
RunningRoutine ComponentExtension::WaitFrames(Component& on, Action action, int numFrames) {
  return on.Run(DelayFrames(std::move(action), numFrames));
}
RunningRoutine ComponentExtension::WaitToDo(Component& on, Action action, float waitDuration) {
  if (waitDuration > 0) return on.Run(CoroutineUtils::DelaySeconds(std::move(action), waitDuration));
  Do(action);
  return {};
}
RunningRoutine ComponentExtension::WaitToDoUntil(Component& on, Action action,
                                                 std::function<bool()> predicate) {
  if (!predicate()) return on.Run(DelayToDoUntil(std::move(action), std::move(predicate)));
  Do(action);
  return {};
}
RunningRoutine ComponentExtension::QuickStopTime(Component& on, float durationRealtime) {
  return durationRealtime > 0 ? on.Run(DoQuickStopTime(durationRealtime)) : RunningRoutine();
}

}  // namespace game
