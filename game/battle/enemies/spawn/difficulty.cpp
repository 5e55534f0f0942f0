/*
 * Makes a harder copy of an enemy or trap record for a turn that is played again. Growth starts
 * from the original record and uses the number of plays as a power, so callers pass the unscaled
 * data each time and not an earlier result. Hit points and damage go through Grown, times through
 * Quicker, and both have a limit.
 */
#include "game/battle/enemies/spawn/difficulty.h"

#include "game/battle/enemies/level/enemy_utils.h"
#include "game/core/util/random_utility.h"

namespace game {

namespace {

constexpr double kMost = 1e9;      // hit points and damage
constexpr float kQuickest = 0.2f;  // share of a path's time that is always left

// Grown once for each time, dropping fractions.
int Grown(int value, double factor, int times) {
  // 15 with factor 1.5 and 2 times is 33.75, so 33. The clamp works on the double before the cast,
  // because a double beyond the range of int has no defined conversion.
  return static_cast<int>(std::clamp(value * std::pow(factor, times), -kMost, kMost));
}
float Quicker(const GameModeDataSO& mode, int times) {
  // A Fury of 0.9 gives 0.81 after 2 times; 0.5 gives 0.125 after 3, which is lifted to 0.2. The
  // lower limit also keeps the division by this share, in Scaled, away from zero.
  return std::max(std::pow(mode.Fury(), static_cast<float>(times)), kQuickest);
}

}  // namespace

std::shared_ptr<const EnemyData> Scaled(const EnemyData& data, const GameModeDataSO& mode, int timesPlayed,
                                        int level) {
  // The first play, with timesPlayed 0, is already scaled once.
  const int times = timesPlayed + 1;
  auto scaled = std::make_shared<EnemyData>(data);
  EnemyBaseData& base = scaled->baseData;
  base.hp = Grown(base.hp, mode.AddHp(), times);
  base.damage = Grown(base.damage, mode.AddAtk(), times);
  using namespace EnemyExtension;
  if (IsBeetleContainerEnemy(base)) {  // what it carries too
    SetBeetleHoldingEnemyHP(base, Grown(BeetleHoldingEnemyHP(base), mode.AddHp(), times));
    SetBeetleHoldingEnemyDamage(base, Grown(BeetleHoldingEnemyDamage(base), mode.AddAtk(), times));
  }
  if (scaled->movementData && scaled->movementData->usingRandomPath) {
    EnemyMovementData& movement = *scaled->movementData;
    const float quicker = Quicker(mode, times);
    // This entry is divided where the start path's duration is multiplied: a share of 0.5 doubles
    // the one and halves the other. Only a list of exactly 8 values is touched.
    if (movement.randomMoveDatas.size() == 8) movement.randomMoveDatas[6] /= quicker;
    if (movement.startMovePath) movement.startMovePath->duration *= quicker;
  }
  // Chance is asked last, so no draw is made for a mode without explosions or an enemy that
  // IsExpBullet already accepts. At level 6 the middle value is 6 % 4 = 2.
  if (mode.HasExplosion() && !IsExpBullet(base) && MathExtension::IsRandomRight(mode.ExplosionRate()))
    base.expBulletDatas = {6, static_cast<float>(level % 4), 3};
  return scaled;
}

TrapData Scaled(TrapData data, const GameModeDataSO& mode, int timesPlayed) {
  const int times = timesPlayed + 1;
  const TrapType type = data.trapType;
  // The groups overlap: a type with health also moves and hurts, while LaserStrike only hurts. A
  // type in none of them comes back unchanged.
  const bool hasHealth = type == TrapType::Meteorite || type == TrapType::MissileHive;
  const bool moves = hasHealth || type == TrapType::Rocket || type == TrapType::DeadlyChain;
  const bool hurts = hasHealth || type == TrapType::DeadlyChain || type == TrapType::LaserStrike;
  if (hasHealth) data.health = Grown(data.health, mode.AddHp(), times);
  if (moves) data.timeMove *= Quicker(mode, times);
  if (hurts) data.damage = Grown(data.damage, mode.AddAtk(), times);
  if (type == TrapType::MissileHive && data.paramsFloat.size() > 1)
    data.paramsFloat[1] *= Quicker(mode, times);
  return data;
}

}  // namespace game
