// The daily challenges of the campaign map: a station on each of the first six pages, played twice a day.
#pragma once

#include "game/state/progress/campaign/map_data.h"

namespace game::progress {

constexpr int kStationPlaysADay = 2, kStationEnergy = 10;

// What a station's play dialogs are opened with. Its slide is GameManager::LevelPlay.
struct StationChoice {
  DailyChallengeType type = DailyChallengeType::Gold;
};

enum class StationPlayType { Energy, Video, CantPlay };  // how the next play is paid
enum class PlayDailyChallengeState { Canplay, RequireLevel, RequireStar, Done };
ENUM_NAMES(PlayDailyChallengeState, Canplay, RequireLevel, RequireStar, Done);

struct DCData {
  int slide = 1;  // the page, from 1
  std::string chapterName;
  int levelReq = 1, starReq = 0, remain = 0;
  DailyChallengeType dcType = DailyChallengeType::Gold;

  static std::optional<DCData> Of(MapPage page, const ChapterData& data);  // none: the page has no station

  PlayDailyChallengeState InList() const;
  PlayDailyChallengeState OnMap() const;  // open one level sooner than in the list
  bool LacksStars() const;
};

std::vector<DCData> RefreshDCDatas();
bool IsShowNotiDC();  // some station can be played; never offline

int StationPlaysLeft(int slide);
StationPlayType NextStationPlay(int slide);
void CountStationPlay(int slide);

}  // namespace game::progress
