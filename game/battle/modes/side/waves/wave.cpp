/*
 * Filters a campaign turn into two timetables, one for enemies and one for traps, and plays them
 * as a wave. On each tick the wave first drops what has gone back to the pools, then spawns what
 * is due, then reports. A report is emptied as it is called, which keeps it from coming twice. The
 * wave's clock can run ahead of real time, so that an empty field doesn't have to wait for the
 * next entry.
 */
#include "game/battle/modes/side/waves/wave.h"

#include "game/battle/enemies/level/enemy_utils.h"
#include "game/battle/enemies/spawn/difficulty.h"
#include "game/battle/enemies/spawn/trap_setup.h"
#include "game/battle/enemies/special/beetle_container.h"
#include "game/battle/field/ship_powers.h"
#include "game/battle/field/trap_facts.h"
#include "game/battle/modes/side/waves/procedural_spawner.h"
#include "game/core/play_area.h"

namespace game::side {

namespace {
SceneObject* TakePreloaded(int poolId) {
  EnemyPoolManager& pools = EnemyManager::Instance()->poolInstance;
  // An id without a pool gives nullptr. Its entry has been counted by then, so the wave goes on
  // without it.
  return pools.Has(poolId) ? pools.GetInstance(poolId) : nullptr;
}
}  // namespace

TurnDataCustom TurnDataCustom::Of(const TurnData& turn, float difficulty) {
  TurnDataCustom usable{.originTurnData = &turn, .difficulty = difficulty};
  for (const auto* enemies : {&turn.baseEnemy, &turn.specialEnemy, &turn.captainEnemy}) {
    std::ranges::copy_if(*enemies, std::back_inserter(usable.enemyDataSortedByDelay),
                         [](const EnemyData& enemy) { return !enemy.baseData.isGolden; });
  }
  for (TrapData trap : turn.traps) {
    if (trap.trapType == TrapType::ProceduralSpawner) continue;
    // Up to a fifth either way: a delay of 10 becomes 8 to 12. This must come before the sort
    // below.
    if (trap.trapType == TrapType::Meteorite) trap.delay += Rules().Range(-trap.delay / 5, trap.delay / 5);
    usable.trapDataSortedByDelay.push_back(std::move(trap));
  }
  // Stable, so enemies with the same delay in hundredths keep the order base, special, captain.
  std::ranges::stable_sort(usable.enemyDataSortedByDelay, {}, [](const EnemyData& enemy) {
    return std::lround(enemy.baseData.spawnDelay * 100);
  });
  std::ranges::stable_sort(usable.trapDataSortedByDelay, {},
                           [](const TrapData& trap) { return std::lround(trap.delay * 100); });
  return usable;
}

WaveSpawnThread::WaveSpawnThread(EnemyProcedualSpawnManagerRandomFromCampaign& context,
                                 TurnDataCustom turnData, WaveStrength strength, WaveReports reports)
    : context(context),
      turnData(std::move(turnData)),
      strength(strength),
      reports(std::move(reports)),
      timeStartSpawn(engine::Time().time) {}

void WaveSpawnThread::Update() {
  Sweep();
  if (isSpawning) SpawnDue();
  // A wave of traps alone is clear from its first Update, so it reports right away while its traps
  // still come.
  if (!IsClear()) return;
  std::exchange(reports.onAllKeyEntitiesDead, {})();
  std::exchange(reports.onWaveClear, {})();
}

// Forgets what has gone back to its pool since the last tick.
void WaveSpawnThread::Sweep() {
  std::erase_if(currentTraps, [](const auto& trap) { return !trap; });
  // Gathered first, so that the handlers below run after the list has been updated and may change
  // it.
  std::vector<Ref<EnemyEntity>> gone;
  std::erase_if(currentEnemies, [&gone](const Member& one) {
    if (!one.life) gone.push_back(one.enemy);
    return !one.life;
  });
  for (const Ref<EnemyEntity>& enemy : gone) {
    context.onEnemyDead.Raise(enemy.Get());
    // With numKeyEntities at its default of 0, the first enemy found gone after spawning has ended
    // brings the report.
    if (!isSpawning && ++countDeadKeyEnemies >= turnData.numKeyEntities)
      std::exchange(reports.onAllKeyEntitiesDead, {})();
  }
}

// At most one enemy and one trap.
void WaveSpawnThread::SpawnDue() {
  constexpr float kNever = 99999;
  const auto& enemies = turnData.enemyDataSortedByDelay;
  const auto& traps = turnData.trapDataSortedByDelay;
  const float enemyDue =
      nextEnemySpawnIndex < enemies.size() ? enemies[nextEnemySpawnIndex].baseData.spawnDelay : kNever;
  const float trapDue = nextTrapSpawnIndex < traps.size() ? traps[nextTrapSpawnIndex].delay : kNever;
  const double elapsed = engine::Time().time - timeStartSpawn;
  // With 3 seconds elapsed and the next entry due at 8, the offset becomes 5.005, so the clock
  // reads 8.005 and the entry spawns in this tick. The offset stays, so an entry due at 10 also
  // comes about 5 seconds early.
  if (context.isUseFastForwardSpawnOnAllSpawnedDead && currentEnemies.empty() && currentTraps.empty())
    timeOffset = std::min(enemyDue, trapDue) - elapsed + 0.005;

  if (enemyDue < kNever && elapsed + timeOffset >= enemyDue) Spawn(enemies[nextEnemySpawnIndex++]);
  if (trapDue < kNever && elapsed + timeOffset >= trapDue) Spawn(traps[nextTrapSpawnIndex++]);
  if (nextEnemySpawnIndex == enemies.size() && nextTrapSpawnIndex == traps.size()) EndSpawning();
}

void WaveSpawnThread::Spawn(const EnemyData& data) {
  if (data.baseData.enemyType > EnemyType::Captain) return;
  SceneObject* made = TakePreloaded(EnemyUtils::GetEnemyID(data));
  auto* enemy = made ? made->Get<EnemyEntity>() : nullptr;
  if (!enemy) return;
  enemy->spawnByTurnIndex = -1;
  Add(enemy);
  // It hurts more than in its stage, but not so much more that a shot takes over a third of a healthy ship.
  const float third = ShipPowers()->Endurance() / 3 / static_cast<float>(data.baseData.damage);
  // With an endurance of 300 and a stage damage of 20, the cap is 300 / 3 / 20 = 5, so a factor of
  // 8 is cut to 5 and passed on as 4 extra. With a damage of 200 the cap would be 0.5; the floor
  // of 1 keeps the stage's own damage.
  const float damage = std::min(strength.scaleDamage * context.EnemyDamage(), std::max(third, 1.f));
  const std::shared_ptr<const EnemyData> scaled =
      Scaled(data, {.addHp = strength.scaleHP, .addAtk = damage - 1}, 0, 0);
  auto* container = made->Get<BeetleContainerEnemy>();
  if (!container) return enemy->Setup(scaled);
  // Enemies that the container sets free join this wave and count for its clearing. The wave may
  // be gone by then, hence the weak pointer.
  container->Setup(scaled, {}, {&context, [wave = weak_from_this()](EnemyEntity* child) {
                                  if (const auto running = wave.lock()) running->Add(child);
                                }});
}

void WaveSpawnThread::Spawn(TrapData data) {
  SceneObject* made = TakePreloaded(EnemyUtils::GetEnemyID(data));
  if (!made) return;
  currentTraps.emplace_back(made);
  // At least one unit above yMax: with yMax at 10, a y of 8 becomes 11.
  if (data.trapType == TrapType::Meteorite) data.pos.y = std::max(data.pos.y, UIPosToWorld::Get().yMax + 1);
  made->GetBelow<ITrapSetup>()->SetUp(data);
}

void WaveSpawnThread::EndSpawning() {
  if (std::exchange(isSpawning, false)) reports.onWaveFinishedSpawn();
}

void WaveSpawnThread::StopSpawnAndClear() {
  EndSpawning();
  reports = {};
  // The list is emptied first, so a later Sweep doesn't raise onEnemyDead for these.
  for (const Member& one : std::exchange(currentEnemies, {})) {
    if (one.life && one.enemy->State() != EnemyState::Die) one.enemy->Die();
  }
  for (const LifeRef<SceneObject>& trap : std::exchange(currentTraps, {})) {
    if (auto* bursts = trap ? trap->GetBelow<ITrap>() : nullptr) bursts->Explosion();
  }
}

}  // namespace game::side
