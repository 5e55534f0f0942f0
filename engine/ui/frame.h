// Frames: the rectangles of the interface. 100 interface units are 1 world unit, and a frame's object stands
// at its pivot, so that code may move either: what is done to the object is taken over by the frame.
//
// A frame is laid out when somebody reads where or how large it is, or at the end of the tick, and only if
// something it depends on has changed.
#pragma once

#include "engine/object/scene_object.h"
#include "engine/ui/anchors.h"

namespace engine {

class Frame : public Component, public Placer {
 public:
  // Set by templates. Code must use the setters below, which mark the layout dirty.
  Anchors anchors;
  Vec2 pivot{0.5f, 0.5f};
  Vec2 position;        // of the pivot, from its place between the anchors
  Vec2 size{100, 100};  // beyond what the anchors span
  std::optional<Vec4>
      margins;                 // left, bottom, right, top: in place of position and size along stretched axes
  std::optional<Vec2> laidAt;  // where the layout put the object

  // The size it is drawn with.
  Vec2 Size() { return Settle(), drawn; }
  float Width() { return Size().x; }
  float Height() { return Size().y; }
  void SetSize(Vec2 to);
  void SetWidth(float to) { SetSize({to, Height()}); }
  void SetHeight(float to) { SetSize({Width(), to}); }

  Vec2 AnchoredPosition();
  void SetAnchoredPosition(Vec2 to);
  Vec2 SizeBeyondAnchors() { return Settle(), size; }
  void SetSizeBeyondAnchors(Vec2 to);
  // Its lower left and upper right corner, each from its anchor.
  Vec2 LowerOffset() { return AnchoredPosition() - pivot * size; }
  Vec2 UpperOffset() { return AnchoredPosition() + (Vec2{1, 1} - pivot) * size; }
  void SetOffsets(Vec2 lower, Vec2 upper);
  void SetAnchors(const Anchors& to);  // position and size keep their numbers
  void SetPivot(Vec2 to);              // the rectangle moves, its pivot stays

  // A visual scale only: layout and hit tests ignore it.
  float Zoom() const { return zoom; }
  void SetZoom(float to) { zoom = std::max(0.001f, to), object->PlaceLater(); }

  // The rectangle seen from its pivot, in interface units, and from its object, in world units.
  Rect Area() { return {-pivot.x * Width(), -pivot.y * Height(), Width(), Height()}; }
  Rect LocalArea();
  // In the world: lower left, lower right, upper right, upper left.
  std::array<Vec3, 4> Corners();
  Rect WorldArea();  // bounding box of the corners
  bool Contains(Vec2 inWorld);

  Frame* Parent() const { return object->Parent() ? object->Parent()->Get<Frame>() : nullptr; }
  // Marks the layout dirty: call it when an input has changed, a text's preferred size for instance.
  void Changed();
  Event<> resized;  // the drawn size changed; raised when the tick's layout is done

  void Created() override;
  void Enabled() override;
  void Disabled() override;
  void Destroyed() override;
  void Settle() override;
  void ParentChanged(KeepPlace keep) override;
  void ChildrenChanged() override;

  // For layouts, which set a child's place and size.
  void PlaceAt(Vec2 lowerLeft, Vec2 drawnSize, Vec2 parentSize);

 private:
  friend class Layout;
  friend class Canvas;
  void Mark();
  bool DependsOnChildren() const;
  Frame* TopmostChanged();
  void Place();
  void PlaceChildren(bool all);
  void TakeMargins();
  void TakeMoves();  // adopts moves made directly on the object
  void MoveObject();

  Vec2 drawn;  // as laid out last
  Vec2 drawnPivot;
  Vec2 hangsAt;            // its place between the anchors, from the parent's pivot
  uint32_t settledAt = 0;  // the layout's count of changes
  bool changed = true, isNew = true;
  bool keepsPlace = false;  // its parent changed, but not its place in the world
};

}  // namespace engine
