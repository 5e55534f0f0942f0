#include "game/state/ships/chests/chest_manager.h"

#include "engine/object/class_info.h"
#include "engine/object/scoped.h"
#include "game/core/time/network_clock.h"
#include "game/data/account/account_data.h"
#include "game/data/account/account_helpers.h"
#include "game/data/account/data_manager.h"
#include "game/data/account/server_data.h"
#include "game/data/currency/currency_data.h"
#include "game/services/analytics/tracking_manager.h"
#include "game/state/ships/chests/chest_rewards.h"
#include "protocol/chest_odds.h"

namespace game::ships {

DESCRIBE(ChestShow, isNormalChest, mainReward, secondaryRewards, number);

namespace {

void PayForChests(const ChestOrder& order) {
  const bool isRare = order.box == ChestBox::Rare;
  switch (order.pay) {
    case ChestPay::Key:
      return isRare ? ChestManager::ChangeChestRareCount(-1) : ChestManager::ChangeChestMythCount(-1);
    case ChestPay::Gem:
      return CurrencyDataSystem::ChangeGem(-order.gems, isRare ? ConsumeGemPos::OPEN_CHEST_RARE
                                                        : order.count == 1
                                                            ? ConsumeGemPos::OPEN_CHEST_MYTHICAL
                                                            : ConsumeGemPos::OPEN_CHEST_MYTHICAL_10);
    case ChestPay::Video:
      return DataManager::SendSetDataDateTimeAsync(isRare ? ChestManager::LARCO : ChestManager::LAMCO,
                                                   TimeFromToGoogle::Instance()->Now());
  }
}

void TrackChest(const ChestOrder& order) {
  if (order.box == ChestBox::Set || order.count != 1) return;
  const char* source = std::array{"key", "gem", "video"}[static_cast<int>(order.pay)];
  const auto tracking = services::TrackingManager::Instance();
  order.box == ChestBox::Rare ? tracking->OpenRareChest(source) : tracking->OpenMythChest(source);
}

int ChestsLeft(int within, std::optional<int> counted, const char* storedKey) {
  return within - counted.value_or(DataManager::GetDataInt(storedKey));
}

}  // namespace

ChestManager& ChestManager::Get() {
  static engine::Scoped<ChestManager> manager(engine::Scope::Account);
  return *manager;
}

int ChestManager::ChestRareCount() { return DataManager::GetDataInt(CHEST_RARE); }
int ChestManager::ChestMythCount() { return DataManager::GetDataInt(CHEST_MYTH); }
void ChestManager::ChangeChestRareCount(int delta) {
  CurrencyDataSystem::ChangeCurrency(RewardItem::KeyRare, delta);
}
void ChestManager::ChangeChestMythCount(int delta) {
  CurrencyDataSystem::ChangeCurrency(RewardItem::KeyMyth, delta);
}

int ChestManager::SecondsToVideo(ChestBox box) {
  return box == ChestBox::Rare ? TimeExtension::GetCdInSeconds(LARCO, 86'399)
                               : TimeExtension::GetCdInSeconds(LAMCO, 259'200);
}

protocol::GachaSConfig ChestManager::GetData() {
  if (const Json* stored = DataS ? nullptr : AccountData::Now().assets.Find("gs"))
    DataS =
        protocol::Read<protocol::ServerConfig>(stored->IsText() ? Json::Parse(stored->Text()) : *stored).gs;
  return DataS.value_or(protocol::GachaSConfig{});
}

int ChestManager::ChestsToMythical() const { return ChestsLeft(protocol::kMythicalWithin, mC, "mC"); }
std::pair<int, int> ChestManager::SetChestsToMythicalAndS() const {
  return {ChestsLeft(protocol::kMythicalWithin, msC, "msC"),
          ChestsLeft(protocol::kSetItemWithin, msC2, "msC2")};
}

bool ChestManager::CanPay(const ChestOrder& order) {
  if (order.pay == ChestPay::Gem)
    return CurrencyDataSystem::CheckEnoughCurrency(RewardItem::Gem, -order.gems);
  if (order.pay == ChestPay::Video) return SecondsToVideo(order.box) < 1;
  return (order.box == ChestBox::Rare ? ChestRareCount() : ChestMythCount()) > 0;
}

engine::Routine ChestManager::Open(ChestOrder order) {
  ClearLastChestData();
  if (order.box == ChestBox::Set) {
    const auto asked = EquipmentWSExtension::CreateGachaSReq(order.count);
    unpaidSetChests.emplace_back(asked, order);
    co_await asked;
  } else {
    const auto asked = EquipmentWSExtension::CreateGachaReq(
        order.box == ChestBox::Rare ? ChestKind::Rare : ChestKind::Mythical, order.count);
    unpaidChests.emplace_back(asked, order);
    co_await asked;
  }
}

ChestShow ChestManager::TakeNextShow() {
  ChestShow show = std::move(shows.at(0));
  shows.pop_front();
  return show;
}

template <class Request>
void ChestManager::Settle(Unpaid<Request>& unpaid, const typename Request::Reply& reply) {
  const auto found = std::ranges::find(unpaid, &reply, [](const auto& one) { return &*one.first; });
  if (found == unpaid.end()) return;
  const bool isAwaited = found->first.End() != RequestEnd::TimedOut;
  const ChestOrder order = found->second;
  unpaid.erase(found);
  PayForChests(order);
  TrackChest(order);

  const std::vector<ItemData> items = ConvertItemData(reply.d);
  const std::vector<int> cores = SplitChaosCores(reply.v, static_cast<int>(items.size()));
  for (size_t i = 0; i < std::min(items.size(), cores.size()); ++i) {
    const bool isRare = order.box == ChestBox::Rare;
    const ChestShow show{isRare, items[i], DrawSecondaryRewards(isRare, cores[cores.size() - 1 - i]),
                         items.size() > 1 ? static_cast<int>(i) + 1 : 0};
    for (const auto& [kind, amount] : show.secondaryRewards) {
      if (kind != RewardItem::ChaosCore) CurrencyDataSystem::ChangeCurrency(kind, amount);
    }
    if (isAwaited) shows.push_back(show);
  }
}

void ChestManager::GetGacha(const protocol::GachaData& reply) {
  mC = reply.mC;
  ServerData::SetNumbers(Json::Map{{"mC", reply.mC}});  // for a start without a connection
  Settle(unpaidChests, reply);
}

void ChestManager::GetGachaS(const protocol::GachaDataS& reply) {
  msC = reply.msC;
  msC2 = reply.msC2;
  ServerData::SetNumbers(Json::Map{{"msC", reply.msC}, {"msC2", reply.msC2}});
  Settle(unpaidSetChests, reply);
}

}  // namespace game::ships
