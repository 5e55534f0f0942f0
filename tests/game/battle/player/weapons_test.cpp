/*
 * Measures what the ships' weapons do to dummies that never die, and compares it across ships,
 * powers and super mode. Fly() picks ship and power, Damage() lets old shots run out and then adds
 * up new ones, and Wall() and Ball() decide which shots can hit. Some tests look for a single hit
 * of a known size with Took(), others compare totals over seconds. Bonuses live in shared state,
 * so a test that loops over ships resets them after each measurement.
 */
#include "engine/draw/line.h"
#include "game/battle/field/catches_hits.h"
#include "game/battle/field/enemy_facts.h"
#include "game/battle/field/hit.h"
#include "game/battle/field/meteorite_facts.h"
#include "game/battle/field/warp.h"
#include "game/battle/player/weapons/ship8_effects.h"
#include "game/battle/player/weapons/ship_gun_barrel.h"
#include "game/battle/player/wingman/ship_support.h"
#include "game/state/ships/equipment/loadout.h"
#include "game/state/ships/kt_formulas.h"
#include "game/state/ships/ship_data_manager.h"
#include "tests/game/battle/player/ship_fixture.h"

using namespace game;

namespace {

// Never dies, and keeps what each hit was worth.
struct Dummy : Component, IEnemy, ITakeDamage {
  EnemyType type = EnemyType::Normal;
  std::vector<float> hits;
  float total = 0;  // with what a bullet's critical hits add on average

  void Touched(const engine::Contact& contact) override {
    auto* bullet = contact.object.Get<IBulletInfo>();
    if (!bullet) return;
    // TakedDamage() has already added the hit itself, so this adds only the average of the
    // critical part: 10 damage at a ratio of 0.2 makes 10 + 1. The right side is evaluated before
    // `total` is read, so nothing is lost.
    total += TakedDamage(bullet->GetDamage()) * 0.5f * bullet->GetCritRatio();
    bullet->OnInteractive(contact.object.WorldPosition());
    bullet->OnInteractiveWithEntity(*this);
  }
  float TakedDamage(float damage) override {
    hits.push_back(damage);
    total += damage;
    return damage;
  }
  float TakedDamage(float damage, Vec3, float, const engine::Callback<SceneObject*>&,
                    const IDamageSourceInfo*) override {
    return TakedDamage(damage);
  }
  bool IsBlockDamage() const override { return false; }
  void ApplyForce(Vec2, float) override {}
  EnemyType Type() const override { return type; }
  EnemyState State() const override { return EnemyState::Idle; }
  float HealthRatio() const override { return 1; }

  // Compares by ratio, within a thousandth, so that one tolerance fits small and large hits alike.
  long Took(float damage) const {  // how often
    return std::ranges::count_if(hits, [&](float hit) { return std::abs(hit / damage - 1) < 0.001f; });
  }
  void Forget() { hits.clear(), total = 0; }
};

struct Weapons : ShipBattle {
  PlayerController& controller() { return *ship().playerController; }
  // Takes the ship's number, counted from 1. Power 16 stands for power 15 with super mode on top,
  // and the caller has to end that mode before it measures without it.
  void Fly(int number, int power) {
    controller().ChangeShip(ShipNumber(number).Index());
    ship().AttackComp->levelBullet = std::min(power, 15);
    // Writing levelBullet directly tells nobody, so the notice is raised by hand for the weapons
    // that listen to it.
    controller().PowerUpAction.Raise(std::min(power, 15));
    if (power == 16) controller().StartSuperMode();
  }
  // What it takes in this time, once the shots from before are gone.
  float Damage(Dummy& dummy, float seconds, float untilGone) {
    Seconds(untilGone);
    dummy.Forget();
    Seconds(seconds);
    return dummy.total;
  }
  // The JSON should say "active": false, so that the Dummy is there before the first contact.
  Dummy& Put(const char* json, Vec2 at) {
    SceneObject& object = Make(json, {.position = Vec3(at)});
    Dummy& dummy = object.Add<Dummy>();
    object.SetActive(true);
    return dummy;
  }
  // By default wide enough to catch every shot.
  Dummy& Wall(float y, float width = 12) {
    Dummy& wall =
        Put(R"({ "tag": "enemy", "layer": "Enemy", "active": false, "BoxCollider": { "size": [12, 0.3] } })",
            {0, y});
    // The JSON has a fixed width; the wanted one is put in before the next tick runs.
    wall.Get<engine::BoxCollider>()->size.x = width;
    return wall;
  }
  Dummy& Ball(Vec2 at, float radius = 0.1f) {
    Dummy& ball = Put(R"({ "tag": "enemy", "layer": "Enemy", "active": false, "CircleCollider": {} })", at);
    ball.Get<engine::CircleCollider>()->radius = radius;
    return ball;
  }
};

TEST_F(Weapons, DamageRisesWithPowerAndShip) {
  constexpr int kPowers[] = {0, 15, 16};
  const struct {
    int ship;
    std::array<float, 3> hit;  // of the main weapon, in the ship's base damage
  } cases[] = {{5, {1.98f, 1.98f, 1.35f * 1.32f}},
               {6, {0.85f * 3.2f, 0.85f * 2.45f, 1.15f * 0.85f * 1.95f}},
               {7, {0.5f * 1.65f, 0.5f * 0.65f, 1.25f * 0.5f * 0.49f}},
               {8, {3, 2.5f / 4, 3.f / 4}}};
  // Longer than each measurement, so that super mode does not run out in the middle of one.
  controller().wingSuperTime = 100;
  controller().StartAttack();
  for (const EnemyType type : {EnemyType::Normal, EnemyType::Boss}) {
    Dummy& dummy = Wall(4.65f, 4.4f);
    dummy.type = type;
    // What the ship before did at each power. It starts at zero for each enemy type, so the first
    // ship has nothing to beat.
    std::array<float, 3> shipBefore{};
    for (const auto& [number, hit] : cases) {
      float powerBefore = 0;
      for (int i = 0; i < 3; ++i) {
        SCOPED_TRACE(testing::Message()
                     << "ship " << number << ", power " << kPowers[i] << ", " << static_cast<int>(type));
        Fly(number, kPowers[i]);
        Seconds(1.5f);
        dummy.Forget();
        Seconds(10);
        // Looks for at least one hit of exactly the main weapon's size. For ship 7 at power 0 that
        // is 0.5 * 1.65 = 0.825 of its base damage.
        EXPECT_TRUE(dummy.Took(hit[i] * ShipDamage(ShipNumber(number).Index(), kPowers[i])));
        if (number == 8 && i == 2) continue;  // super mode gives it reach, not stronger blades
        // Each step of power has to bring at least 3 percent more in total, even where its single
        // hits are smaller.
        EXPECT_GT(dummy.total, powerBefore * 1.03f);
        EXPECT_GT(dummy.total, shipBefore[i]);
        powerBefore = shipBefore[i] = dummy.total;
      }
      controller().EndSuperMode();
    }
    dummy.object->SetActive(false);
  }
}

TEST_F(Weapons, SuperModeIsNeverALoss) {
  const struct {
    // The distance counts from the ship at y -3.5, so 8 puts the ball at 4.5.
    float aside, distance, radius;
  } places[] = {{0.2f, 8, 2.2f}, {0.2f, 8, 0.4f},    {0.2f, 5.5f, 0.4f}, {0.2f, 5.5f, 0.8f},
                {0.2f, 3.7f, 1}, {0.5f, 5.5f, 0.4f}, {1, 8, 0.4f}};
  ship().object->SetPosition({0, -3.5f});
  controller().StartAttack();
  constexpr float kSeconds = 9;      // with the pauses in which some weapons change
  for (const int level : {1, 50}) {  // no ship's level ever falls
    for (const ShipIndex ship : kAllShips) ShipDataManager::SetShipLv(ship, level);
    for (const auto& [aside, distance, radius] : places) {
      Dummy& dummy = Ball({aside, distance - 3.5f}, radius);
      for (const ShipIndex ship : kAllShips) {
        const int most = ShipDataManager::GetShipPower(ship);
        // No power, about two thirds of what this ship can reach, and all of it.
        for (const int power : {0, most * 2 / 3, most}) {
          Fly(ship.Number().value, power);
          const float before = Damage(dummy, kSeconds, 2);
          controller().StartSuperMode();
          // No wait this time: a pause while the weapons change over counts against super mode.
          const float super = Damage(dummy, kSeconds, 0);
          EXPECT_GE(super, 0.98f * before)  // a volley more or less
              << "ship " << ship.Number().value << ", level " << level << ", power " << power << ", " << aside
              << " aside, " << distance << " away, " << radius;
          Seconds(2);
        }
      }
      dummy.object->SetActive(false);
    }
  }
}

TEST_F(Weapons, SuperModeIsNoLossWhereOnlyStrayShotsHit) {
  // Small and well to the side, so only few shots reach it. The 30 seconds below even out their
  // chance.
  Dummy& dummy = Ball({1.6f, 5.5f}, 0.4f);
  ship().object->SetPosition({0, -3.5f});
  controller().wingSuperTime = 100;
  controller().StartAttack();
  for (const ShipIndex ship : kAllShips) {
    ShipDataManager::SetShipLv(ship, 50);
    Fly(ship.Number().value, 15);
    const float before = Damage(dummy, 30, 2);
    controller().StartSuperMode();
    EXPECT_GE(Damage(dummy, 30, 2), before) << "ship " << ship.Number().value;
    controller().EndSuperMode();
  }
}

TEST_F(Weapons, PowerCollectedInSuperModeWeakensNoShip) {
  Dummy& dummy = Ball({0, 4}, 1.5f);
  controller().wingSuperTime = 100;
  controller().StartAttack();
  for (const ShipIndex ship : kAllShips) {
    ShipDataManager::SetShipLv(ship, 50);
    // Collecting one more makes these 3 and 4 while super mode is on.
    for (const int power : {2, 3}) {
      Fly(ship.Number().value, power);
      controller().StartSuperMode();
      const float before = Damage(dummy, 6, 1.5f);
      controller().LevelBullUp(1);
      EXPECT_GT(Damage(dummy, 6, 1.5f), 0.9f * before)
          << "ship " << ship.Number().value << ", power " << power;
      controller().EndSuperMode();
    }
  }
}

TEST_F(Weapons, ABonusThatComesInTheBattleCountsAtOnce) {
  Dummy& dummy = Wall(4);
  controller().wingSuperTime = 100;
  controller().StartAttack();
  for (const ShipIndex ship : kAllShips) {
    for (const int power : {15, 16}) {
      Fly(ship.Number().value, power);
      // Each bonus is a place to write to and the value to try there. The two values differ
      // because the bonuses are counted in different units.
      const std::pair<float*, float> bonuses[] = {
          {&KtFormulas::DmgIncreaseByBooster(), 1},
          {&ships::ItemEquippedDataManager::GetSkillActiveByRequire()->damageIncrease, 2000}};
      for (const auto& [bonus, value] : bonuses) {
        const float before = Damage(dummy, 6, 2);
        *bonus = value;
        // The 2 seconds of waiting let the shots go that were fired before the bonus.
        EXPECT_GT(Damage(dummy, 6, 2), 1.8f * before)
            << "ship " << ship.Number().value << ", power " << power;
        *bonus = 0;
      }
      controller().EndSuperMode();
    }
  }
}

TEST_F(Weapons, LuckMakesTheShotsOfEveryShipCritical) {
  struct Luck : Component, IHitModifiers {
    float CritRateModifier(float) const override { return 1; }
    float CritDamageModifier(float damage) const override { return 3 * damage; }
  };
  Dummy& dummy = Wall(4);
  Luck& luck = Make("{}").Add<Luck>();
  controller().StartAttack();
  for (const ShipIndex ship : kAllShips) {
    Fly(ship.Number().value, 15);
    const float before = Damage(dummy, 6, 2);
    // Only now, so that `before` is measured without luck. It is removed again before the next
    // ship's turn.
    HitModifiers().Add(&luck);
    EXPECT_GT(Damage(dummy, 6, 2), 2.5f * before) << "ship " << ship.Number().value;
    HitModifiers().Remove(&luck);
  }
}

TEST_F(Weapons, FragmentsHitTheNeighboursOfTheShellsTarget) {
  Dummy &target = Ball({0, 4}, 1.2f), &neighbour = Ball({3.2f, 3.1f}, 0.5f);
  controller().StartAttack();
  Fly(6, 0);
  Seconds(2);
  // A fragment is worth half a shell: 0.425 against the 0.85 that ship 6 has in the table of
  // DamageRisesWithPowerAndShip.
  const float fragment = 0.425f * 3.2f * ShipDamage(ShipIndex(5), 0);
  EXPECT_TRUE(neighbour.Took(fragment));
  // The target takes the shell, but none of the fragments its own hit sets free.
  EXPECT_FALSE(target.Took(fragment));
}

TEST_F(Weapons, TheLaserBurnsRockHalfAgain) {
  struct Rock : Component, IMeteorite, ITakeDamage {
    std::vector<float> hits;
    // emplace_back() returns the new element, so this records the damage and hands it back in one
    // step.
    float TakedDamage(float damage) override { return hits.emplace_back(damage); }
    float TakedDamage(float damage, Vec3, float, const engine::Callback<SceneObject*>&,
                      const IDamageSourceInfo*) override {
      return TakedDamage(damage);
    }
    bool IsBlockDamage() const override { return false; }
    void ApplyForce(Vec2, float) override {}
  };
  Rock& rock =
      Make(R"({ "layer": "Enemy", "position": [0, 3], "CircleCollider": { "radius": 0.1 } })").Add<Rock>();
  controller().StartAttack();
  Fly(5, 0);
  Seconds(0.1f);
  ASSERT_EQ(rock.hits.size(), 2);
  // The burn comes as two hits, a whole one and a half one, together one and a half times the
  // damage.
  EXPECT_EQ(rock.hits[1], rock.hits[0] / 2);
}

TEST_F(Weapons, TheLaserWearsAShieldAtItsPace) {
  struct Shield : Component, ICatchesHits {
    std::vector<float> hits;
    void CatchHit(float damage, Vec3) override { hits.push_back(damage); }
  };
  Shield& shield =
      Make(R"({ "layer": "ShieldEnemy", "position": [0, 3], "CircleCollider": { "radius": 0.5 } })")
          .Add<Shield>();
  Dummy& behind = Ball({0, 3.2f});
  controller().StartAttack();
  Fly(5, 0);
  Seconds(2.1f);
  // One hit about each 0.2 seconds: at 0, 0.2 and so on up to 2.0 makes 11.
  EXPECT_NEAR(shield.hits.size(), 11, 1);
  EXPECT_EQ(shield.hits[0], 1.98f * ShipDamage(ShipIndex(4), 0));
  // The ball lies within the shield's circle, yet the beam ends at the shield.
  EXPECT_EQ(behind.total, 0);
}

TEST_F(Weapons, ASpreadVariesItsSpeeds) {
  ShipGunBarrel barrel;
  barrel.bulletRef = engine::TemplateRef("player/bullets/dart");
  barrel.firePos = &Make("{}");
  barrel.Setup(1, 0, 0);
  // 60 bullets are enough for the lowest and the highest to come close to the ends of the range
  // checked below.
  barrel.FireRandomInsideTime(60);
  Seconds(1);
  std::vector<float> heights;
  for (auto* bullet : engine::Objects().FindAll<BulletShipNEW>())
    heights.push_back(bullet->object->Position().y);
  ASSERT_EQ(heights.size(), 60);
  // All bullets start from the one firePos at the origin, so the heights after a second show how
  // far their speeds differ.
  EXPECT_NEAR(std::ranges::min(heights), 8.6f, 0.35f);
  EXPECT_NEAR(std::ranges::max(heights), 11.3f, 0.35f);
}

TEST_F(Weapons, APlainBulletWaitsToBeArmedAndAShieldBlastWipesEnemyBullets) {
  Wall(3);
  SceneObject& plain = Make(R"({ "layer": "PlayerBullet", "CircleCollider": {}, "BulletShip": {} })");
  SceneObject& hostile =
      Make(R"({ "tag": "Ebull", "layer": "EnemyBullet", "CircleCollider": {} })", {.position = Vec3{3, 0}});
  Make(R"({ "layer": "Player", "CircleCollider": {}, "ShipShieldExplosion": {} })", {.position = Vec3{3, 0}});
  Seconds(0.5f);
  EXPECT_FALSE(hostile.IsActive());
  // The bullet has no speed or damage yet and stays as it is. Once Setup() has armed it, half a
  // second takes it to the wall at y 3.
  EXPECT_TRUE(plain.IsActive());
  plain.Get<BulletShip>()->Setup(2, 0, 10, {});
  Seconds(0.5f);
  EXPECT_FALSE(plain.IsActive());
}

TEST_F(Weapons, TheSuperEffectLastsAsLongAsItIsTold) {
  auto& effect =
      *Make(R"({ "SuperVFXShip8Config": { "magicCircleVFX": "Circle", "particleSystems": ["Sparks"] },
    "children": { "Circle": { "Effect": {}, "ParticleEmitter": { "seconds": 0.1, "bursts": [{ "count": 1 }] } },
                  "Sparks": { "Effect": {}, "ParticleEmitter": { "life": 0.1 } } } })")
           .Get<SuperVFXShip8Config>();
  effect.SetTime(2);
  effect.Play();
  Seconds(1.8f);
  // The circle's own emitter lasts 0.1 seconds, so it is SetTime() that keeps it going. The sparks
  // are not stretched and have burnt out by now.
  EXPECT_TRUE(effect.magicCircleVFX->Playing());
  EXPECT_FALSE(effect.particleSystems[0]->Playing());
}

TEST_F(Weapons, TheLaserBurnsOnlyWhileFiringIsAllowed) {
  // It reaches from 0.05 to 0.25 beside the beam's middle line, so a beam that has become thinner
  // may miss it.
  Dummy& near = Ball({0.15f, 2});  // only the beam's edge touches it
  Dummy& far = Ball({0, 4});
  const auto burns = [&](float seconds) {
    near.Forget();
    Seconds(seconds);
    return near.total > 0;
  };
  Fly(5, 0);
  EXPECT_FALSE(burns(1));
  controller().StartAttack();
  EXPECT_TRUE(burns(1));
  // The beam ends at the first thing it touches, even if only its edge does.
  EXPECT_EQ(far.total, 0);

  const engine::Line& beam = *ship().object->GetBelow<engine::Line>();
  const float width = beam.widthFactor;
  KtFormulas::DmgMultiplyByWing() = 50;  // as one wing does in super mode
  controller().StartSuperMode();
  game.Tick();
  // Super mode changes the beam by letting it go out and arming it again, which leaves it dark for
  // the next 0.8 seconds.
  EXPECT_LT(beam.widthFactor, width) << "it goes out first";
  EXPECT_FALSE(burns(0.8f));
  engine::Token held = ship().AttackComp->Block();
  EXPECT_FALSE(burns(1));  // the end of the re-arm does not light it
  ship().AttackComp->Unblock(held);
  EXPECT_TRUE(burns(0.5f));
}

TEST_F(Weapons, AFanOfFragmentsOpensUpwards) {
  const std::vector<int> fans[] = {
      {}, {0}, {-90, -30, 30, 90}, {-90, -45, 0, 45, 90}, {-90, -65, -40, -15, 10, 35, 60, 85}};
  ShipBulletExplosion fan;
  fan.bulletRef = engine::TemplateRef("player/bullets/fragment");
  for (const std::vector<int>& expected : fans) {
    fan.Setup(1, {}, static_cast<int>(expected.size()));
    fan.Fire();
    std::vector<int> angles;
    for (BulletShipNEW* bullet : engine::Objects().FindAll<BulletShipNEW>()) {
      // Brings angles into -180 to 180, so that 270 reads as -90 like in the table.
      angles.push_back(static_cast<int>(std::lround(std::remainder(bullet->object->Angle(), 360.f))));
      // Put away, so that the next fan is counted without these.
      bullet->object->SetActive(false);
    }
    std::ranges::sort(angles);
    EXPECT_EQ(angles, expected);
  }
}

TEST_F(Weapons, TheCoreShotHitsToughEnemiesOnceMore) {
  // The boss stands behind the normal enemy, so the shot has to pass through the first wall to
  // reach it.
  Dummy &normal = Wall(2), &boss = Wall(4);
  boss.type = EnemyType::Boss;
  controller().StartAttack();
  Fly(7, 16);
  Seconds(1);
  const float core = 1.25f * 0.49f * ShipDamage(ShipIndex(6), 16);
  EXPECT_TRUE(normal.Took(core));
  // The extra hit is worth 7.5 times the core and goes to the boss only.
  EXPECT_FALSE(normal.Took(7.5f * core));
  EXPECT_TRUE(boss.Took(7.5f * core));
}

TEST_F(Weapons, TheSeekingSlashReachesFurtherAtOnceAndStopsTheBlades) {
  Dummy &behind = Ball({0, -2.2f}), &farBehind = Ball({0, -3.8f}), &wall = Wall(5);
  controller().StartAttack();
  Fly(8, 0);
  Seconds(1);
  // At power 0 there is no slash to reach behind the ship yet.
  EXPECT_EQ(behind.total, 0);
  Fly(8, 15);
  Seconds(1);
  EXPECT_TRUE(behind.Took(1.1875f * ShipDamage(ShipIndex(7), 15)));
  // Leaves out the blades that were under way when the slash took over. From here on, no new ones
  // may arrive.
  wall.Forget();
  Seconds(1);
  EXPECT_EQ(wall.total, 0);
  // Power 15 reaches 2.2 behind the ship but not 3.8; only super mode does.
  EXPECT_EQ(farBehind.total, 0);
  Fly(8, 16);
  Seconds(1);
  EXPECT_TRUE(farBehind.Took(0.9375f * ShipDamage(ShipIndex(7), 16)));
}

TEST_F(Weapons, AWingmansRangeCircleFadesInAWarpAndWithTheWin) {
  ShipRoster()->CallShipSupport(ShipNumber(8));
  Seconds(3);
  const auto* slash = engine::Objects().FindFirst<SlashFindingShip8Config>();
  ASSERT_TRUE(slash);
  const auto isShown = [&] {
    // Gives the circle a second to fade in or out before its alpha is read.
    Seconds(1);
    return slash->circle->color.a > 0;
  };
  EXPECT_TRUE(isShown());
  WarpBegan().Raise({});
  EXPECT_FALSE(isShown());
  WarpEnded().Raise();
  EXPECT_TRUE(isShown());
  GameEventManager::TriggerEvent(KtCommonDatas::LevelWin);
  EXPECT_FALSE(isShown());
}

TEST_F(Weapons, AWarpsStreaksAndFlameRunOut) {
  WarpBegan().Raise({});
  Seconds(1);
  const auto particles = [&] {
    int count = 0;
    // The warp's two effects are counted together, by the particles that are alive now.
    for (const engine::Ref<engine::Effect>& effect : {ship().transitionFX, ship().trailFX}) {
      for (const engine::ParticleEmitter* emitter : effect->Emitters()) count += emitter->Count();
    }
    return count;
  };
  const int before = particles();
  WarpEnded().Raise();
  game.Tick();
  // The end of the warp stops new particles but does not wipe the old: a tick later most are still
  // there, and 1.1 seconds later none.
  EXPECT_GT(particles(), before * 0.8f);
  Seconds(1.1f);
  EXPECT_EQ(particles(), 0);
}

TEST_F(Weapons, EveryWingmanFollowsAnEnemyShootsItAndLeaves) {
  Dummy& enemy =
      Put(R"({ "tag": "enemy", "layer": "Enemy", "active": false, "CircleCollider": { "radius": 0.5 } })",
          {2.5f, 1});
  for (const ShipIndex type : kAllShips) {
    SCOPED_TRACE(type.value);
    // Another wingman is out first, so each call below has to replace one that is already flying.
    ShipRoster()->CallShipSupport(ShipNumber(2));
    Seconds(0.5f);
    ShipRoster()->CallShipSupport(type.Number());  // it starts over
    SceneObject& wingman = *engine::Objects().FindAll<ShipSupportController>().at(0)->object;
    // Back at the start below the screen, not where the one before had got to.
    EXPECT_EQ(wingman.Position().y, -8);
    Seconds(6);
    // The ship never starts its own attack in this test, so what the enemy takes from here on
    // comes from the wingman.
    enemy.Forget();
    Seconds(2.5f);
    // It has moved sideways to line up with the enemy, at its own fixed height.
    EXPECT_NEAR(wingman.Position().x, 2.5f, 0.11f);
    EXPECT_EQ(wingman.Position().y, -3.5f);
    EXPECT_GT(enemy.total, 0);
    Seconds(2.4f);
    // 10.9 seconds after the call it is still there; by 11.6 it has left.
    EXPECT_TRUE(wingman.IsActive());
    Seconds(0.7f);
    EXPECT_FALSE(wingman.IsActive());
  }
}

}  // namespace
