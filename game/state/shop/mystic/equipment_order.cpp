/*
 * Turns a paid reward into concrete items, asks the server for them and judges from the inventory
 * whether they came. Draw makes the random choices once and keeps them in the order, so a repeated
 * Send asks for the same items. MarkAsSent has to run before the request can change the inventory,
 * because HasArrived takes as new whatever ownedBefore lacks.
 */
#include "game/state/shop/mystic/equipment_order.h"

#include "engine/object/game.h"
#include "game/state/ships/equipment/catalog.h"
#include "game/state/ships/equipment/inventory.h"

namespace game::shop {

DESCRIBE(OrderedItem, type, rarity, tier, subType);
DESCRIBE(EquipmentOrder, items, isSent, ownedBefore);

namespace {
std::vector<std::string> OwnedLike(const OrderedItem& ordered) {
  std::vector<std::string> ids;
  for (const ships::Item* item : ships::InventoryRuntimeManager::GetAllItems()) {
    const ships::ItemData& data = item->data;
    // subType is left out of the match, so items that differ only in it count as well.
    if (data.type == ordered.type && data.rarity == ordered.rarity && data.tier == ordered.tier)
      ids.push_back(data.id);
  }
  return ids;
}
}  // namespace

EquipmentOrder EquipmentOrder::Draw(rewards::RewardBonus paid) {
  const auto [rarity, tier, anyType] = rewards::ConvertRewardItemData(paid.rewardItem);
  auto& random = engine::App().random;
  EquipmentOrder order;
  for (int i = 0; i < paid.amount; ++i)
    order.items.push_back(
        {ships::kWornTypes[random.Below(protocol::kItemTypes)], rarity, tier, random.Within(0, 1)});
  return order;
}

std::vector<ships::ItemData> EquipmentOrder::Likenesses() const {
  std::vector<ships::ItemData> likenesses;
  for (const auto& [type, rarity, tier, subType] : items) {
    const auto name = ships::ConvertToItemName(subType, static_cast<int>(rarity), static_cast<int>(type) - 1);
    likenesses.push_back({.name = name, .type = type, .rarity = rarity, .tier = tier});
  }
  return likenesses;
}

void EquipmentOrder::MarkAsSent() {
  isSent = true;
  ownedBefore.clear();
  for (const OrderedItem& item : items) std::ranges::copy(OwnedLike(item), std::back_inserter(ownedBefore));
}

Asked<protocol::ClaimItems> EquipmentOrder::Send() const {
  std::vector<ships::ClaimRequestData> wanted;
  for (const auto& [type, rarity, tier, subType] : items)
    wanted.push_back({type, rarity, tier, subType, std::vector<int>()});
  return ships::EquipmentWSExtension::ClaimListItemByCustomData(wanted);
}

bool EquipmentOrder::HasArrived() const {
  std::vector<std::string> counted = ownedBefore;
  for (const OrderedItem& item : items) {
    std::vector<std::string> newcomers = OwnedLike(item);
    // An id that stands in ownedBefore twice, because two equal items were ordered, does no harm:
    // one occurrence is enough to drop it.
    std::erase_if(newcomers, [&](const std::string& id) { return std::ranges::count(counted, id) > 0; });
    if (newcomers.empty()) return false;
    // A newcomer answers for one ordered item only. With two equal items ordered, a owned before
    // and a, b owned now, the first takes b and the second finds nothing, so the result is false.
    counted.push_back(newcomers.front());
  }
  return true;
}

}  // namespace game::shop
