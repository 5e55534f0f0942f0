// Death Blader's two ways to shoot: curved fans from the side that covers the ship best, and a rain.
#include "game/battle/bosses/boss3/attack_base.h"

namespace game::bosses {

DESCRIBE(Boss3AttackBase, bossMove, aimToPlayerHelper);

namespace {

// The common course of both attacks: a derived StartAttack awaits PlayWaves, which calls the
// derived Wave as often as the difficulty asks. The derived class starts the effects itself, and
// waits out delayAfterAllWaveAttack itself.
class Boss3WavesAttack : public Boss3AttackBase {
 public:
  int baseNumOfWaves = 5;  // times the difficulty
  float delayBetweenWave = 0, delayAfterAllWaveAttack = 0;
  std::vector<Ref<Effect>> vfxlAttackings;

 protected:
  virtual Routine Wave() = 0;

  Routine PlayWaves() {
    // At difficulty 1.4 the default 5 becomes 7 waves; a difficulty of 0 still gives one.
    const int waves = std::max(Rounded(difficulty * static_cast<float>(baseNumOfWaves)), 1);
    for (int wave = 0; wave < waves; ++wave) {
      // The delay lies between waves only, with none before the first or after the last.
      if (wave > 0) co_await Scaled(delayBetweenWave);
      co_await Wave();
    }
    Relax();
  }
  void OnCanceledAction() override {
    Relax();
    aimToPlayerHelper->SetAimTarget();
    // Makes the present place the resting point; otherwise the boss would glide on after the
    // cancel.
    bossMove->Stop();
  }

 private:
  void Relax() {
    StopParticlesGroup(vfxlAttackings);
    animManager->DoIdle();
  }
};
DESCRIBE(Boss3WavesAttack, baseNumOfWaves, delayBetweenWave, delayAfterAllWaveAttack, vfxlAttackings);

// Each wave chooses its config anew from where the ship is at that moment, flies over if the side
// changes, and fires on the trigger of that config's animation.
class Boss3Attack1CurvedBullet : public Boss3WavesAttack {
 public:
  struct AttackConfig {
    MovePosition positionEnum = MovePosition::CENTER;  // where it fires from
    SkeletalCustomEventsSequenceListener shotEventHandler;
    Ref<MiniBossShooterBase> shooter;
    Vec2 anchorLineWeight{0, 1}, directionLineWeight{0, -1};  // the line that it covers best; relative

    // The inverse of the squared distance to that line.
    float Weight(Vec2 ship) const {
      constexpr float kNearest = 0.01f;
      // The direction may have any length, since the projection below divides by its square.
      const Vec2 direction = ScreenPlace(directionLineWeight), way = ship - ScreenPlace(anchorLineWeight);
      const float along = Dot(way, direction);
      // Pythagoras: the squared way less its part along the line. For a way of (3, 4) and a
      // direction of (0, -2), along is -8, so 25 - 64 / 4 = 9 and the weight is 1/9. The floor
      // keeps a ship on the line from dividing by zero and caps the weight at about 10000.
      return 1 / std::max(LengthSquared(way) - along * along / LengthSquared(direction), kNearest * kNearest);
    }
  };

  std::vector<AttackConfig> allAttackConfigs;
  float attackSelectionVariance = 1;  // 0: all are equally likely; above 1 the choice sharpens
  float delayBeforeEnterAttack = 0;
  SoundFxToPlay sfxStart;

  void SetUp() override {
    Boss3WavesAttack::SetUp();
    for (const AttackConfig& config : allAttackConfigs) SetUpShooter(*config.shooter);
  }

 protected:
  Routine StartAttack() override {
    PlayParticlesGroup(vfxlAttackings);
    sfxStart.PlaySound();
    // Forgets the side of the previous run, so that the first wave flies to its area even if the
    // same side is chosen again; other attacks may have moved the boss since.
    currentPosition.reset();
    co_await Scaled(delayBeforeEnterAttack);
    co_await PlayWaves();
    co_await Scaled(delayAfterAllWaveAttack);
  }

  Routine Wave() override {
    // This points into allAttackConfigs, so the vector must not grow or shrink while the pointer
    // is in use.
    currentAttackConfig = &ChooseConfig();
    // Stores the new side and compares the old one with it. An empty currentPosition differs from
    // each side, while two waves from the same side fire without a flight between them.
    if (std::exchange(currentPosition, currentAttackConfig->positionEnum) !=
        currentAttackConfig->positionEnum) {
      aimToPlayerHelper->SetAimForward();
      co_await bossMove->MoveToArea(*currentPosition);
    }
    aimToPlayerHelper->SetAimTarget();
    co_await TriggerOnce(currentAttackConfig->shotEventHandler, {this, &Boss3Attack1CurvedBullet::Fire});
  }

  void OnCanceledAction() override {
    Boss3WavesAttack::OnCanceledAction();
    // There is no config yet if the cancel comes during the delay before the very first wave.
    if (currentAttackConfig) currentAttackConfig->shooter->StopShoot();
  }

 private:
  // Nothing waits for the pattern here: the wave ends with the listener's animation.
  void Fire() { Shoot(*currentAttackConfig->shooter); }

  AttackConfig& ChooseConfig() {
    std::vector<float> weights;
    float mean = 0;
    for (const AttackConfig& config : allAttackConfigs) {
      weights.push_back(config.Weight(TargetPosition()));
      mean += weights.back() / static_cast<float>(allAttackConfigs.size());
    }
    // Stretches the weights around their mean. Weights 1 and 3 have the mean 2: a variance of 0
    // makes them 2 and 2, 1 leaves them alone, 2 gives 0 and 4, and 3 would give -1 and 5, where
    // the negative one is cut to 0.
    for (float& weight : weights) weight = std::max(mean + (weight - mean) * attackSelectionVariance, 0.f);
    return allAttackConfigs.at(RandomUtility::GetWeightedRandomIndex(weights));
  }

  std::optional<MovePosition> currentPosition;
  AttackConfig* currentAttackConfig = nullptr;
};
DESCRIBE(Boss3Attack1CurvedBullet::AttackConfig, positionEnum, shotEventHandler, shooter, anchorLineWeight,
         directionLineWeight);
DESCRIBE(Boss3Attack1CurvedBullet, allAttackConfigs, attackSelectionVariance, delayBeforeEnterAttack,
         sfxStart);

// Shoots while gliding from side to side, or from the center. It borrows the mover's pace for
// this, so each way out of the attack has to hand it back through RestorePace.
class Boss3Attack2BulletRain : public Boss3WavesAttack {
 public:
  Ref<MiniBossShooterBase> shooter;
  AnimAssetGroupConfig animPrepare, animShooting;
  float prepareDuration = 1;
  SoundFxToPlay sfxPrepare;
  bool isMoveLeftRight = true;                                    // else it shoots from the center
  float overrideMoveSpeed = 1, overrideAdditiveYPerDistance = 0;  // of its mover, while it lasts

  void SetUp() override {
    Boss3WavesAttack::SetUp();
    SetUpShooter(*shooter);
  }

 protected:
  Routine StartAttack() override {
    // Saved and replaced before the first wait, so that a cancel at any later point finds the
    // values to restore, and before the first move, since the mover reads its pace when a move
    // starts.
    origin = Pace{std::exchange(bossMove->moveSpeed, overrideMoveSpeed),
                  std::exchange(bossMove->additivePositionYPerDistance, overrideAdditiveYPerDistance)};
    PlayParticlesGroup(vfxlAttackings);
    if (!isMoveLeftRight) co_await bossMove->MoveToArea(MovePosition::CENTER);
    co_await PlayAnimAndWait(animPrepare, prepareDuration, &sfxPrepare);
    animManager->PlayAnimGroup(animShooting);
    co_await PlayWaves();
    RestorePace();
    co_await Scaled(delayAfterAllWaveAttack);
  }

  Routine Wave() override {
    // The pattern starts before the move and runs alongside it. When gliding, the arrival ends the
    // wave and StopShoot cuts off what is left of the pattern; from the center, the pattern itself
    // sets the length.
    const RunningRoutine pattern = Shoot(*shooter);
    if (isMoveLeftRight) {
      aimToPlayerHelper->SetAimForward();
      // From CENTER the first way is LEFT, then RIGHT, then LEFT. After three waves the next
      // attack thus begins with RIGHT.
      currentPosition = currentPosition == MovePosition::LEFT ? MovePosition::RIGHT : MovePosition::LEFT;
      co_await bossMove->MoveToArea(currentPosition);
    } else {
      co_await pattern;
    }
    aimToPlayerHelper->SetAimTarget();
    shooter->StopShoot();
  }

  void OnCanceledAction() override {
    Boss3WavesAttack::OnCanceledAction();
    RestorePace();
    shooter->StopShoot();
  }

 private:
  struct Pace {
    float moveSpeed, additiveYPerDistance;
  };
  void RestorePace() {
    // An empty origin means that the pace was already handed back, as when a cancel comes in the
    // wait after the waves.
    if (!origin) return;
    bossMove->moveSpeed = origin->moveSpeed;
    bossMove->additivePositionYPerDistance = origin->additiveYPerDistance;
    origin.reset();
  }

  std::optional<Pace> origin;
  MovePosition currentPosition = MovePosition::CENTER;  // kept from attack to attack
};
DESCRIBE(Boss3Attack2BulletRain, shooter, animPrepare, animShooting, prepareDuration, sfxPrepare,
         isMoveLeftRight, overrideMoveSpeed, overrideAdditiveYPerDistance);

}  // namespace
}  // namespace game::bosses
