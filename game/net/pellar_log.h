// Log lines on how the session stands, marked so that they stand out among the others.
#pragma once

#include "engine/value/log.h"

namespace game::PellarLog {

inline void Log(const std::string& text) { engine::LogInfo("Pellar Log: " + text); }
inline void LogSuccess(const std::string& text) { engine::LogInfo("<color=green>" + text + "</color>"); }

}  // namespace game::PellarLog
