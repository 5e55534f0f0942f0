// Searches and small changes among objects and their components.
#pragma once

#include "engine/draw/sprite.h"
#include "engine/object/world.h"
#include "engine/particles/effect.h"
#include "engine/ui/frame.h"

namespace game {

using engine::Component;
using engine::SceneObject;
using engine::Vec2;
using engine::Vec3;

namespace MGExtensionMethods {

template <class T>
T& GetOrAddComponent(SceneObject& object) {
  return object.GetOrAdd<T>();
}
// A new component with the values of another one.
template <class T>
T& AddComponent(SceneObject& object, const T& from) {
  T& made = object.Add<T>();
  engine::CopyFields(made, from);
  return made;
}
// Copies the described fields; returns nullptr and copies nothing if the classes differ.
template <class T>
T* GetCopyOf(T& to, const Component& from) {
  if (&to.Class() != &from.Class()) return nullptr;
  engine::CopyFields(to, from);
  return &to;
}
// All of this name, the parent and inactive ones included, depth first.
std::vector<SceneObject*> FindDeepChildren(SceneObject& parent, std::string_view name);
void ZeroToParent(SceneObject& object, bool position = true, bool rotation = true, bool scale = true);
void SetTop(engine::Frame& frame, float value);  // the inset of an edge
void SetBottom(engine::Frame& frame, float value);
template <class Drawn>
void SetAlpha(Drawn& drawn, float alpha) {
  drawn.color.a = alpha;
}
void SetStartColor(engine::ParticleEmitter& emitter, engine::Color color, bool withChildren = false);

inline bool ContainsKey(const engine::Json& json, std::string_view key) {
  return json.IsMap() && json.Find(key);
}
// The texts of a list's elements; nullopt if it is not a list.
std::optional<std::vector<std::string>> ToArrayString(const engine::Json& json);

}  // namespace MGExtensionMethods

namespace MGUtils {

// Depth first; inactive ones too.
SceneObject* FindChildEndsWith(const SceneObject& object, std::string_view text);
// Active ones, the object itself included.
std::vector<SceneObject*> FindChildrenEndWith(SceneObject& object, std::string_view text);
std::vector<SceneObject*> FindChildrenContain(SceneObject& object, std::string_view text);
std::vector<SceneObject*> FindChildrenContainSpriteName(SceneObject& object, std::string_view text);
template <class T>
std::vector<T*> FindSceneObjectsOfTypeAll() {
  std::vector<T*> found;
  for (SceneObject* root : engine::App().scenes.Active().Roots()) {
    const std::vector<T*> below = root->AllBelow<T>(true);
    found.insert(found.end(), below.begin(), below.end());
  }
  return found;
}
void ActivateOnlyOne(SceneObject* active, const std::vector<SceneObject*>& all);
// The new one takes the current one's place, and is the current one from then on.
void ReplaceTransformRef(engine::Ref<SceneObject>& current, SceneObject& by);
// The centre of its pictures; its own position if it has none.
Vec3 GetCenterOfObject(SceneObject& object);
// Sets a described field by its name; nothing if there is none.
void SetVar(Component& component, const std::string& name, const engine::Json& value);

float Get2DRotationToward(Vec3 target, Vec3 from);
// 180 where the first looks at the second, 0 where it looks away. It looks down unless told otherwise.
float GetFrontAngle2D(const SceneObject& first, const SceneObject& second, Vec2 front = {});
Vec3 PointOnArc(float radius, float angle);  // the angle from the top, clockwise
std::array<Vec2, 2> CalcPerpendicularPoints2D(Vec2 start, Vec2 end, float width = 1);
void ClampDistance(SceneObject& target, Vec3 center, float maxDistance);

}  // namespace MGUtils

}  // namespace game
