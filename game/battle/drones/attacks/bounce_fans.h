// Fans of bouncing bullets, and the shield that may come with them.
#pragma once

#include "game/battle/drones/body/attack_cycle.h"
#include "game/battle/drones/shots/bounce_bullet.h"
#include "game/battle/field/ship_facts.h"
#include "game/core/util/numbers.h"
#include "game/core/util/random_utility.h"

namespace game::drones {

// A fan at each shot event, around the drone's up axis.
template <class Attack>
class FiresFans : public Attack {
 public:
  engine::TemplateRef bulletPrototype;  // of this attack alone
  bool isBulletDisappearOnCollideEnemy = true;
  float layoutRandomness = 0.5f;                         // share of a bullet's slot
  std::vector<float> layoutAngleSequence{60, 120, 360};  // in turn, also from one attack to the next
  std::vector<int> numBulletSequence{3};                 // by the event's number
  Ref<Effect> vfxMuzzle;
  SoundFxToPlay sfxShoot;

 protected:
  virtual int Waves() const = 0;
  virtual float BulletNumMul() const = 0;
  virtual PlayerDroneBounceBullet& MakeBullet() = 0;  // armed, and at the attack's place

  Routine FireVolleys() {
    co_await this->ShootAtEvents({this, &FiresFans::Fan}, Waves());
    co_await engine::Seconds(this->delayAfterFinishedShoot);
  }

 private:
  void Fan(int event) {
    const float width = layoutAngleSequence[fansFired++ % layoutAngleSequence.size()];
    ParticleSystemExtension::PlayIfExisted(vfxMuzzle.Get());
    sfxShoot.PlaySound();
    const int count = Rounded(BulletNumMul() * numBulletSequence[event % numBulletSequence.size()]);
    for (int i = 0; i < count; ++i) {
      const float slot = i + 0.5f + Rules().Range(-layoutRandomness, layoutRandomness) / 2;
      const float turn = count == 1 ? 0 : (slot / count - 0.5f) * width;
      PlayerDroneBounceBullet& bullet = MakeBullet();
      bullet.isDisappearOnCollideEnemy = isBulletDisappearOnCollideEnemy;
      bullet.Shoot(engine::Turned(this->object->Up().XY(), turn));
    }
  }

  size_t fansFired = 0;
};
#define DESCRIBE_FANS(Type, ...)                                                                          \
  DESCRIBE(Type, bulletPrototype, isBulletDisappearOnCollideEnemy, layoutRandomness, layoutAngleSequence, \
           numBulletSequence, vfxMuzzle, sfxShoot, __VA_ARGS__)

// Without a value it takes back what `source` has set.
void ScaleShipDamage(const Component& source, std::optional<float> scale);

// The shield of a special attack usually outlasts it, but never the drone.
template <class Special>
class ShieldsShip : public Special {
 public:
  bool isUseShieldMechanics = false;
  Ref<Effect> vfxShieldStart, vfxlShield, vfxShieldEnd;

  void Disabled() override { EndShield(); }

 protected:
  // Meanwhile the ship takes its damage times `damageScale`.
  void StartShield(float seconds, float damageScale) {
    if (!isUseShieldMechanics) return;
    shield.Stop();
    shield = this->Run(Shield(seconds, damageScale));
  }
  void OnSetUp() override {
    Special::OnSetUp();
    if (!Ship()) return;
    for (const auto& effect : {vfxShieldStart, vfxlShield, vfxShieldEnd})
      this->Lend(effect, &Ship()->Object());
  }
  void OnCanceledAttack() override {
    EndShield();
    Special::OnCanceledAttack();
  }

 private:
  Routine Shield(float seconds, float damageScale) {
    isShielding = true;
    ParticleSystemExtension::PlayParticlesGroup({vfxShieldStart, vfxlShield});
    ScaleShipDamage(*this, damageScale);
    co_await engine::Seconds(seconds);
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
#define DESCRIBE_SHIELD(Type, ...) \
  DESCRIBE(Type, isUseShieldMechanics, vfxShieldStart, vfxlShield, vfxShieldEnd, __VA_ARGS__)

}  // namespace game::drones
