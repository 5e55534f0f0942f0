// What this device keeps of an account's drones: which sit in each ship's two slots.
#pragma once

#include <vector>

namespace game::drones {

constexpr int kNoDrone = -1;

struct DroneUsingOnShip {
  int droneIndexLeft = kNoDrone, droneIndexRight = kNoDrone;

  // Both as one number for the public profile: 2003 is left 2 and right 3; 999 stands for an empty slot.
  static constexpr int ENCRYPT_MOD = 1000;
  static int Encrypt(DroneUsingOnShip pair);
  static DroneUsingOnShip Decrypt(int packed);
  friend bool operator==(DroneUsingOnShip, DroneUsingOnShip) = default;
};

struct DroneLocalData {
  std::vector<int> droneEnergies;                 // by drone index
  std::vector<DroneUsingOnShip> shipEquipDrones;  // by ship index
};

namespace DroneLocalDataSaveLoad {
constexpr const char* SaveFilePath = "drone.dat";  // in the account's folder
// With an entry for every drone and ship, whatever the file held. Without a readable file all slots are
// empty.
DroneLocalData& Data();  // read at the first call
void Load();             // reads it again: what was not saved is lost
void Save();             // nothing, if none was read
}  // namespace DroneLocalDataSaveLoad

}  // namespace game::drones
