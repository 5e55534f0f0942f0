// A box that sinks to the middle of the screen and waits there. Whoever touches it gets free level-ups.
#pragma once

#include "engine/object/component.h"

namespace game {

class LuckyTrainBox : public engine::Component {
 public:
  float speed = 0.025f;  // units a tick

  void Setup(int trains);  // 1 to 3 level-ups
  int Levels() const { return trainCount; }
  bool endsBossTurn = false;  // a dead boss dropped it, and the level waits for it

  void Update() override;
  void Touched(const engine::Contact& contact) override;

 private:
  int trainCount = 1;
};

}  // namespace game
