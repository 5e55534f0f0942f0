// Cosmic Rider's two races. Both begin with slams of its front wheel; then it crosses the field along warned
// lanes, or sprints after the ship in curves.
#include "engine/draw/properties.h"
#include "game/battle/bosses/boss13/fly.h"
#include "game/battle/bosses/framework/enemy_attack_base.h"
#include "game/battle/fight/motion/detach.h"

namespace game::bosses {
namespace {

// The lane of a run. It glows by "_Emission", and its times hold at any speed.
class Boss13RacingLineNotify : public Component {
 public:
  Ref<Line> line;
  float emissiveOnShow = 1, durationShow = 0.5f, durationHide = 0.25f;
  Easing easeShow = Ease::Linear, easeHide = Ease::OutSine;
  SoundFxToPlay sfxStartShowNotify;

  // Must run before the first Show, which glows up from whatever emission the line has.
  void SetUp() {
    line->own.Set("_Emission", 0.f);
    SwitchOff();
  }
  // Turns the lane's up axis along the direction: straight down, (0, -1), is half a turn from
  // upright. The tween is returned so a caller can wait for the full glow or go on at once.
  RunningTween Show(Vec2 position, Vec2 direction) {
    object->SetActive(true);
    object->SetWorldPosition(Vec3(position));
    object->SetWorldAngle(AngleOf(direction) - 90);
    PlaySoundOnStartShow();
    return currentTween = Glow(emissiveOnShow, durationShow).Ease(easeShow);
  }
  void Hide() {
    // The object stays on until the glow has faded, and goes off at the tween's end.
    currentTween = Glow(0, durationHide).Ease(easeHide).OnEnd(this, &Boss13RacingLineNotify::SwitchOff);
  }
  void PlaySoundOnStartShow() { sfxStartShowNotify.PlaySound(); }

 private:
  Tween Glow(float to, float seconds) {
    // Ended first, so that two tweens don't write the emission at the same time.
    currentTween.End();
    return Tween(line).To(MaterialFloat("_Emission"), to, seconds);
  }
  void SwitchOff() { object->SetActive(false); }

  RunningTween currentTween;
};
DESCRIBE(Boss13RacingLineNotify, line, emissiveOnShow, durationShow, durationHide, easeShow, easeHide,
         sfxStartShowNotify, PlaySoundOnStartShow);

// What both races share: the warm-up, the slams, a drive at constant units a second, and the scale
// on damage taken. The races lower that scale when they set off, and CleanUp puts it back.
class Boss13RacingAttack : public BossAttackGeneral {
 public:
  Ref<Boss13MoveFly> bossMove;
  AnimAssetGroupConfig animPrepare, animRun, animSlam;
  float delayPrepare = 0, durationPrepare = 1;
  std::vector<Ref<Effect>> vfxsRacing;
  std::vector<Ref<Trail>> trailsRacing;
  SoundFxToPlay sfxStartPrepare, sfxSlam;
  Name nameEventShot;  // of animSlam
  Ref<Effect> vfxSlam;
  Vec2 returnPositionRelative;

  // A scale of 0 lets nothing through, and 0.1 turns a hit of 20 into 2.
  float CalculateDamageTaken(float hit) override { return hit * takeDamageScale; }

 protected:
  // The effects and trails it turns on last through all the runs, until the way home or a cancel
  // turns them off.
  Routine Prepare() {
    PlayParticlesGroup(vfxsRacing);
    SwitchTrails(true);
    sfxStartPrepare.PlaySound();
    co_await Scaled(durationPrepare);
  }

  // Returns the count for the caller to await. The callback holds the shooter by reference, so the
  // shooter has to live until the last slam.
  Outcome Slam(int times, MiniBossShooterBase& shooter) {
    animManager->PlayAnimGroup(animSlam);
    return CountShots({nameEventShot}, times, {this, [this, &shooter](int) {
                                                 PlayIfExisted(vfxSlam.Get());
                                                 sfxSlam.PlaySound();
                                                 Shoot(shooter);
                                               }});
  }

  void SwitchTrails(bool on) const {
    for (const Ref<Trail>& trail : trailsRacing) {
      // Cleared both ways: switching on starts without an old streak, and switching off removes
      // the tail at once.
      trail->Clear();
      trail->emitting = on;
    }
  }

  // Runs for each 1.0 of difficulty, rounded up; one at least.
  int Rounds(int eachDifficulty) const {
    // With 5 for each, difficulty 1.5 gives 7.5 and so 8 runs, while 0.1 gives 1.
    return std::max(1, static_cast<int>(std::ceil(difficulty * static_cast<float>(eachDifficulty))));
  }

  // The time comes from where the body is at this call, so it must already stand at the start of
  // the run. 20 units at 10 a second and speed 2 take 1 second.
  Tween Drive(Vec2 to, float unitsASecond) const {
    return Tween(mainTransform).InWorld().MoveTo(to, Distance(BodyPosition(), to) / unitsASecond / speed);
  }

  void OnCanceledAction() override {
    StopParticlesGroup(vfxsRacing);
    SwitchTrails(false);
  }
  void CleanUp() override {
    BossAttackGeneral::CleanUp();
    // Here and not at the end of a run, so the scale holds through the pauses and the way home.
    takeDamageScale = 1;
  }

  float takeDamageScale = 1;
};
DESCRIBE(Boss13RacingAttack, bossMove, animPrepare, animRun, animSlam, delayPrepare, durationPrepare,
         vfxsRacing, trailsRacing, sfxStartPrepare, sfxSlam, nameEventShot, vfxSlam, returnPositionRelative);

// Leaves the field downwards, and crosses it again and again from a circle around it. Nothing hurts it
// meanwhile.
class Boss13Attack5MotorRacing : public Boss13RacingAttack {
 public:
  Ref<Boss13RacingLineNotify> lineNotify;
  Ref<MiniBossShooterBase> shooterOnSlam, shooterOnRunning;
  Ref<Effect> vfxStartRun, vfxRacingTrail;
  SoundFxToPlay sfxStartRun, sfxStartRunFirstRace;
  // The circle is centred on the world's origin, which the turns and chords below rely on.
  float startPositionRadius = 20;
  float startSlamRadiusPercentage = 0.3f;  // it begins to shoot where this middle share of a run begins

  float delayAfterShowLineNotifyOnFirstRace = 1, delayAfterSlamOnFirstRace = 1, firstRunSpeed = 5;
  int numSlamOnFirstRace = 3;
  Easing easeFirstRace = Ease::InSine;

  int numRace = 5;
  float delayBetweenRace = 0, delayRun = 1, runSpeed = 10;
  float startPositionAngleVariant = 45;  // the largest jump along the circle

  void SetUp() override {
    Boss13RacingAttack::SetUp();
    // The lane must stay where it was shown while the body drives along it.
    Detach(*lineNotify->object, *object);
    lineNotify->SetUp();
    SetUpShooter(*shooterOnSlam);
    SetUpShooter(*shooterOnRunning);
  }

 protected:
  Routine StartShoot() override {
    animManager->PlayAnimGroup(animPrepare);
    bossMove->StopMove();
    // The attack sets the angle itself from here on, and the mover must not pull against it.
    // CleanUp gives the turning back.
    bossMove->isEnableRotate = false;
    // Upright before the first race, which goes straight down. The delay serves as the turn's
    // length.
    co_await Owned(Tween(mainTransform).InWorld().TurnTo(0, delayPrepare / speed).Ease(Ease::InOutQuad));
    co_await Prepare();
    co_await FirstRace();
    // Each race starts from where the one before ended, so the body has to be on the circle by
    // now; FirstRace sees to that.
    for (int race = 0; race < Rounds(numRace); ++race) {
      co_await Scaled(delayBetweenRace);
      co_await Race();
    }
    co_await Scaled(delayBetweenRace);
    co_await Return();
  }

  void OnCanceledAction() override {
    Boss13RacingAttack::OnCanceledAction();
    // Also right if no run is under way: it takes down the lane and stops the trail and the
    // running shooter, whichever of them are on.
    EndRun();
    shooterOnSlam->StopShoot();
  }
  void CleanUp() override {
    Boss13RacingAttack::CleanUp();
    bossMove->isEnableRotate = true;
  }

 private:
  // Shows the lane below the boss, slams, then drives down to the circle.
  Routine FirstRace() {
    co_await lineNotify->Show(BodyPosition(), {0, -1});
    co_await Scaled(delayAfterShowLineNotifyOnFirstRace);
    co_await Slam(numSlamOnFirstRace, *shooterOnSlam);
    animManager->PlayAnimGroup(animPrepare);
    co_await Scaled(delayAfterSlamOnFirstRace);

    // Stays at 0 through all the races and the return, until CleanUp.
    takeDamageScale = 0;
    animManager->PlayAnimGroup(animRun);
    PlayIfExisted(vfxStartRun.Get());
    sfxStartRunFirstRace.PlaySound();
    PlayIfExisted(vfxRacingTrail.Get());
    // Keeps the root below from a negative number if the body is farther out than the radius.
    const float x = std::clamp(BodyPosition().x, -startPositionRadius, startPositionRadius);
    // The circle's lower point at this x: for a radius of 20 and x = 12, the root of 400 - 144 is
    // 16, so it drives to (12, -16).
    const Vec2 below(x, -std::sqrt(startPositionRadius * startPositionRadius - x * x));
    co_await Owned(Drive(below, firstRunSpeed).Ease(easeFirstRace));
    EndRun();
  }

  // Crosses the circle once, through the place where the ship was when the lane lit up. The aim
  // isn't renewed during the delay, so the ship can leave the lane.
  Routine Race() {
    // Turning about the origin keeps the body on the circle, at most 45 degrees from its last end
    // by default.
    const Vec2 start =
        Turned(BodyPosition(), Rules().Range(-startPositionAngleVariant, startPositionAngleVariant));
    const Vec2 direction = Normalized(TargetPosition() - start);
    PlaceBody(start);
    // Not awaited, so delayRun counts from the moment the lane begins to glow.
    lineNotify->Show(TargetPosition(), direction);
    co_await Scaled(delayRun);

    // Up points backwards, so the underside leads.
    mainTransform->SetWorldAngle(AngleOf(-direction) - 90);
    sfxStartRun.PlaySound();
    PlayIfExisted(vfxRacingTrail.Get());
    // The length of the lane inside the circle, from the angle between it and the line to the
    // centre. Straight through the centre the cosine is 1 and the chord 40; at 60 degrees off it
    // is 20.
    const float chord = 2 * startPositionRadius * Dot(Normalized(-start), direction);
    // With a middle share of 0.3 the first part is 0.35 of the chord: 14 of 40 units, in 1.4
    // seconds at 10 a second. The other 26 then take 4 seconds.
    co_await Owned(Drive(start + direction * (chord * (1 - startSlamRadiusPercentage) / 2), runSpeed)
                       .Ease(Ease::Linear));
    Shoot(*shooterOnRunning);
    // The rest takes the time of the whole chord, so it slows down to shoot.
    co_await Owned(Tween(mainTransform)
                       .InWorld()
                       .MoveTo(start + direction * chord, chord / runSpeed / speed)
                       .Ease(Ease::Linear));
    EndRun();
  }

  // The common end of a run, whether it was finished or cancelled.
  void EndRun() {
    StopIfExisted(vfxRacingTrail.Get());
    lineNotify->Hide();
    shooterOnRunning->StopShoot();
  }

  Routine Return() {
    // Off before the jump to the top of the circle, which would otherwise draw a streak over the
    // field.
    SwitchTrails(false);
    PlaceBody({0, startPositionRadius});
    mainTransform->SetWorldAngle(0);
    // Awaited, unlike in Race: the boss comes down when the lane is fully lit.
    co_await lineNotify->Show({}, {0, -1});
    co_await Owned(Drive(ScreenPlace(returnPositionRelative), runSpeed).Ease(Ease::OutSine));
    StopParticlesGroup(vfxsRacing);
    lineNotify->Hide();
  }
};
DESCRIBE(Boss13Attack5MotorRacing, lineNotify, shooterOnSlam, shooterOnRunning, vfxStartRun, vfxRacingTrail,
         sfxStartRun, sfxStartRunFirstRace, startPositionRadius, startSlamRadiusPercentage,
         delayAfterShowLineNotifyOnFirstRace, delayAfterSlamOnFirstRace, firstRunSpeed, numSlamOnFirstRace,
         easeFirstRace, numRace, delayBetweenRace, delayRun, runSpeed, startPositionAngleVariant);

// Shoots off the way it faces, and curves after the ship more sharply the longer a sprint lasts.
class Boss13Attack5Racing2 : public Boss13RacingAttack {
 public:
  Ref<MiniBossShooterBase> shooter;
  int numSlamsOnPrepareSprint = 3, numSprint = 5;
  float delaySprintAfterSlam = 0, delayBetweenSprint = 0;
  Ref<Effect> vfxStartSprint;
  SoundFxToPlay sfxStartSprint;
  Rect moveableArea{-1, -1, 2, 2};        // it chases the ship no farther
  float takedDamageScaleOnSprint = 0.1f;  // from the first sprint to the attack's end

  float durationSprint = 3;  // at any speed
  float sprintMaxSpeed = 10;
  Curve sprintSpeedCurve{{0, 1}, {1, 0}};  // only its start counts: a sprint keeps its speed
  float sprintMaxSteeringAngle = 1;        // in a physics step
  Curve sprintSteeringAngleCurve{{0, 0}, {1, 1}};
  float progressStartLookAtTarget = 0.9f;  // from here it skids round to face the middle of the field
  float limitChangeAngleLookTarget = 15;   // in a frame

  float speedReturn = 5;
  Easing easeMoveOnReturn = Ease::InExpo, easeRotateOnReturn = Ease::InExpo;

  void SetUp() override {
    Boss13RacingAttack::SetUp();
    SetUpShooter(*shooter);
  }

 protected:
  Routine StartShoot() override {
    animManager->PlayAnimGroup(animPrepare);
    bossMove->StopMove();
    bossMove->isEnableRotate = true, bossMove->isLookTarget = false;
    co_await Scaled(delayPrepare);
    co_await Prepare();
    for (int sprint = 0; sprint < Rounds(numSprint); ++sprint) {
      // From here the sprint sets the angle, and the skid at its end sets the heading of the next
      // one.
      bossMove->isEnableRotate = false;
      co_await Slam(numSlamsOnPrepareSprint, *shooter);
      // Without a delay the pose is skipped, and the slam goes straight over into the sprint.
      if (delaySprintAfterSlam > 0) {
        animManager->PlayAnimGroup(animPrepare);
        co_await Scaled(delaySprintAfterSlam);
      }
      co_await Sprint();
      co_await Scaled(delayBetweenSprint);
    }
    co_await Return();
  }

  void OnCanceledAction() override {
    Boss13RacingAttack::OnCanceledAction();
    shooter->StopShoot();
  }

 private:
  // Moves the body step by step instead of by a tween, because the ship's place bends the path all
  // the while. It ends by time, not on reaching the ship.
  Routine Sprint() {
    takeDamageScale = takedDamageScaleOnSprint;
    animManager->PlayAnimGroup(animRun);
    PlayIfExisted(vfxStartSprint.Get());
    sfxStartSprint.PlaySound();
    const double start = Time().time;
    // Sets off the way the underside faces.
    Vec2 velocity = -mainTransform->Up().XY() * (sprintMaxSpeed * sprintSpeedCurve.At(0) * speed);
    // Progress begins at 0, where the default curve allows no steering, so a sprint starts out
    // straight.
    for (float progress = 0;;) {
      co_await NextStep();
      // Halfway through, the default curve allows half of the largest angle, and speed scales it
      // further.
      const float limit =
          PerPhysicsStep(sprintMaxSteeringAngle * sprintSteeringAngleCurve.At(progress) * speed);
      const Vec2 chase = ClampToScreenArea(moveableArea, TargetPosition()) - BodyPosition();
      // Turning leaves the length alone, so the sprint keeps its speed. If the ship is 30 degrees
      // to one side and the limit is 0.5, the course bends by 0.5.
      velocity = Turned(velocity, std::clamp(AngleBetween(AngleOf(velocity), AngleOf(chase)), -limit, limit));
      PlaceBody(BodyPosition() + velocity * Time().delta);
      progress = static_cast<float>(Time().time - start) / durationSprint;
      if (progress > 1) co_return;
      // With 3 seconds and a start at 0.9, the last 0.3 seconds are a skid: the body turns while
      // it still slides along its velocity.
      mainTransform->SetWorldAngle(progress > progressStartLookAtTarget ? SkidAngle()
                                                                        : AngleOf(-velocity) - 90);
    }
  }

  // The difference is not wrapped: across 0 degrees it spins the long way round.
  float SkidAngle() const {
    // Points up away from the origin, so the underside faces the middle. At (0, 10) that is 90 -
    // 90 = 0, upright.
    const float wanted = Repeat(AngleOf(BodyPosition()) - 90, 360);
    return MoveTowards(Repeat(mainTransform->WorldAngle(), 360), wanted, limitChangeAngleLookTarget);
  }

  Routine Return() {
    SwitchTrails(false);
    const Vec2 home = ScreenPlace(returnPositionRelative);
    // The same sum as in Drive, so the turn and the move end together.
    const float seconds = Distance(BodyPosition(), home) / speedReturn / speed;
    // Held by name so that the turn runs on beside the awaited move and belongs to this routine.
    const Owned turn(Tween(mainTransform).InWorld().TurnTo(0, seconds).Ease(easeRotateOnReturn));
    co_await Owned(Drive(home, speedReturn).Ease(easeMoveOnReturn));
    StopParticlesGroup(vfxsRacing);
  }
};
DESCRIBE(Boss13Attack5Racing2, shooter, numSlamsOnPrepareSprint, numSprint, delaySprintAfterSlam,
         delayBetweenSprint, vfxStartSprint, sfxStartSprint, moveableArea, takedDamageScaleOnSprint,
         durationSprint, sprintMaxSpeed, sprintSpeedCurve, sprintMaxSteeringAngle, sprintSteeringAngleCurve,
         progressStartLookAtTarget, limitChangeAngleLookTarget, speedReturn, easeMoveOnReturn,
         easeRotateOnReturn);

}  // namespace
}  // namespace game::bosses
