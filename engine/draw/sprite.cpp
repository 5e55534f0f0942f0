/*
 * Turns pictures into vertices in a Batch, for sprites and for other drawers that fill in a
 * PictureShape. Sprite::Draw works out the color, effects and local area and passes them to
 * DrawPicture, which applies the flips and then chooses the layout by kind. All layouts but the
 * radial one are made of quads from PutQuad. Sizes are in interface units, and a factor of 0.01
 * makes them local lengths.
 */
#include "engine/draw/sprite.h"

#include "engine/object/class_info.h"

namespace engine {

namespace {

// Pictures are flat, so local z is 0 and at.z has no part in the sum.
void PutVertex(Vertex& to, const Affine& at, Vec2 p, Vec2 uv, const Paint& paint) {
  to.x = at.x.x * p.x + at.y.x * p.y + at.origin.x;
  to.y = at.x.y * p.x + at.y.y * p.y + at.origin.y;
  to.z = at.x.z * p.x + at.y.z * p.y + at.origin.z;
  to.u = uv.x;
  to.v = uv.y;
  to.color = paint.color;
  std::memcpy(to.effects, paint.effects, sizeof to.effects);
}

// uv: from its upper left corner, as textures lie.
void PutQuad(Vertex* to, Affine at, const Rect& area, const Rect& uv, Paint paint) {
  const float right = area.x + area.width, top = area.y + area.height;
  const float uvRight = uv.x + uv.width, uvBottom = uv.y + uv.height;
  // The corners go counter-clockwise from the lower left, the order SpriteQuad::Write uses too.
  // Textures run downwards, so the lower corners get uvBottom.
  PutVertex(to[0], at, {area.x, area.y}, {uv.x, uvBottom}, paint);
  PutVertex(to[1], at, {right, area.y}, {uvRight, uvBottom}, paint);
  PutVertex(to[2], at, {right, top}, {uvRight, uv.y}, paint);
  PutVertex(to[3], at, {area.x, top}, {uv.x, uv.y}, paint);
}

// A part of a picture, both in shares from the lower left corner.
Rect PartOf(const Rect& area, const Rect& share) {
  return {area.x + share.x * area.width, area.y + share.y * area.height, share.width * area.width,
          share.height * area.height};
}
Rect PartOfUv(const Rect& uv, const Rect& share) {
  // The share counts from below and uv from above, hence the turn: the lowest quarter of a uv from
  // 0 to 1 starts at 0.75.
  return {uv.x + share.x * uv.width, uv.y + (1 - share.y - share.height) * uv.height, share.width * uv.width,
          share.height * uv.height};
}

void DrawSliced(Batch& batch, const Affine& at, const PictureShape& shape, const Paint& paint,
                const MaterialUse& material) {
  const Picture& picture = *shape.picture;
  // Borders shrink together where there is no room for them.
  const float across = (picture.left + picture.right) * shape.unit,
              up = (picture.bottom + picture.top) * shape.unit;
  // One factor for both directions keeps corners in proportion. Borders that need 0.6 in an area
  // 0.3 wide are halved, and the middle column is left with no width instead of a negative one.
  const float unit = shape.unit * std::min({1.f, across > 0 ? shape.area.width / across : 1.f,
                                            up > 0 ? shape.area.height / up : 1.f});
  const float x[4] = {shape.area.x, shape.area.x + picture.left * unit,
                      shape.area.x + shape.area.width - picture.right * unit,
                      shape.area.x + shape.area.width};
  const float y[4] = {shape.area.y, shape.area.y + picture.bottom * unit,
                      shape.area.y + shape.area.height - picture.top * unit,
                      shape.area.y + shape.area.height};
  // Taken from the unshrunk borders, so a border without room is squeezed and not cut.
  const float u[4] = {0, picture.left / picture.size.x, 1 - picture.right / picture.size.x, 1};
  const float v[4] = {0, picture.bottom / picture.size.y, 1 - picture.top / picture.size.y, 1};
  Vertex* to = batch.Quads(9, picture.texture, material);
  for (int row = 0; row < 3; ++row) {
    for (int column = 0; column < 3; ++column, to += 4) {
      PutQuad(to, at, {x[column], y[row], x[column + 1] - x[column], y[row + 1] - y[row]},
              PartOfUv(picture.uv, {u[column], v[row], u[column + 1] - u[column], v[row + 1] - v[row]}),
              paint);
    }
  }
}

void DrawTiled(Batch& batch, const Affine& at, const PictureShape& shape, const Paint& paint,
               const MaterialUse& material) {
  const Picture& picture = *shape.picture;
  const Vec2 tile = picture.size * shape.unit;
  // Returns before asking the batch for vertices, and keeps the divisions below from meeting 0.
  if (tile.x <= 0 || tile.y <= 0 || shape.area.width <= 0 || shape.area.height <= 0) return;
  constexpr float kMost = 100;  // each way: more is a mistake in the data
  const Vec2 count{std::min(shape.area.width / tile.x, kMost), std::min(shape.area.height / tile.y, kMost)};
  // The small allowance stops rounding from adding a sliver: 3.0004 tiles take 3 columns, 2.5 also
  // take 3.
  const int columns = static_cast<int>(std::ceil(count.x - 1e-3f)),
            rows = static_cast<int>(std::ceil(count.y - 1e-3f));
  Vertex* to = batch.Quads(columns * rows, picture.texture, material);
  for (int row = 0; row < rows; ++row) {
    for (int column = 0; column < columns; ++column, to += 4) {
      // Whole tiles get 1 and the last one the rest: of 2.5 tiles, column 2 shows 0.5.
      const Rect share{0, 0, std::min(1.f, count.x - column), std::min(1.f, count.y - row)};
      const Rect whole{shape.area.x + column * tile.x, shape.area.y + row * tile.y, tile.x, tile.y};
      PutQuad(to, at, PartOf(whole, share), PartOfUv(picture.uv, share), paint);
    }
  }
}

// A fan around the middle, along the edge from the top.
void DrawRadial(Batch& batch, const Affine& at, const PictureShape& shape, const Paint& paint,
                const MaterialUse& material) {
  const float end = Clamp01(shape.filled) * 360;
  // Room for the start, the four corners and the end. Half filled gives 0, 45, 135 and 180: three
  // triangles on five vertices.
  float angles[6] = {0};
  int count = 1;
  // Strictly below the end, so an end right on a corner is not entered twice.
  for (float corner = 45; corner < end; corner += 90) angles[count++] = corner;
  angles[count++] = end;
  uint16_t indices[15];
  for (uint16_t i = 0; i + 1 < count; ++i) {
    // Vertex 0 is the middle, shared by all triangles; the edge points follow from 1.
    indices[i * 3] = 0, indices[i * 3 + 1] = i + 1, indices[i * 3 + 2] = i + 2;
  }
  Vertex* to = batch.Triangles(indices, (count - 1) * 3, count + 1, shape.picture->texture, material);
  const auto put = [&](Vec2 share) {
    const Vec2 uv{shape.picture->uv.x + share.x * shape.picture->uv.width,
                  shape.picture->uv.y + (1 - share.y) * shape.picture->uv.height};
    PutVertex(*to++, at, shape.area.Min() + shape.area.Size() * share, uv, paint);
  };
  put({0.5f, 0.5f});
  for (int i = 0; i < count; ++i) {
    const Vec2 way = Direction(shape.fromEnd ? 90 + angles[i] : 90 - angles[i]);
    // Dividing by the longer side pushes the direction out to the edge of the square: at 45
    // degrees it ends in the corner, share 1, 1.
    put(Vec2{0.5f, 0.5f} + way / std::max(std::abs(way.x), std::abs(way.y)) * 0.5f);
  }
}

}  // namespace

void DrawPicture(Batch& batch, const Affine& given, const PictureShape& shape, const Paint& paint,
                 const MaterialUse& material) {
  if (paint.color >> 24 == 0 && !material.material) return;  // transparent; other shaders may not mind alpha
  Affine at = given;
  // Mirrors around the middle of the area, not the pivot: an area from -0.2 to 0.8 stays there and
  // its ends swap. The origin must move before at.x is negated. A fill is mirrored along with the
  // picture.
  if (shape.flipX) at.origin += at.x * (2 * shape.area.x + shape.area.width), at.x = -at.x;
  if (shape.flipY) at.origin += at.y * (2 * shape.area.y + shape.area.height), at.y = -at.y;
  Rect share{0, 0, 1, 1};
  switch (shape.kind) {
    case SpriteKind::Sliced:
      return DrawSliced(batch, at, shape, paint, material);
    case SpriteKind::Tiled:
      return DrawTiled(batch, at, shape, paint, material);
    case SpriteKind::Radial:
      return DrawRadial(batch, at, shape, paint, material);
    case SpriteKind::Horizontal:
      share.width = Clamp01(shape.filled);
      if (shape.fromEnd) share.x = 1 - share.width;
      break;
    case SpriteKind::Vertical:
      share.height = Clamp01(shape.filled);
      if (shape.fromEnd) share.y = 1 - share.height;
      break;
    case SpriteKind::Simple:
      break;
  }
  // Area and uv are cut by the same share, so a partly filled picture is cropped, not squeezed.
  PutQuad(batch.Quads(1, shape.picture->texture, material), at, PartOf(shape.area, share),
          PartOfUv(shape.picture->uv, share), paint);
}

// Each side is chosen separately, so one may be set while the other stays the picture's own.
Vec2 Sprite::Size() const { return {size.x ? size.x : picture->size.x, size.y ? size.y : picture->size.y}; }

Rect Sprite::Bounds() const {
  const Affine& at = object->InWorld();
  const Vec2 whole = Size() * 0.01f, pivot = picture->pivot;
  const Vec2 middle = at.Point(whole * (Vec2{0.5f, 0.5f} - pivot));
  // The upright box around a turned picture: one 2 wide and 1 high, turned by 90 degrees, gives 1
  // by 2.
  return Rect::Around(middle, {std::abs(at.x.x) * whole.x + std::abs(at.y.x) * whole.y,
                               std::abs(at.x.y) * whole.x + std::abs(at.y.y) * whole.y});
}

void Sprite::Draw(Batch& batch) {
  const Picture& shown = Shown(picture);
  const Vec2 whole = Size() * 0.01f;
  // The order of the effects is fixed by Affected in the shaders, which reads them as x, y, z and
  // w.
  const Paint paint{Packed(color.WithAlpha(color.a * fade)), {flash, grey, freeze, glow}};
  // Puts the pivot at the object's origin: 100 units wide with pivot 0.5 runs from -0.5 to 0.5.
  const Rect area{-whole.x * shown.pivot.x, -whole.y * shown.pivot.y, whole.x, whole.y};
  DrawPicture(batch, object->InWorld(), {&shown, area, 0.01f, kind, flipX, flipY, fromEnd, filled}, paint,
              Use(&shown));
}

DESCRIBE(Drawer, sortingLayer, order, material, own, flash, freeze, glow, fade, grey, seenChanged);
DESCRIBE(SortGroup, sortingLayer, order);
DESCRIBE(Sprite, picture, color, kind, flipX, flipY, fromEnd, filled, size);

}  // namespace engine
