// What the developer panels share.
#pragma once

#include "engine/ui/input_field.h"
#include "game/battle/field/drops.h"

namespace game::devtools {

class Panel : public engine::Component {
 public:
  virtual void EnterScene(const std::string& /*scene*/) {}

 protected:
  // Logs an error if the field holds no whole number.
  static std::optional<int> IntegerIn(const engine::InputField& field);
  static void BurnInventory();

  // Outside a battle these do nothing.
  static void Drop(DropBoosterType type, engine::Vec3 at);
  static void ToggleCanTakeDamage();
};

}  // namespace game::devtools
