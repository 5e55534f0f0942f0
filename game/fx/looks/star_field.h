// A layer of stars without an end. Each star is a small quad: a picture of them all would paint the whole
// screen.
#pragma once

#include "engine/draw/drawer.h"

namespace game {

// Two tiles, one above the other, around its object; a KtBGImageScroll beside it moves them.
class StarField : public engine::Drawer {
 public:
  engine::Vec2 tile{7.2f, 12.8f};   // in units
  int count = 100;                  // stars in a tile
  int flares = 0;                   // the first of them have rays
  float smallest = 1, largest = 2;  // radii of their cores, in interface units; most stars are small
  engine::Color color;
  int seed = 1;
  engine::PictureRef picture, flarePicture;

  void Created() override;
  void Draw(engine::Batch& batch) override;
  engine::Rect Bounds() const override;

 private:
  struct Star {
    engine::Rect area;  // in the upper tile
    engine::Color tint;
    bool flares;
  };
  std::vector<Star> stars;
};

}  // namespace game
