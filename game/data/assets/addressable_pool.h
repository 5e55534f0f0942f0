// The pool by key: a template is linked to a short name, loaded once, and taken by that name.
//
//   KtAddressablePool& pool = *KtAddressablePool::Instance();
//   pool.LinkAssetRef("b_ship_1", bullet, 30);
//   SceneObject* shot = pool.GetPrefabSync("b_ship_1");       null if the key is not linked
//   shot->SetActive(false);                                   gives it back
#pragma once

#include "engine/asset/assets.h"
#include "engine/object/pool.h"
#include "game/core/singletons.h"

namespace game {

class KtAddressablePool : public Singleton<KtAddressablePool> {
 public:
  using SceneObject = engine::SceneObject;
  static constexpr const char *B_SHIP_1 = "b_ship_1", *B_SHIP_2 = "b_ship_2", *B_SHIP_3 = "b_ship_3",
                              *B_SHIP_4 = "b_ship_4", *B_SHIP_4_SUB = "b_ship_4_sub", *B_SHIP_5 = "b_ship_5";
  static constexpr int kTopUp = 10;

  // Set by the scene: parallel lists of keys and their templates.
  std::vector<std::string> keyList;
  std::vector<engine::TemplateRef> assetRefList;

  // A key that is linked already keeps its template.
  void LinkAssetRef(const std::string& key, const engine::TemplateRef& assetRef, int prepoolNumber);
  const engine::TemplateRef* GetAssetRef(const std::string& key) const;
  bool HavePool(const std::string& key) const { return pools.Has(key); }

  // Prewarm a pool. PrePoolAsync loads the template in the background.
  void PrePoolAsync(const std::string& key, int number);
  void PrePoolDirect(const std::string& key, int number);
  void AddInstanceToPool(const std::string& key, int number);
  void CreatePool(const std::string& key, int number, const SceneObject& source);  // unless the key has one
  // Loads a template and makes its pool. `then` gets the template, or null if it can't be read.
  void LoadAssetRefAsync(const engine::TemplateRef& assetRef, const std::string& key, int prePoolNumber,
                         engine::Callback<const SceneObject*> then = {});

  // An active instance. If none is free, `prePoolNumber` are made at once.
  SceneObject* GetPrefabSync(const std::string& key, int prePoolNumber = kTopUp);
  // Loads the template in the background if need be. `done` gets null if there is nothing to load.
  void GetPrefabAsync(const std::string& key, engine::Callback<SceneObject*> done, int prePoolNumber = 5);
  static void PushToPool(SceneObject* instance) {
    if (instance) instance->SetActive(false);
  }

 private:
  const engine::TemplateRef* Linked(const std::string& key) const;
  const SceneObject* Pooled(const std::string& key, int number,
                            const engine::Asset<engine::Template>& loaded);
  engine::OrderedMap<std::string, engine::Ref<engine::Pool>> pools;
};

}  // namespace game
