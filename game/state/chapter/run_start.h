// The ways into a run. A new one takes the energy and loads the battle, or answers false and changes nothing.
#pragma once

#include <cstdint>

namespace game::chapter {

constexpr int kRunEnergy = 5;

// Starting a chapter or a trial gives up the run that is unfinished.
bool StartChapter(int chapterIndex, int energyCost = kRunEnergy);
bool StartTrial(int chapterIndex, int diffIndex);
bool IsRunStarting();    // behind the loading screen
void ContinueRun();      // the chapter's or the trial's of the continue save, which is paid already
int64_t EnergyToPlay();  // as the buttons show it: an unfinished run goes on for nothing

}  // namespace game::chapter
