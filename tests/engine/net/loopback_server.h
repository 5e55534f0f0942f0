// A real server on this machine, for tests: answers HTTP requests and talks over sockets.
#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>

#include "engine/value/ordered_map.h"

struct ServedRequest {
  std::string method, path, body;
  engine::OrderedMap<std::string, std::string> headers;  // names in small letters
};
struct ServedReply {
  int code = 200;
  std::string body;
  engine::OrderedMap<std::string, std::string> headers = {};
};

// The server's end of one socket. Each has a thread, so its code may wait.
class ServedSocket {
 public:
  virtual ~ServedSocket() = default;
  virtual std::optional<std::string> Read() = 0;  // nothing once it is closed
  virtual void Write(const std::string& text) = 0;
  virtual void Close(int code, const std::string& reason) = 0;
  virtual void Cut() = 0;  // without a goodbye
};

class LoopbackServer {
 public:
  struct Options {
    std::function<ServedReply(const ServedRequest&)> http = {};
    std::function<void(ServedSocket&)> socket = {};
    std::string certificate = {};  // files: with them it speaks TLS
    std::string key = {};
  };
  explicit LoopbackServer(Options options);
  ~LoopbackServer();

  int Port() const;
  // "http" gives http://localhost:PORT, or https with a certificate; "ws" likewise.
  std::string Url(const std::string& scheme) const;

 private:
  struct Inside;
  std::unique_ptr<Inside> inside;
};
