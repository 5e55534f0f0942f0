// Routines: coroutines that run on the game's tick.
//
//   Routine Turret::Attack() {
//     animation->Play("open");
//     co_await Seconds(0.4f);
//     while (true) {
//       Fire();
//       co_await Seconds(pause);
//     }
//   }
//   Run(Attack());
//
// A routine runs up to its first wait inside the call that starts it, and from then on once a tick, the
// oldest first. A wait is first checked in the tick after it began. Every wait ends: co_await gives false if
// what was waited for was stopped, refused or destroyed. A routine may stop itself or destroy its owner: its
// frame is freed at its next wait.
//
// A coroutine is a member or free function, never a lambda with captures.
#pragma once

#include <coroutine>
#include <memory>
#include <vector>

#include "engine/event/guard.h"
#include "engine/event/service.h"

namespace engine {

// How long a routine lasts at most.
enum class Lasts {
  Active,   // until its owner is inactive
  Life,     // until its owner's life ends
  Program,  // until its owner is destroyed; without an owner, until the program ends
};

// Names one wait of one routine; empty once that wait is over.
struct WaitTicket {
  uint32_t slot = 0, wait = 0;
  int64_t began = 0;  // the tick
};

struct RoutineFrame {
  std::coroutine_handle<> handle;
  Referable* owner = nullptr;
  Lasts lasts = Lasts::Active;
  bool running = false, stopped = false, failed = false;
  bool answer = true;  // what the present co_await gives
  uint32_t slot = 0;
  uint64_t serial = 0;
  RoutineFrame *older = nullptr, *newer = nullptr;  // of the same owner
  std::vector<WaitTicket> waiting;                  // routines that wait for this one to end

  static void* operator new(size_t size);
  static void operator delete(void* memory, size_t size);
};

// What a coroutine returns. Nothing of it runs until it is started.
class [[nodiscard]] Routine {
 public:
  struct promise_type : RoutineFrame {
    Routine get_return_object() {
      handle = std::coroutine_handle<promise_type>::from_promise(*this);
      return Routine(this);
    }
    std::suspend_always initial_suspend() noexcept { return {}; }
    std::suspend_always final_suspend() noexcept { return {}; }
    void return_void() {}
    void unhandled_exception() {
      failed = true;
      ReportFailure(owner, "a routine", std::current_exception());
    }
  };

  Routine(Routine&& other) noexcept : frame(std::exchange(other.frame, nullptr)) {}
  Routine& operator=(Routine&&) = delete;
  ~Routine() {
    if (frame) frame->handle.destroy();
  }

 private:
  friend class Routines;
  explicit Routine(RoutineFrame* frame) : frame(frame) {}
  RoutineFrame* frame;
};

// A handle to a started routine. Stopping one that has ended is harmless; co_await gives whether it ran to
// its end.
class RunningRoutine {
 public:
  bool Running() const;
  void Stop();

 private:
  friend class Routines;
  friend struct EndOfRoutine;
  uint32_t slot = 0;
  uint64_t serial = 0;
};

class Routines : public Service<Routines> {
 public:
  Routines();
  ~Routines() override;

  RunningRoutine Start(Routine routine, Referable* owner, Lasts lasts, bool* finished = nullptr);
  // Stops the owner's routines whose Lasts is at most `longest`.
  void EndOwned(Referable& owner, Lasts longest);
  void StopAll(Referable& owner) { EndOwned(owner, Lasts::Program); }
  void EndAll();

  // The points of a tick at which waiting routines are resumed.
  void Tick();
  void Step();
  void FrameEnd();

  // For implementers of awaitables.
  WaitTicket BeginWait(RoutineFrame& frame);
  void Wake(WaitTicket ticket, bool answer);  // resumes it when waits are next checked
  void WaitTick(RoutineFrame& frame, bool (*test)(void*) = nullptr, void* state = nullptr);
  void WaitSeconds(RoutineFrame& frame, double seconds, bool real);
  void WaitStep(RoutineFrame& frame) { atStep.push_back(BeginWait(frame)); }
  void WaitFrameEnd(RoutineFrame& frame) { atFrameEnd.push_back(BeginWait(frame)); }

  int Count() const { return count; }

 private:
  friend class RunningRoutine;
  friend struct EndOfRoutine;
  struct Slot {
    RoutineFrame* frame = nullptr;
    uint32_t wait = 0;
  };
  struct Look {
    uint64_t serial;
    WaitTicket ticket;
    bool (*test)(void*) = nullptr;
    void* state = nullptr;
  };
  struct Sleep {
    double due;
    uint64_t serial;
    WaitTicket ticket;
    bool operator<(const Sleep& other) const {  // the heap's top is the first due
      return due != other.due ? due > other.due : serial > other.serial;
    }
  };

  RoutineFrame* Find(const RunningRoutine& routine) const;
  RoutineFrame* Find(WaitTicket ticket) const;
  void Resume(RoutineFrame& frame);
  void Stop(RoutineFrame& frame);
  void Finish(RoutineFrame& frame);
  void TakeDue(std::vector<Sleep>& heap, double now);
  void ResumeAll(std::vector<WaitTicket>& tickets);

  std::vector<Slot> slots{1};
  std::vector<uint32_t> free;
  std::vector<Look> everyTick, looks;
  std::vector<Sleep> asleep, asleepInReal;
  std::vector<WaitTicket> woken, atStep, atFrameEnd;
  uint64_t lastSerial = 0;
  int count = 0;
};

// --- Awaitables ---

namespace detail {
struct Wait {
  bool await_ready() const { return false; }
  bool await_resume() const { return true; }
};
}  // namespace detail

struct NextTick : detail::Wait {
  void await_suspend(std::coroutine_handle<Routine::promise_type> routine) {
    Routines::Get().WaitTick(routine.promise());
  }
};
// Waits game seconds. Zero or less waits for the next tick.
struct Seconds : detail::Wait {
  explicit Seconds(float seconds) : seconds(seconds) {}
  void await_suspend(std::coroutine_handle<Routine::promise_type> routine) {
    Routines::Get().WaitSeconds(routine.promise(), seconds, false);
  }
  float seconds;
};
struct RealSeconds : detail::Wait {
  explicit RealSeconds(float seconds) : seconds(seconds) {}
  void await_suspend(std::coroutine_handle<Routine::promise_type> routine) {
    Routines::Get().WaitSeconds(routine.promise(), seconds, true);
  }
  float seconds;
};
// The next collision step, after its contacts.
struct NextStep : detail::Wait {
  void await_suspend(std::coroutine_handle<Routine::promise_type> routine) {
    Routines::Get().WaitStep(routine.promise());
  }
};
// Waits until this tick's frame is drawn; works headless too.
struct EndOfFrame : detail::Wait {
  void await_suspend(std::coroutine_handle<Routine::promise_type> routine) {
    Routines::Get().WaitFrameEnd(routine.promise());
  }
};
// Waits until a condition holds, polled once a tick. If it throws, the wait ends with false.
template <class Condition>
struct Until {
  explicit Until(Condition condition) : condition(std::move(condition)) {}
  bool await_ready() const { return false; }
  void await_suspend(std::coroutine_handle<Routine::promise_type> routine) {
    frame = &routine.promise();
    Routines::Get().WaitTick(
        *frame, [](void* self) { return static_cast<bool>(static_cast<Until*>(self)->condition()); }, this);
  }
  bool await_resume() const { return frame->answer; }

  Condition condition;
  RoutineFrame* frame = nullptr;
};

// Waits for another routine to end. One that the co_await itself starts is a child of the waiting one and is
// stopped with it.
struct EndOfRoutine {
  explicit EndOfRoutine(RunningRoutine routine) : running(routine) {}
  explicit EndOfRoutine(Routine routine) : child(std::make_unique<Routine>(std::move(routine))) {}
  ~EndOfRoutine() {
    if (started) running.Stop();
  }
  bool await_ready() const { return !child && !running.Running(); }
  bool await_suspend(std::coroutine_handle<Routine::promise_type> routine);
  bool await_resume() const { return answer ? *answer : finished; }

  RunningRoutine running;
  std::unique_ptr<Routine> child;
  const bool* answer = nullptr;
  bool started = false, finished = true;
};
inline EndOfRoutine operator co_await(RunningRoutine routine) { return EndOfRoutine(routine); }
inline EndOfRoutine operator co_await(Routine&& routine) { return EndOfRoutine(std::move(routine)); }

// Pledge and Outcome are a promise and its future, with a bool result: the end of a tween, a load, a
// request. Whoever makes the Pledge must end it; destroying it ends it with false.
struct OutcomeState {
  bool ended = false, ok = false;
  std::vector<WaitTicket> waiting;
};
class Outcome {
 public:
  Outcome() = default;
  bool Ended() const { return !state || state->ended; }
  bool Ok() const { return state && state->ok; }

 private:
  friend class Pledge;
  friend struct EndOfOutcome;
  std::shared_ptr<OutcomeState> state;
};
class Pledge {
 public:
  Pledge() { outcome.state = std::make_shared<OutcomeState>(); }
  Pledge(Pledge&& other) noexcept : outcome(std::exchange(other.outcome, {})) {}
  Pledge& operator=(Pledge&& other) noexcept {
    if (this != &other) End(false), outcome = std::exchange(other.outcome, {});
    return *this;
  }
  ~Pledge() { End(false); }

  void End(bool ok);  // only the first end counts
  const Outcome& Get() const { return outcome; }

 private:
  Outcome outcome;
};
struct EndOfOutcome {
  explicit EndOfOutcome(Outcome outcome) : outcome(std::move(outcome)) {}
  bool await_ready() const { return outcome.Ended(); }
  void await_suspend(std::coroutine_handle<Routine::promise_type> routine) {
    outcome.state->waiting.push_back(Routines::Get().BeginWait(routine.promise()));
  }
  bool await_resume() const { return outcome.Ok(); }
  Outcome outcome;
};
inline EndOfOutcome operator co_await(const Outcome& outcome) { return EndOfOutcome(outcome); }

}  // namespace engine
