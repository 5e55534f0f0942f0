/*
 * Computes a mask's clip area in world units and cuts it down to that of the mask around it.
 */
#include "engine/ui/mask.h"

namespace engine {

DESCRIBE(Mask, softness, corner);

const MaskArea& Mask::Within(const MaskArea* outer) {
  // There are 100 interface units to a world unit: a softness of 20 at scale 1 becomes 0.2.
  const float unit = object->WorldScale().x / 100;
  clip = {Get<Frame>()->WorldArea(), softness * unit, corner * unit};
  if (!outer) return clip;
  const Rect own = clip.area;
  const Vec2 min{std::max(own.x, outer->area.x), std::max(own.y, outer->area.y)};
  const Vec2 max{std::min(own.Max().x, outer->area.Max().x), std::min(own.Max().y, outer->area.Max().y)};
  // Areas that don't overlap get size 0, not a negative one.
  clip.area = {min.x, min.y, std::max(0.f, max.x - min.x), std::max(0.f, max.y - min.y)};
  // An axis on which the outer one cuts has the outer one's edges.
  if (clip.area.width != own.width) clip.softness.x = outer->softness.x;
  if (clip.area.height != own.height) clip.softness.y = outer->softness.y;
  if (clip.area != own) clip.corner = std::min(clip.corner, outer->corner);
  return clip;
}

}  // namespace engine
