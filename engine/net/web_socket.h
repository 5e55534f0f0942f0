// A line to a server that carries texts both ways.
//
//   WebSocket socket;
//   socket.received.Add(this, &Session::Hear);
//   const bool open = co_await socket.Connect("wss://example.org/play", 5);      then socket.Send("hello")
//
// All events are raised on the main thread, in the order in which things happened. A socket that is destroyed
// or connected anew says nothing more of its old line, which closes by itself.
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
  // False if it is not open. Texts arrive in their order.
  bool Send(std::string text);
  // Sends what is left, says goodbye and then raises `closed`. Harmless if there is nothing to close.
  void Close();
  // Like Close, but without another word to anybody here.
  void Leave();

  State Now() const { return state; }
  bool IsOpen() const { return state == State::Open; }

  Event<> opened;
  Event<std::string> received;
  Event<std::string> failed;       // why; `closed` follows
  Event<int, std::string> closed;  // code and reason; 1006 without a goodbye

 private:
  friend class SocketThread;
  void End(int code, const std::string& reason);

  std::weak_ptr<class SocketLine> line;
  int connection = 0;  // counts them
  State state = State::Closed;
  std::optional<Pledge> connecting;
};

}  // namespace engine
