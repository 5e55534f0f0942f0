// The UI layout pass: tracks dirty frames and lays them out before drawing.
#pragma once

#include "engine/event/service.h"
#include "engine/ui/frame.h"

namespace engine {

class Drawer;

// Interface of components that place the children of their object's Frame.
class Arranger {
 public:
  virtual void Arrange(Frame& frame) = 0;

 protected:
  ~Arranger() = default;
};

// Interface of components with a preferred size: labels, images, arrangers.
class Measured {
 public:
  virtual float PreferredWidth() = 0;
  virtual float PreferredHeight(float width) = 0;  // when it gets this width

 protected:
  ~Measured() = default;
};

class Layout : public Service<Layout> {
 public:
  Layout();

  int64_t placed = 0;  // frames laid out so far; a screen at rest adds none

  // Runs each tick before drawing: lays out dirty frames, then applies fade groups and masks to their
  // drawers.
  void Run();

 private:
  friend class Frame;
  void HandDown();
  const std::vector<Ref<Frame>>& Take(std::vector<Ref<Frame>>& list);

  std::vector<Ref<Frame>> changed, resized, taken;
  std::vector<Component*> found;
  std::vector<Ref<Drawer>> handed;  // drawers that a group or mask has changed
  uint32_t marks = 1;               // counts changes
  bool atRest = false;              // from here to the next tick views don't change
};

// The game's Layout, created on first use.
Layout& Layouts();

}  // namespace engine
