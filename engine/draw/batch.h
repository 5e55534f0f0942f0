// The batch: textured triangles in drawing order. Drawers append to it once a tick.
#pragma once

#include <algorithm>
#include <cstdint>

#include "engine/draw/material.h"
#include "engine/draw/picture.h"

namespace engine {

struct Vertex {
  float x, y, z;     // in the world
  float u, v;        // in the texture
  uint32_t color;    // RGBA, red in the lowest byte, not premultiplied
  float effects[4];  // for the material's shader; in the standard one: flash, grey, freeze, glow, each 0 to 1
};

inline uint32_t Packed(Color color) {
  const auto byte = [](float part) {
    return static_cast<uint32_t>(std::min(std::max(0.f, part * 255 + 0.5f), 255.f));
  };
  return byte(color.r) | byte(color.g) << 8 | byte(color.b) << 16 | byte(color.a) << 24;
}

// The render state of a draw call, copied from the material when the call begins.
struct DrawState {
  Name shader;
  Blend blend = Blend::Normal;
  bool depth = false;
  MaterialProperties properties;
  MaskArea clip;
  bool clipped = false;
  Rect region{0, 0, 1, 1};  // of the picture in its texture
};

class Batch {
 public:
  // Allocates quads, which the caller fills at once: four corners each, lower left, lower right, upper
  // right, upper left. Plain color needs no texture: give nullptr and u = -1 (Pictures::White() has both),
  // so that it shares a draw call with its neighbors.
  Vertex* Quads(int count, const Texture* texture, const MaterialUse& material) {
    if (!Fits(texture, material) || !calls.back().quads) Begin(texture, material, true);
    if (texture) calls.back().texture = last = texture;
    calls.back().count += count;
    return Room(count * 4);
  }
  // Any triangles; the indices count from the first of these vertices.
  Vertex* Triangles(const uint16_t* indices, int indexCount, int vertexCount, const Texture* texture,
                    const MaterialUse& material);

  struct Call {
    const Texture* texture;
    int state;         // in states
    int first, count;  // quads: in quads; triangles: in indices
    bool quads;
    uint8_t layer;  // sorting layer
  };

  // For Stage, which fills the batch, and Painter, which draws it.
  void Clear();
  void SetLayer(uint8_t to) {
    if (layer != to) open = false;
    layer = to;
  }
  void Forget(const Texture& texture);  // call before the texture is freed
  const Vertex* Vertices() const { return vertices.get(); }
  int VertexCount() const { return used; }
  const std::vector<uint32_t>& Indices() const { return indices; }
  const std::vector<Call>& Calls() const { return calls; }
  const DrawState& StateOf(const Call& call) const { return states[call.state]; }

 private:
  bool Fits(const Texture* texture, const MaterialUse& use) const {
    return open && (texture == last || !texture || !last) && use.material == lastMaterial && !use.own &&
           !lastOwn && (use.clip ? lastClipped && *use.clip == states[stateCount - 1].clip : !lastClipped) &&
           (!use.material || use.material->anyPicture || use.picture == lastPicture);
  }
  void Begin(const Texture* texture, const MaterialUse& use, bool quads);
  Vertex* Room(int count) {
    if (used + count > capacity) Grow(used + count);
    Vertex* room = vertices.get() + used;
    used += count;
    return room;
  }
  void Grow(int atLeast);

  std::unique_ptr<Vertex[]> vertices;
  int used = 0, capacity = 0;
  std::vector<uint32_t> indices;
  std::vector<Call> calls;
  std::vector<DrawState> states;  // the first stateCount are in use
  int stateCount = 0;
  uint8_t layer = 0;
  // State of the open draw call.
  bool open = false, lastOwn = false, lastClipped = false;
  const Texture* last = nullptr;
  const Material* lastMaterial = nullptr;
  const Picture* lastPicture = nullptr;
};

}  // namespace engine
