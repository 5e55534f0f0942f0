// Ships are counted in two ways, and each way is a type, so that the compiler finds a mix-up.
//
//   ShipIndex    0 to 7: tables, the account's keys, wings, drones, durability
//   ShipNumber   1 to 8, 0 for no ship: the chosen ship, tickets, equipment, asset names, messages
//
//   for (const ShipIndex ship : kAllShips) Show(ship.Number());
#pragma once

#include <algorithm>
#include <array>
#include <compare>

#include "engine/object/value_type.h"

namespace game {

inline constexpr int kShipCount = 8;

struct ShipNumber;

struct ShipIndex {
  int value = 0;

  constexpr ShipIndex() = default;
  constexpr explicit ShipIndex(int value) : value(value) {}
  constexpr ShipNumber Number() const;
  constexpr bool Exists() const { return value >= 0 && value < kShipCount; }
  constexpr ShipIndex Clamped() const { return ShipIndex(std::clamp(value, 0, kShipCount - 1)); }
  friend constexpr auto operator<=>(ShipIndex, ShipIndex) = default;
};

struct ShipNumber {
  int value = 0;

  constexpr ShipNumber() = default;
  constexpr explicit ShipNumber(int value) : value(value) {}
  constexpr ShipIndex Index() const { return ShipIndex(value - 1); }
  constexpr bool Exists() const { return value >= 1 && value <= kShipCount; }
  friend constexpr auto operator<=>(ShipNumber, ShipNumber) = default;
};

constexpr ShipNumber ShipIndex::Number() const { return ShipNumber(value + 1); }

inline constexpr ShipNumber kNoShip;
inline constexpr std::array<ShipIndex, kShipCount> kAllShips = [] {
  std::array<ShipIndex, kShipCount> all;
  for (int i = 0; i < kShipCount; ++i) all[i] = ShipIndex(i);
  return all;
}();

}  // namespace game

// In data both are plain numbers.
template <class Ship>
struct engine::Value<
    Ship, std::enable_if_t<std::is_same_v<Ship, game::ShipIndex> || std::is_same_v<Ship, game::ShipNumber>>>
    : PlainValue<Ship> {
  static void Read(Ship& to, const Json& from, Reading&) { to = Ship(from.Int()); }
  static Json Write(Ship from) { return from.value; }
};
