// The interface through which a shield catches what is no bullet, such as a beam.
#pragma once

#include "engine/math/vec.h"

namespace game {

// Catches hits in place of the enemy behind it. Bullets touch it; a beam that ends at it calls this.
class ICatchesHits {
 public:
  virtual ~ICatchesHits() = default;
  virtual void CatchHit(float damage, engine::Vec3 at) = 0;
};

}  // namespace game
