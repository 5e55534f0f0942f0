// A captain's skill is a template of its own: a CaptainSkillControl, below it one CaptainAttackBase for each
// fire level, and below each of those the shot controllers that fire.
#pragma once

#include "game/battle/bullets/shots/zedo_shot_ctrl.h"

namespace game::captains {

// One entry of a captain's template. Each captain's routines say which of the values they read.
struct CaptainSkill {
  engine::Name animationName;
  engine::TemplateRef assetReference;  // none for a skill that fires nothing
  int timeAction = 0;                  // repetitions
  float delayStart = 0, delayEnd = 0;  // seconds
  bool rotate = false;                 // turns to the ship first
};

// One fire level of a skill.
class CaptainAttackBase : public Component, public IAllowRecoil {
 public:
  bool allowRecoil = false;

  void SetDamage(int damage);
  void Fire();  // starts every controller's list from its beginning
  void Stop();  // volleys that have begun go on
  bool AllowRecoil() const override { return allowRecoil; }

  void Created() override;

 private:
  std::vector<Ref<ZedoShotCtrl>> zedoShootCtrls;
};

class CaptainSkillControl : public Component {
 public:
  void Shoot(int shotLevel);  // a level that it lacks fires the nearest one
  void SetAllDamage(int damage);
  void StopAllShoot();

  void Created() override;

 private:
  std::vector<Ref<CaptainAttackBase>> captainAttackBases;
};

}  // namespace game::captains
