/*
 * Sends each log line to the innermost live capture, or to stderr when there is none. One mutex
 * guards the capture pointer, the error count and the lines of all captures. Captures nest: a
 * constructor takes over and keeps the previous capture, which the destructor puts back, so they
 * must end in reverse order of construction.
 */
#include "engine/value/log.h"

#include <fcntl.h>
#include <unistd.h>

#include <algorithm>
#include <cstdio>
#include <mutex>

namespace engine {
namespace {
std::mutex mutex;
LogCapture* capture = nullptr;
int errors = 0;
}  // namespace

void Log(LogLevel level, std::string_view text) {
  const std::lock_guard lock(mutex);
  // A captured line is neither printed nor counted; it does not reach an outer capture either.
  if (capture) {
    capture->lines.push_back({level, std::string(text)});
    return;
  }
  errors += level == LogLevel::Error;
  static constexpr const char* kMarks[] = {"", "warning: ", "error: "};
  std::fprintf(stderr, "%s%.*s\n", kMarks[static_cast<int>(level)], static_cast<int>(text.size()),
               text.data());
}

LogCapture::LogCapture() {
  const std::lock_guard lock(mutex);
  outer = std::exchange(capture, this);
}
LogCapture::~LogCapture() {
  const std::lock_guard lock(mutex);
  capture = outer;
}
std::vector<LogCapture::Line> LogCapture::Lines() const {
  const std::lock_guard lock(mutex);
  return lines;
}
int LogCapture::Count(LogLevel level) const {
  const std::lock_guard lock(mutex);
  return static_cast<int>(std::ranges::count(lines, level, &Line::level));
}
bool LogCapture::Has(std::string_view part) const {
  const std::lock_guard lock(mutex);
  return std::any_of(lines.begin(), lines.end(),
                     [&](const Line& l) { return l.text.find(part) != std::string::npos; });
}

void OpenStandardStreams() {
  // open returns the lowest free descriptor. With only 1 closed, the loop gets 1 and keeps it,
  // then gets 3, which is closed again. A failing open gives -1 and ends the loop.
  int next = 0;
  while (next >= 0 && next <= STDERR_FILENO) next = open("/dev/null", O_RDWR);
  if (next >= 0) close(next);
}

int LoggedErrors() {
  const std::lock_guard lock(mutex);
  return errors;
}

}  // namespace engine
