/*
 * Steers the ship with simulated fingers and checks where it ends up, tick by tick. Steering is
 * relative: the ship moves by what the finger has moved, never to the finger itself. Sideways a
 * finger's 0.6 moves the ship 1.0, while upwards it is one to one. Finger() runs a tick itself, so
 * each Near() sees the result of the move just before it.
 */
#include "game/battle/field/event_names.h"
#include "game/fx/shake.h"
#include "tests/game/battle/player/ship_fixture.h"

using namespace game;
using Kind = engine::InputEvent::Kind;

namespace {

struct Flight : ShipBattle {
  void Near(Vec2 at) {
    EXPECT_NEAR(At().x, at.x, 1e-3f);
    EXPECT_NEAR(At().y, at.y, 1e-3f);
  }
};

TEST_F(Flight, FollowsTheFingerWithinTheSameTick) {
  Finger(Kind::Down, {2, -3});
  Near({0, 0});
  Finger(Kind::Move, {2.3f, -4});
  Near({0.5f, -1});  // 0.2 to the side are the camera's
  ship().SetIceAdverseEffect(1);
  Finger(Kind::Move, {2.3f, -2});
  // Ice halves the way: the finger rises by 2, the ship by 1, from -1 to 0.
  Near({0.5f, 0});
  Finger(Kind::Up, {2.3f, -2});
  Finger(Kind::Down, {0.3f, 0});
  Near({0.5f, 0});
  Finger(Kind::Move, {0.9f, 0});
  // Still iced: 0.6 to the side would be 1.0, and half of that takes the ship from 0.5 to 1.
  Near({1, 0});  // also right under the finger it keeps its offset
}

TEST_F(Flight, AnotherThumbTakesOverWithoutAJump) {
  Finger(Kind::Down, {2, -3});
  Finger(Kind::Down, {-2, -4}, 1);
  Finger(Kind::Move, {2.3f, -3});
  Finger(Kind::Move, {-3, -4}, 1);
  Near({0.5f, 0});
  Finger(Kind::Up, {2.3f, -3});
  Finger(Kind::Move, {-2.4f, -4}, 1);
  // Counted from -3, where the resting thumb had got to, not from -2, where it came down: 0.6
  // gives 1.0 on top of 0.5.
  Near({1.5f, 0});
  Finger(Kind::Down, {3, 0});
  Finger(Kind::Up, {-2.4f, -4}, 1);
  Finger(Kind::Move, {3, 1});
  Near({1.5f, 1});
}

TEST_F(Flight, StopsAtTheBorderAndComesBackAtOnce) {
  Finger(Kind::Down, {3, -2});
  Finger(Kind::Move, {3, 7});
  Near({0, PlayerController::MAX_MOVE_Y});
  Finger(Kind::Move, {3, 6.5f});
  // The way beyond the border is dropped, not saved up; otherwise the finger would first have to
  // come back by all it overshot.
  Near({0, PlayerController::MAX_MOVE_Y - 0.5f});
}

TEST_F(Flight, AThumbThatRestedThroughABlockOrAPauseSteersOnFromWhereItIs) {
  const struct {
    const char* what;
    // Called with true it takes the block, with false it lets go. The shared pointer keeps the
    // token between the two calls.
    std::function<void(bool)> stop;
  } cases[] = {
      {"a screen over the battle", [hold = std::make_shared<engine::Token>()](
                                       bool on) { *hold = on ? DisableMove().Ask() : engine::Token(); }},
      {"a pause", [pause = std::make_shared<engine::Token>()](
                      bool on) { *pause = on ? engine::Time().scale.Ask(0) : engine::Token(); }},
  };
  for (const auto& [what, stop] : cases) {
    SCOPED_TRACE(what);
    const Vec2 before = At();
    // The finger comes down before the block in the first round and during it in the second.
    for (const bool isNew : {false, true}) {
      if (!isNew) Finger(Kind::Down, {3, 0});
      stop(true);
      if (isNew) Finger(Kind::Down, {3, 0});
      Finger(Kind::Move, {3, 1});
      stop(false);
      Finger(Kind::Move, {3, 2});
      // The first move after the block only sets the new starting point; steering goes on with the
      // next one.
      Near(before);
      Finger(Kind::Move, {3, 1.5f});
      Near(before - Vec2{0, 0.5f});
      // Takes back the half unit, so that `before` also holds for the next round.
      Finger(Kind::Move, {3, 2});
      Finger(Kind::Up, {3, 2});
    }
  }
}

TEST_F(Flight, AShakenCameraNeverMovesTheShip) {
  Make(R"({ "Camera": {} })");
  game.Tick();
  Finger(Kind::Down, {-3, 0});
  ShakeCameraCustom(0.5f, 0.5f);
  // 40 ticks are two thirds of a second, so the shake starts and runs out within the loop. Only
  // the first move changes the finger's place.
  for (int i = 0; i < 40; ++i) {
    Finger(Kind::Move, {-2.4f, 0});
    Near({1, 0});
  }
  EXPECT_EQ(engine::Camera::Main()->object->WorldPosition(), engine::Vec3());
}

TEST_F(Flight, FliesInThenFiresThenLetsTheEnemiesCome) {
  std::string story;
  const auto tell = [&](const char* what) { return [&story, what] { story += what; }; };
  GameEventManager::StartListening(KtCommonDatas::ShowGameplayUI, &game, tell("screen "));
  GameEventManager::StartListening(KtCommonDatas::ShipFinishAnim, &game, tell("enemies "));
  ship().playerController->ShipStartAttackAction.Add(&game, tell("guns "));
  ship().object->SetPosition({0, -7});
  Finger(Kind::Down, {1, 0});
  Finger(Kind::Move, {0, 2});
  GameEventManager::TriggerEvent(KtCommonDatas::StartPlayLevel);
  Finger(Kind::Move, {0, 3});
  // The flight in starts from -8, wherever the ship stood, and ignores the finger until it is
  // over.
  EXPECT_EQ(At(), Vec2(0, -8)) << "nobody pulls it in";
  Seconds(2);
  Near({0, -3.5f});
  Finger(Kind::Move, {0, 4});
  Near({0, -2.5f});
  Seconds(3);
  EXPECT_EQ(story, "guns screen enemies ");
}

}  // namespace
