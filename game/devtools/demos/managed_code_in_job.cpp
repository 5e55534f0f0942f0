// How a task runs on a worker thread and hands its result back to the main thread, one task a frame.
#include <future>

#include "engine/object/game.h"
#include "engine/value/format.h"
#include "game/core/time/q_event.h"

namespace game::devtools {

using namespace engine;

namespace Velmar {

// What a Job runs. The worker sees a task through this interface alone, so it needs to know
// nothing of callbacks or of the queue.
class TaskTest {
 public:
  virtual ~TaskTest() = default;
  virtual void Execute() = 0;
};

// Splits a task in two: Execute runs MainCode on the calling thread, then queues
// CallBackForExcute. The object has to be owned by a shared_ptr, since shared_from_this throws
// std::bad_weak_ptr otherwise.
class JobBase : public TaskTest, public std::enable_shared_from_this<JobBase> {
 public:
  void Execute() override;
  virtual void MainCode() {}           // on the worker
  virtual void CallBackForExcute() {}  // later, on the main thread
};

}  // namespace Velmar

class SampleHeavyTask : public Velmar::JobBase {
 public:
  // Next returns the state from before its step, so this first call throws the raw seed away. A
  // seed of 999 shifted right by 9 leaves 1, which would make the first share almost zero.
  SampleHeavyTask() : random(Time().Local().Millisecond()) { Next(); }

  void MainCode() override {
    // The bits of 1.0f with a random mantissa give a float from 1 to just under 2, and taking 1
    // away leaves 0 to just under 1. A draw of 0x80000000 becomes 0x3FC00000, which is 1.5, so
    // share is 0.5.
    const float share = std::bit_cast<float>(0x3F800000 | Next() >> 9) - 1;  // 23 bits as a mantissa
    fTotal += std::sqrt(1 + 99 * share);
  }
  void CallBackForExcute() override {
    LogInfo(Format("{0}", Time().time));
    MakeObject("Task result");
  }

 private:
  uint32_t Next() {  // xorshift
    const uint32_t old = random;
    random ^= random << 13;
    random ^= random >> 17;
    random ^= random << 5;
    return old;
  }
  uint32_t random;
  float fTotal = 0;
};

class ManagedCodeInJob : public Component {
 public:
  struct Job {
    // Not owned: gcHandles holds the task until LateUpdate has waited for the job.
    Velmar::TaskTest* handle;
    void Execute() const { handle->Execute(); }
  };

  // From any thread.
  static void HandOff(std::function<void()> action) {
    const std::lock_guard guard(queueLock);
    queueAct.push_back(std::move(action));
  }

  void Created() override {
    // The queue is static and outlives the component, so actions left by an earlier one are
    // dropped here.
    const std::lock_guard guard(queueLock);
    queueAct.clear();
  }
  void Update() override {
    gcHandles.push_back(std::make_shared<SampleHeavyTask>());
    // With launch::async the job gets a thread of its own. A deferred job would run inside get()
    // in LateUpdate, on the main thread.
    jobHandles.push_back(std::async(std::launch::async, &Job::Execute, Job{gcHandles.back().get()}));
    // TakeAction has let go of the lock by the time the action runs, so an action may call HandOff
    // itself without a deadlock.
    if (const std::function<void()> action = TakeAction()) action();
  }
  void LateUpdate() override {
    // get() waits for the job and rethrows what it threw. It has to come before gcHandles is
    // cleared, as a running job holds a bare pointer to its task.
    for (std::future<void>& job : jobHandles) job.get();
    jobHandles.clear();
    gcHandles.clear();
  }

 private:
  // Gives an empty function when nothing waits, which Update tests for. At most one action leaves
  // the queue per call.
  static std::function<void()> TakeAction() {
    const std::lock_guard guard(queueLock);
    if (queueAct.empty()) return {};
    std::function<void()> first = std::move(queueAct.front());
    queueAct.pop_front();
    return first;
  }

  // Static, like the queue, because JobBase::Execute hands its callback over without knowing a
  // component.
  static inline std::mutex queueLock;
  static inline std::deque<std::function<void()>> queueAct;
  std::vector<std::shared_ptr<Velmar::TaskTest>> gcHandles;  // keep the tasks alive while their jobs run
  std::vector<std::future<void>> jobHandles;
};
DESCRIBE(ManagedCodeInJob);

void Velmar::JobBase::Execute() {
  MainCode();
  // The captured shared_ptr keeps the task alive in the queue after LateUpdate has cleared
  // gcHandles.
  ManagedCodeInJob::HandOff([self = shared_from_this()] { self->CallBackForExcute(); });
}

// Logs the ticks of QEvent, and a job of QJobs with its callback.
class VelmTestTask : public Component {
 public:
  void Start() override {
    QEvent::Create();
    QEvent::AddActionPerSecond(this, &VelmTestTask::CallPersecond);
    QEvent::AddActionPerFrame(this, &VelmTestTask::CallPerFrame);
  }
  void PushJob() {
    QJobs::Create();
    QJobs::PushJob(&Job, &callback);
  }

 private:
  void CallPersecond() { LogError("====== CallPersecond: "); }
  void CallPerFrame() { LogError("====== CallPerFrame: "); }
  static void Job() { LogInfo("======jobs excute jobs"); }
  static void callback() {
    MakeObject("callback");
    LogInfo("======jobs  callback");
  }
};
DESCRIBE(VelmTestTask, PushJob);

}  // namespace game::devtools
