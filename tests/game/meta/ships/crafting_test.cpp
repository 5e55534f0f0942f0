// The crafting screen: fusion, recycling, renewal and the merge of stones.
#include "game/data/currency/currency_data.h"
#include "game/meta/ships/crafting/craft_inventory_ui.h"
#include "game/state/rewards/arrivals.h"
#include "game/state/ships/equipment/catalog.h"
#include "game/state/ships/equipment/inventory.h"
#include "standin/server/messages/equipment.h"
#include "tests/engine/file/full_disk.h"
#include "tests/game/meta/ships/hangar.h"
#include "tests/game/screen_faults.h"
#include "tests/game/toasts.h"

namespace game::ships {
namespace {

struct Crafting : Hangar {
  // Three equal rare weapons, and an epic armor.
  void SetUp() override {
    Hangar::SetUp();
    server.AsPlayer([this](standin::Context& c) {
      // The order is relied on by index: 0, 1 and 2 are the weapons, which differ in tr alone, and
      // 3, added below, is the armor.
      for (int tier : {0, 1, 0}) ids.push_back(GiveItem(c, {.t = 0, .sT = 0, .r = 1, .tr = tier}).id);
      ids.push_back(GiveItem(c, {.t = 2, .sT = 0, .r = 2}).id);
    });
    // Four of one stone are enough for one merge with one left over; the two of the other kind are
    // too few for a merge.
    server.Give("Stone3", 4);
    server.Give("Stone1", 2);
    LogInAgain();
    Enter(Tab::Inventory);
    ui.Tap("Header/Craft");
    ui.Seconds(0.6f);
  }
  // The element is looked up by id for each tap, because a tap may change the grid. The item has
  // to be in the list shown at that moment.
  void TapItems(std::initializer_list<int> which) {
    for (const int index : which)
      ui.TapAt(ui.PlaceOf(*InventoryUI::Instance()->GetElementByItemId(ids[index])->object));
  }
  static CraftInventoryUI& Craft() { return *CraftInventoryUI::Instance(); }
  static size_t Items() { return InventoryRuntimeManager::GetAllItems().size(); }

  std::vector<std::string> ids;
};

TEST_F(Crafting, ThreeEqualItemsFuseIntoTheFirst) {
  server.Behave({.seconds = 0.05f, .twice = 1});
  // Item 1 goes first on purpose, as the result keeps the id of the first one chosen.
  TapItems({1, 3, 0});
  EXPECT_EQ(Craft().SlotFilledNumber(), 2) << "the armour is locked";
  // With two of three slots filled this tap must not start anything: the third item can still be
  // added right after.
  ui.Tap("Fuse");
  TapItems({2});
  // The fusion tab is already open here. Tapping it again must keep the three chosen items, which
  // the next Fuse needs.
  ui.Tap("FusionTab");
  ui.Seconds(0.4f);
  ui.Picture("craft_fusion");
  ui.Tap("Fuse");
  ui.Seconds(1.4f);
  ui.Picture("craft_lightning");
  ASSERT_TRUE(ui.WaitFor("CloseHint", 10));
  ui.Picture("craft_success");
  EXPECT_TRUE(rewards::Arrivals::TakeAll().items.empty()) << "it has been shown";
  ui.Tap("CloseHint");
  ui.Tap("Leave");
  ui.Tap("ShipTab");

  LogInAgain();
  // Three of the four items became one, so 4 - 3 + 1 = 2 remain. A fusion carried out more than
  // once could not end with this count and an Epic under the first id.
  EXPECT_EQ(Items(), 2u);
  EXPECT_EQ(InventoryRuntimeManager::GetItemByID(ids[1])->data.rarity, ItemRarity::Epic);
}

TEST_F(Crafting, EveryTabCanBeReadInLongAndRightToLeftLanguages) {
  for (const std::string language : {"de", "ar"}) {
    engine::Texts::Get().SetLanguage(language);
    // The tab that is open at the start comes last, so every tap changes the page, also when the
    // second language begins.
    for (const std::string tab : {"RecyclingTab", "RenewTab", "MergeTab", "FusionTab"}) {
      ui.Tap(tab);
      ui.Seconds(0.3f);
      ui.Picture("craft_" + language + "_" + tab);
      EXPECT_EQ(ScreenFaults::Of(*Craft().object), std::vector<std::string>()) << language << " " << tab;
    }
  }
}

TEST_F(Crafting, AFusionWithoutAReplyGivesTheScreenBack) {
  TapItems({0, 1, 2});
  server.Behave({.drop = 1});
  ui.Tap("Fuse");
  ui.Seconds(1);
  EXPECT_TRUE(ui.WaitFor("Leave", 40));
  EXPECT_EQ(Craft().SlotFilledNumber(), 0);
  LogInAgain();
  // The client's count is taken when the lambda is made, before the server's is looked at. Whether
  // the fusion took place is left open; both sides just have to agree.
  server.AsPlayer(
      [kept = Items()](standin::Context& c) { EXPECT_EQ(c.Kept<standin::Inventory>().items.size(), kept); });
}

TEST_F(Crafting, AFullPhoneRefusesAFusionOnceAndWithoutAShow) {
  const engine::LogCapture log;
  TapItems({0, 1, 2});
  // Held in an optional so that the disk can be given room again in the middle of the test.
  std::optional<FullDisk> full(std::in_place);
  // Writing a preference brings up the note about the full disk, which is closed before the fusion
  // is tried.
  engine::Prefs().Set("music", 1);
  ASSERT_TRUE(ui.WaitFor("Note/Ok"));
  ui.Tap("Note/Ok");
  ui.Tap("Fuse");
  EXPECT_TRUE(ToastSays(engine::Texts::Of("notice-no-room")));
  ui.Seconds(5);
  EXPECT_FALSE(engine::Objects().FindFirst<ToastObj>()) << "he knows why";
  full.reset();
  // The file work is finished once there is room. The same three items are still chosen, so Fuse
  // is tapped without choosing again.
  game->files.Finish();
  ui.Seconds(1);
  ui.Tap("Fuse");
  EXPECT_TRUE(ui.WaitFor("CloseHint", 10));
}

TEST_F(Crafting, WhatAFusionWithoutAReplyHasMadeIsShownBeforeTheNext) {
  TapItems({0, 1, 2});
  // Messages of one code go unanswered while the others pass, so the client has to learn of the
  // result in another way. No login follows, and still its count must fall from 4 to 2.
  server.Guide([](const std::string& code) { return standin::Passage{.isAnswered = code != "a~"}; });
  ui.Tap("Fuse");
  EXPECT_TRUE(ui.WaitFor("dialogRewardBigger/Panel/Close", 40));
  EXPECT_EQ(Items(), 2u);
}

TEST_F(Crafting, WhatIsChosenStaysMarkedWhenTheItemsAreReadAgain) {
  const auto readAgain = [this] {
    Await(EquipmentWSExtension::CreateFetchItemReq(Overlay::None));
    ui.Seconds(0.4f);
  };
  TapItems({0, 1});
  readAgain();
  // Had the mark been lost in the reading, this touch would not bring the count from 2 down to 1.
  TapItems({1});
  EXPECT_EQ(Craft().SlotFilledNumber(), 1) << "the second touch takes it out";

  ui.Tap("RecyclingTab");
  TapItems({3});
  readAgain();
  TapItems({3});
  EXPECT_FALSE(Craft().CanRecycle());
}

TEST_F(Crafting, WhatAShipWearsIsRecycledOnlyAfterAQuestion) {
  InventoryRuntimeManager::GetItemByID(ids[3])->ChangeShipHolding(ShipNumber(1));
  ui.Tap("RecyclingTab");
  ui.Tap("Select/Toggle");
  // The armor is the one epic item, and it is worn. Choosing by rarity passes over it, so nothing
  // is left to recycle.
  ui.Tap("Options/Epic");
  EXPECT_FALSE(Craft().CanRecycle());
  ui.Tap("Select/Toggle");
  ui.Seconds(0.3f);
  // The refusal comes first, as it leaves the item unchosen and the second touch can ask again.
  for (const bool agrees : {false, true}) {
    TapItems({3});
    ui.Tap(agrees ? "dialogconfirm/Yes" : "dialogconfirm/No");
    ui.Seconds(0.4f);
    EXPECT_EQ(Craft().CanRecycle(), agrees);
  }
}

TEST_F(Crafting, TheBackKeyLeadsToTheInventoryLikeTheArrow) {
  ui.Back();
  ui.Seconds(0.6f);
  EXPECT_TRUE(KtSceneSystem::IsScene(SceneName::Upgrade) && ui.Sees("Header/Craft"));
}

TEST_F(Crafting, RecyclingPaysWhatItShowedAndRenewalKeepsTheItem) {
  ui.Tap("RecyclingTab");
  TapItems({3});
  ui.Tap("Select/Toggle");
  // The second tap on Epic takes the armor out again. The three weapons are recycled, 4 - 3 = 1,
  // and the armor stays for the renewals below.
  for (const char* option : {"Options/Epic", "Options/Rare", "Options/Epic"}) ui.Tap(option);
  ui.Seconds(0.3f);
  ui.Picture("craft_recycle");
  const std::string shown = ui.Find("Yield")->GetBelow<engine::Label>()->Words();
  ui.Tap("RecyclingPage/Recycle");
  ASSERT_TRUE(ui.Until([] { return Items() == 1; }));
  ui.Seconds(2);
  ui.Back();
  // The whole balance equals the shown yield because the player began without cores.
  EXPECT_EQ(shown, "x" + std::to_string(CurrencyDataSystem::ChaosCore()));

  const int cost = EquipmentDataSOProvider::GetRenewalCost(ItemRarity::Epic);
  // This pays for the two renewals of the loop and leaves 7, too few for a third. The number is
  // set, not added to what the recycling paid.
  server.Give("co", 2 * cost + 7);
  ui.Tap("RenewTab");
  for (const char* button : {"Reroll", "RenewPage/Renew"}) {
    ui.Seconds(0.4f);
    TapItems({3});
    ui.Picture("craft_renew");
    ui.Tap(button);
    ASSERT_TRUE(ui.WaitFor("CloseHint", 10));
    ui.Picture("craft_renewed");
    ui.Tap("CloseHint");
  }
  ui.Seconds(0.4f);
  TapItems({3});
  ui.Picture("craft_poor");
  ui.Tap("Reroll");
  EXPECT_TRUE(ToastSays(engine::Texts::Of("craft-few-cores")));
  LogInAgain();
  EXPECT_EQ(CurrencyDataSystem::ChaosCore(), 7);
  EXPECT_TRUE(InventoryRuntimeManager::GetItemByID(ids[3]));

  server.AsPlayer([](standin::Context& c) { c.account.numbers["co"] = 77; });  // on another device
  LogInAgain();
  EXPECT_TRUE(ui.Until([&] { return ui.TextOf("Cores/Amount") == "77"; }));
}

TEST_F(Crafting, ALateRenewalIsNotShownAsThatOfAnotherItem) {
  server.Give("co", 100);
  server.Behave({.seconds = 6});
  ui.Tap("RenewTab");
  TapItems({3});
  ui.Tap("Reroll");
  // The answer is due about 6 seconds after the tap. The item is changed at 4.5, and 4 more
  // seconds lead past the answer, to 8.5.
  ui.Seconds(4.5f);
  TapItems({0});
  ui.Seconds(4);
  EXPECT_TRUE(ui.Sees("Reroll"));
}

TEST_F(Crafting, ALateRecyclingClosesTheDialogOfItsItem) {
  server.Behave({.seconds = 4});
  ui.Tap("RecyclingTab");
  TapItems({3});
  ui.Tap("RecyclingPage/Recycle");
  // The item is opened in the inventory about 3 seconds after the tap, while the answer takes 4.
  // So the dialog stands open with all 4 items still there when the recycling arrives.
  ui.Seconds(2.5f);
  ui.Tap("Leave");
  ui.Seconds(0.5f);
  TapItems({3});
  ASSERT_TRUE(ui.WaitFor("itemDetailPopup/Controls/Upgrade"));
  EXPECT_EQ(Items(), 4u);
  EXPECT_TRUE(ui.Until([] { return Items() == 3; }));
  ui.Seconds(0.5f);
  EXPECT_FALSE(ui.Find("itemDetailPopup")) << "its buttons would do nothing";
}

TEST_F(Crafting, ARenewalWithoutAReplyDoesNotEndInSilence) {
  server.Give("co", 100);
  server.Guide([](const std::string& code) { return standin::Passage{.isAnswered = code != "a#"}; });
  ui.Tap("RenewTab");
  TapItems({3});
  const auto complains = [] { return ToastSays(engine::Texts::Of("network-offline")); };
  // The condition is expected to run out, so each turn also lets 2.5 seconds pass. The second tap,
  // with the first still unanswered, must not bring the complaint early either.
  for (int taps = 0; taps < 2; ++taps) {
    ui.Tap("Reroll");
    EXPECT_FALSE(ui.Until(complains, 2.5f)) << "the answer may still come";
  }
  EXPECT_TRUE(ui.Until(complains, 15));
}

TEST_F(Crafting, ThreeStonesMergeIntoAHigherOneOnABadLine) {
  const NetworkTrouble slow = MakeLineBad();
  ui.Tap("MergeTab");
  ui.Tap("MergePage/Stone1");
  EXPECT_EQ(ui.TextOf("Odds"), "") << "two are too few";
  ui.Tap("MergePage/Stone3");
  // This gives the chosen stones back: the count reads 4 again, and they have to be chosen anew
  // before the odds show.
  ui.Tap("Left/Stone3");
  EXPECT_EQ(ui.TextOf("MergePage/Stone3"), "4");
  ui.Tap("MergePage/Stone3");
  EXPECT_EQ(ui.TextOf("Odds"), "<sprite=5> 70%\t<sprite=6> 20%\t<sprite=7> 10%");
  ui.Seconds(1.3f);
  ui.Picture("craft_merge");
  ui.Tap("MergePage/Merge");
  ui.Seconds(2);
  ui.Back();
  ui.Tap("Leave");
  UpgradeUIController::Instance()->OnWingCellClick();
  ui.Seconds(0.6f);
  ui.Picture("craft_materials");
  EXPECT_EQ(ui.TextOf("Materials/Stone3"), "x1");

  LogInAgain();
  EXPECT_EQ(server.Number("Stone3"), 1);
  // Chance decides which of the three higher stones comes out, so their sum is checked.
  EXPECT_EQ(server.Number("Stone4") + server.Number("Stone5") + server.Number("Stone6"), 1);
}

}  // namespace
}  // namespace game::ships
