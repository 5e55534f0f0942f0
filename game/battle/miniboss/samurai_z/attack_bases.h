// What SamuraiZ's four attacks share: two of them fly somewhere and cast from there, two move unseen.
#pragma once

#include "game/battle/miniboss/movement/movers.h"
#include "game/battle/miniboss/shooting/attack_with_shooters.h"

namespace game::miniboss {

class MiniBoss007CastingAttack : public AttackWithShooters {
 public:
  Ref<MiniBossSimpleMove> moveControl;
  Rect areaLimitMove{-1, -1, 2, 2};  // where it casts from, in play-area units
  int numOfShoots = 3;
  TessarSkeletalAnimStack animBetweenShoot, animShoot;
  float delayBeforeShoot = 1;
  // The release and the end of a cast, from the start of its animation.
  float timeShoot = 0.186668f, shootDuration = 0.46667f;
  int shakeWhenShoot = 0;

 protected:
  engine::Routine WindUp();  // ends at the moment when the cast is released
  void CleanUp() override;   // stops its flight
};

class MiniBoss007TeleportingAttack : public AttackWithShooters {
 public:
  Shooters shooters;  // they fire together, and stop when the state is left
  Ref<engine::Drawer> shipRenderer;
  float distanceYFromPlayer = 1;
  float teleportDuration = 0.5f;
  engine::Easing easeTeleport = engine::Ease::Linear;
  Ref<Effect> effectTeleportTrails, effectAppear;

 protected:
  Shooters AllShooters() const override { return shooters; }
  void ShowBody(bool on) const;
  // Unseen and untouchable to a point above the ship, inside an area in play-area units.
  engine::Routine TeleportAboveTarget(Rect area);
  void CleanUp() override;  // a flight ends at its goal; the boss is seen again in any case

 private:
  void Arrive();
  std::optional<Vec2> goal;  // while it flies
};

}  // namespace game::miniboss
