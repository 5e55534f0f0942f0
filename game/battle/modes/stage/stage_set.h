// The campaign's data set, assets/config/chapters/campaign.json: the stage files of the wave modes.
#pragma once

#include "game/app/game_manager.h"
#include "game/battle/enemies/level/chapter_set.h"

namespace game {

struct StageSet {
  using Files = std::vector<engine::AssetRef<LevelData>>;

  engine::ConfigRef<EnemyChapterRuntimeDataSO> cast;  // whose enemies, captains, traps and bosses they name
  std::vector<engine::ConfigRef<GameModeDataSO>> modes;  // by difficulty
  Files chapterFiles;                                    // the tutorial, then stage n at position n
  Files extensionLevelFiles;                             // the try-out, then heroic stage n at position n
  Files dailyChallengeLevelFiles;                        // by the map's page, from 1

  // What that mode plays at that level; empty if there is no such file.
  engine::AssetRef<LevelData> FileOf(GamePlayMode mode, int levelPlay) const;
};

}  // namespace game
