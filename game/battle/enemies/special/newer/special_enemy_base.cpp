/*
 * Carries a special enemy through its life and drives the attack component below it. The mover's
 * end of fly-in raises finishFlyIn, on which the attack component reads its stats, plays the
 * transformation and enters an endless cycle of wind-up, attack and cooldown. Setup must have
 * filled statsConfig by then. Routines and timers run side by side, so whatever breaks off an
 * attack has to stop both.
 */
#include "game/battle/enemies/special/newer/special_enemy_base.h"

#include "engine/collision/contact.h"
#include "game/battle/enemies/movement/enemy_movement.h"
#include "game/battle/enemies/special/special_enemy_helper.h"
#include "game/battle/field/ship_facts.h"
#include "game/core/util/random_utility.h"

namespace game {

using engine::Seconds;

DESCRIBE(SpecialEnemyBase, skeleton, attackBase, delayCollideDmg, collideDmgMultiplier, specialIndex);
DESCRIBE(NewSpecialEnemyAttackBase, bulletSpeed, linearShot, idleAnim, transformAnim, ForceEndAttack,
         LocalLinear);

// --- The entity ---

void SpecialEnemyBase::Enabled() {
  EnemyEntity::Enabled();
  ShowEntity();
  allowRotateToPlayer = false;
  nextCollideDmg = 0;
  Movement()->onDoneStartActionExtension.Add(this, [this] { finishFlyIn.Raise(); });
}

void SpecialEnemyBase::Setup(std::shared_ptr<const EnemyData> data,
                             engine::Callback<EnemyEntity*> onDisappeared) {
  // Both reads come before the last line, which moves data away.
  statsConfig = data->baseData.extendDatas;
  attackBase->SetDamage(data->baseData.damage);
  EnemyEntity::Setup(std::move(data), std::move(onDisappeared));
}

void SpecialEnemyBase::Update() {
  if (allowRotateToPlayer) SpecialEnemyHelper::TurnTowards(*object, ShipPosition(), 0.015f);
}

void SpecialEnemyBase::TouchBody(const engine::Contact& contact) {
  if (contact.object.tag != "Player" || !Ship() || engine::Time().time < nextCollideDmg) return;
  // With a delay of 0.25, a touch 0.1 seconds after a hit is ignored. At a multiplier of 0.5,
  // bullets of 10 damage make a body hit of 5.
  nextCollideDmg = engine::Time().time + delayCollideDmg;
  Ship()->TakeHit(collideDmgMultiplier * static_cast<float>(attackBase->GetDamage()));
}

void SpecialEnemyBase::FinishDeath() {
  SoundManager::PlaySoundFx("EnemySpecial_Die", 1);
  object->SetActive(false);
}

float SpecialEnemyBase::PlayAnim(Name name, bool loop, int track) {
  skeleton->Play(name, {.track = track, .loop = loop});
  return skeleton->Length(name);
}

// --- The attack's cycle ---

void NewSpecialEnemyAttackBase::Created() {
  base = object->GetAbove<SpecialEnemyBase>();
  base->finishFlyIn.Add(this, &NewSpecialEnemyAttackBase::FinishFlyIn);
  if (linearShot) linearShot->bulletSpeed = bulletSpeed;
}

void NewSpecialEnemyAttackBase::Disabled() {
  // Routines and timers stop first, so that nothing can switch on again what EndAttack takes back.
  StopRoutines();
  CancelAll();
  if (!engine::App().Closing()) EndAttack();
}

void NewSpecialEnemyAttackBase::SetDamage(int damage) {
  bulletDamage = damage;
  for (ZedoBaseShot* shot : object->AllBelow<ZedoBaseShot>(true)) shot->SetDamage(damage);
}

void NewSpecialEnemyAttackBase::SetupByEditor(const std::vector<int>& values) {
  if (!values.empty()) difficulty = static_cast<SpecialEnemyDifficulty>(std::clamp(values[0], 0, 2));
}

void NewSpecialEnemyAttackBase::FinishFlyIn() {
  Run(Transform());
  const Habits habits = AfterFlyIn();
  if (habits.roams) Roam(true);
  base->SetAllowRotateToPlayer(habits.facesShip);
}

Routine NewSpecialEnemyAttackBase::Transform() {
  const float firstAttackDelay = ReadStats();
  co_await Seconds(base->PlayAnim(transformAnim, false, 0));
  base->PlayAnim(idleAnim, true, 0);
  if (firstAttackDelay > 0) co_await Seconds(firstAttackDelay);
  co_await Cycle();
}

float NewSpecialEnemyAttackBase::ReadStats() {
  const Floats& stats = base->statsConfig;
  // The cast cuts off fractions, so 2.9 still gives 2 and -0.5 gives 0. {7, 2.5} logs a warning
  // and falls back to One but keeps its delay of 2.5; a single value gives One and no delay.
  const bool areSound = stats.size() >= 2 && stats[0] > -1 && stats[0] < 3;
  if (!areSound) engine::LogWarning(Describe() + ": extendDatas need a difficulty from 0 to 2 and a delay");
  difficulty = static_cast<SpecialEnemyDifficulty>(areSound ? static_cast<int>(stats[0]) : 0);
  return stats.size() >= 2 ? stats[1] : 0;
}

Routine NewSpecialEnemyAttackBase::Cycle() {
  while (true) {
    co_await WindUp();
    // The timer started in CoolDown runs on through WindUp and ends only here.
    Cancel(&NewSpecialEnemyAttackBase::LocalLinear);
    co_await Attack();
    co_await CoolDown();
  }
}

Routine NewSpecialEnemyAttackBase::CoolDown() {
  EndAttack();
  if (linearShot && LinearRepeatRate() > 0)
    Every(LinearRepeatRate(), &NewSpecialEnemyAttackBase::LocalLinear, engine::TimeKind::Game, 0);
  co_await Seconds(GetCd());
}

void NewSpecialEnemyAttackBase::ForceEndAttack() {
  // This ends the running cycle as well, so a new one must follow the cooldown. Called during a
  // cooldown, it starts that over.
  StopRoutines();
  CancelAll();
  Run(CoolDownAndCycle());
}

Routine NewSpecialEnemyAttackBase::CoolDownAndCycle() {
  co_await CoolDown();
  co_await Cycle();
}

void NewSpecialEnemyAttackBase::LocalLinear() {
  // At a rate of 0.5 seconds this averages one shot a second.
  if (linearShot && Happens(50)) linearShot->Shot();
}

void NewSpecialEnemyAttackBase::Roam(bool on) {
  if (on) return base->Movement()->StartRandomMove();
  base->Movement()->StopRandomMove();
}

bool NewSpecialEnemyAttackBase::Happens(float percent) { return Rules().Range(0.f, 100.f) <= percent; }

}  // namespace game
