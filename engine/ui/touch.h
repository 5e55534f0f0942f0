// Touch routing: hit tests, presses, clicks and drags.
//
// The topmost Catcher under the finger is hit, and the touch bubbles up the tree from it: the nearest
// Touchable that takes presses is pressed. If the finger moves, the nearest that takes drags in that
// direction gets it; the press is then canceled, and the drag keeps its owner until the finger lifts. So a
// button inside a list inside sideways pages can be pressed, and a drag on it scrolls whichever of them goes
// that way. Of controls that several fingers press at once, the first one released is clicked.
//
// The mouse wheel scrolls the nearest list under the pointer that it can; nothing else answers it.
#pragma once

#include "engine/event/event.h"
#include "engine/event/token.h"
#include "engine/object/scene_object.h"

namespace engine {

struct Touch {
  int finger = 0;
  Vec2 screen;        // in pixels, from the lower left
  Vec2 inWorld;       // on the receiver's plane
  Vec2 moved;         // in the world, since the last callback
  Vec2 from;          // in the world, where it came down
  float seconds = 0;  // real seconds since it came down
};

// Interface of hit-test targets: components that a finger can hit.
class Catcher {
 public:
  virtual bool Catches(Vec2 inWorld) = 0;

 protected:
  ~Catcher() = default;
};

// Interface of components that receive touches. On a sprite or a collider they need a TouchArea to be hit.
class Touchable {
 public:
  // A finger came down on it or on a descendant. Returning true suppresses the press.
  virtual bool Grasped(const Touch&) { return false; }
  virtual void Entered(const Touch&) {}  // a finger that is down is on it
  virtual void Left(const Touch&) {}

  virtual bool TakesPress() { return false; }
  virtual void Pressed(const Touch&) {}
  virtual void Released(const Touch&) {}   // after a press, wherever the finger is now
  virtual void Clicked(const Touch&) {}    // released on it
  virtual void Cancelled(const Touch&) {}  // the touch was taken over, e.g. by a drag
  // A long press. Returning true consumes it, and no click follows. The nearest is asked first.
  virtual bool HeldLong(const Touch&) { return false; }

  virtual bool TakesDrag(Vec2 /*way*/) { return false; }
  virtual void DragBegan(const Touch&) {}
  virtual void Dragged(const Touch&) {}
  virtual void DragEnded(const Touch&) {}

  // The mouse wheel was turned over it, by notches to the right or down. True: it scrolls that way.
  virtual bool Wheeled(Vec2 /*notches*/) { return false; }

 protected:
  ~Touchable() = default;
};

class Touches : public Service<Touches> {
 public:
  static constexpr float kDragFrom = 12;     // drag threshold, in interface units
  static constexpr float kLongPress = 0.5f;  // seconds

  Touches();

  // Raw touch input: positions in screen pixels, from the lower left.
  void Down(int finger, Vec2 place);
  void Move(int finger, Vec2 place);
  void Up(int finger, Vec2 place);
  void Cancel(int finger);
  void Wheel(Vec2 place, int notches);  // away from the user

  Block block;  // while anybody asks, nothing can be touched

  // What lies under a place, topmost first.
  std::vector<SceneObject*> Under(Vec2 place) const;
  bool IsOverInterface(Vec2 place) const;

  Event<std::string> sound;  // a control asks for a sound; the game plays it

 private:
  struct Finger {
    int id = 0;
    Vec2 began, place;  // in pixels
    double since = 0;
    bool held = false, answered = false;      // long press: fired, and consumed
    std::vector<Ref<Touchable>> chain, over;  // where it came down, and where it is
    Ref<Touchable> pressed, dragged;
    Vec2 told;  // position at the last Dragged call
  };
  Finger* Find(int finger);
  void Tick();
  void HoldLong(const Finger& finger);
  void ToOver(Finger& finger, std::vector<Ref<Touchable>> now);
  Touch For(const Finger& finger, Touchable& to) const;
  void Tell(const Finger& finger, const Ref<Touchable>& to, const char* what,
            void (Touchable::*call)(const Touch&));
  bool Ask(const Finger& finger, const Ref<Touchable>& to, const char* what,
           bool (Touchable::*call)(const Touch&));

  std::vector<Finger> fingers;
};

// Where a place on the screen is in the world, on the plane of an object and through the camera that shows
// it.
Vec2 OnPlaneOf(const SceneObject& object, Vec2 screen);

// Exposes touches on an object as events, for templates and other components. It needs a Catcher on the
// object or below it: an Image, a TouchArea.
class TouchEvents : public Component, public Touchable {
 public:
  bool drags = false;  // takes drags of all directions
  Event<> onPress, onRelease, onClick, onLongPress, onEnter, onLeave;
  Event<const Touch*> onDragBegin, onDrag, onDragEnd;

  bool TakesPress() override { return true; }
  void Pressed(const Touch&) override { onPress.Raise(); }
  void Released(const Touch&) override { onRelease.Raise(); }
  void Clicked(const Touch&) override { onClick.Raise(); }
  void Cancelled(const Touch&) override { onRelease.Raise(); }
  bool HeldLong(const Touch&) override;
  void Entered(const Touch&) override { onEnter.Raise(); }
  void Left(const Touch&) override { onLeave.Raise(); }
  bool TakesDrag(Vec2) override { return drags; }
  void DragBegan(const Touch& touch) override { onDragBegin.Raise(&touch); }
  void Dragged(const Touch& touch) override { onDrag.Raise(&touch); }
  void DragEnded(const Touch& touch) override { onDragEnd.Raise(&touch); }
};

// Makes an object without a picture of its own touchable: in its frame, its colliders, or around its sprites.
class TouchArea : public Component, public Catcher {
 public:
  bool Catches(Vec2 inWorld) override;
};

}  // namespace engine
