/*
 * Poses the character's skeleton each tick in two stages. Update works out a pose, from the keys
 * of a running move or by settling into the resting pose for the current glove state. LateUpdate
 * turns that pose into bone angles: chest and head first, then arms and legs, because the limbs
 * hang on what was turned before them. A limb with a target follows that target; an arm without
 * one follows the pose.
 */
#include "game/battle/survivor/character/player_character_model.h"

#include "engine/time/clock.h"

namespace game {

DESCRIBE(WeaponModelGun, gunTip, initPositionOnCharacter, initScaleOnCharacter, leftArmTargetIK,
         leftArmHintIK, rightArmTargetIK, rightArmHintIK, aimConstraintOffset);
DESCRIBE(WeaponModelGlovePair, gloveLeft, gloveRight);
DESCRIBE(WeaponModelSword);
DESCRIBE(WeaponModelCard);
DESCRIBE(SkateBoardModel, legLeftTargetIK, legLeftHintIK, legRightTargetIK, legRightHintIK);
DESCRIBE(TwoBoneLimb, upper, lower, end, restHint);
DESCRIBE(CharacterPose, left, right, leftAngle, rightAngle, twist, recoil);
DESCRIBE(CharacterKey, time, pose, event);
DESCRIBE(PlayerCharacterModel, gunPlacePoint, leftGlovePlacePoint, rightGlovePlacePoint, swordPlacePoint,
         cardPlacePoint, chest, head, legLeft, legRight, armLeft, armRight, moves, glovePoses,
         animEventDistributor);

namespace {

Vec2 PlaceOf(const engine::Ref<SceneObject>& bone) { return bone->WorldPosition().XY(); }
// Bones point up, which is 90 degrees, hence the subtraction. A point straight to the right lies
// at 0 and gives -90.
float AngleTowards(const engine::Ref<SceneObject>& bone, Vec2 point) {
  return engine::AngleOf(point - PlaceOf(bone)) - 90;
}

CharacterPose Blend(const CharacterPose& a, const CharacterPose& b, float t) {
  using engine::Lerp;
  return {Lerp(a.left, b.left, t),           Lerp(a.right, b.right, t),
          Lerp(a.leftAngle, b.leftAngle, t), Lerp(a.rightAngle, b.rightAngle, t),
          Lerp(a.twist, b.twist, t),         Lerp(a.recoil, b.recoil, t)};
}

}  // namespace

// The law of cosines gives the angle between the upper bone and the line to the point.
void TwoBoneLimb::Reach(Vec2 point) {
  const Vec2 root = PlaceOf(upper);
  const float first = Distance(root, PlaceOf(lower)), second = Distance(PlaceOf(lower), PlaceOf(end));
  const float span = Distance(root, point);
  // With an upper bone of no length, or a point right at the root, there is no triangle and the
  // division below would be by zero. The limb keeps its angles.
  if (first * span <= 0) return;
  // With bones of 3 and 5 and a point 4 away this is (9 + 16 - 25) / 24 = 0, a bend of 90 degrees.
  // At 10 away it is 1.4, which the clamp makes 1: no bend, so the limb is stretched straight at
  // the point.
  const float cosine = (first * first + span * span - second * second) / (2 * first * span);
  const float bend = std::acos(std::clamp(cosine, -1.f, 1.f)) * engine::kDegrees;
  // A positive cross product puts the hint to the left of the line from root to point, and the
  // joint goes to that side.
  const bool bendsLeft = Cross(point - root, PlaceOf(hint ? hint : restHint) - root) > 0;
  upper->SetWorldAngle(AngleTowards(upper, point) + (bendsLeft ? bend : -bend));
  // Must come after the upper bone's turn, which has carried this joint to a new place.
  lower->SetWorldAngle(AngleTowards(lower, point));
}

void PlayerCharacterModel::SetUpLegIK(const SkateBoardModel* board) {
  legLeft.target = board ? board->legLeftTargetIK : nullptr;
  legLeft.hint = board ? board->legLeftHintIK : nullptr;
  legRight.target = board ? board->legRightTargetIK : nullptr;
  legRight.hint = board ? board->legRightHintIK : nullptr;
}

void PlayerCharacterModel::SetUpGunIK(WeaponModelGun* held) {
  gun = held;
  armLeft.target = held ? held->leftArmTargetIK : nullptr;
  armLeft.hint = held ? held->leftArmHintIK : nullptr;
  armRight.target = held ? held->rightArmTargetIK : nullptr;
  armRight.hint = held ? held->rightArmHintIK : nullptr;
}

// --- Animation ---

void PlayerCharacterModel::SetTrigger(const std::string& trigger) {
  move = moves.Find(trigger);
  nextKey = 0;
  moveTime = 0;
  // The new move blends from whatever is shown now, so breaking off another move causes no jump.
  poseBefore = pose;
}

void PlayerCharacterModel::Update() {
  constexpr float kSettling = 14;  // share of the way to the resting pose in a second
  const float seconds = engine::Time().delta;
  if (!move) {
    const CharacterPose rest =
        gloveAttackState < std::ssize(glovePoses) ? glovePoses[gloveAttackState] : CharacterPose();
    // The cap stops a long tick from overshooting: 0.02 seconds covers 0.28 of the way, while 0.1
    // would give 1.4.
    pose = Blend(pose, rest, std::min(kSettling * seconds, 1.f));
    return;
  }
  moveTime += seconds * attackSpeed;
  // A long tick can pass several keys, and the event of each one must still be told.
  while (move && moveTime >= (*move)[nextKey].time) {
    const CharacterKey& key = (*move)[nextKey];
    pose = poseBefore = key.pose;
    // The step forward, or the end of the move, is settled before the event is told. A listener
    // may call SetTrigger, and changing these fields afterwards would spoil the move it began.
    if (++nextKey == move->size()) move = nullptr;
    if (key.event >= 0) animEventDistributor->TriggerAnim(key.event);  // may begin another move
  }
  if (!move) return;
  const CharacterKey& key = (*move)[nextKey];
  const float began = nextKey == 0 ? 0 : (*move)[nextKey - 1].time;
  // The loop has left a key that is still ahead, so the divisor is above zero. Between keys at
  // 0.08 and 0.2, a time of 0.14 gives half the way.
  pose = Blend(poseBefore, key.pose, (moveTime - began) / (key.time - began));
}

// --- The rig ---

void PlayerCharacterModel::LateUpdate() {
  // Goes first: the chest's turn moves the places meant for the hands, and the gun carries the
  // arms' targets.
  Aim();
  PlaceHand(armLeft, pose.left, pose.leftAngle);
  PlaceHand(armRight, pose.right, pose.rightAngle);
  for (TwoBoneLimb* leg : {&legLeft, &legRight}) {
    if (!leg->target) continue;
    leg->Reach(PlaceOf(leg->target));
    leg->end->SetWorldAngle(leg->target->WorldAngle());
  }
}

void PlayerCharacterModel::Aim() {
  const float facing = aimTarget ? AngleTowards(chest, PlaceOf(aimTarget)) : object->WorldAngle();
  chest->SetWorldAngle(facing + pose.twist);
  head->SetWorldAngle(facing);
  if (!gun) return;
  // Set from the initial position each tick, so the recoil does not add up.
  gun->object->SetPosition(gun->initPositionOnCharacter - Vec3(0, pose.recoil));
  gun->object->SetWorldAngle(facing + gun->aimConstraintOffset);
}

void PlayerCharacterModel::PlaceHand(TwoBoneLimb& arm, Vec2 inChest, float angle) {
  arm.Reach(arm.target ? PlaceOf(arm.target) : chest->ToWorld(inChest).XY());
  arm.end->SetWorldAngle(chest->WorldAngle() + angle);
}

}  // namespace game
