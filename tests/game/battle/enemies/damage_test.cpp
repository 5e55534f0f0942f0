/*
 * Checks how harm reaches an enemy and who learns of it: from bullets, fire, explosions and rams,
 * past shields and blocks, to the health, the health bars and the counters of the hub. The cases
 * spawn enemies in the shared battle, hurt them by Shoot or by a direct TakedDamage, let ticks
 * pass and read the result. Shoot goes through the collisions and returns what the bullet was
 * told, while TakedDamage returns the damage that counted. Fire works over time, so its damage is
 * compared with a margin.
 */
#include <gtest/gtest.h>

#include "game/battle/enemies/attack/kt_gun_common.h"
#include "game/battle/enemies/damage/enemy_shield.h"
#include "game/battle/enemies/damage/enemy_taked_damage.h"
#include "game/battle/enemies/damage/gameplay_environment_effect.h"
#include "game/battle/enemies/damage/health_bar.h"
#include "game/battle/field/hit.h"
#include "game/battle/field/run_stats.h"
#include "tests/game/battle/enemies/enemies_fixture.h"

using namespace game;

namespace {

using Damage = EnemiesTest;

TEST_F(Damage, BulletsLearnWhatTheyDid) {
  BaseEnemy& enemy = Spawn("enemies/crab", {0, 3}, 25);
  EXPECT_EQ(Shoot({0, 3}), "hit enemy ");
  EXPECT_EQ(enemy.Health()->hpCurrent, 15);
  enemy.isBlockDamage = true;
  EXPECT_EQ(Shoot({0, 3}), "");
  enemy.isBlockDamage = false;
  EXPECT_EQ(Shoot({0, 3}, 20), "hit enemy kill ");
  EXPECT_FALSE(enemy.object->IsActive());

  // The border lies a little above the screen: 0.4 over the top edge a hit still counts in full,
  // 0.6 over it takes nothing.
  const float top = UIPosToWorld::Get().yMax;
  for (const auto& [above, taken] : {std::pair{0.4f, 10.f}, {0.6f, 0.f}})
    EXPECT_EQ(Spawn("enemies/crab", {0, top + above}).TakedDamage(10), taken) << above;
}

TEST_F(Damage, FireReplacesFire) {
  BaseEnemy& enemy = Spawn("enemies/anvil", {0, 3}, 1000);
  auto& intake = *enemy.Get<EnemyTakedDamage>();
  intake.ApplyBurn(10, 3);
  Seconds(1);
  EXPECT_NEAR(1000 - enemy.Health()->hpCurrent, 10, 3);
  // The first fire takes about 10 a second, so some 20 of its 30 are still to come here. If both
  // burnt on, the total would be near 90 instead of 70.
  intake.ApplyBurn(20, 3);
  Seconds(5);
  EXPECT_NEAR(1000 - enemy.Health()->hpCurrent, 10 + 60, 6) << "the first fire's rest is gone";
  enemy.Health()->Setup(3);
  intake.ApplyBurn(20, 3);
  Seconds(1);
  EXPECT_FALSE(enemy.object->IsActive()) << "it burnt to death";
}

TEST_F(Damage, ShieldsWearOffStepByStep) {
  using enum EnemyShieldBase::ShieldDamageState;
  // The state expected after each hit. Hits of 30 add up to 30, 60, 90 and 120, so a shield that
  // holds 100 gives way at the fourth. One hit of 500 gets no further than TWO, and each hit after
  // it moves one state on.
  const struct {
    std::vector<float> hits;
    std::vector<EnemyShieldBase::ShieldDamageState> states;
    float holds = 100;
  } cases[] = {{{30, 30, 30, 30}, {ONE, TWO, THREE, FOUR}},
               {{500, 1, 1}, {TWO, THREE, FOUR}},
               {{0.5f, 1, 1}, {TWO, THREE, FOUR}, 2.5f}};
  for (const auto& c : cases) {
    BaseEnemy& enemy = Spawn("enemies/crab", {0, 3});
    enemy.Movement()->SetShield(MakeShieldType::ByDamage, {c.holds});
    EnemyShieldBase& shield = *enemy.Movement()->enemyShield;
    for (size_t i = 0; i < c.hits.size(); ++i) {
      EXPECT_TRUE(enemy.IsBlockDamage());
      // A bullet that meets the shield is told that it hit an enemy, unlike one that meets
      // isBlockDamage, whose story stays empty.
      EXPECT_EQ(Shoot({0, 3}, c.hits[i]), "hit enemy ");
      EXPECT_EQ(shield.State(), c.states[i]) << i;
    }
    EXPECT_FALSE(shield.IsUp());
    EXPECT_EQ(enemy.Health()->hpCurrent, 100);
    Shoot({0, 3});
    EXPECT_EQ(enemy.Health()->hpCurrent, 90);
    // The next crab takes the same place, so this one has to leave or the next bullet could meet
    // both.
    enemy.object->SetActive(false);
  }

  BaseEnemy& enemy = Spawn("enemies/crab", {0, 3});
  enemy.Movement()->SetShield(MakeShieldType::ByDamage, {100});
  for (int hit = 0; hit < 4; ++hit) {
    EXPECT_TRUE(enemy.IsBlockDamage());
    enemy.Movement()->enemyShield->CatchHit(30, {0, 3});
  }
  EXPECT_FALSE(enemy.IsBlockDamage()) << "a beam wears it too";
  for (const MakeShieldType type : {MakeShieldType::HaveCooldown, MakeShieldType::ByDamage}) {
    enemy.Movement()->SetShield(type, {});
    EXPECT_FALSE(enemy.IsBlockDamage()) << "one without numbers is none";
  }
  enemy.Movement()->SetShield(MakeShieldType::HaveCooldown, {2, 3});
  std::string story;
  // Looks in the middle of each second, away from the moments of change. With {2, 3} the shield is
  // up for 3 s and then down for 2 s, so ten seconds show two whole rounds.
  for (int second = 0; second < 10; ++second) {
    Seconds(0.5f), story += enemy.IsBlockDamage() ? "#" : ".", Seconds(0.5f);
  }
  EXPECT_EQ(story, "###..###..");
  // Now 10.5 s have passed and the third round has its shield up. Five seconds after the break it
  // is 15.5 s, within the upper part of the fourth round.
  Seconds(0.5f);
  enemy.Movement()->enemyShield->BreakShield();
  EXPECT_FALSE(enemy.IsBlockDamage());
  Seconds(5);
  EXPECT_TRUE(enemy.IsBlockDamage()) << "a broken one comes back at its turn";
  enemy.Movement()->SetShield(MakeShieldType::OnAllPath, {});
  Seconds(20.1f);
  EXPECT_FALSE(enemy.IsBlockDamage()) << "none lasts longer";
}

TEST_F(Damage, HealthBarsStayLevelAndLeaveTwoSecondsAfterTheLastHit) {
  SceneObject& part = engine::MakeObject("part", {.position = Vec3{0, 3}});
  engine::Clone(*engine::TemplateRef("bosses/shared/part_bar"), {.parent = &part});
  for (SceneObject* owner : {&part, Spawn("enemies/crab").object}) {
    owner->SetAngle(70);
    BaseHealthBar& bar = *owner->GetBelow<BaseHealthBar>(true);
    for (const float hp : {0.5f, 0.4f}) {
      // Each new value starts the two seconds again: the second look comes 3.6 s after the first
      // value but 1.8 s after the last one. The 0.6 s that follow make it 2.4 s.
      bar.SetValue(hp);
      Seconds(1.8f);
      EXPECT_TRUE(bar.object->IsActive()) << bar.Describe() << " at " << hp;
      EXPECT_NEAR(bar.object->WorldAngle(), 0, 0.01f);
    }
    Seconds(0.6f);
    EXPECT_FALSE(bar.object->IsActive()) << bar.Describe();
    bar.SetValue(0.1f);
    // An empty bar does not wait for its two seconds; it is gone within 0.3 s.
    bar.SetValue(0);
    Seconds(0.3f);
    EXPECT_FALSE(bar.object->IsActive()) << bar.Describe();
  }
}

TEST_F(Damage, OfAFreshWaveNobodyShowsABar) {
  const Ref<BaseHealthBar> bar = Spawn("enemies/crab").Health()->healthBar;
  // Held by reference, so each pass reads the colour as it is then.
  const engine::Color& drawn = bar->As<EnemyHealthBarMini>()->core->color;
  for (const float hp : {1.f, 0.5f, 1.f}) {
    bar->SetValue(hp);
    Seconds(0.5f);
    EXPECT_EQ(drawn.a, hp < 1 ? 1 : 0) << hp;
  }
}

TEST_F(Damage, TheHubCountsAndLetsHitsExplode) {
  GameplayEnvironmentEffect& hub = *GameplayEnvironmentEffect::Instance();
  for (int i = 0; i < 4; ++i) Spawn("enemies/crab", {0.1f * static_cast<float>(i), 3}, i < 2 ? 10 : 100);
  BaseEnemy& hit = Spawn("enemies/crab", {0, 6});
  hit.TakedDamage(10), hit.TakedDamage(10);
  EXPECT_EQ(hub.CountTotalHit(), 2);
  EXPECT_EQ(hub.CountTotalDamage(), 20);

  hub.EnableExplodeCritical(0.5f, 0, 1, 1);
  hub.ResetCount();
  BaseEnemy& among = Spawn("enemies/crab", {0.2f, 3.9f}, 1000);
  game.Tick();
  among.TakedDamage(10);
  // Four crabs close by and the one that was hit make 5, and the two with 10 health die. The
  // direct hit counts on its own, hence 6 in total. The crab at (0, 6) is out of reach.
  EXPECT_EQ(hub.criticalExplodeTotalHits, 5) << "the one that was hit too";
  EXPECT_EQ(hub.criticalExplodeTotalKills, 2);
  EXPECT_EQ(hub.CountTotalHit(), 6);
  EXPECT_EQ(hub.CountTotalKills(), 2);
  among.TakedDamage(10);
  EXPECT_EQ(hub.criticalExplodeTotalHits, 5) << "the next one comes later";
}

TEST_F(Damage, RamsAndWrecksHurt) {
  BaseEnemy& enemy = Spawn("enemies/crab", ship->object->WorldPosition());
  enemy.Get<EnemyAttack>()->damage = 10;
  int told = 0;
  GameplayEnvironmentEffect::Instance()->onPlayerTakedHitByCollision.Add(&game, [&] { ++told; });
  game.Run(3);
  EXPECT_EQ(told, 1);
  EXPECT_EQ(ship->health, 185) << "half as much again, once";
  EXPECT_FALSE(enemy.object->IsActive());

  // The number of shots is kept between 2 and 30: 1 becomes 2, 6 stays, 50 becomes 30.
  const struct { int asked, flown; } rings[] = {{1, 2}, {6, 6}, {50, 30}};
  KtGunCommon& gun = *KtGunCommon::Instance();
  for (const auto& ring : rings) {
    gun.Gun(2, ring.asked, 3, 10, {0, 3}, 0);
    game.Tick();
    EXPECT_EQ(gun.Count(), ring.flown);
    Seconds(3.1f);
    EXPECT_EQ(gun.Count(), 0);
  }
}

TEST_F(Damage, LuckMakesHitsCritical) {
  struct Run : engine::Referable, IRunStats {
    float HealAmount(float amount) const override { return amount; }
    float ItemDropChance(float percent) const override { return percent; }
    float InitHP() const override { return 0; }
    float Armor() const override { return 0; }
    float BoosterSuperDuration() const override { return 0; }
  };
  struct Luck : engine::Component, IHitModifiers {
    float rate = 0;
    float CritRateModifier(float own) const override { return own + rate; }
    float CritDamageModifier(float damage) const override { return damage * 1.2f; }
  };
  EXPECT_EQ(TakeDamageUtility::ApplyCritAndShowDamageText(-5, 1, {}), 0);
  Luck& luck = engine::MakeObject("luck").Add<Luck>();
  HitModifiers().Add(&luck);
  EXPECT_EQ(TakeDamageUtility::ApplyCritAndShowDamageText(10, 0, {}), 10);
  // A rate this far above 1 takes chance out of the rolls, so exact results can be expected.
  luck.rate = 2;
  EXPECT_EQ(TakeDamageUtility::ApplyCritAndShowDamageText(10, 1, {}), 10) << "outside a run";
  EXPECT_EQ(TakeDamageUtility::RollWhenArmed(10), 15) << "there the bullet rolls";
  Run run;
  RunStats() = &run;
  EXPECT_EQ(TakeDamageUtility::RollWhenArmed(10), 10) << "and nowhere both";
  EXPECT_EQ(TakeDamageUtility::ApplyCritAndShowDamageText(10, 0, {}), 15)
      << "never less than half as much again";

  BaseEnemy& enemy = Spawn("enemies/crab");
  EXPECT_EQ(enemy.TakedDamage(10), 15) << "also a hit without a place";

  for (int i = 0; i < 2; ++i) HitModifiers().Add(&engine::MakeObject("more luck").Add<Luck>());
  HitModifiers().Add(&luck);
  // Three holders give 10 * 1.2 * 1.2 * 1.2 = 17.28, which is above the least critical damage of
  // 15. Had the one added again counted twice, it would be 20.74.
  EXPECT_FLOAT_EQ(enemy.TakedDamage(10), 17.28f) << "every holder counts, once";
  engine::Destroy(*luck.object);
  game.Tick();
  // The two other holders are still there, but their rate is 0, so no hit turns critical.
  EXPECT_EQ(enemy.TakedDamage(10), 10);
}

}  // namespace
