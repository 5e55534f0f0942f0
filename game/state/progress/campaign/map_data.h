// The campaign map's eight pages: assets/maps/chapter.json, which tools/make_campaign.py lays out.
#pragma once

#include <optional>

#include "game/app/game_manager.h"

namespace game::progress {

constexpr int kLevelsOnPage = 10;

// A chapter has two parts, each a page of the map.
struct MapPage {
  int chapter = 1, part = 1;

  static MapPage AtSlide(int index) { return {index / 2 + 1, index % 2 + 1}; }  // slides count from 0
  int Slide() const { return 2 * (chapter - 1) + part - 1; }
  int Key() const { return chapter * 10 + part; }
  int StartLevel() const { return Slide() * kLevelsOnPage + 1; }
  int Stars() const;  // that the player has won on it
};

enum class LevelType { Normal, MiniBoss, Boss, BlackHole, DailyChallenge };

// The fields are spelled as in the file, which holds enumerations as numbers.
struct PointData {
  float xPos = 0, yPos = 0;
  int LevelType = 0;

  engine::Vec2 Place() const { return {xPos, yPos}; }
  progress::LevelType Type() const { return static_cast<progress::LevelType>(LevelType); }
};

struct DailyChallengeData {
  PointData DailyChallengePoint;
  int dailyChallengeType = 0;  // a DailyChallengeType
  int starRequire = 0;
};

struct ChapterData {
  std::string ChapterName;  // in English, and the key of its translations
  int StartLevel = 1;
  std::vector<PointData> Points;
  PointData BlackHolePoint;  // leads to the chapter's other page
  std::optional<DailyChallengeData> dailyChallenge;
};

// For developers; the game never reads it.
struct LevelProcessUserData {
  int lastLevelPlay = 1;
};

namespace SelectLevelDataProcess {
using Pages = engine::OrderedMap<std::string, ChapterData>;  // by MapPage::Key
Pages LoadingDataChapter();  // none, with an error line, if the file is missing
// Both write into the data folder, for developers.
void SavingDataChapter(const Pages& pages);  // as "chapter.txt", in the form of maps/chapter.json
void SavingLevelProcessUserData(const LevelProcessUserData& data);
}  // namespace SelectLevelDataProcess

}  // namespace game::progress
