/*
 * Schedules a drone's two attacks by absolute due times and feeds their totals into the run's
 * statistics. OnSetUp takes an anchor and wires the attacks, SetLevel hands them the acting level,
 * and StartAutoTriggerSkill sets the first due times. From then on Update starts at most one
 * attack a tick, trying the special one first, and the end callbacks set the next due times.
 */
#include "game/battle/skills/drones/survivor_drone_control.h"

#include "game/core/util/random_utility.h"

namespace game::skills {

using engine::Time;

DESCRIBE(SurvivorDroneMoveControl);
DESCRIBE(SurvivorDroneControl, levelStartAllowPerformSpecial, cooldownNormalPerLevel, cooldownSpecialPerLevel,
         isSimulateEvolvedOnSuper, animManager, moveControl, isLookToTarget, attackNormal, attackSpecial);

Vec2 SurvivorDroneMoveControl::LookDirection() const {
  return SurvivorSkillControlAbstract::Aim(object->WorldPosition().XY(), isLookToTarget && battleAnalyzer
                                                                             ? battleAnalyzer->TargetEnemy()
                                                                             : nullptr);
}

// --- Coming and going ---

void SurvivorDroneControl::OnSetUp() {
  // The point is reserved for this drone until OnBeforeDestroy hands it back.
  moveControl->moveAnchor = followAnchor = &playerModelControl->UseDronePoint();
  object->SetWorldPosition(followAnchor->WorldPosition());
  object->SetAngle(0);
  moveControl->battleAnalyzer = battleAnalyzer;
  moveControl->ResetMove();
  for (SurvivorDroneAttackBase* attack : Attacks()) attack->SetUp(*battleAnalyzer, *gameplaySurvivorStats);
  animManager->DoIdle();
  canAttack = true;
}

void SurvivorDroneControl::OnBeforeDestroy() {
  // Destroyed comes here too, so this can run twice; the anchor cleared below makes the second run
  // do nothing.
  if (playerModelControl && followAnchor) playerModelControl->UnUseDronePoint(*followAnchor);
  followAnchor = nullptr;  // another drone may have the point before this one is destroyed
}

std::vector<SurvivorDroneAttackBase*> SurvivorDroneControl::Attacks() const {
  std::vector attacks{attackNormal.Get(), attackSpecial.Get()};
  // Either attack may be unset, so empty ones are dropped and callers can dereference what they
  // get.
  std::erase(attacks, nullptr);
  return attacks;
}

// --- Levels ---

void SurvivorDroneControl::SetLevel(int newLevel) {
  // Breaks off the running attack first, so that none goes on across two levels.
  CancelSkill();
  level = newLevel;
  // Passes Level() and not newLevel: in a super mode that simulates evolution, a drone of level 3
  // attacks at MAX_LEVEL, while the statistics still record 3.
  for (SurvivorDroneAttackBase* attack : Attacks()) attack->UpdateLevel(Level());
  statisticData->RecordStartLevel(newLevel);
  OnLevelChanged();
}

void SurvivorDroneControl::EnterSuperMode() {
  isInSuperMode = true;
  // Setting the same level again pushes the changed Level() into the attacks.
  SetLevel(level);
  // Has to follow SetLevel, since the end callback of an attack cancelled there writes these times
  // too. The special attack is due well before the normal one, so super mode opens with it if the
  // level allows and an enemy is detected.
  nextTimeCanAttackNormal = Time().time + 1;
  nextTimeCanAttackSpecial = Time().time + Rules().Range(0.1f, 0.5f);
}

void SurvivorDroneControl::ExitSuperMode() {
  CancelSkill();  // its cooldown is still that of the super mode
  isInSuperMode = false;
  SetLevel(level);
}

// --- Cooldowns ---

float SurvivorDroneControl::CooldownNormal() const {
  return gameplaySurvivorStats->AllDroneSkillCooldownModifier.ApplyModifier(
      GetCooldownNormalByLevel(Level()));
}
float SurvivorDroneControl::CooldownSpecial() const {
  return gameplaySurvivorStats->AllDroneSkillCooldownModifier.ApplyModifier(
      GetCooldownSpecialByLevel(Level()));
}

float SurvivorDroneControl::NormalCooldownProgress() const {
  // With a cooldown of 4 seconds and 1 second left this is 1 - 1/4 = 0.75; once 2 seconds overdue
  // it is 1.5.
  return 1 - static_cast<float>(nextTimeCanAttackNormal - Time().time) / CooldownNormal();
}
float SurvivorDroneControl::SpecialCooldownProgress() const {
  return 1 - static_cast<float>(nextTimeCanAttackSpecial - Time().time) / CooldownSpecial();
}

// --- Attacks ---

void SurvivorDroneControl::StartAutoTriggerSkill() {
  isAutoTriggerSkill = true;
  // The first normal attack comes after about a second whatever its cooldown is, the special one
  // only after a full cooldown.
  nextTimeCanAttackNormal = Time().time + Rules().Range(0.8f, 1.2f);
  nextTimeCanAttackSpecial = Time().time + CooldownSpecial();
}

void SurvivorDroneControl::Update() {
  if (!isAutoTriggerSkill || !canAttack || IsPerformingAnyAttack()) return;
  // Only the special attack needs a detected enemy. If it is due and there is none, the normal
  // attack still gets its turn below.
  if (attackSpecial && Level() >= levelStartAllowPerformSpecial && Time().time > nextTimeCanAttackSpecial &&
      battleAnalyzer->IsDetectAnyEnemy()) {
    StartSpecialAttack();
  } else if (attackNormal && Time().time > nextTimeCanAttackNormal) {
    StartNormalAttack();
  }
}

// An attack is recorded only when it starts again, so that late bullets count too.
void SurvivorDroneControl::StartNormalAttack() {
  SurvivorDroneAttackBase& attack = *attackNormal;
  if (attack.IsPrevAttackHaveStatisticData()) {
    statisticData->RecordShoot(attack.countTotalDamage, attack.countTotalHits, attack.countTotalKills,
                               attack.CurrentAtk());
  }
  // One callback serves both the finish and the cancel, so a cancelled attack costs its full
  // cooldown as well.
  const engine::Callback<> ended(this, &SurvivorDroneControl::OnAttackNormalEnd);
  attack.StartAttack(ended, ended);
}

void SurvivorDroneControl::StartSpecialAttack() {
  if (attackSpecial->IsPrevAttackHaveStatisticData()) RecordSpecialStatistic();
  const engine::Callback<> ended(this, &SurvivorDroneControl::OnAttackSpecialEnd);
  attackSpecial->StartAttack(ended, ended);
}

void SurvivorDroneControl::OnAttackNormalEnd() {
  animManager->DoIdle();
  // Movement and looking go back to their state between attacks, whichever way the attack ended.
  moveControl->isEnableMoveLerp = true;
  moveControl->isLookToTarget = isLookToTarget;
  nextTimeCanAttackNormal = Time().time + CooldownNormal();
}

void SurvivorDroneControl::OnAttackSpecialEnd() {
  // Restarts the normal cooldown as well, so the next normal attack waits its full time from here.
  OnAttackNormalEnd();
  nextTimeCanAttackSpecial = Time().time + CooldownSpecial();
}

void SurvivorDroneControl::CancelSkill() {
  for (SurvivorDroneAttackBase* attack : Attacks()) attack->CancelAttack();
}

void SurvivorDroneControl::ForceAttackSpecial() {
  // Must come before the due time is set, because the callback of a cancelled special attack would
  // move it a whole cooldown ahead. The time lies one tick back since Update asks for strictly
  // later.
  CancelSkill();
  nextTimeCanAttackSpecial = Time().time - engine::Clock::kTick;
}

void SurvivorDroneControl::RecordSpecialStatistic() {
  const SurvivorDroneAttackBase& attack = *attackSpecial;
  statisticData->RecordDamageAndKills(attack.countTotalDamage, attack.countTotalKills);
  auto& numbers = statisticData->extDataFloat;
  // Counts the new sample before the averages divide by the number.
  const auto samples = static_cast<float>(++statisticData->extDataInt[STATISTIC_KEY_AVG_SPECIAL_NUM_SAMPLE]);
  const auto average = [&](const char* key, float latest) {
    // Running mean without a stored list: an average of 10 over two samples and a latest value of
    // 16 give 10 + 6 / 3 = 12.
    numbers[key] += (latest - numbers[key]) / samples;
  };
  numbers[STATISTIC_KEY_SUM_SPECIAL_DAMAGE] += attack.countTotalDamage;
  numbers[STATISTIC_KEY_SUM_SPECIAL_KILL] += static_cast<float>(attack.countTotalKills);
  average(STATISTIC_KEY_AVG_SPECIAL_COUNT_DAMAGE, attack.countTotalDamage);
  average(STATISTIC_KEY_AVG_SPECIAL_COUNT_HIT, static_cast<float>(attack.countTotalHits));
}

}  // namespace game::skills
