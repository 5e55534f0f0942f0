/*
 * Keeps one record per skill and adds them all to a log as a line of JSON when a level is won or
 * lost. SetUp empties the records and restarts the clock. A record is made when first asked for;
 * it needs RecordStartLevel before RecordShoot can enter attacks, while RecordDamageAndKills works
 * without a level. The map is keyed by the skill's address and SaveData reads the skill through
 * it, so skills must live until the records are saved or cleared.
 */
#include "game/battle/survivor/skills/gameplay_statistic.h"

#include "engine/file/files.h"
#include "game/battle/field/event_names.h"
#include "game/core/game_event_manager.h"

namespace game {

using engine::Json;

DESCRIBE(SurvivorGameplayStatistic, isSaveOnEndGame, saveFileName);

void ActiveSkillStatisticData::RecordStartLevel(int level) {
  const double now = engine::Time().time;
  if (levels.empty()) timeStartActive = now;
  currentLevelIndex = level - 1;
  if (level <= std::ssize(levels)) {
    // Moves the start back by the time already used, so a level that is resumed goes on adding up:
    // with 5 s used and a return at 60, the start becomes 55, and an attack at 62 makes it 7 s.
    levels[currentLevelIndex].offsetTimeStart = now - levels[currentLevelIndex].timeUsed;
  } else {
    // A jump from level 1 to 3 also creates level 2, with the same start, so that the index of the
    // current level exists.
    levels.resize(level, {.offsetTimeStart = now});
  }
}

void ActiveSkillStatisticData::RecordShoot(float damage, int hits, int kills, float atk) {
  RecordDamageAndKills(damage, kills);
  // Damage in units of attack: 300 at atk 100 adds 3. An atk of 0 adds nothing, which avoids
  // dividing by it.
  if (atk > 0) totalDamageNormalizedByAtk += damage / atk;
  // Throws if no level has been recorded yet.
  AtLevel& level = levels.at(currentLevelIndex);
  level.timeUsed = static_cast<float>(engine::Time().time - level.offsetTimeStart);
  level.totalDamage += damage;
  level.totalHits += hits;
  maxCountHitPerShoot = std::max(maxCountHitPerShoot, hits);
  maxTotalDamagePerShoot = std::max(maxTotalDamagePerShoot, damage);
  // Running averages need no stored samples: an average damage of 10 over 3 attacks, followed by
  // 30, gives (10 * 3 + 30) / 4 = 15. The first attack has 0 before it and so sets the average
  // alone.
  const int before = countSampleOnAvg++;
  avgCountHitPerShoot = (hits + avgCountHitPerShoot * before) / countSampleOnAvg;
  avgTotalDamagePerShoot =
      (avgTotalDamagePerShoot * static_cast<float>(before) + damage) / static_cast<float>(countSampleOnAvg);
}

void ActiveSkillStatisticData::RecordDamageAndKills(float damage, int kills) {
  totalDamage += damage;
  totalKills += static_cast<float>(kills);
}

void SurvivorGameplayStatistic::Enabled() {
  if (!isSaveOnEndGame) return;
  for (const char* end : {KtCommonDatas::LevelWin, KtCommonDatas::LevelLose})
    GameEventManager::StartListening(end, this, &SurvivorGameplayStatistic::SaveData);
}

void SurvivorGameplayStatistic::Disabled() {
  // Does not ask isSaveOnEndGame, so clearing that flag after Enabled leaves no listener behind.
  for (const char* end : {KtCommonDatas::LevelWin, KtCommonDatas::LevelLose})
    GameEventManager::StopListening(end, this, &SurvivorGameplayStatistic::SaveData);
}

void SurvivorGameplayStatistic::SetUp() {
  dictActiveSkillStatistics.Clear();
  timeStartPlay = engine::Time().time;
}

std::shared_ptr<ActiveSkillStatisticData> SurvivorGameplayStatistic::GetActiveSkillStatisticData(
    const ActiveSkill& skill) {
  // An unknown skill gets an empty entry here, filled at once, so the loops over the map need no
  // null check. Whoever keeps the pointer past SetUp still has a valid record, but one that is no
  // longer totalled or saved.
  auto& record = dictActiveSkillStatistics[&skill];
  if (!record) record = std::make_shared<ActiveSkillStatisticData>();
  return record;
}

float SurvivorGameplayStatistic::TotalDamageAllSkill() const {
  float total = 0;
  for (const auto& [skill, record] : dictActiveSkillStatistics) total += record->totalDamage;
  return total;
}

namespace {

Json StatisticLogEntry(const ActiveSkill& skill, const ActiveSkillStatisticData& record) {
  Json::List extras;
  // Values become text because the three maps of different types share one list.
  const auto add = [&](const auto& map) {
    for (const auto& [key, value] : map)
      extras.push_back(Json::Map{{"key", key}, {"value", engine::Format("{0}", value)}});
  };
  add(record.extDataInt);
  add(record.extDataFloat);
  add(record.extDataString);
  return Json::Map{{"skillId", skill.id},
                   {"skillName", skill.name.Now()},
                   {"skillType", engine::NameOf(skill.Type())},
                   {"upgradeLevel", static_cast<int>(record.levels.size())},
                   {"totalDamage", record.totalDamage},
                   {"totalKill", record.totalKills},
                   {"maxTotalDamagePerShoot", record.maxTotalDamagePerShoot},
                   {"maxCountHitPerShoot", record.maxCountHitPerShoot},
                   {"avgTotalDamagePerShoot", record.avgTotalDamagePerShoot},
                   {"avgCountHitPerShoot", record.avgCountHitPerShoot},
                   {"extDatas", extras}};
}

}  // namespace

void SurvivorGameplayStatistic::SaveData() {
  Json::List skills;
  for (const auto& [skill, record] : dictActiveSkillStatistics)
    skills.push_back(StatisticLogEntry(*skill, *record));
  const Json line = Json::Map{{"lastModified", engine::Format("{0}", engine::Time().Local())},
                              {"startTime", static_cast<float>(engine::Time().time - timeStartPlay)},
                              {"endTime", 0},
                              {"activeSkillStatisticDatas", skills}};
  engine::Files& files = engine::Files::Get();
  // Reads the whole log and writes it back with the new line at its end; if the read yields
  // nothing, the log starts with this line.
  files.Write(saveFileName, files.Read(saveFileName).value_or("") + line.Write() + "\n");
  engine::LogInfo("Saved Gameplay Statistic Log to " + files.Folder() + "/" + saveFileName);
}

}  // namespace game
