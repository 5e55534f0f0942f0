// Records a ship's damage a second at every power level: `./play --scene TestDamage --level SHIP`. After
// 90 seconds it writes two files into the folder DevTools, which must exist.
#pragma once

#include "game/battle/enemies/entity/enemy_entity.h"
#include "game/core/singletons.h"

namespace game::devtools {

// A target that adds up what hits it, and loses no health.
class Dummy : public EnemyEntity {
 public:
  struct DummyData {
    int index = 0;
    std::string name;
    float damageTotal = 0;
  };
  int index = 0;
  std::string name;
  float dmgTotal = 0;

  void Setup(int toIndex, std::string toName) { index = toIndex, name = std::move(toName); }
  DummyData GetData() const { return {index, name, dmgTotal}; }
  void ResetData() { dmgTotal = 0; }
  float TakedDamageOnEntity(float damage) override { return dmgTotal += damage, damage; }

  void Touched(const engine::Contact& contact) override;
  void Touching(const engine::Contact&) override {}
};

class DummyAnalysticData {
 public:
  std::string time;
  void AddData(int power, const std::string& ship, float damagePerSecond);  // throws for a ship's second
  std::string ToJson() const;

 private:
  engine::Json analysticDict = engine::Json::Map();  // by power level, then by ship
};

class DummyManager : public Singleton<DummyManager> {
 public:
  float time = 0;
  std::vector<Ref<SceneObject>> ships;
  std::string folder = "DevTools";
  std::vector<Dummy::DummyData> datas;
  std::string logTotal;

  void StartAnalystic();                               // once in its life
  std::string GetAnalystic(int power, float seconds);  // and resets the dummies
  void SavingAnalystic();
  void LogAnalystic() const;
  static void LogDummyData(const Dummy::DummyData& data);

 private:
  engine::Routine Record();
  void Collect();
  void DropOnShips(DropBoosterType type, float above) const;
  void WriteFiles();

  bool isAnalystic = false;
  DummyAnalysticData dummyAnalysticData;
};

}  // namespace game::devtools
