// An attack of a run's drone that fires job bullets. Each volley is counted when its last bullet is gone.
#pragma once

#include "game/battle/bullets/jobs/shooters.h"
#include "game/battle/skills/drones/survivor_drone_attack.h"

namespace game::skills {

template <class Attack>
class FiresJobBullets : public Attack {
 public:
  Ref<bullet_hell::GeneralShooterPlayer> shooter;

 protected:
  void OnSetUp() override { shooter->SetUp(); }
  void OnCanceledAttack() override {
    shooter->CancelAllShoot();
    Attack::OnCanceledAttack();
  }
  void FireVolley() {
    shooter->StartShoot({},
                        {this, [this](const bullet_hell::ShootThread& volley) { this->AddCounts(volley); }});
  }
  void FireAtTarget() {
    shooter->shootConfig.shootTarget = this->battleAnalyzer->TargetEnemy();
    FireVolley();
  }
};

using SurvivorJobBulletAttack = FiresJobBullets<SurvivorDroneAttackBase>;

}  // namespace game::skills
