// What the ship shows when a bonus takes effect. A component of the ship's object implements it.
#pragma once

#include "game/data/ship_id.h"

namespace game {

class IBonusEffects {
 public:
  virtual ~IBonusEffects() = default;
  virtual void PlayHealEffect(float vfxIntensify) = 0;  // 0 to 1
  virtual void PlayChangeShipEffect(ShipNumber ship) = 0;
  virtual void PlayLevelUpBulletEffect() = 0;
  virtual void PlaySuperEffect() = 0;
};

}  // namespace game
