/*
 * Finds preferred sizes: a LayoutItem's own size counts if it is zero or more, else the largest
 * answer of the object's Measured components, or zero without any. SizeFitter puts the result in
 * place of the axes it fits.
 */
#include "engine/ui/fitter.h"

namespace engine {

DESCRIBE(SizeFitter, width, height);
DESCRIBE(LayoutItem, ignored, width, height, share, yields);

float PreferredWidth(const SceneObject& object) {
  if (const LayoutItem* item = object.Get<LayoutItem>(); item && item->width >= 0) return item->width;
  float widest = 0;
  for (Measured* measured : object.GetAll<Measured>()) widest = std::max(widest, measured->PreferredWidth());
  return widest;
}

float PreferredHeight(const SceneObject& object, float width) {
  if (const LayoutItem* item = object.Get<LayoutItem>(); item && item->height >= 0) return item->height;
  float highest = 0;
  for (Measured* measured : object.GetAll<Measured>())
    highest = std::max(highest, measured->PreferredHeight(width));
  return highest;
}

Vec2 SizeFitter::Fit(Vec2 size) const {
  if (!IsEnabled()) return size;
  if (width) size.x = PreferredWidth(*object);
  // Comes after the width, because the height is asked for at the width just fitted.
  if (height) size.y = PreferredHeight(*object, size.x);
  return size;
}

void SizeFitter::Enabled() { Get<Frame>()->Changed(); }
void LayoutItem::Enabled() { Get<Frame>()->Changed(); }

}  // namespace engine
