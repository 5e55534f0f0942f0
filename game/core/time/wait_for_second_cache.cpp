/*
 * Runs actions after a wait, either on one host shared by the whole app or on a component. Both
 * ways use the same DelaySeconds routine and differ in who runs it, which decides when it is
 * canceled. An empty action is accepted and does nothing.
 */
#include "game/core/time/wait_for_second_cache.h"
#include "engine/object/scoped.h"

namespace game {

// Owns the static routines, so that StopAllCoroutine can end them together without touching those
// of components.
static engine::Scoped<engine::Referable> coroutineHost(engine::Scope::App);

RunningRoutine CoroutineHandler::StartStaticCoroutine(Routine routine) {
  return engine::Routines::Get().Start(std::move(routine), &*coroutineHost, engine::Lasts::Life);
}
void CoroutineHandler::StopAllCoroutine() { engine::Routines::Get().StopAll(*coroutineHost); }
namespace {

void Do(const Action& action) {
  if (action) action();
}

// The action is taken by value, since the routine goes on after the caller has returned and a
// reference could dangle.
Routine DelayOneFrame(Action action) {
  co_await engine::EndOfFrame();
  Do(action);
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
RunningRoutine ComponentExtension::WaitToDo(Component& on, Action action, float waitDuration) {
  // With a duration of 0 or less the action has already run on return, and the handle is an empty
  // one.
  if (waitDuration > 0) return on.Run(CoroutineUtils::DelaySeconds(std::move(action), waitDuration));
  Do(action);
  return {};
}
}  // namespace game
