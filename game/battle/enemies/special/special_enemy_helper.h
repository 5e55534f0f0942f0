// What special enemies of both generations, and captains, ask of the view and the ship.
#pragma once

#include "engine/collision/probe.h"
#include "engine/object/template.h"
#include "engine/tween/tweens.h"
#include "game/battle/field/damage.h"

namespace game::SpecialEnemyHelper {

engine::Rect View();  // what the main camera shows
// Despite its name: whether the point lies strictly inside the view.
bool CheckOutsideScreen(Vec3 point);
// A point `xRange` away, inside the view. Where some draws find none: the one towards the view's middle.
// `yRange` has no effect: the points lie on a circle.
Vec3 FindRandomNear(Vec3 center, float xRange, float yRange = 0);

// Turns the object until its lower side faces the target.
engine::RunningTween RotateToPlayer(SceneObject& object, Vec3 target, float duration);
// One tick's share of that turn, to any target. None in a pause.
void TurnTowards(SceneObject& object, Vec3 target, float share);

// The ship takes the damage once if the probe meets it. Never in a pause.
bool HurtShipIn(const engine::Probe& probe, float damage);
// One tick of a beam or puddle: a part of the damage, 1 to 100.
inline float TickDamage(int damage, int parts) {
  return static_cast<float>(std::clamp(damage / parts, 1, 100));
}

// An instance from the pool, turned as its template is. None for no template, or while the scene closes.
SceneObject* Show(const engine::TemplateRef& effect, Vec3 at);
// The end of captains and turrets: an explosion that shakes the screen.
void Explode(SceneObject& enemy, const engine::TemplateRef& effect, engine::Name sound);
void Switch(const std::vector<engine::Ref<SceneObject>>& objects, bool on);  // empty references pass

}  // namespace game::SpecialEnemyHelper
