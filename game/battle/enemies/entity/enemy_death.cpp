// What happens when an enemy dies.
#include "engine/value/format.h"
#include "game/battle/enemies/attack/kt_gun_common.h"
#include "game/battle/enemies/entity/enemy_entity.h"
#include "game/battle/enemies/level/enemy_utils.h"
#include "game/battle/field/event_names.h"
#include "game/battle/field/kills.h"
#include "game/core/game_event_manager.h"
#include "game/fx/looks/shared_effects.h"

namespace game {

// Every enemy that is killed goes through this, from top to bottom; a boss only when its last phase is over.
void EnemyEntity::Die() {
  // Refused while its parts live; OnChildDie calls Die again once the last is dead, unless the
  // enemy can live without them.
  if (WaitsForChildren()) return;
  const DeathHabits habits = HowItDies();
  if (!habits.isQuiet) ShowDeath();
  // Set before the steps below, so hits that they cause are refused and a second Die ends here.
  if (std::exchange(state, EnemyState::Die) == EnemyState::Die)
    return engine::LogError(engine::Format("Double Die! {0} - {1}", object->name.Text(), object->Id()));
  RaiseItemSkillsWhenEnemyDie();
  // The state is Die by now, so the parent no longer counts this part as alive.
  if (parentEntity) parentEntity->OnChildDie(*this);

  if (habits.endsLater) {
    DropBoosterAction();
  } else {
    onDieAction.Raise();
  }
  OnDieExplosionAction();
  if (countWhenDie) AnnounceKill(*this, object->WorldPosition());  // score, experience, loot, skills
  onDieByKillAction.Raise();
  if (!habits.endsLater) DropBoosterAction();

  // Comes before FinishDeath, which may start a routine of its own for a slower end.
  StopRoutines();
  if (!habits.isQuiet) GameEventManager::TriggerEvent(KtCommonDatas::EnemyDie);
  // Last, since switching the object off clears the record and the listeners used above.
  FinishDeath();
}

void EnemyEntity::ShowDeath() {
  if (!acDie.sound.Empty() || !acDie.randomSounds.empty()) {
    acDie.PlaySound();
  } else if (useDefaultDieSfx) {
    SoundManager::PlaySoundFx("EnemyDie");
  }
  if (!templateDie) return;
  SceneObject& effect = ShowShared(templateDie, object->WorldPosition());
  onSpawnDieObject.Raise(&effect);
}

void EnemyEntity::DropBoosterAction() {
  if (!dropBonusData || dropBonusData->ratio <= 0 || !DropBonus()) return;
  DropBonus()->DropItem(dropBonusData->bonusType, object->WorldPosition(), dropBonusData->ratio);
}

void EnemyEntity::OnDieExplosionAction() {
  // A loose enemy has no record and fires no volley.
  if (!enemyData || !EnemyExtension::IsExpBullet(enemyData->baseData)) return;
  const EnemyBaseData& base = enemyData->baseData;
  KtGunCommon::Instance()->Gun(EnemyExtension::ExpBulletIndex(base), EnemyExtension::ExpBulletNumber(base),
                               EnemyExtension::ExpBulletSpeed(base), static_cast<float>(base.damage),
                               object->WorldPosition(), 0.2f);
}

// --- The parts of a larger enemy ---

bool EnemyEntity::WaitsForChildren() const {
  // IsAnyChildAlive is true for an enemy without parts, so the list must be tested first.
  return !childEntities.empty() && !canDieWithoutChildren && IsAnyChildAlive();
}

void EnemyEntity::OnChildDie(EnemyEntity&) {
  if (!canLiveWithoutChildren && state != EnemyState::Die && !IsAnyChildAlive()) Die();
}

void EnemyEntity::OnChildDisable() {
  if (!childEntities.empty() && !canLiveWithoutChildren && !IsAnyChildAlive() && !IsAnyChildActive())
    object->SetActive(false);
}

// Having no parts counts as alive, so a single enemy is not taken for one that has lost them. An
// empty reference counts as dead.
bool EnemyEntity::IsAnyChildAlive() const {
  return childEntities.empty() ||
         std::any_of(childEntities.begin(), childEntities.end(),
                     [](const auto& child) { return child && child->state != EnemyState::Die; });
}
bool EnemyEntity::IsAnyChildActive() const {
  return childEntities.empty() ||
         std::any_of(childEntities.begin(), childEntities.end(),
                     [](const auto& child) { return child && child->object->IsActive(); });
}

// --- Gone without a kill ---

void EnemyEntity::DisableMoveDone() {
  // No booster, no kill report and no onDieByKillAction here. The state changes first, so a
  // listener's hit does nothing, and both events come before the switch-off that clears them.
  state = EnemyState::Die;
  onDieAction.Raise();
  onDisableAction.Raise();
  StopRoutines();
  object->SetActive(false);
}

}  // namespace game
