// The inventory, the slots and the dialogs of equipment.
#include "standin/server/messages/equipment.h"

#include "engine/file/files.h"
#include "engine/object/world.h"
#include "game/data/account/event_configs.h"
#include "game/data/currency/currency_data.h"
#include "game/meta/ships/equipment/equip_cells.h"
#include "game/meta/ships/equipment/fuse_popup.h"
#include "game/meta/ships/equipment/fusion_success_text.h"
#include "game/meta/ships/equipment/inventory_ui.h"
#include "game/meta/ships/scene/kt_upgrade_scene.h"
#include "game/meta/ships/showroom/showroom.h"
#include "game/state/chapter/gear/equipment_manager.h"
#include "game/state/ships/equipment/catalog.h"
#include "game/state/ships/equipment/equipment_requests.h"
#include "game/state/ships/equipment/inventory.h"
#include "game/state/ships/equipment/loadout.h"
#include "game/state/ships/materials.h"
#include "game/state/ships/ship_data_manager.h"
#include "game/state/ships/wings.h"
#include "game/ui/notices/toasts.h"
#include "game/ui/popups/canvas_popup.h"
#include "tests/game/meta/ships/hangar.h"

namespace game::ships {
namespace {

using ItemEquippedDataManager::EquipItem;

// Exercises the inventory grid, the equipment slots of a ship and the dialogs around items, with
// the tutorial, the fuse popup and the bag. Items are claimed by request and handed out as the
// client's own records, so a test can watch level and wearer change after its taps. Several tests
// end by logging in again and comparing the client with the server, which shows that a change was
// kept and not just drawn. Ships are counted in two ways: ShipIndex from 0 for the scene,
// ShipNumber from 1 for the wearer noted in an item.
struct HangarItems : Hangar {
  // Mythical pieces of this subtype belong to one set of four; the swap test wears two of them.
  static constexpr int kSetPiece = 50;

  // Looks the claimed item up by id to return the record that the inventory holds. Tests go on
  // using the reference after a new login, so reading the list again must leave it valid.
  static Item& Gain(ItemType type, ItemRarity rarity = ItemRarity::Common, int subType = 0) {
    const auto claimed =
        Await(EquipmentWSExtension::ClaimItemByCustomData({type, rarity, ItemTier::TierA, subType}));
    return *InventoryRuntimeManager::GetItemByID(claimed->id);
  }
  static std::vector<Item*> Listed() {
    std::vector<Item*> items;
    for (const auto& item : InventoryUI::Instance()->itemsInInventory) items.push_back(item.Get());
    return items;
  }
  void BeginTutorial() {
    Enter(Tab::Inventory);
    KtEventConfigs::Instance()->tutorialType = KtEventConfigs::TutorialType::Equipment;
    KtUpgradeScene::Instance()->ShowTutEquip();
  }
  void FollowTutorial(const std::vector<std::string>& lit) {
    for (const std::string& button : lit) {
      // A failed ASSERT ends this helper but not the calling test, whose later checks still run.
      ASSERT_TRUE(ui.WaitFor("KtTutCanvas/" + button));
      ui.Tap("KtTutCanvas/" + button);
    }
  }
  void Photograph(const std::string& name) { ui.Seconds(0.5f), ui.Picture(name); }
  // The new login comes first, so that the client's side is what it has read back. Items are
  // compared as written JSON: their order counts as well as their fields, and a failure prints
  // both lists.
  void ExpectTheServerAgrees() {
    LogInAgain();
    std::vector<ItemData> here;
    for (const Item* item : InventoryRuntimeManager::GetAllItems()) here.push_back(item->data);
    EXPECT_EQ(engine::ToJson(here).Write(),
              engine::ToJson(ConvertItemData(server.Kept<standin::Inventory>().items)).Write());
    EXPECT_EQ(CurrencyDataSystem::Gold(), server.Number("gold"));
    EXPECT_EQ(CurrencyDataSystem::GetRecipe(ItemType::Weapon), server.Number("recipeW"));
  }
};

TEST_F(HangarItems, TheGridSwitchesItsListAndABlockedSlotTakesNoTouch) {
  Item &worn = Gain(ItemType::Weapon), &spare = Gain(ItemType::Weapon);
  EquipItem(worn, ShipNumber(1));
  Enter(Tab::Inventory);
  InventoryUI& inventory = *InventoryUI::Instance();
  inventory.SwitchElementsToCraft();
  inventory.SetSelected(spare, true);
  // Updating the element draws the item anew without its mark, so a selection does not outlive it.
  inventory.UpdateElementItem(spare);
  EXPECT_FALSE(inventory.IsSelected(spare));
  inventory.SwitchElementsToInventory();
  ui.Seconds(0.5f);
  // The plain grid leaves out what a ship wears, so the worn weapon is missing.
  EXPECT_EQ(Listed(), std::vector{&spare});
  inventory.GetElementByItemId(spare.data.id)->SetTierEffect(true);

  EquipCellUI& slot = *engine::Objects().FindFirst<EquipCellContainer>()->GetCellByType(ItemType::Weapon);
  slot.ShowDetailPopupAsync();
  ui.Tap("itemDetailPopup/Weapon");
  EXPECT_TRUE(ui.Until([] { return engine::Objects().FindFirst<ToastObj>() != nullptr; }))
      << "it is no mythical one";
  ui.Back();
  ui.Seconds(0.5f);
  slot.ShowChangePopup();
  ui.Tap("changeItemPopup/Close");
  ui.Seconds(0.5f);
  // The slot of a ship that is not owned must ignore the tap. The list staying as it was is the
  // proof, since a filter would have changed it.
  Scene().showroom->GoTo(ShipIndex(1));  // it is not owned
  ui.Seconds(0.6f);
  ui.TapAt(ui.PlaceOf(*slot.object));
  Photograph("slot_blocked");
  EXPECT_EQ(Listed(), std::vector{&spare}) << "a free slot would list the worn one too";
}

TEST_F(HangarItems, TheGridIsSortedAndFilteredByAnEmptySlot) {
  Item *gun = &Gain(ItemType::Weapon), *chip = &Gain(ItemType::Chip, ItemRarity::Epic),
       *wornChip = &Gain(ItemType::Chip);
  ShipDataManager::UnlockShip(ShipIndex(1));
  ASSERT_TRUE(EquipItem(*wornChip, ShipNumber(2)));
  Enter();
  // A slot has a badge when there is something to put in it: there are chips, but no armor.
  EXPECT_TRUE(ui.Find("ChipSlot/Badge") && !ui.Find("ArmorSlot/Badge"));
  LogInAgain();  // the grid asks for the server's list once more
  ui.Tap("ChipSlot");
  ASSERT_TRUE(ui.Until(&EquipmentWSExtension::IsFetchedItems));
  // The filter of an empty slot also lists what another ship wears, here the chip of ship 2. The
  // epic one stands first.
  EXPECT_EQ(Listed(), (std::vector{chip, wornChip}));
  EXPECT_TRUE(ui.Find("Row1/Ship") && !ui.Find("Header/Sort"));
  Photograph("items_filtered");
  ui.Tap("Items/Row0/Item");
  ui.Tap("Controls/Equip");
  // The filter stays on after equipping. The epic chip now sits in this ship's slot, so the one
  // worn elsewhere is left.
  EXPECT_EQ(Listed(), std::vector{wornChip});
  ui.Tap("ChipSlot");
  ui.Tap("Unequip");
  EXPECT_EQ(Listed(), (std::vector{chip, wornChip}));
  ui.Tap("ShowAll");
  // Without the filter the worn chip drops out and the free weapon returns, sorted by rarity with
  // the epic chip first.
  EXPECT_EQ(Listed(), (std::vector{chip, gun}));
  ui.Tap("Header/Sort");
  // By type, a weapon comes before a chip whatever their rarity. The choice of order outlasts
  // leaving the screen, as the label below shows.
  EXPECT_EQ(Listed(), (std::vector{gun, chip}));
  Enter(Tab::Inventory, ShipIndex(1));
  EXPECT_EQ(ui.TextOf("Header/Sort"), "By Type");
  EXPECT_TRUE(ui.Find("ChipSlot/Item")) << "the slots follow the ship";
}

TEST_F(HangarItems, AnItemIsEquippedUpgradedChangedAndTakenOff) {
  server.Give("gold", 5000), server.Give("recipeW", 9);
  Item &best = Gain(ItemType::Weapon, ItemRarity::Legendary),
       &spare = Gain(ItemType::Weapon, ItemRarity::Epic, 1);
  ShipDataManager::UnlockShip(ShipIndex(2));
  ASSERT_TRUE(EquipItem(spare, ShipNumber(1)));
  Enter(Tab::Inventory, ShipIndex(2));
  ui.Tap("Items/Row0/Item");
  Photograph("items_detail");
  EXPECT_TRUE(ui.TextOf("Panel/Weapon").find("3/3/<color=green>4</color>/5") != std::string::npos);
  EXPECT_TRUE(ui.TextOf("Modifier4").ends_with("Unlock at Lv.30)"));
  EXPECT_FALSE(ui.Find("Modifier6"));
  ui.Tap("Controls/Equip");
  EXPECT_EQ(best.data.shipEquipt, ShipNumber(3));
  // Both weapons are worn now, one by ship 1 and one by ship 3, so the grid has nothing left to
  // list.
  EXPECT_TRUE(Listed().empty());
  const EachShipInShowroom& shown = Scene().showroom->GetCurrentShip();
  EXPECT_EQ(shown.animation->Get<engine::Skeleton>()->Playing(1), shown.animation->animUpgrade);

  ui.Tap("WeaponSlot");
  ui.Tap("Controls/Upgrade");
  ASSERT_TRUE(ui.Until([&] { return ui.TextOf("LevelOfCap") == "Level 2/60"; }));
  EXPECT_EQ(CurrencyDataSystem::Gold(), 5000 - EquipmentDataSOProvider::GetUpgradeItemCostByLevel(1).gold);
  ui.Tap("Worn/Change");
  Photograph("items_change");
  // The candidate is worn by ship 1, so taking it swaps the two: the epic one goes to ship 3, the
  // legendary one to ship 1. Neither is left without a wearer.
  ui.Tap("Candidates/Row0/Equip");
  EXPECT_EQ(spare.data.shipEquipt, ShipNumber(3));
  EXPECT_EQ(best.data.shipEquipt, ShipNumber(1));

  ui.Tap("WeaponSlot");
  GoOffline();
  ui.Tap("Unequip");
  EXPECT_EQ(spare.data.shipEquipt, ShipNumber(3)) << "refused offline";
  LogInAgain();
  // The dialog has stayed open through the refusal and the login, so the same button is tapped
  // again. Now the weapon comes off and is the one item in the grid.
  ui.Tap("Unequip");
  EXPECT_EQ(Listed(), std::vector{&spare});
  ASSERT_TRUE(Settle());
  EXPECT_EQ(server.Kept<standin::Inventory>().items.size(), 2u);
  ExpectTheServerAgrees();
  // Checked once more after the login inside the comparison, to see that the wearers were read
  // back from the server.
  EXPECT_EQ(best.data.shipEquipt, ShipNumber(1));
  EXPECT_EQ(spare.data.shipEquipt, kNoShip);
}

TEST_F(HangarItems, AnUpgradeWithoutAnAnswerLeavesTheSlotsAsTheyAre) {
  server.Give("gold", 5000), server.Give("recipeW", 9);
  Item &worn = Gain(ItemType::Weapon), &elsewhere = Gain(ItemType::Weapon, ItemRarity::Rare),
       &spare = Gain(ItemType::Weapon, ItemRarity::Epic);
  ShipDataManager::UnlockShip(ShipIndex(1));
  ASSERT_TRUE(EquipItem(worn, ShipNumber(1)) && EquipItem(elsewhere, ShipNumber(2)));
  const auto expectUnchanged = [&] {
    EXPECT_EQ(worn.data.shipEquipt, ShipNumber(1));
    EXPECT_EQ(elsewhere.data.shipEquipt, ShipNumber(2));
    EXPECT_EQ(spare.data.shipEquipt, kNoShip);
  };
  Enter(Tab::Inventory);
  // Upgrades get no answer from here on, while other requests do.
  server.Ignore(protocol::UpgradeItem::kCode);
  ui.Tap("Items/Row0/Item");
  ui.Tap("Controls/Upgrade");
  // The wait is long enough for the dialog to be usable again although the upgrade is still open.
  // Equipping the item at this point must not move it.
  ui.Seconds(5);
  ui.Tap("Controls/Equip");
  expectUnchanged();
  ui.Seconds(5);
  ui.Back();
  ui.Tap("WeaponSlot");
  ui.Tap("Controls/Upgrade");
  ui.Seconds(5);
  // The same is tried from the slot's side: a change after an unanswered upgrade must not swap the
  // weapons either.
  ui.Tap("Worn/Change");
  ui.Tap("Candidates/Row1/Equip");
  expectUnchanged();
  // The server listens again before the comparison, so that nothing is held back while the two
  // sides are matched.
  server.Ignore(protocol::UpgradeItem::kCode, false);
  ExpectTheServerAgrees();
  expectUnchanged();
}

// Compares two templates without starting the game. The damage row in the item dialog is written
// apart from the ratios that the weapons use, so a change to one of them alone fails here.
TEST(ItemDetails, TellTheDamageThatTheWeaponsDeal) {
  const auto read = [](const std::string& name) {
    return engine::Json::Parse(engine::ReadFile("assets/templates/" + name + ".json").value());
  };
  const auto told = read("popups/itemDetailPopup")["ItemDetailPopup"]["weaponStatInfos"].Items();
  for (const auto& [kind, file, part] :
       {std::tuple{EquipmentWeaponType::Cannon, "cannon", "CannonWeaponShip"},
        {EquipmentWeaponType::Rocket, "rocket", "RocketWeaponShip"},
        {EquipmentWeaponType::Bomb, "bomb", "BombWeaponShip"}}) {
    engine::Json::List dealt = read(std::string("gear/weapons/") + file)[part]["damageRatio"].Items();
    // Ratios a, b, c, d are thus compared as b, b, c, d. The list needs at least two entries for
    // this.
    dealt[0] = dealt[1];  // the row begins at Mythical, which shares a ratio with Unique
    EXPECT_EQ(told.at(static_cast<int>(kind)).Find("values")->Write(), engine::Json(dealt).Write()) << file;
  }
}

TEST_F(HangarItems, OnABadLineTheScreenStaysUsableAndNoUpgradeIsPaidTwice) {
  server.Give("gold", 50000), server.Give("recipeW", 90);
  Item& gun = Gain(ItemType::Weapon, ItemRarity::Rare);
  Enter(Tab::Inventory);
  const NetworkTrouble slow = MakeLineBad();
  ui.Tap("Items/Row0/Item");
  for (int tap = 0; tap < 6; ++tap) {
    // The level is noted before the tap, so the wait below ends as soon as this upgrade arrives.
    const int level = gun.data.level;
    ASSERT_TRUE(ui.WaitFor("Controls/Upgrade", 12));
    ui.Tap("Controls/Upgrade");
    // The result is ignored on purpose: on a bad line an upgrade may not arrive within 5 seconds,
    // and the next turn goes on with whatever level there is.
    ui.Until([&] { return gun.data.level > level; }, 5);
  }
  ASSERT_TRUE(ui.WaitFor("Controls/Equip", 12));
  ui.Tap("Controls/Equip");
  ExpectTheServerAgrees();
  EXPECT_GT(gun.data.level, 1);
  // The cost is worked out from the level reached, because it is not known beforehand how many
  // upgrades succeed. A level paid for twice would bring the gold below this limit.
  EXPECT_GE(CurrencyDataSystem::Gold(),
            50000 - EquipmentDataSOProvider::GetResourceUpgradeEquipment(gun.data).gold);
}

TEST_F(HangarItems, TwoShipsSwapTheirSetAndWing) {
  Item &armor = Gain(ItemType::Armor, ItemRarity::Mythical, kSetPiece),
       &chip = Gain(ItemType::Chip, ItemRarity::Mythical, kSetPiece);
  // Fills the grid for the picture. The three cycles of 4, 7 and 3 repeat together after 84 items,
  // so no two of these 18 are alike.
  for (int i = 0; i < 18; ++i) Gain(kWornTypes[i % 4], static_cast<ItemRarity>(i % 7), i % 3);
  ASSERT_TRUE(EquipItem(armor, ShipNumber(1)) && EquipItem(chip, ShipNumber(1)));
  ShipDataManager::UnlockShip(ShipIndex(1));
  WingManager::CollectWing(WingType::WingHeal);
  WingManager::EquipWing(WingType::WingHeal, {});
  Enter(Tab::Inventory);
  Photograph("items_grid");
  ui.Tap("SetIcon");
  Photograph("items_set_skills");
  ui.Tap("SetSkills");
  ui.Tap("ArmorSlot");
  Photograph("items_set");
  EXPECT_EQ(ui.TextOf("Set/Header"), "Winter Wyvern (2/4)");
  // Two pieces are enough for the first skill, so its text names no requirement; the second still
  // asks for all four.
  EXPECT_EQ(ui.TextOf("Set/Skill1").find("Require"), std::string::npos);
  EXPECT_TRUE(ui.TextOf("Set/Skill2").ends_with("Requires 4/4 items)"));
  ui.Back();

  ui.Tap("Header/Swap");
  ui.Tap("Ships/Ship3");
  // The ship that gives its equipment away is not offered as a target. A locked one is, but
  // confirming it must move nothing.
  EXPECT_FALSE(ui.Find("Ships/Ship1"));
  ui.Tap("Confirm");
  EXPECT_EQ(armor.data.shipEquipt, ShipNumber(1)) << "the third ship is locked";
  ui.Tap("Ships/Ship2");
  Photograph("items_swap");
  ui.Tap("Confirm");
  ui.Seconds(0.6f);
  // The scene follows the equipment to the second ship. The wing goes along with the set, as the
  // last check shows after the login.
  EXPECT_EQ(Scene().CurrentShip(), ShipIndex(1));
  EXPECT_TRUE(ui.Find("ChipSlot/Item"));
  ASSERT_TRUE(Settle());
  ExpectTheServerAgrees();
  EXPECT_EQ(armor.data.shipEquipt, ShipNumber(2));
  EXPECT_EQ(WingManager::GetWingUsingOnShip(ShipIndex(1)), WingType::WingHeal);
}

TEST_F(HangarItems, TheTutorialLeadsFromTheFirstItemToTheWayOut) {
  server.Give("gold", 5000), server.Give("recipeW", 9);
  Item& gun = Gain(ItemType::Weapon);
  BeginTutorial();
  for (const std::string step : {"Item", "Upgrade", "Equip", "Back"}) {
    ASSERT_TRUE(ui.WaitFor("KtTutCanvas/" + step));
    Photograph("items_tutorial_" + step);
    // World positions are compared, because the arrow and the lit button hang under different
    // parents.
    const auto x = [&](const std::string& part) { return ui.Find("KtTutCanvas/" + part)->WorldPosition().x; };
    EXPECT_NEAR(x("Dark/Pointer/Arrow"), x(step), 0.01f) << "the arrow stands over " << step;
    // The last step is left untapped: the test ends with the way out lit.
    if (step != "Back") ui.Tap("KtTutCanvas/" + step);
  }
  EXPECT_EQ(gun.data.level, 2);
  EXPECT_EQ(gun.data.shipEquipt, ShipNumber(1));
}

TEST_F(HangarItems, OnASlowLineTheTutorialLightsEquipUntilTheItemIsWorn) {
  server.Give("gold", 5000), server.Give("recipeW", 9);
  Item& gun = Gain(ItemType::Weapon);
  BeginTutorial();
  // Set after the tutorial has begun, so that entering the screen is not slowed as well.
  server.Behave({.seconds = 3});  // the waiting overlay gives up before
  // Equip is listed twice because the first tap comes while the upgrade's answer is still on its
  // way and the item is not worn yet. The button must be lit again for a second try.
  FollowTutorial({"Item", "Upgrade", "Equip", "Equip"});
  EXPECT_EQ(gun.data.shipEquipt, ShipNumber(1));
  EXPECT_TRUE(ui.WaitFor("KtTutCanvas/Back"));
}

TEST_F(HangarItems, TheTutorialGoesOnWhenTheLineBreaksDuringItsUpgrade) {
  server.Give("gold", 5000), server.Give("recipeW", 9);
  Gain(ItemType::Weapon);
  BeginTutorial();
  server.Ignore(protocol::UpgradeItem::kCode);
  FollowTutorial({"Item", "Upgrade"});
  // The upgrade was ignored and now the line is gone, so Equip cannot succeed. The tutorial has to
  // move on to the way out instead of lighting the same button for good.
  GoOffline();
  FollowTutorial({"Equip"});
  EXPECT_TRUE(ui.WaitFor("KtTutCanvas/Back"));
}

TEST_F(HangarItems, TheTutorialGoesOnWhenBackClosesItsDialog) {
  Gain(ItemType::Weapon);
  BeginTutorial();
  FollowTutorial({"Item"});
  ASSERT_TRUE(ui.WaitFor("KtTutCanvas/Upgrade"));
  // Closing the dialog takes away the buttons of the steps ahead. The tutorial must skip them and
  // light the way out.
  ui.Back();
  EXPECT_TRUE(ui.WaitFor("KtTutCanvas/Back"));
  EXPECT_FALSE(ui.Find("KtTutCanvas/Upgrade"));
}

TEST_F(HangarItems, TheFusePopupTakesThreeAlikeAndShowsTheHighest) {
  const auto cannon = [](int level, ItemRarity rarity = ItemRarity::Rare) {
    return Item({.name = ItemName::ThunderCannon, .rarity = rarity, .level = level});
  };
  // These items are handed straight to the popup and are not part of the player's inventory. Their
  // place in the array is also their place in the popup's list.
  Item items[] = {cannon(5), cannon(9), cannon(7), cannon(1, ItemRarity::Epic)};
  CanvasPopup::instance()->Show("ShowFusionPopup");
  ASSERT_TRUE(ui.WaitFor("Cell1"));
  FusePopup& popup = *ui.Find("Cell1")->GetAbove<FusePopup>();
  for (Item& item : items) popup.inventory->AddItemToInventory(item);
  ui.Seconds(0.5f);
  const auto tap = [&](int i) { ui.TapAt(ui.PlaceOf(*popup.inventory->contentInventory->Children().at(i))); };
  for (const int i : {0, 3, 1}) tap(i);
  // Items 0 and 1 fill the first two cells. The epic one tapped between them took none, so the
  // next free cell is the third.
  EXPECT_EQ(popup.GetCellUI(), popup.cells[2].Get()) << "the epic one does not match";
  tap(2);
  Photograph("items_fuse");
  ui.Tap("Buttons/Fuse");
  ASSERT_TRUE(ui.WaitFor("Show/Done"));
  Photograph("items_fused");
  // Of the levels 5, 9 and 7 the result shows the highest, although the first item chosen has 5.
  EXPECT_EQ(ui.Find("Result/Item")->Get<ElementInventoryUI>()->itemCurrent->data.level, 9);
  ui.Tap("Show/Done");
  EXPECT_TRUE(ui.WaitFor("Cell1/Well"));
}

TEST_F(HangarItems, AFusionsResultClosesOnlyAfterItsLastLine) {
  const ItemData before = Gain(ItemType::Armor).data, after = Gain(ItemType::Armor, ItemRarity::Rare).data;
  // The result is built on an empty page of its own, so that its closing can be tested without a
  // fusion.
  engine::SceneObject& screen = engine::Clone(*engine::TemplateRef("gallery/parts/page"));
  FusionSuccessText& result =
      *engine::Clone(*engine::TemplateRef("hangar/items/fusion_success"), {.parent = &screen})
           .Get<FusionSuccessText>();
  int closed = 0;
  result.onClosed.Add(&result, [&] { ++closed; });
  result.FusionSuccessShow(after, before);
  ui.Seconds(1.5f);
  // A tap while the lines are still appearing must not close the result; the hint marks the moment
  // from which it may.
  ui.TapAt({360, 640});
  EXPECT_EQ(closed, 0);
  ASSERT_TRUE(ui.WaitFor("CloseHint", 1));
  Photograph("items_fusion_result");
  // The maximum level rises from 10 for the Common item to 20 for the Rare one.
  EXPECT_EQ(ui.TextOf("MaxLevel/Value"), "10 <sprite=6> <color=green>20");
  ui.TapAt({360, 640});
  EXPECT_EQ(closed, 1);
}

TEST_F(HangarItems, TheBagListsOnlyWhatThePlayerHas) {
  BrinMaterialData::ChangeMaterial(engine::AllValues<rewards::OtherMaterial>().front(), 2);
  chapter::EquipmentManager::Instance()->ChangeRecipe(rewards::EItemType::Weapon, 5);
  // The second opening shows that the list is built anew and not added to: one material and one
  // recipe make two entries both times.
  for (int opening = 0; opening < 2; ++opening) {
    CanvasPopup::instance()->Show("ShowMyBagPopUp");
    ASSERT_TRUE(ui.WaitFor("Shelf/Things"));
    Photograph("items_bag");
    EXPECT_EQ(ui.Find("Things")->Children().size(), 2u);
    ui.Tap("Close");
    ui.Seconds(0.3f);
  }
}

}  // namespace
}  // namespace game::ships
