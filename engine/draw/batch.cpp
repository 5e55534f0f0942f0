/*
 * Collects vertices in one growing array and splits them into draw calls. Each request joins the
 * open call if its state fits, or has Begin copy the new state and open another. Pointers into the
 * vertices hold only until the next request, because Grow moves the array. Clear resets the counts
 * but keeps vertices and states for reuse.
 */
#include "engine/draw/batch.h"

namespace engine {

Vertex* Batch::Triangles(const uint16_t* given, int indexCount, int vertexCount, const Texture* texture,
                         const MaterialUse& material) {
  // Fits must come first: it is false while no call is open, which keeps back() off an empty list.
  if (!Fits(texture, material) || calls.back().quads) Begin(texture, material, false);
  if (texture) calls.back().texture = last = texture;
  Vertex* room = Room(vertexCount);
  // If the room starts at vertex 8, given indices 0, 1, 2 become 8, 9, 10.
  const uint32_t first = static_cast<uint32_t>(room - vertices.get());
  for (int i = 0; i < indexCount; ++i) indices.push_back(first + given[i]);
  calls.back().count += indexCount;
  return room;
}

void Batch::Begin(const Texture* texture, const MaterialUse& use, bool quads) {
  // With 5 vertices used this gives 8, so the next quad is number 2.
  used = (used + 3) & ~3;  // quads share one list of indices, which counts in fours
  if (used > capacity) Grow(used);
  if (stateCount == static_cast<int>(states.size())) states.emplace_back();
  DrawState& state = states[stateCount++];
  state.shader = use.material ? use.material->shader : Name();
  state.blend = use.material ? use.material->blend : Blend::Normal;
  state.depth = use.material && use.material->depth;
  state.properties.Clear();
  if (use.material) state.properties = use.material->properties;
  if (use.own) {
    // Set after the material's properties, so that the drawer's values win.
    for (const MaterialProperties::Entry& entry : use.own->All()) state.properties.Set(entry);
  }
  state.clipped = use.clip != nullptr;
  state.clip = use.clip ? *use.clip : MaskArea();
  state.region = use.picture ? use.picture->uv : Rect{0, 0, 1, 1};
  calls.push_back(
      {texture, stateCount - 1, quads ? used / 4 : static_cast<int>(indices.size()), 0, quads, layer});
  open = true;
  last = texture;
  lastMaterial = use.material;
  lastPicture = use.picture;
  lastOwn = use.own != nullptr;
  lastClipped = use.clip != nullptr;
}

void Batch::Grow(int atLeast) {
  const int larger = std::max(atLeast, std::max(4096, capacity * 2));
  auto grown = std::make_unique_for_overwrite<Vertex[]>(larger);
  // Begin may already have rounded used up past the old capacity.
  if (used > 0) std::memcpy(grown.get(), vertices.get(), sizeof(Vertex) * std::min(used, capacity));
  vertices = std::move(grown);
  capacity = larger;
}

void Batch::Clear() {
  used = stateCount = 0;
  indices.clear();
  calls.clear();
  open = false;
}

void Batch::Forget(const Texture& texture) {
  std::erase_if(calls, [&](const Call& call) { return call.texture == &texture; });
  // Includes states past stateCount, which keep old properties until Begin reuses them.
  for (DrawState& state : states) state.properties.Forget(texture);
  open = false;
}

}  // namespace engine
