// A list that is reordered by dragging. The items are its active child frames; a Row, Column or Grid on the
// same object lays them out.
#pragma once

#include "engine/event/token.h"
#include "engine/ui/frame.h"
#include "engine/ui/touch.h"

namespace engine {

class DragList : public Component, public Touchable {
 public:
  bool locked = false;
  bool afterHolding = false;  // drag only after a long press, so that a scroll view around it still scrolls
  Event<SceneObject*> onLift, onDrop;
  Event<> onOrder;  // dropped in another order than before

  // The items in their current order, also during a drag.
  std::vector<SceneObject*> Order() const;
  void SetLocked(bool on);

  void Update() override;
  void Disabled() override { Drop(); }
  bool Grasped(const Touch& touch) override;
  bool HeldLong(const Touch& touch) override;
  void Released(const Touch&) override { Drop(); }
  void Cancelled(const Touch&) override { Drop(); }
  bool TakesDrag(Vec2) override;
  void DragBegan(const Touch& touch) override;
  void Dragged(const Touch& touch) override;
  void DragEnded(const Touch&) override { Drop(); }

 private:
  void Lift(const Touch& touch);
  void Drop();
  void Settle();

  Ref<SceneObject> touched, lifted;
  std::vector<Ref<SceneObject>> order;  // while an item is lifted, and until all lie still
  std::vector<Vec3> places;             // where they lie
  Vec3 grip;                            // from the finger to the item
  Token above;                          // keeps it above the others
  bool changed = false;
};

}  // namespace engine
