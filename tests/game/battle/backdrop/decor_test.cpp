/*
 * Runs scenery without a battle and checks that it keeps moving within its bounds. Four skies are
 * cloned from their templates and looked at after 45 seconds; five small movers are built from
 * JSON in the test and followed for 36 ticks.
 */
#include <gtest/gtest.h>

#include "engine/draw/camera.h"
#include "engine/draw/screen.h"
#include "engine/draw/sprite.h"
#include "engine/object/game.h"
#include "engine/object/template.h"
#include "engine/object/world.h"

namespace {

using namespace engine;

// Long after the start each sky still has its own scenery in view, and none of it has piled up.
TEST(Decor, KeepsComingAndLeaves) {
  const std::pair<const char*, const char*> skies[] = {
      {"glacier", "Ice"}, {"dunes", "Canyon"}, {"citadel", "City"}, {"rift", "Shards"}};
  for (const auto& [name, layer] : skies) {
    Game game;
    game.Add<Screen>();
    // The count is taken for each sky at its start, so errors logged earlier are not held against
    // it.
    const int errors = LoggedErrors();
    SceneObject& sky = Clone(*TemplateRef(std::string("backdrop/") + name));
    game.Run(45 * 60);
    const std::vector<Sprite*> pieces = sky.Find(layer)->AllBelow<Sprite>();
    // One piece within 6 units of the middle is enough for scenery in view; the limit of 16 below
    // catches pieces that come but are not taken away.
    EXPECT_TRUE(std::ranges::any_of(pieces, [](Sprite* one) {
      return std::abs(one->object->WorldPosition().y) < 6;
    })) << name;
    EXPECT_LE(pieces.size(), 16u) << name;
    EXPECT_EQ(LoggedErrors(), errors) << name;
  }
}

TEST(Decor, MoversKeepToTheirRatesAndBounds) {
  Game game;
  game.Add<Screen>();
  const auto source = Templates::Get().Build("movers", Json::Parse(R"({"children": {
      "Eye": {"Camera": {}},
      "Sign": {"BillBoard": {}},
      "Top": {"Rotate": {}},
      "Rock": {"KtRandomRotate": {"rotateSpeedRange": [40, 60]}},
      "Buoy": {"position": [2, 3], "KtRandomPosAndAngle": {"time": 0.1, "radius": 0.5, "angle": 20}}}})"));
  SceneObject& movers = Clone(*source);
  // The camera is tilted so that the sign has an angle to copy: it must end at the same 30
  // degrees.
  movers.Find("Eye")->SetAngle(30);
  float furthest = 0;
  for (int tick = 0; tick < 36; ++tick) {
    game.Tick();
    // The radius of 0.5 must hold at each tick, so the greatest distance is kept and not just the
    // last.
    furthest = std::max(furthest, Distance(movers.Find("Buoy")->WorldPosition().XY(), Vec2{2, 3}));
  }
  EXPECT_GT(furthest, 0);
  EXPECT_LE(furthest, 0.5f);
  EXPECT_NE(movers.Find("Buoy")->Angle(), 0);
  EXPECT_NEAR(movers.Find("Sign")->Angle(), 30, 0.01f);
  EXPECT_NEAR(movers.Find("Top")->Rotation().ToEuler().y, 60, 2);
  // In 36 ticks, 0.6 seconds, 40 to 60 degrees a second make 24 to 36 degrees. The cosine of 36
  // degrees is 0.81, hence the limit of 0.8.
  EXPECT_LT(movers.Find("Rock")->Up().y, 1);
  EXPECT_GT(movers.Find("Rock")->Up().y, 0.8f) << "it has turned by 36 degrees at most";

  SceneObject& buoy = *movers.Find("Buoy");
  // Switching the object off interrupts the wandering, which has to take itself up again
  // afterwards.
  buoy.SetActive(false);
  game.Run(10);
  buoy.SetActive(true);
  const Vec3 rested = buoy.WorldPosition();
  game.Run(10);
  EXPECT_NE(buoy.WorldPosition(), rested) << "it wanders on";
}

}  // namespace
