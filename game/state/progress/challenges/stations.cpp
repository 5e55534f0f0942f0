/*
 * Works out which of the first map pages have a daily challenge, whether each can be played, and
 * how its next play is paid. RefreshDCDatas builds the stations anew on every call from the
 * chapter data and the account's play counts. `remain` is copied at that moment, so a DCData kept
 * across CountStationPlay is out of date, while levels and stars are read live whenever InList or
 * OnMap is asked.
 */
#include "game/state/progress/challenges/stations.h"

#include "game/data/account/data_manager.h"
#include "game/net/login/login.h"
#include "game/services/analytics/tracking_manager.h"
#include "game/state/progress/level_data_runtime.h"

namespace game::progress {
namespace {
constexpr int kPagesWithStation = 6;
std::string PlaysKey(int slide) { return DBF::DAILY_CHALLENGE + std::to_string(slide); }
}  // namespace

DESCRIBE(StationChoice, type);

std::optional<DCData> DCData::Of(MapPage page, const ChapterData& data) {
  // Slides count from 0 and stations from 1; the number from 1 also forms the key of the play
  // count.
  const int slide = page.Slide() + 1;
  if (!data.dailyChallenge || slide > kPagesWithStation) return std::nullopt;
  return DCData{.slide = slide,
                .chapterName = data.ChapterName,
                .levelReq = page.StartLevel(),
                .starReq = data.dailyChallenge->starRequire,
                .remain = StationPlaysLeft(slide),
                .dcType = static_cast<DailyChallengeType>(data.dailyChallenge->dailyChallengeType)};
}

bool DCData::LacksStars() const { return LevelDataRuntime::StarTotal() < starReq; }

// A missing level hides missing stars, and both hide used-up plays, whereas OnMap looks at the
// plays first. With levelReq 21 the list opens the station once MaxLevelNormal() is 21, the map
// already at 20.
PlayDailyChallengeState DCData::InList() const {
  using enum PlayDailyChallengeState;
  if (LevelDataRuntime::MaxLevelNormal() < levelReq) return RequireLevel;
  if (LacksStars()) return RequireStar;
  return remain > 0 ? Canplay : Done;
}

PlayDailyChallengeState DCData::OnMap() const {
  using enum PlayDailyChallengeState;
  if (remain < 1) return Done;
  if (LevelDataRuntime::MaxLevelNormal() < levelReq - 1) return RequireLevel;
  return LacksStars() ? RequireStar : Canplay;
}

std::vector<DCData> RefreshDCDatas() {
  const SelectLevelDataProcess::Pages pages = SelectLevelDataProcess::LoadingDataChapter();
  std::vector<DCData> stations;
  for (int slide = 0; slide < kPagesWithStation; ++slide) {
    const MapPage page = MapPage::AtSlide(slide);
    const ChapterData* data = pages.Find(std::to_string(page.Key()));
    // Pages without chapter data or without a station are left out, so an index in the result is
    // not a slide; use `slide`.
    if (const auto station = data ? DCData::Of(page, *data) : std::nullopt) stations.push_back(*station);
  }
  return stations;
}

bool IsShowNotiDC() {
  // Goes by the stricter InList, so a station that is open only on the map raises no notice.
  return Login::Get().IsOnline() &&
         std::ranges::count(RefreshDCDatas(), PlayDailyChallengeState::Canplay, &DCData::InList) > 0;
}

int StationPlaysLeft(int slide) {
  // The clamp also keeps NextStationPlay inside its enum: counts of 0, 1 and 2 give Energy, Video
  // and CantPlay, and a count of 5 still gives CantPlay.
  return std::clamp(kStationPlaysADay - DataManager::GetDataInt(PlaysKey(slide)), 0, kStationPlaysADay);
}

StationPlayType NextStationPlay(int slide) {
  return static_cast<StationPlayType>(kStationPlaysADay - StationPlaysLeft(slide));
}

void CountStationPlay(int slide) {
  DataManager::SendChangeDataAsync(PlaysKey(slide), 1);
  services::TrackingManager::Instance()->DailyChallengePlay(slide);
}

}  // namespace game::progress
