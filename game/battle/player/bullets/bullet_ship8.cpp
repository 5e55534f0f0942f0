/*
 * Flies a bullet in one of four ways chosen in Setup: swinging out to either side, rising
 * straight, or turning towards a target. Setup has to come after the bullet is placed, since it
 * takes the present position as the middle of the swing. Update then moves it until it is too
 * high, and Touched reacts to enemies only.
 */
#include "game/battle/player/bullets/bullet_ship8.h"

#include "engine/collision/contact.h"
#include "engine/object/pool.h"
#include "engine/time/clock.h"
#include "game/battle/field/hit.h"

namespace game {

DESCRIBE(BulletShip8, moveY, timeMutiple, moveSpeed, rotateSpeed, rotateSpeedIncrease, critRatio,
         isDisableWhenColl, isIncreaseScale, increaseScaleValue, streak);

void BulletShip8::Setup(SceneObject* at, float withDamage, MoveType type, bool isFlip, float range,
                        float newScale) {
  target = at;
  damage = TakeDamageUtility::RollWhenArmed(withDamage);
  moveType = type;
  xRange = range;
  originPos = object->Position();
  time = 0;
  turning = rotateSpeed;
  hasCut = false;
  // A seeking bullet keeps the scale it has; newScale and isFlip do not reach it.
  if (type == MoveType::FINDING) return;
  const bool mirrored = type == MoveType::RIGHT || (type == MoveType::MIDDLE && isFlip);
  object->SetScale({mirrored ? -newScale : newScale, newScale, newScale});
}

void BulletShip8::Update() {
  const float seconds = engine::Time().delta;
  const Vec3 at = object->Position();
  if (at.y > kHighest) return object->SetActive(false);
  switch (moveType) {
    case MoveType::LEFT:
      Swing(-1, seconds);
      break;
    case MoveType::RIGHT:
      Swing(1, seconds);
      break;
    case MoveType::MIDDLE:
      object->SetPosition(at + Vec3{0, moveY * seconds});
      break;
    case MoveType::FINDING:
      Seek(seconds);
      break;
  }
  time += seconds;
  if (!isIncreaseScale) return;
  const Vec3 scale = object->Scale();
  const float more = increaseScaleValue * seconds;
  // A mirrored bullet has a negative x scale, which must grow downwards to keep pace with y.
  object->SetScale(scale + Vec3{scale.x > 0 ? more : -more, more, more});
}

void BulletShip8::Swing(float way, float seconds) {
  const Vec3 at = object->Position();
  const Vec3 to{originPos.x + xRange * std::sin(way * time * timeMutiple), at.y + moveY * seconds, at.z};
  // Without movement there is no direction to face, so the angle stays.
  if (to.XY() != at.XY()) object->SetAngle(engine::AngleOf((to - at).XY()) - 90);
  object->SetPosition(to);
}

void BulletShip8::Seek(float seconds) {
  if (target && target->Awake() && (rotateSpeed > 0 || rotateSpeedIncrease > 0)) {
    // With rotateSpeed 2 and an increase of 4, the rate is 6 after a second, and a frame of 0.02
    // seconds then closes 12 percent of the remaining angle.
    turning += rotateSpeedIncrease * seconds;
    const Vec2 way = (target->WorldPosition() - object->WorldPosition()).XY();
    object->SetAngle(
        engine::LerpAngle(object->Angle(), engine::AngleOf(way) - 90, std::min(1.f, turning * seconds)));
  }
  object->SetPosition(object->Position() + object->Up() * (moveSpeed * seconds));
}

void BulletShip8::Touched(const engine::Contact& contact) {
  if (contact.object.tag != "enemy") return;
  if (streak) Spawn(*streak, {.inWorld = contact.object.WorldPosition()});
  // Only the first enemy halves the damage: 100 becomes 50 and stays so until the next Setup.
  if (!std::exchange(hasCut, true)) damage /= 2;
  if (isDisableWhenColl) object->SetActive(false);
}

}  // namespace game
