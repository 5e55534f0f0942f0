// What traps show and what their blasts do. All warnings have one look, in assets/templates/traps/warnings:
// "lane" for what comes along a line, "zone" for a blast, "sign" for a place.
#pragma once

#include "engine/collision/collisions.h"
#include "game/battle/traps/trap_base.h"

namespace game::traps {

// Plays an effect that extends traps/warnings/zone, for a blast of this radius that comes after so long.
void ShowWarningZone(Effect* zone, float radius, float seconds);
// A pooled effect that releases itself; `scale` multiplies its template's. The template may be empty.
void PlayOnce(const TemplateRef& effect, Vec3 at, float scale = 1);
// Ends effects at once, so that none of them plays on in the trap's next life. Any may be null.
void SwitchOff(std::initializer_list<Effect*> effects);
// Hits the ship if its middle is nearer than `radius`. The damage is rounded.
void BlastShip(Vec2 centre, float radius, float damage);
// Whether the probe meets a collider of the ship on these layers.
bool ReachesShip(const engine::Probe& probe, engine::LayerMask layers);

}  // namespace game::traps
