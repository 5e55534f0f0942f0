// Drone 007, Knuckle: fans of bullets that bounce off the screen's edges, a shield, and a counter-punch.
#include "engine/object/pool.h"
#include "game/battle/drones/body/drone_entity.h"
#include "game/battle/drones/shots/drone_bullets.h"
#include "game/battle/enemies/damage/gameplay_environment_effect.h"
#include "game/battle/player/player.h"
#include "game/core/play_area.h"
#include "game/core/util/random_utility.h"

namespace game::drones {
namespace {

class PlayerDroneBounceBullet : public DroneProjectile {
 public:
  engine::LayerMask hitLayers;
  float damageMulEachHit = 0.5f;
  float shootFlySpeed = 9;
  int maxBounce = 3;  // it vanishes at the last of these edges
  bool isDisappearOnCollideEnemy = true;
  TemplateRef prefabVfxBounce;
  SoundFxToPlay sfxHitEnemy;

  PlayerDroneBounceBullet() { critRatio = 0.1f, isForceShowTextDamageGroup = false; }
  void Shoot(Vec2 direction) {
    heading = direction, countBounce = 0, damageMultiplier = 1;
    object->SetAngle(AngleOf(heading) - 90);
  }
  float GetDamage() const override { return damage * damageMultiplier; }

  void Update() override {
    const Vec3 at = object->WorldPosition();
    Bounce(heading.x, at.x, UIPosToWorld::Get().width / 2);
    Bounce(heading.y, at.y, UIPosToWorld::Get().height / 2);
    object->SetWorldPosition(at + Vec3(heading * shootFlySpeed * engine::Time().delta));
    object->SetAngle(AngleOf(heading) - 90);
  }
  void Touched(const engine::Contact& contact) override {
    if (!hitLayers.Has(contact.object.layer.number) || !HurtInBlast(contact.object, *this)) return;
    ShowExplosion();
    sfxHitEnemy.PlaySound();
    damageMultiplier *= damageMulEachHit;
    if (isDisappearOnCollideEnemy) object->SetActive(false);
  }

 private:
  void Bounce(float& way, float place, float edge) {
    if (std::abs(place) <= edge || way * place <= 0) return;
    way = -way;
    ShowEffectAt(prefabVfxBounce, *object);
    if (++countBounce >= maxBounce) object->SetActive(false);
  }

  Vec2 heading;
  int countBounce = 0;
  float damageMultiplier = 1;
};
DESCRIBE(PlayerDroneBounceBullet, hitLayers, damageMulEachHit, shootFlySpeed, maxBounce,
         isDisappearOnCollideEnemy, prefabVfxBounce, sfxHitEnemy);

// A fan at each shot event, around the drone's up axis.
template <class Base>
class BounceFans : public Base {
 public:
  TemplateRef bulletPrototype;  // of this attack alone
  bool isBulletDisappearOnCollideEnemy = true;
  float layoutRandomness = 0.5f;                         // share of a bullet's slot
  std::vector<float> layoutAngleSequence{60, 120, 360};  // in turn, also from one attack to the next
  std::vector<int> numBulletSequence{3};                 // by the event's number
  Curve numWaveOverUpgrade = 1, bulletNumMulOverUpgrade = 3, bulletSpeedOverUpgrade = 1,
        maxBounceOverUpgrade = 1;
  Curve critRatioOverUpgrade = OverLevel(0, 0.5f), bulletScaleOverShipPowerLevel = OverLevel(1, 1.5f);
  Ref<Effect> vfxMuzzle;
  SoundFxToPlay sfxShoot;

 protected:
  Routine FireFans() {
    co_await this->ShootAtEvents({this, &BounceFans::Fan}, this->Count(numWaveOverUpgrade));
    co_await engine::Seconds(this->delayAfterFinishedShoot);
  }

 private:
  void OnChangedStats() override {
    for (SceneObject* bullet : engine::PoolOf(*bulletPrototype).All()) Arm(*bullet);
  }
  PlayerDroneBounceBullet& Arm(SceneObject& made) const {
    PlayerDroneBounceBullet& bullet = *made.Get<PlayerDroneBounceBullet>();
    made.SetScale(this->AtPower(bulletScaleOverShipPowerLevel));
    bullet.damage = this->Damage();
    bullet.critRatio = this->At(critRatioOverUpgrade);
    bullet.isDisappearOnCollideEnemy = isBulletDisappearOnCollideEnemy;
    bullet.shootFlySpeed = this->At(bulletSpeedOverUpgrade);
    bullet.maxBounce = this->Count(maxBounceOverUpgrade);
    return bullet;
  }
  void Fan(int event) {
    const float width = layoutAngleSequence[fansFired++ % layoutAngleSequence.size()];
    ParticleSystemExtension::PlayIfExisted(vfxMuzzle.Get());
    sfxShoot.PlaySound();
    const float count =
        std::rint(this->At(bulletNumMulOverUpgrade) * numBulletSequence[event % numBulletSequence.size()]);
    for (int i = 0; i < count; ++i) {
      const float slot = i + 0.5f + Rules().Range(-layoutRandomness, layoutRandomness) / 2;
      const float turn = count == 1 ? 0 : (slot / count - 0.5f) * width;
      Arm(engine::Spawn(*bulletPrototype, {.inWorld = this->object->WorldPosition()}))
          .Shoot(engine::Turned(this->object->Up().XY(), turn));
    }
  }

  size_t fansFired = 0;
};
using NormalBounceFans = BounceFans<PlayerDroneAttackBase>;
using SpecialBounceFans = BounceFans<PlayerDroneAttackSpecialGeneral>;
#define DESCRIBE_FANS(Fans)                                                                               \
  DESCRIBE(Fans, bulletPrototype, isBulletDisappearOnCollideEnemy, layoutRandomness, layoutAngleSequence, \
           numBulletSequence, numWaveOverUpgrade, bulletNumMulOverUpgrade, bulletSpeedOverUpgrade,        \
           maxBounceOverUpgrade, critRatioOverUpgrade, bulletScaleOverShipPowerLevel, vfxMuzzle, sfxShoot)
DESCRIBE_FANS(NormalBounceFans);
DESCRIBE_FANS(SpecialBounceFans);
#undef DESCRIBE_FANS

class PlayerDrone007AttackNormal : public NormalBounceFans {
  Routine OnStartAttack() override {
    FaceTarget();
    co_await FireFans();
  }
};
DESCRIBE(PlayerDrone007AttackNormal);

// Without a value it takes back what `source` has set.
void ScaleShipDamage(const Component& source, std::optional<float> scale) {
  if (!Player::Instance() || !Player::Instance()->Health) return;
  PlayerHealth& health = *Player::Instance()->Health;
  scale ? health.SetTakedDamageScaleModifier(source.Id(), *scale)
        : health.RemoveTakedDamageScaleModifier(source.Id());
}

// Its shield usually outlasts the attack, but never the drone.
class PlayerDrone007AttackSpecialBounceBullet : public SpecialBounceFans {
 public:
  bool isUseShieldMechanics = false;
  Curve shieldDurationOverUpgrade = OverLevel(5, 7), shieldModifyDamageOverUpgrade = 0;
  Ref<Effect> vfxShieldStart, vfxlShield, vfxShieldEnd;

  void SetUp(PlayerDroneTargetScanner& targets) override {
    SpecialBounceFans::SetUp(targets);
    if (!Ship()) return;
    for (const auto& effect : {vfxShieldStart, vfxlShield, vfxShieldEnd}) Lend(effect, &Ship()->Object());
  }
  void Disabled() override { EndShield(); }

 private:
  Routine OnPerformSpecialAttack() override {
    if (isUseShieldMechanics) {
      shield.Stop();
      shield = Run(Shield());
    }
    co_await FireFans();
  }
  void OnCanceledAttack() override {
    EndShield();
    SpecialBounceFans::OnCanceledAttack();
  }

  Routine Shield() {
    isShielding = true;
    ParticleSystemExtension::PlayParticlesGroup({vfxShieldStart, vfxlShield});
    ScaleShipDamage(*this, At(shieldModifyDamageOverUpgrade));
    co_await engine::Seconds(At(shieldDurationOverUpgrade));
    EndShield();
  }
  void EndShield() {
    if (!std::exchange(isShielding, false) || engine::App().Closing()) return;
    ParticleSystemExtension::PlayIfExisted(vfxShieldEnd.Get());
    ParticleSystemExtension::StopIfExisted(vfxlShield.Get());
    ScaleShipDamage(*this, {});
  }

  engine::RunningRoutine shield;
  bool isShielding = false;
};
DESCRIBE(PlayerDrone007AttackSpecialBounceBullet, isUseShieldMechanics, shieldDurationOverUpgrade,
         shieldModifyDamageOverUpgrade, vfxShieldStart, vfxlShield, vfxShieldEnd);

// Anybody's hits and kills fill its gauge. Then the ship takes no damage and waits for blows: enough of them,
// or one by a body, are answered with a shock wave.
class PlayerDroneEntity007 : public PlayerDroneEntity, public IBulletInfo {
 public:
  bool isUsePunchMechanics = true;
  Ref<engine::Sprite> imgProgress;
  Curve hitToPunchEnergyRateOverUpgrade = OverLevel(0.01f, 0.02f);  // the gauge holds 100
  Curve killToPunchEnergyRateOverUpgrade = OverLevel(5, 10);
  Curve numTakedHitsTriggerPunchOverUpgrade = OverLevel(3, 5);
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
    if (Ship()) shipEffects->SetParent(&Ship()->Object(), engine::KeepPlace::Local);
    Enter(State::NONE);
    PlayerDroneEntity::SetupSpawn(targets);
  }
  float GetDamage() const override { return tempDamage; }
  float GetCritRatio() const override { return critRatioOverUpgrade(DroneLevel()); }

  void Update() override {
    PlayerDroneEntity::Update();
    if (currentState != State::NORMAL) return;
    const GameplayEnvironmentEffect& hub = *GameplayEnvironmentEffect::Instance();
    const float energy = hitToPunchEnergyRateOverUpgrade(DroneLevel()) * hub.CountTotalHit() +
                         killToPunchEnergyRateOverUpgrade(DroneLevel()) * hub.CountTotalKills();
    imgProgress->filled = energy / 100;
    if (energy > 100) PreparePunch();
  }
  void LateUpdate() override { imgProgress->object->SetWorldAngle(0); }
  void Destroyed() override {
    if (engine::App().Closing()) return;
    ScaleShipDamage(*this, {});
    if (shipEffects) engine::Destroy(*shipEffects);
  }

 private:
  enum class State { NONE, NORMAL, PREPARE_PUNCH, DELAY_PUNCH, PUNCHING };

  void OnStartBehaviour() override {
    if (!isUsePunchMechanics) return;
    if (!std::exchange(listens, true)) {
      Player::Instance()->Health->OnTakedHit.Add(this, &PlayerDroneEntity007::OnTakedHit);
      Player::Instance()->TakedHitInCollisionAction.Add(this, &PlayerDroneEntity007::TriggerPunch);
      GameplayEnvironmentEffect::Instance()->onPlayerTakedHitByCollision.Add(
          this, &PlayerDroneEntity007::TriggerPunch);
    }
    Enter(State::NORMAL);
  }
  void OnEndBehaviour() override {
    Enter(State::NONE);
    ScaleShipDamage(*this, {});
    ParticleSystemExtension::StopParticlesGroup({vfxlAfterPunch, vfxlShield});
  }

  void Enter(State state) {
    currentState = state;
    imgProgress->filled = 0;
    imgProgress->object->SetActive(state == State::NORMAL);
    if (state == State::NORMAL) GameplayEnvironmentEffect::Instance()->ResetCount();
    ParticleSystemExtension::StopParticlesGroup({vfxlPreparePunch, vfxlPreparePunchOnDrone, vfxDelayPunch});
  }

  void PreparePunch() {
    Enter(State::PREPARE_PUNCH);
    ScaleShipDamage(*this, 0.f);
    ParticleSystemExtension::PlayParticlesGroup({vfxlShield, vfxlPreparePunch, vfxlPreparePunchOnDrone});
    sfxPreparePunch.PlaySound();
    countTakedHit = 0;
  }
  void OnTakedHit() {
    if (currentState != State::PREPARE_PUNCH) return;
    ParticleSystemExtension::PlayIfExisted(vfxTakedHitWhilePrepare.Get());
    if (++countTakedHit < std::lrint(numTakedHitsTriggerPunchOverUpgrade(DroneLevel()))) return;
    Enter(State::DELAY_PUNCH);
    ParticleSystemExtension::PlayIfExisted(vfxDelayPunch.Get());
    sfxDelayPunch.PlaySound();
    After(delayPunchOnTakedEnoughHit, &PlayerDroneEntity007::TriggerPunch);
  }
  void TriggerPunch() {
    if (currentState != State::PREPARE_PUNCH && currentState != State::DELAY_PUNCH) return;
    Cancel(&PlayerDroneEntity007::TriggerPunch);
    Enter(State::PUNCHING);
    Run(DoPunch());
  }

  Routine DoPunch() {
    const float radius = punchWaveRadiusOverUpgrade(DroneLevel());
    vfxPunchBlast->object->SetScale(radius);
    ParticleSystemExtension::PlayIfExisted(vfxPunchBlast.Get());
    sfxPunch.PlaySound();
    shakeOnPunch.StartShake();
    const std::vector<Blow> blows = SweepWave(vfxPunchBlast->object->WorldPosition().XY(), radius);
    co_await engine::Seconds(delayInflictDamageOnPunch);
    for (const Blow& blow : blows) {
      tempDamage = blow.damage;
      if (blow.target) HurtInBlast(*blow.target, *this);
    }
    ParticleSystemExtension::PlayIfExisted(vfxlAfterPunch.Get());
    co_await engine::Seconds(durationInvincibleAfterPunch);
    OnEndBehaviour();
    ParticleSystemExtension::PlayIfExisted(vfxEndShield.Get());
    Enter(State::NORMAL);
  }

  struct Blow {
    LifeRef<SceneObject> target;
    float damage;
  };
  // Clears bullets at once, and gives what each target in reach will take.
  std::vector<Blow> SweepWave(Vec2 center, float radius) const {
    const float full = punchDamageOverUpgrade(DroneLevel()) * PlayerDroneAttackBase::BattleScale();
    std::vector<Blow> blows;
    for (const auto& target :
         EnemiesOnce(engine::Colliders().All(engine::Probe::Circle(center, radius), hitLayers))) {
      if (!target) continue;
      if (!target->Get<ITakeDamage>()) {
        if (auto* bombed = target->Get<IAffectedByBoosterBomb>()) bombed->OnBoosterBomb(full);
      } else if (std::ranges::none_of(blows,
                                      [&](const Blow& blow) { return blow.target.Get() == target.Get(); })) {
        const float far = LengthSquared(target->WorldPosition().XY() - center) / (radius * radius);
        blows.push_back({target, full * punchDamageOverDistanceRatio(far)});
      }
    }
    return blows;
  }

  State currentState = State::NONE;
  bool listens = false;  // from its first start on; the state decides what a blow does
  int countTakedHit = 0;
  float tempDamage = 0;  // of the blow that is being dealt
};
DESCRIBE(PlayerDroneEntity007, isUsePunchMechanics, imgProgress, hitToPunchEnergyRateOverUpgrade,
         killToPunchEnergyRateOverUpgrade, numTakedHitsTriggerPunchOverUpgrade, delayPunchOnTakedEnoughHit,
         delayInflictDamageOnPunch, durationInvincibleAfterPunch, punchDamageOverUpgrade,
         critRatioOverUpgrade, punchWaveRadiusOverUpgrade, punchDamageOverDistanceRatio, hitLayers,
         shipEffects, vfxlShield, vfxlPreparePunch, vfxTakedHitWhilePrepare, vfxDelayPunch, vfxlAfterPunch,
         vfxEndShield, vfxPunchBlast, vfxlPreparePunchOnDrone, sfxPreparePunch, sfxDelayPunch, sfxPunch,
         shakeOnPunch);

}  // namespace
}  // namespace game::drones
