// A regular enemy that never hurts the ship, and what it leaves behind.
#pragma once

#include "game/battle/enemies/entity/base_enemy.h"

namespace game {

class DiamondEnemy : public BaseEnemy {
 protected:
  void TouchBody(const engine::Contact&) override {}
};

class DropItemOnDiamondEnemy : public Component {
 public:
  void Enabled() override;

 private:
  void Drop();
};

}  // namespace game
