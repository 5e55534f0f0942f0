// A game with a screen of 720 by 1280 and a finger.
#pragma once

#include <gtest/gtest.h>

#include "engine/draw/screen.h"
#include "engine/object/game.h"
#include "engine/ui/touch.h"

namespace engine {

struct InterfaceTest : testing::Test {
  Game game;
  Screen& screen = game.Add<Screen>();
  Touches& touches = game.Add<Touches>();

  // Below a canvas, in whose middle the world's origin lies.
  SceneObject& Make(const std::string& children) {
    const Json json = Json::Parse(R"({"Canvas": {}, "Frame": {}, "children": )" + children + "}");
    made.push_back(Templates::Get().Build("canvas", json));
    SceneObject& canvas = Clone(*made.back());
    game.Run(2);
    return canvas;
  }
  // In interface units from the middle of the screen.
  void Down(Vec2 at) { touches.Down(0, at + Vec2{360, 640}); }
  void Move(Vec2 at) { touches.Move(0, at + Vec2{360, 640}); }
  void Up(Vec2 at) { touches.Up(0, at + Vec2{360, 640}); }
  void Tap(Vec2 at) { Down(at), game.Tick(), Up(at); }
  // A tick for each 10 units.
  void Drag(Vec2 from, Vec2 to, bool lifts = true) {
    Down(from);
    const int steps = std::max(1, static_cast<int>(Distance(from, to) / 10));
    for (int i = 1; i <= steps; ++i) Move(Lerp(from, to, static_cast<float>(i) / steps)), game.Tick();
    if (lifts) Up(to);
  }

  ~InterfaceTest() override { made.clear(); }
  std::vector<std::unique_ptr<SceneObject>> made;
};

inline void ExpectNear(Vec2 a, Vec2 b, float off = 1e-2f) {
  EXPECT_NEAR(a.x, b.x, off);
  EXPECT_NEAR(a.y, b.y, off);
}

}  // namespace engine
