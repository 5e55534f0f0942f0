// The mover of the older generation: a wobble around the place where the enemy has come to rest.
#pragma once

#include "game/battle/enemies/older/enemy.h"

namespace game::older {

enum class LoopMoveType { Horizontal, Circle, Random };
ENUM_NAMES(LoopMoveType, Horizontal, Circle, Random);

class EnemyMovement : public Component {
 public:
  float speed = 0.01f, magnitude = 1;
  bool allowMove = false;
  bool useMyMove = false;  // stored only
  Vec3 startPos;           // the wobble's middle
  int times = 1;           // 1 or -1: which way round
  LoopMoveType loopMoveType = LoopMoveType::Horizontal;

  virtual void BeginMovement();
  virtual void EndMovement() { allowMove = false; }
  virtual void StartAttackLogic() {}
  void LoopMove();  // one tick of the wobble, while the enemy is idle

  void Start() override;
  void Disabled() override { allowMove = false; }

 private:
  float phase = 0;
  Vec3 destination;
};

}  // namespace game::older
