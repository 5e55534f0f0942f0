// Stands in place of what only the server knows, and logs in: "kit/offline".
//
//   "Offline": { "extends": "kit/offline", "active": false, "onOnline": "^Quests.ListQuests" }
#pragma once

#include "engine/event/event.h"
#include "engine/object/component.h"
#include "engine/time/routine.h"

namespace game::kit {

class OfflineNote : public engine::Component {
 public:
  // Raised every half second while the player is online and this is still shown: what the page waits for may
  // yet be on its way.
  engine::Event<> onOnline;

  void LogIn();

  void Enabled() override;

 private:
  engine::Routine LoggingIn();
  void Refresh();

  engine::RunningRoutine login;
};

}  // namespace game::kit
