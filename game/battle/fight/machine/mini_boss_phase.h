// A phase of a mini-boss, and how the next attack is chosen in it. Attacks go by their number in the boss's
// list.
#pragma once

#include <set>

#include "engine/object/math_values.h"
#include "engine/object/scene_object.h"

namespace game::fight {

class MiniBossStateEnterPhase;

struct MiniBossPhaseConfig {
  engine::Ref<MiniBossStateEnterPhase> stateEnterPhase;
  engine::FloatRange attackIntervalMinMax{1, 2};  // seconds of moving before an attack
  bool randomExcludePreviousAttack = true;        // off: by weights alone
  bool randomExcludeAllPrevAttacks = false;       // every attack once before any comes again
  std::vector<float> attackPatternWeights;        // 0: not in this phase
  float damageScale = 1, hpScale = 1;

  bool Uses(int attack) const;
  // With all of them excluded it is the last one.
  int GetRandomAttackIndex(const std::set<int>& excluded) const;
  float GetRandomAttackInterval() const;
};

// Remembers what came, and chooses what comes next.
class AttackChoice {
 public:
  using Chains = engine::OrderedMap<int, int>;  // an attack, and the one that must follow it

  int next = -1;          // once it is over, the previous one
  std::vector<int> lost;  // attacks whose required objects are gone

  void BeginPhase() { performed = 0; }
  bool IsFirstOfPhase() const { return performed == 0; }
  bool IsLost(int attack) const { return std::ranges::find(lost, attack) != lost.end(); }
  void Take(int attack);
  // -1 if the phase has no attack left.
  void Choose(const MiniBossPhaseConfig& phase, const Chains& chains, int attackCount);

 private:
  int Draw(const MiniBossPhaseConfig& phase, const Chains& chains, int attackCount);

  int performed = 0;
  std::vector<int> doneThisRound;
};

}  // namespace game::fight
