#include "game/app/kept.h"

#include "engine/asset/assets.h"
#include "engine/object/scoped.h"
#include "engine/object/template.h"
#include "game/app/scene_names.h"
#include "game/fx/sound_manager.h"

namespace game {

bool HasClassesOf(const engine::Json& object) {
  for (const auto& [key, value] : object.Members()) {
    if (key == "children") {
      for (const auto& [name, child] : value.Members()) {
        if (!child.IsNull() && !HasClassesOf(child)) return false;
      }
    } else if ((std::isupper(key[0]) || key.find("::") != key.npos) &&
               !engine::Classes::Find(key.substr(0, key.find(' ')), {})) {
      return false;
    }
  }
  return true;
}

namespace {

engine::Json ServicesWithFeatures() {
  engine::Templates& templates = engine::Templates::Get();
  engine::Json all = templates.Resolved("app/services");
  for (const std::string& key : engine::AssetKeys<engine::Template>("app/features")) {
    const engine::Json& feature = templates.Resolved(key);
    if (!HasClassesOf(feature)) continue;
    for (const auto& [name, child] : feature.At("children").Members()) {
      for (const auto& [member, value] : child.Members()) all["children"][name][member] = value;
    }
  }
  return all;
}

}  // namespace

// Made together, so that they know each other; then each gets a root of its own, as canvases want it.
void MakeKeptServices() {
  const auto model = engine::Templates::Get().Build("services", ServicesWithFeatures());
  engine::SceneObject& all = Clone(*model, {.active = false});
  for (engine::SceneObject* service : std::vector(all.Children())) {
    service->SetParent(nullptr, engine::KeepPlace::Local);
    engine::App().scenes.Keep(*service);
  }
  Destroy(all);
}

void PrepareApp(engine::Game& game) {
  game.beforeFirstScene.push_back({"sounds", &SoundManager::Setup});
  game.beforeFirstScene.push_back({"kept services", &MakeKeptServices});
  // What is chosen for a battle, such as its ship, is set before its scene loads.
  game.scenes.left.Add(&game, [](const std::string& scene) {
    const bool isBattleComing = !IsBattle(scene) && IsBattle(engine::App().scenes.ActiveName());
    if (!isBattleComing) engine::EndScope(engine::Scope::Battle);
  });
  // All menus share their music, which goes on from one to the next. A battle plays its own.
  game.scenes.loaded.Add(&game, [](const std::string& scene) {
    if (IsMenu(scene)) SoundManager::PlayMenuMusicBg();
  });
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
