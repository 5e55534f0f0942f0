// A small screen to look at: 0.1 world units a pixel.
#pragma once

#include <gtest/gtest.h>

#include "engine/draw/camera.h"
#include "engine/draw/screen.h"
#include "engine/draw/sprite.h"
#include "engine/object/game.h"
#include "engine/value/log.h"

namespace engine {

struct SmallScreen : testing::Test {
  Game game;
  Screen& screen = game.Add<Screen>(ScreenOptions{.width = 72, .height = 128});

  Sprite& Put(Vec3 place, Color color = {}, Vec2 size = {100, 100}, SceneObject* parent = nullptr) {
    Sprite& sprite = MakeObject("sprite", {.parent = parent, .position = place}).Add<Sprite>();
    sprite.color = color;
    sprite.size = size;
    return sprite;
  }
  // The color at a place in the world, 0xRRGGBB.
  unsigned At(Vec2 place) {
    const std::vector<uint8_t> pixels = screen.Pixels();
    const int x = static_cast<int>((place.x + 3.6f) * 10), y = static_cast<int>((6.4f - place.y) * 10);
    const uint8_t* pixel = &pixels[(y * 72 + x) * 3];
    return pixel[0] << 16 | pixel[1] << 8 | pixel[2];
  }
};

constexpr unsigned kRed = 0xFF0000, kGreen = 0x00FF00, kBlue = 0x0000FF, kWhite = 0xFFFFFF, kSpace = 0x080818;

}  // namespace engine
