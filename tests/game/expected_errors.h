// Error lines that a test provokes. While one of these lives, its lines are expected; any other error line
// still fails the test.
//
//   server.Behave({.drop = 1});
//   const NetworkTrouble expected;
#pragma once

#include <algorithm>
#include <optional>

#include "engine/value/log.h"

class ExpectedErrors {
 public:
  using Test = bool (*)(std::string_view line);
  explicit ExpectedErrors(Test isExpected) : isExpected(isExpected) {}
  ExpectedErrors(const ExpectedErrors&) = delete;
  ~ExpectedErrors() {
    const std::vector<engine::LogCapture::Line> lines = log->Lines();
    log.reset();
    for (const auto& [level, text] : lines) {
      if (!isExpected(text)) engine::Log(level, text);
    }
  }

 private:
  Test isExpected;
  std::optional<engine::LogCapture> log{std::in_place};
};

// The server can't be reached or is slow, or a connection breaks.
struct NetworkTrouble : ExpectedErrors {
  NetworkTrouble() : ExpectedErrors(&Has) {}
  static bool Has(std::string_view line) {
    static constexpr std::string_view kBeginnings[] = {"Error when send ",
                                                       "OnError: ",
                                                       "The gate can't be reached",
                                                       "error when get ip information",
                                                       "no picture came",
                                                       "The server could not be identified",
                                                       "Connecting to the server took",
                                                       "Reading the data took"};
    return std::ranges::any_of(kBeginnings, [&](std::string_view one) { return line.starts_with(one); });
  }
};

// The server refuses what it is asked.
struct Refusals : ExpectedErrors {
  Refusals() : ExpectedErrors(&Has) {}
  static bool Has(std::string_view line) { return line.starts_with("Error get from Server: "); }
};

// A boss is killed otherwise than by hits. Then its health is emptied too, which is a second death.
struct OutsideKill : ExpectedErrors {
  OutsideKill() : ExpectedErrors(&Has) {}
  static bool Has(std::string_view line) { return line.starts_with("Double Die! "); }
};
