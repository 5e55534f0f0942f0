// The Spider Queen's webs. They show her hold on the field and do nothing to ship or bullets.
#pragma once

#include "game/battle/fight/machine/mini_boss_component.h"

namespace game::miniboss {

// Beside a drawer with the "pinch" shader. Webs that share a material show the same pull.
class MiniBoss004SpiderWeb : public Component {
 public:
  Ref<SceneObject> effector;  // what pulls it
  bool enablePinchEffect = true;
  float maxPinchStrength = -0.1f;
  float lerpOffset = 0.1f, lerpPinchStrength = 0.1f;  // shares of the way that a frame makes
  TemplateRef prefabEffectTorn;

  void Tear();  // destroys it

  void Start() override;
  void Step() override;

 private:
  engine::MaterialProperties& SharedProperties() const;
  engine::Vec4 pull;  // x and y of its point, its reach, its strength
};

}  // namespace game::miniboss
