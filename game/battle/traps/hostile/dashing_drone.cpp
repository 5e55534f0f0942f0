// The hostile Lancet: a lunge downwards, then dashes from the screen's edges along marked lanes. A dash hurts
// once; its heavy collider hurts more.
#include "game/battle/drones/attacks/dashes.h"
#include "game/battle/traps/hostile/hostile_drone.h"
#include "game/core/behaviours/shown.h"

namespace game::traps {

// OnStartAttack is the whole run: a warning and a lunge, then one Dash for each attack. Lunge and
// dashes both move through Ram, the one place that arms the two colliders and allows a new hit.
class HostileDrone002 : public HostileDrone {
 public:
  AnimAssetGroupConfig animDashing;
  Ref<engine::Skeleton> renderer;
  Ref<Effect> effectDashs;
  SoundFxToPlay sfxStartNotify, sfxStartDash;
  ShakingConfig shakeOnDash;
  float droneRotationOffset = 0;
  Curve colliderSizeOverLevel = OverLevel(1, 1.5f);
  float difficultyAffectColliderScale = 0, speedAffectNotifySpeed = 0, speedAffectDelayBetweenDashSpeed = 0;
  // --- The lunge ---
  Ref<Effect> effectNotifyDashFirstTime;
  float firstDashDistance = 0.5f, firstDashSpeed = 30, delayAfterNotifyFirstDash = 0.5f;
  engine::Ease firstDashEase = engine::Ease::Linear;
  // --- The dashes ---
  std::vector<drones::DashSequence> dashSequences;
  drones::DroneDashLane vertical, horizontal;
  float delayDurationBetweenDash = 1, delayAfterNotify = 1;
  float distanceRatioDisappearFinalDash = 0.7f;  // share of the last dash's way and time
  engine::Ease dashEase = engine::Ease::Linear;
  // --- Hits ---
  Ref<engine::Collider> collider, heavyCollider;  // the heavy one has a Physic2DTriggerForward
  Ref<Effect> vfxColliding;
  SoundFxToPlay sfxColliding;
  ShakingConfig shakeOnHeavyCollide;
  float durationQuickStopTimeWhenColliding = 0.05f;  // real seconds
  float damageScaleNormalCollision = 1, damageScaleHeavyCollision = 2;

  void Created() override {
    heavyCollider->Get<Physic2DTriggerForward>()->onTriggerEnter.Add(this,
                                                                     &HostileDrone002::OnHeavyTriggerEnter);
  }
  // Undoes the hiding done at the end of the last run. The colliders stay off until Ram needs
  // them.
  void Enabled() override {
    renderer->SetEnabled(true);
    Arm(false);
  }
  void Touched(const engine::Contact& contact) override {
    if (IsFirstHit(contact.object)) Hurt(damageScaleNormalCollision);
  }

 private:
  // Keeps a weight from overshooting its factor: 1.5 counts as 1 and -0.5 as 0.
  static float Limited(float weight) { return std::clamp(weight, 0.f, 1.f); }

  Routine OnStartAttack() override {
    object->SetScale(At(colliderSizeOverLevel) * ByDifficulty(Limited(difficultyAffectColliderScale)));
    // Faces down, which is -90 degrees; the offset is added here and in Dash so that both turn the
    // drone by the same rule.
    object->SetWorldAngle(droneRotationOffset - 90);
    animManager->PlayAnimGroup(animDashing);
    // The lane markers have to stand still while the drone jumps and dashes, so they may not be
    // its children.
    LeaveInWorld(*vertical.effectNotify->object);
    LeaveInWorld(*horizontal.effectNotify->object);

    ParticleSystemExtension::PlayIfExisted(effectNotifyDashFirstTime.Get());
    sfxStartNotify.PlaySound();
    co_await engine::Seconds(delayAfterNotifyFirstDash);
    SwitchOff({effectNotifyDashFirstTime.Get()});
    co_await Ram({0, -firstDashDistance}, firstDashDistance / firstDashSpeed, firstDashEase);

    // The list is used in a circle: 5 attacks over 2 dashes take 0, 1, 0, 1, 0. An empty list
    // leaves only the lunge.
    const auto& dashes = DashSequenceAt(dashSequences, static_cast<float>(droneLevel)).dashConfigs;
    for (int i = 0; i < Attacks() && !dashes.empty(); ++i)
      co_await Dash(dashes[i % dashes.size()], i == Attacks() - 1 ? distanceRatioDisappearFinalDash : 1);
  }

  // The share scales way and time alike, so a shortened dash keeps its average speed: 20 units in
  // 1 second become 14 in 0.7.
  Routine Dash(DashConfig dash, float share) {
    const Vec2 way = dash.DrawHeading();
    const float angle = AngleOf(way);
    // Only a heading with x exactly 0 uses the vertical lane; a slanted one uses the horizontal.
    const drones::DroneDashLane& lane = way.x == 0 ? vertical : horizontal;
    // BySpeed is at least 0.01, so the division holds. Speed 2 with weight 1 halves the pause.
    co_await engine::Seconds(delayDurationBetweenDash / BySpeed(Limited(speedAffectDelayBetweenDashSpeed)));

    // The ship's position is read before the warning, and the lane stays fixed from here on. That
    // gives the player the time of the warning to move out of it.
    const Vec2 middle = dash.DrawMiddle(way, lane.rangeStartPosition, ShipPosition().XY());
    lane.effectNotify->object->SetWorldAngle(angle);
    ParticleSystemExtension::PlayIfExisted(lane.effectNotify.Get(), middle);
    sfxStartNotify.PlaySound();
    co_await engine::Seconds(delayAfterNotify / BySpeed(Limited(speedAffectNotifySpeed)));

    // Steps back from the middle against the heading: middle (2, 0), heading (0, -1) and offset 12
    // start the dash at (2, 12).
    object->SetWorldPosition({middle - way * lane.startOffset, object->WorldPosition().z});
    object->SetWorldAngle(angle + droneRotationOffset);
    co_await Ram(way * lane.distance * share, lane.duration * share, dashEase);
    SwitchOff({lane.effectNotify.Get()});
  }

  Routine Ram(Vec2 way, float seconds, engine::Ease ease) {
    // Reset before the colliders go on, so that the first contact of this dash finds the flag
    // cleared.
    isCausedDamageOnSingleDash = false;
    Arm(true);
    shakeOnDash.StartShake();
    sfxStartDash.PlaySound();
    ParticleSystemExtension::PlayIfExisted(effectDashs.Get());
    co_await fight::Owned(engine::Tween(object).MoveBy(way, seconds).Ease(ease));
    Arm(false);
    ParticleSystemExtension::StopIfExisted(effectDashs.Get());
  }

  // Serves a cancelled run too, which may stop in the middle of a dash with colliders on and
  // effects playing. The markers have to be named here because they are detached, and the sweep in
  // Disabled covers only what is below the drone.
  void OnFinishedAttack() override {
    SwitchOff({vertical.effectNotify.Get(), horizontal.effectNotify.Get(), effectDashs.Get(),
               effectNotifyDashFirstTime.Get()});
    Arm(false);
    renderer->SetEnabled(false);
  }
  void OnCanceledAttack() override { OnFinishedAttack(); }

  void Arm(bool on) { collider->SetEnabled(on), heavyCollider->SetEnabled(on); }
  // The order matters: the tag comes first so that other objects don't use up the hit, and Ship()
  // comes last so that Hurt can rely on a ship being there.
  bool IsFirstHit(const SceneObject& other) {
    return other.tag == "Player" && !std::exchange(isCausedDamageOnSingleDash, true) && Ship();
  }
  void Hurt(float scale) const { Ship()->TakeHitInCollision(Rounded(damage * scale)); }
  // Whichever collider meets the ship first settles the damage of the dash: with damage 10 and the
  // default scales, 10 for the normal one and 20 for this one.
  void OnHeavyTriggerEnter(engine::Collider* other) {
    if (!IsFirstHit(*other->object)) return;
    // Runs beside the attack, so the effects and the damage below don't wait for it.
    Run(drones::HitStop(durationQuickStopTimeWhenColliding));
    shakeOnHeavyCollide.StartShake();
    sfxColliding.PlaySound();
    ParticleSystemExtension::PlayIfExisted(vfxColliding.Get());
    Hurt(damageScaleHeavyCollision);
  }

  bool isCausedDamageOnSingleDash = false;
};
DESCRIBE(HostileDrone002, animDashing, renderer, effectDashs, sfxStartNotify, sfxStartDash, shakeOnDash,
         droneRotationOffset, colliderSizeOverLevel, difficultyAffectColliderScale, speedAffectNotifySpeed,
         speedAffectDelayBetweenDashSpeed, effectNotifyDashFirstTime, firstDashDistance, firstDashSpeed,
         delayAfterNotifyFirstDash, firstDashEase, dashSequences, vertical, horizontal,
         delayDurationBetweenDash, delayAfterNotify, distanceRatioDisappearFinalDash, dashEase, collider,
         heavyCollider, vfxColliding, sfxColliding, shakeOnHeavyCollide, durationQuickStopTimeWhenColliding,
         damageScaleNormalCollision, damageScaleHeavyCollision);

}  // namespace game::traps
