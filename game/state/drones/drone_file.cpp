#include "game/state/drones/drone_file.h"

#include "game/data/files/account_file.h"
#include "game/data/ship_id.h"

namespace game::drones {

DESCRIBE(DroneUsingOnShip, droneIndexLeft, droneIndexRight);
DESCRIBE(DroneOrder, drone, level);
DESCRIBE(DroneLocalData, droneEnergies, shipEquipDrones, unpaid);

namespace {
constexpr int kPackedEmptySlot = DroneUsingOnShip::ENCRYPT_MOD - 1, kDronesInFile = 8;

struct KeptDrones {
  KeptDrones() { Load(); }
  void Load() {
    data = BrinJsonUtil::ReadAs<DroneLocalData>(DroneLocalDataSaveLoad::SaveFilePath);
    data.droneEnergies.resize(kDronesInFile);
    data.shipEquipDrones.resize(kShipCount);
  }
  DroneLocalData data;
};
engine::Scoped<KeptDrones> kept(engine::Scope::Account);
}  // namespace

int DroneUsingOnShip::Encrypt(DroneUsingOnShip pair) {
  const auto digits = [](int drone) { return drone < 0 ? kPackedEmptySlot : drone; };
  return digits(pair.droneIndexLeft) * ENCRYPT_MOD + digits(pair.droneIndexRight);
}

DroneUsingOnShip DroneUsingOnShip::Decrypt(int packed) {
  const auto drone = [](int digits) { return digits >= 0 && digits < kPackedEmptySlot ? digits : kNoDrone; };
  return {drone(packed / ENCRYPT_MOD), drone(packed % ENCRYPT_MOD)};
}

DroneLocalData& DroneLocalDataSaveLoad::Data() { return kept->data; }

void DroneLocalDataSaveLoad::Load() { kept->Load(); }

void DroneLocalDataSaveLoad::Save() {
  BrinJsonUtil::CreateFile(SaveFilePath, engine::ToJson(Data()).Write());
}

}  // namespace game::drones
