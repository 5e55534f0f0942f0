// The fleet's daily store: six slots, whose contents and counts come from the server. It is read after each
// login and at midnight.
#pragma once

#include "engine/event/event.h"
#include "engine/value/date_time.h"
#include "game/data/deeds.h"
#include "game/net/session/ask.h"
#include "game/state/rewards/reward_bonus.h"
#include "game/state/ships/equipment/item.h"
#include "protocol/messages/shop.h"

namespace game::deeds {
struct DailyStoreUsed {};  // a slot was asked for, whatever the server says
}  // namespace game::deeds

namespace game::shop {

enum class DailyShopRewardType { Gem, Recipe, RareItem, RandomStone };
enum class BuyType { WatchAds, Gold, Gem, Custome1 };  // Custome1: free once, then for videos

struct DailyShopReward {
  DailyShopRewardType dailyShopRewardType = DailyShopRewardType::Gem;
  BuyType buyType = BuyType::Gem;
  int cost = 0;
  int iBuyMax = 1, value = 1;
  int iCoundown = 0;  // seconds of rest after a use
  int iBuyTime = 0;   // today
  ItemType eRecipeName = ItemType::None;
  std::optional<ships::ItemData> itemData = {};

  bool isItemAvail() const { return iBuyTime >= iBuyMax; }  // true when it is used up
  RewardItem Currency() const { return buyType == BuyType::Gold ? RewardItem::Gold : RewardItem::Gem; }
  bool IsAffordable() const;
  std::optional<rewards::RewardBonus> Goods() const;  // none for an item, or a recipe of an unknown type
};

namespace DailyShopManager {

inline constexpr int kSlots = 6;

engine::Event<>& Changed();

void Init();  // asks for the day's store
bool IsInitialized();
bool MayChange();  // it is being read, or may be in a moment, as a purchase is open: other goods may come
const DailyShopReward& GetSlotConfig(int slot);
engine::DateTime GetTargetTime();  // of the next refresh
int GetCoundown();                 // seconds until the free slot can be used; 0: now
bool AreGemsDue();                 // the free slot's, which have been asked for

// None offline, while this slot is already being bought, or if it is used up or too dear. But the free slot's
// gems always come, offline after the next login. What a slot brings is left to rewards::Arrivals.
std::optional<Asked<protocol::RequestBuyDailyShop>> RequestBuySlot(int slot);
void Setup(const protocol::ResponseDailyShop& reply);

}  // namespace DailyShopManager
}  // namespace game::shop
