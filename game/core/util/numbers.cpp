/*
 * Turns integer lists, colors and time spans into text, and parses lists back, with no state kept
 * between calls.
 */
#include "game/core/util/numbers.h"

#include <stdexcept>

#include "engine/text/texts.h"
#include "engine/value/text.h"

namespace game {

std::string BrinUtil::ConvertIntArrToString(const std::vector<int>& values) {
  std::string text;
  for (const int value : values) text += (text.empty() ? "" : " ") + std::to_string(value);
  return text;
}

std::vector<int> BrinUtil::ConvertStringToIntArr(const std::string& text, char separator) {
  std::vector<int> values;
  for (const std::string& word : engine::Split(text, std::string(1, separator))) {
    const std::optional<int> value = engine::ParseInt(word);
    if (!value) throw std::invalid_argument("'" + word + "' is no number");
    values.push_back(*value);
  }
  return values;
}

std::string MGExtensionMethods::ToHex(Color color) {
  // The clamp matters for the low digit: 15.7 rounds to 16, which would index past F.
  const auto digit = [](int value) { return "0123456789ABCDEF"[std::clamp(value, 0, 15)]; };
  std::string text;
  for (const float channel : {color.r, color.g, color.b}) {
    // At 0.5 the value is 127: 127 / 16 gives 7, the remainder is 15, and the text is 7F.
    const float value = channel * 254;
    text += digit(static_cast<int>(std::floor(value / 16)));
    text += digit(Rounded(std::fmod(value, 16.f)));
  }
  return text;
}

std::string MGExtensionMethods::ToStringHHMM(engine::TimeSpan span) {
  // Days are folded into the hours, so 1 day and 2 hours count as 26 hours.
  return engine::Texts::Of("time-hours-minutes-large", span.Day() * 24 + span.Hour(), span.Minute());
}

}  // namespace game
