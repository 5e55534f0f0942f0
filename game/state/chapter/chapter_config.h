// What designers set for the chapter mode: assets/config/ChapterPlayerConfigSO.json, its adventure levels,
// and ChapterPlanetConfigSO.json, its planets with their milestones.
#pragma once

#include <array>

#include "engine/draw/picture.h"
#include "engine/text/texts.h"
#include "game/state/rewards/gift_data.h"

namespace game::chapter {

// The row at index k holds the experience that leads from level k to level k + 1.
struct ChapterPlayerConfig {
  int level = 0, expTarget = 0, expTotal = 0, gem = 0, energy = 0;
};
struct AvatarSO {
  int levelUnlock = 0;
  engine::PictureRef sprAva;
};
struct LevelAndExp {
  int level, exp;  // the experience within that level
  friend bool operator==(LevelAndExp, LevelAndExp) = default;
};
struct LevelReward {
  int gem, energy;
};
struct ChapterPlayerConfigSO {
  std::string expTarget, expTotal, gem;  // numbers with a space between them, one for each level
  std::vector<AvatarSO> avatarSOs;

  std::vector<ChapterPlayerConfig> chapterPlayerConfigs = {};  // the level table

  // Makes the table. Throws std::invalid_argument if a list is too short or holds something else.
  void Create();

  // Levels end with the table, whose last row serves all indexes beyond it.
  const ChapterPlayerConfig& Row(int index) const;
  LevelAndExp GetLevelFromExp(int totalExp) const;
  LevelReward GetRewardByLevel(int index) const { return {Row(index).gem, Row(index).energy}; }
};

constexpr int kMilestones = 3, kTrialDifficulties = 3;
constexpr int kPlayableChapters = 2;  // later planets are only shown

struct ChapterReward {
  int time = 0;  // seconds to survive
  rewards::GiftData giftData;
};
struct ChapterConfig {
  int index = 0;
  engine::Wording name, desc;
  engine::PictureRef sprPlanet;
  std::array<ChapterReward, kMilestones> chapterRewards;  // the last one is the whole chapter
};
struct ChapterArenaConfig {
  std::array<engine::Wording, kTrialDifficulties> diffDes, rewards;
};
struct ChapterPlanetConfigSO {
  std::vector<ChapterConfig> chapterConfigs;
  ChapterArenaConfig chapterArenaConfig;

  // For an index outside the list these give the nearest planet.
  const ChapterConfig& Planet(int chapterIndex) const;
  std::pair<engine::Wording, engine::Wording> GetNameAndDesc(int chapterIndex) const;
  const engine::PictureRef& GetSpritePlanet(int chapterIndex) const { return Planet(chapterIndex).sprPlanet; }
};

// The character before any gear.
struct ChapterCharacterStats {
  int health = 100, damage = 13;
};
namespace ChapterCharacter {
constexpr int GetHealthStats() { return ChapterCharacterStats().health; }
constexpr int GetDamageStats() { return ChapterCharacterStats().damage; }
}  // namespace ChapterCharacter

}  // namespace game::chapter
