/*
 * Takes a special enemy from its arrival to its death. Enabling the entity enables its first
 * attack, which then listens for the stats that Setup sends through the config. The end of the
 * fly-in changes the state to Idle, and only in Idle does the cooldown run and start attacks. A
 * death ends in DelayStateEffect, which deactivates the object last.
 */
#include "game/battle/enemies/special/older/special_enemy.h"

#include "engine/input/input.h"
#include "game/app/game_manager.h"
#include "game/battle/enemies/movement/enemy_movement.h"
#include "game/fx/shake.h"

namespace game {

DESCRIBE(SpecialEnemyAttackController);
DESCRIBE(SpecialEnemyMovement);
DESCRIBE(SpecialEnemyStatsConfig);
DESCRIBE(SpecialEnemy, specialEnemyMovement, enemyAnimation, skeletalAnimation, specialIndex, playerLayer);

bool SpecialEnemyKeyWentDown() {
#ifdef STARVEIL_DEV
  return engine::Input::Get().KeyWentDown("A");
#else
  return false;
#endif
}

// --- Beside the entity ---

void SpecialEnemyAttackController::Created() {
  for (auto* attack : object->AllBelow<SpecialEnemyAttackBase>(true)) listOfAttacks.emplace_back(attack);
}

void SpecialEnemyMovement::Enabled() {
  if (IsTestEnemyScene()) Run(BeginWithoutRecord());
  Get<game::EnemyMovement>()->onDoneStartActionExtension.Add(this, &SpecialEnemyMovement::StartAttackLogic);
}

Routine SpecialEnemyMovement::BeginWithoutRecord() {
  // Gives Setup a tick to bring a record; only without one does the enemy fly in by itself.
  co_await engine::NextTick();
  if (!Get<SpecialEnemy>()->enemyData) BeginMovement();
}

void SpecialEnemyMovement::BeginMovement() {
  engine::Tween(object)
      .MoveBy({0, -5}, 2)
      .Ease(engine::Ease::Linear)
      .OnEnd(this, &SpecialEnemyMovement::StartAttackLogic);
}

void SpecialEnemyMovement::StartAttackLogic() {
  auto* enemy = Get<SpecialEnemy>();
  // It may have been killed during the fly-in, and Idle would bring it back to life.
  if (enemy->state == EnemyState::Die) return;
  // Names the base class because this class's own BeginMovement is the fly-in, which would end
  // here again.
  enemy->ChangeState(EnemyState::Idle, {this, [this] { older::EnemyMovement::BeginMovement(); }});
}

void SpecialEnemyStatsConfig::SetDataFromConfig(const Floats& stats) {
  // Two, because TakeStats reads stats[0] and CommonStats stats[1]. A record that is too short is
  // replaced as a whole, not filled up: 2 values for an attack with 3 of its own bring the
  // defaults.
  size_t needed = 2;
  for (const auto& attack : Get<SpecialEnemyAttackController>()->listOfAttacks)
    needed = std::max(needed, attack->OwnStats());
  if (stats.size() < needed) engine::LogWarning(Describe() + ": too few extendDatas, so it takes its own");
  EnemyStatsConfig::SetDataFromConfig(stats.size() < needed ? defaults : stats);
}

void SpecialEnemyStatsConfig::InvokeMainAction() {
  Get<SpecialEnemy>()->loadStatsCompleted.Raise(getStatsFromConfig);
}

// --- The entity ---

void SpecialEnemy::Enabled() {
  Enemy::Enabled();
  ShowEntity();
  EnableFirstAttack();
  onDieAction.Add(this, &SpecialEnemy::SpecialDie);
}

void SpecialEnemy::EnableFirstAttack() {
  if (auto* attack = object->GetBelow<SpecialEnemyAttackBase>(true)) attack->SetEnabled(true);
}

void SpecialEnemy::Update() {
  if (state != EnemyState::Die && SpecialEnemyKeyWentDown()) Die();
}

void SpecialEnemy::Setup(std::shared_ptr<const EnemyData> data,
                         engine::Callback<EnemyEntity*> onDisappeared) {
  Enemy::Setup(data, std::move(onDisappeared));
  // Comes before SetStats, because the attacks pass Damage() on to their shots when the stats
  // arrive.
  Controller().SetDamage(data->baseData.damage);
  auto* config = Get<EnemyStatsConfig>();
  config->SetDataFromConfig(data->baseData.extendDatas);
  config->SetStats();
}

void SpecialEnemy::CommonStats(const Floats& stats) {
  Enemy::CommonStats(stats);
  Controller().startDelayAttack = stats[1];
}

void SpecialEnemy::SpecialDie() {
  DoShakeCamera(0);
  SoundManager::PlaySoundFx("EnemySpecial_Die", 1);
}

// A dying enemy first waits for its tween, such as the egg layer's dive, and returns early so that
// the callback isn't called twice. A frozen one goes back to Idle only if it is still frozen after
// 3 seconds, since it can die meanwhile.
Routine SpecialEnemy::DelayStateEffect(engine::Callback<> callback, engine::RunningTween tween) {
  if (state == EnemyState::Die) {
    if (tween.Running()) co_await tween;
    callback();
    DieSEffect();
    object->SetActive(false);
    co_return;
  }
  if (state == EnemyState::Freeze) {
    co_await engine::Seconds(3);
    if (state == EnemyState::Freeze) state = EnemyState::Idle;
  } else if (state == EnemyState::Idle) {
    if (enemyAnimation) enemyAnimation->PlayAnim("idle");
    if (skeletalAnimation) {
      skeletalAnimation->ClearAllAnim();
      skeletalAnimation->PlayAnim("idle", {.loop = true});
    }
    EnableFirstAttack();
  }
  callback();
}

// --- The attack's cycle ---

bool SpecialEnemyAttackBase::IsEmpowerSkill() {
  const Ref<GameManager> choice = GameManager::Instance();
  return choice->trialModePlay != TrialModePlay::NORMAL || choice->modePlay == GamePlayMode::Heroic ||
         choice->modePlay == GamePlayMode::PVP;
}

void SpecialEnemyAttackBase::Enabled() {
  specialEnemy->loadStatsCompleted.Add(this, &SpecialEnemyAttackBase::TakeStats);
}

void SpecialEnemyAttackBase::TakeStats(const Floats& stats) {
  attackCdOri = stats[0];
  attackCd = specialEnemy->Controller().startDelayAttack;
  allowAttack = true;
  // Comes last, since an attack may use the values above: the shield raiser sets its shot timer to
  // half of attackCdOri.
  SpecialStats(stats);
}

void SpecialEnemyAttackBase::Update() {
  if (!IsIdle()) return;
  attackCd -= engine::Time().delta;
  if (attackCd <= 0 && allowAttack) StartAttack();
}

// allowAttack is off for the whole attack, or Update would start a second one. The cooldown counts
// from the attack's end: 3 seconds of attack and a cooldown of 6 put the starts 9 seconds apart.
Routine SpecialEnemyAttackBase::AttackAndRearm() {
  allowAttack = false;
  co_await Attack();
  allowAttack = true;
  attackCd = attackCdOri;
}

// Stopping the routines can cut an attack off halfway, so ResetToDefaults has to undo what it had
// switched on. allowAttack stays false until the next TakeStats.
void SpecialEnemyAttackBase::Disabled() {
  StopRoutines();
  allowAttack = false;
  if (engine::App().Closing()) return;
  specialEnemy->loadStatsCompleted.RemoveOwner(this);
  ResetToDefaults();
}

float SpecialEnemyAttackBase::Animate(Name state) {
  specialEnemy->enemyAnimation->PlayAnim(state);
  return specialEnemy->enemyAnimation->Length(state);
}

void SpecialEnemyAttackBase::HoldStill(bool hold) {
  specialEnemy->specialEnemyMovement->allowMove = !hold;
  if (hold) return specialEnemy->Movement()->StopRandomMove();
  specialEnemy->Movement()->StartRandomMove();
}

}  // namespace game
