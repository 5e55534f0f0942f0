// Items, their tables and the loadouts, without a server.
#include <gtest/gtest.h>

#include <set>

#include "engine/object/game.h"
#include "engine/value/log.h"
#include "game/state/ships/equipment/catalog.h"
#include "game/state/ships/equipment/inventory.h"
#include "game/state/ships/equipment/loadout.h"
#include "game/state/ships/kt_formulas.h"

namespace game::ships {
namespace {

using namespace EquipmentDataSOProvider;
using namespace InventoryRuntimeManager;
using namespace ItemEquippedDataManager;

// The game object is all these tests need: it holds the inventory and the tables and starts afresh
// for each test.
struct ItemRules : testing::Test {
  // The id is the item's name, so a second item of the same name has the same id. That lets
  // ReplaceItem find the one to replace and GetItemByID take a name.
  static ItemData Worn(ItemName name, int level = 1, std::vector<ModRawData> modifiers = {}) {
    return {engine::NameOf(name),
            name,
            GetItemSOByName(name)->itemType,
            ItemRarity::Immortal,
            ItemTier::TierA,
            level,
            ShipNumber(1),
            std::move(modifiers)};
  }
  engine::Game game;
};

TEST_F(ItemRules, NamesFollowSubTypeRarityAndType) {
  using enum ItemName;
  // A weapon's kind comes from its sub type, and sub type 50 is the set. An unknown type or sub
  // type gives Null, while a rarity of 7 still gets a name here; ConvertItemData is what turns
  // such a record away.
  const struct {
    int sT, r, t;
    ItemName name;
  } cases[] = {{0, 6, 0, ChampionCannon},
               {2, 3, 3, PowerChip},
               {1, 4, 0, FrozenRocket},
               {3, 2, 0, BlastBomb},
               {3, 6, 2, ChallengeArmor},
               {3, 5, 3, SolarChip},
               {50, 0, 3, WinterWyvernChip},
               {0, 7, 1, BlueEnergy},
               {50, 0, 4, Null},
               {4, 0, 0, Null},
               {-1, 0, 1, Null}};
  for (const auto& [sT, r, t, name] : cases)
    EXPECT_EQ(ConvertToItemName(sT, r, t), name) << sT << " " << r << " " << t;
  EXPECT_EQ(GetWeaponType(ReaperRocket), EquipmentWeaponType::Rocket);
  EXPECT_EQ(GetWeaponType(ChampionGun), EquipmentWeaponType::Gun);
  EXPECT_EQ(GetWeaponType(BlastBomb), EquipmentWeaponType::Bomb);
  // Armor is no weapon, and Cannon is what such names fall back to.
  EXPECT_EQ(GetWeaponType(WinterWyvernArmor), EquipmentWeaponType::Cannon);
}

TEST_F(ItemRules, EveryItemThatTheServerCanMakeIsDefinedAndGainsByFusion) {
  std::set<std::string> icons;
  for (int t = 0; t < 4; ++t) {
    for (const int sT : {0, 1, 2, 3, 50}) {
      // Points are compared only within one type and sub type, so the count starts again for each
      // row of rarities.
      int points = 0;
      for (int r = 0; r < 7; ++r) {
        const Item item(*Convert({.sT = sT, .r = r, .t = t, .lv = 10, .id = "x"}));
        ASSERT_TRUE(item.so);
        EXPECT_EQ(item.so->itemType, item.data.type);
        // The exchange hands back the points of the rarity below and stores the new ones for the
        // next step, so each rarity has to be worth more than the last at the same level.
        EXPECT_GT(GetTotalCPItem(item), std::exchange(points, GetTotalCPItem(item))) << item.so->itemNameStr;
        icons.insert(item.so->icon.name.Text());
      }
    }
  }
  // The loops make 4 x 5 x 7 = 140 items, which share 68 icons, so a wrong or missing icon name
  // changes the count.
  EXPECT_EQ(icons.size(), 68u);
}

TEST_F(ItemRules, EveryModifierCanBeFoundShownAndGraded) {
  using enum ItemSkill;
  const std::set idle{Null,
                      IncreaseEvesionRate,
                      IncreaseGoldDrop,
                      IncreaseArmorWhenHPLow,
                      IncreaseMaxHPWhenRevive,
                      KillSpecialRestoreHP,
                      KillBossRestoreHP,
                      KillEnemySpawnAOE,
                      FreezeEnemy,
                      LightingStrike,
                      HeadshotEnemy,
                      DecreaseActiveSkillCooldown};
  EXPECT_EQ(AllModifiers().size(), 62u);
  for (const ModifierSkillDetailSO& modifier : AllModifiers()) {
    SCOPED_TRACE(modifier.modifierID);
    EXPECT_FALSE(idle.contains(modifier.itemSkillType)) << "nothing in a battle carries this skill out";
    EXPECT_EQ(modifier.skillType, GetSkillTypeBySkillName(modifier.itemSkillType));
    EXPECT_EQ(modifier.itemModifierType, GetTypeByModifierID(modifier.modifierID));
    EXPECT_NE(GetRarityByModifierID(modifier.modifierID), ItemRarity::Common);
    for (const ItemTier tier : engine::AllValues<ItemTier>()) {
      // The upper ends of all ranges together must be graded Max. The same values then fill the
      // description, which fails if its text asks for arguments that the ranges do not provide.
      std::vector<float> best;
      for (const auto& range : modifier.GetInfoByTier(tier)) best.push_back(range[1]);
      EXPECT_EQ(modifier.GetModifierValueType(best, tier), ModifierSkillDetailSO::ModifierValueType::Max);
      EXPECT_TRUE(engine::TryFormat(modifier.decs.Now(),
                                    std::span<const engine::FormatArgument>(
                                        std::vector<engine::FormatArgument>(best.begin(), best.end()))));
    }
  }
  // The two functions have similar names but different answers: 305 is Rare for one and Epic for
  // the other, so they cannot stand in for each other.
  EXPECT_EQ(GetRarityByModifierID(305), ItemRarity::Rare);
  EXPECT_EQ(GetRarityModifierByID(305), ItemRarity::Epic);
  EXPECT_EQ(GetRarityModifierByID(317), ItemRarity::Common);
}

TEST_F(ItemRules, ALayerThatIsListedButMissingIsNoLayerThatIsNotListed) {
  // Works on a copy, as entries are changed below.
  MainItemAddressableAsset layers = engine::Config<MainItemAddressableAsset>();
  EXPECT_EQ(layers.GetTextureAsync(ItemRarity::Epic).name, GetRaritySprite(ItemRarity::Epic).name);
  EXPECT_TRUE(layers.LoadMainItemGob()->Find("Background"));
  // The Epic layer was already loaded above, so pointing its entry at the Rare one has no effect
  // on what is returned.
  layers.bgItemAssets[ItemRarity::Epic] = layers.bgItemAssets[ItemRarity::Rare];
  EXPECT_EQ(layers.GetTextureAsync(ItemRarity::Epic).name, GetRaritySprite(ItemRarity::Epic).name) << "kept";
  EXPECT_TRUE(layers.GetTextureAsync(ItemTier::TierSS, false));
  layers.frameItemAssets[ItemTier::TierSS].Set(engine::Name("no/such"));
  const engine::LogCapture log;
  // A listed layer that cannot be loaded gives an empty result and log lines, while a value
  // without an entry, as in the None case below, throws.
  EXPECT_FALSE(layers.GetTextureAsync(ItemTier::TierSS));
  EXPECT_TRUE(log.Has("Error when load TierSS popup!") && log.Has("Error when load texture"));
  EXPECT_THROW(layers.GetTextureAsync(ItemType::None), std::out_of_range);
  EXPECT_EQ(log.Count(engine::LogLevel::Error), 3);
}

TEST_F(ItemRules, StatsGradesAndRecycling) {
  EXPECT_EQ(ItemSO::GetBaseValueByData({BaseValueItem::HP, 100, 10}, 5, ItemTier::TierSS).value, 248);
  EXPECT_EQ(ItemSO::GetBaseValueByData({BaseValueItem::HP, 11, 10}, 1, ItemTier::TierS).value, 16);

  using enum ModifierSkillDetailSO::ModifierValueType;
  // The grade depends on where the values lie in their ranges: 1.02 and 2 are at the bottom, 2.5
  // and 3 at 75 and 50 percent, 2.9 and 3.9 both at 95 percent.
  const ModifierSkillDetailSO modifier{.infoTierA = {{1, 3}, {2, 4}}};
  EXPECT_EQ(modifier.GetModifierValueType({1.02f, 2}, ItemTier::TierA), Low);
  EXPECT_EQ(modifier.GetModifierValueType({2.5f, 3}, ItemTier::TierA), Medium);
  EXPECT_EQ(modifier.GetModifierValueType({2.9f, 3.9f}, ItemTier::TierA), High);

  EXPECT_EQ(GetRecycleReward({.rarity = ItemRarity::Epic, .tier = ItemTier::TierS}),
            (RecycleReward{22, 4, 0}));
  EXPECT_EQ(GetRecycleReward({.rarity = ItemRarity::Common, .tier = ItemTier::TierS}),
            (RecycleReward{5, 1, 0}));
  EXPECT_EQ(GetRecycleReward({.rarity = ItemRarity::Immortal, .tier = ItemTier::TierSSS}),
            (RecycleReward{84, 89, 0}));
  EXPECT_GT(GetUpgradeItemCostByLevel(79).gold, GetUpgradeItemCostByLevel(78).gold);
  // Level 80 is the last, so there is no further step to pay for and the price of level 79 is
  // repeated.
  EXPECT_EQ(GetUpgradeItemCostByLevel(80).gold, GetUpgradeItemCostByLevel(79).gold);
}

TEST_F(ItemRules, SortingIsByEachKeyInTurnAndKeepsEqualItemsInPlace) {
  using enum ItemRarity;
  using enum ItemTier;
  AddItemsToInventory({{"a", ItemName::LifeChip, ItemType::Chip, Epic, TierA, 3},
                       {"b", ItemName::LaserGun, ItemType::Weapon, Epic, TierA, 3},
                       {"c", ItemName::LaserGun, ItemType::Weapon, Rare, TierS, 1},
                       {"d", ItemName::LaserGun, ItemType::Weapon, Epic, TierA, 9}});
  // By rarity the chip a comes before d in spite of its lower level, so level is not the next key
  // there. By tier c leads, then level puts d first, and a and b, both at 3, stay as they were
  // added.
  const std::pair<SortBy, std::string> cases[] = {
      {SortBy::Rarity, "adbc"}, {SortBy::Type, "dbca"}, {SortBy::Tier, "cdab"}, {SortBy::Level, "dabc"}};
  for (const auto& [by, order] : cases) {
    std::string ids;
    for (const Item* item : GetItemListSortedInInventory(by)) ids += item->data.id;
    EXPECT_EQ(ids, order);
  }
  EXPECT_FALSE(CanCraft()) << "one of the three guns is of another rarity";
  for (const char* id : {"f", "g", "h"})
    AddItemToInventory({id, ItemName::LaserGun, ItemType::Weapon, Immortal, TierA});
  EXPECT_FALSE(CanCraft()) << "nothing is above Immortal";
  // With b and d this makes three Epic guns of one name. Their tiers differ, which does not matter
  // for crafting.
  AddItemToInventory({"e", ItemName::LaserGun, ItemType::Weapon, Epic, TierSS});
  EXPECT_TRUE(CanCraft());
}

TEST_F(ItemRules, ModifiersWakeEveryTenLevelsAndPassiveOnesAddUp) {
  // The first modifier works from the start and each further one needs ten more levels: one at
  // level 9, two at 19, all four at 30. The first two share a skill, so their values add up to 5 +
  // 3 = 8.
  const std::vector<ModRawData> modifiers{{2, 0, {5}}, {9, 0, {3}}, {10, 0, {4}}, {12, 0, {11}}};
  AddItemToInventory(Worn(ItemName::ChampionGun, 9, modifiers));
  EXPECT_EQ(GetSkillValue(ItemSkill::IncreaseCritDmg), 5);
  ReplaceItem(Worn(ItemName::ChampionGun, 19, modifiers));
  EXPECT_EQ(GetSkillValue(ItemSkill::IncreaseCritDmg), 8);
  EXPECT_FALSE(HaveSkill(ItemSkill::IncreaseDmgWhenKillEnemy));
  ReplaceItem(Worn(ItemName::ChampionGun, 30, modifiers));
  EXPECT_EQ(GetSkillValue(ItemSkill::IncreaseCritDmg), 8);
  EXPECT_EQ(GetSkillValue(ItemSkill::IncreaseDmgWhenKillEnemy), 4);
  EXPECT_EQ(GetSkillValue(ItemSkill::SpawnRocket), 11);
  // A modifier with one value gives 0 for the second, and so does a ship that wears nothing.
  EXPECT_EQ(GetSkillValue(ItemSkill::SpawnRocket, 1), 0);
  EXPECT_EQ(GetSkillValue(ItemSkill::IncreaseCritDmg, 0, ShipNumber(2)), 0);

  std::vector<ItemSkill> raised;
  OnSkillRaised().Add(&game, [&](const SkillDataRuntimeCommon& skill) { raised.push_back(skill.itemSkill); });
  // Every skill is raised, but only the worn one that answers to an event is announced. The
  // passive ones and SpawnRocket stay silent although they have values.
  for (const ItemSkill skill : engine::AllValues<ItemSkill>()) RaiseSkill(skill);
  EXPECT_EQ(raised, std::vector{ItemSkill::IncreaseDmgWhenKillEnemy});
}

TEST_F(ItemRules, TheSetGivesItsSkillsAtTwoAndFourItems) {
  using enum ItemName;
  int worn = 0;
  for (const ItemName name :
       {WinterWyvernRocket, WinterWyvernCoreEnergy, WinterWyvernArmor, WinterWyvernChip}) {
    AddItemToInventory(Worn(name));
    // The count goes up inside this check, and the two checks below rely on the new value.
    EXPECT_EQ(EquipmentSetNumber(EquipmentSetName::WinterWyvern), ++worn);
    EXPECT_EQ(HaveSkillBySet(SkillSetEquipmentName::WinterWyvernSkill1), worn >= 2);
    EXPECT_EQ(KtFormulas::GetStartPower(ShipNumber(1)), worn == 4 ? 2 : 0);
  }
  // The new energy takes the slot of the set's own, so the set falls to three items and loses its
  // start power of 2. The modifier's 1.9 is cut to a whole 1.
  AddItemToInventory(Worn(ChaosEnergy, 1, {{114, 0, {1.9f}}}));
  EXPECT_EQ(GetItemByID("WinterWyvernCoreEnergy")->data.shipEquipt, kNoShip) << "its slot was taken";
  EXPECT_EQ(KtFormulas::GetStartPower(ShipNumber(1)), 1);
}

TEST_F(ItemRules, ABadRecordCostsOneLineAndNoOtherItem) {
  const ItemRawData good{.lv = 1, .id = "good"};
  std::vector<ItemRawData> records(9, good);
  // Each of the first eight records breaks a single field, for instance a rarity of 7 where 6 is
  // the highest. A bad modifier costs the whole item, just like a bad field of its own. Only the
  // ninth record is left.
  records[0].r = 7, records[1].r = -1, records[2].tr = 4, records[3].eS = 9, records[4].lv = 0;
  records[5].sT = 4, records[6].t = 4, records[7].m = {{1, 9, {1}}};
  const engine::LogCapture log;
  EXPECT_EQ(ConvertItemData(records).size(), 1u);
  EXPECT_EQ(log.Lines().size(), 8u);
}

}  // namespace
}  // namespace game::ships
