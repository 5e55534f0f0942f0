#include "game/battle/survivor/screens/run_popups.h"

namespace game {

using engine::Component;
using engine::Ref;

void RunPopups::RegisterToQueue(RunPopup& popup) {
  waiting.push_back(dynamic_cast<Component*>(&popup));
  ShowPopUp();
}

void RunPopups::DeregisterFromQueue(RunPopup&) {
  showing = false;
  ShowPopUp();
}

void RunPopups::ClearQueue() { waiting.clear(); }

void RunPopups::ShowPopUp() {
  while (!showing && !waiting.empty()) {
    const Ref<Component> next = waiting.front();
    waiting.pop_front();
    if (!next) continue;
    showing = true;
    next->As<RunPopup>()->ShowInTurn();
  }
}

}  // namespace game
