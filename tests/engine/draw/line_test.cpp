/*
 * Checks the pixels of lines with changing width and colour, and of trails that follow a moving
 * object. Widths are in hundredths of a unit, so 200 is 2 units across.
 */
#include "engine/draw/line.h"
#include "tests/engine/draw/stage.h"

using namespace engine;

namespace {

using Lines = SmallScreen;

TEST_F(Lines, HaveWidthAndColoursAlongTheirWay) {
  Line& line = MakeObject("line", {.position = Vec3{-3, 0, 0}}).Add<Line>();
  line.points = {{0, 0}, {6, 0}};
  line.width = Curve{{0, 0}, {0.5f, 200}, {1, 0}};
  line.colors = Gradient{{0, Color::Hex(kRed)}, {0.5f, Color::Hex(kGreen)}, {1, Color::Hex(kBlue)}};
  game.Tick();
  // Picks out the green byte. The place is slightly past the middle, where blue begins to mix in,
  // so 240 is asked for and not 255.
  EXPECT_GT(At({0.04f, 0.85f}) >> 8 & 255, 240u) << "wide and green in the middle";
  EXPECT_EQ(At({-2, 0.6f}), kSpace) << "narrow at its ends";
  line.object->SetAngle(90);
  line.inWorld = true;
  line.points = {{0, 2}, {1, 2}};
  line.width = 100;
  line.colors = Color::Hex(kRed);
  game.Tick();
  EXPECT_EQ(At({0.5f, 2.3f}), kRed) << "its object does not matter";
}

TEST_F(Lines, ATrailBringsNothingFromAnEarlierLife) {
  SceneObject& source = MakeObject("shot", {.active = false});
  Trail& original = source.Add<Trail>();
  original.time = 0.5f;
  original.width = 50;
  SceneObject& shot = Spawn(source, {.position = Vec3{-3, 0, 0}, .active = true});
  Trail& trail = *shot.Get<Trail>();
  const auto fly = [&](int ticks) {
    for (int i = 0; i < ticks; ++i) {
      shot.SetPosition(shot.Position() + Vec3{0.1f, 0, 0});
      game.Tick();
    }
  };
  fly(20);
  EXPECT_EQ(At({-2, 0}), kWhite);
  EXPECT_EQ(trail.Points().size(), 20u);
  // The trail lasts 0.5 seconds, 30 ticks. The shot is now at 2, and its oldest point is near -1.
  fly(30);
  EXPECT_EQ(At({-2, 0}), kSpace) << "points go after their time";
  shot.SetActive(false);
  // The pool must return the same object, or no old points could be carried over.
  ASSERT_EQ(&Spawn(source, {.position = Vec3{-3, 4, 0}, .active = true}), &shot);
  fly(20);
  EXPECT_EQ(At({-2, 4}), kWhite);
  EXPECT_EQ(At({0, 2}), kSpace);

  trail.emitting = false;
  // Moves from -1 to 0 unseen; the new points must not be joined to the old ones.
  fly(10);
  trail.emitting = true;
  fly(5);
  EXPECT_EQ(At({-0.5f, 4}), kSpace) << "a gap where it did not emit";
  EXPECT_EQ(At({0.3f, 4}), kWhite);
}

}  // namespace
