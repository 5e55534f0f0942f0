// The interface through which a boss gets its health and damage, right after it is spawned.
#pragma once

namespace game {

// Implemented by a component of the boss's object or below it.
class IBossSetup {
 public:
  virtual ~IBossSetup() = default;
  virtual void Setup(int hp, int damage, int bossType) = 0;
};

}  // namespace game
