// What has changed in the interface and must be laid out before the picture.
#pragma once

#include "engine/event/service.h"
#include "engine/ui/frame.h"

namespace engine {

class Drawer;

// Components beside a frame that place the frames below it.
class Arranger {
 public:
  virtual void Arrange(Frame& frame) = 0;

 protected:
  ~Arranger() = default;
};

// Components that know how large they would like to be: texts, pictures, arrangers.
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

  // The tick does both before the picture: lays out what has changed, and hands down what groups and masks
  // say.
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

// The game's, made when the first frame needs it.
Layout& Layouts();

}  // namespace engine
