// Items that the server makes: won ones, those that enemies drop, and gifts.
#include "game/app/game_manager.h"
#include "game/data/account/account_data.h"
#include "game/state/rewards/arrivals.h"
#include "game/state/ships/equipment/equipment_events.h"
#include "game/state/ships/equipment/item_deeds.h"
#include "game/state/ships/equipment/item_orders.h"

namespace game::ships {
namespace {

namespace inventory = InventoryRuntimeManager;
using Source = deeds::ItemGained::Source;

// --- Won ---

struct ClaimedBy {
  bool willShow = false;     // what comes; other callers have shown already what was won
  rewards::Rewards counted;  // came with the claim, and has not been shown yet
  FIELDS(willShow, counted);
};

const auto claims =
    ItemOrders<protocol::ClaimItems, ClaimedBy>("equipment", OrderFor::Claim, [](const auto& order) {
      const std::vector<ItemData> items = ItemsOf(order);
      inventory::AddItemsToInventory(items);
      deeds::ItemListClaimed claimed;
      for (const ItemData& item : items) claimed.rarities.push_back(item.rarity);
      deeds::Raise(claimed);
      if (order.note.willShow && !order.isAwaited)
        rewards::Arrivals::Add({.counted = order.note.counted, .items = IdsOf(items)});
      RefreshInventoryScreen();
    });

engine::Routine Tell(Asked<protocol::ClaimItems> claimed, int64_t id,
                     engine::Callback<const rewards::ItemIds&> done) {
  co_await claimed;
  // `done` shows the other rewards now, so items that are still to come will be shown without them.
  if (auto* open = AccountData::Now().changes.FindOrder(id)) {
    open->note = protocol::Write(ClaimedBy{.willShow = true});
    AccountData::Now().Changed();
  }
  done(IdsOf(ConvertItemData(claimed->d)));
  AccountData::Now().Keep();  // what `done` has left to the arrivals, as the items are on the disk already
}

const rewards::EquipmentRoute claimRoute([](const std::vector<rewards::EquipmentOrder>& wanted,
                                            const rewards::Rewards& counted,
                                            engine::Callback<const rewards::ItemIds&> done) {
  protocol::ClaimItems request;
  for (const auto& [rarity, tier, type] : wanted)
    request.arr.push_back(
        ToItemOrder({type, rarity, tier, ClaimRequestData::kAnySubType, std::vector<int>()}));
  const auto claimed = claims.Place(request, {.willShow = static_cast<bool>(done), .counted = counted});
  const int64_t id = AccountData::Now().changes.orders.back().id;
  if (done) engine::Routines::Get().Start(Tell(claimed, id, done), done.Owner(), engine::Lasts::Program);
});

// --- Dropped ---

// It is the player's at once, also if the battle is over by now.
void TakeDrop(const ItemData& item) {
  inventory::AddItemsToInventory({item});
  EquipmentEvents().droppedInBattle.Raise(item);
}

void DropInBattle(const ItemRawData& raw) {
  const std::optional<ItemData> item = Convert(raw);
  if (!item) return;
  TakeDrop(*item);
  inventory::CountGain(*item, Source::Claim);
}
const OnPush<protocol::ItemDropped> droppedItem(DropInBattle);

// Unlike the other drops, an enemy's does not count as a claim.
const auto drops =
    ItemOrders<protocol::RequestPushDropItem>("drop", OrderFor::Unasked, [](const auto& order) {
      if (!order.reply) {
        const std::vector<ItemData> found = FoundFor(order.asked, order.trace);
        inventory::AddItemsToInventory(found);
        rewards::Arrivals::Add({.counted = {}, .items = IdsOf(found)});
      } else if (const std::optional<ItemData> item = Convert(*order.reply)) {
        TakeDrop(*item);
      }
    });

const OnReply<protocol::ClaimItem> claimedItem([](const auto&, const ItemRawData& raw) {
  if (GameManager::GameStateCurrent() == GameState::InGameplay) return DropInBattle(raw);
  inventory::Gain(ConvertItemData(std::vector{raw}), Source::Claim);
  RefreshInventoryScreen();
});

// --- Given ---

const OnPush<protocol::ItemsGiven> givenItems([](const std::vector<ItemRawData>& raws) {
  const std::vector<ItemData> items = ConvertItemData(raws);
  inventory::AddItemsToInventory(items);
  rewards::Arrivals::Add({.counted = {}, .items = IdsOf(items)});
  AccountData::Now().Keep();  // else a killed game would take them for what it has ordered
  EquipmentWSExtension::CreateFetchItemReq(Overlay::Shown);
});

}  // namespace

Asked<protocol::RequestPushDropItem> EquipmentWSExtension::CreateGetItemdop(int md, int level) {
  return drops.Place({.md = md, .w = level});
}

}  // namespace game::ships
