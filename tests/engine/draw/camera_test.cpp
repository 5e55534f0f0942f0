/*
 * Checks how cameras turn world places into pixels and back, and what several cameras paint onto
 * one screen or into a named picture. The screen is 72 by 128 pixels at 10 to a unit, so it spans
 * 7.2 by 12.8 units.
 */
#include "tests/engine/draw/stage.h"

using namespace engine;

namespace {

using Cameras = SmallScreen;

void ExpectNear(Vec3 a, Vec3 b, const char* what) {
  EXPECT_LT(Distance(a, b), 2e-3f) << what << ": " << a.x << " " << a.y << " " << a.z;
}

TEST_F(Cameras, PlacesGoToTheScreenAndBack) {
  Camera& camera = MakeObject("camera", {.position = Vec3{1, 2, -10}}).Add<Camera>();
  // Screen places count from the lower left, and z is the depth before the camera: from -10 to 0
  // is 10.
  ExpectNear(camera.WorldToScreen({1, 2, 0}), {36, 64, 10}, "the middle");
  ExpectNear(camera.WorldToScreen({-2.6f, -4.4f, 0}), {0, 0, 10}, "the lower left");
  ExpectNear(camera.WorldToViewport({4.6f, 8.4f, 0}), {1, 1, 10}, "the upper right");
  for (const bool perspective : {false, true}) {
    for (const bool turned : {false, true}) {
      camera.perspective = perspective;
      camera.object->SetRotation(turned ? Quat::Looking({0.2f, -0.5f, 1}) : Quat());
      const Vec3 place{0.4f, 1.1f, 3};
      const Vec3 seen = camera.WorldToScreen(place);
      ExpectNear(camera.ScreenToWorld(seen), place, "and back");
      // Needs no depth: the ray through the pixel is cut with the plane at z 3.
      ExpectNear(camera.ScreenToPlane(seen.XY(), 3), place, "by a ray");
    }
  }
}

TEST_F(Cameras, EachShowsItsLayersInItsPart) {
  Camera& world = MakeObject("world").Add<Camera>();
  world.background = Color::Hex(kBlue);
  Camera& map = MakeObject("map", {.position = Vec3{100, 0, 0}}).Add<Camera>();
  map.shows = {"scenery"};
  map.area = {0, 0, 1, 0.5f};
  map.order = 1;
  Put({0, 0}, Color::Hex(kRed), {800, 2000});
  Put({100, 0}, Color::Hex(kGreen), {100, 100}).sortingLayer = "scenery";
  game.Tick();
  EXPECT_EQ(At({0, 3.2f}), kRed);
  // The map camera looks at x 100 and fills the lower half, whose middle is at y -3.2.
  EXPECT_EQ(At({0, -3.2f}), kGreen);
  EXPECT_EQ(At({2, -3.2f}), kRed) << "the second does not clear";
  map.clears = true;
  map.background = Color::Hex(kBlue);
  game.Tick();
  EXPECT_EQ(At({2, -3.2f}), kBlue);
  EXPECT_EQ(At({2, 3.2f}), kRed);
}

TEST_F(Cameras, OneDrawsIntoAPicture) {
  Camera& aside = MakeObject("aside", {.position = Vec3{50, 0, 0}}).Add<Camera>();
  aside.into = "view";
  aside.intoSize = {64, 64};
  aside.width = 2;
  Put({49.5f, 0.5f}, Color::Hex(kGreen), {100, 100});
  // Paints the picture before a sprite takes it by name. The green square fills its upper left
  // quarter.
  game.Tick();
  Put({0, 0}, {}, {200, 200}).picture.Set(Name("view"));
  game.Tick();
  EXPECT_EQ(At({-0.5f, 0.5f}), kGreen);
  EXPECT_EQ(At({-0.5f, -0.5f}), kSpace) << "not upside down";
}

TEST_F(Cameras, TouchesOfTheWindowFindTheirPlace) {
  // Window y runs down and screen y runs up, so 0 becomes 128.
  EXPECT_EQ(screen.FromWindow({36, 0}), Vec2(36, 128));
  EXPECT_EQ(screen.Size(), Vec2(720, 1280));
  screen.Resize(1080, 2400);
  // The width stays 720 and the height follows the window: 720 * 2400 / 1080 = 1600.
  EXPECT_EQ(screen.Size(), Vec2(720, 1600));
}

}  // namespace
