// The SIMD fast path that writes a simple sprite's four vertices. It depends on Vertex's memory layout.
// Private to this room.
#pragma once

#include <bit>

#include "engine/draw/sprite.h"

namespace engine {

static_assert(offsetof(Vertex, v) == 16 && offsetof(Vertex, effects) == 24 && sizeof(Vertex) == 40);

// Whether the sprite can take the fast path, given the standard material.
inline bool IsQuad(const Sprite& sprite) {
  return (static_cast<int>(sprite.kind) | sprite.flipX | sprite.flipY) == 0;
}

inline bool IsTransparent(const Sprite& sprite) { return sprite.color.a * sprite.fade <= 0; }

// The sprite's packed vertex color; 0 if it is transparent.
[[gnu::always_inline]] inline uint32_t PaintOf(const Sprite& sprite) {
  static constexpr Color kUntinted;  // as most are; its bits compare faster than its floats
  const Color& color = sprite.color;
  if (std::memcmp(&color, &kUntinted, sizeof color) == 0 &&
      std::bit_cast<uint32_t>(sprite.fade) == std::bit_cast<uint32_t>(1.f)) [[likely]]
    return ~0u;
  return IsTransparent(sprite) ? 0 : Packed({color.r, color.g, color.b, color.a * sprite.fade});
}

struct SpriteQuad {
  // The lower left corner and the two edge vectors, each as x, y, z.
  Four corner, right, up;

  [[gnu::always_inline]] SpriteQuad(const Sprite& sprite, const Affine& at, const Picture& shown) {
    std::memcpy(&right, &at.x, sizeof right);
    std::memcpy(&up, &at.y, sizeof up);
    std::memcpy(&corner, &at.z.z, sizeof corner);
    right *= (sprite.size.x > 0 ? sprite.size.x : shown.size.x) * 0.01f;
    up *= (sprite.size.y > 0 ? sprite.size.y : shown.size.y) * 0.01f;
    corner = __builtin_shufflevector(corner, corner, 1, 2, 3, 0);
    corner -= right * shown.pivot.x + up * shown.pivot.y;
  }

  [[gnu::always_inline]] void Write(Vertex* to, const Sprite& sprite, const Picture& shown,
                                    uint32_t paint) const {
    float paintBits;
    std::memcpy(&paintBits, &paint, sizeof paint);
    const Four above{shown.uv.y, paintBits, sprite.flash, sprite.grey};
    Four below = above;
    below[0] += shown.uv.height;
    const float rest[2] = {sprite.freeze, sprite.glow};
    const auto put = [&](int i, Four place, Four look) {
      std::memcpy(&to[i].x, &place, sizeof place);
      std::memcpy(&to[i].v, &look, sizeof look);
      std::memcpy(&to[i].effects[2], rest, sizeof rest);
    };
    // The fourth number becomes u.
    const Four from = With(corner, shown.uv.x), across = With(right, shown.uv.width), rise = With(up, 0);
    put(0, from, below);
    put(1, from + across, below);
    put(2, from + across + rise, above);
    put(3, from + rise, above);
  }

 private:
  static Four With(Four place, float u) {
    using FourInts = int __attribute__((vector_size(16)));
    return (Four)(((FourInts)place & FourInts{-1, -1, -1, 0}) | (FourInts)Four{0, 0, 0, u});
  }
};

}  // namespace engine
