// A trap group: traps that a spawner emits for a while, as hard as its metric says. Its emitting ends once,
// by finishing or by being canceled; apart from that it reports once that none of its traps is left.
#pragma once

#include "engine/math/curve.h"
#include "game/battle/traps/trap_base.h"

namespace game::traps {

struct TrapGroupSpawnerMetric {
  float duration = 10;  // seconds of emitting
  float damage = 1, health = 1;
  float speed = 1;       // multiplies speeds, divides waits
  float difficulty = 1;  // multiplies amounts and sizes

  static TrapGroupSpawnerMetric DefaultMetric() { return {.duration = 1}; }
  TrapGroupSpawnerMetric Scale(const TrapGroupSpawnerMetric& by) const;
};

// Metrics over a progress whose meaning is the caller's: a level number, a share of a chapter.
struct TrapGroupSpawnerMetricCurve {
  engine::Curve duration = 10, damage = 1, health = 1, speed = 1, difficulty = 1;

  static TrapGroupSpawnerMetricCurve DefaultMetricCurve() { return {}; }
  TrapGroupSpawnerMetric GetMetric(float progress) const;
};

class TrapGroupSpawnerBase : public Component {
 public:
  virtual void SetUpMetric(const TrapGroupSpawnerMetric& to) { metric = to; }
  virtual bool IsHaveAnyTrapActive() const = 0;
  bool IsSpawning() const { return isSpawning; }

  void StartSpawn(engine::Callback<> onFinished, engine::Callback<> onCanceled,
                  engine::Callback<> onAllDisappeared);
  void FinishSpawn();
  void CancelSpawn();  // traps that are out go on
  // Tells whoever started the group that all of its traps are gone. Only the first call after a start counts.
  void NotifyAllTrapDisappeared() { std::exchange(onAllTrapDisappeared, {})(); }

 protected:
  virtual void OnStartSpawn() {}
  virtual void OnFinishedSpawn() {}
  virtual void OnCanceledSpawn() {}

  TrapGroupSpawnerMetric metric;

 private:
  engine::Callback<> onFinishedSpawning, onCanceledSpawning, onAllTrapDisappeared;
  bool isSpawning = false;
};

// Several spawners below it as one group. It ends with the last of them.
class TrapGroupSpawnerComposite : public TrapGroupSpawnerBase {
 public:
  struct ChildSpawnerConfig {
    Ref<TrapGroupSpawnerBase> spawner;
    bool isScaleMetric = false;
    TrapGroupSpawnerMetric metricScale;  // set its duration too: the default multiplies by 10
  };
  std::vector<ChildSpawnerConfig> childSpawners;

  void SetUpMetric(const TrapGroupSpawnerMetric& to) override;
  bool IsHaveAnyTrapActive() const override { return isHaveAnyTrapActive; }

 private:
  void OnStartSpawn() override;
  void OnCanceledSpawn() override;
  void CheckChildrenEnded();
  void CheckChildrenTraps();

  bool isSpawningChild = false, isCanceled = false, isHaveAnyTrapActive = false;
};

}  // namespace game::traps
