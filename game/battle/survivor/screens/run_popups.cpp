#include "game/battle/survivor/screens/run_popups.h"

namespace game {

using engine::Component;
using engine::Ref;

void RunPopups::RegisterToQueue(RunPopup& popup) {
  waiting.push_back(dynamic_cast<Component*>(&popup));
  if (!showing) ShowNext();
}

void RunPopups::DeregisterFromQueue(RunPopup&) {
  showing = false;
  ShowNext();
}

void RunPopups::ClearQueue() { waiting.clear(); }

void RunPopups::ShowNext() {
  while (!waiting.empty()) {
    const Ref<Component> next = waiting.front();
    waiting.pop_front();
    if (!next) continue;
    showing = true;
    return next->As<RunPopup>()->ShowInTurn();
  }
}

}  // namespace game
