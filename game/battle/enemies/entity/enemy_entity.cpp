/*
 * Carries an enemy from its level record to its return to the pool. Setup stores the record, lists
 * the enemy, and passes its path to the movement and its hit points to the health. Hits come in
 * through TakedDamage, by way of EnemyTakedDamage where there is one, and TakedDamageOnEntity
 * tells the listeners before it lowers the health. Pushes, slows and freezes go to
 * EnemyMovementJob. Disabled clears the record and the listeners, so nothing may count on them
 * after it.
 */
#include "game/battle/enemies/entity/enemy_entity.h"

#include "engine/collision/contact.h"
#include "engine/tween/tween.h"
#include "game/battle/enemies/attack/kt_enemy_attack_common.h"
#include "game/battle/enemies/damage/enemy_taked_damage.h"
#include "game/battle/enemies/damage/gameplay_environment_effect.h"
#include "game/battle/enemies/entity/enemy_health.h"
#include "game/battle/enemies/level/enemy_utils.h"
#include "game/battle/enemies/movement/enemy_movement.h"
#include "game/battle/enemies/movement/enemy_movement_job.h"
#include "game/battle/enemies/spawn/enemy_manager.h"
#include "game/battle/field/hit.h"
#include "game/battle/field/ship_facts.h"
#include "game/core/play_area.h"
#include "game/core/util/geometry.h"

namespace game {

DESCRIBE(EnemyEntity, enemyType, enemyIndex, weight, dieType, countWhenDie, acDie, useDefaultDieSfx,
         templateDie, onSpawnDieObject, rend, coll, customInteractiveWithShip, onCollEvent, parentEntity,
         childEntities, canLiveWithoutChildren, canDieWithoutChildren, childIndex, Die, ShowEntity,
         HideEntity, EnableBlockDamage, DisableBlockDamage, RaiseSkillsWhenEnemyTakedDmg);

// --- Its life ---

void EnemyEntity::Created() {
  health = Get<EnemyHealth>();
  movement = Get<EnemyMovement>();
  takedDamage = Get<EnemyTakedDamage>();
  // Explosion() overwrites dieType, so Disabled needs the template's value to restore it.
  ownDieType = dieType;
}

void EnemyEntity::Enabled() { state = EnemyState::Idle; }

void EnemyEntity::Disabled() {
  // The manager may already be gone when a battle is torn down; onMainList names the list the
  // enemy was put on.
  if (listed && EnemyManager::instanceExists())
    EnemyManager::Instance()->RemoveInsideObjectRuntimeList(*object, onMainList);
  listed = false;
  if (halfHpEffectGO) halfHpEffectGO->SetActive(false);
  object->SetAngle(0);
  onDieAction.Clear();
  onDieByKillAction.Clear();
  onDisableAction.Clear();
  onAttackedAction.Clear();
  onAttackedAction2.Clear();
  if (parentEntity) parentEntity->OnChildDisable();
  // Emptied before the call, so it is told once. The record is cleared afterwards, so the callback
  // can still read it.
  std::exchange(disappeared, {})(this);
  enemyData.reset();
  bossData.reset();
  dropBonusData.reset();
  dropEquipmentData.reset();
  dieType = ownDieType;
  isBlockDamage = isBlockForce = false;
  nextBodyDamage = 0;
  state = EnemyState::Idle;
}

int EnemyEntity::EnemyID() const {
  return enemyData ? EnemyUtils::GetEnemyID(*enemyData) : EnemyUtils::GetEnemyID(enemyType, enemyIndex);
}

void EnemyEntity::Setup(std::shared_ptr<const EnemyData> data, engine::Callback<EnemyEntity*> onDisappeared) {
  enemyData = std::move(data);
  disappeared = std::move(onDisappeared);
  // Read from enemyData, as data is empty after the move.
  const EnemyBaseData& base = enemyData->baseData;
  AddToEnemyList(enemyData->isAddToEnemyList);
  if (const auto& path = enemyData->movementData) {
    object->SetWorldPosition(path->originPos);
    // Path and record go together, so the path's owner stays alive while the movement uses it.
    if (movement) movement->GetDataFrom({enemyData, &*path});
  } else if (const auto& mass = enemyData->milionEnemyData) {
    if (!mass->points.empty()) object->SetWorldPosition(mass->points[0]);
    if (movement) movement->MilionSetup({enemyData, &*mass});
  }
  if (health) health->Setup(static_cast<float>(base.hp));
  entityDamageBase = base.damage;
  SetDropBonusData(base.dropRatio, base.dropType);
}

void EnemyEntity::AddToEnemyList(bool isMain) {
  if (enemyType == EnemyType::None || !EnemyManager::instanceExists()) return;
  listed = true, onMainList = isMain;
  EnemyManager::Instance()->AddToObjectRuntimeList(*object, isMain);
}

bool EnemyEntity::IsAttackByJob() const {
  return KtEnemyAttackCommon::instanceExists() && KtEnemyAttackCommon::Instance()->Has(*object);
}

// --- Hits ---

bool EnemyEntity::IsCanTakeDamage() const {
  // Tests the top edge alone: an enemy still above the screen cannot be hit.
  return object->WorldPosition().y < UIPosToWorld::Get().yMax && !IsBlockDamage() && state != EnemyState::Die;
}

float EnemyEntity::TakedDamage(float damage) {
  return takedDamage ? takedDamage->TakedDamage(damage) : TakedDamageOnEntity(damage);
}

float EnemyEntity::TakedDamage(float damage, Vec3 worldPositionHit, float critRatio,
                               const engine::Callback<SceneObject*>& onTargetKilled,
                               const IDamageSourceInfo* damageSource) {
  if (takedDamage)
    return takedDamage->TakedDamage(damage, worldPositionHit, critRatio, onTargetKilled, damageSource);
  if (!IsCanTakeDamage()) return 0;
  damage = TakeDamageUtility::ApplyCritAndShowDamageText(damage, critRatio, worldPositionHit);
  TakedDamageOnEntity(damage);
  if (state == EnemyState::Die) onTargetKilled(object);
  return damage;
}

float EnemyEntity::TakedDamageOnEntity(float damage) {
  if (state == EnemyState::Die || IsBlockDamage()) return 0;
  // A listener may take it out of the game: what is left then belongs to no life of its.
  const LifeRef<EnemyEntity> thisLife = this;
  // Taken before the listeners run, as the enemy may be back in its pool afterwards.
  const Vec3 at = object->WorldPosition();
  onAttackedAction.Raise();
  onAttackedAction2.Raise(damage);
  // A life ended by a listener counts as a death, and the health is then left alone.
  bool died = !thisLife;
  if (thisLife && health) {
    health->DecreaseHp(damage);
    died = !thisLife || state == EnemyState::Die;
  }
  if (GameplayEnvironmentEffect::IsExistInstance())
    GameplayEnvironmentEffect::Instance()->OnEnemyTakedDamage(*this, at, damage, died);
  return damage;
}

void EnemyEntity::RaiseSkillsWhenEnemyTakedDmg() {
  if (!IsDead() && !IsBlockDamage() && HitModifiers().KillsAtOnce(*this)) Die();
}

float EnemyEntity::HealthRatio() const {
  // Overkill gives 0 rather than a negative share, and an enemy without health counts as full.
  return health && health->hpMax > 0 ? std::max(0.f, health->hpCurrent / health->hpMax) : 1;
}

float EnemyEntity::HpMax() const { return health ? health->hpMax : 0; }

void EnemyEntity::TouchBody(const engine::Contact& contact) {
  if (customInteractiveWithShip || contact.object.tag != "Player" || !Ship()) return;
  // Contact arrives through both Touched and Touching; this lets through at most ten hits a
  // second.
  if (engine::Time().time < nextBodyDamage) return;
  auto* body = Get<IGetDamage>();
  if (!body) return;
  nextBodyDamage = engine::Time().time + 0.1;
  onCollEvent.Raise();
  // Ramming costs one and a half times the body's damage: 20 becomes 30.
  RamShip(static_cast<float>(body->GetDamage()) * 1.5f);
}

// --- Pushed, slowed, frozen ---

void EnemyEntity::ApplyForce(Vec2 force, float forceDuration) {
  if (forceDuration > 0.005f) AddForce(force, forceDuration);
}

void EnemyEntity::AddForce(Vec2 force, float duration) {
  // A weight of 0 must stop here, before the division below. The comparison relies on the order of
  // EnemyType: kinds after Captain are not pushed.
  if (weight == 0 || isBlockForce || enemyType > EnemyType::Captain || !EnemyMovementJob::instanceExists())
    return;
  const float share = enemyType == EnemyType::Normal ? 1 : 0.5f;
  // With force 6 and weight 2 a Normal enemy gets 3, a Captain 1.5.
  EnemyMovementJob::Instance()->AddForce(*object, force * (share / weight), duration);
}

void EnemyEntity::AddSlow(float ratio, float duration) {
  if (enemyType <= EnemyType::Captain && EnemyMovementJob::instanceExists())
    EnemyMovementJob::Instance()->Slow(*object, duration, ratio);
}

void EnemyEntity::AddFreeze(float duration) {
  if (enemyType != EnemyType::Normal || !EnemyMovementJob::instanceExists()) return;
  EnemyMovementJob::Instance()->Freeze(*object, duration);
  // The job handles the movement, this call the look; the base version does nothing.
  Freeze(duration);
}

engine::RunningTween EnemyEntity::TweenRotateToTarget(Vec3 target, float time, engine::Ease ease) {
  const float angle = MathExtension::AngleDownTo((target - object->WorldPosition()).XY());
  return engine::Tween(object).TurnTo(angle, time).Ease(ease);
}

void EnemyEntity::HandleMovementData(engine::Routine next) {
  // Two routines at once would move the object against each other.
  movementRoutine.Stop();
  movementRoutine = Run(std::move(next));
}

void EnemyEntity::Show(bool on) {
  // Only drawing and collision change: the object stays active, so its routines run on.
  if (rend) rend->SetEnabled(on);
  if (coll) coll->SetEnabled(on);
}

}  // namespace game
