/*
 * Plays single attacks of one boss and checks its place, its share of damage and the ship's loss.
 * Three tests use the template; the orb test builds a small boss of its own to narrow the firing
 * range to one height. BeginAttack is wrapped because a fatal assertion inside a helper leaves
 * only the helper, not the test.
 */
#include "tests/game/battle/fight/fight_fixture.h"

namespace game::miniboss {
namespace {

struct Zeros : fight::FightTest {
  enum Attack { kRecoil, kOrbs, kSaws, kFountain, kVortex, kFlight };
  static constexpr const char* kKey = "miniboss/zeros";

  Vec3 Place() const { return boss->object->WorldPosition(); }
  // Asks the current state for its share without striking the boss, so its health stays as it is.
  float Takes(float damage) const { return boss->CurrentState()->CalculateDamage(damage); }
};

TEST_F(Zeros, TheVortexHalvesHitsAndTheFlightTakesThemOnTheScreenOnly) {
  ASSERT_NO_FATAL_FAILURE(BeginAttack(kKey, kVortex));
  EXPECT_EQ(Takes(100), 50);

  boss->ForceNextState(boss->statesAttack[kFlight].Get());
  game.Tick();
  EXPECT_EQ(Takes(100), 100);
  ASSERT_TRUE(Until([&] { return Place().y < -7; }, 4));
  EXPECT_EQ(Takes(100), 0);
  ASSERT_TRUE(Until([&] { return StateName() == "Move"; }, 20));
  EXPECT_EQ(Takes(100), 100);
  EXPECT_NEAR(Place().y, 3, 0.2);
}

TEST_F(Zeros, TheRecoilThrowsItAtAShipThatHidesAboveIt) {
  ship->object->SetPosition({1.5f, 6});
  ASSERT_NO_FATAL_FAILURE(BeginAttack(kKey, kRecoil));
  EXPECT_TRUE(Until([&] { return Distance(Place(), ship->object->WorldPosition()) < 0.5f; }, 3));
}

TEST_F(Zeros, AnOrbMayFireWhereItBeginsToDrop) {
  MakeBoss(
      R"("phaseConfigs": [{"attackPatternWeights": [1], "attackIntervalMinMax": 99}], "statesAttack": ["Orbs"])",
      R"("Orbs": {"MiniBoss006StateAttackOrbFall": {"prefabBullet": "miniboss/zeros/orb", "nameEventShot": "shoot",
                  "shooterPivots": ["."], "animShoot": {"animStack": [{"anim": "throw"}]}, "shootDuration": 3,
                  "limitShootIdleRange": [0, 0.25, 0, 0], "shooterOnStartDash": "Gun", "shooterGunOnStartDash": "Gun"}},
              "Gun": {"ZedoSpreadNwayShot": {"bulletTemplate": "bullets/ember"},
                  "MiniBossShooterSpreadNwayShot": {"gunGroupConfigs": [{"guns": ["."]}], "shootPatternConfigs": [
                      {"repeatTimes": 1, "shootPatternConfigs": [{"wayNum": 1, "numOfBulletsEachWay": 1}]}]}})");
  // limitShootIdleRange has neither width nor height, which leaves 0.25 x 6.4 = 1.6 as the one
  // height allowed. An orb that starts to drop exactly there must count as within the range, or
  // firedAt stays empty.
  ZedoBaseShot& gun = *engine::Objects().FindByName("Gun")->Get<ZedoBaseShot>();
  std::optional<float> firedAt;
  gun.onGetBullet.Add(&gun, [&](ZedoBullet*) { firedAt = gun.object->WorldPosition().y; });
  boss->ForceNextState(boss->statesAttack[0].Get());
  ASSERT_TRUE(Until([&] { return firedAt.has_value(); }, 4));
  EXPECT_NEAR(*firedAt, 0.25f * 6.4f, 0.01f) << "where orbs hang";
}

TEST_F(Zeros, ASawHurtsOnceInEachThrow) {
  ASSERT_NO_FATAL_FAILURE(BeginAttack(kKey, kSaws));
  // Without gun groups the gun has nothing to fire, so the loss measured is that of the saws.
  Below<MiniBossShooterBase>("Saws/Gun").gunGroupConfigs.clear();
  const SceneObject& hand = *boss->object->Find("Saws/Left");
  ship->health = 200;
  ASSERT_TRUE(Until(
      [&] {
        // The ship is put under the left hand again on each poll and so stays in the saw's way
        // throughout. Two throws at 15 each leave 170.
        ship->object->SetPosition({hand.WorldPosition().x, -3});
        return StateName() != "Saws";
      },
      20));
  EXPECT_EQ(ship->health, 200 - 2 * 15);
}

}  // namespace
}  // namespace game::miniboss
