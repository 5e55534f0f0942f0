// The last things that happened in a long run, with their game time: printed at a failure, also at a crash.
#pragma once

#include <csignal>
#include <cstdio>
#include <deque>
#include <string>

#include "engine/value/format.h"

namespace game::monkey {

class Journal {
 public:
  // A signal handler is given nothing but the signal's number, so the journal leaves its address
  // in a static pointer. Hence one journal at a time.
  explicit Journal(std::string title) : title(std::move(title)) {
    current = this;
    for (const int crash : kCrashes) std::signal(crash, &Crashed);
  }
  ~Journal() {
    for (const int crash : kCrashes) std::signal(crash, SIG_DFL);
  }

  void Note(double seconds, const std::string& what) {
    lines.push_back(engine::Format("{0:0.00} {1}", seconds, what));
    if (tellsAll) std::puts(lines.back().c_str());
    // The 41st line pushes out the oldest, so a failure shows the latest 40.
    if (lines.size() > kKept) lines.pop_front();
  }
  std::string Text() const {
    std::string text = title + "\n";
    for (const std::string& line : lines) text += "  " + line + "\n";
    return text;
  }

  bool tellsAll = false;

 private:
  static constexpr size_t kKept = 40;
  static constexpr int kCrashes[] = {SIGSEGV, SIGABRT, SIGFPE, SIGILL, SIGBUS};

  static void Crashed(int crash) {
    // The default comes back first. A second crash while printing then ends the program, and so
    // does the raise below, which keeps the signal as the exit reason.
    std::signal(crash, SIG_DFL);
    std::fflush(stdout);
    std::fprintf(stderr, "Crashed: %s", current->Text().c_str());
    std::raise(crash);
  }

  static inline const Journal* current = nullptr;
  const std::string title;
  std::deque<std::string> lines;
};

}  // namespace game::monkey
