// Drone 001, Halo: energy waves, and waves that heal the ship for every enemy they hit.
#include "game/battle/bullets/patterns/fan_shots.h"
#include "game/battle/drones/attacks/pattern_attack.h"
#include "game/battle/field/ship_powers.h"

namespace game::drones {
namespace {

// The area at scale 1. EstimateWaves multiplies in the scale, so it must not be applied here.
float BlastBox(const PlayerDroneZEDOBulletExplode& wave) {
  return wave.explodeBoxSize.x * wave.explodeBoxSize.y;
}

class PlayerDrone001AttackNormal : public NormalPatternAttack {
 public:
  Ref<ZedoNwayShot> shooter;

  std::string FormulaEstimateDamagePerShoot() const override {
    return "explodeArea * enemyDensity * numWave * damage * averageCritMultiplier";
  }
  float EstimateDamagePerShoot(const Estimate& of) const override {
    return EstimateWaves(of, BlastBox(Prototype()));
  }

 private:
  Routine OnStartAttack() override { return AimAndFireWaves(); }
  void Shoot() override {
    shooter->bulletSpeed = At(bulletSpeedOverUpgrade);
    shooter->Shot();
  }
};
DESCRIBE(PlayerDrone001AttackNormal, shooter);

class PlayerDrone001AttackSpecial : public SpecialPatternAttack {
 public:
  // Caps the effects only, not the healing.
  static constexpr size_t LIMIT_HEAL_VFX_SPAWMING = 5;  // for one explosion

  Ref<ZedoNwayShot> shooter;
  Curve amountAutoHealingOverUpgrade = OverLevel(10, 50), amountHealingPerHitOverUpgrade = OverLevel(1, 5);
  Ref<Effect> vfxHealing;  // on the ship
  Ref<Effect> vfxAffectedArea;
  TemplateRef prefabVfxHealingByHit;

  void SetUp(PlayerDroneTargetScanner& targets) override {
    SpecialPatternAttack::SetUp(targets);
    ParticleSystemExtension::StopIfExisted(vfxAffectedArea.Get());
    if (Ship()) Lend(vfxHealing, &Ship()->Object());
  }
  std::string FormulaEstimateDamagePerShoot() const override {
    return "explodeArea * enemyDensity * numWaves * 4 * damage * averageCritMultiplier";
  }
  float EstimateDamagePerShoot(const Estimate& of) const override {
    // Each wave sends one bullet per way. Without a shooter the estimate falls back to the 4 that
    // the formula text names.
    return EstimateWaves(of, BlastBox(Prototype())) * static_cast<float>(shooter ? shooter->wayNum : 4);
  }

 private:
  // The first heal comes at once and does not depend on hits. The area effect lasts while waves
  // are being fired and ends before the closing delay.
  Routine OnPerformSpecialAttack() override {
    Heal(At(amountAutoHealingOverUpgrade));
    ParticleSystemExtension::PlayIfExisted(vfxAffectedArea.Get());
    co_await FireWaves();
    ParticleSystemExtension::StopIfExisted(vfxAffectedArea.Get());
    co_await engine::Seconds(delayAfterFinishedShoot);
  }
  // A cancelled attack does not reach the stop in OnPerformSpecialAttack, so the area effect is
  // ended here too.
  void OnCanceledAttack() override {
    ParticleSystemExtension::StopIfExisted(vfxAffectedArea.Get());
    SpecialPatternAttack::OnCanceledAttack();
  }
  // The base call re-arms the bullets. The speed is set here and not in Shoot, so the shooter
  // keeps it until the stats change again.
  void OnChangedStats() override {
    SpecialPatternAttack::OnChangedStats();
    shooter->bulletSpeed = At(bulletSpeedOverUpgrade);
    if (vfxAffectedArea) vfxAffectedArea->object->SetScale(AtPower(bulletScaleOverShipPowerLevel));
  }

  void Shoot() override { shooter->Shot(); }
  // The waves travel with the drone.
  void OnBulletSpawned(SceneObject& wave) override {
    // A wave that spawns outside an attack is neither tied to the drone nor able to heal.
    if (!IsAttacking()) return;
    wave.SetParent(object);
    wave.Get<PlayerDrone001BulletEnergyWave>()->onExploded = {this,
                                                              &PlayerDrone001AttackSpecial::OnBulletExplode};
  }
  void OnBulletExplode(const std::vector<Vec3>& enemiesHit) {
    // An explosion that comes after the attack has ended heals nothing, nor does one without hits.
    if (IsAttacking() && !enemiesHit.empty()) Run(WaitHealPlayer(enemiesHit));
  }

  // Takes the list by value, because the routine resumes a tick later, when the caller's vector
  // may be gone.
  Routine WaitHealPlayer(std::vector<Vec3> enemiesHit) {
    co_await engine::NextTick();
    // The heal uses the full count, so it must come before the list is cut: at 2 per hit, 8 hits
    // heal 16 but show 5 effects.
    if (!Heal(At(amountHealingPerHitOverUpgrade) * static_cast<float>(enemiesHit.size()))) co_return;
    enemiesHit.resize(std::min(enemiesHit.size(), LIMIT_HEAL_VFX_SPAWMING));
    for (const Vec3 at : enemiesHit) engine::Spawn(*prefabVfxHealingByHit, {.inWorld = at});
  }
  bool Heal(float amount) {
    // The false result also makes WaitHealPlayer skip the effects at the enemies.
    if (!Ship() || Ship()->IsDead()) return false;
    ShipPowers()->ChangeHealthCurrent(amount);
    ParticleSystemExtension::PlayIfExisted(vfxHealing.Get());
    return true;
  }
};
DESCRIBE(PlayerDrone001AttackSpecial, shooter, amountAutoHealingOverUpgrade, amountHealingPerHitOverUpgrade,
         vfxHealing, vfxAffectedArea, prefabVfxHealingByHit);

}  // namespace
}  // namespace game::drones
