// A player's profile, ready to be shown, and the one change of name that an account has.
#pragma once

#include "engine/event/event.h"
#include "game/data/ship_id.h"
#include "game/state/drones/drone_file.h"
#include "protocol/messages/profile.h"

namespace game::social {

// Texts are clean and numbers within bounds, whatever the server sent.
struct PlayerProfile {
  std::string id, name, country;
  int avatar = 0, level = 1;
  int stagesPassed = 0, stars = 0, score = 0, globalRank = 0, countryRank = 0;
  int combatPower = 0, favouriteShip = 0;
  std::vector<int> shipLevels, shipPowers;   // by ship index; level -1: not owned
  std::vector<int> droneLevels, dronePairs;  // by drone index; packed, by ship index

  bool IsOwn() const;
  int ShipLevel(int ship) const;
  int ShipPower(int ship) const;
  int DroneLevel(int drone) const;  // 0: not crafted
  drones::DroneUsingOnShip DronesOn(int ship) const;
};

// The own profile takes ships, drones and combat power from the open account.
PlayerProfile ProfileFrom(const protocol::ReadProfileResp& reply);
int StagesPassedBefore(int nextStage);

// Damage, hit points and armor, weighted as an item's are, and the points of its wing and drones.
// 0 if it is not owned.
int CombatPowerOf(ShipIndex ship);
engine::Event<int>& OwnShipShown();  // raised as the player's own profile shows the ship of this index

constexpr size_t kShortestName = 4, kLongestName = 20;
bool CanRename();
std::optional<std::string> NameFrom(const std::string& typed);  // none if too little of it is left
bool Rename(const std::string& typed);

}  // namespace game::social
