/*
 * Raises the shared lists of actions from one host component, and runs queued jobs from the last
 * of them. The lists and the queue belong to the app, not to the host, so both can be filled
 * before Create; what is in them waits until the host runs.
 */
#include "game/core/time/q_event.h"

#include <deque>

namespace game {

DESCRIBE(QEvent);

QEvent::All& QEvent::Lists() {
  static engine::Scoped<All> lists(engine::Scope::App);
  return *lists;
}

void QEvent::Create() {
  if (Lists().host) return;
  engine::SceneObject& host = engine::MakeObject("[QTimer]");
  engine::App().scenes.Keep(host);
  Lists().host = &host.Add<QEvent>();
}

void QEvent::Created() {
  engine::App().scenes.loaded.Add(this, [](const std::string& scene) { evtSceneLoad().Raise(scene); });
}

void QEvent::Update() {
  gathered += engine::Time().delta;
  Lists().perFrame.Raise();
  // The small tolerance keeps rounding in the sum, as of 60 frames of 1/60, from delaying the
  // second by a frame. The surplus is dropped: a frame of 3 seconds raises the event once.
  if (gathered < 1 - 1e-5f) return;
  gathered = 0;
  Lists().perSecond.Raise();
}

void QEvent::LateUpdate() { Lists().lastFrame.Raise(); }

namespace {
struct Jobs : engine::Referable {
  struct Job {
    std::function<void()> excute, callback;
  };
  std::deque<Job> jobs;
  bool listens = false;

  // Work that a follow-up pushes is done in the same round.
  void Do() {
    while (!jobs.empty()) {
      const Job job = std::move(jobs.front());
      // Removed before it runs, so a job that fails is not tried again; its follow-up is then
      // skipped.
      jobs.pop_front();
      const bool done = engine::Guarded(this, "a job", job.excute);
      if (done && job.callback) engine::Guarded(this, "a job's follow-up", job.callback);
    }
  }
};
Jobs& AllJobs() {
  static engine::Scoped<Jobs> jobs(engine::Scope::App);
  return *jobs;
}
}  // namespace

void QJobs::Create() {
  QEvent::Create();
  if (!std::exchange(AllJobs().listens, true)) QEvent::AddActionLastFrame(&AllJobs(), &Jobs::Do);
}

void QJobs::PushJob(std::function<void()> excute, std::function<void()> callback) {
  AllJobs().jobs.push_back({std::move(excute), std::move(callback)});
}

void QJobs::AddCallBack(std::function<void()> callback) {
  engine::App().HandOver([callback = std::move(callback)] { PushJob(callback); });
}

}  // namespace game
