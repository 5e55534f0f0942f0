// The ship's magnet: while it is on, drops fly to the ship from everywhere.
#pragma once

#include "engine/object/template.h"
#include "game/battle/field/damage.h"
#include "game/fx/sound_fx.h"

namespace game {

class PlayerMagneticField : public Component {
 public:
  engine::TemplateRef vfxFieldAppear, vfxFieldDisappear;
  engine::Ref<SceneObject> vfxFieldActive;  // shown while it is on
  SoundFxToPlay sfxFieldAppear, sfxFieldDisppear;

  void ActivateField(float existTime);  // restarts it if it is on; below 0: no time limit
  void DeactivateField();               // heard also if it is off

  bool IsEnableField() const { return isEnabled; }
  float TotalTime() const { return existTime; }
  float RemainTime() const { return existTime - Lasted(); }
  float RemainPercentage() const { return 1 - Lasted() / existTime; }

  engine::Event<> onMagneticFieldAppeared, onMagneticFieldDisappeared;
  engine::Event<int> ActiveMagnet;  // for so many whole seconds

 private:
  float Lasted() const { return static_cast<float>(engine::Time().time - timeStart); }
  void Show(const engine::TemplateRef& effect);

  bool isEnabled = false;
  float existTime = 1;
  double timeStart = 0;
};

}  // namespace game
