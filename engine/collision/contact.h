// The argument of the contact callbacks Touched, Touching and Parted.
#pragma once

#include "engine/collision/collider.h"

namespace engine {

struct Contact {
  Collider& own;
  Collider& other;
  SceneObject& object;  // the other's
  Vec2 point;           // in the world, where they meet
};

// Calls the component's Touched, Touching or Parted, as `what` says.
void TellComponent(Component& component, Component::Callback what, const Contact& contact);

}  // namespace engine
