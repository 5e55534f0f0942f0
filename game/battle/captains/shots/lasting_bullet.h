// An enemy bullet that outlasts its hit: its collider rests for a moment, then it can hurt again.
#pragma once

#include "game/battle/bullets/plain/bullet_enemy.h"

namespace game::captains {

class LastingBullet : public BulletEnemy {
 public:
  void Touched(const Contact& contact) override {
    if (contact.object.tag.Text().find("Player") == std::string::npos) return;
    if (hitEff) SpawnHitEff();
    Run(RestCollider());
  }

 protected:
  explicit LastingBullet(float rest) : rest(rest) {}

 private:
  engine::Routine RestCollider() {
    col->SetEnabled(false);
    co_await engine::Seconds(rest);
    col->SetEnabled(true);
  }
  float rest;  // seconds
};

}  // namespace game::captains
