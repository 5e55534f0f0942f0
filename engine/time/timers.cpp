/*
 * Keeps the pending callbacks in one vector: After and Every append to it, and Tick calls what is
 * due and then sweeps out the ended timers. Cancelling only clears a timer's owner, the mark of an
 * ended one, so a callback may add or cancel timers while Tick walks the vector.
 */
#include "engine/time/timers.h"

#include "engine/time/clock.h"

namespace engine {
namespace {
double Now(TimeKind kind) { return kind == TimeKind::Game ? Time().time : Time().realTime; }
constexpr double kSlack = 5e-7;  // keeps sums of ticks from missing their mark
}  // namespace

void Timers::After(float seconds, Callback<> call, TimeKind kind) {
  Every(-1, std::move(call), kind, seconds);
}

void Timers::Every(float period, Callback<> call, TimeKind kind, float first) {
  // Taken before the call is moved into the timer.
  const LifeRef<Referable> owner = call.Owner();
  timers.push_back({Now(kind) + (first < 0 ? std::max(period, 0.f) : first) - kSlack, period, Time().tick,
                    kind, std::move(call), owner});
}

void Timers::Cancel(const Callback<>& call) {
  for (Timer& timer : timers) {
    if (timer.call == call) timer.owner = nullptr;
  }
}

void Timers::CancelAll(const Referable* owner) {
  for (Timer& timer : timers) {
    if (timer.owner == owner) timer.owner = nullptr;
  }
}

void Timers::Tick() {
  const int64_t tick = Time().tick;
  const size_t count = timers.size();
  for (size_t i = 0; i < count; ++i) {
    // At most one call a tick, also after a long tick.
    if (!timers[i].owner || timers[i].began >= tick || timers[i].due > Now(timers[i].kind)) continue;
    // A copy, as the callback may add timers and so reallocate the vector.
    const Callback<> call = timers[i].call;
    if (timers[i].period < 0) {
      timers[i].owner = nullptr;
    } else {
      // Limits catching up: with period 1, due 5 and now 9.5, the next due is 8.5, not 6.
      timers[i].due = std::max(timers[i].due + timers[i].period, Now(timers[i].kind) - timers[i].period);
    }
    call();
  }
  std::erase_if(timers, [](const Timer& timer) { return !timer.owner; });
}

}  // namespace engine
