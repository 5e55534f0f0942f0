// Equipment with its server.
#include "standin/server/messages/equipment.h"

#include "engine/value/log.h"
#include "game/app/game_manager.h"
#include "game/data/currency/currency_data.h"
#include "game/data/deeds.h"
#include "game/state/drones/player_drone_data_manager.h"
#include "game/state/rewards/claim.h"
#include "game/state/ships/chests/chest_manager.h"
#include "game/state/ships/equipment/catalog.h"
#include "game/state/ships/equipment/equipment_events.h"
#include "game/state/ships/equipment/equipment_requests.h"
#include "game/state/ships/equipment/inventory.h"
#include "game/state/ships/equipment/loadout.h"
#include "game/state/ships/equipment/recycling.h"
#include "game/state/ships/kt_formulas.h"
#include "game/state/ships/ship_data_manager.h"
#include "game/state/ships/ship_upgrade.h"
#include "standin/server/messages/players.h"
#include "tests/game/online.h"

namespace game::ships {
namespace {

using namespace EquipmentWSExtension;
using namespace InventoryRuntimeManager;
using namespace ItemEquippedDataManager;

constexpr ShipNumber kFirstShip(1), kThirdShip(3);

// A failed login in SetUp is fatal, so no test body runs without its server. ShipLevels has no
// such step, and its tests go online themselves.
struct Equipment : OnlineTest {
  void SetUp() override { ASSERT_TRUE(GoOnline()); }

  // Waits for the server to grant the item, then looks it up in the inventory by the id in the
  // answer. The reference is good only while the item stays there; tests that use items up hold an
  // engine::Ref, which turns empty, or just the id.
  static Item& Gain(ItemType type, ItemRarity rarity = ItemRarity::Common, int subType = 0,
                    ItemTier tier = ItemTier::TierA) {
    return *GetItemByID(Await(ClaimItemByCustomData({type, rarity, tier, subType}))->id);
  }
  // ShipIndex counts from 0 and ShipNumber from 1, so this is the damage of kFirstShip.
  static float Damage() { return KtFormulas::GetDamageShipByLevelPower(ShipIndex(0), 0, 0); }
  static std::string Written(const std::vector<ItemData>& items) { return engine::ToJson(items).Write(); }
  // Keeps the inventory's order, so two equal texts mean the same items with the same data in the
  // same places.
  static std::string Here() {
    std::vector<ItemData> items;
    for (const Item* item : GetAllItems()) items.push_back(item->data);
    return Written(items);
  }
  // Settles first, so that messages still under way are counted. The server's raw records then go
  // through the client's own conversion, which makes the text comparable with Here().
  std::string OnServer() {
    return Settle(), Written(ConvertItemData(server.Kept<standin::Inventory>().items));
  }
};

using ShipLevels = OnlineTest;

TEST_F(ShipLevels, ThePriceIsOnHoldUntilTheServerHasConfirmed) {
  // In the first round the server ignores the order and the game restarts, so the order has to
  // outlive the restart. In the second the order gets through, but the player tries to spend the
  // held gold before the answer.
  for (const bool restarts : {true, false}) {
    SCOPED_TRACE(restarts);
    ASSERT_TRUE(GoOnline() && Settle());
    // A ship without a stored level counts as level 1, so its first upgrade has to leave 2 on the
    // server.
    const int level = std::max(1, ShipDataManager::GetShipLv({}));
    // The last of the needed resources is taken as the gold price.
    const int price = ShipUpgrades::GetNeededUpgradeResource({}).back().amount;
    // Give sets the balance and does not add to it, so the 100 left over from the first round do
    // no harm in the second.
    server.Give("gold", price + 100);
    server.Ignore("u", restarts);
    ShipUpgrades::Upgrade({});
    if (restarts) {
      // One tick lets the game handle the new order before it is torn down.
      game->Tick();
      Restart();
      server.Ignore("u", false);
    } else {
      CurrencyDataSystem::ChangeGold(-300);  // there are only 100 left
    }
    ASSERT_TRUE(GoOnline() && Settle());
    // A second login after the confirmation must not send the order again: that would raise the
    // level twice or take the price twice.
    Restart();
    ASSERT_TRUE(GoOnline() && Settle());
    EXPECT_EQ(server.Number("SL0"), level + 1);
    EXPECT_EQ(server.Number("gold"), 100);
  }
}

// The line breaks under the upgrade, and the player goes on with another device before this one returns.
TEST_F(ShipLevels, AnUpgradeThatIsStillOpenComesOnTopOfWhatWasReachedElsewhere) {
  // The rounds share one account, so their order matters. The first adds one to the 20 reached
  // elsewhere. The second starts from that 21 and gives 22. In the third the server has already
  // made it 23, and the repeated order must not make it 24.
  const struct {
    bool isDone;  // the server has heard of it, and only its answer was lost
    // An elsewhere of 0 means that no other device has played.
    int elsewhere, level;
  } cases[] = {{false, 20, 21}, {false, 0, 22}, {true, 0, 23}};
  for (const auto& c : cases) {
    SCOPED_TRACE(c.level);
    ASSERT_TRUE(GoOnline() && Settle());
    // Pays in exactly what the next level needs, whatever currencies that takes.
    for (const auto& [item, amount] : ShipUpgrades::GetNeededUpgradeResource({}))
      CurrencyDataSystem::ChangeCurrency(item, amount);
    ASSERT_TRUE(Settle());
    // Only the upgrade is disturbed: it reaches the server just when isDone is set, and its answer
    // is lost in every case. Other messages pass, so the login still works.
    server.Guide([&](const std::string& code) {
      return standin::Passage{.arrives = code != "u" || c.isDone, .isAnswered = code != "u"};
    });
    ShipUpgrades::Upgrade({});
    const std::vector<Order>& orders = AccountData::Now().changes.orders;
    // The restart has to hit an order that was already sent, not one still waiting in the account.
    ASSERT_TRUE(TickUntil([&] { return orders.front().isSent; }));
    // Without this wait the restart could come before the server has applied the order, and the
    // case would be the same as the one before.
    if (c.isDone) ASSERT_TRUE(TickUntil([&] { return server.Number("SL0") == c.level; }));
    Restart();
    server.Guide({});
    // Writes the level straight into the server's account, past the game, which learns of it at
    // the next login.
    if (c.elsewhere) server.AsPlayer([&](standin::Context& x) { x.account.numbers["SL0"] = c.elsewhere; });
    ASSERT_TRUE(GoOnline() && Settle());
    EXPECT_EQ(server.Number("SL0"), c.level);
    EXPECT_EQ(ShipDataManager::GetShipLv({}), c.level);
  }
}

TEST_F(Equipment, GainedUpgradedWornFusedAndRecycledItemsChangeTheShip) {
  server.Give("gold", 1000);
  server.Give("recipeW", 3);
  const float bareDamage = Damage(), bareHp = KtFormulas::GetShipHPMax(kFirstShip);
  // The gun survives the fusion below while the spare is used up; the Ref shows this by turning
  // empty. Of the third weapon only the id is needed.
  const engine::Ref<Item> gun = &Gain(ItemType::Weapon), spare = &Gain(ItemType::Weapon),
                          armor = &Gain(ItemType::Armor);
  const std::string third = Gain(ItemType::Weapon).data.id;
  // Owning items changes nothing until a ship wears them.
  EXPECT_EQ(Damage(), bareDamage);

  ASSERT_TRUE(EquipItem(*gun, kFirstShip) && EquipItem(*armor, kFirstShip) && EquipItem(*spare, kThirdShip));
  const ItemSO::Info cannon = gun->so->GetInfoByRarity(ItemRarity::Common)[0];
  // This formula counts a tenth of the weapon's base value, while GetFinalShipDmg below adds it
  // whole. The spare on the third ship does not count for the first.
  EXPECT_FLOAT_EQ(Damage(), bareDamage + cannon.base / 10.f);
  EXPECT_EQ(KtFormulas::GetShipHPMax(kFirstShip),
            bareHp + armor->so->GetInfoByRarity(ItemRarity::Common)[0].base);
  EXPECT_EQ(ShipDataManager::GetFinalShipDmg(ShipIndex(0)),
            ShipDataManager::GetShipDmg(ShipIndex(0)) + cannon.base);

  // The price is read before the upgrade, as it belongs to the level being left. It is needed
  // again below, where recycling pays it back.
  const UpgradeItemCost cost = EquipmentDataSOProvider::GetUpgradeItemCostByLevel(1);
  ASSERT_TRUE(Await(*UpgradeItem(gun->data).request));
  // Level 1 has the bare base value, and level 2 has one add on top of it.
  EXPECT_FLOAT_EQ(Damage(), bareDamage + (cannon.base + cannon.add) / 10.f);
  EXPECT_EQ(CurrencyDataSystem::Gold(), 1000 - cost.gold);
  EXPECT_EQ(CurrencyDataSystem::GetRecipe(ItemType::Weapon), 3 - cost.recipe);

  const float unfused = Damage();
  // The first id names the item that is kept and raised by one rarity; the other two are consumed.
  // The spare was worn, so its slot on the third ship has to become empty as well.
  ASSERT_TRUE(Await(FusionItemReq(gun->data.id, spare->data.id, third)));
  EXPECT_FALSE(spare);
  EXPECT_FALSE(GetItemEquippedDataByShip(kThirdShip).Worn(ItemType::Weapon));
  EXPECT_EQ(gun->data.rarity, ItemRarity::Rare);
  EXPECT_EQ(gun->data.level, 2);
  EXPECT_EQ(gun->data.modifiers.size(), 1u);
  EXPECT_GT(Damage(), unfused);
  EXPECT_EQ(Here(), OnServer());

  // The yield is worked out before the burn, while both items still exist. What the gun's upgrade
  // cost comes back in full on top of the fixed yield.
  EXPECT_EQ(RecycleYield({gun->data.id, armor->data.id}),
            (rewards::Rewards{{RewardItem::ChaosCore, 15},
                              {RewardItem::RecipeWeapon, 2 + cost.recipe},
                              {RewardItem::RecipeArmor, 1},
                              {RewardItem::Gold, cost.gold}}));
  ASSERT_TRUE(Await(BurnItemReq({gun->data.id, armor->data.id})));
  EXPECT_EQ(Damage(), bareDamage);
  EXPECT_EQ(KtFormulas::GetShipHPMax(kFirstShip), bareHp);
  EXPECT_EQ(OnServer(), "[]");
  EXPECT_EQ(CurrencyDataSystem::ChaosCore(), 15);
  // The upgrade's gold went out and came back, so the 1000 are whole again. The recipes end at 3 -
  // cost + 2 + cost = 5.
  EXPECT_EQ(server.Number("gold"), 1000);
  EXPECT_EQ(server.Number("recipeW"), 5);

  // A drone leaves the ship's own numbers alone.
  const auto hangar = drones::PlayerDroneDataManager::Instance();
  // One gear more than the price shows that exactly the price is taken.
  server.Give("DGEAR", hangar->GetCurrencyToUnlockDrone(1).GetAmountInPack(RewardItem::D_Gear) + 1);
  hangar->CollectAllDroneParts(1);
  hangar->CraftDrone(1);
  // Crafting is answered later, so the level is awaited before the server's balance is read.
  ASSERT_TRUE(TickUntil([&] { return hangar->GetDroneLv(1) == 1; }) && Settle());
  EXPECT_EQ(server.Number("DGEAR"), 1);
  EXPECT_EQ(Damage(), bareDamage);
}

// Equipping takes effect in the game at once and is only reported to the server. If the reports
// are lost, the game's own state has to win at the next login, both after a broken line and after
// a restart.
TEST_F(Equipment, WhatIsWornStaysWornThoughItsReportIsLost) {
  const std::string gun = Gain(ItemType::Weapon).data.id, chip = Gain(ItemType::Chip).data.id;
  ASSERT_TRUE(EquipItem(*GetItemByID(chip), kFirstShip) && Settle());
  for (const bool restarts : {false, true}) {
    for (const char* code : {protocol::EquipItem::kCode, protocol::SwapItems::kCode}) server.Ignore(code);
    // The first round ends with the gun on the first ship and the chip on the third. The second
    // moves the gun to the third and swaps, so both end on the first. As the outcomes differ, a
    // leftover from the first round cannot pass for the second.
    ASSERT_TRUE(EquipItem(*GetItemByID(gun), kThirdShip) && SwapEquipment(kFirstShip, kThirdShip) &&
                Settle());
    const std::string chosen = Here();
    restarts ? Restart() : GoOffline();
    // The reports have to get through again before the login, as that is when the game repeats
    // them.
    for (const char* code : {protocol::EquipItem::kCode, protocol::SwapItems::kCode})
      server.Ignore(code, false);
    ASSERT_TRUE(GoOnline() && Settle());
    EXPECT_EQ(Here(), chosen);
    EXPECT_EQ(OnServer(), chosen);
  }
}

TEST_F(Equipment, AnItemThatIsBeingRecycledCanBeUsedForNothingElse) {
  // Enough gold and recipes rule out a refusal for lack of means, which would hide the one under
  // test.
  server.Give("gold", 1000), server.Give("recipeC", 9);
  const engine::Ref<Item> chip = &Gain(ItemType::Chip);
  const std::string others[] = {Gain(ItemType::Chip).data.id, Gain(ItemType::Chip).data.id};
  // The burn stays unanswered, which keeps the chip locked for the checks that follow.
  server.Ignore(protocol::BurnItems::kCode);
  const auto burned = BurnItemReq({chip->data.id});
  EXPECT_FALSE(EquipItem(*chip, kFirstShip));
  // Upgrade, fusion and a second burn hand back requests that have already ended, so a caller may
  // wait on them without special care.
  EXPECT_TRUE(UpgradeItem(chip->data).request->Ended());
  EXPECT_TRUE(FusionItemReq(others[0], others[1], chip->data.id).Ended());
  // One locked item turns down the whole batch, and others[0] stays as it was.
  EXPECT_TRUE(BurnItemReq({others[0], chip->data.id}).Ended());
  // The line is cut only after the server has received the burn, so this is a lost answer and not
  // an unsent order.
  ASSERT_TRUE(TickUntil([&] { return !server.Heard(protocol::BurnItems::kCode).empty(); }));
  GoOffline();
  server.Ignore(protocol::BurnItems::kCode, false);
  ASSERT_TRUE(GoOnline() && Settle());
  EXPECT_TRUE(EquipItem(*chip, kFirstShip)) << "the order was given up";
  EXPECT_EQ(Here(), OnServer());
}

TEST_F(Equipment, AMadeUpPlayerWearsNothing) {
  std::string id;
  server.AsPlayer([&](standin::Context& c) { id = standin::MadeUpPlayers(c).front().id; });
  // Wearing nothing is a valid answer: the request succeeds and does not end as a failure.
  EXPECT_TRUE(Await(CreateFetchItemEquipReq(id)));
}

TEST_F(Equipment, EachShipWearsItsOwnAndKeepsItOffline) {
  Item &first = Gain(ItemType::Weapon), &second = Gain(ItemType::Weapon, ItemRarity::Epic),
       &chip = Gain(ItemType::Chip);
  const std::string id = second.data.id;
  const float bare = Damage();
  // The second weapon pushes the first out of the same slot, and the chip leaves the first ship
  // when the third puts it on.
  EquipItem(first, kFirstShip), EquipItem(second, kFirstShip), EquipItem(chip, kFirstShip),
      EquipItem(chip, kThirdShip);
  EXPECT_EQ(first.data.shipEquipt, kNoShip);
  EXPECT_FALSE(GetItemEquippedDataByShip(kFirstShip).Worn(ItemType::Chip));
  // The swap exchanges whole loadouts: the Epic weapon goes to the third ship and the chip comes
  // to the first, where the next call takes it off. The first ship ends up bare.
  SwapEquipment(kFirstShip, kThirdShip);
  UnEquipItem(kFirstShip, ItemType::Chip);
  EXPECT_EQ(second.data.shipEquipt, kThirdShip);
  EXPECT_EQ(Damage(), bare);
  const std::string all = Here();
  EXPECT_EQ(OnServer(), all);

  ASSERT_TRUE(Await(CreateFetchItemEquipReq(AccountData::Now().id)));
  const OtherLoadouts& shown = *GetItemEquippedOnOtherUser(AccountData::Now().id);
  // Ships that wear nothing are left out, so only the third one is listed.
  EXPECT_EQ(shown.size(), 1u);
  EXPECT_EQ(shown.at(kThirdShip).at(ItemType::Weapon).id, id);

  // A record with an impossible rarity is put into the saved account. After the restart it has to
  // be dropped without taking the good items with it.
  AccountData::Now().items["broken"] = engine::Json::Map{{"Id", "broken"}, {"Rarity", 99}};
  AccountData::Now().ItemsChanged();
  Restart();
  EXPECT_EQ(Here(), all);
  GameManager::LendShip(kThirdShip);
  // Damage() asks for the first ship, which wears nothing, yet lending the third one raises the
  // result.
  EXPECT_GT(Damage(), bare);
  EXPECT_FALSE(EquipItem(*GetItemByID(id), kFirstShip)) << "the next login would undo it";
  EXPECT_FALSE(SwapEquipment(kFirstShip, kThirdShip));
  EXPECT_EQ(Here(), all);
}

TEST_F(Equipment, TheLoginBringsTheServersListWithoutItsBadItems) {
  Gain(ItemType::Chip), Gain(ItemType::Armor);
  ASSERT_TRUE(Await(CreateFetchItemReq(Overlay::None)));
  EXPECT_TRUE(IsFetchedItems());
  // The server's list gets a new item, a chip with a rarity out of range and an armor worn by ship
  // 3. After the login the armor and the new item must remain, which makes two.
  server.AsPlayer([](standin::Context& c) {
    standin::GiveItem(c, {});
    c.Kept<standin::Inventory>().items[0].r = 9;
    c.Kept<standin::Inventory>().items[1].eS = 3;
  });
  Restart();
  const engine::Ref<Item> gone = GetAllItems().at(0), kept = GetAllItems().at(1);
  ASSERT_TRUE(GoOnline());
  // Only the explicit fetch above had set this flag; the restart clears it, and the list that
  // comes with the login does not set it.
  EXPECT_FALSE(IsFetchedItems());
  EXPECT_FALSE(gone);
  EXPECT_EQ(GetAllItems().size(), 2u);
  // The pointers are compared: the login updates the existing armor in place, so references to it
  // stay good.
  EXPECT_EQ(GetItemEquippedDataByShip(kThirdShip).Worn(ItemType::Armor), kept.Get());
}

TEST_F(Equipment, AnUpgradeSaysWhatIsLackingAndIsPaidOnce) {
  Item& item = Gain(ItemType::Chip);
  // The first case lacks gold and recipes and has also reached the level limit of its rarity, yet
  // the toast names the gold, so gold is checked first. With enough of both, the limit shows: 10
  // for Common, 80 for Immortal.
  const struct {
    int gold, recipes, level;
    ItemRarity rarity;
    const char* toast;
  } cases[] = {{0, 0, 10, ItemRarity::Common, "Not enough Gold!"},
               {99999, 0, 1, ItemRarity::Common, "Not enough Chip recipes!"},
               {99999, 99, 10, ItemRarity::Common, "Item needs higher rarity to continue upgrading!"},
               {99999, 99, 80, ItemRarity::Immortal, "Max Level Item!"}};
  for (const auto& c : cases) {
    server.Give("gold", c.gold), server.Give("recipeC", c.recipes);
    // The attempt is judged by the data handed in, so one real item can stand in for other levels
    // and rarities.
    const UpgradeAttempt attempt =
        UpgradeItem({item.data.id, item.data.name, ItemType::Chip, c.rarity, ItemTier::TierA, c.level});
    EXPECT_EQ(attempt.refusal, c.toast);
    EXPECT_FALSE(attempt.request);
  }
  const engine::LogCapture refusals;
  // Both taps come before an answer, so both pass the game's own checks and make a request. Only
  // the first succeeds, which leaves level 2 and one payment.
  const UpgradeAttempt tap = UpgradeItem(item.data), again = UpgradeItem(item.data);
  EXPECT_TRUE(Await(*tap.request));
  EXPECT_FALSE(Await(*again.request));
  EXPECT_EQ(item.data.level, 2);
  EXPECT_EQ(CurrencyDataSystem::Gold(), 99999 - EquipmentDataSOProvider::GetUpgradeItemCostByLevel(1).gold);
}

TEST_F(Equipment, AFusedItemHasTheHighestLevelAndTierOfTheThree) {
  server.Give("gold", 99999), server.Give("recipeC", 99);
  std::vector<std::string> ids;
  for (const ItemTier tier : {ItemTier::TierA, ItemTier::TierA, ItemTier::TierSS})
    ids.push_back(Gain(ItemType::Chip, ItemRarity::Common, 0, tier).data.id);
  // The highest level sits on the second item and the highest tier on the third, so the kept first
  // item has to take one from each.
  ASSERT_TRUE(Await(*UpgradeItem(GetItemByID(ids[1])->data).request));
  ASSERT_TRUE(Await(FusionItemReq(ids[0], ids[1], ids[2])));
  EXPECT_EQ(GetItemByID(ids[0])->data.level, 2);
  EXPECT_EQ(GetItemByID(ids[0])->data.tier, ItemTier::TierSS);
}

TEST_F(Equipment, TheServerRefusesWhatBreaksARuleAndKeepsEverything) {
  std::vector<std::string> best, ids;
  for (int i = 0; i < 3; ++i) best.push_back(Gain(ItemType::Chip, ItemRarity::Immortal).data.id);
  for (const int subType : {0, 0, 1}) ids.push_back(Gain(ItemType::Chip, ItemRarity::Rare, subType).data.id);
  const std::string before = Here();
  const engine::LogCapture refusals;
  EXPECT_FALSE(Await(FusionItemReq(ids[0], ids[1], ids[2]))) << "another name";
  EXPECT_FALSE(Await(FusionItemReq(ids[0], ids[1], best[0]))) << "another rarity";
  EXPECT_FALSE(Await(FusionItemReq(ids[0], ids[1], ids[0]))) << "one item twice";
  EXPECT_FALSE(Await(FusionItemReq(ids[0], ids[1], {})));
  EXPECT_FALSE(Await(FusionItemReq(best[0], best[1], best[2])));
  // One unknown id spoils the whole batch, so ids[0] must not be burned either.
  EXPECT_FALSE(Await(BurnItemReq({ids[0], "a stranger's"})));
  // Ask goes straight to the server, past the game's checks in UpgradeItem, so the refusal is the
  // server's own.
  EXPECT_FALSE(Await(Ask(protocol::UpgradeItem{ids[0], 3})));
  EXPECT_FALSE(Await(ClaimItemByCustomData({.rarity = ItemRarity::None})));
  EXPECT_FALSE(Await(CreateGachaReq(ChestKind::Rare, 1000)));
  EXPECT_EQ(Here(), before);
  EXPECT_EQ(OnServer(), before);
  EXPECT_EQ(server.Number("co"), 0);
}

TEST_F(Equipment, ModifiersAreRolledAgainOrRenewedOnBothSides) {
  Item& item = *GetItemByID(Await(ClaimItemByModifier(ItemTier::TierSS, 1, {215, 213}))->id);
  const auto ids = [&] {
    std::vector<int> all;
    for (const ModRawData& modifier : item.data.modifiers) all.push_back(modifier.id);
    return all;
  };
  EXPECT_EQ(item.data.name, ItemName::ChaosArmor);
  ASSERT_EQ(ids().size(), 6u);
  const std::vector<int> claimed = ids();
  const std::string before = Here();

  server.Give("co", 65);
  ASSERT_TRUE(Await(RollModReq(item.data)));
  // Rolling keeps the modifiers and changes only their values: the ids are equal while the written
  // item differs.
  EXPECT_EQ(ids(), claimed);
  EXPECT_NE(Here(), before);
  ASSERT_TRUE(Await(RenewModReq(item.data)) && Settle());
  EXPECT_EQ(server.Number("co"), 5) << "each cost 30";
  // Renewing picks new modifiers, one for each rarity from 1 to 6 in rising order.
  for (int i = 0; i < 6; ++i)
    EXPECT_EQ(EquipmentDataSOProvider::GetRarityByModifierID(ids()[i]), static_cast<ItemRarity>(i + 1));
  EXPECT_EQ(Here(), OnServer());

  server.AsPlayer([](standin::Context& c) {  // as if the push with the new ones had been lost
    // Turning the order round makes the server's item differ from the game's without changing any
    // modifier; the next login has to bring that order over.
    std::ranges::reverse(c.Kept<standin::Inventory>().items.back().m);
  });
  GoOffline();
  ASSERT_TRUE(GoOnline() && Settle());
  EXPECT_EQ(Here(), OnServer());
}

TEST_F(Equipment, ChestsKeepTheirGuaranteesAndTheChaosCores) {
  int cores = 0, gains = 0, sinceMythical = 0, sinceSetMythical = 0, sinceSetItem = 0;
  deeds::On<deeds::ItemGained>().Add(&*game, [&](const deeds::ItemGained&) { ++gains; });
  std::map<std::string, int> opened;
  deeds::On<deeds::ChestOpened>().Add(
      &*game, [&](const deeds::ChestOpened& deed) { opened[deed.chest] += deed.count; });
  // Counts the chests since the last win. With a limit of 10 the count may reach 9 but not 10, so
  // at least one of any ten chests in a row wins.
  const auto count = [](int& since, bool won, int within) {
    since = won ? 0 : since + 1;
    EXPECT_LT(since, within);
  };
  // Sets the server's counter and the test's own to 49, so the very next set chest must hold the
  // set item; otherwise the count becomes 50 and fails.
  server.Give("msC2", sinceSetItem = 49);
  for (int round = 0; round < 6; ++round) {
    const auto chests = Await(CreateGachaReq(ChestKind::Mythical, 10));
    for (const ItemRawData& item : chests->d) count(sinceMythical, item.r == 3, 10);
    EXPECT_EQ(chests->mC, sinceMythical);
    const auto set = Await(CreateGachaSReq(10));
    for (const ItemRawData& item : set->d) {
      count(sinceSetMythical, item.r == 3, 10);
      // One chest can end both counts, as a set item is also mythical.
      count(sinceSetItem, item.r == 3 && item.tr == 1 && item.sT == 50, 50);
    }
    EXPECT_EQ(std::pair(set->msC, set->msC2), std::pair(sinceSetMythical, sinceSetItem));
    cores += chests->v + set->v;
  }
  // Six rounds of ten chests of both kinds give 120 items, each announced once.
  EXPECT_EQ(gains, 120);
  EXPECT_EQ(opened, (std::map<std::string, int>{{"Mythical", 60}, {"Set", 60}}));
  EXPECT_EQ(GetAllItems().size(), 120u);
  EXPECT_EQ(CurrencyDataSystem::ChaosCore(), cores);
  EXPECT_EQ(server.Number("co"), cores);

  Restart();
  // The counters survive the restart. What is shown is the number of chests still to open: after 3
  // without a mythical it says 7, and right after one it says 10.
  EXPECT_EQ(ChestManager::Get().ChestsToMythical(), 10 - sinceMythical);
  EXPECT_EQ(ChestManager::Get().SetChestsToMythicalAndS(),
            std::pair(10 - sinceSetMythical, 50 - sinceSetItem));
}

TEST_F(Equipment, EachClaimGetsItsOwnItems) {
  std::vector<ItemData> first, second;
  // The callback writes into the caller's vector by reference. Both vectors are locals of the test
  // and are filled by the time Settle returns.
  const auto into = [&](std::vector<ItemData>& items) -> engine::Callback<const rewards::Claimed&> {
    return {&*game, [&items](const rewards::Claimed& claimed) {
              for (const std::string& id : claimed.items) items.push_back(GetItemByID(id)->data);
            }};
  };
  // Both claims are open at the same time, so answers credited to the wrong claim would show in
  // the counts of 2 and 1.
  rewards::Claim({{RewardItem::EpicItemChipRandom, 2}}, ConsumeGemPos::NONE, into(first));
  rewards::Claim({{RewardItem::SSS_MythItem, 1}}, ConsumeGemPos::NONE, into(second));
  ASSERT_TRUE(Settle());
  ASSERT_EQ(std::pair(first.size(), second.size()), std::pair(size_t{2}, size_t{1}));
  EXPECT_EQ(std::pair(first[1].type, first[1].rarity), std::pair(ItemType::Chip, ItemRarity::Epic));
  EXPECT_EQ(std::pair(second[0].tier, second[0].rarity), std::pair(ItemTier::TierSSS, ItemRarity::Mythical));
}

TEST_F(Equipment, InABattleAClaimedItemGoesToTheDrops) {
  std::string dropped;
  EquipmentEvents().droppedInBattle.Add(&*game, [&](const ItemData& item) { dropped = item.id; });
  // The state has to change before the claim, as a gained item is announced as a drop only during
  // a battle.
  GameManager::GameStateCurrent() = GameState::InGameplay;
  const auto claimed = Await(ClaimItemReq(rewards::RandomItemType::All, 3, {}, {}));
  ASSERT_TRUE(claimed);
  EXPECT_EQ(dropped, claimed->id);

  // A drop that the server pushes by itself takes the same way as a claimed one. Both also enter
  // the inventory, hence the two items at the end.
  server.AsPlayer(
      [](standin::Context& c) { c.Push<protocol::ItemDropped>(c.account.id, standin::GiveItem(c, {})); });
  ASSERT_TRUE(Settle());
  EXPECT_EQ(dropped, server.Kept<standin::Inventory>().items.at(1).id);
  EXPECT_EQ(GetAllItems().size(), 2u);
}

}  // namespace
}  // namespace game::ships
