// Protect Station: waves until the time limit, over a station that must not fall.
#pragma once

#include "engine/draw/sprite.h"
#include "game/battle/modes/side/wave_flow.h"

namespace game::side {

// Counts hits instead of damage, so that it lasts as long against the enemies of any stage. Whatever would
// hurt the ship hits it once on its way in; plain bullets end there.
class ProtectedStation : public Component {
 public:
  int hitsMax = 60;
  float radius = 1;
  Ref<engine::Sprite> shield;  // flashes at a hit
  engine::Color wornColor;     // which its hull takes on, hit by hit
  TemplateRef vfxHit, vfxDie;
  SoundFxToPlay sfxHit, sfxDie;

  int hitsTaken = 0;
  Event<> onDestroyed;

  void TakeHit(Vec3 at);
  void Update() override;

 private:
  std::vector<int> inside;  // the ids of colliders that have hit it already
};

class GameplayFlowManagerProtectStation : public WaveFlow {
 public:
  Ref<ProtectedStation> station;

  GamePlayMode GameMode() const override { return GamePlayMode::ProtectStation; }
  void Update() override { WinAtTimeLimit(); }

 private:
  void SetUpMode() override {
    station->onDestroyed.Add(this, [this] { LoseGame(); });
  }
};

}  // namespace game::side
