// Loading a popup's template by reference, or for the sake of the component on its root.
#pragma once

#include "engine/object/template.h"
#include "engine/value/log.h"
#include "game/ui/popups/popup_table.h"

namespace game::PopupAddressableAsset {

// `then` gets null if it can't be loaded.
inline void LoadPopupAsync(const engine::TemplateRef& reference,
                           engine::Callback<const engine::SceneObject*> then) {
  const std::string name = reference.Key();
  const auto loaded = [name, then](const engine::Asset<engine::Template>& found) {
    if (!found) engine::LogError("Error when load " + name + " popup!");
    then(found ? &found->Root() : nullptr);
  };
  engine::LoadAsset<engine::Template>(name, {then.Owner(), loaded});
}

// By key or by reference. `then` also gets null if the root has no such component.
template <class T, class Source>
void LoadComponentAsync(const Source& source, engine::Callback<const T*> then) {
  const auto loaded = [then](const engine::SceneObject* root) { then(root ? root->Get<T>() : nullptr); };
  LoadPopupAsync(source, {then.Owner(), loaded});
}

}  // namespace game::PopupAddressableAsset
