// The eighth ship's blades: they swing out to a side, rise straight, or seek. The first target takes full
// damage, later ones half.
#pragma once

#include "engine/object/template.h"
#include "engine/value/enum_names.h"
#include "game/battle/field/damage.h"

namespace game {

class BulletShip8 : public Component, public IBulletInfo {
 public:
  static constexpr float kHighest = 8.5f;
  enum class MoveType { LEFT, RIGHT, MIDDLE, FINDING };

  float moveY = 50;                                   // units a second, unless it seeks
  float timeMutiple = 7;                              // of the swing, radians a second
  float moveSpeed = 50;                               // of a seeking one
  float rotateSpeed = 0.1f, rotateSpeedIncrease = 2;  // how quickly it turns, and what is added in a second
  float critRatio = 0.05f;
  bool isDisableWhenColl = false;
  bool isIncreaseScale = false;
  float increaseScaleValue = 0;  // a second
  engine::TemplateRef streak;    // shown on what it cuts

  // Initializes a blade that was just taken from its pool and placed. A seeking one keeps its template's
  // size.
  void Setup(SceneObject* target, float damage, MoveType moveType, bool isFlip = false, float xRange = 0,
             float newScale = 1);

  float GetDamage() const override { return damage; }
  float GetCritRatio() const override { return critRatio; }
  bool IsForceShowTextDamageGroup() const { return false; }
  int GetTextDamageGroup() const { return 0; }

  void Update() override;
  void Touched(const engine::Contact& contact) override;

 private:
  void Swing(float way, float seconds);
  void Seek(float seconds);

  engine::LifeRef<SceneObject> target;
  MoveType moveType = MoveType::MIDDLE;
  Vec3 originPos;
  float damage = 0, xRange = 0, time = 0, turning = 0;
  bool hasCut = false;
};
ENUM_NAMES(BulletShip8::MoveType, LEFT, RIGHT, MIDDLE, FINDING);

}  // namespace game
