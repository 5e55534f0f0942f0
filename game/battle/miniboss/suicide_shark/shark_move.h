// Suicide Shark's swim, which also plays its animations.
//
//   co_await sharkMove->SwimTo(goal);        whoever may be stopped meanwhile calls StopMove
#pragma once

#include "game/battle/fight/machine/mini_boss_component.h"
#include "game/battle/fight/motion/areas.h"
#include "game/battle/fight/motion/curved_swim.h"

namespace game::miniboss {

class MiniBoss005SharkMove : public fight::CurvedSwim {
 public:
  Ref<SceneObject> shipTransform;  // the body
  Ref<engine::Skeleton> skeletonAnimation;
  TessarSkeletalAnimStack animIdle, animSwim;

  engine::Routine SwimTo(Vec2 goal, engine::Callback<> onNear = {});
  engine::Routine SwimNear(Vec2 goal);  // the swim goes on after the wait

  void Start() override;  // without a target it takes that of the boss beside it

 protected:
  SceneObject& Body() const override { return *shipTransform; }
  void OnSetOff() override { Play(animSwim); }
  void OnNear(bool hasSwum) override {
    if (!hasSwum || !isIdling) Play(animIdle);
  }

 private:
  void Play(const TessarSkeletalAnimStack& anim);

  bool isIdling = false;
};

}  // namespace game::miniboss
