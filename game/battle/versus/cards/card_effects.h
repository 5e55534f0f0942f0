// What cards do. An effect is a template that is cloned for one use and acts on the device where it runs. It
// ends once, by finishing or by being canceled. Its curves go over the match's combat-power range.
#pragma once

#include "game/battle/traps/groups/spawn_manager.h"
#include "game/battle/traps/hostile/summon.h"
#include "game/battle/versus/cards/card.h"

namespace game::versus {

class PvpCardEffectControl : public Component {
 public:
  using EndCallback = engine::Callback<PvpCardEffectControl*>;

  virtual std::vector<PvPCardParamType> RequiredParamTypes() const { return {}; }
  bool IsApplyingEffect() const { return isApplyingEffect; }
  static int RangeCPPvP();

  void StartApplyEffect(EndCallback onEnd, const CardParams* params = nullptr);
  void FinishEffect();
  void CancelApplyEffect();

 protected:
  virtual void OnStartApplyEffect(const CardParams* params) = 0;
  virtual void OnFinishedApplyEffect() = 0;
  virtual void OnCancelApplyEffect() {}
  static float AtRange(const engine::Curve& curve) { return curve.At(static_cast<float>(RangeCPPvP())); }

 private:
  bool isApplyingEffect = false;
  EndCallback onEndEffect;
};

// Summons hostile copies of the sender's drones, and ends with the last of them.
class PvpCardEffectControlSendHostileDrone : public PvpCardEffectControl {
 public:
  TemplateRef templateDroneSummoner;
  // -1 to 1 across the play area.
  Vec2 rPositionSpawnSingle{0, 0}, rPositionSpawnPairLeft{-1, 0}, rPositionSpawnPairRight{1, 0};
  float randomSpawnRadius = 2;
  int droneIndexL = 0, droneIndexR = 0, droneLevelL = 1, droneLevelR = 1;  // unless it gets parameters
  engine::Curve numAttacksOverRangeCP = 1, damageOverRangeCP = 5, difficultyOverRangeCP = 1,
                speedOverRangeCP = 1;

  std::vector<PvPCardParamType> RequiredParamTypes() const override;

 private:
  using Summoner = Ref<traps::TrapSummonHostileDrone>;

  void OnStartApplyEffect(const CardParams* params) override;
  void OnFinishedApplyEffect() override { spawnedDroneSummonerL = spawnedDroneSummonerR = {}; }
  void OnCancelApplyEffect() override;
  void Summon(Summoner& side, int droneIndex, int droneLevel, Vec2 relative);
  void OnSummonerDisabled(traps::TrapBase* trap);
  void FinishIfNoneIsLeft();

  Summoner spawnedDroneSummonerL, spawnedDroneSummonerR;
  bool isSummoning = false;  // the effect doesn't end if the first summoner ends meanwhile
};

// Calls one of several trap groups, and ends with its last trap.
class PvpCardEffectControlSpawnTrap : public PvpCardEffectControl {
 public:
  std::vector<traps::SpawnerConfigRef> trapGroupSpawnerConfigs;
  std::vector<float> randomWeights;  // a short list repeats its last weight
  traps::TrapGroupSpawnerMetricCurve metricOverRangeCP =
      traps::TrapGroupSpawnerMetricCurve::DefaultMetricCurve();

 private:
  void OnStartApplyEffect(const CardParams*) override;
  void OnFinishedApplyEffect() override { currentTrapId = -1; }
  void OnCancelApplyEffect() override;

  int currentTrapId = -1;
};

class PvpCardEffectControlInstantHeal : public PvpCardEffectControl {
 public:
  bool isUseRatio = false;
  engine::Curve healAmountOverRangeCP = 10, healRatioOverRangeCP = 0.1f;
  Ref<Effect> vfxHeal;  // goes onto the ship
  float delayHeal = 1;

  void Destroyed() override;

 private:
  void OnStartApplyEffect(const CardParams*) override;
  void OnFinishedApplyEffect() override;
};

// Brings a crafted drone, if possible one that does not fly yet.
class PvpCardEffectControlAddDrone : public PvpCardEffectControl {
 public:
  float delayGetDrone = 1;

 private:
  void OnStartApplyEffect(const CardParams*) override {
    After(delayGetDrone, &PvpCardEffectControl::FinishEffect);
  }
  void OnFinishedApplyEffect() override;
};

class PvpCardEffectControlRemoveAllDrones : public PvpCardEffectControl {
 public:
  float delayRemoveDrone = 1;

 private:
  void OnStartApplyEffect(const CardParams*) override {
    After(delayRemoveDrone, &PvpCardEffectControl::FinishEffect);
  }
  void OnFinishedApplyEffect() override;
  void OnCancelApplyEffect() override { CancelAll(); }
};

}  // namespace game::versus
