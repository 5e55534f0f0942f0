#include "engine/ui/frame.h"
#include "game/battle/bullets/plain/beams.h"
#include "game/battle/bullets/plain/blasts.h"
#include "game/battle/bullets/plain/bouncing_bullets.h"
#include "game/battle/bullets/plain/bullet_enemy.h"
#include "game/battle/bullets/plain/contact_damage.h"
#include "game/battle/bullets/plain/signs.h"
#include "game/battle/bullets/plain/steered_bullets.h"
#include "game/battle/bullets/shots/explosive_bullet.h"
#include "game/battle/bullets/shots/recoil.h"
#include "game/battle/field/ship_facts.h"
#include "game/core/play_area.h"
#include "tests/game/battle/bullets/battle.h"

using namespace game;

namespace {

// A ship that can't die or move by itself and writes down each hit, whether from a shot or a
// collision. On creation it makes itself the current ship, so code that asks for Ship() finds it.
struct TargetShip : Component, IShip {
  std::vector<float> hits;
  SceneObject& Object() override { return *object; }
  engine::Vec2 Velocity() const override { return {}; }
  bool IsDead() const override { return false; }
  bool TakesDamage() const override { return true; }
  void TakeHit(float damage) override { hits.push_back(damage); }
  void TakeHitInCollision(float damage) override { hits.push_back(damage); }
  void EnableShield(float) override {}
  void SetIceAdverseEffect(float) override {}
  void SetPoisonAdverseEffect(float, float, engine::Callback<>) override {}
  void Created() override { Ship() = this; }
};
struct TargetEnemy : Component, ITakeDamage, IGetDamage, IGetEXPDamage {
  float taken = 0;
  bool blocks = false;
  // Counts the damage but returns this hit's share, not the sum.
  float TakedDamage(float damage) override { return taken += damage, damage; }
  bool IsBlockDamage() const override { return blocks; }
  float TakedDamage(float damage, engine::Vec3, float, const engine::Callback<SceneObject*>&,
                    const IDamageSourceInfo*) override {
    // Hits that come with a place and a source end in the same sum.
    return TakedDamage(damage);
  }
  void ApplyForce(engine::Vec2, float) override {}
  // Different from the 30 below, so a test can tell which of the two a hazard used.
  int GetDamage() override { return 7; }
  int GetEXPDamage() override { return 30; }
};
DESCRIBE(TargetShip);
// Naming `blocks` here lets the tests set it from JSON.
DESCRIBE(TargetEnemy, blocks);

struct Special : Battle {
  TargetShip& AddShip(engine::Vec3 at = {}) {
    return *Make(
                R"({"tag": "Player", "layer": "Player", "CircleCollider": {"radius": 0.5}, "TargetShip": {}})",
                {.position = at})
                .Get<TargetShip>();
  }
  // `fields` goes into the JSON unchanged, so it must be a whole object, braces included.
  TargetEnemy& AddEnemy(engine::Vec3 at, const char* fields = "{}") {
    return *Make(std::string(R"({"tag": "enemy", "layer": "Enemy", "CircleCollider": {"radius": 0.3},
                              "TargetEnemy": )") +
                     fields + "}",
                 {.position = at})
                .Get<TargetEnemy>();
  }
};

// --- What hurts the ship by touch ---

TEST_F(Special, HurtTheShipInTheirWay) {
  const struct {
    const char* what;
    int ticks;
    // With a delay of 0.1 and a pause of 0.2, hits fall at about 0.1, 0.3 and 0.5 seconds, three
    // in 30 ticks. A collider held back for 0.4 seconds, 24 ticks, does nothing in 20. A trail
    // hits repeatedly for 5, though its bullet carries 59.
    std::vector<float> hits;
    // Ramming is told apart from mere damage: CollWithShip reports it, the continuous kind
    // doesn't.
    int rams = 0;
  } cases[] = {
      {R"("KtShipTakeDamage": {"damage": 5})", 30, {5}},
      {R"("KtShipTakeDamage": {"damage": 5, "takeDamageType": "ByTime", "delay": 0.1, "timeCD": 0.2})",
       30,
       {5, 5, 5}},
      {R"("TargetEnemy": {}, "CollWithShip": {})", 30, {7}, 1},
      {R"("TargetEnemy": {}, "CollWithShipContinuously": {})", 30, {1, 1, 1}},
      {R"("TargetEnemy": {}, "KtTriggerWithShip": {"timeCD": 0.2})", 20, {7, 7, 7}, 3},
      {R"("KtShipTakeDamage": {"damage": 5}, "KtDelayColl2D": {"delay": 0.4})", 20, {}},
      {R"("BulletEnemy": {"damage": 59, "disableOnHit": false}, "TrailDmgBullet": {})", 15, {5, 5, 5}},
  };
  TargetShip& ship = AddShip();
  int rams = 0;
  ShipRammed().Add(&ship, [&] { ++rams; });
  for (const auto& c : cases) {
    // Made at the ship's place, so they touch from the start.
    SceneObject& object =
        Make(std::string(R"({"layer": "EnemyBullet", "CircleCollider": {}, )") + c.what + "}");
    ship.hits.clear();
    game.Run(c.ticks);
    EXPECT_EQ(ship.hits, c.hits) << c.what;
    // Reads the count and sets it back to 0 for the next case.
    EXPECT_EQ(std::exchange(rams, 0), c.rams) << c.what;
    engine::Destroy(object);
    // The tick lets the object go, so that it can't hurt the ship in the next case.
    game.Tick();
  }
}

TEST_F(Special, BulletsLeaveWhenTheyHit) {
  AddShip();
  const auto fired = [&](const std::string& fields) -> SceneObject& {
    return Make(R"({"layer": "EnemyBullet", "CircleCollider": {}, "BulletEnemy": {)" + fields + "}}");
  };
  SceneObject& plain = fired("");
  SceneObject& through = fired(R"("disableColOnly": true)");
  // 0.2 seconds are 12 ticks: its collider is still on after 3 and off after 15, though hitting
  // the ship has not ended the bullet.
  SceneObject& late = fired(R"("disableOnHit": false, "colAutoDisableTime": 0.2)");
  game.Run(3);
  EXPECT_FALSE(plain.IsActive());
  EXPECT_TRUE(through.IsActive());
  EXPECT_FALSE(through.Get<engine::Collider>()->IsEnabled());
  EXPECT_TRUE(late.Get<engine::Collider>()->IsEnabled());
  game.Run(12);
  EXPECT_FALSE(late.Get<engine::Collider>()->IsEnabled());
  plain.SetActive(true);
  through.SetActive(false);
  through.SetActive(true);
  EXPECT_TRUE(through.Get<engine::Collider>()->IsEnabled()) << "armed anew";
}

// --- Beams and blasts ---

TEST_F(Special, BeamsHurtTheFirstOrAll) {
  // The beam reaches to the top of the screen, so there has to be a screen to measure.
  Make(R"({"Canvas": {}, "Frame": {}, "UIPosToWorld": {}})");
  game.Tick();
  const struct {
    const char* first;
    bool through;
    // An enemy that blocks takes nothing but still stops a beam that doesn't go through; one that
    // does go through hurts the enemy behind.
    std::vector<float> taken;
  } cases[] = {{"{}", false, {4, 0}},
               {"{}", true, {4, 4}},
               {R"({"blocks": true})", false, {0, 0}},
               {R"({"blocks": true})", true, {0, 4}}};
  for (const auto& c : cases) {
    TargetEnemy &first = AddEnemy({0, 2}, c.first), &second = AddEnemy({0, 4});
    SceneObject& laser = Make(R"({"Line": {"points": [[0, 0], [0, 0]]}, "KtLaser": {"line": "."}})");
    laser.Get<KtLaser>()->Setup(4, c.through);
    laser.Get<KtLaser>()->Fire();
    // No tick has passed since Fire: the damage is done within the call.
    EXPECT_EQ((std::vector<float>{first.taken, second.taken}), c.taken);
    EXPECT_GT(laser.Get<engine::Line>()->points[1].y, 5) << "up to the upper edge";
    game.Run(30);
    EXPECT_EQ(laser.Get<engine::Line>()->points[1].y, 0);
    // Both enemies go before the next case, or they would stand in its beam.
    for (Component* component : {static_cast<Component*>(&first), static_cast<Component*>(&second)})
      engine::Destroy(*component->object);
    game.Tick();
  }
}

TEST_F(Special, BeamsEndAtTheShip) {
  // The middle ray at x = 0 passes 0.4 beside the centre of a circle of 0.5, so it meets the
  // circle 0.3 above the centre: -3 + 0.3 = -2.7.
  AddShip({0.4f, -3});
  SceneObject& beam = Make(R"({"Line": {"points": [[0, 0], [0, -8]]},
      "LineRendererRaycast": {"castType": "RayCast", "xBoxCast": 0.3, "justDownDirect": true}})");
  game.Tick();
  EXPECT_NEAR(beam.Get<engine::Line>()->points[1].y, -2.7f, 0.02f);
  // Now the middle ray misses by 0.2, but the side ray at x = 0.3 is again 0.4 from the centre.
  // The beam is shortened by that ray and still drawn in the middle.
  Ship()->Object().SetPosition({0.7f, -3});
  game.Tick();
  EXPECT_GT(beam.Get<engine::Line>()->points[1].y, -3) << "the ray to the right of it still meets the ship";
  EXPECT_EQ(beam.Get<engine::Line>()->points[1].x, 0);
  Ship()->Object().SetPosition({3, -3});
  game.Tick();
  // With nothing in its way the beam runs to 15 below, whatever length the line was given.
  EXPECT_EQ(beam.Get<engine::Line>()->points[1].y, -15);
}

TEST_F(Special, BlastsHurtWhatIsNear) {
  Make(R"({"Canvas": {}, "Frame": {}, "UIPosToWorld": {}})");
  TargetShip& ship = AddShip({1, 0});
  TargetEnemy &near = AddEnemy({0, 1}), &far = AddEnemy({0, 5});
  TargetEnemy& attack = AddEnemy({0, 9});
  SceneObject& blast = Make(R"({"KtExplosion": {"radius": 1.5}})");
  // The blast takes its strength from the attacker: enemies get its 30, and the ship gets 14,
  // twice its 7.
  blast.Get<KtExplosion>()->Setup(attack);
  game.Tick();
  EXPECT_EQ(ship.hits, (std::vector<float>{14}));
  EXPECT_EQ(near.taken, 30);
  EXPECT_EQ(far.taken, 0);

  SceneObject& players = Make(R"({"KtCircleRaycast": {"radius": 1.5, "damage": 1}})");
  players.Get<KtCircleRaycast>()->damage = 8;  // set after the pool switched it on
  game.Tick();
  EXPECT_GE(near.taken, 38);
  // This blast is for enemies only: the ship is within its radius too and keeps its single hit.
  EXPECT_EQ(ship.hits.size(), 1u);

  const float top = UIPosToWorld::Get().yMax;
  // At 0.8 from the blast it is well within 1.5, so only its place above the screen can spare it.
  TargetEnemy& above = AddEnemy({0, top + 0.8f});
  Make(R"({"KtCircleRaycast": {"radius": 1.5, "damage": 8}})", {.position = engine::Vec3{0, top}});
  game.Tick();
  EXPECT_EQ(above.taken, 0) << "it has not come in yet";
}

TEST_F(Special, ATimeBombIsGoneInItsBlastWhichRunsOut) {
  SceneObject& bomb = Make(R"({
    "Sprite": {}, "KtTimeBomb": { "time": 0.5, "expPSs": ["Blast"], "coll": "Burn" },
    "children": {
      "Blast": { "active": false, "Effect": {}, "ParticleEmitter": { "seconds": 0.1, "bursts": [{}], "life": 1 } },
      "Burn": { "active": false }
    }
  })");
  // Says what can be seen after the given ticks. The bomb counts only while its sprite is on, as
  // the object itself stays active until the blast has run out.
  const auto state = [&](int ticks) {
    game.Run(ticks);
    std::string seen;
    if (bomb.IsActive() && bomb.Get<engine::Sprite>()->On()) seen += "bomb ";
    if (bomb.Find("Burn")->IsActive()) seen += "burns ";
    if (bomb.Find("Blast")->IsActive()) seen += "blast ";
    return seen;
  };
  // The second round starts by switching the same bomb on again, so timer, sprite and children
  // must all be back as they were.
  for (int life = 0; life < 2; ++life) {
    // The fuse is 30 ticks. At 28 the bomb still lies there, at 33 it has burst, at 68 only the
    // particles are left, and at 98 they have lived out their second and the bomb switches off.
    EXPECT_EQ(state(28), "bomb ");
    EXPECT_EQ(state(5), "burns blast ");
    EXPECT_EQ(state(35), "blast ");
    EXPECT_EQ(state(30), "");
    EXPECT_FALSE(bomb.IsActive());
    bomb.SetActive(true);
  }
}

// --- Bullets with a will of their own ---

TEST_F(Special, BombsBurstInTime) {
  const struct {
    const char* delays;
    // Looked at 2 ticks before and 2 after. With a lower delay of 0, or with a single number in
    // place of a range, the bomb doesn't burst.
    int ticks;  // 0: never
  } cases[] = {{"[0.5, 2]", 126}, {"[0, 2]", 0}, {"[2]", 0}};
  for (const auto& c : cases) {
    SceneObject& bomb =
        Make(std::string(R"({"MGEBull": {"templateExplosion": "bullet", "explodeDelayRange": )") + c.delays +
             "}}");
    game.Run(c.ticks > 0 ? c.ticks - 2 : 200);
    EXPECT_TRUE(bomb.IsActive()) << c.delays;
    if (c.ticks == 0) continue;
    game.Run(4);
    EXPECT_FALSE(bomb.IsActive()) << c.delays;
  }
}

TEST_F(Special, ExplosionsOfOneIdTurnOn) {
  SceneObject& blast =
      Make(R"({"MGEBullExplosion": {"explosionId": "a", "explosionRotateStep": 15, "disableDelay": 9}})");
  // The first explosion stands at 0, and each later one of the same id is turned 15 further.
  for (const float angle : {0, 15, 30}) {
    blast.Get<MGEBullExplosion>()->Explode();
    EXPECT_NEAR(blast.WorldAngle(), angle, 0.01f);
  }
}

TEST_F(Special, BouncingBulletsHaveABudget) {
  Make(R"({"Canvas": {}, "Frame": {}, "UIPosToWorld": {}})");
  game.Tick();
  const float right = UIPosToWorld::Get().worldRect.Max().x;
  for (const auto& [budget, turns] : {std::pair{0, 0}, {2, 1}, {-1, 3}}) {
    SceneObject& bullet = Make(R"({"BouncingBullet": {"existBounces": )" + std::to_string(budget) + "}}");
    int turned = 0;
    for (int contact = 0; contact < 3; ++contact) {
      // The bullet meets the edge it is flying towards; put at the other one, it would be leaving
      // that edge already. The first contact sets its own heading, to the right.
      const float side = bullet.Up().x >= 0 ? 1.f : -1.f;
      if (contact == 0) bullet.SetWorldAngle(-60);
      const float before = bullet.WorldAngle();
      bullet.SetPosition({(right + 1) * (contact == 0 ? 1 : side), 0});
      game.Tick();
      // Counts a contact as a turn if the heading changed by more than one degree.
      turned += std::abs(bullet.WorldAngle() - before) > 1;
    }
    EXPECT_EQ(turned, turns) << budget;
    game.Run(70);
    // A negative budget never runs out, so only that bullet is still there.
    EXPECT_EQ(bullet.IsActive(), budget < 0) << budget;
  }
}

TEST_F(Special, ScreenEdgesTurnBulletsOnceEach) {
  SceneObject& bullet = Make(R"({"MGBouncingBullet": {"maxBounces": 2}})", {.position = engine::Vec3{4, 0}});
  // The bullet has no flight of its own here; each call puts it somewhere and gives its heading
  // after one tick.
  const auto at = [&](float x, float y) {
    bullet.SetPosition({x, y});
    game.Tick();
    return bullet.WorldAngle();
  };
  bullet.SetWorldAngle(270);
  EXPECT_NEAR(at(4, 0), 90, 0.01f);
  EXPECT_NEAR(at(4, 0), 90, 0.01f) << "not again before it is back inside";
  // Coming back inside is what lets the next edge turn it.
  at(0, 0);
  EXPECT_NEAR(at(-4, 0), 270, 0.01f);
  at(0, 0);
  EXPECT_NEAR(at(4, 0), 270, 0.01f) << "it leaves at the third";
}

TEST_F(Special, HuntersTurnToTheShip) {
  AddShip({-5, 0});
  SceneObject& hunter = Make(R"({"ZedoBullet": {}, "FindPlayerBullet": {}})");
  // It halts after 12 ticks and goes on after 60, so at 58 it still stands but must have turned to
  // the ship.
  hunter.Get<ZedoBullet>()->Shot(
      {.speed = 6, .angle = 180, .pauseAndResume = true, .pauseTime = 0.2f, .resumeTime = 1});
  game.Run(58);
  const engine::Vec3 halted = hunter.WorldPosition();
  EXPECT_NEAR(hunter.WorldAngle(), engine::Repeat(ZedoUtil::GetZangleFromTwoPosition(halted, {-5, 0}), 360),
              2);
  game.Run(20);
  // About 18 ticks of flight at 0.1 each, to the left, where the ship is.
  EXPECT_LT(hunter.WorldPosition().x, halted.x - 1);
}

TEST_F(Special, MissilesFollowTheirTarget) {
  SceneObject& target = Make("{}", {.position = engine::Vec3{3, 3}});
  // It lives for 120 ticks: at 70 it has to be near the target, at 130 it must be gone.
  SceneObject& missile = Make(R"({"FollowMissile": {"lifeTime": 2}})");
  missile.Get<FollowMissile>()->followTarget = &target;
  missile.Get<FollowMissile>()->Shoot({0, 0}, {0, -3});
  game.Run(70);
  EXPECT_LT(Distance(missile.WorldPosition(), target.WorldPosition()), 1.5f);
  game.Run(60);
  EXPECT_FALSE(missile.IsActive());
}

// --- Guns and signs ---

TEST_F(Special, KicksAddUpAndEaseHome) {
  SceneObject& gun = Make(R"({"MGRecoilController": {"recoilRecoverSpeed": 6}})");
  gun.Get<MGRecoilController>()->Recoil({0, 0.2f});
  gun.Get<MGRecoilController>()->Recoil({0, 0.3f});
  game.Tick();
  // Both kicks come before the first tick and show there in full.
  EXPECT_FLOAT_EQ(gun.WorldPosition().y, 0.5f);
  game.Tick();
  // A tenth of what is left, 6 / 60, is taken back each tick: 0.5, 0.45, and so on, which after
  // 100 ticks is almost nothing.
  EXPECT_NEAR(gun.WorldPosition().y, 0.45f, 1e-4f);
  game.Run(100);
  EXPECT_NEAR(gun.WorldPosition().y, 0, 1e-4f);
}

TEST_F(Special, SignsBlinkForThemselves) {
  SceneObject& first = Make(R"({"Sprite": {}, "DangerSign": {}})");
  SceneObject& second = Make(R"({"Sprite": {}, "DangerSign": {}})");
  game.Run(30);
  first.SetActive(false);
  // Switched off in the middle of blinking, a sign gets its plain colour back, so its next use
  // starts clean.
  EXPECT_EQ(first.Get<engine::Sprite>()->color, engine::Color());
  game.Run(50);
  EXPECT_FALSE(second.IsActive()) << "the end of one leaves the others blinking";
}

TEST_F(Special, PoolsFillOverFrames) {
  const engine::TemplateRef source("bullet");
  ZedoObjectPool& pool = *ZedoObjectPool::Instance();
  bool done = false;
  pool.PrePooling(&*source, 10, 3, [&] { done = true; });
  // The first three are made within the call and three more in each tick. The last tick makes only
  // the one that is missing, and then the callback runs.
  for (const int made : {3, 6, 9}) {
    EXPECT_EQ(pool.CountSpawnedObjects(&*source), made);
    game.Tick();
  }
  EXPECT_EQ(pool.CountSpawnedObjects(&*source), 10);
  EXPECT_TRUE(done);
  // Fills up to a total, not by an amount: with ten there already nothing is made, and the
  // callback runs at once.
  pool.PrePoolingMax(&*source, 5, 0, [&] { done = false; });
  EXPECT_FALSE(done);
  EXPECT_EQ(pool.CountSpawnedObjects(&*source), 10);
  // The last argument asks for a new object even though ten are free.
  pool.GetObject(&*source, {}, {}, true);
  EXPECT_EQ(pool.CountSpawnedObjects(&*source), 11);
  EXPECT_EQ(pool.GetActivePooledObjectCount(), 1);
  pool.PrePooling(&*source, 2, 1, [&] { done = true; });
  pool.InstantPrePooling(&*source, 1);
  game.Run(3);
  EXPECT_TRUE(done) << "more at once doesn't hold up what fills slowly";
}

}  // namespace
