/*
 * Turns short keys into pooled instances. A key is linked to a template first; loading that
 * template, in the background or at once, ends in Pooled, which makes and fills the key's pool.
 * GetPrefabSync and GetPrefabAsync then take instances from the pool, and load the template first
 * if the key has none yet.
 */
#include "game/data/assets/addressable_pool.h"

namespace game {

using engine::SceneObject;
using engine::Template;

void KtAddressablePool::LinkAssetRef(const std::string& key, const engine::TemplateRef& assetRef,
                                     int prepoolNumber) {
  if (key.empty() || !assetRef)
    return engine::LogError("Error when link asset! '" + key + "' or its template is empty");
  // A repeated link ends here, so its `prepoolNumber` is ignored as well and no second load
  // starts.
  if (std::find(keyList.begin(), keyList.end(), key) != keyList.end()) return;
  keyList.push_back(key);
  assetRefList.push_back(assetRef);
  // Comes after both lists have grown, since PrePoolAsync looks the template up in them.
  PrePoolAsync(key, prepoolNumber);
}

const engine::TemplateRef* KtAddressablePool::Linked(const std::string& key) const {
  // With three keys and three templates, a missing key gives place 3, which is past the end and
  // yields null. The pointer leads into assetRefList, so a later LinkAssetRef may invalidate it.
  const size_t place = std::find(keyList.begin(), keyList.end(), key) - keyList.begin();
  return place < assetRefList.size() ? &assetRefList[place] : nullptr;
}
const engine::TemplateRef* KtAddressablePool::GetAssetRef(const std::string& key) const {
  const engine::TemplateRef* linked = Linked(key);
  if (!linked) engine::LogError("Error when prepool a Prefab! Nothing is linked as '" + key + "'");
  return linked;
}

void KtAddressablePool::CreatePool(const std::string& key, int number, const SceneObject& source) {
  // A background load and a direct one can both finish for the same key. The later one must
  // neither replace the pool nor fill it again.
  if (pools.Has(key)) return;
  engine::Pool& pool = engine::PoolOf(source);
  pools[key] = &pool;
  pool.Fill(number);
}

const SceneObject* KtAddressablePool::Pooled(const std::string& key, int number,
                                             const engine::Asset<Template>& loaded) {
  if (!loaded) {
    engine::LogError("Error when load asset direct by WaitForCompletion! " + key);
    return nullptr;
  }
  CreatePool(key, number, loaded->Root());
  return &loaded->Root();
}

void KtAddressablePool::LoadAssetRefAsync(const engine::TemplateRef& assetRef, const std::string& key,
                                          int prePoolNumber, engine::Callback<const SceneObject*> then) {
  engine::LoadAsset<Template>(assetRef.Key(), {this, [=, this](const engine::Asset<Template>& loaded) {
                                                 then(Pooled(key, prePoolNumber, loaded));
                                               }});
}

void KtAddressablePool::PrePoolAsync(const std::string& key, int number) {
  // An unlinked key is passed over without a log line here, unlike in PrePoolDirect, which asks
  // GetAssetRef.
  const engine::TemplateRef* linked = HavePool(key) ? nullptr : Linked(key);
  if (linked) LoadAssetRefAsync(*linked, key, number);
}

void KtAddressablePool::PrePoolDirect(const std::string& key, int number) {
  if (HavePool(key)) return engine::LogError("This prefab pooled! " + key);
  const engine::TemplateRef* linked = GetAssetRef(key);
  if (linked) Pooled(key, number, engine::LoadAsset<Template>(linked->Key(), engine::When::Now).Get());
}

void KtAddressablePool::AddInstanceToPool(const std::string& key, int number) {
  if (!HavePool(key)) return engine::LogError("This pool not initialization: " + key);
  (*pools.Find(key))->Add(number);
}

SceneObject* KtAddressablePool::GetPrefabSync(const std::string& key, int prePoolNumber) {
  if (!HavePool(key)) PrePoolDirect(key, prePoolNumber);
  // There is still no pool if the key is not linked or its template could not be loaded;
  // PrePoolDirect has logged which.
  if (!HavePool(key)) return nullptr;
  engine::Pool& pool = **pools.Find(key);
  // A `prePoolNumber` of 0 can leave even a new pool without a free instance, so kTopUp are added
  // then, which is 10.
  if (pool.Free() == 0) pool.Add(prePoolNumber > 0 ? prePoolNumber : kTopUp);
  return &pool.Take({.parent = object});
}

void KtAddressablePool::GetPrefabAsync(const std::string& key, engine::Callback<SceneObject*> done,
                                       int prePoolNumber) {
  // With a pool at hand `done` runs before this method returns, otherwise after the load, so
  // callers must cope with both.
  if (HavePool(key)) return done(GetPrefabSync(key, prePoolNumber));
  const engine::TemplateRef* linked = GetAssetRef(key);
  if (!linked) return done(nullptr);
  LoadAssetRefAsync(*linked, key, prePoolNumber,
                    {this, [=, this](const SceneObject* source) {
                       // Pooled has made the pool by now, so GetPrefabSync finds it and does not
                       // load the template a second time.
                       done(source ? GetPrefabSync(key, prePoolNumber) : nullptr);
                     }});
}

DESCRIBE(KtAddressablePool, keyList, assetRefList);

}  // namespace game
