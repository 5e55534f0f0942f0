// One timed step of a boss: an entrance, a threat, a move, an attack. A subclass writes it as
// one routine; whoever starts it hears exactly once that it has finished or was cancelled.
#pragma once

#include "game/battle/fight/motion/owned_tween.h"
#include "game/battle/fight/motion/screen_places.h"
#include "game/core/util/effects.h"
#include "game/fx/shake.h"
#include "game/fx/skeletal_events.h"
#include "game/fx/sound_fx.h"

namespace game::bosses {

using namespace engine;
using namespace fight;
using namespace ParticleSystemExtension;

// Lets a routine wait for a callback. The wait gives false if the callback is dropped without a call.
//
//   co_await CalledBack(*this, [&](engine::Callback<> done) { shooter->StartShoot(done); });
template <class Start>
Outcome CalledBack(Component& owner, Start start) {
  const auto pledge = std::make_shared<Pledge>();
  start(engine::Callback<>(&owner, [pledge] { pledge->End(true); }));
  return pledge->Get();
}

class EnemyActionBase : public Component {
 public:
  Ref<SceneObject> mainTransform;        // the body that it moves; default: the enemy above
  Ref<SkeletalAnimManager> animManager;  // default: the first one below that body

  virtual void SetUp();  // an override calls its base first
  void SetUpOnce();      // several sequences may hold one action
  // A run that is not over yet ends first, and its callbacks are dropped.
  void StartAction(engine::Callback<> onFinished = {}, engine::Callback<> onCanceled = {});
  void Perform() { SetUpOnce(), StartAction(); }  // for the events of a template
  void FinishAction();                            // ends it early, as finished
  void CancelAction();                            // ends all its routines
  virtual void PauseAction() {}
  virtual void ContinueAction() {}
  bool IsDoing() const { return isDoing; }

 protected:
  virtual Routine OnStartAction() = 0;
  // When the action ends, OnFinishedAction or OnCanceledAction runs, then CleanUp. The action may have hardly
  // begun. An override calls its base.
  virtual void OnFinishedAction() {}
  virtual void OnCanceledAction() {}
  virtual void CleanUp() {}
  virtual void EndSteps() {}  // for base classes: ends what they have started, before those three run

  Vec2 BodyPosition() const { return mainTransform->WorldPosition().XY(); }
  void PlaceBody(Vec2 at) const { mainTransform->SetWorldPosition({at, mainTransform->WorldPosition().z}); }
  Skeleton& SkeletonAnimation() const { return *animManager->Get<Skeleton>(); }

 private:
  void FindBody();
  Routine ActAndFinish(int run);
  void End(bool finished);

  bool isSetUp = false, isDoing = false;
  int runs = 0;  // tells a run from the next one, which a callback may start at once
  RunningRoutine acting;
  engine::Callback<> callbackOnFinished, callbackOnCanceled;
};

// Actions one after the other. One that is cancelled moves the sequence on as well.
struct EnemyActionSequence {
  std::vector<Ref<EnemyActionBase>> actions;

  void SetUp() const;
  void StartSequence(engine::Callback<> onFinished);
  void CancelSequence();  // calls onFinished too
  // For a routine to wait for. Whoever stops that routine cancels the sequence.
  Outcome Play(Component& owner) {
    return CalledBack(owner, [this](engine::Callback<> done) { StartSequence(done); });
  }

 private:
  void StartSingleAction();

  size_t actionCounter = SIZE_MAX;
  engine::Callback<> onFinishedSequence;
};

}  // namespace game::bosses
