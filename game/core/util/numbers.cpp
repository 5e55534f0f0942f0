#include "game/core/util/numbers.h"

#include <stdexcept>

#include "engine/value/text.h"

namespace game {

int BrinUtil::Wrap(int input, int min, int max) {
  const int length = max - min;
  if (length == 0) return input;
  if (input >= min) return min + (input - min) % length;
  const int rest = (min - input) % length;
  return rest == 0 ? min : max - rest;
}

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

void BrinUtil::NextButtonState(UiState& state) {
  state = state == UiState::Locked ? UiState::Available : UiState::Claimed;
}

// std::nearbyint rounds halves to even.
float MGUtils::RoundToTwoDecimalPlaces(float value) { return std::nearbyint(value * 100) / 100; }
float MGUtils::RoundToOneDecimalPlaces(float value) { return std::nearbyint(value * 10) / 10; }

int MGUtils::GetUpgradeGold(int level, float basePrice, float rate) {
  return Rounded(std::pow(rate, static_cast<float>(level - 1)) * basePrice / 10) * 10;
}

std::string MGUtils::GetCompactNumber(float number) {
  if (number < 1e3f) return std::to_string(static_cast<int64_t>(std::floor(number)));
  if (number < 1e6f) return engine::Format("{0:F1}K", number / 1e3f);
  if (number < 1e9f) return engine::Format("{0:F1}M", number / 1e6f);
  return engine::Format("{0:F1}B", number / 1e9f);
}

float MGUtils::FullAngleTo360(float angle) {
  if (angle < 0) return std::fmod(angle, 360.f) + 360;
  return angle >= 360 ? std::fmod(angle, 360.f) : angle;
}

float MGUtils::ClampAngle(float angle, float min, float max) {
  const bool outside = angle < min || angle > max;
  if (outside && min < 0 && max > 0) angle -= 360;
  if (outside && min > 0) angle += 360;
  if (angle >= min && angle <= max) return angle;
  const float toMin = std::abs(engine::AngleBetween(angle, min)),
              toMax = std::abs(engine::AngleBetween(angle, max));
  return toMin < toMax ? min : max;
}

void MGUtils::SetBoolByInt(bool& flag, int byInt) {
  if (byInt >= 0) flag = byInt > 0;
}

char MGUtils::GetHex(int value) { return value >= 0 && value < 16 ? "0123456789ABCDEF"[value] : 'F'; }

int MGUtils::HexToInt(char c) {
  if (c >= '0' && c <= '9') return c - '0';
  if (c >= 'A' && c <= 'F') return c - 'A' + 10;
  return c >= 'a' && c <= 'f' ? c - 'a' + 10 : -1;
}

Color MGUtils::HexToRGB(const std::string& text) {
  const auto channel = [&](int at) {
    return (16 * HexToInt(text.at(at)) + HexToInt(text.at(at + 1))) / 255.f;
  };
  return {channel(0), channel(2), channel(4)};
}

namespace {
struct Hsv {
  float h = 0, s = 0, v = 0;
};
Hsv ToHsv(Color c) {
  const float max = std::max({c.r, c.g, c.b}), range = max - std::min({c.r, c.g, c.b});
  if (range <= 0) return {0, 0, max};
  const float h = max == c.r   ? (c.g - c.b) / range
                  : max == c.g ? 2 + (c.b - c.r) / range
                               : 4 + (c.r - c.g) / range;
  return {engine::Repeat(h / 6, 1), range / max, max};
}
Color FromHsv(Hsv c) {
  const auto channel = [&](float shift) {
    const float k = engine::Repeat(shift + c.h * 6, 6);
    return c.v - c.v * c.s * engine::Clamp01(std::min(k, 4 - k));
  };
  return {channel(5), channel(3), channel(1)};
}
}  // namespace

Color MGUtils::TintColorPerc(Color from, Color to, float percentage) {
  const Hsv a = ToHsv(from), b = ToHsv(to);
  const float t = engine::Clamp01(percentage);
  return FromHsv({engine::Lerp(a.h, b.h, t), engine::Lerp(a.s, b.s, t), engine::Lerp(a.v, b.v, t)})
      .WithAlpha(from.a);
}

std::string MGUtils::Base64Encode(const std::string& plainText) { return engine::ToBase64(plainText); }
std::string MGUtils::Base64Decode(const std::string& encoded) {
  const std::optional<std::string> text = engine::FromBase64(encoded);
  if (!text) throw std::invalid_argument("this is no base64 text");
  return *text;
}

std::string MGExtensionMethods::ToHex(Color color) {
  std::string text;
  for (const float channel : {color.r, color.g, color.b}) {
    const float value = channel * 254;
    text += MGUtils::GetHex(static_cast<int>(std::floor(value / 16)));
    text += MGUtils::GetHex(Rounded(std::fmod(value, 16.f)));
  }
  return text;
}

std::string MGExtensionMethods::ToStringHHMM(engine::TimeSpan span) {
  return engine::Format(
      "<size=40><color=#ffd570>{0:00}</color></size>h   <size=40><color=#ffd570>{1:00}</color></size>m",
      span.Day() * 24 + span.Hour(), span.Minute());
}

}  // namespace game
