// What the rest of a battle knows of traps.
#pragma once

#include "engine/event/event.h"

namespace game {

class ITrap {
 public:
  virtual ~ITrap() = default;
  virtual void Explosion() = 0;  // ends it early, in its own way
};

// Raised when a meteorite is destroyed; a run pays experience for it.
engine::Event<>& MeteoriteBurst();

}  // namespace game
