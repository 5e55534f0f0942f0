// A turning cluster of missiles in rings that drifts across the screen. Shots break it ring by ring from the
// outside, and each ring launches its missiles as it breaks.
#pragma once

#include "engine/collision/contact.h"
#include "engine/tween/tween.h"
#include "game/battle/fight/hazards/mini_missile.h"
#include "game/battle/traps/trap_base.h"

namespace game::traps {

class TrapMissileHive : public TrapGeneralBase, public ITakeDamage, public IObjectCanAttack {
 public:
  enum class ShootDirection { MISSILE_TO_PLAYER, CENTER_HIVE_TO_PLAYER, ORIGIN_DIRECTION, DOWN };
  struct Layer {
    float hpScale = 1;  // its health, in units of the record's
    int numOfMissiles = 3;
    float radius = 1;
    float colliderRadius = 0;  // the hive's, while this is its outer layer
    float spreadAngle = 360, angleOffset = 0;
  };
  struct Drift {
    int numLayers;
    float speed, rotationSpeed, missileSpeedMultiplier;  // units and degrees a second, and a factor
    std::vector<ShootDirection> shootDirections;
    bool isAutoBreak = false;
    float autoBreakDistance = 10, autoBreakDelay = 3;
  };

  TemplateRef prefabMissile;
  std::vector<Layer> layers;                    // the innermost first
  std::vector<ShootDirection> shootDirections;  // by layer; the last one serves those beyond
  int numLayersToGenerate = 1;                  // below 1: all
  Ref<SceneObject> missilesContainer;
  Ref<engine::CircleCollider> collider;
  Ref<Effect> effectFalling;
  // --- Breaking ---
  float positionYBreakable = 1;  // layers break only below this share of the screen's upper half
  int layerBreakShaking = 0;
  SoundFxToPlay sfxLayerBreak;
  TemplateRef prefabEffectLayerBreak;
  bool isAutoBreak = false;  // it breaks by itself after `distanceAutoBreak`
  float distanceAutoBreak = 10, durationPrepareBreak = 1, delayBetweenLayerAutoBreak = 1;
  Ref<Effect> effectAutoBreak;
  // --- Drifting and turning ---
  float hiveModeSpeed = 3;
  int numRotateStep = 1;  // turns in a full circle
  float rotateStepDuration = 5;
  engine::Ease rotateEase = engine::Ease::InOutQuad;
  // --- For its missiles ---
  float durationMoveToIdlePosition = 1, delayBeforeShoot = 1, durationShootStraight = 1;
  float shootIdleDistance = 30, missileSpeedMultiplier = 1;

  TrapType Type() const override { return TrapType::MissileHive; }
  // The record's angle is its way: -90 is down.
  void SetUp(const TrapData& data, TrapCallback onDisabled, bool start) override;
  void StartMove() override;
  void StartMove(const Drift& drift);
  int NumGeneratedLayers() const;
  void ShootMissiles(int layer);
  Routine ShootMissileIteratively(int layer, engine::Callback<> onFinished);  // one in each tick

  float TakedDamage(float amount) override {
    return TakedDamage(amount, object->WorldPosition(), 0, {}, nullptr);
  }
  float TakedDamage(float amount, Vec3 at, float critRatio,
                    const engine::Callback<SceneObject*>& onTargetKilled,
                    const IDamageSourceInfo* source) override;
  bool IsBlockDamage() const override { return false; }
  void ApplyForce(Vec2, float) override {}
  SceneObject* GetObjectTarget() override { return currentHP > 0 ? object : nullptr; }

  void Touched(const engine::Contact& contact) override;
  void Disabled() override;

 private:
  using Missile = fight::MiniBoss005BulletMiniMissile;
  struct MissileGroup {
    std::vector<LifeRef<Missile>> missiles;  // those dealt so far
    bool hasFired = false;
  };

  void OnExplosion() override;
  void GenerateMissiles();
  void Deal(Missile& missile);
  void UpdateSize(int outerLayer);
  Vec2 EndOfDrift() const;
  Routine Turn();
  Routine BreakByItself();
  bool BreakSpentLayers();                         // true if one broke
  std::vector<LifeRef<Missile>> Break(int layer);  // returns its missiles, once
  void Launch(Missile& missile, int layer) const;

  float baseHP = 1, currentHP = 0, moveMainAngle = -90;
  std::vector<MissileGroup> missileGroups;  // by used layer
  engine::RunningRoutine corGenerateMissile;
};
ENUM_NAMES(TrapMissileHive::ShootDirection, MISSILE_TO_PLAYER, CENTER_HIVE_TO_PLAYER, ORIGIN_DIRECTION, DOWN);

}  // namespace game::traps
