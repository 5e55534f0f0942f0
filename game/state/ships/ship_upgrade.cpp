/*
 * Prices a ship's unlock and its level upgrades from a table per ship, and carries both out.
 * PriceToLeave gives the price of a level for the checks, the payment and the refund of surplus
 * levels alike. Offline an upgrade is paid and applied at once; online it becomes an order, and
 * EndUpgrade reports it when that order is done. Unlocking is settled on the spot. Balances are
 * held by CurrencyDataSystem and levels by ShipDataManager, not here.
 */
#include "game/state/ships/ship_upgrade.h"

#include <sstream>

#include "engine/asset/config.h"
#include "engine/object/game.h"
#include "game/app/progress.h"
#include "game/data/account/rising_values.h"
#include "game/data/currency/currency_data.h"
#include "game/data/deeds.h"
#include "game/net/login/login.h"
#include "game/net/session/orders.h"
#include "game/services/analytics/tracking_manager.h"
#include "game/state/rewards/levels_beyond.h"
#include "protocol/messages/reports.h"
#include "protocol/messages/session.h"

namespace game::ships {

DESCRIBE(SOShipUpgrade, idShip, levelUnlock, costUnlock, CostIAP, levelRequireUpgrade,
         shipLevelsUpgradeRequireCampain, costUpgrade, costUpgradeUseCrystal, stoneRequired, input, refresh);

std::vector<int> SOShipUpgrade::DefaultStones() {
  constexpr int kOneMoreFrom[] = {5, 20, 30, 40};
  std::vector<int> stones;
  // Each threshold reached adds one stone: 0 up to level 4, 1 from 5, 2 from 20, 3 from 30, 4 from
  // 40. Level 0 gets an entry too, so that the index is the level itself.
  for (int level = 0; level <= ShipDataManager::kHighestLevel; ++level)
    stones.push_back(std::ranges::count_if(kOneMoreFrom, [level](int from) { return level >= from; }));
  return stones;
}

void SOShipUpgrade::OnValidate() {
  if (!std::exchange(refresh, false)) return;
  std::ranges::replace_if(
      input, [](char sign) { return sign == ',' || sign == '"'; }, ' ');
  // Commas and quotes are blanks by now, so 5,8,12 reads as three costs. Reading ends at the first
  // word that is no number, and the old costs are gone even if none was read.
  std::istringstream row(std::exchange(input, {}));
  costUpgrade.clear();
  for (int cost; row >> cost;) costUpgrade.push_back(cost);
}

namespace ShipUpgrades {
namespace {

constexpr int kGoldUnit = 1000, kGemUnit = 10, kTicketsWithShip = 3;

int LevelOf(ShipIndex ship) { return std::max(1, ShipDataManager::GetShipLv(ship)); }

int StoneNumberOf(RewardItem type) {
  if (!IsShipStone(type)) throw std::invalid_argument("type");
  return static_cast<int>(type) - static_cast<int>(RewardItem::Stone1) + 1;
}

int BalanceOf(RewardItem type) {
  if (type == RewardItem::Gold) return CurrencyDataSystem::Gold();
  if (type == RewardItem::Gem) return CurrencyDataSystem::Gem();
  return CurrencyDataSystem::GetStone(StoneNumberOf(type));
}

rewards::Rewards PriceToLeave(ShipIndex ship, int level) {
  const SOShipUpgrade& costs = GetSO(ship);
  if (level < 1 || level >= std::ssize(costs.costUpgrade)) return {};
  // The two lists are indexed differently: gold or gems by the level being left, stones by the
  // level being reached. Leaving level 4 takes costUpgrade[4] and stoneRequired[5], which is 1 by
  // default. Entry 0 of costUpgrade is never charged.
  const int stones = level + 1 < std::ssize(costs.stoneRequired) ? costs.stoneRequired[level + 1] : 0;
  const bool inGems = costs.costUpgradeUseCrystal.at(level);
  return {{StoneOf(ship), stones},
          {inGems ? RewardItem::Gem : RewardItem::Gold,
           costs.costUpgrade[level] * (inGems ? kGemUnit : kGoldUnit)}};
}

struct ShipStep {
  int ship = 0, level = 0;
  FIELDS(ship, level);
};

void TellUpgraded(ShipStep step) {
  deeds::Raise(deeds::ShipUpgraded{.ship = step.ship, .level = step.level});
  Report(protocol::UpgradeShip{step.ship});
}

// On top of what the ship has reached, perhaps on another device.
protocol::SetAsset2Req NextLevel(const ShipStep& step) {
  // The level is read when this is called, not taken from step.level, so a message built later
  // asks for one above the level of that moment.
  const ShipIndex ship(step.ship);
  return {.des = "sd2", .d = {{ShipDataManager::GetShipLevelString(ship), LevelOf(ship) + 1.0}}};
}

void PayBackBeyondLast(ShipIndex ship) {
  rewards::PayBackLevelsBeyond(ShipDataManager::kHighestLevel, ShipDataManager::GetShipLevelString(ship),
                               [ship](int level) { return PriceToLeave(ship, level); });
}
const AfterLogin levelsRead(LoginRead::Others, [] { std::ranges::for_each(kAllShips, &PayBackBeyondLast); });

void EndUpgrade(const ShipStep& step) {
  TellUpgraded(step);
  PayBackBeyondLast(ShipIndex(step.ship));
}

const OrderKind<protocol::SetAsset2Req, ShipStep> shipLevels(
    "shipLevel", {.done = [](const auto& order) { EndUpgrade(order.note); }, .anew = &NextLevel});

// The parameters are taken by value because the routine outlives the call that starts it. `done`
// is skipped when the awaited result is false.
engine::Routine AwaitUpgrade(Asked<protocol::SetAsset2Req> upgraded, engine::Callback<> done) {
  if (co_await upgraded) done();
}

}  // namespace

const SOShipUpgrade& GetSO(ShipIndex ship) {
  return engine::Config<SOShipUpgrade>("ShipUpgrade/Ship" + std::to_string(ship.Clamped().Number().value));
}

// The length of costUpgrade decides, as in PriceToLeave, so the upgrade price is empty exactly
// when this is true.
bool IsMaxLevel(ShipIndex ship) { return LevelOf(ship) >= std::ssize(GetSO(ship).costUpgrade); }

bool CheckShipLevelReach8Milestone(ShipIndex ship) {
  return std::ranges::count(ShipDataManager::GetSO(ship).BulletLevelAdd, LevelOf(ship) + 1) > 0;
}

rewards::Rewards GetNeededUpgradeResource(ShipIndex ship) { return PriceToLeave(ship, LevelOf(ship)); }

const rewards::Rewards& GetCostUnlock(ShipIndex ship) { return GetSO(ship).costUnlock; }

rewards::Rewards PriceOfNextStep(ShipIndex ship) {
  return ShipDataManager::GetShipUnlock(ship) ? GetNeededUpgradeResource(ship) : GetCostUnlock(ship);
}

int StonesForNextStep(ShipIndex ship) {
  for (const auto& [item, amount] : PriceOfNextStep(ship)) {
    if (IsShipStone(item)) return amount;
  }
  return 0;
}

// The comparison is strict: with levelUnlock 20 the campaign's next level must be 21 or later.
bool IsStagePassed(ShipIndex ship) { return GetSO(ship).levelUnlock < CampaignProgress::Get().Next(); }

bool QualifyToUnlock(ShipIndex ship) {
  return !ShipDataManager::GetShipUnlock(ship) && IsStagePassed(ship) && !FirstLacking(GetCostUnlock(ship));
}

// Entries are compared one by one in list order, so when several fall short the first is named:
// for an upgrade, the stones. An empty price lacks nothing, which is why Upgrade asks IsMaxLevel
// as well.
std::optional<RewardItem> FirstLacking(const rewards::Rewards& price) {
  for (const auto& [item, amount] : price) {
    if (BalanceOf(item) < amount) return item;
  }
  return {};
}

void MinusResources(RewardItem type, int amount, ConsumeGemPos reason) {
  if (type == RewardItem::Gem) {
    CurrencyDataSystem::ChangeGem(-amount, reason);
  } else if (type == RewardItem::Gold) {
    CurrencyDataSystem::ChangeGold(-amount);
    services::TrackingManager::Instance()->SpendGold(services::SpendGoldPos::UpgradeShip, amount);
  } else {
    CurrencyDataSystem::ChangeStone(StoneNumberOf(type), -amount);
  }
}

void Upgrade(ShipIndex ship, engine::Callback<> done) {
  // Taken before the level changes; afterwards this call would give the price of the following
  // step.
  const rewards::Rewards price = GetNeededUpgradeResource(ship);
  const std::string key = ShipDataManager::GetShipLevelString(ship);
  if (!ShipDataManager::GetShipUnlock(ship) || IsMaxLevel(ship) || FirstLacking(price) || MustAwaitOrder(key))
    return;  // also offline, while an earlier order is open
  const ShipStep step{ship.value, LevelOf(ship) + 1};
  // Holds `price` by reference, so it must not be called after Upgrade has returned.
  const auto pay = [&price] {
    for (const auto& [item, amount] : price) MinusResources(item, amount);
  };
  if (Login::Get().IsOnline()) {
    const auto upgraded = shipLevels.Place(NextLevel(step), step, pay);
    engine::App().Keep(AwaitUpgrade(upgraded, std::move(done)));
    return;
  }
  pay();
  SendGainAsync(key, 1, 1);
  TellUpgraded(step);
  done();
}

bool UnlockShipFree(ShipIndex ship) {
  if (ShipDataManager::GetShipUnlock(ship)) return false;
  ShipDataManager::SetShipUnlock(ship);
  services::TrackingManager::Instance()->UnlockShip(ship, services::UnlockShipPos::Upgrade);
  return true;
}

bool UnlockShip(ShipIndex ship) {
  const rewards::Rewards& price = GetCostUnlock(ship);
  // The price is checked first because UnlockShipFree already hands over the ship. Payment follows
  // only once that has succeeded, so a ship that is already owned costs nothing.
  if (FirstLacking(price) || !UnlockShipFree(ship)) return false;
  for (const auto& [item, amount] : price) MinusResources(item, amount, ConsumeGemPos::UNLOCK_SHIP);
  CurrencyDataSystem::ChangeCurrency(TicketOf(ship), kTicketsWithShip);
  return true;
}

}  // namespace ShipUpgrades
}  // namespace game::ships
