// How worn each ship is. Durability is 100 less the damage, which is kept for each account on this device.
//
// A point of damage is repaired every 180 seconds. When the account opens, the whole points of the time away
// are repaired at once; the next one comes after 180 seconds of play.
//
//   ShipDamageManager::ChangeShipDamaged(ship, 5);
//   ShipDamageManager::SetLastStartDamagedDateTime(ship, true);      the repair begins now
#pragma once

#include <string>

#include "engine/value/date_time.h"
#include "game/data/ship_id.h"

namespace game::ships {

enum class ShipDamagedEnum { Healthy, Medium, Warning, Critical };
ENUM_NAMES(ShipDamagedEnum, Healthy, Medium, Warning, Critical);

// assets/config/ShipDurability.json
struct ShipDurability {
  std::array<int, kShipCount> loseDurableLost{}, winDurableLost{};  // no battle takes them
  bool test = false;  // for developers: HP factor and description show the durability `testDmg`
  int testDmg = 0;

  float PercentHealth() const;  // for designers: the HP factor of `testDmg` points of damage
};

namespace ShipDamageManager {

int GetShipDamaged(ShipIndex ship);
inline int GetShipDurability(ShipIndex ship) { return 100 - GetShipDamaged(ship); }
void SetShipDamaged(ShipIndex ship, int value);     // 0 to 80
void ChangeShipDamaged(ShipIndex ship, int delta);  // stays within 0 to 100

inline bool CanSelectShip(ShipIndex ship) { return GetShipDurability(ship) > 20; }
float GetShipMaxHpPercentage(ShipIndex ship);  // a factor that screens show; battles don't apply it
ShipDamagedEnum GetShipDamagedState(ShipIndex ship);
std::string GetShipDurabilityDescription(ShipIndex ship);

int ConvertDamagedToSecond(ShipIndex ship);  // seconds to repair all its damage
int GetCdSave(ShipIndex ship);               // seconds from now until it is whole
// The moment of the last repair step, in universal time. Now, if none is stored.
engine::DateTime GetLastStartDamagedDateTime(ShipIndex ship);
void SetLastStartDamagedDateTime(ShipIndex ship, bool startCd);  // to now

void StartCdRepair(ShipIndex ship);  // unless its repair runs already
void Listen();                       // starts the repair of every damaged ship anew

}  // namespace ShipDamageManager
}  // namespace game::ships
