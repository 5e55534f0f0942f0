// Slow motion in battles: whoever wants it asks, and time moves gently to what all requests together say. The
// battle's pause is apart from it and always stronger.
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
  int RegisterTimeScale(float timeScale);  // gives the id under which it stands
  // Ends with the component's life at the latest.
  void RegisterTimeScale(engine::Component* owner, float timeScale);
  void UnregisterTimeScale(int id);
  void UnregisterTimeScale(const engine::Component* owner) { UnregisterTimeScale(owner->Id()); }
  void ClearAllTimeScaleModify();
  float TimeScale() const { return timeScale; }  // where time moves to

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
  void Paused();
  void Resumed();

  std::vector<Request> requests;
  float timeScale = 1, applied = 1;
  bool gameRuns = true;
  engine::RunningRoutine moving;
  engine::Token token;
};

}  // namespace game
