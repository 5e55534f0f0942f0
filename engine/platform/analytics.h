// Reports of what players do, for event analytics and for install attribution.
#pragma once

#include "engine/platform/answer.h"
#include "engine/value/json.h"

namespace engine {

struct Report {
  std::string event;
  Json::Map values = {};  // texts and whole numbers
  bool attribution = false;

  std::string Text() const;  // "Spend_Gem SpendGemPos=BUY_SPIN Value=30"
  friend bool operator==(const Report&, const Report&) = default;
};

class Analytics : public Service<Analytics> {
 public:
  static Analytics& Get();  // DesktopAnalytics, unless another was added

  virtual Answer<bool> Check() = 0;  // whether it can be used; if not, ask again later
  virtual void Send(Report report) = 0;
};

// Logs reports and keeps the newest, so that tests and tools can look at them.
class DesktopAnalytics : public Analytics {
 public:
  Answer<bool> Check() override;
  void Send(Report report) override;

  std::deque<Report> sent;
  bool works = true;
  float seconds = 0.1f;
};

}  // namespace engine
