// A battle with nothing but the player's ship.
#pragma once

#include <gtest/gtest.h>

#include "engine/collision/collisions.h"
#include "engine/draw/screen.h"
#include "engine/input/input.h"
#include "engine/object/template.h"
#include "engine/value/log.h"
#include "game/battle/player/player.h"
#include "game/core/game_event_manager.h"
#include "game/core/play_area.h"

namespace game {

// Builds the ship alone and lets it start before a test begins. Each simulated second is 60 ticks.
struct ShipBattle : testing::Test {
  using Event = engine::InputEvent;

  ShipBattle() {
    game.Add<engine::Screen>();
    game.Add<engine::Collisions>();
    engine::Input::Get();
    Make(R"({ "Canvas": {}, "Frame": {}, "UIPosToWorld": {} })");
    Clone(*engine::TemplateRef("player/ship"));
    game.Run(2);
  }
  // Fails a test that logged an error of its own. Runs before the members are destroyed, so
  // `errors` and the game still exist.
  ~ShipBattle() override { EXPECT_EQ(engine::LoggedErrors(), errors); }

  SceneObject& Make(const char* json, const engine::Placement& where = {}) {
    // The built template is kept in `sources`, because the object returned is only a clone of it.
    sources.push_back(engine::Templates::Get().Build("thing", engine::Json::Parse(json)));
    return Clone(*sources.back(), where);
  }
  Player& ship() { return *Player::Instance(); }
  Vec2 At() { return ship().object->WorldPosition().XY(); }
  void Seconds(float seconds) { game.Run(static_cast<int>(std::lround(seconds * 60))); }
  // A finger, in world units from the screen's middle.
  void Finger(Event::Kind kind, Vec2 at, int finger = 0) {
    // 100 pixels to the unit around the middle at (360, 640): (2, -3) becomes (560, 340).
    engine::Input::Get().Add({.kind = kind, .finger = finger, .place = {360 + at.x * 100, 640 + at.y * 100}});
    game.Tick();
  }

  // Declared before `game`, so the count is taken before anything of the battle exists.
  int errors = engine::LoggedErrors();
  engine::Game game;
  std::vector<std::unique_ptr<SceneObject>> sources;
};

}  // namespace game
