#include <gtest/gtest.h>

#include "engine/object/pool.h"
#include "game/battle/drops/box_drop_by_item_modifier.h"
#include "game/battle/drops/clear_object_gameplay_manager.h"
#include "game/battle/drops/drop_bonus_manager.h"
#include "game/core/event_names.h"
#include "game/core/game_event_manager.h"
#include "game/data/files/account_file.h"
#include "game/state/chapter/talents/talent_manager.h"
#include "tests/game/battle/test_ship.h"

using namespace game;
using engine::Objects;

namespace {

// A bare enemy whose remaining health can be read directly. Damage is subtracted in full with no
// floor at zero, and both overloads end in the same subtraction, so `left` shows exactly what was
// dealt: 700 means 300 damage.
struct Victim : engine::Component, IEnemy, ITakeDamage {
  EnemyType type = EnemyType::Normal;
  float left = 1000;
  EnemyType Type() const override { return type; }
  EnemyState State() const override { return left > 0 ? EnemyState::Idle : EnemyState::Die; }
  float HealthRatio() const override { return left / 1000; }
  float HpMax() const override { return 1000; }
  void Die() override { left = 0; }
  float TakedDamage(float damage) override { return left -= damage, damage; }
  bool IsBlockDamage() const override { return false; }
  float TakedDamage(float damage, Vec3, float, const engine::Callback<SceneObject*>&,
                    const IDamageSourceInfo*) override {
    return TakedDamage(damage);
  }
  void ApplyForce(Vec2, float) override {}
};
DESCRIBE(Victim, type);

struct DropsTest : testing::Test {
  // Members are built in the order they stand here, so the game exists before anything is added to
  // it, and the drops object before the director is looked up in it.
  engine::Game game;
  engine::Collisions& collisions = game.Add<engine::Collisions>();
  TestShip& ship = MakeShip();
  engine::SceneObject& drops = engine::Clone(engine::Templates::Get().Read("battle/drops"));
  DropBonusManager& director = *drops.Get<DropBonusManager>();

  void SetUp() override { MakePlayArea(); }
  std::vector<BonusItemObject*> Lying() { return Objects().FindAll<BonusItemObject>(); }
  // Returns how many more bonuses exist after the call than before, so 0 means the drop was
  // refused. Earlier bonuses may still be lying about without upsetting the result.
  int Drop(DropBoosterType type, float percent, Vec3 at = {0, 4}) {
    const size_t before = Lying().size();
    director.DropItem(type, at, percent);
    return static_cast<int>(Lying().size() - before);
  }
  Victim& MakeVictim(EnemyType type, Vec3 at) {
    // Created inactive, so that the layer, collider and enemy type are all in place before
    // activation brings the object into play.
    engine::SceneObject& object = engine::MakeObject("victim", {.position = at, .active = false});
    object.layer = LayerOf("Enemy");
    object.Add<engine::CircleCollider>();
    Victim& victim = object.Add<Victim>();
    victim.type = type;
    object.SetActive(true);
    return victim;
  }
};

TEST_F(DropsTest, BlocksAndPausesDecideWhatFalls) {
  using enum DropBoosterType;
  EXPECT_EQ(Drop(Ship, 100), 1);
  EXPECT_EQ(Lying()[0]->itemType, Bomb) << "in place of another ship";
  // 99.99 is as good as certain yet still below 100, so a refusal at this value shows a pause
  // between drops and not bad luck. The calls build on each other: each magnet or heart that falls
  // affects the next request.
  EXPECT_EQ(Drop(Magnet, 99.99f), 1) << "the first of its kind waits for nothing";
  EXPECT_EQ(Drop(Magnet, 99.99f), 0) << "the next one does";
  EXPECT_EQ(Drop(Magnet, 100), 1) << "but a certain one falls";
  EXPECT_EQ(Drop(Healing, 100), 1);
  EXPECT_EQ(Drop(Power, 99.99f), 0) << "power does not follow healing closely";
  director.PreventDrop(Magnet);
  EXPECT_EQ(Drop(Magnet, 100), 0);
  EXPECT_EQ(Drop(Super, 0), 0);
  // The request is for 100 because a certain drop gets past the pauses, as the magnet did above.
  // Only the full power level is left to refuse it.
  ship.power = ship.MaxPowerLevel();
  EXPECT_EQ(Drop(Power, 100), 0) << "a ship at full power needs none";
}

TEST_F(DropsTest, ATouchedBonusHelpsTheShip) {
  ship.health = 50;
  for (const auto type : {DropBoosterType::Super, DropBoosterType::Magnet}) {
    director.DropItem(type, {0.5f, -3.5f}, 100);
  }
  std::vector<DropBoosterType> told;
  // These two are spawned by hand to pass a callback to StartSpawn, which the director's drops
  // give no access to here.
  for (const char* pickup : {"pickups/heart", "pickups/power"}) {
    engine::Spawn(engine::Templates::Get().Read(pickup), {.inWorld = Vec3{-0.5f, -4}})
        .Get<BonusItemObject>()
        ->StartSpawn({&ship, [&](DropBoosterType type) { told.push_back(type); }});
  }
  auto& gone = *engine::Spawn(engine::Templates::Get().Read("pickups/heart")).Get<BonusItemObject>();
  gone.StartSpawn();
  // Leaving the screen comes before the bonus is applied, and that order is the point: a heart
  // that has vanished must no longer heal.
  gone.VanishOnOutsideScreen();
  gone.ApplyBonusToPlayer();
  EXPECT_EQ(ship.health, 50) << "it has left the screen";
  game.Run(60);
  EXPECT_EQ(told, std::vector{DropBoosterType::Healing}) << "power is not reported";
  EXPECT_EQ(ship.power, 2);
  EXPECT_GT(ship.super, 0);
  EXPECT_GT(ship.magnet, 0);
  // One heart gives 40, from 50 to 90. The vanished heart would have shown up here as a higher
  // figure.
  EXPECT_EQ(ship.health, 90);
  EXPECT_TRUE(Lying().empty());
}

TEST_F(DropsTest, RestorationAddsToEachHeartThatHealsAFixedAmount) {
  QFile::SaveLocal(chapter::TalentDynamicData{.dS = 3});  // the third talent is Restoration +1
  engine::MakeObject("talents").Add<chapter::TalentManager>();
  ship.health = 50;
  // Each heart gives 10 of its own plus 1 from the talent: 50 + 11 = 61, then 61 + 11 = 72.
  for (const float expected : {61.f, 72.f}) {
    auto& heart = *engine::Spawn(engine::Templates::Get().Read("pickups/heart"), {.inWorld = Vec3{-0.5f, -4}})
                       .Get<BonusItemObjectHeal>();
    heart.useHealPercentage = false;
    heart.healAmount = 10;
    heart.StartSpawn();
    game.Run(60);
    EXPECT_EQ(ship.health, expected);
  }
}

TEST_F(DropsTest, APauseHidesWithoutFreeing) {
  Victim& near = MakeVictim(EnemyType::Special, {1, -3});
  director.DropItem(DropBoosterType::Bomb, {0, -4}, 100);
  director.DropItem(DropBoosterType::Magnet, {2, 5}, 100);
  game.Run(10);  // the bomb rides on the ship now
  GameEventManager::TriggerEvent(EventString::PausedGameplay);
  EXPECT_EQ(Lying().size(), 2u);
  // The bomb was dropped first, so index 1 is the magnet. Once the bomb has gone off, the magnet
  // is the one left at index 0.
  const Vec3 at = Lying()[1]->object->WorldPosition();
  game.Run(20);
  EXPECT_EQ(Lying()[1]->object->WorldPosition(), at);
  GameEventManager::TriggerEvent(EventString::ResumedGameplay);
  game.Run(90);
  EXPECT_EQ(near.left, 700) << "the bomb went off all the same";
  ASSERT_EQ(Lying().size(), 1u);
  EXPECT_LT(Lying()[0]->object->WorldPosition().y, at.y);
}

TEST_F(DropsTest, ABombsBlastOpensNoCrate) {
  const Victim& near = MakeVictim(EnemyType::Special, {1, -3});
  engine::SceneObject& crate =
      engine::Clone(engine::Templates::Get().Read("gear/crate"), {.position = Vec3{-1, -3}, .active = false});
  // With 1 health the crate would open at the slightest damage. It lies as far from the drop point
  // as the victim does, mirrored to the left, so the victim's loss shows that the blast reached
  // this far.
  crate.Get<BoxDropByItemModifier>()->health = 1;
  crate.SetActive(true);
  director.DropItem(DropBoosterType::Bomb, {0, -4}, 100);
  game.Run(90);
  EXPECT_EQ(near.left, 700);
  EXPECT_TRUE(crate.IsActive());
}

TEST_F(DropsTest, TheBoosterHurtsBossesAndClearingKillsAll) {
  Victim& small = MakeVictim(EnemyType::Normal, {0, 0});
  Victim& captain = MakeVictim(EnemyType::Captain, {1, 0});
  Victim& boss = MakeVictim(EnemyType::Boss, {2, 0});
  auto& clear = *drops.Get<ClearObjectGameplayManager>();
  clear.ClearEnemyByBooster();
  // The same blow costs each kind a different amount: the normal enemy dies, the captain loses 300
  // of 1000 and the boss only 50. KillAllEnemy then makes no such distinction.
  EXPECT_EQ(small.left, 0);
  EXPECT_EQ(captain.left, 700);
  EXPECT_EQ(boss.left, 950);
  clear.KillAllEnemy(false);
  EXPECT_EQ(captain.left, 0);
  EXPECT_EQ(boss.left, 0);
}

}  // namespace
