// What lies on a button or a card and says how it stands: something waits there, or it is locked.
#pragma once

#include "engine/text/texts.h"

namespace game::kit {

// The red mark at its parent's upper right corner: "kit/badge". Hidden until it is told something.
class Badge : public engine::Component {
 public:
  void SetCount(int count);  // hidden at 0, "99+" above 99
  void Show(bool on) { Say(on, "!"); }

 private:
  void Say(bool on, const std::string& text);
};

// Covers its parent, says why that is locked, and takes its touches: "kit/lock". Hidden until it is closed. A
// card that never opens is a lock itself, with the parts "Padlock" and "Reason".
class Lock : public engine::Component {
 public:
  void Close(const engine::Wording& reason);
  void Open() { object->SetActive(false); }
  void Set(bool isLocked, const engine::Wording& reason) { isLocked ? Close(reason) : Open(); }

  void Rattle();  // what a touch does: the reason comes as a toast, too
};

}  // namespace game::kit
