// A new player's journey from the first start to every mode and every screen, by touch against the stand-in.
// Nights are skipped and battles cut short, with the experience of their skipped turns. Nothing else is
// opened or granted from outside.
//
// A new dialog or scene fails this test until a chapter leads to it, or kWithoutWayIn says why none does.
// With STARVEIL_JOURNEY=1 and STARVEIL_PICTURES=FOLDER it leaves a picture of each step, which takes minutes.
#include "engine/asset/downloads.h"
#include "game/battle/modes/side/flow.h"
#include "game/state/progress/level_data_runtime.h"
#include "game/state/ships/chests/chest_manager.h"
#include "game/state/ships/ship_data_manager.h"
#include "game/ui/popups/popup_table.h"
#include "tests/game/devtools/traveller.h"
#include "tests/game/expected_errors.h"
#include "tests/game/pvp_match.h"

namespace game::journey_test {
using enum SceneName;
using engine::TimeSpan;

// Each entry pairs a dialog or scene with the reason why no chapter reaches it.
// NothingIsLeftUnseen checks it both ways: the name must still exist, and no chapter may have seen
// it, so an outdated excuse fails as well.
const std::map<std::string, const char*> kWithoutWayIn = {
    {"Intro", "a name without a scene"},
    {"DialogTalentUnlocking", "the talents are the chapter's, which are open from the start"},
    {"dialogtalenthow", "the talents' tab explains itself"},
    {"DialogEventListUnlocking", "the event list is open from the start"},
    {"RewardChapterHomePopUp", "the button opens the same dialog as ChapterRewardPopUp"},
    {"activeBattlePass", "the battle pass has it as a panel of its own"},
    {"PrepareToPlayLevel", "the map opens DialogPlayCampaign in its place"},
    {"DailyChallengePrepare", "the map opens DialogPlayDailyChallenger in its place"},
    {"SelectShipPopup", "only those two older dialogs open it"},
    {"BuyPopup", "only those two older dialogs open it"},
    {"rescueReward", "the rescue mode has no chest"},
    {"fusePopup", "items are fused on the hangar's crafting page"},
    {"hlwPopUp", "assets/config/SeasonalEvent.json chooses Christmas"},
    {"hlwMultipleExchange", "the seasonal exchange trades one at a time"},
};

// The chapters are methods of one fixture and run as one long test. Each starts where the one
// before stopped, with its progress, scene and open dialogs, so moving or shortening one can break
// those that follow. The helpers at the end carry the steps they share.
struct Journey : Traveller {
  // --- The first day ---

  void TheFirstRunIsLost() {
    StartOnASlowLine();
    Reach(NEW_Gameplay);
    Await("the run", [] { return Driver::Sees("PauseButton"); });
    Fly(6);
    Press("PauseButton");
    Press("Statistic");
    Press("Share/Close");
    Press("Resume");
    BeShotDown("GiveUp");
    Press("GiveUp");
    Go("Next/Button", Home);
    Close("DialogLevelReward");
  }

  void TheChaptersHomeIsLookedOver() {
    Look("HomePanel/Missions", "DialogMission");
    Open("HomePanel/Planets", "SelectChapter");
    // The missing way to the fleet is only meaningful once the dialog has drawn its buttons, so
    // one of them is awaited first.
    ui->WaitFor("SelectChapter/Select");
    EXPECT_FALSE(Driver::Sees("ToFleet"));
    Close("SelectChapter");
    Look("HomePanel/Milestones", "ChapterRewardPopUp");
    Look("HomePanel/Patrol", "PatrolPopUp");
    // Open leaves the dialog standing, so that a day within it can be looked at before it is
    // closed.
    Open("HomePanel/Daily", "DailyRewardPopUp");
    Look("Week/Day1", "DialogRewardBrin");
    Close("DailyRewardPopUp");
    Look("TopBar/Energy", "DialogBuyEnergy");
    Open("TopBar/Settings", "settingPanel");
    Look("Language/Choose", "DialogLanguage");
    Close("settingPanel");
    Look("HomePanel/Bag", "MyBagPopUp");
    Press("TalentsTab");
    Look("G1/Sub0/Face", "Upgrade");
    Press("GearTab");
    Look("Bag/HitechGun", "ChapterItemDetail");
    Press("ShopTab");
    Look("RareCrate/Watch", "CrateOpening");
    Press("HomeTab");
  }

  void AnInterruptedRunIsWonAndOpensTheTrials() {
    Go("Play/Button", NEW_Gameplay);
    Fly(10);
    // The run is broken off after ten seconds without pausing, so the next start has something to
    // offer for continuing.
    StartAgainAfter(TimeSpan::Minutes(5));
    Meet("ContinuePlayingPopUp");
    Go("ContinuePlayingPopUp/Confirm", NEW_Gameplay);
    ui->WaitFor("Hints/Advice", 15);  // until the fleet's first stage is passed, each start teaches steering
    ui->TapAt({360, 640});
    WinRun();
    Close("ChapterUnlocked");
    Press("TrialsTab");
    Open("Row0/Survival", "ArenaPlay");
    Go("ArenaPlay/Start", NEW_Gameplay);
    WinRun();
    Press("TrialsTab");
    // The same button that opened the trial before the win now hands out its reward.
    Look("Row0/Survival", "DialogReward");
    Press("HomeTab");
  }

  void TheFleetTeachesFlyingAndTheHangar() {
    Go("ToFleet", NEW_Gameplay);
    ui->Seconds(9);
    ui->Drag({360, 200}, {400, 240});
    Win();
    LeaveResult();
    WinStagesUpTo(3);
    // The stage after the third is flown by hand, because its win leads into the hangar's lesson
    // and not back to the map, where LeaveResult would wait.
    Go("DialogPlayCampaign/Play", NEW_Gameplay);
    Win();
    // The lesson accepts its lit buttons one after another, so the order is part of the test.
    for (const char* lit : {"Upgrade", "UpgradeShip", "InventoryTab", "Item", "Upgrade", "Equip"})
      Press(std::string("KtTutCanvas/") + lit);
    Await("the lesson's last step", [] { return Driver::Sees("KtTutCanvas/Back"); });
    ui->Back();  // walks out of it, so the home points the way
    Reach(Home);
    Go("KtTutCanvas/Campaign", NEW_SelectLevel);
    Meet("DialogPlayCampaign");
    AwaitLesson();
    Press("Boosters/Power");
  }

  void StageFiveBringsAShipARatingAndTheShop() {
    Go("DialogPlayCampaign/Play", NEW_Gameplay);
    PauseAndResume();
    Win();
    // Met before LeaveResult, which would skip the wheel and leave its free turn unseen.
    Meet("spinEndGame");
    Look("spinEndGame/Free", "dialogreward");
    LeaveResult();

    Meet("dialograte");
    // Both checks state what the next lessons need, so a failure names the cause and not just a
    // button that never came.
    EXPECT_GE(ships::ChestManager::ChestRareCount(), 1) << "the shop's lesson needs a rare key";
    EXPECT_TRUE(ShipDataManager::GetShipUnlock(ShipIndex(1))) << "the next lesson needs ship 2";
    Close("dialograte");
    Meet("DialogPlayCampaign");
    AwaitLesson();
    for (const char* lit : {"DialogPlayCampaign/Ship", "DialogSelectShip/Ship2", "DialogSelectShip/Select"})
      Press(lit);
    // Ships are numbered from 1 here but indexed from 0 above: ShipIndex(1) and the value 2 are
    // the same ship.
    EXPECT_EQ(GameManager::ShipUsing().value, 2);
    Look("Boosters/Bomb", "DialogBuyBooster");
    Look("Boosters/Super", "DialogBuySupperBooster");
    Close("DialogPlayCampaign");

    Go("TopBar/Back", Home);
    Meet("DialogShopUnlocking");
    Open("Dock/Shop", "dialogInapp");
    Look("RareChest/Key", "chestOpen");
    Look("RareChest/Info", "infoChestNormal");
    Look("MythChest/Info", "infoChestMyth");
    Look("SetChest/Info", "infoSetWinter");
    Look("SetChest/Detail", "detailSetWinter");
    Close("dialogInapp");
  }

  void TheFleetsHomeIsLookedOver() {
    // Each pair names a button of the fleet's home and the dialog it must open; a new button joins
    // by its pair.
    for (const auto& [button, dialog] : {std::pair{"Left/Video", "dailyvideo"},
                                         {"Left/Christmas", "christmasPopUp"},
                                         {"Right/OnlineReward", "onlineReward"},
                                         {"Right/SevenDays", "7DaysLogin"},
                                         {"Safe/ticker", "eventListPopUp"},
                                         {"Dock/Quests", "dailyQuestPopUp"},
                                         {"Dock/DailyGift", "dailyGift"},
                                         {"TopBar/Energy", "buyEnergy"}})
      Look(button, dialog);
    Open("Safe/BattlePass", "battlePass");
    Press("Premium/Close");  // what a season's first visit offers
    Close("battlePass");
    LookInto("Left/Newbie", "newbiePopUp", {{"Chests/Chest3", "dialogRewardInfo"}});
    LookInto("Dock/Spin", "spinPopUp", {{"NormalPage/Slot0", "dialogiteminfo"}});
    LookInto("TopBar/Profile", "profilePopUp",
             {{"Head/Pen", "changeNamePopUp"}, {"Head/Avatar", "dialogavatar"}});
    LookInto("Bar/Service", "panelService",
             {{"Entries/Mail", "mailSystemPopUp"}, {"Entries/Code", "giftCodePopup"}});
  }

  // --- The second day ---

  void StageTenOpensBossesAndHeroicStages() {
    ComeBackTomorrow();
    Meet("DialogBattlePassUnlocking");
    Go("Play/Campaign", NEW_SelectLevel);
    WinStagesUpTo(10);
    // The dialog was met on the way by LeaveResult, so only the record of seen dialogs can still
    // tell.
    EXPECT_TRUE(seen.contains("unlockedNewShipEndGame") && ShipDataManager::GetShipUnlock(ShipIndex(2)));
    ClearTheMap();

    EnterLaterMode("Boss");
    Press("BossGroup/Previous");
    Open("BossGroup/Fight", "DialogPlayBossMode");
    WinFrom("DialogPlayBossMode/Play");

    EnterLaterMode("Heroic");
    Open("Stage1/Top", "PrepareHeroic");
    WinFrom("PrepareHeroic/Play");
    Look("HeroicGroup/Info", "heroicInfo");
    Look("HeroicGroup/Ranking", "heroicRanking");
    LookInto("HeroicGroup/Pass", "heroicReward", {{"Activate", "heroicActive"}});
    Press("TabBar/Campaign");
  }

  void TheMapsChallengesAreTried() {
    Look("Tab/Stations", "dcListPopup");
    Look("Events/MainStageEvent", "eventMainStagePopUp");
    Look("CampaignGroup/Help", "loseStreakPopUp");
    // The map may stand at a later page after ten stages, and the first stage lies on the first.
    Press("Dots/Dot0");
    Open("Points/Level1", "DialogPlayCampaign");
    Press("Modes/Normal");
    Open("Sweep/AutoPlay", "selectPlayOptionPopUp");
    Press("selectPlayOptionPopUp/Skip");
    Look("selectPlayOptionPopUp/Claim", "dialogreward");
    ClearTheMap();
    Open("Page/Station", "DialogPlayDailyChallenger");
    WinFrom("DialogPlayDailyChallenger/Play");

    // These two modes are won by time, so moving the clock to its maximum ends them at once.
    for (const char* timed : {"Survival", "Protect"}) {
      ChooseSideMode(timed);
      Press("dcPlay/Play");
      side::GameplayFlowManagerAbstract& flow = FlySideMode();
      flow.TimeCount = flow.TimeMax;
      Go("Result/Next", NEW_SelectLevel);
    }
    // These two are left by losing, so between them the loops cover the pause, the defeat and the
    // victory of side modes.
    for (const char* counted : {"Rescue", "Bomb"}) {
      ChooseSideMode(counted);
      FlySideMode();
      PauseAndResume();
      BeShotDown("Result/Next");
      Go("Result/Next", NEW_SelectLevel);
    }
    Press("TabBar/DailyChallenge");
    for (const char* tab : {"ShopTab", "ModesTab"}) Press(tab);
    Look("Survival/Chest", "survivalReward");
    LookInto("Protect/Chest", "protectedReward", {{"Row0/Claim", "dialogRewardBigger"}});
  }

  // --- The third day ---

  void StageTwentyOpensTheRestOfTheHome() {
    ComeBackTomorrow();
    Go("Play/Campaign", NEW_SelectLevel);
    WinStagesUpTo(20);
    ClearTheMap();
    Go("TopBar/Back", Home);
    Close("pvpNew");
    Look("Right/Chat", "chatPopup");
    Look("Right/Ranks", "leaderboard");
    Look("BlackMarket", "DialogMysticShop");
    Look("Left/UserLevel", "eventUserLevelPopUp");
    Look("Left/SpendGem", "eventSpendGemPopUp");
    LookInto("Left/Purchase", "eventPurchasePopUp", {{"Sum/Info", "eventPurchaseInfo"}});
    Look("Right/FirstPurchase", "DialogFirstIapReward");
    Look("Safe/PiggyBank", "piggybank");
  }

  void TheHangarHoldsWhatTheStagesGave() {
    Go("Dock/Hangar", Upgrade);
    Press("ShipTab");
    Look("Chips/StatInfo", "dialogstatdescription");
    Look("Chips/Durability", "shipDamagedInfo");
    Press("Icons/Ship2");
    // Four upgrades take the second ship from level 1 to 5. Each level is awaited before the next
    // press, so a press that was not taken shows up at its own level.
    for (int level = 2; level <= 5; ++level) {  // which opens a slot for a drone
      ui->Seconds(1);
      Press("Actions/UpgradeShip");
      Await("the upgrade", [=] { return ShipDataManager::GetShipLv(ShipIndex(1)) == level; });
    }
    Press("Icons/Ship1");
    Press("InventoryTab");
    LookInto("WeaponSlot", "itemDetailPopup", {{"Worn/Change", "changeItemPopup"}});
    Look("Header/Swap", "swapEquipmentPopup");
    Press("WingSlot");
    Look("WingList/WingFreezeEnemy", "wingDetailPopUp");
    Press("Header/Craft");
    for (const char* tab :
         {"RecyclingTab", "RenewTab", "MergeTab", "FusionTab", "Controls/Leave", "DroneTab"})
      Press(tab);
    Look("DroneList/Drone0", "droneDetailPopup");
    Press("ShipTab");
    Go("Actions/TryShip", NEW_Gameplay);
    Win();
    // A trial flight returns to the hangar and not to the map, so LeaveResult does not fit here.
    Reach(Upgrade);
    Go("Main/Back", NEW_SelectLevel);
  }

  void AStageWithoutNetworkEndsWithAShipsOffer() {
    OpenNextStage();
    Look("Drones/LeftSlot", "droneSelectionToPlayPopup");
    // The connection is cut before the battle, so that the result has to do without the server.
    GoOffline();
    WinFrom("DialogPlayCampaign/Play");
    EXPECT_TRUE(seen.contains("newShipEndGamePopUp"));
  }

  // --- The fourth day ---

  void AMatchIsFoughtInTheArena() {
    ComeBackTomorrow();
    // Now the world can arrive. This has to follow ComeBackTomorrow, whose restart sets the
    // failing download again.
    engine::Downloads::Made().Set(kLastWorld, {.bytes = kWorldBytes});
    Go("Safe/Arena", PvP_Room);
    Meet("downloadAssets");
    LookInto("Profile/Season", "pvpSeason", {{"Tracks/Plus", "pvpSeasonPacks"}});
    Open("Mode1v1", "pvpRoomChoice");
    Open("Public", "pvpArena");
    Look("pvpArena/Corner/Info", "pvpRules");
    for (const auto& [slot, ship] : {std::pair{"SlotA", "Ship1"}, {"SlotB", "Ship2"}, {"SlotC", "Ship3"}}) {
      Press(slot);
      Press(std::string("ShipList/") + ship);
      Press(ship + std::string("/Confirm"));
    }
    Open("pvpArena/Play", "pvpFinding");
    // Server and game are awaited in turn: the countdown phase, then the scene, then the start of
    // the match. A failed ASSERT leaves only this chapter.
    ASSERT_TRUE(AwaitPhase(protocol::PvP5StateEnum::WaitingCountdown));
    Reach(NEW_Gameplay_PvP);
    ASSERT_TRUE(AwaitStart(server));
    Await("the match", [] { return Driver::Sees("Top/Own"); });
    Fly(3);
    BeShotDown("Result/Next");
    Go("Result/Next", PvP_Room);
    Go("Lobby/Close", Home);
  }

  void StageThirtyBringsTheFrozenPack() {
    Go("Play/Campaign", NEW_SelectLevel);
    WinStagesUpTo(30);
    ClearTheMap();
    Go("TopBar/Back", Home);
    Look("FrozenPack", "showpackinhome");
  }

  void TheLoginRefusesTwiceAndThenLetsIn() {
    Open("Bar/Service", "panelService");
    Go("LogOut", NEW_Login);
    Look("Buttons/Kovo", "kovoAccount");
    for (const auto& [status, dialog] : {std::pair{5.f, "versionOutdate"}, {6.f, "forbidden_lock_user"}}) {
      server.Behave({.status = status});
      Look("Buttons/Guest", dialog);
    }
    server.Behave({});
    Go("Buttons/Guest", Home);
    // Thirty stages were won, so 31 shows that logging out and in lost no progress.
    EXPECT_EQ(NextStage(), 31);
  }

  void NothingIsLeftUnseen() {
    std::set<std::string> all;
    for (const PopupFacts& facts : PopupTable::All()) {
      // What remains are the dialogs meant for players. Scenes are added below, and the empty key,
      // which rows without a key share, is taken out.
      if (!facts.key.starts_with("test") && !facts.key.starts_with("example"))  // the developers' own
        all.insert(facts.key);
    }
    for (const SceneName scene : engine::AllValues<SceneName>()) all.insert(engine::NameOf(scene));
    all.erase("");
    for (const std::string& screen : all)
      EXPECT_TRUE(seen.contains(screen) || kWithoutWayIn.contains(screen)) << "no way led to " << screen;
    for (const auto& [screen, why] : kWithoutWayIn)
      EXPECT_TRUE(all.contains(screen) && !seen.contains(screen))
          << screen << ": no longer true that " << why;
    // Modes are checked apart from screens, as several of them are flown in the same scene.
    for (const GamePlayMode mode : engine::AllValues<GamePlayMode>())
      EXPECT_TRUE(modesFlown.contains(mode)) << "never flown: " << engine::NameOf(mode);
  }

  // --- What the chapters do again and again ---

  // The last world does not arrive by itself, so the arena has to ask for it.
  static constexpr char kLastWorld[] = "Chapter4";
  static constexpr int kWorldBytes = 20'000'000;
  void StartOnASlowLine() {
    SwitchOn();
    // A thousand failures outlast every attempt, so the world stays missing until the arena
    // chapter replaces this entry. It is set after each start, the first one and every restart.
    engine::Downloads::Made().Set(kLastWorld, {.bytes = kWorldBytes, .fails = 1000});
  }
  void StartAgainAfter(TimeSpan away) {
    // The clock moves before the restart, so the game wakes up to find the time gone by.
    PassTime(away);
    Restart();
    StartOnASlowLine();
    Reach(Home);
    // Returning only when online lets the chapters rely on the server from their first step.
    ASSERT_TRUE(TickUntil([] { return Login::Get().IsOnline(); }));
  }
  void ComeBackTomorrow() {
    StartAgainAfter(TimeSpan::Days(1));
    Rest();
    // A restart may open the chapter's home; the button is there only in that case.
    if (Driver::Find("ToFleet")) Press("ToFleet");
    Look("DialogOfflineReward/Claim", "dialogreward");
  }
  void PauseAndResume() {
    for (const char* button : {"PauseButton", "Resume"}) Press(button);
    Await("the battle to go on", [] { return !engine::Time().Paused(); });
  }
  void AwaitLesson() {
    Await("a lesson", [] { return Driver::Find("Popups/Tutorial"); });
  }
  // The place of the call is handed on to each step, so they all report the chapter's line and not
  // one in here.
  void LookInto(const char* control, const char* dialog,
                std::vector<std::pair<const char*, const char*>> further, Where where = Where::current()) {
    Open(control, dialog, where);
    for (const auto& [button, next] : further) Look(button, next, where);
    Close(dialog, where);
  }

  // A run leads back to Home with a level's prize, whereas a stage leads to the map; for that
  // there is WinFrom.
  void WinRun() {
    Win();
    Go("Next/Button", Home);
    Close("DialogLevelReward");
  }
  static int NextStage() { return progress::LevelDataRuntime::MaxLevelNormal(); }
  // Offers and the rating are waved away, until the map is free or suggests the next stage.
  void AwaitMap() {
    Reach(NEW_SelectLevel);
    // The map counts as free after 15 quiet rounds of 0.1 seconds, or at once when it suggests the
    // next stage. An offer that is closed starts the count again, because another may follow it.
    for (int calm = 0; calm < 15 && DialogOnTop() != "DialogPlayCampaign"; ++calm) {
      ui->Seconds(0.1f);
      const std::string dialog = DialogOnTop();
      if (dialog == "showpackinhome" || dialog == "dialograte") Close(dialog), calm = 0;
    }
  }
  void ClearTheMap() {
    AwaitMap();
    if (DialogOnTop() == "DialogPlayCampaign") Close("DialogPlayCampaign");
  }
  void OpenNextStage() {
    AwaitMap();
    // If the map has already suggested the stage, its dialog is open and nothing needs to be
    // tapped.
    if (DialogOnTop().empty()) Open("Points/Level" + std::to_string(NextStage()), "DialogPlayCampaign");
  }
  void WinStagesUpTo(int last) {
    // With stage 6 next, a call with 10 wins 6, 7, 8, 9 and 10. If the last is already won,
    // nothing happens.
    for (int stage = NextStage(); stage <= last; ++stage) {
      OpenNextStage();
      WinFrom("DialogPlayCampaign/Play");
      // Thrown rather than noted, since every later stage would fail for the same reason.
      if (NextStage() != stage + 1) throw Stuck("stage " + std::to_string(stage) + " did not count");
    }
  }
  void WinFrom(const char* playButton, Where where = Where::current()) {
    Go(playButton, NEW_Gameplay, where);
    Win(where);
    LeaveResult(where);
  }
  // The wheel comes by chance, a level's prize and a new ship when they are due.
  void LeaveResult(Where where = Where::current()) {
    // Takes one step at a time. Dialogs come first, as they lie over the button that leaves the
    // result, and the wheel is left by its own Skip.
    const auto moveOn = [this] {
      const std::string dialog = DialogOnTop();
      if (dialog == "spinEndGame")
        Press("spinEndGame/Skip");
      else if (!dialog.empty())
        Close(dialog);
      else if (Driver::Sees("Win/Next"))
        Press("Win/Next");
    };
    // The comma makes each round take a step and then answer no, so the scene is asked again in
    // the next round until the map has come.
    Await(
        "the map", [&] { return KtSceneSystem::IsScene(NEW_SelectLevel) || (moveOn(), false); }, where);
  }
  // A welcome and its gift greet the first visit.
  void EnterLaterMode(const std::string& tab) {
    // Fits the first visit only, because it insists on the welcome.
    Open("TabBar/" + tab, "dialogconfirm");
    Look("dialogconfirm/Ok", "dialogreward");
  }
  void ChooseSideMode(const std::string& row) {
    // The suggested stage's dialog would lie over the tab bar, so it is closed first.
    ClearTheMap();
    Press("TabBar/DailyChallenge");
    Press("Modes/" + row + "/Play");
  }
  side::GameplayFlowManagerAbstract& FlySideMode() {
    // Holds the address of the Instance function, not its result: there is no flow until the
    // battle has made one, so it is called again on every try.
    const auto flow = &side::GameplayFlowManagerAbstract::Instance;
    Await("the side mode", [=] { return flow() && flow()->IsPlaying(); });
    Fly(1);
    return *flow();
  }
};

TEST_F(Journey, LeadsFromTheFirstStartToEveryModeAndScreen) {
  // The last world's download is made to fail, so its error lines are expected for as long as this
  // object lives, which is the whole test.
  const ExpectedErrors lastWorldIsLate(
      [](std::string_view line) { return line.starts_with("Download dependencies async error! "); });
  // The order is the story itself: each day builds on the stages, ships and keys won before it,
  // and the check for unseen screens has to come last.
  TheFirstRunIsLost();
  TheChaptersHomeIsLookedOver();
  AnInterruptedRunIsWonAndOpensTheTrials();
  TheFleetTeachesFlyingAndTheHangar();
  StageFiveBringsAShipARatingAndTheShop();
  TheFleetsHomeIsLookedOver();

  StageTenOpensBossesAndHeroicStages();
  TheMapsChallengesAreTried();

  StageTwentyOpensTheRestOfTheHome();
  TheHangarHoldsWhatTheStagesGave();
  AStageWithoutNetworkEndsWithAShipsOffer();

  AMatchIsFoughtInTheArena();
  StageThirtyBringsTheFrozenPack();
  TheLoginRefusesTwiceAndThenLetsIn();
  NothingIsLeftUnseen();
}

}  // namespace game::journey_test
