// A frame that is as large as what it holds.
#pragma once

#include "engine/ui/layout.h"

namespace engine {

// What a frame's components would like: the largest of them, unless a LayoutItem says otherwise.
float PreferredWidth(const SceneObject& object);
float PreferredHeight(const SceneObject& object, float width);

class SizeFitter : public Component {
 public:
  bool width = false, height = true;

  Vec2 Fit(Vec2 size) const;  // leaves what it does not fit
  void Enabled() override;
};

// What an arranger should know of one child.
class LayoutItem : public Component {
 public:
  bool ignored = false;           // keeps its own place
  float width = -1, height = -1;  // preferred ones; below 0 its components say
  float share = 0;                // of the room that is left in a row or column
  bool yields = false;            // gets shorter where the row or column is too short for all

  void Enabled() override;
};

}  // namespace engine
