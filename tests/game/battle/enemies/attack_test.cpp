/*
 * Tests how enemies' attacks turn into bullets: where they start and point, how queued requests
 * are worked off, and when an attack path fires. Each test spawns crabs, hands attacks to the
 * shared attack manager or a path to the enemy itself, and counts the bullets in flight. Bullets
 * are nearly motionless in the first two tests, so they can still be found near their origin.
 * Bullets and enemies are removed between cases, because the searches look at the whole scene.
 */
#include <gtest/gtest.h>

#include "game/battle/bullets/shots/zedo_bullet.h"
#include "tests/game/battle/enemies/enemies_fixture.h"

using namespace game;

namespace {

struct Attacks : EnemiesTest {
  KtEnemyAttackCommon& all() { return *KtEnemyAttackCommon::Instance(); }
  static std::vector<ZedoBullet*> Flying() { return engine::Objects().FindAll<ZedoBullet>(); }
  void Clear() {
    for (ZedoBullet* bullet : Flying()) bullet->object->SetActive(false);
  }
};

TEST_F(Attacks, FlyFromTheirEnemy) {
  ship->object->SetPosition(Vec3{-3, 0});
  const struct {
    int type, ways, bullets, flown;
    float middle;  // the bullets' angle, 180 is down and 90 to the left
  } cases[] = {{KtEnemyAttackCommon::Linear, 3, 6, 6, 180},
               {KtEnemyAttackCommon::Linear, 4, 4, 4, 180},
               {KtEnemyAttackCommon::LinearAtShip, 3, 3, 3, 135},
               {KtEnemyAttackCommon::Target, 1, 3, 3, 135}};
  for (const auto& c : cases) {
    BaseEnemy& enemy = Spawn("enemies/crab", {0, 3});
    KtEnemyAttackCommon::EnemyAttackData attack;
    attack.attackType = c.type, attack.wayNumber = c.ways, attack.bulletNumber = c.bullets;
    attack.damage = 7, attack.speed = 0.01f;
    // The first attack comes almost at once and the next one not before the second is over, so a
    // single attack is measured.
    attack.timeCD = 9, attack.timeCurrent = 0.05f;
    all().AddEnemyAttack(*enemy.object, attack);
    Seconds(1);
    const std::vector<ZedoBullet*> flying = Flying();
    EXPECT_EQ(flying.size(), static_cast<size_t>(c.flown));
    float sum = 0;
    for (const ZedoBullet* bullet : flying) {
      EXPECT_LT(Distance(bullet->object->WorldPosition(), enemy.object->WorldPosition()), 0.1f);
      EXPECT_EQ(bullet->Get<IGetDamage>()->GetDamage(), 7);
      // Angles are brought into 0 to 360 before they are averaged. A fan spreads evenly about its
      // middle, so the mean gives its direction even with four ways, where no bullet flies along
      // it.
      sum += engine::Repeat(bullet->object->WorldAngle(), 360);
    }
    EXPECT_NEAR(sum / static_cast<float>(c.flown), c.middle, 0.5f) << c.type << " " << c.ways;
    Clear();
    engine::Destroy(*enemy.object);
  }
}

TEST_F(Attacks, AreNeitherLostNorOutliveTheirEnemy) {
  BaseEnemy &one = Spawn("enemies/crab", {-2, 3}), &other = Spawn("enemies/crab", {2, 3});
  KtEnemyAttackCommon::EnemyAttackDataExternal request;
  request.speed = 0.01f;
  // Even requests go to `other` and odd ones to `one`, five each. Four ticks serve two of each; of
  // the six left, the three of the deactivated enemy are dropped, which makes 4 + 3 = 7.
  for (int i = 0; i < 10; ++i) all().AddAtkFromAtkToQueue(i % 2 ? one.object[0] : other.object[0], request);
  game.Run(4);
  EXPECT_EQ(Flying().size(), 4u) << "one a tick";
  one.object->SetActive(false);
  Seconds(0.2f);
  EXPECT_EQ(Flying().size(), 7u) << "three more of the one that lives";
  Clear();

  request.attackType = KtEnemyAttackCommon::Target;
  request.bulletNumber = 30;
  for (int i = 0; i < 3; ++i) all().AddAtkFromAtkToQueue(*other.object, request);
  game.Run(20);
  const size_t begun = Flying().size();
  EXPECT_GT(begun, 3u) << "all three fire at once";
  other.Die();
  Seconds(1);
  // The three requests could bring 90 bullets in all, so a count that no longer grows shows that
  // the enemy's death cut them short.
  EXPECT_LE(Flying().size(), begun);
}

TEST_F(Attacks, BeginAndRepeatAsThePathSays) {
  const struct {
    Floats path;
    float from, to;  // seconds in which the first one comes
    int within10;    // attacks in 10 seconds
  } cases[] = {{{1, 1, 1, 10, 0.1f, 0.1f, 2}, 0, 0.1f, 5},
               {{1, 1, 1, 10, 0.1f, 0.1f, 2, 3}, 3, 5.1f, 3},
               {{2, 1, 1.8f, 1, 4}, 4, 8.1f, 1},
               {{9, 1, 1}, 99, 99, 0},
               {{}, 99, 99, 0}};
  for (const auto& c : cases) {
    BaseEnemy& enemy = Spawn("enemies/crab", {0, 3});
    enemy.Get<EnemyAttack>()->SetFireAllPath(c.path);
    int attacks = 0;
    // Keeps this value if no attack comes, which is what the rows with 99 as both bounds expect.
    float first = 99;
    for (int tick = 0; tick < 600; ++tick) {
      game.Tick();
      if (Flying().empty()) continue;
      if (attacks++ == 0) first = static_cast<float>(tick) / 60;
      // Clearing in the same tick makes bullets that appear together count as one attack. The 600
      // ticks are 10 seconds, so an attack every 2 seconds gives 5.
      Clear();
    }
    EXPECT_GE(first, c.from);
    EXPECT_LE(first, c.to);
    EXPECT_NEAR(attacks, c.within10, 1);
    enemy.object->SetActive(false);
  }
}

}  // namespace
