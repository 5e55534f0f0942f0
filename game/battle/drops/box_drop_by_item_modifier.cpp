/*
 * Sinks a crate through the screen and counts hits until it breaks. Setup places it and starts the
 * tween, Enabled refills the count, and bullets and other damage both end in TakedDamage. Only
 * breaking drops the bonus; reaching the end of the tween just deactivates the crate.
 */
#include "game/battle/drops/box_drop_by_item_modifier.h"

#include "engine/collision/contact.h"
#include "engine/object/pool.h"
#include "engine/tween/tween.h"
#include "game/core/play_area.h"

namespace game {

DESCRIBE(BoxDropByItemModifier, explosionEffPrefab, health);

void BoxDropByItemModifier::Setup(DropBoosterType type) {
  dropBoosterType = type;
  object->SetWorldPosition(UIPosToWorld::RandomInTop().XY() + Vec2{0, 1});
  object->SetScale(1);  // a crate may have broken while it jumped
  engine::Tween(object)
      .MoveYTo(UIPosToWorld::Get().yMin - 2, 20)
      .OnEnd(this, &BoxDropByItemModifier::Disappear);
}

void BoxDropByItemModifier::Touched(const engine::Contact& contact) {
  // A broken crate ignores the bullet altogether, so the bullet is not told of a hit.
  if (contact.object.tag != "bull" || healthCurrent <= 0) return;
  if (auto* bullet = contact.object.Get<IBulletInfo>()) bullet->OnInteractive(contact.object.WorldPosition());
  TakedDamage(0);
}

float BoxDropByItemModifier::TakedDamage(float) {
  if (healthCurrent <= 0) return 0;
  // With a health of 5, the first four hits only make the crate pulse and the fifth breaks it.
  if (--healthCurrent > 0) {
    engine::Tween(object).ScaleTo(1, 0.15f).From(Vec3{1.18f, 1.18f, 1});
    return 0;
  }
  const Vec3 at = object->WorldPosition();
  if (explosionEffPrefab) Spawn(*explosionEffPrefab, {.inWorld = at});
  Disappear();
  if (DropBonus()) DropBonus()->DropItem(dropBoosterType, at, 100);
  return 0;
}

}  // namespace game
