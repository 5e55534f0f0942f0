/*
 * Checks TweenAnimation components set up from Json: which field a path moves, whom it tells, and
 * how start, end, laps and switching off behave.
 */
#include "engine/tween/tween_animation.h"

#include <gtest/gtest.h>

#include "engine/object/game.h"

using namespace engine;

namespace {

struct Gauge : Component {
  Vec2 size;
  int heard = 0;
  void Changed() { ++heard; }
};
DESCRIBE(Gauge, size, Changed);

TEST(TweenAnimations, TellTheComponentWhoseFieldTheyMove) {
  Game game;
  const auto source = Templates::Get().Build("x", Json::Parse(R"json({
    "Gauge": {"size": [4, 4]}, "TweenAnimation": {"what": ".:Gauge.size.x", "to": 10, "seconds": 0.1}})json"));
  const Gauge& gauge = *Clone(*source).Get<Gauge>();
  // 0.1 s are 6 ticks; the path ends in x, so y keeps its 4.
  game.Run(6);
  EXPECT_EQ(gauge.size, (Vec2{10, 4}));
  EXPECT_GE(gauge.heard, 6);
}

TEST(TweenAnimations, PlayFromData) {
  Game game;
  const auto source = Templates::Get().Build("x", Json::Parse(R"json({
    "TweenAnimation a": {"what": "Arm.scale", "to": 3, "seconds": 0.5, "ease": "Linear", "laps": -1,
                         "looping": "BackAndForth"},
    "TweenAnimation b": {"what": ".position", "from": [1, 1], "to": [2, 1], "by": true, "seconds": 0.5, "ease": "Linear",
                         "ended": "Arm.SetActive(false)"},
    "children": {"Arm": {}}})json"));
  SceneObject& object = Clone(*source, {.position = Vec3{9, 9, 4}});
  EXPECT_EQ(object.Position(), (Vec3{1, 1, 4})) << "at its start at once";
  game.Run(30);
  // With "by" the target counts from the start: [1, 1] plus [2, 1] gives [3, 2], and z keeps the
  // clone's 4.
  EXPECT_EQ(object.Position(), (Vec3{3, 2, 4}));
  EXPECT_FALSE(object.Find("Arm")->IsActive());
  // Arm is switched off by now, yet its scale goes on: 30 ticks led from 1 to 3, and 15 more lead
  // half the way back, to 2.
  game.Run(15);
  EXPECT_NEAR(object.Find("Arm")->Scale().x, 2, 1e-3f);
  object.SetActive(false);
  EXPECT_NEAR(object.Find("Arm")->Scale().x, 1, 1e-3f) << "switched off it is back at its start";
  object.SetActive(true);
  game.Run(30);
  EXPECT_NEAR(object.Find("Arm")->Scale().x, 3, 1e-3f);
}

}  // namespace
