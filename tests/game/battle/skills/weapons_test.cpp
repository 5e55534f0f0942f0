// The weapons' own rules and their perks. What all skills share is in roster_test.cpp.
#include <set>

#include "engine/ui/button.h"
#include "game/battle/enemies/movement/enemy_movement_job.h"
#include "game/battle/field/hit.h"
#include "game/battle/skills/weapons/elemental_card.h"
#include "tests/game/battle/skills/skills_fixture.h"

namespace game {
namespace {

struct Weapons : SkillsTest {
  using enum WeaponRarity;

  // What an enemy loses by one attack. It is put back first, since hits push it.
  float LostInAttack(SurvivorTriggeredControl& weapon, BaseEnemy& enemy, Vec3 at, float seconds = 1.5f) {
    // Losses of earlier attacks stay on the enemy, so the method returns a difference. Attack
    // itself waits 0.3 s before the trigger, which gives the scanner time to find the enemy at its
    // new place.
    enemy.object->SetWorldPosition(at);
    const float before = Lost(enemy);
    Attack(weapon, seconds);
    return Lost(enemy) - before;
  }
  void TakeAway(std::string_view name) {
    build->RemoveActiveSkill(Named(name));
    game.Tick();
  }
  // Builds a template straight from JSON, which lets a test use a weapon form without a file in
  // the assets.
  static SceneObject& Built(const engine::Json& json) {
    return engine::Clone(*engine::Templates::Get().Build("weapon", json));
  }
};

TEST_F(Weapons, TheRarePerkAddsDamageAndTheUniqueOneReplacesIt) {
  BaseEnemy& enemy = Dummy({0, -2});
  for (const char* name : {"BigGun", "PlasmaBeam"}) {
    SCOPED_TRACE(name);
    std::vector<float> lost;
    for (const WeaponRarity rarity : {COMMON, RARE, UNIQUE}) {
      lost.push_back(LostInAttack(Give(name, 2, rarity), enemy, {0, -2}));
      TakeAway(name);
    }
    EXPECT_NEAR(lost[1] / lost[0], 1.10f, 0.01f);
    // Were the two perks added up, the ratio would be 1.25. At 1.15 the unique one stands in place
    // of the rare one's 1.10.
    EXPECT_NEAR(lost[2] / lost[0], 1.15f, 0.01f);
  }
}

TEST_F(Weapons, AMythicalBigGunsTenthBlastIsLarger) {
  BaseEnemy &target = Dummy({0, -2}), &aside = Dummy({1.7f, -2});
  auto& gun = Give("BigGun", 1, MYTHICAL);
  for (int attack = 1; attack <= 11; ++attack) {
    target.object->SetWorldPosition({0, -2});
    // The enemy aside stands 1.7 units from the target, out of reach of an ordinary blast. The
    // eleventh attack shows that the larger one doesn't stay.
    EXPECT_EQ(LostInAttack(gun, aside, {1.7f, -2}) > 0, attack == 10) << attack;
  }
}

TEST_F(Weapons, AnEpicBigGunDoublesItsOwnCriticalHitsOnly) {
  // Makes every hit critical, so that the comparison rests on critical damage and not on luck.
  struct AlwaysCritical : Component, IHitModifiers {
    float CritRateModifier(float) const override { return 1; }
  };
  BaseEnemy& enemy = Dummy({0, -2});
  auto& always = engine::MakeObject("luck").Add<AlwaysCritical>();
  HitModifiers().Add(&always);
  const float byOthers = HitModifiers().CritDamage(100);
  const float rare = LostInAttack(Give("BigGun", 1, RARE), enemy, {0, -2});
  TakeAway("BigGun");
  EXPECT_NEAR(LostInAttack(Give("BigGun", 1, EPIC), enemy, {0, -2}) / rare, 2, 0.01f);
  // Asked while the epic gun is still held: its doubling must not show in the critical damage that
  // others get.
  EXPECT_EQ(HitModifiers().CritDamage(100), byOthers);
}

TEST_F(Weapons, APlasmaBeamWeakensWithEachTargetUnlessItIsLegendary) {
  std::vector<BaseEnemy*> row;
  for (const float y : {-3.f, -2.f, -1.f, 0.f}) row.push_back(&Dummy({0, y}));
  Attack(Give("PlasmaBeam"), 1);
  // Each target takes 30 percent of the full damage less than the one before. Of 100, the first
  // loses 100, the second 70 and the third 40, while the fourth is not reached.
  const float shares[] = {1, 0.7f, 0.4f, 0};
  for (int i = 0; i < 4; ++i) EXPECT_NEAR(Lost(*row[i]) / Lost(*row[0]), shares[i], 0.01f) << i;

  TakeAway("PlasmaBeam");
  auto& legendary = Give("PlasmaBeam", 1, LEGENDARY);
  // Given at level 1, a legendary beam stands at level 2.
  EXPECT_EQ(legendary.Level(), 2);
  const float first = LostInAttack(legendary, *row[0], {0, -3});
  // The last enemy lost nothing to the common beam, so its whole loss comes from this attack and
  // can be compared with the first one's.
  EXPECT_NEAR(Lost(*row[3]), first, 1);
}

TEST_F(Weapons, TheBladeCutsBehindOnlyAsACircleAndEpicAddsASlash) {
  BaseEnemy &ahead = Dummy({0, -4}), &behind = Dummy({1, -6});
  // Gives the blade, makes one attack, checks the enemy behind the character, and returns the
  // number of hits. The blade is taken away at the end, so each call starts with a new one. For
  // the legendary form only the check inside matters.
  const auto hits = [&](WeaponRarity rarity) {
    ahead.object->SetWorldPosition({0, -4});
    auto& blade = Give("LightBlade", 1, rarity);
    EXPECT_EQ(LostInAttack(blade, behind, {1, -6}, 2) > 0, rarity == LEGENDARY);
    const int count = blade.countTotalHits;
    TakeAway("LightBlade");
    return count;
  };
  EXPECT_EQ(hits(RARE), 2);  // the arc and the splash
  EXPECT_EQ(hits(EPIC), 4);
  hits(LEGENDARY);
}

TEST_F(Weapons, BulletsAreClearedOnlyByTheFormsThatCan) {
  const struct {
    const char* name;
    int level;
    WeaponRarity rarity;
    bool clears;
  } cases[] = {{"LightBlade", 1, EPIC, false},
               {"LightBlade", 1, MYTHICAL, true},
               {"BigGun", 5, COMMON, false},
               {"BigGun", 6, COMMON, true}};
  BaseEnemy& enemy = Dummy({0, 0});
  for (const auto& [name, level, rarity, clears] : cases) {
    // Lies half a unit before the enemy the attack goes for, so that it is within the attack's
    // effect. A cleared bullet is no longer awake.
    SceneObject& bullet = engine::Clone(*TemplateRef("bullets/ember"), {.position = Vec3(0, -0.5f)});
    LostInAttack(Give(name, level, rarity), enemy, {0, 0});
    EXPECT_EQ(!bullet.Awake(), clears) << name << " " << level;
    TakeAway(name);
  }
}

TEST_F(Weapons, EpicBeamsAndGlovesHaveOneStrongerKindOfAttack) {
  BaseEnemy& enemy = Dummy({0, -2});
  for (const char* name : {"PlasmaBeam", "PowerGlove"}) {
    for (const WeaponRarity rarity : {RARE, EPIC}) {
      auto& weapon = Give(name, 1, rarity);
      std::vector<float> lost;
      for (int attack = 0; attack < 40; ++attack) lost.push_back(LostInAttack(weapon, enemy, {0, -2}, 1));
      // Comparing the greatest loss with the smallest over 40 attacks needs no knowledge of which
      // attack is the stronger one. The fixture has set critical hits to 0, so they can't cause
      // the gap.
      EXPECT_EQ(std::ranges::max(lost) > 1.5f * std::ranges::min(lost), rarity == EPIC) << name;
      TakeAway(name);
    }
  }
}

TEST_F(Weapons, OnlyALegendaryGloveHealsAndOnlyOnAKill) {
  // Doubles all healing, so the 52 expected below is a heal of 1 made into 2.
  const auto more = std::make_shared<SimpleBuffSource>(BuffModifierType::ADD_PERCENT, "healing", 100);
  stats->AllHealAmountModifier.ApplyBuff(more);
  ship->healthMax = 100;  // a character without armor
  for (const WeaponRarity rarity : {UNIQUE, LEGENDARY}) {
    ship->health = 50;
    auto& glove = Give("PowerGlove", 1, rarity);
    // An attack with nobody there must not heal. The enemy that comes next has 1 health and dies
    // of the first hit, which gives the one kill.
    Attack(glove, 1.5f);
    EXPECT_EQ(ship->health, 50);
    Spawn("enemies/stinger", {0, -2}, 1);
    Attack(glove, 1.5f);
    EXPECT_EQ(glove.countTotalKills, 1);
    EXPECT_EQ(ship->health, rarity == LEGENDARY ? 52 : 50);
    TakeAway("PowerGlove");
  }
}

TEST_F(Weapons, CardsFollowTheirSequenceAndEveryTenthLegendaryThrowIsARing) {
  using Card = skills::ElementalCardType;
  auto& cards = Give("ElementalCard", 3, LEGENDARY);
  // Read with attack % 3, so the order of the throws is the second entry, the third, then the
  // first. Attack 3 gives index 0, one fire card. Attack 10 would give index 1 and three cards,
  // but is the ring of 12.
  const std::pair<Card, size_t> sequence[] = {{Card::FIRE, 1}, {Card::COMMON, 3}, {Card::ELECTRICITY, 3}};
  for (int attack = 1; attack <= 10; ++attack) {
    SCOPED_TRACE(attack);
    Attack(cards, 0.7f);
    const auto flying = engine::Objects().FindAll<skills::WeaponObjectElementalCard>();
    ASSERT_EQ(flying.size(), attack == 10 ? 12 : sequence[attack % 3].second);
    if (attack < 10) EXPECT_EQ(flying[0]->CardType(), sequence[attack % 3].first);
    // Lets the cards of this throw disappear, since the next count takes in all that are flying.
    Seconds(1.2f);
  }
}

TEST_F(Weapons, EveryFourthThrowOfAFirstLevelHandHitsTwiceAsHard) {
  // Critical hits would spoil the exact comparison with the single damage. Attacks 4 and 8 deal
  // twice of it, and the other six once.
  stats->CritRateModifier.ApplyBuff(
      std::make_shared<SimpleBuffSource>(BuffModifierType::ADD_FINAL, "never", -1));
  BaseEnemy& enemy = Dummy({0, -2});
  auto& cards = Give("ElementalCard");
  const float single = cards.Damage();
  for (int attack = 1; attack <= 8; ++attack)
    EXPECT_EQ(LostInAttack(cards, enemy, {0, -2}), attack % 4 == 0 ? 2 * single : single) << attack;
}

TEST_F(Weapons, ALegendaryGunFiresPairsInEveryTenthAttackAlsoAcrossLevels) {
  auto& gun = Give("HitechGun", 1, LEGENDARY);
  for (int attack = 1; attack <= 11; ++attack) {
    if (attack == 5) gun.SetLevel(2);  // from here on in two directions
    Attack(gun, 0.12f);
    // One bullet for attacks 1 to 4, two for 5 to 9, four for the tenth and two again for the
    // eleventh. The change of level at the fifth must not start the count to ten anew.
    EXPECT_EQ(gun.InFlight(), (attack < 5 ? 1 : 2) * (attack == 10 ? 2 : 1)) << attack;
    Seconds(1.5f);
  }
}

TEST_F(Weapons, FireCardsBurnFromMythicalOn) {
  BaseEnemy& enemy = Dummy({0, -2});
  for (const WeaponRarity rarity : {EPIC, MYTHICAL}) {
    auto& cards = Give("ElementalCard", 3, rarity);
    // The third throw is the fire card. The shorter wait after it takes the measure soon after the
    // blast, so that a burn still has time to show in the second that follows.
    for (int attack = 1; attack <= 3; ++attack) LostInAttack(cards, enemy, {0, -2}, attack < 3 ? 1.5f : 0.8f);
    const float byBlast = Lost(enemy);
    Seconds(1);
    EXPECT_EQ(Lost(enemy) > byBlast, rarity == MYTHICAL);
    TakeAway("ElementalCard");
  }
}

TEST_F(Weapons, CardsAndLegendaryShellsFollowAnEnemyThatStepsAside) {
  const struct {
    const char* name;
    WeaponRarity rarity;
    float aside;
    bool hits;
  } cases[] = {
      {"BigGun", UNIQUE, 2, false}, {"BigGun", LEGENDARY, 2, true}, {"ElementalCard", COMMON, 0.7f, true}};
  BaseEnemy& enemy = Dummy({0, 1});
  for (const auto& [name, rarity, aside, hits] : cases) {
    SCOPED_TRACE(name);
    enemy.object->SetWorldPosition({0, 1});
    auto& weapon = Give(name, 1, rarity);
    Attack(weapon, 0.3f);
    // Makes sure that the shot is still on its way when the enemy steps aside. Had it already
    // landed, the test would say nothing about following.
    ASSERT_EQ(weapon.InFlight(), 1);
    enemy.object->SetWorldPosition({aside, 1});
    Seconds(1.5f);
    EXPECT_EQ(weapon.countTotalHits > 0, hits);
    TakeAway(name);
  }
}

TEST_F(Weapons, AnIceCardHoldsAnEnemyForItsFreezeTime) {
  auto& cards = Give("ElementalCard", 4);
  Attack(cards, 1.5f);  // the second throw is the ice
  // Placed only after the first throw, so that the ice card is the first to touch it. The movement
  // then keeps it going, and standing still can be told from not being frozen.
  BaseEnemy& enemy = Dummy({0, -2});
  EnemyMovementJob::Instance()->AddMoveData(*enemy.object, {{{0, -2}, {0, 2}}}, 8);
  Attack(cards, 0);
  int still = 0;
  for (int tick = 0; tick < 180; ++tick) {
    const float before = enemy.object->WorldPosition().y;
    game.Tick();
    // Counts the ticks in which the enemy hasn't moved. 1.16 s are about 70 of the 180 ticks, and
    // 58 to 81 pass.
    still += enemy.object->WorldPosition().y == before;
  }
  EXPECT_NEAR(still / 60.f, 1.16f, 0.2f);
}

TEST_F(Weapons, AMythicalGlovesKillsSometimesExplode) {
  BaseEnemy& bystander = Dummy({1.2f, -2});  // beyond the ray's burn
  for (const WeaponRarity rarity : {EPIC, MYTHICAL}) {
    auto& glove = Give("PowerGlove", 1, rarity);
    std::set<float> lost;
    for (int attack = 0; attack < 20; ++attack) {
      Spawn("enemies/stinger", {0, -2}, 1);
      Attack(glove, 0.3f);
      glove.StopRoutines();  // no second punch, which would go for the bystander
      glove.FinishSkill();
      const float before = Lost(bystander);
      Seconds(1);
      lost.insert(Lost(bystander) - before);
    }
    // The set keeps each different loss once. {0, 120} means that among 20 kills some exploded and
    // some did not. The comparison can be exact because Lost rounds to whole numbers.
    EXPECT_EQ(lost, (rarity == MYTHICAL ? std::set<float>{0, 120} : std::set<float>{0}));
    TakeAway("PowerGlove");
  }
}

TEST_F(Weapons, OnlyAShieldThatTakesDamageEndsTheBladesCircle) {
  BaseEnemy &near = Dummy({0, -4.2f}), &far = Dummy({1.3f, -6.3f});
  auto& blade = Give("LightBlade", 1, LEGENDARY);
  near.Movement()->SetShield(MakeShieldType::OnAllPath, {});
  // A shield on the enemy itself doesn't end the circle, and the far one is still hit. Only the
  // enemy on the shield layer, added next, does.
  EXPECT_GT(LostInAttack(blade, far, {1.3f, -6.3f}), 0);
  Dummy({-1, -5}).object->layer = LayerOf("ShieldEnemy");
  near.object->SetWorldPosition({0, -4.6f});
  EXPECT_EQ(LostInAttack(blade, far, {1.3f, -6.3f}), 0);
}

TEST_F(Weapons, AShieldStopsAPiercingBullet) {
  BaseEnemy &front = Dummy({0, -2}), &behind = Dummy({0, 0});
  auto& gun = Give("HitechGun", 1, UNIQUE);
  // Shows first that the bullet does go through the front enemy. Without this, the 0 below could
  // also mean that it never reaches the second.
  EXPECT_GT(LostInAttack(gun, behind, {0, 0}), 0);
  front.Movement()->SetShield(MakeShieldType::OnAllPath, {});
  EXPECT_EQ(LostInAttack(gun, behind, {0, 0}), 0);
}

TEST_F(Weapons, FormsWithSettingsOnlyFinishAtOnceAndTheThirdGunFiresLikeTheFirst) {
  // Builds a control from JSON, sets it up with the run's own parts and triggers it. SetUp has to
  // come before TriggerSkill, since the control isn't added through the skill manager here.
  const auto attackOf = [&](const std::string& json) -> SurvivorTriggeredControl& {
    auto& control = *Built(engine::Json::Parse(json)).Get<SurvivorTriggeredControl>();
    control.SetUp(Named("HitechGun"), *build->battleAnalyzer, *stats, *build->playerModelControl);
    control.TriggerSkill();
    return control;
  };
  for (const std::string form :
       {"HitechGunV2", "BigGunV2", "PlasmaBeamV2", "LightBladeV3", "PowerGloveArmor"})
    EXPECT_FALSE(attackOf("{\"SkillControlWeapon" + form + "\": {}}").IsPerformingSkill()) << form;

  auto& third = attackOf(R"({ "GeneralShooterPlayer": {},
      "children": { "Gun": { "WeaponModelGun": { "gunTip": "." } } },
      "SkillControlWeaponHitechGunV3": { "shooter": ".", "gunModel": "Gun", "numBulletsEachWavePerLevel": 2,
                                         "prefabBullet": "skills/hitech_gun/bullet" } })");
  Seconds(0.2f);
  EXPECT_EQ(third.InFlight(), 2);
}

TEST_F(Weapons, ABladeGivesItsTrailAwayAndTakesItBack) {
  SceneObject& blade = Built(engine::Json::Parse(R"({
      "WeaponObjectLightBlade": { "bladeTrail": "Trail", "originTrailLocalPosition": [0, 2] },
      "Button off": { "onClick": ".:WeaponObjectLightBlade.DetachTrail" },
      "Button on": { "onClick": ".:WeaponObjectLightBlade.AttachTrail" },
      "children": { "Trail": { "SwordTrailRenderer": {} } } })"));
  // Taken before the trail is detached, as Find no longer sees it afterwards. The same object must
  // come back, at the place that originTrailLocalPosition names.
  const SceneObject& trail = *blade.Find("Trail");
  const auto buttons = blade.GetAll<engine::Button>();
  buttons[0]->onClick.Raise();
  EXPECT_FALSE(blade.Find("Trail"));
  buttons[1]->onClick.Raise();
  EXPECT_EQ(blade.Find("Trail"), &trail);
  EXPECT_EQ(trail.Position(), Vec3(0, 2));
}

}  // namespace
}  // namespace game
