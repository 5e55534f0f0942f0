// Orders that change or use up items which the player has. The items tell whether one was done. Until it has
// ended, they can't be used for anything else.
#include "engine/value/format.h"
#include "engine/value/log.h"
#include "game/data/currency/currency_data.h"
#include "game/net/session/orders.h"
#include "game/services/analytics/tracking_manager.h"
#include "game/state/rewards/arrivals.h"
#include "game/state/ships/equipment/catalog.h"
#include "game/state/ships/equipment/equipment_events.h"
#include "game/state/ships/equipment/equipment_requests.h"
#include "game/state/ships/equipment/inventory.h"
#include "game/state/ships/equipment/recycling.h"

namespace game::ships {
namespace {

namespace inventory = InventoryRuntimeManager;

// Requests name their items in `it`, either as one id or as several. These two overloads let the
// templates below treat both alike.
std::vector<std::string> Listed(const std::string& id) { return {id}; }
const std::vector<std::string>& Listed(const std::vector<std::string>& ids) { return ids; }

// Levelling shipEquipt keeps the trace the same when the player moves an item to another ship
// while the order runs. Otherwise such a move would look like a change made by the order.
template <class Request>
Json TraceOfItems(const Request& asked) {
  std::vector<ItemData> items = inventory::ItemsWithIds(Listed(asked.it));
  for (ItemData& item : items) item.shipEquipt = kNoShip;  // which the player changes
  return engine::ToJson(items);
}

// The kinds of order here share how they are traced and read again, and differ only in `done`. The
// request type needs a field `it` that Listed accepts.
template <class Request, class Note = protocol::Nothing, class Done>
OrderKind<Request, Note> ItemChanges(const char* name, Done done) {
  return {name, {.done = done, .trace = &TraceOfItems<Request>, .read = &EquipmentWSExtension::ReadItems}};
}

// One busy item refuses the whole order. That is checked before Place gets `pay`, so a refused
// order costs nothing.
template <class Request, class Note>
Asked<Request> Order(const OrderKind<Request, Note>& kind, const Request& request, const Note& note = {},
                     const std::function<void()>& pay = {}, Overlay overlay = Overlay::Shown) {
  const bool isInUse = std::ranges::any_of(Listed(request.it), &MustAwaitOrder);
  return isInUse ? NotAsked(request) : kind.Place(request, note, pay, overlay);
}

// The stored item takes the server's data, but stays on its ship: the player may have moved it since the
// request.
void TakeChanged(const ItemRawData& raw) {
  std::optional<ItemData> item = Convert(raw);
  const Item* stored = item ? inventory::GetItemByID(item->id) : nullptr;
  // Data that can't be converted is dropped, and an item that has left the inventory meanwhile is
  // not brought back.
  if (!stored) return;
  item->shipEquipt = stored->data.shipEquipt;
  inventory::ReplaceItem(*item);
}

// --- Levels ---

const auto levels = ItemChanges<protocol::UpgradeItem>("itemLevel", [](const auto& order) {
  // The order can end without a reply; then the stored item is used as it stands. The inventory is
  // changed before the event and the deed, so that listeners find the new data there.
  if (order.reply) TakeChanged(*order.reply);
  const Item* item = inventory::GetItemByID(order.asked.it);
  if (!item) return;
  EquipmentEvents().upgraded.Raise(item->data);
  deeds::Raise(deeds::ItemUpgraded{.rarity = static_cast<int>(item->data.rarity), .level = item->data.level});
});

// --- Modifiers ---

const auto rolls = ItemChanges<protocol::RollModifiers>("modifierValues", [](const auto& order) {
  if (order.reply) TakeChanged(order.reply->d);
});

// The rarity is copied into the function, which therefore doesn't depend on how long `item` lives.
// New values and new modifiers cost the same.
std::function<void()> PayRenewal(const ItemData& item) {
  return [rarity = item.rarity] {
    CurrencyDataSystem::PayChaosCores(EquipmentDataSOProvider::GetRenewalCost(rarity));
  };
}

// The modifiers follow the reply. If a broken line loses them, the next login reads them.
const auto renewals = ItemChanges<protocol::RenewModifiers>("modifiers", [](const auto&) {});

const OnPush<protocol::ModifiersChanged> changedModifiers([](const ItemRawData& raw) {
  const Item* stored = inventory::GetItemByID(raw.id);
  if (!stored) return;
  // The modifiers are tried on a separate Item, so a push with bad values leaves the stored one as
  // it was. Only `m` is taken from the push; level and ship stay.
  Item changed(stored->data);
  changed.ChangeModifier(raw.m);
  if (!changed.data.IsValid())
    return engine::LogWarning("the modifiers of '" + raw.id + "' are dropped: a value is out of range");
  inventory::ReplaceItem(changed.data);
});

// --- Fusion ---

const auto fusions = ItemChanges<protocol::FuseItems>("fusion", [](const auto& order) {
  const std::vector<std::string>& asked = order.asked.it;
  // Without a reply the first item asked for is taken as the result.
  const std::string result = order.reply ? order.reply->id : asked.front();
  for (const std::string& id : asked) {
    // Asked for a, b and c with the result a, this removes b and c. An id that is already gone is
    // passed over.
    if (id != asked.front() && id != result && inventory::GetItemByID(id))
      inventory::RemoveItemInInventory(id, true);
  }
  if (order.reply) TakeChanged(*order.reply);
  const Item* item = inventory::GetItemByID(result);
  if (!item) return;
  inventory::CountGain(item->data, deeds::ItemGained::Source::Fusion);
  rewards::Arrivals::Add({.counted = {}, .items = {result}});
});

// --- Recycling ---

struct RecycleNote {
  rewards::Rewards paid;  // counted before the items are gone
  FIELDS(paid);
};
const auto recyclings = ItemChanges<protocol::BurnItems, RecycleNote>("recycling", [](const auto& order) {
  // A reply without `co` ends the matter: nothing is paid and no item is removed. An order without
  // any reply goes on.
  if (order.reply && !order.reply->co) return;
  if (order.reply) ServerData::SetNumbers(Json::Map{{"co", *order.reply->co}});
  for (const auto& [kind, amount] : order.note.paid) {
    // `co` is stored above as the server gives it, while gold and recipes are changed by their
    // amounts. Chaos cores are therefore left out of this loop.
    if (kind != RewardItem::ChaosCore) CurrencyDataSystem::ChangeCurrency(kind, amount);
  }
  std::vector<std::string> burned = order.asked.it;
  // Some items may be gone already, so only those still in the inventory are removed. The payment
  // comes from the note and doesn't shrink with this list.
  std::erase_if(burned, [](const std::string& id) { return !inventory::GetItemByID(id); });
  inventory::RemoveItemsInInventory(burned);
  rewards::Arrivals::Add({.counted = order.note.paid, .items = {}});
  RefreshInventoryScreen();
});

}  // namespace

namespace EquipmentWSExtension {

// Gold is checked first, then recipes, the inventory and the level cap, and the first obstacle
// decides the answer. An item that isn't in the inventory gives neither a refusal text nor a
// request, only an error line.
UpgradeAttempt UpgradeItem(const ItemData& item) {
  const UpgradeItemCost cost = EquipmentDataSOProvider::GetUpgradeItemCostByLevel(item.level);
  if (CurrencyDataSystem::Gold() < cost.gold) return {.refusal = engine::Texts::Of("prepare-no-gold")};
  if (CurrencyDataSystem::GetRecipe(item.type) < cost.recipe)
    return {.refusal = engine::Texts::Of("items-no-recipe",
                                         engine::Texts::Of(engine::Format("items-type-{0}", item.type)))};
  if (!inventory::GetItemByID(item.id)) {
    engine::LogError("Error when upgrade item, can't found item in inventory! " + item.id);
    return {};
  }
  if (item.level >= EquipmentDataSOProvider::GetMaxLevelItem(item.rarity)) {
    // Below Immortal the text is another one, since the cap depends on the rarity.
    return {.refusal =
                engine::Texts::Of(item.rarity == ItemRarity::Immortal ? "items-at-top" : "items-at-cap")};
  }
  // The request names the level to reach, not a step: an item at 4 asks for 5. The payment
  // captures by reference, so it must not be called after this function has returned.
  return {.request = Order(levels, {item.id, item.level + 1}, {}, [&] {
            if (cost.gold > 0) CurrencyDataSystem::ChangeGold(-cost.gold);
            CurrencyDataSystem::ChangeRepice(item.type, -cost.recipe);
            services::TrackingManager::Instance()->SpendGold(services::SpendGoldPos::UpgradeEquipment,
                                                             cost.gold);
          })};
}

Asked<protocol::RollModifiers> RollModReq(const ItemData& item) {
  return Order(rolls, {item.id}, {}, PayRenewal(item));
}
// Paid like a roll, but `done` has nothing to store here: the new modifiers come through
// changedModifiers.
Asked<protocol::RenewModifiers> RenewModReq(const ItemData& item) {
  return Order(renewals, {item.id}, {}, PayRenewal(item));
}

// The yield is worked out now and travels with the order as its note, from which `done` pays.
Asked<protocol::BurnItems> BurnItemReq(const std::vector<std::string>& itemIds) {
  return Order(recyclings, {itemIds}, {RecycleYield(itemIds)});
}

// Takes two or three items. The order of the ids matters: id1 is the one that is never removed.
// Unlike the other orders here, this one asks for no overlay.
Asked<protocol::FuseItems> FusionItemReq(const std::string& id1, const std::string& id2,
                                         const std::optional<std::string>& id3) {
  protocol::FuseItems request{{id1, id2}};
  if (id3) request.it.push_back(*id3);
  return Order(fusions, request, {}, {}, Overlay::None);
}

}  // namespace EquipmentWSExtension
}  // namespace game::ships
