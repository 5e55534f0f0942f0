// A wheel of fourteen slots, and the base of the popups that turn one.
#pragma once

#include "engine/particles/effect.h"
#include "engine/tween/tween.h"
#include "engine/ui/image.h"
#include "game/state/liveops/spin/lucky_spin.h"
#include "game/ui/popups/base_popup.h"

namespace game::liveops {

// "spin/wheel". Slot i is under the pointer when the disc has turned by i slots counter-clockwise.
class PrizeWheel : public engine::Component {
 public:
  static constexpr float kSlotAngle = 360.f / kWheelSlots;

  Ref<engine::SceneObject> disc, pointer;
  Ref<engine::Image> evenLamps, oddLamps, winLight;
  Ref<engine::Effect> burst;
  engine::TemplateRef slotLook;
  float slotRadius = 200;

  void Fill(const rewards::Rewards& gifts);
  engine::SceneObject& Slot(int index) const { return *slots.at(index); }
  float Angle() const { return angle; }  // 0 to 360

  void BeginTurn();
  void TurnTo(float degrees);  // each peg that passes flicks the pointer
  void ShowWinner(int slot);

  void Update() override;

 private:
  std::vector<Ref<engine::SceneObject>> slots;
  float angle = 0, flick = 0;
  int peg = 0;
  float lampPhase = 0;
  float excitement = 0;  // 1 while it races or has just won; it fades to 0
};

class SpinBase : public BasePopupUI {
 public:
  float angle = PrizeWheel::kSlotAngle;
  engine::Easing curve;
  float duration = 5;
  int spinRound = 6;
  Ref<PrizeWheel> skeletalPanel;

  // Turns the wheel onto the slot, and ends when it stands.
  virtual engine::Routine Spin(Ref<PrizeWheel> wheel, int slot);
};

}  // namespace game::liveops
