// A localhost HTTP and WebSocket server. All its callbacks run on one thread of its own, one after the
// other.
#pragma once

#include <functional>
#include <memory>
#include <string>

namespace standin {

// The server's end of one WebSocket connection.
class Talk {
 public:
  virtual ~Talk() = default;
  virtual void Send(std::string text) = 0;
  virtual void Cut() = 0;  // drops the connection without a close frame
};

class Line {
 public:
  struct Calls {
    // Handles an HTTP POST and returns the response body; an empty one means "not found".
    std::function<std::string(const std::string& path, const std::string& body)> posted = {};
    std::function<void(const std::shared_ptr<Talk>&, const std::string& text)> said = {};
    std::function<void(const std::shared_ptr<Talk>&)> left = {};
    std::function<std::string()> date = {};  // the Date header of every HTTP response
  };
  // Port 0 takes any free one. Throws if it is taken.
  Line(int port, Calls calls);
  ~Line();

  int Port() const;
  // A timer; call it on the server's thread; 0 is at once.
  void After(float seconds, std::function<void()> call);
  // From another thread: runs on the server's, waits, and rethrows.
  void Do(const std::function<void()>& call);

 private:
  struct Inside;
  std::unique_ptr<Inside> inside;
};

}  // namespace standin
