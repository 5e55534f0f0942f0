/*
 * Scatters the stars over one tile when created, then draws that tile twice, one above the other,
 * so that a scroll by one tile's height shows no seam. The random source starts from the seed, so
 * equal settings give equal skies.
 */
#include "game/fx/looks/star_field.h"

#include "engine/draw/sprite.h"
#include "engine/math/random.h"
#include "engine/object/class_info.h"

namespace game {

using namespace engine;

DESCRIBE(StarField, tile, count, flares, smallest, largest, color, seed, picture, flarePicture);

void StarField::Created() {
  static const std::vector<Color> kTints = {Color::Hex(0xFFFFFF), Color::Hex(0xCFE0FF), Color::Hex(0xFFE9CF),
                                            Color::Hex(0xBFD0FF)};
  constexpr float kPictureToCore = 8;  // the picture's width, with the halo, in radii of its core
  Random dice(seed);
  for (int i = 0; i < count; ++i) {
    const Vec2 place{(dice.Unit() - 0.5f) * tile.x, dice.Unit() * tile.y};
    // The cube pushes radii towards the smallest: between 1 and 2, a draw of 0.5 gives 1.125. A
    // flare uses no draw here, so changing their number also changes the stars that follow.
    const float radius = i < flares ? largest : Lerp(smallest, largest, std::pow(dice.Unit(), 3.f));
    const float width = radius * kPictureToCore * 0.01f;
    const Color tint = dice.Pick(kTints);
    stars.push_back(
        {Rect::Around(place, {width, width}), tint.WithAlpha(dice.Range(0.35f, 1.f)), i < flares});
  }
}

Rect StarField::Bounds() const { return Rect::Around(object->WorldPosition().XY(), {tile.x, tile.y * 2}); }

void StarField::Draw(Batch& batch) {
  for (const Star& star : stars) {
    const Color shown = star.tint * color;
    const Paint paint{Packed(shown.WithAlpha(shown.a * fade)), {flash, grey, freeze, glow}};
    PictureShape shape{star.flares ? &*flarePicture : &*picture, star.area};
    // The second pass lies one tile lower; `shape` holds a copy, so the star's own area stays.
    for (int tiles = 0; tiles < 2; ++tiles, shape.area.y -= tile.y)
      DrawPicture(batch, object->InWorld(), shape, paint, Use());
  }
}

}  // namespace game
