// Text made by a pattern, the same on every machine whatever its language.
//
//   Format("{0:00}:{1:00}", minutes, seconds)    05:07
//   Format("{1} costs {0:N0}", 12500, name)      Ember costs 12,500
//
// After the colon: 00, 0.0, 0.##, #,##0, 0.0% or a letter with a count: N1 (commas), F1 (no commas), D2
// (whole, at least so many digits), P0 (percent), X2 (hexadecimal); for dates and spans a pattern of
// date_time.h. {{ and }} are braces. A number is rounded as it would be printed, halves to even. Arguments
// beyond the pattern are ignored.
#pragma once

#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <variant>

#include "engine/value/date_time.h"
#include "engine/value/enum_names.h"

namespace engine {

// One type-erased argument of Format.
class FormatArgument {
 public:
  template <class T, class = std::enable_if_t<std::is_arithmetic_v<T> || std::is_enum_v<T>>>
  FormatArgument(T from) {
    if constexpr (std::is_same_v<T, bool>) {
      value = std::string_view(from ? "true" : "false");
    } else if constexpr (std::is_same_v<T, char>) {
      value = std::string(1, from);
    } else if constexpr (std::is_enum_v<T>) {
      value = NameOf(from);
    } else if constexpr (std::is_unsigned_v<T>) {
      value = static_cast<uint64_t>(from);
    } else if constexpr (std::is_integral_v<T>) {
      value = static_cast<int64_t>(from);
    } else {
      value = from;
    }
    size = sizeof(T);
  }
  FormatArgument(const char* text) : value(std::string_view(text)) {}
  FormatArgument(std::string_view text) : value(text) {}
  FormatArgument(const std::string& text) : value(std::string_view(text)) {}
  FormatArgument(DateTime date) : value(date) {}
  FormatArgument(TimeSpan span) : value(span) {}

  // False if the format does not suit this type; the value is then written unformatted.
  bool Write(std::string& out, std::string_view format) const;

 private:
  std::variant<std::string_view, std::string, int64_t, uint64_t, float, double, DateTime, TimeSpan> value;
  size_t size = 0;  // of a number, in bytes
};

// nullopt if the pattern is malformed or refers to a missing argument.
std::optional<std::string> TryFormat(std::string_view pattern, std::span<const FormatArgument> arguments);
// Placeholders that can't be filled are left as they are.
std::string FormatAll(std::string_view pattern, std::span<const FormatArgument> arguments);

template <class... Args>
std::string Format(std::string_view pattern, const Args&... args) {
  if constexpr (sizeof...(args) == 0) {
    return FormatAll(pattern, {});
  } else {
    const FormatArgument list[] = {args...};
    return FormatAll(pattern, list);
  }
}
template <class... Args>
std::optional<std::string> TryFormat(std::string_view pattern, const Args&... args) {
  if constexpr (sizeof...(args) == 0) {
    return TryFormat(pattern, std::span<const FormatArgument>());
  } else {
    const FormatArgument list[] = {args...};
    return TryFormat(pattern, std::span<const FormatArgument>(list));
  }
}

// The shortest text: 0.1, 2.5, 300. A float has at most 7 digits, a double as many as it needs to
// round-trip.
std::string NumberText(float value);
std::string NumberText(double value);

}  // namespace engine
