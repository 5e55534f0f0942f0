/*
 * Turns the designers' number lists into a level table and answers lookups in it and in the list
 * of planets. Create has to run before Row or GetLevelFromExp, which read the table it makes.
 */
#include "game/state/chapter/chapter_config.h"

#include <sstream>

#include "engine/object/class_info.h"

namespace game::chapter {

DESCRIBE(AvatarSO, levelUnlock, sprAva);
DESCRIBE(ChapterPlayerConfigSO, expTarget, expTotal, gem, avatarSOs);
DESCRIBE(ChapterReward, time, giftData);
DESCRIBE(ChapterConfig, index, name, desc, sprPlanet, chapterRewards);
DESCRIBE(ChapterArenaConfig, diffDes, rewards);
DESCRIBE(ChapterPlanetConfigSO, chapterConfigs, chapterArenaConfig);

void ChapterPlayerConfigSO::Create() {
  constexpr int kEnergyForALevel = 5;
  std::istringstream targets(expTarget), totals(expTotal), gems(gem);
  std::vector<ChapterPlayerConfig> table;
  // The gem list sets the number of rows, and surplus numbers in the other two are ignored. An
  // empty gem list, or a space after its last number, makes the next read fail and throws.
  do {
    ChapterPlayerConfig row{.level = static_cast<int>(table.size()) + 1, .energy = kEnergyForALevel};
    if (!(gems >> row.gem && targets >> row.expTarget && totals >> row.expTotal))
      throw std::invalid_argument("the level table lacks a number of level " + std::to_string(row.level));
    table.push_back(row);
  } while (!gems.eof());
  // Assigned only when complete, so a throw leaves the former table as it was.
  chapterPlayerConfigs = std::move(table);
}

const ChapterPlayerConfig& ChapterPlayerConfigSO::Row(int index) const {
  // An empty table gives index 0, for which at() throws.
  return chapterPlayerConfigs.at(
      std::max(0, std::min(index, static_cast<int>(chapterPlayerConfigs.size()) - 1)));
}

// Pays for one level after another out of the total. With targets of 100 at index 1 and 200 at
// index 2, the last, a total of 250 gives level 2 with 150.
LevelAndExp ChapterPlayerConfigSO::GetLevelFromExp(int totalExp) const {
  LevelAndExp now{1, totalExp};
  while (now.level < std::ssize(chapterPlayerConfigs) && now.exp >= Row(now.level).expTarget)
    now.exp -= Row(now.level++).expTarget;
  // Matters only at the last level, where the loop stops with experience to spare: in the same
  // table a total of 1000 leaves 700 at level 3, cut to 200.
  now.exp = std::min(now.exp, Row(now.level).expTarget);
  return now;
}

const ChapterConfig& ChapterPlanetConfigSO::Planet(int chapterIndex) const {
  return chapterConfigs.at(std::max(0, std::min(chapterIndex, static_cast<int>(chapterConfigs.size()) - 1)));
}

std::pair<engine::Wording, engine::Wording> ChapterPlanetConfigSO::GetNameAndDesc(int chapterIndex) const {
  return {Planet(chapterIndex).name, Planet(chapterIndex).desc};
}

}  // namespace game::chapter
