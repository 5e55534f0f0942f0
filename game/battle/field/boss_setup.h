// How a level's boss gets its numbers, right after it was made.
#pragma once

namespace game {

// Answered by a component of the boss's object or below it.
class IBossSetup {
 public:
  virtual ~IBossSetup() = default;
  virtual void Setup(int hp, int damage, int bossType) = 0;
};

}  // namespace game
