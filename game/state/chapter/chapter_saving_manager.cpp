/*
 * Keeps one checkpoint in memory, filled from the files at first use, and the finished runs of
 * each chapter as a line of numbers in the preferences. Changes to the checkpoint go through
 * SetPlayingData, which bounds them, and reach the disk only with SavePlayingData, which writes
 * both files. A chapter of -1 means that there is no run, while kUnknownChapter marks a run that
 * can't go on, which GiveUpDamagedRun later clears and reports.
 */
#include "game/state/chapter/chapter_saving_manager.h"

#include "engine/file/files.h"
#include "engine/file/preferences.h"
#include "engine/object/class_info.h"
#include "engine/object/scoped.h"
#include "engine/value/log.h"
#include "engine/value/text.h"
#include "game/data/files/account_file.h"
#include "game/state/chapter/player_data_manager.h"

namespace game::chapter {
// The marks are not listed, so a stored checkpoint lacks them and UnfinishedRun has to carry them
// beside it.
DESCRIBE_STORED(PlayingSaveData, (levelPlaying, "LevelPlaying"), (modeSaving, "ModeSaving"),
                (playingTurnIndex, "PlayingTurnIndex"), (gold, "Gold"), (inGameLevel, "InGameLevel"),
                (expSaving, "ExpSaving"), (hp, "Hp"), (dictAllUsingActiveSkills, "DictAllUsingActiveSkills"),
                (dictPassiveSkills, "DictPassiveSkills"), (allSkillDict, "AllSkillDict"),
                (unqualifiedSkillDict, "UnqualifiedSkillDict"));
DESCRIBE_STORED(RunMarks, (trial, "trial"), (hadFreeBox, "hadFreeBox"), (boxes, "boxes"),
                (hasRevived, "hasRevived"), (enemiesKilled, "enemiesKilled"), (waves, "waves"),
                (outcome, "outcome"));

static constexpr char kPlayingDataFileName[] = "PlayingSaveData";
static constexpr int kUnknownChapter = 0;

// A missing file gives the default, which is no run. An unreadable one gives kUnknownChapter
// instead, which still counts as a run, so that GiveUpDamagedRun can report the loss.
static PlayingSaveData ReadPlainText() {
  const std::optional<std::string> text = engine::Files::Get().Read(kPlayingDataFileName);
  if (!text) return {};
  try {
    return engine::ReadAs<PlayingSaveData>(engine::Json::Parse(*text, kPlayingDataFileName));
  } catch (const engine::JsonError& e) {
    engine::LogWarning("The unfinished run can't be read: " + std::string(e.what()));
    return {.levelPlaying = kUnknownChapter};
  }
}

// The second file.
struct UnfinishedRun {
  PlayingSaveData checkpoint;
  RunMarks marks;

  // A game that had only the first file goes on with that. If there was a second one and it is damaged,
  // nobody knows whether the run is a trial or lost already, so it can't go on.
  void Default() {
    checkpoint = ReadPlainText();
    const bool wasDamaged = engine::Files::Get().Exists(QFile::GetPath("UnfinishedRun") + ".damaged");
    // Without a run the chapter stays -1, so the player isn't told of a loss that didn't happen.
    if (wasDamaged && checkpoint.HoldsRun()) checkpoint.levelPlaying = kUnknownChapter;
  }
};
DESCRIBE(UnfinishedRun, checkpoint, marks);
}  // namespace game::chapter

namespace game::chapter::ChapterSavingManager {

namespace {

constexpr int kLargestSaved = 10'000'000;
constexpr char kPlayTurns[] = "ChapterPlayTurn";  // "3 0 1"

engine::Scoped<std::optional<PlayingSaveData>> playingData(engine::Scope::App);

PlayingSaveData ReadPlayingData() {
  UnfinishedRun kept = QFile::LoadDataLocal<UnfinishedRun>();
  // Joins the marks to the checkpoint again, since the rest of the game reads them from there.
  kept.checkpoint.marks = std::move(kept.marks);
  return std::move(kept.checkpoint);
}

std::vector<int> ReadPlayTurns() {
  std::vector<int> turns;
  // A piece that is no number counts as 0 and keeps its place, so the later chapters' counts don't
  // shift.
  for (const std::string& piece : engine::Split(engine::Prefs().Text(kPlayTurns, "0"), " "))
    turns.push_back(engine::ParseInt(piece).value_or(0));
  return turns;
}

void WritePlayTurns(const std::vector<int>& turns) {
  std::string text;
  for (const int count : turns) text += (text.empty() ? "" : " ") + std::to_string(count);
  engine::Prefs().Set(kPlayTurns, text);
}

// From the first start on there is a file, and a count for every chapter.
void Setup() {
  if (!engine::Files::Get().Exists(kPlayingDataFileName)) SavePlayingData();
  std::vector<int> turns = ReadPlayTurns();
  const size_t chapters = PlayerDataManager::Planets().chapterConfigs.size();
  // The list only grows: counts beyond the configured chapters are kept.
  if (turns.size() >= chapters) return;
  turns.resize(chapters);
  WritePlayTurns(turns);
}

const LoadDataDoneCallback setup(&Setup);

}  // namespace

int GetChapterPlayerTurn(int chapter) {
  const std::vector<int> turns = ReadPlayTurns();
  return chapter < 1 || chapter > std::ssize(turns) ? 0 : turns[chapter - 1];
}

void SetChapterPlayerTurn(int chapter) {
  if (chapter < 1) return;
  std::vector<int> turns = ReadPlayTurns();
  // Makes room for a chapter that has no count yet: "3 0" becomes "3 0 0 1" when chapter 4 is
  // finished.
  turns.resize(std::max(turns.size(), static_cast<size_t>(chapter)));
  ++turns[chapter - 1];
  WritePlayTurns(turns);
}

const PlayingSaveData& GetPlayingData() {
  // What was read passes through SetPlayingData too, so loaded values are held to the same bounds
  // as new ones.
  if (!*playingData) SetPlayingData(ReadPlayingData());
  return **playingData;
}

// Replaces the checkpoint in memory. References from GetPlayingData show the new values from then
// on, so whoever needs the old ones must copy them first.
void SetPlayingData(PlayingSaveData save) {
  save.modeSaving = 0;
  save.inGameLevel = std::clamp(save.inGameLevel, 1, kLargestSaved);
  save.playingTurnIndex = std::clamp(save.playingTurnIndex, 0, kLargestSaved);
  save.gold = std::clamp(save.gold, 0, kLargestSaved);
  *playingData = std::move(save);
}

void SavePlayingData() {
  const PlayingSaveData& data = GetPlayingData();
  // The marks are passed a second time because the stored checkpoint omits them.
  QFile::SaveLocal(UnfinishedRun{data, data.marks});
  engine::Files::Get().Write(kPlayingDataFileName, engine::ToJson(data).Write());
}

void ClearPlayingData() {
  SetPlayingData({});
  SavePlayingData();
}

// Changes a copy of the checkpoint and saves it at once. With a result, HoldsRun turns false
// although the chapter stays set.
void SetOutcome(std::optional<RunResult> result, bool hasRevived) {
  PlayingSaveData data = GetPlayingData();
  data.marks.outcome = std::move(result);
  data.marks.hasRevived = hasRevived;
  SetPlayingData(std::move(data));
  SavePlayingData();
}

bool GiveUpDamagedRun() {
  const PlayingSaveData& data = GetPlayingData();
  // Chapter 0 and chapters above kPlayableChapters both fail here: 1 and 2 can go on, 3 is given
  // up.
  const bool isPlayable = data.levelPlaying > kUnknownChapter && data.levelPlaying <= kPlayableChapters;
  // A run with an outcome is left alone, as its result would be lost with the checkpoint.
  if (!data.HoldsRun() || isPlayable) return false;
  ClearPlayingData();
  return true;
}

}  // namespace game::chapter::ChapterSavingManager
