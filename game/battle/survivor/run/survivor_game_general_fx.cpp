/*
 * Fills the pools of the burn and freeze effects at the start, then spawns an effect by its
 * element and takes it back by switching it off. Spawning and returning ask the same helper which
 * elements have an effect, but only spawning refuses the others.
 */
#include "game/battle/survivor/run/survivor_game_general_fx.h"

#include "engine/object/pool.h"
#include "game/fx/trails/trail_controls.h"

namespace game {

DESCRIBE(SurvivorGameGeneralFx, prefabVfxElementalEffectBurn, prefabVfxElementalEffectFreeze,
         amountPrepoolVfxElementalEffectBurn, amountPrepoolVfxElementalEffectFreeze);

namespace {

bool HasPooledEffect(ElementalType type) {
  return type == ElementalType::BURN || type == ElementalType::FREEZE;
}

// Marks the trail that burns behind the character.
class EffectPlayerTrailBurn : public engine::Component {
 public:
  engine::Ref<CollideableTrail> collideableTrail;
};
DESCRIBE(EffectPlayerTrailBurn, collideableTrail);

}  // namespace

void SurvivorGameGeneralFx::Start() {
  engine::PoolOf(*prefabVfxElementalEffectBurn).AddSlowly(amountPrepoolVfxElementalEffectBurn, 1);
  engine::PoolOf(*prefabVfxElementalEffectFreeze).AddSlowly(amountPrepoolVfxElementalEffectFreeze, 1);
}

engine::SceneObject& SurvivorGameGeneralFx::GetElementalEffectVfx(ElementalType type) const {
  // Has to come before the choice below, which takes whatever is not BURN for FREEZE.
  if (!HasPooledEffect(type)) throw std::logic_error("this element has no effect");
  return engine::Spawn(
      *(type == ElementalType::BURN ? prefabVfxElementalEffectBurn : prefabVfxElementalEffectFreeze));
}

void SurvivorGameGeneralFx::ReturnElementalEffectVfx(ElementalType type, engine::SceneObject& effect) const {
  // An element without an effect is passed over here, so a caller may return without asking first.
  if (HasPooledEffect(type)) effect.SetActive(false);
}

}  // namespace game
