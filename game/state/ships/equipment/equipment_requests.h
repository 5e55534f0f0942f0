// Asking the server for items and for changes to them. What changes something is an order: it is paid for,
// and it changes the inventory, whether or not anybody waits. A screen awaits it only to show it.
//
//   const auto fused = co_await EquipmentWSExtension::FusionItemReq(a, b, c);
//   if (fused) Reveal(*InventoryRuntimeManager::GetItemByID(fused->id));
#pragma once

#include "game/net/session/ask.h"
#include "game/state/rewards/reward_kinds.h"
#include "game/state/ships/equipment/item.h"
#include "protocol/messages/equipment.h"

namespace game::ships {

enum class ChestKind { Rare, Mythical };

// An item that the server is to make. It draws what is left open.
struct ClaimRequestData {
  static constexpr int kAnySubType = -1;

  ItemType type = ItemType::None;
  std::optional<ItemRarity> rarity = {};
  std::optional<ItemTier> tier = {};
  int subType = kAnySubType;
  std::optional<std::vector<int>> modifierIds = {};
};

protocol::ItemOrder ToItemOrder(const ClaimRequestData& data);

struct UpgradeAttempt {
  std::optional<Asked<protocol::UpgradeItem>> request = {};  // none if it was refused here
  std::string refusal = {};                                  // then the toast that says why
};

namespace EquipmentWSExtension {

// For developers: chests that cost nothing.
Asked<protocol::OpenChests> CreateGachaReq(ChestKind kind, int count);
Asked<protocol::OpenSetChests> CreateGachaSReq(int count);

Asked<protocol::FetchItems> CreateFetchItemReq(Overlay overlay);
engine::Outcome ReadItems();  // the `read` of all orders that bring or change items
bool& IsFetchedItems();       // since the last login
Asked<protocol::FetchWornItems> CreateFetchItemEquipReq(std::optional<std::string> userId);

// Raises it by one level, if gold, recipes and the rarity allow it.
UpgradeAttempt UpgradeItem(const ItemData& item);

Asked<protocol::ClaimItem> ClaimItemByCustomData(const ClaimRequestData& order);
// Numbered as on the screens that roll a random item: sub type 3, All or an empty value leaves it to chance.
Asked<protocol::ClaimItem> ClaimItemReq(rewards::RandomItemType type, int subType,
                                        std::optional<ItemRarity> rarity, std::optional<ItemTier> tier);
// For developers: an item of the first modifier's type and rarity.
Asked<protocol::ClaimItem> ClaimItemByModifier(ItemTier tier, int subType,
                                               const std::vector<int>& modifierIds);

// An enemy has dropped an item, which comes as droppedInBattle. `md`: 0 campaign, 1 boss mode, 2 heroic.
Asked<protocol::RequestPushDropItem> CreateGetItemdop(int md, int level);

// Closed at once for an item that another open order is about. The first two cost chaos cores.
Asked<protocol::RollModifiers> RollModReq(const ItemData& item);
Asked<protocol::RenewModifiers> RenewModReq(const ItemData& item);
Asked<protocol::BurnItems> BurnItemReq(const std::vector<std::string>& itemIds);
Asked<protocol::FuseItems> FusionItemReq(const std::string& id1, const std::string& id2,
                                         const std::optional<std::string>& id3);

}  // namespace EquipmentWSExtension

}  // namespace game::ships
