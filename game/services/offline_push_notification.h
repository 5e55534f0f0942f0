// Invites the player back while the game is in the background: once after a quarter of an hour, and every
// midnight. Nothing is pending while the game is played.
#pragma once

#include "engine/object/component.h"

namespace game::services {

class OfflinePushNotification : public engine::Component {
 public:
  void Start() override;

 private:
  void Paused(bool isPaused);
};

}  // namespace game::services
