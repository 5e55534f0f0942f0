/*
 * Draws a picture over its frame or, with keepsAspect, over the largest centered area of the
 * picture's proportions. Drawing and bounds share that shape.
 */
#include "engine/ui/image.h"

namespace engine {

DESCRIBE(Image, keepsAspect, catchesTouches, SetNaturalSize, SetPicture, SetFilled);

void Image::SetNaturalSize() {
  if (picture) Get<Frame>()->SetSize(picture->size);
}

Rect Image::Shape() const {
  const Rect area = Get<Frame>()->LocalArea();
  if (!keepsAspect || !picture || picture->size.x <= 0 || picture->size.y <= 0) return area;
  // The tighter axis decides: 200 by 100 in a 1 by 1 area gets 0.005 and fills 1 by 0.5.
  const float scale = std::min(area.width / picture->size.x, area.height / picture->size.y);
  return Rect::Around(area.Center(), picture->size * scale);
}

Rect Image::Bounds() const {
  const Rect shape = Shape();
  const Affine& at = object->InWorld();
  // Full extents of the upright box around the turned shape: 2 by 1, turned by 90 degrees, gives 1
  // by 2.
  const Vec2 half{std::abs(at.x.x) * shape.width + std::abs(at.y.x) * shape.height,
                  std::abs(at.x.y) * shape.width + std::abs(at.y.y) * shape.height};
  return Rect::Around(at.Point(shape.Center()), half);
}

void Image::Draw(Batch& batch) {
  const Picture& shown = Shown(picture);
  DrawPicture(batch, object->InWorld(), {&shown, Shape(), 0.01f, kind, flipX, flipY, fromEnd, filled},
              {Packed(color.WithAlpha(color.a * fade)), {flash, grey, freeze, glow}}, Use(&shown));
}

}  // namespace engine
