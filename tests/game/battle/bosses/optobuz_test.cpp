/*
 * Checks the missiles, bombs and laser of one boss, first with missiles spawned alone and then
 * with attacks of the whole boss. Lone missiles are given their metric and a shared config before
 * they fly; the boss's attacks are begun by name and followed through the warnings they put on the
 * field. The ship's health, usually starting from 200, and the number of active bullets and
 * warnings tell what hurt, when, and what was left behind.
 */
#include "game/battle/bosses/boss12/missile.h"
#include "tests/game/battle/bosses/attack_fixture.h"

namespace game::bosses {
namespace {

using Optobuz = SingleAttackTest;

TEST_F(Optobuz, AStrikeHurtsOnceAfterItsWarningAndLeavesARingByDifficulty) {
  auto config = std::make_shared<Boss12Missile::GeneralConfig>();
  config->prefabTargetNotification = TemplateRef("bosses/optobuz/crosshair");
  config->explodeCheckLayer = LayerMask::Of("Player");
  // The ring grows in steps: none below a difficulty of 1, then 4 at 1, 8 just above it and 16 at
  // 2.
  for (const auto& [difficulty, bullets] : {std::pair(0.9f, 0), {1.f, 4}, {1.1f, 8}, {2.f, 16}}) {
    SCOPED_TRACE(difficulty);
    ship->health = 200;
    auto& missile = *engine::Spawn(*TemplateRef("bosses/optobuz/missile")).Get<Boss12Missile>();
    missile.SetUpMetric(10.9f, 1, difficulty, config);
    missile.StartAimShoot({0.6f, -5}, {0, -3}, {});
    // Nothing may hurt during the warning. The strike must then fall within the next half second
    // and take 10, the 10.9 cut down to a whole number.
    Seconds(1.7f);
    EXPECT_EQ(ship->health, 200);
    ASSERT_TRUE(Until([this] { return ship->health < 200; }, 0.5f));
    EXPECT_EQ(ship->health, 190);
    EXPECT_EQ(Bullets(), bullets);
    // The ring's bullets are put away so that they neither hurt the ship during the second check
    // nor count in the next round.
    for (SceneObject* bullet : Objects().FindAllByTag("Ebull")) bullet->SetActive(false);
    Seconds(0.3f);
    EXPECT_EQ(ship->health, 190);
    EXPECT_TRUE(Active("Boss12Missile").empty() && Active("Boss12MissileTargetNotification").empty());
  }
}

TEST_F(Optobuz, AMissileHurtsFromTheStartOfItsLaunchAndIsSpent) {
  auto& missile = *engine::Spawn(*TemplateRef("bosses/optobuz/missile")).Get<Boss12Missile>();
  missile.SetUpMetric(10.9f, 1, 1, std::make_shared<Boss12Missile::GeneralConfig>());
  // The missile starts on top of the ship, so it hits during its climb. It deals its 10 damage, is
  // used up and leaves no ring, unlike a strike from above.
  missile.StartFly(ship->object->WorldPosition().XY(), {0, -4}, {0, 7});
  Seconds(0.1f);
  EXPECT_EQ(ShipDamage(), 10);
  EXPECT_FALSE(missile.object->IsActive());
  EXPECT_EQ(Bullets(), 0);
}

TEST_F(Optobuz, TheMiddleOfAGateIsSafe) {
  Bring("bosses/optobuz");
  auto& attack = Part<Boss12ArtilleryAttack>("Missiles");
  attack.shootStyles = {&Part<Boss12StyleBase>("Missiles/Gate")};
  // The styles have just been replaced by the gate alone, so the attack is set up again before it
  // begins.
  attack.SetUp();
  Begin("Missiles");
  ASSERT_TRUE(Until([] { return All<Boss12MissileTargetNotification>().size() == 18; }, 4));
  // Stops further waves once all 18 warnings are out; the shells already announced still come
  // down, and those are what the ship must survive.
  attack.CancelAction();
  Vec3 middle;
  for (const auto* warning : All<Boss12MissileTargetNotification>())
    middle += warning->object->Position() / 18;
  ship->object->SetPosition(middle);
  ship->health = 200;
  ASSERT_TRUE(Until([] { return All<Boss12Missile>().empty(); }, 3));
  EXPECT_EQ(ship->health, 200);
}

TEST_F(Optobuz, ShellsOutlastACancelButNotThePhase) {
  for (const auto& [name, warning] :
       {std::pair("Missiles", "Boss12MissileTargetNotification"), {"Bombs", "Boss12BombNotification"}}) {
    SCOPED_TRACE(name);
    Bring("bosses/optobuz");
    EnemyAttackBase& attack = Begin(name);
    ASSERT_TRUE(Until([&] { return !Active(warning).empty(); }, 4));
    attack.CancelAction();
    // Counted after the cancel, so the increase that follows comes from a wave that was already
    // under way.
    const size_t before = Active(warning).size();
    Seconds(0.15f);
    EXPECT_GT(Active(warning).size(), before);
    attack.OnEndPhase();  // in the middle of a wave
    // Waits its full limit to see that no warning is left or appears anew after the phase has
    // ended, and that no shell came down on the ship.
    EXPECT_FALSE(Until([&] { return !Active(warning).empty(); }, 3));
    EXPECT_EQ(ship->health, 200);
  }
}

TEST_F(Optobuz, TheBeamBurnsByTheSecondAndEndsWithACancel) {
  Bring("bosses/optobuz");
  EnemyAttackBase& attack = Begin("Laser");
  ASSERT_TRUE(Until([this] { return ship->health < 200; }, 6));
  const float before = ship->health;
  Seconds(1);
  // The metric is a rate: a full second in the beam costs about 10, however many ticks it has.
  // After the cancel the loss stops, but bullets that the beam has already released fly on.
  EXPECT_NEAR(before - ship->health, 10, 1);
  attack.CancelAction();
  const float after = ship->health;
  Seconds(0.5f);
  EXPECT_EQ(ship->health, after);
  EXPECT_FALSE(Active("Boss12BulletFromLaser").empty());
}

TEST_F(Optobuz, AFanHurtsAShipAtItsMuzzleAndDoesNotKillIt) {
  Bring("bosses/optobuz");
  EnemyAttackBase& attack = Begin("Laser");
  attack.SetUpMetric(30, 1, 1);
  ship->object->SetPosition(attack.object->WorldPosition() - Vec3{0, 0.3f});
  float most = 0;
  while (attack.IsDoing()) {
    // Filled up before each tick, so ShipDamage gives the loss of that tick alone and the ship
    // cannot die.
    ship->health = 200;
    game.Tick();
    most = std::max(most, ShipDamage());
  }
  // More than one hit of 30 can give, so several beams did strike together. The upper limit is a
  // whole-number division, 66 of the ship's 200.
  EXPECT_GT(most, 40);
  EXPECT_LE(most, 200 / 3);
}

}  // namespace
}  // namespace game::bosses
