// The character's body, seen from above: a skeleton of scene objects whose bones point up.
//
// Each tick the animation says where the hands are; then the chest and head turn to the target, and every
// limb reaches for its point: the feet for the board, the hands for the gun or for where the animation has
// them.
#pragma once

#include "game/battle/survivor/character/weapon_models.h"
#include "game/fx/skeletal_events.h"

namespace game {

struct TwoBoneLimb {
  engine::Ref<SceneObject> upper, lower, end;  // each a child of the one before
  engine::Ref<SceneObject> restHint;           // the joint bends towards it, unless `hint` is set
  engine::Ref<SceneObject> target, hint;

  void Reach(Vec2 point);  // bends the limb to the point, or stretches it towards that
};

// Hands are places in the chest; angles are degrees.
struct CharacterPose {
  Vec2 left{-0.2f, 0.14f}, right{0.2f, 0.14f};
  float leftAngle = 0, rightAngle = 0, twist = 0, recoil = 0;
};

struct CharacterKey {
  float time = 0;
  CharacterPose pose;
  int event = -1;  // told when the key is reached
};

class PlayerCharacterModel : public Component {
 public:
  static constexpr int kOrder = 10;  // after the effect has moved board and aim

  engine::Ref<SceneObject> gunPlacePoint, leftGlovePlacePoint, rightGlovePlacePoint, swordPlacePoint,
      cardPlacePoint;
  engine::Ref<SceneObject> chest, head;
  TwoBoneLimb legLeft, legRight, armLeft, armRight;

  // --- Animation ---
  engine::OrderedMap<std::string, std::vector<CharacterKey>> moves;  // by trigger
  std::vector<CharacterPose> glovePoses;  // by gloveAttackState; the first is the rest
  float attackSpeed = 1;
  int gloveAttackState = 0;
  engine::Ref<AnimEventDistributor> animEventDistributor;
  void SetTrigger(const std::string& trigger);

  // --- The rig. None takes a constraint away ---
  void SetUpTargetIK(SceneObject* target) { aimTarget = target; }
  void SetUpLegIK(const SkateBoardModel* board);
  void SetUpGunIK(WeaponModelGun* held);
  void ClearTargetIK() { SetUpTargetIK(nullptr); }
  void ClearLegIK() { SetUpLegIK(nullptr); }
  void ClearAllWeaponIK() { SetUpGunIK(nullptr); }

  void Update() override;
  void LateUpdate() override;

 private:
  void Aim();
  void PlaceHand(TwoBoneLimb& arm, Vec2 inChest, float angle);

  engine::Ref<SceneObject> aimTarget;
  engine::Ref<WeaponModelGun> gun;
  CharacterPose pose, poseBefore;  // now, and at the last key
  const std::vector<CharacterKey>* move = nullptr;
  size_t nextKey = 0;
  float moveTime = 0;
};

}  // namespace game
