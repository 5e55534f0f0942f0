// A picture that fills its frame: plain, in nine slices, filled or tiled, as sprites are.
#pragma once

#include "engine/draw/sprite.h"
#include "engine/ui/layout.h"
#include "engine/ui/touch.h"

namespace engine {

class Image : public Sprite, public Measured, public Catcher {
 public:
  using Requires = Frame;
  bool keepsAspect = false;    // as large as the frame allows without stretching
  bool catchesTouches = true;  // blocks touches to what lies behind it

  void SetNaturalSize();  // the picture's own
  void SetPicture(std::string name) { picture.Set(name); }
  void SetFilled(float share) { filled = share; }

  void Draw(Batch& batch) override;
  Rect Bounds() const override;
  float PreferredWidth() override { return kind == SpriteKind::Simple && picture ? picture->size.x : 0; }
  float PreferredHeight(float) override {
    return kind == SpriteKind::Simple && picture ? picture->size.y : 0;
  }
  bool Catches(Vec2 inWorld) override { return catchesTouches && Get<Frame>()->Contains(inWorld); }

 private:
  Rect Shape() const;  // in the object's local space
};

}  // namespace engine
