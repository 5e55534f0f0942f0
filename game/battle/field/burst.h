// Bullets that begin at one point in one tick lie on each other there, so a ship that flies in meets all of
// them at once. That hurts it, but kills no healthy one: after the first that meets it, others hurt it only
// while all of them together take no more than a third of its full health.
//
//   burst.Join(at);                     as a bullet begins
//   if (burst.Hurts(damage)) ...        as it meets the ship
#pragma once

#include "engine/math/vec.h"

namespace game {

class Burst {
 public:
  void Join(engine::Vec2 at);
  bool Hurts(float damage);  // a bullet that comes back always does

 private:
  struct Shared {
    engine::Vec2 at;
    int64_t tick;
    float taken = 0;
  };
  std::shared_ptr<Shared> shared;  // until the bullet has met the ship
};

}  // namespace game
