// Error lines that a test provokes. While one of these lives, its lines are expected; any other error line
// still fails the test.
//
//   server.Behave({.drop = 1});
//   const SlowReplies expected;
#pragma once

#include <optional>

#include "engine/value/log.h"
#include "protocol/message.h"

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

// The waiting overlay gives up on a reply, or the connection breaks under a message.
struct SlowReplies : ExpectedErrors {
  SlowReplies() : ExpectedErrors(&Has) {}
  static bool Has(std::string_view line) {
    return line == "Force hide waiting" || line.starts_with("Error when send message: ");
  }
};

// The server refuses what it is asked.
struct Refusals : ExpectedErrors {
  Refusals() : ExpectedErrors(&Has) {}
  static bool Has(std::string_view line) {
    for (int status = 1; status < static_cast<int>(protocol::Status::RoomFailure); ++status) {
      if (line == std::string(protocol::TextOf(static_cast<protocol::Status>(status))) + "!") return true;
    }
    return line.starts_with("Error get from Server: ");
  }
};
