// Faello's combos of slashes. Nothing hurts it from the start of a sweep until it is back.
#include "game/battle/fight/machine/mini_boss_state_attack.h"
#include "game/battle/fight/motion/detach.h"
#include "game/battle/miniboss/faello/slashes.h"
#include "game/battle/miniboss/shooting/in_turns.h"

namespace game::miniboss {
namespace {

using namespace engine;
using namespace fight;

enum class SlashType {
  LEFT_DOWN_TO_RIGHT,
  RIGHT_DOWN_TO_LEFT,
  RANDOM_DIAGONAL,
  LEFT_STRAIGHT_DOWN,
  RIGHT_STRAIGHT_DOWN,
  RANDOM_STRAIGHT_DOWN,
  RANDOM_ATTACK_BOTTOM_RIGHT,
  RANDOM_ATTACK_BOTTOM_LEFT,
  RANDOM_SIDE,
  BOTTOM_MID,
  RANDOM_ALL,
  MATCH_PLAYER
};
ENUM_NAMES(SlashType, LEFT_DOWN_TO_RIGHT, RIGHT_DOWN_TO_LEFT, RANDOM_DIAGONAL, LEFT_STRAIGHT_DOWN,
           RIGHT_STRAIGHT_DOWN, RANDOM_STRAIGHT_DOWN, RANDOM_ATTACK_BOTTOM_RIGHT, RANDOM_ATTACK_BOTTOM_LEFT,
           RANDOM_SIDE, BOTTOM_MID, RANDOM_ALL, MATCH_PLAYER);

struct SlashAttackSequence {
  bool skipReturnMove = false;  // it flies back only after the last one
  std::vector<SlashType> slashes;
};
DESCRIBE(SlashAttackSequence, skipReturnMove, slashes);

class MiniBoss003StateAttack1 : public MiniBossStateAttack {
 public:
  using Slash = MiniBoss003StateAttack1SingleSlashV2;

  Ref<Slash> leftToRightSlash, rightToLeftSlash, midBottomSlash, rightStraightDownSlash,
      leftStraightDownSlash;
  Ref<WarningLine> lineNotifySlash;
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
    midBottomSlash->Setup(boss, nullptr, shooter.Get());
    currentSequenceIndex = static_cast<int>(slashSequences.size());
  }

  float CalculateDamage(float damage) override {
    return currentSlash && currentSlash->IsSlashing() ? 0 : damage;
  }

 protected:
  Routine Attack() override {
    const SlashAttackSequence& combo = NextInTurn(slashSequences, currentSequenceIndex);
    if (shooter) shooter->damage = bulletDamageScale * static_cast<float>(context->BaseDamage());
    for (size_t i = 0; i < combo.slashes.size() && context->state != EnemyState::Die; ++i) {
      if (currentSlash) currentSlash->StopAttack();
      currentSlash = Choose(combo.slashes[i]);
      const bool fliesBack = !combo.skipReturnMove || i + 1 == combo.slashes.size();
      co_await currentSlash->StartAttack(fliesBack, {this, &MiniBoss003StateAttack1::ShakeScreen});
    }
  }

  void CleanUp() override {
    if (currentSlash) std::exchange(currentSlash, nullptr)->StopAttack();
    TurnUpright();  // it may have been cut short while it leant
  }

 private:
  Ref<Slash> Choose(SlashType type) const {
    using enum SlashType;
    const auto either = [this](SlashType one, SlashType other, float chance = 0.5f) {
      return Choose(Rules().Range(0.f, 1.f) < chance ? one : other);
    };
    switch (type) {
      case LEFT_DOWN_TO_RIGHT:
        return leftToRightSlash;
      case RIGHT_DOWN_TO_LEFT:
        return rightToLeftSlash;
      case LEFT_STRAIGHT_DOWN:
        return leftStraightDownSlash;
      case RIGHT_STRAIGHT_DOWN:
        return rightStraightDownSlash;
      case BOTTOM_MID:
        return midBottomSlash;
      case RANDOM_DIAGONAL:
        return either(LEFT_DOWN_TO_RIGHT, RIGHT_DOWN_TO_LEFT);
      case RANDOM_STRAIGHT_DOWN:
        return either(LEFT_STRAIGHT_DOWN, RIGHT_STRAIGHT_DOWN);
      case RANDOM_ATTACK_BOTTOM_RIGHT:
        return either(LEFT_DOWN_TO_RIGHT, RIGHT_STRAIGHT_DOWN);
      case RANDOM_ATTACK_BOTTOM_LEFT:
        return either(RIGHT_DOWN_TO_LEFT, LEFT_STRAIGHT_DOWN);
      case RANDOM_SIDE:
        return either(RANDOM_DIAGONAL, RANDOM_STRAIGHT_DOWN);
      case RANDOM_ALL:
        return either(BOTTOM_MID, RANDOM_SIDE, 0.2f);
      case MATCH_PLAYER:
        return Choose(TargetPosition().x > 0 ? RANDOM_ATTACK_BOTTOM_RIGHT : RANDOM_ATTACK_BOTTOM_LEFT);
    }
    return currentSlash;
  }

  void ShakeScreen() {
    TessarCameraExtension::ShakePosition(nullptr,
                                         {delayVibrate, vibrateDuration, vibrateStrength, vibrateVibrato});
  }

  Ref<Slash> currentSlash;
  int currentSequenceIndex = -1;
};
DESCRIBE(MiniBoss003StateAttack1, leftToRightSlash, rightToLeftSlash, midBottomSlash, rightStraightDownSlash,
         leftStraightDownSlash, lineNotifySlash, shooter, bulletDamageScale, slashSequences, vibrateDuration,
         vibrateStrength, vibrateVibrato, delayVibrate);

}  // namespace
}  // namespace game::miniboss
