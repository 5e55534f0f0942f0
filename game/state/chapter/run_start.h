// The ways into a run. A new one takes the energy and loads the battle, or answers false and changes nothing.
#pragma once

namespace game::chapter {

constexpr int kRunEnergy = 5;

bool StartChapter(int chapterIndex, int energyCost = kRunEnergy);
bool StartTrial(int chapterIndex, int diffIndex);
void ContinueChapter(int chapterIndex);  // the run of the continue save, which is paid already

}  // namespace game::chapter
