// What the character holds and stands on. Models are drawn from above, pointing up, with the grip at the
// origin.
#pragma once

#include "game/battle/field/damage.h"

namespace game {

enum class WeaponModelType { GUN, GLOVE, SWORD, CARD };

class WeaponModelAbstract : public Component {
 public:
  virtual WeaponModelType ModelType() const = 0;
  virtual void ShowModel() { object->SetActive(true); }
  virtual void HideModel() { object->SetActive(false); }
};

// It turns to the target, and both hands follow it.
class WeaponModelGun : public WeaponModelAbstract {
 public:
  engine::Ref<SceneObject> gunTip;
  Vec3 initPositionOnCharacter, initScaleOnCharacter{1, 1, 1};
  engine::Ref<SceneObject> leftArmTargetIK, leftArmHintIK, rightArmTargetIK,
      rightArmHintIK;             // hints may be left out
  float aimConstraintOffset = 0;  // degrees

  WeaponModelType ModelType() const override { return WeaponModelType::GUN; }
};

// While it is held, the gloves sit on the character's hands.
class WeaponModelGlovePair : public WeaponModelAbstract {
 public:
  engine::Ref<SceneObject> gloveLeft, gloveRight;

  WeaponModelType ModelType() const override { return WeaponModelType::GLOVE; }
  void Destroyed() override {
    for (const auto& glove : {gloveLeft, gloveRight}) {
      if (glove) Destroy(*glove);
    }
  }
};

class WeaponModelSword : public WeaponModelAbstract {
 public:
  WeaponModelType ModelType() const override { return WeaponModelType::SWORD; }
};

class WeaponModelCard : public WeaponModelAbstract {
 public:
  WeaponModelType ModelType() const override { return WeaponModelType::CARD; }
};

// Where the feet go, and which way the knees bend.
class SkateBoardModel : public Component {
 public:
  engine::Ref<SceneObject> legLeftTargetIK, legLeftHintIK, legRightTargetIK, legRightHintIK;
};

}  // namespace game
