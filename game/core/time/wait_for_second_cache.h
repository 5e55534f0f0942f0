// Delayed actions.
#pragma once

#include "engine/object/game.h"

namespace game {

using engine::Component;
using engine::Referable;
using engine::Routine;
using engine::RunningRoutine;

using Action = std::function<void()>;

// Global routines: they outlive their caller and scene changes, and end when the game restarts.
namespace CoroutineHandler {
RunningRoutine StartStaticCoroutine(Routine routine);
void StopAllCoroutine();
}  // namespace CoroutineHandler
namespace CoroutineUtils {
Routine DelaySeconds(Action action, float delay);  // always waits, also for a delay of 0
RunningRoutine PlayCoroutine(Action action, float delay);
}  // namespace CoroutineUtils

// Delayed actions of a component. They are canceled if its object is deactivated first. An action that
// needs no waiting runs inside the call.
namespace ComponentExtension {
RunningRoutine WaitOneFrame(Component& on, Action action);  // at the end of this frame
RunningRoutine WaitToDo(Component& on, Action action, float waitDuration);
}  // namespace ComponentExtension

}  // namespace game
