/*
 * Tests the gear a player wears and upgrades on the device, and the shop that sells recipes, gold
 * and crates. A purchase answers at once with a Sale, but one that waits for a video pays later,
 * while the game ticks; the fixture's helpers run it to its end and collect what came out of
 * crates. The clock is moved to renew daily offers and crate timers, with the shop opened again
 * where its offers must follow. Restarts check that gear, stock and timers were saved.
 */
#include "engine/platform/ads.h"
#include "game/services/ads/chapter_ads_manager.h"
#include "game/state/chapter/currency_converter.h"
#include "game/state/chapter/gear/equipment_manager.h"
#include "game/state/chapter/shop/crates.h"
#include "tests/game/online.h"

namespace game::chapter {
namespace {

struct GearAndShop : OnlineTest, engine::Referable {
  using Name = EItemName;
  using Rarity = EItemRarity;
  using Type = EItemType;

  static EquipmentManager& Gear() { return *EquipmentManager::Instance(); }
  static ChapterShopManager& Shop() { return *ChapterShopManager::Instance(); }
  static int Has(CurrencyType type) { return ChapterCurrency::Get(type); }
  // Puts a new piece in the bag and wears it. The ID is read from the end of the owned list, so
  // this relies on new items being added there.
  static std::string Wear(Name name, Rarity rarity) {
    const Item item = GetItemSpecial(rarity, name);
    Gear().AddItemToBag(item);
    const std::string id = Gear().equipmentData.GetItemOwners(item.eItemType)->back().id;
    Gear().equipmentData.EquipedItem(item.eItemType, id);
    return id;
  }
  // What the sale takes out of crates.
  std::vector<Item> Drawn(const std::function<Sale()>& sell) {
    std::vector<Item> items;
    engine::Referable listener;
    // The listener is added before the sale, because a crate may open during it or only after the
    // video. If no crate opens, the list stays empty, which tests use as the sign of a refusal.
    Shop().opened.Add(&listener, [&](const CrateOpening& opening) { items = opening.items; });
    Finish(sell);
    return items;
  }
  // With a video at hand, which is watched to its end.
  Sale Finish(const std::function<Sale()>& sell) {
    const services::ChapterAdsManager& ads = *services::ChapterAdsManager::Instance();
    // Waits for a video even if the sale turns out not to need one, so a missing video cannot be
    // the reason for a refusal.
    EXPECT_TRUE(TickUntil([&] { return ads.IsRewardVideoAvailable(); }));
    const Sale sale = sell();
    if (sale == Sale::WaitsForVideo) {
      for (int tick = 0; tick < 300; ++tick) game->Tick();
    }
    // This is the answer given at the time of purchase. It stays WaitsForVideo even though the
    // goods have been paid by now.
    return sale;
  }
};

TEST_F(GearAndShop, EveryPieceIsWholeAndGrowsWithItsRarity) {
  for (const Type type : kItemTypes) {
    for (const Name name : ItemNamesOf(type)) {
      SCOPED_TRACE(engine::NameOf(name));
      const ItemDataBasicSO& config = GetItemDataBasic(name);
      EXPECT_TRUE(config.eName == name && config.eItemType == type);
      EXPECT_EQ(config.itemGearConfig.size(), 10u);
      // Starts again at 0 for each piece, so the first row must be above zero too.
      int before = 0;
      for (const GearConfig& row : config.itemGearConfig) {
        // The exchange compares with the row before and stores this one in the same step, so equal
        // values fail as well.
        EXPECT_GT(row.base, std::exchange(before, row.base));
        if (row.effect.eItemEffectType != EItemEffectType::None)
          EXPECT_EQ(row.effect.Text().find('{'), std::string::npos);
      }
    }
  }
}

TEST_F(GearAndShop, TotalsFollowWhatIsWorn) {
  EXPECT_EQ(Gear().GetDamageEquiped(), 100);
  EXPECT_EQ(Gear().GetHPEquiped(), 100);

  // The row of Mythical2. A weapon's own percents act in its skill, and must not count here as well.
  const std::string gun = Wear(Name::HitechGun, Rarity::Mythical2);
  // Raises the gun from level 1 to 2. The level is checked again at the end, after it was taken
  // off and the game restarted.
  Gear().UpgradeLevel(Type::Weapon, gun);
  EXPECT_EQ(Gear().GetDamageEquiped(), 13 + 27 + 174 + 11);
  Wear(Name::BiotechArmor, Rarity::Epic);
  // The 7 percent apply to the sum of both parts: 192 * 107 / 100 gives 205, cut to a whole
  // number.
  EXPECT_EQ(Gear().GetHPEquiped(), (100 + 92) * 107 / 100);

  Gear().equipmentData.EquipedItem(Type::Weapon, "boarddefault");
  EXPECT_EQ(Gear().GetItemEquipedSlot(Type::Weapon)->id, gun) << "a board is no weapon";
  // The weapon slot ends up empty. Of the damage, 40 remains, the 13 + 27 that also stood in the
  // sum above.
  Gear().equipmentData.UnEquipedItem(Type::Weapon, "hitechdefault");
  Restart();
  EXPECT_EQ(Gear().GetDamageEquiped(), 40);
  EXPECT_EQ(Gear().GetItemLevel(Type::Weapon, gun), 2);
}

TEST_F(GearAndShop, UpgradesCostWhatTheTableSaysAndEndAtTheCap) {
  // The level is the one to be reached, with gold first and recipes second. The gold does not
  // simply rise: level 20 costs 19,000 and level 21 only 2,000.
  const std::pair<int, UpgradeCost> costs[] = {{2, {1000, 1}},      {5, {4000, 2}},  {19, {18'000, 4}},
                                               {20, {19'000, 5}},   {21, {2000, 5}}, {81, {75'000, 16}},
                                               {121, {200'000, 50}}};
  for (const auto& [level, cost] : costs) EXPECT_EQ(GetCostToUpgrade(level), cost) << level;

  ChapterCurrency::Change(CurrencyType::Gold, 100'000);
  // There is gold enough but no recipe yet, so one of the two is not sufficient.
  EXPECT_FALSE(Gear().BuyUpgrade(Type::Weapon, "hitechdefault"));
  CurrencyConverter::ChangeCurrency({.materialType = rewards::MaterialType::Recipe, .materialNum = 30});
  while (Gear().BuyUpgrade(Type::Weapon, "hitechdefault")) continue;
  Restart();
  EXPECT_EQ(Gear().GetItemLevel(Type::Weapon, "hitechdefault"), 10);
  // Levels 2 to 10 cost 1000 to 9000, together 45,000. Gold and recipes are both left over, so the
  // cap ended the loop and not a lack of means.
  EXPECT_EQ(Has(CurrencyType::Gold), 55'000);
  EXPECT_EQ(Gear().GetRecipeOwnCount(Type::Weapon), 12);
}

TEST_F(GearAndShop, GiftsOfRecipesAndKeysAreListedByKind) {
  using rewards::MaterialType;
  const rewards::GiftData gifts[] = {
      {.materialType = MaterialType::Recipe, .recipeType = Type::Shoe, .materialNum = 3},
      {.materialType = MaterialType::ChestKey,
       .chestRarity = rewards::ChestRarity::MythKey,
       .materialNum = 1}};
  CurrencyConverter::ChangeCurrency(gifts);
  // A key given as Epic is counted under Rare in the list below.
  Gear().ChangeKey(Rarity::Epic, 2);
  Restart();
  EXPECT_EQ(engine::ToJson(Gear().materialData.GetDictRecipe()).Write(),
            R"({"Weapon":0,"Glover":0,"PowerCore":0,"Shoe":3,"Skateboard":0,"Armor":0})");
  EXPECT_EQ(engine::ToJson(Gear().materialData.GetDictKey()).Write(), R"({"Rare":2,"Mythical":1})");
}

TEST_F(GearAndShop, OrdinaryDrawsGiveEveryPieceButTheSet) {
  std::set<Name> names;
  // The draws are random; a thousand rounds make it very unlikely that an ordinary piece is
  // missed.
  for (int i = 0; i < 1000; ++i) {
    names.insert(RandomItemWithRarity(Rarity::Rare).eItemName);
    names.insert(RandomItemWithType(Type::Shoe).eItemName);
  }
  // One name for each item type is missing from the draws, the piece that belongs to the set.
  EXPECT_EQ(names.size(), engine::AllValues<Name>().size() - kItemTypes.size());
  EXPECT_TRUE(std::ranges::none_of(names, IsSetElemental));
}

TEST_F(GearAndShop, TheDailyStoreSellsEachSlotOnceADay) {
  Shop().Open();
  // The kind of recipe is noted now, because the offer may differ after the day has changed.
  const Type recipe = Shop().DailyOffer(3).goods.recipeType;
  EXPECT_EQ(Shop().BuyDaily(3), Sale::LacksGold);
  EXPECT_EQ(Shop().BuyDaily(2), Sale::LacksGem);
  // Enough for exactly two purchases, one today and one tomorrow. The balance of 0 at the end
  // shows that the refused try between them cost nothing.
  ChapterCurrency::Change(CurrencyType::Gold, 2 * Shop().DailyOffer(3).price);
  EXPECT_EQ(Shop().BuyDaily(3), Sale::Done);
  // Slot 0 is free once, then takes two videos, then is sold out for the day.
  for (const Sale expected : {Sale::Done, Sale::WaitsForVideo, Sale::WaitsForVideo, Sale::NotOnOffer})
    EXPECT_EQ(Finish([] { return Shop().BuyDaily(0); }), expected);

  Restart();
  Shop().chapterShopData.year = 0;  // as an older version of the game has saved it
  Shop().Open();
  EXPECT_EQ(Shop().BuyDaily(3), Sale::NotOnOffer);
  EXPECT_EQ(Gear().GetRecipeOwnCount(recipe), 5);
  EXPECT_EQ(Has(CurrencyType::Crystal), 90);
  PassTime(engine::TimeSpan::Days(1));
  Shop().Open();
  EXPECT_EQ(Shop().BuyDaily(3), Sale::Done);
  EXPECT_EQ(Has(CurrencyType::Gold), 0);
}

TEST_F(GearAndShop, GoldIsFreeThenForAVideoThenForGems) {
  // Creates the shop before the clock moves, so the time that passes is counted from here.
  Shop();
  PassTime(engine::TimeSpan::Minutes(60 + 45.5));
  Shop().Open();
  EXPECT_EQ(Shop().GoldOffer(1).goods.currencyNum, 10'102);
  EXPECT_EQ(Shop().GoldOffer(2).goods.currencyNum, 34'727);
  // Gems for a single purchase, so the fourth try must fail for lack of them.
  ChapterCurrency::Change(CurrencyType::Crystal, Shop().Offers().goldStallPrices[0]);
  for (const Sale expected : {Sale::Done, Sale::WaitsForVideo, Sale::Done, Sale::LacksGem})
    EXPECT_EQ(Finish([] { return Shop().BuyGold(0); }), expected);
  // The free gold is 1000; the video and the gems bring 3157 each.
  EXPECT_EQ(Has(CurrencyType::Gold), 1000 + 2 * 3157);
}

TEST_F(GearAndShop, AVideoThatRunsOverMidnightPaysTheGoldThatWasOffered) {
  Finish([] { return Shop().BuyGold(0); });
  // The amount is noted before midnight. Opening the shop on the new day renews the offers while
  // the video still runs, and the payment must not follow the new ones.
  const int before = Has(CurrencyType::Gold), offered = Shop().GoldOffer(0).goods.currencyNum;
  ASSERT_EQ(Shop().BuyGold(0), Sale::WaitsForVideo);
  PassTime(engine::TimeSpan::Days(1));
  Shop().Open();
  EXPECT_TRUE(TickUntil([&] { return Has(CurrencyType::Gold) > before; }));
  EXPECT_EQ(Has(CurrencyType::Gold), before + offered);
}

TEST_F(GearAndShop, CratesOpenForVideosOnTheirTimers) {
  const auto watch = [this](int crate) { return Drawn([=] { return Crates::OpenByAds(crate); }); };
  EXPECT_EQ(watch(kRareCrate), (std::vector<Item>{{Type::Weapon, Name::LightBlade, Rarity::Common}}));
  const Item first = watch(kMythCrate).at(0);
  EXPECT_TRUE(first.eItemType == Type::Armor && first.eItemRarity == Rarity::Rare);
  // The rare crate has just been opened, so its timer refuses a second video.
  EXPECT_TRUE(watch(kRareCrate).empty());

  PassTime(engine::TimeSpan::Days(1));
  Restart();
  EXPECT_EQ(watch(kRareCrate).size(), 1u);
  // After one day the rare crate is ready again but the mythic one is not; it opens after two days
  // more.
  EXPECT_TRUE(watch(kMythCrate).empty());
  PassTime(engine::TimeSpan::Days(2));
  EXPECT_EQ(watch(kMythCrate).at(0).eItemRarity, Rarity::Mythical);
}

TEST_F(GearAndShop, EveryTenthMythicCrateIsMythical) {
  CurrencyConverter::ChangeCurrency({.chestRarity = rewards::ChestRarity::MythKey, .materialNum = 9});
  while (Crates::OpenByKey(kMythCrate) == Sale::Done) continue;
  // Nine openings are counted by now. A refused purchase must not count as the tenth.
  EXPECT_EQ(Crates::OpenByGem(kMythCrate), Sale::LacksGem);
  ChapterCurrency::Change(CurrencyType::Crystal, 300);
  EXPECT_EQ(Drawn([] { return Crates::OpenByGem(kMythCrate); }).at(0).eItemRarity, Rarity::Mythical);
  EXPECT_EQ(Shop().chapterShopData.GetSuppleCrateData(kMythCrate).buyedTime, 0);
}

TEST_F(GearAndShop, TheSupplyStallKeepsItsPromises) {
  const struct {
    std::pair<int, int> before, after;
    Sale (*buy)();
    int place;
    Rarity rarity;
    bool isOfSet;
  } cases[] = {{{9, 49}, {0, 0}, Crates::Buy1x, 0, Rarity::Mythical, true},
               {{9, 30}, {0, 31}, Crates::Buy1x, 0, Rarity::Mythical, false},
               {{5, 45}, {5, 5}, Crates::Buy10x, 4, Rarity::Mythical1, true}};
  ChapterCurrency::Change(CurrencyType::Crystal, 300 + 300 + 2860);
  // A reference to the live data, so the counters can be set directly before each purchase.
  ChapterShopData& saved = Shop().chapterShopData;
  for (const auto& c : cases) {
    std::tie(saved.gradleSuppliesx10, saved.gradleSuppliesx50) = c.before;
    const Item item = Drawn(c.buy).at(c.place);
    EXPECT_EQ(item.eItemRarity, c.rarity);
    EXPECT_EQ(IsSetElemental(item.eItemName), c.isOfSet);
    EXPECT_EQ(std::pair(saved.gradleSuppliesx10, saved.gradleSuppliesx50), c.after);
  }
  // The three purchases cost 300, 300 and 2860, which uses up the crystals exactly.
  EXPECT_EQ(Has(CurrencyType::Crystal), 0);
}

}  // namespace
}  // namespace game::chapter
