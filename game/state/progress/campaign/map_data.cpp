/*
 * Loads the campaign map's pages from the assets and writes developer copies into the data folder.
 * The DESCRIBE lines tie the structs to JSON by field name, so a field renamed here stops matching
 * the data.
 */
#include "game/state/progress/campaign/map_data.h"

#include "engine/file/files.h"
#include "engine/object/template.h"
#include "game/state/progress/level_data_runtime.h"

namespace game::progress {

DESCRIBE(PointData, xPos, yPos, LevelType);
DESCRIBE(DailyChallengeData, DailyChallengePoint, dailyChallengeType, starRequire);
DESCRIBE(progress::ChapterData, ChapterName, StartLevel, Points, BlackHolePoint, dailyChallenge);

int MapPage::Stars() const {
  int stars = 0;
  // The page in slide 2 starts at level 21, so it sums levels 21 to 30.
  for (int i = 0; i < kLevelsOnPage; ++i) stars += LevelDataRuntime::GetPassedLevel(StartLevel() + i);
  return stars;
}

SelectLevelDataProcess::Pages SelectLevelDataProcess::LoadingDataChapter() {
  const std::string path = engine::Templates::Get().Assets() + "/maps/chapter.json";
  Pages pages;
  // An unreadable file leaves the map empty, so callers must cope with finding no page at all.
  if (const std::optional<std::string> text = engine::ReadFile(path)) {
    engine::Reading strictly;
    engine::Value<Pages>::Read(pages, engine::Json::Parse(*text, path), strictly);
  } else {
    engine::LogError("Chapter data is null: " + path + " can't be read");
  }
  return pages;
}

void SelectLevelDataProcess::SavingDataChapter(const Pages& pages) {
  engine::Files::Get().Write("chapter.txt", engine::ToJson(pages).Write());
}

void SelectLevelDataProcess::SavingLevelProcessUserData(const LevelProcessUserData& data) {
  const engine::Json written = engine::Json::Map{{"lastLevelPlay", data.lastLevelPlay}};
  engine::Files::Get().Write("levelProcessUserData.txt", written.Write());
}

}  // namespace game::progress
