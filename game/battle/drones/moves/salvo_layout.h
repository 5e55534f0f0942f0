// Where the missiles of a salvo wait around their drone.
#pragma once

#include "game/core/util/random_utility.h"

namespace game::drones {

struct SalvoLayout {
  int count;
  float fan;  // degrees; 0 and less is a straight row of `width`
  float width, nearest, farthest;
  float randomness;  // share of a missile's slot

  struct Place {
    engine::Vec2 offset;
    float angle = 0;  // from straight up
  };
  Place Draw(int missile) const {
    if (count == 1) return {{0, nearest}};
    const float slot = static_cast<float>(missile) + 0.5f + Rules().Range(-randomness, randomness) / 2;
    const float across = slot / static_cast<float>(count) - 0.5f;
    const float away = Rules().Range(nearest, farthest);
    if (fan <= 0) return {{width * across, away}};
    return {engine::Direction(across * fan + 90) * away, across * fan};
  }
};

}  // namespace game::drones
