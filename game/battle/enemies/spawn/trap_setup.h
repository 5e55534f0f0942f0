// The interface through which a trap gets its level data.
#pragma once

#include "game/battle/enemies/level/chapter_data.h"

namespace game {

// Implemented by a component of the trap's object or below it.
class ITrapSetup {
 public:
  virtual ~ITrapSetup() = default;
  virtual void SetUp(const TrapData& data) = 0;  // also starts the trap
};

}  // namespace game
