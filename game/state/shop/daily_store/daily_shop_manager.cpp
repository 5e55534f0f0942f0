/*
 * Keeps today's offers and sells them. Setup rebuilds them from each store reply; RequestBuySlot
 * places an order of one of three kinds, Pay charges for it, and EndPurchase grants the goods or
 * gives the money back. Changed is raised after a new store and after a completed purchase. The
 * offers belong to the account and are replaced as a whole, so the turn to a new day waits until
 * open purchases have ended.
 */
#include "game/state/shop/daily_store/daily_shop_manager.h"

#include "game/app/menu_hub.h"
#include "game/core/time/network_clock.h"
#include "game/data/account/data_manager.h"
#include "game/data/currency/currency_data.h"
#include "game/net/session/ask_until_told.h"
#include "game/state/rewards/arrivals.h"
#include "game/state/ships/equipment/equipment_events.h"
#include "game/state/ships/equipment/item_orders.h"

namespace game::shop {

bool DailyShopReward::IsAffordable() const {
  // Custome1 is the kind without a price, so no balance is looked up for it.
  return buyType == BuyType::Custome1 || CurrencyDataSystem::GetCurrency(Currency()) >= cost;
}

std::optional<rewards::RewardBonus> DailyShopReward::Goods() const {
  using enum RewardItem;
  if (dailyShopRewardType == DailyShopRewardType::Gem) return rewards::RewardBonus{Gem, value};
  if (dailyShopRewardType == DailyShopRewardType::RandomStone) return rewards::RewardBonus{StoneRandom, 1};
  constexpr RewardItem kRecipes[] = {RecipeWeapon, RecipeEnergy, RecipeArmor, RecipeChip, RecipeWing};
  // Weapon is index 0, and kRecipes must keep the order of ItemType from there on. A type outside
  // the five, which a number from the server can produce, gives no goods.
  const int recipe = static_cast<int>(eRecipeName) - static_cast<int>(ItemType::Weapon);
  if (recipe < 0 || recipe >= std::ssize(kRecipes)) return std::nullopt;
  return rewards::RewardBonus{kRecipes[recipe], value};
}

namespace DailyShopManager {
namespace {

namespace inventory = ships::InventoryRuntimeManager;
using Gives = DailyShopRewardType;
constexpr const char keydStoreTimeTarget[] = "dstoreTimeTarget", kFreeAgainKey[] = "timedailyshop0";

struct DailyShopRewardToday {
  // Kinds and prices are fixed here. Setup only fills in the purchase counts, the items of slots 2
  // and 5 and the recipe types of slots 3 and 4.
  std::array<DailyShopReward, kSlots> rewardToDay{{{Gives::Gem, BuyType::Custome1, 1, 3, 20, 300},
                                                   {Gives::RandomStone, BuyType::Gem, 50, 1, 5},
                                                   {Gives::RareItem, BuyType::Gem, 90},
                                                   {Gives::Recipe, BuyType::Gold, 8000, 1, 5},
                                                   {Gives::Recipe, BuyType::Gold, 18000, 1, 5},
                                                   {Gives::RareItem, BuyType::Gem, 144}}};
  DateTime dstoreTimeTarget;
  bool isInit = false;
};
engine::Scoped<DailyShopRewardToday> today(engine::Scope::Account);

const OnReply<protocol::GetDailyShop> storeRead([](const auto&, const auto& reply) { Setup(reply); });

rewards::Claimed TakeItems(const std::vector<ships::ItemData>& items) {
  inventory::Gain(items, deeds::ItemGained::Source::Claim);
  return {.counted = {}, .items = ships::IdsOf(items)};
}

rewards::Claimed TakeGoods(const DailyShopReward& slot) {
  auto goods = slot.Goods();
  if (!goods) return {};
  // Drawn before it is credited, so that the balance and the arrival show the same stone.
  if (goods->rewardItem == RewardItem::StoneRandom)
    goods->rewardItem = VelmOther::GetStoneRandom(1).first.at(0);
  const auto reason = goods->rewardItem == RewardItem::Gem ? ConsumeGemPos::DAILY_SHOP : ConsumeGemPos::NONE;
  CurrencyDataSystem::ChangeCurrency(goods->rewardItem, goods->amount, reason);
  return {.counted = {*goods}, .items = {}};
}

void ChangeByPrice(const DailyShopReward& slot, int sign) {
  if (slot.buyType == BuyType::Custome1) return;
  const auto reason = slot.buyType == BuyType::Gem ? ConsumeGemPos::DAILY_SHOP : ConsumeGemPos::NONE;
  CurrencyDataSystem::ChangeCurrency(slot.Currency(), sign * slot.cost, reason);
}

void Pay(const DailyShopReward& slot) {
  if (slot.buyType != BuyType::Custome1) return ChangeByPrice(slot, -1);
  // From the tap on, so that no other video is watched in vain. The first one needs no waiting.
  const TimeSpan rest = TimeSpan::Seconds(slot.iBuyTime == 0 ? 0 : slot.iCoundown);
  DataManager::SendSetDataDateTimeAsync(kFreeAgainKey, TimeFromToGoogle::Instance()->TimeGoogle() + rest);
}

void EndPurchase(const DoneOrder<protocol::RequestBuyDailyShop, protocol::Nothing>& order) {
  DailyShopReward& slot = today->rewardToDay.at(order.asked.i);
  // A status other than 0 is a refusal: the price goes back and the slot stays as it was.
  if (order.reply && order.reply->s != 0) return ChangeByPrice(slot, +1);
  // The store may be another day's by now.
  if (order.reply && Requests::Get().TellsOfToday())
    slot.iBuyTime = order.reply->c;
  else
    Init();
  // Without a reply the inventory shows which item was bought.
  if (slot.dailyShopRewardType != Gives::RareItem)
    rewards::Arrivals::Add(TakeGoods(slot));
  else
    rewards::Arrivals::Add(TakeItems(order.reply && slot.itemData
                                         ? std::vector{*slot.itemData}
                                         : ships::FoundFor(order.asked, order.trace)));
  ships::RefreshInventoryScreen();
  Changed().Raise();
}
// Kept with the order as its trace: the count before the purchase. It is null while no store has
// been read, since the count would then only be a default.
Json TimesBought(const protocol::RequestBuyDailyShop& asked) {
  return IsInitialized() ? Json(GetSlotConfig(asked.i).iBuyTime) : Json();
}
engine::Outcome ReadStore() { return Ask(protocol::GetDailyShop{}); }
const OrderKind<protocol::RequestBuyDailyShop> purchases("dailyStore", {.done = &EndPurchase,
                                                                        .trace = &TimesBought,
                                                                        .read = &ReadStore});
// Mostly for a video, which has been watched by then.
const OrderKind<protocol::RequestBuyDailyShop> freeGems("dailyStoreFree", {.what = OrderFor::Claim,
                                                                           .done = &EndPurchase,
                                                                           .trace = &TimesBought,
                                                                           .read = &ReadStore,
                                                                           .isOfDay = true});
const auto itemPurchases =
    ships::ItemOrders<protocol::RequestBuyDailyShop>("dailyStoreItem", OrderFor::Purchase, &EndPurchase);

// Free gems are left out: an open claim does not hold back the new day's store.
bool IsBuying() { return !purchases.OpenOrders().empty() || !itemPurchases.OpenOrders().empty(); }

// A new day offers other goods. What is still being bought is yesterday's.
engine::Routine TurnStore() {
  // EndPurchase looks up the slot by index in the present store, so a purchase still open would
  // otherwise be settled with the new day's offer.
  co_await engine::Until([] { return !IsBuying(); });
  Init();
}
const ReadEachDay<protocol::GetDailyShop> newStore([] { engine::App().Keep(TurnStore()); });

}  // namespace

engine::Event<>& Changed() {
  static engine::Scoped<engine::Event<>> event(engine::Scope::App);
  return *event;
}

void Init() { AskUntilTold(protocol::GetDailyShop{}); }
bool IsInitialized() { return today->isInit; }
// An open purchase counts as well, since its end can change a count or have the store read again.
bool MayChange() {
  return GetTargetTime() <= TimeFromToGoogle::Instance()->Now() || IsBeingRead<protocol::GetDailyShop>() ||
         IsBuying();
}
const DailyShopReward& GetSlotConfig(int slot) { return today->rewardToDay.at(slot); }
DateTime GetTargetTime() { return today->dstoreTimeTarget; }
int GetCoundown() {
  return TimeFromToGoogle::Instance()->PauseLeftUntil(DataManager::GetDataDateTime(kFreeAgainKey),
                                                      GetSlotConfig(0).iCoundown);
}
bool AreGemsDue() { return !freeGems.OpenOrders().empty(); }

std::optional<Asked<protocol::RequestBuyDailyShop>> RequestBuySlot(int slot) {
  const DailyShopReward& offer = GetSlotConfig(slot);
  if (!IsInitialized() || offer.isItemAvail() || !offer.IsAffordable()) return {};
  const bool isFree = offer.buyType == BuyType::Custome1;
  const auto& kind = offer.itemData ? itemPurchases : isFree ? freeGems : purchases;
  // The flag is set only if Place runs the callback. Without that nothing has been paid, so no
  // deed is raised and the caller gets an empty result.
  bool isPlaced = false;
  const auto asked = kind.Place({slot}, {}, [&] { Pay(offer), isPlaced = true; });
  if (!isPlaced) return {};
  deeds::Raise(deeds::DailyStoreUsed{});
  return asked;
}

void Setup(const protocol::ResponseDailyShop& reply) {
  // The server tells the next refresh only at a login, by the player's clock.
  const TimeFromToGoogle& clock = *TimeFromToGoogle::Instance();
  const DateTime tomorrow = Reports::Today() + TimeSpan::Days(1);
  // An unreadable date gives an empty optional, which compares as less than any time, so tomorrow
  // is used. The same happens with a time already past or not before tomorrow.
  const auto told = DateTime::Parse(DataManager::GetDataString(keydStoreTimeTarget), Const::timeParseFormat);
  *today = {.dstoreTimeTarget = told > clock.Now() && told < tomorrow ? *told : tomorrow, .isInit = true};
  auto& slots = today->rewardToDay;
  // A reply with fewer counts than slots leaves the others at their defaults.
  for (size_t slot = 0; slot < std::min(slots.size(), reply.s.size()); ++slot)
    slots[slot].iBuyTime = reply.s[slot];
  slots[2].itemData = ships::Convert(reply.i2);
  // The number is not checked here; Goods answers a type outside its recipes with nullopt.
  slots[3].eRecipeName = static_cast<ItemType>(reply.i3);
  slots[4].eRecipeName = static_cast<ItemType>(reply.i4);
  slots[5].itemData = ships::Convert(reply.i5);
  // Raised last, so that listeners find the whole store filled in.
  Changed().Raise();
}

}  // namespace DailyShopManager
}  // namespace game::shop
