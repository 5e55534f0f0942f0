/*
 * Turns the text lists of the mission config into missions and looks things up in them. Convert
 * first maps each mission type to its text key, then has AddMissions pair the types, targets and
 * points of a period by position. The queries read what it built, so it has to run once before
 * them; a second run would append the same missions again.
 */
#include "game/state/chapter/missions/mission_config.h"

#include <sstream>

#include "engine/object/class_info.h"
#include "engine/value/text.h"

namespace game::chapter {

DESCRIBE(MissionDesc, types, descs);
DESCRIBE(MissionRewardConfig, eMissionReward, num);
DESCRIBE(MissionReward, index, rewards);
DESCRIBE(ChapterMissionConfig, missionRewardDailys, missionRewardWeeklys, missionDesc, typeDaily, poinDaily,
         targetDaily, typeWeeklies, poinWeeklies, targetWeeklies);

static MissionType MissionTypeNamed(const std::string& name) {
  if (const auto type = engine::FromName<MissionType>(name)) return *type;
  throw std::invalid_argument("there is no mission type '" + name + "'");
}

void ChapterMissionConfig::Convert() {
  const std::vector<std::string> types = engine::Split(missionDesc.types, " "),
                                 keys = engine::Split(missionDesc.descs, ";");
  // Surplus keys are ignored, but a type without a key would read past the end of `keys`.
  if (keys.size() < types.size()) throw std::invalid_argument("a mission type lacks its description");
  for (size_t i = 0; i < types.size(); ++i) dictMission[MissionTypeNamed(types[i])] = keys[i];
  AddMissions(MissionPeriod::Daily, typeDaily, targetDaily, poinDaily);
  AddMissions(MissionPeriod::Weekly, typeWeeklies, targetWeeklies, poinWeeklies);
}

void ChapterMissionConfig::AddMissions(MissionPeriod period, const std::string& types,
                                       const std::string& targets, const std::string& points) {
  const std::string prefix = period == MissionPeriod::Daily ? "daily" : "weekly";
  std::istringstream nextTarget(targets), nextPoints(points);
  // The id comes from the position in the list, so the third daily entry is "daily2". Saved
  // progress is stored under these ids, so reordering the lists moves progress to other missions.
  for (int position = 0; const std::string& name : engine::Split(types, " ")) {
    ChapterMission mission{prefix + std::to_string(position++), period, MissionTypeNamed(name)};
    if (!(nextTarget >> mission.target && nextPoints >> mission.poin))
      throw std::invalid_argument(mission.id + " lacks its target or points");
    missions.push_back(mission);
  }
}

engine::Wording ChapterMissionConfig::GetDesc(MissionType type, int target) const {
  return engine::Wording::Key(dictMission.at(type), target);
}

const ChapterMission& ChapterMissionConfig::MissionOf(const std::string& id) const {
  // With an unknown id the search yields the end, whose offset equals the size, and at() throws.
  return missions.at(std::ranges::find(missions, id, &ChapterMission::id) - missions.begin());
}

std::vector<std::string> ChapterMissionConfig::ConvertMissionType(MissionType type) const {
  std::vector<std::string> ids;
  for (const ChapterMission& mission : missions) {
    if (mission.missionType == type) ids.push_back(mission.id);
  }
  return ids;
}

const std::vector<MissionRewardConfig>& ChapterMissionConfig::GetRewardByIndex(MissionPeriod period,
                                                                               int box) const {
  // The box picks by position in the list; the `index` field of the entry is not consulted.
  return (period == MissionPeriod::Daily ? missionRewardDailys : missionRewardWeeklys).at(box).rewards;
}

}  // namespace game::chapter
