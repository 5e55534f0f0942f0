// The traps that bring deadly chains: the wrapper starts one by a record's parameters, the structure releases
// several over time. Each ends when its chains have gone.
#pragma once

#include "game/battle/traps/chain/deadly_chain.h"
#include "game/core/util/random_utility.h"

namespace game::traps {

struct TrapDeadlyChainWrapperConfig {
  struct TrapVariant {
    std::string name;
    TemplateRef prefabs;
  };

  std::vector<TrapVariant> trapVariants;
  std::vector<engine::ConfigRef<TrapDeadlyChainPresetMove>> movePresets;
  std::vector<engine::ConfigRef<TrapDeadlyChainPresetScale>> scalePresets;
  std::vector<engine::ConfigRef<TrapDeadlyChainPresetRotate>> rotatePresets;

  // For editing tools.
  std::vector<std::string> GetTrapVariantNames() const;
  std::vector<std::string> GetMovePresetNames() const;
  std::vector<std::string> GetScalePresetNames() const;
  std::vector<std::string> GetRotatePresetNames() const;
};

class TrapDeadlyChainWrapper : public TrapGeneralBase {
 public:
  enum : size_t {
    INT_VARIANT_INDEX,
    INT_PRESET_MOVE_INDEX,
    INT_PRESET_SCALE_INDEX,
    INT_PRESET_ROTATE_INDEX,
    INT_IS_RANDOM_MOVE_DISTANCE,
    INT_IS_RANDOM_MOVE_SPEED,
    INT_IS_RANDOM_SCALE,
    INT_IS_RANDOM_SCALE_SPEED,
    INT_IS_RANDOM_START_ANGLE,
    INT_IS_RANDOM_ROTATE_SPEED,
    INT_START_SCALE_IN_SEQUENCE,
    INT_ROTATE_ANGLE_MUL,
    INT_NUM_PARAMS
  };
  enum : size_t {
    FLOAT_MOVE_DISTANCE_MIN,
    FLOAT_MOVE_DISTANCE_MAX,
    FLOAT_MOVE_DISTANCE_STEP,
    FLOAT_MOVE_SPEED_MIN,
    FLOAT_MOVE_SPEED_MAX,
    FLOAT_MOVE_SPEED_STEP,
    FLOAT_SCALE_MIN,
    FLOAT_SCALE_MAX,
    FLOAT_SCALE_STEP,
    FLOAT_SCALE_SPEED_MIN,
    FLOAT_SCALE_SPEED_MAX,
    FLOAT_SCALE_SPEED_STEP,
    FLOAT_START_ANGLE,
    FLOAT_ROTATE_SPEED_MIN,
    FLOAT_ROTATE_SPEED_MAX,
    FLOAT_ROTATE_SPEED_STEP,
    FLOAT_NUM_PARAMS
  };

  engine::ConfigRef<TrapDeadlyChainWrapperConfig> config;
  int selectedVariantIndex = 0;
  int selectedPresetMoveIndex = 0, selectedPresetScaleIndex = 0, selectedPresetRotateIndex = 0;
  RandomRangeWithStep moveDistance, moveSpeed, scale, scaleSpeed, rotateSpeed;  // factors
  int startScaleIndexInSequence = 0, rotateAngleMultiplier = 1;
  bool isRandomStartAngle = false;
  float startAngle = 0;  // or its step, if it is random

  TrapType Type() const override { return TrapType::DeadlyChain; }
  void Created() override { HidePlaceholder(); }
  // A record's angle of 0 is straight down; its timeMove multiplies all speeds.
  void SetUp(const TrapData& data, TrapCallback onDisabled, bool start) override;
  void StartMove() override;
  void OnSpawnedTrapDisappeared(TrapBase* gone);  // ends it, if that was its chain

 private:
  void OnExplosion() override { Leave(); }
  void ReadBlock(const TrapData& data);
  float DrawStartAngle() const;

  Ref<TrapDeadlyChain> trap;
};

// All settings of a chain in one record, with random ranges.
struct TrapDeadlyChainConfigPreset {
  float spreadAngle = 0, angleModulo = 0;
  engine::Ease moveStepEase = engine::Ease::Linear, easeChangeScale = engine::Ease::Linear,
               easeChangeAngle = engine::Ease::Linear;
  RandomRangeWithStep moveStepDuration, moveStepDistance, durationWaitBetweenStep;
  std::vector<float> randomScaleMultiplier, scaleSequence;
  RandomRangeWithStep durationChangeScale, durationWaitChangeScale;
  std::vector<float> randomStartAngle, rotateAngleSequence;
  RandomRangeWithStep durationChangeAngle, durationWaitChangeAngle;
  bool enableTrails = false;

  float ScaleMultiplier() const {
    return randomScaleMultiplier.empty() ? 1 : Rules().Pick(randomScaleMultiplier);
  }
  float StartAngle() const { return randomStartAngle.empty() ? 0 : Rules().Pick(randomStartAngle); }
  float GetAngle(float mainAngle) const;
};

class TrapDeadlyChainStructure : public TrapGeneralBase {
 public:
  std::vector<TemplateRef> prefabTraps;
  float spreadAngle = 0, angleModulo = 0;
  Vec2 randomPositionRange{1, 1};  // to either side of it, in shares of the screen
  Vec2 spawnIntervalRange{1, 1};
  float randomPositionModulo = 0, spawnIntervalModulo = 0;  // steps of the two draws; 0: none
  std::array<int, 2> randomSpawnAmount{1, 2};               // both included
  std::vector<engine::ConfigRef<TrapDeadlyChainConfigPreset>> presets;

  TrapType Type() const override { return TrapType::DeadlyChain; }
  // Its chains share the record, so an angle of -90 is straight down.
  void SetUp(const TrapData& data, TrapCallback onDisabled, bool start) override;
  void StartMove() override;
  void OnTrapDisabled(TrapBase* gone);  // ends it, if that was its last chain

 private:
  void OnExplosion() override { Leave(); }
  Routine Release();

  TrapData record;
  int countSpawnedTraps = 0, countDisabledTraps = 0;
  std::vector<Ref<TrapBase>> released;  // in this life, and still there
};

}  // namespace game::traps
