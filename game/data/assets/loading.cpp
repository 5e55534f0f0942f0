/*
 * Makes instances of templates, and tells how many bytes a label still needs. The immediate and
 * the background load share one last step, which logs a failed load and hands the callback the
 * instance or null.
 */
#include "game/data/assets/loading.h"

#include "engine/object/game.h"

namespace game {

SceneObject* AddressableUtils::InstantiateAssetByReference(const std::string& key, SceneObject* parent,
                                                           bool sync, Callback<SceneObject*> then) {
  // The parent may be gone when a background load ends. `isChild` remembers that one was asked
  // for, so that nothing is made then, instead of an instance without a parent.
  const auto make = [key, then, parent = engine::Ref<SceneObject>(parent),
                     isChild = parent != nullptr](const Asset<engine::Template>& loaded) {
    SceneObject* made = nullptr;
    if (!loaded) {
      engine::LogError("Error when instantiate " + key + "!");
    } else if (!isChild || parent) {
      made = &engine::Clone(loaded->Root(), {.parent = parent.Get()});
    }
    then(made);
    return made;
  };
  if (sync) return make(engine::LoadAsset<engine::Template>(key, engine::When::Now).Get());
  engine::Referable* owner = then ? then.Owner() : &engine::App();
  engine::LoadAsset<engine::Template>(
      key, {owner, [make](const Asset<engine::Template>& loaded) { make(loaded); }});
  return nullptr;
}

int64_t AddressableUtils::CheckDownloadingDependency(const std::string& label) {
  const int64_t bytes = engine::PendingBytes(label);
  if (bytes < 0) engine::LogError("Error when Get Download Size of dependency! " + label);
  return bytes;
}

}  // namespace game
