// More helpers for numbers, dates, choices and copies: for code outside this repository. The game calls none
// of them.
#pragma once

#include "game/core/time/time_texts.h"
#include "game/core/util/numbers.h"
#include "game/core/util/q_texts.h"

namespace game {

namespace BrinUtil {
template <class T>
bool InRange(T value, T start, T end) {
  return start <= value && value <= end;
}
inline bool InRangeRight(float value, float start, float end) { return start < value && value <= end; }
// Wraps a number into [min, max).
int Wrap(int input, int min, int max);
inline std::string ConvertIntToD2Format(int number) { return engine::Format("{0:D2}", number); }
template <class Map, class Key, class Action>
void AddToDict(Map& dictionary, const Key& key, Action action) {
  dictionary[key] = std::move(action);
}
void NextButtonState(UiState& state);
}  // namespace BrinUtil

namespace MathExtensions {
float Sum(const std::vector<float>& values);
std::vector<int> Mix(std::vector<int> values);  // the same values in a random order
}  // namespace MathExtensions

namespace VelmUtil {
std::array<int, 4> ConvertSecondToFullOptionWithDay(int seconds);  // a negative value stays in the seconds
std::array<std::string, 3> GetStringHMS(std::array<int, 3> times);
const std::string& GetSceneNameActive();
}  // namespace VelmUtil

namespace TimeExtension {
std::string ConvertSecondToHMString(int milliseconds);  // "05h : 07m"
std::string ConvertToUnixTimeByFormat(int64_t utcTime, const std::string& format);
}  // namespace TimeExtension

namespace QUtil {
using VelmUtil::ConvertSecondToFullOptionWithDay;
}  // namespace QUtil

namespace QExtension {
// Throws std::invalid_argument for a text of another form.
engine::DateTime StringToDate(const std::string& text);
// A random element of a list that is not empty.
template <class List>
auto& RandomInside(List& list) {
  return Rules().Pick(list);
}
}  // namespace QExtension

namespace QEnum {
template <class E>
E RandomInside() {
  return EnumUtil::RandomInsideEnum<E>();
}
}  // namespace QEnum

namespace ObjectExtension {
// Through JSON, so only what is described is copied.
template <class T>
T DeserializeObject(const std::string& text) {
  return engine::ReadAs<T>(engine::Json::Parse(text));
}
template <class T>
T DeepClone(const T& from) {
  return engine::ReadAs<T>(engine::ToJson(from));
}
}  // namespace ObjectExtension

}  // namespace game
