/*
 * Moves a straight shot, scales a pulsing one, and watches over a group until its parts are off.
 * The three work independently of each other.
 */
#include "game/battle/player/bullets/bullet_parts.h"

#include "engine/object/math_values.h"
#include "engine/time/clock.h"

namespace game {

DESCRIBE(StraightBullet, damage, lifeTime);
DESCRIBE(BulletAnimationScale, scaleCurve, cycleDuration, scaleOverLifeTime, existTime);
DESCRIBE(BulletAutoRelease, bull, coreObjects);

// Notes a bullet's damage in its template.
class BulletBase : public Component {
 public:
  int damage = 0;
};
DESCRIBE(BulletBase, damage);

void StraightBullet::Shoot(Vec2 startPosition, Vec2 initVelocity) {
  object->SetActive(true);
  object->SetWorldPosition(startPosition);
  velocity = initVelocity;
  // A timer left from an earlier flight would cut this one short.
  Cancel(&StraightBullet::TriggerDestruction);
  After(lifeTime, &StraightBullet::TriggerDestruction);
}

void StraightBullet::Step() { object->SetPosition(object->Position() + velocity * engine::Clock::kTick); }

void BulletAnimationScale::Enabled() { timeEnabled = engine::Time().time; }

void BulletAnimationScale::Update() {
  const double now = engine::Time().time;
  const float lived = static_cast<float>(now - timeEnabled);
  if (lived >= existTime) return object->SetActive(false);
  // The phase follows the game clock, not the bullet's age, so bullets with equal cycles pulse
  // together: at 7.5 seconds with a cycle of 2, it is 0.75.
  const float phase = engine::Repeat(static_cast<float>(std::fmod(now, cycleDuration)) / cycleDuration, 1);
  object->SetScale(scaleCurve.At(phase) * scaleOverLifeTime.At(lived / existTime));
}

void BulletAutoRelease::Enabled() {
  if (!bull) return;
  // Parts that went off in an earlier flight must be on again, or Update would end the group at
  // once.
  for (SceneObject* child : object->Children()) child->SetActive(true);
}

void BulletAutoRelease::Update() {
  if (!bull) {
    if (object->Children().empty()) engine::Destroy(*object);
    return;
  }
  const auto isOn = [](const auto& one) { return one && one->Awake(); };
  const bool any = coreObjects.empty()
                       ? std::any_of(object->Children().begin(), object->Children().end(), isOn)
                       : std::any_of(coreObjects.begin(), coreObjects.end(), isOn);
  if (!any) object->SetActive(false);
}

}  // namespace game
