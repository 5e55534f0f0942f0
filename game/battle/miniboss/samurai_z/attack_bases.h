// What SamuraiZ's four attacks share: two of them fly somewhere and cast from there, two move unseen.
#pragma once

#include "game/battle/fight/machine/mini_boss_state_attack.h"
#include "game/battle/miniboss/movement/movers.h"

namespace game::miniboss {

// Its shooters fire together, and stop when the state is left.
class MiniBoss007Attack : public fight::MiniBossStateAttack {
 public:
  std::vector<Ref<MiniBossShooterBase>> shooters;

  void SetUp(fight::MiniBossStateMachine& boss) override;
  void SetDamage(float damage) override;

 protected:
  void CleanUp() override;
  void FireShooters() const;
};

class MiniBoss007CastingAttack : public MiniBoss007Attack {
 public:
  Ref<MiniBossSimpleMove> moveControl;
  Rect areaLimitMove{-1, -1, 2, 2};  // where it casts from, in play-area units
  int numOfShoots = 3;
  TessarSkeletalAnimStack animBetweenShoot, animShoot;
  float delayBeforeShoot = 1;
  float shootDuration = 0.46667f,
        timeShoot = 0.186668f;  // its end and its release, from the animation's start
  int shakeWhenShoot = 0;

 protected:
  engine::Routine WindUp();  // ends at the moment of release
};

class MiniBoss007TeleportingAttack : public MiniBoss007Attack {
 public:
  Ref<engine::Drawer> shipRenderer;
  float distanceYFromPlayer = 1;
  float teleportDuration = 0.5f;
  engine::Easing easeTeleport = engine::Ease::Linear;
  Ref<Effect> effectTeleportTrails, effectAppear;

 protected:
  // Unseen and untouchable to a point above the ship, inside an area in play-area units.
  engine::Routine TeleportAboveTarget(Rect area);
  void CleanUp() override;  // a flight ends at its goal; the boss is seen again in any case

 private:
  void Arrive();
  std::optional<Vec2> goal;  // while it flies
};

}  // namespace game::miniboss
