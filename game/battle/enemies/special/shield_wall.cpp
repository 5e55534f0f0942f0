/*
 * Shows a shield that follows the state of its object's collider. LateUpdate compares that state
 * with the last one seen, plays the matching sound and moves size and opacity towards it. Touched
 * ends a bullet and sets a flash, which LateUpdate then lets fade.
 */
#include "game/battle/enemies/special/shield_wall.h"

#include "engine/collision/contact.h"
#include "engine/math/ease.h"
#include "game/fx/looks/shared_effects.h"

namespace game {

DESCRIBE(ShieldWall, look, vfxHit, sfxUp, sfxDown, sfxHit);

void ShieldWall::Enabled() {
  up = false;
  grown = flash = look->color.a = 0;
}

void ShieldWall::Touched(const engine::Contact& contact) {
  auto* bullet = contact.object.tag == "bull" ? contact.object.Get<IBulletInfo>() : nullptr;
  if (!bullet) return;
  // The place is read before OnInteractive, which may end the bullet.
  const Vec3 at = contact.object.WorldPosition();
  flash = 1;
  if (vfxHit) ShowShared(vfxHit, at, 0.5f);
  sfxHit.PlaySound();
  bullet->OnInteractive(at);
}

void ShieldWall::LateUpdate() {
  constexpr float kGrows = 6, kFlashFades = 7;  // shares a second
  // The exchange stores the new state while comparing it with the old, so the sound plays once per
  // change and `up` below is already current.
  if (const bool now = Get<engine::Collider>()->IsEnabled(); now != std::exchange(up, now))
    (up ? sfxUp : sfxDown).PlaySound();
  const float delta = engine::Time().delta;
  // Growing takes a sixth of a second, and a flash fades in a seventh.
  grown = engine::MoveTowards(grown, up ? 1.f : 0.f, delta * kGrows);
  flash = std::max(0.f, flash - delta * kFlashFades);
  look->color.a = grown;
  look->flash = flash * 0.5f;
  // It snaps into place, and bursts outwards when it falls.
  const float size = up ? 0.5f + 0.5f * engine::Eased(engine::Ease::OutBack, grown) : 1.3f - 0.3f * grown;
  // Both formulas give 1 when fully grown, so a standing shield falls without a jump: half faded
  // it is at 1.15, and gone at 1.3.
  look->object->SetScale(size + 0.04f * flash);
}

}  // namespace game
