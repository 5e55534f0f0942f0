// Every call from the engine into the game runs guarded: an exception is caught and logged, and ends only
// that call.
#pragma once

#include <exception>
#include <string_view>

#include "engine/event/ref.h"

namespace engine {

// Owners whose calls are running now, outermost first.
class RunningCalls {
 public:
  static const std::vector<const Referable*>& All() { return owners; }

  explicit RunningCalls(const Referable* owner) { owners.push_back(owner); }
  ~RunningCalls() { owners.pop_back(); }

 private:
  static inline std::vector<const Referable*> owners;
};

void ReportFailure(const Referable* owner, std::string_view operation, std::exception_ptr failure);

template <class Call>
bool Guarded(const Referable* owner, std::string_view operation, Call&& call) {
  const RunningCalls running(owner);
  try {
    call();
    return true;
  } catch (...) {
    ReportFailure(owner, operation, std::current_exception());
    return false;
  }
}

}  // namespace engine
