/*
 * Tweens values of a sprite, its material and a line to their ends, then lets a second tween take
 * over a part of the first one's colour.
 */
#include "engine/draw/properties.h"

#include <gtest/gtest.h>

#include "engine/object/game.h"

using namespace engine;

namespace {

TEST(DrawerProperties, AreTweened) {
  Game game;
  Sprite& sprite = MakeObject("sprite").Add<Sprite>();
  Line& line = MakeObject("line").Add<Line>();
  line.points = {{0, 0}, {1, 0}};
  Tween(sprite).To(kSpriteColor, {1, 0, 0, 1}, 0.1f);
  Tween(sprite).To(MaterialFloat("_Level"), 2, 0.1f);
  Tween(line).To(LinePoint(1), {5, 5}, 0.1f);
  game.Run(6);
  EXPECT_EQ(sprite.color, (Color{1, 0, 0, 1}));
  EXPECT_EQ(sprite.own.Float("_Level"), 2);
  EXPECT_EQ(line.points[1], (Vec3{5, 5}));
  // No frame runs between the two tweens, so the first can't have ended by itself.
  const RunningTween red = Tween(sprite).To(kSpriteColor, {0, 0, 0, 1}, 1);
  Tween(sprite).To(kSpriteAlpha, 0, 0.1f);
  EXPECT_FALSE(red.Running()) << "alpha is a part of the colour";
}

}  // namespace
