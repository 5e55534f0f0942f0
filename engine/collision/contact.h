// What the two sides of a contact are told.
#pragma once

#include "engine/collision/collider.h"

namespace engine {

struct Contact {
  Collider& own;
  Collider& other;
  SceneObject& object;  // the other's
  Vec2 point;           // in the world, where they meet
};

// Calls what the component answers to such a contact.
void TellComponent(Component& component, Component::Callback what, const Contact& contact);

}  // namespace engine
