// The page of motions that are put together or set off by code.
#include "engine/time/timers.h"
#include "engine/tween/tween.h"
#include "game/fx/motion/motion_graphics.h"
#include "game/fx/motion/ui_appear.h"
#include "game/fx/vfx_control.h"

namespace game {

// One hop: the simplest motion that a group or a sequence can have.
class HopMotion : public UIMotionGraphicBase {
 protected:
  void OnStartMotion() override {
    engine::Tween(object)
        .ScaleTo(1.5f, 0.2f / RunSpeed())
        .BackAndForth(2)
        .OnEnd(this, &UIMotionGraphicBase::FinishMotion);
  }
};
DESCRIBE(HopMotion);

// Sets them off again and again.
class MotionsShow : public engine::Component {
 public:
  void Start() override { Run(Repeat()); }

 private:
  engine::Routine Repeat() {
    for (bool isOn = true;; isOn = !isOn) {
      auto& groups = *object->GetBelow<UIAppear>();
      isOn ? groups.onIn() : groups.onOut(true);
      object->GetBelow<UIMotionGraphicGroup>()->StartMotion();
      object->GetBelow<UIMotionGraphicSequence>()->StartMotion();
      object->GetBelow<ParticleIntensityControl>()->SetIntensity(isOn ? 1.f : 0.2f);
      co_await engine::Seconds(2);
    }
  }
};
DESCRIBE(MotionsShow);

}  // namespace game
