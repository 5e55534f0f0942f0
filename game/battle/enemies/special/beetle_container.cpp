/*
 * Runs a carrier enemy through two ways of attacking and a death that sets other enemies free.
 * While it flies in, Update() drops beetles; once its mover starts to roam, StartAttack() changes
 * over to volleys. Both take a BeetleBullet from the pool kBullet and set it up anew for each
 * throw. On death Release() sends out sparks, and each one calls SetEnemiesToLastPos() where it
 * lands, which builds an enemy from the carrier's record. The carrier must therefore stay active
 * until the sparks are gone.
 */
#include "game/battle/enemies/special/beetle_container.h"

#include "engine/collision/body.h"
#include "game/app/game_manager.h"
#include "game/battle/bullets/plain/bullet_enemy.h"
#include "game/battle/enemies/attack/enemy_attack.h"
#include "game/battle/enemies/entity/enemy_health.h"
#include "game/battle/enemies/entity/enemy_stats_config.h"
#include "game/battle/enemies/level/enemy_utils.h"
#include "game/battle/enemies/movement/enemy_movement.h"
#include "game/battle/enemies/movement/goto_pos.h"
#include "game/battle/enemies/older/wobble.h"
#include "game/battle/enemies/spawn/enemy_manager.h"
#include "game/battle/field/ship_facts.h"
#include "game/core/util/geometry.h"
#include "game/data/assets/addressable_pool.h"
#include "game/fx/vfx_control.h"

namespace game {

// Falls, or waits at its container for a moment and then flies at the ship; both faster and faster.
class BeetleBullet : public Component, public IAffectedByBoosterBomb {
 public:
  // Seconds at the container; each use varies them by a quarter, so that a volley does not leave
  // as one.
  float timeIdle = 1;
  float addForceAttack = 0.1f, addForceFall = 0.1f;  // impulses in each tick
  Ref<engine::Body> rb;

  // Must follow each fetch from the pool, since the instance still has the kind and damage of its
  // last use. A falling beetle does half damage, rounded down: 15 becomes 7.
  void Setup(int dmg, bool falls) {
    isFall = falls;
    damage = falls ? dmg / 2 : dmg;
    object->SetScale(falls ? 0.4f : 0.8f);
  }
  void OnBoosterBombExplodeHit() override { object->SetActive(false); }

  void Enabled() override {
    timeIdleRuntime = timeIdle * Rules().Range(0.75f, 1.25f);
    // Forgets the aim of the last flight; otherwise a reused beetle would fly off in the old
    // direction.
    dir = {};
    object->SetAngle(0);
  }
  // Stops the body, so that the next use does not start with the speed gathered in this one.
  void Disabled() override { rb->velocity = {}, rb->spin = 0; }
  void Update() override {
    if (engine::Time().Paused()) return;
    const Vec3 at = object->WorldPosition();
    if (EBull::IsOutside(at, EBull::limitX, EBull::limitY)) return object->SetActive(false);
    // A falling beetle leaves here and so never waits or aims.
    if (isFall) return rb->Push({0, -addForceFall});
    timeIdleRuntime -= engine::Time().delta;
    if (timeIdleRuntime > 0) return;
    // Aims once, when the wait is over, at where the ship is then; it does not follow the ship
    // afterwards.
    if (dir == Vec2()) {
      dir = Normalized((ShipPosition() - at).XY());
      // Lets go of the carrier, so that it no longer moves with it and DropWaitingBullets() no
      // longer finds it.
      object->SetParent(nullptr);
      object->SetAngle(MathExtension::AngleDownTo(dir));
    }
    rb->Push(dir * addForceAttack);
  }
  void Touched(const Contact& contact) override {
    if (!contact.object.Get<IShip>()) return;
    Ship()->TakeHit(static_cast<float>(damage));
    KtVfxRuntime::ShowHitBulletEnemyEff(object->WorldPosition());
    object->SetActive(false);
  }

 private:
  int damage = 0;
  bool isFall = false;
  float timeIdleRuntime = 0;
  Vec2 dir;  // zero until it has aimed
};
DESCRIBE(BeetleBullet, timeIdle, addForceAttack, addForceFall, rb);
DESCRIBE(BeetleContainerEnemy, bullet, sparks, skeleton, firePos, timeAttackCD, timeFallCD, bulletNumberMax);

// --- Its life ---

void BeetleContainerEnemy::Enabled() {
  EnemyEntity::Enabled();
  // Undoes the HideEntity() of an earlier death, as instances are used again.
  ShowEntity();
  isAutoFall = true;
  timeFireFall = 3;
  timeDeltaCD = timeFallCD;
  xPosTemp = 0;
  Movement()->onStartRandomMoveAction.Add(this, &BeetleContainerEnemy::StartAttack);
}

void BeetleContainerEnemy::Start() {
  KtAddressablePool::Instance()->LinkAssetRef(kBullet, bullet, bulletNumberMax);
}

void BeetleContainerEnemy::Disabled() {
  // Drops the owner's callback, so that the next life does not report to it.
  onSpawnChild = {};
  if (!engine::App().Closing()) DropWaitingBullets();
  // The list is emptied before the loop, so nothing that switching off a spark sets going can
  // change it during the walk.
  for (const LifeRef<SceneObject>& spark : std::exchange(fxList, {})) {
    if (spark) spark->SetActive(false);
  }
  EnemyEntity::Disabled();
}

void BeetleContainerEnemy::Setup(std::shared_ptr<const EnemyData> data,
                                 engine::Callback<EnemyEntity*> onDisappeared) {
  Setup(std::move(data), std::move(onDisappeared), {});
}

void BeetleContainerEnemy::Setup(std::shared_ptr<const EnemyData> data,
                                 engine::Callback<EnemyEntity*> onDisappeared,
                                 engine::Callback<EnemyEntity*> onChild) {
  // The EnemyExtension readers take their values from these eight entries. A record of another
  // length switches the carrier off before any of it is used.
  if (data->baseData.otherDatas.size() != 8) {
    engine::LogError("Error when setup beetle container " + object->Describe() +
                     ": its record needs 8 otherDatas");
    return object->SetActive(false);
  }
  // `data` has been moved away after this line, so what follows reads the members that the base
  // class has filled.
  EnemyEntity::Setup(std::move(data), std::move(onDisappeared));
  onSpawnChild = std::move(onChild);
  damage = entityDamageBase;
  SetSkin(EnemyExtension::BeetleHoldingEnemySkin(enemyData->baseData));
}

// --- Its beetles ---

void BeetleContainerEnemy::StartAttack() {
  isAutoFall = false;
  // The first volley comes sooner than the later ones: with a timeAttackCD of 4, after 1 to 2
  // seconds.
  timeDeltaCD = timeAttackCD * Rules().Range(0.25f, 0.5f);
}

void BeetleContainerEnemy::Update() {
  if (state == EnemyState::Die || engine::Time().Paused()) return;
  if (timeDeltaCD > 0) {
    timeDeltaCD -= engine::Time().delta;
  } else if (!isAutoFall) {
    timeDeltaCD = timeAttackCD;
    Attack();
  } else {
    // Runs only in frames in which the cooldown is over, so the 3 seconds are time spent ready to
    // drop, not time since it appeared.
    timeFireFall -= engine::Time().delta;
    const float x = firePos->WorldPosition().x;
    // Drops a beetle only after moving more than 0.8 sideways since the last one, which spaces
    // them along its way. xPosTemp begins at 0, so the first needs that distance from x = 0.
    if (timeFireFall <= 0 || std::abs(x - xPosTemp) <= 0.8f) return;
    timeDeltaCD = timeFallCD * Rules().Range(0.5f, 1.5f);
    xPosTemp = x;
    if (KtAddressablePool::Instance()->HavePool(kBullet)) Throw(true);
  }
}

engine::Routine BeetleContainerEnemy::Volley() {
  skeleton->Play("attack");
  skeleton->Queue("idle", {.loop = true});
  for (int thrown = 0; thrown < bulletNumberMax; ++thrown) {
    Throw(false);
    co_await engine::Seconds(0.1f);
  }
}

void BeetleContainerEnemy::Throw(bool falls) {
  SceneObject* beetle = KtAddressablePool::Instance()->GetPrefabSync(kBullet);
  if (!beetle) return;
  // A waiting beetle hangs below the carrier and moves with it until it aims; a falling one is on
  // its own at once.
  if (!falls) beetle->SetParent(object);
  beetle->SetWorldPosition(firePos->WorldPosition().XY() + Rules().InCircle(0.5f));
  beetle->Get<BeetleBullet>()->Setup(damage, falls);
}

void BeetleContainerEnemy::DropWaitingBullets() {
  // Reaches just the beetles that still hang below the carrier. Those already on their way fly on.
  for (BeetleBullet* beetle : object->AllBelow<BeetleBullet>()) beetle->object->SetActive(false);
}

// --- What it holds ---

void BeetleContainerEnemy::Die() {
  // Comes first, so that the dying carrier is not touched or hit while its animation plays.
  coll->SetEnabled(false);
  EnemyEntity::Die();
}

// It stays, unseen, until the last spark has landed: so long its turn waits, and its record lasts.
engine::Routine BeetleContainerEnemy::Release() {
  using namespace EnemyExtension;
  Movement()->StopRandomMove();
  co_await skeleton->Play("die").Done();
  HideEntity();
  DropWaitingBullets();
  // Without a record the number is 0: no spark flies, the wait below ends at once and the carrier
  // is switched off.
  const int number = enemyData ? BeetleHoldingEnemyNumber(enemyData->baseData) : 0;
  for (int i = 0; i < number; ++i) {
    const EnemyBaseData& base = enemyData->baseData;
    // Sorted enemies take their listed places in turn. With 5 enemies and 3 places, numbers 3 and
    // 4 land at random within 1.75 of the carrier's last start point.
    const bool hasPlace = BeetleHoldingEnemyIsSort(base) && i < std::ssize(base.sortPosBeetle);
    const Vec3 landing = hasPlace ? Vec3(base.sortPosBeetle[i])
                                  : Movement()->GetLastStartPoint() + Vec3(Rules().InCircle(1.75f));
    // Skins count from 1 and are held within the list: with three sparks, 7 uses sparks[2] and 0
    // uses sparks[0]. The list must not be empty, as the clamp needs an upper bound of at least 1.
    const int skin = std::clamp(BeetleHoldingEnemySkin(base), 1, static_cast<int>(sparks.size()));
    // Made inactive, so that it does not run before Setup() has given it its goal and callback.
    SceneObject& spark =
        engine::Spawn(*sparks[skin - 1], {.active = false, .inWorld = object->WorldPosition()});
    spark.Get<KtGotoPos>()->Setup(landing, {this, &BeetleContainerEnemy::SetEnemiesToLastPos});
    spark.Get<KtGotoPos>()->Goto();
    fxList.emplace_back(&spark);
  }
  co_await engine::Until(
      [this] { return std::ranges::none_of(fxList, [](const auto& spark) { return bool(spark); }); });
  object->SetActive(false);
}

void BeetleContainerEnemy::SetEnemiesToLastPos(Vec3 at) {
  using namespace EnemyExtension;
  const EnemyBaseData& base = enemyData->baseData;
  // A fresh record for the held enemy, unpacked from the carrier's. Its type and index also decide
  // which pool it comes from.
  auto childData = std::make_shared<EnemyData>();
  EnemyBaseData& held = childData->baseData;
  held.enemyType = BeetleHoldingEnemyType(base), held.skinIndex = BeetleHoldingEnemyIndex(base);
  held.hp = BeetleHoldingEnemyHP(base), held.damage = BeetleHoldingEnemyDamage(base);
  held.extendDatas = base.extendDatas;
  SceneObject* made = EnemyManager::Instance()->poolInstance.GetInstance(*childData);
  if (!made) return;
  EnemyEntity& child = *made->Get<EnemyEntity>();
  made->SetWorldPosition(at);

  // Sorted enemies sway only a little to the sides, which keeps their formation; the others roam
  // around their landing place.
  if (BeetleHoldingEnemyIsSort(base)) {
    child.Movement()->SetupRandom({.area = RandomMoveType::Horizontal, .range = 0.35f, .speed = 1}, 2);
  } else {
    child.Movement()->SetupRandom({.range = 0.5f, .speed = BeetleHoldingEnemySpeed(base)});
  }
  child.Health()->Setup(static_cast<float>(held.hp));
  if (auto* hurts = made->Get<ISetDamage>()) hurts->SetDamage(held.damage);
  // The freed enemy counts towards the turn of its carrier.
  child.spawnByTurnIndex = spawnByTurnIndex;
  const GamePlayMode mode = GameManager::Instance()->modePlay;
  child.SetDropBonusData(mode == GamePlayMode::Tutorial || mode == GamePlayMode::Heroic ? 0 : 5,
                         DropBoosterType::Random);

  auto* stats = made->Get<EnemyStatsConfig>();
  // Normal enemies, and captains with an EnemyStatsConfig, are set up by hand and must join the
  // main list here. The rest go through the full Setup() with the new record.
  if (held.enemyType == EnemyType::Normal) {
    child.AddToEnemyList(true);
    // Taken from the record only if there are exactly 4 values; with 3 or 5 the defaults are used.
    const Floats fire = held.extendDatas.size() == 4 ? held.extendDatas : Floats{7, 1, 1, 7.5f};
    if (auto* attack = made->Get<EnemyAttack>())
      attack->SetRandomAttackInfo(fire[0], WholeAt(fire, 1), WholeAt(fire, 2), fire[3]);
  } else if (held.enemyType == EnemyType::Captain && stats) {
    child.AddToEnemyList(true);
    // The values must be in place before SetStats() applies them, and both before the attack
    // starts.
    stats->SetDataFromConfig(held.extendDatas);
    stats->SetStats();
    made->Get<older::EnemyMovement>()->StartAttackLogic();
  } else {
    child.Setup(childData);
  }
  // Last, so that the receiver gets an enemy that is fully set up.
  onSpawnChild(&child);
}

}  // namespace game
