// A queue that shows the run's popups one at a time: the save-me offer, and whatever else stops the battle
// for an answer.
#pragma once

#include "engine/object/component.h"

namespace game {

class RunPopup {
 public:
  virtual ~RunPopup() = default;
  virtual void ShowInTurn() = 0;
};

class RunPopups {
 public:
  void RegisterToQueue(RunPopup& popup);
  // The current popup has closed: shows the next one. From any other it does nothing.
  void DeregisterFromQueue(RunPopup& popup);
  void ShowPopUp();   // the next one, unless one is shown
  void ClearQueue();  // drops the waiting popups; the current one may still close
  bool Showing() const { return !!current; }

 private:
  std::deque<engine::Ref<engine::Component>> waiting;
  engine::Ref<engine::Component> current;
};

}  // namespace game
