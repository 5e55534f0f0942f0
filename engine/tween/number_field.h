// Described fields as data names them, seen as up to four numbers: tweens and clips in templates move these.
//
//   "Arm/Hand:Sprite.color.a"   a field of a component, from the object on; one part of it
//   ".scale", "Arm.angle"       an object's own place: position, angle, scale, active
//
// A component that must react to the change describes an operation "Changed", which is called after its
// field was written.
#pragma once

#include "engine/object/scene_object.h"
#include "engine/tween/property.h"

namespace engine {

struct NumberField {
  Ref<Referable> owner;
  Name name;                    // the field's name, without a component like ".a"
  unsigned parts = axes::kAll;  // the selected components
  std::function<Vec4()> get;
  std::function<void(const Vec4&)> set;

  // Sets all selected components to one number.
  void SetAll(float number) const;
  void AddToAll(float number) const;
};

// Resolves a field path. Throws runtime_error naming the part that was not found.
NumberField FindNumberField(SceneObject& from, const std::string& text);

}  // namespace engine
