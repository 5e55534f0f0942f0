/*
 * Moves the bullet straight on each frame and turns it back at the edges of the camera's view
 * until its bounces are used up. A touch hurts the target first, then weakens the bullet for the
 * next one. Shoot resets the counts and the multiplier, so each flight has to begin with it.
 */
#include "game/battle/drones/shots/bounce_bullet.h"

#include "game/battle/enemies/special/special_enemy_helper.h"

namespace game::drones {

DESCRIBE(PlayerDroneBounceBullet, hitLayers, damageMulEachHit, shootFlySpeed, maxBounce,
         isDisappearOnCollideEnemy, prefabVfxBounce, sfxHitEnemy);

void PlayerDroneBounceBullet::Shoot(Vec2 direction) {
  heading = direction, countBounce = countHit = 0, damageMultiplier = 1;
  object->SetAngle(AngleOf(heading) - 90);
}

void PlayerDroneBounceBullet::Update() {
  const Vec3 at = object->WorldPosition();
  const engine::Rect seen = SpecialEnemyHelper::View();  // the camera follows the ship
  Bounce(heading.x, at.x - seen.Center().x, seen.width / 2);
  Bounce(heading.y, at.y - seen.Center().y, seen.height / 2);
  object->SetWorldPosition(at + Vec3(heading * shootFlySpeed * engine::Time().delta));
  object->SetAngle(AngleOf(heading) - 90);
}

void PlayerDroneBounceBullet::Touched(const engine::Contact& contact) {
  if (!hitLayers.Has(contact.object.layer.number) || !HurtInBlast(contact.object, *this)) return;
  ShowExplosion();
  sfxHitEnemy.PlaySound();
  // Lowered after the hit: damage 8 with a factor of 0.5 deals 8, then 4, then 2.
  damageMultiplier *= damageMulEachHit;
  ++countHit;
  if (isDisappearOnCollideEnemy) Disappear();
}

// Flips only a heading that points outward. At 5.2 with the edge at 5, +0.6 becomes -0.6, and a
// next frame still outside does not flip it back.
void PlayerDroneBounceBullet::Bounce(float& way, float place, float edge) {
  if (std::abs(place) <= edge || way * place <= 0) return;
  way = -way;
  ShowEffectAt(prefabVfxBounce, *object);
  if (++countBounce >= maxBounce) Disappear();
}

}  // namespace game::drones
