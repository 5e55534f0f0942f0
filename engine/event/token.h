// Switches that several parties ask for at once: time scale, click block, back lock, fire block.
//
//   Token slow = Time().scale.Ask(0.3f);      holds until the token ends
//   Time().scale.Ask(0.3f, this)              holds until the token or its owner's life ends
//
// The strongest request wins. Nobody writes the switch itself.
#pragma once

#include <memory>
#include <vector>

#include "engine/event/ref.h"

namespace engine {

class [[nodiscard]] Token {
 public:
  Token() = default;
  explicit Token(std::shared_ptr<void> request) : request(std::move(request)) {}
  Token(Token&&) = default;
  Token& operator=(Token&&) = default;

  explicit operator bool() const { return request != nullptr; }
  void End() { request.reset(); }

 private:
  std::shared_ptr<void> request;
};

// `Stronger(a, b)`: a wins over b.
template <class Value, class Stronger>
class Switch {
 public:
  explicit Switch(Value atRest = {}) : atRest(atRest) {}

  Token Ask(Value value) { return Put({value, {}, false}); }
  Token Ask(Value value, Referable* owner) { return Put({value, owner, true}); }

  Value Now() const {
    const Request* strongest = nullptr;
    std::erase_if(requests, [](const std::weak_ptr<Request>& request) { return request.expired(); });
    for (const std::weak_ptr<Request>& weak : requests) {
      const Request* request = weak.lock().get();
      if (request->owned && !request->owner) continue;
      if (!strongest || Stronger()(request->value, strongest->value)) strongest = request;
    }
    return strongest ? strongest->value : atRest;
  }
  // Requests that hold now.
  int Count() const {
    int count = 0;
    for (const std::weak_ptr<Request>& weak : requests) {
      const std::shared_ptr<Request> request = weak.lock();
      count += request && (!request->owned || request->owner);
    }
    return count;
  }
  // Drops every request. Only for a watchdog against a leaked token.
  void Break() { requests.clear(); }

 private:
  struct Request {
    Value value;
    LifeRef<Referable> owner;
    bool owned;
  };
  Token Put(Request request) {
    auto held = std::make_shared<Request>(std::move(request));
    requests.push_back(held);
    return Token(std::move(held));
  }

  Value atRest;
  mutable std::vector<std::weak_ptr<Request>> requests;
};

using LowestSwitch = Switch<float, std::less<float>>;  // the smallest value asked for
// A flag that is on while at least one Token requests it.
class Block {
 public:
  Token Ask() { return requests.Ask(true); }
  Token Ask(Referable* owner) { return requests.Ask(true, owner); }
  bool On() const { return requests.Now(); }
  int Count() const { return requests.Count(); }
  void Break() { requests.Break(); }

 private:
  Switch<bool, std::greater<bool>> requests{false};
};

}  // namespace engine
