#include "game/state/rewards/reward_looks.h"

#include "engine/asset/config.h"
#include "engine/value/log.h"
#include "game/state/rewards/reward_kinds.h"

namespace game::rewards {

// The icons of what the chapter mode pays.
struct NewAddressable {
  engine::OrderedMap<NewCurrency, engine::PictureRef> textureAssets;
};

DESCRIBE(NewAddressable, textureAssets);
DESCRIBE(SO_ItemInfo, name, icon, description, overrideBgSprite, rarity, bgSprite);
DESCRIBE(RewardItemCategory, rewardItem, img);
DESCRIBE(SO_RewardItemBag, rewardItemCategories);

engine::PictureRef SO_RewardItemBag::GetRewardItemSprite(RewardItem item) const {
  const auto found = std::ranges::find(rewardItemCategories, item, &RewardItemCategory::rewardItem);
  return found == rewardItemCategories.end() ? engine::PictureRef() : found->img;
}

engine::PictureRef IconOf(RewardItem item) {
  const engine::PictureRef icon = engine::Config<SO_RewardItemBag>("RewardItemBag").GetRewardItemSprite(item);
  if (!icon) engine::LogError("Not found asset ref! " + engine::NameOf(item));
  return icon;
}

engine::PictureRef IconOf(NewCurrency currency) {
  if (const engine::PictureRef* icon = engine::Config<NewAddressable>().textureAssets.Find(currency))
    return *icon;
  engine::LogError("Not found asset ref! " + engine::NameOf(currency));
  return {};
}

engine::PictureRef GetBorderRarity(EItemRarity rarity) {
  if (rarity < EItemRarity::Common || rarity > EItemRarity::Legendary) throw std::out_of_range("rarity");
  constexpr const char* kColors[] = {"common", "green",  "blue",   "violet", "violet",
                                     "violet", "yellow", "yellow", "yellow", "red"};
  engine::PictureRef border;
  border.Set(engine::Name(std::string("ui/frame_") + kColors[static_cast<int>(rarity)]));
  return border;
}

std::string GetRewardName(RewardItem item) {
  if (CheckIsStone(item)) item = RewardItem::Stone1;  // one name serves all stones
  if (item == RewardItem::ReviveItemUI) item = RewardItem::ReviveItem;
  const std::string* name = engine::Texts::Get().Find("reward-" + engine::NameOf(item));
  return name ? *name : "";
}

}  // namespace game::rewards
