// The run's popups show one at a time, in the order in which they asked: the save-me offer, and whatever else
// stops the battle for an answer.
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
  // The one that shows has closed; the next one's turn has come.
  void DeregisterFromQueue(RunPopup& popup);
  void ClearQueue();  // those that wait never show; the one that shows may close in peace
  bool Showing() const { return showing; }

 private:
  void ShowNext();
  std::deque<engine::Ref<engine::Component>> waiting;
  bool showing = false;
};

}  // namespace game
