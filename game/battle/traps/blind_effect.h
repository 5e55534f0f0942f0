// Places the oil puddles of traps, and darkens the screen while the ship is in any of them.
#pragma once

#include "game/battle/fight/hazards/oil.h"

namespace game::traps {

class PlayerBlindEffectManager : public TessarSingleton<PlayerBlindEffectManager> {
 public:
  engine::Ref<EffectOverlayFade> darkOverlay;
  engine::TemplateRef prefabOilZone;
  SoundFxToPlay sfxEnterPuddle, sfxExitPuddle;
  float oilPuddlePositionZ = -1;

  void SpawnOilZone(float x, float y, float size, float existDuration);
  void ClearAll();
  bool IsDarkOverlayShown() const { return isDarkOverlayShown; }

  void Start() override;

 private:
  void OnEnterOrExit();

  bool isDarkOverlayShown = false;
  std::vector<engine::LifeRef<fight::Boss10OilZone>> oilPuddles;
};

}  // namespace game::traps
