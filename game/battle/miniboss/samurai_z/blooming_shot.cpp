// SamuraiZ comes as near to the ship as its area allows and lets all its shooters bloom at once. It moves on
// while they still fire.
#include "game/battle/miniboss/samurai_z/attack_bases.h"

namespace game::miniboss {
namespace {

class MiniBoss007StateAttackBloomingShoot : public MiniBoss007CastingAttack {
 public:
  Shooters shooters;

 protected:
  Shooters AllShooters() const override { return shooters; }

  engine::Routine Attack() override {
    for (int shot = 0; shot < numOfShoots; ++shot) {
      co_await moveControl->MoveTo(UIPosToWorld::ClampInsideArea(areaLimitMove, TargetPosition()));
      co_await WindUp();
      StartShooters();
      co_await engine::Seconds(shootDuration - timeShoot);
      PlayAnim(animBetweenShoot);
    }
    co_await Perform(miniBossPostStates);
  }

  void CleanUp() override {
    MiniBoss007CastingAttack::CleanUp();
    StopShooters();
  }
};
DESCRIBE(MiniBoss007StateAttackBloomingShoot, shooters);

}  // namespace
}  // namespace game::miniboss
