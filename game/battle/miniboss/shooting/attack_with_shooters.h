// The base of attacks that drive pattern shooters. A subclass lists
// its shooters once; their set-up and their damage follow from that.
#pragma once

#include "game/battle/fight/machine/mini_boss_state_attack.h"

namespace game::miniboss {

class AttackWithShooters : public fight::MiniBossStateAttack {
 public:
  using Shooters = std::vector<Ref<MiniBossShooterBase>>;

  void SetUp(fight::MiniBossStateMachine& boss) override {
    MiniBossStateAttack::SetUp(boss);
    ForEachShooter([this](MiniBossShooterBase& shooter) { SetUpShooter(shooter); });
  }

  void SetDamage(float damage) override {
    MiniBossStateAttack::SetDamage(damage);
    ForEachShooter([damage](MiniBossShooterBase& shooter) { shooter.SetUpDamage(damage); });
  }

 protected:
  virtual Shooters AllShooters() const { return {}; }  // optional ones may be empty

  void StartShooters() const {
    ForEachShooter([](MiniBossShooterBase& shooter) { shooter.StartShoot(); });
  }
  void StopShooters() const {
    ForEachShooter([](MiniBossShooterBase& shooter) { shooter.StopShoot(); });
  }

 private:
  template <class Call>
  void ForEachShooter(Call call) const {
    for (const Ref<MiniBossShooterBase>& shooter : AllShooters()) {
      if (shooter) call(*shooter);
    }
  }
};

}  // namespace game::miniboss
