// Sprites: one picture at an object's place.
#pragma once

#include "engine/draw/drawer.h"

namespace engine {

enum class SpriteKind {
  Simple,      // stretched to its size
  Sliced,      // in nine: borders and corners keep their size
  Tiled,       // repeated, cut off at the right and top
  Horizontal,  // only a share of it: from the left
  Vertical,    // from the bottom
  Radial,      // clockwise from the top
};
ENUM_NAMES(SpriteKind, Simple, Sliced, Tiled, Horizontal, Vertical, Radial);

class Sprite : public Drawer {
 public:
  void Draw(Batch& batch) override;
  Rect Bounds() const override;
  void ReadAhead() const override { Pictures::ReadAhead(picture.name); }

  PictureRef picture;
  Color color;
  SpriteKind kind = SpriteKind::Simple;
  bool flipX = false, flipY = false;
  bool fromEnd = false;  // filled from the other side; Radial: counter-clockwise
  float filled = 1;      // share shown by Horizontal, Vertical and Radial
  Vec2 size;             // in interface units; what is 0 is the picture's own

  Vec2 Size() const;  // the drawn size, in interface units
};

// Sprite geometry, for any drawer of pictures. `area` is in local units and transformed by `at`; `unit` is
// the local length of one interface unit.
struct PictureShape {
  const Picture* picture;
  Rect area;
  float unit = 0.01f;
  SpriteKind kind = SpriteKind::Simple;
  bool flipX = false, flipY = false, fromEnd = false;
  float filled = 1;
};
struct Paint {  // what each vertex gets
  uint32_t color;
  float effects[4];
};
void DrawPicture(Batch& batch, const Affine& at, const PictureShape& shape, const Paint& paint,
                 const MaterialUse& material);

}  // namespace engine
