// Waits and delays under the names that the game uses.
#pragma once

#include "engine/object/game.h"

namespace game {

using engine::Component;
using engine::Referable;
using engine::Routine;
using engine::RunningRoutine;

// A wait is a small value, so the shared ones are simply made anew.
namespace WaitForSecondCache {
inline engine::Seconds GetWFSCache(float seconds) { return engine::Seconds(seconds); }
inline engine::Seconds GetWFSDontCache(float seconds) { return engine::Seconds(seconds); }
inline engine::RealSeconds GetWFSRCache(float seconds) { return engine::RealSeconds(seconds); }
inline engine::EndOfFrame GetWaitEndFrame() { return {}; }
}  // namespace WaitForSecondCache

using Action = std::function<void()>;

// Routines that outlast whoever asked for them, and scenes too.
namespace CoroutineHandler {
RunningRoutine StartStaticCoroutine(Routine routine);
void StopAllCoroutine();  // all that were started here
inline void StopStaticCoroutine(RunningRoutine routine) { routine.Stop(); }
}  // namespace CoroutineHandler
namespace CoroutineUtils {
RunningRoutine PlayCoroutine(Action action, float delay);
}

// What a component does later. It is not done if the component's object is inactive by then. An action that
// needs no waiting runs inside the call.
namespace ComponentExtension {
RunningRoutine WaitOneFrame(Component& on, Action action);  // at the end of this frame
RunningRoutine WaitFrames(Component& on, Action action, int numFrames);
RunningRoutine WaitToDo(Component& on, Action action, float waitDuration);
RunningRoutine WaitToDoUntil(Component& on, Action action, std::function<bool()> predicate);
// The game stands still for so long in real time, or until the component is switched off.
RunningRoutine QuickStopTime(Component& on, float durationRealtime);
}  // namespace ComponentExtension

}  // namespace game
