#include "game/state/ships/ship_upgrade.h"

#include <set>
#include <sstream>

#include "engine/asset/config.h"
#include "engine/object/game.h"
#include "game/app/progress.h"
#include "game/data/account/account_data.h"
#include "game/data/account/data_manager.h"
#include "game/data/currency/currency_data.h"
#include "game/data/deeds.h"
#include "game/data/files/account_file.h"
#include "game/net/login/login.h"
#include "game/net/session/ask.h"
#include "game/net/session/web_socket_manager.h"
#include "game/services/analytics/tracking_manager.h"
#include "protocol/messages/reports.h"

namespace game::ships {

DESCRIBE(SOShipUpgrade, idShip, levelUnlock, costUnlock, CostIAP, levelRequireUpgrade,
         shipLevelsUpgradeRequireCampain, costUpgrade, costUpgradeUseCrystal, stoneRequired, input, refresh);

std::vector<int> SOShipUpgrade::DefaultStones() {
  constexpr int kOneMoreFrom[] = {5, 20, 30, 40};
  std::vector<int> stones;
  for (int level = 0; level <= ShipDataManager::kHighestLevel; ++level)
    stones.push_back(std::ranges::count_if(kOneMoreFrom, [level](int from) { return level >= from; }));
  return stones;
}

void SOShipUpgrade::OnValidate() {
  if (!std::exchange(refresh, false)) return;
  std::ranges::replace_if(
      input, [](char sign) { return sign == ',' || sign == '"'; }, ' ');
  std::istringstream row(std::exchange(input, {}));
  costUpgrade.clear();
  for (int cost; row >> cost;) costUpgrade.push_back(cost);
}

// The levels that were asked of the server and are not paid yet.
struct ShipOrder {
  int ship = 0, level = 0;
};
struct ShipOrders {
  std::vector<ShipOrder> unpaid;
};
DESCRIBE(ShipOrder, ship, level);
DESCRIBE(ShipOrders, unpaid);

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

std::set<ShipIndex>& AwaitingServer() {
  static engine::Scoped<std::set<ShipIndex>> ships(engine::Scope::Account);
  return *ships;
}

rewards::Rewards PriceToLeave(ShipIndex ship, int level) {
  const SOShipUpgrade& costs = GetSO(ship);
  if (level < 1 || level >= std::ssize(costs.costUpgrade)) return {};
  const int stones = level + 1 < std::ssize(costs.stoneRequired) ? costs.stoneRequired[level + 1] : 0;
  const bool inGems = costs.costUpgradeUseCrystal.at(level);
  return {{StoneOf(ship), stones},
          {inGems ? RewardItem::Gem : RewardItem::Gold,
           costs.costUpgrade[level] * (inGems ? kGemUnit : kGoldUnit)}};
}

ShipOrders& Orders() { return LocalSaving::GetFileDataRuntime<ShipOrders>(); }

void ForgetOrderOf(int ship) {
  std::erase_if(Orders().unpaid, [ship](const ShipOrder& order) { return order.ship == ship; });
  LocalSaving::Saving(Orders());
}

// Pays the orders whose level the account has now, and forgets those that are no longer on their way.
void SettleOrders() {
  for (const ShipOrder order : std::vector(Orders().unpaid)) {
    const ShipIndex ship = ShipIndex(order.ship).Clamped();
    const std::string key = ShipDataManager::GetShipLevelString(ship);
    const bool isDone = LevelOf(ship) >= order.level;
    const auto touches = [&](const Change& change) { return change.Touches(key); };
    if (!isDone && std::ranges::any_of(AccountData::Now().changes.All(), touches)) continue;
    ForgetOrderOf(order.ship);
    if (!isDone) continue;

    // The player may have spent some of it while the confirmation was late; nobody gets into debt.
    for (const auto& [item, amount] : PriceToLeave(ship, order.level - 1))
      MinusResources(item, std::min(amount, BalanceOf(item)));
    deeds::Raise(deeds::ShipUpgraded{.ship = ship.value, .level = order.level});
  }
}

// An order of an earlier run is confirmed during the login or soon after it, and nobody waits for that.
engine::Routine SettleEarlierOrders() {
  while (!Orders().unpaid.empty() && WebSocketManager::Get().ConnectReady()) {
    SettleOrders();
    co_await engine::NextTick();
  }
}
const AfterLogin earlierOrders(LoginRead::Others, [] { engine::App().Keep(SettleEarlierOrders()); });

}  // namespace

const SOShipUpgrade& GetSO(ShipIndex ship) {
  return engine::Config<SOShipUpgrade>("ShipUpgrade/Ship" + std::to_string(ship.Clamped().Number().value));
}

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

bool IsStagePassed(ShipIndex ship) { return GetSO(ship).levelUnlock < CampaignProgress::Get().Next(); }

bool QualifyToUnlock(ShipIndex ship) {
  return !ShipDataManager::GetShipUnlock(ship) && IsStagePassed(ship) && !FirstLacking(GetCostUnlock(ship));
}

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
  SettleOrders();
  const rewards::Rewards price = GetNeededUpgradeResource(ship);
  if (!ShipDataManager::GetShipUnlock(ship) || IsMaxLevel(ship) || FirstLacking(price)) return;
  if (!AwaitingServer().insert(ship).second) return;
  const int level = LevelOf(ship) + 1;
  ForgetOrderOf(ship.value);  // one left by an earlier run is for this very level
  Orders().unpaid.push_back({ship.value, level});
  LocalSaving::Saving(Orders());

  const auto end = [ship] {
    AwaitingServer().erase(ship);
    SettleOrders();
  };
  const auto complete = [=] {
    end();
    done();
  };
  const std::string key = ShipDataManager::GetShipLevelString(ship);
  if (LightweightLoginProcess::IsOnlineType()) {
    DataManager::SendSetDataSync(key, level, {&engine::App(), [complete](const Numbers&) { complete(); }},
                                 {&engine::App(), end});
  } else {
    DataManager::SendSetDataAsync(key, level);
    complete();
  }
  Report(protocol::UpgradeShip{ship.value});
}

bool UnlockShipFree(ShipIndex ship) {
  if (ShipDataManager::GetShipUnlock(ship)) return false;
  ShipDataManager::SetShipUnlock(ship);
  services::TrackingManager::Instance()->UnlockShip(ship, services::UnlockShipPos::Upgrade);
  return true;
}

bool UnlockShip(ShipIndex ship) {
  const rewards::Rewards& price = GetCostUnlock(ship);
  if (FirstLacking(price) || !UnlockShipFree(ship)) return false;
  for (const auto& [item, amount] : price) MinusResources(item, amount, ConsumeGemPos::UNLOCK_SHIP);
  CurrencyDataSystem::ChangeCurrency(TicketOf(ship), kTicketsWithShip);
  return true;
}

}  // namespace ShipUpgrades
}  // namespace game::ships
