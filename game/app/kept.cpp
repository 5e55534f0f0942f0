#include "game/app/kept.h"

#include "engine/object/template.h"
#include "game/fx/sound_manager.h"

namespace game {

// Made together, so that they know each other; then each gets a root of its own, as canvases want it.
void MakeKeptServices() {
  engine::SceneObject& all = Clone(engine::Templates::Get().Read("app/services"), {.active = false});
  for (engine::SceneObject* service : std::vector(all.Children())) {
    service->SetParent(nullptr, engine::KeepPlace::Local);
    engine::App().scenes.Keep(*service);
  }
  Destroy(all);
}

void PrepareApp(engine::Game& game) {
  game.beforeFirstScene.push_back({"sounds", &SoundManager::Setup});
  game.beforeFirstScene.push_back({"kept services", &MakeKeptServices});
}

DESCRIBE(KeepObject);

// Those that still live are asked, so a name is free again with its object's end.
void KeepAcrossScenes_perName::Created() {
  for (const engine::SceneObject* root : engine::App().scenes.KeptRoots()) {
    if (root != object && root->name == object->name && !root->Dying() &&
        root->Get<KeepAcrossScenes_perName>())
      return Destroy(*object);
  }
}
void KeepAcrossScenes_perName::Start() {
  if (!object->Dying()) engine::App().scenes.Keep(*object);
}
DESCRIBE(KeepAcrossScenes_perName);

}  // namespace game
