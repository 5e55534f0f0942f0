// Waits and delays under the names that the game uses.
#pragma once

#include "engine/object/game.h"

namespace game {

using engine::Component;
using engine::Referable;
using engine::Routine;
using engine::RunningRoutine;

// A wait is a small value, so nothing is actually cached: each call makes a new one.
namespace WaitForSecondCache {
inline engine::Seconds GetWFSCache(float seconds) { return engine::Seconds(seconds); }
inline engine::Seconds GetWFSDontCache(float seconds) { return engine::Seconds(seconds); }
inline engine::RealSeconds GetWFSRCache(float seconds) { return engine::RealSeconds(seconds); }
inline engine::EndOfFrame GetWaitEndFrame() { return {}; }
}  // namespace WaitForSecondCache

using Action = std::function<void()>;

// Global routines: they outlive their caller and scene changes, and end when the game restarts.
namespace CoroutineHandler {
RunningRoutine StartStaticCoroutine(Routine routine);
void StopAllCoroutine();
inline void StopStaticCoroutine(RunningRoutine routine) { routine.Stop(); }
}  // namespace CoroutineHandler
namespace CoroutineUtils {
Routine DelaySeconds(Action action, float delay);  // always waits, also for a delay of 0
RunningRoutine PlayCoroutine(Action action, float delay);
}  // namespace CoroutineUtils

// Delayed actions of a component. They are cancelled if its object is deactivated first. An action that
// needs no waiting runs inside the call.
namespace ComponentExtension {
RunningRoutine WaitOneFrame(Component& on, Action action);  // at the end of this frame
RunningRoutine WaitFrames(Component& on, Action action, int numFrames);
RunningRoutine WaitToDo(Component& on, Action action, float waitDuration);
RunningRoutine WaitToDoUntil(Component& on, Action action, std::function<bool()> predicate);
// Hit stop: freezes game time for so many real seconds, or until the component is switched off.
RunningRoutine QuickStopTime(Component& on, float durationRealtime);
}  // namespace ComponentExtension

}  // namespace game
