/*
 * Turns a kind of reward or currency into an icon object that callers clone. The kind's picture is
 * looked up in a listed map, LoadIcon waits for the common icon template, and IconWith then builds
 * the finished icon or finds it in iconsMade. Both classes here share that cache, which goes by
 * the picture's name, so two kinds with one picture get the same object. SetItems has to fill the
 * maps before a reward is asked for.
 */
#include "game/state/rewards/reward_templates.h"

#include <map>

#include "engine/asset/config.h"
#include "engine/object/scoped.h"
#include "engine/value/format.h"
#include "game/state/rewards/reward_kinds.h"

namespace game::rewards {

using engine::SceneObject;

namespace {

const std::string kIconTemplate = "ui/icon";

// One for each picture, made when it is first asked for and kept like any template.
engine::Scoped<std::map<std::string, std::unique_ptr<SceneObject>>> iconsMade(engine::Scope::App);

// Gives null for a picture that does not exist. The icon stays owned by iconsMade, so the pointer
// is only lent. An entry that is still null is built anew at the next call.
const SceneObject* IconWith(const engine::PictureRef& picture) {
  const std::string& name = picture.name.Text();
  if (!engine::Pictures::Has(picture.name)) return nullptr;
  std::unique_ptr<SceneObject>& made = (*iconsMade)[name];
  if (!made) {
    engine::Templates& templates = engine::Templates::Get();
    const engine::Json::Map icon{{"extends", kIconTemplate}, {"picture", name}};
    made = templates.Build(picture.name, templates.Resolve(icon));
  }
  return made.get();
}

// `then` gets null if it failed.
void LoadIcon(const engine::PictureRef& picture, const TemplateCall& then, engine::When when) {
  // The picture and `then` are copied into the callback, since a late load may end after the
  // caller's references are gone.
  engine::LoadAsset<engine::Template>(
      kIconTemplate,
      {then.Owner(),
       [=](const engine::Asset<engine::Template>& icon) { then(icon ? IconWith(picture) : nullptr); }},
      when);
}

template <class Key>
void LoadIconOf(Key key, const engine::OrderedMap<Key, engine::PictureRef>& listed, const TemplateCall& then,
                bool isSync) {
  const engine::PictureRef* picture = listed.Find(key);
  if (!picture) throw std::out_of_range("there is no template for " + engine::NameOf(key));
  engine::Referable* owner = then ? then.Owner() : &engine::App();  // a failure is logged all the same
  LoadIcon(*picture,
           {owner,
            [key, then](const SceneObject* made) {
              if (made) return then(made);
              engine::LogError(engine::Format("Error when load {0} popup!", key));
            }},
           isSync ? engine::When::Now : engine::When::Later);
}

}  // namespace

// --- Rewards ---

void TextureAddressableAsset::Created() {
  SetItems(engine::Config<SO_RewardItemBag>("RewardItemBag"));
  const RewardItem ahead = RewardItem::ReviveItemUI;
  // LoadIconOf would not call back for a failed icon; LoadIcon passes on its null, so the kind
  // still gets an entry in assetItemUI.
  LoadIcon(allAssetDict[ahead], {this, [=, this](const SceneObject* made) { assetItemUI[ahead] = made; }},
           engine::When::Later);
}

void TextureAddressableAsset::SetItems(const SO_RewardItemBag& bag) {
  assetDictionary = {};
  // Wings are set aside and appended at the end. Entries A, wing W, B give A, B in assetDictionary
  // and A, B, W in allAssetDict.
  engine::OrderedMap<RewardItem, engine::PictureRef> wings;
  for (const auto& [item, picture] : bag.rewardItemCategories) {
    auto& kinds = CheckIsWing(item) ? wings : assetDictionary;
    if (!kinds.Has(item)) kinds[item] = picture;
  }
  allAssetDict = assetDictionary;
  for (const auto& [item, picture] : wings) allAssetDict[item] = picture;
}

void TextureAddressableAsset::LoadTexureAsync(RewardItem item, TemplateCall then, bool isSync) const {
  LoadIconOf(item, allAssetDict, then, isSync);
}

// Builds the icon within the call, without LoadIcon. It looks in assetDictionary only, so a wing
// counts as not found, and unlike LoadTexureAsync it logs an unlisted kind instead of throwing.
const SceneObject* TextureAddressableAsset::GetObjectSync(RewardItem item) const {
  const engine::PictureRef* picture = assetDictionary.Find(item);
  const SceneObject* made = picture ? IconWith(*picture) : nullptr;
  if (!made)
    engine::LogError((picture ? "Error when load asset! " : "Not found asset ref! ") + engine::NameOf(item));
  return made;
}

void TextureAddressableAsset::LoadAllTexureAsync(const PerItem& then) const {
  for (const auto& [item, picture] : allAssetDict) {
    const RewardItem key = item;
    // `then` is held by reference. That works because `true` ends each load before this method
    // returns; a late load would outlive the argument.
    LoadTexureAsync(key, {object, [&, key](const SceneObject* made) { then(key, made); }}, true);
  }
}

engine::PictureRef TextureAddressableAsset::LoadTexureAndResultAsync(RewardItem item) const {
  return LoadPictureOf(item, allAssetDict);
}

// The load that Created starts ends later, so until then the walk is empty and `then` is not
// called.
void TextureAddressableAsset::LoadItemUI(const PerItem& then) const {
  for (const auto& [item, made] : assetItemUI) then(item, made);
}

DESCRIBE(TextureAddressableAsset);

// --- The chapter mode ---

void NewAddressable::LoadTexureAsync(NewCurrency currency, TemplateCall then, bool isSync) const {
  LoadIconOf(currency, textureAssets, then, isSync);
}

void NewAddressable::GetItemInfoBase(TemplateCall then) const {
  engine::LoadAsset<engine::Template>(itemBase.Key(),
                                      {then.Owner(), [then](const engine::Asset<engine::Template>& loaded) {
                                         then(loaded ? &loaded->Root() : nullptr);
                                       }});
}

void NewAddressable::GetBorderRarity(EItemRarity rarity,
                                     engine::Callback<const engine::PictureRef&> then) const {
  // The prefix picks the free function; without it the name would mean this method.
  engine::PictureRef border = rewards::GetBorderRarity(rarity);
  if (!engine::Pictures::Has(border.name)) border = {};
  engine::Pictures::ReadAhead(border.name);
  if (then) engine::Timers::Get().After(0, {then.Owner(), [=] { then(border); }}, engine::TimeKind::Real);
}

DESCRIBE(NewAddressable, textureAssets, borders, itemBase);

}  // namespace game::rewards
