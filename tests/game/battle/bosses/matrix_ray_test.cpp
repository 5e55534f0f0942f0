/*
 * Checks a boss that fights as two bodies, a bat and a shark, which share the health of one main
 * entity. The fixture brings the boss, keeps a link to each body and places the shark; the tests
 * begin a named attack or call a body directly, let the game run and compare health, shields or
 * positions. Hits on either body are measured as a loss of the shared health. The later tests
 * interrupt movement and paired attacks to see that both go on or end properly.
 */
#include "game/battle/bosses/boss11/bodies.h"
#include "game/battle/drops/clear_object_gameplay_manager.h"
#include "tests/game/battle/bosses/attack_fixture.h"

namespace game::bosses {
namespace {

struct MatrixRay : SingleAttackTest {
  Ref<Boss11Bat> bat;
  Ref<Boss11Shark> shark;

  void SetUp() override {
    // The base sets up the fight that Bring needs, and the bodies can be fetched only after Bring
    // has made them; at(0) throws if one is missing.
    SingleAttackTest::SetUp();
    Bring("bosses/matrix_ray");
    bat = All<Boss11Bat>().at(0), shark = All<Boss11Shark>().at(0);
    shark->object->SetWorldPosition({3, 2, 0});
  }
  // Hits the body but reads the entity's health, so the result is what reached the shared pool.
  // Critical hits are ruled out to keep the numbers exact.
  float CostOfAHitOn(Boss11SeparatedBoss& body) {
    const float before = Health();
    body.Get<ITakeDamage>()->TakedDamage(100, {}, kNeverCritical);
    return before - Health();
  }
  float Health() const { return entity->Health()->hpCurrent; }
};

TEST_F(MatrixRay, ShieldsSoftenHitsOnTheSharedHealthUntilTheyBreak) {
  EXPECT_EQ(CostOfAHitOn(*bat), 100);
  const EnemyAttackBase& charge = Begin("Shields");
  ASSERT_TRUE(Until([&] { return !charge.IsDoing(); }, 10));
  EXPECT_FALSE(Begin("Shields").IsDoing()) << "both are up";
  // Raised again while it is up, a shield must not stack: a hit of 100 still costs 35, where a
  // second softening would leave 12.25. Hurt then breaks the bat's shield alone.
  bat->CreateShield();
  EXPECT_NEAR(CostOfAHitOn(*bat), 35, 0.01);
  EXPECT_NEAR(CostOfAHitOn(*shark), 35, 0.01);
  bat->Hurt({});
  EXPECT_NEAR(CostOfAHitOn(*bat), 100, 0.01);
  EXPECT_TRUE(shark->IsShieldActive());
}

TEST_F(MatrixRay, TheBombBoosterHitsItOnceNotEachBody) {
  const float before = Health();
  engine::MakeObject("bomb").Add<ClearObjectGameplayManager>().ClearEnemyByBooster();
  // One hit takes 5 percent of the maximum. Counting each body would take 10.
  EXPECT_NEAR(before - Health(), entity->HpMax() * 0.05f, 1);
}

TEST_F(MatrixRay, ACancelledChargeRaisesNoShield) {
  EnemyAttackBase& charge = Begin("Shields");
  // The charge effect proves that the attack was under way when it was cancelled; the long run
  // afterwards gives a late shield time to show itself.
  ASSERT_TRUE(Until([&] { return shark->vfxChargeShield->Playing(); }, 10));
  charge.CancelAction();
  game.Run(240);
  EXPECT_FALSE(bat->IsShieldActive() || shark->IsShieldActive());
}

TEST_F(MatrixRay, OneSweepHitsTheShipAndTheOtherBody) {
  // The shark and the ship are lined up below each other so that a single sweep of the bat's laser
  // crosses both.
  shark->object->SetWorldPosition({0, 0, 0});
  Ship()->Object().SetWorldPosition({0, -5, 0});
  shark->CreateShield();
  shark->SetUpMetric(10, 1, 2);
  bat->SetUpMetric(10, 1, 2);
  const float health = Health(), hurt = ShipDamage();
  bat->StartAttacks({bat->object->Find("Laser")->Get<EnemyAttackBase>()}, {});
  ASSERT_TRUE(Until([&] { return !shark->IsShieldActive(); }, 5));
  // Half of the shark's share is taken here, after SetUpMetric(10, 1, 2). The next test makes no
  // such call and expects the bat's whole share.
  EXPECT_NEAR(health - Health(), kHealth * shark->damagePercentageOnHitByLaser / 2, 0.01);
  EXPECT_EQ(ShipDamage() - hurt, 15)
      << "both beams may hit in one tick, and take a third of the ship at most";
  // The laser hit freezes the shark's animation, and the freeze must end by itself.
  EXPECT_EQ(shark->skeletonAnimation->speed, 0);
  game.Run(65);
  EXPECT_EQ(shark->skeletonAnimation->speed, 1);
}

TEST_F(MatrixRay, TheSharksBeamBreaksTheBatsShield) {
  Ship()->Object().SetWorldPosition({0, -5, 0});
  shark->bossMove->SetEnabled(true);
  // The bat is held still above the ship, or it could drift out of the beam that the shark sends
  // down.
  bat->bossMove->PauseMove();
  bat->object->SetWorldPosition({0, -2.5f, 0});
  bat->CreateShield();
  const float health = Health();
  shark->StartAttacks({shark->object->Find("Laser")->Get<EnemyAttackBase>()}, {});
  ASSERT_TRUE(Until([&] { return !bat->IsShieldActive(); }, 6));
  EXPECT_NEAR(health - Health(), kHealth * bat->damagePercentageOnHitByLaser, 0.01);
}

TEST_F(MatrixRay, ASparkOfTheTwinLaserSparesItsShipTheBeam) {
  auto& twin = Begin("Twin laser");
  twin.SetUpMetric(50, 1, 1);
  const SceneObject &tip = *twin.object->Find("Tip"), &beam = *twin.object->Find("Left/Beam");
  // Both rounds watch beams of the same running attack. After a spark has hit, the beam takes 0,
  // and the following beam must take its full 50 again, so the sparing does not carry over.
  for (const auto& [isHitBySpark, taken] : {std::pair{true, 0}, {false, 50}}) {
    const float before = ShipDamage();
    ASSERT_TRUE(Until([&] { return beam.IsActive(); }, 10));
    const auto sparks = Objects().FindAllByTag("Ebull");
    ASSERT_FALSE(sparks.empty());
    // Asks the spark for its hit without applying it, so the ship loses nothing by the spark
    // itself and the expected 0 is the beam's alone.
    if (isHitBySpark) sparks[0]->Get<IGetDamage>()->burst.Hurts(50);
    Ship()->Object().SetWorldPosition(tip.ToWorld({0.5f, 0, 0}));
    ASSERT_TRUE(Until([&] { return !beam.IsActive(); }, 1));
    EXPECT_EQ(ShipDamage() - before, taken);
  }
}

TEST_F(MatrixRay, APairLastsUntilBothAreDoneAndTheNextRunGoesOn) {
  shark->bossMove->SetEnabled(true);
  for (const char* expected : {"Bat laser+Teeth", "Echoes+Shark laser"}) {
    const EnemyAttackBase& coop = Begin("Together");
    // Both attacks are taken right after the start, since either manager may have moved on by the
    // time the first one ends.
    const EnemyAttackBase &one = *bat->attackManager->CurrentAttack(),
                          &other = *shark->attackManager->CurrentAttack();
    EXPECT_EQ(one.attackName + "+" + other.attackName, expected);
    ASSERT_TRUE(Until([&] { return !one.IsDoing() || !other.IsDoing(); }, 20));
    // A few more steps give the joint attack the chance to end too early, with one partner still
    // busy. The second round of the loop expects the next pair, so the place in the list outlasts
    // a run.
    game.Run(3);
    EXPECT_TRUE(coop.IsDoing());
    ASSERT_TRUE(Until([&] { return !coop.IsDoing(); }, 20));
  }
}

TEST_F(MatrixRay, ACancelledMergeStillEndsWithTheBossWhereTheBatWas) {
  auto& merge = Part<EnemyActionBase>("Phase 1/Merge");
  merge.StartAction();
  game.Run(30);
  merge.CancelAction();
  ASSERT_TRUE(Until([&] { return !bat->object->IsActive(); }, 15));
  EXPECT_FALSE(shark->object->IsActive());
  // An inactive body keeps its position, so the place where the bat ended can still be compared.
  EXPECT_EQ(entity->object->WorldPosition(), bat->object->WorldPosition());
}

TEST_F(MatrixRay, APauseHoldsBothBodies) {
  Boss11SharkMovement& swim = *shark->bossMove;
  swim.SetEnabled(true);
  int calls = 0;
  const engine::Callback<> count(&swim, [&] { ++calls; });
  // The same callback is passed twice, so a finished swim counts 2. It must be 0 through the pause
  // and just after it. The bat's target lies so far off that it is still flying at the end.
  swim.MoveToPosition({-3, 2}, count, count);
  bat->bossMove->MoveToPosition({0, -20}, {});
  game.Run(30);
  swim.PauseMove(), bat->bossMove->PauseMove();
  const Vec3 held = bat->object->WorldPosition(), heldShark = shark->object->WorldPosition();
  game.Run(120);
  EXPECT_EQ(bat->object->WorldPosition(), held);
  EXPECT_EQ(shark->object->WorldPosition(), heldShark);
  swim.ContinueMove(), bat->bossMove->ContinueMove();
  game.Tick();
  // One step after the pause the shark may have moved only a little; making up for the paused time
  // would show as a jump.
  EXPECT_LT(Distance(shark->object->WorldPosition(), heldShark), 0.15f) << "it swims on from there";
  EXPECT_EQ(calls, 0);
  game.Run(120);
  EXPECT_EQ(calls, 2);
  EXPECT_LT(bat->object->WorldPosition().y, 0) << "it flies on, and out of its area";
}

TEST_F(MatrixRay, AJoltedSharkSwimsOnFromWhereItWas) {
  Boss11SharkMovement& swim = *shark->bossMove;
  swim.SetEnabled(true);
  swim.MoveToPosition({-3, 2});
  Vec3 before = shark->object->WorldPosition();
  for (int tick = 0; tick < 180; ++tick) {
    // By tick the order is the laser hit at 40, the new target at 50 and Hurt at 60, whatever the
    // order of the lines.
    if (tick == 40) shark->TakeLaserHit();
    if (tick == 60) shark->Hurt({});              // the hit has ended the phase
    if (tick == 50) swim.MoveToPosition({3, 4});  // an attack may send it elsewhere meanwhile
    game.Tick();
    // The exchange hands out the last position and stores the current one, so each tick is
    // compared with the one before. A body that snaps back to an old path or on to its new target
    // breaks the limit of 0.2.
    EXPECT_LT(Distance(shark->object->WorldPosition(), std::exchange(before, shark->object->WorldPosition())),
              0.2f)
        << "tick " << tick;
  }
}

TEST_F(MatrixRay, ABatThatIsJoltedTwiceFliesOn) {
  int arrivals = 0;
  bat->bossMove->MoveToPosition({0, -3}, {entity.Get(), [&] { ++arrivals; }});
  game.Run(20);
  bat->TakeLaserHit();
  game.Run(15);
  // The second jolt follows shortly after the first. The flight must still arrive, and its
  // callback must come once, neither lost nor doubled.
  bat->TakeLaserHit();
  game.Run(300);
  EXPECT_EQ(arrivals, 1);
}

}  // namespace
}  // namespace game::bosses
