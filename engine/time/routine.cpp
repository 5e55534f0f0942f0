/*
 * Runs coroutines from wait to wait and frees them at their end. A started routine holds a slot,
 * and each wait hands out a ticket with that slot's wait count. Queues keep tickets rather than
 * frames: once the routine resumes or ends, the count moves on and leftover tickets find nothing.
 * Tick collects the waits that are due and resumes them by serial, after the Clock has advanced;
 * Step and FrameEnd serve their own queues. Finish is the one way out for a started routine, and
 * passes its result to those that wait for it.
 */
#include "engine/time/routine.h"

#include "engine/event/end_routines.h"
#include "engine/time/clock.h"

namespace engine {

// --- Frames come from free lists, one for each 64 bytes of size: battles start thousands of them. ---

namespace {
constexpr size_t kGrain = 64;
// Under the sanitizers every frame comes from the plain allocator, so that they see a frame used after its
// end.
constexpr size_t kLists = __has_feature(address_sanitizer) ? 1 : 24;
struct FreeFrame {
  FreeFrame* next;
};
FreeFrame* freeFrames[kLists];
}  // namespace

// The size is rounded up to whole grains, so that a freed frame fits any later one of its list:
// 100 bytes go to list 2 and take 128. From 24 grains on, the plain allocator serves. The lists
// have no lock, so frames must be made and freed on one thread.
void* RoutineFrame::operator new(size_t size) {
  const size_t list = (size + kGrain - 1) / kGrain;
  if (list >= kLists) return ::operator new(size);
  if (FreeFrame* frame = freeFrames[list]) {
    freeFrames[list] = frame->next;
    return frame;
  }
  return ::operator new(list* kGrain);
}

void RoutineFrame::operator delete(void* memory, size_t size) {
  const size_t list = (size + kGrain - 1) / kGrain;
  if (list >= kLists) return ::operator delete(memory);
  // The link to the next free frame lies in the freed memory itself.
  freeFrames[list] = new (memory) FreeFrame{freeFrames[list]};
}

// --- Handles ---

bool RunningRoutine::Running() const { return Routines::Exists() && Routines::Get().Find(*this); }
void RunningRoutine::Stop() {
  if (!Routines::Exists()) return;
  if (RoutineFrame* frame = Routines::Get().Find(*this)) Routines::Get().Stop(*frame);
}

// Slots are used again, so the serial tells whether the handle's own routine is still there. Slot
// 0 is never given out, which makes an empty handle find nothing.
RoutineFrame* Routines::Find(const RunningRoutine& routine) const {
  RoutineFrame* frame = routine.slot < slots.size() ? slots[routine.slot].frame : nullptr;
  return frame && frame->serial == routine.serial && !frame->stopped ? frame : nullptr;
}
RoutineFrame* Routines::Find(WaitTicket ticket) const {
  const Slot& slot = slots[ticket.slot];
  return slot.wait == ticket.wait ? slot.frame : nullptr;
}

// --- Life of a routine ---

Routines::Routines() {
  endRoutinesOf = [](Referable& owner) {
    Get().StopAll(owner);
    // What is left runs right now: it has destroyed its owner, and is freed at its next wait.
    for (RoutineFrame* frame = owner.routines; frame; frame = frame->older) frame->owner = nullptr;
  };
}
Routines::~Routines() { EndAll(); }

RunningRoutine Routines::Start(Routine routine, Referable* owner, Lasts lasts, bool* finished) {
  if (finished) *finished = false;
  if (owner && lasts == Lasts::Active && !owner->Awake()) return {};
  // Takes the frame from `routine`, whose destructor would otherwise destroy it.
  RoutineFrame& frame = *std::exchange(routine.frame, nullptr);
  frame.owner = owner;
  frame.lasts = lasts;
  frame.serial = ++lastSerial;
  if (free.empty()) {
    frame.slot = static_cast<uint32_t>(slots.size());
    slots.emplace_back();
  } else {
    frame.slot = free.back();
    free.pop_back();
  }
  slots[frame.slot].frame = &frame;
  ++count;
  if (owner) {
    frame.older = owner->routines;
    if (frame.older) frame.older->newer = &frame;
    owner->routines = &frame;
  }
  RunningRoutine handle;
  handle.slot = frame.slot;
  handle.serial = frame.serial;
  frame.running = true;
  {
    const RunningCalls running(owner);
    frame.handle.resume();
  }
  frame.running = false;
  // `finished` is set only for a routine that ends within this call, and must be read from the
  // frame before Finish destroys it.
  if (frame.stopped || frame.handle.done()) {
    if (finished) *finished = !frame.stopped && !frame.failed;
    Finish(frame);
  }
  return handle;
}

void Routines::Resume(RoutineFrame& frame) {
  // Outdates the ticket before the routine runs, so that a second copy of it in a queue cannot
  // resume the routine again.
  ++slots[frame.slot].wait;
  frame.running = true;
  {
    const RunningCalls running(frame.owner);
    frame.handle.resume();
  }
  frame.running = false;
  if (frame.stopped || frame.handle.done()) Finish(frame);
}

void Routines::Stop(RoutineFrame& frame) {
  if (frame.stopped) return;
  frame.stopped = true;
  // A coroutine cannot be destroyed while it runs. It is only marked here, and whoever resumed it
  // calls Finish once it suspends.
  if (!frame.running) Finish(frame);
}

void Routines::Finish(RoutineFrame& frame) {
  const bool ok = !frame.stopped && !frame.failed;
  frame.stopped = true;
  // Taken out now, because the frame is gone when the waiting routines are told.
  const std::vector<WaitTicket> waiting = std::move(frame.waiting);
  if (frame.newer) frame.newer->older = frame.older;
  if (frame.older) frame.older->newer = frame.newer;
  if (frame.owner && frame.owner->routines == &frame) frame.owner->routines = frame.older;
  Slot& slot = slots[frame.slot];
  slot.frame = nullptr;
  ++slot.wait;
  free.push_back(frame.slot);
  --count;
  // Destroying runs the destructors of the routine's locals, which may stop a child and so enter
  // Finish again. By now the frame is unlinked and its slot's count has moved on, so the child's
  // ticket for this routine finds nothing.
  frame.handle.destroy();
  for (const WaitTicket ticket : waiting) {
    RoutineFrame* waiter = Find(ticket);
    if (!waiter) continue;
    waiter->answer = ok;
    if (ok) {
      Resume(*waiter);  // goes on in the same tick, as if it were one routine
    } else {
      // A failed or stopped routine does not resume its waiters from here; they get their false in
      // a later Tick.
      woken.push_back(ticket);
    }
  }
}

void Routines::EndOwned(Referable& owner, Lasts longest) {
  for (RoutineFrame* frame = owner.routines; frame;) {
    if (frame->lasts > longest || frame->stopped) {
      frame = frame->older;
    } else {
      Stop(*frame);  // may end others too
      // Starts over from the head, as the next frame may be gone. This comes to an end because a
      // stopped frame is either unlinked or skipped as stopped.
      frame = owner.routines;
    }
  }
}

void Routines::EndAll() {
  for (size_t i = 0; i < slots.size(); ++i) {
    if (slots[i].frame) Stop(*slots[i].frame);
  }
}

// --- Waits ---

WaitTicket Routines::BeginWait(RoutineFrame& frame) {
  frame.answer = true;
  // Counting up outdates the slot's earlier tickets. The tick is noted so that Tick can leave a
  // wait alone in the tick it began.
  return {frame.slot, ++slots[frame.slot].wait, Time().tick};
}

void Routines::Wake(WaitTicket ticket, bool answer) {
  if (RoutineFrame* frame = Find(ticket)) {
    frame->answer = answer;
    woken.push_back(ticket);
  }
}

void Routines::WaitTick(RoutineFrame& frame, bool (*test)(void*), void* state) {
  everyTick.push_back({frame.serial, BeginWait(frame), test, state});
}

void Routines::WaitSeconds(RoutineFrame& frame, double seconds, bool real) {
  // Written this way round, the test also sends NaN to the next tick.
  if (!(seconds > 0)) return WaitTick(frame);
  std::vector<Sleep>& heap = real ? asleepInReal : asleep;
  // Half a microsecond keeps sums of ticks from missing their mark.
  heap.push_back({(real ? Time().realTime : Time().time) + seconds - 5e-7, frame.serial, BeginWait(frame)});
  std::push_heap(heap.begin(), heap.end());
}

// Sleeps of routines that have ended stay in the heap until they are due; Tick then drops them, as
// their tickets find nothing.
void Routines::TakeDue(std::vector<Sleep>& heap, double now) {
  while (!heap.empty() && heap.front().due <= now) {
    looks.push_back({heap.front().serial, heap.front().ticket});
    std::pop_heap(heap.begin(), heap.end());
    heap.pop_back();
  }
}

void Routines::Tick() {
  const int64_t tick = Time().tick;
  looks.clear();
  // A wait begun in tick 100, before Tick is called, is first looked at in tick 101.
  const auto isDue = [tick](const Look& look) { return look.ticket.began < tick; };
  std::ranges::copy_if(everyTick, std::back_inserter(looks), isDue);
  std::erase_if(everyTick, isDue);
  TakeDue(asleep, Time().time);
  TakeDue(asleepInReal, Time().realTime);
  std::vector<WaitTicket> tooEarly;
  for (const WaitTicket ticket : woken) {
    if (ticket.began >= tick) {
      tooEarly.push_back(ticket);
    } else if (const RoutineFrame* frame = Find(ticket)) {
      looks.push_back({frame->serial, ticket});
    }
  }
  woken.swap(tooEarly);

  // Serials grow with each start, so the oldest routine goes first whatever it waited for.
  const auto older = [](const Look& a, const Look& b) { return a.serial < b.serial; };
  if (!std::is_sorted(looks.begin(), looks.end(), older)) std::stable_sort(looks.begin(), looks.end(), older);
  for (size_t i = 0; i < looks.size(); ++i) {
    const Look look = looks[i];
    // Looked up again, since a routine resumed earlier in this loop may have ended this one.
    RoutineFrame* frame = Find(look.ticket);
    if (!frame) continue;
    if (look.test) {
      bool met = false;
      frame->running = true;  // the condition lives in the frame, and may stop its own routine
      frame->answer = Guarded(frame->owner, "a condition", [&] { met = look.test(look.state); });
      frame->running = false;
      if (frame->stopped) {
        Finish(*frame);
        continue;
      }
      if (!met && frame->answer) {
        // Goes back with its old ticket, which still holds as no new wait has begun. A condition
        // that threw left `answer` false and falls through to Resume.
        everyTick.push_back(look);
        continue;
      }
    }
    Resume(*frame);
  }
}

void Routines::ResumeAll(std::vector<WaitTicket>& tickets) {
  // The queue is emptied first, so a routine that waits again while this loop runs is resumed at
  // the next step or frame end, not in this one.
  const std::vector<WaitTicket> now = std::exchange(tickets, {});
  for (const WaitTicket ticket : now) {
    if (RoutineFrame* frame = Find(ticket)) Resume(*frame);
  }
}
void Routines::Step() { ResumeAll(atStep); }
void Routines::FrameEnd() { ResumeAll(atFrameEnd); }

bool EndOfRoutine::await_suspend(std::coroutine_handle<Routine::promise_type> routine) {
  Routines& routines = Routines::Get();
  RoutineFrame& frame = routine.promise();
  if (child) {
    started = true;
    // The child takes over owner and Lasts, and runs to its first wait in here. If it ends at
    // once, Find gives nullptr, false lets the waiting routine go on without suspending, and the
    // result comes from `finished`.
    running = routines.Start(std::move(*child), frame.owner, frame.lasts, &finished);
  }
  RoutineFrame* other = routines.Find(running);
  if (!other) return false;
  // Finish writes the child's result into this frame before it resumes or wakes it.
  answer = &frame.answer;
  other->waiting.push_back(routines.BeginWait(frame));
  return true;
}

void Pledge::End(bool ok) {
  if (!outcome.state || outcome.state->ended) return;
  outcome.state->ended = true;
  outcome.state->ok = ok;
  if (!Routines::Exists()) return;
  // Wake only queues the tickets, so no routine runs inside End.
  for (const WaitTicket ticket : std::exchange(outcome.state->waiting, {})) Routines::Get().Wake(ticket, ok);
}

}  // namespace engine
