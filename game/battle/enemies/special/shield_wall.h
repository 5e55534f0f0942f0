// What is seen and felt of a special enemy's own shield. The attack only switches the collider on this
// object: while that is on, the shield stands, ends the player's bullets and flashes at each.
#pragma once

#include "engine/collision/collider.h"
#include "engine/draw/sprite.h"
#include "engine/object/template.h"
#include "game/battle/field/damage.h"
#include "game/fx/sound_fx.h"

namespace game {

class ShieldWall : public Component {
 public:
  engine::Ref<engine::Sprite> look;
  engine::TemplateRef vfxHit;
  SoundFxToPlay sfxUp, sfxDown, sfxHit;

  void Enabled() override;
  void Touched(const engine::Contact& contact) override;
  void LateUpdate() override;

 private:
  bool up = false;
  float grown = 0, flash = 0;
};

}  // namespace game
