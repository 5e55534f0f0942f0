/*
 * Lets one item follow the finger while the others slide to make room. Lift records the order and
 * the places and switches the arranger off; Dragged moves the lifted item within that order, and
 * Drop writes it into the tree. Update slides the others until all lie still, then Settle clears
 * the order and gives the layout back to the arranger. A filled order therefore marks a drag or
 * the slide after it.
 */
#include "engine/ui/drag_list.h"

#include "engine/ui/arrangers.h"
#include "engine/ui/fade_group.h"
#include "engine/ui/properties.h"
#include "engine/ui/raise.h"

namespace engine {

DESCRIBE(DragList, locked, afterHolding, onLift, onDrop, onOrder, SetLocked);

std::vector<SceneObject*> DragList::Order() const {
  std::vector<SceneObject*> items;
  if (!order.empty()) {
    for (const Ref<SceneObject>& item : order) {
      if (item) items.push_back(item.Get());
    }
    return items;
  }
  for (SceneObject* child : object->Children()) {
    if (child->IsActive() && child->Get<Frame>()) items.push_back(child);
  }
  return items;
}

void DragList::SetLocked(bool on) {
  locked = on;
  if (on) Drop();
}

// --- The finger ---

bool DragList::Grasped(const Touch& touch) {
  // Ends a slide still under way, so that the items are read from the tree again.
  Settle();
  touched = nullptr;
  for (SceneObject* item : Order()) {
    // There is no break: where items overlap, the last in the order wins.
    if (item->Get<Frame>()->Contains(touch.inWorld)) touched = item;
  }
  return false;
}

bool DragList::TakesDrag(Vec2) {
  return !locked && IsInteractable(*object) && touched && (!afterHolding || lifted);
}
bool DragList::HeldLong(const Touch& touch) {
  if (!afterHolding || locked || !touched || !IsInteractable(*object)) return false;
  Lift(touch);
  return true;
}
void DragList::DragBegan(const Touch& touch) {
  if (!lifted) Lift(touch);
}

void DragList::Lift(const Touch& touch) {
  // Must come before Order(), which reads the tree only while this is empty.
  order.clear();
  places.clear();
  const std::vector<SceneObject*> items = Order();
  for (SceneObject* item : items) places.push_back(item->Position());
  order.assign(items.begin(), items.end());
  if (ArrangerBase* arranger = Get<ArrangerBase>()) arranger->SetEnabled(false);
  lifted = touched;
  // Keeps the distance to the finger, so that the item does not jump when it is lifted.
  grip = lifted->Position() - object->ToLocal(Vec3(touch.from));
  above = Raise(*lifted, {}, 1);
  changed = false;
  Tween(lifted->Get<Frame>()).To(kZoom, 1.06f, 0.12f).InRealTime();
  onLift.Raise(lifted.Get());
}

void DragList::Dragged(const Touch& touch) {
  if (!lifted) return;
  const Vec3 at = object->ToLocal(Vec3(touch.inWorld)) + grip;
  lifted->SetPosition({at.x, at.y, lifted->Position().z});
  size_t nearest = 0;
  for (size_t i = 1; i < places.size(); ++i) {
    if (Distance(places[i].XY(), at.XY()) < Distance(places[nearest].XY(), at.XY())) nearest = i;
  }
  const size_t old = std::find(order.begin(), order.end(), lifted) - order.begin();
  if (old == nearest || old >= order.size()) return;
  // The place counts in the finished list: B of A B C D, dragged to place 3, leaves A C D and goes
  // in behind D.
  order.erase(order.begin() + static_cast<std::ptrdiff_t>(old));
  order.insert(order.begin() + static_cast<std::ptrdiff_t>(nearest), lifted);
  changed = true;
}

void DragList::Drop() {
  if (!lifted) return;
  SceneObject& item = *lifted;
  // Cleared first: several callbacks end in Drop, and only the first of them may do the work.
  lifted = nullptr;
  above.End();
  Tween(item.Get<Frame>()).To(kZoom, 1, 0.15f).InRealTime();
  // The tree has the new order at once; the items still travel.
  int index = object->Children().empty() ? 0 : INT_MAX;
  const std::vector<SceneObject*> items = Order();
  for (const SceneObject* one : items) index = std::min(index, one->Index());
  // The items take consecutive indices from the lowest they had, so siblings before them stay in
  // front.
  for (SceneObject* one : items) one->SetIndex(index++);
  onDrop.Raise(&item);
  if (changed) onOrder.Raise();
}

// --- The others make room ---

void DragList::Update() {
  if (order.empty()) return;
  bool still = !lifted;
  for (size_t i = 0; i < order.size() && i < places.size(); ++i) {
    if (!order[i] || order[i] == lifted) continue;
    const Vec3 at = order[i]->Position(), way = places[i] - at;
    const bool isThere = Length(way) < 0.005f;
    still &= isThere;
    // Each update covers 28 percent of the way left, 1 unit shrinking to 0.72 and then 0.52. That
    // alone would never arrive, so below 0.005 the item is put exactly on its place.
    if (at != places[i]) order[i]->SetPosition(isThere ? places[i] : at + way * 0.28f);
  }
  if (still) Settle();
}

void DragList::Settle() {
  if (order.empty() || lifted) return;
  order.clear();
  if (ArrangerBase* arranger = Get<ArrangerBase>()) arranger->SetEnabled(true);
}

}  // namespace engine
