// What this device keeps of chapter runs: how many were finished, and the checkpoint of an unfinished one.
// Chapters count from 1.
#pragma once

#include <optional>
#include <string>

#include "engine/value/ordered_map.h"

namespace game::chapter {

// A run as it was when its latest turn began.
struct PlayingSaveData {
  template <class Value>
  using BySkill = std::optional<engine::OrderedMap<std::string, Value>>;

  int levelPlaying = -1;  // the chapter
  int modeSaving = 0;     // always GamePlayMode::Chapter
  int playingTurnIndex = 0;
  int gold = 0, inGameLevel = 1, expSaving = 0, hp = 1;
  BySkill<int> dictAllUsingActiveSkills, dictPassiveSkills;  // levels
  BySkill<float> allSkillDict, unqualifiedSkillDict;  // weights of those in the pool, and of parked ones

  bool HoldsRun() const { return levelPlaying != -1; }
};

namespace ChapterSavingManager {

int GetChapterPlayerTurn(int chapter);   // won or lost
void SetChapterPlayerTurn(int chapter);  // one more

// The checkpoint is read from its file at first use; a missing or unreadable one holds no run.
const PlayingSaveData& GetPlayingData();
void SetPlayingData(PlayingSaveData save);  // the file keeps the old one until SavePlayingData
void SavePlayingData();
void ClearPlayingData();  // in the file too

}  // namespace ChapterSavingManager
}  // namespace game::chapter
