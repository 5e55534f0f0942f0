/*
 * Turns each bonus into an effect hung on the ship plus its sound. The callers share one helper
 * that spawns the effect; the level-up and super ones can add a second, unparented effect for the
 * screen, which is left out when its template is empty.
 */
#include "game/battle/player/look/effect_bonus_on_player.h"

#include "engine/object/pool.h"
#include "engine/particles/effect.h"

namespace game {

DESCRIBE(EffectBonusOnPlayer, prefabHealEffect, prefabChangeShipEffect, prefabLevelUpBulletEffect,
         prefabLevelUpBulletScreenEffect, prefabEnterSuperModeEffect, prefabEnterSuperModeScreenEffect,
         effectScaleRange, shipThemeColors, soundOnHeal, soundOnChangeShip, soundOnUpPower, soundOnSuper);

// Dereferences the template without a check, so each effect passed here has to be set. As a child
// of the ship, the effect moves along with it.
SceneObject& EffectBonusOnPlayer::Show(const engine::TemplateRef& effect) {
  return Spawn(*effect, {.parent = object, .position = Vec3{0, 0, -1}});
}

void EffectBonusOnPlayer::PlayHealEffect(float vfxIntensify) {
  Show(prefabHealEffect).SetScale(effectScaleRange.At(vfxIntensify));
  soundOnHeal.PlaySound();
}

void EffectBonusOnPlayer::PlayChangeShipEffect(ShipNumber ship) {
  const int index = ship.Index().value;
  // Rejects negative indexes too: with 3 colors, 0 to 2 are themed, while -1 and 3 get the default
  // color.
  const bool themed = index >= 0 && index < std::ssize(shipThemeColors);
  Show(prefabChangeShipEffect)
      .Get<engine::Effect>()
      ->SetColor(themed ? shipThemeColors[index] : engine::Color());
  soundOnChangeShip.PlaySound();
}

void EffectBonusOnPlayer::PlayLevelUpBulletEffect() {
  Show(prefabLevelUpBulletEffect);
  if (prefabLevelUpBulletScreenEffect) Spawn(*prefabLevelUpBulletScreenEffect);
  soundOnUpPower.PlaySound();
}

void EffectBonusOnPlayer::PlaySuperEffect() {
  Show(prefabEnterSuperModeEffect);
  if (prefabEnterSuperModeScreenEffect) Spawn(*prefabEnterSuperModeScreenEffect);
  soundOnSuper.PlaySound();
}

}  // namespace game
