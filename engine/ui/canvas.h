// Canvases: where the interface begins, and parts of it that are sorted for themselves.
//
// The topmost canvas fills the view of its camera, 720 units wide and 1280 or more high, or stands in the
// world with the place and size of its own frame. A canvas below another one only has an order of its own,
// which may change at any time.
#pragma once

#include "engine/draw/drawer.h"
#include "engine/ui/frame.h"

namespace engine {

class Canvas : public SortGroup {
 public:
  static constexpr Vec2 kReference{720, 1280};

  bool fillsView = true;

  void SetFillsView(bool on);
  // Into this place among the others.
  void Sort(Name layer, int order) { sortingLayer = layer, this->order = order; }
  void Follow() { Get<Frame>()->Settle(); }  // its camera

 private:
  friend class Frame;
  bool FillView(Frame& frame);  // whether the view is another one than before
  Rect view;
};

// Keeps the frame beside it out of what notches and rounded corners cover.
class SafeArea : public Component {
 public:
  bool left = true, bottom = true, right = true, top = true;

  void Created() override { Apply(); }
  void Enabled() override { Apply(); }
  void Apply();
};

}  // namespace engine
