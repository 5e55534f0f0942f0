// The summoned drones. The ship is at (0, -5).
#include "engine/draw/camera.h"
#include "game/battle/field/danger_zone.h"
#include "game/battle/traps/hostile/hostile_drone.h"
#include "tests/game/battle/traps/traps_fixture.h"

namespace game::traps {

// Builds a record in which just the drone, the number of attacks and the place vary. Each has a
// damage of 10, so the health lost reads as a number of hits.
static TrapData Summoning(int drone, int attacks, Vec3Custom at = {0, 3, 0}) {
  return {.trapType = TrapType::HostileDrone,
          .pos = at,
          .damage = 10,
          .timeMove = 1,
          .paramsInt = {drone, 1, attacks},
          .paramsFloat = {1}};
}

// Each case puts the ship at a chosen spot, checks that it is unhurt up to safeFor, and then
// bounds the total loss once the trap is gone. Two jumps cost exactly 2 x 10, and a count of 0
// still gives one jump. The beam takes 1.4 x 20 = 28, with a range from 25 to 29 to allow for
// whole ticks.
TEST_F(TrapsTest, HostileDronesHurtOnlyAfterTheirWarningAndOnceInAnAttack) {
  const struct {
    const char* what;
    TrapData record;
    Vec2 ship;
    float safeFor, least, most;
  } cases[] = {
      {"the lance's tip, in the lunge and in one dash", Summoning(2, 1), {0, -5}, 3.2f, 30, 40},
      {"two dashes beside the lunge", Summoning(2, 2, {3, 3, 0}), {0, -2}, 5.4f, 20, 40},
      {"a blade on one side of its path", Summoning(3, 1), {2.95f, 0}, 4, 20, 20},
      {"two jumps", Summoning(4, 2), {0, -5}, 4, 20, 20},
      {"a count of 0 is one jump", Summoning(4, 0), {0, -5}, 4, 10, 10},
      {"1.4 seconds in a beam of 20 a second", Summoning(5, 1), {0, -5}, 4.3f, 25, 29},
  };
  for (const auto& c : cases) {
    SCOPED_TRACE(c.what);
    ship->health = 200;
    ship->object->SetPosition(c.ship);
    // The reference turns empty when the trap's life ends, which is what the wait below looks for.
    const LifeRef<TrapBase> trap = &Bring(c.record);
    Seconds(c.safeFor);
    EXPECT_EQ(ship->health, 200);
    EXPECT_TRUE(Until([&] { return !trap; }, 10));
    EXPECT_GE(200 - ship->health, c.least);
    EXPECT_LE(200 - ship->health, c.most);
  }
}

TEST_F(TrapsTest, TheJumpingDroneFallsOnItsMarkAndNotOnTheShip) {
  const LifeRef<TrapBase> trap = &Bring(Summoning(4, 1));
  Seconds(2.5f);
  // At 2.5 seconds the mark is already set where the ship was. Moving 2 units aside must be enough
  // to escape, so a drone that went on following would fail here.
  ship->object->SetPosition({2, -5});
  EXPECT_TRUE(Until([&] { return !trap; }, 5));
  EXPECT_EQ(ship->health, 200);
}

TEST_F(TrapsTest, AnExplodedSummonLeavesNoDroneNoWarningAndNoHitStop) {
  for (int drone = 0; drone < 8; ++drone) {
    // The moments are spread over the attack, so the explosion interrupts the drone in different
    // phases.
    for (const float after : {1.f, 1.63f, 2.f, 3.f, 3.85f, 5.f}) {
      SCOPED_TRACE(engine::Format("drone {0} after {1}", drone, after));
      TrapBase& trap = Bring(Summoning(drone, 3));
      Seconds(after);
      // Collected before the explosion, as the drones are pooled afterwards and a search would no
      // longer find them.
      const std::vector<HostileDrone*> summoned = engine::Objects().FindAll<HostileDrone>();
      trap.Explosion();
      // Bullets already fired outlive the drone. They are put away so that they don't spoil the
      // collider count below.
      for (SceneObject* bullet : engine::Objects().FindAllByTag("Ebull")) bullet->SetActive(false);
      ship->health = 200;
      const double before = engine::Time().time;
      Seconds(1.5f);
      // Game time has to advance by the full 1.5 seconds; a hit stop left running would slow it
      // down.
      EXPECT_NEAR(engine::Time().time - before, 1.5, 0.02);
      EXPECT_EQ(Count<HostileDrone>() + Count<TrapBase>(), 0);
      EXPECT_EQ(Count<engine::Collider>(), 1) << "only the ship's";
      for (auto* zone : engine::Objects().FindAll<DangerZone>()) EXPECT_FALSE(zone->IsShown());
      for (const HostileDrone* pooled : summoned) {
        for (const auto* effect : pooled->object->AllBelow<engine::Effect>(true))
          EXPECT_FALSE(effect->object->IsActive()) << "it would play when the drone comes again";
      }
    }
  }
}

TEST_F(TrapsTest, ShootingDronesFireTheirVolleysAndLeave) {
  // With its collider off the ship cannot use up a bullet, so the volleys fly on and can be
  // counted whole.
  ship->object->Get<engine::Collider>()->SetEnabled(false);
  const std::pair<const char*, int> cases[] = {
      {"hornet", 2}, {"halo", 9}, {"ronin", 22}, {"knuckle", 7}, {"vortex", 56}};
  for (const auto& [name, bullets] : cases) {
    auto& drone = *engine::Spawn(*TemplateRef(std::string("traps/hostile/") + name)).Get<HostileDrone>();
    bool finished = false;
    std::set<SceneObject*> seen;
    int fired = 0;
    // The metric comes before the attack, as the volley is fired with its values.
    drone.SetUpMetric(1, 1, 10, 1, 1);
    drone.StartAttack({&drone, [&] { finished = true; }});
    EXPECT_TRUE(Until(
        [&] {
          const auto flying = engine::Objects().FindAllByTag("Ebull");
          // A bullet counts when it was not flying in the tick before. Since the set is replaced
          // each tick, a pooled object that left and was fired again counts as a new bullet.
          for (SceneObject* bullet : flying) fired += !seen.contains(bullet);
          seen = {flying.begin(), flying.end()};
          return finished;
        },
        10))
        << name;
    EXPECT_EQ(fired, bullets) << name;
    drone.object->SetActive(false);
    // Waits for the sky to clear, or leftovers of this drone would be counted for the next one.
    EXPECT_TRUE(Until([] { return engine::Objects().FindAllByTag("Ebull").empty(); }, 10)) << name;
  }
}

TEST_F(TrapsTest, KnucklesBulletsReachTheEdgesThatTheCameraShows) {
  ship->object->Get<engine::Collider>()->SetEnabled(false);
  // The camera stands off centre, so edges taken from the middle of the world would give other
  // numbers than those of the view.
  engine::MakeObject("camera", {.position = Vec3{1.8f, 0}}).Add<engine::Camera>();
  auto& drone = *engine::Spawn(*TemplateRef("traps/hostile/knuckle")).Get<HostileDrone>();
  drone.SetUpMetric(1, 1, 10, 1, 1);
  drone.StartAttack({});
  // Both start at 0, which lies between the expected edges, so they cannot pass without bullets
  // reaching out to each side.
  float left = 0, right = 0;
  for (int tick = 0; tick < 600; ++tick) {
    game.Tick();
    for (const SceneObject* bullet : engine::Objects().FindAllByTag("Ebull")) {
      left = std::min(left, bullet->WorldPosition().x);
      right = std::max(right, bullet->WorldPosition().x);
    }
  }
  // The view reaches 3.6 to each side of the camera at 1.8: from 1.8 - 3.6 = -1.8 to 1.8 + 3.6 =
  // 5.4.
  EXPECT_NEAR(left, -1.8f, 0.2f);
  EXPECT_NEAR(right, 5.4f, 0.2f);
}

}  // namespace game::traps
