/*
 * Relays contact callbacks to the components of `to`, or else of the parent. The contact is passed
 * unchanged, so `own` is still the collider on the forwarder's object.
 */
#include "engine/collision/contact_forwarder.h"

namespace engine {

DESCRIBE(ContactForwarder, to);

void ContactForwarder::Forward(Callback what, const Contact& contact) {
  const SceneObject* target = to ? to.Get() : object->Parent();
  if (!target) return;
  const std::vector<Component*> components = target->Components();  // the calls may change them
  for (Component* component : components) {
    if (component->On() && component->Started()) TellComponent(*component, what, contact);
  }
}

}  // namespace engine
