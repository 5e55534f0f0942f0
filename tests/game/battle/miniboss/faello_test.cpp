/*
 * Fights the boss of "miniboss/faello" and checks its slashes, volleys, bombs and shield. Most
 * tests start one chosen attack through the fixture, then wait for a state or a position with
 * Until, or for a fixed time with Seconds, before they look at the boss, the ship and the bullets.
 * Some take the boss off its own schedule and run a single part by hand.
 */
#include "game/battle/field/danger_zone.h"
#include "game/battle/miniboss/faello/shield.h"
#include "game/battle/miniboss/faello/slashes.h"
#include "game/battle/miniboss/faello/wandering_bomb.h"
#include "game/battle/miniboss/shooting/shooting_state.h"
#include "tests/game/battle/fight/fight_fixture.h"

namespace game::miniboss {
namespace {

struct Faello : fight::FightTest {
  using Bomb = MiniBoss003StateAttack3Bomb;
  // Which attack BeginAttack is to start, so these must keep to the order of the attacks in the
  // boss template.
  static constexpr int kSlashes = 0, kCrescents = 1, kWisps = 2;
  static constexpr Vec2 kBegins{0, -3.5f};  // where the ship has come to rest when the fight begins

  // Asks by hitting: when the boss is open, each call costs it 1 damage.
  bool TakesDamage() const { return boss->TakedDamageOnEntity(1) > 0; }
  float Height() const { return boss->object->WorldPosition().y; }
  // Takes a bomb from the same template as the boss's own, which lets a test receive one that was
  // used before. Its damage is set to 20.
  static Bomb& BombAt(Vec3 at) {
    Bomb& bomb = *engine::Spawn(*TemplateRef("miniboss/faello/wisp"), {.inWorld = at}).Get<Bomb>();
    bomb.SetUpDamage(20);
    return bomb;
  }
};

TEST_F(Faello, IsOpenWhileItWarnsAndUntouchableFromTheSweepUntilItIsBack) {
  BeginAttack("miniboss/faello", kSlashes);
  const engine::Line& warning = *engine::Objects().FindAll<fight::Miniboss003LineNotifySlash>().at(0)->line;
  ASSERT_TRUE(Until([&] { return warning.On(); }, 3));
  // Well into the warning the boss is still high up and can be hurt. Only the sweep itself makes
  // it untouchable.
  Seconds(0.6f);
  EXPECT_GT(Height(), 3);
  EXPECT_TRUE(TakesDamage());

  ASSERT_TRUE(Until([&] { return Height() < -3; }, 2));
  EXPECT_FALSE(TakesDamage());
  EXPECT_GT(Bullets(), 0);
  ASSERT_TRUE(Until([&] { return StateName() == "Move"; }, 20));
  EXPECT_NEAR(Height(), 3.1f, 0.1f);
  EXPECT_TRUE(TakesDamage());
}

TEST_F(Faello, EachKindOfVolleyReachesAShipThatStandsStill) {
  ship->object->SetPosition(kBegins);
  ship->object->Get<engine::Collider>()->SetEnabled(false);  // or it would stop them
  // True while some enemy bullet is within 0.2 of the ship's resting place. Position is compared
  // because the ship's collider is off.
  const auto isHit = [] {
    return std::ranges::any_of(engine::Objects().FindAllByTag("Ebull"), [](const SceneObject* bullet) {
      return Distance(bullet->WorldPosition().XY(), kBegins) < 0.2f;
    });
  };
  for (const char* key : {"miniboss/faello", "miniboss/faello#hard", "miniboss/faello#crazy"}) {
    BeginAttack(key, kCrescents);
    auto& crescents = Below<MiniBossStateAttackShoot>("Crescents");
    // One wave per attack, so that each volley can be judged by itself.
    crescents.numOfShootWaves = 1;
    for (const char* volley : {"first", "second"}) {
      EXPECT_TRUE(Until(isHit, 5)) << key << ", " << volley;
      ASSERT_TRUE(Until([this] { return StateName() == "Move"; }, 10));
      // Bullets left from this volley could otherwise be taken for hits of the next one.
      for (SceneObject* bullet : engine::Objects().FindAllByTag("Ebull")) bullet->SetActive(false);
      boss->ForceNextState(&crescents);
      game.Tick();
    }
    Destroy(*boss->object);
  }
}

TEST_F(Faello, SweepsAlongItsWarning) {
  BeginAttack("miniboss/faello", kSlashes);
  // Keeps the boss from choosing attacks itself while the slashes are run by hand.
  boss->canChangeState = false;
  boss->ForceNextState(boss->stateMove.Get());
  const SceneObject& lane = *engine::Objects().FindAll<fight::Miniboss003LineNotifySlash>().at(0)->object;
  auto& screen = *engine::Objects().FindFirst<UIPosToWorld>()->object->Get<engine::Frame>();
  for (const float height : {1280.f, 1600.f}) {
    screen.SetHeight(height);
    for (const char* name : {"Left to right", "Right to left", "Left down", "Right down"}) {
      auto& slash = Below<SlashPerformer>(("Slashes/" + std::string(name)).c_str());
      // A frame for the new screen height to take effect before the slash is started.
      game.Tick();
      boss->StopMoving();
      slash.Run(slash.StartAttack(false));
      ASSERT_TRUE(Until([&] { return Height() < -5; }, 4)) << name;
      // The slashes with " to " in their names cross the screen and must cover the place where the
      // ship rests; the two that go straight down must miss it. A negative distance means inside
      // the zone.
      const bool isDiagonal = std::string_view(name).find(" to ") != std::string_view::npos;
      EXPECT_EQ(lane.Get<DangerZone>()->DistanceTo(kBegins) < 0, isDiagonal) << name;
      // The cross product shows how far the boss is to the side of the lane's axis, so near 0
      // means that it flies along the warning.
      EXPECT_NEAR(Cross(lane.Up().XY(), (boss->object->WorldPosition() - lane.WorldPosition()).XY()), 0,
                  0.05f)
          << name << " on a screen " << height << " high";
      Seconds(0.8f);
      slash.StopAttack();
      // Back to the top, or the next wait for a height below -5 would be over at once.
      boss->object->SetWorldPosition({0, 3});
    }
  }
}

TEST_F(Faello, ABombHitsAShipInItsReachAndElseBreaksIntoBullets) {
  BombAt({0.5f, -5}).TriggerExplode(0.1f);
  Seconds(0.2f);
  // One bomb's 20 damage has been taken. A bomb that hits the ship leaves no bullets, while the
  // one out of reach below costs no health and breaks into four.
  EXPECT_EQ(ship->health, 180);
  EXPECT_EQ(Bullets(), 0);

  Bomb& far = BombAt({2, 0});
  far.SetUpMetric(10, 2, 3);
  far.TriggerExplode(0.1f);
  Seconds(0.2f);
  EXPECT_EQ(ship->health, 180);
  EXPECT_EQ(Bullets(), 4);
  EXPECT_FALSE(far.object->IsActive());
}

TEST_F(Faello, ABombThatABoosterRemovedIsNotSetOffInItsNextLife) {
  BeginAttack("miniboss/faello", kWisps);
  Seconds(2);
  const std::vector<Bomb*> sown = engine::Objects().FindAll<Bomb>();
  ASSERT_GE(sown.size(), 6u);
  // Removes the bombs while the attack that sowed them is still running and has yet to set them
  // off.
  for (Bomb* bomb : sown) bomb->OnBoosterBombExplodeHit();
  game.Tick();
  const LifeRef<Bomb> anothers = &BombAt({0, 0});
  // The new bomb must be one of the removed objects used again, or the test would prove nothing.
  ASSERT_TRUE(std::ranges::count(sown, anothers.Get()));

  ASSERT_TRUE(Until([&] { return StateName() == "Move"; }, 10));
  // The reference holds only for this life of the bomb. It would be empty if the attack had set
  // off its old bomb under the new owner.
  EXPECT_TRUE(anothers);
  EXPECT_EQ(Bullets(), 0);
}

TEST_F(Faello, ItsShieldHealsItUntilHitsBreakItAndComesBackOnlyWhileTheLoopRuns) {
  BeginAttack("miniboss/faello", kWisps);
  auto& shield = Below<MiniBoss003Shield>("Shield");
  shield.maxShieldHP = 2;
  shield.shieldActivateInterval = 1;
  boss->Die();  // to the second phase
  ASSERT_TRUE(Until([&] { return shield.IsShieldActive() && StateName() == "Move"; }, 5));
  // Holds the boss in its moving state so that no attack disturbs the sums that follow.
  boss->canChangeState = false;
  boss->TakedDamageOnEntity(400);
  Seconds(1.1f);
  // The 400 damage leaves 100, and 1.1 seconds give time for exactly one healing.
  EXPECT_EQ(boss->Health()->hpCurrent, 100 + shield.healingAmount);

  // The shield is checked before each hit, so with a limit of 2 it must still stand after two hits
  // and break at the third.
  for (int hit = 0; hit < 3; ++hit) {
    EXPECT_TRUE(shield.IsShieldActive());
    Make(R"({"layer": "PlayerBullet", "CircleCollider": {}})", {.inWorld = boss->object->WorldPosition()});
    game.Tick();
  }
  EXPECT_FALSE(shield.IsShieldActive());
  shield.maxShieldHP = 100;
  Seconds(1.1f);
  EXPECT_TRUE(shield.IsShieldActive());

  shield.BreakShield();
  // Two seconds are twice the interval, so a loop that still ran would have brought the shield
  // back.
  shield.StopShieldLoop();
  Seconds(2);
  EXPECT_FALSE(shield.IsShieldActive());
}

// Builds a boss whose slash follows waypoints given in the template. The two moves take half a
// second each, so after 2.2 seconds both are over: the boss rests on the last waypoint of "Down",
// at (-2, -2), turned to the 40 degrees where its rotation ends.
TEST_F(Faello, ASlashMayFollowDrawnPaths) {
  MakeBoss(R"("phaseConfigs": [{}])",
           R"("Slash": {"MiniBoss003StateAttack1SingleSlash": {"animAttack": "fire",
      "prepareMove": {"duration": 0.5, "path": "Up"}, "slashMove": {"duration": 0.5, "path": "Down", "rotateFromTo": [0, 40]}},
      "children": {"Up": {"position": [1, 0], "SlashPath": {"waypoints": [[1, 4]]}},
                   "Down": {"position": [0, 0], "SlashPath": {"waypoints": [[2, 0], [-2, -2]]}}}})");
  auto& slash = Below<SlashPerformer>("Slash");
  // This slash is not started by the fight, so it has to be given its boss before it can run.
  slash.SetUp(*boss);
  slash.Run(slash.StartAttack(false));
  Seconds(2.2f);
  EXPECT_LT(Distance(boss->object->WorldPosition().XY(), Vec2{-2, -2}), 0.01f);
  EXPECT_NEAR(boss->object->WorldAngle(), 40, 0.1f);
}

}  // namespace
}  // namespace game::miniboss
