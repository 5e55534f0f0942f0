// What Zeros's attacks share: they drive pattern shooters, and some tilt its body.
#pragma once

#include "game/battle/fight/machine/mini_boss_state_attack.h"

namespace game::miniboss {

// A derived attack names its shooters once, in AllShooters, and set-up, damage, start and stop
// then reach each of them through ForEachShooter.
class MiniBoss006StateAttack : public fight::MiniBossStateAttack {
 public:
  void SetUp(fight::MiniBossStateMachine& boss) override {
    MiniBossStateAttack::SetUp(boss);
    ForEachShooter([this](MiniBossShooterBase& shooter) { SetUpShooter(shooter); });
  }

  void SetDamage(float damage) override {
    // The base class gets the value first; the shooters are then given the same unscaled damage.
    MiniBossStateAttack::SetDamage(damage);
    ForEachShooter([damage](MiniBossShooterBase& shooter) { shooter.SetUpDamage(damage); });
  }

 protected:
  using Shooters = std::vector<Ref<MiniBossShooterBase>>;
  virtual Shooters AllShooters() const = 0;  // optional ones may be empty

  void StartShooters() const {
    ForEachShooter([](MiniBossShooterBase& shooter) { shooter.StartShoot(); });
  }
  void StopShooters() const {
    ForEachShooter([](MiniBossShooterBase& shooter) { shooter.StopShoot(); });
  }
  // The turn is not waited for, so the body is still tilted when this returns and comes upright
  // over 0.25 s.
  void TurnUpright() const { engine::Tween(ShipTransform()).InWorld().TurnTo(0, 0.25f); }

 private:
  template <class Call>
  void ForEachShooter(Call call) const {
    // The list is asked for anew at each call, so a derived class may change it between calls.
    // Empty entries are skipped.
    for (const Ref<MiniBossShooterBase>& shooter : AllShooters()) {
      if (shooter) call(*shooter);
    }
  }
};

}  // namespace game::miniboss
