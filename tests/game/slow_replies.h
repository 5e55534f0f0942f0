// While it lives, the waiting overlay may give up on a reply, which it logs as an error. Any other error line
// still fails the test.
//
//   server.Behave({.drop = 1});
//   const SlowReplies expected;
#pragma once

#include <optional>

#include "engine/value/log.h"

class SlowReplies {
 public:
  SlowReplies() = default;
  SlowReplies(const SlowReplies&) = delete;
  ~SlowReplies() {
    const std::vector<engine::LogCapture::Line> lines = log->Lines();
    log.reset();
    for (const auto& [level, text] : lines) {
      if (text != kGaveUp) engine::Log(level, text);
    }
  }

  static constexpr std::string_view kGaveUp = "Force hide waiting";

 private:
  std::optional<engine::LogCapture> log{std::in_place};
};
