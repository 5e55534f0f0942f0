// A laid out text as quads, ready to be put into the batch.
#pragma once

#include "engine/draw/batch.h"
#include "engine/math/transform.h"
#include "engine/text/text_layout.h"

namespace engine {

struct TextPaint {
  Color color;
  float outline = 0;  // ems
  Color outlineColor, shadowColor{0, 0, 0, 0};
  Vec2 shadowOffset;  // ems
  float shadowSoftness = 0;
  float fade = 1, flash = 0, grey = 0, freeze = 0, glow = 0;
};

class TextMesh {
 public:
  void Build(const TextLayout& layout);
  // Shadows and outlines of all letters lie below all letters. Only characters before `shown` are drawn. `at`
  // leads from interface units to the world.
  void Draw(Batch& batch, const Affine& at, const TextPaint& paint, int shown,
            const MaterialUse& material) const;

  bool Empty() const { return letters.empty() && icons.empty(); }

 private:
  struct Quad {
    const Texture* texture;
    Rect area, uv;
    float size;
    int character;
    bool colored;  // by a color tag, else by the paint
    Color color;
  };
  // One layer: letters, or what lies below them.
  struct Layer {
    const Color* color;  // none: of the letters
    Vec2 offset;         // ems
    float grow, softness;
  };
  void DrawLayer(Batch& batch, const Affine& at, const TextPaint& paint, int shown,
                 const MaterialUse& material, const Layer& layer) const;

  std::vector<Quad> letters;  // page by page
  std::vector<Quad> icons;
};

}  // namespace engine
