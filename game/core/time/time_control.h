// Slow motion in battles: callers register time scales, and the game's time scale eases to the combined one.
// The battle's pause is separate. Until it is over, and from a battle's end on, no request holds time back.
#pragma once

#include "engine/math/curve.h"
#include "game/core/singletons.h"

namespace game {

class TimeControl : public TessarSingleton<TimeControl> {
 public:
  bool isUseMinTime = true;  // the slowest request counts, else the fastest
  bool isUseTween = true;
  float durationTweenScaling = 1;  // real seconds
  engine::Easing easeTweenScaling = engine::Ease::Linear;

  void RegisterTimeScale(int id, float timeScale);
  int RegisterTimeScale(float timeScale);  // returns the id for UnregisterTimeScale
  // Ends with the component's life at the latest.
  void RegisterTimeScale(engine::Component* owner, float timeScale);
  void UnregisterTimeScale(int id);
  void UnregisterTimeScale(const engine::Component* owner) { UnregisterTimeScale(owner->Id()); }
  void ClearAllTimeScaleModify();
  float TimeScale() const { return timeScale; }  // the target time scale
  void StepBack();                               // until "ResumedGameplay"

  void Enabled() override;
  void Update() override;
  void Disabled() override;

 private:
  struct Request {
    int id;
    float scale;
    engine::LifeRef<engine::Component> owner;
    bool owned;
  };
  void Combine();
  void Apply(float scale);
  engine::Routine Move(float from);
  void Resumed();

  std::vector<Request> requests;
  float timeScale = 1, applied = 1;
  bool gameRuns = true;
  engine::RunningRoutine moving;
  engine::Token token;
};

}  // namespace game
