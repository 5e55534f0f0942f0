// What this device keeps of runs: how many each chapter has finished, and the checkpoint of the unfinished
// one, which may be a trial. Chapters count from 1.
#pragma once

#include <optional>
#include <string>

#include "engine/value/ordered_map.h"
#include "game/state/chapter/run_result.h"

namespace game::chapter {

struct RunMarks {
  std::optional<int> trial;  // its difficulty, if the run is one
  bool hadFreeBox = false;   // the lucky box of the talent PerfectStart
  std::vector<int> boxes;    // the levels in each lucky box that is yet to be opened
  bool hasRevived = false;   // as a run allows once
  int enemiesKilled = 0, waves = 0;
  // What the run pays if the game ends before it does: kept while the ship is dead and may be revived, and
  // while the last boss explodes. With it the run can't go on.
  std::optional<RunResult> outcome;
};

// A run as it was when its latest turn began, or was paid for. Two files hold it: one in a fixed format,
// which has no room for the marks, and a QFile with all of it, which is the one that the game reads.
struct PlayingSaveData {
  template <class Value>
  using BySkill = std::optional<engine::OrderedMap<std::string, Value>>;

  int levelPlaying = -1;  // the chapter
  int modeSaving = 0;     // always GamePlayMode::Chapter
  int playingTurnIndex = 0;
  int gold = 0, inGameLevel = 1, expSaving = 0, hp = 1;
  BySkill<int> dictAllUsingActiveSkills, dictPassiveSkills;  // levels
  BySkill<float> allSkillDict, unqualifiedSkillDict;  // weights of those in the pool, and of parked ones
  RunMarks marks;

  bool HoldsRun() const { return levelPlaying != -1 && !marks.outcome; }  // a run that can go on
  bool HasBegun() const { return playingTurnIndex > 0 || dictAllUsingActiveSkills; }
};

namespace ChapterSavingManager {

int GetChapterPlayerTurn(int chapter);   // won or lost
void SetChapterPlayerTurn(int chapter);  // adds one

// The checkpoint is read at first use; without a readable one there is no run.
const PlayingSaveData& GetPlayingData();
void SetPlayingData(PlayingSaveData save);  // the file keeps the old one until SavePlayingData
void SavePlayingData();
void ClearPlayingData();                                            // in the file too, as the next one
void SetOutcome(std::optional<RunResult> result, bool hasRevived);  // without one the run goes on
// Gives up a run that can't go on, because its files are damaged. True if there was one: the player is told.
bool GiveUpDamagedRun();

}  // namespace ChapterSavingManager
}  // namespace game::chapter
