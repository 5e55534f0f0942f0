// The one event behind all daily resets.
//
//   void SpinDay::Created() { NewDay().Add(this, &SpinManager::SetupNewDay); }
#pragma once

#include "engine/object/component.h"

namespace game {

// Raised once for each calendar day on which an account plays, online or offline: after its features were set
// up, or when midnight passes, also in a battle.
engine::Event<>& NewDay();

// Raised when the server has heard of the day: at each login, and 2 seconds after midnight, since its clock
// may be behind. For what lives on a screen; a message that is to be read anew then takes a ReadEachDay.
engine::Event<>& ServersNewDay();

// Watches the calendar, and tells the server of each new day.
class UpdateDailyData : public engine::Component {
 public:
  void UpdateDataOnNewDay();
  void Created() override;
  void Update() override;

 private:
  void TellServer();
  std::string playing;          // the account whose day is known
  engine::DateTime serversDay;  // that it was last told of
};

}  // namespace game
