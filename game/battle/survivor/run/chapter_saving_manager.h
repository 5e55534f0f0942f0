// How many runs of each chapter were finished on this device, won or lost. Chapters count from 1.
#pragma once

namespace game::ChapterSavingManager {

int GetChapterPlayerTurn(int chapter);
void SetChapterPlayerTurn(int chapter);  // one more

}  // namespace game::ChapterSavingManager
