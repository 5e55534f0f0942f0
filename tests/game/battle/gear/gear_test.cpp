/*
 * Flies a ship with chosen items, skills or wings through short simulated battles and checks what
 * they do to health, armour, damage, drops and enemies. GearBattle owns the running game: a test
 * first puts its gear on, then Begin clones the ship and the gear from their templates, and
 * Seconds moves the game on frame by frame. GearTarget plays the enemy and keeps a record of what
 * reaches it, which the tests read straight from its fields. Several tests walk through a table of
 * cases and build a new battle for each one.
 */
#include <gtest/gtest.h>

#include "engine/collision/collisions.h"
#include "engine/draw/screen.h"
#include "game/app/game_manager.h"
#include "game/battle/drops/bonus_item_object.h"
#include "game/battle/drops/box_drop_by_item_modifier.h"
#include "game/battle/drops/clear_object_gameplay_manager.h"
#include "game/battle/drops/drop_bonus_manager.h"
#include "game/battle/field/hit.h"
#include "game/battle/field/kills.h"
#include "game/battle/gear/winter_wyvern.h"
#include "game/battle/player/ship_data_runtime_provider.h"
#include "game/state/ships/equipment/catalog.h"
#include "game/state/ships/equipment/inventory.h"
#include "game/state/ships/equipment/loadout.h"
#include "game/state/ships/kt_formulas.h"
#include "game/state/ships/ship_data_manager.h"
#include "game/state/ships/wings.h"

namespace game {
namespace {

using namespace ships;

// An enemy that only records. Damage adds to taken and hits but leaves health alone, so it
// outlasts any number of shots, and only Die brings health to 0. The tests set type and health
// directly to pose as a boss or as a weakened enemy.
struct GearTarget : Component, ITakeDamage, IEnemy, ITakedElementalEffect {
  // The comma expression adds the damage, counts one hit and then returns the full damage as
  // dealt. The longer overload and Touched both end here, so each blow counts once.
  float TakedDamage(float damage) override { return taken += damage, ++hits, damage; }
  float TakedDamage(float damage, Vec3, float, const engine::Callback<SceneObject*>&,
                    const IDamageSourceInfo*) override {
    return TakedDamage(damage);
  }
  // Contacts that carry no bullet are ignored. A bullet's damage is recorded before the bullet is
  // told that it struck something.
  void Touched(const engine::Contact& contact) override {
    auto* bullet = contact.object.Get<IBulletInfo>();
    if (!bullet) return;
    TakedDamage(bullet->GetDamage());
    bullet->OnInteractive(contact.object.WorldPosition());
  }
  bool IsBlockDamage() const override { return false; }
  void ApplyForce(Vec2, float) override {}
  void ApplyFreeze(float duration) override { frozen = duration; }
  void ApplyBurn(float, float, float) override {}
  EnemyType Type() const override { return type; }
  EnemyState State() const override { return EnemyState::Idle; }
  float HealthRatio() const override { return health; }
  void Die() override { health = 0; }

  EnemyType type = EnemyType::Normal;
  float health = 1, taken = 0, frozen = 0;
  int hits = 0;
};
DESCRIBE(GearTarget);

// The ship with its gear; its main gun holds its fire.
struct GearBattle {
  explicit GearBattle(GamePlayMode mode = GamePlayMode::Campaign) {
    game.Add<engine::Screen>();
    game.Add<engine::Collisions>();
    // The mode has to be set before Begin brings in the ship and its gear, because a skill may
    // depend on it, as the virtual shield does.
    GameManager::Instance()->modePlay = mode;
    Make(R"({ "Canvas": {}, "Frame": {}, "UIPosToWorld": {} })");
  }
  // Fails the test if anything logged an error since the battle was made. This body runs before
  // the members are destroyed, so errors logged while the game itself is torn down are not
  // counted.
  ~GearBattle() { EXPECT_EQ(engine::LoggedErrors(), errors); }

  // Puts a new item on the first ship, the one that Begin flies. The running number gives each
  // item its own id, so two items in one battle stay distinct, and the item type comes from the
  // catalog so that it fits the name.
  void Wear(ItemName name, ItemRarity rarity = ItemRarity::Common, std::vector<ModRawData> modifiers = {}) {
    InventoryRuntimeManager::AddItemToInventory(
        {.id = std::to_string(++items),
         .name = name,
         .type = EquipmentDataSOProvider::GetItemSOByName(name)->itemType,
         .rarity = rarity,
         .shipEquipt = ShipNumber(1),
         .modifiers = std::move(modifiers)});
  }
  // Wears a skill by itself: finds the first modifier in the catalog that has it and hangs it on a
  // common LifeChip. The skill must be in the catalog, as the result of the search is used
  // directly. The values are the modifier's numbers, for example {20} for 20 percent.
  void WearSkill(ItemSkill skill, std::vector<float> values) {
    const auto& all = EquipmentDataSOProvider::AllModifiers();
    const int id = std::ranges::find(all, skill, &ModifierSkillDetailSO::itemSkillType)->modifierID;
    Wear(ItemName::LifeChip, ItemRarity::Common, {{.id = id, .v = std::move(values)}});
  }
  Player& Begin() {
    Clone(*engine::TemplateRef("player/ship"), {.position = Vec3{0, -3}});
    Clone(*engine::TemplateRef("battle/gear"));
    // Twelve frames let the ship and gear start up before a test looks at them. They count towards
    // timers that are already running.
    Seconds(0.2f);
    return *Player::Instance();
  }
  // The collider has a radius of 0.7, so the target is touched well before something reaches its
  // centre.
  GearTarget& Target(Vec3 at) {
    return *Make(R"({"tag": "enemy", "layer": "Enemy", "CircleCollider": {"radius": 0.7}, "GearTarget": {}})",
                 {.position = at})
                .Get<GearTarget>();
  }
  SceneObject& Make(const char* json, const engine::Placement& where = {}) {
    // The built object is the source of the clone and is kept in sources for as long as the battle
    // lasts.
    sources.push_back(engine::Templates::Get().Build("thing", engine::Json::Parse(json)));
    return Clone(*sources.back(), where);
  }
  // Runs 60 frames for each second. Rounding matters because a product such as 0.2f * 60 need not
  // be exactly 12, and plain truncation could lose a frame.
  void Seconds(float seconds) { game.Run(static_cast<int>(std::lround(seconds * 60))); }

  // The order of these members counts. errors is read before game is constructed, so errors from
  // its start are noticed, and sources, declared last, is destroyed while the game still exists.
  int errors = engine::LoggedErrors(), items = 0;
  engine::Game game;
  std::vector<std::unique_ptr<SceneObject>> sources;
};

// With a value of 20 the shield holds a fifth of full health. In a campaign it takes the first 15
// percent whole and 5 of the second, so 10 pass through, and the last 10 land in full: 0.8 is
// left. In Chapter mode the skill does nothing, and all 40 percent are lost: 0.6.
TEST(Gear, TheVirtualShieldFillsAndPassesOnWhatItCannotAbsorb) {
  for (const GamePlayMode mode : {GamePlayMode::Campaign, GamePlayMode::Chapter}) {
    GearBattle battle(mode);
    battle.WearSkill(ItemSkill::MakeVirtualShield, {20});
    Player& ship = battle.Begin();
    // Without armour each hit costs exactly the share of health that the sums below expect.
    ship.Health->SetArmor(0);
    const float full = ship.HealthMax();
    battle.Seconds(15.1f);
    ship.TakeHit(full * 0.15f);
    ship.TakeHit(full * 0.15f);
    battle.Seconds(14.9f);  // too early to refill
    ship.TakeHit(full * 0.1f);
    EXPECT_NEAR(ship.Health->Ratio(), mode == GamePlayMode::Chapter ? 0.6f : 0.8f, 0.001f);
  }
}

TEST(Gear, TheEmergencyShieldAvertsOneDeathAndNothingHealsTheDead) {
  GearBattle battle;
  battle.WearSkill(ItemSkill::MakeShieldWhenHPLow, {3});
  Player& ship = battle.Begin();
  engine::Time().realTime += 91;
  // Far more than any health the ship has, so surviving it can only come from the skill.
  ship.TakeHit(1e6);
  EXPECT_FALSE(ship.IsDead());
  EXPECT_FALSE(ship.CanTakeDamage());
  // Long enough for the protection to run out. The second blow then kills, as the shield does not
  // step in again.
  battle.Seconds(4);
  ship.TakeHit(1e6);
  EXPECT_TRUE(ship.IsDead());
  ship.ChangeHealthCurrent(50);
  EXPECT_EQ(ship.HealthCurrent(), 0);
}

TEST(Gear, EventsRaiseTheirSkillsAndGainsEndWithTheBattle) {
  const auto kills = [] {
    // 149 kills earn the skill's value of 5 twice, which makes the 10 in the table. One more
    // reward, or one fewer, would fail the exact comparison.
    for (int i = 0; i < 149; ++i) EnemyKilled().Raise(nullptr, {});
  };
  const struct {
    ItemSkill skill;
    std::function<void()> happens;
    float health, armor, damage;
  } cases[] = {
      {ItemSkill::KillEnemyRestoreHP, kills, 10, 0, 0},
      {ItemSkill::IncreaseArmorWhenKillEnemy, kills, 0, 10, 0},
      {ItemSkill::IncreaseDmgWhenKillEnemy, kills, 0, 0, 10},
      {ItemSkill::IncreaseArmorWhenMeetBoss, [] { BossMet().Raise(); }, 0, 5, 0},
      {ItemSkill::RestoreHPWhenPickedPower, [] { Player::Instance()->LevelBullUp(1); }, 5, 0, 0},
  };
  for (const auto& one : cases) {
    SCOPED_TRACE(engine::NameOf(one.skill));
    GearBattle battle;
    battle.WearSkill(one.skill, {5});
    Player& ship = battle.Begin();
    // A known health below the maximum, so that healing has room to show.
    ship.Health->SetHealthCurrent(100);
    const float armor = ship.Health->Armor(),
                damage = ItemEquippedDataManager::GetTotalDamageIncreaseRuntime();
    one.happens();
    EXPECT_EQ(ship.HealthCurrent() - 100, one.health);
    EXPECT_EQ(ship.Health->Armor() - armor, one.armor);
    EXPECT_EQ(ItemEquippedDataManager::GetTotalDamageIncreaseRuntime() - damage, one.damage);
    // The static damage total outlives the ship, so the gain has to be taken back when the ship
    // goes. The tick lets the destruction take effect.
    Destroy(*ship.object);
    battle.game.Tick();
    EXPECT_EQ(ItemEquippedDataManager::GetTotalDamageIncreaseRuntime(), damage);
  }
}

TEST(Gear, PassiveSkillsCountFromTheStartUntilAShipWithoutThemFlies) {
  // Returns a function that looks up the manager when it is called, not when the table is built.
  // The table is made before any battle exists, and each battle brings its own manager.
  const auto drops = [](float DropBonusManager::*factor) {
    return [factor] { return (*DropBonusManager::Instance()).*factor; };
  };
  const struct {
    ItemSkill skill;
    std::function<float()> now;
    float bare, worn;
  } cases[] = {
      {ItemSkill::IncreaseBoosterDrop, drops(&DropBonusManager::AllBoosterDropRateMultiplier), 1, 1.2f},
      {ItemSkill::IncreaseDroneDrop, drops(&DropBonusManager::DroneDropRateMultiplier), 1, 1.2f},
      {ItemSkill::IncreaseEffectivenessHPBooster, drops(&DropBonusManager::HealMultiplier), 1, 1.2f},
      {ItemSkill::IncreaseDmgBoosterBomb,
       [] { return ClearObjectGameplayManager::Instance()->boosterDamage; }, 1, 1.2f},
      {ItemSkill::IncreaseCritRate, [] { return HitModifiers().CritRate(0.1f); }, 0.1f, 0.3f},
      {ItemSkill::IncreaseCritDmg, [] { return HitModifiers().CritDamage(100); }, 150, 170},
      {ItemSkill::BreakShield, [] { return HitModifiers().ShieldBreakChance(); }, 0, 0.2f},
  };
  for (const auto& one : cases) {
    SCOPED_TRACE(engine::NameOf(one.skill));
    GearBattle battle;
    battle.WearSkill(one.skill, {20});
    Clone(*engine::TemplateRef("battle/drops"));
    Player& ship = battle.Begin();
    EXPECT_FLOAT_EQ(one.now(), one.worn);
    // The second ship wears nothing, so the factors must fall back to their bare values at the
    // change and not merely at the end of the battle.
    ship.playerController->ChangeShip(ShipIndex(1));
    EXPECT_FLOAT_EQ(one.now(), one.bare);
  }
}

TEST(Gear, TheArmourOfItemsProtectsTheShipThatWearsThem) {
  GearBattle battle;
  battle.WearSkill(ItemSkill::IncreaseArmor, {40});
  Player& ship = battle.Begin();
  // Only a lower bound, since the item may bring armour of its own. The bare second ship below has
  // to match exactly.
  EXPECT_GE(ship.Health->Armor(), ShipDataManager::GetShipArmor(ShipIndex(0)) + 40);
  ship.playerController->ChangeShip(ShipIndex(1));
  EXPECT_EQ(ship.Health->Armor(), ShipDataManager::GetShipArmor(ShipIndex(1)));
}

// The value 20 sets the limit at 0.2 of health. A boss dies at exactly 0.2, while others must be
// below it: 0.2 survives and 0.19 dies. Each skill is also tied to its kind of enemy, so the boss
// skill spares a normal one even at 0.1.
TEST(Gear, InstantKillsTakeBossesAtTheLimitAndOthersBelowIt) {
  const struct {
    ItemSkill skill;
    EnemyType type;
    float health;
    bool dies;
  } cases[] = {{ItemSkill::KillImmediatelyBossWhenHPLow, EnemyType::Boss, 0.2f, true},
               {ItemSkill::KillImmediatelyBossWhenHPLow, EnemyType::Normal, 0.1f, false},
               {ItemSkill::KillImmediatelyNonBossWhenHPLow, EnemyType::Normal, 0.2f, false},
               {ItemSkill::KillImmediatelyNonBossWhenHPLow, EnemyType::Captain, 0.19f, true}};
  for (const auto& one : cases) {
    GearBattle battle;
    battle.WearSkill(one.skill, {20});
    battle.Begin();
    GearTarget& enemy = battle.Target({0, 3});
    enemy.type = one.type, enemy.health = one.health;
    EXPECT_EQ(HitModifiers().KillsAtOnce(enemy), one.dies) << engine::NameOf(one.type) << one.health;
    // Nothing is fired at the enemy. One frame is enough for the skill to find and kill it.
    battle.game.Tick();
    EXPECT_EQ(enemy.IsDead(), one.dies) << engine::NameOf(one.type) << one.health;
  }
}

TEST(Gear, ATimedSkillSendsACrateThatLeavesItsBonus) {
  GearBattle battle;
  battle.WearSkill(ItemSkill::DropSuperAfterTime, {2});
  Clone(*engine::TemplateRef("battle/drops"));
  // The two seconds count from here. If the 0.2 seconds inside Begin counted as well, the crate
  // would already be there at the first look after 1.9 seconds.
  battle.Begin().AttackComp->Begin();
  battle.Seconds(1.9f);
  EXPECT_FALSE(engine::Objects().FindFirst<BoxDropByItemModifier>());
  battle.Seconds(0.2f);
  auto* crate = engine::Objects().FindFirst<BoxDropByItemModifier>();
  ASSERT_TRUE(crate);
  for (int hit = 0; hit < crate->health + 2; ++hit) crate->TakedDamage(1000);
  const auto bonuses = engine::Objects().FindAll<BonusItemObject>();
  // Stops here if there is no bonus, because the next line reads the first element.
  ASSERT_EQ(bonuses.size(), 1u);
  EXPECT_EQ(bonuses[0]->itemType, DropBoosterType::Super);
}

TEST(Gear, EachWingActsInSuperModeAndCountsItsUse) {
  using enum WingType;
  for (const WingType wing : {WingFreezeEnemy, WingBuffShield, WingHeal, WingEvil}) {
    SCOPED_TRACE(engine::NameOf(wing));
    GearBattle battle;
    WingManager::EquipWing(wing, ShipIndex(0), false);
    Player& ship = battle.Begin();
    GearTarget& enemy = battle.Target({0, 3});
    const auto value = static_cast<float>(WingManager::GetWingSO(wing)->specialValue[0]);
    // Low health leaves room for the healing wing, whose gain is a percentage of the maximum.
    ship.Health->SetHealthCurrent(10);
    ship.StartSuperMode();
    EXPECT_EQ(WingManager::GetTimeUseWing(wing), 1);
    EXPECT_EQ(ship.CanTakeDamage(), wing != WingBuffShield);
    EXPECT_EQ(KtFormulas::DmgMultiplyByWing(), wing == WingEvil ? value : 0);
    // Outlasts super mode, so the extra damage of WingEvil must be gone while the freeze and the
    // healing can still be read.
    battle.Seconds(7.1f);
    EXPECT_EQ(enemy.frozen, wing == WingFreezeEnemy ? value : 0);
    EXPECT_FLOAT_EQ(ship.HealthCurrent(), 10 + (wing == WingHeal ? ship.HealthMax() * value / 100 : 0));
    EXPECT_EQ(KtFormulas::DmgMultiplyByWing(), 0);

    // The second super mode is cut short by the change of ship, and the multiplier must drop at
    // once instead of waiting for the mode to end.
    ship.StartSuperMode();
    ship.playerController->ChangeShip(ShipIndex(1));  // which carries none
    EXPECT_EQ(KtFormulas::DmgMultiplyByWing(), 0);
    ship.StartSuperMode();
    EXPECT_EQ(ship.playerController->SuperTime(), 6);
  }
}

// A roll that nobody needs would change all chance that follows it.
TEST(Gear, ABulletRollsOnlyIfAnItemAddsToItsCriticalHits) {
  const std::pair<ItemSkill, bool> cases[] = {{ItemSkill::IncreaseDmg, false},
                                              {ItemSkill::IncreaseCritRate, true},
                                              {ItemSkill::IncreaseCritDmg, true}};
  for (const auto& [skill, rolls] : cases) {
    GearBattle battle;
    battle.WearSkill(skill, {5});
    battle.Begin();
    // A copy of the generator in its present state. If RollWhenArmed draws nothing, both give the
    // same next bits; a single draw puts them out of step.
    engine::Random untouched = battle.game.random;
    TakeDamageUtility::RollWhenArmed(10);
    EXPECT_EQ(battle.game.random.Bits() != untouched.Bits(), rolls) << engine::NameOf(skill);
  }
}

// Ships 5 to 8 work out their damage at the moment when their model is shown.
TEST(Gear, TheNextShipIsArmedWithoutTheLastOnesWing) {
  // Plays the same battle with or without the wing and returns the damage dealt by the sixth ship.
  // Super mode starts before the change, so the wing's bonus is active at the moment when the new
  // ship works out its damage.
  const auto dealt = [](bool withWing) {
    GearBattle battle;
    if (withWing) WingManager::EquipWing(WingType::WingEvil, ShipIndex(0), false);
    Player& ship = battle.Begin();
    GearTarget& enemy = battle.Target({0, 0});
    ship.StartSuperMode();
    ship.playerController->ChangeShip(ShipIndex(5));
    ship.playerController->StartAttack();
    battle.Seconds(2);
    return enemy.taken;
  };
  const float plain = dealt(false);
  // Without this, two battles in which nobody fired would also compare as equal.
  EXPECT_GT(plain, 0);
  EXPECT_EQ(dealt(true), plain);
}

TEST(Gear, WeaponsFireFromMythicalOnAndHitHarderWithTheirGrade) {
  using enum ItemName;
  for (const ItemName name : {ThunderCannon, FireRocket, LaserGun, BlastBomb}) {
    // The best result so far for this weapon. The rarities must stay in rising order, as each has
    // to beat the one before it; Epic sets the bar at 0, so Mythical has to do at least some
    // damage.
    float before = 0;
    for (const ItemRarity rarity :
         {ItemRarity::Epic, ItemRarity::Mythical, ItemRarity::Legendary, ItemRarity::Immortal}) {
      SCOPED_TRACE(std::string(engine::NameOf(name)) + " " + std::string(engine::NameOf(rarity)));
      GearBattle battle;
      battle.Wear(name, rarity);
      battle.Begin();
      GearTarget& enemy = battle.Target({0, 0});
      battle.Seconds(6.3f);
      // No weapon may have hit yet at this point, and the next 3.4 seconds take in the first
      // shots.
      EXPECT_EQ(enemy.hits, 0);
      battle.Seconds(3.4f);
      // Measured in units of the ship's current damage, so that a rarer item which merely
      // strengthens the ship does not pass for a harder hitting weapon.
      const float worth = enemy.taken / ShipDataRuntimeProvider::DmgCurrent();
      if (rarity == ItemRarity::Epic) {
        EXPECT_EQ(worth, 0);
      } else {
        EXPECT_GT(worth, before);
      }
      before = worth;
    }
  }
}

// Armour and chip bring one orb each. The target stays in their reach for the whole time, yet
// takes only two hits in the first 7 seconds, worth 8 times the ship's damage together, and two
// more in the next 7. An orb that kept hurting after its burst would push the count higher.
TEST(Gear, AnOrbBurstsOnceAndIsHarmlessUntilItIsBack) {
  GearBattle battle;
  battle.Wear(ItemName::WinterWyvernArmor);
  battle.Wear(ItemName::WinterWyvernChip);
  battle.Begin();
  ASSERT_EQ(engine::Objects().FindAll<gear::WinterWyvernOrb>().size(), 2u);
  GearTarget& enemy = battle.Target({0, -1.8f});
  battle.Seconds(7);
  EXPECT_EQ(enemy.hits, 2);
  EXPECT_FLOAT_EQ(enemy.taken, 8 * ShipDataRuntimeProvider::DmgCurrent());
  EXPECT_EQ(enemy.frozen, 3);
  battle.Seconds(7);
  EXPECT_EQ(enemy.hits, 4);
}

}  // namespace
}  // namespace game
