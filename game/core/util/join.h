// String concatenation of values of any printable type.
#pragma once

#include "engine/value/format.h"

namespace game {

namespace detail {
inline void Append(std::string& out, std::nullptr_t) { (void)out; }  // null appends nothing
template <class Value>
void Append(std::string& out, const Value& value) {
  engine::FormatArgument(value).Write(out, {});
}
}  // namespace detail

template <class... Values>
std::string JoinString(const Values&... values) {
  std::string out;
  (detail::Append(out, values), ...);
  return out;
}

// JoinString(Separator('-'), 1, "b") is 1-b.
struct Separator {
  explicit Separator(char c) : c(c) {}
  char c;
};
template <class... Values>
std::string JoinString([[maybe_unused]] Separator separator, const Values&... values) {
  std::string out;
  ((detail::Append(out, values), out += separator.c), ...);
  if (!out.empty()) out.pop_back();
  return out;
}

}  // namespace game
