/*
 * Combines the registered time scales into one target and moves the engine's scale there. Each
 * change of `requests` ends in Combine, which computes the target and, while the game runs, starts
 * Move or applies it directly. Apply alone touches the engine's scale. A pause sets it to 1
 * without forgetting the requests.
 */
#include "game/core/time/time_control.h"

#include "engine/object/math_values.h"

#include "game/core/game_event_manager.h"

namespace game {

DESCRIBE(TimeControl, keepAcrossScenes, isUseMinTime, isUseTween, durationTweenScaling, easeTweenScaling);

void TimeControl::RegisterTimeScale(int id, float scale) {
  std::erase_if(requests, [&](const Request& request) { return request.id == id; });
  requests.push_back({id, scale, {}, false});
  Combine();
}

int TimeControl::RegisterTimeScale(float scale) {
  // Component ids count up from 1, these down from -1.
  int id = -1;
  // Takes the first free id: with -1 and -3 in use, it is -2. An id that was unregistered can thus
  // be given out again.
  while (
      std::any_of(requests.begin(), requests.end(), [&](const Request& request) { return request.id == id; }))
    --id;
  RegisterTimeScale(id, scale);
  return id;
}

void TimeControl::RegisterTimeScale(engine::Component* owner, float scale) {
  std::erase_if(requests, [&](const Request& request) { return request.id == owner->Id(); });
  requests.push_back({owner->Id(), scale, owner, true});
  Combine();
}

void TimeControl::UnregisterTimeScale(int id) {
  std::erase_if(requests, [&](const Request& request) { return request.id == id; });
  Combine();
}

void TimeControl::ClearAllTimeScaleModify() {
  requests.clear();
  Combine();
}

void TimeControl::Combine() {
  // 1 takes part in the comparison. Of 0.5 and 0.2 the slowest is 0.2, but a lone 2 has no effect
  // unless the fastest counts.
  timeScale = 1;
  for (const Request& request : requests) {
    timeScale = isUseMinTime ? std::min(timeScale, request.scale) : std::max(timeScale, request.scale);
  }
  // The target is kept up to date during a pause, for Resumed to apply.
  if (!gameRuns) return;
  moving.Stop();
  if (isUseTween && durationTweenScaling > 0) {
    // Starts from the scale in force, so a move from 1 to 0.2 that is interrupted at 0.6 goes on
    // from 0.6 without a jump.
    moving = Run(Move(applied));
  } else {
    Apply(timeScale);
  }
}

engine::Routine TimeControl::Move(float from) {
  const double start = engine::Time().realTime;
  while (true) {
    // Measured in real time, since game time is slowed by the very scale that changes here.
    // Combine starts this only with a duration above 0, which the division needs.
    const float share = static_cast<float>(engine::Time().realTime - start) / durationTweenScaling;
    Apply(engine::Lerp(from, timeScale, easeTweenScaling(share)));
    if (share >= 1) break;
    co_await engine::NextTick();
  }
}

void TimeControl::Apply(float scale) {
  applied = scale;
  // At 1 the token is given up, so this class no longer asks for any scale.
  token = scale == 1 ? engine::Token() : engine::Time().scale.Ask(scale);
}

void TimeControl::Enabled() {
  gameRuns = true;
  Combine();
  GameEventManager::StartListening(EventString::PausedGameplay, this, &TimeControl::StepBack);
  GameEventManager::StartListening(EventString::ResumedGameplay, this, &TimeControl::Resumed);
}

void TimeControl::Update() {
  // `owned` tells a request whose component has died from one made by id, which never had an owner
  // and stays until it is unregistered.
  if (std::erase_if(requests, [](const Request& request) { return request.owned && !request.owner; }))
    Combine();
}

void TimeControl::Disabled() {
  moving.Stop();
  // The requests stay, and Combine in Enabled brings them back into force.
  Apply(1);
  GameEventManager::StopListening(EventString::PausedGameplay, this, &TimeControl::StepBack);
  GameEventManager::StopListening(EventString::ResumedGameplay, this, &TimeControl::Resumed);
}

void TimeControl::StepBack() {
  // A move still running would overwrite the 1 in the next frame.
  moving.Stop();
  gameRuns = false;
  Apply(1);
}

void TimeControl::Resumed() {
  gameRuns = true;
  moving.Stop();
  Apply(timeScale);
}

}  // namespace game
