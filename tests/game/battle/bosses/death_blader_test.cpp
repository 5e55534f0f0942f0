/*
 * Tests the boss of bosses/death_blader, which SetUp brings into the fight before each of its
 * tests, and then, on the plain fight fixture, the healing of bosses through their parts. Attacks
 * are started with Begin and followed to their end or to a cancel. What they change on the way,
 * such as the mover's pace, must be as before afterwards.
 */
#include "game/battle/bosses/boss3/move_control.h"
#include "game/battle/enemies/special/healing.h"
#include "game/battle/field/danger_zone.h"
#include "game/battle/miniboss/faello/wandering_bomb.h"
#include "tests/game/battle/bosses/attack_fixture.h"

namespace game::bosses {
namespace {

struct DeathBlader : SingleAttackTest {
  void SetUp() override {
    SingleAttackTest::SetUp();
    Bring("bosses/death_blader");
  }
  Boss03MoveControl& Mover() const { return *entity->Get<Boss03MoveControl>(); }
};

TEST_F(DeathBlader, RainSweepsByItsDifficultyAndGivesTheMoverItsPaceBack) {
  const float pace = Mover().moveSpeed;
  for (const auto& [difficulty, sweeps] : {std::pair{0.f, 1}, {1.5f, 4}}) {
    EnemyAttackBase& rain = Begin("Rain", difficulty);
    int sides = 0;
    float side = entity->object->Position().x;
    ASSERT_TRUE(Until(
        [&] {
          const float x = entity->object->Position().x;
          // A side counts beyond 1.5 from the middle, and only if the last one counted lay
          // opposite or the boss began near the middle. From -2 to 2 is one more; staying around 2
          // adds nothing.
          if (std::abs(x) > 1.5f && (x * side < 0 || std::abs(side) < 1)) ++sides, side = x;
          return !rain.IsDoing();
        },
        30));
    EXPECT_EQ(sides, sweeps);
    EXPECT_EQ(Mover().moveSpeed, pace);
  }
  EnemyAttackBase& rain = Begin("Rain");
  Seconds(1.5f);
  ASSERT_GT(Bullets(), 0);
  for (const SceneObject* bullet : Objects().FindAllByTag("Ebull"))
    EXPECT_LT(bullet->WorldPosition().y, entity->object->Position().y) << "it rains upwards";
  // Cut off midway, the attack never reaches its normal end and still has to restore the pace.
  rain.CancelAction();
  EXPECT_EQ(Mover().moveSpeed, pace);
}

TEST_F(DeathBlader, FiresAtAShipExactlyOnItsMiddleLine) {
  // At x 0 the ship is neither left nor right, so a side chosen by the sign of x must not come out
  // as none.
  ship->object->SetPosition({0, -4});
  Begin("Sickles");
  EXPECT_TRUE(Until([] { return Bullets() > 0; }, 5));
}

TEST_F(DeathBlader, ACancelTakesItsMinesAwayUnexploded) {
  using Mine = miniboss::MiniBoss003StateAttack3Bomb;
  EnemyAttackBase& mines = Begin("Mines", 2);
  // The cancel waits until at least seven mines lie there. Afterwards none may be left, and five
  // seconds without a bullet show that none went off.
  ASSERT_TRUE(Until([] { return All<Mine>().size() >= 7; }, 5));
  mines.CancelAction();
  EXPECT_TRUE(All<Mine>().empty());
  EXPECT_FALSE(Until([] { return Bullets() > 0; }, 5));
}

TEST_F(DeathBlader, CutsWhereItWarnedAndTakesATenthMeanwhile) {
  constexpr int kCombos = 4;
  // The first four rounds use the usual screen and the other four a taller interface, on which the
  // warnings must still lie where the cuts go.
  for (int combo = 0; combo < 2 * kCombos; ++combo) {
    if (combo == kCombos) {
      Objects().FindFirst<UIPosToWorld>()->object->Get<Frame>()->SetHeight(1600);  // as on a tall phone
      game.Tick();
    }
    EnemyAttackBase& slashes = Begin("Slashes");
    EXPECT_FLOAT_EQ(slashes.CalculateDamageTaken(100), 10);
    std::function<float(Vec2)> outside;
    ASSERT_TRUE(Until(
        [&] {
          for (const DangerZone* zone : All<DangerZone>()) {
            // The last zone shown is remembered, so a cut can still be measured after its warning
            // is hidden.
            if (zone->IsShown()) outside = [zone](Vec2 at) { return zone->DistanceTo(at); };
          }
          const Vec2 at = entity->object->Position().XY();
          // Below 0 the boss is cutting and must be more than 0.8 inside the warned zone. With no
          // warning before it, the empty function would throw.
          if (at.y < 0) EXPECT_LT(outside(at), -0.8f);
          return !slashes.IsDoing();
        },
        20));
    EXPECT_TRUE(Mover().IsEnabled());
  }
}

using BossParts = FightTest;

TEST_F(BossParts, AHealerThatReachesOnlyPartsHealsTheirBossOnce) {
  for (const char* key : {"bosses/lycarus", "bosses/matrix_ray", "bosses/metal_joker"}) {
    SceneObject& made = Clone(*TemplateRef(key));
    made.Get<IBossSetup>()->Setup(10000, 1, 0);
    Seconds(12);
    EnemyHealth& health = *made.Get<EnemyHealth>();
    // With the body's own collider off, the healing can reach the boss through its parts alone.
    if (Collider* body = made.Get<Collider>()) body->SetEnabled(false);
    // Half the health and one healing of 10 percent make 0.6; two parts that each passed it on
    // would make 0.7.
    health.hpCurrent = health.hpMax / 2;
    CastHealing({{}, 20, 10, {}, {}});
    EXPECT_NEAR(health.Ratio(), 0.6f, 0.001f) << key;
    // The boss is removed before the next one comes, so each healing finds a single boss.
    Destroy(made);
    game.Tick();
  }
}

}  // namespace
}  // namespace game::bosses
