// Cosmic Rider's mover: it flies, and turns the body's underside to its target.
#pragma once

#include "game/battle/bosses/boss11/flight.h"

namespace game::bosses {

class Boss13MoveFly : public BossFlight {
 public:
  bool isEnableRotate = true;
  bool isLookTarget = true;   // off: it turns upright
  float rotationLerp = 0.1f;  // share of the remaining turn in a frame

  void StartMoveAround() { StartAutoMove(); }
  SceneObject* Target() const { return target.Get(); }
  void SetTarget(SceneObject* to) { target = to; }

  void Step() override;

 private:
  void Turn() const;
};

}  // namespace game::bosses
