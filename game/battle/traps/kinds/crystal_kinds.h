// The three crystals: one fires a bullet pattern, one leaves blinding oil, one drains the guns' power.
#pragma once

#include "engine/draw/sprite.h"
#include "game/battle/bullets/shooter/mini_boss_shooter.h"
#include "game/battle/traps/kinds/crystal.h"
#include "game/fx/shake.h"

namespace game::traps {

// Its parts exist from the start of the move until the crystal is disabled. Arming swaps the
// crystal effect for the warning effect, and the explosion hands over to the shooter.
class TrapBossCrystalBulletHell : public TrapBossCrystal {
 public:
  // These indices go on where the base's end, because both read the same arrays: the base uses
  // integers 0 to 3, so the variant is number 4.
  enum : size_t { EXT_INT_VARIANT = INT_NUM_PARAMS, EXT_INT_NUM_PARAMS };
  enum : size_t {
    EXT_FLOAT_DIFFICULTY_SCALE = FLOAT_NUM_PARAMS,
    EXT_FLOAT_SPEED_SCALE,
    EXT_FLOAT_NUM_PARAMS
  };
  // One look and bullet pattern. The crystal and warning effects and the shooter become children
  // of the crystal; the explosion effect is played apart from it.
  struct VariantConfig {
    std::string name;
    TemplateRef prefabVfxCrystal, prefabVfxPrepareExplode;  // effects that don't switch themselves off
    TemplateRef prefabVfxExplode;
    bool isShooterLookToTarget = true;
    TemplateRef prefabShooter;
  };

  Ref<engine::Sprite> spriteRenderer;  // a marker for editing; optional
  std::vector<VariantConfig> variantConfigs;
  int selectedVariantIndex = 0;
  ShakingConfig shakeOnTriggered, shakeOnExplode;
  // The speed scale must be above 0 when the move starts, or the crystal is rejected.
  float bulletDifficultyScale = 1, bulletSpeedScale = 1;
  float lerpLookToTarget = 0.5f;  // share of the remaining turn in each tick

  TrapType Type() const override { return TrapType::CrystalBulletHell; }
  void Step() override;
  void Disabled() override;

 private:
  void OnSetUp(const TrapData& data) override;
  void OnStartMove() override;
  void OnTriggerExplode() override;
  void OnExplode() override;
  // OnSetUp has to bring the index into range first, as at() throws for one outside the list.
  const VariantConfig& Variant() const { return variantConfigs.at(selectedVariantIndex); }
  void ReleaseParts();

  LifeRef<Effect> vfxCrystal, vfxPrepareExplode;
  // Empty until the move starts, which is how OnExplode knows a crystal that never started.
  LifeRef<MiniBossShooterBase> shooter;
  bool isLookToTarget = false;
};

// Stands for a bullet-hell crystal in a level: its record chooses the template.
class TrapBossCrystalBulletHellWrapper : public TrapGeneralBase {
 public:
  enum : size_t {
    // Follows the crystal's own integers, so one record serves both: the variant is number 4, the
    // template number 5.
    WRAPPER_INT_VARIANT_TYPE = TrapBossCrystalBulletHell::EXT_INT_NUM_PARAMS,
    WRAPPER_INT_NUM_PARAMS
  };
  enum : size_t { WRAPPER_FLOAT_NUM_PARAMS = TrapBossCrystalBulletHell::EXT_FLOAT_NUM_PARAMS };

  // Each template must carry a TrapBossCrystalBulletHell, which SetUp fetches from the spawned
  // object.
  std::vector<TemplateRef> variants;
  int variantType = 0;

  TrapType Type() const override { return TrapType::CrystalBulletHell; }
  void SetUp(const TrapData& data, TrapCallback onDisabled, bool start) override;
  void StartMove() override;
  // Null before a crystal has been spawned, so callers must check it.
  TrapBossCrystalBulletHell* SpawnedTrap() const { return spawnedTrap.Get(); }

 private:
  void OnExplosion() override { Leave(); }

  LifeRef<TrapBossCrystalBulletHell> spawnedTrap;
};

// A crystal whose looks are effects of its own template.
class PlainCrystal : public TrapBossCrystal {
 public:
  Ref<engine::Sprite> spriteRenderer;  // a marker for editing; optional
  Ref<Effect> vfxTrigger, vfxCrystal;

  void Disabled() override;

 protected:
  void OnStartMove() override;
  void OnTriggerExplode() override;
};

class TrapBossCrystalOilPuddle : public PlainCrystal {
 public:
  // Adds floats only; they start at 16, after the base's 0 to 15.
  enum : size_t { EXT_INT_NUM_PARAMS = INT_NUM_PARAMS };
  enum : size_t {
    EXT_FLOAT_PUDDLE_EXIST_DURATION = FLOAT_NUM_PARAMS,
    EXT_FLOAT_PUDDLE_SIZE,
    EXT_FLOAT_EXPLODE_DAMAGE_MULIPLIER,
    EXT_FLOAT_NUM_PARAMS
  };

  float puddleExistDuration = 10, puddleSize = 1, explodeDamageScale = 1;

  TrapType Type() const override { return TrapType::CrystalOilPuddle; }
  // Other crystals vanish when a bomb hits them. This one is armed by it and so can still leave
  // its oil.
  void OnBoosterBombExplodeHit() override { TriggerExplode(); }

 private:
  void OnSetUp(const TrapData& data) override;
  void OnExplode() override;
};

class TrapCrystalDepower : public PlainCrystal {
 public:
  enum : size_t { EXT_INT_NUM_POWER_DECREASE = INT_NUM_PARAMS, EXT_INT_NUM_PARAMS };
  enum : size_t { EXT_FLOAT_NUM_PARAMS = FLOAT_NUM_PARAMS };

  int numPowerDecrease = 1;

  TrapType Type() const override { return TrapType::DePowerRain; }

 private:
  void OnSetUp(const TrapData& data) override;
  void OnTriggerExplode() override;
  // Nothing is left to do here, since the power was already taken on arming.
  void OnExplode() override { Leave(); }
};

}  // namespace game::traps
