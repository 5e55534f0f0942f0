// The parsed command line.
#pragma once

#include <cstdint>
#include <optional>
#include <stdexcept>
#include <string>
#include <vector>

namespace engine {

struct Arguments {
  std::string scene;  // empty: the game's own first one
  int level = 0;      // 0: none
  std::optional<uint64_t> seed;
  std::string data;  // where saves and preferences live
  bool offline = false;
  // For developers.
  bool headless = false;
  int64_t ticks = 0;  // 0: until it quits
  std::string touch, picture;
  std::string popup, account;
};

// An invalid command line. The message is one line for the user.
struct WrongArgument : std::runtime_error {
  using std::runtime_error::runtime_error;
};

// Throws WrongArgument.
Arguments ReadArguments(const std::vector<std::string>& words);

}  // namespace engine
