/*
 * Finds the stage file for a mode and level, and gives an empty reference for a mode without files
 * or a position out of range, so callers must test the result.
 */
#include "game/battle/modes/stage/stage_set.h"

namespace game {

DESCRIBE(StageSet, cast, modes, chapterFiles, extensionLevelFiles, dailyChallengeLevelFiles);

engine::AssetRef<LevelData> StageSet::FileOf(GamePlayMode mode, int levelPlay) const {
  const auto at = [](const Files& files, int position) {
    return position >= 0 && position < std::ssize(files) ? files[position] : engine::AssetRef<LevelData>();
  };
  switch (mode) {
    case GamePlayMode::Tutorial:
      return at(chapterFiles, 0);
    case GamePlayMode::TryNow:
      return at(extensionLevelFiles, 0);
    case GamePlayMode::Campaign:
    case GamePlayMode::BossMode:
      return at(chapterFiles, levelPlay);
    case GamePlayMode::Heroic:
      return at(extensionLevelFiles, levelPlay);
    case GamePlayMode::DailyChallenge:
      // Page 1 is at position 0; page 0 gives -1 and so an empty reference.
      return at(dailyChallengeLevelFiles, levelPlay - 1);
    default:
      return {};
  }
}

}  // namespace game
