// Faello's combos of slashes. Nothing hurts it from the start of a sweep until it is back.
#include "game/battle/fight/machine/mini_boss_state_attack.h"
#include "game/battle/fight/motion/detach.h"
#include "game/battle/miniboss/faello/slash_choice.h"
#include "game/battle/miniboss/faello/slashes.h"
#include "game/battle/miniboss/shooting/in_turns.h"

namespace game::miniboss {
namespace {

using namespace engine;
using namespace fight;

// On entry the state takes the next combo, and Attack() performs its slashes one after another.
// Each slash moves the boss itself; this class chooses which one runs, whether it flies back, and
// stops it.
class MiniBoss003StateAttack1 : public MiniBossStateAttack {
 public:
  using Slash = MiniBoss003StateAttack1SingleSlashV2;

  Ref<Slash> leftToRightSlash, rightToLeftSlash, midBottomSlash, rightStraightDownSlash,
      leftStraightDownSlash;
  Ref<Miniboss003LineNotifySlash> lineNotifySlash;
  Ref<ZedoBaseShot> shooter;        // fires during each sweep; may be none
  float bulletDamageScale = 0.25f;  // of the boss's own damage, whatever the phase
  std::vector<SlashAttackSequence> slashSequences;
  // The camera shakes at each wind-up.
  float vibrateDuration = 0.25f, vibrateStrength = 0.15f, delayVibrate = 0.1f;
  int vibrateVibrato = 20;

  MiniBoss003StateAttack1() { raisesStartAttack = false; }

  void SetUp(MiniBossStateMachine& boss) override {
    MiniBossStateAttack::SetUp(boss);
    Detach(*lineNotifySlash->object, *object);
    for (const auto& slash :
         {leftToRightSlash, rightToLeftSlash, rightStraightDownSlash, leftStraightDownSlash})
      slash->Setup(boss, lineNotifySlash.Get(), shooter.Get());
    // No warning line for the middle slash; it warns with its particles alone.
    midBottomSlash->Setup(boss, nullptr, shooter.Get());
    // Past the end until OnStateEnter() has chosen: CurrentSlashSequence() has nothing to return
    // before the first entry.
    currentSequenceIndex = static_cast<int>(slashSequences.size());
  }

  void OnStateEnter() override {
    // Combo and bullet damage are set ahead of the base class's entry, so they are in place when
    // the attack begins.
    NextInTurn(slashSequences, currentSequenceIndex);
    if (shooter) shooter->damage = bulletDamageScale * static_cast<float>(context->BaseDamage());
    MiniBossStateAttack::OnStateEnter();
  }

  const SlashAttackSequence& CurrentSlashSequence() const { return slashSequences.at(currentSequenceIndex); }

  float CalculateDamage(float damage) override {
    return currentSlash && currentSlash->IsSlashing() ? 0 : damage;
  }

 protected:
  Routine Attack() override {
    const SlashAttackSequence& combo = CurrentSlashSequence();
    // Death is checked between slashes; it does not break off the one under way here.
    for (size_t i = 0; i < combo.slashes.size() && context->state != EnemyState::Die; ++i) {
      // A slash that did not fly back has left its own animation speed on the skeleton; stopping
      // it restores 1 before the next begins.
      if (currentSlash) currentSlash->StopAttack();
      currentSlash = Choose(combo.slashes[i]);
      // With skipReturnMove a combo of three stays out after slashes 0 and 1 and returns after 2,
      // where i + 1 is 3. Without it each slash returns.
      const bool fliesBack = !combo.skipReturnMove || i + 1 == combo.slashes.size();
      co_await currentSlash->StartAttack(fliesBack, {this, &MiniBoss003StateAttack1::ShakeScreen});
    }
  }

  void CleanUp() override {
    // Emptied before the stop, so CalculateDamage() lets damage through again from here on.
    if (currentSlash) std::exchange(currentSlash, nullptr)->StopAttack();
    TurnUpright();  // it may have been cut short while it leant
  }

 private:
  Ref<Slash> Choose(SlashType type) const {
    // The order must match the numbers of ChooseSlashPath(), with left straight down before right,
    // unlike the fields above. The ship's place is read anew for each slash, so MATCH_PLAYER
    // follows it through a combo.
    return std::array{leftToRightSlash, rightToLeftSlash, leftStraightDownSlash, rightStraightDownSlash,
                      midBottomSlash}[ChooseSlashPath(type, TargetPosition().x)];
  }

  void ShakeScreen() {
    TessarCameraExtension::ShakePosition(
        nullptr, {delayVibrate, vibrateDuration, vibrateStrength, vibrateVibrato}, {.randomness = 360});
  }

  Ref<Slash> currentSlash;
  int currentSequenceIndex = -1;
};
DESCRIBE(MiniBoss003StateAttack1, leftToRightSlash, rightToLeftSlash, midBottomSlash, rightStraightDownSlash,
         leftStraightDownSlash, lineNotifySlash, shooter, bulletDamageScale, slashSequences, vibrateDuration,
         vibrateStrength, vibrateVibrato, delayVibrate);

}  // namespace
}  // namespace game::miniboss
