/*
 * Turns what the game wants to know or to order about equipment into protocol messages and passes
 * them to Ask. The claims all end in ClaimItemByCustomData, which has ToItemOrder leave out
 * whatever is open. Nothing here touches the inventory: that happens where the replies are heard.
 */
#include "game/state/ships/equipment/equipment_requests.h"

#include "engine/object/game.h"
#include "engine/object/scoped.h"
#include "engine/value/format.h"
#include "engine/value/log.h"
#include "game/data/currency/currency_data.h"
#include "game/services/analytics/tracking_manager.h"
#include "game/state/ships/equipment/catalog.h"
#include "game/state/ships/equipment/inventory.h"

namespace game::ships {
protocol::ItemOrder ToItemOrder(const ClaimRequestData& data) {
  protocol::ItemOrder order{.m = data.modifierIds};
  // The protocol counts types from 0, one less than ItemType. None has no number there and leaves
  // the field unset.
  if (data.type != ItemType::None) order.t = static_cast<int>(data.type) - 1;
  if (data.subType != ClaimRequestData::kAnySubType) order.sT = data.subType;
  if (data.rarity) order.r = static_cast<int>(*data.rarity);
  if (data.tier) order.tr = static_cast<int>(*data.tier);
  return order;
}

namespace EquipmentWSExtension {

Asked<protocol::FetchItems> CreateFetchItemReq(Overlay overlay) {
  return Ask(protocol::FetchItems{}, overlay);
}
engine::Outcome ReadItems() { return CreateFetchItemReq(Overlay::None); }
// Returns a reference, as the reply handlers set the flag through it. It belongs to the account
// scope.
bool& IsFetchedItems() {
  static engine::Scoped<bool> fetched(engine::Scope::Account);
  return *fetched;
}
Asked<protocol::FetchWornItems> CreateFetchItemEquipReq(std::optional<std::string> userId) {
  return Ask(protocol::FetchWornItems{.k = std::move(userId)});
}

Asked<protocol::ClaimItem> ClaimItemByCustomData(const ClaimRequestData& order) {
  return Ask(protocol::ClaimItem{ToItemOrder(order)}, Overlay::Shown);
}

Asked<protocol::ClaimItem> ClaimItemReq(rewards::RandomItemType type, int subType,
                                        std::optional<ItemRarity> rarity, std::optional<ItemTier> tier) {
  using rewards::RandomItemType;
  // ConvertToItemType makes a Weapon of any number it doesn't know, so a wrong type has to be
  // refused before it gets there. All is let through, as it is turned into None below.
  if (type != RandomItemType::All && type > RandomItemType::Chip)
    throw std::invalid_argument("no item has this type");
  return ClaimItemByCustomData(
      {type == RandomItemType::All ? ItemType::None : ConvertToItemType(static_cast<int>(type)), rarity, tier,
       subType == 3 ? ClaimRequestData::kAnySubType : subType});
}

Asked<protocol::ClaimItem> ClaimItemByModifier(ItemTier tier, int subType,
                                               const std::vector<int>& modifierIds) {
  // An empty list throws std::out_of_range here. Only the first modifier decides type and rarity;
  // the others are sent along unchecked.
  const int first = modifierIds.at(0);
  return ClaimItemByCustomData({EquipmentDataSOProvider::GetTypeByModifierID(first),
                                EquipmentDataSOProvider::GetRarityByModifierID(first), tier, subType,
                                modifierIds});
}

}  // namespace EquipmentWSExtension

}  // namespace game::ships
