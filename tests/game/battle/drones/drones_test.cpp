/*
 * Flies the ship's drones against a crowd that stands still and measures what they do to it, to
 * the ship and to the clock. Tests with a fleet call Begin first, since it sets the mode, the
 * ship's level and the hangar before it clones the fleet. Crowd then adds the enemies, and Dealt
 * turns their lost health back into damage. The time scale and the ship's damage scale are shared
 * by the whole battle, so several tests check that an attack gives them back when it ends, is
 * canceled or loses its drone.
 */
#include "engine/object/pool.h"
#include "game/app/game_manager.h"
#include "game/battle/drones/fleet/drone_hud.h"
#include "game/battle/drones/fleet/drone_pickups.h"
#include "game/battle/drones/shots/bounce_bullet.h"
#include "game/battle/drones/shots/drone_bullets.h"
#include "game/battle/drones/shots/drone_laser.h"
#include "game/battle/drones/shots/saw_blade.h"
#include "game/battle/drops/drop_bonus_manager.h"
#include "game/battle/enemies/damage/enemy_taked_damage.h"
#include "game/battle/enemies/damage/gameplay_environment_effect.h"
#include "game/battle/enemies/entity/enemy_entity.h"
#include "game/battle/enemies/entity/enemy_health.h"
#include "game/battle/enemies/spawn/enemy_manager.h"
#include "game/state/drones/player_drone_data_manager.h"
#include "game/state/ships/ship_data_manager.h"
#include "tests/game/battle/player/ship_fixture.h"
#include "tests/game/driver.h"

namespace game::drones {
namespace {

// The real ship, which holds its fire, at (0, -2), and enemies that stand still before it.
struct Fleet : ShipBattle {
  // High enough that the crowd outlives the attacks. Damage is read back from a health ratio,
  // whose rounding at this size costs a fraction of a point, hence the tolerance of 1 in the sums.
  static constexpr float kHealth = 1e6f;
  Ref<PlayerDroneGameplayManager> fleet;
  std::vector<Ref<EnemyEntity>> crowd;

  static PlayerDroneDataManager& Hangar() { return *PlayerDroneDataManager::Instance(); }

  void Begin(GamePlayMode mode, int shipLevel = 1, DroneUsingOnShip equipped = {}) {
    game.Add<engine::Touches>();
    GameManager::Instance()->modePlay = mode;
    // Level, unlocked drones and equipment are stored before the fleet is cloned further down, so
    // that it starts with them.
    ShipDataManager::SetShipLv(ShipIndex(0), shipLevel, false);
    Hangar().UnlockDroneWithoutCondition(std::array{0, 1, 2, 3});
    Hangar().SetEquipDroneLeft(ShipIndex(0), equipped.droneIndexLeft, false);
    Hangar().SetEquipDroneRight(ShipIndex(0), equipped.droneIndexRight, false);
    // Cloned inactive, so that the manager is already disabled when its object wakes and brings no
    // waves of its own. The damage parts of the same template still work.
    SceneObject& enemies = Clone(*TemplateRef("battle/enemies"), {.active = false});
    enemies.Get<EnemyManager>()->SetEnabled(false);
    enemies.SetActive(true);
    Clone(*TemplateRef("battle/drops"));
    fleet = Clone(*TemplateRef("drones/fleet")).Get<PlayerDroneGameplayManager>();
    ship().object->SetPosition({0, -2});
    // The intro counts as done, so that the ship stays where the test has put it.
    ship().playerController->isDoneIntroShip = true;
    Seconds(0.2f);
  }
  void Crowd() {
    for (int i = 0; i < 15; ++i) {
      SceneObject& enemy = engine::Spawn(*TemplateRef("enemies/stinger"));
      // Three rows of five, from x = -2 to 2 and y = 0.5 to 2.5. The row needs the whole-number
      // division before the cast: enemy 7 gives 7 % 5 = 2 and 7 / 5 = 1, so it stands in the
      // middle at (0, 1.5), where several tests look for it.
      enemy.SetWorldPosition({static_cast<float>(i % 5) - 2, static_cast<float>(i / 5) + 0.5f});
      crowd.emplace_back(enemy.Get<EnemyEntity>())->Health()->Setup(kHealth);
    }
    Seconds(0.6f);
  }
  // Sums over the list, so an enemy that a test takes out of the crowd no longer counts.
  float Dealt() const {
    float sum = 0;
    for (const auto& enemy : crowd) sum += kHealth * (1 - enemy->HealthRatio());
    return sum;
  }
  bool Within(float seconds, const std::function<bool()>& condition) {
    return Driver(game).Until(condition, seconds);
  }
  // The indexes of the left and the right drone, with -1 for an empty side.
  std::pair<int, int> Flying() {
    const auto index = [this](Side side) {
      return fleet->At(side).drone ? fleet->At(side).drone->droneIndex : -1;
    };
    return {index(Side::Left), index(Side::Right)};
  }
  // A laser object exists even while it does not fire, so lasers count only in their shooting
  // state, while bullets and saw blades count as soon as they are found.
  static int Projectiles() {
    const auto lasers = engine::Objects().FindAll<PlayerDroneLaser>();
    return static_cast<int>(engine::Objects().FindAll<DroneProjectile>().size() +
                            engine::Objects().FindAll<PlayerDrone003SawBlade>().size()) +
           static_cast<int>(std::ranges::count(lasers, PlayerDroneLaser::State::Shooting,
                                               &PlayerDroneLaser::CurrentState));
  }
};

struct EveryDrone : Fleet, testing::WithParamInterface<std::tuple<int, int>> {};

TEST_P(EveryDrone, AttacksSurvivesCancelsAndLeavesNothing) {
  const auto [index, level] = GetParam();
  Begin(GamePlayMode::TryNow);
  // Set directly, which also reaches the drones 4 to 7 that Begin does not unlock.
  fleet->ChangeDrone(Side::Left, index, level);
  const Ref<PlayerDroneEntity> drone = fleet->At(Side::Left).drone;
  ASSERT_TRUE(drone);
  Seconds(3);
  EXPECT_FALSE(drone->attackNormal->IsAttacking() || Projectiles() > 0) << "without enemies";
  Crowd();
  EXPECT_TRUE(Within(8, [&] { return Dealt() > 0; })) << "by its normal attack";

  // The special attack goes first. Both attacks go through the same series: one full run, seven
  // canceled ones and a full run again.
  for (const Ref<PlayerDroneAttackBase>& attack : {drone->attackSpecial, drone->attackNormal}) {
    // The ticks that it lasts, if it is not canceled before.
    const auto perform = [&](int cancelAt) {
      // A special attack has to be asked for, while the normal one starts by itself after its
      // cooldown. CancelAttack is also called on an attack that has just ended, which must do no
      // harm.
      if (attack == drone->attackSpecial) drone->ForceAttackSpecial();
      EXPECT_TRUE(Within(15, [&] { return attack->IsAttacking(); }));
      int ticks = 0;
      for (; attack->IsAttacking() && ticks < cancelAt; ++ticks) game.Tick();
      attack->CancelAttack();
      return ticks;
    };
    // The short cooldown brings the next normal attack quickly, and the long one keeps a special
    // attack from starting unasked among the counted ticks.
    drone->cooldownNormalOverLevel = 0.1f, drone->cooldownSpecialOverLevel = 1000;
    const int whole = perform(2000);
    // Reaching the limit would mean that the attack did not end by itself, and the fractions below
    // would be meaningless.
    ASSERT_LT(whole, 2000);
    // Cancels at the very start and after each sixth. An attack of 120 ticks is stopped after 0,
    // 20, 40, 60, 80 and 100, and then once more after 119, just before its end.
    for (const int sixths : {0, 1, 2, 3, 4, 5}) perform(whole * sixths / 6);
    perform(whole - 1);
    EXPECT_TRUE(Within(2, [] { return engine::Time().scale.Now() == 1; }));
    // Timers left over from the canceled runs would cut this run short, so it must last as long as
    // the first, give or take 8 ticks.
    EXPECT_NEAR(perform(2000), whole, 8) << "a cancelled attack has ended the next";
  }

  drone->ForceAttackSpecial();
  Seconds(1.6f);
  // The level is won 1.6 seconds after the special attack was asked for, so drones have to leave
  // out of whatever they are doing then.
  GameEventManager::TriggerEvent(KtCommonDatas::LevelWin);
  Seconds(4);
  EXPECT_FALSE(drone->object->IsActive());
  EXPECT_EQ(Projectiles(), 0);
  EXPECT_EQ(ship().Health->TakedDamageScale(), 1);
  EXPECT_EQ(engine::Time().scale.Now(), 1);
}
// The range leaves out its upper end, so drones 0 to 7 at two levels make 16 runs.
INSTANTIATE_TEST_SUITE_P(Drones, EveryDrone, testing::Combine(testing::Range(0, 8), testing::Values(1, 30)));

TEST_F(Fleet, BulletsCarryTheDamageOfThePresentPower) {
  Begin(GamePlayMode::Campaign, 5, {0, kNoDrone});
  Crowd();
  ASSERT_TRUE(Within(3, [] { return Projectiles() > 0; }));
  const DroneProjectile& bullet = *engine::Objects().FindAll<DroneProjectile>().front();
  EXPECT_FLOAT_EQ(bullet.damage, 10);
  // The bullet is already in flight and no tick passes between the two checks, so its damage has
  // to follow the new power at once.
  ship().playerController->PowerUpAction.Raise(15);
  EXPECT_FLOAT_EQ(bullet.damage, 15);
}

TEST_F(Fleet, BulletsBounceOffTheEdgesThatTheCameraShows) {
  // The camera stands off the middle on purpose. The edges expected below are 0.9 - 3.6 = -2.7 and
  // 0.9 + 3.6 = 4.5, which a bullet that bounced at fixed borders around zero would miss.
  Make(R"({ "position": [0.9, 0], "Camera": {} })");
  auto& bullet = *engine::Spawn(*TemplateRef("drones/shots/ball")).Get<PlayerDroneBounceBullet>();
  bullet.maxBounce = 3;
  float left = 0, right = 0;
  bullet.Shoot({1, 0});
  for (int tick = 0; tick < 120; ++tick) {
    game.Tick();
    left = std::min(left, bullet.object->WorldPosition().x);
    right = std::max(right, bullet.object->WorldPosition().x);
  }
  EXPECT_NEAR(left, -2.7f, 0.2f);
  EXPECT_NEAR(right, 4.5f, 0.2f);
}

TEST_F(Fleet, ABlastHitsAnEnemyOfSeveralPartsOnce) {
  Begin(GamePlayMode::TryNow);
  fleet->ChangeDrone(Side::Left, 4, 1);
  PlayerDroneEntity& drone = *fleet->At(Side::Left).drone;
  // Without its normal attack, all damage in the sum comes from the special one.
  drone.attackNormal = nullptr;
  Crowd();
  // All fifteen bodies now report to the entity in the middle. A blast that touches several of
  // them must still take its damage from that entity once, not once for each body.
  for (const auto& part : crowd) part->Get<EnemyTakedDamage>()->entity = crowd[7];
  drone.ForceAttackSpecial();
  ASSERT_TRUE(Within(8, [&] { return Dealt() > 0; }));
  EXPECT_NEAR(Dealt(), drone.attackSpecial->Damage(), 1);
}

// The profiles repeat the attacks' curves for the hangar's sentences.
TEST_F(Fleet, TheProfilesTellTheDamageThatTheAttacksDeal) {
  Begin(GamePlayMode::TryNow);
  for (int index = 0; index < Hangar().NumDronesAvailable(); ++index) {
    fleet->ChangeDrone(Side::Left, index, 12);
    const PlayerDroneEntity& drone = *fleet->At(Side::Left).drone;
    const SOPlayerDrone& profile = *Hangar().GetDroneProfile(index);
    for (const auto& [skill, attack] :
         {std::pair{profile.normalSkill, drone.attackNormal}, {profile.specialSkill, drone.attackSpecial}}) {
      SCOPED_TRACE(skill.name);
      // These question marks stand for a sentence that could not be filled in.
      EXPECT_NE(skill.GetDesciption(12), "???");
      for (const auto& number : skill.variables) {
        if (number.name != "damage") continue;
        // Just over a half, so that a profile may give a whole number where the attack deals a
        // fraction.
        EXPECT_NEAR(number.GetValue(12), attack->Damage(), 0.51f);
      }
    }
  }
}

TEST_F(Fleet, EstimatesFollowTheirFormulas) {
  Begin(GamePlayMode::TryNow);
  const struct {
    int index;
    // Worked out, drone 4 has 15.375 for its normal attack and about 3813 for the special one,
    // whose factor of pi and a squared radius is the area of a circle. Drone 5 gives no estimate
    // for either.
    float normal, special;
  } cases[] = {{4, 1 * 5 * 9 / 3.f * 1.025f, engine::kPi * 3.4f * 3.4f * 70 * 1.5f}, {5, 0, 0}};
  for (const auto& one : cases) {
    fleet->ChangeDrone(Side::Left, one.index, 1);
    EXPECT_NEAR(fleet->Flying()[0]->EstimateNormalTotalDamage({}), one.normal, 0.01f);
    EXPECT_NEAR(fleet->Flying()[0]->EstimateSpecialTotalDamage({}), one.special, 0.01f);
  }
  for (const int index : {0, 1, 2, 3}) {  // these also read their bullets and dashes
    fleet->ChangeDrone(Side::Left, index, 1);
    // The smaller of the two is above zero, so both are.
    EXPECT_GT(std::min(fleet->Flying()[0]->EstimateNormalDPS({}), fleet->Flying()[0]->EstimateSpecialDPS({})),
              0);
  }
}

TEST_F(Fleet, AHitStopEndsWithItsAttack) {
  Begin(GamePlayMode::Campaign, 5, {2, kNoDrone});
  Crowd();
  fleet->At(Side::Left).drone->ForceAttackSpecial();
  ASSERT_TRUE(Within(5, [] { return engine::Time().scale.Now() < 1; }));
  // The drone is taken away while the clock is still slowed, and a single tick has to be enough to
  // bring normal speed back.
  fleet->RemoveAllDrones();
  game.Tick();
  EXPECT_EQ(engine::Time().scale.Now(), 1);
}

TEST_F(Fleet, BulwarkAlsoFightsWithAGun) {
  Begin(GamePlayMode::TryNow);
  Crowd();
  // This variant is cloned from its own template and not brought by the fleet, so the test has to
  // give it its stats and the fleet's scanner before it can find a target.
  PlayerDroneEntity& drone = *Clone(*TemplateRef("drones/bulwark#gun")).Get<PlayerDroneEntity>();
  drone.object->SetPosition({0, -2});
  drone.UpdateStats(1, 0);
  drone.SetupSpawn(*fleet->scanner);
  EXPECT_TRUE(Within(5, [&] { return Dealt() > 0; }));
}

TEST_F(Fleet, KnucklesFullGaugeShieldsTheShipUntilItHasPunchedBack) {
  Begin(GamePlayMode::TryNow);
  fleet->ChangeDrone(Side::Left, 7, 1);
  fleet->At(Side::Left).drone->attackNormal = nullptr;
  Crowd();
  // Adds the kills and lets one tick pass before it looks. With 0 kills it only asks for the
  // present state.
  const auto shieldedAfter = [&](int kills) {
    while (kills-- > 0) GameplayEnvironmentEffect::Instance()->TriggerKillCount();
    game.Tick();
    return ship().Health->TakedDamageScale() == 0;
  };
  EXPECT_FALSE(shieldedAfter(20));
  // The gauge is full at 21 kills: 20 leave the ship open, and one more closes the shield.
  EXPECT_TRUE(shieldedAfter(1));
  // Three blows bring on the answer, but not at once: nothing is dealt after 0.9 seconds, and
  // something is by 2.3. The shield is then used up, and it takes another 21 kills to fill the
  // gauge.
  for (int blow = 0; blow < 3; ++blow) ship().Health->TakeDamage(10);
  Seconds(0.9f);
  EXPECT_EQ(Dealt(), 0);
  Seconds(1.4f);
  EXPECT_GT(Dealt(), 0);
  EXPECT_FALSE(shieldedAfter(0));
  EXPECT_TRUE(shieldedAfter(21));
  fleet->RemoveAllDrones();
  // The drone leaves while its shield is up, and the ship must not stay invulnerable without it.
  EXPECT_FALSE(shieldedAfter(0));
}

TEST_F(Fleet, RoninsSwordShieldsTheShipAndItsSlashesLandAtTheEnd) {
  Begin(GamePlayMode::TryNow);
  fleet->ChangeDrone(Side::Left, 6, 1);
  PlayerDroneEntity& drone = *fleet->At(Side::Left).drone;
  drone.attackNormal = nullptr;
  Crowd();
  for (const bool cancels : {false, true}) {
    const float before = Dealt();
    drone.ForceAttackSpecial();
    ASSERT_TRUE(Within(8, [&] { return ship().Health->TakedDamageScale() == 0; }));
    EXPECT_FALSE(ship().Get<engine::Collider>()->IsEnabled());
    // The ship crosses the middle enemy at y = 1.5 twice. The slashes are only noted here, so the
    // crowd's health must not have changed yet.
    for (const float y : {1.5f, -2.f, 1.5f, -2.f}) {  // twice into the crowd, within one interval
      ship().object->SetPosition({0, y});
      Seconds(0.04f);
    }
    EXPECT_EQ(Dealt(), before);
    EXPECT_LT(engine::Time().scale.Now(), 1);
    // A canceled attack still has to land the slashes it has gathered and give the ship its
    // collider back.
    if (cancels) drone.attackSpecial->CancelAttack();
    ASSERT_TRUE(Within(4, [&] { return ship().Health->TakedDamageScale() == 1; }));
    EXPECT_TRUE(ship().Get<engine::Collider>()->IsEnabled());
    // Two crossings within one interval count as one slash of 70. The loss adds up over the
    // rounds, 70 after the first and 140 after the second, so the second is halved.
    EXPECT_NEAR(kHealth * (1 - crowd[7]->HealthRatio()) / (cancels ? 2 : 1), 70, 1);
    Seconds(2);
  }
}

TEST_F(Fleet, RoninsFlurrySlashesALoneEnemyAsOftenAsItMay) {
  Begin(GamePlayMode::TryNow);
  Crowd();
  // Leaves the first enemy alone, so that there is no other target for a slash to go to.
  for (; crowd.size() > 1; crowd.pop_back()) crowd.back()->object->SetActive(false);
  PlayerDroneEntity& drone = *Clone(*TemplateRef("drones/ronin#flurry")).Get<PlayerDroneEntity>();
  drone.attackNormal = nullptr;
  drone.UpdateStats(1, 0);
  drone.SetupSpawn(*fleet->scanner);
  drone.ForceAttackSpecial();
  ASSERT_TRUE(Within(12, [&] { return Dealt() > 0; }));
  // One enemy takes at most three slashes of 22, which makes 66, even if there is nobody else to
  // strike.
  EXPECT_NEAR(Dealt(), 3 * 22, 1);
}

TEST_F(Fleet, HitsExplodeOnlyDuringRipsawsBuff) {
  Begin(GamePlayMode::Campaign, 5, {3, kNoDrone});
  PlayerDroneEntity& drone = *fleet->At(Side::Left).drone;
  drone.attackNormal = nullptr;
  Crowd();
  const auto hitAndCount = [&] {
    const float before = Dealt();
    // A hit of 100 on the middle enemy. The sum covers its neighbours too, so damage beyond 100
    // comes from the explosion.
    crowd[7]->Get<ITakeDamage>()->TakedDamage(100);
    return Dealt() - before;
  };
  drone.ForceAttackSpecial();
  Seconds(2);
  EXPECT_GT(hitAndCount(), 300);
  Seconds(5);
  // Seven seconds after the attack was asked for the buff is over, and the same hit deals its own
  // 100 alone.
  EXPECT_NEAR(hitAndCount(), 100, 1);
}

TEST_F(Fleet, HalosSpecialHealsAtOnceAndForItsHits) {
  Begin(GamePlayMode::Campaign, 5, {1, kNoDrone});
  Crowd();
  ship().Health->SetHealthCurrent(50);
  fleet->At(Side::Left).drone->ForceAttackSpecial();
  Seconds(1.1f);
  // Ten points come at once, from 50 to 60; what is added in the next two seconds has to come from
  // the hits.
  EXPECT_FLOAT_EQ(ship().HealthCurrent(), 60);
  Seconds(2);
  EXPECT_GT(ship().HealthCurrent(), 62);
}

TEST_F(Fleet, TheShipsLevelOpensSlotsAndPickups) {
  Begin(GamePlayMode::Campaign, 1, {0, 1});
  const struct {
    int shipLevel;
    // At level 4 no side is open and a pickup does nothing. At 5 the pickup replaces the drone on
    // the left, the one open side. At 10 both fly, and the pickup takes the right side.
    std::pair<int, int> atStart, afterPickup;
  } cases[] = {{4, {-1, -1}, {-1, -1}}, {5, {0, -1}, {3, -1}}, {10, {0, 1}, {0, 3}}};
  for (const auto& one : cases) {
    ShipDataManager::SetShipLv(ShipIndex(0), one.shipLevel, false);
    // Announcing the ship makes the fleet start over with the equipped drones, which clears the
    // pickup of the case before.
    ship().playerController->ChangeShipAction.Raise(ShipIndex(0));
    EXPECT_EQ(Flying(), one.atStart);
    EXPECT_EQ(DropBonusManager::Instance()->IsBoosterBlockedDrop(DropBoosterType::Drone), one.shipLevel < 5);
    fleet->CollectDroneBonusItem(3);
    EXPECT_EQ(Flying(), one.afterPickup);
  }
  Seconds(1);
  fleet->CollectDroneBonusItem(3);  // its lifetime begins anew, so the left one has less
  fleet->CollectDroneBonusItem(1);
  EXPECT_EQ(Flying(), std::pair(1, 3));
  // Drone 3 is already flying on the right. Asking for it on the left empties the right side, as
  // the same drone does not fly twice.
  fleet->ChangeDrone(Side::Left, 3, 1);
  EXPECT_EQ(Flying(), std::pair(3, -1));
  Seconds(3);
  EXPECT_EQ(engine::Objects().FindAll<PlayerDroneEntity>().size(), 1u);
}

TEST_F(Fleet, NearAnEdgeTheOuterDroneChangesSides) {
  Begin(GamePlayMode::Campaign, 10, {0, 1});
  const auto besideShip = [this](Side side) {
    return fleet->At(side).drone->object->WorldPosition().x - ship().object->WorldPosition().x;
  };
  for (const float x : {4.f, 0.f, -4.f}) {
    ship().object->SetPosition({x, -2});
    Seconds(1);
    // At x = 4 the right drone has to come over to the left of the ship, and at -4 the left one to
    // the right. In the middle each keeps its own side.
    EXPECT_EQ(besideShip(Side::Left) < 0, x >= 0) << x;
    EXPECT_EQ(besideShip(Side::Right) > 0, x <= 0) << x;
  }
}

TEST_F(Fleet, APickupBringsADroneWhoseLifetimeOutlastsADeath) {
  Begin(GamePlayMode::Campaign, 5);
  DropBonus()->DropItem(DropBoosterType::Drone, {0, -1}, 100);
  ASSERT_TRUE(Within(2, [&] { return Flying().first >= 0; }));
  Seconds(20);
  ship().Die();
  Seconds(5);
  EXPECT_EQ(Flying().first, -1);
  ship().Revival(1);
  // About 20 of 50 seconds were used before the death. The 5 seconds without a ship do not count,
  // so 30 are left.
  EXPECT_NEAR(fleet->CurrentState()->GetLifetimeRemained(Side::Left), 30, 0.1);
  Seconds(29);
  Crowd();
  // Some 29.6 seconds have passed since the revival, so about 0.4 remain. A second later the
  // lifetime is over, but the drone stays until its special attack is done.
  fleet->At(Side::Left).drone->ForceAttackSpecial();
  Seconds(1);
  EXPECT_GE(Flying().first, 0) << "its special attack ends first";
  EXPECT_TRUE(Within(8, [&] { return Flying().first == -1; }));
}

TEST_F(Fleet, ABossDropsThePartOfItsDifficultyOnce) {
  Begin(GamePlayMode::Heroic);
  GameManager::Instance()->trialModePlay = TrialModePlay::HARD;
  // Each call makes a new boss and takes it through death and explosion, and tells whether a part
  // was dropped by the second of these.
  const auto dropsPart = [&] {
    EnemyEntity& boss =
        *Make(R"({ "position": [3, 3], "EnemyHealth": {}, "EnemyEntity": { "enemyType": "Boss" },
                                   "BossDropDronePart": { "droneIndex": 5 } })")
             .Get<EnemyEntity>();
    const auto parts = [] { return engine::Objects().FindAll<DronePartObject>().size(); };
    AnnounceKill(boss, {});
    EXPECT_EQ(parts(), 0u) << "it has yet to explode";
    AnnounceBossExplosion(boss, {});
    boss.object->SetActive(false);
    return parts() > 0;
  };
  // The heroic mode drops nothing; the same boss in the campaign does.
  EXPECT_FALSE(dropsPart());
  GameManager::Instance()->modePlay = GamePlayMode::Campaign;
  EXPECT_TRUE(dropsPart());
  Seconds(9);  // it falls past the ship
  // The part was not caught by the ship, yet saving has to count it as collected, and from then on
  // the boss drops it no more.
  fleet->SaveDroppedPart();
  EXPECT_TRUE(Hangar().IsDronePartCollected(5, 1));
  EXPECT_FALSE(dropsPart());
}

TEST_F(Fleet, TheTryNowButtonsRaiseAndFireBothDrones) {
  // The two drones to be tried are chosen before Begin, because the fleet is cloned there.
  Hangar().SetTryDrone(0, 5);
  Begin(GamePlayMode::TryNow);
  Crowd();
  // The left drone is set to 4, so one tap has to leave both at level 5.
  fleet->At(Side::Left).drone->ChangeUpgradeLevel(4);
  Driver player(game);
  player.Tap("TryDrone/LevelUp");
  Seconds(0.5f);
  player.Tap("TryDrone/Special");
  Seconds(0.2f);
  ASSERT_EQ(fleet->Flying().size(), 2u);
  for (const PlayerDroneEntity* drone : fleet->Flying()) {
    EXPECT_EQ(drone->DroneLevel(), 5);
    EXPECT_TRUE(drone->IsPerformingSpecialAttack());
  }
}

}  // namespace
}  // namespace game::drones
