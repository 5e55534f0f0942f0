/*
 * Small helpers that keep no state: they wrap and sum numbers, split and format times, and parse
 * dates. The shuffle draws from the shared Rules generator.
 */
#include "game/core/outside/values.h"

#include <numeric>

namespace game {

int BrinUtil::Wrap(int input, int min, int max) {
  const int length = max - min;
  // An empty range returns the input, as the remainder below would divide by zero.
  if (length == 0) return input;
  if (input >= min) return min + (input - min) % length;
  // Below the range it counts back from max: -1 in [0, 5) has rest 1 and gives 4. For -5 the rest
  // is 0, and since max itself lies outside the range, min is returned.
  const int rest = (min - input) % length;
  return rest == 0 ? min : max - rest;
}

void BrinUtil::NextButtonState(UiState& state) {
  state = state == UiState::Locked ? UiState::Available : UiState::Claimed;
}

float MathExtensions::Sum(const std::vector<float>& values) {
  return std::accumulate(values.begin(), values.end(), 0.f);
}
std::vector<int> MathExtensions::Mix(std::vector<int> values) {
  Rules().Shuffle(values);
  return values;
}

std::array<int, 4> VelmUtil::ConvertSecondToFullOptionWithDay(int seconds) {
  constexpr int kDay = 86'400;
  // 90,000 seconds give 1 day and leave 3,600 for the smaller units. The max keeps the days at 0
  // for a negative input.
  const int days = std::max(seconds, 0) / kDay;
  const auto [hours, minutes, rest] = ConvertSecondToFullOption(seconds - days * kDay);
  return {days, hours, minutes, rest};
}
std::array<std::string, 3> VelmUtil::GetStringHMS(std::array<int, 3> times) {
  const auto [hours, minutes] = GetStringMinuteSeconds(times[0], times[1]);
  // The formatter takes a pair, so the seconds go in with a 0 whose text is dropped.
  return {hours, minutes, GetStringMinuteSeconds(0, times[2]).second};
}
const std::string& VelmUtil::GetSceneNameActive() { return engine::App().scenes.ActiveName(); }

std::string TimeExtension::ConvertSecondToHMString(int milliseconds) {
  const TimeSpan span = TimeSpan::Seconds(milliseconds / 1000.);
  return engine::Format("{0:00}h : {1:00}m", span.Hour(), span.Minute());
}
std::string TimeExtension::ConvertToUnixTimeByFormat(int64_t utcTime, const std::string& format) {
  return engine::Format("{0:" + format + "}", DateTime::FromUnix(0) + TimeSpan{utcTime * 10'000});
}

engine::DateTime QExtension::StringToDate(const std::string& text) {
  const std::optional<DateTime> date = DateTime::Parse(text, kDate);
  if (!date) throw std::invalid_argument("'" + text + "' is no date like 31/01/2026 23:59:59");
  return *date;
}

}  // namespace game
