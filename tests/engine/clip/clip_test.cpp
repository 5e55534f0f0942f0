/*
 * Builds objects with clip states from JSON, ticks the game and compares moved fields, told events
 * and the current state. Parameters set on the player choose the next state, and Gun appends a
 * mark for each call it gets, so one string holds the events in their order. The sums rest on 60
 * ticks a second.
 */
#include <gtest/gtest.h>

#include "engine/clip/clip_player.h"
#include "engine/object/game.h"

using namespace engine;

namespace {

struct Gun : Component {
  std::string told;
  Color glow;
  void Fire() { told += 'f'; }
  void Ring(int times) { told += std::to_string(times); }
  void Signal(int number) { told += "#" + std::to_string(number); }
};
DESCRIBE(Gun, glow, Fire, Ring, Signal);

struct Clipped : testing::Test {
  // Members are made in this order: the game, the template, its clone, then the references into
  // that clone.
  Game game;
  std::unique_ptr<SceneObject> source = Templates::Get().Build("door", Json::Parse(R"json({
    "Gun": {},
    "ClipPlayer": {
      "signaled": ".:Gun.Signal",
      "states": {
        "Idle": {"seconds": 0.5, "loops": true, "moves": {"Wing.position.x": [[0, 0], [0.5, 1]]}, "events": [[0.25, 7]]},
        "Shoot": {"next": "Idle", "speedFrom": "Rate",
                  "moves": {".angle": [[0, 0], [0.5, 90]], ".:Gun.glow.a": [[0, 1], [0.5, 0]]},
                  "events": [[0, "Fire"], [0.5, "Ring", 3]]},
        "Off": {"seconds": 0.1}},
      "changes": [{"from": "Idle", "to": "Shoot", "when": "Trigger"}, {"to": "Off", "when": "Heat > 2"}]},
    "children": {"Wing": {"position": [5, 2]}}})json"));
  SceneObject& door = Clone(*source);
  ClipPlayer& player = *door.Get<ClipPlayer>();
  Gun& gun = *door.Get<Gun>();
  ~Clipped() override { source.reset(); }
};

TEST_F(Clipped, RootMotionGoesOnFromWhereItIsLoopAfterLoop) {
  const auto walker =
      Templates::Get().Build("walker", Json::Parse(R"({"position": [5, 2], "ClipPlayer": {"rootMotion": true,
    "states": {"Walk": {"loops": true, "moves": {".position.x": [[0, 3], [0.4, 4]], "Foot.position.x": [[0, 0], [0.4, 1]]}}}},
    "children": {"Foot": {}}})"));
  SceneObject& made = Clone(*walker);
  game.Run(60);
  // One second is 2.5 loops of 0.4. The root gains 1 a loop from its own 5, not from the key's 3,
  // while Foot starts again at 0.
  EXPECT_NEAR(made.Position().x, 7.5f, 0.01f);
  EXPECT_EQ(made.Position().y, 2);
  EXPECT_NEAR(made.Find("Foot")->Position().x, 0.5f, 0.01f);
}

TEST_F(Clipped, StatesMoveFieldsAndTellTheirEvents) {
  game.Run(45);
  EXPECT_EQ(player.Current(), "Idle");
  // 45 ticks are 0.75 seconds, or 1.5 loops; the event at 0.25 came at 0.25 and 0.75.
  EXPECT_NEAR(player.Share(), 1.5f, 1e-3f);
  EXPECT_NEAR(door.Find("Wing")->Position().x, 0.5f, 1e-3f);
  EXPECT_EQ(door.Find("Wing")->Position().y, 2);
  EXPECT_EQ(gun.told, "#7#7");
  gun.told.clear();

  player.SetFloat("Rate", 2);
  player.SetTrigger("Trigger");
  game.Tick();
  EXPECT_TRUE(player.Playing("Shoot"));
  EXPECT_EQ(gun.told, "f");
  game.Run(14);
  // At rate 2, 14 ticks make 0.467 of the 0.5 seconds, so 84 of 90 degrees. The tick that took the
  // trigger left the clip at 0.
  EXPECT_NEAR(door.Angle(), 84, 0.1f);
  EXPECT_NEAR(gun.glow.a, 1 - 14 / 15.f, 1e-3f);
  game.Run(2);
  EXPECT_EQ(gun.told, "f3");
  EXPECT_EQ(player.Current(), "Idle") << "the trigger was used up";

  player.SetInt("Heat", 3);
  game.Run(20);
  EXPECT_EQ(player.Current(), "Off");
  EXPECT_FALSE(player.Playing());
  EXPECT_FLOAT_EQ(player.Seconds("Shoot"), 0.5f);
}

}  // namespace
