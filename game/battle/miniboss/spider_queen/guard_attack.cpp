// The Spider Queen's guard: she curls up, takes a fraction of all damage and calls waves of children. A child
// that explodes beside her stuns her, and for that time every hit counts in full.
#include "game/battle/bullets/shots/zedo_shot_ctrl.h"
#include "game/battle/fight/body/boss_looks.h"
#include "game/battle/fight/machine/mini_boss_state_attack.h"
#include "game/battle/miniboss/shooting/in_turns.h"
#include "game/battle/miniboss/spider_queen/children.h"

namespace game::miniboss {
namespace {

using namespace engine;
using namespace fight;

class MiniBoss004StateAttackGuardAndCallChild : public MiniBossStateAttack {
 public:
  struct WaveConfig {
    float delay = -1;  // after the start of the wave before it
    Ref<MiniBoss004SpiderChildSpawner> spawner;
    int numOfChilds = 3;
    FloatRange spawnInterval;
  };
  struct CompositeWaveConfig {
    std::vector<WaveConfig> waveConfigs;
  };

  TessarSkeletalAnimStack animGuard, animStun;
  float damageMultiplier = 0.1f;
  float timeStartCallChild = 0.5f;
  SoundFxToPlay sfxCallChild;
  std::vector<CompositeWaveConfig> compositeWaveConfigs;  // one for each guard, beginning with the second
  Ref<ZedoShotCtrl> shotCtrl;                             // fires meanwhile
  float stunDuration = 1, stunFlashDuration = 0.1f;
  Ref<MiniBossCustomMaterialRuntime> miniBossCustomMaterialRuntime;

  float CalculateDamage(float damage) override {
    return isGuarding && !isStun ? damage * damageMultiplier : damage;
  }

  const CompositeWaveConfig& CurrentCompositeWaveConfig() const {
    return compositeWaveConfigs.at(currentUsedCompositeWaveIndex);
  }

  void StunByChildExplosion() {
    if (IsEnabled() && !isStun) Run(Stun());
  }

 protected:
  Routine Attack() override {
    isGuarding = true;
    PlayAnim(animGuard);
    NextInTurn(compositeWaveConfigs, currentUsedCompositeWaveIndex);
    const std::vector<WaveConfig>& waves = CurrentCompositeWaveConfig().waveConfigs;
    countWaveFinished = 0;
    if (shotCtrl) shotCtrl->StartShotRoutine();
    co_await Seconds(timeStartCallChild);

    sfxCallChild.PlaySound();
    for (const WaveConfig& wave : waves) {
      co_await Seconds(wave.delay);
      wave.spawner->StartWave(wave.numOfChilds, wave.spawnInterval, baseDamage,
                              static_cast<float>(context->BaseHP()), {this, [this] { ++countWaveFinished; }});
    }
    co_await Until([&] { return countWaveFinished >= std::ssize(waves); });
    if (shotCtrl) shotCtrl->StopShotRoutine();
    co_await Perform(miniBossPostStates);
  }

  // The last children explode while she still guards, and stun her no more.
  void CleanUp() override {
    if (shotCtrl) shotCtrl->StopShotRoutine();
    for (const WaveConfig& wave : CurrentCompositeWaveConfig().waveConfigs) wave.spawner->StopWave();
    miniBossCustomMaterialRuntime->RemoveOverrideMaterial(0);
    ClearLoops(animGuard);
    isGuarding = isStun = false;
  }

 private:
  Routine Stun() {
    isStun = true;
    PlayAnim(animStun);
    miniBossCustomMaterialRuntime->Flash(0, stunFlashDuration);
    co_await Seconds(stunDuration);
    isStun = false;
    PlayAnim(animGuard);
  }

  int currentUsedCompositeWaveIndex = 0, countWaveFinished = 0;
  bool isGuarding = false, isStun = false;
};
DESCRIBE(MiniBoss004StateAttackGuardAndCallChild::WaveConfig, delay, spawner, numOfChilds, spawnInterval);
DESCRIBE(MiniBoss004StateAttackGuardAndCallChild::CompositeWaveConfig, waveConfigs);
DESCRIBE(MiniBoss004StateAttackGuardAndCallChild, animGuard, animStun, damageMultiplier, timeStartCallChild,
         sfxCallChild, compositeWaveConfigs, shotCtrl, stunDuration, stunFlashDuration,
         miniBossCustomMaterialRuntime, StunByChildExplosion);

// Beside her entity.
class MiniBoss004TakedDamageFromChildExplosion : public Component, public IHearsChildExplosion {
 public:
  Ref<MiniBoss004StateAttackGuardAndCallChild> stateAttackGuardAndCallChild;
  void TakeDamageByExplosion() override { stateAttackGuardAndCallChild->StunByChildExplosion(); }
};
DESCRIBE(MiniBoss004TakedDamageFromChildExplosion, stateAttackGuardAndCallChild);

// Only its events and the actions around it happen.
class MiniBoss004AttackToxic : public MiniBossStateAttack {
 protected:
  Routine Attack() override { return Perform(miniBossPostStates); }
};
DESCRIBE(MiniBoss004AttackToxic);

}  // namespace
}  // namespace game::miniboss
