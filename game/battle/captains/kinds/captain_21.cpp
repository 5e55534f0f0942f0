// Captain 21, the Warden: stands still while it fires salvos, or homing bullets from its open hatch.
#include "game/battle/bullets/patterns/stream_shots.h"
#include "game/battle/captains/cycles.h"

namespace game::captains {

using namespace engine;

class Captain21 : public RestingCaptain {
 public:
  int skillIndexRandom = -1;  // stored only

  Captain21() : RestingCaptain({.shortestRest = 0, .longestRest = 1.5f}) {}

 private:
  Routine Skill(int skill) override {
    if (skill == 2) return FireFromHatch(2, 1, Entry(2).delayStart, static_cast<float>(fireIndex + 1) * 0.2f);
    return Salvos(skill, Entry(skill == 1 ? 0 : skill).delayStart);
  }

  Routine Salvos(int skill, float wait) {
    for (int count = 0; count < Entry(skill).timeAction; ++count) {
      Open(skill);
      co_await Seconds(wait);
      Shoot(skill);
    }
    co_await Seconds(Entry(0).delayEnd);
  }

  void BeginRest() override {
    skeAnim->Fade(1);
    RestingCaptain::BeginRest();
  }
};
DESCRIBE(Captain21, skillIndexRandom);

// Its bullets have no time limit: only a hit or their own components end them.
class Captain21Skill3HomingShot : public ZedoHomingShot {
 public:
  Captain21Skill3HomingShot() { useAutoRelease = false; }
};
DESCRIBE(Captain21Skill3HomingShot);

}  // namespace game::captains
