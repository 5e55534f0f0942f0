// A server on this machine only: answers forms over HTTP and talks over sockets. All it calls runs on one
// thread of its own, one call after the other.
#pragma once

#include <functional>
#include <memory>
#include <string>

namespace standin {

// The server's end of one socket.
class Talk {
 public:
  virtual ~Talk() = default;
  virtual void Send(std::string text) = 0;
  virtual void Cut() = 0;  // without a goodbye
};

class Line {
 public:
  struct Calls {
    // The answer to what was posted to a path; an empty one is "not found".
    std::function<std::string(const std::string& path, const std::string& body)> posted = {};
    std::function<void(const std::shared_ptr<Talk>&, const std::string& text)> said = {};
    std::function<void(const std::shared_ptr<Talk>&)> left = {};
    std::function<std::string()> date = {};  // for the header of every HTTP reply
  };
  // Port 0 takes any free one. Throws if it is taken.
  Line(int port, Calls calls);
  ~Line();

  int Port() const;
  void After(float seconds, std::function<void()> call);  // from its own thread; 0 is at once
  void Do(const std::function<void()>& call);  // from any other one; waits, and throws what it throws

 private:
  struct Inside;
  std::unique_ptr<Inside> inside;
};

}  // namespace standin
