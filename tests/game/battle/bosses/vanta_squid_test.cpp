/*
 * Brings one boss into a running game and drives its attacks one at a time, by name and sometimes
 * at a chosen difficulty. The fixture sets up the game first and then the boss. The tests start an
 * attack, wait for what it puts into the scene, and often cancel it or end its phase by hand to
 * see what stays behind. What they check are effects such as meteors, puddles, children, ship
 * damage and swimming speed.
 */
#include "game/battle/bosses/boss10/children.h"
#include "game/battle/bosses/framework/boss_main_entity.h"
#include "game/battle/fight/hazards/meteor.h"
#include "game/battle/fight/hazards/oil.h"
#include "tests/game/battle/bosses/attack_fixture.h"

namespace game::bosses {
namespace {

struct VantaSquid : SingleAttackTest {
  void SetUp() override {
    SingleAttackTest::SetUp();
    Bring("bosses/vanta_squid");
  }
};

TEST_F(VantaSquid, WandersInACustomAreaUntilToldOtherwise) {
  auto& swim = *entity->Get<Boss10MoveSwim>();
  swim.StartAutoMove({-1, -1, 0.5f, 0.5f}, {1, 1});
  // The two bounds cannot both hold for one destination, so the second call has to drop the custom
  // area and not merely pick another point in it.
  EXPECT_LT(swim.Destination().y, -3);
  swim.StartAutoMove();
  EXPECT_GT(swim.Destination().y, 0);
}

TEST_F(VantaSquid, ThrowsPairsOfMeteorsByItsDifficulty) {
  const EnemyAttackBase& attack = Begin("Meteors", 2.5f);  // 12.5 pairs round to the even number
  // Ids are gathered on every look because meteors come and go. A meteor used again has the same
  // id, so this counts different meteors, not throws.
  std::set<int> seen;
  const auto look = [&] {
    for (auto* meteor : All<Boss10MeteorBullet>()) seen.insert(meteor->Id());
    return seen.size() >= 2;
  };
  ASSERT_TRUE(Until(look, 10));
  // The wait ends on the first look that sees two or more; exactly two means that a pair comes
  // together.
  EXPECT_EQ(seen.size(), 2u);
  ASSERT_TRUE(Until([&] { return look(), !attack.IsDoing(); }, 15));
  EXPECT_GE(seen.size(), 20u);  // the pool hands out again those that are through
  // 12 pairs are 24 meteors, the most there can be if none is used twice.
  EXPECT_LE(seen.size(), 24u);
}

TEST_F(VantaSquid, PuddlesDarkenTheScreenUntilThePhaseClearsThem) {
  EnemyAttackBase& attack = Begin("Oil");
  ASSERT_TRUE(Until([] { return !All<Boss10OilZone>().empty(); }, 15));
  const FadeGroup& veil = *All<EffectOverlayFade>().at(0)->canvasGroup;
  // A copy, so the ship can be sent back to this place.
  const Vec3 oil = All<Boss10OilZone>()[0]->object->WorldPosition();
  // Into the puddle, far away, and in again: the veil has to clear when the ship leaves and return
  // when it does.
  for (const auto& [at, isDark] : {std::pair{oil, true}, {Vec3(30, 0, 0), false}, {oil, true}}) {
    Ship()->Object().SetWorldPosition(at);
    game.Run(40);
    EXPECT_EQ(veil.alpha > 0.5f, isDark);
  }
  attack.CancelAction();
  // Cancelling comes first; the end of the phase must then leave neither puddles nor oil still in
  // flight.
  attack.OnEndPhase();
  EXPECT_TRUE(All<Boss10OilZone>().empty() && All<Boss10BulletOil>().empty());
  game.Run(40);
  EXPECT_EQ(veil.alpha, 0);
}

TEST_F(VantaSquid, SummonsFewerWhileChildrenLive) {
  // The sizes are totals, as the earlier children are left alive: two after the first brood, then
  // one more with each.
  for (const size_t living : {2u, 3u, 4u}) {  // four are wanted; one comes in any case
    EnemyAttackBase& attack = Begin("Brood");
    EXPECT_EQ(attack.CalculateDamageTaken(10), 5);
    ASSERT_TRUE(Until([&] { return !attack.IsDoing(); }, 10));
    EXPECT_EQ(All<Boss10ChildEntity>().size(), living);
  }
}

TEST_F(VantaSquid, ADeadChildStrikesTheColumnBelowIt) {
  // The child is put at x = 0. A ship 0.3 aside is struck for 12, one 1.2 aside is missed, so the
  // column's edge lies between them.
  for (const auto& [aside, hurt] : {std::pair{0.3f, 12.f}, {1.2f, 0.f}}) {
    EnemyAttackBase& attack = Begin("Brood");
    ASSERT_TRUE(Until([] { return !All<Boss10ChildEntity>().empty(); }, 5));
    // Cancelling leaves the children that have come; it is the end of the phase below that makes
    // them die.
    attack.CancelAction();
    const LifeRef<Boss10ChildEntity> child = All<Boss10ChildEntity>()[0];
    child->object->SetWorldPosition({0, 2, 0});
    Ship()->Object().SetWorldPosition({aside, -5, 0});
    // The ship's damage adds up over both rounds, so only the difference belongs to this child.
    const float before = ShipDamage();
    attack.OnEndPhase();
    ASSERT_TRUE(Until([&] { return !child; }, 5));
    EXPECT_EQ(ShipDamage() - before, hurt);
  }
}

TEST_F(VantaSquid, ACancelledRageRestoresTheSwimAndStillLightsTheAura) {
  const auto& swim = *entity->Get<Boss10MoveSwim>();
  // Taken before the rage changes it; the comparison afterwards is exact, so the old value itself
  // must be put back.
  const float calm = swim.maxSpeed;
  auto& rage = Part<EnemyActionBase>("Phase 2/Rage");
  rage.StartAction();
  EXPECT_GT(swim.maxSpeed, calm);
  rage.CancelAction();
  EXPECT_EQ(swim.maxSpeed, calm);
  game.Run(60);
  EXPECT_TRUE(Part<Effect>("Aura").Playing());
}

}  // namespace
}  // namespace game::bosses
