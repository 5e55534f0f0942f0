/*
 * Tells whether a zone is shown and how far a point lies from its edge.
 */
#include "game/battle/field/danger_zone.h"

#include "engine/draw/line.h"
#include "engine/draw/sprite.h"
#include "engine/object/math_values.h"
#include "engine/particles/effect.h"

namespace game {

using namespace engine;

DESCRIBE(DangerZone, to, radius);

bool DangerZone::IsShown() const {
  if (const auto* line = Get<Line>()) return line->On();
  if (const auto* sprite = Get<Sprite>()) return sprite->On();
  const auto* effect = Get<Effect>();
  return effect ? effect->Playing() : On();
}

float DangerZone::DistanceTo(Vec2 at) const {
  const Vec2 from = object->WorldPosition().XY(), way = object->ToWorld(Vec3(to)).XY() - from;
  // Clamped to the stretch between both ends; one without length counts as a circle. From (0, 0)
  // to (4, 0) with radius 1, the point (6, 0) gives 1 and (2, 0) gives -1.
  const float share = way == Vec2() ? 0 : std::clamp(Dot(at - from, way) / LengthSquared(way), 0.f, 1.f);
  return Distance(at, from + way * share) - radius;
}

}  // namespace game
