/*
 * Checks the skills that an enemy gets from its element: fire bombs, lightning dashes, ice shards
 * and poison puddles. Record builds the data of one enemy, a test may change it, and Send hands it
 * to a fresh crab, which flies or teleports in and then roams. The skills work from the roaming
 * on, so the tests let that much time pass before they look for the objects, the place of the
 * enemy or the health of the ship.
 */
#include <gtest/gtest.h>

#include "game/battle/enemies/elements/element_effects.h"
#include "game/battle/enemies/elements/hazards.h"
#include "tests/game/battle/enemies/enemies_fixture.h"

using namespace game;

namespace {

struct Elements : EnemiesTest {
  // One that takes so long to come in, then roams.
  static std::shared_ptr<EnemyData> Record(ElementEnemy element, Floats numbers, float flyIn = 1) {
    // Made anew for each call, so a test can change its record without touching that of another
    // enemy.
    auto data = std::make_shared<EnemyData>();
    data->baseData = {.hp = 100, .damage = 10, .element = static_cast<int>(element), .extendDatas = numbers};
    data->movementData = {
        .runFromFirstPathPos = true,
        .usingRandomPath = true,
        .randomMoveDatas = {0, 0, 0, 0, 0, 0.3f, 1, 0},
        .startMovePath = RuntimeMovementDataSaving{.duration = flyIn, .paths = {{0, 8}, {2, 4}}}};
    return data;
  }
  BaseEnemy& Send(std::shared_ptr<EnemyData> data) {
    BaseEnemy& enemy = Spawn("enemies/crab");
    enemy.Setup(std::move(data));
    return enemy;
  }
  static size_t Bombs() { return engine::Objects().FindAll<ElementFireBullet>().size(); }
};

TEST_F(Elements, ASkillWaitsForTheRoamingAndNeedsACooldown) {
  Send(Record(ElementEnemy::Fire, {0, 4, 5}));
  Seconds(3);
  EXPECT_EQ(Bombs(), 0u);
  // The first crab is still there but drops nothing, so the bombs counted from here on are those
  // of the second. Its way in takes 3 s, and the second of cooldown does not run meanwhile: no
  // bomb at 3.4 s, at least one by 4.6 s.
  Send(Record(ElementEnemy::Fire, {1, 4, 5}, 3));
  Seconds(3.4f);
  EXPECT_EQ(Bombs(), 0u) << "it has only just come in";
  Seconds(1.2f);
  EXPECT_GE(Bombs(), 1u);
  Seconds(5);
  EXPECT_LT(ship->health, 200) << "they burn where the ship stood";
}

TEST_F(Elements, ADasherComesOutOfItsGateFirst) {
  const auto data = Record(ElementEnemy::Lightning, {12, 0.1f, 0, 0});
  data->movementData->isStartTele = true;
  BaseEnemy& enemy = Send(data);
  EXPECT_FALSE(enemy.rend->On());
  Seconds(1);
  EXPECT_TRUE(enemy.rend->On());
  // With the teleport it stands at the end of its way in, not at the start.
  EXPECT_EQ(enemy.object->WorldPosition(), (Vec3{2, 4}));
  EXPECT_EQ(enemy.TakedDamage(10), 10);
  float lowest = 4;
  for (int i = 0; i < 50; ++i) Seconds(0.1f), lowest = std::min(lowest, enemy.object->WorldPosition().y);
  EXPECT_LT(lowest, -7) << "it dashed through the screen";
}

TEST_F(Elements, ATrailEndsBeforeTheDasherComesBackIn) {
  BaseEnemy& enemy = Send(Record(ElementEnemy::Lightning, {12, 0.1f, 0, 0}));
  const auto& effect = *engine::Objects().FindAll<ElementLightningEffect>().at(0);
  int dashed = 0, returned = 0;
  for (int tick = 0; tick < 480; ++tick) {
    game.Tick();
    const float y = enemy.object->WorldPosition().y;
    const bool dashes = y < 0;
    // Heights between the two are left unchecked, since there it may just as well roam or come in.
    const bool returns = y > UIPosToWorld::Get().yMax + 2;
    dashed += dashes, returned += returns;
    if (dashes || returns) {
      EXPECT_EQ(effect.lightningTrailEff->IsActive(), dashes);
      EXPECT_EQ(effect.lightningNotiLine->IsActive(), dashes);
    }
  }
  // Without these counts the test would also pass if the crab had neither dashed nor returned.
  EXPECT_GT(dashed, 0);
  EXPECT_GT(returned, 0);
}

TEST_F(Elements, AShieldOutlastsTheTeleport) {
  const auto data = Record(ElementEnemy::None, {});
  data->movementData->isStartTele = true;
  data->movementData->makeShieldType = MakeShieldType::OnAllPath;
  BaseEnemy& enemy = Send(data);
  Seconds(2);
  EXPECT_EQ(enemy.TakedDamage(10), 0);
}

TEST_F(Elements, IceAndPoisonGoOnAfterTheirEnemy) {
  BaseEnemy& icy = Send(Record(ElementEnemy::Ice, {4, 6, 6, 90}));
  BaseEnemy& poisonous = Send(Record(ElementEnemy::Poison, {1, 0, 3, 5, 2, 90, 0, 0}));
  Seconds(2);
  icy.Die(), poisonous.Die();
  Seconds(0.2f);
  EXPECT_EQ(engine::Objects().FindAll<SplitIceObject>().size(), 4u);
  size_t puddles = 0;
  // Looks every 0.1 s and keeps the highest count, because a puddle may come and go within these 4
  // s.
  for (int i = 0; i < 40; ++i)
    Seconds(0.1f), puddles = std::max(puddles, engine::Objects().FindAll<KtPoisonArea>().size());
  EXPECT_GT(puddles, 0u);
  EXPECT_LT(ship->health, 200) << "the shards found the ship";
  Seconds(4);
  // By now 8.2 s have passed since both died.
  EXPECT_TRUE(engine::Objects().FindAll<IAffectedByBoosterBomb>().empty());
}

}  // namespace
