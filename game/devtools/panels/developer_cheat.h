// Who sees the developer panels (assets/templates/devtools/panels.json): the accounts in the settings'
// "developerIds", or everybody after `./play --tools`.
#pragma once

#include "engine/object/game.h"
#include "game/core/singletons.h"

namespace game::devtools {

// From now on the panels are there in every scene, hidden unless `atOnce`.
void KeepPanels(engine::Game& game, bool atOnce);

class DeveloperCheat : public Singleton<DeveloperCheat> {
 public:
  std::vector<engine::Ref<engine::SceneObject>> gobShow;

  void Show(std::string id);  // if it is a developer's
  void BeginScene(bool atOnce);
  void Created() override;

 private:
  engine::Routine ShowAfterLogin();
  void SetShown(bool on);
};

}  // namespace game::devtools
