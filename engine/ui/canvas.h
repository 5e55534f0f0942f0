// Canvases: the roots of the interface, and subtrees with a draw order of their own.
//
// The topmost canvas fills the view of its camera, 720 units wide and 1280 or more high, or stands in the
// world with the place and size of its own frame. A canvas below another one only has an order of its own.
// Its sorting layer and order may be changed at any time; with a sorting layer it leaves the canvas above
// and lies where that layer is.
#pragma once

#include "engine/draw/camera.h"
#include "engine/draw/drawer.h"
#include "engine/ui/frame.h"

namespace engine {

// Which side of the view is as long as the canvas's reference. The other may be longer or shorter, but with
// Whole neither is shorter.
enum class CanvasMatch { Whole, Width, Height };
ENUM_NAMES(CanvasMatch, Whole, Width, Height);

class Canvas : public SortGroup {
 public:
  using Requires = Frame;
  static constexpr Vec2 kReference{720, 1280};

  bool fillsView = true;
  CanvasMatch match = CanvasMatch::Whole;
  Ref<Camera> camera;  // none: the main one

  void SetFillsView(bool on);  // off: stays where it is, in the world
  void SetMatch(CanvasMatch to);
  Rect View() const;  // what its camera shows of the world
  void Follow() { Get<Frame>()->Settle(); }

 private:
  friend class Frame;
  bool FillView(Frame& frame);  // returns whether the view has changed
  Rect view;
};

// Keeps its object's Frame inside the safe area, clear of notches and gesture bars.
class SafeArea : public Component {
 public:
  bool bottom = true, top = true;  // a side that is off keeps its anchor

  void Created() override { Apply(); }
  void Apply();
};

}  // namespace engine
