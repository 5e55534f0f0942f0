/*
 * Keeps the progress, points and boxes of both mission periods and moves them along with the date.
 * Progress arrives through PushMission, Claim turns a finished mission into points, and
 * ClaimBoxLine turns enough points into gifts. All of them reach the save through SheetOf, which
 * picks the fields of one period, and end in Save, which writes the file and raises `changed`.
 * FollowDate decides what a new date resets, and it leaves the saving to the PushMission call that
 * comes after it.
 */
#include "game/state/chapter/missions/mission_manager.h"

#include "engine/asset/config.h"
#include "game/core/time/network_clock.h"
#include "game/data/files/account_file.h"
#include "game/state/chapter/currency_converter.h"
#include "game/state/chapter/gear/gear_draws.h"

namespace game::chapter {

DESCRIBE(MissionData, dayOfYear, weekOfYear, pointDaily, poinWeekly, dictMissionDaily, dictMissionWeekly,
         dictLineDaily, dictLineWeekly, year);
DESCRIBE(ChapterMissionManager);

namespace {

using rewards::GiftData;
using rewards::MaterialType;

// Reset writes 0, and a box counts as claimed only if its state equals this value.
constexpr int kBoxClaimed = 2;

// Weeks are counted from the start of the year, whatever weekday that is.
int MissionWeekOf(engine::DateTime day) { return day.DayOfYear() / 7; }
// The year is compared too, since week numbers repeat every year.
bool IsOfWeek(const MissionData& data, engine::DateTime day) {
  return data.weekOfYear == MissionWeekOf(day) && data.year == day.Year();
}

// One draw can bring several recipe types, so a single configured reward may become several gifts.
std::vector<GiftData> DrawRecipeGifts(int count) {
  std::vector<GiftData> gifts;
  for (const auto& [type, num] : GetRecipeRandom(count))
    gifts.push_back({.materialType = MaterialType::Recipe, .recipeType = type, .materialNum = num});
  return gifts;
}

std::vector<GiftData> GiftsOfMissionReward(const MissionRewardConfig& reward) {
  using rewards::ChestRarity;
  switch (reward.eMissionReward) {
    case EMissionReward::PatrolCoin:
      return {CurrencyGift(rewards::CurrencyType::Gold, reward.num)};
    case EMissionReward::Crystal:
      return {CurrencyGift(rewards::CurrencyType::Crystal, reward.num)};
    case EMissionReward::RandomRecipe:
      return DrawRecipeGifts(reward.num);
    case EMissionReward::Revive:
      return {{.materialType = MaterialType::Other, .materialNum = reward.num}};
    case EMissionReward::RareKey:
      return {{.materialType = MaterialType::ChestKey,
               .chestRarity = ChestRarity::RareKey,
               .materialNum = reward.num}};
    case EMissionReward::MythKey:
      return {{.materialType = MaterialType::ChestKey,
               .chestRarity = ChestRarity::MythKey,
               .materialNum = reward.num}};
  }
  return {};
}

}  // namespace

// The config has to be converted before FollowDate, because Reset goes through its missions.
// FollowDate in turn runs before the login is pushed, so that the login counts for the new day
// instead of being wiped by the reset.
void ChapterMissionManager::Created() {
  TSingleton::Created();
  config = engine::Config<ChapterMissionConfig>("ChapterMissionSO");
  config.Convert();
  missionData = QFile::LoadDataLocal<MissionData>();
  ChapterVelmOther::Hubs().evtPushMission.Add(this, &ChapterMissionManager::PushMission);
  TimeFromToGoogle::Instance()->dateChanged.Add(this, [this] {
    if (FollowDate()) PushMission(MissionType::Login, 1);
  });
  FollowDate();
  PushMission(MissionType::Login, 1);
}

// Three cases: a week left earlier in this run comes back, the saved day still goes on, or a new
// day begins. Only the last one can reset the weekly missions, and it first puts the old week
// aside in `otherWeeks`.
bool ChapterMissionManager::FollowDate() {
  const TimeFromToGoogle& clock = *TimeFromToGoogle::Instance();
  const engine::DateTime today = clock.Today();
  // A wrong date may have ended a week that goes on.
  const auto kept =
      std::ranges::find_if(otherWeeks, [&](const MissionData& week) { return IsOfWeek(week, today); });
  if (kept != otherWeeks.end()) {
    // The swap leaves the week that was current in the list, so it can return as well. If the
    // restored sheet is from today, its daily progress stays; otherwise only the daily part is
    // reset below.
    std::swap(missionData, *kept);
    if (DayOfSave() == today) return true;
  } else if (clock.GoesOn(DayOfSave())) {
    return false;
  } else if (!IsOfWeek(missionData, today)) {
    otherWeeks.push_back(missionData);
    Reset(MissionPeriod::Weekly);
  }
  Reset(MissionPeriod::Daily);
  missionData.dayOfYear = today.DayOfYear();
  missionData.weekOfYear = MissionWeekOf(today);
  missionData.year = today.Year();
  return true;
}

engine::DateTime ChapterMissionManager::DayOfSave() const {
  // The day of the year is passed as a day of January, so 32 has to come out as 1 February.
  return engine::DateTime::Of(missionData.year, 1, missionData.dayOfYear);
}

engine::DateTime ChapterMissionManager::EndOf(MissionPeriod period) const {
  const engine::DateTime day = DayOfSave();
  engine::DateTime end = day + engine::TimeSpan::Days(1);
  // Steps day by day until the week number changes. From day 15, week 2, it passes 16 to 20 and
  // stops at 21, as 21 / 7 is 3. At the turn of the year the number falls back to 0, which ends
  // the week early.
  while (period == MissionPeriod::Weekly && MissionWeekOf(end) == MissionWeekOf(day))
    end = end + engine::TimeSpan::Days(1);
  return end;
}

// The sheet holds references into `missionData`, so writing through it changes the save itself,
// even where the sheet is const.
ChapterMissionManager::Sheet ChapterMissionManager::SheetOf(MissionPeriod period) {
  MissionData& data = missionData;
  if (period == MissionPeriod::Daily) return {data.pointDaily, data.dictMissionDaily, data.dictLineDaily};
  return {data.poinWeekly, data.dictMissionWeekly, data.dictLineWeekly};
}

void ChapterMissionManager::Reset(MissionPeriod period) {
  const Sheet sheet = SheetOf(period);
  sheet.points = 0;
  for (const ChapterMission& mission : GetChapterMissions(period)) sheet.progress[mission.id] = 0;
  for (int box = 0; box < kBoxes; ++box) sheet.boxes[box] = 0;
}

void ChapterMissionManager::Save() {
  QFile::SaveLocal(missionData);
  changed.Raise();
}

std::vector<ChapterMission> ChapterMissionManager::GetChapterMissions(MissionPeriod period) const {
  std::vector<ChapterMission> missions = config.missions;
  std::erase_if(missions, [&](const ChapterMission& mission) { return mission.period != period; });
  return missions;
}

int ChapterMissionManager::GetMissionNumberData(const ChapterMission& mission) {
  return SheetOf(mission.period).progress[mission.id];
}

// Adds to every mission of the type, daily and weekly alike. A claimed one is left out because
// kClaimed is -1: adding 1 would make it 0, and the mission could be earned a second time.
void ChapterMissionManager::PushMission(MissionType type, int amount) {
  for (const ChapterMission& mission : config.missions) {
    int& progress = SheetOf(mission.period).progress[mission.id];
    if (mission.missionType == type && progress != kClaimed) progress += amount;
  }
  Save();
}

void ChapterMissionManager::Claim(const ChapterMission& mission) {
  if (!CanClaim(mission)) return;
  // Marked before AddPoint, whose Save then writes the mark and the points together. The event
  // follows once both are stored.
  SheetOf(mission.period).progress[mission.id] = kClaimed;
  AddPoint(mission.period, mission.poin);
  ChapterVelmOther::Hubs().evtMissonClaim.Raise(mission.id);
}

void ChapterMissionManager::AddPoint(MissionPeriod period, int v) {
  SheetOf(period).points += v;
  Save();
}

bool ChapterMissionManager::isBoxLineRewarded(MissionPeriod period, int box) {
  return SheetOf(period).boxes[box] == kBoxClaimed;
}

bool ChapterMissionManager::CanClaimBoxLine(MissionPeriod period, int box) {
  // The range is checked first, so a box outside 0 to 4 never reaches the map. Box 2 needs 20 * 3
  // = 60 points. Points are not spent, and boxes can be claimed in any order.
  return box >= 0 && box < kBoxes && GetPoint(period) >= PointsForBox(box) && !isBoxLineRewarded(period, box);
}

std::vector<GiftData> ChapterMissionManager::ClaimBoxLine(MissionPeriod period, int box) {
  if (!CanClaimBoxLine(period, box)) return {};
  std::vector<GiftData> gifts;
  // The gifts are gathered before the box is marked, so a box missing from the config throws while
  // it is still unclaimed. Random recipes are drawn here once, and the same list is paid and
  // returned.
  for (const MissionRewardConfig& reward : config.GetRewardByIndex(period, box))
    std::ranges::copy(GiftsOfMissionReward(reward), std::back_inserter(gifts));
  // Held until the return, so that the mark and the payment belong to one save.
  const engine::Files::Together set;
  SheetOf(period).boxes[box] = kBoxClaimed;
  Save();
  CurrencyConverter::ChangeCurrency(gifts);
  return gifts;
}

int ChapterMissionManager::CountClaimable(MissionPeriod period) {
  int count = 0;
  // Each check adds 1 if it holds and 0 if not.
  for (const ChapterMission& mission : GetChapterMissions(period)) count += CanClaim(mission);
  for (int box = 0; box < kBoxes; ++box) count += CanClaimBoxLine(period, box);
  return count;
}

}  // namespace game::chapter
