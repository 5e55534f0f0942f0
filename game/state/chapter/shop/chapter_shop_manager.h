// The chapter shop's rules: the daily store, the gold stalls, and what its store products contain. Crates are
// in crates.h. A price and its goods are saved together.
//
//   if (shop.BuyDaily(slot) == Sale::LacksGem) ...
//
// The goods may come later, after a video or from the store. The home screen shows them when it is free.
#pragma once

#include "game/core/singletons.h"
#include "game/state/chapter/chapter_currency.h"
#include "game/state/chapter/gear/gear_draws.h"
#include "game/state/chapter/shop/chapter_shop_data.h"
#include "game/state/rewards/gift_data.h"

namespace game::chapter {

using Gifts = std::vector<rewards::GiftData>;

enum class Sale { Done, WaitsForVideo, NotOnOffer, LacksGold, LacksGem };

// What designers set: assets/config/ChapterShopOffers.json.
struct ChapterShopOffers {
  std::array<int, 6> dailyCosts{};       // by slot: gold for recipes, gems for gear
  std::array<int, 3> goldStallPrices{};  // gems
  int costX1 = 300, costX10 = 2860;      // gems, at the grade-supply stall
  engine::OrderedMap<ChapterShopID, int> gemNums;
  Gifts newbiePack;
};

// What a tile of the daily store or a gold stall offers right now.
struct ShopOffer {
  enum class Way { Free, Video, Price, SoldOut };

  rewards::GiftData goods;
  Way way = Way::Price;
  CurrencyType currency = CurrencyType::Crystal;
  int price = 0;
  int videosLeft = 0;
};

// For the dialog "ShowCrateOpening". The items are in the bag already.
struct CrateOpening {
  EItemRarity box = EItemRarity::Rare;  // Rare or Mythical
  std::vector<Item> items;
  bool locksBack = false;
  engine::Vec2 from = {};  // where in the world the box starts
};

class ChapterShopManager : public TSingleton<ChapterShopManager> {
 public:
  static constexpr int kDailySlots = 6, kGoldStalls = 3;

  ChapterShopData chapterShopData;
  engine::Event<> granted;
  engine::Event<const CrateOpening&> opened;

  static const ChapterShopOffers& Offers();
  // Takes the price from the wallet if it is there.
  static Sale Pay(CurrencyType currency, int price);

  // When the shop is entered: on a new day it draws new goods, and it sets the gold stalls' amounts.
  void Open();

  ShopOffer DailyOffer(int slot) const;
  Sale BuyDaily(int slot);
  ShopOffer GoldOffer(int stall) const;
  Sale BuyGold(int stall);

  // A gem bundle gives twice as much the first time.
  Gifts ContentsOf(ChapterShopID product) const;
  void GrantProduct(ChapterShopID product);

  void Created() override;

 private:
  void TakeDaily(int slot);
  void TakeGold(int stall, const rewards::GiftData& gold);
  void Grant(const Gifts& goods);

  int goldBase = 3000;
};

}  // namespace game::chapter
