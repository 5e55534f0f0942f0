// Counts the days on which the game was launched on this device. One launch counts one day at most, and
// midnight counts nothing while the game runs.
#pragma once

#include <string>

#include "engine/event/event.h"

namespace game::liveops::DayManager {

int DayCount();  // from 1
int DayWrap();   // the day within its week, 1 to 7
std::string Today();
std::string LastDay();

// Each is raised once at most, and then forgets its listeners.
engine::Event<>& InvokeNewDay();
engine::Event<>& InvokeNewWeek();

void CheckNewDay();  // once for each launch
void NextDay();      // makes the next launch count a day

}  // namespace game::liveops::DayManager
