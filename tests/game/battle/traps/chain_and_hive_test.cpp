/*
 * Runs chain traps and missile hives through simulated game time and checks where they are, what
 * they hit and when they end. Most tests bring a trap from a data record, let some seconds pass
 * and then look up the spawned objects by type. The hive tests share a helper that brings one hive
 * and a counter of missiles already in flight. Several tests play the same record twice, so that a
 * second life shows anything left over from the first.
 */
#include "game/battle/traps/chain/chain_wrapper.h"
#include "game/battle/traps/hive/missile_hive.h"
#include "game/core/constants.h"
#include "tests/game/battle/traps/traps_fixture.h"

namespace game::traps {

// Samples one chain 1.1 seconds into its flight, when move, pulse and turn have all had an effect,
// then waits for it to leave the screen.
TEST_F(TrapsTest, AChainComesFromAbovePulsesTurnsAndLeavesBelow) {
  // A triangle that glides, breathes and turns by quarters, twice as fast.
  const TrapData record{.trapType = TrapType::DeadlyChain,
                        .pos = {1, 0, 0},
                        .damage = 7,
                        .timeMove = 2,
                        .paramsInt = {1, 0, 1, 1, 0, 0, 0, 0, 0, 0, 0, -1},
                        .paramsFloat = {1, 0, 0, 1, 0, 0, 1, 0, 0, 1, 0, 0, 10, 1, 0, 0}};
  // The second round repeats every check after the first chain has gone, so a scale, angle or
  // joint carried over would show.
  for (int life = 0; life < 2; ++life) {
    const LifeRef<TrapBase> wrapper = &Bring(record);
    auto& chain = *engine::Objects().FindFirst<TrapDeadlyChain>();
    const float top = UIPosToWorld::Get().yMax + chain.trapSize.y;
    EXPECT_FLOAT_EQ(chain.object->WorldPosition().y, top);
    EXPECT_FLOAT_EQ(chain.object->Scale().x, 0.85f);
    Seconds(1.1f);
    // 4.4 units in 1.1 seconds is a mean speed of 4 units a second.
    EXPECT_NEAR(chain.object->WorldPosition().y, top - 4.4f, 0.2f);
    EXPECT_NEAR(chain.object->WorldPosition().x, 1, 0.01f);
    EXPECT_NEAR(chain.object->Scale().x, 1.2f, 0.01f);
    // Measured from the starting angle of 10, so one quarter turn reads as -90.
    EXPECT_NEAR(engine::AngleBetween(10, chain.object->Angle()), -90, 1);
    // Three corners closed into a loop take three bridges. The edge collider needs four points for
    // the three sides, as the first corner comes again at the end.
    EXPECT_EQ(chain.edgeCollider->points.size(), 4u);
    EXPECT_EQ(Count<TrapDeadlyChainBridge>(), 3);
    const Vec2 middle = chain.object->WorldPosition().XY();
    // The link between the last and the first joint exists just because the chain is closed, so
    // its midpoint proves the loop.
    const Vec2 onClosingLink =
        Lerp(chain.joints[0]->object->WorldPosition(), chain.joints[2]->object->WorldPosition(), 0.5f).XY();
    for (const Vec2 at : {middle, onClosingLink}) {
      const auto hits =
          engine::Colliders().All(engine::Probe::Circle(at, 0.1f), Layers::EnemyAndTrapAndEBulletMask());
      // The triangle is hollow: a probe in its middle finds nothing, while one on the closing link
      // finds exactly one collider.
      EXPECT_EQ(hits.size(), at == middle ? 0u : 1u);
    }
    EXPECT_EQ(chain.GetDamage(), 7);
    EXPECT_TRUE(Until([&] { return !wrapper; }, 5));
    EXPECT_LT(chain.object->WorldPosition().y, UIPosToWorld::Get().yMin - 1);
  }
}

// Records refer to presets by position, so reordering a list would change existing traps without
// an error. The 1, 0, 1, 1 that open the first test's integers are Triangle, glide, breathe and
// quarters here.
TEST_F(TrapsTest, TheChainsNameListsStandInTheOrderOfARecordsIndexes) {
  const auto& config = engine::Config<TrapDeadlyChainWrapperConfig>("traps/chain/wrapper");
  EXPECT_EQ(config.GetTrapVariantNames().at(1), "Triangle");
  EXPECT_EQ(config.GetMovePresetNames().at(0), "traps/chain/glide");
  EXPECT_EQ(config.GetScalePresetNames().at(1), "traps/chain/breathe");
  EXPECT_EQ(config.GetRotatePresetNames().at(1), "traps/chain/quarters");
}

TEST_F(TrapsTest, AClosedChainHurtsTheRealShipOnItsWayInAndOutAndFliesOn) {
  Player& player = RealShip();
  int hits = 0;
  const LifeRef<TrapBase> wrapper = &Bring({.trapType = TrapType::DeadlyChain,
                                            .damage = 7,
                                            .timeMove = 1,
                                            .paramsInt = {1, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0},
                                            .paramsFloat = {1, 0, 0, 1, 0, 0, 2, 0, 0, 1, 0, 0, 0, 1, 0, 0}});
  const auto& chain = *engine::Objects().FindFirst<TrapDeadlyChain>();
  // Health is read before each tick and compared after it, so a tick counts once however much it
  // takes. The loop ends when the wrapper's life does.
  for (float health = player.Health->HealthCurrent(); wrapper; health = player.Health->HealthCurrent()) {
    game.Tick();
    hits += player.Health->HealthCurrent() < health;
  }
  EXPECT_EQ(hits, 2);
  EXPECT_LT(chain.object->WorldPosition().y, UIPosToWorld::Get().yMin);
}

TEST_F(TrapsTest, AChainPresetTurnsItsWayByWholeStepsWithinItsSpread) {
  TrapDeadlyChainConfigPreset preset;
  preset.spreadAngle = 70, preset.angleModulo = 30;
  std::set<float> angles;
  for (int i = 0; i < 60; ++i) angles.insert(preset.GetAngle(-90));
  // A spread of 70 reaches 35 to each side, which leaves room for one step of 30 either way: -120,
  // -90 and -60. Sixty draws make it unlikely that one of the three is missed.
  EXPECT_EQ(angles, (std::set{-120.f, -90.f, -60.f}));
}

TEST_F(TrapsTest, AStructureEndsWithItsLastChain) {
  auto& structure = *engine::Spawn(*TemplateRef("traps/chain_structure")).Get<TrapDeadlyChainStructure>();
  // Equal bounds take the chance out of the amount, so exactly two chains can be expected.
  structure.randomSpawnAmount = {2, 2};
  structure.SetUp({.angle = -90}, {}, true);
  Seconds(6.1f);
  const auto chains = engine::Objects().FindAll<TrapDeadlyChain>();
  ASSERT_EQ(chains.size(), 2u);
  chains[0]->Explosion();
  // One chain is still alive, so the structure must stay on; the next explosion ends it.
  EXPECT_TRUE(structure.On());
  chains[1]->Explosion();
  EXPECT_FALSE(structure.On());
}

struct HiveTest : TrapsTest {
  // Three rings of 4, 6 and 8 missiles, with 10 hit points each.
  TrapMissileHive& Hive(float y, bool breaksByItself = false) {
    Bring({.trapType = TrapType::MissileHive,
           .pos = {0, y, 0},
           .health = 10,
           .damage = 30,
           .timeMove = 0.5f,
           .paramsInt = {0, 3, 3, breaksByItself},
           .paramsFloat = {90, 0.1f, 0.5f, 1}});
    return *engine::Objects().FindFirst<TrapMissileHive>();
  }
  // Missiles still held in a ring exist too, but their collider is off. An active collider is what
  // tells a launched one.
  static int Launched() {
    return std::ranges::count_if(engine::Objects().FindAll<fight::MiniBoss005BulletMiniMissile>(),
                                 [](auto* missile) { return missile->ActiveCollider(); });
  }
};

// Rings break from the outside, 8 then 6 then 4, and damage beyond a ring's 10 points carries
// inward: 12 and then 8 make 20, which breaks two rings and launches 14. A single hit of 25
// launches 14 as well, but the collider shrinks by one step of 0.3, to 1.05. At height 6.3 a hit
// is reported in full yet breaks nothing, and at 8 it counts as 0.
TEST_F(HiveTest, HitsBreakItsRingsFromTheOutside) {
  const struct {
    float y;
    Floats hits;
    int launched;
    float radius;  // 0: it is gone
  } cases[] = {{3, {9}, 0, 1.35f},      {3, {12}, 8, 1.05f},    {3, {12, 8}, 14, 0.75f}, {3, {25}, 14, 1.05f},
               {3, {12, 8, 10}, 18, 0}, {6.3f, {99}, 0, 1.35f}, {8, {99}, 0, 1.35f}};
  for (const auto& c : cases) {
    TrapMissileHive& hive = Hive(c.y);
    // Gives the hive time to deal its missiles; a ring broken earlier fires nothing, as the next
    // test shows.
    Seconds(0.4f);
    for (const float hit : c.hits) EXPECT_EQ(hive.TakedDamage(hit), c.y > 7 ? 0 : hit);
    EXPECT_EQ(Launched(), c.launched);
    EXPECT_FLOAT_EQ(hive.On() ? hive.collider->radius : 0, c.radius);
    hive.Explosion();
    // Launched missiles outlive the hive, so they are put away or the next case would count them.
    for (SceneObject* missile : engine::Objects().FindAllByTag("Ebull")) missile->SetActive(false);
    game.Tick();
  }
}

TEST_F(HiveTest, ARingThatBreaksBeforeItIsDealtFiresNothingLater) {
  Hive(3).TakedDamage(12);
  Seconds(0.5f);
  EXPECT_EQ(Launched(), 0);
  // The outer ring of 8 is never dealt: 18 - 8 leaves the 10 of the two inner rings.
  EXPECT_EQ(Count<fight::MiniBoss005BulletMiniMissile>(), 10);
}

TEST_F(HiveTest, ARingCanFireOneMissileInEachTickAndOnlyOnce) {
  TrapMissileHive& hive = Hive(3);
  Seconds(0.4f);
  int reports = 0;
  // Both routines ask for ring 2, the outermost. The first launches one missile at once and goes
  // on; the second finds the ring already firing and just reports. After 0.2 seconds all 8 are out
  // and both have reported.
  for (int time = 0; time < 2; ++time) hive.Run(hive.ShootMissileIteratively(2, {ship, [&] { ++reports; }}));
  EXPECT_EQ(std::pair(Launched(), reports), std::pair(1, 1));
  Seconds(0.2f);
  EXPECT_EQ(std::pair(Launched(), reports), std::pair(8, 2));
}

// Those that it takes from an older one are all made ready in one tick, far away.
TEST_F(HiveTest, EachMissileOfALaterOneHurtsToo) {
  Player& player = RealShip();
  // Fourteen hits must all land, so the player may not die halfway.
  player.canDie = false;
  int hits = 0;
  player.Health->OnTakedHit.Add(&player, [&](float) { ++hits; });
  for (int life = 0; life < 2; ++life) {
    hits = 0;
    TrapMissileHive& hive = Hive(3);
    Seconds(0.4f);
    hive.TakedDamage(25);
    for (auto* missile : engine::Objects().FindAll<fight::MiniBoss005BulletMiniMissile>()) {
      if (!missile->ActiveCollider()) continue;
      // Stopping its routines keeps the missile from flying on, so it stays where it is put, on
      // the player.
      missile->StopRoutines();
      missile->object->SetWorldPosition(player.object->WorldPosition());
    }
    Seconds(0.1f);
    // A hit of 25 breaks the rings of 8 and 6, and each of those 14 missiles must hurt once.
    EXPECT_EQ(hits, 14);
    hive.Explosion();
    for (SceneObject* missile : engine::Objects().FindAllByTag("Ebull")) missile->SetActive(false);
    game.Tick();
  }
}

TEST_F(HiveTest, OneThatBreaksByItselfWarnsAndThenFiresRingAfterRing) {
  Hive(3, true);
  Seconds(1.9f);
  // The checks fall at 1.9, 2.5, 3.1 and 3.7 seconds: nothing during the warning, then 8, 8 + 6
  // and 8 + 6 + 4. The last wait covers the end of the hive itself.
  for (const int launched : {0, 8, 14, 18}) {
    EXPECT_EQ(Launched(), launched);
    Seconds(0.6f);
  }
  EXPECT_EQ(Count<TrapBase>(), 0);
}

}  // namespace game::traps
