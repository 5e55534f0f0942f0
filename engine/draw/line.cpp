/*
 * Turns points into ribbons, which Band draws with a common look. A Line lays out its given
 * points; a Trail records its object's positions in LateUpdate and lays them out from the newest
 * back. Each Lay refills a static list shared by all objects of its class, so its result must be
 * used before the next call.
 */
#include "engine/draw/line.h"

#include "engine/object/math_values.h"
#include "engine/time/clock.h"

namespace engine {

// Interface units are 100 to a world unit, hence 0.01. Scrolling wraps after 1000 whole pictures,
// which keeps the number small without a jump.
RibbonLook Band::Look() const {
  return {width,
          widthFactor * 0.01f,
          colors,
          color.WithAlpha(color.a * fade),
          picture ? &*picture : nullptr,
          tile * 0.01f,
          scroll == 0 ? 0.f : static_cast<float>(std::fmod(Time().time * scroll, 1000.0))};
}

void Band::DrawBand(Batch& batch, std::span<const RibbonPoint> band) const {
  const RibbonLook look = Look();
  DrawRibbon(batch, band, look, {flash, grey, freeze, glow}, Use(look.picture));
}

// --- Lines ---

const std::vector<RibbonPoint>& Line::Lay() const {
  static std::vector<RibbonPoint> band;
  band.clear();
  for (const Vec3& point : points) band.push_back({inWorld ? point : object->ToWorld(point)});
  if (closed && band.size() > 2) band.push_back(band.front());
  float total = 0;
  // Holds distances first, then shares of the total: pieces of 1 and 3 give 0, 0.25 and 1. If the
  // points coincide, they stay 0.
  for (size_t i = 1; i < band.size(); ++i) band[i].along = total += Distance(band[i - 1].at, band[i].at);
  if (total > 0) {
    for (RibbonPoint& point : band) point.along /= total;
  }
  return band;
}
void Line::Draw(Batch& batch) { DrawBand(batch, Lay()); }
Rect Line::Bounds() const { return RibbonBounds(Lay(), Look()); }

// --- Trails ---

void Trail::Clear() {
  points.clear();
  wasEmitting = false;
}

void Trail::LateUpdate() {
  const double now = Time().time;
  std::erase_if(points, [&](const Point& point) { return now - point.born > time; });
  const Vec3 here = object->WorldPosition();
  if (emitting) {
    // Marks the start of a new stretch, so that a pause leaves a gap.
    const bool begins = !wasEmitting || points.empty();
    if (begins || Distance(points.back().at, here) >= spacing * 0.01f) points.push_back({here, now, begins});
  } else if (wasEmitting && !points.empty()) {
    // Ends the stretch where emission stopped, however near the last point is.
    points.push_back({here, now, false});
  }
  wasEmitting = emitting;
}

// From the object backwards.
const std::vector<RibbonPoint>& Trail::Lay() const {
  static std::vector<RibbonPoint> band;
  band.clear();
  const double now = Time().time;
  // Joins the trail to the object between recorded points.
  if (emitting && !points.empty()) band.push_back({object->WorldPosition(), 0});
  for (size_t i = points.size(); i-- > 0;) {
    // Walking backwards, the break belongs to the point after the gap: of A, B and C, where C
    // begins a stretch, B gets the mark.
    const bool begins = i + 1 < points.size() && points[i + 1].begins;
    band.push_back(
        {points[i].at, Clamp01(static_cast<float>((now - points[i].born) / std::max(time, 1e-3f))), begins});
  }
  return band;
}
void Trail::Draw(Batch& batch) { DrawBand(batch, Lay()); }
Rect Trail::Bounds() const { return RibbonBounds(Lay(), Look()); }

DESCRIBE(Band, width, widthFactor, colors, color, picture, tile, scroll);
DESCRIBE(Line, points, inWorld, closed);
DESCRIBE(Trail, time, emitting, spacing, Clear);

}  // namespace engine
