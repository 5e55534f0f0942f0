// Enemies that come beside the turns: a few every so often, and waves that are announced.
#include "game/battle/enemies/attack/enemy_attack.h"
#include "game/battle/enemies/attack/kt_enemy_attack_common.h"
#include "game/battle/enemies/entity/enemy_entity.h"
#include "game/battle/enemies/entity/enemy_health.h"
#include "game/battle/enemies/level/enemy_utils.h"
#include "game/battle/enemies/movement/enemy_movement.h"
#include "game/battle/enemies/spawn/enemy_manager.h"
#include "game/battle/field/event_names.h"
#include "game/core/game_event_manager.h"
#include "game/core/play_area.h"
#include "game/fx/vfx_control.h"

namespace game {

using engine::Seconds;
using engine::Time;
using engine::Until;

namespace {
constexpr int kMostAlive = 400;    // no batch begins above it
constexpr float kAppears = 0.15f;  // seconds between the effect and the enemy
}  // namespace

// --- One of them ---

// On the screen, out of a small gate, or from just outside it.
Vec3 EnemyManager::PlaceFor(const LooseEnemyData& data) {
  if (EnemyUtils::Choose(data.spawnArenaRate) == 1) return UIPosToWorld::RandomOutsideHalfTop(3);
  const Vec3 at = UIPosToWorld::RandomHalfTop(0);
  // The effect shows at once. SpawnLooseLater() lets the enemy follow after kAppears, while a
  // warning's crowd comes in the same moment.
  KtVfxRuntime::ShowEnemyEff(at);
  return at;
}

// Fetches an instance and sets it up by hand, without EnemyEntity::Setup(). False means that no
// usable instance came, which KeepWarningEnemies() needs to know to end its refill. `isMainList`
// decides whether the enemy holds up the next turn, as PlayTurns() waits on the main list.
bool EnemyManager::SpawnLoose(const LooseEnemyData& data, Vec3 at, bool isMainList) {
  SceneObject* enemy = poolInstance.GetInstance(data.enemyIndex);
  auto* entity = enemy ? enemy->Get<EnemyEntity>() : nullptr;
  if (!entity) return false;
  entity->AddToEnemyList(isMainList);
  // Must come before Behave(), which starts the enemy's path at its present position.
  enemy->SetWorldPosition(at);
  if (auto* hurts = enemy->Get<ISetDamage>()) hurts->SetDamage(data.damage);
  if (entity->Health()) entity->Health()->Setup(static_cast<float>(data.hp));
  if (EnemyMovement* movement = entity->Movement()) {
    // Enemies of the main list keep the mover's default speed, unless Behave() sets another.
    if (!isMainList) movement->roaming.speed = data.randomMovementSpeed;
    Behave(*movement, data);
  }
  Arm(*enemy, data);
  return true;
}

// Choice 0 roams around with no path. The others get a path of two points, from where the enemy
// stands to a random place in the top half, taking 2 to 3 seconds; choice 1 then rushes in by
// chance, and what is left chases.
void EnemyManager::Behave(EnemyMovement& movement, const LooseEnemyData& data) {
  const int kind = EnemyUtils::Choose(data.behaviourMovementRate);
  if (kind == 0) return movement.SetupRandom({.range = 0.5f, .speed = data.randomMovementSpeed});
  auto way = std::make_shared<MilionEnemyMovementData>();
  const Vec3 from = movement.object->WorldPosition(), to = UIPosToWorld::RandomHalfTop(0);
  way->points = {{from.x, from.y}, {to.x, to.y}};
  way->duration = Rules().Range(2.f, 3.f);
  way->behaviour = kind == 1 ? MilionBehaviourType::MoveStartAndRandomAndRushIn : MilionBehaviourType::Chase;
  way->rushinChaseRate = data.rushInChaseRate;
  way->movementSpeed = data.randomMovementSpeed;
  way->chaseSpeed = data.rushinChaseSpeed;
  way->chaseTime = data.moveTime;
  movement.MilionSetup(way);
}

void EnemyManager::Arm(SceneObject& enemy, const LooseEnemyData& data) {
  // A rate of 0 or less never arms the enemy; otherwise it stays unarmed when the draw is above
  // the rate. Without an instance of KtEnemyAttackCommon there is nobody to register the attack
  // with.
  if (data.attackRate <= 0 || Rules().Unit() > data.attackRate || !KtEnemyAttackCommon::instanceExists())
    return;
  KtEnemyAttackCommon::EnemyAttackData attack;
  attack.attackType = EnemyUtils::Choose(data.attackTypeRate);
  attack.damage = data.damage;
  attack.wayNumber = data.wayNumber, attack.bulletNumber = data.bulletNumber;
  attack.betweenAngle = data.betweenAngle;
  attack.speed = data.bulletSpeed;
  attack.timeCD = data.attackTimeCD;
  // Starts at a random point of the cooldown, so that a batch does not share one rhythm: a timeCD
  // of 4 gives 1 to 4.
  attack.timeCurrent = Rules().Range(attack.timeCD / 4, attack.timeCD);
  KtEnemyAttackCommon::Instance()->AddEnemyAttack(enemy, attack);
}

// --- A few every so often ---

Routine EnemyManager::SpawnLooseEnemies() {
  while (chapterState != ChapterState::End) {
    co_await Until([this] {
      // Plays() is false once the chapter has ended, so without this test the routine would wait
      // here for good.
      if (chapterState == ChapterState::End) return true;
      const auto* data = durationDataCurrent && durationDataCurrent->autoSpawnData
                             ? &*durationDataCurrent->autoSpawnData
                             : nullptr;
      // Looked up anew at each check, because the current duration can change during the wait. A
      // timeCD of 0 or less turns these batches off. The number alive is tested just here, before
      // a batch: at 399 a batch of 20 still comes whole.
      return Plays() && data && data->timeCD > 0 && Time().time - lastAutoSpawn >= data->timeCD &&
             AllEnemyCount() < kMostAlive;
    });
    if (chapterState == ChapterState::End) co_return;
    lastAutoSpawn = Time().time;
    // Can be dereferenced: the wait ends either with End, handled above, or with a duration that
    // has autoSpawnData.
    const AutoSpawnEnemyData& data = *durationDataCurrent->autoSpawnData;
    const int count = std::max(Rules().Range(data.minEnemy, data.maxEnemy), data.minEnemy);
    // PlaceFor() runs right away for the whole batch, so the effects appear together, and a
    // separate routine brings each enemy.
    for (int i = 0; i < count; ++i) Run(SpawnLooseLater(data, PlaceFor(data)));
  }
}

// `data` is a reference kept across the wait, so the chapter's data must stay where it is until
// the enemy has come.
Routine EnemyManager::SpawnLooseLater(const LooseEnemyData& data, Vec3 at) {
  co_await engine::RealSeconds(kAppears);
  SpawnLoose(data, at, false);
}

// --- Announced waves ---

Routine EnemyManager::SpawnWarning(const WarningTurnElementData& warning, float time) {
  // `time` counts from the moment when EnterDuration() started this routine. The wait for Plays()
  // comes on top, so a warning that falls due while spawning is held back is shown later, not
  // dropped.
  if (time > 0) co_await Seconds(time);
  co_await Until([this] { return Plays(); });
  GameEventManager::TriggerEvent(EventString::ShowNormalWarning);
  co_await Seconds(2);
  // A warning can bring up to three things together: a whole turn, a crowd that is kept up, and a
  // group on set paths.
  if (warning.customTurnData) SpawnTurnEnemy(*warning.customTurnData);
  if (warning.enemyNum > 0) Run(KeepWarningEnemies(warning));
  // Keyed by the address of the warning, so the chapter's data must not be copied or moved after
  // `groups` is filled. A group found here takes the place of the warning's own modelLoadingData.
  if (const auto chosen = groups.find(&warning); chosen != groups.end()) {
    SpawnGroup(warning, *chosen->second);
  } else if (warning.modelLoadingData) {
    SpawnGroup(warning, *warning.modelLoadingData);
  }
}

void EnemyManager::SpawnGroup(const WarningTurnElementData& warning, const SpawnerGroupData& group) {
  for (const MilionEnemyMovementData& way : group.datas) {
    SceneObject* enemy = poolInstance.GetInstance(way.enemyIndex);
    auto* entity = enemy ? enemy->Get<EnemyEntity>() : nullptr;
    if (!entity) continue;
    // A record of its own for each enemy, shared with the entity. The path is copied into it, and
    // hp and damage come from the warning, the same for the whole group.
    auto data = std::make_shared<EnemyData>();
    data->baseData.hp = warning.hp;
    data->baseData.damage = warning.damage;
    data->baseData.skinIndex = way.enemyIndex;
    data->milionEnemyData = way;
    entity->Setup(data);
    entity->SetDropNull();
    // Armed like loose enemies, from the warning's attack values.
    Arm(*enemy, warning);
  }
}

// All at once, then one for each that falls, as long as the wave lasts.
Routine EnemyManager::KeepWarningEnemies(const WarningTurnElementData& warning) {
  for (int i = 0; i < warning.enemyNum; ++i) {
    if (chapterState == ChapterState::End) co_return;
    SpawnLoose(warning, PlaceFor(warning), true);
    // Spreads a large crowd over several frames: with 25 enemies it pauses after the 11th and the
    // 21st.
    if (i >= 1 && i % 10 == 0) co_await Seconds(0.03f);
  }
  // The time starts once the first crowd is complete. A duration of 3 gives six refills, half a
  // second apart.
  float left = warning.duration;
  while (left > 0 && chapterState != ChapterState::End) {
    // `more` turns false when an enemy can't be made. Without it the count would not rise and this
    // loop would never end. The count covers the whole main list, so enemies of a turn fill places
    // of the wave too.
    bool more = true;
    while (more && mainList.Count() < warning.enemyNum) more = SpawnLoose(warning, PlaceFor(warning), true);
    co_await Seconds(0.5f);
    left -= 0.5f;
  }
}

}  // namespace game
