// What the ship shows when loot reaches it. A component of the ship's object implements it.
#pragma once

#include "engine/math/vec.h"

namespace game {

class ILootCollector {
 public:
  virtual ~ILootCollector() = default;
  virtual void CollectCoin(int coinType) = 0;
  virtual void CollectGem() = 0;
  virtual void CollectInfiniteStone(engine::Color color) = 0;  // also equipment and recipes
};

}  // namespace game
