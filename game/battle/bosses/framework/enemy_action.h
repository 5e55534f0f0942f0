// The base of a boss's actions, and sequences of them.
#pragma once

#include "game/battle/fight/machine/boss_action.h"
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

class EnemyActionBase : public BossAction<Component> {
 public:
  Ref<SceneObject> mainTransform;        // the body that it moves; default: the enemy above
  Ref<SkeletalAnimManager> animManager;  // default: the first one below that body

  virtual void SetUp();  // an override calls its base first
  void SetUpOnce() override;
  virtual void PauseAction() {}
  virtual void ContinueAction() {}

 protected:
  Vec2 BodyPosition() const { return mainTransform->WorldPosition().XY(); }
  void PlaceBody(Vec2 at) const { mainTransform->SetWorldPosition({at, mainTransform->WorldPosition().z}); }
  Skeleton& SkeletonAnimation() const { return *animManager->Get<Skeleton>(); }

 private:
  bool isSetUp = false;
};

// Actions one after the other. One that is canceled moves the sequence on as well.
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
