/*
 * Gives the crystals their looks and their acts on arming and exploding; the flight itself is
 * inherited. Each set-up hook replaces the present values with the record's only when the record
 * carries the block for them. The bullet-hell crystal spawns its effects and shooter when it
 * starts and switches them off when it ends, while its wrapper spawns such a crystal and lives as
 * long as that one does. The oil and depower crystals play effects of their own template instead.
 */
#include "game/battle/traps/kinds/crystal_kinds.h"

#include "engine/object/pool.h"
#include "game/battle/player/player.h"
#include "game/battle/traps/blind_effect.h"
#include "game/battle/traps/trap_effects.h"
#include "game/core/util/effects.h"

namespace game::traps {

DESCRIBE(TrapBossCrystalBulletHell::VariantConfig, name, prefabVfxCrystal, prefabVfxPrepareExplode,
         prefabVfxExplode, isShooterLookToTarget, prefabShooter);
DESCRIBE(TrapBossCrystalBulletHell, spriteRenderer, variantConfigs, selectedVariantIndex, shakeOnTriggered,
         shakeOnExplode, bulletDifficultyScale, bulletSpeedScale, lerpLookToTarget);
DESCRIBE(TrapBossCrystalBulletHellWrapper, variants, variantType);
DESCRIBE(PlainCrystal, spriteRenderer, vfxTrigger, vfxCrystal);
DESCRIBE(TrapBossCrystalOilPuddle, puddleExistDuration, puddleSize, explodeDamageScale);
DESCRIBE(TrapCrystalDepower, numPowerDecrease);

// --- Bullet hell ---

void TrapBossCrystalBulletHell::OnSetUp(const TrapData& data) {
  if (spriteRenderer) spriteRenderer->SetEnabled(false);
  if (HasBlock(data, EXT_INT_NUM_PARAMS, EXT_FLOAT_NUM_PARAMS)) {
    selectedVariantIndex = data.paramsInt[EXT_INT_VARIANT];
    bulletDifficultyScale = data.paramsFloat[EXT_FLOAT_DIFFICULTY_SCALE];
    // The record's scale is multiplied by timeMove, so 1.5 with a timeMove of 2 gives 3. Without
    // the block the scale stays as it was.
    bulletSpeedScale = data.paramsFloat[EXT_FLOAT_SPEED_SCALE] * timeMove;
  }
  const int asked = selectedVariantIndex;
  // A wrong index moves to the nearest variant instead of being refused: with three variants, 7
  // becomes 2 and -1 becomes 0.
  selectedVariantIndex = std::clamp(asked, 0, static_cast<int>(variantConfigs.size()) - 1);
  if (asked != selectedVariantIndex)
    engine::LogWarning(engine::Format("{0} has no variant {1}", Describe(), asked));
}

void TrapBossCrystalBulletHell::OnStartMove() {
  if (bulletSpeedScale <= 0) return Reject("its bullets' speed is not above 0");
  // Parts of an earlier start must go first, since the references to them are overwritten below.
  ReleaseParts();
  const auto attach = [this](const TemplateRef& part, float angle) -> SceneObject& {
    SceneObject& made = engine::Spawn(*part, {.parent = object, .position = Vec3{}, .angle = angle});
    made.SetScale(part->Scale());
    return made;
  };
  vfxCrystal = attach(Variant().prefabVfxCrystal, 0).Get<Effect>();
  vfxPrepareExplode = attach(Variant().prefabVfxPrepareExplode, 0).Get<Effect>();
  shooter = attach(Variant().prefabShooter, -90).Get<MiniBossShooterBase>();
  shooter->SetUp(object, Ship() ? &Ship()->Object() : nullptr);
  shooter->SetUpMetric(static_cast<float>(damage), bulletSpeedScale, bulletDifficultyScale);
  vfxCrystal->Play();
  vfxPrepareExplode->Clear();
}

// Turning towards the ship begins with arming, if the variant asks for it, and OnExplode ends it,
// so the pattern starts from a settled angle.
void TrapBossCrystalBulletHell::OnTriggerExplode() {
  shakeOnTriggered.StartShake();
  vfxCrystal->Stop();
  vfxPrepareExplode->Play();
  isLookToTarget = Variant().isShooterLookToTarget;
}

// The base step comes first, so the angle is taken from where the crystal stands after it. With
// the ship at rest and a share of 0.5, a remaining turn of 80 degrees shrinks to 40, 20 and then
// 10.
void TrapBossCrystalBulletHell::Step() {
  TrapBossCrystal::Step();
  if (!isLookToTarget || !Ship()) return;
  const float towards = AngleOf(ShipPosition().XY() - object->WorldPosition().XY()) - 90;
  object->SetWorldAngle(engine::LerpAngle(object->WorldAngle(), towards, lerpLookToTarget));
}

void TrapBossCrystalBulletHell::OnExplode() {
  if (!shooter) return Leave();  // it was never started
  vfxCrystal->Stop();            // still plays if a bomb sets it off unarmed
  vfxPrepareExplode->Stop();
  PlayOnce(Variant().prefabVfxExplode, object->WorldPosition(), object->Scale().x);
  shakeOnExplode.StartShake();
  isLookToTarget = false;
  // The crystal stays, as the shooter is its child; Vanish runs when the shooter calls back.
  shooter->StartShoot({this, &TrapBossCrystalBulletHell::Vanish});
}

// The references may be empty, as they are on the first start.
void TrapBossCrystalBulletHell::ReleaseParts() {
  SwitchOff({vfxCrystal.Get(), vfxPrepareExplode.Get()});
  if (shooter) shooter->object->SetActive(false);
}

void TrapBossCrystalBulletHell::Disabled() {
  isLookToTarget = false;
  ReleaseParts();
  TrapBossCrystal::Disabled();
}

void TrapBossCrystalBulletHellWrapper::SetUp(const TrapData& data, TrapCallback onDisabled, bool start) {
  isAlive = false;  // the end of an earlier life's crystal must not end this one
  if (spawnedTrap) spawnedTrap->Vanish();
  TrapGeneralBase::SetUp(data, std::move(onDisabled), false);
  if (HasBlock(data, WRAPPER_INT_NUM_PARAMS, WRAPPER_FLOAT_NUM_PARAMS))
    variantType = data.paramsInt[WRAPPER_INT_VARIANT_TYPE];
  Place(data);
  // An index outside the list or an empty slot spawns nothing. The crystal gets the same record as
  // the wrapper, and its end calls the wrapper's Explosion.
  if (variantType >= 0 && variantType < std::ssize(variants) && variants[variantType]) {
    spawnedTrap = engine::Spawn(*variants[variantType]).Get<TrapBossCrystalBulletHell>();
    spawnedTrap->SetUp(data, {this, &TrapGeneralBase::Explosion}, false);
  }
  if (start) StartMove();
}

void TrapBossCrystalBulletHellWrapper::StartMove() {
  if (!spawnedTrap) return Reject(engine::Format("it has no crystal {0}", variantType));
  // Must come before the crystal starts: one that refuses to start can report its end at once, and
  // that has to end the wrapper too.
  isAlive = true;
  spawnedTrap->StartMove();
}

// --- Oil and depower ---

void PlainCrystal::OnStartMove() {
  if (spriteRenderer) spriteRenderer->SetEnabled(false);
  ParticleSystemExtension::PlayIfExisted(vfxCrystal.Get());
}

void PlainCrystal::OnTriggerExplode() {
  ParticleSystemExtension::PlayIfExisted(vfxTrigger.Get());
  ParticleSystemExtension::StopIfExisted(vfxCrystal.Get());
}

void PlainCrystal::Disabled() {
  SwitchOff({vfxTrigger.Get(), vfxCrystal.Get()});
  TrapBossCrystal::Disabled();
}

void TrapBossCrystalOilPuddle::OnSetUp(const TrapData& data) {
  if (!HasBlock(data, 0, EXT_FLOAT_NUM_PARAMS)) return;
  puddleExistDuration = data.paramsFloat[EXT_FLOAT_PUDDLE_EXIST_DURATION];
  puddleSize = data.paramsFloat[EXT_FLOAT_PUDDLE_SIZE];
  explodeDamageScale = data.paramsFloat[EXT_FLOAT_EXPLODE_DAMAGE_MULIPLIER];
}

void TrapBossCrystalOilPuddle::OnExplode() {
  const Vec2 at = object->WorldPosition().XY();
  // The size is a diameter: a puddle of 3 hurts the ship within 1.5 of the middle, while the oil
  // zone gets the full 3.
  BlastShip(at, puddleSize / 2, explodeDamageScale * static_cast<float>(damage));
  PlayerBlindEffectManager::Instance()->SpawnOilZone(at.x, at.y, puddleSize, puddleExistDuration);
  Leave();
}

void TrapCrystalDepower::OnSetUp(const TrapData& data) {
  if (HasBlock(data, EXT_INT_NUM_PARAMS, 0)) numPowerDecrease = data.paramsInt[EXT_INT_NUM_POWER_DECREASE];
}

void TrapCrystalDepower::OnTriggerExplode() {
  PlainCrystal::OnTriggerExplode();
  // The drain comes with arming, not with the explosion. A negative count becomes 0, so it can't
  // turn into a gain.
  if (Player::Exists())
    Player::Instance()->playerController->DecreaseLevelBull(std::max(0, numPowerDecrease));
}

}  // namespace game::traps
