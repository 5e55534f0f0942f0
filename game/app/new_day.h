// The one event behind all daily resets of an account.
//
//   void SpinDay::Created() { NewDay().Add(this, &SpinManager::SetupNewDay); }
#pragma once

#include "engine/object/component.h"

namespace game {

// Raised when the account's last day is over, online or offline: after its features were set up, or when
// midnight passes, also in a battle.
engine::Event<>& NewDay();

// Watches the calendar, and tells the server of each new day.
class UpdateDailyData : public engine::Component {
 public:
  void UpdateDataOnNewDay();
  void Created() override;
  void Update() override;

 private:
  std::string playing;   // the account, at the last look
  engine::DateTime day;  // and the date
};

}  // namespace game
