/*
 * Gives the current call stack as text, one line a frame.
 */
#include "engine/value/call_stack.h"

#include <execinfo.h>

#include <cstdlib>
#include <memory>

#include "engine/value/text.h"

namespace engine {

std::string CallStack() {
  void* frames[32];
  const int count = backtrace(frames, std::size(frames));
  // One free releases the array and its strings; null gives empty text.
  const std::unique_ptr<char*, decltype(&std::free)> lines(backtrace_symbols(frames, count), &std::free);
  return lines ? Join({lines.get(), lines.get() + count}, "\n") : "";
}

}  // namespace engine
