// Drone 007, Knuckle: fans of bullets that bounce off the screen's edges, a shield, and a counter-punch.
#include "engine/object/pool.h"
#include "game/battle/drones/attacks/bounce_fans.h"
#include "game/battle/drones/body/drone_entity.h"
#include "game/battle/enemies/damage/enemy_taked_damage.h"
#include "game/battle/enemies/damage/gameplay_environment_effect.h"
#include "game/battle/player/player.h"
#include "game/core/play_area.h"

namespace game::drones {
namespace {

// Gives either kind of attack the same fan curves and bouncing bullets. Wave count and bullet
// multiplier are handed to FiresFans through the overrides, and the remaining curves go into each
// bullet in Arm.
template <class Base>
class BounceFans : public FiresFans<Base> {
 public:
  Curve numWaveOverUpgrade = 1, bulletNumMulOverUpgrade = 3, bulletSpeedOverUpgrade = 1,
        maxBounceOverUpgrade = 1;
  Curve critRatioOverUpgrade = OverLevel(0, 0.5f), bulletScaleOverShipPowerLevel = OverLevel(1, 1.5f);

 private:
  int Waves() const override { return this->Count(numWaveOverUpgrade); }
  float BulletNumMul() const override { return this->At(bulletNumMulOverUpgrade); }
  // The bullet is armed before it is handed back, so the caller gets it with its damage, speed and
  // size already set.
  PlayerDroneBounceBullet& MakeBullet() override {
    return Arm(engine::Spawn(*this->bulletPrototype, {.inWorld = this->object->WorldPosition()}));
  }
  // Uses the same Arm as new bullets, so old and new ones agree after a change. The pool is found
  // through the prototype: if another attack shared it, that attack's bullets would be given these
  // stats too.
  void OnChangedStats() override {
    for (SceneObject* bullet : engine::PoolOf(*this->bulletPrototype).All()) Arm(*bullet);
  }
  PlayerDroneBounceBullet& Arm(SceneObject& made) const {
    PlayerDroneBounceBullet& bullet = *made.Get<PlayerDroneBounceBullet>();
    made.SetScale(this->AtPower(bulletScaleOverShipPowerLevel));
    bullet.damage = this->Damage();
    bullet.critRatio = this->At(critRatioOverUpgrade);
    bullet.shootFlySpeed = this->At(bulletSpeedOverUpgrade);
    bullet.maxBounce = this->Count(maxBounceOverUpgrade);
    return bullet;
  }
};
using NormalBounceFans = BounceFans<PlayerDroneAttackBase>;
using SpecialBounceFans = BounceFans<PlayerDroneAttackSpecialGeneral>;
DESCRIBE_FANS(NormalBounceFans, numWaveOverUpgrade, bulletNumMulOverUpgrade, bulletSpeedOverUpgrade,
              maxBounceOverUpgrade, critRatioOverUpgrade, bulletScaleOverShipPowerLevel);
DESCRIBE_FANS(SpecialBounceFans, numWaveOverUpgrade, bulletNumMulOverUpgrade, bulletSpeedOverUpgrade,
              maxBounceOverUpgrade, critRatioOverUpgrade, bulletScaleOverShipPowerLevel);

class PlayerDrone007AttackNormal : public NormalBounceFans {
  Routine OnStartAttack() override {
    FaceTarget();
    co_await FireVolleys();
  }
};
DESCRIBE(PlayerDrone007AttackNormal);

class PlayerDrone007AttackSpecialBounceBullet : public ShieldsShip<SpecialBounceFans> {
 public:
  Curve shieldDurationOverUpgrade = OverLevel(5, 7), shieldModifyDamageOverUpgrade = 0;

 private:
  Routine OnPerformSpecialAttack() override {
    // The shield is started, not awaited, so the volleys begin right away and its duration runs
    // independently of them.
    StartShield(At(shieldDurationOverUpgrade), At(shieldModifyDamageOverUpgrade));
    co_await FireVolleys();
  }
};
DESCRIBE_SHIELD(PlayerDrone007AttackSpecialBounceBullet, shieldDurationOverUpgrade,
                shieldModifyDamageOverUpgrade);

// Anybody's hits and kills fill its gauge. Then the ship takes no damage and waits for blows: enough of them,
// or one by a body, are answered with a shock wave.
class PlayerDroneEntity007 : public PlayerDroneEntity, public DroneDamageSource {
 public:
  // When false, the state stays at NONE: the gauge never fills and blows at the ship are ignored.
  bool isUsePunchMechanics = true;
  Ref<engine::Sprite> imgProgress;
  Curve hitToPunchEnergyRateOverUpgrade = OverLevel(0.01f, 0.02f);  // the gauge holds 100
  Curve killToPunchEnergyRateOverUpgrade = OverLevel(5, 10);
  Curve numTakedHitsTriggerPunchOverUpgrade = OverLevel(3, 5);
  // The first delay applies only when enough hits were counted; a blow by a body skips it. The
  // second lies between the blast's effect and its damage, and the third keeps the shield up after
  // that damage.
  float delayPunchOnTakedEnoughHit = 1, delayInflictDamageOnPunch = 0.1f, durationInvincibleAfterPunch = 1;
  Curve punchDamageOverUpgrade = OverLevel(50, 100), critRatioOverUpgrade = OverLevel(50, 100);
  Curve punchWaveRadiusOverUpgrade = OverLevel(3, 5);
  Curve punchDamageOverDistanceRatio = Curve::Smooth({0, 1}, {1, 0});  // over (distance / radius) squared
  engine::LayerMask hitLayers;
  Ref<SceneObject> shipEffects;  // holds these, and goes onto the ship
  Ref<Effect> vfxlShield, vfxlPreparePunch, vfxTakedHitWhilePrepare, vfxDelayPunch, vfxlAfterPunch,
      vfxEndShield;
  Ref<Effect> vfxPunchBlast;  // of radius 1
  Ref<Effect> vfxlPreparePunchOnDrone;
  SoundFxToPlay sfxPreparePunch, sfxDelayPunch, sfxPunch;
  ShakingConfig shakeOnPunch;

  void SetupSpawn(PlayerDroneTargetScanner& targets) override {
    // From here on the effects hang on the ship and not on the drone, which is why Destroyed has
    // to remove them itself.
    if (Ship()) shipEffects->SetParent(&Ship()->Object(), engine::KeepPlace::Local);
    Enter(State::NONE);
    PlayerDroneEntity::SetupSpawn(targets);
  }
  // Differs from blow to blow, so DoPunch must set tempDamage before it deals each one.
  float GetDamage() const override { return tempDamage; }
  float GetCritRatio() const override { return critRatioOverUpgrade(DroneLevel()); }

  // A blow at the ship, and the answer, which a blow by a body brings at once. Both need a full gauge.
  void OnTakedHit() {
    // Hits count only while the punch is being prepared. Those that land during the delay neither
    // add to the count nor restart the timer.
    if (currentState != State::PREPARE_PUNCH) return;
    ParticleSystemExtension::PlayIfExisted(vfxTakedHitWhilePrepare.Get());
    // With a threshold of 3, the first two hits return here and the third goes on to start the
    // delay.
    if (++countTakedHit < Rounded(numTakedHitsTriggerPunchOverUpgrade(DroneLevel()))) return;
    Enter(State::DELAY_PUNCH);
    ParticleSystemExtension::PlayIfExisted(vfxDelayPunch.Get());
    sfxDelayPunch.PlaySound();
    After(delayPunchOnTakedEnoughHit, &PlayerDroneEntity007::TriggerPunch);
  }
  void TriggerPunch() {
    // One collision may arrive through more than one of the subscribed events. The first moves the
    // state to PUNCHING, so the next is turned away here and there is one punch.
    if (currentState != State::PREPARE_PUNCH && currentState != State::DELAY_PUNCH) return;
    // A blow by a body can come during the delay. Without this the timer would still be pending
    // and could set off a later punch too early.
    Cancel(&PlayerDroneEntity007::TriggerPunch);
    Enter(State::PUNCHING);
    Run(DoPunch());
  }

  void Update() override {
    PlayerDroneEntity::Update();
    // The gauge stands still from the moment it is full until the punch is over.
    if (currentState != State::NORMAL) return;
    const GameplayEnvironmentEffect& hub = *GameplayEnvironmentEffect::Instance();
    // At 0.02 a hit and 10 a kill, 500 hits and 9 kills give 10 + 90 = 100. That shows a full
    // gauge but does not yet start the punch, which needs more than 100.
    const float energy = hitToPunchEnergyRateOverUpgrade(DroneLevel()) * hub.CountTotalHit() +
                         killToPunchEnergyRateOverUpgrade(DroneLevel()) * hub.CountTotalKills();
    imgProgress->filled = energy / 100;
    if (energy > 100) PreparePunch();
  }
  // Undoes the drone's turning after the frame's updates, so the gauge stays level.
  void LateUpdate() override { imgProgress->object->SetWorldAngle(0); }
  void Destroyed() override {
    if (engine::App().Closing()) return;
    // The drone may go while the ship is shielded, so its zero damage scale is withdrawn here.
    // Otherwise the ship could keep it.
    ScaleShipDamage(*this, {});
    if (shipEffects) engine::Destroy(*shipEffects);
  }

 private:
  enum class State { NONE, NORMAL, PREPARE_PUNCH, DELAY_PUNCH, PUNCHING, AFTER_PUNCH };

  void OnStartBehaviour() override {
    if (!isUsePunchMechanics) return;
    // The behaviour can start more than once, but the handlers are added only the first time.
    // Added again, they would count each hit twice.
    if (!std::exchange(listens, true)) {
      Player::Instance()->Health->OnTakedHit.Add(this, &PlayerDroneEntity007::OnTakedHit);
      Player::Instance()->TakedHitInCollisionAction.Add(this, &PlayerDroneEntity007::TriggerPunch);
      GameplayEnvironmentEffect::Instance()->onPlayerTakedHitByCollision.Add(
          this, &PlayerDroneEntity007::TriggerPunch);
    }
    Enter(State::NORMAL);
  }
  // Drops the ship's protection along with its shield effect. DoPunch also calls this to close a
  // punch, then goes back to NORMAL by itself.
  void OnEndBehaviour() override {
    Enter(State::NONE);
    ScaleShipDamage(*this, {});
    ParticleSystemExtension::StopParticlesGroup({vfxlAfterPunch, vfxlShield});
  }

  // Every change of state goes through here. It empties the gauge and stops the effects of
  // preparing and delaying, so callers must enter the state first and start its effects
  // afterwards; the other way round they would be stopped at once.
  void Enter(State state) {
    currentState = state;
    imgProgress->filled = 0;
    imgProgress->object->SetActive(state == State::NORMAL);
    // Counting starts afresh, so hits and kills made during the punch do not go into the next
    // gauge.
    if (state == State::NORMAL) GameplayEnvironmentEffect::Instance()->ResetCount();
    ParticleSystemExtension::StopParticlesGroup({vfxlPreparePunch, vfxlPreparePunchOnDrone, vfxDelayPunch});
  }

  void PreparePunch() {
    Enter(State::PREPARE_PUNCH);
    // The zero scale outlasts the changes of state that follow. It holds through the delay, the
    // punch and the time after it, until OnEndBehaviour lifts it. The shield effect is likewise
    // not among those that Enter stops.
    ScaleShipDamage(*this, 0.f);
    ParticleSystemExtension::PlayParticlesGroup({vfxlShield, vfxlPreparePunch, vfxlPreparePunchOnDrone});
    sfxPreparePunch.PlaySound();
    countTakedHit = 0;
  }

  // Finds the targets first, deals the damage after a short delay, keeps the ship protected a
  // while longer and then returns to filling the gauge.
  Routine DoPunch() {
    const float radius = punchWaveRadiusOverUpgrade(DroneLevel());
    vfxPunchBlast->object->SetScale(radius);
    ParticleSystemExtension::PlayIfExisted(vfxPunchBlast.Get());
    sfxPunch.PlaySound();
    shakeOnPunch.StartShake();
    // Targets and damage are settled before the delay, so an enemy that moves away meanwhile is
    // still hit, and for the amount its first distance gave.
    const std::vector<Blow> blows = SweepWave(vfxPunchBlast->object->WorldPosition().XY(), radius);
    co_await engine::Seconds(delayInflictDamageOnPunch);
    for (const Blow& blow : blows) {
      tempDamage = blow.damage;
      // The target may have died during the delay or from an earlier blow in this loop.
      if (blow.target) HurtInBlast(*blow.target, *this);
    }
    Enter(State::AFTER_PUNCH);
    if (Ship()) {
      ParticleSystemExtension::PlayIfExisted(vfxlAfterPunch.Get());
      co_await engine::Seconds(durationInvincibleAfterPunch);
    }
    // Must come before NORMAL is entered, because it sets the state to NONE and would otherwise
    // stop the gauge from filling.
    OnEndBehaviour();
    ParticleSystemExtension::PlayIfExisted(vfxEndShield.Get());
    Enter(State::NORMAL);
  }

  struct Blow {
    LifeRef<SceneObject> target;
    float damage;
  };
  // Clears bullets at once, and gives what each target in reach will take, the enemies first.
  std::vector<Blow> SweepWave(Vec2 center, float radius) const {
    const float full = punchDamageOverUpgrade(DroneLevel());
    std::vector<Blow> blows;
    // An object found through several colliders gets a single blow, so its size in colliders does
    // not multiply the damage.
    for (const auto& target :
         EnemiesOnce(engine::Colliders().All(engine::Probe::Circle(center, radius), hitLayers))) {
      if (!target) continue;
      // What cannot take damage is not put on the list. If it reacts to a booster bomb, it does so
      // now, without waiting for the delay.
      if (!target->Get<ITakeDamage>()) {
        if (auto* bombed = target->Get<IAffectedByBoosterBomb>()) bombed->OnBoosterBombExplodeHit();
      } else if (std::ranges::none_of(blows,
                                      [&](const Blow& blow) { return blow.target.Get() == target.Get(); })) {
        // Comparing squares saves a root: at half the radius this is 0.25, not 0.5, and the curve
        // must be drawn for that. It can exceed 1 when a collider touches the circle but the
        // object's centre lies outside.
        const float far = LengthSquared(target->WorldPosition().XY() - center) / (radius * radius);
        blows.push_back({target, full * punchDamageOverDistanceRatio(far)});
      }
    }
    // The partition is stable, so targets keep the order of the sweep within each group.
    std::ranges::stable_partition(
        blows, [](const Blow& blow) { return blow.target && blow.target->Get<EnemyTakedDamage>(); });
    return blows;
  }

  State currentState = State::NONE;
  bool listens = false;  // from its first start on; the state decides what a blow does
  // Hits taken since the gauge was last filled; PreparePunch sets it back to zero.
  int countTakedHit = 0;
  float tempDamage = 0;  // of the blow that is being dealt
};
DESCRIBE(PlayerDroneEntity007, isUsePunchMechanics, imgProgress, hitToPunchEnergyRateOverUpgrade,
         killToPunchEnergyRateOverUpgrade, numTakedHitsTriggerPunchOverUpgrade, delayPunchOnTakedEnoughHit,
         delayInflictDamageOnPunch, durationInvincibleAfterPunch, punchDamageOverUpgrade,
         critRatioOverUpgrade, punchWaveRadiusOverUpgrade, punchDamageOverDistanceRatio, hitLayers,
         shipEffects, vfxlShield, vfxlPreparePunch, vfxTakedHitWhilePrepare, vfxDelayPunch, vfxlAfterPunch,
         vfxEndShield, vfxPunchBlast, vfxlPreparePunchOnDrone, sfxPreparePunch, sfxDelayPunch, sfxPunch,
         shakeOnPunch, damageTextGroupId, isForceShowTextDamageGroup, OnTakedHit, TriggerPunch);

}  // namespace
}  // namespace game::drones
