/*
 * Checks the meteors and oil of a boss without the boss: each hazard is taken from its template,
 * set up and started by hand. The setup calls come before the start, and a test that skips them
 * gets the hazard's own values. Results are read from the ship's health, from the zone's events
 * and from whether the object is still active.
 */
#include "game/battle/fight/hazards/meteor.h"
#include "game/battle/fight/hazards/oil.h"
#include "tests/game/battle/fight/fight_fixture.h"

namespace game::fight {

struct HazardsTest : FightTest {
  template <class T>
  T& Take(const char* key) {
    // A spent hazard is switched off, not destroyed, so a test may still ask it through this
    // reference.
    return *engine::Spawn(*TemplateRef(key)).Get<T>();
  }
};

TEST_F(HazardsTest, AMeteorHurtsOnceAndOnlyFromItsGlowOn) {
  auto& meteor = Take<Boss10MeteorBullet>("fight/meteor");
  meteor.SetupMetric(7.9f, 2);
  meteor.StartFly({0, -5}, {0, -5}, 1, nullptr);  // glows after 0.1 + 0.5 + 0.5 s
  Seconds(1);
  EXPECT_EQ(ship->health, 200);
  Seconds(0.3f);
  // A damage of 7.9 costs 7 points: the fraction is cut off.
  EXPECT_EQ(ship->health, 193);
  EXPECT_FALSE(meteor.object->IsActive());
}

TEST_F(HazardsTest, AMeteorDashesAtItsTargetAndNotAfterABomb) {
  // The bombed meteor goes first because it must leave the ship at 200. The other one costs a
  // single point, and the health is not reset in between.
  for (const bool bombed : {true, false}) {
    auto& meteor = Take<Boss10MeteorBullet>("fight/meteor");
    meteor.StartFly({0, 5}, {3, 2}, 0, &ship->Object());
    Seconds(0.5f);
    if (bombed) meteor.OnBoosterBombExplodeHit();
    Seconds(4);
    EXPECT_EQ(ship->health, bombed ? 200 : 199);
  }
}

TEST_F(HazardsTest, MeteorZonesSpanTheScreenAndAreDrawnByTheirSize) {
  // Both zones are two high, and 0.5 and 1.5 wide, so the first has a quarter of the area and
  // should get 100 of 400 draws. Equal odds for the zones would give 200, far outside the
  // tolerance of 35.
  Boss10MeteorSpawnZone hover{.zones = {{-1, -1, 0.5f, 2}, {-0.5f, -1, 1.5f, 2}}};
  const float edge = UIPosToWorld::Get().width / 2;
  int inFirst = 0;
  for (int draw = 0; draw < 400; ++draw) {
    const float x = hover.GetRandomPoint().x;
    ASSERT_LE(std::abs(x), edge);
    // The zones meet at -0.5 of the half width, so everything left of that belongs to the first.
    inFirst += x < -edge / 2;
  }
  EXPECT_NEAR(inFirst, 100, 35);
}

TEST_F(HazardsTest, DifficultyScalesAPuddleAndOneThatVanishesLetsTheShipGo) {
  auto& bubble = Take<Boss10BulletOil>("fight/oil_bubble");
  Ref<Boss10OilZone> puddle;
  bubble.SetUpMetric(1, 1, 1.5f);
  bubble.StartShoot({0, 4}, {}, 1, 2, 1, nullptr, {ship, [&](Boss10OilZone* made) { puddle = made; }});
  Seconds(1.4f);
  ASSERT_FALSE(puddle);
  Seconds(0.2f);
  ASSERT_TRUE(puddle);
  EXPECT_EQ(puddle->object->Scale().x, 1.5f);

  std::vector<bool> inside;
  // The listener asks the puddle itself, so the puddle has to update its answer before it raises
  // the event.
  puddle->onPlayerEnterOrExit.Add(ship, [&] { inside.push_back(puddle->IsPlayerInside()); });
  ship->Object().SetWorldPosition(puddle->object->WorldPosition());
  Seconds(2.7f);
  EXPECT_EQ(inside, std::vector{true});
  Seconds(0.4f);
  // The ship has not moved. The puddle ran out, and it must report the leaving or the ship would
  // stay caught.
  EXPECT_EQ(inside, (std::vector{true, false}));

  auto& spent = Take<Boss10OilZone>("fight/oil_puddle");
  spent.SpawnZone({}, 0, nullptr);
  EXPECT_FALSE(spent.object->IsActive());
}

}  // namespace game::fight
