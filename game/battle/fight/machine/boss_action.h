// One timed step of a boss or mini-boss: an entrance, a threat, a move, an attack. A subclass writes it as
// one routine; whoever starts it hears exactly once that it has finished or was canceled.
//
//   co_await roar->StartAction();            or            roar->StartAction({this, &Fight::Begin});
#pragma once

#include "engine/object/component.h"
#include "engine/time/routine.h"

namespace game::fight {

template <class Base>  // Component, or a class that knows the boss
class BossAction : public Base {
 public:
  // A run that is not over yet ends first, and its callbacks are dropped.
  engine::RunningRoutine StartAction(engine::Callback<> onFinished = {}, engine::Callback<> onCanceled = {}) {
    callbackOnCanceled = {};
    CancelAction();
    SetUpOnce();
    callbackOnFinished = std::move(onFinished), callbackOnCanceled = std::move(onCanceled);
    isDoing = true;
    const int run = ++runs;
    engine::RunningRoutine started = this->Run(ActAndFinish(run));
    if (isDoing && run == runs) {
      acting = started;
    } else {
      started.Stop();
    }
    return started;
  }
  void FinishAction() {  // ends it early, as finished
    if (isDoing) End(true);
  }
  void CancelAction() {  // ends all its routines
    if (isDoing) End(false);
  }
  void Perform() { StartAction(); }  // for the events of a template
  bool IsDoing() const { return isDoing; }
  virtual void SetUpOnce() = 0;  // several lists may hold one action

 protected:
  virtual engine::Routine OnStartAction() = 0;
  // When the action ends, OnFinishedAction or OnCanceledAction runs, then CleanUp. The action may have hardly
  // begun. An override calls its base.
  virtual void OnFinishedAction() {}
  virtual void OnCanceledAction() {}
  virtual void CleanUp() {}
  virtual void EndSteps() {}  // for base classes: ends what they have started, before those three run

 private:
  engine::Routine ActAndFinish(int run) {
    co_await OnStartAction();
    if (run != runs) co_return;
    acting = {};  // it ends by itself: whoever waits for it then goes on in the same tick
    FinishAction();
  }

  void End(bool finished) {
    isDoing = false;
    finished ? acting.Stop() : this->StopRoutines();
    EndSteps();
    finished ? OnFinishedAction() : OnCanceledAction();
    CleanUp();
    const engine::Callback<> report = finished ? callbackOnFinished : callbackOnCanceled;
    callbackOnFinished = callbackOnCanceled = {};
    report();
  }

  bool isDoing = false;
  int runs = 0;  // tells a run from the next one, which a callback may start at once
  engine::RunningRoutine acting;
  engine::Callback<> callbackOnFinished, callbackOnCanceled;
};

}  // namespace game::fight
