/*
 * Tests the mover and the sonic wave by themselves, without a boss, and reaches the laser and the
 * young by forcing an attack. Most waits poll with Until, whose last argument limits them in
 * seconds. Pups leaves out bosses and enemies that are switched off, so young that lie in the pool
 * do not count as present.
 */
#include "engine/object/pool.h"
#include "game/battle/enemies/entity/enemy_health.h"
#include "game/battle/miniboss/suicide_shark/shark_move.h"
#include "game/battle/miniboss/suicide_shark/sonic_wave.h"
#include "tests/game/battle/fight/fight_fixture.h"

namespace game::miniboss {
namespace {

struct SuicideShark : fight::FightTest {
  enum Attack { kTorpedoes, kSwarm, kSonicWaves, kLaser, kCall };
  static constexpr const char* kKey = "miniboss/suicide_shark";

  static std::vector<EnemyEntity*> Pups() {
    std::vector<EnemyEntity*> all = engine::Objects().FindAll<EnemyEntity>();
    std::erase_if(all, [](EnemyEntity* one) { return one->As<IBossSetup>() || !one->On(); });
    return all;
  }
};

TEST_F(SuicideShark, ASwimBendsLeftAndTellsOnceThatItIsNearAndThere) {
  SceneObject& body = Make(R"({"MiniBoss005SharkMove": {"shipTransform": ".", "moveSpeed": 4,
      "primaryDistanceRandomSets": [-0.25], "primaryCurveRandomSets": [[[0, 0], [0.5, 1], [1, 0]]]}})");
  auto& mover = *body.Get<MiniBoss005SharkMove>();
  std::string told;
  const auto swimTo = [&](Vec2 goal) {
    mover.StartMove(goal, {&mover, [&] { told += "near "; }}, {&mover, [&] { told += "there "; }});
  };
  swimTo({0, 0});
  EXPECT_EQ(std::exchange(told, ""), "near there ");

  swimTo({0, 9});  // replaced, and so never told
  swimTo({4, 0});
  Until([&] { return body.WorldPosition().x >= 2; }, 2);
  // The way is 4 long and the distance set is -0.25, so the bend is 1 wide at the peak of its
  // curve, halfway. For a swim along +x the negative sign puts it at y = +1, on the left.
  EXPECT_NEAR(body.WorldPosition().y, 1, 0.05);
  Until([&] { return !told.empty(); }, 2);
  EXPECT_EQ(told, "near ");
  // The first call comes with a tenth of the way left, at 3.6 of 4. The extra second of polling
  // below would reveal a call made twice.
  EXPECT_NEAR(body.WorldPosition().x, 3.6, 0.1);
  Until([] { return false; }, 1);
  EXPECT_EQ(told, "near there ");
}

TEST_F(SuicideShark, AWaveGrowsBouncesAndEndsAtItsFirstBounceBeyondItsRange) {
  SceneObject& object =
      engine::Spawn(*TemplateRef("miniboss/suicide_shark/sonic_wave"), {.inWorld = Vec3{0, 3}});
  auto& wave = *object.Get<MiniBoss005BulletSonicWave>();
  const float edge = UIPosToWorld::Get().worldRect.Max().x;
  // The wave meets the right edge after one edge length, still within its range, and turns back.
  // At the left edge it has gone three, more than edge + 1, and ends there.
  wave.existDistance = edge + 1;
  wave.StartShoot({2, 0});
  ASSERT_TRUE(Until([&] { return object.WorldPosition().x > edge; }, 3));
  EXPECT_NEAR(object.Scale().x, 0.05 + edge * 0.01, 0.002);
  ASSERT_TRUE(Until([&] { return !object.IsActive(); }, 5));
  EXPECT_LT(object.WorldPosition().x, -edge);
}

TEST_F(SuicideShark, TheLaserBurnsWhoStaysOnItsWarningAndSparesWhoLeavesIt) {
  for (const bool dodges : {false, true}) {
    ship->object->SetPosition({0, -4});
    ASSERT_NO_FATAL_FAILURE(BeginAttack(kKey, kLaser));
    boss->statesAttack[kLaser]->SetDamage(60);
    ship->health = 200;
    ASSERT_TRUE(Until([&] { return Below<engine::Line>("Laser/Mouth/Warning").On(); }, 5));
    if (dodges) ship->object->SetPosition({1, -4});
    const SceneObject& beam = *boss->object->Find("Laser/Mouth/Beam");
    ASSERT_TRUE(Until([&] { return beam.IsActive(); }, 1));
    EXPECT_EQ(ship->health, 200);
    ASSERT_TRUE(Until([&] { return !beam.IsActive(); }, 1));
    // The damage is spread over the time the beam is on: nothing is lost when it appears and about
    // 60 by its end.
    EXPECT_NEAR(200 - ship->health, dodges ? 0 : 60, 3);
    Destroy(*boss->object);
  }
}

TEST_F(SuicideShark, ItsYoungHurtTheShipAndComeBackFromThePoolUnhurt) {
  ship->object->SetPosition({0, -4});
  ASSERT_NO_FATAL_FAILURE(BeginAttack(kKey, kCall));
  ASSERT_TRUE(Until([] { return !Pups().empty(); }, 3));
  EnemyEntity* const first = Pups().front();
  first->TakedDamageOnEntity(1000);
  ASSERT_TRUE(Pups().empty());

  ASSERT_TRUE(Until([] { return !Pups().empty(); }, 3));
  // The same address shows that the object was reused, and its 12 health that the 1000 damage did
  // not stay with it.
  EXPECT_EQ(Pups().front(), first);
  EXPECT_EQ(first->Health()->hpCurrent, 12);
  boss->canChangeState = false;
  ship->health = 200;
  ASSERT_TRUE(Until([&] { return ship->health < 200; }, 10));
  EXPECT_EQ(ship->health, 190);
}

}  // namespace
}  // namespace game::miniboss
