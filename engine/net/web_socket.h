// A WebSocket client connection for text messages.
//
//   WebSocket socket;
//   socket.received.Add(this, &Session::Hear);
//   const bool open = co_await socket.Connect("wss://example.org/play", 5);      then socket.Send("hello")
//
// All events are raised on the main thread, in the order in which things happened. A socket that is
// destroyed or reconnected raises no more events for its old connection, which closes by itself.
#pragma once

#include "engine/event/event.h"
#include "engine/time/routine.h"

namespace engine {

class WebSocket : public Referable {
 public:
  enum class State { Closed, Connecting, Open, Closing };

  WebSocket() = default;
  ~WebSocket() override { Leave(); }

  // ws:// or wss://. The outcome is true once it is open.
  Outcome Connect(const std::string& url, float timeLimit = 10);
  // False if the connection is not open. Messages arrive in order.
  bool Send(std::string text);
  // Sends the queued messages and a close frame, then raises `closed`. Harmless if there is no connection.
  void Close();
  // Like Close, but raises no more events.
  void Leave();

  State Now() const { return state; }
  bool IsOpen() const { return state == State::Open; }

  Event<> opened;
  Event<std::string> received;
  Event<std::string> failed;       // the error; `closed` follows
  Event<int, std::string> closed;  // close code and reason; 1006 without a close frame

 private:
  friend class SocketThread;
  void End(int code, const std::string& reason);

  std::weak_ptr<class SocketLine> line;
  int connection = 0;  // counts connections
  State state = State::Closed;
  std::optional<Pledge> connecting;
};

}  // namespace engine
