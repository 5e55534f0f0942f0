// Areas that stay for a while, such as rays and black holes, and what they do to whatever is inside.
#pragma once

#include "game/battle/survivor/skills/damage_dealer.h"

namespace game::skills {

// What overlaps the area now, the dying left out.
Targets OccupantsOf(engine::Collider& area);
// Zones move ordinary enemies and loose objects, but no elite and no boss.
bool YieldsToZones(const SceneObject& target);
bool IsDying(const SceneObject& target);

// While it is enabled, it clears the enemy bullets that touch the colliders of its object.
class BulletSweeper : public Component {
 public:
  float interval = 0.04f;

  void Update() override;

 private:
  double nextSweep = 0;
};

}  // namespace game::skills
