// Hands the contacts of its own object on to another one: a shield, a ram, a hand that is part of an enemy.
#pragma once

#include "engine/collision/contact.h"

namespace engine {

class ContactForwarder : public Component {
 public:
  Ref<SceneObject> to;  // empty: the parent

  void Touched(const Contact& contact) override { Forward(kTouched, contact); }
  void Touching(const Contact& contact) override { Forward(kTouching, contact); }
  void Parted(const Contact& contact) override { Forward(kParted, contact); }

 private:
  void Forward(Callback what, const Contact& contact);
};

}  // namespace engine
