// What the server's words about equipment do to the account.
#include "engine/value/log.h"
#include "game/core/game_event_manager.h"
#include "game/data/currency/currency_data.h"
#include "game/data/deeds.h"
#include "game/state/ships/chests/chest_manager.h"
#include "game/state/ships/equipment/catalog.h"
#include "game/state/ships/equipment/equipment_events.h"
#include "game/state/ships/equipment/equipment_requests.h"
#include "game/state/ships/equipment/inventory.h"
#include "game/state/ships/equipment/loadout.h"
#include "game/state/ships/equipment/recycling.h"

namespace game::ships {
namespace {

namespace inventory = InventoryRuntimeManager;
using Source = deeds::ItemGained::Source;

// The stored item takes the server's data, but stays on its ship: the player may have moved it since the
// request.
std::optional<ItemData> TakeChanged(const ItemRawData& raw) {
  // Convert gives nothing for a record out of range. Then there is no lookup either, the inventory
  // stays as it was, and the caller gets the empty result.
  std::optional<ItemData> item = Convert(raw);
  // An id that is not in the inventory changes nothing there, but its item is still returned, so
  // the callers go on to raise their events for it.
  if (const Item* stored = item ? inventory::GetItemByID(item->id) : nullptr) {
    item->shipEquipt = stored->data.shipEquipt;
    inventory::ReplaceItem(*item);
  }
  return item;
}

// --- Reading ---

const OnSection<std::vector<ItemRawData>> loginItems("a8", [](const std::vector<ItemRawData>& all) {
  // The login list does not count as a fetch: the flag turns true only when a FetchItems reply has
  // been taken.
  EquipmentWSExtension::IsFetchedItems() = false;
  const std::vector<ItemData> items = ConvertItemData(all);
  inventory::RememberFound(items);
  // This also drops a stored item whose record Convert has refused, as the list no longer holds
  // it.
  inventory::SetAllItems(items);
  engine::LogInfo("Get item equipped done!");
});

const OnReply<protocol::FetchItems> fetchedItems([](const auto&, const protocol::FetchItemData& reply) {
  const std::vector<ItemData> items = ConvertItemData(reply.arr);
  inventory::RememberFound(items);
  // Unlike the login list, this one is merged: stored items that the reply leaves out stay. An
  // empty reply changes no items but still sets the flag below.
  inventory::AddItemsToInventory(items);
  EquipmentWSExtension::IsFetchedItems() = true;
  RefreshInventoryScreen();
  GameEventManager::TriggerEvent(KtCommonDatas::RefreshSlotsUI);
});

const OnReply<protocol::FetchWornItems> fetchedLoadouts([](const auto&,
                                                           const protocol::FetchItemData& reply) {
  // Groups the items by ship and then by type, so each ship shows at most one item of a type. Of
  // two with the same type the later one wins, and an error is logged.
  OtherLoadouts byShip;
  for (const ItemData& item : ConvertItemData(reply.arr)) {
    if (item.shipEquipt == kNoShip) {
      engine::LogError("Error when fetch item equipped from other user!");
    } else if (!byShip[item.shipEquipt].insert_or_assign(item.type, item).second) {
      engine::LogError("Something wrong!");
    }
  }
  ItemEquippedDataManager::AddItemEquippedDatasOtherUser(reply.k, std::move(byShip));
  EquipmentEvents().onFetchItemsDoneEvent.Raise();
});

// --- New items ---

const OnReply<protocol::OpenChests> openedChests([](const auto& asked, const protocol::GachaData& reply) {
  // The items go in before chestsOpened is raised, so its listeners can already find them by id.
  inventory::Gain(ConvertItemData(reply.d), Source::Chest);
  deeds::Raise(deeds::ChestOpened{.chest = asked.md == 0 ? "Rare" : "Mythical", .count = asked.v});
  ChestManager::Get().GetGacha(reply);
  EquipmentEvents().chestsOpened.Raise(reply);
  RefreshInventoryScreen();
  // This reply carries the new balance, which replaces the old one. The reply for set chests
  // carries an amount that is added to it.
  CurrencyDataSystem::SetChaosCore(reply.co);
});

const OnReply<protocol::OpenSetChests> openedSetChests([](const auto& asked,
                                                          const protocol::GachaDataS& reply) {
  inventory::Gain(ConvertItemData(reply.d), Source::Chest);
  deeds::Raise(deeds::ChestOpened{.chest = "Set", .count = asked.v});
  ChestManager::Get().GetGachaS(reply);
  EquipmentEvents().setChestsOpened.Raise(reply);
  RefreshInventoryScreen();
  CurrencyDataSystem::SetChaosCore(CurrencyDataSystem::ChaosCore() + reply.v);
});

// --- Changed items ---

const OnReply<protocol::UpgradeItem> upgradedItem([](const auto&, const ItemRawData& raw) {
  const std::optional<ItemData> item = TakeChanged(raw);
  if (!item) return;
  // The reply holds the level already reached, and the price belongs to the level before: an item
  // that comes back at level 5 is charged by the entry for level 4.
  const UpgradeItemCost cost = EquipmentDataSOProvider::GetUpgradeItemCostByLevel(item->level - 1);
  if (cost.gold > 0) CurrencyDataSystem::ChangeGold(-cost.gold);
  CurrencyDataSystem::ChangeRepice(item->type, -cost.recipe);
  EquipmentEvents().upgraded.Raise(*item);
  deeds::Raise(deeds::ItemUpgraded{.rarity = static_cast<int>(item->rarity), .level = item->level});
});

const OnReply<protocol::RollModifiers> rolledModifiers([](const auto&, const protocol::ModResData& reply) {
  if (const std::optional<ItemData> item = TakeChanged(reply.d))
    EquipmentEvents().onRepairDoneEvent.Raise(*item);
});

const OnReply<protocol::RenewModifiers> renewedModifiers([](const auto&, const protocol::ModResData& reply) {
  // Here the result is only converted and shown, while a roll replaces the stored item at once.
  // The stored modifiers stay as they are.
  if (const std::optional<ItemData> item = Convert(reply.d)) EquipmentEvents().onRenewDoneEvent.Raise(*item);
});

const OnPush<protocol::ModifiersChanged> changedModifiers([](const ItemRawData& raw) {
  const Item* stored = inventory::GetItemByID(raw.id);
  if (!stored) return;
  // The new modifiers are tried on a copy, so that a value out of range never reaches the stored
  // item. Nothing but the modifiers is taken from the record.
  Item changed(stored->data);
  changed.ChangeModifier(raw.m);
  if (!changed.data.IsValid())
    return engine::LogWarning("the modifiers of '" + raw.id + "' are dropped: a value is out of range");
  inventory::ReplaceItem(changed.data);
});

const OnReply<protocol::FuseItems> fusedItems([](const protocol::FuseItems& asked, const ItemRawData& raw) {
  for (const std::string& id : asked.it) {
    // The first item sent and the one in the reply survive: for a, b and c with the reply a, only
    // b and c go. The lookup skips an id that is already gone, which removal would log as an
    // error.
    if (id != asked.it.front() && id != raw.id && inventory::GetItemByID(id))
      inventory::RemoveItemInInventory(id, true);
  }
  const std::optional<ItemData> item = TakeChanged(raw);
  if (!item) return;
  EquipmentEvents().onFusionDoneEvent.Raise(*item);
  // The fused item has replaced a stored one, so it is only counted. Gain would also announce it.
  inventory::CountGain(*item, Source::Fusion);
});

// It pays for the items that were sent, whatever a screen has selected by now.
const OnReply<protocol::BurnItems> burnedItems([](const protocol::BurnItems& asked,
                                                  const protocol::ItemsBurned& reply) {
  // Without a balance in the reply nothing is paid and no item is removed. A balance of 0 is still
  // a balance and passes.
  if (!reply.co) return;
  // The yield is worked out from the ids while their items are still in the inventory, so this
  // stays ahead of the removal.
  const rewards::Rewards paid = RecycleYield(asked.it);
  std::vector<std::string> burned = asked.it;
  std::erase_if(burned, [](const std::string& id) { return !inventory::GetItemByID(id); });

  CurrencyDataSystem::SetChaosCore(*reply.co);
  for (const auto& [kind, amount] : paid) {
    // The balance set above already includes the chaos cores of this order; adding them here would
    // pay them twice.
    if (kind != RewardItem::ChaosCore) CurrencyDataSystem::ChangeCurrency(kind, amount);
  }
  inventory::RemoveItemsInInventory(burned);
  EquipmentEvents().onRecycleDoneEvent.Raise(paid);
  RefreshInventoryScreen();
});

}  // namespace
}  // namespace game::ships
