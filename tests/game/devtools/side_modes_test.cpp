// The four side modes in the whole game, against the stand-in. long/side_modes_test.cpp flies them whole.
#include "game/app/loading.h"
#include "game/battle/drops/bonus_item_object.h"
#include "game/battle/drops/drop_bonus_manager.h"
#include "game/battle/enemies/level/enemy_utils.h"
#include "game/battle/modes/side/protect_station.h"
#include "game/battle/modes/side/rescue/rescue_pilot.h"
#include "game/battle/modes/side/survivor_1hp.h"
#include "game/battle/modes/side/waves/single_wave_spawner.h"
#include "game/battle/player/player.h"
#include "tests/game/devtools/piloted.h"
#include "tests/game/online.h"
#include "tests/game/whole_app.h"

namespace game::side {
namespace {

using enum GamePlayMode;
using FlowState = GameplayFlowManagerAbstract::State;

// Plays the side modes in the started game and checks how their runs go and end. SetUp brings the
// game online with four stages passed, and Play then enters a mode by way of its scene. From there
// the tests set fields of the flow, the spawner or a cage to reach a situation quickly, let game
// time run through ui, and compare state, labels and what the server heard. The flow and the other
// objects are looked up in the current scene, so that scene has to be loaded first. Reports add up
// over a whole test, so a test with several runs compares the growth.
struct SideModes : OnlineTest {
  Driver ui{*game};

  // A failed ASSERT in SetUp makes gtest skip the test body, so no test flies without a
  // connection.
  void SetUp() override {
    StartWholeApp(*game);
    ASSERT_TRUE(GoOnline());
    server.PassStages(4);
  }
  template <class T>
  static T& The() {
    // The result of FindFirst is dereferenced unchecked, so the scene must already hold a T. Tests
    // that wait for an object to appear call FindFirst themselves.
    return *engine::Objects().FindFirst<T>();
  }
  static GameplayFlowManagerAbstract& Flow() { return *GameplayFlowManagerAbstract::Instance(); }
  static auto& Spawner() { return The<EnemyProcedualSpawnManagerRandomFromCampaign>(); }

  // Until play starts, with a ship that is safe and holds its fire.
  void Play(GamePlayMode mode) {
    // The mode has to be set before the scene loads, because the scene picks the flow to start by
    // it.
    GameManager::Instance()->modePlay = mode;
    game->Load("NEW_Gameplay_SubGameMode");
    ui.Seconds(0.1f);
    // A failed ASSERT leaves only Play: the ship then gets no shield and the calling test still
    // goes on.
    ASSERT_TRUE(ui.Until([] { return Flow().IsPlaying(); }));
    Ship()->EnableShield(1000);
    // The token is kept in the fixture, so the guns stay blocked after Play returns. A second Play
    // in the same test replaces it with the token of the new ship.
    holdsFire = Player::Instance()->AttackComp->Block();
  }
  static void Die() {
    // Health goes to zero first, so whatever runs during Die already finds an empty ship.
    Player::Instance()->Health->SetHealthCurrent(0);
    Player::Instance()->Die();
  }
  std::vector<std::string> Reports() {
    // EXPECT rather than ASSERT, since a gtest ASSERT returns without a value and does not compile
    // in a function that returns one. Settling first gives a report still under way the time to
    // arrive.
    EXPECT_TRUE(Settle());
    return server.Heard("dcp");
  }

  engine::Token holdsFire;
};

// CRAZY is set before the mode is entered, as a stage played earlier would leave it. Entering the
// side mode has to put it back.
TEST_F(SideModes, TheirEnemiesAreOnNormalAfterAStageOnCrazy) {
  GameManager::Instance()->trialModePlay = TrialModePlay::CRAZY;
  Play(Survivor1HP);
  EXPECT_EQ(GameManager::Instance()->trialModePlay, TrialModePlay::NORMAL);
}

// All cases run one after another in the same app, so each also shows that the run before it left
// nothing behind, such as its time count or an open panel.
TEST_F(SideModes, EachEndShowsThePanelAndReportsOnce) {
  // A null report means that the run must end without one. Otherwise the text is a fragment to be
  // found in the report. A survivor's time is sent in thousandths: the 75 seconds set below come
  // out as 75000.
  const struct {
    GamePlayMode mode;
    bool wins;
    const char* report;
  } cases[] = {{Survivor1HP, true, R"({"cs":900000})"},
               {Survivor1HP, false, R"({"cs":75000})"},
               {ProtectStation, true, R"({"cs":10})"},
               {ProtectStation, false, nullptr},
               {BombMaster, true, nullptr},
               {RescuePilot, false, nullptr}};
  for (const auto& one : cases) {
    const std::string name = engine::Format("{0}_{1}", engine::NameOf(one.mode), one.wins ? "won" : "lost");
    SCOPED_TRACE(name);
    // Earlier cases have already added reports, so only the growth from here on is compared.
    const size_t before = Reports().size();
    Play(one.mode);
    EXPECT_EQ(Flow().TimeCount, 1);
    // A win comes from the clock reaching its maximum, a loss from the death below. The short wait
    // lets the flow notice the new time before Die is called.
    Flow().TimeCount = one.wins ? Flow().TimeMax : 75;
    ui.Seconds(0.1f);
    Die();  // after a win it changes nothing
    // A dead survivor is first offered a revival, and the result panel comes after the offer is
    // declined.
    if (!one.wins && one.mode == Survivor1HP) {
      ui.Seconds(2);
      ui.Tap("GiveUp");
    }
    ASSERT_TRUE(ui.WaitFor("Result/Next", 6));
    ui.Seconds(0.3f);
    Driver::Picture(name);
    EXPECT_EQ(bool(ui.Find("Result/Won")), one.wins);
    const std::vector<std::string> reports = Reports();
    // This has to be an ASSERT: the next line reads the last report, which would not exist if none
    // had been sent.
    ASSERT_EQ(reports.size() - before, one.report ? 1u : 0u);
    if (one.report) EXPECT_NE(reports.back().find(one.report), std::string::npos) << reports.back();
    ui.Tap("Result/Next");
    ASSERT_TRUE(ui.Until([] { return KtSceneSystem::IsScene(SceneName::NEW_SelectLevel); }, 10));
    ui.Seconds(1.5f);
  }
}

TEST_F(SideModes, TheLastMilestoneClearsTheFieldAndWins) {
  Play(Survivor1HP);
  auto& flow = The<GameplayFlowManagerSurvivor1HP>();
  EXPECT_TRUE(DropBonusManager::Instance()->IsBoosterBlockedDrop(DropBoosterType::Healing));
  EXPECT_GT(flow.TimeMax, flow.timeMilestones.back() + 1) << "the time limit would leave the enemies";
  // Short milestones replace the real ones, so the run reaches its last one in seconds. The check
  // above has to come first, because it compares the real milestones with the time limit.
  flow.timeMilestones = {1, 2, 4};
  std::vector<int> passed;
  flow.onPassTimeMilestone.Add(&server, [&](int index) { passed.push_back(index); });
  // The count starts at 1, so three full seconds later the clock shows 4. The countdown still has
  // a second to go and the field still holds enemies; two seconds later the last milestone has
  // cleared them and won.
  ui.Seconds(3.5f);
  EXPECT_EQ(ui.TextOf("Clock"), "Time\n<size=40>00 : 04</size>");
  EXPECT_EQ(ui.TextOf("Top/Countdown"), "00:01");
  EXPECT_GT(EnemyManager::Instance()->AllEnemyCount(), 0);
  ui.Seconds(2);
  EXPECT_EQ(passed, (std::vector{0, 1, 2}));
  EXPECT_EQ(flow.CurrentState, FlowState::WIN);
  EXPECT_EQ(EnemyManager::Instance()->AllEnemyCount(), 0);
}

// The death must send nothing while the run can still go on. Reports waits for anything under way,
// so the empty list after the revival means that none was sent. The later win then accounts for
// the single report.
TEST_F(SideModes, ARevivedSurvivorFliesOnAndIsReportedOnce) {
  Play(Survivor1HP);
  ui.Seconds(1);
  Driver::Picture("survivor");
  Die();
  ui.Seconds(2.5f);
  ui.Tap("Free");
  ui.Seconds(1);
  EXPECT_FALSE(Ship()->IsDead());
  EXPECT_TRUE(ui.Sees("PauseButton"));
  EXPECT_TRUE(Reports().empty());
  Flow().TimeCount = Flow().TimeMax;
  ASSERT_TRUE(ui.WaitFor("Result/Won", 6));
  EXPECT_EQ(Reports().size(), 1u);
}

TEST_F(SideModes, ASurvivorThatIsClosedInFrontOfTheOfferToReviveIsReportedOnce) {
  Play(Survivor1HP);
  Flow().TimeCount = 75;
  // No game time passes between the death and the kill of the app, so the result has to be stored
  // at the death itself and not when the offer is answered.
  Die();
  // The first start has to deliver the stored report. The second shows that it was then forgotten,
  // as the number stays at one.
  for (int starts = 0; starts < 2; ++starts) {
    Kill();
    StartWholeApp(*game);
    ASSERT_TRUE(GoOnline());
    ASSERT_EQ(Reports().size(), 1u);
  }
  EXPECT_NE(Reports()[0].find(R"({"cs":75000})"), std::string::npos);
}

// Play cannot be used here, since it waits for a start that does not come. The spawner is changed
// right after the load, before any time runs.
TEST_F(SideModes, WithoutAnyTurnTheBattleIsLeft) {
  GameManager::Instance()->modePlay = BombMaster;
  game->Load("NEW_Gameplay_SubGameMode");
  Spawner().numAdditionalLevelToRandom = -1;  // no stage is read
  EXPECT_TRUE(ui.Until([] { return KtSceneSystem::IsScene(SceneName::NEW_SelectLevel); }, 10));
}

TEST_F(SideModes, ARescueBringsTheNextTrapGroupNearer) {
  Play(RescuePilot);
  auto& flow = The<GameplayFlowManagerRescuePilot>();
  Spawner().SetEnabled(false);  // a wave's traps would be counted too
  // One rescue of ten gives a progress of 0.1, which cuts the delay from 45 seconds to 3. One
  // second has passed before the rescue, so after 1.8 more (2.8 in all) no trap may be out, and by
  // 3.3 there must be one.
  flow.proceduralTrapAppearDelayOverProgress = {{0, 45}, {0.1f, 3}};
  const auto isTrapOut = [] { return bool(engine::Objects().FindFirst<traps::TrapGroupSpawnerBase>()); };
  ui.Seconds(1);
  The<PilotCage>().FinishRescue();
  EXPECT_FALSE(ui.Until(isTrapOut, 1.8f));
  EXPECT_TRUE(ui.Until(isTrapOut, 0.5f));  // three seconds from the start of the wait
}

TEST_F(SideModes, ThePauseStopsTheClockAndLeavesWithoutAReport) {
  Play(Survivor1HP);
  // Half a second is too short for the count to move on from 1. The two seconds that follow would
  // move it if the pause did not hold the clock.
  ui.Seconds(0.5f);
  ui.Tap("PauseButton");
  ui.Seconds(2);
  EXPECT_EQ(Flow().TimeCount, 1);
  ui.Tap("Paused/Home");
  EXPECT_TRUE(ui.Until([] { return KtSceneSystem::IsScene(SceneName::NEW_SelectLevel); }, 10));
  EXPECT_TRUE(Reports().empty());
}

TEST_F(SideModes, TheStationsFallLosesTheRun) {
  Play(ProtectStation);
  auto& station = The<ProtectedStation>();
  // The thorn starts just beside the station, so it hits within the 0.2 seconds and a call makes
  // one hit. With hitsMax at 2, the first call only wears the station and the second ends the run.
  const auto shoot = [&] {
    engine::Spawn(*TemplateRef("bullets/thorn"),
                  {.inWorld = station.object->WorldPosition() + Vec3{0.9f, 0}});
    ui.Seconds(0.2f);
  };
  station.hitsMax = 2;
  shoot();
  EXPECT_EQ(station.hitsTaken, 1);
  Driver::Picture("station_worn");
  shoot();
  EXPECT_EQ(Flow().CurrentState, FlowState::LOSE);
  EXPECT_TRUE(ui.WaitFor("Result/Next", 5));
  EXPECT_TRUE(ui.Find("Result/Lost"));
}

TEST_F(SideModes, ABombMasterSeesTheTimeLeftAndGetsABombForTwelveKills) {
  Play(BombMaster);
  // This clock shows the time left, while the survivor's counts the time flown.
  EXPECT_EQ(ui.TextOf("Clock"), "Time\n<size=40>02 : 29</size>");
  const auto bombs = [] {
    return std::ranges::count(engine::Objects().FindAll<BonusItemObject>(), DropBoosterType::Bomb,
                              &BonusItemObject::itemType);
  };
  // The check stands before the kill, so it also covers the state after the eleventh: still no
  // bomb. The twelfth kill brings exactly one.
  for (int kill = 1; kill <= 12; ++kill) {
    EXPECT_EQ(bombs(), 0);
    engine::Spawn(*TemplateRef("enemies/crab"), {.position = Vec3{3, 5}}).Get<EnemyEntity>()->Die();
  }
  EXPECT_EQ(bombs(), 1);
}

TEST_F(SideModes, NobodyIsLeftInPeaceBySparingAWave) {
  for (const GamePlayMode mode : {Survivor1HP, ProtectStation, BombMaster, RescuePilot}) {
    SCOPED_TRACE(engine::NameOf(mode));
    // A second entry in WaveSpawnThreads shows that another wave has begun although the ship shot
    // nobody.
    Play(mode);
    // The ship holds its fire, and the first wave soon flies off.
    EXPECT_TRUE(ui.Until([] { return Spawner().WaveSpawnThreads().size() == 2; }, 60));
  }
}

// Only time counts there, so who spares the last enemy must not gain a long rest.
TEST_F(SideModes, ASparedEnemyHoldsUpTheNextWaveOfSurvivorForSecondsOnly) {
  Play(Survivor1HP);
  Spawner().SetEnabled(false);  // so nobody of the first wave goes
  // The limit of 11 seconds, against 60 in the test above, is what tells a short hold-up from a
  // long rest.
  EXPECT_TRUE(ui.Until([] { return Spawner().WaveSpawnThreads().size() == 2; }, 11));
}

TEST_F(SideModes, WavesOfTrapsAloneHoldUpNoOtherAndDoNotPileUp) {
  Play(ProtectStation);
  const auto& turns = Spawner().TurnDatas();
  const auto traps = std::ranges::find_if(turns, &TurnDataCustom::HasOnlyTraps);
  ASSERT_NE(traps, turns.end());
  // The flow takes difficulty as a share of the range from the easiest turn to the hardest. With
  // turns of 10, 20 and 30 and the traps at 20, the midpoint is 15 and the share (15 - 10) / (30 -
  // 10) = 0.25, so the turn with the traps is the next one up. There must be an easier turn before
  // it, as std::prev steps back from it.
  const float justBelow = std::midpoint(std::prev(traps)->difficulty, traps->difficulty);
  The<GameplayFlowManagerProtectStation>().waveDifficultyOverProgress =
      (justBelow - turns.front().difficulty) / (turns.back().difficulty - turns.front().difficulty);
  Spawner().numAdditionalTurnToRandomByDifficulty = 0;  // so this turn is drawn again and again
  ui.Seconds(0.1f);
  // The wave already running was drawn with the old settings, so it is cleared and a new one is
  // started by hand.
  Spawner().StopSpawnAndClearAll();
  The<GameplayFlowManagerProtectStation>().SpawnWaveEnemy();
  const auto trapsOut = [] { return engine::Objects().FindAll<traps::TrapBase>().size(); };
  ui.Seconds(6);
  EXPECT_GT(trapsOut(), 5u);
  // One wave's number of traps is the ceiling: more would mean that waves of the same turn pile
  // up.
  EXPECT_LE(trapsOut(), traps->trapDataSortedByDelay.size());
  // With a wider draw a turn with enemies can come again. It has to arrive within a second while
  // traps are still out, so they do not hold it up.
  Spawner().numAdditionalTurnToRandomByDifficulty = 5;
  EXPECT_TRUE(ui.Until([] { return engine::Objects().FindFirst<EnemyEntity>(); }, 1));
  EXPECT_GT(trapsOut(), 0u);
}

TEST_F(SideModes, ACageOpensUnderTheShipAndLeavesWithItsCarrier) {
  Play(RescuePilot);
  ui.Seconds(6);
  auto& dropper = The<PilotPrisonDropControl>();
  PilotCage& cage = The<PilotCage>();
  // The cage moves, so the ship is put back beside it before each tick. An offset of zero keeps it
  // inside, and two units below is outside.
  const auto stay = [&](Vec3 offset, int ticks) {
    for (int i = 0; i < ticks; ++i) {
      Ship()->Object().SetWorldPosition(cage.object->WorldPosition() + offset);
      game->Tick();
    }
  };
  stay({}, 120);
  Driver::Picture("rescuing");
  stay({0, -2}, 60);
  EXPECT_NEAR(cage.progressRescuing, 0.47f, 0.03f);

  auto& guard = *engine::Spawn(*TemplateRef("enemies/crab"), {.position = Vec3{3, 9}}).Get<EnemyEntity>();
  // The ship is inside while the guard blocks the cage and stays there after the guard dies. That
  // must not start the rescue by itself, which is why the ship steps out for two ticks before the
  // last stay.
  cage.SetEnemyBlock({&guard});
  stay({}, 10);
  guard.Die();
  stay({}, 10);
  EXPECT_EQ(cage.CurrentState, PilotCage::State::IDLE);  // the ship has to come in again
  stay({0, -2}, 2);
  stay({}, 120);
  EXPECT_EQ(cage.object->GetBelow<engine::Label>()->Words(), "1/10");
  Driver::Picture("rescued");

  // The cage hangs below its carrier, so switching off the parent plays the carrier's leaving. It
  // is counted as disappeared even though its rescue is finished.
  cage.object->Parent()->SetActive(false);
  EXPECT_EQ(dropper.CountNumPilotDisappeared, 1);
  EXPECT_FALSE(cage.object->IsActive());
}

TEST_F(SideModes, ADeadShipDoesNotWinByTheLastCage) {
  Play(RescuePilot);
  auto& dropper = The<PilotPrisonDropControl>();
  PilotCage& cage = dropper.DropCage();
  // Nine rescues are filled in, so the next one would be the tenth and win. The ship dies before
  // it, and the death has to decide.
  dropper.CountNumPilotRescued = 9;
  Die();
  cage.FinishRescue();
  ASSERT_TRUE(ui.WaitFor("Result/Next", 8));
  EXPECT_TRUE(ui.Find("Result/Lost"));
}

TEST_F(SideModes, ADestroyedCageCountsAsDeadOnceAndFreesNobody) {
  Play(RescuePilot);
  auto& dropper = The<PilotPrisonDropControl>();
  PilotCage& cage = dropper.DropCage();
  // Only the first call may count: the second Destroy finds a destroyed cage, and so does
  // FinishRescue. That leaves one dead and none rescued.
  cage.Destroy(), cage.Destroy(), cage.FinishRescue();
  EXPECT_EQ(std::pair(dropper.CountNumPilotDead, dropper.CountNumPilotRescued), std::pair(1, 0));
}

TEST_F(SideModes, APlacePointIsTakenOnceAndFromItsBand) {
  Play(RescuePilot);
  auto& sky = engine::MakeObject("Sky").Add<PilotPrisonPlacePointReferences>();
  const Vec2 half = ScreenHalves();
  // Positions are in half screens, so 1 is an edge. The heights 1.2 and -1.2 lie outside, and the
  // last point sits on the side edge. This leaves 0.9 for the top and -0.5 for the inside.
  for (const Vec2 at : {Vec2{0, 1.2f}, {0, 0.9f}, {0, -0.5f}, {0, -1.2f}, {1, 0.9f}})
    sky.AddFollowPoints({{sky.object, {at.x * half.x, at.y * half.y}}});
  // A missing point gives 0, a height at which no point was placed, so it fails the comparison
  // instead of crashing.
  const auto height = [&](const FollowPoint* point) { return point ? point->Position().y / half.y : 0; };
  FollowPoint* top = sky.UseFollowPointOnTopScreen();
  ASSERT_FLOAT_EQ(height(top), 0.9f);
  EXPECT_FALSE(sky.UseFollowPointOnTopScreen());
  EXPECT_FLOAT_EQ(height(sky.UseFollowPointInsideScreen()), -0.5f);
  EXPECT_FALSE(sky.UseFollowPointInsideScreen());
  // Once released, the top point is handed out for the inside too, so the two bands overlap. It
  // was refused just before only because it was taken.
  sky.ReleaseFollowPoint(*top);
  EXPECT_EQ(sky.UseFollowPointInsideScreen(), top);
}

TEST_F(SideModes, AFlowThatStartsByItselfSetsItsMode) {
  GameManager::Instance()->modePlay = Campaign;  // for which the scene starts no flow
  game->Load("NEW_Gameplay_SubGameMode");
  auto& flow = The<GameplayFlowManagerRescuePilot>();
  // The switch is set before any time runs after the load, so the flow finds it when it starts.
  flow.isAutoStartScene = true;
  ASSERT_TRUE(ui.Until([&] { return flow.IsPlaying(); }));
  EXPECT_EQ(GameManager::Instance()->modePlay, RescuePilot);
}

TEST_F(SideModes, TheHardestWavesComeFromTheThreeHardestTurns) {
  Play(BombMaster);
  const auto& turns = Spawner().TurnDatas();
  EXPECT_TRUE(std::ranges::is_sorted(turns, {}, &TurnDataCustom::difficulty));
  std::set<long> drawn;
  // The distance from the last turn in the sorted list gives 0 for the hardest. If the three are
  // drawn evenly, 60 draws miss one of them about once in ten billion runs.
  for (int i = 0; i < 60; ++i) drawn.insert(&turns.back() - Spawner().GetTurnDataByDifficulty(1));
  EXPECT_EQ(drawn, (std::set<long>{0, 1, 2}));
}

TEST_F(SideModes, AWaveSkipsAheadAndItsTrapsHoldUpNothing) {
  Play(BombMaster);
  ui.Seconds(0.1f);
  Spawner().StopSpawnAndClearAll();
  ui.Seconds(1);
  const auto entry = [](float delay, bool isGolden = false) {
    // The skin comes from a real turn, so the enemy is one that the loaded stage knows.
    const EnemyBaseData known = Spawner().TurnDatas()[0].enemyDataSortedByDelay[0].baseData;
    return EnemyData{{.spawnDelay = delay, .hp = 100, .skinIndex = known.skinIndex, .isGolden = isGolden}};
  };
  const auto rocket = [](float delay) {
    return TrapData{.pos = {3, 5}, .delay = delay, .timeMove = 1, .distanceAttack = 14};
  };
  EnemyManager& enemies = *EnemyManager::Instance();
  enemies.poolInstance.AddPool(EnemyUtils::kTraps, enemies.chapter->traps[0], 1);
  const TurnData turn{.baseEnemy = {entry(9), entry(5), entry(1, true)}, .traps = {rocket(20), rocket(21)}};
  std::string heard;
  const auto note = [&](char letter) { return Callback<>(&server, [&heard, letter] { heard += letter; }); };
  // The wave is not handed to the spawner, so it moves on only when the test calls Update. The
  // entries are given out of order, since TurnDataCustom sorts them by delay.
  const auto wave =
      std::make_shared<WaveSpawnThread>(Spawner(), TurnDataCustom::Of(turn, 1), WaveStrength{.scaleHP = 0.5f},
                                        WaveReports{note('f'), note('k'), note('c')});
  // Delays of 5 and 9 seconds are not waited for: an empty field lets the next enemy out at once.
  // Their health of 100 grows by the scale of 0.5 to 150.
  for (int killed = 0; killed < 2; ++killed) {
    wave->Update();
    ASSERT_EQ(enemies.AllEnemyCount(), 1);
    EXPECT_EQ(The<EnemyEntity>().HpMax(), 150);
    The<EnemyEntity>().object->SetActive(false);
  }
  wave->Update();
  EXPECT_EQ(heard, "kc") << "the first rocket is out, the second one due";
  ui.Seconds(4);
  // The kills and the clear were reported while a rocket was still to come. The end of the spawn
  // follows once that rocket is out, and the wave is over only when the rockets are gone.
  wave->Update();
  EXPECT_EQ(heard, "kcf");
  EXPECT_FALSE(wave->IsOver());
  ui.Seconds(4);
  wave->Update();
  EXPECT_TRUE(wave->IsOver());
}

TEST_F(SideModes, ASingleWaveMakesWayForTheNextAndReportsOnce) {
  // Writes down what the base class asks for: 's' for a start and 'x' for clearing the wave
  // before. The using lines open its notifications to the test.
  struct OneAtATime : EnemyProcedualSpawnManagerAbstract {
    using EnemyProcedualSpawnManagerAbstract::NotifyFinishSpawn,
        EnemyProcedualSpawnManagerAbstract::NotifyWaveClear;
    void StartSpawn(WaveStrength) override { heard += 's'; }
    void OnStopSpawnAndClearCurrentWave() override { heard += 'x'; }
    std::string heard;
  };
  OneAtATime& spawner = engine::MakeObject("Spawner").Add<OneAtATime>();
  const auto note = [&](char letter) {
    return Callback<>(&server, [&spawner, letter] { spawner.heard += letter; });
  };
  for (int wave = 0; wave < 2; ++wave) spawner.StartWave({}, note('f'), note('c'));
  // A wave cannot be cleared before its spawn has finished, and the refused call must not use up
  // the report.
  EXPECT_THROW(spawner.NotifyWaveClear(), std::logic_error);
  for (int again = 0; again < 2; ++again) spawner.NotifyFinishSpawn(), spawner.NotifyWaveClear();
  spawner.StartWave({}, {}, {});
  // The second start clears the first wave (s, x, s). Finish and clear are reported once although
  // both are called twice (f, c). The last start has no running wave to clear, so it adds only s.
  EXPECT_EQ(spawner.heard, "sxsfcs");
}

}  // namespace
}  // namespace game::side
