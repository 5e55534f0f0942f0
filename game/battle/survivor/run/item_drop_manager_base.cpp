/*
 * Pays for kills and shows the coins and boxes that come of them. EnemyEntityDie listens for kills
 * and raises int events for kills, experience and gold, while ItemDropManagerBase spawns what is
 * seen. Ordinary enemies are settled in Die at once. A boss takes two steps: Die hands over its
 * loot, and BossDie, after the explosion, heals the ship, counts the kill and sends a box.
 */
#include "game/battle/survivor/run/item_drop_manager_base.h"

#include "engine/draw/camera.h"
#include "engine/input/input.h"
#include "engine/object/pool.h"
#include "game/app/game_manager.h"
#include "game/battle/drops/drop_bonus_manager.h"
#include "game/battle/drops/loot/pickups.h"
#include "game/battle/enemies/entity/enemy_entity.h"
#include "game/battle/enemies/spawn/enemy_manager.h"
#include "game/battle/field/trap_facts.h"
#include "game/battle/survivor/run/chapter_gameplay_manager.h"
#include "game/battle/survivor/run/event_names.h"
#include "game/battle/survivor/skills/skill_manager.h"
#include "game/core/event_names.h"
#include "game/core/game_event_manager.h"
#include "game/core/play_area.h"
#include "game/core/util/random_utility.h"
#include "game/state/chapter/chapter_hubs.h"

namespace game {

using namespace engine;

DESCRIBE(CoinConfig, coinRandomSpeedRange, explosionStrength, valueMultiplier, leftRightMaxBounce,
         bottomMaxBounce);
DESCRIBE(ItemDropManagerBase, coinPrefab, coinBossPrefab, luckyTrainBoxPrefab, coinConfig, destintion);
DESCRIBE(EnemyEntityDie);

namespace {

// A boss's 100 coins stand for 200 gold, so its coins can't be counted to get the sum. An ordinary
// coin stands for one.
constexpr int kBossCoins = 100, kBossGold = 200;

// Of those that drop coins at all: percent of the kills, and how many coins.
struct CoinLuck {
  EnemyType type;
  int percent;
  int least, most;
};
constexpr CoinLuck kCoinLuck[] = {
    {EnemyType::Normal, 11, 1, 1}, {EnemyType::Special, 31, 5, 9}, {EnemyType::Captain, 71, 5, 9}};

}  // namespace

void ItemDropManagerBase::Created() { Singleton::Created(); }

void ItemDropManagerBase::Start() {
  // Room for the coins of two bosses, 200 in all, prepared ahead so that a burst needn't create
  // them at once.
  if (coinBossPrefab) PoolOf(*coinBossPrefab).AddSlowly(2 * kBossCoins, 1);
  // Without a skill manager DropLuckyTrainBox drops nothing, so the level must not wait for a box
  // there.
  if (EnemyManager::instanceExists())
    EnemyManager::Instance()->waitsForBossBox = ShipSurvivorSkillManager::IsExistInstance();
  if (auto* drops = Objects().FindFirst<DropBonusManager>())
    drops->luckyTrainBoxAsked.Add(this, [this](Vec3 at, int trains) { DropLuckyTrainBox(at, trains); });
}

void ItemDropManagerBase::Update() {
#ifdef STARVEIL_DEV
  if (Input::Get().KeyWentDown("Insert")) Test();
#endif
}

Vec3 ItemDropManagerBase::Destination() const {
  if (destintion) return destintion->WorldPosition();
  const Vec3 corner = UIPosToWorld::Get().corners[2];
  const Camera* camera = Camera::Main();
  // The corner is shifted by the camera's x only, so coins still reach it when the view moves
  // sideways.
  return corner + Vec3{camera ? camera->object->WorldPosition().x : 0, 0};
}

void ItemDropManagerBase::DropCoin(Vec3 position) {
  // Scattered by up to half a unit, so that several coins of one kill don't lie on top of each
  // other.
  Spawn(*coinPrefab, {.inWorld = position + App().random.InCircle(0.5f)});
}

void ItemDropManagerBase::DropCoinBoss(Vec3 position) {
  Random& chance = App().random;
  const float speed = chance.Range(coinConfig.coinRandomSpeedRange.x, coinConfig.coinRandomSpeedRange.y);
  SceneObject& coin = Spawn(*coinBossPrefab, {.inWorld = position});
  // A random direction with the rolled speed as its length: with the default range and strength, 2
  // to 5.
  coin.Get<CoinDropItemObject>()->StartSpawn(position, chance.OnCircle(speed * coinConfig.explosionStrength),
                                             coinConfig.valueMultiplier, true, coinConfig.leftRightMaxBounce,
                                             coinConfig.bottomMaxBounce);
}

LuckyTrainBox* ItemDropManagerBase::DropLuckyTrainBox(Vec3 position, int trains) {
  if (!luckyTrainBoxPrefab || !ShipSurvivorSkillManager::IsExistInstance()) return nullptr;
  auto* box = Spawn(*luckyTrainBoxPrefab, {.inWorld = position}).Get<LuckyTrainBox>();
  // Setup also clears endsBossTurn, so a caller that wants it has to set it on the returned box.
  box->Setup(trains);
  return box;
}

void EnemyEntityDie::Created() {
  EnemyKilled().Add(this, &EnemyEntityDie::Die);
  BossExploded().Add(this, &EnemyEntityDie::BossDie);
  // A burst meteorite pays the experience of a normal enemy but doesn't count as a kill.
  MeteoriteBurst().Add(this, [] {
    const int worth = ChapterGameplayManager::Instance()->ExpSo->GetEnemyExp(EnemyType::Normal);
    GameEventManager::TriggerIntEvent(EventString::Experience, worth);
  });
}

void EnemyEntityDie::Die(IEnemy* enemy, Vec3 at) {
  if (GameManager::Instance()->modePlay == GamePlayMode::PVP) return;
  const EnemyType type = enemy->Type();
  if (IsBoss(type)) {
    chapter::ChapterVelmOther::Hubs().evtPushMission.Raise(chapter::MissionType::DefeatBoss, 1);
    // Returns before the events below: a boss gives no experience here, and its kill is counted in
    // BossDie. Its gold event is raised by DropBossGold, which goes along as a callback.
    return DropLoot(at, {this, &EnemyEntityDie::DropBossGold}, {RewardItem::Gold, kBossGold});
  }
  const Ref<ChapterGameplayManager> run = ChapterGameplayManager::Instance();
  GameEventManager::TriggerIntEvent(EventString::Kill, 1);
  GameEventManager::TriggerIntEvent(EventString::Experience, run->ExpSo->GetEnemyExp(type));
  for (const CoinLuck& luck : kCoinLuck) {
    // The roll is from 0 to 99, so a Captain drops coins when it is below 71. A type without a
    // row, or a failed roll, pays no gold.
    if (luck.type != type || Rules().Below(100) >= luck.percent) continue;
    // What decides the gold is drawn from Rules(), while the scatter of the coins uses
    // App().random. Looks thus don't use up the draws that set the rewards.
    const int coins = Rules().Within(luck.least, luck.most);
    for (int i = 0; i < coins; ++i) ItemDropManagerBase::Instance()->DropCoin(at);
    // One event for the whole sum; the coins spawned above add nothing to it.
    GameEventManager::TriggerIntEvent(EventString::Gold, coins);
  }
}

void EnemyEntityDie::DropBossGold(Vec3 at) {
  for (int i = 0; i < kBossCoins; ++i) ItemDropManagerBase::Instance()->DropCoinBoss(at);
  GameEventManager::TriggerIntEvent(EventString::Gold, kBossGold);
}

void EnemyEntityDie::BossDie(IEnemy* boss, Vec3) {
  if (GameManager::Instance()->modePlay == GamePlayMode::PVP) return;
  // Comes before the check for the final boss, so that one heals the ship too.
  if (IShipPowers* ship = ShipPowers(); ship && !Ship()->IsDead()) {
    const Ref<GameplaySurvivorStatsAndBuffs> stats = GameplaySurvivorStatsAndBuffs::Instance();
    ship->ChangeHealthCurrentByRatio(
        stats->AllHealAmountModifier.ApplyModifier(stats->HealRatioOnKillBoss.ModifiedValue()));
  }
  const bool isFinalBoss = EnemyManager::instanceExists() && EnemyManager::Instance()->IsLastDuration();
  // In the last stretch a boss neither counts as a kill here nor leaves a box.
  if (isFinalBoss) return;
  GameEventManager::TriggerIntEvent(EventString::Kill, 1);
  const auto* entity = dynamic_cast<EnemyEntity*>(boss);
  // A boss that isn't an EnemyEntity, or has no bossData, still leaves a box, but one that doesn't
  // end the boss's turn.
  Run(DropBossBox(entity && entity->bossData));  // only those that the level placed have data
}

Routine EnemyEntityDie::DropBossBox(bool endsBossTurn) {
  co_await Seconds(1.75f);
  // No box comes where there is no prefab or no skill manager. The flag is set after the drop, as
  // Setup has just cleared it.
  if (LuckyTrainBox* box = ItemDropManagerBase::Instance()->DropLuckyTrainBox())
    box->endsBossTurn = endsBossTurn;
}

}  // namespace game
