// Vanta Squid's second phase begins with a rage: it darts about for a while, and its aura lights for good.
#include "game/battle/bosses/boss10/swim.h"

namespace game::bosses {
namespace {

// Borrows the boss's own mover: its settings are swapped for wilder ones at the start and given
// back in CleanUp.
class Boss10ActionStartPhase2 : public EnemyActionBase {
 public:
  AnimAssetGroupConfig animAngry;
  Ref<Effect> vfxAngry;
  float angryDuration = 5;
  Ref<Boss10MoveSwim> bossMove;
  // How it swims meanwhile.
  Rect moveArea;
  float maxSpeed = 5, maxSteeringForce = 1, changeDestinationInterval = 3;
  SoundFxGroup sfxStartAngry;
  float delayActivateAura = 1;
  Ref<Effect> vfxAura;
  SoundFxGroup sfxActivateAura;
  ShakingConfig shakingActivateAura;

 protected:
  Routine OnStartAction() override {
    animManager->PlayAnimGroup(animAngry);
    PlayIfExisted(vfxAngry.Get());
    sfxStartAngry.PlaySounds();
    // Swapped before the swim starts, so that it begins with the new area and speed. The old
    // values are kept for CleanUp.
    origin = Exchange({moveArea, maxSpeed, maxSteeringForce, changeDestinationInterval});
    bossMove->StartAutoMove();
    After(delayActivateAura, &Boss10ActionStartPhase2::ActivateAura);  // a timer, which outlasts a cancel
    co_await Seconds(angryDuration);
  }

  void CleanUp() override {
    // Relies on OnStartAction having filled `origin`.
    Exchange(origin);
    StopIfExisted(vfxAngry.Get());
    bossMove->StopMove();
  }

 private:
  struct Swimming {
    Rect area;
    float speed = 0, steering = 0, interval = 0;
  };

  // Writes the new settings and returns those they replace. Braces evaluate from left to right and
  // fill the fields by position, so the order here must match that of Swimming.
  Swimming Exchange(const Swimming& with) {
    return {std::exchange(bossMove->moveableArea, with.area), std::exchange(bossMove->maxSpeed, with.speed),
            std::exchange(bossMove->maxSteeringForce, with.steering),
            std::exchange(bossMove->changeDestinationInterval, with.interval)};
  }

  // CleanUp stops only the angry effect, so this one burns on after the action.
  void ActivateAura() {
    PlayIfExisted(vfxAura.Get());
    sfxActivateAura.PlaySounds();
    shakingActivateAura.StartShake();
  }

  Swimming origin;
};
DESCRIBE(Boss10ActionStartPhase2, animAngry, vfxAngry, angryDuration, bossMove, moveArea, maxSpeed,
         maxSteeringForce, changeDestinationInterval, sfxStartAngry, delayActivateAura, vfxAura,
         sfxActivateAura, shakingActivateAura);

}  // namespace
}  // namespace game::bosses
