/*
 * Reads and raises the best shares, which lie in the account as JSON texts of ten levels each.
 * Reads go through BlockOf, which keeps the parsed form of each text for the open account. A write
 * copies the block, changes one entry and sends the whole text; the cached record is not touched
 * and follows when the stored text differs.
 */
#include "game/state/progress/clear_enemy_data_runtime.h"

#include "engine/object/scoped.h"
#include "game/data/account/data_manager.h"
#include "game/state/progress/clear_enemy_data.h"
#include "game/state/progress/level_data_runtime.h"

namespace game::progress {

DESCRIBE_STORED(ClearEnemyData, (dataDict, "DataDict"));

namespace {

constexpr int kAllCleared = 100;

std::string BlockKey(int level) { return "CED" + std::to_string(level / 10); }

// A block is parsed again only when its text has changed.
struct ParsedBlock {
  std::string text;
  ClearEnemyData record;
};
engine::Scoped<engine::OrderedMap<std::string, ParsedBlock>> parsedBlocks(engine::Scope::Account);

const ClearEnemyData& BlockOf(int level) {
  const std::string key = BlockKey(level), text = DataManager::GetDataString(key);
  ParsedBlock& block = (*parsedBlocks)[key];
  if (block.text == text) return block.record;
  // The text is remembered before it is parsed, so an unreadable one is logged once and then
  // counts as empty until it changes.
  block = {text, {}};
  try {
    if (!text.empty() && text != "null")
      block.record = engine::ReadAs<ClearEnemyData>(engine::Json::Parse(text));
  } catch (const engine::JsonError&) {
    engine::LogWarning(key + " can't be read; its levels count as not cleared");
  }
  return block.record;
}

}  // namespace

int ClearEnemyDataRuntime::GetProcess(int level, TrialModePlay mode) {
  return std::clamp(BlockOf(level).GetData(level, mode), 0, kAllCleared);
}

void ClearEnemyDataRuntime::SetProcess(int level, TrialModePlay mode, int process) {
  process = std::min(process, kAllCleared);
  // GetProcess is never below 0, so a share of 0 or less is not stored either.
  if (process <= GetProcess(level, mode)) return;
  ClearEnemyData block = BlockOf(level);
  block.SetData(level, mode, process);
  DataManager::SendSetDataStringAsync(BlockKey(level), engine::ToJson(block).Write());
}

int ClearEnemyDataRuntime::GetCountTotalClearAll(TrialModePlay mode) {
  int count = 0;
  // MaxLevel is the next level to play, so a level not yet passed is looked at too.
  for (int level = LevelDataRuntime::MaxLevel(mode); level >= 1; --level)
    count += GetProcess(level, mode) == kAllCleared;
  return count;
}

}  // namespace game::progress
