#include "game/net/session/ask_until_told.h"

#include "game/net/session/web_socket_manager.h"

namespace game {

engine::Routine UntilWorthAsking() {
  constexpr float kPause = 3;  // real seconds
  co_await engine::RealSeconds(kPause);
  co_await engine::Until([] { return WebSocketManager::Get().ConnectReady(); });
}

}  // namespace game
