// A dialog that shows all it is given: what arrives while it
// is open waits for its turn, and it closes after the last.
#pragma once

#include <deque>

#include "game/ui/popups/base_popup.h"
#include "game/ui/popups/popup_arguments.h"

namespace game::kit {

template <class Record>
class QueuedDialog : public BasePopupUI, public Takes<Record> {
 public:
  void SetUp(const Record& shown) final {
    if (IsOpen()) return waiting.push_back(shown);
    waiting.clear();
    Show(shown);
  }
  void ClosePopup() override {
    if (waiting.empty()) return BasePopupUI::ClosePopup();
    const Record next = std::move(waiting.front());
    waiting.pop_front();
    Show(next);
  }

 protected:
  virtual void Show(const Record& shown) = 0;  // fills and opens it

 private:
  std::deque<Record> waiting;
};

}  // namespace game::kit
