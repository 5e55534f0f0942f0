// Timers: a callback once after a delay, or periodically. They end with their owner's life. Components have
// After, Every and Cancel on top of this.
#pragma once

#include "engine/event/callback.h"
#include "engine/event/service.h"
#include "engine/value/enum_names.h"

namespace engine {

enum class TimeKind { Game, Real };
ENUM_NAMES(TimeKind, Game, Real);

class Timers : public Service<Timers> {
 public:
  // Both are first called in a later tick than this one. A period of 0 is every tick.
  void After(float seconds, Callback<> call, TimeKind kind = TimeKind::Game);
  void Every(float period, Callback<> call, TimeKind kind = TimeKind::Game, float first = -1);
  void Cancel(const Callback<>& call);  // all equal ones
  void CancelAll(const Referable* owner);

  void Tick();
  int Count() const { return static_cast<int>(timers.size()); }

 private:
  struct Timer {
    double due, period;  // a negative period: once
    int64_t began;
    TimeKind kind;
    Callback<> call;
    LifeRef<Referable> owner;
  };
  std::vector<Timer> timers;  // in the order in which they came
};

}  // namespace engine
