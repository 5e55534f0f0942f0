// How a trap learns what its level says of it.
#pragma once

#include "game/battle/enemies/level/chapter_data.h"

namespace game {

// Answered by a component of the trap's object or below it.
class ITrapSetup {
 public:
  virtual ~ITrapSetup() = default;
  virtual void SetUp(const TrapData& data) = 0;  // and it begins
};

}  // namespace game
