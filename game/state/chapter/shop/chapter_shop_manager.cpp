/*
 * Decides what the daily store, gold stalls and store products offer, takes payment and hands out
 * goods. An offer is computed afresh from the saved uses and the designers' prices, then Sell
 * settles it as free, paid or by video. The Take methods count the use and call Grant, which fills
 * the bag and wallet and raises `granted`. Created must stamp the start time before Open derives
 * the gold amounts from it.
 */
#include "game/state/chapter/shop/chapter_shop_manager.h"

#include "engine/asset/config.h"
#include "engine/object/math_values.h"
#include "game/core/time/network_clock.h"
#include "game/core/util/q_texts.h"
#include "game/data/files/account_file.h"
#include "game/services/ads/chapter_ads_manager.h"
#include "game/state/chapter/chapter_hubs.h"
#include "game/state/chapter/currency_converter.h"
#include "game/state/chapter/gear/equipment_manager.h"

namespace game::chapter {
namespace {

rewards::GiftData ShopMoney(CurrencyType currency, int amount) {
  return {.giftType = rewards::GiftType::Currency, .currencyType = currency, .currencyNum = amount};
}

// Gets the offer paid in its own way, and then lets `take` hand out the goods.
Sale Sell(const ShopOffer& offer, services::VideoPos placement, const engine::Callback<>& take) {
  if (offer.way == ShopOffer::Way::SoldOut) return Sale::NotOnOffer;
  if (offer.way == ShopOffer::Way::Video) {
    // Returns before any goods exist. `take` runs later, outside this function's scope, so the
    // Take methods open their own file group.
    services::ChapterAdsManager::Instance()->ShowVideoAds(placement, take);
    return Sale::WaitsForVideo;
  }
  // Payment and goods fall within one scope, so that neither is saved without the other.
  const engine::Files::Together set;
  const Sale sale =
      offer.way == ShopOffer::Way::Free ? Sale::Done : ChapterShopManager::Pay(offer.currency, offer.price);
  if (sale == Sale::Done) take();
  return sale;
}

}  // namespace

const ChapterShopOffers& ChapterShopManager::Offers() { return engine::Config<ChapterShopOffers>(); }

Sale ChapterShopManager::Pay(CurrencyType currency, int price) {
  // A shortage of anything but gold is reported as LacksGem.
  if (!ChapterCurrency::isEnough(currency, price))
    return currency == CurrencyType::Gold ? Sale::LacksGold : Sale::LacksGem;
  ChapterCurrency::Change(currency, -price);
  return Sale::Done;
}

void ChapterShopManager::Created() {
  TSingleton::Created();
  chapterShopData = QFile::LoadDataLocal<ChapterShopData>();
  // Both branches stamp timeLastSave with the present time, which Open reads as the start of this
  // session.
  chapterShopData.isNewUser ? chapterShopData.CreateNew() : chapterShopData.UpdateTime();
}

void ChapterShopManager::Open() {
  if (!chapterShopData.IsOfToday()) chapterShopData.RenewDailyShop();
  const auto started = DateTime::Parse(chapterShopData.timeLastSave, QExtension::kDate);
  // The fraction is cut off: a Minute() of 21 gives 73.5 + 3000, stored as 3073.
  goldBase = static_cast<int>(TimeFromToGoogle::Instance()->Since(started).Minute() * 3.5f + 3000);
}

void ChapterShopManager::Grant(const Gifts& goods) {
  for (const rewards::GiftData& gift : goods) {
    if (gift.giftType == rewards::GiftType::Equipment)
      EquipmentManager::Instance()->AddItemToBag(GetItemSpecial(gift.eItemRarity, gift.eItemName));
  }
  CurrencyConverter::ChangeCurrency(goods);
  // Raised last, so that listeners find the goods already in the bag and wallet.
  granted.Raise();
}

// --- The daily store ---

ShopOffer ChapterShopManager::DailyOffer(int slot) const {
  using enum ShopOffer::Way;
  const int uses = chapterShopData.GetDailyStallBuyedTime(slot),
            goods = chapterShopData.GetDailyStallItem(slot);
  if (slot == 0) {
    constexpr int kGems = 30, kUses = 3;
    // No use yet is Free, one or two are Video with 2 and 1 left, and three is SoldOut.
    const ShopOffer::Way way = uses == 0 ? Free : uses < kUses ? Video : SoldOut;
    return {.goods = ShopMoney(CurrencyType::Crystal, kGems), .way = way, .videosLeft = kUses - uses};
  }

  // The other slots sell once a day. A slot beyond the cost table throws std::out_of_range.
  ShopOffer offer{.goods = {}, .way = uses == 0 ? Price : SoldOut, .price = Offers().dailyCosts.at(slot)};
  if (slot == 2 || slot == 5) {
    // Only the item's name was saved, so its rarity is fixed here by slot. The currency stays at
    // its default, gems.
    offer.goods = {.giftType = rewards::GiftType::Equipment,
                   .eItemName = static_cast<EItemName>(goods),
                   .eItemRarity = slot == 2 ? EItemRarity::Epic : EItemRarity::Rare};
  } else {
    offer.goods = {.materialType = rewards::MaterialType::Recipe,
                   .recipeType = static_cast<EItemType>(goods),
                   .materialNum = slot == 3 ? 5 : 10};
    offer.currency = CurrencyType::Gold;
  }
  return offer;
}

Sale ChapterShopManager::BuyDaily(int slot) {
  return Sell(DailyOffer(slot), services::VideoPos::DailyShop, {this, [this, slot] { TakeDaily(slot); }});
}

void ChapterShopManager::TakeDaily(int slot) {
  const engine::Files::Together set;
  ChapterVelmOther::Hubs().evtPushMission.Raise(MissionType::BuyItemDailyShop, 1);
  chapterShopData.AddBuyDailyShop(slot);
  // Asking again after counting the use is harmless here, because the goods depend on the slot and
  // the saved item, not on the uses.
  Grant({DailyOffer(slot).goods});
}

// --- Gold ---

ShopOffer ChapterShopManager::GoldOffer(int stall) const {
  constexpr int kFreeGold = 1000;
  // A base of 3000 gives 3000, 9600 and 33000 gold.
  const std::array amounts{goldBase, static_cast<int>(goldBase * 3.2f), goldBase * 11};
  const int uses = chapterShopData.GetGoldStall(stall);
  // The first stall goes from free to video to gems as its uses grow. The other two cost gems from
  // the start, and no gold stall sells out.
  if (stall == 0 && uses == 0)
    return {.goods = ShopMoney(CurrencyType::Gold, kFreeGold), .way = ShopOffer::Way::Free};
  const rewards::GiftData gold = ShopMoney(CurrencyType::Gold, amounts.at(stall));
  if (stall == 0 && uses == 1) return {.goods = gold, .way = ShopOffer::Way::Video, .videosLeft = 1};
  return {.goods = gold, .price = Offers().goldStallPrices[stall]};
}

Sale ChapterShopManager::BuyGold(int stall) {
  const ShopOffer offer = GoldOffer(stall);
  // The gold is captured now, since counting the use changes the offer: after the free 1000,
  // GoldOffer(0) would already answer with goldBase.
  return Sell(offer, services::VideoPos::ShopGold,
              {this, [this, stall, gold = offer.goods] { TakeGold(stall, gold); }});
}

void ChapterShopManager::TakeGold(int stall, const rewards::GiftData& gold) {
  const engine::Files::Together set;
  chapterShopData.AddBuyGold(stall);
  Grant({gold});
}

// --- Store products ---

Gifts ChapterShopManager::ContentsOf(ChapterShopID product) const {
  if (product == ChapterShopID::NewbiePack) return Offers().newbiePack;
  const int* gems = Offers().gemNums.Find(product);
  // A product without configured contents grants nothing but is still counted as bought.
  if (!gems) return {};
  // A bundle of 100 gems gives 200 until its first purchase is recorded.
  return {ShopMoney(CurrencyType::Crystal, chapterShopData.isIAPEarlyBuyed(product) ? *gems : *gems * 2)};
}

void ChapterShopManager::GrantProduct(ChapterShopID product) {
  const engine::Files::Together set;
  // Must be read before AddBuyIAP, which ends the doubling for this product.
  const Gifts contents = ContentsOf(product);
  chapterShopData.AddBuyIAP(product);
  if (Offers().gemNums.Has(product)) ChapterVelmOther::Hubs().evtPushMission.Raise(MissionType::Purchase, 1);
  Grant(contents);
}

DESCRIBE(ChapterShopOffers, dailyCosts, goldStallPrices, costX1, costX10, gemNums, newbiePack);
DESCRIBE(CrateOpening, box, items, locksBack, from);
DESCRIBE(ChapterShopManager);

}  // namespace game::chapter
