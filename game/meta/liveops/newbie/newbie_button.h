// The newbie event's button, on the fleet's home and on the map.
#pragma once

#include "engine/object/component.h"

namespace game::liveops {

// Reads the event and then opens it, unless the button's screen is gone by then. Offline it offers a login.
void OnNewbieEventClick(engine::Component& screen);

}  // namespace game::liveops
