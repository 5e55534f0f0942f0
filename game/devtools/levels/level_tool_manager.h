// The older level tool, `./play --scene LevelTool`: in the training scene it flies the path files of
// tools/paths/, which are in the legacy format.
#pragma once

#include "engine/ui/label.h"
#include "game/battle/enemies/paths/path_movement.h"
#include "game/core/singletons.h"

namespace game::devtools {

struct BeetleContainerData {
  int colorIndex = 0;
  std::string pathData;
};

class LevelToolManager : public Singleton<LevelToolManager> {
 public:
  // Its working data.
  int level = 0, wave = 0;
  engine::Json enemyData, enemyPathData;
  std::map<std::string, BeetleContainerData> beetleContainerDict;

  engine::Ref<engine::SceneObject> ui;
  engine::Ref<engine::Label> headline;
  engine::TemplateRef flyer;  // has the mover
  std::vector<std::string> pathFiles;

  // Throws at the first key that is missing or can't be parsed; the fields before it keep their new values.
  static void SetPathMovementData(const engine::Json& path, EnemyTool::PathMovement& mover);
  void LoadTrainingScene();
  void FlyNextPath();
  void Leave();

  void Start() override;

 private:
  engine::Ref<engine::SceneObject> flying;
  size_t flown = 0;
};

}  // namespace game::devtools
