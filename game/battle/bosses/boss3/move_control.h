// Death Blader's mover: at rest it sways on two sine waves; a move is a glide with a hump and a tilt that
// grow with its length.
#pragma once

#include "game/battle/bosses/framework/enemy_move.h"

namespace game::bosses {

class Boss03MoveControl : public EnemyMoveBase {
 public:
  enum class MovePosition { LEFT, CENTER, RIGHT };

  Ref<SceneObject> mainTransform;
  Rect areaLeft{-0.5f, 0, 0, 0.5f}, areaCenter{0, 0, 0, 0.5f}, areaRight{0.5f, 0, 0, 0.5f};  // relative
  Vec2 breathStrength{1, 1};
  Vec2 breathFrequency{1, 1};  // degrees of phase a second
  float moveSpeed = 5;
  float additivePositionYPerDistance = 0.1f, prepareRotationZPerDistance = 1;
  // Over the progress of a move: its way, its hump, its tilt.
  Curve curveMove = Curve::Smooth({0, 0}, {1, 1}), curveMoveAdditiveY = Curve::Smooth({0, 0}, {1, 1});
  Curve curveRotateZ = 0;

  void MoveToPosition(Vec2 position, engine::Callback<> onArrival) override;
  Outcome MoveToArea(MovePosition area);  // to a random point of it
  void Stop();                            // it rests where it is, and reports no arrival
  void Activate() { SetEnabled(true), Stop(); }
  void Deactivate() { SetEnabled(false); }  // while tweens move the boss
  void CorrectBreathOffset() { timeStartBreath = Time().time; }

  void Created() override { Stop(); }
  void Update() override;

 private:
  void Place(Vec2 at) const { mainTransform->SetWorldPosition({at, mainTransform->WorldPosition().z}); }

  bool isMoving = false;
  Vec2 startPosition, destination;  // the destination is its resting point as well
  float moveDuration = 1, additivePositionY = 0, prepareRotationZ = 0;
  double timeStartMove = 0, timeStartBreath = 0;
  engine::Callback<> callbackOnFinished;
};
ENUM_NAMES(Boss03MoveControl::MovePosition, LEFT, CENTER, RIGHT);

}  // namespace game::bosses
