/*
 * Paints a coloured sprite on a small screen and reads single pixels back, one on the sprite and
 * one on the background.
 */
#include <gtest/gtest.h>

#include "engine/draw/camera.h"
#include "engine/draw/screen.h"
#include "engine/draw/sprite.h"
#include "engine/object/game.h"
#include "engine/value/log.h"

using namespace engine;

namespace {

struct Pixels : testing::Test {
  Game game;
  Screen& screen = game.Add<Screen>(ScreenOptions{.width = 72, .height = 128});

  Sprite& Put(Vec3 place, Color color, Vec2 size) {
    Sprite& sprite = MakeObject("sprite", {.position = place}).Add<Sprite>();
    sprite.color = color;
    sprite.size = size;
    return sprite;
  }
  // The colour at a place in the world, 0xRRGGBB.
  unsigned At(Vec2 place) {
    const std::vector<uint8_t> pixels = screen.Pixels();
    // Ten pixels to a unit with the origin in the middle, and rows run down: {0, 0} is column 36,
    // row 64. Places outside the view would index wrongly.
    const int x = static_cast<int>((place.x + 3.6f) * 10), y = static_cast<int>((6.4f - place.y) * 10);
    const uint8_t* pixel = &pixels[(y * 72 + x) * 3];
    return pixel[0] << 16 | pixel[1] << 8 | pixel[2];
  }
};

TEST_F(Pixels, First) {
  Put({0, 0, 0}, Color::Hex(0xFF0000), {100, 100});
  game.Tick();
  EXPECT_EQ(At({0, 0}), 0xFF0000u);
  EXPECT_EQ(At({2, 0}), 0x080818u);
}

}  // namespace
