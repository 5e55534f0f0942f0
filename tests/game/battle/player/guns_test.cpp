/*
 * Fires the ship's guns for a set time and checks number, pace, damage and aim of the bullets,
 * then how equipment, super mode and a change of ship alter them. The guns stay silent until
 * StartAttack(), so tests that need shots call it first. Target stands in for an enemy and adds up
 * what hits it. Tests of single bullets spawn them directly and leave the guns out.
 */
#include "engine/skeleton/skeleton.h"
#include "game/battle/field/enemy_facts.h"
#include "game/battle/field/targets.h"
#include "game/battle/player/bullets/bullet_character.h"
#include "game/battle/player/bullets/bullet_ship8.h"
#include "game/state/ships/equipment/inventory.h"
#include "game/state/ships/kt_formulas.h"
#include "tests/game/battle/player/ship_fixture.h"

using namespace game;

namespace {

// Something to aim at and to hit.
struct Target : Component, IEnemy {
  float taken = 0;
  bool dead = false;
  void Touched(const engine::Contact& contact) override {
    auto* bullet = contact.object.Get<IBulletInfo>();
    taken += bullet->GetDamage();
    bullet->OnInteractive(contact.object.WorldPosition());
  }
  EnemyType Type() const override { return EnemyType::Normal; }
  EnemyState State() const override { return dead ? EnemyState::Die : EnemyState::Idle; }
  float HealthRatio() const override { return !dead; }
};

struct Guns : ShipBattle {
  PlayerAttack& gun() { return *ship().AttackComp; }
  std::vector<BulletCharacter*> Bullets() { return engine::Objects().FindAll<BulletCharacter>(); }
  // Counts volleys, not bullets. Clear() drops every listener of `fired`, so none is left that
  // refers to the local counter.
  int Volleys(float seconds) {
    int fired = 0;
    gun().fired.Add(&game, [&] { ++fired; });
    Seconds(seconds);
    gun().fired.Clear();
    return fired;
  }
  // Built inactive, so that the Target is in place before the object takes part in collisions.
  Target& Enemy(Vec2 at) {
    SceneObject& object =
        Make(R"({ "tag": "enemy", "layer": "Enemy", "active": false, "CircleCollider": { "radius": 0.4 } })",
             {.position = Vec3(at)});
    Target& target = object.Add<Target>();
    object.SetActive(true);
    return target;
  }
};

TEST_F(Guns, AVolleyGrowsWithThePower) {
  const struct {
    int type;
    // Ships 0 and 2 fire one bullet more than their power and 15 in super mode; ship 1 stays at 7
    // from power 5 on.
    std::array<int, 6> bullets;  // at power 0, 1, 5, 9, 13 and in super mode
  } cases[] = {{0, {1, 2, 6, 10, 14, 15}},
               {1, {1, 2, 7, 7, 7, 7}},
               {2, {1, 2, 6, 10, 14, 15}},
               {3, {1, 1, 3, 7, 9, 11}}};
  ship().playerController->StartAttack();
  for (const auto& [type, bullets] : cases) {
    for (int i = 0; i < 6; ++i) {
      gun().typeShip = ShipIndex(type);
      // The last step keeps power 13, so only super mode differs from the step before.
      gun().levelBullet = std::array{0, 1, 5, 9, 13, 13}[i];
      if (i == 5) ship().playerController->StartSuperMode();
      Seconds(0.2f);
      // Sweeps away the shots of the old setting, so that what is found after the next volley is
      // that volley alone.
      for (BulletCharacter* bullet : Bullets()) bullet->object->SetActive(false);
      int fired = 0;
      gun().fired.Add(&game, [&] { ++fired; });
      while (fired == 0) game.Tick();
      gun().fired.Clear();
      EXPECT_EQ(Bullets().size(), static_cast<size_t>(bullets[i])) << "ship " << type + 1 << ", step " << i;
    }
    ship().playerController->EndSuperMode();
  }
}

TEST_F(Guns, KeepTheirPaceOverManyTicks) {
  ship().playerController->StartAttack();
  // 50 volleys in 5.4 seconds are 0.108 seconds or 6.48 ticks each. If the rest of a tick were
  // lost and each took 7, only about 46 would come. The other two rates, 5.4 and 1.8 ticks, are no
  // whole numbers either.
  EXPECT_NEAR(Volleys(5.4f), 50, 1);
  gun().typeShip = ShipIndex(1);
  gun().levelBullet = 4;
  EXPECT_NEAR(Volleys(4.5f), 50, 1);
  ship().playerController->StartSuperMode();
  EXPECT_NEAR(Volleys(1.5f), 50, 1);
}

TEST_F(Guns, ShareTheShipsDamageAmongTheBullets) {
  ship().playerController->StartAttack();
  gun().levelBullet = 3;
  // Just long enough for a single volley, which at power 3 has four bullets.
  Volleys(0.12f);
  std::vector<BulletCharacter*> bullets = Bullets();
  ASSERT_EQ(bullets.size(), 4u);
  const float whole = KtFormulas::GetDamageShipByLevelPower(ShipIndex(0), 3, 0);
  for (BulletCharacter* bullet : bullets) {
    // Bullets within 2 degrees of straight up are the inner ones and carry half as much again as
    // the outer: 0.324 against 0.216.
    const bool inner = std::abs(engine::AngleBetween(0, bullet->object->Angle())) < 2;
    EXPECT_NEAR(bullet->GetDamage() / whole, inner ? 0.324f : 0.216f, 1e-4f);
  }
}

TEST_F(Guns, FireWhileNobodyBlocksThem) {
  EXPECT_EQ(Volleys(0.5f), 0) << "the ship has not flown in";
  ship().playerController->StartAttack();
  engine::Token warp = gun().Block();
  gun().DisableAttack(0.5f);
  gun().EnableAttack();
  gun().EnableAttack();
  // The second EnableAttack() has nothing left to release and must not use up the block held by
  // the token.
  EXPECT_EQ(Volleys(0.5f), 0) << "one more release than blocks";
  gun().Unblock(warp);
  EXPECT_GT(Volleys(0.5f), 0);
}

TEST_F(Guns, BulletsHitOnceAndSeekersFindWhatLives) {
  Target& ahead = Enemy({0, 2});
  SceneObject& straight = Spawn(*engine::TemplateRef("player/bullets/bolt"), {.position = Vec3{0, 0}});
  straight.Get<BulletCharacter>()->setBull(7, 14);
  Seconds(0.1f);
  // A second argument of 14 makes 0.7 units in 0.1 seconds, that is 7 per second.
  EXPECT_NEAR(straight.Position().y, 0.7f, 0.02f);
  Seconds(0.5f);
  EXPECT_EQ(ahead.taken, 7);
  EXPECT_FALSE(straight.IsActive());

  ahead.dead = true;
  Target& aside = Enemy({-3, 1});
  SceneObject& seeker = Spawn(*engine::TemplateRef("player/bullets/seeker"), {.position = Vec3{0, 0}});
  // Sent after the dead target on purpose: it has to pick the living one at the side by itself.
  seeker.Get<BulletCharacter>()->setBull(5, 15, ahead.object);
  Seconds(1);
  EXPECT_EQ(aside.taken, 5);
  EXPECT_EQ(ahead.taken, 7);
}

TEST_F(Guns, SeekersLookInTheWholePlayArea) {
  const SceneObject& from = *ship().object;
  Target& beside = Enemy({5.2f, 0});
  EXPECT_FALSE(FindNearestTarget(from)) << "it is out of the battle";
  beside.object->SetWorldPosition({4.5f, 6.2f});
  // Lets a tick pass after targets move or appear before searching again.
  game.Tick();
  EXPECT_EQ(FindNearestTarget(from), beside.object);
  Target &near = Enemy({-2, -1}), &ahead = Enemy({0.3f, 5});
  game.Tick();
  EXPECT_EQ(FindNearestTarget(from), near.object);
  // From the ship at the origin, `near` is about 2.2 away and `ahead` about 5; the option puts the
  // direction before the distance.
  EXPECT_EQ(FindNearestTarget(from, {.aheadFirst = true}), ahead.object);
}

TEST_F(Guns, SeekersReplaceALostTargetAtOnce) {
  Target &first = Enemy({0, 1}), &second = Enemy({0, 2}), &third = Enemy({-3, 2});
  first.dead = true;
  SceneObject& seeker = Spawn(*engine::TemplateRef("player/bullets/seeker"), {.position = Vec3{0, 0}});
  // With speed 0 the seeker stays at the origin, so its angle alone tells which target it has
  // chosen.
  seeker.Get<BulletCharacter>()->setBull(5, 0, first.object);
  game.Tick();
  EXPECT_EQ(seeker.Angle(), 0) << "it has found the second";
  second.dead = true;
  game.Tick();
  // The third lies about 56 degrees to the left, and one tick turns the seeker by 15.
  EXPECT_NEAR(seeker.Angle(), 15, 0.01f) << "on its way round to the third";
  EXPECT_EQ(third.taken, 0);
}

TEST_F(Guns, ABladeCutsTheFirstWholeAndOthersHalf) {
  std::vector<Target*> targets;
  for (int i = 0; i < 3; ++i) targets.push_back(&Enemy({0, 1 + 2.f * i}));
  SceneObject& blade = Make(R"({ "tag": "bull", "layer": "PlayerBullet", "BoxCollider": { "size": [1, 1] },
                                 "BulletShip8": { "moveY": 20 } })");
  blade.Get<BulletShip8>()->Setup(nullptr, 10, BulletShip8::MoveType::MIDDLE, true);
  // The last argument of Setup() mirrors the blade, which shows as a negative scale.
  EXPECT_LT(blade.Scale().x, 0);
  Seconds(0.5f);
  EXPECT_EQ(targets[0]->taken, 10);
  EXPECT_EQ(targets[1]->taken, 5);
  EXPECT_EQ(targets[2]->taken, 5);
  EXPECT_FALSE(blade.IsActive());
}

TEST_F(Guns, TakeTheEquipmentOfTheShipThatFliesAndItsStartPowerOnce) {
  ships::InventoryRuntimeManager::AddItemToInventory({"core",
                                                      ships::ItemName::SkyEnergy,
                                                      ItemType::CoreEnergy,
                                                      ItemRarity::Legendary,
                                                      ItemTier::TierA,
                                                      1,
                                                      ShipNumber(2),
                                                      {{114, 0, {2}}}});
  PlayerController& controller = *ship().playerController;
  controller.ChangeShip(ShipIndex(1));
  EXPECT_EQ(gun().levelBullet, 2);
  const float equipped = gun().GetDamage();
  controller.ChangeShip(ShipIndex(0));
  EXPECT_LT(gun().GetDamage(), equipped);
  controller.ChangeShip(ShipIndex(1));
  // Coming back does not grant the start power again, or it would be 4 by now.
  EXPECT_EQ(gun().levelBullet, 2);
}

TEST_F(Guns, SuperModeRunsFromItsLatestStartAndPowerKeepsItsBounds) {
  std::vector<int> told;
  PlayerController& controller = *ship().playerController;
  controller.PowerUpAction.Add(&game, [&](int level) { told.push_back(level); });
  controller.LevelBullUp(3);
  controller.DecreaseLevelBull(5);
  controller.DecreaseLevelBull(1);
  controller.LevelBullUp(50);
  controller.LevelBullUp(1);
  // Five calls, three notices: lowering at 0 and raising at the maximum change nothing and are not
  // told.
  EXPECT_EQ(told, (std::vector{3, 0, gun().MaxLevelBullet()}));
  gun().levelBullet = 15;  // of a stronger ship
  controller.ChangeShip(ShipIndex(1));
  // Changing the ship cuts the power down to what the new one can hold.
  EXPECT_EQ(gun().levelBullet, gun().MaxLevelBullet());

  controller.StartSuperMode();
  Seconds(3);
  controller.StartSuperMode();
  // Super mode runs 7 seconds from its second start. Counted from the first, it would have ended 4
  // seconds after the second.
  Seconds(6.9f);
  EXPECT_TRUE(gun().super);
  Seconds(0.2f);
  EXPECT_FALSE(gun().super);
}

TEST_F(Guns, TheModelFollowsTheShipInUse) {
  const auto shown = [&] { return ship().model->object->GetBelow<engine::Skeleton>()->skeleton.name.Text(); };
  EXPECT_EQ(shown(), "ships/azure");
  ship().playerController->ChangeShip(ShipIndex(3));
  EXPECT_EQ(shown(), "ships/lancer");
  ship().playerController->ChangeShip(ShipIndex(0));
  EXPECT_EQ(shown(), "ships/azure");
}

}  // namespace
