/*
 * Pays for chests, orders them, grants what they held and queues it to be shown. Open drops the
 * old shows and places an order with a note of what was asked. When the order is done, its handler
 * stores the reply's counters, if there is a reply, and calls Take, which grants the goods and
 * fills the queue that TakeNextShow empties. That queue belongs to the open account's
 * ChestManager. Open does not ask CanPay, so its caller has to do so first.
 */
#include "game/state/ships/chests/chest_manager.h"

#include "engine/object/class_info.h"
#include "engine/object/scoped.h"
#include "game/data/account/account_data.h"
#include "game/data/account/account_helpers.h"
#include "game/data/account/data_manager.h"
#include "game/data/account/server_data.h"
#include "game/data/currency/currency_data.h"
#include "game/services/analytics/tracking_manager.h"
#include "game/state/rewards/arrivals.h"
#include "game/state/ships/chests/chest_rewards.h"
#include "game/state/ships/equipment/equipment_events.h"
#include "game/state/ships/equipment/item_orders.h"
#include "protocol/chest_odds.h"

namespace game::ships {

DESCRIBE(ChestShow, isNormalChest, mainReward, secondaryRewards, number);

namespace {

// PayForChests notes the time of a video under this key and SecondsToVideo reads it, so both must
// ask here. Any box but Rare gets the mythical one's key.
const char* VideoKey(ChestBox box) {
  return box == ChestBox::Rare ? ChestManager::LARCO : ChestManager::LAMCO;
}

void PayForChests(const ChestOrder& order) {
  const bool isRare = order.box == ChestBox::Rare;
  if (order.pay == ChestPay::Key)
    isRare ? ChestManager::ChangeChestRareCount(-1) : ChestManager::ChangeChestMythCount(-1);
  if (order.pay == ChestPay::Gem)
    CurrencyDataSystem::ChangeGem(-order.gems, isRare             ? ConsumeGemPos::OPEN_CHEST_RARE
                                               : order.count == 1 ? ConsumeGemPos::OPEN_CHEST_MYTHICAL
                                                                  : ConsumeGemPos::OPEN_CHEST_MYTHICAL_10);
  if (order.pay == ChestPay::Video)  // the next free one is waited for from now on
    TimeExtension::NoteTime(VideoKey(order.box));
}

void TrackChest(const ChestOrder& order) {
  if (order.box == ChestBox::Set || order.count != 1) return;
  // The names stand in the order of ChestPay, whose value is the index.
  const char* source = std::array{"key", "gem", "video"}[static_cast<int>(order.pay)];
  const auto tracking = services::TrackingManager::Instance();
  order.box == ChestBox::Rare ? tracking->OpenRareChest(source) : tracking->OpenMythChest(source);
}

struct OpenedChests {
  ChestOrder order;
  int chaosCores = 0;  // that the player had
  FIELDS(order, chaosCores);
};
OpenedChests NoteOf(const ChestOrder& order) { return {order, CurrencyDataSystem::ChaosCore()}; }

// Without a reply the account has been read, and the cores with it.
template <class Order>
int CoresOf(const Order& order) {
  // With 100 cores noted and 120 after the read, 20 came from the order. If cores were spent in
  // between, the difference can be below 0 and counts as none.
  return order.reply ? order.reply->v : std::max(0, CurrencyDataSystem::ChaosCore() - order.note.chaosCores);
}

// The guarantees' counters are kept for a start without a connection. Without a reply, a read tells them.
void TakeChests(const DoneOrder<protocol::OpenChests, OpenedChests>& order) {
  if (order.reply) {
    ServerData::SetNumbers(Json::Map{{"mC", order.reply->mC}, {"co", order.reply->co}});
  }
  ChestManager::Get().Take(order.note.order, ItemsOf(order), CoresOf(order), order.isAwaited);
}
const auto chests = ItemOrders<protocol::OpenChests, OpenedChests>("chest", OrderFor::Purchase, &TakeChests);
// For a video that has been watched.
const auto earnedChests =
    ItemOrders<protocol::OpenChests, OpenedChests>("chestVideo", OrderFor::Claim, &TakeChests);

const auto setChests =
    ItemOrders<protocol::OpenSetChests, OpenedChests>("setChest", OrderFor::Purchase, [](const auto& order) {
      if (order.reply) {
        ServerData::SetNumbers(Json::Map{{"msC", order.reply->msC}, {"msC2", order.reply->msC2}});
        // Take does not grant cores, so those of the reply are added to the account here.
        CurrencyDataSystem::SetChaosCore(CurrencyDataSystem::ChaosCore() + order.reply->v);
      }
      ChestManager::Get().isSetOpened = true;
      ChestManager::Get().Take(order.note.order, ItemsOf(order), CoresOf(order), order.isAwaited);
    });

int ChestsLeft(int within, const char* counter) { return within - DataManager::GetDataInt(counter); }

}  // namespace

ChestManager& ChestManager::Get() {
  static engine::Scoped<ChestManager> manager(engine::Scope::Account);
  return *manager;
}

int ChestManager::ChestRareCount() { return DataManager::GetDataInt(CHEST_RARE); }
int ChestManager::ChestMythCount() { return DataManager::GetDataInt(CHEST_MYTH); }
void ChestManager::ChangeChestRareCount(int delta) {
  CurrencyDataSystem::ChangeCurrency(RewardItem::KeyRare, delta);
}
void ChestManager::ChangeChestMythCount(int delta) {
  CurrencyDataSystem::ChangeCurrency(RewardItem::KeyMyth, delta);
}

int ChestManager::SecondsToVideo(ChestBox box) {
  // In seconds: one short of a day for the rare chest, three days for the others.
  const int pause = box == ChestBox::Rare ? 86'399 : 259'200;
  return TimeExtension::GetCdInSeconds(VideoKey(box), pause);
}

protocol::GachaSConfig ChestManager::GetData() {
  // The config is parsed once and then kept in DataS. While nothing is stored, each call looks
  // again and gives the defaults.
  if (const Json* stored = DataS ? nullptr : AccountData::Now().assets.Find("gs"))
    DataS =
        protocol::Read<protocol::ServerConfig>(stored->IsText() ? Json::Parse(stored->Text()) : *stored).gs;
  return DataS.value_or(protocol::GachaSConfig{});
}

int ChestManager::ChestsToMythical() const { return ChestsLeft(protocol::kMythicalWithin, "mC"); }
std::pair<int, int> ChestManager::SetChestsToMythicalAndS() const {
  return {ChestsLeft(protocol::kMythicalWithin, "msC"), ChestsLeft(protocol::kSetItemWithin, "msC2")};
}

bool ChestManager::CanPay(const ChestOrder& order) {
  if (order.pay == ChestPay::Gem)
    return CurrencyDataSystem::CheckEnoughCurrency(RewardItem::Gem, -order.gems);
  if (order.pay == ChestPay::Video) return SecondsToVideo(order.box) < 1;
  return (order.box == ChestBox::Rare ? ChestRareCount() : ChestMythCount()) > 0;
}

engine::Routine ChestManager::Open(ChestOrder order) {
  ClearLastChestData();
  // The order is this routine's own copy, so the reference holds while the routine waits below.
  const auto pay = [&order] { PayForChests(order); };
  if (order.box == ChestBox::Set) {
    co_await setChests.Place({order.count}, NoteOf(order), pay);
  } else {
    const auto& kind = order.pay == ChestPay::Video ? earnedChests : chests;
    co_await kind.Place({order.box == ChestBox::Rare ? 0 : 1, order.count}, NoteOf(order), pay);
  }
}

ChestShow ChestManager::TakeNextShow() {
  // An empty queue throws std::out_of_range, so ask ChestOpenInQueue first.
  ChestShow show = std::move(shows.at(0));
  shows.pop_front();
  return show;
}

// Runs for a done order even if no screen waits: the goods are granted, but shows are queued only
// with isAwaited. A show also needs an item; with fewer items than chests, the remaining chests
// still grant their secondary rewards.
void ChestManager::Take(const ChestOrder& order, const std::vector<ItemData>& items, int chaosCores,
                        bool isAwaited) {
  const bool isRare = order.box == ChestBox::Rare;
  TrackChest(order);
  InventoryRuntimeManager::Gain(items, deeds::ItemGained::Source::Chest);
  deeds::Raise(deeds::ChestOpened{.chest = engine::NameOf(order.box), .count = order.count});

  rewards::Claimed unseen{{}, IdsOf(items)};
  const std::vector<int> cores = SplitChaosCores(chaosCores, order.count);
  for (int i = 0; i < order.count; ++i) {
    // The count must be 1 or 10, as SplitChaosCores gives one share or ten. They are taken from
    // the back: of 1005 cores the first chest gets 105, the second 110 and the last 90.
    const rewards::Rewards secondary = DrawSecondaryRewards(isRare, cores.at(order.count - 1 - i));
    for (const auto& [kind, amount] : secondary) {
      // The account has the cores already, so they are only listed and shown; adding them here
      // would count them twice.
      if (kind != RewardItem::ChaosCore) CurrencyDataSystem::ChangeCurrency(kind, amount);
      rewards::AddUp(unseen.counted, {kind, amount});
    }
    if (isAwaited && i < std::ssize(items))
      shows.push_back({isRare, items[i], secondary, order.count > 1 ? i + 1 : 0});
  }
  rewards::Arrivals::Add(unseen);
  RefreshInventoryScreen();
}

Asked<protocol::OpenChests> EquipmentWSExtension::CreateGachaReq(ChestKind kind, int count) {
  // No payment step goes with this order, so nothing is deducted here.
  const ChestOrder order{kind == ChestKind::Rare ? ChestBox::Rare : ChestBox::Mythical, count};
  return chests.Place({static_cast<int>(kind), count}, NoteOf(order));
}
Asked<protocol::OpenSetChests> EquipmentWSExtension::CreateGachaSReq(int count) {
  return setChests.Place({count}, NoteOf({ChestBox::Set, count}));
}

}  // namespace game::ships
