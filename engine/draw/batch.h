// The batch: textured triangles in drawing order. Drawers append to it once a tick.
#pragma once

#include <cstdint>
#include <cstring>

#include "engine/draw/material.h"
#include "engine/draw/picture.h"

namespace engine {

struct Vertex {
  float x, y, z;     // in the world
  float u, v;        // in the texture
  uint32_t color;    // RGBA, red in the lowest byte, not premultiplied
  float effects[4];  // for the material's shader; in the standard one: flash, grey, freeze, glow, each 0 to 1
};

// SIMD vectors of four, for work on thousands of vertices.
using Four = float __attribute__((vector_size(16)));
using FourBytes = uint8_t __attribute__((vector_size(4)));

inline uint32_t Packed(Color color) {
  using FourInts = int __attribute__((vector_size(16)));
  const Four none{}, full{255, 255, 255, 255};
  Four parts{color.r, color.g, color.b, color.a};
  parts = parts * 255.f + 0.5f;
  parts = parts > none ? parts : none;
  parts = parts < full ? parts : full;
  const FourBytes bytes = __builtin_convertvector(__builtin_convertvector(parts, FourInts), FourBytes);
  uint32_t packed;
  std::memcpy(&packed, &bytes, sizeof packed);
  return packed;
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
  // The same with the standard material: the fast path.
  Vertex* Quads(int count, const Texture* texture) {
    if (!plain || texture != last) [[unlikely]]
      return Quads(count, texture, MaterialUse());
    calls.back().count += count;
    return Room(count * 4);
  }
  // For bulk writers. PlainTexture is the texture with which standard-material quads continue the open draw
  // call; MoreQuads reserves space; Written commits the quads actually written.
  const Texture* PlainTexture() const { return plain ? last : nullptr; }
  Vertex* MoreQuads(int atMost) {
    if (used + atMost * 4 > capacity) Grow(used + atMost * 4);
    return vertices.get() + used;
  }
  void Written(int quads) { used += quads * 4, calls.back().count += quads; }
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
    if (layer != to) open = plain = false;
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
  bool plain = false;  // quads with the standard material, nothing else
  const Texture* last = nullptr;
  const Material* lastMaterial = nullptr;
  const Picture* lastPicture = nullptr;
};

}  // namespace engine
