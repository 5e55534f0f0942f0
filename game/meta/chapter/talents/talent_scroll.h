// Another way to scroll the talent tree: it follows the finger and glides on after a flick. It is off until
// ActiveMove switches it on; then it takes the drags in place of the scroll view behind it.
#pragma once

#include "engine/ui/fade_group.h"
#include "engine/ui/frame.h"
#include "engine/ui/touch.h"

namespace game::chapter {

class TalentScroll : public engine::Component, public engine::Touchable {
 public:
  engine::Ref<engine::Frame> rectContent;
  engine::Ref<engine::FadeGroup> graphicRaycastContent;  // the nodes take no touches while the tree glides
  bool isActiveMove = false;
  engine::Vec2 vMaxPos{0, -19920}, vMinPos{0, 0};

  void ActiveMove(bool on) { isActiveMove = on; }
  void FirstShowMoveToCurrent();

  void Enabled() override { StopMoving(); }
  void Update() override;
  bool TakesPress() override { return isActiveMove; }
  void Clicked(const engine::Touch&) override { StopMoving(); }
  bool TakesDrag(engine::Vec2) override { return isActiveMove; }
  void DragBegan(const engine::Touch& touch) override;
  void Dragged(const engine::Touch& touch) override;
  void DragEnded(const engine::Touch& touch) override;

 private:
  void StopMoving();
  void KeepInBounds();

  bool isMove = false;
  float posYStart = 0, fLastDragPos = 0;  // of the finger, in the world
  float timeEnter = 0;                    // the touch's age when the drag began
  engine::Vec2 vTarget;
};

}  // namespace game::chapter
