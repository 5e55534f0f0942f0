/*
 * Flies a pooled bullet tick by tick and switches it off when it leaves the field or has struck.
 * setBull has to run each time one is taken, as it renews damage, target and the hit flag.
 * OnInteractive sets that flag and Touched then reads and clears it, so a contact that the target
 * did not answer leaves the bullet flying.
 */
#include "game/battle/player/bullets/bullet_character.h"

#include "engine/collision/contact.h"
#include "game/battle/field/hit.h"
#include "game/battle/field/targets.h"
#include "game/fx/vfx_control.h"

namespace game {

using engine::Clock;

DESCRIBE(BulletCharacter, critRatio, alwaysSeekTarget, piercing, Destroy);

void BulletCharacter::Created() {
  sprite = object->GetBelow<engine::Sprite>(true);
  oriScale = object->Scale();
}

void BulletCharacter::setBull(float damage, float withSpeed, SceneObject* at) {
  dmg = TakeDamageUtility::RollWhenArmed(damage);
  speed = withSpeed;
  target = at;
  seeks = at || alwaysSeekTarget;
  hit = false;
}

void BulletCharacter::SetScaleFade(float alpha, float scale) {
  if (sprite) sprite->color.a = alpha;
  object->SetScale(oriScale * scale);
}

void BulletCharacter::Fly(float seconds) {
  // A speed of 10 gives 5 units a second straight, 10 seeking, and 20 for alwaysSeekTarget with a
  // target.
  float pace = 0.5f;
  if (seeks) {
    Seek();
    pace = alwaysSeekTarget && target ? 2 : 1;
  }
  const Vec3 at = object->Position() + object->Up() * (speed * pace * seconds);
  object->SetPosition(at);
  if (at.y > kHighest || std::abs(at.x) > kHighest || at.y < -kHighest) Destroy();
}

void BulletCharacter::Seek() {
  constexpr float kTurn = 15;  // degrees a tick at most
  if (!target || !IsTarget(*target)) target = FindNearestTarget(*object);
  const float angle = object->Angle();
  if (target) {
    const Vec2 way = (target->WorldPosition() - object->WorldPosition()).XY();
    // The 90 degrees turn a direction into an object angle, where 0 is up.
    object->SetAngle(engine::TurnTowards(angle, engine::AngleOf(way) - 90, kTurn));
  } else {
    object->SetAngle(engine::LerpAngle(angle, 0, Clock::kTick * 5));
  }
}

// Its target calls this, before the bullet itself hears of the contact.
void BulletCharacter::OnInteractive(Vec3) {
  hit = true;
  KtVfxRuntime::ShowShipBulletHit(object->WorldPosition() + object->Up() * 0.15f);
}

void BulletCharacter::Touched(const engine::Contact&) {
  if (hit && !piercing) Destroy();
  hit = false;
}

}  // namespace game
