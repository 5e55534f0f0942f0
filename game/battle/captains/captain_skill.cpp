#include "game/battle/captains/captain_skill.h"

#include "game/battle/bullets/patterns/stream_shots.h"
#include "game/battle/captains/captain_base.h"

namespace game::captains {

DESCRIBE(CaptainSkill, animationName, assetReference, timeAction, delayStart, delayEnd, rotate);
DESCRIBE(CaptainAttackBase, allowRecoil);
DESCRIBE(CaptainSkillControl);

void CaptainAttackBase::Created() {
  for (ZedoShotCtrl* controller : object->AllBelow<ZedoShotCtrl>(true)) zedoShootCtrls.push_back(controller);
}

void CaptainAttackBase::SetDamage(int damage) {
  for (const Ref<ZedoShotCtrl>& controller : zedoShootCtrls) controller->SetDamageForShotList(damage);
}

void CaptainAttackBase::Fire() {
  for (const Ref<ZedoShotCtrl>& controller : zedoShootCtrls) {
    controller->StopShotRoutine();
    controller->StartShotRoutine();
  }
}

void CaptainAttackBase::Stop() {
  for (const Ref<ZedoShotCtrl>& controller : zedoShootCtrls) controller->StopRoutines();
}

void CaptainSkillControl::Created() {
  for (CaptainAttackBase* level : object->AllBelow<CaptainAttackBase>(true))
    captainAttackBases.push_back(level);
}

void CaptainSkillControl::Shoot(int shotLevel) {
  if (captainAttackBases.empty()) return;
  captainAttackBases[std::clamp(shotLevel, 0, static_cast<int>(captainAttackBases.size()) - 1)]->Fire();
}

void CaptainSkillControl::SetAllDamage(int damage) {
  for (const Ref<CaptainAttackBase>& level : captainAttackBases) level->SetDamage(damage);
}

void CaptainSkillControl::StopAllShoot() {
  for (const Ref<CaptainAttackBase>& level : captainAttackBases) level->Stop();
}

// --- What a skill's template may hold ---

// Keeps a gun on a bone of the captain, without turning it.
class CaptainFollowBone : public Component {
 public:
  Vec2 offset;
  Name boneName;

  void Start() override { skeletonAnimation = object->GetAbove<CaptainBase>()->skeAnim; }
  void Update() override {
    if (const engine::Bone* bone = skeletonAnimation->FindBone(boneName))
      object->SetPosition(Vec3(bone->Position()) + Vec3(offset));
  }

 private:
  Ref<engine::Skeleton> skeletonAnimation;
};
DESCRIBE(CaptainFollowBone, offset, boneName);

// Started again, its patterns fire at once, even while their last volley runs.
class ZedoShotCtrlExtens : public ZedoShotCtrl {
 public:
  void StopShotRoutine() override {
    ZedoShotCtrl::StopShotRoutine();
    for (const ShotInfo& info : shotList) {
      if (info.shotObj) info.shotObj->shooting = false;
    }
  }
};
DESCRIBE(ZedoShotCtrlExtens);

// Fires also at a dead ship. A volley that takes no time is fired twice at a living one.
class ZedoShootToTargetExtens : public ZedoLinearShot {
 public:
  void Shot() override {
    ActualShot();
    ZedoBaseShot::Shot();
  }
};
DESCRIBE(ZedoShootToTargetExtens);

}  // namespace game::captains
