// The rules of the run's drones. What all of them must survive is in roster_test.cpp.
#include "game/battle/skills/drones/survivor_drone_control.h"
#include "game/battle/skills/drones/survivor_drone_shots.h"
#include "tests/game/battle/skills/skills_fixture.h"

namespace game::skills {
namespace {

// Unlike Give in the base fixture, Add leaves the automatic trigger running, so these drones
// attack by themselves and the tests wait for it.
struct RunDrones : SkillsTest {
  SurvivorDroneControl& Add(const char* name, int level) {
    // Takes 1 off the final critical rate, so that no hit is critical and losses can be compared
    // with Damage() directly.
    stats->CritRateModifier.ApplyBuff(
        std::make_shared<SimpleBuffSource>(BuffModifierType::ADD_FINAL, "never", -1));
    build->AddActiveSkill(Named(name), level);
    return *build->ControlOf(Named(name))->As<SurvivorDroneControl>();
  }
  // The next such attack, to its end. No other follows.
  void Watch(SurvivorDroneControl& drone, bool special) {
    Seconds(0.4f);
    if (special) drone.ForceAttackSpecial();
    // Waits up to 10 seconds for a start, and the loop below up to 20 for the end. The check
    // between them makes sure that it is the wanted kind of attack.
    for (int tick = 0; tick < 600 && !drone.IsPerformingAnyAttack(); ++tick) game.Tick();
    ASSERT_EQ(drone.IsPerformingSpecialAttack(), special);
    for (int tick = 0; tick < 1200 && drone.IsPerformingAnyAttack(); ++tick) game.Tick();
  }
  void Buff(Modifier& modifier, float percent) {
    modifier.ApplyBuff(std::make_shared<SimpleBuffSource>(BuffModifierType::ADD_PERCENT, "test", percent));
  }
};

TEST_F(RunDrones, TheSpecialAttackWaitsForTheEvolvedFormAndForAnEnemy) {
  SurvivorDroneControl& drone = Add("DroneHornet", 5);
  BaseEnemy& enemy = Dummy({0, 0});
  // A whole cooldown and four seconds more, with an enemy in place: only the level of 5 can be
  // what holds the special attack back.
  Seconds(drone.CooldownSpecial() + 4);
  EXPECT_FALSE(drone.attackSpecial->IsPrevAttackHaveStatisticData());

  enemy.object->SetActive(false);
  drone.EnterSuperMode();
  Seconds(1.1f);
  EXPECT_TRUE(drone.IsPerformingNormalAttack()) << "that one needs no enemy";
  Dummy({0, 0});
  Watch(drone, true);
  EXPECT_GT(drone.attackSpecial->countTotalDamage, 0);
}

TEST_F(RunDrones, AnAttackIsRecordedWhenItStartsAgain) {
  Dummy({0, 0});
  SurvivorDroneControl& drone = Add("DroneLancet", 6);
  float dealt[3];
  for (float& one : dealt) {
    Watch(drone, true);
    one = drone.attackSpecial->countTotalDamage;
    // Makes each attack deal a different amount, so that the sums below show which of them have
    // been recorded.
    Buff(stats->AllSkillAtkModifier, 100);
  }
  auto numbers = drone.StatisticData().extDataFloat;
  EXPECT_GT(dealt[0], 0);
  // Three attacks have been made, but the third is entered only when a fourth begins. The sum
  // therefore holds two, and the average divides by 2.
  EXPECT_FLOAT_EQ(drone.StatisticData().totalDamage, dealt[0] + dealt[1]);
  EXPECT_FLOAT_EQ(numbers["SumSAtkDmg"], dealt[0] + dealt[1]);
  EXPECT_FLOAT_EQ(numbers["AvgSAtkDmg"], (dealt[0] + dealt[1]) / 2);
}

TEST_F(RunDrones, MoreDroneDamageReachesWavesInFlight) {
  const BaseEnemy& enemy = Dummy({0, 0});
  SurvivorDroneControl& drone = Add("DroneHalo", 1);
  const float plain = drone.attackNormal->Damage();
  // The buff must come after the launch. A projectile that fixed its damage when it was fired
  // would deal plain, say 100, where 150 is expected.
  for (int tick = 0; tick < 200 && engine::Objects().FindAll<drones::DroneProjectile>().empty(); ++tick)
    game.Tick();
  Buff(stats->AllDroneDamageModifier, 50);
  for (int tick = 0; tick < 200 && Lost(enemy) == 0; ++tick) game.Tick();
  EXPECT_NEAR(Lost(enemy), 1.5f * plain, 1);
}

TEST_F(RunDrones, MoreDamageToBossesCountsForEveryKindOfHit) {
  Buff(stats->DamageToBossModifier, 100);
  for (const char* name : {"DroneHalo", "DroneRipsaw", "DroneTempest"}) {  // waves, blades and missiles
    SCOPED_TRACE(name);
    BaseEnemy& boss = Dummy({0, 0});
    boss.enemyType = EnemyType::Boss;
    SurvivorDroneControl& drone = Add(name, 1);
    // Stops in the tick of the first loss, so that the boss has taken one hit and not several.
    for (int tick = 0; tick < 400 && Lost(boss) == 0; ++tick) game.Tick();
    EXPECT_NEAR(Lost(boss), 2 * drone.attackNormal->Damage(), 1);
    build->RemoveActiveSkill(Named(name));
    // This boss leaves before the next drone comes, and the four seconds let remaining shots run
    // out.
    boss.object->SetActive(false);
    Seconds(4);
  }
  BaseEnemy& boss = Dummy({0, 0});
  boss.enemyType = EnemyType::Boss;
  boss.Get<ITakedElementalEffect>()->ApplyBurn(100, 3, 0);
  Seconds(4);
  // 100 a second for 3 seconds make 300, and the bonus of 100 percent doubles them to 600. A tenth
  // of that is allowed either way.
  EXPECT_NEAR(Lost(boss), 2 * 300, 60) << "a burn";
}

// The enemy first stands off to the side, so the gain is the healing at the start alone. Then it
// is moved in front of the drone, and what comes on top is for the hits. Both rounds begin at 50
// of 100, which leaves room to heal.
TEST_F(RunDrones, HaloHealsAtTheStartAndForItsHits) {
  BaseEnemy& enemy = Dummy({3, -5});
  SurvivorDroneControl& drone = Add("DroneHalo", 6);
  ship->healthMax = 100;  // a character without armor
  ship->health = 50;
  Watch(drone, true);
  const float withoutHits = ship->health - 50;
  EXPECT_GT(withoutHits, 0);

  enemy.object->SetWorldPosition({drone.Position().x, -2});
  ship->health = 50;
  Watch(drone, true);
  EXPECT_GT(ship->health - 50, withoutHits);
}

TEST_F(RunDrones, TheAfterBlastHurtsAgainAndReachesFurtherThanTheRail) {
  SurvivorDroneControl& drone = Add("DroneLancet", 1);
  const float x = drone.Position().x;
  const BaseEnemy &inLine = Dummy({x, -2}), &beside = Dummy({x + 0.65f, 2});
  Watch(drone, false);
  EXPECT_GT(Lost(beside), 0);
  // The enemy beside the line is reached by the blast alone, so its loss is the blast's share. The
  // one in line takes the rail's damage and that same share.
  EXPECT_NEAR(Lost(inLine), drone.attackNormal->Damage() + Lost(beside), 1);
}

TEST_F(RunDrones, AMissileHurtsAtMostFifteenAndOnlyOnTheScreen) {
  auto& dealer = engine::MakeObject("dealer").Add<DamageDealer>();
  // At x = 20 the enemies are off the screen and none may be hit. At x = 0 twenty stand on one
  // spot, more than the limit, so the count must stop there.
  for (const auto& [x, hits] : {std::pair{20.f, 0}, {0.f, SurvivorDroneMissile::MAX_HIT_CHECK}}) {
    for (int i = 0; i < 20; ++i) Dummy({x, 0});
    dealer.ResetStatistic();
    auto& missile = dealer.Launch<SurvivorDroneMissile>(TemplateRef("skills/drones/shots/missile"), {x, -1});
    missile.dealer = &dealer;
    missile.Shoot();
    Seconds(1.5f);
    EXPECT_EQ(dealer.countTotalHits, hits);
    // The missile has to be gone in both cases, even where it hit nothing.
    EXPECT_EQ(dealer.InFlight(), 0);
  }
}

TEST_F(RunDrones, ACountedPelletHitsOnceAndLosesDamageOnItsWay) {
  const BaseEnemy& enemy = Dummy({0, 0});
  auto& helper = engine::MakeObject("helper").Add<SurvivorDroneZEDOHelper>();
  auto& pellet = helper.Launch<SurvivorDroneZEDOBullet005Shotgun>(
      TemplateRef("skills/drones/shots/pellet#counted"), {0, -2});
  pellet.statisticHelper = &helper;
  pellet.damage = 100, pellet.maxDistanceCauseDamage = 4;
  // Two units from its launch point, with 4 as the greatest distance, half of the damage is left:
  // 100 * (1 - 2 / 4) = 50.
  pellet.object->SetWorldPosition({0, 0});
  Seconds(0.2f);
  EXPECT_EQ(Lost(enemy), 50);
  EXPECT_EQ(helper.countTotalDamage, 50);
  EXPECT_EQ(helper.InFlight(), 0);
}

TEST_F(RunDrones, ADroneTakesThePointThatAnotherHasJustLeft) {
  // The pointer is only compared later and never followed, so it doesn't matter what becomes of
  // the drone that held it.
  const SceneObject* first = Add("DroneHornet", 1).moveControl->moveAnchor.Get();
  build->RemoveActiveSkill(Named("DroneHornet"));
  EXPECT_EQ(Add("DroneHalo", 1).moveControl->moveAnchor.Get(), first);
  game.Tick();
  // The second drone is still there and holds the first point, so the third must get another.
  EXPECT_NE(Add("DroneKnuckle", 1).moveControl->moveAnchor.Get(), first);
}

}  // namespace
}  // namespace game::skills
