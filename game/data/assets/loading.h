// Asset loading helpers. A failure is logged, and the caller gets null.
#pragma once

#include "engine/asset/asset_ref.h"
#include "engine/asset/downloads.h"
#include "engine/object/world.h"
#include "engine/value/log.h"

namespace game {

using engine::Asset;
using engine::AssetRef;
using engine::Callback;
using engine::SceneObject;

namespace AddressableUtils {

// Puts an instance under the parent, at its own local place. With `sync` it also returns the instance. The
// load belongs to the callback's owner, or without a callback to the app.
SceneObject* InstantiateAssetByReference(const std::string& key, SceneObject* parent, bool sync,
                                         Callback<SceneObject*> then = {});
inline SceneObject* InstantiateAssetByReference(const engine::TemplateRef& reference, SceneObject* parent,
                                                bool sync, Callback<SceneObject*> then = {}) {
  return InstantiateAssetByReference(reference.Key(), parent, sync, std::move(then));
}
// The same, returning one of the instance's components; null if it has none.
template <std::derived_from<engine::Component> T, class Source>
T* InstantiateAssetByReference(const Source& source, SceneObject* parent, bool sync, Callback<T*> then = {}) {
  const auto component = [](SceneObject* made) { return made ? made->Get<T>() : nullptr; };
  Callback<SceneObject*> tell;
  if (then) tell = {then.Owner(), [=](SceneObject* made) { then(component(made)); }};
  return component(InstantiateAssetByReference(source, parent, sync, std::move(tell)));
}

template <class T>
void LoadAssetByReference(const AssetRef<T>& reference, Callback<const Asset<T>&> then) {
  reference.Load({then.Owner(), [key = reference.Key(), then](const Asset<T>& loaded) {
                    if (!loaded) engine::LogError("Error when load " + key + "!");
                    then(loaded);
                  }});
}
template <class T>
Asset<T> LoadSyncAssetByReference(const AssetRef<T>& reference) {
  Asset<T> loaded = reference.Load(engine::When::Now).Get();
  if (!loaded) engine::LogError("Error when load asset!!! " + reference.Key());
  return loaded;
}

// Bytes that a label still has to download; -1 if unknown.
int64_t CheckDownloadingDependency(const std::string& label);

}  // namespace AddressableUtils

namespace QAddressable {
template <class T>
engine::Loading<T> LoadSceneObject(const std::string& key) {
  return engine::LoadAsset<T>(key);
}
// Loads a shipped asset synchronously; null, without a log line, if it does not exist.
template <class T>
Asset<T> LoadRS(const std::string& path) {
  return engine::AssetExists<T>(path) ? engine::LoadNow<T>(path) : nullptr;
}
}  // namespace QAddressable

namespace KtAddressables {
inline void LoadText(const AssetRef<std::string>& reference, Callback<const Asset<std::string>&> then) {
  reference.Load(std::move(then));
}
inline Asset<std::string> LoadText(const AssetRef<std::string>& reference) {
  return reference.Load(engine::When::Now).Get();
}
}  // namespace KtAddressables

}  // namespace game
