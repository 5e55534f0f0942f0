/*
 * Paces repeated requests and holds screens back until a read has arrived, both by waiting on the
 * connection's state.
 */
#include "game/net/session/ask_until_told.h"

#include "game/net/login/login.h"
#include "game/net/session/web_socket_manager.h"

namespace game {

engine::Routine UntilWorthAsking() {
  constexpr float kPause = 3;  // real seconds
  const auto isOnline = [] { return WebSocketManager::Get().ConnectReady(); };
  // Without this pause, a request refused while online would go out again at once.
  if (isOnline()) co_await engine::RealSeconds(kPause);
  co_await engine::Until(isOnline);
}

engine::Routine WaitFor(bool (*isRead)()) {
  constexpr double kLongestWait = 10;  // real seconds
  if (isRead()) co_return;
  const engine::Token waiting = WebSocketManager::Get().ShowWaiting();
  const double due = engine::Time().realTime + kLongestWait;
  // Going offline or running out of time ends it too, so the caller must check isRead again.
  co_await engine::Until(
      [=] { return isRead() || !Login::Get().IsOnline() || engine::Time().realTime > due; });
}

}  // namespace game
