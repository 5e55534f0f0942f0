// Log lines. Errors make a test fail unless it expects them.
#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

enum class LogLevel { Info, Warning, Error };

void Log(LogLevel level, std::string_view text);
inline void LogInfo(std::string_view text) { Log(LogLevel::Info, text); }
inline void LogWarning(std::string_view text) { Log(LogLevel::Warning, text); }
inline void LogError(std::string_view text) { Log(LogLevel::Error, text); }

// Captures log lines while it exists, instead of printing them. Any thread may log.
class LogCapture {
 public:
  LogCapture();
  ~LogCapture();
  LogCapture(const LogCapture&) = delete;

  struct Line {
    LogLevel level;
    std::string text;
  };
  std::vector<Line> Lines() const;
  int Count(LogLevel level) const;
  bool Has(std::string_view part) const;  // in any line

 private:
  friend void Log(LogLevel, std::string_view);
  std::vector<Line> lines;
  LogCapture* outer;
};

// To be called first in a program. If it was started with a standard stream closed, the next file to be
// opened, such as a save, would take that number, and what is printed would land in it.
void OpenStandardStreams();

// Errors that were written to the console so far.
int LoggedErrors();

}  // namespace engine
