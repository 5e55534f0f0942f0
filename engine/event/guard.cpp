/*
 * Turns an exception that Guarded caught into one log line: whose call it was, which operation,
 * what went wrong.
 */
#include "engine/event/guard.h"

#include "engine/value/log.h"

namespace engine {

void ReportFailure(const Referable* owner, std::string_view operation, std::exception_ptr failure) {
  std::string line = owner ? owner->Describe() : "the game";
  line.append(", ").append(operation).append(": ");
  try {
    // Only throwing it again shows what an exception_ptr holds.
    std::rethrow_exception(failure);
  } catch (const std::exception& e) {
    line += e.what();
  } catch (...) {
    line += "unknown failure";
  }
  LogError(line);
}

}  // namespace engine
