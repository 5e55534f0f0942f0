/*
 * Draws a mini-boss's next attack by weight. Choose first tries the chained follower of the
 * previous attack, else has Draw collect exclusions and roll, and replaces a lost result before
 * Take records it. Until Take overwrites it, next still holds the previous attack, so chains and
 * exclusions must be read before.
 */
#include "game/battle/fight/machine/mini_boss_phase.h"

#include "game/battle/fight/machine/mini_boss_states.h"
#include "game/core/util/random_utility.h"

namespace game::fight {

DESCRIBE(MiniBossPhaseConfig, stateEnterPhase, attackIntervalMinMax, randomExcludePreviousAttack,
         randomExcludeAllPrevAttacks, attackPatternWeights, damageScale, hpScale);

bool MiniBossPhaseConfig::Uses(int attack) const {
  // The range check lets callers pass -1, the value of next before the first attack.
  return attack >= 0 && attack < std::ssize(attackPatternWeights) && attackPatternWeights[attack] > 0;
}

int MiniBossPhaseConfig::GetRandomAttackIndex(const std::set<int>& excluded) const {
  std::vector<float> weights = attackPatternWeights;
  for (const int attack : excluded) {
    // With the flag off the whole set is ignored, lost attacks included, which is why Choose
    // checks the result again.
    if (randomExcludePreviousAttack && Uses(attack)) weights[attack] = 0;
  }
  const int drawn = RandomUtility::GetWeightedRandomIndex(weights);
  return drawn >= 0 ? drawn : static_cast<int>(weights.size()) - 1;
}

float MiniBossPhaseConfig::GetRandomAttackInterval() const { return attackIntervalMinMax.Pick(Rules()); }

void AttackChoice::Take(int attack) {
  next = attack;
  doneThisRound.push_back(attack);
  ++performed;
}

void AttackChoice::Choose(const MiniBossPhaseConfig& phase, const Chains& chains, int attackCount) {
  const int* followUp = chains.Find(next);
  const bool follows = followUp && phase.Uses(*followUp) && !IsLost(*followUp);
  const int attack = follows ? *followUp : Draw(phase, chains, attackCount);
  if (!IsLost(attack)) return Take(attack);
  // Where all are excluded, or nothing is, the draw may end on a lost one. Then any that is left comes.
  std::vector<float> left = phase.attackPatternWeights;
  for (const int one : lost) {
    if (phase.Uses(one)) left[one] = 0;
  }
  Take(RandomUtility::GetWeightedRandomIndex(left));
}

int AttackChoice::Draw(const MiniBossPhaseConfig& phase, const Chains& chains, int attackCount) {
  std::set<int> excluded(lost.begin(), lost.end());
  excluded.insert(next);
  for (const auto& [attack, followUp] : chains) {
    // A follower stays out of the free draw while the attack that leads to it is in the phase.
    if (phase.Uses(attack)) excluded.insert(followUp);
  }
  for (int attack = 0; attack < attackCount; ++attack) {
    if (!phase.Uses(attack)) excluded.insert(attack);
  }
  std::set<int> withRound = excluded;
  if (phase.randomExcludeAllPrevAttacks) withRound.insert(doneThisRound.begin(), doneThisRound.end());
  // With 3 attacks in use, all done and 2 the last, the set holds 3 of 3: the round restarts and 0
  // or 1 may come.
  if (std::ssize(withRound) >= attackCount) {
    doneThisRound.clear();
    withRound = excluded;
  }
  return phase.GetRandomAttackIndex(withRound);
}

}  // namespace game::fight
