// The active skills' own rules. What all skills must do is in roster_test.cpp.
#include "tests/game/battle/skills/skills_fixture.h"

namespace game {
namespace {

// Plays single attacks of active skills in a simulated battle and checks what enemies lost, where
// they stand, how many hits were counted and whether the control is still performing. A test
// places dummies around the ship at (0, -5), takes a control from Give or from written settings,
// and lets game time pass through Attack and Seconds. The outcome depends on this timing and on
// the order of steps: a dummy added after Attack was not there when the attack began. Custom and
// Make serve the cases that need settings or objects written as JSON.
struct ActiveSkills : SkillsTest {
  // It stays where it is, whatever pushes it.
  BaseEnemy& Anchored(Vec3 at) {
    BaseEnemy& enemy = Dummy(at);
    enemy.isBlockForce = true;
    return enemy;
  }
  // A control that is in no catalog, or has settings of the test's own.
  SurvivorTriggeredControl& Custom(const std::string& json) {
    // This control is not part of the build. The ShockWave is given just to lend its data,
    // analyzer and player model to SetUp. The JSON needs a SurvivorTriggeredControl at its root,
    // since the result of Get is dereferenced.
    auto& control = *Make(json).Get<SurvivorTriggeredControl>();
    auto& owned = Give("ShockWave");
    control.SetUp(*owned.activeSkillSO, *owned.battleAnalyzer, *stats, *owned.playerModelControl);
    return control;
  }
  SceneObject& Make(const std::string& json) {
    // The clone hangs under the ship, so positions in the JSON count from there: [2, 0] ends up at
    // (2, -5).
    return engine::Clone(*engine::Templates::Get().Build("written", engine::Json::Parse(json)),
                         {.parent = ship->object});
  }
  static float HitsOn(const EnemyEntity& enemy, const SurvivorTriggeredControl& control) {
    // Rounding absorbs small differences in the loss. The divisor is the damage at this moment, so
    // call this before a buff or a new level changes it.
    return std::round(Lost(enemy) / control.Damage());
  }
};

TEST_F(ActiveSkills, NoAttackStartsWhileTheCharactersGunsAreHalted) {
  auto& wave = Give("ShockWave");
  PlayerAttack& guns = *engine::Clone(*TemplateRef("player/ship")).Get<PlayerAttack>();
  game.Tick();
  guns.DisableAttack(4);
  wave.StartAutoTriggerSkill();
  // The first check falls at 3.9 s, just inside the halt of 4 s, and the second at 4.1 s, just
  // past it.
  Seconds(3.9f);
  EXPECT_FALSE(wave.IsPerformingSkill());
  Seconds(0.2f);
  EXPECT_TRUE(wave.IsPerformingSkill());
}

TEST_F(ActiveSkills, ShockWaveHitsAfterItsWarningAndPushesOutwards) {
  // The near dummy is level with the ship, so a push outwards shows in x alone. The far one is 5
  // units away, outside the wave.
  BaseEnemy &near = Dummy({2, -5}), &far = Dummy({0, 0});
  auto& wave = Give("ShockWave");
  Attack(wave, 0.4f);
  EXPECT_EQ(Lost(near), 0);
  Seconds(1);
  EXPECT_EQ(HitsOn(near, wave), 1);
  EXPECT_GT(near.object->WorldPosition().x, 2.1f);
  EXPECT_EQ(Lost(far), 0);
}

TEST_F(ActiveSkills, BombsHurtWhenTheyExplodeAfterTheirAttackUnlessCancelled) {
  BaseEnemy& enemy = Anchored({2.1f, -5});
  auto& bombs = Give("BigBomb");
  Attack(bombs, 0.8f);
  ASSERT_FALSE(bombs.IsPerformingSkill());
  ASSERT_EQ(Lost(enemy), 0);
  Seconds(1);
  EXPECT_EQ(HitsOn(enemy, bombs), 1);

  Attack(bombs, 0.5f);
  // At 0.5 s the bombs have yet to explode, so the count must stay at the one hit of the first
  // attack.
  bombs.CancelSkill();
  Seconds(2);
  EXPECT_EQ(HitsOn(enemy, bombs), 1);
}

TEST_F(ActiveSkills, BlackHoleOutlastsTheAttackAndThenCloses) {
  BaseEnemy& enemy = Anchored({0, -2});
  auto& cannon = Give("HeavyCannon");
  Attack(cannon, 0.55f);
  ASSERT_FALSE(cannon.IsPerformingSkill());
  EXPECT_EQ(Lost(enemy), std::round(cannon.Damage()));
  Seconds(3);
  const float lost = Lost(enemy);
  // A loss beyond the blast shows that the hole works on after the attack has ended, and an
  // unchanged loss two seconds later shows that it has closed.
  EXPECT_GT(lost, cannon.Damage() + 100);
  Seconds(2);
  EXPECT_EQ(Lost(enemy), lost);
  EXPECT_EQ(cannon.countTotalHits, 2) << "the blast, and entering the hole";
}

TEST_F(ActiveSkills, BlackHoleMovesOnlyOrdinaryEnemiesAndHoldsUpNoOther) {
  Anchored({0, -2});
  Attack(Give("HeavyCannon"), 0.55f);
  // Both come after the blast, so it cannot have moved them. Seen from the anchored enemy the
  // special one is nearer, at 0.72 against 0.98, so a hole that reaches the ordinary one reaches
  // it too. A pull would draw it towards x = 0, and a halted push would leave it near -0.6.
  BaseEnemy &ordinary = Dummy({0.9f, -2.4f}), &special = Dummy({-0.6f, -2.4f});
  special.enemyType = EnemyType::Special;
  special.ApplyForce({-1, 0}, 0.2f);  // another skill's push, which goes on
  Seconds(1);
  EXPECT_LT(ordinary.object->WorldPosition().x, 0.7f);
  EXPECT_LT(special.object->WorldPosition().x, -0.7f);
}

TEST_F(ActiveSkills, RaysMoveWithTheCharacterAndPushOnlyOrdinaryEnemies) {
  BaseEnemy &ordinary = Dummy({2, -2}), &special = Dummy({2, -3});
  special.enemyType = EnemyType::Special;
  auto& ray = Give("ExtremeRay");
  Attack(ray, 0.7f);
  // The ship moves under the two enemies while the rays burn, so rays left at the old place would
  // miss them.
  ship->object->SetWorldPosition({2, -5});
  Seconds(2);
  EXPECT_GT(Lost(special), 0);
  EXPECT_NEAR(special.object->WorldPosition().y, -3, 0.01f);
  EXPECT_GT(ordinary.object->WorldPosition().y, -1.95f);
  EXPECT_LE(ray.countTotalHits, 6) << "each of three rays counts an enemy once";
}

TEST_F(ActiveSkills, LightningWaitsForAnEnemyAndStrikesEachOnceALine) {
  auto& lightning = Give("ElectricLine");
  Attack(lightning, 3);
  ASSERT_TRUE(lightning.IsPerformingSkill());
  // The first is 4 units from the ship. The second is 5.8 from the ship but 1.8 from the first, so
  // the lightning gets there by way of the first. The last is about 4.4 from its nearest neighbour
  // and stays unhurt.
  BaseEnemy &first = Dummy({0, -1}), &beyondReach = Dummy({0, 0.8f}), &alone = Dummy({3, 4});
  Seconds(1);
  EXPECT_FALSE(lightning.IsPerformingSkill());
  EXPECT_EQ(lightning.countTotalHits, 2);
  EXPECT_GT(Lost(first), 0);
  EXPECT_GT(Lost(beyondReach), 0);
  EXPECT_EQ(Lost(alone), 0);
}

TEST_F(ActiveSkills, BoomerangPushesOnlyOnItsWayOutAndFliesOnPastTheCharacter) {
  BaseEnemy& ahead = Dummy({0, -3});
  auto& boomerang = Give("Boomerang");
  Attack(boomerang, 0.8f);
  // It stands 1.2 below the ship, where a boomerang that stopped at the character would not come.
  // An unchanged y shows that the way back hurts without pushing.
  BaseEnemy& behind = Dummy({0, -6.2f});
  Seconds(2.5f);
  EXPECT_GT(ahead.object->WorldPosition().y, -2.95f);
  EXPECT_GT(Lost(behind), 0);
  EXPECT_NEAR(behind.object->WorldPosition().y, -6.2f, 0.01f);
  EXPECT_FALSE(boomerang.IsPerformingSkill());
}

TEST_F(ActiveSkills, WhatACancelCutsShortInItsFlightDoesNotCount) {
  BaseEnemy& enemy = Anchored({0, -3});
  for (const char* name : {"ExtremeRay", "Boomerang"}) {
    SCOPED_TRACE(name);
    auto& control = Give(name);
    // Both skills hurt the same enemy, so losses are compared with a value taken just before the
    // attack.
    const float before = Lost(enemy);
    Attack(control, 1.5f);
    ASSERT_GT(Lost(enemy), before);
    control.CancelSkill();
    // The enemy did lose health, but the statistics leave out the hits of an attack that was cut
    // short.
    EXPECT_EQ(control.StatisticData().totalDamage, 0);

    const float afterwards = Lost(enemy);
    Attack(control, 6);
    control.CancelSkill();  // records the attack that is over
    EXPECT_NEAR(control.StatisticData().totalDamage, Lost(enemy) - afterwards, 1);
  }
}

TEST_F(ActiveSkills, EachDroneFiresOnceAndTwiceAVolleyThroughTheNearestInLine) {
  std::vector<BaseEnemy*> line;
  for (const float y : {-2.f, 0.f, 2.f, 4.f}) line.push_back(&Dummy({0, y}));
  auto& drones = Give("MiniLaserDrones");  // two drones, three volleys, three pierced
  Attack(drones, 6);
  // Each drone fires one shot and then three volleys of two, which makes 7, so two drones hit 14
  // times. The shots pierce three enemies, so the third in line is hit as often as the first and
  // the fourth not at all.
  EXPECT_EQ(HitsOn(*line[0], drones), 2 * (1 + 2 * 3));
  EXPECT_EQ(HitsOn(*line[2], drones), 2 * (1 + 2 * 3));
  EXPECT_EQ(Lost(*line[3]), 0);
}

TEST_F(ActiveSkills, RotorsHitAtEveryPassAndOnlyOnTheirOrbit) {
  BaseEnemy &onOrbit = Anchored({2.9f, -5}), &outside = Anchored({0, 0});
  auto& machine = Give("SpinMachine");  // two rotors, two revolutions
  Attack(machine, 4);
  // Two rotors in two revolutions pass the enemy four times. Where they start and stop may add or
  // take one pass.
  EXPECT_NEAR(HitsOn(onOrbit, machine), 4, 1);
  EXPECT_EQ(Lost(outside), 0);

  // An orbit of about 2.9 grows by 75 percent to about 5.1, which takes in the enemy 5 units away.
  // The control takes up the new range in SetLevel, so the attack before that call still runs on
  // the old orbit.
  stats->AllSkillRangeModifier.ApplyBuff(
      std::make_shared<SimpleBuffSource>(BuffModifierType::ADD_PERCENT, "", 75.f));
  Attack(machine, 4);
  EXPECT_EQ(Lost(outside), 0) << "a wider orbit comes with the next level";
  machine.SetLevel(1);
  Attack(machine, 4);
  EXPECT_GT(Lost(outside), 0);
}

TEST_F(ActiveSkills, RocketsHurtThreeEachWhereTheyLandAndAWaveWaitsForTheLast) {
  for (const float x : {-0.2f, -0.1f, 0.f, 0.1f, 0.2f}) Dummy({x, -3});
  auto& rockets = Custom(R"({"SkillControlMiniRocket": {"prefabRocket": "skills/mini_rocket/rocket",
      "isUseIndicator": false, "numRocketsPerLevel": 2, "numWavesPerLevel": 2, "delayBetweenWave": 0.1,
      "durationFly": 1}})");
  // A flight lasts 1 s, so nothing has landed yet. By 2 s the first wave has, with two rockets
  // hurting three of the five dummies each. The second leaves 0.1 s after that landing and is down
  // by 2.5 s. Had it left 0.1 s after the first launch, 12 hits would already show at 2 s.
  Attack(rockets, 1);
  EXPECT_EQ(rockets.countTotalHits, 0);
  Seconds(1);
  EXPECT_EQ(rockets.countTotalHits, 2 * 3);
  Seconds(0.5f);
  EXPECT_EQ(rockets.countTotalHits, 4 * 3);
  EXPECT_FALSE(rockets.IsPerformingSkill());
}

TEST_F(ActiveSkills, RocketsExplodeOnTheirWayOnlyIfAllowed) {
  Dummy({0, -2});
  for (const bool allowed : {false, true}) {
    auto& rockets = Custom(R"({"SkillControlMiniRocket": {"prefabRocket": "skills/mini_rocket/rocket",
        "isUseIndicator": false, "numRocketsPerLevel": 1, "durationFly": 2, "initVelocitySpeed": 5,
        "isAllowExplodeOnCollision": )" +
                           std::string(allowed ? "true}}" : "false}}"));
    Attack(rockets, 0.2f);
    // The flight takes 2 s and the check comes after 1.2 s, so a loss here can come only from a
    // collision on the way, not from the landing.
    BaseEnemy& inTheWay = Dummy({0, -6.5f});  // they leave backwards
    Seconds(1);
    EXPECT_EQ(Lost(inTheWay) > 0, allowed);
    inTheWay.object->SetActive(false);
    rockets.CancelSkill();
  }
}

TEST_F(ActiveSkills, ControlsWithoutAnAttackFinishAtOnce) {
  BaseEnemy& enemy = Dummy({0, -4});
  // A std::string is needed here, because two plain literals cannot be joined with +.
  for (const std::string name : {"FocusDeathRays", "FocusDeathRaysV2", "BigBomb"}) {
    auto& control = Custom(R"({"SkillControl)" + name + R"(": {"numWavesPerLevel": 2}})");
    Attack(control, 1.f / 60);
    EXPECT_FALSE(control.IsPerformingSkill()) << name;
    EXPECT_EQ(control.countTotalHits, 0) << name;
  }
  EXPECT_EQ(Lost(enemy), 0);
}

TEST_F(ActiveSkills, ASelfMovingDroneSettlesBesideItsTarget) {
  SceneObject& drone = *Make(R"({"children": {"Target": {"position": [2, 0]}, "Drone": {"MiniLaserDrone":
      {"target": "Target", "followOffset": [0, 1, 0], "shootAngle": 120}}}})")
                            .Find("Drone");
  Seconds(0.5f);
  // The target is at (2, -5) and the offset adds 1 in y. The shoot angle counts from the x axis
  // and the object's angle from straight up, so 120 becomes 30.
  EXPECT_LT(Distance(drone.WorldPosition().XY(), Vec2(2, -4)), 0.01f);
  EXPECT_NEAR(drone.WorldAngle(), 30, 0.1f);
}

TEST_F(ActiveSkills, OnlyTheEvolvedFormsClearBullets) {
  for (const char* name : {"ShockWave", "BigBomb", "ExtremeRay", "Boomerang", "SpinMachine"}) {
    for (const int level : {5, 6}) {
      SCOPED_TRACE(engine::Format("{0} {1}", name, level));
      Targets bullets;
      for (const float x : {-0.3f, 0.f, 0.3f})
        bullets.emplace_back(&engine::Spawn(*TemplateRef("bullets/base"), {.inWorld = Vec3(x, -2.1f)}));
      Attack(Give(name, level), 2.5f);
      // At level 6 one cleared bullet of the three is enough, while at level 5 all three must
      // survive. The call also drops the references to bullets that are gone, so the loop below
      // touches living ones only. It switches them off to keep them out of the next round.
      EXPECT_EQ(std::erase_if(bullets, [](const auto& one) { return !one; }) > 0, level == 6);
      for (const auto& bullet : bullets) bullet->SetActive(false);
      build->RemoveActiveSkill(Named(name));
    }
  }
}

}  // namespace
}  // namespace game
