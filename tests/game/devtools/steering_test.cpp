/*
 * Drives the ship by feeding finger events into the game and checks where it ends up on the
 * screen, and whether a touch on a booster button spends the booster. Both tests go through
 * Finger, which queues one event and then runs one tick, so the stage meets the events one at a
 * time.
 */
#include "game/battle/player/player.h"
#include "game/data/currency/booster_data.h"
#include "tests/game/devtools/piloted_stage.h"

using namespace game;
using engine::Vec2;
using Kind = engine::InputEvent::Kind;

namespace {

struct Steering : testing::Test {
  PilotedStage stage{{.level = 3, .pilot = PilotKind::still}};

  void Finger(Kind kind, Vec2 place) {
    engine::Input::Get().Add({.kind = kind, .place = place});
    stage.game.Tick();
  }
  // Scales the ship's place to a screen 720 wide, so that it can be compared with finger places:
  // on a screen 1440 wide, x = 800 becomes 400.
  Vec2 OnScreen() {
    return engine::Camera::Main()->WorldToScreen(ShipPosition()).XY() *
           (720.f / engine::Screen::Get().Width());
  }
};

// If the ship slid on under a resting thumb, it would fly into what the thumb had just led it past.
TEST_F(Steering, TheShipRestsWithTheFingerAndAThumbMayWaitForIt) {
  Finger(Kind::Down, {300, 300});
  const auto hasArrived = [] {
    const engine::Ref<Player> ship = Player::Instance();
    return ship && ship->playerController->isDoneIntroShip && ship->playerController->CanMove();
  };
  ASSERT_TRUE(stage.Until(hasArrived, 20));
  stage.Seconds(0.1f);
  for (const Vec2 way : {Vec2{100, 40}, Vec2{-180, 60}, Vec2{250, -30}}) {
    const Vec2 from = OnScreen(), finger = engine::Input::Get().pointer.place;
    for (int step = 1; step <= 10; ++step) Finger(Kind::Move, finger + way * step / 10);
    const Vec2 led = OnScreen();
    EXPECT_LT(Distance(led, from + way), 1) << led.x << " " << led.y;
    const engine::Vec3 rests = ShipPosition();
    stage.Seconds(1);
    EXPECT_LT(Distance(OnScreen(), led), 0.1f);
    EXPECT_LT(Distance(ShipPosition(), rests), 0.001f) << "the enemies slide past it";
    Finger(Kind::Up, finger + way);
    // The next round begins with the finger somewhere else. The ship must then move by `way` from
    // where it rests, and not jump to the finger.
    Finger(Kind::Down, {360, 300});
  }
}

TEST_F(Steering, AThumbThatComesDownOnABoosterAndSteersUsesItNotUp) {
  GameManager::Instance()->boosterUsingList = {BoosterType::Bomb};
  BoosterDataSystem::SetBoosterNumber(BoosterType::Bomb, 2);
  ASSERT_TRUE(stage.ui.WaitFor("Boosters/Buttons/Bomb", 20));
  const Vec2 button = Driver::PlaceOf(*Driver::Find("Boosters/Buttons/Bomb"));
  Finger(Kind::Down, button);
  // The finger is back on the button before it lifts, so only the way between tells this touch
  // from a tap.
  for (const float x : {100.f, 200.f, 100.f, 0.f}) Finger(Kind::Move, button + Vec2{x, 0});
  Finger(Kind::Up, button);
  EXPECT_EQ(BoosterDataSystem::BoosterNumber(BoosterType::Bomb), 2);
  stage.ui.Tap("Boosters/Buttons/Bomb");
  EXPECT_EQ(BoosterDataSystem::BoosterNumber(BoosterType::Bomb), 1);
}

}  // namespace
