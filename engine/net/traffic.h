// Whether an answer of the network is due. A run that ticks as fast as it can slows down meanwhile, or its
// time-outs would overtake the server.
#pragma once

#include <algorithm>
#include <chrono>

#include "engine/object/game.h"

namespace engine {

class Traffic : public Service<Traffic> {
 public:
  static void Asked() {
    Traffic& traffic = Exists() ? Get() : App().Add<Traffic>();
    traffic.open = IsAnswerDue() ? traffic.open + 1 : 1;
    traffic.lastAsked = std::chrono::steady_clock::now();
  }
  static void Answered() {
    if (Exists()) Get().open = std::max(Get().open - 1, 0);
  }
  static bool IsAnswerDue() {
    return Exists() && Get().open > 0 && std::chrono::steady_clock::now() - Get().lastAsked < kLongestWait;
  }
  // Returns once the sockets' thread has had its turn to write what was sent and to read what has come.
  static void LetSocketsWork();

 private:
  static constexpr std::chrono::seconds kLongestWait{2};  // some answers never come

  int open = 0;
  std::chrono::steady_clock::time_point lastAsked;
};

}  // namespace engine
