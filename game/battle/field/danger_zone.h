// What a warning or a beam shows to the player, as a shape, for programs that fly the ship. It hurts nobody.
#pragma once

#include "game/battle/field/damage.h"

namespace game {

// All within `radius` of the way from its object to `to`.
class DangerZone : public Component {
 public:
  Vec2 to;  // in its object's space
  float radius = 0.1f;

  bool IsShown() const;  // while the line, the sprite or the effect beside it is; with none, always
  float DistanceTo(Vec2 at) const;  // below 0 inside
};

}  // namespace game
