// What a volley has taken from the ship. Its bullets lie on each other where they begin, so a ship that flies
// in there meets all of them at once: they hurt it, but together they kill no healthy one.
//
//   const auto volleyDamage = std::make_shared<VolleyDamage>();          pattern shots and wrecks do so
//   bullet.Get<IGetDamage>()->volleyDamage = volleyDamage;               for each bullet of the volley
#pragma once

namespace game {

class VolleyDamage {
 public:
  // Whether a bullet that meets the ship hurts it. The first one always does; with the others the volley
  // takes at most a third of the ship's full health.
  bool Add(float damage, float healthMax) {
    if (taken > 0 && taken + damage > healthMax / 3) return false;
    taken += damage;
    return true;
  }

 private:
  float taken = 0;
};

}  // namespace game
