/*
 * Estimates overdraw from geometry, without reading pixels: triangles are projected, cut to the
 * view and their areas added up. Masks, transparency and depth are not looked at, so a clipped or
 * see-through triangle counts like a solid one.
 */
#include "engine/draw/overdraw.h"

namespace engine {
namespace {

// The share of the view that a triangle covers: it is cut at the view's four edges, one after another.
float ShareOfView(const Stage::View& view, const Vertex& a, const Vertex& b, const Vertex& c) {
  Vec2 corners[8];
  int count = 0;
  for (const Vertex* vertex : {&a, &b, &c}) {
    const Vec4 seen = view.matrix * Vec4{vertex->x, vertex->y, vertex->z, 1};
    // A corner level with the camera or behind it cannot be projected, so the whole triangle
    // counts as nothing.
    if (seen.w <= 0) return 0;
    corners[count++] = Vec2{seen.x, seen.y} / seen.w;
  }
  for (const Vec2 outwards : {Vec2{1, 0}, Vec2{-1, 0}, Vec2{0, 1}, Vec2{0, -1}}) {
    Vec2 inside[8];
    int kept = 0;
    for (int i = 0; i < count && kept < 7; ++i) {
      const Vec2 from = corners[i], to = corners[(i + 1) % count];
      const float fromBeyond = Dot(from, outwards) - 1, toBeyond = Dot(to, outwards) - 1;
      if (fromBeyond <= 0) inside[kept++] = from;
      // An edge from x = 0 to x = 2 has the distances -1 and 1, so it is cut halfway, at x = 1.
      if ((fromBeyond <= 0) != (toBeyond <= 0))
        inside[kept++] = from + (to - from) * (fromBeyond / (fromBeyond - toBeyond));
    }
    std::copy_n(inside, count = kept, corners);
  }
  // Adds up to twice the area: a fully covered view gives 8, hence a share of 1.
  float doubled = 0;
  for (int i = 0; i < count; ++i) {
    const Vec2 from = corners[i], to = corners[(i + 1) % count];
    doubled += from.x * to.y - from.y * to.x;
  }
  return std::abs(doubled) / 8;  // the view is 2 by 2
}

float ShareOfView(const Stage::View& view, const Batch& batch, const Batch::Call& call) {
  const Vertex* all = batch.Vertices();
  float share = 0;
  // `first` and `count` are in quads or in indices, depending on the call.
  for (int i = call.first; i < call.first + call.count; i += call.quads ? 1 : 3) {
    if (call.quads) {
      const Vertex* quad = all + i * 4;
      share += ShareOfView(view, quad[0], quad[1], quad[2]) + ShareOfView(view, quad[0], quad[2], quad[3]);
    } else {
      const uint32_t* index = &batch.Indices()[i];
      share += ShareOfView(view, all[index[0]], all[index[1]], all[index[2]]);
    }
  }
  return share;
}

}  // namespace

float OverdrawOf(const Stage& stage) {
  float overdraw = 0;
  for (const Stage::View& view : stage.Views()) {
    if (!view.into.Empty()) continue;
    for (const Batch::Call& call : stage.batch.Calls()) {
      // A view on half the screen that is fully covered twice adds 2 * 0.5 = 1.
      if (view.layers >> call.layer & 1)
        overdraw += ShareOfView(view, stage.batch, call) * view.area.width * view.area.height;
    }
  }
  return overdraw;
}

}  // namespace engine
