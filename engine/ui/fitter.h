// Preferred sizes, and frames that fit their content.
#pragma once

#include "engine/ui/layout.h"

namespace engine {

// The largest preferred size of the object's components, unless a LayoutItem overrides it.
float PreferredWidth(const SceneObject& object);
float PreferredHeight(const SceneObject& object, float width);

class SizeFitter : public Component {
 public:
  using Requires = Frame;
  bool width = false, height = true;

  Vec2 Fit(Vec2 size) const;  // returns `size` with the fitted axes replaced
  void Enabled() override;
};

// Layout options of one child of a Row, Column or Grid.
class LayoutItem : public Component {
 public:
  using Requires = Frame;
  bool ignored = false;           // keeps its own place
  float width = -1, height = -1;  // preferred size; negative: ask its components
  float share = 0;                // of the room that is left in a row or column
  bool yields = false;            // shrinks where the row or column is too short for all

  void Enabled() override;
};

}  // namespace engine
