// What a branch has in common: how visible, how grey, and whether it can be touched. Groups below others add
// to them.
#pragma once

#include "engine/object/scene_object.h"

namespace engine {

class FadeGroup : public Component {
 public:
  float alpha = 1;
  float grey = 0;              // 1 is without colour
  bool interactable = true;    // its controls answer
  bool catchesTouches = true;  // else touches go to what lies behind

  void SetAlpha(float to) { alpha = to; }
  void SetInteractable(bool on) { interactable = on; }
  void Show(bool on) { alpha = on, interactable = catchesTouches = on; }  // at once
};

// Greys out an object with all below it, skeletons and particles too.
inline void GreyOut(SceneObject& object, float amount = 1) { object.GetOrAdd<FadeGroup>().grey = amount; }

// Whether all groups above allow it.
bool IsInteractable(const SceneObject& object);
bool CatchesTouches(const SceneObject& object);

}  // namespace engine
