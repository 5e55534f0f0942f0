// Ground groups that pass below the battle, one after another: wrecks, belts of rock, stations.
#pragma once

#include "engine/tween/tween.h"

namespace game {

class BattleFieldLayer : public engine::Component {
 public:
  std::vector<engine::Ref<engine::SceneObject>> groups;
  float speed = 1.5f;                 // units a second, downwards
  float ySpawn = 10, yDisable = -10;  // world y at which a group spawns, and despawns
  float spawnCD = 4;                  // minimum seconds between two groups

  // During a warp they follow each other closely.
  void EnableTransition() { isTransition = true, spawnTimeCD = kWarpPause; }
  void DisableTransition() { isTransition = false; }

  // Each group has a factor of the layer's speed; `group` is its object's id. The routines change it tick by
  // tick, down to half the speed or up to a little more.
  void NormalSpeed(int group);
  engine::Routine SlowBySpecial(int group) { return ChangeFactor(group, -1, 0.5f); }
  engine::Routine BoosterSpeedSpecial(int group) { return ChangeFactor(group, 1, 1.1f); }
  void SetNewSpeed(float newVal, float transitionTime);
  engine::Routine ChangeSpeedInsideTime(float newSpeed, float duration, float transitionTime);

  void Start() override;
  void LateUpdate() override;

 private:
  static constexpr float kWarpPause = 2;
  struct Group {
    engine::Ref<engine::SceneObject> object;
    float factor = 1;
  };
  void Enter(float y);
  engine::Routine ChangeFactor(int group, float perSecond, float to);
  Group* Find(int group);

  std::vector<Group> disableList, enableList;
  float spawnTimeCD = 0;
  bool isTransition = false;
};

}  // namespace game
