#include "game/battle/survivor/run/survivor_game_general_fx.h"

#include "engine/object/pool.h"

namespace game {

DESCRIBE(SurvivorGameGeneralFx, prefabVfxElementalEffectBurn, prefabVfxElementalEffectFreeze,
         amountPrepoolVfxElementalEffectBurn, amountPrepoolVfxElementalEffectFreeze);

void SurvivorGameGeneralFx::Start() {
  engine::PoolOf(*prefabVfxElementalEffectBurn).AddSlowly(amountPrepoolVfxElementalEffectBurn, 1);
  engine::PoolOf(*prefabVfxElementalEffectFreeze).AddSlowly(amountPrepoolVfxElementalEffectFreeze, 1);
}

engine::SceneObject& SurvivorGameGeneralFx::GetElementalEffectVfx(ElementalType type) const {
  if (type != ElementalType::BURN && type != ElementalType::FREEZE)
    throw std::logic_error("this element has no effect");
  return engine::Spawn(
      *(type == ElementalType::BURN ? prefabVfxElementalEffectBurn : prefabVfxElementalEffectFreeze));
}

}  // namespace game
