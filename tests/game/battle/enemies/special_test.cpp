// Special enemies as the levels of assets/levels/specials bring them.
#include "engine/asset/assets.h"
#include "engine/draw/camera.h"
#include "game/battle/enemies/basic/basic_enemy.h"
#include "game/battle/enemies/damage/enemy_shield.h"
#include "game/battle/enemies/level/enemy_utils.h"
#include "game/battle/enemies/special/beetle_container.h"
#include "game/battle/enemies/special/newer/special_enemy_base.h"
#include "game/battle/enemies/special/older/split_ring.h"
#include "game/battle/enemies/special/projectiles.h"
#include "game/battle/enemies/special/special_enemy_helper.h"
#include "game/battle/enemies/turrets/turret.h"
#include "game/battle/field/danger_zone.h"
#include "game/battle/field/drops.h"
#include "game/battle/field/enemy_bullets.h"
#include "game/battle/field/kills.h"
#include "tests/game/battle/enemies/enemies_fixture.h"

namespace game {
namespace {

// Stands in for a player's bullet: it answers the questions an enemy asks of one, and switches
// itself off when it is told of a contact, so it does not strike again.
class TestShot : public Component, public IBulletInfo {
 public:
  float GetDamage() const override { return 10; }
  float GetCritRatio() const override { return 0; }
  void OnInteractive(Vec3) override { object->SetActive(false); }
};

struct SpecialTest : EnemiesTest {
  // Large enough for the ship to outlast the attacks. Floats just below a million still step by
  // 1/16, so whole damage numbers can be compared exactly.
  static constexpr float kShipHealth = 1e6;
  int kills = 0;

  // The base has to go first, as it creates the ship that is used here. Kills are counted from the
  // global event, not from the enemy's own callbacks.
  void SetUp() override {
    EnemiesTest::SetUp();
    GameManager::Instance()->modePlay = GamePlayMode::Campaign;
    ship->health = kShipHealth;
    EnemyKilled().Add(ship, [this](IEnemy*, Vec3) { ++kills; });
  }

  // Takes the first enemy of the first turn at this difficulty, from the special list or, if that
  // is empty, from the captains. The test gets a copy that it can alter before bringing the enemy
  // in.
  static EnemyData Record(const std::string& name, int difficulty = 0) {
    for (const std::string& key : engine::AssetKeys<ChapterData>("specials")) {
      // The underscore makes the whole last part of the key count, so a name does not match a
      // longer one that merely ends alike.
      if (!key.ends_with("_" + name)) continue;
      const TurnData turn = engine::LoadNow<ChapterData>(key)->durations[difficulty].turns[0];
      return (turn.specialEnemy.empty() ? turn.captainEnemy : turn.specialEnemy).at(0);
    }
    throw std::runtime_error("no level brings " + name);
  }
  // Does by hand what a level does for one enemy: finds the template by the record's id, spawns it
  // and sets it up with its own copy of the record.
  EnemyEntity& Bring(const EnemyData& record) {
    // A container gives out other enemies later, so a pool for the kind it holds has to exist
    // before it is set up.
    if (EnemyExtension::IsBeetleContainerEnemy(record.baseData)) {
      const int held = EnemyExtension::BeetleHoldingEnemyID(record.baseData);
      manager->poolInstance.AddPool(held, *manager->chapter->TemplateOf(held), 1);
    }
    const TemplateRef& source = *manager->chapter->TemplateOf(EnemyUtils::GetEnemyID(record));
    auto& enemy = *engine::Spawn(*source).Get<EnemyEntity>();
    enemy.Setup(std::make_shared<const EnemyData>(record));
    return enemy;
  }
  // It stays at (0.6, 4), unless its attack moves it.
  EnemyEntity& Bring(const std::string& name, Floats stats, int damage = 12) {
    EnemyData record = Record(name);
    // The stats replace the level's numbers as a whole; an empty list leaves the enemy with none,
    // and it must fall back on its defaults.
    record.baseData.extendDatas = std::move(stats);
    record.baseData.damage = damage;
    record.movementData->usingRandomPath = false;
    return Bring(record);
  }
  template <class Condition>
  bool Within(float seconds, Condition condition) {
    // The condition is tested before each tick, and once more for the result. When it is met early
    // it therefore runs twice in the same tick, so a condition with side effects must bear that. A
    // limit of 1.5 s means 90 ticks at most.
    for (int tick = 0; tick < seconds * 60 && !condition(); ++tick) game.Run(1);
    return condition();
  }
  float Hurt() const { return kShipHealth - ship->health; }
  static size_t Bullets() { return engine::Objects().FindAllByTag("Ebull").size(); }
  void ShootAt(Vec3 at) {
    // The shot stays inactive until its tag, layer, collider and component are in place, so it
    // enters the game complete. It gets a single tick to touch something and is then removed,
    // which makes one call one hit at most.
    SceneObject& shot = engine::MakeObject("shot", {.position = at, .active = false});
    shot.tag = "bull";
    shot.layer = LayerOf("PlayerBullet");
    shot.Add<engine::CircleCollider>().radius = 0.05f;
    shot.Add<TestShot>();
    shot.SetActive(true);
    game.Run(1);
    engine::Destroy(shot);
  }
};

// The order must match the array of observations in the next test, which is indexed by these
// values.
enum class Sign { Hurts, Shoots, Blocks, Heals, Lays, Vanishes, Absorbs };

// Runs each kind through two lives, first at difficulty 2 and then at 0. The second life must get
// the same object back from the pool with its collider, health and block reset, so anything left
// over from the harder life shows up.
TEST_F(SpecialTest, EachKindAttacksIsKilledAndComesAgainAsNew) {
  using enum Sign;
  const std::pair<const char*, Sign> kinds[] = {
      {"hydra", Shoots},   {"bastion", Absorbs}, {"nautilus", Blocks}, {"tortoise", Blocks},
      {"brooder", Shoots}, {"wraith", Hurts},    {"gazer", Hurts},     {"ram", Hurts},
      {"medic", Heals},    {"spitter", Shoots},  {"dart", Hurts},      {"phalanx", Shoots},
      {"manta", Vanishes}, {"pinwheel", Shoots}, {"lotus", Heals},     {"queen", Lays},
      {"mortar", Hurts},   {"maw", Shoots},      {"beacon", Hurts},    {"picket", Blocks},
      {"imp", Shoots},     {"flea", Hurts},      {"howitzer", Shoots}, {"trident", Hurts},
      {"barge", Shoots},   {"hornet", Hurts},    {"spider", Shoots},   {"maybug", Shoots},
      {"bee", Shoots},     {"scarab", Hurts}};
  for (const auto& [name, sign] : kinds) {
    const EnemyEntity* earlier = nullptr;
    for (const int difficulty : {2, 0}) {
      SCOPED_TRACE(std::string(name) + " " + std::to_string(difficulty));
      GameManager::Instance()->trialModePlay = static_cast<TrialModePlay>(difficulty);
      // Damage and kills are counted anew, or the sign of one life would be taken for that of the
      // next.
      ship->health = kShipHealth;
      kills = 0;
      const EnemyData record = Record(name, difficulty);
      EnemyEntity& enemy = Bring(record);
      // Tells whether this life is still going on. A plain pointer could not, because the pooled
      // object outlives the life and is used again.
      const LifeRef<EnemyEntity> life = &enemy;
      EXPECT_EQ(enemy.enemyIndex, record.baseData.skinIndex);
      EXPECT_TRUE(!earlier || earlier == &enemy);
      earlier = &enemy;
      EXPECT_TRUE(enemy.coll->IsEnabled() && !enemy.IsBlockDamage() && enemy.HealthRatio() == 1);

      // A quarter of the health is taken away first, so that a healer has something to restore: a
      // ratio above 0.75 then means that it has healed.
      enemy.Health()->DecreaseHp(enemy.HpMax() / 4);
      EXPECT_TRUE(Within(40, [&, sign = sign] {
        const bool shown[] = {Hurt() > 0,
                              Bullets() > 0,
                              enemy.isBlockDamage,
                              enemy.HealthRatio() > 0.75f,
                              Alive().size() > 1,
                              !enemy.coll->IsEnabled(),
                              enemy.Health()->damagePercentTaked < 1};
        return shown[static_cast<int>(sign)];
      }));
      if (life) enemy.Die();  // in the middle of its trick; rushers have died of theirs
      const bool carries = EnemyExtension::IsBeetleContainerEnemy(record.baseData);
      // A container needs longer, as it sets its load free only after its death. The load counts
      // as living enemies: 4 at difficulty 0 and 6 at difficulty 2. Other kinds must leave the
      // list empty.
      Seconds(carries ? 1.5f : 0.1f);
      EXPECT_FALSE(life);
      EXPECT_EQ(kills, 1);
      EXPECT_EQ(manager->EntityList().Count(), carries ? 4 + difficulty : 0);
      Seconds(1.5f);  // a throw goes on
      // Whatever is left over must go, or the next enemy would seem to have laid eggs or fired
      // before it did anything.
      for (EnemyEntity* left : Alive()) left->object->SetActive(false);
      ClearEnemyBullets();
    }
  }
}

// Makes sure that the player gets a warning: the ship must have been inside a visible zone for at
// least 20 ticks in a row, a third of a second, right up to the first damage.
TEST_F(SpecialTest, WhoeverStandsInABlastWasInADangerZoneBefore) {
  for (const char* name : {"mortar", "brooder", "wraith"}) {
    ship->health = kShipHealth;
    ship->object->SetWorldPosition({0.6f, -3.5f});
    EnemyEntity& enemy = Bring(Record(name));
    int ticksShown = 0;
    EXPECT_TRUE(Within(60, [&] {
      const bool shown = std::ranges::any_of(engine::Objects().FindAll<DangerZone>(), [&](auto* zone) {
        return zone->IsShown() && zone->DistanceTo(ship->object->WorldPosition().XY()) < 0;
      });
      // A tick without a zone sets the count back to zero. Once the ship is hurt the count stands
      // still, so neither the tick of the blast nor the repeated call from Within changes it.
      if (Hurt() == 0) ticksShown = shown ? ticksShown + 1 : 0;
      return Hurt() > 0;
    })) << name;
    EXPECT_GE(ticksShown, 20) << name;
    enemy.object->SetActive(false);
    ClearEnemyBullets();
  }
}

TEST_F(SpecialTest, AKillIsToldAndPaidOnceInTheOrderOfItsKind) {
  std::string told;
  // Takes the place of the game's drops and writes into the same string as the enemy's callbacks,
  // so that one text holds the order of them all.
  struct Drops : Component, IDropBonus {
    std::string* told = nullptr;
    void DropItem(DropBoosterType, Vec3, float) override { *told += "drop "; }
  };
  Drops& drops = engine::MakeObject("drops").Add<Drops>();
  drops.told = &told, DropBonus() = &drops;
  const std::pair<const char*, const char*> kinds[] = {{"imp", "die kill drop "},
                                                       {"bee", "die kill drop "},
                                                       {"medic", "drop kill die "},
                                                       {"hydra", "drop kill "}};  // it splits first
  for (const auto& [name, order] : kinds) {
    EnemyEntity& enemy = Bring(Record(name));
    enemy.SetDropBonusData(100, DropBoosterType::Random);
    enemy.onDieAction.Add(ship, [&] { told += "die "; });
    enemy.onDieByKillAction.Add(ship, [&] { told += "kill "; });
    enemy.Die();
    // The string is emptied for the next kind. As the whole text is compared, an event told twice
    // fails just like one in the wrong place.
    EXPECT_EQ(std::exchange(told, ""), order) << name;
  }
  // The global event came once for each of the four kinds, also for the one that splits and does
  // not report its own death.
  EXPECT_EQ(kills, 4);
}

TEST_F(SpecialTest, OlderCooldownCountsOnlyIdleTime) {
  // With these numbers the first heal comes after 2 s of idling and later ones after 3 s more.
  // Each gives 12 percent, the 12.7 being cut to a whole number: 0.5, 0.62, 0.74.
  EnemyEntity& medic = Bring("medic", {3, 2, 2.5f, 12.7f});
  medic.Health()->DecreaseHp(medic.HpMax() / 2);
  ASSERT_TRUE(Within(3, [&] { return medic.state == EnemyState::Idle; }));
  Seconds(1.9f);
  EXPECT_FLOAT_EQ(medic.HealthRatio(), 0.5f);
  Seconds(0.2f);
  EXPECT_FLOAT_EQ(medic.HealthRatio(), 0.62f);
  // The five seconds of freezing are longer than the cooldown, so a clock that ran on would heal
  // at once. About 0.1 s of idling came before it; 0.1 + 2.8 is still short of 3, and 0.2 more
  // passes it.
  medic.state = EnemyState::Freeze;
  Seconds(5);
  medic.state = EnemyState::Idle;
  Seconds(2.8f);
  EXPECT_FLOAT_EQ(medic.HealthRatio(), 0.62f);
  Seconds(0.2f);
  EXPECT_FLOAT_EQ(medic.HealthRatio(), 0.74f);
}

TEST_F(SpecialTest, UnsoundNumbersGiveWayToDefaults) {
  Bring("hydra", {1});
  EXPECT_TRUE(Within(5, [] { return Bullets() > 0; }));
  // The first number is cut to a whole one and picks the difficulty from zero: 2.9 becomes 2 and
  // gives Three, 1 gives Two. The 3 is out of range and an empty list has no number, so both give
  // One.
  const std::pair<Floats, SpecialEnemyDifficulty> cases[] = {{{2.9f, 1.5f}, SpecialEnemyDifficulty::Three},
                                                             {{3, 0}, SpecialEnemyDifficulty::One},
                                                             {{1, 0}, SpecialEnemyDifficulty::Two},
                                                             {{}, SpecialEnemyDifficulty::One}};
  for (const auto& [stats, expected] : cases) {
    auto& lotus = *Bring("lotus", stats).As<SpecialEnemyBase>();
    Seconds(3);
    EXPECT_EQ(lotus.attackBase->Difficulty(), expected);
    lotus.Die();
  }
}

TEST_F(SpecialTest, SplitChildrenLinkInARingAndGiveNothing) {
  Bring("hydra", {99, 1, 3, 0, 0, 0, 50, 9, 1}, 40).Die();
  Seconds(1.5f);
  // This is a copy, so the indices below keep their meaning while the controller's own list
  // shrinks.
  const auto ring = SpecialEnemySplitController::Instance()->specialEnemyChildrensList;
  ASSERT_EQ(ring.size(), 3u);
  EXPECT_EQ(ring[0]->HpMax(), 50);
  // Puts the ship halfway between two children for one tick and returns what that link did to it.
  // Health is refilled first, so each call measures by itself.
  const auto hurtBetween = [&](size_t from, size_t to) {
    ship->object->SetWorldPosition(
        Lerp(ring[from]->object->WorldPosition(), ring[to]->object->WorldPosition(), 0.5f));
    ship->health = kShipHealth;
    game.Run(1);
    return Hurt();
  };
  // The link from the last child back to the first closes the ring.
  EXPECT_EQ(hurtBetween(2, 0), 4);
  ring[1]->TakedDamageOnEntity(50);
  // With the middle child gone, child 0 links to 2 and 2 links to 0. The ship stands in both links
  // and takes 4 from each.
  EXPECT_EQ(hurtBetween(0, 2), 8);  // now both link to each other
  ring[2]->Die();
  ring[0]->Die();
  game.Run(1);
  // Only the hydra itself counted as a kill. When the last child has died, the object that held
  // the group has to be gone too.
  EXPECT_EQ(kills, 1);
  EXPECT_FALSE(engine::Objects().FindByName("SpecialEnemySplitGOB"));
}

TEST_F(SpecialTest, AbsorbingShieldHalvesDamageUntilItsBudgetIsSpent) {
  // The third number, 100, is the budget, and hits count towards it in full. Three hits of 30 make
  // 90 and leave the shield up; the fourth makes 120 and breaks it, which releases the bullets.
  EnemyEntity& bastion = Bring("bastion", {2, 0, 100, 5, 3});
  Seconds(2);
  for (int hit = 0; hit < 3; ++hit) bastion.TakedDamageOnEntity(30);
  Seconds(0.2f);
  EXPECT_EQ(Bullets(), 0u);
  bastion.TakedDamageOnEntity(30);
  Seconds(0.6f);
  EXPECT_EQ(Bullets(), 4u + 5u);
  bastion.TakedDamageOnEntity(30);
  // Four hits were halved to 15 each, and the fifth came after the break and cost the full 30.
  // After that the shield must come back.
  EXPECT_EQ(bastion.Health()->hpCurrent, bastion.HpMax() - 4 * 15 - 30);
  EXPECT_TRUE(Within(3.1f, [&] { return bastion.Health()->damagePercentTaked == 0.5f; }));
}

// Two shields overlap here, and the end of one must not switch off the other. From the moment its
// own goes up, for 3 s, the healer's covers the first second, and then seconds 2 to 4.
TEST_F(SpecialTest, ShieldOfItsOwnAndOneFromAHealerEndEachForItself) {
  EnemyEntity& tortoise = Bring("tortoise", {2, 0, 3});
  EnemyShieldBase& given = *tortoise.Movement()->enemyShield;
  // It probes with one point of real damage at each call; a shielded enemy reports that nothing
  // was taken.
  const auto isHurt = [&] { return tortoise.TakedDamageOnEntity(1) > 0; };
  ASSERT_TRUE(Within(4, [&] { return !isHurt(); }));
  given.ActiveShield(1);
  EXPECT_FALSE(Within(2, isHurt)) << "the healer's has ended, its own is up";
  given.ActiveShield(2);
  // At this point 2 s of its own shield are over. This wait runs to 3.9 s, past the end of its own
  // at 3 s, so the given shield alone must hold; it ends at 4 s, within the next wait.
  EXPECT_FALSE(Within(1.9f, isHurt)) << "its own has ended";
  EXPECT_TRUE(Within(0.3f, isHurt));
}

TEST_F(SpecialTest, WoundedEggLayerDivesInEveryLifeAndEarnsNothing) {
  ship->object->SetWorldPosition({0.6f, -4.4f});
  // The second life comes from the same kind of template, so a dive remembered as already done
  // would show here.
  for (int life = 1; life <= 2; ++life) {
    EnemyEntity& brooder = Bring("brooder", {99, 99, 2});
    Seconds(2);
    brooder.TakedDamageOnEntity(brooder.HpMax() * 0.7f);
    Seconds(2.4f);
    // Once the dive is under way it cannot be shot down: even a huge hit takes nothing. Health is
    // refilled afterwards so that the damage below comes from the end of the dive.
    EXPECT_EQ(brooder.TakedDamageOnEntity(1e6), 0);
    ship->health = kShipHealth;
    ASSERT_TRUE(Within(1, [&] { return !brooder.On(); }));
    EXPECT_NEAR(brooder.object->WorldPosition().y, -5.4f, 0.01f);
    EXPECT_GE(Hurt(), 12);
    EXPECT_GE(Bullets(), 16u);
  }
  // It ended by its own dive both times, and that does not count as a kill.
  EXPECT_EQ(kills, 0);
}

TEST_F(SpecialTest, KilledSpitterLeavesItsSpray) {
  EnemyEntity& spitter = Bring("spitter", {99, 99, 3, 3, 3});
  Seconds(2);
  spitter.Die();
  // No tick runs between the death and the count, so the eight bullets must come out of the call
  // to Die itself.
  EXPECT_EQ(Bullets(), 8u);
}

TEST_F(SpecialTest, HatchedCopyInheritsFromADeadLayerAndLaysNoCopies) {
  const auto layers = [] { return engine::Objects().FindAll<SpecialEnemyBase>(); };
  EnemyEntity& queen = Bring("queen", {2, 0}, 30);
  // Read while the queen lives, because the copy hatches after she is gone.
  const float hp = queen.HpMax();
  ASSERT_TRUE(Within(60, [] { return engine::Objects().FindByName("queen_egg") != nullptr; }));
  queen.Die();
  ASSERT_TRUE(Within(3.1f, [&] { return layers().size() == 1; }));
  EXPECT_EQ(layers()[0]->HpMax(), hp);
  EXPECT_EQ(layers()[0]->attackBase->GetDamage(), 30);
  EXPECT_TRUE(Within(4, [] { return engine::Objects().FindByName("thorn_egg") != nullptr; }));
  // The hatched one goes on laying thorn eggs, but in 40 s no second layer may appear; otherwise
  // they would multiply without end.
  EXPECT_FALSE(Within(40, [&] { return layers().size() > 1; }));
  EXPECT_EQ(kills, 1);
}

TEST_F(SpecialTest, FedShieldBreaksIntoTheShotOfThisLifesDifficulty) {
  // The higher difficulty comes first, so that a burst kept from the earlier life would be the
  // wrong one in the second.
  for (const auto& [difficulty, burst] : {std::pair{1, "Burst 2"}, {0, "Burst 1"}}) {
    EnemyEntity& maw = Bring("maw", {static_cast<float>(difficulty), 0});
    const auto& shield = *maw.object->Find("Attack")->Get<engine::Collider>();
    auto& shot = *maw.object->FindBelow(burst)->Get<ZedoBaseShot>();
    int fired = 0;
    shot.onGetBullet.Add(ship, [&](ZedoBullet*) { ++fired; });
    ASSERT_TRUE(Within(4, [&] { return shield.IsEnabled(); }));
    for (int bullet = 1; bullet <= 30; ++bullet) {
      EXPECT_TRUE(shield.IsEnabled());
      // The shots land 0.75 below the centre, where the shield catches them. The shield has to
      // last through 30 of them and be down after the last, with the enemy's own health untouched.
      ShootAt(maw.object->WorldPosition() + Vec3{0, -0.75f});
    }
    EXPECT_FALSE(shield.IsEnabled());
    EXPECT_EQ(maw.HealthRatio(), 1);
    Seconds(1);
    EXPECT_EQ(fired, shot.bulletNum);
    // The handler refers to the counter of this turn of the loop, while the enemy may be used
    // again. Without this the next life would write to a variable that no longer exists.
    shot.onGetBullet.Clear();
    maw.Die();
  }
}

TEST_F(SpecialTest, BouncerStaysInTheViewAndEndsAsHighAsItBegan) {
  ship->object->SetWorldPosition({0, -20});
  const SceneObject& pinwheel = *Bring("pinwheel", {2, 0}).object;
  const SceneObject& wake = *pinwheel.FindBelow("Wake");
  // The wake is active just while a dive lasts, so its switching on and off marks the start and
  // the end of each of the six dives.
  for (int dive = 0; dive < 6; ++dive) {
    ASSERT_TRUE(Within(5, [&] { return wake.IsActive(); }));
    const float start = pinwheel.WorldPosition().y;
    ASSERT_TRUE(Within(15, [&] { return !wake.IsActive(); }));
    EXPECT_GE(pinwheel.WorldPosition().y, start - 0.01f);
    EXPECT_TRUE(UIPosToWorld::IsInsideScreen(pinwheel.WorldPosition(), 1.3f, -0.1f));
  }
}

TEST_F(SpecialTest, PuddleTakesATenthOfItsDamageTenTimesASecond) {
  const TemplateRef puddle("enemies/special/shots/acid_pool");
  // A tenth is cut to a whole number and kept between 1 and 100: 5 gives 0.5 and so 1, 35 gives
  // 3.5 and so 3, 5000 gives 500 and so 100. Over 3 s that makes 30 ticks, with one tick of
  // tolerance.
  for (const auto& [damage, tick] : {std::pair{5, 1}, {35, 3}, {5000, 100}}) {
    ship->health = kShipHealth;
    engine::Spawn(*puddle, {.inWorld = ship->object->WorldPosition()}).Get<AxitPool>()->dmg = damage;
    Seconds(4);
    EXPECT_NEAR(Hurt(), 30 * tick, tick);
  }
}

TEST_F(SpecialTest, PointsNearAnEdgeLieInsideTheViewAndAFarCentreEndsTheSearch) {
  // The points are random, so many are drawn. Close to a corner a large part of the circle lies
  // outside the view, which makes a wrong choice likely to turn up.
  for (int draw = 0; draw < 50; ++draw) {
    const Vec3 corner{3.5f, -6.3f}, point = SpecialEnemyHelper::FindRandomNear(corner, 1.25f);
    EXPECT_NEAR(Distance(point, corner), 1.25f, 1e-4);
    EXPECT_TRUE(SpecialEnemyHelper::CheckOutsideScreen(point));
  }
  // No point at distance 1 from (0, 20) is in the view, so the search has to give up; it then
  // returns the point straight below, at y = 19.
  EXPECT_NEAR(SpecialEnemyHelper::FindRandomNear({0, 20}, 1).y, 19, 1e-4);
}

TEST_F(SpecialTest, TurretFinishesItsBlockBeyondTheBoundsButLeavesAVanishedMeteoriteAtOnce) {
  using enum SpecialPhase;
  auto& bee = *Bring(Record("bee")).As<SpecialTurrentBase>();
  const auto reaches = [&](SpecialPhase phase, float seconds) {
    return Within(seconds, [&] { return bee.specialPhase == phase; });
  };
  ASSERT_TRUE(reaches(Attack, 60));
  EXPECT_TRUE(bee.aimTarget->isFollow);
  // With its controller off, the meteorite stays where the test puts it, near the edge. The turret
  // must go on for a while and then return to moving by itself.
  bee.bongke.trBongke->Get<MeteoriteBongkeController>()->SetEnabled(false);
  bee.bongke.trBongke->SetWorldPosition({3.3f, 0});
  Seconds(0.5f);
  EXPECT_EQ(bee.specialPhase, Attack);
  ASSERT_TRUE(reaches(RandomMove, 3));
  EXPECT_FALSE(bee.aimTarget->isFollow);

  ASSERT_TRUE(reaches(Attack, 60));
  // This time the target vanishes in the middle of the attack. The turret must let go within 0.1
  // s, and its animation speed and scale must come back to 1.
  engine::Destroy(*bee.bongke.trBongke);
  EXPECT_TRUE(reaches(RandomMove, 0.1f));
  Seconds(0.2f);
  EXPECT_EQ(bee.skeAnim->speed, 1);
  EXPECT_EQ(bee.object->Scale().x, 1);
}

TEST_F(SpecialTest, DeadTurretClaimsNoMeteoriteAndEachTakesItsOwnEntryAway) {
  const auto meteorites = [] { return engine::Objects().FindAll<MeteoriteBongkeController>(); };
  // A reference, so it shows the manager's list as it changes.
  const std::vector<Bongke>& free = MeteoriteBongkeManager::Instance()->gobBongkes;
  EnemyEntity& spider = Bring(Record("spider"));
  ASSERT_TRUE(Within(6, [&] { return !meteorites().empty(); }));
  // The meteorite outlives the turret that was waiting for it and must end up in the list of free
  // ones.
  spider.Die();
  ASSERT_TRUE(Within(8, [&] { return !free.empty(); }));
  const SceneObject* oldest = free[0].trBongke.Get();

  SceneObject& newer = engine::Clone(*TemplateRef("enemies/turrets/meteoritebongke0"));
  newer.SetWorldPosition({0, 0});
  Seconds(0.1f);
  ASSERT_EQ(free.size(), 2u);
  // Moved out to x = 4, the newer one leaves the list. It stands behind the older one there, so
  // removing the first entry instead of its own would be noticed.
  newer.SetWorldPosition({4, 0});
  Seconds(0.1f);
  ASSERT_EQ(free.size(), 1u);
  EXPECT_EQ(free[0].trBongke.Get(), oldest);
  EXPECT_TRUE(Within(60, [&] { return meteorites().empty(); }));
}

TEST_F(SpecialTest, CombBurstsAtTheShipsHeightWithTheDamageOfThisLife) {
  for (const int damage : {30, 7}) {
    auto& bee = *Bring("bee", {}, damage).As<SpecialTurrentBase>();
    bee.Movement()->StopRandomMove();
    bee.object->SetWorldPosition({0, 0});
    ship->object->SetWorldPosition({0, -4});
    bee.skills[1]->Shoot(SpecialTurrentBase::kFireIndex);
    // The ship moves away right after the shot, so the burst height must have been fixed at the
    // moment of firing. The one bullet then turns into six, near y = -3.3.
    ship->object->SetWorldPosition({3, 5});
    EXPECT_EQ(Bullets(), 1u);
    ASSERT_TRUE(Within(2, [] { return Bullets() == 6; }));
    for (SceneObject* bullet : engine::Objects().FindAllByTag("Ebull")) {
      EXPECT_NEAR(bullet->WorldPosition().y, -3.3f, 0.2f);
      // The second life has damage 7; pieces that kept the 30 of the first would fail here.
      EXPECT_EQ(bullet->Get<BulletEnemy>()->damage, damage);
    }
    bee.Die();
    ClearEnemyBullets();
  }
}

TEST_F(SpecialTest, ContainerSetsItsLoadFreeOnItsPlacesAndTheTurnWaitsThroughout) {
  for (const auto& [type, index] : {std::pair{0.f, 3.f}, {1.f, 23.f}}) {  // regular ones; howitzers
    EnemyData record = Record("scarab");
    // The first two numbers choose the kind that is held, and the next two become its health, 77,
    // and its damage, 9.
    record.baseData.otherDatas = {type, index, 77, 9, 1, 2, 2, 1};
    record.baseData.sortPosBeetle = {{-2, 1, 0}, {2, 1, 0}};
    const LifeRef<EnemyEntity> scarab = &Bring(record);
    ASSERT_TRUE(Within(10, [&] { return scarab->object->FindBelow("beetle") != nullptr; }));
    scarab->Die();
    // The list of living enemies must not be empty for a single tick between the container's death
    // and the release, or the turn would count as won.
    EXPECT_FALSE(Within(1.5f, [&] { return manager->EntityList().Count() == 0; }));
    ASSERT_EQ(Alive().size(), 2u);
    for (EnemyEntity* held : Alive()) {
      EXPECT_EQ(held->HpMax(), 77);
      EXPECT_EQ(held->Get<IGetDamage>()->GetDamage(), 9);
      EXPECT_NEAR(std::abs(held->object->WorldPosition().x), 2, 0.01f);
    }
    ClearEnemyBullets();
    EXPECT_TRUE(Within(6, [] { return Bullets() > 0; }));
    Seconds(3);
    for (EnemyEntity* held : Alive()) {
      // Type 0 must have left its place at x = 2 or -2 by now, and type 1 must still stand there.
      const bool stays = std::abs(std::abs(held->object->WorldPosition().x) - 2) < 0.01f;
      EXPECT_EQ(stays, type == 1) << "special ones begin to roam by themselves";
      held->Die();
    }
  }
}

TEST_F(SpecialTest, HeldCaptainTakesTheContainersNumbersAndGoesToTheChildCallback) {
  constexpr int kIndex = 99;  // a place without a template: an older special enemy stands in
  manager->poolInstance.AddPool(EnemyUtils::GetEnemyID(EnemyType::Captain, kIndex),
                                TemplateRef("enemies/special/older/medic"), 1);
  EnemyData record = Record("scarab");
  record.baseData.otherDatas = {2, kIndex, 100, 9, 1, 1, 1, 0};
  // These numbers are handed on to the held enemy. A medic reads them as a first heal after 1 s
  // and 10 percent for each heal.
  record.baseData.extendDatas = {9, 1, 2, 10};
  auto& scarab = *engine::Spawn(*TemplateRef("enemies/special/scarab")).Get<BeetleContainerEnemy>();
  EnemyEntity* held = nullptr;
  // Setup is called directly, as Bring passes no callbacks. The held captain is handed over
  // through the last one, once the container has died.
  scarab.Setup(std::make_shared<const EnemyData>(record), {}, {ship, [&](EnemyEntity* one) { held = one; }});
  Seconds(3);
  scarab.Die();
  ASSERT_TRUE(Within(2, [&] { return held != nullptr; }));
  held->Health()->DecreaseHp(50);
  Seconds(1.2f);
  // Of the container's 100 health 50 are left, and one heal of 10 percent makes 60.
  EXPECT_EQ(held->Health()->hpCurrent, 60);
}

TEST_F(SpecialTest, RemovingTheRingKillsOneChildAfterTheOtherWhileANewGroupWaits) {
  const Floats stats{99, 1, 3, 0, 0, 0, 50, 9, 1};
  Bring("hydra", stats).Die();
  Seconds(1.5f);
  const Ref<SpecialEnemySplitController> controller = SpecialEnemySplitController::Instance();
  controller->RemoveAll();
  Bring("hydra", stats).Die();
  Seconds(0.15f);
  // Two of the three old children are gone by now, and the new group has not joined them. It may
  // come in only when the old ring is cleared; a second later the list holds the three new ones.
  EXPECT_EQ(controller->specialEnemyChildrensList.size(), 1u);
  Seconds(1);
  ASSERT_EQ(controller->specialEnemyChildrensList.size(), 3u);
  const Ref<SpecialEnemySplitChild> child = controller->specialEnemyChildrensList[0];
  child->TakedDamageOnEntity(10);
  EXPECT_EQ(child->Health()->hpCurrent, 40);
}

TEST_F(SpecialTest, RusherRoamsAtTheFallbackSpeedAndAttacksAgainAfterABrokenOffRush) {
  auto& dart = *Bring("dart", {0, 2}).As<SpecialEnemyBase>();
  Seconds(2);
  // A wrong speed is set on purpose, to show that starting to roam puts the fallback of 2 back.
  dart.Movement()->roaming.speed = 5;
  dart.Movement()->StartRandomMove();
  EXPECT_EQ(dart.Movement()->roaming.speed, 2);
  // Roaming is stopped so that it cannot blur the check below that the enemy stands still.
  dart.Movement()->StopRandomMove();

  const SceneObject& thrust = *dart.object->FindBelow("Thrust");
  ASSERT_TRUE(Within(4, [&] { return thrust.IsActive(); }));
  Seconds(0.9f);
  // After a broken-off rush it must wait in the very same spot for 2 s, and then start the next
  // rush within one more second.
  dart.attackBase->ForceEndAttack();
  const Vec3 stopped = dart.object->WorldPosition();
  Seconds(2);
  EXPECT_TRUE(dart.object->WorldPosition() == stopped && !thrust.IsActive());
  EXPECT_TRUE(Within(1, [&] { return thrust.IsActive(); }));
}

// Both its rush and its body hurt. In side modes an enemy's damage may be a third of the ship.
TEST_F(SpecialTest, RusherTakesNoMoreThanItsDamageAtOnce) {
  for (const int difficulty : {0, 1, 2}) {
    ship->health = kShipHealth;
    EnemyData record = Record("dart", difficulty);
    record.baseData.damage = 33;
    Bring(record);
    EXPECT_TRUE(Within(20, [&] { return Hurt() > 0; }));
    // Within stops in the first tick that hurts the ship, so this is the damage of one tick. If
    // rush and body both counted, it would be 66.
    EXPECT_EQ(Hurt(), 33) << difficulty;
  }
}

// It stays away for 3 + 1.5 seconds, and fires every 1.5.
TEST_F(SpecialTest, InvisibleEnemyFiresItsLastVolleyInTheTickOfItsReturn) {
  EnemyEntity& enemy = Bring(Record("manta", 2));
  int bullets = 0;
  enemy.object->GetBelow<ZedoNwayLockOnShot>()->onGetBullet.Add(ship, [&](ZedoBullet*) { ++bullets; });
  ASSERT_TRUE(Within(20, [&] { return !enemy.coll->IsEnabled(); }));
  ASSERT_TRUE(Within(10, [&] { return enemy.coll->IsEnabled(); }));
  // Volleys of nine come at 0, 1.5, 3 and 4.5 s after it vanishes. The last falls together with
  // its return, and no tick runs between that and this check, so a volley one tick late would
  // leave 27.
  EXPECT_EQ(bullets, 4 * 9);
}

TEST_F(SpecialTest, BasicEnemySetUpByHandAttacksAndIsItsTemplateAgainInTheNextLife) {
  auto& flea = *engine::Spawn(*TemplateRef("enemies/special/basic/flea")).Get<BasicEnemy>();
  flea.object->SetWorldPosition({0, 3});
  flea.skinDatas.emplace_back("specials/picket");
  // Set up without any level record, it must still jump at the ship once its second is over.
  flea.BasicEnemySetup(1, 50, 7, {.isJumpToShipAfterTime = true, .jumpAfterTime = 1});
  EXPECT_TRUE(Within(3, [&] { return Hurt() > 0; }));
  auto& attack = *flea.Get<EnemyBasicAttack>();
  attack.ResetConfigWhenDie();
  flea.Die();
  game.Run(1);
  // The pool has to hand out the same object, or the checks below would say nothing about what the
  // first life left behind. The jump must be on again after the reset, and the added skin must
  // have left no buff in the skeleton.
  ASSERT_EQ(&Bring("flea", {}), &flea);
  EXPECT_TRUE(attack.config.isJumpToShipAfterTime);
  EXPECT_FALSE(flea.object->GetBelow<engine::Skeleton>()->Has("buff"));
}

TEST_F(SpecialTest, BargeSweepsToBothEdgesOfThePannedViewUnshieldedAndComesHome) {
  // The camera is shifted by 1, so the sweep has to reach beyond 1 + 3.5 = 4.5 on the right and 1
  // - 3.5 = -2.5 on the left. Bounds taken around zero would miss the right one.
  engine::MakeObject("camera", {.position = Vec3{1, 0}}).Add<engine::Camera>();
  const SceneObject& barge = *Bring("barge", {}).object;
  const auto& shield = *barge.Find("Front")->Get<engine::Collider>();
  ASSERT_TRUE(Within(3, [&] { return shield.IsEnabled(); }));
  ASSERT_TRUE(Within(5, [&] { return barge.WorldPosition().x > 4.5f; }));
  ASSERT_TRUE(Within(3, [&] { return barge.WorldPosition().x < -2.5f; }));
  EXPECT_FALSE(shield.IsEnabled());
  ASSERT_TRUE(Within(3, [&] { return shield.IsEnabled(); }));
  // It is back at the x where Bring had placed it, and not in the middle of the shifted view.
  EXPECT_NEAR(barge.WorldPosition().x, 0.6f, 0.1f);
}

TEST_F(SpecialTest, BasicEnemyHoldsItsFireUntilItHasFlownIn) {
  for (const char* name : {"picket", "howitzer", "trident"}) {
    EnemyData record = Record(name);
    // The flight in is stretched to 9 s, far longer than an attack would need to begin, and
    // neither a bullet nor damage may come in that time.
    record.movementData->startMovePath->duration = 9;
    EnemyEntity& enemy = Bring(record);
    EXPECT_FALSE(Within(9, [&] { return Bullets() > 0 || Hurt() > 0; })) << name;
    enemy.Die();
  }
}

}  // namespace
}  // namespace game
