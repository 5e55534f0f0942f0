// What has changed in the interface and must be laid out before the picture.
#pragma once

#include "engine/event/service.h"
#include "engine/ui/frame.h"

namespace engine {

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

  // Lays out what has changed; the tick does it before the picture.
  void Run();

  // What the interface's camera shows of the world.
  Rect view{-3.6f, -6.4f, 7.2f, 12.8f};
  // What notches and rounded corners cover, as shares of the view: left, bottom, right, top.
  const Vec4& Covered() const { return covered; }
  void SetCovered(const Vec4& shares);

  int64_t placed = 0;  // frames laid out so far; a screen at rest adds none

 private:
  friend class Frame;
  std::vector<Ref<Frame>> changed, resized;
  Vec4 covered;
};

// The game's, made when the first frame needs it.
Layout& Layouts();

}  // namespace engine
