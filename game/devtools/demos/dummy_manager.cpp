/*
 * Measures the damage that ships do to dummies at rising power. Bullets that touch a Dummy add to
 * its total; the routine Record reads the totals at intervals, turns them into damage per second,
 * resets the dummies and drops the next power item. Results gather as text in logTotal and as JSON
 * data in dummyAnalysticData, and both are written to files at the end. DamageRange sets the
 * stage: it lends the ship, starts the level, and begins the recording when the gameplay UI is
 * shown.
 */
#include "game/devtools/demos/dummy_manager.h"

#include <fstream>

#include "engine/collision/contact.h"
#include "engine/ui/label.h"
#include "game/app/game_manager.h"
#include "game/battle/field/damage_numbers.h"
#include "game/battle/field/drops.h"
#include "game/battle/field/event_names.h"
#include "game/core/game_event_manager.h"
#include "game/core/util/random_utility.h"

namespace game::devtools {

using namespace engine;

// Whatever carries no IBulletInfo is ignored. A critical hit counts one and a half times, and
// TakedDamageOnEntity adds the result to the total.
void Dummy::Touched(const Contact& contact) {
  const IBulletInfo* bullet = contact.object.Get<IBulletInfo>();
  if (!bullet) return;
  const bool isCrit = MathExtension::IsRandomRight(bullet->GetCritRatio());
  const float damage = TakedDamageOnEntity(bullet->GetDamage() * (isCrit ? 1.5f : 1));
  const Vec2 offset = isCrit ? Vec2{0, 0.5f} + App().showRandom.InSphere(0.35f).XY() : Vec2{0, 0.35f};
  // The hit has been counted by now, with or without numbers to show. Only the number on screen
  // loses its fraction: a critical hit of 7 adds 10.5 and shows 10.
  if (DamageNumbers())
    DamageNumbers()->SpawnTextDamage(static_cast<int>(damage), contact.object.WorldPosition() + Vec3(offset),
                                     isCrit);
}
DESCRIBE(Dummy, index, name);

// Results are keyed by name within a power level, so a second dummy of the same name would
// overwrite the first; hence the exception. A new level's entry is no map yet, so that is asked
// before Find.
void DummyAnalysticData::AddData(int power, const std::string& ship, float damagePerSecond) {
  Json& atPower = analysticDict[std::to_string(power)];
  if (atPower.IsMap() && atPower.Find(ship)) throw std::invalid_argument("two dummies are named " + ship);
  atPower[ship] = damagePerSecond;
}

std::string DummyAnalysticData::ToJson() const {
  return Json(Json::Map{{"_analysticDict", analysticDict}, {"time", time}}).Write();
}

void DummyManager::StartAnalystic() {
  // Tests and sets the flag in one step, so a second call starts no second recording over the same
  // dummies.
  if (!std::exchange(isAnalystic, true)) Run(Record());
}

// Waits 18 times 5 seconds, 90 in all. The readings for powers 0 to 15 come 5 seconds apart,
// beginning with the ship as it arrives.
Routine DummyManager::Record() {
  constexpr float kSpan = 5;
  constexpr int kPowerLevels = 16;
  co_await Seconds(kSpan);
  for (int power = 0; power < kPowerLevels; ++power) {
    // Read before the drop, since reading also resets the dummies: what the stronger ship does
    // then counts for the next level.
    logTotal += GetAnalystic(power, kSpan);
    DropOnShips(DropBoosterType::Power, 1);
    co_await Seconds(kSpan);
  }
  DropOnShips(DropBoosterType::Super, 0.5f);
  co_await Seconds(kSpan);
  logTotal += GetAnalystic(kPowerLevels, kSpan);
  LogInfo(logTotal);
  WriteFiles();
}

void DummyManager::DropOnShips(DropBoosterType type, float above) const {
  for (const Ref<SceneObject>& ship : ships)
    DropBonus()->DropItem(type, ship->WorldPosition() + Vec3{0, above}, 100);
}

void DummyManager::WriteFiles() {
  const std::string now = dummyAnalysticData.time = Time().Local().Text("yyyy/MM/dd h:mm:ss tt");
  logTotal = "\n\n" + std::string(52, '=') + now + std::string(79, '=') + "\n" + logTotal;
  // The text file grows with every recording, while the JSON file is replaced. Neither stream
  // makes the folder.
  std::ofstream text(folder + "/DummyDamageText.txt", std::ios::app), json(folder + "/DummyDamageJSON.txt");
  text << logTotal << std::endl;
  json << dummyAnalysticData.ToJson() << std::endl;
  // Can be judged only now: std::endl has flushed both streams, so failed writes show as well as
  // failed opens.
  if (!text || !json) LogError("the recording can't be written into the folder " + folder);
}

void DummyManager::Collect() {
  datas.clear();
  for (const Dummy* dummy : Objects().FindAll<Dummy>()) datas.push_back(dummy->GetData());
  // Sorted by index for a steady report; dummies with equal indices stay in the order in which
  // they were found.
  std::ranges::stable_sort(datas, {}, &Dummy::DummyData::index);
}

// Ends a measurement: 1200 damage in 5 seconds is noted as 240 a second, and then all dummies
// start again from zero. An extra call during a recording would therefore take damage away from
// the running level.
std::string DummyManager::GetAnalystic(int power, float seconds) {
  Collect();
  std::string text = Format("\n\nPower {0}\nTime total: {1} \n", power, seconds);
  for (const auto& [index, name, total] : std::exchange(datas, {})) {
    text += Format("Ship {0}({1}): {2} ---------- DPS: {3}\n", index, name, total, total / seconds);
    dummyAnalysticData.AddData(power, name, total / seconds);
  }
  for (Dummy* dummy : Objects().FindAll<Dummy>()) dummy->ResetData();
  return text;
}

// A look in between: it logs the totals so far and neither resets the dummies nor writes a file.
void DummyManager::SavingAnalystic() {
  Collect();
  LogAnalystic();
}

void DummyManager::LogAnalystic() const {
  std::string text = Format("Time total: {0} \n", time);
  for (const Dummy::DummyData& data : datas)
    text += Format("Dummy {0}: {1} \n", data.index, data.damageTotal);
  LogInfo(text);
}

void DummyManager::LogDummyData(const Dummy::DummyData& data) {
  LogInfo(Format("Dummy {0}: {1}", data.index, Format("{0}, {1}", data.name, data.damageTotal)));
}
DESCRIBE(DummyManager, time, ships, folder, StartAnalystic, SavingAnalystic);

// Flies the chosen ship in, begins the recording with its first shot, and shows the last measurement.
class DamageRange : public Component {
 public:
  static constexpr int kOrder = -10;  // chooses the ship before it is made
  Ref<Dummy> dummy;
  Ref<Label> report;

  void Created() override {
    // Ships are numbered from 1 here, so a level of 0 becomes ship 1, and one above 8 becomes ship
    // 8.
    const int ship = std::clamp(App().options.level, 1, kShipCount);
    GameManager::Instance()->modePlay = GamePlayMode::TryNow;
    GameManager::LendShip(ShipNumber(ship));
    dummy->Setup(ship, Format("Ship {0}", ship));
    // Must listen before FlyIn starts the level, which happens 0.1 seconds after Start, or the
    // event could be missed.
    GameEventManager::StartListening(KtCommonDatas::ShowGameplayUI, this, &DamageRange::Begin);
  }
  void Start() override { After(0.1f, &DamageRange::FlyIn); }
  void Update() override {
    const std::string& log = DummyManager::Instance()->logTotal;
    // Shows the log from its last "Power" on, which is the newest block. Before the first reading
    // there is none, and the label keeps its text.
    if (const size_t last = log.rfind("Power"); last != log.npos) report->SetText(log.substr(last));
  }

 private:
  void FlyIn() { GameEventManager::TriggerEvent(KtCommonDatas::StartPlayLevel); }
  void Begin() { DummyManager::Instance()->StartAnalystic(); }
};
DESCRIBE(DamageRange, dummy, report);

}  // namespace game::devtools
