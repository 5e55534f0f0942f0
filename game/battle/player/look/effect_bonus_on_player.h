// What is seen and heard on the ship when a bonus takes effect.
#pragma once

#include "engine/object/template.h"
#include "game/battle/field/bonus_effects.h"
#include "game/battle/field/damage.h"
#include "game/fx/sound_fx.h"

namespace game {

class EffectBonusOnPlayer : public Component, public IBonusEffects {
 public:
  engine::TemplateRef prefabHealEffect, prefabChangeShipEffect, prefabLevelUpBulletEffect,
      prefabEnterSuperModeEffect;
  engine::TemplateRef prefabLevelUpBulletScreenEffect, prefabEnterSuperModeScreenEffect;  // may be empty
  engine::FloatRange effectScaleRange{0.5f, 1};  // of the heal effect, by its intensity
  std::vector<engine::Color> shipThemeColors;    // by ship index; other ships are white
  SoundFxToPlay soundOnHeal, soundOnChangeShip, soundOnUpPower, soundOnSuper;

  void PlayHealEffect(float vfxIntensify) override;
  void PlayChangeShipEffect(ShipNumber ship) override;
  void PlayLevelUpBulletEffect() override;
  void PlaySuperEffect() override;

 private:
  SceneObject& Show(const engine::TemplateRef& effect);
};

}  // namespace game
