// Scene-wide battle services: the start time, camera shakes, and the boosters that were taken along.
#pragma once

#include "game/core/singletons.h"
#include "game/data/ship_id.h"
#include "game/fx/shake.h"

namespace game {

class GameplaySceneControl : public Singleton<GameplaySceneControl> {
 public:
  int64_t utcTimeStartLevel = 0;  // Unix time in milliseconds
  double timeStartLevel = 0;      // game time

  void DoShakeCamera(int preset) { game::DoShakeCamera(preset); }
  void ShakeCameraCustom(float strength, float seconds) { game::ShakeCameraCustom(strength, seconds); }
  void ResetCameraPosition() { game::DoShakeCamera(-1); }  // ends its shake
  void CallShipSupport(ShipNumber ship);
  engine::Routine SpawnBoosters();  // those that need no button; runs as the battle begins

  void Created() override;

 private:
  void BeginLevel() { Run(SpawnBoosters()); }
};

}  // namespace game
