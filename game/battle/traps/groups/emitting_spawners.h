// The two families of spawners that emit traps: into the cells of a rectangle, and along a line with fanned
// headings. The spawner's own place and angle orient what it emits. A variant (area_variants.cpp,
// cone_variants.cpp) only says how one trap of its kind is made.
//
// Fields named difficultyAffect... and speedAffect... are weights: 0 ignores the metric, 1 takes it whole.
#pragma once

#include "engine/object/pool.h"
#include "game/battle/traps/groups/spawner_base.h"

namespace game::traps {

class EmittingSpawner : public TrapGroupSpawnerBase {
 public:
  struct Cycles {
    float delayTrigger = 0;               // before the first one
    int loopTime = -1;                    // how many; 0 or less: until the group's time is over
    engine::FloatRange loopInterval = 1;  // between two
    engine::Curve maxAmountOverTime = 1;  // over the group's time, 0 to 1
  };
  // One trap to be made.
  struct Order {
    Vec2 position;
    float heading, size, speed;  // degrees, and two factors
    TrapCallback onDisappeared;
  };

  float spawnAreaAngle = 0;  // spread of the headings, to either side
  float spawnAngleOffset = 0;
  float spawnRate = 1;            // share of a cycle's amount that is placed
  bool isUseNoiseRandom = false;  // skips places where the noise is below the threshold
  float noiseThresholdAllowSpawn = 0.5f;
  float difficultyAffectSpawnAmount = 1, speedAffectDelaySpawn = 1, speedAffectSpawnInterval = 1;
  float difficultyAffectTrapScale = 1, speedAffectTrapSpeed = 1;  // only cones use these two

  void SetUpMetric(const TrapGroupSpawnerMetric& to) override;
  bool IsHaveAnyTrapActive() const override { return !spawnedTraps.empty(); }

 protected:
  // --- For variants ---
  float ByDifficulty(float weight) const { return std::max(0.f, 1 + (metric.difficulty - 1) * weight); }
  float BySpeed(float weight) const { return std::max(0.01f, 1 + (metric.speed - 1) * weight); }  // a divisor
  // The record has the metric's damage and no parameters: the trap keeps the values of its template.
  TrapData RecordFor(const Order& order, float timeMove) const;
  template <class Trap>
  static Trap& Take(const TemplateRef& source, const Order& order) {
    return *engine::Spawn(*source, {.inWorld = Vec3(order.position)}).Get<Trap>();
  }

  // --- For the families ---
  virtual size_t EmissionCount() const = 0;
  virtual const Cycles& CyclesOf(size_t emission) const = 0;
  virtual Routine EmitCycle(size_t emission, int amount) = 0;
  float GroupTime() const;
  int PlacedOf(int amount, int places);  // how many of a cycle's amount are placed
  bool NoiseAllows(Vec2 at) const;
  Vec2 InWorld(Vec2 offset) const;
  TrapCallback WhenGone() { return {this, &EmittingSpawner::Forget}; }
  void Track(TrapBase& trap);

 private:
  void OnStartSpawn() override;
  void OnFinishedSpawn() override { StopEmitting(); }
  void OnCanceledSpawn() override { StopEmitting(); }
  Routine Emit(size_t emission);
  Routine FinishInTime();
  void StopEmitting();
  void Forget(TrapBase* trap);
  void CheckEnd();

  double timeStartSpawning = 0;
  Vec2 noiseOffset;
  std::vector<Ref<TrapBase>> spawnedTraps;
  bool reportedOverflow = false;
};

class TrapGroupAreaSpawner : public EmittingSpawner {
 public:
  struct EmissionConfig : Cycles {
    engine::Curve scaleOverTime = 1, speedOverTime = 1, delayBetweenSpawnOverTime = 0.1f;
  };

  std::vector<EmissionConfig> emissionConfigs;
  Vec2 spawnArea{1, 1};                   // centered on the spawner
  std::array<int, 2> areaDivision{4, 6};  // columns and rows
  Vec2 positionRandomness;                // in cells
  Vec2 noiseScale{1, 1};                  // for each column and row

 protected:
  virtual TrapBase& SpawnTrap(const Order& order, Vec2 cellCentre) = 0;  // the center is 0 to 1

 private:
  size_t EmissionCount() const override { return emissionConfigs.size(); }
  const Cycles& CyclesOf(size_t emission) const override { return emissionConfigs[emission]; }
  Routine EmitCycle(size_t emission, int amount) override;
};

class TrapGroupConeSpawner : public EmittingSpawner {
 public:
  // The layouts are curves over the slot: 0 at the left end of the line, 1 at the right.
  struct EmissionConfig : Cycles {
    engine::Curve speedScaleLayout = 1, sizeScaleLayout = 1;
    bool isUseCustomDelayLayout = false;  // off: one trap a tick
    engine::Curve delayLayout = 0;
  };

  std::vector<EmissionConfig> emissionConfigs;
  float spawnAreaStartRadius = 1;  // half the line's length
  float spawnAreaHeight = 0;       // random depth of the line
  float horizontalRandomness = 0;  // in slots
  float noiseScaleX = 1, timeScrollScale = 1;
  float alignVelocityToSpawnPosition = 1;  // 0: any heading of the fan; 1: the slot's

 protected:
  virtual TrapBase& SpawnTrap(const Order& order, float slot) = 0;

 private:
  size_t EmissionCount() const override { return emissionConfigs.size(); }
  const Cycles& CyclesOf(size_t emission) const override { return emissionConfigs[emission]; }
  Routine EmitCycle(size_t emission, int amount) override;
  Routine SpawnSlot(const EmissionConfig& config, Vec2 position, float slot, float delay);
};

}  // namespace game::traps
