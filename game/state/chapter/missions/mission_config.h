// The daily and weekly missions and the boxes that their points open: assets/config/ChapterMissionSO.json.
#pragma once

#include "engine/text/texts.h"
#include "game/state/chapter/chapter_hubs.h"

namespace game::chapter {

enum class MissionPeriod { Daily, Weekly };
enum class EMissionReward { PatrolCoin, RandomRecipe, Crystal, Revive, RareKey, MythKey };
ENUM_NAMES(EMissionReward, PatrolCoin, RandomRecipe, Crystal, Revive, RareKey, MythKey);

struct ChapterMission {
  std::string id;  // "daily0", "weekly3"
  MissionPeriod period = MissionPeriod::Daily;
  MissionType missionType = MissionType::Login;
  int target = 0, poin = 0;
};
// Type names with spaces between them, and for each a text key, with ";" between them. {0} is the target.
struct MissionDesc {
  std::string types, descs;
};
struct MissionRewardConfig {
  EMissionReward eMissionReward = EMissionReward::Crystal;
  int num = 0;
};
struct MissionReward {
  int index = 0;
  std::vector<MissionRewardConfig> rewards;
};

struct ChapterMissionConfig {
  std::vector<MissionReward> missionRewardDailys, missionRewardWeeklys;
  MissionDesc missionDesc;
  // Lists with a space between their entries, one entry for each mission.
  std::string typeDaily, poinDaily, targetDaily, typeWeeklies, poinWeeklies, targetWeeklies;

  std::vector<ChapterMission> missions;  // the daily ones first

  // Reads the lists. Throws std::invalid_argument if one is too short or holds something else.
  void Convert();
  engine::Wording GetDesc(MissionType type, int target) const;
  // Asking for a mission that is not configured throws std::out_of_range.
  int GetTarget(const std::string& id) const { return MissionOf(id).target; }
  int GetPoint(const std::string& id) const { return MissionOf(id).poin; }
  std::vector<std::string> ConvertMissionType(MissionType type) const;  // the ids of its missions
  const std::vector<MissionRewardConfig>& GetRewardByIndex(MissionPeriod period, int box) const;

 private:
  const ChapterMission& MissionOf(const std::string& id) const;
  void AddMissions(MissionPeriod period, const std::string& types, const std::string& targets,
                   const std::string& points);

  std::map<MissionType, std::string> dictMission;  // text keys
};

}  // namespace game::chapter
