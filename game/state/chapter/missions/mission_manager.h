// Counts the chapter mode's missions in every scene. Claimed missions give points, and every 20 points open
// one of five boxes. The daily ones begin anew each day, the weekly ones each week.
//
//   ChapterVelmOther::Hubs().evtPushMission.Raise(MissionType::OpenChest, 10);      reports progress
#pragma once

#include "game/core/singletons.h"
#include "game/state/chapter/missions/mission_config.h"
#include "game/state/rewards/gift_data.h"

namespace game::chapter {

// The save. What a map lacks counts as 0.
struct MissionData {
  int dayOfYear = 0, weekOfYear = 0;
  int pointDaily = 0, poinWeekly = 0;
  engine::OrderedMap<std::string, int> dictMissionDaily, dictMissionWeekly;  // progress by id
  engine::OrderedMap<int, int> dictLineDaily, dictLineWeekly;                // states by box
  int year = 0;

  void Default() { *this = {}; }
};

class ChapterMissionManager : public TSingleton<ChapterMissionManager> {
 public:
  static constexpr int kClaimed = -1;  // in place of a mission's progress
  static constexpr int kBoxes = 5, kPointsPerBox = 20;

  engine::Event<> changed;

  std::vector<ChapterMission> GetChapterMissions(MissionPeriod period) const;
  engine::Wording GetMissionDesc(MissionType type, int target) const { return config.GetDesc(type, target); }
  int GetMissionNumberData(const ChapterMission& mission);
  bool CanClaim(const ChapterMission& mission) { return GetMissionNumberData(mission) >= mission.target; }
  void Claim(const ChapterMission& mission);  // nothing happens unless it can be

  int GetPoint(MissionPeriod period) { return SheetOf(period).points; }
  void AddPoint(MissionPeriod period, int v);
  float GetProgressLine(MissionPeriod period) { return GetPoint(period) / (1.f * PointsForBox(kBoxes - 1)); }
  static int PointsForBox(int box) { return kPointsPerBox * (box + 1); }
  bool isBoxLineRewarded(MissionPeriod period, int box);
  bool CanClaimBoxLine(MissionPeriod period, int box);
  // Returns what it granted: nothing unless the box can be claimed.
  std::vector<rewards::GiftData> ClaimBoxLine(MissionPeriod period, int box);

  int CountClaimable(MissionPeriod period);  // missions and boxes
  engine::DateTime EndOf(MissionPeriod period) const;

  void PushMission(MissionType type, int amount);
  void Created() override;

 private:
  // One period's share of the save.
  struct Sheet {
    int& points;
    engine::OrderedMap<std::string, int>& progress;
    engine::OrderedMap<int, int>& boxes;
  };
  Sheet SheetOf(MissionPeriod period);
  void Reset(MissionPeriod period);
  bool FollowDate();  // true if that brings other missions
  engine::DateTime DayOfSave() const;
  void Save();

  ChapterMissionConfig config;
  MissionData missionData;
  std::vector<MissionData> otherWeeks;  // that the date has left in this run
};

}  // namespace game::chapter
