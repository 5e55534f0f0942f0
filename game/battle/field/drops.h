// What enemies and traps leave behind.
#pragma once

#include "game/battle/field/damage.h"

namespace game {

// Level files store the numeric values.
enum class DropBoosterType { Random, Power, Super, Ship, Healing, Magnet, Bomb, Drone };
ENUM_NAMES(DropBoosterType, Random, Power, Super, Ship, Healing, Magnet, Bomb, Drone);

class IDropBonus {
 public:
  virtual ~IDropBonus() = default;
  virtual void DropItem(DropBoosterType type, Vec3 position, float percent) = 0;
  virtual void DropLuckyTrainBox(Vec3 /*position*/, int /*trains*/) {}
};
engine::Ref<IDropBonus>& DropBonus();  // set by the drop manager; null where nothing is dropped

}  // namespace game
