#include "game/data/assets/addressable_pool.h"

namespace game {

using engine::SceneObject;
using engine::Template;

void KtAddressablePool::LinkAssetRef(const std::string& key, const engine::TemplateRef& assetRef,
                                     int prepoolNumber) {
  if (key.empty() || !assetRef) return engine::LogError("Error when link asset!");
  if (std::find(keyList.begin(), keyList.end(), key) != keyList.end()) return;
  keyList.push_back(key);
  assetRefList.push_back(assetRef);
  PrePoolAsync(key, prepoolNumber);
}

const engine::TemplateRef* KtAddressablePool::GetAssetRef(const std::string& key) const {
  const size_t place = std::find(keyList.begin(), keyList.end(), key) - keyList.begin();
  if (place < assetRefList.size()) return &assetRefList[place];
  engine::LogError("Error when prepool a Prefab! Nothing is linked to '" + key + "'");
  return nullptr;
}

void KtAddressablePool::MakePool(const std::string& key, const SceneObject& source, int number) {
  if (pools.Has(key)) return;
  engine::Pool& pool = engine::PoolOf(source);
  pools[key] = &pool;
  pool.Fill(number);
}

void KtAddressablePool::PrePoolAsync(const std::string& key, int number) {
  const engine::TemplateRef* linked = HavePool(key) ? nullptr : GetAssetRef(key);
  if (!linked) return;
  engine::LoadAsset<Template>(linked->Key(),
                              {this, [this, key, number](const engine::Asset<Template>& loaded) {
                                 if (loaded) MakePool(key, loaded->Root(), number);
                               }});
}

void KtAddressablePool::PrePoolDirect(const std::string& key, int number) {
  const engine::TemplateRef* linked = HavePool(key) ? nullptr : GetAssetRef(key);
  if (linked) MakePool(key, **linked, number);
}

void KtAddressablePool::AddInstanceToPool(const std::string& key, int number) {
  if (!HavePool(key)) return engine::LogError("This pool not initialization");
  (*pools.Find(key))->Add(number);
}

SceneObject* KtAddressablePool::GetPrefabSync(const std::string& key, int prePoolNumber) {
  PrePoolDirect(key, prePoolNumber);
  if (!HavePool(key)) return nullptr;
  engine::Pool& pool = **pools.Find(key);
  if (pool.Free() == 0) pool.Add(std::max(prePoolNumber, 1));
  return &pool.Take({.parent = object});
}

void KtAddressablePool::GetPrefabAsync(const std::string& key, engine::Callback<SceneObject*> done,
                                       int prePoolNumber) {
  if (HavePool(key)) return done(GetPrefabSync(key, prePoolNumber));
  const engine::TemplateRef* linked = GetAssetRef(key);
  if (!linked) return done(nullptr);
  engine::LoadAsset<Template>(linked->Key(),
                              {this, [this, key, done, prePoolNumber](const engine::Asset<Template>& loaded) {
                                 if (loaded) MakePool(key, loaded->Root(), prePoolNumber);
                                 done(loaded ? GetPrefabSync(key, prePoolNumber) : nullptr);
                               }});
}

DESCRIBE(KtAddressablePool, keyList, assetRefList);

}  // namespace game
