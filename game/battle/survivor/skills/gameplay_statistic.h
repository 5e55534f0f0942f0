// What each skill of a run has done: for the damage share screen, and for a log to balance skills by.
#pragma once

#include "game/battle/survivor/skills/skill_assets.h"

namespace game {

struct ActiveSkillStatisticData {
  struct AtLevel {
    double offsetTimeStart = 0;
    float timeUsed = 0.02f;  // as of the last attack
    float totalDamage = 0;
    int totalHits = 0;
  };

  float totalDamage = 0, totalKills = 0, totalDamageNormalizedByAtk = 0;
  std::vector<AtLevel> levels;  // up to the highest that it has had
  double timeStartActive = 0;
  int currentLevelIndex = 0;
  float maxTotalDamagePerShoot = 0, avgTotalDamagePerShoot = 0;
  int maxCountHitPerShoot = 0, avgCountHitPerShoot = 0, countSampleOnAvg = 0;
  // What a kind of skill adds.
  engine::OrderedMap<std::string, int> extDataInt;
  engine::OrderedMap<std::string, float> extDataFloat;
  engine::OrderedMap<std::string, std::string> extDataString;

  void RecordStartLevel(int level);
  void RecordShoot(float damage, int hits, int kills,
                   float atk);                         // one attack; a level must be recorded first
  void RecordDamageAndKills(float damage, int kills);  // into the totals only
};

class SurvivorGameplayStatistic : public TessarSingleton<SurvivorGameplayStatistic> {
 public:
  bool isSaveOnEndGame = false;
  std::string saveFileName = "SurvivorStatistic.dat";
  float TotalKillAllSkill = 0;  // stored only

  void SetUp();
  std::shared_ptr<ActiveSkillStatisticData> GetActiveSkillStatisticData(const ActiveSkill& skill);
  float TotalDamageAllSkill() const;
  void SaveData();  // adds a line of JSON to the log

  void Enabled() override;
  void Disabled() override;

 private:
  engine::OrderedMap<const ActiveSkill*, std::shared_ptr<ActiveSkillStatisticData>> dictActiveSkillStatistics;
  double timeStartPlay = 0;
};

}  // namespace game
