#include "game/state/ships/durability.h"

#include "engine/asset/config.h"
#include "engine/time/clock.h"
#include "engine/value/log.h"
#include "game/data/account/account_data.h"
#include "game/data/files/encrypted_preferences.h"

namespace game::ships {

DESCRIBE(ShipDurability, loseDurableLost, winDurableLost, test, testDmg);

namespace ShipDamageManager {
namespace {

using engine::DateTime;
using engine::TimeSpan;

constexpr int kSecondsForPoint = 180, kMostDamageSet = 80, kMostDamage = 100;
constexpr char kDamageKey[] = "SDMG", kRepairMomentKey[] = "SDMGDT";

std::string ShipKey(const char* what, ShipIndex ship) {
  return AccountData::Now().id + what + std::to_string(ship.value);
}

void StoreDamage(ShipIndex ship, int damage, DateTime repairBegan) {
  MGEncryptedData::SetInt(ShipKey(kDamageKey, ship), damage);
  MGEncryptedData::SetString(ShipKey(kRepairMomentKey, ship), repairBegan.Text());
}

std::optional<DateTime> StoredMoment(ShipIndex ship) {
  return DateTime::Parse(MGEncryptedData::GetString(ShipKey(kRepairMomentKey, ship)));
}

int ShownDurability(ShipIndex ship) {
  const ShipDurability& config = engine::Config<ShipDurability>();
  return config.test ? config.testDmg : GetShipDurability(ship);
}

// From 0, whole, to 4, wrecked. Texts count a durability of 80 to the best band, factors to the second.
int BandOf(int durability, int leastOfBest) {
  return durability >= leastOfBest ? 0 : std::clamp(4 - durability / 20, 1, 4);
}

}  // namespace

int GetShipDamaged(ShipIndex ship) {
  const int stored = std::clamp(MGEncryptedData::GetInt(ShipKey(kDamageKey, ship)), 0, kMostDamage);
  if (stored == 0) return 0;
  const DateTime now = engine::Time().Utc();
  const std::optional<DateTime> began = StoredMoment(ship);
  if (!began) {
    engine::LogWarning("a ship's repair begins anew: its stored time can't be read");
    StoreDamage(ship, stored, now);
    return stored;
  }
  // A clock that was turned back repairs it whole.
  const int64_t due = *began > now ? stored : (now - *began).ticks / (kSecondsForPoint * TimeSpan::kSecond);
  const int repaired = static_cast<int>(std::min<int64_t>(due, stored));
  if (repaired > 0)
    StoreDamage(ship, stored - repaired, *began + TimeSpan::Seconds(repaired * kSecondsForPoint));
  return stored - repaired;
}

void SetShipDamaged(ShipIndex ship, int value) {
  StoreDamage(ship, std::clamp(value, 0, kMostDamageSet), engine::Time().Utc());
}

void ChangeShipDamaged(ShipIndex ship, int delta) {
  const int before = GetShipDamaged(ship);
  const int damage = before + std::clamp(delta, -before, kMostDamage - before);
  StoreDamage(ship, damage, before > 0 ? GetLastStartDamagedDateTime(ship) : engine::Time().Utc());
}

float GetShipMaxHpPercentage(ShipIndex ship) {
  return std::array{1.f, 0.9f, 0.75f, 0.6f, 0.f}[BandOf(ShownDurability(ship), 81)];
}

ShipDamagedEnum GetShipDamagedState(ShipIndex ship) {
  using enum ShipDamagedEnum;
  return std::array{Healthy, Healthy, Medium, Warning, Critical}[BandOf(GetShipDurability(ship), 81)];
}

std::string GetShipDurabilityDescription(ShipIndex ship) {
  return std::array{"Healthy", "Medium", "Warning", "Critical damaged",
                    "Need repair"}[BandOf(ShownDurability(ship), 80)];
}

int ConvertDamagedToSecond(ShipIndex ship) { return GetShipDamaged(ship) * kSecondsForPoint; }

int GetCdSave(ShipIndex ship) {
  const int whole = ConvertDamagedToSecond(ship);
  return whole == 0 ? 0
                    : whole - static_cast<int>(
                                  (engine::Time().Utc() - GetLastStartDamagedDateTime(ship)).TotalSeconds());
}

DateTime GetLastStartDamagedDateTime(ShipIndex ship) {
  return StoredMoment(ship).value_or(engine::Time().Utc());
}

void SetLastStartDamagedDateTime(ShipIndex ship) {
  StoreDamage(ship, GetShipDamaged(ship), engine::Time().Utc());
}

}  // namespace ShipDamageManager
}  // namespace game::ships
