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

  // Set one group's factor of the layer's speed; `group` is its object's id.
  void NormalSpeed(int group) { SetFactor(group, 1); }
  void SlowBySpecial(int group);  // once a tick
  void BoosterSpeedSpecial(int group);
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
  void SetFactor(int group, float to);
  Group* Find(int group);

  std::vector<Group> waiting, passing;
  float spawnTimeCD = 0;
  bool isTransition = false;
};

}  // namespace game
