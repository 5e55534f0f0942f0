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
  if (data.type != ItemType::None) order.t = static_cast<int>(data.type) - 1;
  if (data.subType != ClaimRequestData::kAnySubType) order.sT = data.subType;
  if (data.rarity) order.r = static_cast<int>(*data.rarity);
  if (data.tier) order.tr = static_cast<int>(*data.tier);
  return order;
}

namespace EquipmentWSExtension {

Asked<protocol::OpenChests> CreateGachaReq(ChestKind kind, int count) {
  return Ask(protocol::OpenChests{static_cast<int>(kind), count}, Overlay::Shown);
}
Asked<protocol::OpenSetChests> CreateGachaSReq(int count) {
  return Ask(protocol::OpenSetChests{count}, Overlay::Shown);
}

Asked<protocol::FetchItems> CreateFetchItemReq(Overlay overlay) {
  return Ask(protocol::FetchItems{}, overlay);
}
bool& IsFetchedItems() {
  static engine::Scoped<bool> fetched(engine::Scope::Account);
  return *fetched;
}
Asked<protocol::FetchWornItems> CreateFetchItemEquipReq(std::optional<std::string> userId) {
  return Ask(protocol::FetchWornItems{.k = std::move(userId)});
}

UpgradeAttempt UpgradeItem(const ItemData& item) {
  const UpgradeItemCost cost = EquipmentDataSOProvider::GetUpgradeItemCostByLevel(item.level);
  if (CurrencyDataSystem::Gold() < cost.gold) return {.refusal = engine::Texts::Of("prepare-no-gold")};
  if (CurrencyDataSystem::GetRecipe(item.type) < cost.recipe)
    return {.refusal = engine::Texts::Of("items-no-recipe",
                                         engine::Texts::Of(engine::Format("items-type-{0}", item.type)))};
  if (!InventoryRuntimeManager::GetItemByID(item.id)) {
    engine::LogError("Error when upgrade item, can't found item in inventory!");
    return {};
  }
  if (item.level >= EquipmentDataSOProvider::GetMaxLevelItem(item.rarity)) {
    return {.refusal =
                engine::Texts::Of(item.rarity == ItemRarity::Immortal ? "items-at-top" : "items-at-cap")};
  }
  UpgradeAttempt sent{.request = Ask(protocol::UpgradeItem{item.id, item.level + 1}, Overlay::Shown)};
  services::TrackingManager::Instance()->SpendGold(services::SpendGoldPos::UpgradeEquipment, cost.gold);
  return sent;
}

Asked<protocol::ClaimItem> ClaimItemByCustomData(const ClaimRequestData& order) {
  return Ask(protocol::ClaimItem{ToItemOrder(order)}, Overlay::Shown);
}

Asked<protocol::ClaimItem> ClaimItemReq(rewards::RandomItemType type, int subType,
                                        std::optional<ItemRarity> rarity, std::optional<ItemTier> tier) {
  using rewards::RandomItemType;
  if (type != RandomItemType::All && type > RandomItemType::Chip)
    throw std::invalid_argument("no item has this type");
  return ClaimItemByCustomData(
      {type == RandomItemType::All ? ItemType::None : ConvertToItemType(static_cast<int>(type)), rarity, tier,
       subType == 3 ? ClaimRequestData::kAnySubType : subType});
}

Asked<protocol::ClaimItem> ClaimItemByModifier(ItemTier tier, int subType,
                                               const std::vector<int>& modifierIds) {
  const int first = modifierIds.at(0);
  return ClaimItemByCustomData({EquipmentDataSOProvider::GetTypeByModifierID(first),
                                EquipmentDataSOProvider::GetRarityByModifierID(first), tier, subType,
                                modifierIds});
}

Asked<protocol::RollModifiers> RollModReq(const std::string& itemId) {
  return Ask(protocol::RollModifiers{itemId}, Overlay::Shown);
}
Asked<protocol::RenewModifiers> RenewModReq(const std::string& itemId) {
  return Ask(protocol::RenewModifiers{itemId}, Overlay::Shown);
}
Asked<protocol::BurnItems> BurnItemReq(const std::vector<std::string>& itemIds) {
  return Ask(protocol::BurnItems{itemIds}, Overlay::Shown);
}

Asked<protocol::FuseItems> FusionItemReq(const std::string& id1, const std::string& id2,
                                         const std::optional<std::string>& id3) {
  protocol::FuseItems request{{id1, id2}};
  if (id3) request.it.push_back(*id3);
  return Ask(request);
}

}  // namespace EquipmentWSExtension

}  // namespace game::ships
