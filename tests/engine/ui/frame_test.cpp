/*
 * Places frames in parents of known size and compares sizes, corners and world positions with
 * worked numbers. Make builds a template from Json, keeps it and hands back a living clone. Frames
 * count in units of which 100 make one world unit, hence the factors of 100. Several checks read a
 * place right after a change, without a tick, since asking for it brings the layout up to date.
 */
#include "engine/ui/frame.h"
#include "tests/engine/ui/interface_fixture.h"

#include <gtest/gtest.h>

#include "engine/draw/screen.h"
#include "engine/object/game.h"
#include "engine/ui/canvas.h"
#include "engine/ui/layout.h"

using namespace engine;

namespace {

struct Frames : testing::Test {
  Game game;
  SceneObject& Make(const char* json, Placement where = {}) {
    made.push_back(Templates::Get().Build("root", Json::Parse(json)));
    return Clone(*made.back(), where);
  }
  ~Frames() override { made.clear(); }
  std::vector<std::unique_ptr<SceneObject>> made;
};

TEST_F(Frames, HangFromTheirAnchors) {
  struct Case {
    const char* frame;
    Vec2 size, lowerLeft;  // in a parent of 400 by 200 around the origin
  };
  // The parent's edges are at -200, 200, -100 and 100. In the second case the anchor is (-200,
  // 100), the frame's top left corner goes to (-190, 80), and 50 down from there is 30. Margins
  // run left, bottom, right, top: 10 and 30 leave 360 of 400, 20 and 40 leave 140 of 200.
  const Case cases[] = {
      {R"({"size": [100, 50]})", {100, 50}, {-50, -25}},
      {R"({"anchors": "topLeft", "pivot": [0, 1], "position": [10, -20], "size": [100, 50]})",
       {100, 50},
       {-190, 30}},
      {R"({"anchors": "all", "position": [0, 0], "size": [-40, 0]})", {360, 200}, {-180, -100}},
      {R"({"anchors": "all", "margins": [10, 20, 30, 40]})", {360, 140}, {-190, -80}},
      {R"({"anchors": "stretchBottom", "margins": [5, 0, 15, 0], "pivot": [0.2, 0], "position": [0, 7], "size": 60})",
       {380, 60},
       {-195, -93}},
      {R"({"anchors": [0.25, 0.5, 0.75, 1], "size": 0})", {200, 100}, {-100, 0}},
  };
  for (const Case& one : cases) {
    SCOPED_TRACE(one.frame);
    SceneObject& root = Make((R"({"Frame": {"size": [400, 200]}, "children": {"Child": {"Frame": )" +
                              std::string(one.frame) + "}}}")
                                 .c_str());
    Frame& child = *root.Find("Child")->Get<Frame>();
    ExpectNear(child.Size(), one.size);
    ExpectNear(child.Corners()[0].XY() * 100, one.lowerLeft);
    ExpectNear(child.Corners()[2].XY() * 100, one.lowerLeft + one.size);
  }
}

TEST_F(Frames, ReadingAPlaceLaysOutItsBranchAndRestCostsNothing) {
  SceneObject& root = Make(R"({"Frame": {"size": [400, 200]}, "children": {
    "Panel": {"Frame": {"anchors": "all", "size": 0}, "children": {
      "Right": {"Frame": {"anchors": "right"}, "children": {"Spark": {"position": [0, 1]}}}}}}})");
  SceneObject& right = *root.FindBelow("Right");
  EXPECT_FLOAT_EQ(right.Children()[0]->WorldPosition().x, 2);
  root.Get<Frame>()->SetWidth(600);
  EXPECT_FLOAT_EQ(right.Children()[0]->WorldPosition().x, 3)
      << "a world position knows of the new width at once";
  // Settles the layout first, so that the count below holds nothing left over from the wider root.
  game.Tick();
  const int64_t before = Layouts().placed;
  game.Run(3);
  right.Get<Frame>()->SetAnchoredPosition({-50, 0});
  EXPECT_FLOAT_EQ(right.WorldPosition().x, 2.5f);
  EXPECT_EQ(Layouts().placed, before) << "moving is no layout";
}

TEST_F(Frames, CodeMayMoveTheObject) {
  SceneObject& root = Make(R"({"Frame": {"size": [400, 200]}, "children": {
    "A": {"Frame": {"anchors": "right", "position": [-100, 0]}}, "B": {"Frame": {"anchors": "all", "size": -20}}}})");
  SceneObject &a = *root.Find("A"), &b = *root.Find("B");
  a.SetWorldPosition({0.5f, 0.25f});
  // The world place is turned into numbers from the anchor at the right edge: 50 - 200 = -150.
  // Those stay when the root widens, so x becomes 300 - 150.
  ExpectNear(a.Get<Frame>()->AnchoredPosition(), {-150, 25});
  root.Get<Frame>()->SetWidth(600);
  ExpectNear(a.WorldPosition().XY(), {1.5f, 0.25f});

  // A copy of a living frame keeps its anchors unless it is told where to go.
  ExpectNear(Clone(a, {.parent = &b}).WorldPosition().XY(), {1.4f, 0.25f});
  ExpectNear(Clone(a, {.parent = &b, .inWorld = Vec3{-1, 1}}).WorldPosition().XY(), {-1, 1});

  // Under another parent it keeps its place and size in the world, or its numbers.
  SceneObject& other = Make(R"({"position": [0, 3], "Frame": {"size": 100}})");
  const std::array<Vec3, 4> corners = b.Get<Frame>()->Corners();
  b.SetParent(&other);
  ExpectNear(b.Get<Frame>()->Corners()[0].XY(), corners[0].XY());
  ExpectNear(b.Get<Frame>()->Corners()[2].XY(), corners[2].XY());
  // The right edge of other is at 50, so -150 leads to -100, or -1 in the world; y is its 3 plus
  // 0.25.
  a.SetParent(&other, KeepPlace::Local);
  ExpectNear(a.Get<Frame>()->AnchoredPosition(), {-150, 25});
  ExpectNear(a.WorldPosition().XY(), {-1, 3.25f});
}

TEST_F(Frames, CanvasFillsTheView) {
  Screen& screen = game.Add<Screen>(ScreenOptions{.width = 360, .height = 720});
  SceneObject& canvas = Make(R"({"Canvas": {}, "Frame": {}, "children": {
    "Safe": {"SafeArea": {"bottom": false}, "Frame": {"anchors": "all", "size": 0}}}})");
  Frame &frame = *canvas.Get<Frame>(), &safe = *canvas.Find("Safe")->Get<Frame>();
  int resizes = 0;
  frame.resized.Add(&frame, [&] { ++resizes; });
  game.Tick();
  ExpectNear(safe.Size(), {720, 1440});
  Camera& camera = MakeObject("camera", {.position = Vec3{1, 2}}).Add<Camera>();
  // The view is 7.2 by 14.4 around (1, 2), which puts its lower left corner at 1 - 3.6 and 2 -
  // 7.2.
  ExpectNear(safe.Corners()[0].XY(), {-2.6f, -5.2f});
  screen.safeTop = screen.safeBottom = 60;
  game.Tick();
  // The top loses 60, while the data turns the bottom off, so the lower corner stays.
  ExpectNear(safe.Size(), {720, 1380});
  ExpectNear(safe.Corners()[0].XY(), {-2.6f, -5.2f});
  camera.width = 3.6f;
  ExpectNear(frame.Size(), {720, 1440});
  EXPECT_FLOAT_EQ(canvas.WorldScale().x, 0.5f);
  // Half of the screen's height leaves a square of 360 by 360, so the frame gets square too. This
  // is the change that resizes counts; the narrower camera view changed the canvas's scale and not
  // its size.
  camera.area.height = 0.5f;  // wide
  game.Tick();
  ExpectNear(frame.Size(), {1280, 1280});
  EXPECT_EQ(resizes, 1);
}

}  // namespace
