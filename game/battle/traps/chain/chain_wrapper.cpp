/*
 * Starts deadly chains in two ways and ends each trap once its chains are gone. The wrapper reads
 * a variant, presets and factors from a record, spawns one chain and hands it these when the
 * movement starts. The structure draws a number of chains and releases them one by one from a
 * routine. In both, SetUp comes before StartMove, and a callback from the chain leads to
 * Explosion, which makes the trap leave.
 */
#include "game/battle/traps/chain/chain_wrapper.h"

#include "engine/object/pool.h"
#include "game/battle/fight/motion/screen_places.h"

namespace game::traps {

DESCRIBE(TrapDeadlyChainWrapperConfig::TrapVariant, name, prefabs);
DESCRIBE(TrapDeadlyChainWrapperConfig, trapVariants, movePresets, scalePresets, rotatePresets);
DESCRIBE(TrapDeadlyChainWrapper, config, selectedVariantIndex, selectedPresetMoveIndex,
         selectedPresetScaleIndex, selectedPresetRotateIndex, moveDistance, moveSpeed, scale, scaleSpeed,
         rotateSpeed, startScaleIndexInSequence, isRandomStartAngle, startAngle, rotateAngleMultiplier);
DESCRIBE(TrapDeadlyChainConfigPreset, spreadAngle, angleModulo, moveStepEase, moveStepDuration,
         moveStepDistance, durationWaitBetweenStep, easeChangeScale, randomScaleMultiplier, scaleSequence,
         durationChangeScale, durationWaitChangeScale, easeChangeAngle, randomStartAngle, rotateAngleSequence,
         durationChangeAngle, durationWaitChangeAngle, enableTrails);
DESCRIBE(TrapDeadlyChainStructure, prefabTraps, spreadAngle, angleModulo, randomPositionRange,
         randomPositionModulo, spawnIntervalRange, spawnIntervalModulo, randomSpawnAmount, presets);

namespace {

// The name goes through std::invoke, so it can be a pointer to a member, as for the variants, or a
// function, as for the presets.
template <class Entry, class NameOf>
std::vector<std::string> NamesIn(const std::vector<Entry>& entries, NameOf name) {
  std::vector<std::string> names;
  for (const Entry& entry : entries) names.push_back(std::invoke(name, entry));
  return names;
}
constexpr auto kPresetName = [](const auto& preset) { return preset.Key(); };

// Indices can come from a record, so negative ones are refused as well; ssize keeps the comparison
// signed.
bool Lists(const auto& entries, int index) { return index >= 0 && index < std::ssize(entries); }

float GetRandomFromRangeWithModulo(float from, float to, float modulo) {
  return RandomRangeWithStep{from, to, modulo}.GetRandomValue();
}
float GetRandomFromRangeWithModulo(float reach, float modulo) {
  return GetRandomFromRangeWithModulo(-reach, reach, modulo);
}

}  // namespace

std::vector<std::string> TrapDeadlyChainWrapperConfig::GetTrapVariantNames() const {
  return NamesIn(trapVariants, &TrapVariant::name);
}
std::vector<std::string> TrapDeadlyChainWrapperConfig::GetMovePresetNames() const {
  return NamesIn(movePresets, kPresetName);
}
std::vector<std::string> TrapDeadlyChainWrapperConfig::GetScalePresetNames() const {
  return NamesIn(scalePresets, kPresetName);
}
std::vector<std::string> TrapDeadlyChainWrapperConfig::GetRotatePresetNames() const {
  return NamesIn(rotatePresets, kPresetName);
}

float TrapDeadlyChainConfigPreset::GetAngle(float mainAngle) const {
  // Half the spread lies to either side: a spreadAngle of 30 around 90 gives 75 to 105.
  return mainAngle + GetRandomFromRangeWithModulo(spreadAngle / 2, angleModulo);
}

// --- The wrapper ---

void TrapDeadlyChainWrapper::SetUp(const TrapData& data, TrapCallback onDisabled, bool start) {
  // The base is told not to start, because the chain doesn't exist yet; StartMove is called at the
  // end instead.
  TrapGeneralBase::SetUp(data, std::move(onDisabled), false);
  // Without a full block of parameters, the fields keep the values they have.
  if (HasBlock(data, INT_NUM_PARAMS, FLOAT_NUM_PARAMS)) ReadBlock(data);
  Place(data);
  // Cleared before the checks, so that after a rejection StartMove does nothing and no earlier
  // chain can match in OnSpawnedTrapDisappeared.
  trap = nullptr;
  // All four indices are checked here, before the spawn, since StartMove uses them unchecked.
  if (!Lists(config->trapVariants, selectedVariantIndex) ||
      !Lists(config->movePresets, selectedPresetMoveIndex) ||
      !Lists(config->scalePresets, selectedPresetScaleIndex) ||
      !Lists(config->rotatePresets, selectedPresetRotateIndex))
    return Reject("its variant or one of its presets does not exist");
  TrapData turned = data;
  // Turns the record's angle into the chain's, in which -90 is straight down: 0 becomes -90, and
  // 90 becomes 0. The copy leaves the caller's record as it was.
  turned.angle -= 90;
  trap = engine::Spawn(*config->trapVariants[selectedVariantIndex].prefabs).Get<TrapDeadlyChain>();
  trap->SetUp(turned, {this, &TrapDeadlyChainWrapper::OnSpawnedTrapDisappeared}, false);
  if (start) StartMove();
}

// Indexes both lists without checks, so it may run only after HasBlock has accepted the record.
void TrapDeadlyChainWrapper::ReadBlock(const TrapData& data) {
  const std::vector<int>& ints = data.paramsInt;
  const Floats& floats = data.paramsFloat;
  // Expects minimum, maximum and step side by side, so the enum must keep each trio together: move
  // speed takes floats 3, 4 and 5. With a flag below 1 only the minimum counts, as a constant.
  const auto range = [&](size_t isRandom, size_t min) {
    return ints[isRandom] < 1 ? RandomRangeWithStep::Constant(floats[min])
                              : RandomRangeWithStep{floats[min], floats[min + 1], floats[min + 2]};
  };
  selectedVariantIndex = ints[INT_VARIANT_INDEX];
  selectedPresetMoveIndex = ints[INT_PRESET_MOVE_INDEX];
  selectedPresetScaleIndex = ints[INT_PRESET_SCALE_INDEX];
  selectedPresetRotateIndex = ints[INT_PRESET_ROTATE_INDEX];
  moveDistance = range(INT_IS_RANDOM_MOVE_DISTANCE, FLOAT_MOVE_DISTANCE_MIN);
  moveSpeed = range(INT_IS_RANDOM_MOVE_SPEED, FLOAT_MOVE_SPEED_MIN);
  scale = range(INT_IS_RANDOM_SCALE, FLOAT_SCALE_MIN);
  scaleSpeed = range(INT_IS_RANDOM_SCALE_SPEED, FLOAT_SCALE_SPEED_MIN);
  rotateSpeed = range(INT_IS_RANDOM_ROTATE_SPEED, FLOAT_ROTATE_SPEED_MIN);
  startScaleIndexInSequence = ints[INT_START_SCALE_IN_SEQUENCE];
  isRandomStartAngle = ints[INT_IS_RANDOM_START_ANGLE] > 0;
  startAngle = floats[FLOAT_START_ANGLE];
  rotateAngleMultiplier = ints[INT_ROTATE_ANGLE_MUL];
}

float TrapDeadlyChainWrapper::DrawStartAngle() const {
  if (!isRandomStartAngle) return startAngle;
  // For a random angle startAngle serves as the step, so 45 asks for steps of 45 degrees; 0.5 or
  // less becomes 0, meaning no steps.
  return GetRandomFromRangeWithModulo(0, 360, startAngle <= 0.5f ? 0 : startAngle);
}

void TrapDeadlyChainWrapper::StartMove() {
  if (!trap) return;  // its record was rejected
  const float angle = DrawStartAngle();
  trap->presetMove = config->movePresets[selectedPresetMoveIndex];
  trap->presetScale = config->scalePresets[selectedPresetScaleIndex];
  trap->presetRotate = config->rotatePresets[selectedPresetRotateIndex];
  // The presets must be in place before this call. The factors are drawn anew at each start, and
  // timeMove scales the three speeds but not distance or size: a drawn speed of 1.5 with a
  // timeMove of 2 gives 3.
  trap->StartMoveWithConfig({.moveDistanceMul = moveDistance.GetRandomValue(),
                             .moveSpeedMul = moveSpeed.GetRandomValue() * timeMove,
                             .scale = scale.GetRandomValue(),
                             .scaleSpeedMul = scaleSpeed.GetRandomValue() * timeMove,
                             .startScaleIndex = startScaleIndexInSequence,
                             .startAngle = angle,
                             .rotateAngleMultiplier = rotateAngleMultiplier,
                             .rotateSpeedMul = rotateSpeed.GetRandomValue() * timeMove});
}

// The chain of an earlier life must not end this one.
void TrapDeadlyChainWrapper::OnSpawnedTrapDisappeared(TrapBase* gone) {
  if (gone == trap.Get()) Explosion();
}

// --- The structure ---

void TrapDeadlyChainStructure::SetUp(const TrapData& data, TrapCallback onDisabled, bool start) {
  TrapGeneralBase::SetUp(data, std::move(onDisabled), false);
  // Kept as a member because Release passes it to chains long after this call has returned.
  record = data;
  // Raises a trap that is placed too low: with yMax 10 and a range of 1, a record at 8 moves to
  // 11, while one at 14 stays.
  const float lowest = UIPosToWorld::Get().yMax + randomPositionRange.y;
  object->SetWorldPosition({data.pos.x, std::max(data.pos.y, lowest), data.pos.z});
  if (start) StartMove();
}

void TrapDeadlyChainStructure::StartMove() {
  // The full number is fixed before the first release, so a chain that ends early can't end the
  // trap: with three drawn, the first to go makes one of three.
  countSpawnedTraps = Rules().Within(randomSpawnAmount[0], randomSpawnAmount[1]);
  countDisabledTraps = 0;
  released.clear();
  if (countSpawnedTraps < 1 || prefabTraps.empty()) return Reject("it has no chain to release");
  Run(Release());
}

Routine TrapDeadlyChainStructure::Release() {
  for (int i = 0; i < countSpawnedTraps; ++i) {
    // The wait comes before every chain, the first included.
    co_await engine::Seconds(
        GetRandomFromRangeWithModulo(spawnIntervalRange.x, spawnIntervalRange.y, spawnIntervalModulo));
    const Vec2 offset{GetRandomFromRangeWithModulo(randomPositionRange.x, randomPositionModulo),
                      GetRandomFromRangeWithModulo(randomPositionRange.y, randomPositionModulo)};
    auto& chain = *engine::Spawn(*Rules().Pick(prefabTraps)).Get<TrapDeadlyChain>();
    // Listed before SetUp, so that a chain which ends during its own set-up is still recognized
    // and counted by OnTrapDisabled.
    released.emplace_back(&chain);
    chain.SetUp(record, {this, &TrapDeadlyChainStructure::OnTrapDisabled}, false);
    // The chain is placed after SetUp, which was given the record with its own position, and
    // starts only once it is in place.
    chain.object->SetWorldPosition(object->WorldPosition() + Vec3(fight::ScreenPlace(offset)));
    chain.StartMove();
  }
}

void TrapDeadlyChainStructure::OnTrapDisabled(TrapBase* gone) {
  // Erasing doubles as the test: a chain from an earlier start, or one that reports twice, is not
  // in the list and doesn't count.
  const bool isOwn =
      std::erase_if(released, [gone](const Ref<TrapBase>& chain) { return chain.Get() == gone; });
  if (isOwn && ++countDisabledTraps >= countSpawnedTraps) Explosion();
}

}  // namespace game::traps
