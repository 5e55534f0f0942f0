// The effects of burning and frozen enemies, pooled ahead of a run. Whoever spawns the same templates draws
// from these pools.
#pragma once

#include "engine/object/template.h"
#include "game/core/singletons.h"

namespace game {

enum class ElementalType { BURN, FREEZE, ELECTRIC, RADIOACTIVE, ANTIMATTER, PHOTON };

class SurvivorGameGeneralFx : public TessarSingleton<SurvivorGameGeneralFx> {
 public:
  engine::TemplateRef prefabVfxElementalEffectBurn, prefabVfxElementalEffectFreeze;
  int amountPrepoolVfxElementalEffectBurn = 0, amountPrepoolVfxElementalEffectFreeze = 0;

  // Only BURN and FREEZE have one; the others throw std::logic_error.
  engine::SceneObject& GetElementalEffectVfx(ElementalType type) const;
  void ReturnElementalEffectVfx(ElementalType type, engine::SceneObject& effect) const;

  void Start() override;
};

}  // namespace game
