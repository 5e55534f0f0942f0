// HTTP requests.
//
//   const HttpCall call = Send({.url = "https://example.org/", .timeLimit = 4});
//   const bool ok = co_await call;      then call->body, or call->code and call->error
//
//   Send({.url = login, .form = {{"name", name}}}, {this, &LoginScreen::Hear});
#pragma once

#include "engine/event/callback.h"
#include "engine/time/routine.h"
#include "engine/value/ordered_map.h"

namespace engine {

struct HttpRequest {
  std::string url;
  OrderedMap<std::string, std::string> form = {};  // if not empty, the request is a POST
  OrderedMap<std::string, std::string> headers = {};
  float timeLimit = 0;                   // timeout of the whole request, in seconds; 0: none
  int64_t sizeLimit = 64 * 1024 * 1024;  // of the response, in bytes
};

struct HttpReply {
  int code = 0;       // HTTP status; 0: no response
  std::string error;  // why the response is missing or incomplete
  std::string body;
  OrderedMap<std::string, std::string> headers;  // names in lower case

  bool Ok() const { return error.empty() && code >= 200 && code < 300; }
};

// A pending request. The reply is complete once the call has ended; waiting for it gives whether it is Ok().
class HttpCall {
 public:
  bool Ended() const { return done.Ended(); }
  const HttpReply& operator*() const { return *reply; }
  const HttpReply* operator->() const { return reply.get(); }
  friend EndOfOutcome operator co_await(const HttpCall& call) { return EndOfOutcome(call.done); }

 private:
  friend class HttpClient;
  Outcome done;
  std::shared_ptr<const HttpReply> reply;
};

bool IsOnThisMachine(const std::string& url);  // an HTTP server of its own

// Replies come on the main thread, in the order in which they ended. Every callback is called, whatever went
// wrong.
HttpCall Send(HttpRequest request, Callback<const HttpReply&> callback = {});

}  // namespace engine
