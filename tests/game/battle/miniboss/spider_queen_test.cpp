// What is the Spider Queen's own; roster_test.cpp takes her through whole fights.
#include "game/battle/enemies/damage/boss_health_bar.h"
#include "game/battle/miniboss/spider_queen/children.h"
#include "game/battle/miniboss/spider_queen/webs.h"
#include "tests/game/battle/fight/fight_fixture.h"

namespace game::miniboss {
namespace {

struct SpiderQueen : fight::FightTest {
  using Child = MiniBoss004SpiderChild;
  // Begin uses the value as an index into statesAttack, so the order must be that of the template.
  enum Attack { kSpit, kGuard, kHunt, kLasers };

  // Her entrance's children are killed as they come.
  void Begin(Attack attack) {
    Enter();
    // The comma kills the children on each poll and returns only whether she moves, so new
    // arrivals cannot hold up her entrance.
    ASSERT_TRUE(Until([&] { return KillChildren(), Moves(); }, 20));
    boss->ForceNextState(boss->statesAttack[attack].Get());
    game.Tick();
  }
  void Enter() {
    boss = engine::Clone(*TemplateRef("miniboss/spider_queen")).Get<fight::MiniBossStateMachine>();
    boss->Setup(100000, 10, 0);
  }
  bool Moves() const { return boss->CurrentState() == boss->stateMove.Get(); }
  static std::vector<Child*> Children() { return engine::Objects().FindAll<Child>(); }
  // The list is fetched anew after each death, because a blast can take other children with it and
  // leave an older list out of date.
  static void KillChildren() {
    while (!Children().empty()) Children().front()->Die();
  }
  template <class Kind = Child>
  static Kind& Hatch(const std::string& kind, Vec2 at) {
    auto& child = *engine::Spawn(*TemplateRef("miniboss/spider_queen/" + kind)).template Get<Kind>();
    child.Spawn(at, 10, 100000, {}, {});
    return child;
  }
  // The loss is read as soon as the call returns, so a blow that acts only on a later tick would
  // count as 0.
  float Cost(const std::function<void()>& blow) {
    const float before = boss->Health()->hpCurrent;
    blow();
    return before - boss->Health()->hpCurrent;
  }
  float CostOfAHit() {
    return Cost([&] { boss->TakedDamageOnEntity(100); });
  }
  Vec2 Place() const { return boss->object->WorldPosition().XY(); }
};

TEST_F(SpiderQueen, ComesWhenHerChildrenAreGoneAlsoIfTheyRanAway) {
  Enter();
  Seconds(6);
  ASSERT_EQ(Children().size(), 3u);
  Children().front()->Die();
  Seconds(2);
  // One child was killed and one web hangs, while the other two still keep her away at a y above
  // 100. Nobody kills those two, yet all three webs must hang once she moves.
  EXPECT_EQ(engine::Objects().FindAll<MiniBoss004SpiderWeb>().size(), 1u);
  EXPECT_GT(Place().y, 100);
  EXPECT_TRUE(Until([&] { return Moves(); }, 30));
  EXPECT_EQ(engine::Objects().FindAll<MiniBoss004SpiderWeb>().size(), 3u);
}

TEST_F(SpiderQueen, ComesAtOnceWherePlayersRace) {
  GameManager::Instance()->modePlay = GamePlayMode::PVP;
  Enter();
  EXPECT_TRUE(Until([&] { return Moves(); }, 2.5f));
  EXPECT_EQ(engine::Objects().FindAll<MiniBoss004SpiderWeb>().size(), 3u);
  EXPECT_EQ(ship->health, 200);
}

TEST_F(SpiderQueen, OnlyABlastDuringHerGuardStunsHer) {
  Begin(kGuard);
  ASSERT_TRUE(Until([&] { return !Children().empty(); }, 5));
  EXPECT_NEAR(CostOfAHit(), 10, 0.1);
  // Under guard a hit of 100 costs 10, a tenth. The blast costs 20 outside the guard, as the end
  // of this test shows, and so 2 here. Only after it does a hit of 100 count in full.
  EXPECT_NEAR(Cost([&] { Hatch("runner", Place()).Die(); }), 2, 0.1) << "the blast comes before the stun";
  EXPECT_NEAR(CostOfAHit(), 100, 0.1);
  Seconds(1.8f);
  EXPECT_NEAR(CostOfAHit(), 10, 0.1);

  boss->ForceNextState(boss->stateMove.Get());
  game.Tick();
  EXPECT_TRUE(Children().empty());
  EXPECT_NEAR(Cost([&] { Hatch("runner", Place()).Die(); }), 20, 0.1);
  EXPECT_NE(boss->skeletonAnimation->Playing(), Name("stun"));
}

TEST_F(SpiderQueen, BlastsSetEachOtherOffAndEachHurtsTheShipOnce) {
  // A health of 1 lets a neighbour's blast kill. One death must set off the others within the same
  // call, and each blast takes 15, which leaves 200 - 45 = 155.
  for (const float x : {-0.5f, 0.f, 0.5f}) Hatch("runner", {x, -4.2f}).Health()->Setup(1);
  Children().front()->Die();
  EXPECT_TRUE(Children().empty());
  EXPECT_EQ(ship->health, 200 - 3 * 15);
}

TEST_F(SpiderQueen, AChildThatRefusesItsCountdownWalksOn) {
  auto& child = Hatch<MiniBoss004SpiderChildMoveAround>("brood", {3, -2});
  child.isOnlyExplodeInsideMoveArea = true;
  child.StartExplode();
  // After 0.9 seconds the child still stands where it was; after 2.4 it is back in MOVE and has
  // climbed past -1 instead of bursting.
  Seconds(0.9f);
  EXPECT_EQ(child.object->WorldPosition().XY(), Vec2(3, -2));
  Seconds(1.5f);
  EXPECT_EQ(child.CurrentState(), Child::State::MOVE);
  EXPECT_GT(child.object->WorldPosition().y, -1);
}

TEST_F(SpiderQueen, AWaveReportsOnceAndNeverTouchesAChildThatLeftIt) {
  auto& nest = *Make(R"({"MiniBoss004SpiderChildSpawner": {"prefabSpiderChild": "miniboss/spider_queen/brood",
      "spawnAreaRelative": [0, 0.5, 0, 0], "childLeftCountAsFinished": 2, "timeout": 2}})")
                    .Get<MiniBoss004SpiderChildSpawner>();
  int reports = 0;
  const auto start = [&] { nest.StartWave(3, 0.1f, 1, 100000, {ship, [&] { ++reports; }}); };
  start();
  Seconds(1);
  EXPECT_EQ(reports, 0);
  // Of the three children one goes and two are left, which is what childLeftCountAsFinished asks
  // for, so the report comes within this call.
  Children().front()->Vanish();
  EXPECT_EQ(reports, 1);
  game.Tick();
  Child& stranger = Hatch("brood", {3, 0});  // the vanished one, from the pool
  // An object from the pool comes back at the same address, so a kept pointer does not tell the
  // nest whether the child is still its own. StopWave must spare it and must not add a report.
  nest.StopWave();
  EXPECT_EQ(Children(), std::vector{&stranger});

  start();
  // No child is removed by hand this time. At 2.2 seconds there is no report although the timeout
  // is 2, so it does not count from StartWave; by 5.2 there is exactly one more.
  Seconds(2.2f);
  EXPECT_EQ(reports, 1);
  Seconds(3);
  EXPECT_EQ(reports, 2);
}

TEST_F(SpiderQueen, LandsWhereSheAimedAndShootsThere) {
  ship->object->SetPosition({3.4f, -6});
  Begin(kHunt);
  ASSERT_TRUE(Until([&] { return boss->skeletonAnimation->Playing() == Name("crouch"); }, 3));
  // Place and direction are taken while she crouches, before the ship moves away. She must land
  // 3.4 along this old line, so her aim is fixed by then.
  const Vec2 from = Place(), way = Normalized(Vec2(3.4f, -6) - from);
  ship->object->SetPosition({-3, -6});
  ASSERT_TRUE(Until([&] { return Bullets() > 0; }, 3));
  Seconds(0.2f);
  EXPECT_LT(Distance(Place(), from + way * 3.4f), 0.05f);
  ASSERT_TRUE(Until([&] { return Moves(); }, 10));
  EXPECT_NEAR(Place().y, -0.62f * 6.4f, 0.05f) << "the second leap ends at the edge of her area";
}

TEST_F(SpiderQueen, TwinsGuardSideBySideAndHaveABarEach) {
  auto& bars = *engine::Clone(*TemplateRef("battle/boss_bars")).Get<BossHealthBarManager>();
  bars.isTwinNightmare = true;
  Begin(kGuard);
  // The next Begin replaces boss, so this Ref keeps the first twin in reach. She is then sent to
  // Move and back into her guard with the second present; ForceNextState works although
  // canChangeState is off.
  const Ref<fight::MiniBossStateMachine> first = boss;
  first->canChangeState = false;
  Begin(kGuard);
  first->ForceNextState(first->stateMove.Get());
  game.Tick();
  first->ForceNextState(first->statesAttack[kGuard].Get());
  Seconds(2.5f);
  EXPECT_NEAR(std::abs(Place().x - first->object->WorldPosition().x), 3.2f, 0.3f);
  const Ref<BossHealthBar> one = bars.GetBHBByID(first->object->Id()),
                           other = bars.GetBHBByID(boss->object->Id());
  EXPECT_TRUE(one && other && one.Get() != other.Get() && one->On() && other->On());
}

TEST_F(SpiderQueen, LasersJudgeOnlyAtTheirShotsAndBothWays) {
  struct Case {
    Vec2 fromHer;
    float lost;
  };
  // At 9 below her, x = 0.2 is hit, 0.3 is not and 1.4 is again, while the point straight above
  // her is hit too.
  for (const Case& one : {Case{{0.2f, -9}, 32}, {{0.3f, -9}, 0}, {{1.4f, -9}, 32}, {{0, 9}, 32}}) {
    SCOPED_TRACE(testing::Message() << one.fromHer.x << ", " << one.fromHer.y);
    ship->object->SetPosition({0, -6});
    Begin(kLasers);
    // With the gun off, all health lost is the lasers' doing. The ship moves into place only when
    // the attack animation plays, and until then it must have lost nothing.
    Below<ZedoBaseShot>("Lasers/Gun").object->SetActive(false);
    ASSERT_TRUE(Until([&] { return boss->skeletonAnimation->Playing(1) == Name("attack"); }, 5));
    EXPECT_EQ(ship->health, 200);
    ship->object->SetPosition(Place() + one.fromHer);
    Seconds(1.6f);
    EXPECT_EQ(200 - ship->health, one.lost);
    ship->health = 200;
    Destroy(*boss->object);
  }
}

}  // namespace
}  // namespace game::miniboss
