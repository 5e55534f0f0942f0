// Alpha, greyness and touch flags for a whole subtree. Nested groups combine.
#pragma once

#include "engine/object/scene_object.h"

namespace engine {

class FadeGroup : public Component {
 public:
  float alpha = 1;
  float grey = 0;              // 1 is without color
  bool interactable = true;    // its controls react to touches
  bool catchesTouches = true;  // else touches go to what lies behind

  void SetAlpha(float to) { alpha = to; }
  void SetInteractable(bool on) { interactable = on; }
  void Show(bool on) { alpha = on, interactable = catchesTouches = on; }  // at once
};

// Greys out an object with all below it, skeletons and particles too.
inline void GreyOut(SceneObject& object, float amount = 1) { object.GetOrAdd<FadeGroup>().grey = amount; }

// Whether every FadeGroup above the object allows it.
bool IsInteractable(const SceneObject& object);
bool CatchesTouches(const SceneObject& object);

}  // namespace engine
