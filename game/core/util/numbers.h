// Numbers, colors and short lists as texts.
#pragma once

#include "engine/math/vec.h"
#include "game/core/util/join.h"

namespace game {

using engine::Color;

// To the nearest whole number; a half goes to the even one.
inline int Rounded(float value) { return static_cast<int>(std::lrint(value)); }

namespace BrinUtil {

// "3 4 5", as preferences keep lists. Parsing anything but numbers throws std::invalid_argument.
std::string ConvertIntArrToString(const std::vector<int>& values);
std::vector<int> ConvertStringToIntArr(const std::string& text, char separator = ' ');

enum class UiState { Locked, Available, Claimed };

}  // namespace BrinUtil

namespace MGExtensionMethods {
std::string ToHex(Color color);  // white is FEFEFE, as stored colors have it
std::string ToStringHHMM(engine::TimeSpan span);
}  // namespace MGExtensionMethods

}  // namespace game
