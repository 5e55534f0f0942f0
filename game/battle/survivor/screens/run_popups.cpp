/*
 * Shows waiting popups one at a time in order of registration; the next follows when the current
 * one deregisters.
 */
#include "game/battle/survivor/screens/run_popups.h"

namespace game {

using engine::Component;

void RunPopups::RegisterToQueue(RunPopup& popup) {
  waiting.push_back(dynamic_cast<Component*>(&popup));
  ShowPopUp();
}

void RunPopups::DeregisterFromQueue(RunPopup& popup) {
  if (current.Get() != dynamic_cast<Component*>(&popup)) return;
  current = nullptr;
  ShowPopUp();
}

void RunPopups::ClearQueue() { waiting.clear(); }

void RunPopups::ShowPopUp() {
  // Loops because an entry may be null by its turn; that one is skipped.
  while (!current && !waiting.empty()) {
    current = waiting.front();
    waiting.pop_front();
    if (current) current->As<RunPopup>()->ShowInTurn();
  }
}

}  // namespace game
