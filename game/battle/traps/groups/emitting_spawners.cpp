/*
 * Turns the configured emissions of a group into a timed stream of traps. OnStartSpawn launches
 * one Emit routine for each emission; every cycle works out an amount and awaits EmitCycle, which
 * spreads the traps over a grid or a fan. The concrete spawner's SpawnTrap builds each trap from
 * an Order, and Track lists those that are active. The group reports its end once spawning is over
 * and that list is empty, so both StopEmitting and Forget check for it. The metric has to be set
 * first, since its speed and duration are divisors here.
 */
#include "game/battle/traps/groups/emitting_spawners.h"

#include "engine/math/noise.h"
#include "game/core/util/numbers.h"
#include "game/core/util/random_utility.h"

namespace game::traps {

using engine::Seconds;
using engine::Time;

DESCRIBE(EmittingSpawner, spawnAreaAngle, spawnAngleOffset, spawnRate, isUseNoiseRandom,
         noiseThresholdAllowSpawn, difficultyAffectSpawnAmount, speedAffectDelaySpawn,
         speedAffectSpawnInterval, difficultyAffectTrapScale, speedAffectTrapSpeed);
DESCRIBE(TrapGroupAreaSpawner::EmissionConfig, delayTrigger, loopTime, loopInterval, maxAmountOverTime,
         scaleOverTime, speedOverTime, delayBetweenSpawnOverTime);
DESCRIBE(TrapGroupAreaSpawner, emissionConfigs, spawnArea, areaDivision, positionRandomness, noiseScale);
DESCRIBE(TrapGroupConeSpawner::EmissionConfig, delayTrigger, loopTime, loopInterval, maxAmountOverTime,
         speedScaleLayout, sizeScaleLayout, isUseCustomDelayLayout, delayLayout);
DESCRIBE(TrapGroupConeSpawner, emissionConfigs, spawnAreaStartRadius, spawnAreaHeight, horizontalRandomness,
         noiseScaleX, timeScrollScale, alignVelocityToSpawnPosition);

namespace {

float EitherSide(float most) { return Rules().Range(-most, most); }

// The middle of one of `count` equal parts of 0 to 1, moved by `shift` half parts.
float MiddleOfPart(int index, int count, float shift = 0) {
  // Index 1 of 4 gives 0.375. A shift of 1 moves that to 0.5, the border with the next part, so
  // shifts from -1 to 1 stay within their own part. The count must not be 0.
  return (static_cast<float>(index) + 0.5f + shift / 2) / static_cast<float>(count);
}

}  // namespace

// Metrics also come from level files and from an opponent's cards.
void EmittingSpawner::SetUpMetric(const TrapGroupSpawnerMetric& to) {
  constexpr float kMostDifficulty = 50;
  metric = to;
  // Written as a negation so that NaN fails as well. Speeds divide waits, so 0 can't be let
  // through.
  if (!(to.speed > 0)) metric.speed = 1;
  // A difficulty of 80 is played as 50; NaN and negative ones become 0.
  metric.difficulty = to.difficulty > 0 ? std::min(to.difficulty, kMostDifficulty) : 0;
  if (metric.speed != to.speed || metric.difficulty != to.difficulty)
    engine::LogWarning(engine::Format("{0} can't play at speed {1} and difficulty {2}", Describe(), to.speed,
                                      to.difficulty));
}

// Holds defaults for traps without values of their own, such as a health of 1. The spawners
// overwrite what differs before they call SetUp.
TrapData EmittingSpawner::RecordFor(const Order& order, float timeMove) const {
  return {.pos = {order.position.x, order.position.y, 0},
          .angle = order.heading,
          .health = 1,
          .damage = Rounded(metric.damage),
          .timeMove = timeMove,
          .dropType = DropBoosterType::Super};
}

void EmittingSpawner::OnStartSpawn() {
  // A new place in the noise for each run, so that the gaps don't fall on the same spots every
  // time.
  noiseOffset = {Rules().Range(0.f, 99.f), Rules().Range(0.f, 99.f)};
  timeStartSpawning = Time().time;
  spawnedTraps.clear();
  // GroupTime divides by the duration, so a group without one ends before any emission starts.
  if (!(metric.duration > 0)) return FinishSpawn();
  for (size_t emission = 0; emission < EmissionCount(); ++emission) Run(Emit(emission));
  Run(FinishInTime());
}

// Emissions with a loopTime of 0 or less never end by themselves; this timer is what bounds them.
Routine EmittingSpawner::FinishInTime() {
  co_await Seconds(metric.duration);
  FinishSpawn();
}

Routine EmittingSpawner::Emit(size_t emission) {
  // A reference held across waits, so the emission configs must stay in place while the group
  // spawns.
  const Cycles& cycles = CyclesOf(emission);
  co_await Seconds(cycles.delayTrigger);
  for (int cycle = 0; cycles.loopTime <= 0 || cycle < cycles.loopTime; ++cycle) {
    const int amount =
        Rounded(cycles.maxAmountOverTime(GroupTime()) * ByDifficulty(difficultyAffectSpawnAmount));
    co_await EmitCycle(emission, std::max(0, amount));
    // The interval is counted from the end of a cycle, because EmitCycle is awaited with all its
    // own waits.
    co_await Seconds(cycles.loopInterval.Pick(Rules()) / BySpeed(speedAffectSpawnInterval));
  }
}

// Runs from 0 at the start to 1 at the end of the duration, the range over which the curves are
// read.
float EmittingSpawner::GroupTime() const {
  return static_cast<float>(Time().time - timeStartSpawning) / metric.duration;
}

int EmittingSpawner::PlacedOf(int amount, int places) {
  // Rounded up, so that any rate above 0 gives at least one trap: 0.5 of 5 makes 3.
  const int wanted = static_cast<int>(std::ceil(spawnRate * static_cast<float>(amount)));
  // The flag is touched only on an overflow, and then it silences later warnings.
  if (wanted > places && !std::exchange(reportedOverflow, true))
    engine::LogWarning(engine::Format("{0} has room for {1} of its {2} traps", Describe(), places, wanted));
  return std::min(wanted, places);
}

// A place that the noise refuses is dropped, not replaced, so a cycle may give fewer traps than
// its amount.
bool EmittingSpawner::NoiseAllows(Vec2 at) const {
  return !isUseNoiseRandom ||
         engine::Noise01(noiseOffset.x + at.x, noiseOffset.y + at.y) >= noiseThresholdAllowSpawn;
}

// The offset turns with the spawner, so a rotated group keeps its layout.
Vec2 EmittingSpawner::InWorld(Vec2 offset) const {
  return object->WorldPosition().XY() + Turned(offset, object->WorldAngle());
}

// CheckEnd waits for the list to become empty, so a trap that is already gone must not enter it.
void EmittingSpawner::Track(TrapBase& trap) {
  if (trap.object->IsActive()) spawnedTraps.emplace_back(&trap);  // else it has rejected its values
}

void EmittingSpawner::Forget(TrapBase* trap) {
  std::erase_if(spawnedTraps, [trap](const Ref<TrapBase>& one) { return one.Get() == trap; });
  CheckEnd();
}

// Traps already in flight live on. The check covers the case that none is left, when no later
// Forget would come to end the group.
void EmittingSpawner::StopEmitting() {
  StopRoutines();
  CheckEnd();
}

void EmittingSpawner::CheckEnd() {
  if (!IsSpawning() && spawnedTraps.empty()) NotifyAllTrapDisappeared();
}

Routine TrapGroupAreaSpawner::EmitCycle(size_t emission, int amount) {
  const EmissionConfig& config = emissionConfigs[emission];
  // Read once, so all traps of a cycle share the same scale, speed and wait even if the cycle
  // takes long.
  const float time = GroupTime();
  const float wait = config.delayBetweenSpawnOverTime(time) / BySpeed(speedAffectDelaySpawn);
  const int columns = std::max(1, areaDivision[0]), rows = std::max(1, areaDivision[1]);
  std::vector<int> cells = RandomUtility::GetShuffledIndexArray(columns * rows);
  // Cutting a shuffled list gives random cells without repeats, so no two traps of a cycle share
  // one.
  cells.resize(std::max(0, PlacedOf(amount, columns * rows)));
  for (const int cell : cells) {
    // With 4 columns, cell 6 is column 2 of row 1.
    const int column = cell % columns, row = cell / columns;
    if (!NoiseAllows({noiseScale.x * static_cast<float>(column), noiseScale.y * static_cast<float>(row)}))
      continue;
    // Centered on the spawner: column 1 of 4 in an area 8 wide lies at (0.375 - 0.5) * 8 = -1
    // before the random shift.
    const Vec2 offset{spawnArea.x * (MiddleOfPart(column, columns, EitherSide(positionRandomness.x)) - 0.5f),
                      spawnArea.y * (MiddleOfPart(row, rows, EitherSide(positionRandomness.y)) - 0.5f)};
    const float heading = object->WorldAngle() + spawnAngleOffset + EitherSide(spawnAreaAngle);
    Track(SpawnTrap(
        {InWorld(offset), heading, config.scaleOverTime(time), config.speedOverTime(time), WhenGone()},
        {MiddleOfPart(column, columns), MiddleOfPart(row, rows)}));
    co_await Seconds(wait);
  }
}

Routine TrapGroupConeSpawner::EmitCycle(size_t emission, int amount) {
  const EmissionConfig& config = emissionConfigs[emission];
  std::vector<int> slots = RandomUtility::GetShuffledIndexArray(amount);
  // There are as many slots as the amount, so a spawnRate above 1 adds nothing but the warning.
  slots.resize(std::max(0, PlacedOf(amount, amount)));
  for (const int index : slots) {
    // The slots span the radius to both sides: slot 0 of 4 lies at -0.75 of it, slot 3 at 0.75.
    const Vec2 offset{
        spawnAreaStartRadius * (MiddleOfPart(index, amount, EitherSide(horizontalRandomness)) * 2 - 1),
        EitherSide(spawnAreaHeight / 2)};
    if (!NoiseAllows(
            {noiseScaleX * static_cast<float>(index), static_cast<float>(Time().time) * timeScrollScale}))
      continue;
    const float slot = MiddleOfPart(index, amount);
    // Not awaited, so that slots with different delays can overlap. The position is fixed now,
    // whereas SpawnSlot reads the spawner's angle only after its delay.
    Run(SpawnSlot(config, InWorld(offset), slot,
                  config.isUseCustomDelayLayout ? config.delayLayout(slot) : 0));
    // Without a delay layout the traps come one in each tick; with one, all slots start in the
    // same tick and their delays alone set them apart.
    if (!config.isUseCustomDelayLayout) co_await engine::NextTick();
  }
}

Routine TrapGroupConeSpawner::SpawnSlot(const EmissionConfig& config, Vec2 position, float slot,
                                        float delay) {
  if (delay > 0) co_await Seconds(delay / BySpeed(speedAffectDelaySpawn));
  // An alignment of 0 gives a random angle, 1 one that follows the slot. With an angle of 30, slot
  // 0.125 aims at -22.5 when fully aligned, so the fan opens outward.
  const float inFan =
      engine::Lerp(EitherSide(spawnAreaAngle), (slot * 2 - 1) * spawnAreaAngle, alignVelocityToSpawnPosition);
  Track(SpawnTrap({.position = position,
                   .heading = object->WorldAngle() + spawnAngleOffset + inFan,
                   .size = config.sizeScaleLayout(slot) * ByDifficulty(difficultyAffectTrapScale),
                   .speed = config.speedScaleLayout(slot) * BySpeed(speedAffectTrapSpeed),
                   .onDisappeared = WhenGone()},
                  slot));
}

}  // namespace game::traps
