// For buttons that lead from the gallery to a tool's scene, and back.
#include "game/app/scene_names.h"

namespace game {

struct SceneLink : engine::Component {
  std::string scene;
  void Open() { KtSceneSystem::LoadScene(scene); }
};
DESCRIBE(SceneLink, scene, Open);

}  // namespace game
