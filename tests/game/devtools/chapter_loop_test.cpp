// The loop around the run, by touches alone and without a server. The game is killed after every step.
#include <filesystem>

#include "engine/file/files.h"
#include "game/battle/field/run_stats.h"
#include "game/battle/survivor/skills/skill_manager.h"
#include "game/state/chapter/gear/equipment_manager.h"
#include "game/state/chapter/missions/mission_manager.h"
#include "game/state/chapter/run_start.h"
#include "game/state/chapter/shop/chapter_shop_manager.h"
#include "game/state/chapter/talents/talent_manager.h"
#include "game/ui/popups/canvas_popup.h"
#include "tests/game/devtools/piloted.h"
#include "tests/game/online.h"

namespace game::chapter {
namespace {

// Keeps the game and its driver in optionals, so that one test can end the game and launch it
// again on the same data. The device folder is what the game writes to; the disk folder holds the
// copy taken at the moment of a kill.
struct ChapterLoop : testing::Test {
  TestFolder device{"loop"}, disk{"loop-disk"};
  std::optional<engine::Game> game;
  std::optional<Driver> ui;
  uint64_t launches = 0;

  ChapterLoop() { Launch({}); }

  void Launch(engine::Clock::Manual clock) {
    // The seed grows with each launch, so a restarted game does not draw the same random numbers
    // again. The clock comes from the caller, which lets time go on across a kill.
    game.emplace(engine::GameOptions{.data = device.path, .seed = ++launches, .manualClock = clock});
    ui.emplace(*game);
    game->Add<engine::Screen>(engine::ScreenOptions{.window = false});
    game->Add<engine::Collisions>();
    game->Add<engine::Touches>();
    PrepareApp(*game);
    game->Load("Home");
    ui->Seconds(1.5f);
  }
  // What the game would save while it closes is lost.
  void Kill() {
    // Checks that the step before it was saved completely, and that the restart pays nothing by
    // itself. So call it only when no payment is due at the next home; otherwise use EndAtOnce,
    // which compares nothing.
    const std::string before = Belongings();
    EndAtOnce();
    EXPECT_EQ(Belongings(), before);
  }
  void EndAtOnce() {
    engine::Clock::Manual clock = *game->clock.manual;
    // The new game starts its clock anew, so the time reached so far is handed over as its
    // beginning. Without this, countdowns such as the shop's would jump back.
    clock.utc = game->clock.Utc();
    // Writes already under way are finished first, then the folder is copied while the game still
    // lives. Whatever it writes while closing goes to the old folder, which is removed before the
    // copy takes its place.
    engine::Files::Get().Finish();
    std::filesystem::copy(device.path, disk.path, std::filesystem::copy_options::recursive);
    game.reset();
    std::filesystem::remove_all(device.path);
    std::filesystem::rename(disk.path, device.path);
    Launch(clock);
  }
  static std::string Belongings() {
    // Gear and materials are written out in full, so a changed level or a doubled item shows up as
    // well as a changed amount.
    return engine::Format(
        "gold {0}, gems {1}, energy {2}, points {3}, talents {4}, {5} {6}", Has(CurrencyType::Gold),
        Has(CurrencyType::Crystal), Has(CurrencyType::Energy), Points(), TalentManager::Instance()->Data().dS,
        engine::ToJson(Gear().equipmentData).Write(), engine::ToJson(Gear().materialData).Write());
  }

  static EquipmentManager& Gear() { return *EquipmentManager::Instance(); }
  static int Has(CurrencyType type) { return ChapterCurrency::Get(type); }
  static int Points() { return ChapterMissionManager::Instance()->GetPoint(MissionPeriod::Daily); }
  void Open(const std::string& tab) {
    ui->Tap(tab + "Tab");
    ui->Seconds(0.7f);
  }
  void Press(const std::string& offer) {
    ui->ScrollTo(offer);
    ui->Tap(offer);
  }
  void TakeReward(const std::string& picture) {
    ui->WaitFor("DialogReward/Line0", 8);
    ui->Seconds(1);
    ui->Picture(picture);
    ui->Back();
    ui->Seconds(0.4f);
  }
  void StartRun() {
    ui->Tap("Play/Button");
    ui->WaitFor("PauseButton", 15);
  }
};

TEST_F(ChapterLoop, NothingIsLostOrDoubledAndTheNextRunHasIt) {
  StartRun();
  ui->Seconds(3);
  ChapterGameplayManager::Instance()->Time = 300;  // the first milestone
  // The comma hits the ship on each try and then looks for the button, so a hit that comes too
  // early or is warded off is simply repeated.
  ASSERT_TRUE(ui->Until([] { return Ship()->TakeHit(1e6f), Driver::Sees("GiveUp"); }, 15));
  ui->Tap("GiveUp");
  ui->WaitFor("Next/Button", 15);
  ui->Tap("Next/Button");
  ASSERT_TRUE(ui->Until([this] { return game->scenes.ActiveName() == "Home"; }, 10));
  ui->Seconds(2);  // a new adventure level is paid now
  Kill();

  ui->Tap("Milestones");
  ui->Tap("ChapterRewardPopUp/Claim");
  EXPECT_TRUE(Gear().isEnoughRecipe(EItemType::Weapon, GetCostToUpgrade(2).recipes));
  const int goldOfTheRun = Has(CurrencyType::Gold);
  // Killed between the claim and its dialog: the recipes are already owned, and the next launch
  // still has to show them, which TakeReward waits for.
  Kill();
  TakeReward("after_kill");

  ui->Tap("HomePanel/Missions");
  ui->Tap("Row0/Claim");
  EXPECT_GT(Points(), 0);
  Kill();

  // Killed in the middle of the show.
  Open("Shop");
  ui->Picture("shop");
  Press("RareCrate/Watch");
  ui->WaitFor("CrateOpening/Continue", 10);
  ui->Picture("crate");
  EXPECT_EQ(ui->TextOf("CrateOpening/Name"), "Light Blade");
  // The blade is in the bag before its show has ended; the gear tab below finds it there after
  // several more launches.
  Kill();

  const int gems = Has(CurrencyType::Crystal);
  ui->Tap("TopBar/Gems");
  ui->Seconds(0.7f);
  ui->Picture("shop_gems");
  ui->Tap("gem499/Buy");
  ui->Tap("Purchase/Yes");
  TakeReward("gems");
  EXPECT_FALSE(ui->Find("gem499/Double"));
  EXPECT_EQ(Has(CurrencyType::Crystal), gems + 1000);
  Kill();

  ui->Tap("TopBar/Gold");
  ui->Seconds(0.7f);
  ui->Picture("shop_gold");
  ui->Tap("Stall1/Buy");
  TakeReward("gold");
  Kill();

  Open("Shop");
  Press("Slot3/Buy");
  TakeReward("recipes");
  EXPECT_TRUE(ui->Find("Slot3/SoldOut"));
  ui->Picture("shop_sold_out");
  ui->ScrollTo("RareCrate/Watch");
  // The countdown of 24 hours began when the crate was opened above. It has survived three kills
  // since then, and only the first minute of it has been started.
  EXPECT_EQ(ui->TextOf("RareCrate/Time"), "Free in: 23h 59m");
  ui->Picture("shop_countdown");
  Kill();

  Open("Gear");
  ui->Tap("Bag/LightBlade");
  ui->Tap("ChapterItemDetail/Upgrade");
  EXPECT_EQ(ui->TextOf("LevelOf"), "Lv 2/10");
  ui->Seconds(0.5f);
  ui->Picture("detail");
  ui->Tap("Equip");
  ui->Seconds(0.5f);
  ui->Picture("gear");
  EXPECT_EQ(ui->TextOf("WeaponSlot/Level") + " " + ui->TextOf("Attack/Value"), "Lv. 2 115");
  Kill();

  Open("Talents");
  Press("G1/Sub0/Face");
  const int goldBeforeTalent = Has(CurrencyType::Gold);
  ui->Tap("Upgrade/Unlock");
  // The talent's price is the gold before minus the gold after. Together with the price of the
  // upgrade to level 2 it must not exceed what was owned after the first run and its milestone.
  EXPECT_GE(goldOfTheRun, goldBeforeTalent - Has(CurrencyType::Gold) + GetCostToUpgrade(2).gold)
      << "the first run pays for a talent and an upgrade";
  EXPECT_EQ(TalentManager::Instance()->Data().dS, 1);
  Kill();

  const int energy = Has(CurrencyType::Energy);
  ui->Tap("TopBar/Energy");
  ui->Tap("ByGem/Buy");
  EXPECT_EQ(Has(CurrencyType::Energy), energy + 15);
  // The energy is paid and saved at once, but its dialog has not been read, so it appears after
  // the restart.
  Kill();
  TakeReward("energy");

  // What the home promises as attack and health is kept as text and compared with the values of
  // the real ship in the next run, with the blade, its upgrade and the talent included.
  const std::string promised = ui->TextOf("Attack/Value") + " " + ui->TextOf("Health/Value");
  StartRun();
  ui->Seconds(3);
  const ShipSurvivorSkillManager& skills = *ShipSurvivorSkillManager::Instance();
  EXPECT_TRUE(skills.Owns(*skills.skillLibrary->GetWeaponSO(EItemName::LightBlade)));
  EXPECT_EQ(engine::Format("{0} {1}", RunStats()->BaseDamage(), ShipPowers()->HealthMax()), promised);
}

TEST_F(ChapterLoop, AClosedTrialGoesOnForNothingAndBesideItsDeadShipItPaysOnceAsALostOne) {
  const int energy = Has(CurrencyType::Energy);
  ASSERT_TRUE(StartTrial(0, 2));
  ui->WaitFor("PauseButton", 15);
  ui->Drag({360, 300}, {400, 300});  // the waves wait for it
  // A run can be continued only once its save says that it has begun, so the game must not be
  // closed before that.
  ASSERT_TRUE(ui->Until([] { return ChapterSavingManager::GetPlayingData().HasBegun(); }, 10));
  EndAtOnce();
  ui->WaitFor("ContinuePlayingPopUp/Confirm");
  EXPECT_EQ(ui->TextOf("ContinuePlayingPopUp/Trial"), "Moberth-Apex");
  ui->Tap("ContinuePlayingPopUp/Confirm");
  ui->WaitFor("PauseButton", 15);
  EXPECT_EQ(GameManager::Instance()->modePlay, GamePlayMode::Trial);
  EXPECT_EQ(GameManager::Instance()->trialModePlay, TrialModePlay::CRAZY);
  // The energy was paid when the trial started; continuing it must not cost a second time.
  EXPECT_EQ(Has(CurrencyType::Energy), energy - kRunEnergy);

  ASSERT_TRUE(ui->Until([] { return Ship()->TakeHit(1e6f), Driver::Sees("GiveUp"); }, 15));
  EXPECT_EQ(ui->Find("SaveMe/Item")->Get<engine::FadeGroup>()->grey, 1) << "none is owned";
  ui->Picture("run_revive");
  const int gold = Has(CurrencyType::Gold);
  // The game ends while the revive offer is open. The next launch settles the trial as lost: gold
  // is paid and no continuing is offered. The Kill after it shows that a further launch pays
  // nothing more.
  EndAtOnce();
  EXPECT_GT(Has(CurrencyType::Gold), gold);
  EXPECT_FALSE(ui->Find("ContinuePlayingPopUp"));
  Kill();
}

TEST_F(ChapterLoop, WhoeverGivesUpARunReadsWhatGoldADefeatWouldPay) {
  const std::string loss = "Lost if you stop here: 3,840 gold";
  StartRun();
  ui->Drag({360, 300}, {400, 300});  // the waves wait for it
  ASSERT_TRUE(ui->Until([] { return ChapterSavingManager::GetPlayingData().HasBegun(); }, 10));
  ui->Back();
  ui->Tap("Pause/Panel/Body/Home");
  EXPECT_EQ(ui->TextOf("Confirm/Lost"), "Lost if you stop here: 2,500 gold") << "nothing is found yet";
  ui->Back();
  // The defeat alone pays 2,500, and 1,340 found gold makes it 3,840, the number in the text
  // above.
  GameEventManager::TriggerIntEvent(EventString::Gold, 1340);
  ui->Tap("Pause/Panel/Body/Home");
  EXPECT_EQ(ui->TextOf("Confirm/Lost"), loss);
  ui->Seconds(0.3f);
  ui->Picture("run_leave");

  // The save is a copy, so it has to be handed back and then written to the disk; EndAtOnce would
  // lose it otherwise. The dialog after the restart has to reach the same sum from the saved gold
  // alone.
  PlayingSaveData save = ChapterSavingManager::GetPlayingData();
  save.gold = 1340;
  ChapterSavingManager::SetPlayingData(save);
  ChapterSavingManager::SavePlayingData();
  EndAtOnce();
  ui->WaitFor("ContinuePlayingPopUp/Decline");
  ui->Picture("run_continue");
  EXPECT_EQ(ui->TextOf("ContinuePlayingPopUp/Lost"), loss);
}

TEST_F(ChapterLoop, CratesShowEachItemAndWhatIsGainedCanBeWorn) {
  Open("Shop");
  Press("Slot2/Buy");
  ui->Seconds(0.4f);
  ui->Picture("shop_no_gems");
  EXPECT_FALSE(ui->Find("Slot2/SoldOut"));
  Press("Pack/Buy");
  ui->Tap("Purchase/Yes");
  TakeReward("pack");
  EXPECT_FALSE(ui->Find("Content/Pack"));

  ChapterVelmOther::Hubs().evtOpenTabShopByEvent.Raise(ShopGroup::SupplyBox);
  ui->Seconds(0.5f);
  ui->Picture("shop_crates");
  ui->Tap("MythCrate/ByKey");
  ui->Seconds(0.3f);
  ui->Picture("crate_flying");
  // A crate in flight locks the back button, so this press must change nothing, and Continue still
  // has to appear.
  ui->Back();
  ui->WaitFor("CrateOpening/Continue");
  ui->Tap("CrateOpening/Continue");
  ui->Seconds(0.5f);
  EXPECT_FALSE(ui->Find("CrateOpening") || BackSystem::Instance()->isLock());
  EXPECT_EQ(ui->TextOf("MythCrate/ByKey"), "1/1");

  // With two fingers, two crates open at once.
  const Item prize = GetItemSpecial(EItemRarity::Unique1, EItemName::ElementalArmor);
  // Both crates lock the back button at the same time. The lock has to hold until the second one
  // is closed, and be gone after that.
  for (int crate = 0; crate < 2; ++crate)
    CanvasPopup::instance()->Show("ShowCrateOpening", CrateOpening{.items = {prize}, .locksBack = true});
  ui->Seconds(0.3f);
  EXPECT_TRUE(engine::Pictures::Find("crates/rare/4-unique/lid").texture->Loaded()) << "it would blink";
  ui->WaitFor("CrateOpening/Continue");
  CanvasPopup::instance()->ShowSample("dialogconfirm");
  ui->Seconds(1);
  // The first press closes the dialog on top. The second meets only the crates, and both must
  // remain.
  for (int press = 0; press < 2; ++press) ui->Back(), ui->Seconds(0.5f);
  EXPECT_EQ(BackSystem::Instance()->getPopupAliveCount(), 2)
      << "back closes a dialog over them, and no crate";
  for (int crate = 0; crate < 2; ++crate) {
    ui->WaitFor("CrateOpening/Continue");
    ui->Tap("CrateOpening/Continue");
    ui->Seconds(0.5f);
  }
  EXPECT_FALSE(ui->Find("CrateOpening") || BackSystem::Instance()->isLock());

  ChapterCurrency::Change(CurrencyType::Crystal, 2860);
  ui->ScrollTo("Supplies/Headline");
  ui->Picture("shop_supplies");
  Press("BuyTen");
  for (int item = 1; item <= 10; ++item) {
    ui->WaitFor("CrateOpening/Continue");
    // Ten items come one after another in the same show, and the counter has to name each place,
    // from 1/10 to 10/10.
    EXPECT_EQ(ui->TextOf("CrateOpening/Count"), std::to_string(item) + "/10");
    if (item == 10) ui->Picture("crate_tenth");
    ui->Tap("CrateOpening/Continue");
    ui->Seconds(0.1f);
  }

  Gear().AddItemToBag(GetItemSpecial(EItemRarity::Unique1, EItemName::ElementalArmor));
  Open("Gear");
  ui->Picture("gear_full");
  EXPECT_TRUE(ui->Find("ArmorSlot/Notice"));
  ui->Tap("Bag/ElementalArmor");
  ui->Tap("ChapterItemDetail/Upgrade");
  ui->Picture("detail_unique");
  EXPECT_EQ(ui->TextOf("LevelOf"), "Lv 1/90") << "without recipes";
  ui->Tap("Equip");
  EXPECT_FALSE(ui->Find("ArmorSlot/Notice"));
  ui->Tap("ArmorSlot");
  ui->Tap("Unequip");
  // Back at the ship's own health: taking the armor off leaves nothing of its bonus behind.
  EXPECT_EQ(ui->TextOf("Health/Value"), "100");
}

TEST_F(ChapterLoop, TheLastPieceOfALongBagCanBeReached) {
  const auto cheats = engine::Templates::Get().Build(
      "cheats",
      engine::Json::Parse(
          R"({"ChapterCheats": {}, "Frame": {}, "Button": {"onClick": "^ChapterCheats.CheatAllItem"}})"));
  // The click is raised directly, since this button is only built to call the cheat and is not
  // meant to be touched. It fills the bag so far that its last piece lies beyond the screen.
  cheats->Get<engine::Button>()->onClick.Raise();
  Open("Gear");
  ui->Picture("gear_all");
  // Press scrolls before it taps. That the piece can then be equipped proves that the scrolling
  // brought it fully within reach.
  Press("Bag/ElementalGloves");
  ui->Tap("Equip");
  EXPECT_EQ(ui->TextOf("GloverSlot/Level"), "Lv. 1");
}

}  // namespace
}  // namespace game::chapter
