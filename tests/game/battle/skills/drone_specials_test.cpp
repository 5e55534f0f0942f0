// The special attacks of the run's drones that last for a while: the critical buff, the rays and the sword.
#include "game/battle/bullets/jobs/shooters.h"
#include "game/battle/skills/drones/survivor_drone_control.h"
#include "tests/game/battle/skills/skills_fixture.h"

namespace game::skills {
namespace {

// Runs the special attack of one drone at a time and checks its damage, its hit count and what it
// leaves behind. Add must come first, since it sets the drone that StartSpecial and AwaitItsEnd
// work on. It also removes the normal attack, so losses come from the special attack or from the
// test itself. StartSpecial forces the attack and lets it get under way, and AwaitItsEnd ticks
// until it is over.
struct DroneSpecials : SkillsTest {
  Ref<SurvivorDroneControl> drone;

  void Add(const char* name) {
    build->AddActiveSkill(Named(name), 6);
    drone = build->ControlOf(Named(name))->As<SurvivorDroneControl>();
    drone->attackNormal = nullptr;
    Seconds(0.4f);
  }
  void StartSpecial() {
    drone->ForceAttackSpecial();
    Seconds(0.1f);
  }
  void AwaitItsEnd() {
    // The limit of 1200 ticks, 20 s at 60 a second, keeps an attack that never ends from hanging
    // the run. Reaching it fails nothing here, so the checks after the call have to notice.
    for (int tick = 0; tick < 1200 && drone->IsPerformingSpecialAttack(); ++tick) game.Tick();
  }
};

TEST_F(DroneSpecials, ACancelledExplosionDoesNotSwitchOffLaterBuffs) {
  BaseEnemy& struck = Dummy({0, 0});
  const BaseEnemy& beside = Dummy({1, 0});
  Add("DroneRipsaw");
  stats->AllDroneDamageModifier.ApplyBuff(
      std::make_shared<SimpleBuffSource>(BuffModifierType::ADD_PERCENT, "talent", 100));
  // The factor 1.5 is the critical hit, and 2 comes from the 100 percent added just above.
  const float explosion = 1.5f * 100 * 2 * drone->attackSpecial->CurrentAtk();
  // The cancelled round comes first, so that whatever it left running would disturb the second.
  // The loss adds up over both rounds: 0 after the first, one explosion after the second.
  for (const bool cancels : {true, false}) {
    StartSpecial();
    Seconds(1);
    struck.Get<ITakeDamage>()->TakedDamage(100);
    if (cancels) drone->CancelSkill();
    Seconds(1);
    EXPECT_NEAR(Lost(beside), cancels ? 0 : explosion, 1);
  }
  EXPECT_EQ(drone->attackSpecial->countTotalHits, 2) << "its own hits set off nothing";
  AwaitItsEnd();
  struck.Get<ITakeDamage>()->TakedDamage(100);
  Seconds(0.2f);
  EXPECT_EQ(drone->attackSpecial->countTotalHits, 2);
}

TEST_F(DroneSpecials, TheSwordSlashesALoneEnemyAndHurtsItAtTheEnd) {
  const BaseEnemy& enemy = Dummy({0, 0});
  Add("DroneRonin");
  StartSpecial();
  // Stops at the fifth slash, when time is slowed and the enemy has lost nothing yet. The damage
  // of all five arrives by the end of the attack.
  for (int tick = 0; tick < 600 && drone->attackSpecial->countTotalHits < 5; ++tick) game.Tick();
  EXPECT_LT(engine::Time().scale.Now(), 1);
  EXPECT_EQ(Lost(enemy), 0);
  AwaitItsEnd();
  EXPECT_EQ(drone->attackSpecial->countTotalHits, 5);
  EXPECT_GE(Lost(enemy), 5 * drone->attackSpecial->Damage());
}

TEST_F(DroneSpecials, TheDropHitsCriticallyAndClearsBulletsInItsCircleOnly) {
  Add("DroneBulwark");
  // An enemy and a bullet go to each of two places, the mark and a point 4.8 to its right, so one
  // drop tests the circle for both.
  const Vec3 mark = drone->Position() + Vec2(0, 7.2f), beyond = mark + Vec3(4.8f, 0);
  const BaseEnemy &struck = Dummy(mark), &spared = Dummy(beyond);
  const LifeRef<SceneObject> cleared = &engine::Spawn(*TemplateRef("bullets/ember"), {.inWorld = mark}),
                             left = &engine::Spawn(*TemplateRef("bullets/ember"), {.inWorld = beyond});
  Seconds(0.4f);
  StartSpecial();
  AwaitItsEnd();
  EXPECT_EQ(Lost(struck), 1.5f * drone->attackSpecial->Damage());
  EXPECT_EQ(Lost(spared), 0);
  EXPECT_FALSE(cleared);
  EXPECT_TRUE(left);
}

TEST_F(DroneSpecials, TheRaysDamageBuysBulletsUpToALimit) {
  BaseEnemy& enemy = Dummy({0, -2});
  Add("DroneTempest");
  // The drone's place is known only after Add, so the enemy is moved into its column here, where
  // the rays hit it.
  enemy.object->SetWorldPosition({drone->Position().x, -2});
  const auto bullets = [&] {
    StartSpecial();
    AwaitItsEnd();
    const auto& config = drone->attackSpecial->Get<bullet_hell::GeneralShooterPlayer>()->shootConfig;
    return config.numWays * config.numBulletsInPack;
  };
  const int earned = bullets();
  EXPECT_GT(earned, 8);
  EXPECT_LT(earned, 50);
  // With far more attack the rays' damage would buy more than 50 bullets, so the exact 50 shows
  // the limit.
  drone->attackSpecial->atkPerLevel = 100;
  EXPECT_EQ(bullets(), 50);
  EXPECT_GT(Lost(enemy), 0);
}

}  // namespace
}  // namespace game::skills
