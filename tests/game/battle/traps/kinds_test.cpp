// What each kind does to the ship, and when.
#include "game/battle/drops/clear_object_gameplay_manager.h"
#include "game/battle/fight/hazards/meteor.h"
#include "game/battle/traps/blind_effect.h"
#include "game/battle/traps/kinds/crystal.h"
#include "game/battle/traps/kinds/meteorite.h"
#include "tests/game/battle/traps/traps_fixture.h"

namespace game::traps {

// The ship is at (0, -5).
TEST_F(TrapsTest, EachIsHarmlessWhileItWarnsAndThenHurtsOnce) {
  using enum TrapType;
  // Shared by both puddle cases, so that they differ in nothing but the distance from the ship.
  const Floats oil{0, 0, 0, 0, 5, 1, 0.01f, 1, 1, 1, 1, 1, 1, 1, 1, 0.1f, 2, 1, 2};
  // Both times count from the trap's arrival: health must be whole at safeFor, and by overAfter
  // the damage is done and the trap gone. Pairs of one kind close in on its reach: a star at 2.9
  // hits and at 3.01 misses, a puddle at 0.4 hits and at 0.6 misses. The puddle takes 20, twice
  // the record's damage of 10.
  const struct {
    TrapData record;
    float safeFor, overAfter, damage;
  } cases[] = {
      {{.trapType = Rocket, .pos = {0, 40, 0}, .timeMove = 1, .distanceAttack = 19}, 2.9f, 4.3f, 10},
      {{.trapType = LaserStrike, .angle = -90, .paramsFloat = {0.5f, 1, 0.5f}}, 0.95f, 1.6f, 10},
      {{.trapType = LaserStrike, .pos = {0.6f, 0, 0}, .angle = -90, .paramsFloat = {0.5f, 1, 0.5f}},
       1,
       1.6f,
       0},
      {{.trapType = EMP, .pos = {0.9f, -5, 0}, .timeMove = 2, .paramsFloat = {1, 3, 1, 0}}, 1.95f, 2.1f, 10},
      {{.trapType = StarFall, .pos = {2.9f, 0, 0}}, 3.6f, 4.1f, 10},
      {{.trapType = StarFall, .pos = {3.01f, 0, 0}}, 3.6f, 4.1f, 0},
      {{.trapType = CrystalOilPuddle,
        .pos = {0.4f, -5, 0},
        .timeMove = 1,
        .paramsInt = {0, 0, 2, 0},
        .paramsFloat = oil},
       0.9f,
       1.2f,
       20},
      {{.trapType = CrystalOilPuddle,
        .pos = {0.6f, -5, 0},
        .timeMove = 1,
        .paramsInt = {0, 0, 2, 0},
        .paramsFloat = oil},
       0.9f,
       1.2f,
       0},
  };
  // Taken by value, as the common damage is written into each record before it is used.
  for (auto c : cases) {
    SCOPED_TRACE(engine::Format("{0} at {1}", engine::NameOf(c.record.trapType), c.record.pos.x));
    ship->health = 200;
    c.record.damage = 10;
    const LifeRef<TrapBase> trap = &Bring(c.record);
    Seconds(c.safeFor);
    EXPECT_EQ(ship->health, 200);
    // Waits just the rest, since safeFor has already passed.
    Seconds(c.overAfter - c.safeFor);
    EXPECT_EQ(ship->health, 200 - c.damage);
    EXPECT_FALSE(trap);
  }
}

TEST_F(TrapsTest, MeteoriteStartsAboveTheScreenAndBurstsOnce) {
  int bursts = 0, kills = 0;
  MeteoriteBurst().Add(ship, [&] { ++bursts; });
  auto& rock = *Bring({.trapType = TrapType::Meteorite, .pos = {3, 0, 0}, .health = 100, .timeMove = 2})
                    .As<Meteorite>();
  // The record's height of 0 plays no part: the rock starts 1 unit above the top edge.
  EXPECT_FLOAT_EQ(rock.object->WorldPosition().y, UIPosToWorld::Get().yMax + 1);
  // The push to the left carries the rock from x 3 to about 1 while it goes on falling.
  rock.ApplyForce({-3, 0}, 1);
  Seconds(2);
  EXPECT_NEAR(rock.object->WorldPosition().x, 1, 0.1f);
  // The first hit already destroys the rock. The two after it must bring neither a second burst
  // nor a second kill.
  for (int hit = 0; hit < 3; ++hit)
    rock.TakedDamage(500, {}, 0, {ship, [&](SceneObject*) { ++kills; }}, nullptr);
  EXPECT_EQ(bursts, 1);
  EXPECT_EQ(kills, 1);
  Seconds(1.1f);
  EXPECT_EQ(manager->AllEnemyCount(), 0);
}

// A bullet takes 60 of 100 points, so the first leaves 40 and the second breaks the target. Each
// bullet must be switched off and told of its impact exactly once.
TEST_F(TrapsTest, TheShipsBulletsAreSpentOnRocksAndHivesAndBreakThem) {
  struct Bullet : engine::Component, IBulletInfo {
    int hits = 0;
    float GetDamage() const override { return 60; }
    float GetCritRatio() const override { return 0; }
    void OnInteractive(Vec3) override { ++hits; }
  };
  const TrapData records[] = {{.trapType = TrapType::Meteorite, .timeMove = 1},
                              {.trapType = TrapType::MissileHive,
                               .pos = {0, 3, 0},
                               .health = 100,
                               .timeMove = 1,
                               .paramsInt = {0, 1, 3, 0}}};
  for (const TrapData& record : records) {
    SCOPED_TRACE(engine::NameOf(record.trapType));
    Bring(record);
    // Looked up again at each use, because the target is gone after the second shot; null then
    // stands for broken.
    const auto target = [] {
      const auto all = engine::Objects().FindAll<IObjectCanAttack>();
      return all.empty() ? nullptr : all[0]->GetObjectTarget();
    };
    if (auto* rock = engine::Objects().FindFirst<Meteorite>())  // it drew its own health
      rock->health = 100, rock->object->SetPosition({0, 3});
    for (int shot = 1; shot <= 2; ++shot) {
      ASSERT_TRUE(target());
      // Placed right on the target and woken only when tag, layer and collider are set, so the
      // contact happens in the very next tick.
      SceneObject& object =
          engine::MakeObject("bullet", {.position = target()->WorldPosition(), .active = false});
      object.tag = "bull", object.layer = LayerOf("PlayerBullet");
      object.Add<engine::CircleCollider>().radius = 0.05f;
      const Bullet& bullet = object.Add<Bullet>();
      object.SetActive(true);
      game.Tick();
      EXPECT_FALSE(object.IsActive());
      EXPECT_EQ(bullet.hits, 1);
      EXPECT_EQ(target() != nullptr, shot == 1);
    }
    // Lets the remains of this target leave before the next record is brought.
    Seconds(2);
  }
}

// The third integer of the record decides the ending: with 1 the crystal flies out without a
// bullet, with 2 it fires at the ship.
TEST_F(TrapsTest, CrystalFloatsAndFliesOutOrAimsAtTheShip) {
  const Floats motion{0, 0, 0, 0, 1, 5, 5, 1, 1, 0.5f, 1, 1, 4, 4, 0.5f, 1, 1, 1};
  TrapData record{.trapType = TrapType::CrystalBulletHell,
                  .pos = {3, 7, 0},
                  .damage = 7,
                  .timeMove = 1,
                  .paramsInt = {0, 0, 1, 1, 0, 0},
                  .paramsFloat = motion};
  Bring(record);
  const LifeRef<TrapBossCrystal> crystal = engine::Objects().FindFirst<TrapBossCrystal>();
  Seconds(1.5f);
  EXPECT_EQ(crystal->CurrentState(), TrapBossCrystal::State::FLOATING);
  // Floating moves it about its resting place at (3, 2), so the check allows a distance of 0.8.
  EXPECT_LT(Distance(crystal->object->WorldPosition().XY(), {3, 2}), 0.8f);
  Seconds(1.7f);
  EXPECT_EQ(manager->AllEnemyCount(), 0);
  EXPECT_TRUE(engine::Objects().FindAllByTag("Ebull").empty());

  record.paramsInt[2] = 2;
  Bring(record);
  // True as soon as any bullet comes within 0.45 of the ship. It is asked each tick, since a
  // bullet may be that close for just a moment.
  const auto aBulletMeetsTheShip = [this] {
    return std::ranges::any_of(engine::Objects().FindAllByTag("Ebull"), [this](SceneObject* bullet) {
      return Distance(bullet->WorldPosition().XY(), ship->object->WorldPosition().XY()) < 0.45f;
    });
  };
  EXPECT_TRUE(Until(aBulletMeetsTheShip, 5));
}

// Four stars must stand 2 units from the centre. Their positions add up to zero when they are
// spread evenly around it; stars bunched on one side would pull the sum that way.
TEST_F(TrapsTest, StarsSpreadOverTheSectorsOfTheirCircle) {
  Bring({.trapType = TrapType::StarFall,
         .pos = {0, 1, 0},
         .paramsInt = {0, 4, 0, 2, 2},
         .paramsFloat = {0, 1, 10, 1, 1, 4, 0, 0, 0, 5, 1}});
  Seconds(2);
  Vec2 sum;
  ASSERT_EQ(Count<fight::Boss10MeteorBullet>(), 4);
  for (auto* star : engine::Objects().FindAll<fight::Boss10MeteorBullet>()) {
    EXPECT_NEAR(Length(star->object->WorldPosition().XY()), 2, 0.01f);
    sum += star->object->WorldPosition().XY();
  }
  EXPECT_NEAR(Length(sum), 0, 0.01f);
}

TEST_F(TrapsTest, ScreenIsDarkUntilTheShipHasLeftAllPuddles) {
  PlayerBlindEffectManager& blind = *PlayerBlindEffectManager::Instance();
  blind.SpawnOilZone(0, -5, 1, 1);
  // Overlaps the first puddle and lasts longer, 2 seconds against 1. At 1.5 seconds the ship has
  // lost one puddle but is still in the other, so the screen stays dark; at 2.7 both are gone.
  blind.SpawnOilZone(0.3f, -5, 1, 2);
  Seconds(1.5f);
  EXPECT_TRUE(blind.IsDarkOverlayShown());
  EXPECT_GT(blind.darkOverlay->canvasGroup->alpha, 0.5f);
  // The overlay has to span the view, not just hold its alpha.
  EXPECT_GT(blind.darkOverlay->Get<engine::Frame>()->WorldArea().width, 7);
  Seconds(1.2f);
  EXPECT_FALSE(blind.darkOverlay->object->IsActive());
}

TEST_F(TrapsTest, EmpPushesInItsRingUnlessItIsDefused) {
  TrapData mine{
      .trapType = TrapType::EMP, .pos = {-1.5f, -5, 0}, .timeMove = 1, .paramsFloat = {1, 0.2f, 1, 2}};
  // The bomb's hit comes before the mine goes off and defuses it, so the ship keeps its place at x
  // 0.
  Bring(mine).As<IAffectedByBoosterBomb>()->OnBoosterBombExplodeHit();
  Seconds(1.5f);
  EXPECT_EQ(ship->object->Position().x, 0);
  Bring(mine);
  Seconds(1.5f);
  // The same mine left alone, 1.5 to the left of the ship, pushes it 1.5 to the right.
  EXPECT_NEAR(ship->object->Position().x, 1.5f, 0.01f);

  ship->object->SetPosition({4, -5});
  // Again 1.5 to the left of the ship. The same push would carry it from 4 to 5.5, but the ship's
  // own limit stops it earlier.
  mine.pos.x = 2.5f;
  Bring(mine);
  Seconds(1.5f);
  EXPECT_NEAR(ship->object->Position().x, PlayerController::MAX_MOVE_X, 0.01f) << "never off the screen";
}

TEST_F(TrapsTest, RealShipLosesPowerToACrystalAndHoldsItsFireAfterAnEmp) {
  Player& player = RealShip();
  player.AttackComp->levelBullet = 2;
  // Read before the traps come, so the test compares with this number and doesn't depend on it
  // being 0.
  const int blocks = player.AttackComp->BlockFireCounter();
  const Vec3 at = player.object->WorldPosition();
  Bring({.trapType = TrapType::DePowerRain,
         .pos = {at.x, at.y, 0},
         .timeMove = 1,
         .paramsInt = {0, 0, 0, 0, 3}});
  Bring({.trapType = TrapType::EMP, .pos = {at.x, at.y, 0}, .timeMove = 1, .paramsFloat = {9, 0.1f, 1, 0}});
  Seconds(1);
  EXPECT_EQ(player.PowerLevel(), 0);
  // The block is a counter: the mine adds one and must take back exactly that one, or the player's
  // fire would stay held.
  EXPECT_EQ(player.AttackComp->BlockFireCounter(), blocks + 1);
  Seconds(1);
  EXPECT_EQ(player.AttackComp->BlockFireCounter(), blocks);
}

TEST_F(TrapsTest, ABombsBlastBurstsARockHoweverHardItIs) {
  auto& rock = *Bring({.trapType = TrapType::Meteorite, .health = 90000, .timeMove = 1}).As<Meteorite>();
  // Moved down from above the screen to where the blast at the centre can reach it.
  rock.object->SetPosition({1, 2});
  int bursts = 0;
  // Listens before the blast is spawned, so that no burst is missed.
  MeteoriteBurst().Add(ship, [&] { ++bursts; });
  engine::Spawn(*TemplateRef("pickups/bomb_blast"), {.inWorld = Vec3{0, 0}});
  Seconds(0.2f);
  EXPECT_EQ(bursts, 1);
}

// Brings six kinds that end in different ways and clears them all with one call. None may still be
// on the manager's list 1.2 seconds later.
TEST_F(TrapsTest, ClearingTheBattleSetsOffEveryTrap) {
  for (const TrapType type : {TrapType::Rocket, TrapType::Meteorite, TrapType::LaserStrike, TrapType::EMP,
                              TrapType::CrystalBulletHell, TrapType::StarFall})
    Bring({.trapType = type, .pos = {3, 4, 0}, .health = 10, .timeMove = 0.1f});
  engine::MakeObject("clearing").Add<ClearObjectGameplayManager>().KillAllEnemy(true);
  Seconds(1.2f);
  EXPECT_EQ(manager->AllEnemyCount(), 0);
}

TEST_F(TrapsTest, ARadarTrapStaysAtItsPlaceUntilItIsExploded) {
  for (const std::string kind : {"TrapRadarBomb", "TrapRadarMissile"}) {
    SCOPED_TRACE(kind);
    // Builds an object from the bare component name with empty settings, so the trap has to work
    // on its defaults alone.
    const auto source = engine::Templates::Get().Build(kind, engine::Json::Parse("{\"" + kind + "\": {}}"));
    auto& trap = *engine::Clone(*source).Get<TrapGeneralBase>();
    int ends = 0;
    trap.SetUp({.pos = {1, 2, 0}}, {ship, [&](TrapBase*) { ++ends; }}, true);
    Seconds(2);
    EXPECT_EQ(trap.object->WorldPosition().XY(), Vec2(1, 2));
    // Two seconds without an end show that the trap has no life time of its own; the explosion
    // then reports at once, a single time, and switches the object off.
    EXPECT_EQ(ends, 0);
    trap.Explosion();
    EXPECT_EQ(ends, 1);
    EXPECT_FALSE(trap.object->IsActive());
  }
}

}  // namespace game::traps
