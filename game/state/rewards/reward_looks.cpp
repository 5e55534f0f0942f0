/*
 * Finds the icon, frame, border and name that a reward is shown with. Icons and borders are looked
 * up in config tables, where a miss is logged and yields an empty picture. Frames are not looked
 * up but named after a color, which is chosen from the reward's kind or rarity. Names come from
 * the texts, and a missing one is silently empty.
 */
#include "game/state/rewards/reward_looks.h"

#include "engine/asset/config.h"
#include "engine/text/texts.h"
#include "engine/value/log.h"
#include "game/state/rewards/reward_kinds.h"
#include "game/state/rewards/reward_templates.h"

namespace game::rewards {

DESCRIBE(SO_ItemInfo, name, icon, description, overrideBgSprite, rarity, bgSprite);
DESCRIBE(RewardItemCategory, rewardItem, img);
DESCRIBE(SO_RewardItemBag, rewardItemCategories);

engine::PictureRef SO_RewardItemBag::GetRewardItemSprite(RewardItem item) const {
  const auto found = std::ranges::find(rewardItemCategories, item, &RewardItemCategory::rewardItem);
  return found == rewardItemCategories.end() ? engine::PictureRef() : found->img;
}

engine::PictureRef IconOf(RewardItem item) {
  const engine::PictureRef icon = engine::Config<SO_RewardItemBag>("RewardItemBag").GetRewardItemSprite(item);
  // Catches a kind without an entry as well as an entry whose picture is empty.
  if (!icon) engine::LogError("Not found asset ref! " + engine::NameOf(item));
  return icon;
}

engine::PictureRef IconOf(NewCurrency currency) {
  if (const engine::PictureRef* icon = engine::Config<NewAddressable>().textureAssets.Find(currency))
    return *icon;
  engine::LogError("Not found asset ref! " + engine::NameOf(currency));
  return {};
}

namespace {
engine::PictureRef FrameColored(const std::string& color) {
  engine::PictureRef frame;
  frame.Set(engine::Name("ui/frame_" + color));
  return frame;
}
}  // namespace

engine::PictureRef FrameOf(RewardItem item) {
  using enum RewardItem;
  // Indexed by the number of the ItemRarity, so the colors must keep that enum's order. Stones use
  // the same row.
  constexpr const char* kByRarity[] = {"common", "green", "blue", "violet", "yellow", "red"};
  if (CheckIsEquipment(item))
    return FrameColored(kByRarity[static_cast<int>(ConvertRewardItemData(item).rarity)]);
  // Two neighboring stones share a color, starting at green: Stone1 and Stone2 are green, Stone3
  // and Stone4 blue, up to red for Stone9 and Stone10.
  if (CheckIsStone(item)) return FrameColored(kByRarity[1 + ConvertStoneToIndex(item) / 2]);
  // The test for drones has no upper end, so a kind appended after them gets the prism frame too.
  if (CheckIsWing(item) || item >= Drone_0 || ShipOf(item)) return FrameColored("prism");
  const auto isOneOf = [item](std::initializer_list<RewardItem> kinds) {
    return std::ranges::count(kinds, item);
  };
  if (isOneOf({Gold, HandOfMidas, ChallengeCoin, PumpkinCoin, BP_POINT})) return FrameColored("yellow");
  if (isOneOf({Gem, KeyMyth, MythSpinTicket, TalentCore, ChaosCore})) return FrameColored("violet");
  // Blue is the fallback, so a new kind that no list names is shown in blue.
  return FrameColored(isOneOf({Energy, Health, RepairTool, KeyRare}) ? "green" : "blue");
}

engine::PictureRef FrameOf(NewCurrency currency) {
  // One color for each NewCurrency in its order; a currency added there needs one here, or the
  // index runs past the end.
  constexpr const char* kColors[] = {"yellow", "blue", "blue", "violet", "blue"};
  return FrameColored(kColors[static_cast<int>(currency)]);
}

engine::PictureRef GetBorder(const std::string& key) {
  if (const engine::PictureRef* border = engine::Config<NewAddressable>().borders.Find(key)) return *border;
  engine::LogError("Not found asset ref! " + key);
  return {};
}

engine::PictureRef GetBorderRarity(EItemRarity rarity) {
  using enum EItemRarity;
  // After this check the search below always finds a row, since Common is the lowest rarity.
  // Without it, a value below Common would dereference the end.
  if (rarity < Common || rarity > Legendary) throw std::out_of_range("rarity");
  // Sorted from the highest down, because the first row not above `rarity` wins. Unique2 passes
  // over Legendary and stops at Unique, so it gets the yellow border.
  constexpr std::pair<EItemRarity, const char*> kFrom[] = {
      {Legendary, "tap-item-red 1"}, {Unique, "tap-item-yellow 1"}, {Mythical, "tap-item-violet 1"},
      {Epic, "tap-item-blue 2"},     {Rare, "tap-item-green 1"},    {Common, "tap-item-common 1"}};
  return GetBorder(std::ranges::find_if(kFrom, [&](const auto& row) { return row.first <= rarity; })->second);
}

std::string GetRewardName(RewardItem item) {
  // All stones share one text that takes the number, counted from 1: Stone3 passes 3.
  if (CheckIsStone(item))
    return engine::Texts::Of("info-stone", static_cast<int>(item) - static_cast<int>(RewardItem::Stone1) + 1);
  // ReviveItemUI has its name looked up under ReviveItem's key.
  if (item == RewardItem::ReviveItemUI) item = RewardItem::ReviveItem;
  const std::string* name = engine::Texts::Get().Find("reward-" + engine::NameOf(item));
  return name ? *name : "";
}

}  // namespace game::rewards
