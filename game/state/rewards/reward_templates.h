// Templates that show a reward: the common icon with the reward's own picture in it, to be cloned.
//
//   TextureAddressableAsset::Instance()->LoadTexureAsync(RewardItem::Gem, {this, &Chest::Show});
//   engine::Config<NewAddressable>().LoadTexureAsync(NewCurrency::Exp, {this, &Chest::Show});
//
// A kind that is not listed throws std::out_of_range. If a template can't be made, that is logged and the
// callback is not called. With `isSync` all is done when the call returns.
#pragma once

#include "game/core/singletons.h"
#include "game/state/rewards/reward_looks.h"

namespace game::rewards {

using TemplateCall = engine::Callback<const engine::SceneObject*>;

// Templates by kind of reward. It is kept with the services.
class TextureAddressableAsset : public Singleton<TextureAddressableAsset> {
 public:
  using PerItem = std::function<void(RewardItem, const engine::SceneObject*)>;

  void LoadTexureAsync(RewardItem item, TemplateCall then = {}, bool isSync = false) const;
  const engine::SceneObject* GetObjectSync(RewardItem item) const;  // not for wings; null if there is none
  void LoadAllTexureAsync(const PerItem& then) const;               // all at once, wings last
  // The picture alone, with its texture on the way. Empty, with an error line, if it can't be loaded.
  engine::PictureRef LoadTexureAndResultAsync(RewardItem item) const;
  void LoadItemUI(const PerItem& then) const;  // those that are loaded ahead; null for one that failed

  void Created() override;
  void SetItems(const SO_RewardItemBag& bag);  // the first entry of a kind counts

 private:
  engine::OrderedMap<RewardItem, engine::PictureRef> assetDictionary, allAssetDict;  // without and with wings
  engine::OrderedMap<RewardItem, const engine::SceneObject*> assetItemUI;
};

// The chapter mode's currencies, its icon with a bubble, and the borders of rarities.
struct NewAddressable {
  engine::OrderedMap<NewCurrency, engine::PictureRef> textureAssets;
  engine::OrderedMap<std::string, engine::PictureRef> borders;
  engine::TemplateRef itemBase;

  void LoadTexureAsync(NewCurrency currency, TemplateCall then = {}, bool isSync = false) const;
  void GetItemInfoBase(TemplateCall then) const;  // gets null if it can't be loaded
  // The border behind chapter gear, in a later tick and with its texture on the way; empty if it can't be
  // loaded. Throws std::out_of_range for a rarity that does not exist.
  void GetBorderRarity(EItemRarity rarity, engine::Callback<const engine::PictureRef&> then) const;
};

// Its picture among those listed, with its texture on the way. Empty, with an error line, if there is no
// such picture; throws std::out_of_range if it is not listed.
template <class Key>
engine::PictureRef LoadPictureOf(Key key, const engine::OrderedMap<Key, engine::PictureRef>& listed) {
  const engine::PictureRef* picture = listed.Find(key);
  if (!picture) throw std::out_of_range("there is no picture for " + engine::NameOf(key));
  if (!engine::Pictures::Has(picture->name)) {
    engine::LogError("Error when load " + engine::NameOf(key) + " popup!");
    return {};
  }
  engine::Pictures::ReadAhead(picture->name);
  return *picture;
}

}  // namespace game::rewards
