// Waits for the session, for code outside this repository and the developer panels.
#pragma once

#include "game/net/session/web_socket_manager.h"

namespace game::WaitForSecondCache {

// Logged in, on a connection that is alive.
inline auto GetWaitUntilConnectReady() {
  return engine::Until([] { return WebSocketManager::Exists() && WebSocketManager::Get().ConnectReady(); });
}
inline auto GetWaitUntilWebSocket() {
  return engine::Until([] { return WebSocketManager::Exists(); });
}

}  // namespace game::WaitForSecondCache
