// The fleet's energy comes back by itself: a point every five minutes, up to the maximum.
#pragma once

#include "game/app/hub.h"

namespace game::progress {

class RestoreEnergy : public TSingleton<RestoreEnergy>, public AccountFeature {
 public:
  bool isTimeCounter = false;
  int timeCount = 0;  // seconds until the next point

  static bool IsFull();
  void CheckEnergyTime();  // starts the countdown, if energy is lacking and none runs
  void CatchUp();          // adds what has come back since the last change of energy

  void Init() override;
  void UserLogOutEvent() override;

 private:
  engine::Routine CounterTime();

  bool isListening = false;
  engine::RunningRoutine counting;
};

}  // namespace game::progress
