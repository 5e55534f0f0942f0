// Numbers, colours and short lists as texts.
#pragma once

#include "engine/math/vec.h"
#include "game/core/util/join.h"

namespace game {

using engine::Color;

// To the nearest whole number; a half goes to the even one.
inline int Rounded(float value) { return static_cast<int>(std::lrint(value)); }

namespace BrinUtil {

template <class T>
bool InRange(T value, T start, T end) {
  return start <= value && value <= end;
}
inline bool InRangeRight(float value, float start, float end) { return start < value && value <= end; }
// Wraps a number into [min, max).
int Wrap(int input, int min, int max);
inline std::string ConvertIntToD2Format(int number) { return engine::Format("{0:D2}", number); }
// "3 4 5", as preferences keep lists. Parsing anything but numbers throws std::invalid_argument.
std::string ConvertIntArrToString(const std::vector<int>& values);
std::vector<int> ConvertStringToIntArr(const std::string& text, char separator = ' ');
template <class Map, class Key, class Action>
void AddToDict(Map& dictionary, const Key& key, Action action) {
  dictionary[key] = std::move(action);
}

enum class UiState { Locked, Available, Claimed };
void NextButtonState(UiState& state);

}  // namespace BrinUtil

namespace MGUtils {

inline float NormalizeFloat(float value, float min, float max) { return (value - min) / (max - min); }
inline float AddResist(float baseResist, float addedResist) { return baseResist + addedResist; }
float RoundToTwoDecimalPlaces(float value);
float RoundToOneDecimalPlaces(float value);
int GetUpgradeGold(int level, float basePrice, float rate);  // in whole tens
std::string GetCompactNumber(float rawNumber);               // 1.5K, 2.5M
float FullAngleTo360(float angle);
// Clamps an angle to the nearer limit. The limits may lie on both sides of 0.
float ClampAngle(float angle, float min, float max);
void SetBoolByInt(bool& flag, int byInt);  // a negative number leaves it

char GetHex(int value);        // 'F' if the value is not a hex digit
int HexToInt(char character);  // -1 if it is not a hex digit
Color HexToRGB(const std::string& text);
Color TintColorPerc(Color from, Color to, float percentage = 1);
// The other colour with the first one's alpha.
inline Color TintColor(Color from, Color toBase) { return toBase.WithAlpha(from.a); }
std::string Base64Encode(const std::string& plainText);
std::string Base64Decode(const std::string& encoded);  // throws std::invalid_argument

}  // namespace MGUtils

namespace MGExtensionMethods {
std::string ToHex(Color color);  // white is FEFEFE, as stored colours have it
inline Color ToColor(const std::string& text) { return MGUtils::HexToRGB(text); }
std::string ToStringHHMM(engine::TimeSpan span);
}  // namespace MGExtensionMethods

}  // namespace game
