// The special attack in which the drone itself is the projectile.
#pragma once

#include "engine/object/pool.h"
#include "game/battle/drones/body/attack_cycle.h"
#include "game/battle/drones/moves/hit_stop.h"
#include "game/battle/drones/shots/drone_bullets.h"
#include "game/battle/enemies/damage/enemy_taked_damage.h"
#include "game/battle/field/dash_config.h"
#include "game/battle/field/ship_facts.h"
#include "game/core/util/random_utility.h"
#include "game/fx/shake.h"

namespace game::drones {

struct DashSequence {
  int upgradeLevelToStartApply = 0;
  std::vector<DashConfig> dashConfigs;
};

// The dashes along one axis.
struct DroneDashLane {
  engine::FloatRange rangeStartPosition{-5, 5};  // across them
  // A flight starts `startOffset` before the drawn middle and covers `distance`. For a heading of
  // length 1, offset 20 and distance 20 end it at the middle, and distance 40 would carry it 20
  // beyond.
  float startOffset = 20, distance = 20, duration = 0.5f;
  Ref<Effect> effectNotify;  // on the ship; it points along its x axis
};

// The sequences must be sorted by rising level. With starts at 0, 5 and 10, level 7 gives the
// second one. An empty list throws, because at least the first entry is needed. The result refers
// into `sequences`, so it lives no longer than they do.
const DashSequence& DashSequenceAt(const std::vector<DashSequence>& sequences, float level);

// A hop, then dashes across the screen from its edges, then the way back from above.
template <class Special>
class Dashes : public Special {
 public:
  AnimAssetGroupConfig animDashing;
  Ref<Effect> effectDashs;
  SoundFxToPlay sfxStartNotify, sfxStartDash;
  TessarShakingTweenConfig cameraShake;
  // --- The hop ---
  Ref<Effect> effectNotifyDashFirstTime;
  float delayAfterNotifyFirstDash = 0.5f, firstDashDistance = 0.5f, firstDashSpeed = 30;
  engine::Ease firstDashEase = engine::Ease::Linear;
  // --- The dashes ---
  std::vector<DashSequence> dashSequences;  // by rising level
  DroneDashLane vertical, horizontal;
  float delayDurationBetweenDash = 1, delayAfterNotify = 1, droneRotationOffset = 0;
  engine::Ease dashEase = engine::Ease::Linear;
  // --- The return ---
  Vec2 positionStartReAppear{0, 15};
  float delayBeforeReAppear = 1, reAppearDuration = 5, reAppearMoveLerpRatio = 1;
  // --- Hits ---
  Ref<engine::Collider> collider, heavyCollider;  // the heavy one forwards its contacts
  float damageScaleNormalCollision = 1, damageScaleHeavyCollision = 2;
  int maxDuplicatedHitEachEntity = 3;
  float durationQuickStopTimeWhenColliding = 0.05f;  // real seconds
  engine::TemplateRef prefabVfxColliding;
  ShakingConfig shakeOnHeavyCollide;
  SoundFxToPlay sfxColliding;

  bool isDashing = false;  // the latest attack has got as far as its hop

  void Touched(const engine::Contact& contact) override {
    SceneObject& target = contact.object;
    if (!CanRam(target) || !target.Get<ITakeDamage>()) return;
    // Heavy contacts have their own counts. A light one hurts an enemy only the first time in each
    // ram, while a target without EnemyTakedDamage is not counted and is hurt at every contact.
    if (&contact.own == heavyCollider.Get()) return HitHeavily(target);
    if (!target.Get<EnemyTakedDamage>() || hitEnemies[EnemyOf(target).Id()]++ == 0) Hurt(target, false);
  }

 protected:
  virtual bool CanRam(const SceneObject& target) const = 0;
  virtual void Hurt(SceneObject& target, bool isHeavy) = 0;
  // For overrides of Hurt. If they apply it, an enemy can take one light and three heavy hits per
  // ram with the defaults, which is 1 + 3 * 2 = 7 times the damage.
  float DamageScale(bool isHeavy) const {
    return isHeavy ? damageScaleHeavyCollision : damageScaleNormalCollision;
  }

  Vec3 Front() const { return this->object->WorldPosition() + Vec3(collider->offset); }

  void OnSetUp() override {
    Arm(false);
    if (!Ship()) return;
    for (const DroneDashLane* lane : {&vertical, &horizontal})
      this->Lend(lane->effectNotify, &Ship()->Object());
  }
  Routine OnPerformSpecialAttack() override {
    PlayerDroneMoveControl& move = *this->droneMoveControl;
    isDashing = false;
    this->animManager->PlayAnimGroup(animDashing);
    ParticleSystemExtension::PlayIfExisted(effectNotifyDashFirstTime.Get());
    sfxStartNotify.PlaySound();
    co_await engine::Seconds(delayAfterNotifyFirstDash);
    isDashing = true;
    // Following and turning stay off from the hop to the return, since the tweens and the placing
    // below move the drone themselves.
    move.isEnableMoveLerp = move.canRotate = false;
    // The hop goes straight up, and its time follows from its speed: 0.5 units at 30 a second take
    // about 0.017 seconds.
    co_await Ram({0, firstDashDistance}, firstDashDistance / firstDashSpeed, firstDashEase);

    // The drone may reach the next sequence's level meanwhile.
    const auto dashes = [this]() -> auto& {
      return DashSequenceAt(dashSequences, this->Level()).dashConfigs;
    };
    // The index is kept when the sequence changes: after two dashes a new sequence goes on with
    // its third, and one with only two ends the loop. Dash takes its config by value, so a running
    // dash keeps its own.
    for (size_t i = 0; i < dashes().size(); ++i) co_await Dash(dashes()[i]);

    co_await engine::Seconds(delayBeforeReAppear);
    move.object->SetWorldPosition(positionStartReAppear);
    move.object->SetAngle(0);
    move.isEnableMoveLerp = move.canRotate = true;
    // The former ratio is kept until OnFinishedAttack gives it back; the slower or faster return
    // is for this attack alone.
    backupMoveLerpRatio = std::exchange(move.moveLerpRatio, reAppearMoveLerpRatio);
    co_await engine::Seconds(reAppearDuration);
  }

 private:
  Routine Dash(DashConfig dash) {
    const Vec2 way = dash.DrawHeading();
    const float angle = AngleOf(way);
    // The test is exact, so a heading counts as vertical only if its x is precisely 0.
    const DroneDashLane& lane = way.x == 0 ? vertical : horizontal;
    co_await engine::Seconds(delayDurationBetweenDash);
    lane.effectNotify->object->SetWorldAngle(angle);
    ParticleSystemExtension::PlayIfExisted(lane.effectNotify.Get());
    co_await engine::Seconds(delayAfterNotify);

    // The heading was drawn before the notice, so that the effect could show it, but the place is
    // drawn only now, from where the ship is after both waits.
    const Vec2 middle = dash.DrawMiddle(way, lane.rangeStartPosition, ShipPosition().XY());
    SceneObject& drone = *this->droneMoveControl->object;
    drone.SetWorldPosition({middle - way * lane.startOffset, drone.WorldPosition().z});
    drone.SetAngle(angle + droneRotationOffset);
    sfxStartNotify.PlaySound();
    co_await Ram(way * lane.distance, lane.duration, dashEase);
  }

  Routine Ram(Vec2 way, float seconds, engine::Ease ease) {
    // The counts and the quick stop are per ram, so an enemy hit in one dash can be hit afresh in
    // the next.
    hitEnemies.clear(), heavyHitEnemies.clear();
    canQuickStopTimeOnHit = true;
    Arm(true);
    ParticleSystemExtension::PlayIfExisted(effectDashs.Get());
    TessarCameraExtension::ShakePosition(nullptr, cameraShake);
    sfxStartDash.PlaySound();
    // Kept in a field so that a cancelled attack can end the movement.
    flight = engine::Tween(this->droneMoveControl->object).MoveBy(way, seconds).Ease(ease);
    co_await flight;
    Arm(false);
    ParticleSystemExtension::StopIfExisted(effectDashs.Get());
  }

  void OnFinishedAttack() override {
    // Taking the value out empties the backup, so a second call, or a cancel before the return has
    // begun, changes nothing.
    if (backupMoveLerpRatio) this->droneMoveControl->moveLerpRatio = *std::exchange(backupMoveLerpRatio, {});
  }
  // A cancel can come at any wait of the attack, whose remaining lines then cannot be relied on to
  // tidy up. So the flight, effects, movement flags, lerp ratio and colliders are all reset here,
  // whichever of them were in use.
  void OnCanceledAttack() override {
    Special::OnCanceledAttack();
    flight.End();
    ParticleSystemExtension::StopParticlesGroup(
        {vertical.effectNotify, horizontal.effectNotify, effectDashs, effectNotifyDashFirstTime});
    this->droneMoveControl->isEnableMoveLerp = this->droneMoveControl->canRotate = true;
    OnFinishedAttack();
    Arm(false);
  }

  void Arm(bool on) { collider->SetEnabled(on), heavyCollider->SetEnabled(on); }

  void HitHeavily(SceneObject& target) {
    const bool isEnemy = target.Get<EnemyTakedDamage>();
    // Targets that are not enemies are not counted, so each of their contacts passes as a first
    // one.
    const int before = isEnemy ? heavyHitEnemies[EnemyOf(target).Id()]++ : 0;
    if (before == 0) {
      // Only the first heavy hit of a whole ram stops time, whichever target it meets; the sound
      // plays for the first hit on each enemy.
      if (std::exchange(canQuickStopTimeOnHit, false)) this->Run(HitStop(durationQuickStopTimeWhenColliding));
      if (isEnemy) shakeOnHeavyCollide.StartShake();
      sfxColliding.PlaySound();
    }
    // With a limit of 3, an enemy's heavy contacts find 0, 1 and 2 before them and hurt; the
    // fourth finds 3 and ends here, without damage or effect.
    if (before >= maxDuplicatedHitEachEntity) return;
    Hurt(target, true);
    engine::Spawn(*prefabVfxColliding, {.inWorld = Front()});
  }

  engine::RunningTween flight;
  std::optional<float> backupMoveLerpRatio;  // during the return
  MeetingsByEnemy hitEnemies, heavyHitEnemies;
  bool canQuickStopTimeOnHit = false;
};
#define DESCRIBE_DASHES(Type, ...)                                                                         \
  DESCRIBE(Type, animDashing, effectDashs, sfxStartNotify, sfxStartDash, cameraShake,                      \
           effectNotifyDashFirstTime, delayAfterNotifyFirstDash, firstDashDistance, firstDashSpeed,        \
           firstDashEase, dashSequences, vertical, horizontal, delayDurationBetweenDash, delayAfterNotify, \
           droneRotationOffset, dashEase, positionStartReAppear, delayBeforeReAppear, reAppearDuration,    \
           reAppearMoveLerpRatio, collider, heavyCollider, damageScaleNormalCollision,                     \
           damageScaleHeavyCollision, maxDuplicatedHitEachEntity, durationQuickStopTimeWhenColliding,      \
           prefabVfxColliding, shakeOnHeavyCollide, sfxColliding, __VA_ARGS__)

}  // namespace game::drones
