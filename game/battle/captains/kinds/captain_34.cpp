// Captain 34, the Juggler: throws wheels that grow, and bombs that hunt the ship. See shots/carriers.cpp.
#include "game/battle/captains/cycles.h"

namespace game::captains {

using namespace engine;

// Throws its shots one skill at a time. Skills 0, 2 and 3 share ShootBetween and differ in their
// waits and animation, while Throw reads entry 1.
class Captain34 : public RestingCaptain {
 public:
  Captain34() : RestingCaptain({}) {}
  int GetDamage() const { return damage; }

 private:
  Routine Skill(int skill) override {
    switch (skill) {
      case 0:
        Loop(0);
        return ShootBetween(0, 0.3f, 0.5f + Entry(0).delayEnd);
      case 2:
        Open(2);
        return ShootBetween(2, 1, 3);
      case 3:
        // Loop runs here, as an argument: the animation starts before the shot, and its length
        // becomes the wait after it.
        return ShootBetween(3, 0, Loop(3));
      default:
        return Throw();
    }
  }

  Routine ShootBetween(int skill, float before, float after) {
    if (before > 0) co_await Seconds(before);
    Shoot(skill);
    co_await Seconds(after);
    skeAnim->Fade(1);
  }

  Routine Throw() {
    co_await Seconds(Entry(1).delayStart);
    const float length = Open(1);
    // The same delay is waited a second time: a delayStart of 0.4 puts the shot 0.8 seconds after
    // the skill began.
    co_await Seconds(Entry(1).delayStart);
    Shoot(1);
    co_await Seconds(length);
    co_await Seconds(Entry(1).delayEnd);
  }
};
DESCRIBE(Captain34);

}  // namespace game::captains
