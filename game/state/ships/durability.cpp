/*
 * Keeps each ship's damage and repairs one point every 180 seconds, also for time in which no
 * repair ran. The damage and the moment from which repair counts are stored by account and ship. A
 * ship's routine first makes up for the time away and then takes off point by point; Listen starts
 * one for each damaged ship when the account opens. The rest sorts durability into bands that pick
 * the factor, the state and the text.
 */
#include "game/state/ships/durability.h"

#include "engine/asset/config.h"
#include "engine/text/texts.h"
#include "engine/time/routine.h"
#include "engine/value/log.h"
#include "game/app/hub.h"
#include "game/core/time/network_clock.h"
#include "game/data/account/account_data.h"
#include "game/data/files/encrypted_preferences.h"

namespace game::ships {

DESCRIBE(ShipDurability, loseDurableLost, winDurableLost, test, testDmg);

// Starts the repairs when an account is opened, also offline. They end with the account.
class RepairStarter : public engine::Component, public AccountFeature {
 public:
  void Init() override { ShipDamageManager::Listen(); }
  void UserLogOutEvent() override {}
};
DESCRIBE(RepairStarter);

float ShipDurability::PercentHealth() const {
  if (testDmg < 20 || testDmg > 100) return 1;
  return testDmg <= 40 ? 0.9f : testDmg <= 60 ? 0.75f : testDmg <= 80 ? 0.6f : 0;
}

namespace ShipDamageManager {
namespace {

using engine::DateTime;
using engine::TimeSpan;

// One point takes 180 seconds, so 100 points take five hours. SetShipDamaged stops at 80, while
// ChangeShipDamaged can go up to 100.
constexpr int kSecondsForPoint = 180, kMostDamageSet = 80, kMostDamage = 100;
constexpr char kShipDamaged[] = "SDMG", kShipDamagedDateTime[] = "SDMGDT";

// The account's id keeps players on one device apart; ship 3 has its damage under the id followed
// by "SDMG3".
std::string ShipKey(const char* what, ShipIndex ship) {
  return AccountData::Now().id + what + std::to_string(ship.value);
}

void StoreDamage(ShipIndex ship, int damage) { MGEncryptedData::SetInt(ShipKey(kShipDamaged, ship), damage); }
void StoreMoment(ShipIndex ship, DateTime moment) {
  MGEncryptedData::SetString(ShipKey(kShipDamagedDateTime, ship), moment.Text());
}

struct Repair : engine::Referable {
  engine::RunningRoutine routine;
  double pointBegan = 0;  // real time
};
engine::Scoped<std::array<Repair, kShipCount>> repairs(engine::Scope::Account);

// The stored moment moves on by just the whole points, so no time counts twice.
void RepairForTimeAway(ShipIndex ship) {
  const TimeFromToGoogle& clock = *TimeFromToGoogle::Instance();
  const DateTime last = GetLastStartDamagedDateTime(ship);
  // With 10 points and 800 of their 1800 seconds left, the rest rounds up to 5 points, so 5 are
  // repaired and the stored moment moves on by 900 seconds.
  const int damage = GetShipDamaged(ship), left = clock.PauseLeft(damage * kSecondsForPoint, last);
  const int repaired = damage - (left + kSecondsForPoint - 1) / kSecondsForPoint;
  SetShipDamaged(ship, damage - repaired);
  StoreMoment(
      ship, repaired == damage ? clock.TimeGoogle() : last + TimeSpan::Seconds(repaired * kSecondsForPoint));
}

engine::Routine DelayRepair(ShipIndex ship, Repair& repair) {
  RepairForTimeAway(ship);
  // The loop has no end of its own: at 0 damage ChangeShipDamaged just leaves 0, and the routine
  // goes on until it is stopped from outside.
  for (;;) {
    repair.pointBegan = engine::Time().realTime;
    co_await engine::RealSeconds(kSecondsForPoint);
    SetLastStartDamagedDateTime(ship, false);
    ChangeShipDamaged(ship, -1);
  }
}

int ShownDurability(ShipIndex ship) {
  const ShipDurability& config = engine::Config<ShipDurability>();
  return config.test ? config.testDmg : GetShipDurability(ship);
}

// From 0, whole, to 4, wrecked. Texts count a durability of 80 to the best band, factors to the second.
int BandOf(int durability, int leastOfBest) {
  // 79 and 60 give 1, 59 gives 2, 19 gives 4. With a bound of 81, a durability of 80 would come
  // out as 0, which the clamp lifts to 1.
  return durability >= leastOfBest ? 0 : std::clamp(4 - durability / 20, 1, 4);
}

}  // namespace

int GetShipDamaged(ShipIndex ship) {
  return std::clamp(MGEncryptedData::GetInt(ShipKey(kShipDamaged, ship)), 0, kMostDamage);
}

void SetShipDamaged(ShipIndex ship, int value) { StoreDamage(ship, std::clamp(value, 0, kMostDamageSet)); }

void ChangeShipDamaged(ShipIndex ship, int delta) {
  const int before = GetShipDamaged(ship);
  // At 95, a change of 10 adds just 5; at 3, one of -10 takes off just 3.
  StoreDamage(ship, before + std::clamp(delta, -before, kMostDamage - before));
}

float GetShipMaxHpPercentage(ShipIndex ship) {
  return std::array{1.f, 0.9f, 0.75f, 0.6f, 0.f}[BandOf(ShownDurability(ship), 81)];
}

ShipDamagedEnum GetShipDamagedState(ShipIndex ship) {
  using enum ShipDamagedEnum;
  // The first two bands are both Healthy, so a durability of 60 is still healthy here. The test
  // setting has no effect on this, unlike on the factor and the text.
  return std::array{Healthy, Healthy, Medium, Warning, Critical}[BandOf(GetShipDurability(ship), 81)];
}

std::string GetShipDurabilityDescription(ShipIndex ship) {
  return engine::Texts::Of(std::array{"hangar-state-healthy", "hangar-state-medium", "hangar-state-warning",
                                      "hangar-state-critical",
                                      "hangar-state-repair"}[BandOf(ShownDurability(ship), 80)]);
}

int ConvertDamagedToSecond(ShipIndex ship) { return GetShipDamaged(ship) * kSecondsForPoint; }

int GetCdSave(ShipIndex ship) {
  const Repair& repair = repairs->at(ship.value);
  // With 3 points of damage and 50 seconds into the current one, 540 - 50 = 490 seconds are left.
  const double done = repair.routine.Running() ? engine::Time().realTime - repair.pointBegan : 0;
  return std::max(0, ConvertDamagedToSecond(ship) - static_cast<int>(done));
}

DateTime GetLastStartDamagedDateTime(ShipIndex ship) {
  const std::string text = MGEncryptedData::GetString(ShipKey(kShipDamagedDateTime, ship));
  const std::optional<DateTime> stored = DateTime::Parse(text);
  if (!stored && !text.empty())
    engine::LogWarning("a ship's repair begins anew: its stored time can't be read");
  // Without a readable time the repair counts from now, so no time away is made up for.
  return stored.value_or(TimeFromToGoogle::Instance()->TimeGoogle());
}

void SetLastStartDamagedDateTime(ShipIndex ship, bool startCd) {
  StoreMoment(ship, TimeFromToGoogle::Instance()->TimeGoogle());
  if (startCd) StartCdRepair(ship);
}

void StartCdRepair(ShipIndex ship) {
  Repair& repair = repairs->at(ship.value);
  // A second routine for the ship would take its points off twice as fast.
  if (repair.routine.Running()) return;
  repair.routine = engine::Routines::Get().Start(DelayRepair(ship, repair), &repair, engine::Lasts::Program);
}

void Listen() {
  // A running repair is stopped first, or StartCdRepair would leave it as it is and not make up
  // for the time away.
  for (const ShipIndex ship : kAllShips) {
    (*repairs)[ship.value].routine.Stop();
    if (GetShipDamaged(ship) > 0) StartCdRepair(ship);
  }
}

}  // namespace ShipDamageManager
}  // namespace game::ships
