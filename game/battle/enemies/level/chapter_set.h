// What a chapter is made of: its enemies, bosses and level files, in assets/config/chapters; and what a
// difficulty does to it.
#pragma once

#include "engine/asset/asset_ref.h"
#include "engine/asset/config.h"
#include "engine/object/template.h"
#include "game/battle/enemies/level/chapter_data.h"

namespace game {

struct EnemyChapterRuntimeDataSO {
  using Templates = std::vector<engine::TemplateRef>;
  // In the order of the indices that level files use.
  Templates baseEnemies, specialEnemies, captainEnemies, traps;
  Templates bosses, bossesHard, bossesCrazy;
  Templates goldenEnemies;                                  // one for each family of four
  Templates diamondEnemies;                                 // the first one is used
  std::vector<engine::AssetRef<ChapterData>> chapterFiles;  // by level
  std::vector<engine::AssetRef<SpawnerGroupData>> autoSpawnPathFiles;
  // Stored only.
  std::vector<engine::AssetRef<ChapterData>> extensionLevelFiles, dailyChallengeLevelFiles;
  Templates others;

  // nullptr if the chapter has no template with that pool id.
  const engine::TemplateRef* TemplateOf(int poolId) const;
};

struct GameModeDataSO {
  float fury = 0;               // how much faster everything moves
  bool isAddTrap = false;       // adds random traps
  float addHp = 0, addAtk = 0;  // added shares: 0.5 is +50 %
  bool isExplosion = false;     // some enemies glow, and their wrecks shoot
  float explosionRate = 0;
  bool isTwinNightmare = false;  // bosses come in pairs

  float Fury() const { return 1 / (fury + 1); }  // the factor for all times
  float AddHp() const { return addHp + 1; }
  float AddAtk() const { return addAtk + 1; }
  bool HasAddTrap() const { return isAddTrap; }
  bool HasExplosion() const { return isExplosion; }
  float ExplosionRate() const { return explosionRate; }
  bool HasTwinNightmare() const { return isTwinNightmare; }
};

// Validation: names what the level uses but its chapter lacks, and where; empty if nothing is missing.
std::string MissingIn(const ChapterData& level, const EnemyChapterRuntimeDataSO& chapter);
std::string MissingIn(const LevelData& stage, const EnemyChapterRuntimeDataSO& chapter);

}  // namespace game
