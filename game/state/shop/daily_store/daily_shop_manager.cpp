#include "game/state/shop/daily_store/daily_shop_manager.h"

#include "game/app/menu_hub.h"
#include "game/core/game_event_manager.h"
#include "game/core/time/network_clock.h"
#include "game/data/account/data_manager.h"
#include "game/data/currency/currency_data.h"
#include "game/net/login/login.h"
#include "game/net/session/ask_until_told.h"
#include "game/state/ships/equipment/inventory.h"
#include "protocol/messages/home.h"

namespace game::shop {

bool DailyShopReward::IsAffordable() const {
  return buyType == BuyType::Custome1 || CurrencyDataSystem::GetCurrency(Currency()) >= cost;
}

std::optional<rewards::RewardBonus> DailyShopReward::Goods() const {
  using enum RewardItem;
  if (dailyShopRewardType == DailyShopRewardType::Gem) return rewards::RewardBonus{Gem, value};
  if (dailyShopRewardType == DailyShopRewardType::RandomStone) return rewards::RewardBonus{StoneRandom, 1};
  constexpr RewardItem kRecipes[] = {RecipeWeapon, RecipeEnergy, RecipeArmor, RecipeChip, RecipeWing};
  const int recipe = static_cast<int>(eRecipeName) - static_cast<int>(ItemType::Weapon);
  if (recipe < 0 || recipe >= std::ssize(kRecipes)) return std::nullopt;
  return rewards::RewardBonus{kRecipes[recipe], value};
}

namespace DailyShopManager {
namespace {

using Gives = DailyShopRewardType;
constexpr const char keydStoreTimeTarget[] = "dstoreTimeTarget", kFreeAgainKey[] = "timedailyshop0";

struct DailyShopRewardToday {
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
engine::Scoped<std::optional<Asked<protocol::RequestBuyDailyShop>>> lastPurchase(engine::Scope::Account);

const AfterLogin readStore(LoginRead::Others, &Init);
// The server has heard of a new day, on which it offers other goods.
const OnReply<protocol::GetDayLogin> storeTurned([](const auto&, const auto&) { Init(); });

const OnReply<protocol::GetDailyShop> storeRead([](const auto&, const auto& reply) { Setup(reply); });
const OnReply<protocol::RequestBuyDailyShop> slotBought([](const auto& asked, const auto& reply) {
  reply.s == 0 ? ResponseeBuySlot(asked.i, reply.c) : Events().refused.Raise();
});

void PayFor(const DailyShopReward& slot) {
  if (slot.buyType != BuyType::Custome1) {
    const auto reason = slot.buyType == BuyType::Gem ? ConsumeGemPos::DAILY_SHOP : ConsumeGemPos::NONE;
    return CurrencyDataSystem::ChangeCurrency(slot.Currency(), -slot.cost, reason);
  }
  const int rest = slot.iBuyTime == 1 ? 0 : slot.iCoundown;  // the first video needs no waiting
  DataManager::SendSetDataDateTimeAsync(kFreeAgainKey,
                                        TimeFromToGoogle::Instance()->Now() + TimeSpan::Seconds(rest));
}

void Claim(const DailyShopReward& slot) {
  if (const auto& item = slot.itemData) {
    ships::InventoryRuntimeManager::AddItemsToInventory({*item});
    deeds::Raise(deeds::ItemGained{static_cast<int>(item->type), static_cast<int>(item->rarity),
                                   static_cast<int>(item->tier)});
    Events().granted.Raise({}, {*item});
  } else if (auto goods = slot.Goods()) {
    if (goods->rewardItem == RewardItem::StoneRandom)
      goods->rewardItem = VelmOther::GetStoneRandom(1).first.at(0);
    const auto reason =
        goods->rewardItem == RewardItem::Gem ? ConsumeGemPos::DAILY_SHOP : ConsumeGemPos::NONE;
    CurrencyDataSystem::ChangeCurrency(goods->rewardItem, goods->amount, reason);
    Events().granted.Raise({*goods}, {});
  }
  GameEventManager::TriggerIntEvent(KtCommonDatas::RefreshInventoryUI, 1);
}

}  // namespace

StoreEvents& Events() {
  static engine::Scoped<StoreEvents> events(engine::Scope::App);
  return *events;
}

void Init() { AskUntilTold(protocol::GetDailyShop{}); }
bool IsInitialized() { return today->isInit; }
const DailyShopReward& GetSlotConfig(int slot) { return today->rewardToDay.at(slot); }
DateTime GetTargetTime() { return today->dstoreTimeTarget; }
DateTime CooldownEnd() { return DataManager::GetDataDateTime(kFreeAgainKey); }
int GetCoundown() {
  return static_cast<int>((CooldownEnd() - TimeFromToGoogle::Instance()->Now()).TotalSeconds());
}

bool RequestBuySlot(int slot) {
  const DailyShopReward& offer = GetSlotConfig(slot);
  const bool isWaiting = *lastPurchase && !(*lastPurchase)->Ended();
  if (!Login::Get().IsOnline() || !IsInitialized() || isWaiting || offer.isItemAvail() ||
      !offer.IsAffordable())
    return false;
  *lastPurchase = Ask(protocol::RequestBuyDailyShop{slot});
  deeds::Raise(deeds::DailyStoreUsed{});
  return true;
}

void Setup(const protocol::ResponseDailyShop& reply) {
  *today = {.dstoreTimeTarget = DataManager::GetDataDateTime(keydStoreTimeTarget), .isInit = true};
  auto& slots = today->rewardToDay;
  for (size_t slot = 0; slot < std::min(slots.size(), reply.s.size()); ++slot)
    slots[slot].iBuyTime = reply.s[slot];
  slots[2].itemData = ships::Convert(reply.i2);
  slots[3].eRecipeName = static_cast<ItemType>(reply.i3);
  slots[4].eRecipeName = static_cast<ItemType>(reply.i4);
  slots[5].itemData = ships::Convert(reply.i5);
  Events().changed.Raise();
}

void ResponseeBuySlot(int slot, int count) {
  DailyShopReward& bought = today->rewardToDay.at(slot);
  bought.iBuyTime = count;
  PayFor(bought);
  Claim(bought);
  Events().changed.Raise();
}

}  // namespace DailyShopManager
}  // namespace game::shop
