/*
 * Pays the reward for the account's first purchase in two parts. Claim marks it as claimed and
 * adds gems and gold at once, then orders the armor from the server. The order's handler adds the
 * armor to the arrivals when the order ends, with or without a reply.
 */
#include "game/state/shop/store/first_purchase.h"

#include "game/data/account/data_manager.h"
#include "game/data/currency/currency_data.h"
#include "game/data/keys.h"
#include "game/state/rewards/arrivals.h"
#include "game/state/ships/equipment/item_orders.h"
#include "game/state/shop/store/in_app_manager.h"

namespace game::shop::FirstPurchaseReward {
namespace {

// Goods() shows these same constants that Claim() pays, so the two amounts can't drift apart.
constexpr rewards::RewardBonus kGold{RewardItem::Gold, 15000}, kGems{RewardItem::Gem, 100};

const auto armor =
    ships::ItemOrders<protocol::ClaimItem>("firstPurchase", OrderFor::Claim, [](const auto& order) {
      if (order.reply) return rewards::Arrivals::Add({{}, {order.reply->id}});  // its OnReply has counted it
      // Without a reply the armor is worked out here from the order and its trace, and must be put
      // into the inventory as well.
      const std::vector<ships::ItemData> found = ships::FoundFor(order.asked, order.trace);
      ships::InventoryRuntimeManager::Gain(found, deeds::ItemGained::Source::Claim);
      rewards::Arrivals::Add({{}, ships::IdsOf(found)});
    });

}  // namespace

const rewards::Rewards& Goods() {
  static const rewards::Rewards goods{{RewardItem::MythItemArmorRandom, 1}, kGold, kGems};
  return goods;
}

Asked<protocol::ClaimItem> Claim() {
  // The state is written but not checked, so call this only while it is Unclaimed.
  DataManager::SendSetDataAsync(Const::keyFirstIAPReward,
                                static_cast<int>(InAppManager::FirstPurchase::Claimed));
  CurrencyDataSystem::ChangeGem(kGems.amount, ConsumeGemPos::FIRST_IAP_REWARD);
  CurrencyDataSystem::ChangeGold(kGold.amount);
  rewards::Arrivals::Add({{kGold, kGems}, {}});
  return armor.Place({ships::ToItemOrder(
      {.type = ItemType::Armor, .rarity = ItemRarity::Mythical, .tier = ItemTier::TierA, .subType = 0})});
}

}  // namespace game::shop::FirstPurchaseReward
