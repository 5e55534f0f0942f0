/*
 * Holds one account's drone slots in memory, read from the file at the first use and written back
 * as a whole. It also packs a pair of slots into one number and unpacks it.
 */
#include "game/state/drones/drone_file.h"

#include "game/data/files/account_file.h"
#include "game/data/ship_id.h"

namespace game::drones {

DESCRIBE(DroneUsingOnShip, droneIndexLeft, droneIndexRight);
DESCRIBE(DroneLocalData, droneEnergies, shipEquipDrones);

namespace {
constexpr int kPackedEmptySlot = DroneUsingOnShip::ENCRYPT_MOD - 1, kDronesInFile = 8;

engine::Scoped<std::optional<DroneLocalData>> held(engine::Scope::Account);
}  // namespace

int DroneUsingOnShip::Encrypt(DroneUsingOnShip pair) {
  // An empty left slot beside drone 3 packs to 999 * 1000 + 3 = 999003.
  const auto digits = [](int drone) { return drone < 0 ? kPackedEmptySlot : drone; };
  return digits(pair.droneIndexLeft) * ENCRYPT_MOD + digits(pair.droneIndexRight);
}

DroneUsingOnShip DroneUsingOnShip::Decrypt(int packed) {
  const auto drone = [](int digits) { return digits >= 0 && digits < kPackedEmptySlot ? digits : kNoDrone; };
  return {drone(packed / ENCRYPT_MOD), drone(packed % ENCRYPT_MOD)};
}

DroneLocalData& DroneLocalDataSaveLoad::Data() {
  if (!held->has_value()) Load();
  return **held;
}

void DroneLocalDataSaveLoad::Load() {
  DroneLocalData& data = held->emplace(BrinJsonUtil::ReadAs<DroneLocalData>(SaveFilePath));
  // A short or missing list is filled up and a longer one cut, so valid drone and ship indexes can
  // be used without a check.
  data.droneEnergies.resize(kDronesInFile);
  data.shipEquipDrones.resize(kShipCount);
}

void DroneLocalDataSaveLoad::Save() {
  if (held->has_value()) BrinJsonUtil::CreateFile(SaveFilePath, engine::ToJson(**held).Write());
}

}  // namespace game::drones
