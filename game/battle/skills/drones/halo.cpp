// The run's drone 002, Halo: sonic waves, and waves that heal the character for every enemy they hit.
#include "game/battle/field/ship_powers.h"
#include "game/battle/skills/drones/survivor_pattern_attack.h"

namespace game::skills {
namespace {

// Its attack deals its damage, and so counts it.
class SurvivorDroneObject002Bullet : public drones::PlayerDrone001BulletEnergyWave {
 public:
  // Set in Arm by the attack that fires the wave. While it is null, the wave hurts nobody.
  Ref<DamageDealer> dealer;

 private:
  // Damage and critical ratio are the wave's own; only the strike goes through the dealer.
  void Hurt(SceneObject& target) override {
    if (dealer) dealer->Strike(target, {.damage = GetDamage(), .critRatio = critRatio});
  }
};
DESCRIBE(SurvivorDroneObject002Bullet);

// Shared by the normal and the special form, which differ in the pattern attack they pass as
// Attack.
template <class Attack>
class FiresSonicWaves : public Attack {
 public:
  Ref<ZedoNwayShot> shooter;

 private:
  // Sets the speed before each shot, so a buff gained between two waves counts for the next.
  void Shoot() override {
    shooter->bulletSpeed = this->BulletSpeed();
    shooter->Shot();
  }
  // The base arms the wave first; the size and the dealer are added on top. The prefab must carry
  // a SurvivorDroneObject002Bullet.
  void Arm(SceneObject& wave) override {
    Attack::Arm(wave);
    auto& flying = *wave.Get<SurvivorDroneObject002Bullet>();
    flying.initSizeScale = this->BulletScale();
    flying.dealer = this;
  }
};

class SurvivorDrone002AttackNormalSonicWave : public FiresSonicWaves<SurvivorNormalPatternAttack> {
  Routine OnStartAttack() override { return AimAndFireWaves(); }
};
DESCRIBE(SurvivorDrone002AttackNormalSonicWave, shooter);

// Heals in two ways: once when the attack performs, whether or not a wave hits, and again each
// time a wave explodes among enemies. Both go through Heal.
class SurvivorDrone002AttackSpecialSuperSonicWave : public FiresSonicWaves<SurvivorSpecialPatternAttack> {
 public:
  bool isUseRatioForHealingAmount = false;  // shares of the full health; else hit points
  Curve amountAutoHealingPerLevel = OverLevel(10, 50), amountHealingPerHitPerLevel = OverLevel(1, 5);
  Ref<Effect> vfxHealing;  // on the character
  Ref<Effect> vfxAffectedArea;
  std::vector<Ref<Effect>> vfxHealingByHits;  // on so many of an explosion's enemies

  bool canHealing = false;  // from the end of the wind-up until the attack has finished

 private:
  // The area effect is kept still until the attack performs. The healing effect is lent to the
  // ship's object, and so needs a ship.
  void OnSetUp() override {
    ParticleSystemExtension::StopIfExisted(vfxAffectedArea.Get());
    if (Ship()) Lend(vfxHealing, &Ship()->Object());
  }
  // Gives the area effect the scale that Arm gives the waves, so the area shown keeps up with
  // their size.
  void OnChangedStats() override {
    FiresSonicWaves::OnChangedStats();
    if (vfxAffectedArea) vfxAffectedArea->object->SetScale(BulletScale());
  }

  // The area effect plays only while waves are being fired and stops before the closing delay.
  Routine OnPerformSpecialAttack() override {
    canHealing = true;
    Heal(amountAutoHealingPerLevel, 1);
    ParticleSystemExtension::PlayIfExisted(vfxAffectedArea.Get());
    co_await FireWaves();
    ParticleSystemExtension::StopIfExisted(vfxAffectedArea.Get());
    co_await engine::Seconds(delayAfterFinishedShoot);
  }
  void OnFinishedAttack() override { canHealing = false; }
  // A cancel can come while FireWaves is still waiting, and then the stop in
  // OnPerformSpecialAttack is not reached. The area effect is therefore stopped here too.
  void OnCanceledAttack() override {
    FiresSonicWaves::OnCanceledAttack();
    ParticleSystemExtension::StopIfExisted(vfxAffectedArea.Get());
  }

  // The waves travel with the drone.
  void OnBulletSpawned(SceneObject& wave) override {
    wave.SetParent(object);
    // Assigned rather than added, so the wave reports to one handler even if it had another
    // before.
    wave.Get<SurvivorDroneObject002Bullet>()->onExploded = {
        this, &SurvivorDrone002AttackSpecialSuperSonicWave::OnBulletExplode};
  }
  // Waves that explode after the attack has ended heal nothing, and neither do those that hit
  // nobody. With 7 enemies hit and 3 effects, the first 3 enemies get an effect but all 7 count
  // for the healing.
  void OnBulletExplode(const std::vector<Vec3>& enemiesHit) {
    if (!IsAttacking() || enemiesHit.empty()) return;
    for (size_t i = 0; i < std::min(enemiesHit.size(), vfxHealingByHits.size()); ++i) {
      vfxHealingByHits[i]->object->SetWorldPosition(enemiesHit[i]);
      ParticleSystemExtension::PlayIfExisted(vfxHealingByHits[i].Get());
    }
    Heal(amountHealingPerHitPerLevel, enemiesHit.size());
  }
  // The modifier is applied to a single portion, which is then multiplied: a portion of 5 that the
  // modifier leaves alone gives 15 for 3 enemies. With isUseRatioForHealingAmount set, the curves
  // must hold fractions: 0.05 for 3 enemies gives 0.15 of the full health.
  void Heal(const Curve& each, size_t times) {
    IShipPowers* ship = ShipPowers();
    // Without a ship, or with a dead one, there is neither healing nor its effect, so a late wave
    // can't raise a dead ship's health.
    if (!ship || Ship()->IsDead()) return;
    const float amount = Stats().AllHealAmountModifier.ApplyModifier(At(each)) * static_cast<float>(times);
    isUseRatioForHealingAmount ? ship->ChangeHealthCurrentByRatio(amount) : ship->ChangeHealthCurrent(amount);
    ParticleSystemExtension::PlayIfExisted(vfxHealing.Get());
  }
};
DESCRIBE(SurvivorDrone002AttackSpecialSuperSonicWave, shooter, isUseRatioForHealingAmount,
         amountAutoHealingPerLevel, amountHealingPerHitPerLevel, vfxHealing, vfxAffectedArea,
         vfxHealingByHits);

}  // namespace
}  // namespace game::skills
