// Materials: a shader, a way to blend, and named properties. Properties are the material's (shared by all
// that use it) or one drawer's own.
#pragma once

#include "engine/math/vec.h"
#include "engine/value/name.h"
#include "engine/value/ordered_map.h"

namespace engine {

enum class Blend { Normal, Add, Multiply, Opaque };

class Material;             // assets/materials/NAME.json
struct MaterialProperties;  // values by name that replace the material's

struct Clip {  // what masks leave visible: a rectangle in the world with soft edges
  Rect area;
  Vec2 softness;
  friend bool operator==(const Clip&, const Clip&) = default;
};

// How one drawer uses a material. Drawers that use one alike go into one call.
struct MaterialUse {
  const Material* material = nullptr;  // none: the standard one
  const MaterialProperties* own = nullptr;
  const Clip* clip = nullptr;
};

}  // namespace engine
