// Captain 23, the Dynamo: its electric balls stop where the ship was, and it joins them to a net of
// lightning.
#pragma once

#include "game/battle/captains/cycles.h"

namespace game::captains {

class Captain23 : public RestingCaptain, public IGetDamage {
 public:
  int skillIndexRandom = -1;  // stored only
  TemplateRef gobLineLightningExp;

  Captain23() : RestingCaptain({.roamsByItself = true, .shortestRest = 0, .longestRest = 1.5f}) {}
  int GetDamage() override { return damage; }
  int ShootIndex() const { return fireIndex; }
  // Both rebuild the net. It ends when the captain dies or leaves.
  void AddBulletLightning(SceneObject& ball);
  void RemoveBulletLightning(SceneObject& ball);

  void Disabled() override;

 private:
  Routine Skill(int skill) override;
  Routine TripleShots();
  Routine Pump(int skill, float speed);
  Routine FlyOutState() override;
  void ResMapLighting();
  void DropNet();

  std::vector<Ref<SceneObject>> bulletLightnings;  // in the order of their arrival
  std::vector<LifeRef<SceneObject>> lineLightnings;
};

}  // namespace game::captains
