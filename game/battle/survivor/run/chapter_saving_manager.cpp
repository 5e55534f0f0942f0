/*
 * Keeps the counts of all chapters in one preferences text, chapter 1 first, separated by blanks.
 */
#include "game/battle/survivor/run/chapter_saving_manager.h"

#include "engine/file/preferences.h"
#include "engine/value/text.h"

namespace game::ChapterSavingManager {

namespace {

constexpr char kPlayTurns[] = "ChapterPlayTurn";  // "3 0 1"

// A piece that isn't a number counts as 0. The list is padded with zeros to atLeast, so callers
// may index atLeast - 1, and a longer list keeps its tail.
std::vector<int> ReadPlayTurns(int atLeast) {
  std::vector<int> turns;
  for (const std::string& piece : engine::Split(engine::Prefs().Text(kPlayTurns, "0"), " "))
    turns.push_back(engine::ParseInt(piece).value_or(0));
  turns.resize(std::max<size_t>(turns.size(), atLeast));
  return turns;
}

}  // namespace

int GetChapterPlayerTurn(int chapter) { return chapter < 1 ? 0 : ReadPlayTurns(chapter)[chapter - 1]; }

void SetChapterPlayerTurn(int chapter) {
  if (chapter < 1) return;
  std::vector<int> turns = ReadPlayTurns(chapter);
  // With "3 0 1" stored, chapter 5 pads the list to five and writes "3 0 1 0 1".
  ++turns[chapter - 1];
  std::string text;
  for (const int count : turns) text += (text.empty() ? "" : " ") + std::to_string(count);
  engine::Prefs().Set(kPlayTurns, text);
}

}  // namespace game::ChapterSavingManager
