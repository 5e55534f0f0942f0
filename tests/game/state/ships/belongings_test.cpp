// Wings, durability and materials.
#include "engine/value/log.h"
#include "game/app/hub.h"
#include "game/data/currency/currency_data.h"
#include "game/data/files/account_file.h"
#include "game/state/ships/durability.h"
#include "game/state/ships/materials.h"
#include "game/state/ships/ship_data_manager.h"
#include "game/state/ships/wings.h"
#include "tests/game/online.h"

namespace game::ships {
namespace {

// Each test starts logged in, and the tests of offline play cut the connection themselves.
struct Belongings : OnlineTest {
  void SetUp() override { ASSERT_TRUE(GoOnline()); }
};

TEST_F(Belongings, WingsAndShipsWonOfflineLastAndReachTheServer) {
  using namespace WingManager;
  using enum WingType;
  GoOffline();
  // WingHeal is won twice but owned once, as the list after the restart shows.
  for (const RewardItem item :
       {RewardItem::WingHeal, RewardItem::WingFreezeEnemy, RewardItem::WingHeal, RewardItem::ship_4})
    CurrencyDataSystem::ChangeCurrency(item, 1);
  EquipWing(WingHeal, ShipIndex(0));
  // Ship 3 wears no wing of its own, so the swap simply moves WingHeal from ship 0 to it.
  SwapWing(ShipIndex(0), ShipIndex(3));
  // The level stops at 4 while the uses go on to 5, which is why the two numbers on the server
  // differ.
  for (int i = 0; i < 5; ++i) IncreaseWingLevel(WingHeal), IncreaseTimeUseWing(WingHeal);
  // Restarting before going online proves that the winnings were kept on the device.
  Restart();
  EXPECT_EQ(GetListWingOwned(), (Wings{WingHeal, WingFreezeEnemy}));
  EXPECT_EQ(GetListWingNotUsing(), Wings{WingFreezeEnemy});
  EXPECT_EQ(GetWingCpByShipIndex(ShipIndex(3)), GetWingSO(WingHeal)->cp[3]);
  // Each place is a ship and -1 means not owned, so ship_4 stands at index 3.
  EXPECT_EQ(ShipDataManager::GetAllShipLv(), (std::vector{1, -1, -1, 1, -1, -1, -1, -1}));

  ASSERT_TRUE(GoOnline() && Settle());
  EXPECT_EQ(server.Number("WL3"), 4);
  EXPECT_EQ(server.Number("WU3"), 5);
  server.AsPlayer([](standin::Context& c) {
    // One number for each of the eight ships: 3 is WingHeal and 0 the base wing.
    EXPECT_EQ(c.account.texts["DWE"], "0 0 0 3 0 0 0 0");
    EXPECT_EQ(c.account.texts["DWO"], "3 1");
  });
}

TEST_F(Belongings, LevelsOfTwoDevicesAddUp) {
  GoOffline();
  WingManager::IncreaseWingLevel(WingType::WingHeal);
  // The account is at level 2 from elsewhere, and the one level gained offline is added to it.
  // Taking the higher of the two would give 2.
  server.AsPlayer([](standin::Context& c) { c.account.numbers["WL3"] = 2; });
  ASSERT_TRUE(GoOnline() && Settle());
  EXPECT_EQ(WingManager::GetWingLevel(WingType::WingHeal), 3);
  EXPECT_EQ(server.Number("WL3"), 3);
}

TEST_F(Belongings, WhatIsNoWingIsDroppedWithOneLine) {
  using namespace WingManager;
  using enum WingType;
  // The first entry is no number, 77 is no wing and five entries are missing. All of these become
  // WingBase, and only the 2 in the second place is kept.
  DataManager::SetData("DWE", "x 2 77");
  // Level 9 is above the highest, so the power is read from the fourth and last entry, cp[3].
  DataManager::SetData("WL2", 9);
  const engine::LogCapture log;
  EXPECT_EQ(GetListWingUsing(),
            (Wings{WingBase, WingBuffShield, WingBase, WingBase, WingBase, WingBase, WingBase, WingBase}));
  EXPECT_EQ(GetWingCpByShipIndex(ShipIndex(1)), GetWingSO(WingBuffShield)->cp[3]);
  EXPECT_EQ(log.Count(engine::LogLevel::Warning), 1);
  // At level 2 the first two of the four values are green and the others grey.
  EXPECT_EQ(GetWingSO(WingFreezeEnemy)->GetDescriptionString(2),
            "Stops regular enemies for (<color=green>2</color>/<color=green>3</color>/"
            "<color=grey>4</color>/<color=grey>5</color>)\u00a0s when super mode ends");
}

TEST_F(Belongings, RepairCountsEverySecondOnce) {
  using namespace ShipDamageManager;
  const ShipIndex ship(2);
  SetShipDamaged(ship, 10);
  SetLastStartDamagedDateTime(ship, true);
  PassTime(engine::TimeSpan::Seconds(940));
  Restart();  // a minute
  // Init takes the time that passed while the game was closed into account. Listen follows at once
  // and must not count it again, so the damage stays at 5.
  Clone(*engine::TemplateRef("app/features/ships")).GetBelow<AccountFeature>()->Init();
  EXPECT_EQ(GetShipDamaged(ship), 5);
  Listen();
  EXPECT_EQ(GetShipDamaged(ship), 5);

  // The time scale is 0 from here on, and the repair must go on regardless.
  const engine::Token paused = engine::Time().scale.Ask(0);
  // A point takes 180 seconds, so 5 points need 900. After 179 seconds 721 are left and no point
  // is gained; two seconds later the damage falls to 4.
  game->Run(179 * 60);
  EXPECT_EQ(GetShipDamaged(ship), 5);
  EXPECT_NEAR(GetCdSave(ship), 721, 1);
  game->Run(2 * 60);
  EXPECT_EQ(GetShipDamaged(ship), 4);
  EXPECT_EQ(GetShipDamaged(ShipIndex(1)), 0);

  PassTime(-engine::TimeSpan::Hours(1));
  Listen();
  EXPECT_EQ(GetShipDurability(ship), 100) << "the clock was turned back";
  // SetShipDamaged goes no further than 80, so 95 leaves a durability of 20 and not 5.
  // ChangeShipDamaged has no such stop and reaches 0.
  SetShipDamaged(ship, 95);
  EXPECT_EQ(GetShipDurability(ship), 20);
  ChangeShipDamaged(ship, 500);
  EXPECT_EQ(GetShipDurability(ship), 0);
}

TEST_F(Belongings, AWornShipIsWeakerAndSaysHowWornItIs) {
  using namespace ShipDamageManager;
  using enum ShipDamagedEnum;
  // The cases lie on both sides of the borders, and a border value belongs to the better step for
  // the factor. State and text have separate borders: at 79 the text already says "Medium", while
  // the state stays Healthy down to 60.
  const struct {
    int durability;
    float factor;
    ShipDamagedEnum state;
    const char* text;
  } cases[] = {{81, 1, Healthy, "Healthy"},
               {80, 0.9f, Healthy, "Healthy"},
               {79, 0.9f, Healthy, "Medium"},
               {60, 0.9f, Healthy, "Medium"},
               {59, 0.75f, Medium, "Warning"},
               {40, 0.75f, Medium, "Warning"},
               {21, 0.6f, Warning, "Critically damaged"},
               {20, 0.6f, Warning, "Critically damaged"},
               {19, 0, Critical, "Needs repair"}};
  const ShipIndex ship(0);
  for (const auto& c : cases) {
    SCOPED_TRACE(c.durability);
    // Adds just the damage missing to the wanted durability: from 100 to 81 it is 19.
    ChangeShipDamaged(ship, GetShipDurability(ship) - c.durability);
    EXPECT_EQ(GetShipMaxHpPercentage(ship), c.factor);
    EXPECT_EQ(GetShipDamagedState(ship), c.state);
    EXPECT_EQ(GetShipDurabilityDescription(ship), c.text);
    // At 20 the ship keeps its factor of 0.6 but can no longer be chosen.
    EXPECT_EQ(CanSelectShip(ship), c.durability > 20);
  }
}

TEST_F(Belongings, ReviveItemsOutlastARestart) {
  using namespace BrinMaterialData;
  constexpr OtherMaterial kRevive = OtherMaterial::ReviveItem;
  // Taking from an empty stock leaves 0 and no debt, or the 2 and 1 added below would not make 3.
  // An amount of 0 does not count as enough either.
  ChangeMaterial(kRevive, -1);
  EXPECT_FALSE(CheckEnoughMaterial(kRevive, 0));
  rewards::GiftRoute::Of(rewards::MaterialType::Other)
      ->grant({.materialType = rewards::MaterialType::Other, .materialNum = 2});
  Restart();
  ChangeMaterial(kRevive, 1);
  EXPECT_EQ(BrinJsonUtil::ReadFile("BrinMaterialData"), R"({"ReviveItem":3})");
  // The items are kept as material only, and the currency of the same name stays untouched.
  EXPECT_EQ(CurrencyDataSystem::GetCurrency(RewardItem::ReviveItem), 0);
  ChangeMaterial(kRevive, -5);
  EXPECT_EQ(GetMaterial(kRevive), 0);
  // Pending file work is finished first, so that it cannot overwrite the broken file written next.
  game->files.Finish();

  // The text breaks off in the middle of a name. Counting starts again from 0, and the old content
  // is kept under another name.
  BrinJsonUtil::CreateFile("BrinMaterialData", R"({"Rev)");
  Restart();
  ChangeMaterial(kRevive, 1);
  EXPECT_EQ(GetMaterial(kRevive), 1);
  EXPECT_EQ(BrinJsonUtil::ReadFile("BrinMaterialData.unreadable"), R"({"Rev)");

  BrinJsonUtil::CreateFile("BrinMaterialData", R"({"ReviveItem":7})");
  // Reads the file again, so 7 replaces the 1 held in memory.
  GetData();
  EXPECT_EQ(GetMaterial(kRevive), 7);
}

TEST_F(Belongings, EveryChapterGiftHasItsLook) {
  using namespace rewards;
  for (const CurrencyType currency : engine::AllValues<CurrencyType>())
    EXPECT_EQ(
        BrinCAMManager::GetItemInfo({.giftType = GiftType::Currency, .currencyType = currency})->icon.name,
        IconOf(currency).name);
  for (const EItemType type : engine::AllValues<EItemType>())
    EXPECT_EQ(
        BrinCAMManager::GetItemInfo({.materialType = MaterialType::Recipe, .recipeType = type})->icon.name,
        "gear_recipes/" + engine::NameOf(type));
  // Only the chest rarity is given, so the default gift and material types lead to the key.
  EXPECT_EQ(BrinCAMManager::GetItemInfo({.chestRarity = ChestRarity::MythKey})->icon.name, "rewards/KeyMyth");
  EXPECT_FALSE(BrinCAMManager::GetItemInfo({.giftType = GiftType::Equipment}));
}

}  // namespace
}  // namespace game::ships
