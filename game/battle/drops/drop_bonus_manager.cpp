/*
 * Decides whether a bonus drops, which kind it is, and spawns it. A request by type passes through
 * the rules for that type and a weighted choice of kind, then reaches the overload that rolls the
 * chance, tests the time cap and starts the pickup. Successful drops are remembered, which makes
 * later ones rarer or delays them. Wave events reset the power rate, and pause events hide and
 * show the pickups on the field.
 */
#include "game/battle/drops/drop_bonus_manager.h"

#include "engine/object/pool.h"
#include "game/app/game_manager.h"
#include "game/battle/drops/ship_pickups.h"
#include "game/battle/field/run_stats.h"
#include "game/battle/field/ship_powers.h"
#include "game/battle/field/ship_roster.h"
#include "game/core/event_names.h"
#include "game/core/game_event_manager.h"
#include "game/core/util/random_utility.h"
#include "game/state/progress/level_data_runtime.h"
#include "game/state/ships/ship_data_manager.h"

namespace game {

using namespace engine;

DESCRIBE(GameplayBonusItemType, boosterType, prefabItemDrop, weight, index);
DESCRIBE(RandomTypeDropConfig, dropType, weight);
DESCRIBE(DropBonusManager, allItemTypes, durationCapping, isUseTimeCap, randomDropBonusOnCampaign,
         randomDropBonusOnBossFight, randomDropBonusOnPvP2v2, randomDropBonusOnChapter,
         allowBoosterOnChapterMode, isDropShipChangeToDropBomb);

namespace {

// From this percentage up, a drop skips the power rate and the time cap, but blocked types still
// don't drop.
constexpr float kCertain = 100;
// Of further power drops in a wave, and of those that help a ship that lags behind.
constexpr float kRarer = 0.5f, kHelp = 0.8f;

}  // namespace

void DropBonusManager::Created() {
  TessarSingleton::Created();
  // An instance that is already dying must not replace the manager that DropBonus() points to.
  if (object->Dying()) return;
  DropBonus() = this;
  // An empty list means no limits in chapter mode, not that everything is blocked.
  if (GameManager::Instance()->modePlay != GamePlayMode::Chapter || allowBoosterOnChapterMode.empty()) return;
  for (DropBoosterType type : AllValues<DropBoosterType>()) {
    const auto& allowed = allowBoosterOnChapterMode;
    if (std::find(allowed.begin(), allowed.end(), type) == allowed.end()) PreventDrop(type);
  }
}

void DropBonusManager::Enabled() {
  GameEventManager::StartListening(EventString::PausedGameplay, this, &DropBonusManager::HideActiveItems);
  GameEventManager::StartListening(EventString::ResumedGameplay, this,
                                   &DropBonusManager::ShowHiddenActiveItems);
  GameEventManager::StartListening(KtCommonDatas::EnterTurn, this, &DropBonusManager::SetupOnEnterWave);
}

// Mirrors Enabled: a listener added there has to be removed here too, with the same event and
// method.
void DropBonusManager::Disabled() {
  GameEventManager::StopListening(EventString::PausedGameplay, this, &DropBonusManager::HideActiveItems);
  GameEventManager::StopListening(EventString::ResumedGameplay, this,
                                  &DropBonusManager::ShowHiddenActiveItems);
  GameEventManager::StopListening(KtCommonDatas::EnterTurn, this, &DropBonusManager::SetupOnEnterWave);
}

// The wave count keeps growing, as Remember compares it with the ship's power level. A rate of 1
// gives the first power drop of a wave its full chance.
void DropBonusManager::SetupOnEnterWave() { powersInWave = 0, powerRate = 1, ++wave; }

void DropBonusManager::DropItem(DropBoosterType type, Vec3 position, float percent) {
  // Resolved first, so that the rules below see the type that will really drop.
  if (type == DropBoosterType::Random) type = GetRandomBoosterType(RandomDropConfigByGameMode());
  if (type == DropBoosterType::Drone) percent *= DroneDropRateMultiplier;
  // Swapped before the block test, so a ship turned into a bomb is stopped by a block on bombs,
  // not by one on ships.
  if (type == DropBoosterType::Ship && isDropShipChangeToDropBomb) type = DropBoosterType::Bomb;
  if (IsBoosterBlockedDrop(type)) return;
  percent *= AllBoosterDropRateMultiplier;
  if (type == DropBoosterType::Power) {
    const IShipPowers* ship = ShipPowers();
    if (ship && ship->PowerLevel() >= ship->MaxPowerLevel()) return;
    // A chance of 50 percent at a rate of 0.8 becomes 40.
    if (percent < kCertain) percent *= powerRate;
  }
  const GameplayBonusItemType* item = Choose(type);
  if (!item) return;
  if (type != DropBoosterType::Ship) {
    DropItem(*item, position, percent);
  } else if (const IShipRoster* roster = ShipRoster()) {
    // Without a roster or a chosen ship nothing drops, since the pickup would have no ship to
    // offer.
    if (const auto ship = shipBoosterRandomizer.GetRandomShip(ShipCandidates(), roster->CurrentShipIndex()))
      DropShip(*item, *ship, position, percent);
  }
}

BonusItemObject* DropBonusManager::DropItem(const GameplayBonusItemType& item, Vec3 position, float percent) {
  if (RunStats()) percent = RunStats()->ItemDropChance(percent);
  // A roll of 0.42 fails at 30 percent and passes at 50. The second test is needed for a roll of
  // exactly 0, which is not greater than a chance of 0.
  if (Rules().Unit() * 100 > percent || percent <= 0) return nullptr;
  // Tested again here because DropSpecificBomb and DropSpecialShip arrive without passing the
  // first test.
  if (IsBoosterBlockedDrop(item.boosterType)) return nullptr;
  if (percent < kCertain && !PassesTimeCap(item.boosterType)) return nullptr;
  SceneObject& dropped = Spawn(*item.prefabItemDrop, {.inWorld = Vec3{position.x, position.y}});
  engine::Callback<DropBoosterType> onCollected;
  if (item.boosterType == DropBoosterType::Ship)
    onCollected = {this, &DropBonusManager::OnPlayerCollectedItem};
  auto* bonus = dropped.Get<BonusItemObject>();
  if (bonus) bonus->StartSpawn(std::move(onCollected));
  lastBonusDropped = bonus;
  // Reached only after a spawn, so a failed roll changes neither the time cap nor the power rate.
  Remember(item.boosterType);
  return bonus;
}

void DropBonusManager::DropSpecificBomb(int bombTypeIndex, Vec2 position, float percent) {
  const auto bombs = KindsOf(DropBoosterType::Bomb);
  // The index wraps around: with three kinds of bomb, index 4 picks the one at 1. Weights and the
  // overall drop multiplier play no part here.
  if (!bombs.empty()) DropItem(*bombs[static_cast<size_t>(bombTypeIndex) % bombs.size()], position, percent);
}

// The first of the ship kinds is the change.
void DropBonusManager::DropSpecialShip(ShipIndex ship, Vec2 position, float percent) {
  const auto kinds = KindsOf(DropBoosterType::Ship);
  if (Ship() && !kinds.empty()) DropShip(*kinds.front(), ship, position, percent);
}

void DropBonusManager::DropShip(const GameplayBonusItemType& item, ShipIndex ship, Vec3 position,
                                float percent) {
  // DropItem returns null if the drop fails, and the cast passes that on, so Offer is called only
  // on a ship pickup that was really spawned.
  if (auto* pickup = dynamic_cast<BonusItemObjectShip*>(DropItem(item, position, percent)))
    pickup->Offer(ship);
}

// Lists the ships a pickup may offer; an empty list means none. Outside PVP, a top level of 1 or
// less gives none, and 2 or 3 gives the fixed shipCappingList. From level 4, and in PVP at any
// level, it is the unlocked ships, less those already in the PVP loadout.
std::vector<ShipIndex> DropBonusManager::ShipCandidates() const {
  using enum GamePlayMode;
  const GamePlayMode mode = GameManager::Instance()->modePlay;
  if (IsRun(mode) || mode == TryNow || mode == Heroic) return {};
  if (mode == PVP && !pvpShipUsings) return {};
  const int level = progress::LevelDataRuntime::MaxLevelNormal();
  if (mode != PVP && level < 4) return level > 1 ? shipCappingList : std::vector<ShipIndex>{};
  std::vector<ShipIndex> unlocked;
  for (const ShipIndex ship : kAllShips) {
    const bool inLoadout = mode == PVP && std::ranges::count(*pvpShipUsings, ship.Number()) > 0;
    if (ShipDataManager::GetShipUnlock(ship) && !inLoadout) unlocked.push_back(ship);
  }
  return unlocked;
}

std::vector<const GameplayBonusItemType*> DropBonusManager::KindsOf(DropBoosterType type) const {
  std::vector<const GameplayBonusItemType*> kinds;
  for (const GameplayBonusItemType& item : allItemTypes) {
    if (item.boosterType == type) kinds.push_back(&item);
  }
  return kinds;
}

const GameplayBonusItemType* DropBonusManager::Choose(DropBoosterType type) const {
  std::vector<float> weights;
  for (const GameplayBonusItemType& item : allItemTypes) {
    // Other types get a weight of 0 instead of being left out, so that the chosen index fits
    // allItemTypes. The pointer returned below points into that list and is valid only while the
    // list stays unchanged.
    weights.push_back(item.boosterType == type ? item.weight : 0);
  }
  const int chosen = RandomUtility::GetWeightedRandomIndex(weights);
  return chosen < 0 ? nullptr : &allItemTypes[chosen];
}

DropBoosterType DropBonusManager::GetRandomBoosterType(const DropTable& table) const {
  if (table.empty()) return DropBoosterType::Power;
  std::vector<float> weights;
  for (const RandomTypeDropConfig& row : table) {
    const float factor = row.dropType == DropBoosterType::Drone ? DroneDropRateMultiplier : 1;
    // Blocked rows also stay in place with no weight. A drone row of weight 10 counts as 15 at a
    // multiplier of 1.5.
    weights.push_back(IsBoosterBlockedDrop(row.dropType) ? 0 : row.weight * factor);
  }
  // If no row can be chosen, the first one is taken; DropItem still tests its type against the
  // block list.
  return table[std::max(0, RandomUtility::GetWeightedRandomIndex(weights))].dropType;
}

const DropTable& DropBonusManager::RandomDropConfigByGameMode() const {
  switch (GameManager::Instance()->modePlay) {
    case GamePlayMode::Chapter:
    case GamePlayMode::Trial:
      return randomDropBonusOnChapter;
    case GamePlayMode::PVP:
      return randomDropBonusOnPvP2v2;
    default:
      return randomDropBonusOnCampaign;
  }
}

void DropBonusManager::HideActiveItems() {
  // Kinds that share a prefab cause no double entries, as a pickup already hidden is passed over.
  for (const GameplayBonusItemType& item : allItemTypes) hidden.HideAllOf(item.prefabItemDrop);
}

void DropBonusManager::PreventDrop(DropBoosterType type) {
  // The test keeps a type from being listed twice.
  if (!IsBoosterBlockedDrop(type)) blocked.push_back(type);
}
bool DropBonusManager::IsBoosterBlockedDrop(DropBoosterType type) const {
  return std::find(blocked.begin(), blocked.end(), type) != blocked.end();
}
void DropBonusManager::SetAllowDropByMask(int dropTypeMask) {
  EnumMaskUtility::ForeachEnum<DropBoosterType>(dropTypeMask, [this](DropBoosterType type, bool allowed) {
    allowed ? AllowDrop(type) : PreventDrop(type);
  });
}

// Power and healing keep one time: neither follows the other closely.
static DropBoosterType TimedAs(DropBoosterType type) {
  return type == DropBoosterType::Healing ? DropBoosterType::Power : type;
}

// The last drop time is shared by power and healing, but the cap is that of the type asked for.
// With a cap of 10 for power, a heal dropped 4 seconds ago still holds back a power drop. A type
// without a cap, or with no earlier drop, passes.
bool DropBonusManager::PassesTimeCap(DropBoosterType type) const {
  if (!isUseTimeCap) return true;
  const float* cap = durationCapping.Find(type);
  for (const auto& [kind, when] : lastDrops) {
    if (kind == TimedAs(type)) return Time().realTime - when >= (cap ? *cap : 0);
  }
  return true;
}

void DropBonusManager::Remember(DropBoosterType type) {
  // Drops the old entry first, so there is one time for each type and PassesTimeCap finds the
  // latest. Certain drops are noted as well, and so delay later ones that depend on chance.
  std::erase_if(lastDrops, [type](const auto& drop) { return drop.first == TimedAs(type); });
  lastDrops.emplace_back(TimedAs(type), Time().realTime);
  if (type != DropBoosterType::Power) return;
  const IShipPowers* ship = ShipPowers();
  // In wave 4 a ship lags if its power level is below 6.
  const bool lags = ship && static_cast<float>(wave) * 1.5f > static_cast<float>(ship->PowerLevel());
  // For a ship that keeps up, the rate after the first power drop of a wave is 0.8, then 0.4, then
  // 0.2. For one that lags it returns to 0.8 after every drop.
  powerRate = ++powersInWave == 1 || lags ? kHelp : powerRate * kRarer;
}

}  // namespace game
