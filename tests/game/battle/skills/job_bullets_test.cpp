// Job bullets, fired by real shooters at real enemies.
#include "game/battle/bullets/jobs/shooters.h"
#include "tests/game/battle/skills/skills_fixture.h"

namespace game::bullet_hell {
namespace {

// Fires volleys of job bullets from shooters and checks where the bullets are, what they hit and
// what the shooter reports. Make builds a shooter whose settings a test may then change, and Fire
// starts a volley with two callbacks that fill the counters: finished when its shooting ends, gone
// and dealt when its bullets are no more. Places looks at all bullets in the scene, not at those
// of one shooter, so a test that fires repeatedly has to cancel in between.
struct JobBullets : SkillsTest {
  int finished = 0, gone = 0;
  float dealt = 0;

  template <class Shooter = GeneralShooterPlayer>
  Shooter& Make() {
    auto& shooter = engine::MakeObject("shooter").Add<Shooter>();
    shooter.shootConfig.bulletTemplate = TemplateRef("skills/job_bullet");
    shooter.shootConfig.delayBetweenWays = -1;
    game.Tick();
    return shooter;
  }
  void Fire(JobShooter& shooter) {
    shooter.StartShoot(
        {&shooter, [this](const ShootThread&) { ++finished; }},
        {&shooter, [this](const ShootThread& volley) { ++gone, dealt += volley.countTotalDamage; }});
  }
  static std::vector<Vec2> Places() {
    std::vector<Vec2> places;
    for (auto* bullet : engine::Objects().FindAll<BulletHellObjectBase>())
      places.push_back(bullet->object->Position().XY());
    // Sorted by x so that the order in which objects are found does not matter. Bullets with equal
    // x have no fixed order.
    std::ranges::sort(places, {}, &Vec2::x);
    return places;
  }
};

TEST_F(JobBullets, AreWhereTheirSettingsPutThemAfterASecond) {
  struct Case {
    const char* settings;
    std::vector<Vec2> places;
  };
  // A plain bullet flies up at 5 a second. Three ways over 90 degrees are 30 apart, so the outer
  // ones reach 5 * sin 30 = 2.5 and 5 * cos 30 = 4.33. Speed 3 with acceleration 2 gives 3 + 2 / 2
  // = 4. Turning 90 degrees in the second bends the path into a quarter circle of radius 5 / 1.57
  // = 3.18. A frequency of 0.25 is a quarter turn around the anchor at (0, 5), which ends on its
  // left.
  const Case cases[] = {
      {"{}", {{0, 5}}},
      {R"({"numWays": 3, "angleRange": 90})", {{-2.5f, 4.33f}, {0, 5}, {2.5f, 4.33f}}},
      {R"({"numBulletsInPack": 2, "packSpacingVariance": 2})", {{-0.5f, 5}, {0.5f, 5}}},
      {R"({"speedRange": [3, 3], "accelerateRange": [2, 2]})", {{0, 4}}},
      {R"({"speedRange": [0, 0], "accelerateRange": [2, 2], "localDirectionalForce": [2, 0]})", {{2, 0}}},
      {R"({"numWays": 3, "angleRange": 0, "turnAngleRange": [90, 90], "isFlipTurnSpeedByLeftRight": true})",
       {{-3.2f, 3.16f}, {0, 5}, {3.2f, 3.16f}}},
      {R"({"moveAroundAnchorMode": "COUNTER_CLOCK_WISE", "moveAroundRadius": [1, 1], "moveAroundFreqency": 0.25})",
       {{-1, 5}}},
      {R"({"moveAroundAnchorMode": "ZIGZAG", "moveAroundRadius": [1, 1], "moveAroundFreqency": 0.75, "moveAroundArcRadian": 1.57})",
       {{1, 5}}},
      {R"({"numBulletsInPack": 3, "bulletLimitAmount": 1})", {{0, 5}}},
  };
  for (const Case& one : cases) {
    SCOPED_TRACE(one.settings);
    GeneralShooterPlayer& shooter = Make();
    // Settings not named in the case keep the shooter's own values, which is why each case gets a
    // new shooter.
    engine::ReadKindly(shooter.shootConfig, engine::Json::Parse(one.settings));
    Fire(shooter);
    Seconds(1);
    const std::vector<Vec2> places = Places();
    // Must end the test on a mismatch, because the loop below uses one index for both lists.
    ASSERT_EQ(places.size(), one.places.size());
    for (size_t i = 0; i < places.size(); ++i)
      EXPECT_LT(Distance(places[i], one.places[i]), 0.1f) << places[i].x << " " << places[i].y;
    shooter.CancelAllShoot();
  }
}

TEST_F(JobBullets, PierceUntilTheirDamageIsUsedUp) {
  for (int i = 1; i <= 5; ++i) Dummy({0, static_cast<float>(i)});
  GeneralShooterPlayer& shooter = Make();
  shooter.damage = 10, shooter.damageMulEachHit = 0.5f, shooter.maxCountHitAllows = -1;
  Fire(shooter);
  Seconds(1);
  EXPECT_EQ(gone, 1);
  // The hits are 10 + 5 + 2.5 + 1.25 = 18.75. A fifth of 0.625 would make 19.375, so the bullet is
  // used up before the last dummy. The -1 leaves the number of hits unlimited.
  EXPECT_FLOAT_EQ(dealt, 18.75f);
}

TEST_F(JobBullets, BounceUntilTheirCountIsUsedUp) {
  auto& shooter = Make<BouncingShooterPlayer>();
  shooter.shootConfig.isUseWorldRectBoundary = false;
  // The rectangle starts at (-1, -2) and is 2 wide and 4 high, so its top is at y = 2. The bullet
  // gets there at 0.4 s and is back at -1 after 1 s. It meets the bottom at 1.2 s, where the
  // second bounce uses it up.
  shooter.shootConfig.customBoundary = {-1, -2, 2, 4};
  shooter.shootConfig.numBounceBothRange = 2;
  Fire(shooter);
  Seconds(1);
  EXPECT_NEAR(Places().at(0).y, -1, 0.01f);
  Seconds(0.25f);
  EXPECT_EQ(gone, 1);
}

TEST_F(JobBullets, AVolleyMakesNoMoreBulletsThanItNeeds) {
  GeneralShooterPlayer& shooter = Make();
  shooter.shootConfig.numBulletsInPack = 25;
  Fire(shooter);
  Seconds(1);
  EXPECT_EQ(engine::PoolOf(*shooter.shootConfig.bulletTemplate).Count(), 25);
}

TEST_F(JobBullets, AnEnemysHurtTheShipOnceAndNobodyElse) {
  BaseEnemy& between = Dummy({0, -2});
  auto& shooter = Make<GeneralShooterEnemy>();
  shooter.shootConfig.shootTarget = ship->object;
  Fire(shooter);
  // The bullet has to exist as soon as Fire returns, since its layer is set before time goes on.
  // It passes the enemy at -2 and reaches the ship, 5 units away, after about 1 s.
  engine::Objects().FindFirst<BulletHellObjectBase>()->object->layer = LayerOf("EnemyBullet");
  Seconds(1.2f);
  EXPECT_EQ(std::tuple(ship->health, Lost(between), gone), std::tuple(195, 0, 1));
}

TEST_F(JobBullets, ACancelReportsEveryVolleyAlsoOneWithoutBullets) {
  GeneralShooterPlayer& shooter = Make();
  // The first wave's bullet is released after 0.2 s and the next wave is due at 5 s, so after 1 s
  // this volley is alive without a bullet.
  shooter.shootConfig.numWaves = 2, shooter.shootConfig.delayBetweenWaves = 5,
  shooter.shootConfig.autoReleaseTime = 0.2f;
  Fire(shooter);
  Seconds(1);
  shooter.shootConfig.numBulletsInPack = 25;
  Fire(shooter);
  // Of the 25 bullets 10 exist right after the call, so the cancel catches this volley while it is
  // still being made.
  EXPECT_EQ(Places().size(), 10u);
  shooter.CancelAllShoot();
  Seconds(0.1f);
  EXPECT_EQ(std::tuple(finished, gone, shooter.Volleys(), Places().size()), std::tuple(2, 2, 0, 0u));
}

TEST_F(JobBullets, OneVolleyIsCanceledInItsOwnReportAndAnotherFliesOn) {
  GeneralShooterPlayer& shooter = Make();
  Fire(shooter);
  // The cancel runs inside the shooter's own callback. The other volley must survive it, and gone
  // stays 0 because that one is still flying and this one has no second callback.
  shooter.StartShoot({&shooter, [&](const ShootThread& volley) { shooter.CancelShoot(volley); }});
  Seconds(0.2f);
  EXPECT_EQ(std::tuple(gone, shooter.Volleys(), Places().size()), std::tuple(0, 1, 1u));
}

}  // namespace
}  // namespace game::bullet_hell
