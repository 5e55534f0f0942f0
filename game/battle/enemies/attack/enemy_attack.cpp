/*
 * Times an enemy's attacks and passes each due one to the shared KtEnemyAttackCommon queue. Either
 * the current path or a random periodic setting fills in the request, and Update counts down to
 * it. An element's skill runs beside this as a routine, holding attacks back while it moves the
 * enemy.
 */
#include "game/battle/enemies/attack/enemy_attack.h"

#include "game/battle/enemies/level/enemy_utils.h"
#include "game/battle/enemies/movement/enemy_movement.h"

namespace game {

DESCRIBE(EnemyAttack, damage, expDamage, forceToDieFX, RotateToShip);

void EnemyAttack::Created() { movement = Get<EnemyMovement>(); }

void EnemyAttack::Disabled() {
  // Clears what the last life set, so a reused enemy starts without an attack. A skill move cut
  // short would otherwise leave isBlockAttack on.
  mode = Mode::None;
  next = 0;
  isBlockAttack = false;
  element = ElementEnemy::None;
  elementSkill = nullptr;
  onElementSkill.Clear();
  if (forceToDieFX) forceToDieFX->SetActive(false);
}

void EnemyAttack::RotateToShip() { movement->RotateToShip(); }
engine::Routine EnemyAttack::ResetRotation(float delay) {
  co_await engine::Seconds(std::clamp(delay, 0.2f, 0.75f));
  movement->ResetRotation(0.15f);
}

void EnemyAttack::SetFireAllPath(const Floats& vars) {
  // A periodic attack outranks paths until Disabled resets the mode.
  if (mode == Mode::ByChance) return;
  mode = Mode::None;
  const int code = EnemyExtension::WholeAt(vars, 0);
  if (code < 1 || code > 4) return;
  const auto at = [&](size_t i) { return EnemyExtension::At(vars, i); };
  const auto whole = [&](size_t i) { return EnemyExtension::WholeAt(vars, i); };
  float first = 0;
  if (code == 2) {
    request = {{KtEnemyAttackCommon::Target, damage, 1, whole(1), 0, std::trunc(at(2))}, std::trunc(at(3))};
    every = at(4);
    // In a list of six values the first delay is the last, at index 5; from eight on it is read at
    // index 7.
    first = at(std::min<size_t>(7, vars.size() - 1));
  } else {
    const int type = code == 1 ? KtEnemyAttackCommon::Linear : KtEnemyAttackCommon::LinearAtShip;
    request = {{type, damage, whole(1), whole(2), whole(3), at(5)}, 1, at(4)};
    every = at(6);
    first = at(7);
  }
  mode = Mode::AlongPath;
  // A first delay of 1 and a cooldown of 2 fire after 1 to 3 seconds. Shorter lists for codes 1
  // and 3 keep the countdown of the path before.
  if (code == 2 || vars.size() >= 8) next = first + Rules().Range(0.f, every);
}

void EnemyAttack::SetRandomAttackInfo(float timeCD, int wayNumber, int bulletNumber, float bulletSpeed) {
  if (timeCD <= 0) return;
  mode = Mode::ByChance;
  every = timeCD;
  next = Rules().Range(0.f, timeCD);
  request = {{KtEnemyAttackCommon::Linear, damage, wayNumber, bulletNumber, 10, bulletSpeed}, 1, 1};
}

void EnemyAttack::Update() {
  if (mode == Mode::None) return;
  // Runs on while attacks are blocked, so one that came due meanwhile fires as soon as the block
  // ends.
  next -= engine::Time().delta;
  if (next > 0 || isBlockAttack || engine::Time().Paused()) return;
  next = every;
  // A cooldown of 4 gives pauses of 2 to 6 seconds.
  if (mode == Mode::ByChance) next += Rules().Range(-every / 2, every / 2);
  KtEnemyAttackCommon::Instance()->AddAtkFromAtkToQueue(*object, request);
}

// --- Elements ---

void EnemyAttack::SetElementAction(ElementEnemy newElement, const Floats& datas, IElement* skill) {
  if (newElement == ElementEnemy::None || newElement == ElementEnemy::Ice) return;  // ice acts when it breaks
  element = newElement;
  elementDatas = datas;
  elementSkill = skill;
  if (movement) movement->onStartRandomMoveAction.Add(this, &EnemyAttack::BeginElementSkill);
}

void EnemyAttack::BeginElementSkill() {
  // Roaming can begin again while the skill's loop runs; the check keeps it to one loop.
  if (!usesElement.Running()) usesElement = Run(UseElement());
}

engine::Routine EnemyAttack::UseElement() {
  const auto number = [this](size_t i) { return EnemyExtension::At(elementDatas, i); };
  // Fire has its cooldown first in the list, the other elements second.
  const float cooldown = number(element == ElementEnemy::Fire ? 0 : 1);
  if (cooldown <= 0) co_return;
  const float later = element == ElementEnemy::Lightning ? number(3) : 0;
  co_await engine::Seconds(later + Rules().Range(0.f, cooldown));
  while (true) {
    onElementSkill.Raise();
    if (element == ElementEnemy::Fire) {
      if (elementSkill) elementSkill->SkillAction();
    } else {
      isBlockAttack = true;
      if (element == ElementEnemy::Lightning) {
        co_await movement->FlyStraightMove(number(0), number(2) == 1);
      } else {
        co_await movement->GoToShip(number(0));
      }
      isBlockAttack = false;
    }
    // Counted from the end of the skill's move, not from its start.
    co_await engine::Seconds(cooldown);
  }
}

}  // namespace game
