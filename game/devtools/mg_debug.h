// Log lines for one developer: each has a color and a switch, kept in the device's settings.
#pragma once

#include <string>

#include "engine/value/enum_names.h"

namespace game {

enum class DevId { NONE, DEV1, DEV2, DEV3, DEV4, DEV5 };
ENUM_NAMES(DevId, NONE, DEV1, DEV2, DEV3, DEV4, DEV5);

namespace MGDebug {
void LoadSettings(bool useDefault);                                   // once, or anew with the defaults
void Log(DevId dev, const std::string& text);                         // with the call stack
void LogError(const std::string& text, const std::string& colorHex);  // reads the settings, writes nothing
}  // namespace MGDebug

}  // namespace game
