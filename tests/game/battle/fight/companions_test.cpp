/*
 * Checks what a boss brings along or leaves behind: its minions, lent ships, thrown parts, burns,
 * bonuses, beams and missiles. Most tests write a boss with MakeBoss, whose health is 1000 and
 * damage 10, fetch the component under test with Below and let time pass. Beams and missiles are
 * made from templates without any boss. Damage to the ship is read from its health, which starts
 * at 200.
 */
#include "game/battle/drops/ship_pickups.h"
#include "game/battle/fight/body/boss_burned_effect.h"
#include "game/battle/fight/companions/boss_drop_booster.h"
#include "game/battle/fight/companions/boss_minion.h"
#include "game/battle/fight/companions/boss_part_thrower.h"
#include "game/battle/fight/hazards/mini_missile.h"
#include "game/battle/fight/hazards/warned_beam.h"
#include "tests/game/battle/fight/fight_fixture.h"

namespace game::fight {
namespace {

using Companions = FightTest;

TEST_F(Companions, MinionsHaveAShareOfTheirBossAndWrecksComeBack) {
  MakeBoss(R"("phaseConfigs": [{}], "permaMinions": ["Guard"], "minionSpawners": ["Nest"])",
           R"("Guard": {"active": false, "EnemyHealth": {}, "CircleCollider": {},
                        "BossMinion": {"coll": ".", "deactivateOnDes": false, "autoRespawnDur": 2, "autoSpawnDmgRatio": 0.25}},
              "Nest": {"BossMinionSpawner": {"prefabMinion": "fight/minion", "minionsPerSpawn": 3, "spawnGap": 0.5,
                                             "minionHealthRatio": 0.0625}})");
  BossMinion& guard = Below<BossMinion>("Guard");
  guard.TakedDamage(100);
  EXPECT_FALSE(guard.coll->IsEnabled());
  // Just past the autoRespawnDur of 2 seconds; the wreck returns with full health and a working
  // collider.
  Seconds(2.1f);
  EXPECT_EQ(guard.Health()->hpCurrent, 100);
  EXPECT_EQ(guard.entityDamageBase, 3);
  EXPECT_TRUE(guard.coll->IsEnabled());

  Below<BossMinionSpawner>("Nest").SpawnMinionAt(ship->object);
  // With a gap of 0.5 seconds two of the three minions are out by now, and the third is due at
  // 1.0.
  Seconds(0.7f);
  const std::vector<BossMinion*> minions = engine::Objects().FindAll<BossMinion>();
  ASSERT_EQ(minions.size(), 3u) << "the guard, and two of three";
  EXPECT_EQ(minions[2]->HpMax(), 63);
  EXPECT_EQ(ship->health, 190) << "each hurts once";
}

TEST_F(Companions, AWoundedBossLendsOneShipInTheCampaign) {
  // The lent ship comes as a bonus, so the bonus manager must exist first.
  if (!DropBonus()) engine::Clone(*TemplateRef("battle/drops"));
  MakeBoss(R"("phaseConfigs": [{}])",
           R"("Loan": {"EnemyHealth": {}, "KtDropShipWhenMeetBoss": {"health": ".", "shipDrop": 4}})");
  Seconds(0.1f);
  using enum GamePlayMode;
  // All cases run on the same boss, so their order matters. The race must not use up the loan, 0.6
  // is still too healthy, 0.5 drops the ship, and 0.2 must not drop a second one.
  for (const auto& [mode, left, dropped] :
       {std::tuple{PVP, 0.5f, 0u}, {Campaign, 0.6f, 0u}, {Campaign, 0.5f, 1u}, {Campaign, 0.2f, 1u}}) {
    GameManager::Instance()->modePlay = mode;
    Below<EnemyHealth>("Loan").onChangeHealthAction.Raise(left);
    EXPECT_EQ(engine::Objects().FindAll<BonusItemObjectChangeShip>().size(), dropped);
  }
}

TEST_F(Companions, AThrownPartLeavesNothing) {
  // The part has to vanish by itself when its boss lives on, and promptly when the boss is
  // destroyed first.
  for (const bool bossGoesFirst : {false, true}) {
    MakeBoss(R"("phaseConfigs": [{}])", R"("Wing": {"BoneFollower": {"bone": "wing_left"}},
        "Thrower": {"BossPartThrower": {"target": "Wing", "overrideBone": "Wing"}})");
    // The reference turns false once the object is gone, which is what the last check reads.
    const Ref<SceneObject> wing = boss->object->Find("Wing");
    Below<BossPartThrower>("Thrower").ThrowPart({1, 0});
    Seconds(1);
    EXPECT_GT(wing->WorldPosition().x, 3);
    EXPECT_TRUE(boss->skeletonAnimation->FindBone("wing_left")->hidden);
    if (bossGoesFirst) Destroy(*boss->object);
    Seconds(bossGoesFirst ? 0.1f : 3.2f);
    EXPECT_FALSE(wing);
  }
}

TEST_F(Companions, BurnsGrowByOneStepForAHit) {
  MakeBoss(R"("phaseConfigs": [{}])",
           R"("Burns": {"BossBurnedEffect": {"health": "^EnemyHealth", "mainMaterial": "^Skeleton",
      "phaseEffectConfigs": [{"effectConfigs": [{}, {"healthPercentageTrigger": 0.6, "burnLevel": 0.25},
                                                    {"healthPercentageTrigger": 0.3, "burnLevel": 0.5}]}]}})");
  Below<BossBurnedEffect>("Burns").ApplyPhaseEffect(0);
  // After the second hit 99 or 100 of 1000 points are left, below both triggers, yet the level
  // rises only to 0.25. It takes another hit, even of one point, to reach 0.5.
  for (const auto& [damage, level] : {std::pair{100.f, 0.f}, {800.f, 0.25f}, {1.f, 0.5f}}) {
    boss->TakedDamage(damage);
    Seconds(0.3f);
    EXPECT_EQ(boss->skeletonAnimation->Value("_Level").x, level);
  }
}

TEST_F(Companions, BonusesFallFromABossUnderFireButNotInHeroicBattles) {
  engine::Clone(*TemplateRef("battle/drops")).Get<DropBonusManager>()->isUseTimeCap = false;
  for (const GamePlayMode mode : {GamePlayMode::Heroic, GamePlayMode::Campaign}) {
    GameManager::Instance()->modePlay = mode;
    MakeBoss(R"("phaseConfigs": [{}])",
             R"("Drops": {"BossDropBoosterOnFighting": {"enemyEntity": "^MiniBossStateMachine"}})");
    Below<BossDropBoosterOnFighting>("Drops").EnableDrop();
    // Hits the boss and looks for a bonus in one go. Until asks it once a tick, so the boss is
    // under steady fire of 0.1 points, about 120 in the whole 20 seconds.
    const auto dropsAtAHit = [&] {
      boss->TakedDamage(0.1f);
      return engine::Objects().FindFirst<BonusItemObject>() != nullptr;
    };
    // No bonus may fall in the first 9.9 seconds in either mode; the next 10.2 must bring one in
    // the campaign.
    EXPECT_FALSE(Until(dropsAtAHit, 9.9f));
    EXPECT_EQ(Until(dropsAtAHit, 10.2f), mode != GamePlayMode::Heroic);
  }
}

TEST_F(Companions, ABeamHurtsOnlyAfterItsWarningAndUntilItIsStopped) {
  WarnedBeam& beam = *engine::Clone(*TemplateRef("fight/warned_beam")).Get<WarnedBeam>();
  // At 60 steps a second this is a third of a point each. Were the fractions dropped at each step,
  // the beam would never hurt.
  beam.damagePerSecond = 20;  // less than a point for each step
  beam.Aim({0, 3}, {0, -1});
  EXPECT_TRUE(beam.IsPointInsideRay({0.4f, -5}, 0.5f));
  EXPECT_FALSE(beam.IsPointInsideRay({0.6f, -5}, 0.5f));
  // One second of warning, then five of beam. The check at 2.0 seconds thus sees one second of
  // damage, 20 points.
  beam.Run(beam.Shoot(1, 5));
  Seconds(0.9f);
  EXPECT_TRUE(beam.warning->line->On());
  EXPECT_EQ(ship->health, 200);
  Seconds(1.1f);
  EXPECT_NEAR(ship->health, 180, 2);

  ship->object->SetPosition({2, -5});
  Seconds(1);
  EXPECT_TRUE(beam.hitArea->StayingCollisions().empty());
  ship->object->SetPosition({0, -5});
  // The ship is back in the ray and the beam would have run for 3 more seconds, so unchanged
  // health shows that Stop ended it.
  beam.Stop();
  Seconds(1);
  EXPECT_NEAR(ship->health, 180, 2);
  EXPECT_FALSE(beam.warning->line->On());
}

TEST_F(Companions, AMissileWaitsAimsAndKeepsItsHeading) {
  // A speed of 2 halves every phase, so the same checks are made at half the times.
  for (const float speed : {1.f, 2.f}) {
    ship->object->SetPosition({2, -5});
    const LifeRef<MiniBoss005BulletMiniMissile> missile =
        engine::Spawn(*TemplateRef("fight/mini_missile")).Get<MiniBoss005BulletMiniMissile>();
    missile->delayBeforeShoot = missile->durationShootStraight = 1;
    missile->StartShoot({2, 3}, *ship->object, speed);
    // Still waiting at its place, but already turned towards the ship straight below, with its
    // line shown.
    Seconds(1.8f / speed);
    EXPECT_EQ(missile->object->WorldPosition(), (Vec3{2, 3}));
    EXPECT_NEAR(missile->object->Up().y, -1, 1e-3);
    EXPECT_TRUE(missile->lineNotify->On());
    Seconds(0.4f / speed);
    // By now the missile is on its way. The ship moves far aside, and x must stay at 2, as the
    // heading is fixed once it flies.
    ship->object->SetPosition({-3, -5});
    Seconds(0.6f / speed);
    EXPECT_NEAR(missile->object->WorldPosition().x, 2, 1e-3);
    Seconds(0.4f / speed);
    EXPECT_FALSE(missile);
  }
}

}  // namespace
}  // namespace game::fight
