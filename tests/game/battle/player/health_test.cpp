/*
 * Hurts, shields, kills and revives the ship and checks its health, its notices and how long its
 * effects last. The ship starts with 200 health, on which the numbers in most tests rest. Effects
 * that can be renewed follow different rules: a shield keeps its later end, while ice and the
 * magnet count from their latest start. Waits just short of an end and just past it pin down each
 * length.
 */
#include "game/app/game_manager.h"
#include "game/battle/field/event_names.h"
#include "game/state/ships/equipment/inventory.h"
#include "game/state/ships/ship_data_manager.h"
#include "tests/game/battle/player/ship_fixture.h"

using namespace game;

namespace {

struct Health : ShipBattle {
  PlayerHealth& health() { return *ship().Health; }
  // Counts an event from this call on and returns the index into `counts`. The listener shares
  // ownership of its counter, so the counter lasts as long as either needs it.
  int Heard(const char* event) {
    auto count = std::make_shared<int>();
    GameEventManager::StartListening(event, &game, [count] { ++*count; });
    counts.push_back(count);
    return static_cast<int>(counts.size()) - 1;
  }
  std::vector<std::shared_ptr<int>> counts;
};

TEST_F(Health, ANewMaximumKeepsTheShare) {
  const struct {
    float current, max, newMax, then;
  } cases[] = {{100, 200, 300, 150}, {200, 200, 300, 300}, {250, 300, 100, 100}};
  for (const auto& one : cases) {
    // The maximum goes first, so that the current value is set within the right bounds.
    health().ChangeHealthMax(one.max);
    health().SetHealthCurrent(one.current);
    health().ChangeHealthMax(one.newMax);
    EXPECT_EQ(health().HealthCurrent(), one.then);
  }
}

TEST_F(Health, TheFlyingShipBringsItsOwnAndItsEquipments) {
  ships::InventoryRuntimeManager::AddItemToInventory({.id = "plate",
                                                      .name = ships::ItemName::IronArmor,
                                                      .type = ItemType::Armor,
                                                      .shipEquipt = ShipNumber(1)});
  const int worn = ShipDataManager::GetFinalShipHp(ShipIndex(0)),
            other = ShipDataManager::GetShipHp(ShipIndex(1));
  // Without a gain from the armour the boss mode case below would prove nothing.
  ASSERT_GT(worn, ShipDataManager::GetShipHp(ShipIndex(0)));
  const struct {
    GamePlayMode mode;
    int first, afterChange;
  } cases[] = {{GamePlayMode::BossMode, worn, other},
               {GamePlayMode::Heroic, 200, 200},
               {GamePlayMode::Survivor1HP, 1, 1}};
  for (const auto& one : cases) {
    Destroy(*ship().object);
    game.Tick();
    // Set before the new ship is cloned, because its starting health depends on the mode. The old
    // one is gone by then, so health() finds the new ship.
    GameManager::Instance()->modePlay = one.mode;
    Clone(*engine::TemplateRef("player/ship"));
    game.Run(2);
    EXPECT_EQ(health().HealthCurrent(), one.first);
    const int notices = Heard(KtCommonDatas::UpdateShipHealthUI);
    ship().playerController->ChangeShip(ShipIndex(1));
    EXPECT_EQ(health().HealthCurrent(), one.afterChange);
    EXPECT_GT(*counts[notices], 0) << "whether or not the mode takes the ship's health";
  }
}

TEST_F(Health, HitsAreScaledByAllSources) {
  health().SetTakedDamageScaleModifier(1, 0.5f);
  health().SetTakedDamageScaleModifier(2, 0.8f);
  ship().TakeHit(10);
  // The sources multiply: 0.5 * 0.8 leaves 4 of the 10.
  EXPECT_FLOAT_EQ(health().HealthCurrent(), 196);
  health().SetTakedDamageScaleModifier(1, 2);
  ship().TakeHit(10);
  // Setting source 1 again replaces its value: 2 * 0.8 turns 10 into 16.
  EXPECT_FLOAT_EQ(health().HealthCurrent(), 180);
  health().RemoveTakedDamageScaleModifier(1);
  health().RemoveTakedDamageScaleModifier(2);
  ship().TakeHit(10);
  EXPECT_FLOAT_EQ(health().HealthCurrent(), 170);
}

TEST_F(Health, LittleHealthIsToldOnce) {
  std::string told;
  health().LowHp.Add(&game, [&](bool low) { told += low ? "low " : "fine "; });
  for (const float to : {41.f, 40.f, 35.f, 41.f, 60.f}) health().SetHealthCurrent(to);
  // 40 of 200 already counts as low. The step to 35 is not told again, but each value above the
  // limit is, so "fine" comes twice at the end.
  EXPECT_EQ(told, "fine low fine fine ");
}

TEST_F(Health, EnemyBulletsHurtOnTouch) {
  struct Source : Component, IGetDamage {
    int GetDamage() override { return 12; }
  };
  SceneObject& bullet = Make(
      R"({ "tag": "Ebull", "layer": "EnemyBullet", "active": false, "CircleCollider": { "radius": 0.1 } })");
  bullet.Add<Source>();
  bullet.SetActive(true);
  game.Run(3);
  // Three ticks of overlap cost 12 only once.
  EXPECT_EQ(health().HealthCurrent(), 188);
}

TEST_F(Health, AShieldLastsUntilTheLatestEndAskedFor) {
  std::vector<int> told;
  ship().StartShieldAction.Add(&game, [&](int seconds) { told.push_back(seconds); });
  ship().EnableShield(3);
  Seconds(0.5f);
  ship().EnableShield(1);
  // The shorter request does not cut the shield: 2.5 seconds are left of the first, told as a
  // whole 2.
  EXPECT_EQ(told, (std::vector{3, 2})) << "what is left of it";
  Seconds(2);
  ship().TakeHit(50);
  EXPECT_EQ(health().HealthCurrent(), 200);
  EXPECT_FALSE(ship().TakesDamage());
  Seconds(1);
  ship().TakeHit(50);
  EXPECT_EQ(health().HealthCurrent(), 150);
}

TEST_F(Health, ADeadShipFeelsNothingOffersItsRescueAndComesBackShielded) {
  const int hurt = Heard(KtCommonDatas::ShowHurtImg), offer = Heard(KtCommonDatas::ShowSaveMeUI);
  int deaths = 0;
  ship().DieAction.Add(&game, [&] { ++deaths; });
  ship().playerController->StartAttack();
  ship().TakeHit(500);
  ship().TakeHit(500);
  // Neither the second hit nor setting the health to 0 again may count as another death.
  health().SetHealthCurrent(0);
  EXPECT_EQ(deaths, 1);
  EXPECT_EQ(*counts[hurt], 1);
  EXPECT_GT(ship().AttackComp->BlockFireCounter(), 0);
  Seconds(0.7f);
  // The offer comes between 0.7 and 0.9 seconds after the death.
  EXPECT_EQ(*counts[offer], 0);
  Seconds(0.2f);
  EXPECT_EQ(*counts[offer], 1);

  ship().Revival(0.5f);
  // The argument is a share of the maximum: half of 200.
  EXPECT_EQ(health().HealthCurrent(), 100);
  EXPECT_EQ(ship().AttackComp->BlockFireCounter(), 0);
  ship().TakeHit(50);
  // Revival brings a shield of its own, which has run out 3.5 seconds later.
  EXPECT_EQ(health().HealthCurrent(), 100);
  Seconds(3.5f);
  ship().TakeHit(50);
  EXPECT_EQ(health().HealthCurrent(), 50);
}

TEST_F(Health, AWinnerCannotDieWhateverItsShieldDoes) {
  ship().EnableShield(1);
  GameEventManager::TriggerEvent(KtCommonDatas::LevelEnterWin);
  Seconds(2);
  // The shield ended a second ago, so it is the win itself that protects the ship here.
  ship().TakeHit(500);
  health().SetHealthCurrent(0);
  EXPECT_FALSE(ship().IsDead());
  GameEventManager::TriggerEvent(KtCommonDatas::LevelWin);
  Seconds(2.5f);
  EXPECT_GT(At().y, 8);
}

TEST_F(Health, AilmentsOfAKindRenewEachOther) {
  int stings = 0;
  const engine::Callback<> sting(&game, [&] { ++stings; });
  ship().SetPoisonAdverseEffect(3, 1, sting);
  Seconds(4);
  // One sting per second for 3 seconds; the fourth second adds none.
  EXPECT_EQ(stings, 3);
  ship().SetIceAdverseEffect(3);
  Seconds(2);
  ship().SetIceAdverseEffect(3);
  // The second ice starts its 3 seconds anew. Added to what was left of the first, it would last 4
  // from here.
  Seconds(2.9f);
  EXPECT_TRUE(ship().Adverse.Has(AdverseEffect::Ice));
  Seconds(0.2f);
  EXPECT_FALSE(ship().Adverse.Has(AdverseEffect::Ice));
}

TEST_F(Health, TheMagnetLastsFromItsLatestStart) {
  ship().ActivateMagnet(10);
  Seconds(5);
  // The shorter start wins, although the first would have lasted 5 seconds more.
  ship().ActivateMagnet(3);
  Seconds(2.9f);
  EXPECT_TRUE(ship().IsMagnetOn());
  Seconds(0.2f);
  EXPECT_FALSE(ship().IsMagnetOn());
  ship().ActivateMagnet(0);
  EXPECT_FALSE(ship().IsMagnetOn());
}

}  // namespace
