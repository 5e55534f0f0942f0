// Pool ids: every kind of enemy and trap of a level has one. And the weighted choices of level files.
//
//   0 to 99 regular enemies, 100 special ones, 200 captains, 5000 golden ones, 10000 traps
#pragma once

#include "game/battle/enemies/level/chapter_data.h"
#include "game/core/util/random_utility.h"

namespace game {

namespace EnemyUtils {

inline constexpr int kGolden = 5000, kTraps = 10000;
inline constexpr int kFamily = 4;  // regular enemies that share a golden one

constexpr int GetEnemyID(EnemyType type, int index) { return static_cast<int>(type) * 100 + index; }
inline int GetEnemyID(const EnemyBaseData& data) {
  return data.isGolden ? kGolden + data.skinIndex / kFamily : GetEnemyID(data.enemyType, data.skinIndex);
}
inline int GetEnemyID(const EnemyData& data) { return GetEnemyID(data.baseData); }
inline int GetEnemyID(const TrapData& data) { return kTraps + static_cast<int>(data.trapType); }
inline std::pair<EnemyType, int> RevertToEnemy(int id) {
  return {static_cast<EnemyType>(id / 100), id % 100};
}
constexpr int RevertToTrap(int id) { return id - kTraps; }

// A weighted random choice: 0, 1 or 2; 0 if all weights are 0.
inline int Choose(Vec3 weights) {
  const float draw = Rules().Range(0.f, weights.x + weights.y + weights.z);
  return draw <= weights.x ? 0 : draw <= weights.x + weights.y ? 1 : 2;
}
inline int Choose(Vec2 weights) { return Rules().Range(0.f, weights.x + weights.y) <= weights.x ? 0 : 1; }

}  // namespace EnemyUtils

// Accessors for the positional numbers in an enemy's data lists. A missing number is 0 and can't be set.
namespace EnemyExtension {

inline float At(const Floats& list, size_t index) { return index < list.size() ? list[index] : 0; }
inline int WholeAt(const Floats& list, size_t index) {
  return static_cast<int>(std::clamp(At(list, index), -2e9f, 2e9f));
}
inline void SetAt(Floats& list, size_t index, float to) {
  if (index < list.size()) list[index] = to;
}

inline bool IsExpBullet(const EnemyBaseData& data) { return data.expBulletDatas.size() == 3; }
inline int ExpBulletNumber(const EnemyBaseData& data) { return WholeAt(data.expBulletDatas, 0); }
inline int ExpBulletIndex(const EnemyBaseData& data) { return WholeAt(data.expBulletDatas, 1); }
inline float ExpBulletSpeed(const EnemyBaseData& data) { return At(data.expBulletDatas, 2); }
inline void SetExpBulletNumber(EnemyBaseData& data, int to) {
  SetAt(data.expBulletDatas, 0, static_cast<float>(to));
}
inline void SetExpBulletIndex(EnemyBaseData& data, int to) {
  SetAt(data.expBulletDatas, 1, static_cast<float>(to));
}
inline void SetExpBulletSpeed(EnemyBaseData& data, float to) { SetAt(data.expBulletDatas, 2, to); }

inline int CaptainFireIndex(const EnemyBaseData& data) { return WholeAt(data.otherDatas, 0); }
inline float CaptainTimelife(const EnemyBaseData& data) { return At(data.otherDatas, 1); }
inline float CaptainAttackDelay(const EnemyBaseData& data) { return At(data.otherDatas, 2); }

// A container that carries other enemies.
inline bool IsBeetleContainerEnemy(const EnemyBaseData& data) {
  return data.enemyType == EnemyType::Special && data.skinIndex == 6;
}
inline EnemyType BeetleHoldingEnemyType(const EnemyBaseData& data) {
  return static_cast<EnemyType>(WholeAt(data.otherDatas, 0));
}
inline int BeetleHoldingEnemyIndex(const EnemyBaseData& data) { return WholeAt(data.otherDatas, 1); }
inline int BeetleHoldingEnemyID(const EnemyBaseData& data) {  // the pool id of the enemies inside
  return EnemyUtils::GetEnemyID(BeetleHoldingEnemyType(data), BeetleHoldingEnemyIndex(data));
}
inline int BeetleHoldingEnemyHP(const EnemyBaseData& data) { return WholeAt(data.otherDatas, 2); }
inline int BeetleHoldingEnemyDamage(const EnemyBaseData& data) { return WholeAt(data.otherDatas, 3); }
inline void SetBeetleHoldingEnemyHP(EnemyBaseData& data, int to) {
  SetAt(data.otherDatas, 2, static_cast<float>(to));
}
inline void SetBeetleHoldingEnemyDamage(EnemyBaseData& data, int to) {
  SetAt(data.otherDatas, 3, static_cast<float>(to));
}
inline float BeetleHoldingEnemySpeed(const EnemyBaseData& data) { return At(data.otherDatas, 4); }
inline int BeetleHoldingEnemyNumber(const EnemyBaseData& data) {
  return std::min(WholeAt(data.otherDatas, 5), kMostAtOnce);
}
inline int BeetleHoldingEnemySkin(const EnemyBaseData& data) { return WholeAt(data.otherDatas, 6); }
inline bool BeetleHoldingEnemyIsSort(const EnemyBaseData& data) { return At(data.otherDatas, 7) == 1; }

}  // namespace EnemyExtension
}  // namespace game
