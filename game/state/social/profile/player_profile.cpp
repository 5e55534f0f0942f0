/*
 * Turns the server's profile reply into a bounded PlayerProfile, works out combat power, and
 * carries out a change of name. ProfileFrom cleans texts and clamps single figures at once, but
 * copies the ship and drone lists as they came. ShipLevel, ShipPower, DroneLevel and DronesOn
 * therefore check the index and the value at each reading, and callers should go through them and
 * not through the vectors. For the account's own id, TakeFromAccount then replaces the hangar's
 * figures with local ones.
 */
#include "game/state/social/profile/player_profile.h"

#include "engine/value/text.h"
#include "game/data/account/account_information.h"
#include "game/data/account/data_manager.h"
#include "game/state/drones/player_drone_data_manager.h"
#include "game/state/ships/ship_data_manager.h"
#include "game/state/ships/wings.h"
#include "game/state/social/chat/player_texts.h"

namespace game::social {

DESCRIBE(PlayerProfile, id, name, country, avatar, level, stagesPassed, stars, score, globalRank, countryRank,
         combatPower, favouriteShip, shipLevels, shipPowers, droneLevels, dronePairs);

namespace {

constexpr char RENAME_TIMES[] = "RNT", kChosenName[] = "userName";
constexpr int kLargestFigure = 999'999'999, kLargestLevel = 999;

engine::Scoped<engine::Event<int>> ownShipShown(engine::Scope::App);

// Text that gives no number becomes 0, and so does a negative one. With a most of 999, "1200"
// gives 999.
int FigureIn(const std::string& text, int most = kLargestFigure) {
  return std::clamp(engine::ParseInt(text).value_or(0), 0, most);
}

int EntryOr(const std::vector<int>& all, int index, int other) {
  return index >= 0 && index < std::ssize(all) ? all[index] : other;
}

// Overwrites what the reply had filled in. The clear is needed because the loop appends: without
// it the reply's powers would stay in front and shift every ship's index. Ships that are not owned
// add 0, so the list keeps one entry for each index.
void TakeFromAccount(PlayerProfile& own) {
  const auto hangar = drones::PlayerDroneDataManager::Instance();
  own.favouriteShip = ShipDataManager::GetFavShipIndex().value;
  own.shipLevels = ShipDataManager::GetAllShipLv();
  own.droneLevels = hangar->GetAllDroneLevels();
  own.dronePairs = hangar->GetAllShipEquipDrone();
  own.shipPowers.clear();
  for (int ship = 0; ship < kShipCount; ++ship) own.shipPowers.push_back(CombatPowerOf(ShipIndex(ship)));
  own.combatPower = std::accumulate(own.shipPowers.begin(), own.shipPowers.end(), 0);
}

}  // namespace

bool PlayerProfile::IsOwn() const { return id == AccountInfomation::CurrentID(); }

int PlayerProfile::ShipLevel(int ship) const {
  return std::clamp(EntryOr(shipLevels, ship, -1), -1, kLargestLevel);
}
int PlayerProfile::ShipPower(int ship) const { return std::max(EntryOr(shipPowers, ship, 0), 0); }
int PlayerProfile::DroneLevel(int drone) const {
  return std::clamp(EntryOr(droneLevels, drone, 0), 0, kLargestLevel);
}

drones::DroneUsingOnShip PlayerProfile::DronesOn(int ship) const {
  // A ship without an entry reads as -1, the same as one without drones, and gives the default
  // pair. A drone number past the end of droneLevels becomes kNoDrone: with 8 levels, 7 stays and
  // 8 does not.
  const int packed = EntryOr(dronePairs, ship, -1);
  if (packed < 0) return {};
  const auto known = [&](int drone) { return drone < std::ssize(droneLevels) ? drone : drones::kNoDrone; };
  const auto [left, right] = drones::DroneUsingOnShip::Decrypt(packed);
  return {known(left), known(right)};
}

// The stage to be played next is one more than those passed: 1 gives 0, 25 gives 24. The clamp
// keeps the result from 0 to 10000.
int StagesPassedBefore(int nextStage) { return std::clamp(nextStage, 1, 10001) - 1; }

PlayerProfile ProfileFrom(const protocol::ReadProfileResp& reply) {
  PlayerProfile profile{.id = reply.id,
                        .name = PlayerName(reply.n, reply.id),
                        .country = CleanText(reply.cc),
                        .avatar = reply.a,
                        .level = FigureIn(reply.lv, kLargestLevel),
                        .stagesPassed = StagesPassedBefore(FigureIn(reply.w)),
                        .stars = FigureIn(reply.str),
                        .score = FigureIn(reply.sc),
                        .globalRank = FigureIn(reply.rank),
                        .countryRank = FigureIn(reply.rankC),
                        .combatPower = FigureIn(reply.cp),
                        .favouriteShip = std::clamp(reply.fS, 0, kShipCount - 1),
                        .shipLevels = reply.sp,
                        .shipPowers = reply.cpS,
                        .droneLevels = reply.dr,
                        .dronePairs = reply.drE};
  // Comes last, because IsOwn compares the id filled in above. Level, stars, score and ranks stay
  // as the server sent them.
  if (profile.IsOwn()) TakeFromAccount(profile);
  return profile;
}

int CombatPowerOf(ShipIndex ship) {
  using namespace ShipDataManager;
  if (!GetShipUnlock(ship)) return 0;
  // For example, damage 100, hit points 50 and armor 20 give 500 + 500 + 100 = 1100, before wing
  // and drones.
  int power = 5 * GetFinalShipDmg(ship) + 10 * GetFinalShipHp(ship) + 5 * GetFinalShipArmor(ship) +
              ships::WingManager::GetWingCpByShipIndex(ship);
  const auto hangar = drones::PlayerDroneDataManager::Instance();
  const auto [left, right] = hangar->GetDronesUsingOfShip(ship);
  for (const int index : {left, right}) {
    // A slot whose index has no drone profile adds nothing.
    if (const auto* drone = hangar->GetDroneProfile(index))
      power += drone->GetCombatPower(hangar->GetDroneLv(index));
  }
  return power;
}

engine::Event<int>& OwnShipShown() { return *ownShipShown; }

bool CanRename() { return DataManager::GetDataInt(RENAME_TIMES) < 1; }

std::optional<std::string> NameFrom(const std::string& typed) {
  const std::string name = CleanText(engine::Trim(typed), kLongestName);
  // Cutting to 3 leaves a name unchanged only if it is shorter than kShortestName: "abc" is
  // refused, "abcd" passes. Both limits are thus measured by CleanText, after cleaning.
  if (IsBlank(name) || CleanText(name, kShortestName - 1) == name) return {};
  return name;
}

bool Rename(const std::string& typed) {
  const std::optional<std::string> name = NameFrom(typed);
  // Both checks stand before the first send, so a refused name does not use up the change.
  if (!name || !CanRename()) return false;
  DataManager::SendSetDataStringAsync(kChosenName, *name);
  DataManager::SendChangeDataAsync(RENAME_TIMES, 1, "cd2");
  AccountInfomation::SetUsername(*name);
  return true;
}

}  // namespace game::social
