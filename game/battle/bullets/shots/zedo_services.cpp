/*
 * Takes pattern bullets from the pools and gives them back, and does the angle arithmetic and the
 * waits that patterns share. GetObject() remembers the pools it draws from, and the count of
 * active instances goes over just those. Angles between two places are wrapped by Get360Angle()
 * before they are negated. Waits count down by ZedoTimer's delta, which is 0 while it is paused,
 * so a pause holds them.
 */
#include "game/battle/bullets/shots/zedo_services.h"

namespace game {

DESCRIBE(ZedoTimer, Pause, Resume);
DESCRIBE(ZedoRoutineHost);
DESCRIBE(ZedoObjectPool);

// Bullets stand at the root of the scene, where their place in the world costs nothing to work out.
SceneObject* ZedoObjectPool::GetObject(const SceneObject* source, Vec3 position, Quat rotation, bool force) {
  if (!source) return nullptr;
  engine::Pool& pool = engine::PoolOf(*source);
  // Listed once, or GetActivePooledObjectCount() would count its instances twice.
  if (std::find(used.begin(), used.end(), &pool) == used.end()) used.push_back(&pool);
  const engine::Placement where{.position = position, .active = false};
  SceneObject& instance = force ? pool.TakeNew(where) : pool.Take(where);
  instance.SetRotation(rotation);
  // Activated last, so that whatever runs on enabling finds the position and rotation already set.
  instance.SetActive(true);
  return &instance;
}

void ZedoObjectPool::ReleaseObject(SceneObject* instance, bool destroy) {
  if (!instance) return;
  if (destroy) {
    engine::Destroy(*instance);
  } else {
    instance->SetActive(false);
  }
}

int ZedoObjectPool::GetActivePooledObjectCount() const {
  int count = 0;
  for (const Ref<engine::Pool>& pool : used) {
    for (const SceneObject* instance : pool->All()) count += instance->Awake();
  }
  return count;
}

namespace ZedoUtil {

SceneObject* GetTransformFromTagName(engine::Name tag) {
  return tag.Empty() ? nullptr : engine::Objects().FindByTag(tag);
}

float Get360Angle(float angle) {
  if (!std::isfinite(angle)) return 0;
  // -90 becomes -90 + 360 * 1 = 270. Above 360, 725 becomes 725 - 360 * 2 = 5, while 720 loses one
  // turn only and ends at 360.
  if (angle < 0) angle += 360 * std::ceil(-angle / 360);
  return angle > 360 ? angle - 360 * (std::ceil(angle / 360) - 1) : angle;
}

float GetZangleFromTwoPosition(Vec3 from, Vec3 to) {
  // With x first, atan2 gives 0 for up and grows clockwise; the minus makes it counterclockwise. A
  // target straight to the left gives -90, wrapped 270, returned as -270, the same turn as 90.
  return -Get360Angle(std::atan2(to.x - from.x, to.y - from.y) * engine::kDegrees);
}
float GetYangleFromTwoPosition(Vec3 from, Vec3 to) {
  return -Get360Angle(std::atan2(to.x - from.x, to.z - from.z) * engine::kDegrees);
}
float GetAngleFromTwoPosition(const SceneObject* from, const SceneObject* to, AXIS axis) {
  if (!from || !to) return 0;
  return axis == AXIS::X_AND_Y ? GetZangleFromTwoPosition(from->WorldPosition(), to->WorldPosition())
                               : GetYangleFromTwoPosition(from->WorldPosition(), to->WorldPosition());
}

float GetShiftedAngle(int wayIndex, float baseAngle, float betweenAngle) {
  // With a base of 0 and 10 between, ways 0 to 4 get 0, 10, -10, 20 and -20.
  const float steps = static_cast<float>((wayIndex + 1) / 2);
  return wayIndex % 2 == 0 ? baseAngle - betweenAngle * steps : baseAngle + betweenAngle * steps;
}

// The last tick is not missed for a rounding error.
bool WaitForSeconds::Passed(void* self) {
  float& left = static_cast<WaitForSeconds*>(self)->left;
  return (left -= ZedoTimer::Instance()->DeltaTime()) <= 1e-4f;
}

}  // namespace ZedoUtil

void ZedoTransformExtention::SetEulerAnglesY(SceneObject& object, float y) {
  const Vec3 angles = object.WorldRotation().ToEuler();
  object.SetWorldRotation(Quat::Euler({angles.x, y, angles.z}));
}
void ZedoTransformExtention::SetEulerAnglesZ(SceneObject& object, float z) {
  const Vec3 angles = object.WorldRotation().ToEuler();
  object.SetWorldRotation(Quat::Euler({angles.x, angles.y, z}));
}
void ZedoTransformExtention::SetLocalEulerAnglesZ(SceneObject& object, float z) {
  const Vec3 angles = object.Rotation().ToEuler();
  object.SetRotation(Quat::Euler({angles.x, angles.y, z}));
}
void ZedoTransformExtention::AddEulerAnglesY(SceneObject& object, float y) {
  SetEulerAnglesY(object, object.WorldRotation().ToEuler().y + y);
}
void ZedoTransformExtention::AddEulerAnglesZ(SceneObject& object, float z) {
  SetEulerAnglesZ(object, object.WorldAngle() + z);
}

void ZedoTransformExtention::SmoothStepPosition(SceneObject& object, Vec3 to, float t) {
  t = engine::Clamp01(t);
  // The share is of the way still left from where the object is now: t = 0.25 covers 0.0625 * 2.5,
  // about 16 percent of it.
  object.SetWorldPosition(Lerp(object.WorldPosition(), to, t * t * (3 - 2 * t)));
}
void ZedoTransformExtention::LookAt2D(SceneObject& object, Vec3 target, float angle, Vec3 axis) {
  object.SetWorldRotation(
      Quat::Around(axis, angle + engine::AngleOf((target - object.WorldPosition()).XY())));
}

}  // namespace game
