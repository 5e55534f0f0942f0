/*
 * Lets the general roster tests fight every listed boss through the Contender interface.
 * ContenderFor looks at the entity's type and wraps it in a matching contender; PhasedContender,
 * defined here, serves those built on BossMainEntity. It answers from the boss's live state and
 * configs, so what it says of an attack changes with the phase. Force and Provoke act on the boss,
 * by starting a chain or by lowering its health.
 */
#include "tests/game/battle/fight/roster.h"

#include "game/battle/bosses/framework/boss_main_entity.h"
#include "tests/game/battle/bosses/scripted_contenders.h"

namespace game::fight {
namespace {

// Its attacks go by their place in its attack manager.
struct PhasedContender : Contender {
  using Loop = bosses::EnemyStateLoopShuffleActions;
  Ref<bosses::BossMainEntity> boss;
  // Introductions that Force has already put in a chain. It is never cleared, so each goes ahead
  // of a forced attack once at most in the whole fight.
  std::set<bosses::EnemyAttackBase*> introduced;

  explicit PhasedContender(bosses::BossMainEntity* boss) : boss(boss) {}
  bosses::EnemyAttackManager& Manager() const { return *boss->enemyAttackManager; }
  Ref<bosses::EnemyAttackBase> Attack(int attack) const {
    return Manager().attackMetricModifies[attack].attack;
  }
  // Looked up anew for the current phase. The inside state is dereferenced as a Loop, so a phase
  // built on another kind of state does not fit this contender.
  Loop& Inside() const { return *boss->phaseConfigs[Phase()].stateInsidePhase->As<Loop>(); }
  bool Has(const Loop::MiniPhaseConfig& miniPhase, int attack) const {
    // A copy, so that adding the introduction and the combos leaves the boss's config alone.
    bosses::Attacks all = miniPhase.singleAttacksCanUse;
    all.push_back(miniPhase.introduceAttack);
    for (const auto& combo : miniPhase.comboAttacksCanUse)
      all.insert(all.end(), combo.attacks.begin(), combo.attacks.end());
    return miniPhase.isEnablePhase && std::ranges::count(all, Attack(attack)) > 0;
  }

  int Phases() const override { return static_cast<int>(boss->phaseConfigs.size()); }
  int Phase() const override { return boss->CurrentPhaseIndex(); }
  int Attacks() const override { return static_cast<int>(Manager().attackMetricModifies.size()); }
  // True only inside the phase's attack loop, not in its start or end state.
  bool IsReady() const override { return boss->CurrentState() == &Inside(); }
  bool Performs(int attack) const override { return Manager().CurrentAttack() == Attack(attack).Get(); }
  bool Uses(int attack) const override {
    return std::ranges::any_of(Inside().miniPhaseConfigs, [&](auto& one) { return Has(one, attack); });
  }
  bool MayBeForcedTo(int attack) const override { return Uses(attack); }
  // It may need what the phase's earlier introductions bring.
  void Force(int attack) override {
    bosses::Attacks chain;
    for (const Loop::MiniPhaseConfig& miniPhase : Inside().miniPhaseConfigs) {
      const auto& first = miniPhase.introduceAttack;
      // The forced attack is ruled out before the insert, so it is neither marked as introduced
      // nor queued twice when it is an introduction itself.
      if (first && first != Attack(attack) && introduced.insert(first.Get()).second) chain.push_back(first);
      if (Has(miniPhase, attack)) break;
    }
    chain.push_back(Attack(attack));
    Manager().StartAttacks(chain);
  }
  // Its health falls below a mini-phase's end once that one has shown all it has.
  void Provoke(const std::set<int>& used) override {
    for (const Loop::MiniPhaseConfig& miniPhase : Inside().miniPhaseConfigs) {
      for (int attack = 0; attack < Attacks(); ++attack) {
        // One attack not yet seen ends the walk, so the health never drops past a mini-phase that
        // still has something to show.
        if (Has(miniPhase, attack) && !used.contains(attack)) return;
      }
      EnemyHealth& health = *boss->Health();
      // With 500 health and a break at 0.7 this leaves 349, just under the limit. A break at 0
      // would give -1 and is held at 1, so the boss is never killed here; the outer min keeps the
      // health from rising.
      health.hpCurrent = std::min(health.hpCurrent, std::max(miniPhase.ratioHPBreak * health.hpMax - 1, 1.f));
    }
  }
  void ExpectFitToFight() const override {
    // Only the last phase is checked.
    if (Phase() + 1 < Phases()) return;  // until then others may fight in its place
    EXPECT_TRUE(boss->rend->On()) << "it is invisible";
    EXPECT_TRUE(UIPosToWorld::IsInsideScreen(boss->object->WorldPosition(), -3)) << "it is far away";
    EXPECT_TRUE(std::ranges::any_of(boss->colliderControl->colliders, [](auto& one) { return one->On(); }));
  }
  float SecondsToOpenInARace() const override { return 5; }  // its entrance and the start of its phase
};

}  // namespace

// The order decides: the phased framework first, then the two bosses with contenders of their own.
// Whatever is left must be a MiniBossStateMachine.
std::unique_ptr<Contender> ContenderFor(EnemyEntity& boss) {
  if (auto* phased = boss.As<bosses::BossMainEntity>()) return std::make_unique<PhasedContender>(phased);
  if (auto* wolf = boss.As<bosses::BigBoss1>()) return std::make_unique<bosses::LycarusContender>(wolf);
  if (auto* falcon = boss.As<bosses::RedAssaulterBoss>())
    return std::make_unique<bosses::RedFalconContender>(falcon);
  return std::make_unique<MiniBossContender>(boss.As<MiniBossStateMachine>());
}

// One set of roster tests for each key listed under bosses/, so a new entry there is fought
// without a change here.
INSTANTIATE_TEST_SUITE_P(Chapter, Roster, testing::ValuesIn(AllListed("bosses/")), NameOfListed);

}  // namespace game::fight
