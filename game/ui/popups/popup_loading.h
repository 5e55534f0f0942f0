// Loading a popup's template by reference, for the sake of the component on its root, or in a routine.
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
void LoadPopupAsync(const Source& source, std::type_identity_t<engine::Callback<const T*>> then) {
  const auto loaded = [then](const engine::SceneObject* root) { then(root ? root->Get<T>() : nullptr); };
  LoadPopupAsync(source, {then.Owner(), loaded});
}

// For the caller to run; by key or by reference. `then` is called only if the template could be loaded.
template <class Source>
engine::Routine LoadPopup(Source source, engine::Callback<const engine::SceneObject*> then) {
  const auto root = std::make_shared<std::optional<const engine::SceneObject*>>();
  LoadPopupAsync(source, {then.Owner(), [root](const engine::SceneObject* loaded) { *root = loaded; }});
  co_await engine::Until([&] { return root->has_value() || !then; });
  if (root->value_or(nullptr)) then(**root);
}

}  // namespace game::PopupAddressableAsset
