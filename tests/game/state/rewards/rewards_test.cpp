/*
 * Follows rewards from the tables that set them, through the random draws, to the claim that pays
 * them and the pictures and templates that show them. Random kinds are drawn into concrete ones,
 * equal kinds are added up, and the sums land in the balances of CurrencyDataSystem. The fixture
 * makes a new Game for each test, so balances start at zero and can be compared with exact
 * amounts. Templates and some callbacks arrive only with later ticks, which the tests run by hand.
 */
#include <gtest/gtest.h>

#include <map>

#include "engine/object/game.h"
#include "engine/ui/image.h"
#include "engine/value/log.h"
#include "game/data/currency/currency_data.h"
#include "game/state/rewards/claim.h"
#include "game/state/rewards/reward_draws.h"
#include "game/state/rewards/reward_looks.h"
#include "game/state/rewards/reward_tables.h"
#include "game/state/rewards/reward_templates.h"
#include "game/state/rewards/runtime_data.h"

using namespace game;
using namespace game::rewards;

namespace {

using Item = RewardItem;

// Being Referable lets a test pass itself as the owner of a callback, as in {this, ...}.
struct Reward : testing::Test, engine::Referable {
  engine::Game game;
};

TEST_F(Reward, TheEndBonusFollowsModeAndFirstWin) {
  // The first row belongs to level 1 and the second to level 2; level 0 has none and pays nothing.
  // A level passed before pays gold only, and an amount that comes down to 0 stays in the list as
  // an entry.
  const SO_RewardEndBonus table{{{{{Item::Gold, 5}, {Item::Gem, 4}}}, {{{Item::Gold, 25}}}}};
  const struct {
    int level, mode;
    bool passed;
    Rewards paid;
  } cases[] = {{0, 0, false, {}},
               {1, 3, false, {}},
               {1, 0, false, {{Item::Gold, 5}, {Item::Gem, 4}}},
               {1, 0, true, {{Item::Gold, 0}}},
               {1, 1, false, {{Item::Gold, 7}, {Item::Gem, 8}, {Item::RecipeRandom, 1}}},
               {1, 2, false, {{Item::Gold, 8}, {Item::Gem, 12}, {Item::StoneRandom, 1}}},
               {2, 1, true, {{Item::Gold, 3}}},
               {2, 2, true, {{Item::Gold, 4}}}};
  for (const auto& c : cases)
    EXPECT_EQ(table.GetRewardEndBonusCampaign(c.level, c.mode, c.passed), c.paid) << c.level << " " << c.mode;
  EXPECT_THROW(table.GetRewardEndBonusCampaign(3, 0, false), std::out_of_range);
  // Level 2 lists gold but no gems. Its first win in mode 1 therefore throws, while the repeat
  // above pays 3 gold.
  EXPECT_THROW(table.GetRewardEndBonusCampaign(2, 1, false), std::out_of_range);
  EXPECT_EQ(table.GetRewardBonusBossMode(1, 1), 32);
  EXPECT_EQ(table.GetRewardBonusBossMode(9, 5), 0);
}

// The name of an equipment reward says what the server is asked for.
TEST_F(Reward, EquipmentIsOrderedAsItIsNamed) {
  int count = 0;
  for (const Item item : engine::AllValues<Item>()) {
    if (!CheckIsEquipment(item)) {
      EXPECT_THROW(ConvertRewardItemData(item), std::out_of_range);
      continue;
    }
    ++count;
    const EquipmentOrder order = ConvertRewardItemData(item);
    const std::string name = engine::NameOf(item);
    // Four letters are enough to match, so a rarity with a longer name than the one used in the
    // item still fits.
    EXPECT_NE(name.find(engine::NameOf(order.rarity).substr(0, 4)), std::string::npos) << name;
    const std::string type = order.type == ItemType::CoreEnergy ? "Energy" : engine::NameOf(order.type);
    // Only tier A names follow this pattern. An order for no particular type leaves the type out
    // and ends in "ItemRandom".
    if (order.tier == ItemTier::TierA)
      EXPECT_TRUE(name.ends_with("Item" + (order.type == ItemType::None ? "" : type) + "Random")) << name;
  }
  // Guards the loop itself: without the count, a kind no longer taken for equipment would slip
  // through unnoticed.
  EXPECT_EQ(count, 33);
  EXPECT_EQ(ConvertRewardItemData(Item::SSS_MythItem).tier, ItemTier::TierSSS);
  EXPECT_EQ(ConvertRewardItemToRandomItemData(Item::EpicItemChipRandom).type, RandomItemType::Chip);
  EXPECT_EQ(ConvertRewardItemToRandomItemData(Item::MythItemRandomS).type, RandomItemType::All);
}

TEST_F(Reward, BundlesAddUpExactlyAndFollowTheirOdds) {
  std::map<Item, int> drawn;
  // Totals of -1 and 0 must give an empty bundle, since each entry holds at least 1 and the sum
  // has to be 0.
  for (int total = -1; total < 200; ++total) {
    for (const Rewards& bundle : {RandomStoneGreater(total), RandomRecipeGreater(total)}) {
      int sum = 0;
      for (const RewardBonus& entry : bundle) {
        EXPECT_GE(entry.amount, 1);
        sum += entry.amount;
        drawn[entry.rewardItem] += entry.amount;
      }
      EXPECT_EQ(sum, std::max(total, 0));
    }
  }
  EXPECT_EQ(drawn.size(), 8u + 5u);
  // The totals 1 to 199 add up to 19900 pieces for stones and as many for recipes, so dividing by
  // 199 gives percent. The draw is random, hence the margin.
  EXPECT_NEAR(drawn[Item::Stone1] / 199.0, 18, 2);  // percent
  EXPECT_NEAR(drawn[Item::Stone8] / 199.0, 7, 2);
  EXPECT_NEAR(drawn[Item::RecipeWing] / 199.0, 3, 1);
}

TEST_F(Reward, AClaimDrawsAddsUpAndGrantsAtOnce) {
  // Filled by the callback before Claim returns, as no tick runs in between. The two gem entries
  // become one of 15 in the place of the first, the empty entry disappears, and the seven random
  // stones become at least one further entry.
  Rewards shown;
  EXPECT_TRUE(
      Claim({{Item::Gem, 10}, {Item::Gold, 100}, {Item::Gem, 5}, {Item::none, 0}, {Item::StoneRandom, 7}},
            ConsumeGemPos::DAILY_QUEST_REWARD, {this, [&](const Claimed& came) { shown = came.counted; }}));
  ASSERT_GE(shown.size(), 3u);
  EXPECT_EQ(Rewards(shown.begin(), shown.begin() + 2), (Rewards{{Item::Gem, 15}, {Item::Gold, 100}}));
  EXPECT_EQ(CurrencyDataSystem::Gem(), 15);
  int stones = 0;
  for (const RewardBonus& entry : shown) {
    // Equality also shows that no kind is listed twice, because the balance would then be larger
    // than either entry.
    EXPECT_EQ(CurrencyDataSystem::GetCurrency(entry.rewardItem), entry.amount);
    if (CheckIsStone(entry.rewardItem)) stones += entry.amount;
  }
  EXPECT_EQ(stones, 7);
}

TEST_F(Reward, AKindWithoutARouteIsAnErrorUnlessItIsOnlyShown) {
  const engine::LogCapture log;
  // Neither kind is paid into anything, but both are known as kinds that are only shown, so no
  // error is logged.
  Claim({{Item::Health, 1}, {Item::ChestRandom, 1}}, ConsumeGemPos::NONE);
  EXPECT_EQ(log.Count(engine::LogLevel::Error), 0);
  Claim({{Item::Drone_3, 1}}, ConsumeGemPos::NONE);  // its room is not in this program
  EXPECT_EQ(log.Count(engine::LogLevel::Error), 1);
}

TEST_F(Reward, AGiftKeepsOnlyTheFieldsOfItsKind) {
  const GiftData recipes{
      .materialType = MaterialType::Recipe, .recipeType = EItemType::Shoe, .materialNum = 4};
  GiftData gift = recipes;
  gift.currencyNum = 9, gift.chestRarity = ChestRarity::MythKey, gift.eItemRarity = EItemRarity::Epic;
  // Copied before the reset, so both gifts start with the same stray fields and differ only in
  // giftType.
  GiftData coins = gift;
  // Which fields stay depends on giftType and materialType: a recipe keeps its type and number,
  // while a currency gift below loses even those.
  gift.ResetToDefault();
  EXPECT_EQ(gift, recipes);
  coins.giftType = GiftType::Currency;
  coins.ResetToDefault();
  EXPECT_EQ(coins, (GiftData{.giftType = GiftType::Currency, .currencyNum = 9}));
}

TEST_F(Reward, PastedAmountsFillATableCellByCell) {
  // Comma and tab each end a cell, so "5,\t30" has an empty one in the middle. That cell had no
  // earlier entry and becomes 0, and the old gold entry is replaced by a gem.
  SO_ListReward gems{{"5,\t30", true}, {{Item::Gold, 1}}, Item::Gem, true};
  gems.OnValidate();
  EXPECT_EQ(gems.listReward, (Rewards{{Item::Gem, 5}, {Item::Gem, 0}, {Item::Gem, 30}}));
  // Two spaces also enclose an empty cell, which here keeps the 2 already in its place. The 4
  // goes, as the paste has only three cells.
  SO_ListInt numbers{{"7  9", true}, {1, 2, 3, 4}};
  numbers.OnValidate();
  // The second call must change nothing.
  numbers.OnValidate();
  EXPECT_EQ(numbers.intArray, (std::vector{7, 2, 9}));
}

TEST_F(Reward, EveryKindHasItsLook) {
  for (const Item item : engine::AllValues<Item>()) EXPECT_TRUE(engine::Pictures::Has(IconOf(item).name));
  for (const NewCurrency currency : engine::AllValues<NewCurrency>())
    EXPECT_TRUE(engine::Pictures::Has(IconOf(currency).name));
  for (const EItemRarity rarity : engine::AllValues<EItemRarity>())
    EXPECT_TRUE(engine::Pictures::Has(GetBorderRarity(rarity).name));
  EXPECT_EQ(GetRewardName(Item::Stone7), "Stone 7");
  EXPECT_EQ(GetRewardName(Item::Energy), "");
  // Numbers past the end still get a look: avatar 9 shares that of 5, and ship 8 that of 7.
  EXPECT_EQ(KtRuntimeManager::GetAvatarSprite(9).name, KtRuntimeManager::GetAvatarSprite(5).name);
  EXPECT_EQ(KtRuntimeManager::GetShipData(ShipIndex(8)).name,
            KtRuntimeManager::GetShipData(ShipIndex(7)).name);
}

// The first entry of a kind counts, wings come last, and a broken entry holds up no other.
TEST_F(Reward, TemplatesShowWhatIsListed) {
  const auto picture = [](const char* name) {
    engine::PictureRef ref;
    ref.Set(engine::Name(name));
    return ref;
  };
  const auto nameOf = [](const engine::SceneObject* made) {
    return made ? made->Get<engine::Image>()->picture.name.Text() : "none";
  };
  TextureAddressableAsset& catalog = engine::MakeObject("catalog").Add<TextureAddressableAsset>();
  std::vector<std::string> ahead;
  const auto listAhead = [&](Item, const engine::SceneObject* made) { ahead.push_back(nameOf(made)); };
  // Nothing is loaded yet, so the callback is not called. The same call succeeds after the ticks
  // below.
  catalog.LoadItemUI(listAhead);
  EXPECT_TRUE(ahead.empty());
  for (int i = 0; i < 8; ++i) game.Tick();
  catalog.LoadItemUI(listAhead);
  EXPECT_EQ(ahead, std::vector<std::string>{"rewards/ReviveItemUI"});

  catalog.SetItems({{{Item::WingHeal, picture("rewards/WingHeal")},
                     {Item::Gem, picture("rewards/Gem")},
                     {Item::Power, picture("no/such")},
                     {Item::Gem, picture("rewards/Gold")},
                     {Item::Bomb, picture("rewards/Bomb")}}});
  engine::LogCapture log;
  std::vector<std::string> all;
  catalog.LoadAllTexureAsync([&](Item, const engine::SceneObject* made) { all.push_back(nameOf(made)); });
  EXPECT_EQ(all, (std::vector<std::string>{"rewards/Gem", "rewards/Bomb", "rewards/WingHeal"}));
  // Wings are shown by LoadAllTexureAsync but not handed out here: the answer is null and an error
  // is logged.
  EXPECT_EQ(catalog.GetObjectSync(Item::WingHeal), nullptr);
  // Asking twice gives the same object, not a second copy.
  EXPECT_EQ(catalog.GetObjectSync(Item::Gem), catalog.GetObjectSync(Item::Gem));
  EXPECT_FALSE(catalog.LoadTexureAndResultAsync(Item::Power));
  // The kind decides, not the picture: the gold picture is listed under Gem, so Gold is unknown
  // and throws.
  EXPECT_THROW(catalog.LoadTexureAsync(Item::Gold), std::out_of_range);
  std::string border;
  engine::Config<NewAddressable>().GetBorderRarity(
      EItemRarity::Mythical2, {this, [&](const engine::PictureRef& told) { border = told.name.Text(); }});
  EXPECT_EQ(border, "") << "not within the call";
  game.Tick();
  EXPECT_EQ(border, GetBorder("tap-item-violet 1").name.Text());
  std::vector<std::string> errors;
  for (const auto& line : log.Lines())
    if (line.level == engine::LogLevel::Error) errors.push_back(line.text);
  // The errors stand in the order of the calls: Power while loading all, WingHeal from
  // GetObjectSync, and Power again when asked for alone. The throw for Gold logs nothing.
  EXPECT_EQ(errors, (std::vector<std::string>{"Error when load Power popup!", "Not found asset ref! WingHeal",
                                              "Error when load Power popup!"}));
}

}  // namespace
