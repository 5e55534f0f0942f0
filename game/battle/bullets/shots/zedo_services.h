// Services of all pattern shots: their pool, their clock, their angles.
//
// A pattern's angle is a bullet's turn about z in degrees: 0 flies up, 90 to the left, 180 down.
#pragma once

#include "engine/time/routine.h"
#include "game/core/pools/tessar_object_pool.h"

namespace game {

using engine::Component;
using engine::LifeRef;
using engine::Ref;
using engine::Vec2;

template <class T>
using ZedoSingleton = TessarSingleton<T>;

// The clock of all patterns. Paused, it holds bullets and waits while the rest of the battle goes on.
class ZedoTimer : public ZedoSingleton<ZedoTimer> {
 public:
  static constexpr int kOrder = -10000;  // updates before all that read its frame count

  float DeltaTime() const { return pausing ? 0 : engine::Time().delta; }
  float FrameCount() const { return frameCount; }
  void Pause() { pausing = true; }
  void Resume() { pausing = false; }

  void Update() override { frameCount += pausing ? 0.f : 1.f; }

 private:
  float frameCount = 0;
  bool pausing = false;
};

// Runs routines that outlive who started them, until the scene ends.
class ZedoRoutineHost : public ZedoSingleton<ZedoRoutineHost> {
 public:
  static engine::RunningRoutine StartIE(engine::Routine routine) {
    return Instance()->Run(std::move(routine));
  }
};

// The battle's object pool, as patterns use it. Deactivating an instance releases it, whoever does it.
class ZedoObjectPool : public ZedoSingleton<ZedoObjectPool> {
 public:
  SceneObject* GetObject(const SceneObject* source, Vec3 position, Quat rotation,
                         bool forceInstantiate = false);
  void ReleaseObject(SceneObject* instance, bool destroy = false);

  void PrePooling(const SceneObject* source, int amount, int eachFrame = 0,
                  TessarObjectPool::Done onEnd = {}) {
    TessarObjectPool::Instance()->PrePooling(source, amount, eachFrame, std::move(onEnd));
  }
  void PrePoolingMax(const SceneObject* source, int maxAmount, int eachFrame = 0,
                     TessarObjectPool::Done onEnd = {}) {
    TessarObjectPool::Instance()->PrePoolingMax(source, maxAmount, eachFrame, std::move(onEnd));
  }
  void InstantPrePooling(const SceneObject* source, int amount) { PrePooling(source, amount); }
  int CountSpawnedObjects(const SceneObject* source) {
    return TessarObjectPool::Instance()->CountSpawnedObjects(source);
  }
  int GetActivePooledObjectCount() const;
  // All instances, active or not; empty for a null template.
  std::vector<SceneObject*> GetListSpawnedObjects(const SceneObject* source) {
    return source ? engine::PoolOf(*source).All() : std::vector<SceneObject*>();
  }

 private:
  std::vector<Ref<engine::Pool>> used;
};

namespace ZedoUtil {

enum class AXIS { X_AND_Y, X_AND_Z };  // the plane in which a pattern flies
ENUM_NAMES(AXIS, X_AND_Y, X_AND_Z);

// An active object with the tag; nullptr for an empty tag.
SceneObject* GetTransformFromTagName(engine::Name tag);
constexpr bool IsMobilePlatform() { return true; }
// The turn that points an object's upper side from one place to another, in [-360, 0].
float GetZangleFromTwoPosition(Vec3 from, Vec3 to);
float GetYangleFromTwoPosition(Vec3 from, Vec3 to);
float GetAngleFromTwoPosition(const SceneObject* from, const SceneObject* to, AXIS axis);
// Wraps an angle into [0, 360]; 360 stays 360.
float Get360Angle(float angle);
// The angle of a fan's way: the first is at the base angle, the others alternate to its left and right.
float GetShiftedAngle(int wayIndex, float baseAngle, float betweenAngle);

// Waits seconds on ZedoTimer's clock. Zero or less does not wait.
struct WaitForSeconds {
  explicit WaitForSeconds(float seconds) : left(seconds) {}
  bool await_ready() const { return left <= 0; }
  void await_suspend(std::coroutine_handle<engine::Routine::promise_type> routine) {
    engine::Routines::Get().WaitTick(routine.promise(), &Passed, this);
  }
  bool await_resume() const { return true; }

 private:
  static bool Passed(void* self);
  float left;
};

}  // namespace ZedoUtil

namespace ZedoTransformExtention {
inline void SetPosition(SceneObject& object, float x, float y, float z) {
  object.SetWorldPosition({x, y, z});
}
inline void SetEulerAngles(SceneObject& object, float x, float y, float z) {
  object.SetWorldRotation(Quat::Euler({x, y, z}));
}
inline void SetLocalEulerAngles(SceneObject& object, float x, float y, float z) {
  object.SetRotation(Quat::Euler({x, y, z}));
}
inline void ResetRotation(SceneObject& object, bool worldSpace) {
  worldSpace ? object.SetWorldRotation({}) : object.SetRotation({});
}
inline void ResetLocalScale(SceneObject& object) { object.SetScale(1); }
inline SceneObject* FindInChildren(const SceneObject& object, std::string_view name) {
  return object.FindBelow(name);
}
// These set one angle of the rotation, in the world or in the parent; the other two stay.
void SetEulerAnglesY(SceneObject& object, float y);
void SetEulerAnglesZ(SceneObject& object, float z);
void SetLocalEulerAnglesZ(SceneObject& object, float z);
void AddEulerAnglesY(SceneObject& object, float y);
void AddEulerAnglesZ(SceneObject& object, float z);
// Moves the object by the share `t` towards a position, with smoothstep easing on each axis.
void SmoothStepPosition(SceneObject& object, Vec3 to, float t);
// Turns the right side to the target, and then on by `angle`: with 90 the lower side points at it.
void LookAt2D(SceneObject& object, Vec3 target, float angle = 0, Vec3 axis = {0, 0, 1});
}  // namespace ZedoTransformExtention

}  // namespace game
