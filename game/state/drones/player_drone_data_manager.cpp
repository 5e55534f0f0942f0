/*
 * Keeps an account's drones: collected parts, levels, and the slots they fill on each ship. Parts
 * and levels are stored as numbers under a key for each drone, while the slots live in a file on
 * the device with a checked copy in memory. Crafting and upgrading share one path: the checks, an
 * order to the server that takes the price, then a routine that waits for the stored level to rise
 * or for the time limit. A login checks the stored numbers, builds the slots again and raises
 * onReloadData.
 */
#include "game/state/drones/player_drone_data_manager.h"

#include "game/data/account/data_manager.h"
#include "game/data/currency/currency_data.h"
#include "game/net/login/login.h"
#include "game/net/session/orders.h"
#include "game/state/progress/level_data_runtime.h"
#include "game/state/rewards/levels_beyond.h"
#include "game/state/rewards/runtime_data.h"
#include "game/state/ships/ship_data_manager.h"
#include "protocol/messages/drones.h"
#include "protocol/messages/session.h"

namespace game::drones {

namespace {

using Manager = PlayerDroneDataManager;

// One bit for each part: (1 << 3) - 1 = 7.
constexpr int kAllParts = (1 << SOPlayerDrone::NUM_PARTS) - 1;
constexpr const char kBusy[] = "Server is processing. Please wait", kNoSuchDrone[] = "Drone is not existed",
                     kTimeOut[] = "Time out";

const DroneCatalog& Catalog() { return engine::Config<DroneCatalog>(); }
std::string PartsKey(int droneIndex) { return "DRP" + std::to_string(droneIndex); }
std::string DroneLevelKey(int droneIndex) { return "DRL" + std::to_string(droneIndex); }
int StoredParts(int droneIndex) {
  // Keeps a stored number within the part bits: -1 is read as 0 and 9 as 7. LoadAll compares the
  // raw number with this one to find such values.
  return std::clamp(DataManager::GetDataInt(PartsKey(droneIndex)), 0, kAllParts);
}
void StoreParts(int droneIndex, int more) {
  // Adds bits and never removes one: parts 1 with 4 more become 5, and a part collected twice
  // changes nothing.
  DataManager::SendSetDataAsync(PartsKey(droneIndex), StoredParts(droneIndex) | more);
}
bool IsPartIndex(int index) { return index >= 0 && index < SOPlayerDrone::NUM_PARTS; }

// Level 1 is its crafting.
Numbers ValuesOf(int droneIndex, int level) {
  Numbers values;
  // Crafting stores all the parts with the level, because GetDroneLv answers 0 for a stored level
  // whose drone fails CanCraft. A granted drone may have no parts of its own.
  if (level == 1) values[PartsKey(droneIndex)] = kAllParts;
  values[DroneLevelKey(droneIndex)] = level;
  return values;
}

// On top of what the drone has reached, perhaps on another device.
protocol::SetAsset2Req NextLevel(const DroneStep& step) {
  // The level comes from the drone's present state and not from step.level, so an order that is
  // made anew asks for one level above what is reached by then.
  return {.des = "sd2", .d = ValuesOf(step.drone, Manager::Instance()->GetDroneLv(step.drone) + 1)};
}

rewards::Rewards PriceToLeave(int level) {
  rewards::Rewards price;
  for (const CurrencyPack& part : Manager::Instance()->GetCurrencyToUpgradeDrone(level).packs)
    price.push_back({part.currencyType, part.amount});
  return price;
}

void EndStep(const DroneStep& step) {
  // A step to level 1 is a crafting and is not reported as an upgrade.
  if (step.level > 1) Report(protocol::UpgradeDrone{.i = step.drone}, Reports::RoundOfToday());
  rewards::PayBackLevelsBeyond(SOPlayerDrone::MAX_UPGRADE_LEVEL, DroneLevelKey(step.drone), &PriceToLeave);
  Manager::Instance()->onReloadData.Raise();
}

const OrderKind<protocol::SetAsset2Req, DroneStep> droneLevels(
    "droneLevel", {.done = [](const auto& order) { EndStep(order.note); }, .anew = &NextLevel});

const CurrencyPackGroup& NearestPrice(const std::vector<CurrencyPackGroup>& prices, int index) {
  // An index outside the list takes the nearest entry: with 30 prices, 35 reads entry 29 and -1
  // reads entry 0. An empty list makes at() throw.
  return prices.at(std::max(0, std::min(index, static_cast<int>(prices.size()) - 1)));
}

RewardHandler DroneRoute(RewardItem drone) {
  // Needs the Drone_ rewards to stand next to each other in RewardItem, in index order: Drone_3
  // gives index 3.
  const int index = static_cast<int>(drone) - static_cast<int>(RewardItem::Drone_0);
  // The amount is ignored, as a drone is owned once. The span points at the captured index, which
  // is enough because the loop over it ends before the call returns.
  return {drone, [index](int) { Manager::Instance()->UnlockDroneWithoutCondition({&index, 1}); }};
}
const RewardHandler droneRoutes[] = {DroneRoute(RewardItem::Drone_0), DroneRoute(RewardItem::Drone_1),
                                     DroneRoute(RewardItem::Drone_2), DroneRoute(RewardItem::Drone_3),
                                     DroneRoute(RewardItem::Drone_4), DroneRoute(RewardItem::Drone_5),
                                     DroneRoute(RewardItem::Drone_6), DroneRoute(RewardItem::Drone_7)};

engine::Routine CallAtEndOfFrame(Manager::Done call) {
  co_await engine::EndOfFrame();
  call();
}

}  // namespace

engine::Ref<Manager> Manager::Instance() {
  static engine::Scoped<Manager> manager(engine::Scope::Account);
  return &*manager;
}

Manager::PlayerDroneDataManager() {
  Login::Get().ended.Add(this, &Manager::LoadAll);
  LoadAll();
}

void Manager::LoadAll() {
  for (int drone = 0; drone < NumDronesAvailable(); ++drone) {
    const int level = DataManager::GetDataInt(DroneLevelKey(drone));
    // Bad values are only logged here and stay as stored. GetDroneLv and StoredParts bring them
    // into range whenever they are read.
    if (level < 0 || level > SOPlayerDrone::MAX_UPGRADE_LEVEL ||
        DataManager::GetDataInt(PartsKey(drone)) != StoredParts(drone))
      engine::LogWarning("the level or parts of drone " + std::to_string(drone) + " are out of range");
  }
  LoadDroneUsing();
  onReloadData.Raise();
}

// --- The catalog ---

int Manager::NumDronesAvailable() const {
  // The release number can hide the last drones of the catalog but can't add any: 999 with eight
  // profiles gives 8.
  return std::min(Catalog().numDronesAvailableInRelease, static_cast<int>(Catalog().drones.size()));
}

const SOPlayerDrone* Manager::GetDroneProfile(int droneIndex) const {
  return Exists(droneIndex) ? &*Catalog().drones[droneIndex] : nullptr;
}

engine::TemplateRef Manager::GetDroneEntityObject(int droneIndex) const {
  return Exists(droneIndex) ? GetDroneProfile(droneIndex)->droneAssetRef : engine::TemplateRef();
}

engine::PictureRef Manager::GetSpriteShipUsingDrone(ShipIndex ship) const {
  return rewards::KtRuntimeManager::GetShipData(ship).icon;
}

const CurrencyPackGroup& Manager::GetCurrencyToUnlockDrone(int droneIndex) const {
  return NearestPrice(Catalog().currencyToUnlockDrone, droneIndex);
}

const CurrencyPackGroup& Manager::GetCurrencyToUpgradeDrone(int droneLevel) const {
  return NearestPrice(Catalog().currencyToUpgradeOverLevel, droneLevel);
}

// --- Parts and levels ---

bool Manager::IsDronePartCollected(int droneIndex, int partIndex) const {
  if (!Exists(droneIndex) || !IsPartIndex(partIndex)) return false;
  // A part counts if its bit is stored or if the campaign has gone past the drone's boss in the
  // mode with the part's number. For a boss at level 10 the highest level there must be 11 or
  // more.
  return (StoredParts(droneIndex) >> partIndex & 1) ||
         GetDroneProfile(droneIndex)->bossLevelAcquired <
             progress::LevelDataRuntime::MaxLevel(static_cast<TrialModePlay>(partIndex));
}

int Manager::CountCollectedParts(int droneIndex) const {
  int count = 0;
  for (int part = 0; part < SOPlayerDrone::NUM_PARTS; ++part) count += IsDronePartCollected(droneIndex, part);
  return count;
}

int Manager::CountAllCollectedParts() const {
  int count = 0;
  for (int drone = 0; drone < NumDronesAvailable(); ++drone) count += CountCollectedParts(drone);
  return count;
}

int Manager::GetDroneLv(int droneIndex) const {
  const int stored = DataManager::GetDataInt(DroneLevelKey(droneIndex));
  // A stored level counts only while CanCraft holds. Anything above the highest level is read as
  // the highest.
  return stored > 0 && CanCraft(droneIndex) ? std::min(stored, SOPlayerDrone::MAX_UPGRADE_LEVEL) : 0;
}

bool Manager::IsOwnedOrOrdered(int droneIndex) const {
  return GetDroneLv(droneIndex) > 0 || IsOrdered(DroneLevelKey(droneIndex));
}

int Manager::CountUnlockedDrone() const {
  return static_cast<int>(std::ranges::count_if(GetAllDroneLevels(), [](int level) { return level > 0; }));
}

std::vector<int> Manager::GetAllDroneLevels() const {
  std::vector<int> levels;
  for (int drone = 0; drone < NumDronesAvailable(); ++drone) levels.push_back(GetDroneLv(drone));
  return levels;
}

void Manager::CollectDronePart(int droneIndex, int partIndex, Done onSuccess, Failed onFailed) {
  if (!Exists(droneIndex)) return onFailed({kNoSuchDrone});
  if (!IsPartIndex(partIndex)) return onFailed({"Part is not existed"});
  StoreParts(droneIndex, 1 << partIndex);
  onSuccess();
}

void Manager::CollectAllDroneParts(int droneIndex, Done onSuccess, Failed onFailed) {
  if (!Exists(droneIndex)) return onFailed({kNoSuchDrone});
  StoreParts(droneIndex, kAllParts);
  onSuccess();
}

void Manager::UnlockDroneWithoutCondition(std::span<const int> droneIndexes, Done onSuccess) {
  for (const int drone : droneIndexes) {
    if (!Exists(drone)) {
      engine::LogError("there is no drone " + std::to_string(drone) + " to grant");
    } else if (GetDroneLv(drone) == 0) {
      // Only drones at level 0 are written, since level 1 would throw away the upgrades of one
      // that is owned.
      DataManager::SendSetDataAsync(ValuesOf(drone, 1));
    }
  }
  // Called even if nothing had to be granted, and at the end of the frame, not from inside this
  // call.
  engine::App().Keep(CallAtEndOfFrame(onSuccess));
}

void Manager::CraftDrone(int droneIndex, Done onSuccess, Failed onFailed) {
  if (IsProcessingServer()) return onFailed({kBusy});
  if (GetDroneLv(droneIndex) >= 1) return onFailed({"Drone is already unlocked"});
  if (!CanCraft(droneIndex)) return onFailed({"Not enough drone parts"});
  Buy(droneIndex, 1, onSuccess, onFailed);
}

void Manager::UpgradeDrone(int droneIndex, Done onSuccess, Failed onFailed) {
  const int level = GetDroneLv(droneIndex);
  if (IsProcessingServer()) return onFailed({kBusy});
  if (level < 1) return onFailed({"Drone is not unlocked"});
  if (level >= SOPlayerDrone::MAX_UPGRADE_LEVEL) return onFailed({"Drone level is maxed out"});
  Buy(droneIndex, level + 1, onSuccess, onFailed);
}

// Asking again while the first order is open waits for that one.
void Manager::Buy(int droneIndex, int level, Done onSuccess, Failed onFailed) {
  const bool isCrafting = level == 1;
  const CurrencyPackGroup& price =
      isCrafting ? GetCurrencyToUnlockDrone(droneIndex) : GetCurrencyToUpgradeDrone(level - 1);
  // With an order already open for this drone, no second one is placed and no price is checked or
  // taken.
  if (!IsOrdered(DroneLevelKey(droneIndex))) {
    if (!price.IsPlayerOwnEnough()) return onFailed({"Not enough currency"});
    // The spending goes along with the order instead of running before it. The lambda captures by
    // reference, so it may only be run while Buy is still on the stack.
    droneLevels.Place(
        NextLevel({droneIndex, level}), {droneIndex, level},
        [&] { price.Spend(isCrafting ? ConsumeGemPos::CRAFT_DRONE : ConsumeGemPos::NONE); }, Overlay::None);
  }
  isAwaitingServer = true;
  engine::Routines::Get().Start(AwaitLevel({droneIndex, level}, std::move(onSuccess), std::move(onFailed)),
                                this, engine::Lasts::Program);
}

// Waits until the order is closed or the time is up, then reports the outcome by the stored level.
// A timeout doesn't withdraw the order: if it is done later, EndStep still runs and raises
// onReloadData.
engine::Routine Manager::AwaitLevel(DroneStep step, Done onSuccess, Failed onFailed) {
  const std::string key = DroneLevelKey(step.drone);
  const double due = engine::Time().realTime + Catalog().timeoutRequestServer;
  // Taken once, before the wait. Without an open order at this point the routine sits out the full
  // time limit, since a missing order can't be told from a finished one.
  const bool isOffline = !IsOrdered(key);  // then nobody answers
  co_await engine::Until([&] { return (!isOffline && !IsOrdered(key)) || engine::Time().realTime >= due; });
  isAwaitingServer = false;
  // The level decides and not the way the wait ended, so a drone that has reached it by other
  // means also succeeds.
  if (DataManager::GetDataInt(key) >= step.level) co_return onSuccess();
  // An order that is still open, or was never seen open, is a timeout. One that closed without
  // bringing the level is a server error.
  onFailed({isOffline || IsOrdered(key) ? kTimeOut : "Server error happened"});
}

// --- Slots ---

void Manager::LoadDroneUsing() {
  // The file is read afresh, so slot changes that were not saved are dropped here.
  DroneLocalDataSaveLoad::Load();
  for (const ShipIndex ship : kAllShips) {
    const auto allowed = [&](int drone, bool isSlotOpen) {
      if (drone != kNoDrone && !Exists(drone))
        engine::LogWarning("a saved slot holds drone " + std::to_string(drone) + ", which does not exist");
      // A slot keeps its drone only if the ship's level opens it and the drone is owned. At ship
      // level 7 the left slot is open from 5 on, but a drone saved in the right one, which needs
      // 10, is left out.
      return isSlotOpen && GetDroneLv(drone) >= 1 ? drone : kNoDrone;
    };
    const DroneUsingOnShip saved = DroneLocalDataSaveLoad::Data().shipEquipDrones[ship.value];
    const int shipLevel = ShipDataManager::GetShipLv(ship);
    // Only the copy in memory is corrected. The file keeps its old pair until this ship or the
    // whole list is saved.
    droneUsingOnShips[ship.value] = {
        allowed(saved.droneIndexLeft, SOPlayerDrone::IsAnySlotUnlocked(shipLevel)),
        allowed(saved.droneIndexRight, SOPlayerDrone::IsBothSlotUnlocked(shipLevel))};
  }
}

DroneUsingOnShip Manager::GetDronesUsingOfShip(ShipIndex ship) const {
  return ship.Exists() ? droneUsingOnShips[ship.value] : DroneUsingOnShip();
}

std::optional<ShipIndex> Manager::GetShipUsingDrone(int droneIndex) const {
  for (const ShipIndex ship : kAllShips) {
    const auto [left, right] = droneUsingOnShips[ship.value];
    // Without Exists, a search for kNoDrone would match the first ship with an empty slot.
    if (Exists(droneIndex) && (left == droneIndex || right == droneIndex)) return ship;
  }
  return {};
}

std::vector<int> Manager::GetAllShipEquipDrone() const {
  std::vector<int> packed;
  for (const DroneUsingOnShip pair : droneUsingOnShips) packed.push_back(DroneUsingOnShip::Encrypt(pair));
  return packed;
}

void Manager::SetEquipDroneLeft(ShipIndex ship, int droneIndex, bool isSaving) {
  Equip(ship, &DroneUsingOnShip::droneIndexLeft, droneIndex, isSaving);
}

void Manager::SetEquipDroneRight(ShipIndex ship, int droneIndex, bool isSaving) {
  Equip(ship, &DroneUsingOnShip::droneIndexRight, droneIndex, isSaving);
}

// An index without a drone empties the slot, so kNoDrone serves to unequip. Neither the drone's
// level nor its place on another ship is checked, and a drone that moves must first leave its old
// slot through UnEquipDroneWithoutSaving. A ship outside the array makes at() throw.
void Manager::Equip(ShipIndex ship, int DroneUsingOnShip::*slot, int droneIndex, bool isSaving) {
  droneUsingOnShips.at(ship.value).*slot = Exists(droneIndex) ? droneIndex : kNoDrone;
  if (isSaving) SaveShipEquipDrone(ship);
}

void Manager::SwapDrones(ShipIndex ship) {
  DroneUsingOnShip& pair = droneUsingOnShips.at(ship.value);
  std::swap(pair.droneIndexLeft, pair.droneIndexRight);
  SaveShipEquipDrone(ship);
}

// Empties the slot that GetShipUsingDrone finds first. If the left one doesn't hold the drone, the
// right one must. The change stays in memory until the caller saves it.
void Manager::UnEquipDroneWithoutSaving(int droneIndex) {
  const std::optional<ShipIndex> ship = GetShipUsingDrone(droneIndex);
  if (!ship) return;
  DroneUsingOnShip& pair = droneUsingOnShips[ship->value];
  (pair.droneIndexLeft == droneIndex ? pair.droneIndexLeft : pair.droneIndexRight) = kNoDrone;
}

// Copies one ship's pair into the file's data and writes the file. Unsaved changes to other ships
// stay out of it, so a move between two ships needs both saved, or SaveListDroneUsing.
void Manager::SaveShipEquipDrone(ShipIndex ship) {
  DroneLocalDataSaveLoad::Data().shipEquipDrones[ship.value] = droneUsingOnShips[ship.value];
  DroneLocalDataSaveLoad::Save();
}

void Manager::SaveListDroneUsing() {
  // Needs as many entries in the file's data as there are ships, which the resize in Load
  // provides.
  std::ranges::copy(droneUsingOnShips, DroneLocalDataSaveLoad::Data().shipEquipDrones.begin());
  DroneLocalDataSaveLoad::Save();
}

// One existing drone is enough to turn the mode on: 2 and kNoDrone try a single drone on the left.
// If neither exists, the mode ends and both indexes are reset.
void Manager::SetTryDrone(int droneIndexL, int droneIndexR) {
  isInTryNowMode = Exists(droneIndexL) || Exists(droneIndexR);
  droneIndexToTryNowL = isInTryNowMode ? droneIndexL : kNoDrone;
  droneIndexToTryNowR = isInTryNowMode ? droneIndexR : kNoDrone;
}

// Sets the stored parts and levels to 0 and empties the slots, in memory and in the file. Parts
// that follow from campaign progress still count afterwards, as they are not stored here.
void Manager::ClearData() {
  for (int drone = 0; drone < NumDronesAvailable(); ++drone) {
    DataManager::SetData(PartsKey(drone), 0);
    DataManager::SetData(DroneLevelKey(drone), 0);
  }
  droneUsingOnShips = {};
  SaveListDroneUsing();
}

}  // namespace game::drones
