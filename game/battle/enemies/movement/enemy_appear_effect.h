// The gate through which an enemy teleports in: a core flies to an aura that waits at the target.
#pragma once

#include "engine/time/routine.h"
#include "game/battle/field/damage.h"

namespace game {

class EnemyAppearEffect : public Component {
 public:
  engine::Ref<SceneObject> core, aura;
  engine::TemplateRef opens;  // shown when the core arrives

  // The outcome ends when the enemy may appear.
  engine::Outcome Setup(Vec3 from, Vec3 target);

 private:
  engine::Routine Open(Vec3 target, engine::Pledge opened);
};

}  // namespace game
