// Matrix Ray's attacks while it is two bodies. They shoot nothing, but tell the bat and the shark what to do.
#include "game/battle/bosses/boss11/bodies.h"

namespace game::bosses {
namespace {

// Hands its damage, speed and difficulty on to both bodies.
class Boss11AttackOfBodies : public EnemyAttackBase {
 public:
  Ref<Boss11Bat> bat;
  Ref<Boss11Shark> shark;

 protected:
  void OnSetUpMetric() override {
    bat->SetUpMetric(damage, speed, difficulty);
    shark->SetUpMetric(damage, speed, difficulty);
  }
};
DESCRIBE(Boss11AttackOfBodies, bat, shark);

// Pairs of attack chains, one for each body at the same time. Each run goes on where the last one ended.
class Boss11AttackCoop : public Boss11AttackOfBodies {
 public:
  struct CoopAttackConfig {
    Attacks batAttacks, sharkAttacks;
    bool batMoveOutsideIfNoAttack = false, sharkMoveOutsideIfNoAttack = false;  // else it moves around
  };
  std::vector<CoopAttackConfig> coopAttacks;
  bool isShuffleAttackSequenceOnStart = false;
  int numAttacksInRound = 1;

  const CoopAttackConfig& CurrentAttack() const { return coopAttacks.at(attackIndexPointer); }

  void SetUp() override {
    Boss11AttackOfBodies::SetUp();
    if (isShuffleAttackSequenceOnStart) Rules().Shuffle(coopAttacks);
  }
  void OnEndPhase() override {  // the bodies are gone by the end of the last phase
    if (bat) bat->OnEndPhase();
    if (shark) shark->OnEndPhase();
  }

 protected:
  Routine StartAttack() override {
    for (int played = 0; played < std::max(numAttacksInRound, 1); ++played) {
      const CoopAttackConfig& pair = CurrentAttack();
      bodiesAtWork = 2;
      Direct(*bat, pair.batAttacks, pair.batMoveOutsideIfNoAttack);
      Direct(*shark, pair.sharkAttacks, pair.sharkMoveOutsideIfNoAttack);
      if (bodiesAtWork > 0) co_await Until([this] { return bodiesAtWork == 0; });
      if (++attackIndexPointer < coopAttacks.size()) continue;
      attackIndexPointer = 0;
      Rules().Shuffle(coopAttacks);
    }
  }

  void CleanUp() override {
    bat->CancelCurrentActions();
    shark->CancelCurrentActions();
  }

 private:
  void Direct(Boss11SeparatedBoss& body, const Attacks& chain, bool leavesIfIdle) {
    if (chain.empty()) {
      leavesIfIdle ? body.MoveOutside() : body.MoveAround();
      --bodiesAtWork;
      return;
    }
    body.StartAttacks(chain, {this, [this, &body] {
                                if (--bodiesAtWork > 0) body.MoveAround();
                              }});
  }

  size_t attackIndexPointer = 0;
  int bodiesAtWork = 0;
};
DESCRIBE(Boss11AttackCoop::CoopAttackConfig, batAttacks, batMoveOutsideIfNoAttack, sharkAttacks,
         sharkMoveOutsideIfNoAttack);
DESCRIBE(Boss11AttackCoop, coopAttacks, isShuffleAttackSequenceOnStart, numAttacksInRound);

// The bat charges a shield for each body. They stay up until a laser or the phase's end breaks them.
class Boss11AttackChargeShield : public Boss11AttackOfBodies {
 public:
  Ref<Boss11BatMovement> batMove;
  Vec2 batChargePosition;  // relative
  SoundFxToPlay sfxStartChargeShield, sfxCreateShield;

 protected:
  Routine StartAttack() override {
    if (bat->IsShieldActive() && shark->IsShieldActive()) co_return;
    shark->MoveAround();
    co_await batMove->MoveToRelatively(batChargePosition);
    const engine::Callback<> charging(this,
                                      [this] { shark->ChargeShield(), sfxStartChargeShield.PlaySound(); });
    const engine::Callback<> charged(this, [this] { shark->CreateShield(), sfxCreateShield.PlaySound(); });
    co_await CalledBack(*this,
                        [&](engine::Callback<> done) { bat->StartCreateShield(charging, charged, done); });
  }

  void OnCanceledAction() override {
    bat->CancelChargeShield();
    shark->CancelChargeShield();
  }
};
DESCRIBE(Boss11AttackChargeShield, batMove, batChargePosition, sfxStartChargeShield, sfxCreateShield);

// The bat calls the shark into the fight.
class Boss11AttackBatCallShark : public EnemyAttackBase {
 public:
  Ref<Boss11BatMovement> batMove;
  Ref<Boss11SharkMovement> sharkMove;
  float delayCall = 2, moveAroundDuration = 3;
  Ref<Effect> vfxBatCall, vfxSharkCall;
  SoundFxToPlay sfxCalling;

 protected:
  Routine StartAttack() override {
    batMove->StartMoveAround();
    co_await Seconds(delayCall);
    sharkMove->SetEnabled(true);
    sharkMove->StartMoveAround();
    PlayIfExisted(vfxBatCall.Get());
    PlayIfExisted(vfxSharkCall.Get());
    sfxCalling.PlaySound();
    co_await Seconds(moveAroundDuration);
  }

  void CleanUp() override {
    batMove->StopMove();
    sharkMove->StopMove();
    StopIfExisted(vfxBatCall.Get());
    StopIfExisted(vfxSharkCall.Get());
  }
};
DESCRIBE(Boss11AttackBatCallShark, batMove, sharkMove, delayCall, moveAroundDuration, vfxBatCall,
         vfxSharkCall, sfxCalling);

}  // namespace
}  // namespace game::bosses
