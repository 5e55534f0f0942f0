// The ways into a run. A new one takes the energy and loads the battle, or answers false and changes nothing.
#pragma once

namespace game::chapter {

constexpr int kRunEnergy = 5;

bool StartChapter(int chapterIndex, int energyCost = kRunEnergy);  // gives up an unfinished run
bool StartTrial(int chapterIndex, int diffIndex);
bool IsRunStarting();                    // behind the loading screen
void ContinueChapter(int chapterIndex);  // the run of the continue save, which is paid already

}  // namespace game::chapter
