// How rewards are shown: the icon of every kind, names, and the borders of rarities.
//
//   image->picture = IconOf(RewardItem::KeyMyth);
//
// Icons are 96 units wide and have no frame. Which picture a kind has stands in
// assets/config/RewardItemBag.json and, for the chapter mode's currencies, in NewAddressable.json. Whoever
// wants an object to clone finds it in reward_templates.h.
#pragma once

#include "engine/draw/picture.h"
#include "engine/text/texts.h"
#include "game/state/rewards/gift_data.h"
#include "game/state/rewards/reward_bonus.h"

namespace game::rewards {

// Empty, with an error line, for a kind that has none.
engine::PictureRef IconOf(RewardItem item);
engine::PictureRef IconOf(NewCurrency currency);
inline engine::PictureRef IconOf(CurrencyType currency) { return IconOf(static_cast<NewCurrency>(currency)); }

// The frame behind its icon, which tells how precious it is.
engine::PictureRef FrameOf(RewardItem item);
engine::PictureRef FrameOf(NewCurrency currency);

// The frame behind a piece of chapter gear. Throws std::out_of_range for a rarity that does not exist.
engine::PictureRef GetBorderRarity(EItemRarity rarity);
engine::PictureRef GetBorder(const std::string& key);  // by its key in NewAddressable.json

// Its name in the daily store and the challenge shop; empty for kinds that no shop sells.
std::string GetRewardName(RewardItem item);

// What the bubble of a chapter reward tells about it.
struct SO_ItemInfo {
  engine::Wording name;
  engine::PictureRef icon;
  engine::Wording description;
  bool overrideBgSprite = false;  // `bgSprite` stands in place of the rarity's border
  EItemRarity rarity = EItemRarity::Common;
  engine::PictureRef bgSprite;
};

struct RewardItemCategory {
  RewardItem rewardItem = RewardItem::none;
  engine::PictureRef img;
};
struct SO_RewardItemBag {
  std::vector<RewardItemCategory> rewardItemCategories;
  engine::PictureRef GetRewardItemSprite(RewardItem item) const;  // the first that fits; else empty
};

}  // namespace game::rewards
