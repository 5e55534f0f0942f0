// Captain 24, the Blight: its spores burst after a while, and its acid stays in the air. See shots/decay.cpp.
#include "game/battle/captains/cycles.h"

namespace game::captains {

using namespace engine;

class Captain24 : public RestingCaptain, public IGetDamage {
 public:
  std::string strBoneGunLeft;  // stored only

  // Keeps the default rests of 2 to 3.5 seconds, and moves on its own path even while it fires.
  Captain24() : RestingCaptain({.roamsByItself = true}) {}
  int GetDamage() override { return damage; }

 private:
  Routine Skill(int skill) override {
    if (skill == 1) return Belch();
    // Entry 2 spits once whatever its timeAction says; entry 0 repeats by its own.
    return skill == 2 ? Spit(2, 1) : Spit(0, Entry(0).timeAction);
  }

  Routine Spit(int skill, int times) {
    for (int count = 0; count < times; ++count) {
      const float length = Open(skill);
      co_await Seconds(Entry(skill).delayStart);
      Shoot(skill);
      // The length is waited in full after the shot, so a delayStart of 0.3 and an animation of 1
      // second make a round of 1.3 seconds.
      co_await Seconds(length);
    }
    co_await Seconds(Entry(skill).delayEnd);
  }

  Routine Belch() {
    co_await Seconds(Entry(1).delayStart);
    co_await Seconds(Open(1));
    // Replaces the opened pose on track 1 for 0.55 seconds in all, with the shot 0.15 seconds in.
    skeAnim->Play("attack2loop", {.track = 1, .loop = true});
    co_await Seconds(0.15f);
    Shoot(1);
    co_await Seconds(0.4f);
    skeAnim->Fade(1);
    co_await Seconds(Close(1));
    co_await Seconds(Entry(1).delayEnd);
  }
};
DESCRIBE(Captain24, strBoneGunLeft);

}  // namespace game::captains
