// Boss mode and heroic mode against the stand-in, by touch.
#include "engine/file/preferences.h"
#include "engine/skeleton/skeleton.h"
#include "game/app/back_system.h"
#include "game/data/account/data_manager.h"
#include "game/data/currency/currency_data.h"
#include "game/meta/campaign/heroic/heroic_ui.h"
#include "game/meta/campaign/heroic/scroll_3d.h"
#include "game/meta/campaign/map/chapter_ui.h"
#include "game/state/liveops/heroic/heroic_manager.h"
#include "game/state/progress/boss_mode/boss_mode_manager.h"
#include "game/state/progress/level_data_runtime.h"
#include "game/state/progress/stages/stage_result.h"
#include "game/state/ships/durability.h"
#include "game/state/ships/equipment/inventory.h"
#include "game/state/ships/ship_data_manager.h"
#include "game/ui/notices/toasts.h"
#include "game/ui/popups/canvas_popup.h"
#include "protocol/messages/session.h"
#include "tests/game/online.h"
#include "tests/game/rewards.h"
#include "tests/game/screen_faults.h"
#include "tests/game/whole_app.h"

namespace game {
namespace {
namespace Bosses = progress::BossModeManager;
using liveops::HeroicManager;

// Plays the boss and heroic modes on the whole app with twelve stages passed and 50 energy.
// Results of battles are not fought out but handed to AddEndBonus through End and WinHeroic, which
// changes progress and rewards as a finished battle would. Tests then open a tab with Open, touch
// its controls and compare the screen, the player's currencies and what the server holds. Because
// wins and claims travel to the server, a test calls Settle or asks the server before it relies on
// them there.
struct LaterModes : OnlineTest {
  Driver ui{*game, Driver::Pace::WithServer};

  void SetUp() override {
    StartWholeApp(*game);
    ASSERT_TRUE(GoOnline());
    server.PassStages(12);
    // These mark the welcomes of the modes as seen, so no welcome dialog covers the tabs. A test
    // that wants the heroic one sets FVH back to 0.
    for (const char* welcomed : {"FVBM", "FVH"}) engine::Prefs().Set(welcomed, 1);
    CurrencyDataSystem::SetEnergy(50);
  }
  void Open(const std::string& tab) {
    game->Load("NEW_SelectLevel");
    ui.Seconds(0.3f);
    ui.Tap("TabBar/" + tab);
    // A second driver without the server's pace waits out the tip, which could otherwise cover a
    // control or spoil a picture.
    Driver alone(*game);  // the top bar's tip comes and goes
    alone.Seconds(2);
    ASSERT_TRUE(alone.Until([] { return !Driver::Sees("Bubble/Tip"); }, 15));
    alone.Seconds(0.6f);
  }
  void Picture(const std::string& name) {
    // The extra second passes just when pictures are wanted, so a test must not count on it for
    // its own timing.
    if (std::getenv("STARVEIL_PICTURES")) ui.Seconds(1), ui.Picture(name);
  }
  // Takes the result by value because AddEndBonus writes the rewards into it. The filled copy goes
  // back to the caller.
  static progress::StageResult End(progress::StageResult result) {
    progress::AddEndBonus(result);
    return result;
  }
  static void WinHeroic(int level) {
    // The time has a fraction on purpose: a later test expects 3'725'000 from the ranking, so the
    // 0.6 s has been dropped.
    End({.mode = GamePlayMode::Heroic, .level = level, .won = true, .timeCount = 3725.6f});
  }
  static GameManager& Battle() { return *GameManager::Instance(); }
};

TEST_F(LaterModes, EachDifficultyOfABossPaysItsFirstWinOnce) {
  using enum TrialModePlay;
  // The fights are played in this order against one boss, and stars is what stands after each. A
  // lost fight leaves -1, and a normal win after a crazy one keeps the three stars.
  const struct {
    TrialModePlay difficulty;
    bool won, paysFirstWin;
    int stars;
  } fights[] = {{NORMAL, false, false, -1}, {NORMAL, true, true, 1}, {NORMAL, true, false, 1},
                {HARD, true, true, 2},      {CRAZY, true, true, 3},  {CRAZY, true, false, 3},
                {NORMAL, true, false, 3}};
  // The saved text starts with a number but breaks off after it. The 7 has to survive, and what is
  // missing has to count as zero.
  DataManager::SendSetDataStringAsync("EarnedCrystalBM", "7 broken");
  for (const auto& fight : fights) {
    const auto result = End({.mode = GamePlayMode::BossMode,
                             .difficulty = fight.difficulty,
                             .level = 10,
                             .won = fight.won,
                             .allResourcesEarned = {{RewardItem::Gem, 2}}});
    // The flag is compared as a number: one entry for a first win, none otherwise.
    EXPECT_EQ(result.rewardEndBonus.size(), fight.paysFirstWin);
    EXPECT_EQ(result.Earned(RewardItem::Gold) > 100, fight.won);
    EXPECT_EQ(Bosses::GetBossModePlayable(1), fight.stars);
  }
  Bosses::IncreaseCrystalEarnInBossMode(8, 1, 5);  // no boss's level
  // Each boss has three numbers, one for each difficulty. Level 10 belongs to the second boss:
  // three normal wins at 2 gems give 6, one hard win 2 and two crazy wins 4. The lost fight adds
  // nothing, nor does level 8.
  EXPECT_TRUE(DataManager::GetDataString("EarnedCrystalBM").starts_with("7 0 0 6 2 4 0 "));
  EXPECT_EQ(progress::LevelDataRuntime::StarTotal(), 12 + 3);
}

TEST_F(LaterModes, OnlyAReachedBossIsFoughtAndOnlyOnAnOpenDifficulty) {
  // The first boss has its three stars and so a reward to take. The second has one star, which
  // opens Hard but not Crazy.
  Bosses::SetBossModePlayable(0, 3);
  Bosses::SetBossModePlayable(1, 1);
  Open("Boss");
  EXPECT_EQ(ui.TextOf("BossLevel"), "Boss 2 - Stage 10");
  EXPECT_EQ(ScreenFaults::Of(*ui.Find("BossGroup")), std::vector<std::string>{});
  Picture("boss_tab");
  // Twelve stages do not reach the third boss, so its page offers no fight.
  ui.Drag({560, 740}, {160, 740});
  EXPECT_TRUE(ui.WaitFor("NotReached"));
  EXPECT_FALSE(ui.Find("Fight"));
  Picture("boss_locked");

  ui.Tap("BossGroup/Previous");
  ui.Tap("BossGroup/Previous");
  ui.Tap("ThreeStars");
  TakeReward(ui);
  EXPECT_TRUE(ui.WaitFor("ThreeStars/Taken"));
  EXPECT_FALSE(Bosses::CanTakeThreeStarReward(0));

  ui.Tap("BossGroup/Next");
  // The fight must follow the boss that is named, not the figure still in the middle. The refusal
  // of Crazy below shows it, since the first boss would allow it.
  ui.Tap("Fight");  // while the carousel still rests on the boss with three stars
  ui.Tap("DialogPlayBossMode/Crazy");
  ui.Tap("DialogPlayBossMode/Play");
  EXPECT_EQ(engine::Objects().FindFirst<ToastObj>()->text->Words(), "Win the easier difficulty first");
  // Lets the first toast go, so that the search further down finds the one about the damaged ship.
  ui.Seconds(2);
  ui.Tap("DialogPlayBossMode/Hard");
  Picture("boss_dialog");
  EXPECT_TRUE(ui.Sees("Boosters/Super") && !ui.Sees("Boosters/Power")) << "there a ship has all its power";
  const int energy = CurrencyDataSystem::Energy();
  ships::ShipDamageManager::SetShipDamaged(ShipIndex(0), 80);
  ui.Tap("DialogPlayBossMode/Play");
  // A worn ship is refused before the price is taken. Once it is repaired the same button takes 6
  // energy and starts level 10 on Hard.
  EXPECT_EQ(CurrencyDataSystem::Energy(), energy);
  const auto* toast = engine::Objects().FindFirst<ToastObj>();
  ASSERT_TRUE(toast);
  EXPECT_EQ(toast->text->Words(), "Spaceship has been damaged, repair it before starting!");
  Picture("boss_ship_worn");
  ships::ShipDamageManager::SetShipDamaged(ShipIndex(0), 0);
  ui.Tap("DialogPlayBossMode/Play");
  EXPECT_EQ(CurrencyDataSystem::Energy(), energy - 6);
  EXPECT_EQ(std::tuple(Battle().modePlay, Battle().LevelPlay, Battle().trialModePlay),
            std::tuple(GamePlayMode::BossMode, 10, TrialModePlay::HARD));
}

TEST_F(LaterModes, ATabThatWasLeftWhileItsCarouselTurnedShowsTheBossThatItNames) {
  Open("Boss");
  // The place of the second figure in the strip shows where the carousel stands. It must be the
  // same after the broken turn, or name and figure would disagree.
  const auto place = [this] { return ui.PlaceOf(*ui.Find("Swipe/Strip")->Children().at(1)); };
  const engine::Vec2 shown = place();
  // The second tap leaves the tab before the turn has finished, so the carousel is stopped
  // halfway.
  for (const char* touched : {"BossGroup/Next", "TabBar/Campaign"}) ui.Tap(touched);
  ui.Seconds(0.3f);
  ui.Tap("TabBar/Boss");
  ui.Seconds(1);
  EXPECT_EQ(ui.TextOf("BossLevel"), "Boss 2 - Stage 10");
  EXPECT_EQ(place(), shown);
}

TEST_F(LaterModes, EveryBossIsShownAndHasItsEntry) {
  server.PassStages(80);
  // The remainder gives the bosses 0, 1, 2 and 3 stars in turn, so each state of the page gets
  // drawn.
  for (int boss = 0; boss < Bosses::TotalBoss; ++boss) Bosses::SetBossModePlayable(boss, boss % 4);
  Open("Boss");
  Driver alone(*game);
  for (int boss = 0; boss < Bosses::TotalBoss; ++boss) {
    SCOPED_TRACE(Bosses::NameOf(boss));
    alone.Tap("BossGroup/Next");  // the first step goes round the end
    alone.Seconds(0.55f);
    EXPECT_EQ(Bosses::Selected().CurrentBossLevelIndex, Bosses::LevelOf(boss));
    auto& figure = *ui.Find("Swipe/Strip")->Children().at(boss)->GetBelow<engine::Skeleton>();
    // The entry is checked about half a second after the step, while the attack is still playing
    // on track 1.
    EXPECT_EQ(figure.Playing(1), engine::Name("attack"));
    Driver::Picture("boss" + std::to_string(boss + 1));
  }
}

TEST_F(LaterModes, TheMapsBadgeShowsThePagesBoss) {
  Open("Campaign");
  campaign::ChapterUI::Instance()->SetBossDataUI(2);
  Picture("boss_badge");
  EXPECT_EQ(ui.TextOf("BigBossBadge/Name"), "SamuraiZ");
  EXPECT_TRUE(ui.Find("BigBossBadge/Star2"));
  EXPECT_FALSE(ui.Find("BigBossBadge/Star3"));
}

TEST_F(LaterModes, AFlungHeroicMapCoastsAndComesBackFromItsEnds) {
  Open("Heroic");
  campaign::KtScroll3D& scroll = *ui.Find("HeroicGroup/Map")->Get<campaign::KtScroll3D>();
  Driver alone(*game);
  // Returns how far the map went on after the finger was lifted, having checked that it came to
  // rest between its two ends.
  const auto fling = [&](float fromY, float toY) {
    using Kind = engine::InputEvent::Kind;
    for (int step = 0; step <= 6; ++step) {
      // Seven events, one to a tick: down, five moves, up. Spreading them over ticks gives the
      // finger the speed from which the map coasts.
      engine::Input::Get().Add({.kind = step == 0   ? Kind::Down
                                        : step == 6 ? Kind::Up
                                                    : Kind::Move,
                                .place = {30, std::lerp(fromY, toY, step / 6.f)}});
      game->Tick();
    }
    const float released = scroll.depth;
    alone.Seconds(2.5f);
    const float rested = scroll.depth;
    alone.Seconds(0.2f);
    // A further 0.2 s must not change the depth, which proves that the map has stopped and is not
    // just slow.
    EXPECT_EQ(scroll.depth, rested);
    EXPECT_TRUE(rested >= scroll.from && rested <= scroll.to) << rested;
    return rested - released;
  };
  fling(400, 900);
  EXPECT_GT(fling(900, 400), 10);
  // Starts 8 before the end, closer than the distance of more than 10 just coasted, so this fling
  // runs against the end and has to come back.
  scroll.SetTargetPos(scroll.to - 8);
  fling(900, 400);
  EXPECT_GT(scroll.depth, scroll.to - 8);
  const float end = scroll.depth;
  engine::Input::Get().Add({.kind = engine::InputEvent::Kind::Wheel, .place = {30, 600}, .notches = -3});
  alone.Seconds(2);
  EXPECT_LT(scroll.depth, end - 3);
  Picture("heroic_end");

  ui.Tap("HeroicGroup/Pass");
  ASSERT_TRUE(ui.Until([] { return campaign::KtScroll3D::isBlock().On(); }, 15));
  ui.Seconds(1);
  ui.Back();
  ui.Seconds(1);
  // The open pass had stopped the map. Closing it with the back key has to set the map free again.
  EXPECT_FALSE(campaign::KtScroll3D::isBlock().On());
}

TEST_F(LaterModes, TheHeroicMapTellsWhenItComesAndGoes) {
  std::vector<bool> heard;
  engine::Referable listener;
  // Added before the tab is opened so that the first call is heard. The exact list also rules out
  // a second call for the same change.
  campaign::HeroicUI::OnShowHeroicAction().Add(&listener, [&](bool isShown) { heard.push_back(isShown); });
  Open("Heroic");
  ui.Tap("TabBar/Campaign");
  ui.Seconds(0.3f);
  EXPECT_EQ(heard, (std::vector{true, false}));
}

TEST_F(LaterModes, TheHeroicMapNeverShowsTheFirstStagesToWhoHasPassedThem) {
  for (int level = 1; level <= 12; ++level) WinHeroic(level);
  // Open would wait for seconds and miss the first frames, which are the ones that could show
  // stage 1 for a moment.
  game->Load("NEW_SelectLevel");
  ui.Tap("TabBar/Heroic");
  EXPECT_FALSE(ui.Until([] { return Driver::Find("Stage1"); }, 1));
  EXPECT_TRUE(ui.Find("Stage13"));
}

TEST_F(LaterModes, TheHeroicMapStandsStillUntilTheLastDialogOverItCloses) {
  engine::Prefs().Set("FVH", 0);
  game->Load("NEW_SelectLevel");
  ui.Seconds(0.3f);
  ui.Tap("TabBar/Heroic");
  // A second dialog is put on top of the welcome. The map may move again when both are closed, so
  // closing the upper one must not free it.
  CanvasPopup::instance()->Show("ShowHeroicInfo");
  ASSERT_TRUE(ui.WaitFor("dialogconfirm/Ok") && ui.Find("heroicInfo"));
  for (const int open : {2, 1}) {
    EXPECT_TRUE(campaign::KtScroll3D::isBlock().On()) << open;
    ui.Back();
    ui.Seconds(1);
  }
  EXPECT_FALSE(campaign::KtScroll3D::isBlock().On());
  // The 50 from SetUp and 20 from the welcome.
  EXPECT_EQ(CurrencyDataSystem::Energy(), 70) << "the welcome's gift";
}

TEST_F(LaterModes, ThePassPaysItsEquipment) {
  server.Give("dD", 11);
  HeroicManager::Get().GrantPass();
  Open("Heroic");
  ui.Tap("HeroicGroup/Pass");
  const int gems = CurrencyDataSystem::Gem();
  const size_t items = ships::InventoryRuntimeManager::GetAllItems().size();
  // Rows count from zero and stages from one: Row9 holds the reward of stage 10, as the claim
  // below confirms.
  ui.Tap("Row9/Paid");
  ASSERT_TRUE(ui.Until([&] { return ships::InventoryRuntimeManager::GetAllItems().size() == items + 1; }));
  EXPECT_EQ(CurrencyDataSystem::Gem(), gems + 95);
  Picture("heroic_item");
  EXPECT_TRUE(HeroicManager::Get().IsClaimed(10, liveops::HeroicTrack::Paid));
}

TEST_F(LaterModes, TheHeroicMapOpensTheNextStageForItsShip) {
  // Stage 2 won twice counts once, and stage 4 is out of turn, so stage 3 is still the next one.
  for (const int level : {1, 2, 2, 4}) WinHeroic(level);
  ASSERT_TRUE(Settle());
  EXPECT_EQ(Await(Ask(protocol::GetRankingGlobal{}))->ue.t, 3'725'000);  // whole seconds
  Open("Heroic");
  EXPECT_EQ(ScreenFaults::Of(*ui.Find("HeroicGroup/Pass")), std::vector<std::string>{});
  Picture("heroic_map");
  ui.Tap("Stage4/Top");
  ui.Seconds(0.3f);
  // Stage 4 is not open yet, so the tap must not have opened a dialog.
  EXPECT_TRUE(BackSystem::Instance()->isBackSystemFree());

  // The operation is looked up by name because the component that has it is not known here. The
  // list is copied first, so the loop does not depend on what the operation changes.
  for (engine::Component* part : std::vector(ui.Find("HeroicGroup")->Components())) {
    if (const auto* layOut = part->Class().FindOperation("RandomColumns"))
      engine::BoundCall{part, layOut, {}}({});
  }
  Picture("heroic_laid_out");
  ui.Drag({360, 1000}, {360, 200});
  // A stage scrolled far away is taken out of the scene and not just hidden. ToCurrent has to
  // bring it back.
  EXPECT_FALSE(ui.Find("Stage3"));
  Picture("heroic_scrolled");
  ui.Tap("ToCurrent");
  ui.Tap("Stage3/Top");
  Picture("heroic_prepare");
  ui.Tap("PrepareHeroic/Play");
  // Without the ship that the stage asks for, Play does nothing and the dialog stays open, still
  // holding the map. Once the ship is unlocked the same button takes 5 energy.
  EXPECT_NE(Battle().modePlay, GamePlayMode::Heroic);
  EXPECT_TRUE(campaign::KtScroll3D::isBlock().On());
  ShipDataManager::UnlockShip(ShipIndex(1));
  const int energy = CurrencyDataSystem::Energy();
  ui.Tap("PrepareHeroic/Play");
  EXPECT_EQ(CurrencyDataSystem::Energy(), energy - 5);
  EXPECT_EQ(std::tuple(Battle().modePlay, Battle().LevelPlay, Battle().ShipUsing().value),
            std::tuple(GamePlayMode::Heroic, 3, 2));
  EXPECT_EQ(ShipDataManager::GetFavShipIndex(), ShipIndex(0)) << "the player's choice stays";
}

TEST_F(LaterModes, AHeroicWinWithoutAConnectionIsKept) {
  GoOffline();
  WinHeroic(1);
  ASSERT_TRUE(GoOnline() && Settle());
  EXPECT_EQ(HeroicManager::Stage(), 1);
  EXPECT_EQ(Await(Ask(protocol::GetHeroicReward{}))->s, 1);
}

TEST_F(LaterModes, AReadThatOvertakesAHeroicWinDoesNotTakeItBack) {
  // The win's own messages get lost, so the server still answers the read with stage 0. The game
  // has to keep the higher stage that it knows itself.
  for (const char* code : {protocol::SetAsset2Req::kCode, protocol::SaveHeroicStage::kCode})
    server.Ignore(code);
  WinHeroic(1);
  EXPECT_EQ(Await(Ask(protocol::GetHeroicReward{}))->s, 0);
  EXPECT_EQ(HeroicManager::Stage(), 1);
}

TEST_F(LaterModes, APassBoughtAndARewardTakenWithoutAnAnswerReachTheServerLater) {
  WinHeroic(1);
  // The win must have reached the server before the connection goes, so that just the pass and the
  // claim are left to be sent later.
  ASSERT_TRUE(Settle());
  GoOffline();
  ASSERT_TRUE(HeroicManager::Get().CanClaim(1, liveops::HeroicTrack::Free));
  HeroicManager::Get().GrantPass();
  HeroicManager::Get().ClaimReward(1, liveops::HeroicTrack::Free);
  ASSERT_TRUE(GoOnline());
  EXPECT_FALSE(HeroicManager::Get().CanClaim(1, liveops::HeroicTrack::Free));
  ASSERT_TRUE(TickUntil([] { return HeroicManager::Get().Active(); }) && Settle());
  // The list holds stage 1 exactly once: the claim has arrived, and sending it later has not
  // doubled it.
  EXPECT_EQ(Await(Ask(protocol::GetHeroicReward{}))->f, std::vector{1});
}

TEST_F(LaterModes, ThePassOpensAtTheLatestStages) {
  server.Give("dD", 31);
  Open("Heroic");
  ui.Tap("HeroicGroup/Pass");
  EXPECT_TRUE(ui.WaitFor("Row26/Free"));
  // Both rows are found without a drag, so the list has opened at its far end by itself.
  EXPECT_TRUE(ui.WaitFor("Row30/Free"));
}

TEST_F(LaterModes, ThePassPaysEachRewardOnceAndTheBoardsRankThePlayer) {
  for (const int level : {1, 2}) WinHeroic(level);
  ASSERT_TRUE(Settle());
  Open("Heroic");
  EXPECT_TRUE(ui.WaitFor("Pass/Badge"));
  ui.Tap("HeroicGroup/Pass");
  const int gold = CurrencyDataSystem::Gold(), gems = CurrencyDataSystem::Gem();
  ui.Tap("Row0/Free");
  TakeReward(ui);
  // Three refusals: a reward already taken, a paid one without the pass, and the third stage after
  // two wins. Gold and gems still show the first reward alone.
  for (const char* refused : {"Row0/Free", "Row0/Paid", "Row2/Free"}) ui.Tap(refused);
  EXPECT_EQ(CurrencyDataSystem::Gold(), gold + 1500);
  EXPECT_EQ(CurrencyDataSystem::Gem(), gems + 10);
  Picture("heroic_pass");

  ui.Tap("Activate");
  Picture("heroic_buy");
  ui.Tap("heroicActive/Buy");
  ui.Tap("Yes");
  EXPECT_TRUE(ui.WaitFor("Active"));
  ui.Tap("Row0/Paid");
  TakeReward(ui);
  // The free 10 and the paid 50 of the same row.
  EXPECT_EQ(CurrencyDataSystem::Gem(), gems + 60);
  ui.WaitFor("Row0/Paid");
  ui.Back();

  ui.Tap("HeroicGroup/Ranking");
  ASSERT_TRUE(ui.WaitFor("Own"));
  EXPECT_EQ(ui.TextOf("Own/Time"), "02:05");
  const int inTheWorld = std::stoi(ui.TextOf("Own/Rank"));
  Picture("heroic_ranking");
  ui.Tap("Tabs/Country");
  ASSERT_TRUE(ui.WaitFor("Own"));
  // The country's board is a part of the world's, so the same player stands higher there.
  EXPECT_LT(std::stoi(ui.TextOf("Own/Rank")), inTheWorld);
}

TEST_F(LaterModes, WhatComesLateOpensOnlyIfThePlayerHasNotGoneOn) {
  Open("Heroic");
  server.Behave({.seconds = 5});
  // Touches a button whose answer takes five seconds, then goes elsewhere before it arrives.
  // Settle lets the late answer come in, so the checks after it see what it did.
  const auto goesOn = [this](const std::string& button, const std::string& to) {
    ui.Tap(button);
    if (ui.WaitFor(to)) ui.Tap(to);  // the overlay has gone
    ASSERT_TRUE(Settle());
    ui.Seconds(1);
  };
  goesOn("HeroicGroup/Pass", "HeroicGroup/Ranking");
  // The pass was asked for first, but the player has opened the ranking since, so the late pass
  // must not appear.
  EXPECT_TRUE(Driver::Find("heroicRanking") && !Driver::Find("heroicReward"));
  ui.Back();
  goesOn("TabBar/DailyChallenge", "HeroicGroup/Info");
  EXPECT_TRUE(Driver::Find("HeroicGroup") && !Driver::Find("DailyChallengeGroup")) << "behind a dialog";
  ui.Back();
  goesOn("TabBar/DailyChallenge", "TabBar/Campaign");
  EXPECT_TRUE(Driver::Find("CampaignGroup") && !Driver::Find("DailyChallengeGroup"));
}

}  // namespace
}  // namespace game
