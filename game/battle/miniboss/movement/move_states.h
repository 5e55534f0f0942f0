// How a mini-boss moves between its attacks. Zones are in world units.
#pragma once

#include "game/battle/fight/machine/mini_boss_state.h"
#include "game/battle/fight/motion/steering.h"

namespace game::miniboss {

class BaseMiniBossStateMove : public fight::MiniBossState {
 public:
  Vec2 attackMoveOffset;  // added to every destination
};

// Hops from zone to zone. A hop that is under way when the state is left goes on to its end.
class MiniBossStateMoveBetweenArea : public BaseMiniBossStateMove {
 public:
  Name animIdle, animMoving;
  engine::FloatRange moveIntervalMinMax{2, 3};  // seconds from the start of one hop to the next
  float movingSpeed = 1;
  engine::Easing movingEase;
  std::vector<Rect> movingZones;
  float delayMoveOnEnterState = 1;
  Vec2 offset;
  Event<> startMove, finishMove;

  bool IsMoving() const { return isMoving; }
  void OnStateEnter() override;
  void Step() override;

 private:
  void OnCompletedMove();
  int currentZoneIndex = 0;
  double nextTimeToMove = 0;
  bool isMoving = false;
};

// Glides from one destination in its zone to the next.
class MiniBossStateMoveFloatAround : public BaseMiniBossStateMove {
 public:
  int animEffectTrack = 200;
  Name animEffect, animIdle, animLeft, animRight;
  Name animOverride;  // in place of left and right
  float animSpeed = 1;
  Rect movingZone{0, 0, 1, 1};
  float maxSpeed = 1, maxSteeringForce = 1;
  // Above 0: on that axis it sets out only from so near an edge, and goes at least so far.
  Vec2 minDistance;
  Vec2 destination;
  float distanceTriggerReachDestination = 1;
  bool isAutoChangeDestination = true;
  bool useFixedUpdate = true;  // off: every frame counts as a whole physics step

  void SetOverrideAnim(std::string animation) { animOverride = animation; }
  void RemoveOverrideAnim() { animOverride = {}; }

  void OnStateEnter() override;
  void OnStateExit() override;
  void Step() override;

 private:
  bool ChangeDestination();  // false if it is not its own to change
  fight::Floating floating;
};

}  // namespace game::miniboss
