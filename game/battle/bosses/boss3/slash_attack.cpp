// Death Blader cuts across the screen along a warned path, several times in a row. Meanwhile it takes only a
// share of each hit.
#include "game/battle/bosses/boss3/attack_base.h"
#include "game/battle/fight/motion/detach.h"
#include "game/battle/miniboss/faello/slash_choice.h"
#include "game/battle/miniboss/faello/slashes.h"
#include "game/battle/miniboss/shooting/in_turns.h"

namespace game::bosses {
namespace {

// One path: to its start, wind up, cut, swing back.
class Boss3Attack4SlashConfig : public Component {
 public:
  using MovePath = miniboss::MiniBoss003StateAttack1SingleSlashV2::MovePath;

  AnimAssetGroupConfig animAttack;
  Vec2 relativeStartPosition;
  float durationMoveToStartPoint = 1;
  Easing easeMoveToStartPoint = Ease::InOutSine;
  MovePath prepareMove, slashMove, returnMove;
  std::vector<Ref<Effect>> effectNotifyAttacks;
  std::vector<Ref<Trail>> slashTrails;
  Vec2 slashNotifyDirection{0, -1};
  SoundFxToPlay sfxStartPrepare, sfxStartSlash;

  // Must run before StartAttack, which uses the body and the animations stored here. The line may
  // be null, and the path then shows no warning line.
  void Setup(SceneObject& boss, SkeletalAnimManager& animations, Miniboss003LineNotifySlash* line) {
    body = &boss, animManager = &animations, lineNotifySlash = line;
    SetTrails(false);
    boss.SetWorldAngle(0);
  }
  // True from the start of the cut to the end of the swing back. Without a swing back it stays
  // true until StopAttack.
  bool IsSlashing() const { return isSlashing; }

  // Whoever cuts it short, or leaves out the swing back, calls StopAttack.
  Routine StartAttack(bool swingsBack, const ShakingConfig& shake) {
    isSlashing = false;
    const Vec2 start = ScreenPlace(relativeStartPosition);
    // The turn upright runs beside the flight but lasts prepareMove.duration, so the step takes
    // the longer of the two: 1 second for a flight of 1 and a turn of 0.4.
    co_await Owned(
        Sequence()
            .Append(Tween(body).InWorld().MoveTo(start, durationMoveToStartPoint).Ease(easeMoveToStartPoint))
            .Join(Tween(body).InWorld().TurnTo(0, prepareMove.duration).Ease(easeMoveToStartPoint)));

    animManager->PlayAnimGroup(animAttack);
    sfxStartPrepare.PlaySound();
    PlayParticlesGroup(effectNotifyAttacks);
    // The line stands during the wind-up and is hidden as the cut begins.
    if (lineNotifySlash) lineNotifySlash->Show(start, ScreenDirection(slashNotifyDirection));
    shake.StartShake();
    co_await Owned(Move(prepareMove));

    isSlashing = true;
    SetTrails(true);
    sfxStartSlash.PlaySound();
    if (lineNotifySlash) lineNotifySlash->Hide();
    co_await Owned(Move(slashMove));
    SetTrails(false);
    // Leaves isSlashing set and the animation at the cut's speed; StopAttack clears both.
    if (!swingsBack) co_return;

    co_await Owned(Move(returnMove));
    SetAnimSpeed(1);
    isSlashing = false;
  }

  // Sets the resting values whatever stage the path had reached, so the caller need not know how
  // far it got.
  void StopAttack() {
    SetAnimSpeed(1);
    isSlashing = false;
    if (lineNotifySlash) lineNotifySlash->Hide();
    StopParticlesGroup(effectNotifyAttacks);
    SetTrails(false);
  }

 private:
  // Also sets the animation speed, which then holds until the next leg or a reset.
  Tween Move(const MovePath& path) const {
    SetAnimSpeed(path.animSpeed);
    return path.Move(*body, ScreenPlace(path.relativeDestination));
  }
  // The skeleton belongs to the boss, not to this path, so a speed left behind would carry over
  // into its other animations.
  void SetAnimSpeed(float to) const { animManager->Get<Skeleton>()->speed = to; }
  void SetTrails(bool on) const {
    for (const Ref<Trail>& trail : slashTrails) trail->emitting = on;
  }

  Ref<SceneObject> body;
  Ref<SkeletalAnimManager> animManager;
  Ref<Miniboss003LineNotifySlash> lineNotifySlash;  // may be none
  bool isSlashing = false;
};
DESCRIBE(Boss3Attack4SlashConfig, animAttack, relativeStartPosition, durationMoveToStartPoint,
         easeMoveToStartPoint, prepareMove, slashMove, returnMove, effectNotifyAttacks, slashTrails,
         slashNotifyDirection, sfxStartPrepare, sfxStartSlash);

// Each attack plays one combo of slashSequences, taken in turn, and picks a path for each slash by
// the player's place. Tweens of the path move the boss meanwhile, so the mover is switched off
// first and back on at the end or on a cancel.
class Boss3Attack4Slash : public Boss3AttackBase {
 public:
  Ref<Boss3Attack4SlashConfig> leftToRightSlash, rightToLeftSlash, leftStraightDownSlash,
      rightStraightDownSlash, midBottomSlash;
  Ref<Miniboss003LineNotifySlash> lineNotifySlash;
  std::vector<miniboss::SlashAttackSequence> slashSequences;
  ShakingConfig shakeNotifySlash;
  float takedDamageMultiplier = 0.1f;

  void SetUp() override {
    Boss3AttackBase::SetUp();
    Detach(*lineNotifySlash->object, *object);
    // The cut from the bottom middle gets no line, so it is announced without one.
    for (const Ref<Boss3Attack4SlashConfig>& path : Paths())
      path->Setup(*mainTransform, *animManager, path == midBottomSlash ? nullptr : lineNotifySlash.Get());
    // One past the last combo, which CurrentSlashSequence would reject with an exception;
    // NextInTurn has to run before it.
    currentSequenceIndex = static_cast<int>(slashSequences.size());
  }

  // With the default 0.1, a hit of 50 counts as 5.
  float CalculateDamageTaken(float hit) override { return hit * takedDamageMultiplier; }
  const miniboss::SlashAttackSequence& CurrentSlashSequence() const {
    return slashSequences.at(currentSequenceIndex);
  }

 protected:
  Routine StartAttack() override {
    miniboss::NextInTurn(slashSequences, currentSequenceIndex);
    const miniboss::SlashAttackSequence& combo = CurrentSlashSequence();
    // The mover writes the position in its Update, even at rest, and would fight the tweens.
    bossMove->Deactivate();
    aimToPlayerHelper->SetAimForward();
    for (size_t i = 0; i < combo.slashes.size(); ++i) {
      // Clears what a path without a swing back leaves set, before another path takes over.
      if (i > 0) currentSlash->StopAttack();
      // The player's x is read anew for each slash, so a combo follows a ship that changes sides.
      currentSlash = Paths()[miniboss::ChooseSlashPath(combo.slashes[i], TargetPosition().x)];
      // With skipReturnMove and three slashes, the first two go straight on and the third swings
      // back. The last one thus always resets itself, and no StopAttack is needed after the loop.
      const bool swingsBack = !combo.skipReturnMove || i + 1 == combo.slashes.size();
      co_await currentSlash->StartAttack(swingsBack, shakeNotifySlash);
    }
    // Activate also makes the present place the resting point; without that the mover would pull
    // the boss back to where it rested before the slashes.
    bossMove->Activate();
    co_await bossMove->MoveToArea(MovePosition::CENTER);
  }

  void OnCanceledAction() override {
    bossMove->Activate();
    if (currentSlash) currentSlash->StopAttack();
    animManager->DoIdle();
  }

 private:
  // The order matters: the number from ChooseSlashPath is an index into this array.
  std::array<Ref<Boss3Attack4SlashConfig>, 5> Paths() const {
    return {leftToRightSlash, rightToLeftSlash, leftStraightDownSlash, rightStraightDownSlash,
            midBottomSlash};
  }

  Ref<Boss3Attack4SlashConfig> currentSlash;
  int currentSequenceIndex = -1;
};
DESCRIBE(Boss3Attack4Slash, leftToRightSlash, rightToLeftSlash, leftStraightDownSlash, rightStraightDownSlash,
         midBottomSlash, lineNotifySlash, slashSequences, shakeNotifySlash, takedDamageMultiplier);

}  // namespace
}  // namespace game::bosses
