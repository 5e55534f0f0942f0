// Hops a boss from one side of the screen to the other, by itself or when told, always at the same distance
// from the top. It stops when the boss dies.
#pragma once

#include "game/battle/enemies/entity/enemy_entity.h"

namespace game::bosses {

class BossMovement : public Component {
 public:
  static constexpr float kBelowTop = 4.5f;
  enum class Position { Left, Right, Center };

  float xMaxPos = 0, jumpPower = 0;
  float timeCD = 0, timeMove = 0;  // seconds of the rest after a hop, and of a hop
  float timeScale = 1;             // divides both

  void StartMove();  // hops now, and from then on by itself
  void NextMove();   // cuts a running hop short
  void StopMovement();
  void GotoMiddle(float time);

  void Enabled() override;
  void Disabled() override;
  void Step() override;

 private:
  void Land();

  Position pos = Position::Center;  // where the last hop went
  float idleTime = 0;
  bool isMove = false, isAutoMove = false;
};

}  // namespace game::bosses
