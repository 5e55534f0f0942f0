// Ribbons: bands along points, what lines and trails are drawn as.
#pragma once

#include <span>

#include "engine/draw/sprite.h"
#include "engine/math/curve.h"
#include "engine/math/gradient.h"

namespace engine {

struct RibbonPoint {
  Vec3 at;              // in the world
  float along = 0;      // 0 to 1: where width and color are sampled
  bool begins = false;  // starts a new strip: no segment joins it to the previous point
};

struct RibbonLook {
  const Curve& width;
  float widthFactor = 1;  // from the curve's numbers to world units
  const Gradient& colors;
  Color color;
  const Picture* picture = nullptr;  // it runs upwards along the ribbon; none: plain, with smooth edges
  float tile = 0;   // the picture repeats at this length in world units; 0: it is stretched over the whole
  float shift = 0;  // scroll offset, in picture lengths
};

void DrawRibbon(Batch& batch, std::span<const RibbonPoint> points, const RibbonLook& look,
                const float (&effects)[4], const MaterialUse& material);
// The ribbon's bounding box.
Rect RibbonBounds(std::span<const RibbonPoint> points, const RibbonLook& look);

}  // namespace engine
