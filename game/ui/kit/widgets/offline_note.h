// Stands in place of what the server has yet to tell: "kit/offline". Online it waits; offline it says so and
// has a button that logs in. The page takes it away once it has its data:
//
//   list->ShowWaiting();
//   co_await AskUntilTold(protocol::GetNewbie{});
//   list->Show(...);
#pragma once

#include "engine/object/component.h"

namespace game::kit {

class OfflineNote : public engine::Component {
 public:
  void LogIn() { Run(LoggingIn()); }

  void Created() override;
  void Enabled() override { ShowLoggingIn(false); }

 private:
  engine::Routine LoggingIn();
  void ShowLoggingIn(bool on);
  void Refresh();

  bool isLoggingIn = false;  // by its button
};

}  // namespace game::kit
