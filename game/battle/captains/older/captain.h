// The captain of the older generation: cooperating components on one object. Its attacks are a template for
// each fire level, which its stats configuration loads and makes its last child. Its first child is its body.
#pragma once

#include "game/battle/bullets/shots/recoil.h"
#include "game/battle/enemies/older/animation.h"
#include "game/battle/enemies/older/wobble.h"

namespace game::captains {

class CaptainAttackController;

class CaptainAnimation : public Component {
 public:
  std::vector<Name> idle, attack1, attack2, attack3, coming, transform, transformBack;
};

class CaptainMovement : public older::EnemyMovement {
 public:
  float startYPos = 10, timeBeginMove = 3;  // stored only
  float timeOut = 0.5f;                     // seconds of the final drop

  void BeginMovement() override;
  void StartAttackLogic() override;
  void EndMovement() override;

  void Enabled() override;

 private:
  engine::Routine Fight(engine::RunningTween arrives);
};

class Captain : public older::Enemy {
 public:
  Ref<CaptainAnimation> captainAnimation;
  Ref<MGRecoilController2> recoilCtrl;
  bool noRushDown = false;  // it never leaves
  float aliveTime = 60;     // seconds from the end of its fly-in; a record's life time is not used
  Ref<SceneObject> dangerSign;
  Name skinName1, skinName2;  // for normal and for hard battles

  Ref<CaptainAttackController> captainAttackController;
  Ref<CaptainMovement> captainMovement;
  Ref<older::SkeletalAnimation> skeletalAnimation;

  void Setup(std::shared_ptr<const EnemyData> data,
             engine::Callback<EnemyEntity*> onDisappeared = {}) override;
  void CommonStats(const Floats& stats) override;
  void PlayIdleAnim() { skeletalAnimation->PlayAnim(captainAnimation->idle, {.loop = true}); }
  void CaptainDie();  // only its sound and the phone's buzz

  void Created() override;
  void Enabled() override;
  void Update() override;

 private:
  engine::Routine DelayStateEffect(engine::Callback<> callback, engine::RunningTween tween) override;
  engine::Routine PowerDown();
  void Drop();

  float timeLeft = 0;
};

}  // namespace game::captains
