// The batch: textured triangles in drawing order. Drawers append to it once a tick.
#pragma once

#include <cstdint>

#include "engine/draw/material.h"
#include "engine/draw/picture.h"

namespace engine {

struct Vertex {
  float x, y, z;     // in the world
  float u, v;        // in the texture
  uint32_t color;    // red lowest, not multiplied by alpha
  float effects[4];  // for the material's shader; in the standard one: flash, grey, freeze, glow, each 0 to 1
};

constexpr uint32_t Packed(Color c) {
  const auto byte = [](float part) { return static_cast<uint32_t>(Clamp01(part) * 255 + 0.5f); };
  return byte(c.r) | byte(c.g) << 8 | byte(c.b) << 16 | byte(c.a) << 24;
}

class Batch {
 public:
  // Room for quads, to be filled at once: four corners each, lower left, lower right, upper right, upper
  // left.
  Vertex* Quads(int count, const Texture* texture, const MaterialUse& material);
  // Any triangles; the indices count from the first of these vertices.
  Vertex* Triangles(const uint16_t* indices, int indexCount, int vertexCount, const Texture* texture,
                    const MaterialUse& material);
};

}  // namespace engine
