/*
 * Runs the cycle of a skill: wait for the cooldown, perform one attack as a routine, finish, wait
 * again. Update starts attacks through TriggerSkill, and FinishSkill or CancelSkill ends them;
 * isPerformingSkill keeps two from overlapping. SetLevel caches the numbers by level, and the
 * run's modifiers are applied when a number is asked for. SetUp has to come first, since the rest
 * relies on the references it stores.
 */
#include "game/battle/survivor/skills/skill_control.h"

#include "game/battle/player/player.h"
#include "game/core/util/random_utility.h"

namespace game {

DESCRIBE(SurvivorTriggeredControl, cooldownPerLevel, isCalculateCooldownFromSkillFinished, atkPerLevel,
         numWavesPerLevel, isSimulateEvolvedOnSuper);
DESCRIBE(SurvivorWeaponControlAbstract, rarity, delayBetweenWavesPerLevel);
DESCRIBE(SkillControlWeaponGunAbstract, delayBetweenWavePerLevel, animSpeedPerLevel, isUseAnimEvent,
         delayTriggerAltEvent, attackExitTimeout);

void SurvivorSkillControlAbstract::SetUp(const ActiveSkill& skill, BattleAnalyzer& analyzer,
                                         GameplaySurvivorStatsAndBuffs& stats, PlayerModelControl& model) {
  activeSkillSO = &skill;
  battleAnalyzer = &analyzer;
  gameplaySurvivorStats = &stats;
  playerModelControl = &model;
  // Needed before SetLevel, which records the starting level in it.
  statisticData = SurvivorGameplayStatistic::Instance()->GetActiveSkillStatisticData(skill);
  OnSetUp();
  SetLevel(1);
}

Vec2 SurvivorSkillControlAbstract::Aim(Vec2 from, const SceneObject* target) {
  const Vec2 way = target ? Normalized(target->WorldPosition().XY() - from) : Vec2();
  // Also covers a target at the very same spot, where the difference has no direction.
  return way == Vec2() ? Vec2(0, 1) : way;
}

// --- Numbers ---

float SurvivorTriggeredControl::Damage() const {
  // atk is a factor, not an amount: with base damage 10 and atk 1.5, and no modifiers, the result
  // is 15.
  return gameplaySurvivorStats->BaseDamage.ModifiedValue() *
         gameplaySurvivorStats->AllSkillAtkModifier.ApplyModifier(atk);
}

float SurvivorTriggeredControl::Cooldown() const {
  return gameplaySurvivorStats->AllSkillCooldownModifier.ApplyModifier(baseCooldown);
}

float SurvivorTriggeredControl::CooldownProgress() const {
  // With a cooldown of 2 seconds and 0.5 left, this gives 0.75. It passes 1 once the attack is
  // overdue.
  return 1 - static_cast<float>(nextTimeTriggerSkill - engine::Time().time) / Cooldown();
}

void SurvivorTriggeredControl::SetLevel(int newLevel) {
  // Cancel while atk still holds the old value, because the cancelled attack is recorded with it.
  if (isPerformingSkill) CancelSkill();
  level = newLevel;
  // At and Count read the curves at Level(), so in super mode these may be the numbers of level 6
  // while level itself stays as it was.
  baseCooldown = At(cooldownPerLevel);
  numWaves = Count(numWavesPerLevel);
  atk = At(atkPerLevel);
  statisticData->RecordStartLevel(newLevel);
  OnLevelChanged();
}

void SurvivorTriggeredControl::EnterSuperMode() {
  isInSuperMode = true;
  // The same level again, but the flag has changed what Level() returns, so the cached numbers
  // must be read anew. This also cancels a running attack.
  SetLevel(level);
  nextTimeTriggerSkill = engine::Time().time + Rules().Range(0.1f, 0.5f);
}

void SurvivorTriggeredControl::ExitSuperMode() {
  isInSuperMode = false;
  SetLevel(level);
}

// --- Attacks ---

void SurvivorTriggeredControl::StartAutoTriggerSkill() {
  isAutoTriggerSkill = true;
  nextTimeTriggerSkill = engine::Time().time + Rules().Range(0.8f, 1.2f);
}

void SurvivorTriggeredControl::Update() {
  // The due time is not moved while the character's attacks are disabled, so an overdue skill
  // fires on the first update after that.
  if (!isAutoTriggerSkill || isPerformingSkill || engine::Time().time <= nextTimeTriggerSkill) return;
  const bool isHalted = Player::Exists() && Player::Instance()->AttackComp->IsDisabled();
  if (!isHalted) TriggerSkill();
}

void SurvivorTriggeredControl::TriggerSkill(engine::Callback<> finished) {
  onFinished = std::move(finished);
  if (!isCalculateCooldownFromSkillFinished) nextTimeTriggerSkill = engine::Time().time + Cooldown();
  // Set before Run, since FinishSkill ignores an attack that is not marked as running.
  isPerformingSkill = true;
  // Stores the totals of the previous attack, whose shots may have gone on hitting after it
  // finished, and clears them for this one.
  RecordAttack();
  Run(Perform());
}

Routine SurvivorTriggeredControl::Perform() {
  co_await OnTriggerSkill();
  FinishSkill();
}

void SurvivorTriggeredControl::FinishSkill() {
  // Lets a control finish early: the later call from Perform then finds the flag down and does
  // nothing.
  if (!std::exchange(isPerformingSkill, false)) return;
  OnFinishedSkill();
  // Emptied before the call, so a callback that triggers the skill again can leave a new callback
  // in place.
  std::exchange(onFinished, {})();
  if (isCalculateCooldownFromSkillFinished) nextTimeTriggerSkill = engine::Time().time + Cooldown();
}

// Neither OnFinishedSkill nor the callback runs, and the due time is left alone. Where the
// cooldown counts from the finish, an automatic skill is therefore due again at once.
void SurvivorTriggeredControl::CancelSkill() {
  isPerformingSkill = false;
  // Hits made so far are recorded before the launched objects are taken back.
  RecordAttack();
  StopRoutines();
  ReturnAllInFlight();
  ResetStatistic();  // what was cut short in its flight does not count
}

void SurvivorTriggeredControl::RecordAttack() {
  if (IsPrevAttackHaveStatisticData())
    statisticData->RecordShoot(countTotalDamage, countTotalHits, countTotalKills, atk);
  ResetStatistic();
}

// --- Weapons ---

void SurvivorWeaponControlAbstract::OnSetUp() {
  // Written once, so the rarity has to be set before SetUp for the statistics to carry it.
  statisticData->extDataString["Rarity"] = engine::NameOf(rarity);
  weaponModel = object->GetBelow<WeaponModelAbstract>();
  if (weaponModel) playerModelControl->AddWeapon(*weaponModel);
}

void SurvivorWeaponControlAbstract::SetRarity(WeaponRarity to) {
  rarity = to;
  OnRarityChanged();
}

void SurvivorWeaponControlAbstract::Destroyed() {
  // Comes before the early return, so that launched objects are taken back even if no model was
  // ever added.
  SurvivorTriggeredControl::Destroyed();
  if (engine::App().Closing() || !playerModelControl || !weaponModel) return;
  playerModelControl->StopSwordSlash();
  playerModelControl->RemoveWeapon(*weaponModel);
}

}  // namespace game
