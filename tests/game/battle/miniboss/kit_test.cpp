// The ready-made attacks, actions and movers.
#include "game/battle/miniboss/movement/move_rb2d_along_path.h"
#include "game/battle/miniboss/movement/move_states.h"
#include "game/battle/miniboss/shooting/lobbed_bullets.h"
#include "tests/game/battle/fight/fight_fixture.h"

namespace game::miniboss {
namespace {

using namespace fight;
using Kit = FightTest;

// The only attack has all the weight and is forced as the first; the interval of 99 seconds keeps
// the boss from choosing it again within a test.
constexpr char kOneAttack[] =
    R"("phaseConfigs": [{"attackPatternWeights": [1], "attackIntervalMinMax": 99}], "statesAttack": ["A"], "forcedFirstAttack": 0)";

TEST_F(Kit, EveryShootingAttackFiresItsWavesAndEnds) {
  const struct {
    const char *kind, *gun, *pattern;
    // aimStands marks attacks during which the boss stops turning to the ship. keepsScale marks
    // those that leave the gun's own bulletScale of 3 instead of setting it to 1.
    bool aimStands, keepsScale = false;
  } cases[] = {
      {"HomingShoot", "ZedoHomingShot", R"("bulletSpeed": 1, "shootConfigs": [{"numOfBullets": 4}])", false},
      {"RandomShoot", "ZedoRandomShot",
       R"("shootConfigs": [{"numOfBullets": 4, "bulletSpeedRange": [1, 2], "angle": 90}])", false, true},
      {"RandomSpiralMultiShot", "ZedoRandomSpiralMultiShot",
       R"("shootConfigs": [{"numOfWays": 2, "numOfBulletEachWay": 2, "speedRange": [1, 2]}])", true},
      {"SpreadNwayShoot", "ZedoSpreadNwayShot",
       R"("bulletSpeed": 1, "shootConfigs": [{"numOfWays": 2, "numOfBulletEachWay": 2}])", true},
      {"ShootBullet", "ZedoNwayShot", R"("bulletSpeed": 1, "shootConfigs": [{"numOfBullets": 4}])", true,
       true},
      {"SpreadShoot", "ZedoNwayShot", R"("bulletSpeed": 1, "shootConfigs": [{"numOfBullets": 4}])", true},
      {"SpreadShootMultipleBullets", "ZedoNwayShot",
       R"("shootConfigs": [{"numOfBullets": 4, "bulletSpeed": 1}])", true}};
  const auto aims = [this] { return boss->aimToPlayer->isAim && boss->aimToPlayer->IsEnabled(); };
  for (const auto& [kind, gun, pattern, aimStands, keepsScale] : cases) {
    SCOPED_TRACE(kind);
    // The raw strings are cut where the kind, the pattern and the gun go in. The delayShoot of 0.2
    // seconds leaves room for the look at the aim after 0.1.
    MakeBoss(kOneAttack, R"("A": {"MiniBossStateAttack)" + std::string(kind) + R"(": {"numOfShootWaves": 2,
        "gunConfigs": [{"guns": ["Gun"], "delayShoot": 0.2, "damageScale": 0.25, "gunLayout": "SINGLE"}],
        "shootPatternConfigs": [{"repeatTimes": 3, "delayBetweenShoot": 0.2, )" +
                             pattern + R"(}]}},
        "Gun": {")" + gun + R"(": {"bulletTemplate": "bullets/ember"}})");
    ZedoBaseShot& shot = Below<ZedoBaseShot>("Gun");
    shot.bulletScale = {3, 3, 1};
    int fired = 0;
    shot.onGetBullet.Add(&shot, [&](ZedoBullet*) { ++fired; });
    Seconds(0.1f);
    EXPECT_EQ(aims(), !aimStands);
    EXPECT_TRUE(Until([&] { return StateName() == "Move"; }, 5));
    Seconds(0.5f);
    // Every case makes four bullets a shot, given as 4 or as 2 ways of 2, so 4 x 3 repeats x 2
    // waves = 24. The half second before this lets a surplus shot show.
    EXPECT_EQ(fired, 24);
    EXPECT_EQ(shot.damage, 2) << "2.5 goes to the even number";
    EXPECT_TRUE(aims());
    EXPECT_EQ(shot.bulletScale.x, keepsScale ? 3 : 1);
  }
}

TEST_F(Kit, AnimationStepsJumpBackAndHearTheirEvents) {
  MakeBoss(kOneAttack, R"("A": {"MiniBossStateAttackShootByEvent": {"miniBossPreStates": ["Show"]}},
      "Show": {"MiniBossPlayAnimation": {"scaleOnEnd": 2, "animationSequence": [
          {"duration": 0, "skeletalAnim": {"animStack": [{"anim": "throw"}]},
           "animEventTriggers": [{"eventId": "shoot", "handler": "Gun:ZedoShotCtrl.StartShotRoutine"}]},
          {"duration": 0, "loopbackIndex": 0, "loopbackTimes": 2}]}},
      "Gun": {"ZedoCircleShot": {"bulletTemplate": "bullets/ember", "bulletSpeed": 0.1},
              "ZedoShotCtrl": {"startOnAwake": false, "loop": false, "shotList": [{"shotObj": ".", "afterDelay": 0.1}]}})");
  // The bullets crawl at 0.1, so those of the first round are still there in the second: 3, then 3
  // + 3 = 6. Each round must count its loopbacks anew, or the second would add fewer.
  for (const int bullets : {3, 6}) {
    boss->ForceNextState(boss->statesAttack[0].Get());
    Seconds(2);
    // A duration of 0 stands for the length of the animation. The first pass and two loopbacks
    // take 3 x 0.7 = 2.1 seconds, so the attack still runs at 2 and is over at 2.4.
    EXPECT_EQ(StateName(), "A") << "three times the animation's 0.7 s";
    Seconds(0.4f);
    EXPECT_EQ(StateName(), "Move");
    EXPECT_EQ(Bullets(), bullets);
  }
  EXPECT_EQ(boss->object->Scale().x, 2);
}

TEST_F(Kit, AChangeOfPlaceMatchesTheShipWithinItsArea) {
  ship->object->SetPosition({3, -5});
  MakeBoss(kOneAttack, R"("A": {"MiniBossStateAttackShootByEvent": {"miniBossPreStates": ["Go"]}},
      "Go": {"MiniBossActionChangePosition": {"move": ".", "areaToMove": [-0.25, 0, 0.5, 0]}, "MiniBossSimpleMove": {"movingSpeed": 4}})");
  Seconds(1);
  // The area is x, y, width and height in relative units, so x runs from -0.25 to 0.25. The ship
  // at x = 3 lies to the right of that, and the boss stops at the edge.
  EXPECT_EQ(boss->object->Position().XY(), UIPosToWorld::RelativeToWorldPosition({0.25f, 0}));
  EXPECT_EQ(StateName(), "Move");
}

TEST_F(Kit, TheEntranceFromBelowIsHarmlessAndLeadsToTheFight) {
  MakeBoss(
      R"("phaseConfigs": [{"stateEnterPhase": "Opening"}])",
      R"("Opening": {"MiniBossStateEnterPhase": {"actionSequences": ["Wait"], "specificNextState": "Under"}},
              "Wait": {"MinibossPreStatePlayAnimation": {"anim": "idle"}},
              "Under": {"MiniBossStateAppearFlyUnder": {"positionStartAppearAgain": [0, 9], "positionThreaten": [0, 3]}})");
  Seconds(1.5f);
  EXPECT_LT(boss->object->Position().y, -4);
  // This blow falls during the entrance and must leave the health ratio at 1. The ship's full 200
  // at the end shows that flying in from below does not hurt it either.
  boss->TakedDamage(100);
  EXPECT_TRUE(Until([&] { return StateName() == "Move"; }, 10));
  EXPECT_EQ(boss->HealthRatio(), 1);
  EXPECT_EQ(ship->health, 200);
  EXPECT_TRUE(boss->skeletonAnimation->materials.Empty());
}

TEST_F(Kit, HopsAlternateBetweenTwoZones) {
  MakeBoss(
      R"("phaseConfigs": [{}])",
      R"("Hop": {"MiniBossStateMoveBetweenArea": {"enabled": false, "movingSpeed": 8, "moveIntervalMinMax": 0,
      "movingZones": [[-3, 2, 1, 1], [2, 2, 1, 1]]}})");
  auto& hop = Below<MiniBossStateMoveBetweenArea>("Hop");
  std::string sides;
  // No list of this boss names the state, so the test sets it up and forces it. The zones span x
  // from -3 to -2 and from 2 to 3, which lets the sign of x tell them apart.
  hop.SetUp(*boss);
  hop.finishMove.Add(&hop, [&] { sides += boss->object->Position().x < 0 ? 'L' : 'R'; });
  boss->ForceNextState(&hop);
  Until([&] { return sides.size() == 4; }, 6);
  EXPECT_EQ(sides, "RLRL");
}

TEST_F(Kit, ALobbedBulletIsAtItsTargetOnTime) {
  auto& shooter =
      *Make(R"({"MiniBossBulletShooter": {"prefabBullet": "miniboss/lobbed_bullet", "force": [0, -10],
                                                      "manipulatedInfo": "INIT_VELOCITY"}})")
           .Get<MiniBossBulletShooter>();
  shooter.StartShootAt(&engine::MakeObject("target", {.position = Vec3{4, 0}}));
  Seconds(1);
  // The place is checked at one moment, so a bullet that crosses the target too early or too late
  // fails as well. Two seconds later it must be gone.
  EXPECT_LT(Distance(engine::Objects().FindByTag("Ebull")->WorldPosition(), Vec3{4, 0}), 0.15f);
  Seconds(2);
  EXPECT_EQ(Bullets(), 0);
}

TEST_F(Kit, ADrivenBodyArrivesExactlyAndRests) {
  auto& mover = *Make(R"({"Body": {}, "MoveRb2DAlongPath": {"rb2d": "."}})").Get<MoveRb2DAlongPath>();
  int arrivals = 0;
  mover.MoveWithRotation({.duration = 1, .position = {4, 2}, .rotation = 90}, {&mover, [&] { ++arrivals; }});
  Seconds(0.5f);
  // Half the duration gives half of the way, 2 of 4, and half of the turn, 45 of 90. At 1.5
  // seconds the end is compared without tolerance, so the mover must set it exactly and not stop
  // at a step close by.
  EXPECT_NEAR(mover.object->Position().x, 2, 0.1f);
  EXPECT_NEAR(mover.object->Angle(), 45, 2);
  Seconds(1);
  EXPECT_EQ(mover.object->Position(), (Vec3{4, 2}));
  EXPECT_EQ(arrivals, 1);
}

TEST_F(Kit, AFastBodyHitsWhatLiesBetweenTwoSteps) {
  for (const float threshold : {1000.f, 20.f}) {
    auto& mover =
        *Make(R"({"layer": "EnemyBullet", "Body": {}, "CircleCollider": {"radius": 0.05}, "EnemyHealth": {},
                            "BossMinion": {}, "MoveRb2DAlongPath": {"rb2d": "."}})")
             .Get<MoveRb2DAlongPath>();
    mover.Get<EnemyEntity>()->entityDamageBase = 10;
    mover.fastSpeedThreshold = threshold;
    game.Tick();
    mover.Move({-5, -5}, {5, -5}, 120, engine::Ease::Linear);
    Seconds(0.3f);
    // The path of 10 takes 10 / 120 = 0.083 seconds. Under a threshold of 1000 the body steps over
    // the ship and costs nothing; over one of 20 it hits for 10. The continuous flag must be off
    // again once the move has ended.
    EXPECT_EQ(ship->health, threshold > 120 ? 200 : 190);
    EXPECT_FALSE(mover.rb2d->continuous);
  }
}

TEST_F(Kit, AttacksWithoutBehaviourFinishAtOnce) {
  for (const std::string kind : {"MiniBoss004AttackToxic", "MiniBoss005StateAttackWingMissile"}) {
    MakeBoss(kOneAttack, R"("A": {")" + kind + R"(": {}})");
    boss->ForceNextState(boss->statesAttack[0].Get());
    Seconds(0.1f);
    // Empty settings must still lead back to Move, since the boss would otherwise stay in the
    // attack.
    EXPECT_TRUE(boss->statesAttack[0]->IsFinished() && StateName() == "Move") << kind;
    Destroy(*boss->object);
  }
}

}  // namespace
}  // namespace game::miniboss
