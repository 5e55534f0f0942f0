// More waits and delayed actions: for code outside this repository. The game calls none of them.
#pragma once

#include "game/core/time/wait_for_second_cache.h"

namespace game {

// A wait is a small value, so nothing is actually cached: each call makes a new one.
namespace WaitForSecondCache {
inline engine::Seconds GetWFSCache(float seconds) { return engine::Seconds(seconds); }
inline engine::Seconds GetWFSDontCache(float seconds) { return engine::Seconds(seconds); }
inline engine::RealSeconds GetWFSRCache(float seconds) { return engine::RealSeconds(seconds); }
inline engine::EndOfFrame GetWaitEndFrame() { return {}; }
}  // namespace WaitForSecondCache

namespace CoroutineHandler {
inline void StopStaticCoroutine(RunningRoutine routine) { routine.Stop(); }
}  // namespace CoroutineHandler

namespace ComponentExtension {
RunningRoutine WaitFrames(Component& on, Action action, int numFrames);
RunningRoutine WaitToDoUntil(Component& on, Action action, std::function<bool()> predicate);
// Hit stop: freezes game time for so many real seconds, or until the component is switched off.
RunningRoutine QuickStopTime(Component& on, float durationRealtime);
}  // namespace ComponentExtension

}  // namespace game
