// The virtual shield, an equipment skill: a pool of points that takes hits before the ship's health does,
// and refills after a while without any.
#pragma once

#include "engine/object/template.h"
#include "engine/particles/effect.h"
#include "engine/ui/fade_group.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "game/battle/player/player.h"

namespace game::gear {

// The bubble under the ship. It absorbs hits while its object is active.
class VirtualShieldEffect : public Component {
 public:
  static constexpr float TimeRecuperate = 15;  // seconds from the last hit until it refills

  engine::Ref<SceneObject> eff;
  engine::Ref<engine::Effect> expEff;
  float maxVal = 0;  // its points when it is full
  bool isShow = false;

  void Setup(float val);        // empty; it begins to fill after 10 s
  float TakeDamage(float dmg);  // returns what it could not absorb
  void SetEffect(bool show);

  void Enabled() override;
  void Disabled() override;
  void Update() override;

 private:
  void Absorb(float& damage) { damage = TakeDamage(damage); }
  void SetPoints(float to);

  float valCurrent = 0;
  double lastTimeTakedDmg = 0;
};

// Its bar on the HUD, which also creates the shield for a ship that has the skill.
class VirtualShieldUI : public OSingeton<VirtualShieldUI> {
 public:
  engine::Ref<engine::FadeGroup> cg;
  engine::Ref<engine::Label> text;
  engine::Ref<engine::Image> fillImg;
  engine::TemplateRef virtualShieldRef;

  void SetVirtualShield(ShipIndex);
  void SetShare(float ofHealth);  // 0: no shield
  void SetValue(float ratio, int points);

  void Start() override;

 private:
  engine::Ref<VirtualShieldEffect> virtualShieldObj;
  bool shown = false;
};

}  // namespace game::gear
