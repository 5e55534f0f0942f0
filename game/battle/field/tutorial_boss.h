// Where the tutorial's boss meets the tutorial.
#pragma once

#include "engine/event/event.h"

namespace game {

// Raised when the beaten boss is about to flee: the tutorial shows its boss text and blocks the ship's gun.
engine::Event<>& TutorialBossBeaten();

}  // namespace game
