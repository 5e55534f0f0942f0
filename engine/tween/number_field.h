// Described fields as data names them, seen as up to four numbers: tweens and clips in templates move these.
//
//   "Arm/Hand:Sprite.color.a"   a field of a component, from the object on; one part of it
//   ".scale", "Arm.angle"       an object's own place: position, angle, scale, active
//
// A component that must hear of it describes an operation "Changed", which is called after its field was
// written.
#pragma once

#include "engine/object/scene_object.h"
#include "engine/tween/property.h"

namespace engine {

struct NumberField {
  Ref<Referable> owner;
  Name name;                    // of the value, without its part
  unsigned parts = axes::kAll;  // the ones that are meant
  std::function<Vec4()> get;
  std::function<void(const Vec4&)> set;

  // The same number for all parts that are meant.
  void SetAll(float number) const;
};

// Throws std::runtime_error that says what leads nowhere.
NumberField FindNumberField(SceneObject& from, const std::string& text);

}  // namespace engine
