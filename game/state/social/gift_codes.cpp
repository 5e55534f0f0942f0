/*
 * Orders the use of a gift code and hands out what it holds. When the reply comes, the order's
 * handler marks the code as used, grants the gifts and then adds them to the arrivals to be shown.
 * Granting and listing both go through ReadCodeGift, which turns one entry of the reply into an
 * item to list and a function that grants it.
 */
#include "game/state/social/gift_codes.h"

#include "engine/value/text.h"
#include "game/data/account/data_manager.h"
#include "game/data/currency/booster_data.h"
#include "game/data/currency/currency_data.h"
#include "game/net/session/orders.h"
#include "game/net/session/web_socket_manager.h"
#include "game/state/progress/level_data_runtime.h"
#include "game/state/rewards/arrivals.h"
#include "game/state/ships/ship_data_manager.h"

namespace game::social {
namespace {

struct CodeGift {
  // Empty for a gift that is granted without being listed.
  std::optional<RewardItem> listedAs = {};
  // Does nothing by default, so a gift of an unknown kind can be granted without a check.
  std::function<void()> grant = [] {};
};

CodeGift ReadCodeGift(const protocol::GiftElementReq& gift) {
  using enum RewardItem;
  constexpr int kStones = 10, kFirstShipListed = 4;
  // Static because the grant functions keep iterators into these maps and run after this function
  // has returned.
  static const std::map<std::string, RewardItem> currencies{
      {"Gold", Gold}, {"Gem", Gem}, {"Energy", Energy}, {"Spin", SpinTicket}};
  static const std::map<std::string, std::pair<RewardItem, BoosterType>> boosters{
      {"Power", {Power, BoosterType::Power}},
      {"Super", {Super, BoosterType::Super}},
      {"Bomb", {Bomb, BoosterType::Bomb}},
      {"Shield", {Shield, BoosterType::Shield}}};

  // A name is a kind with an optional number: "Stone-3" with v = 5 changes stone 3 by 5.
  const std::vector<std::string> parts = engine::Split(gift.n, "-");
  const std::string kind = parts.empty() ? "" : parts[0];
  // A missing or unreadable number becomes 0, which the range checks for stones and ships refuse.
  const int number = parts.size() > 1 ? engine::ParseInt(parts[1]).value_or(0) : 0, v = gift.v;
  const bool isShip = number >= 1 && number <= kShipCount;
  const auto numbered = [](const char* name, int n) {
    return engine::FromName<RewardItem>(name + std::to_string(n));
  };

  if (const auto found = currencies.find(kind); found != currencies.end())
    return {found->second, [=] { CurrencyDataSystem::ChangeCurrency(found->second, v); }};
  if (const auto found = boosters.find(kind); found != boosters.end())
    return {found->second.first, [=] { BoosterDataSystem::ChangeBoosterNumber(found->second.second, v); }};
  if (kind == "Stone" && number >= 1 && number <= kStones)
    return {numbered("Stone", number), [=] { CurrencyDataSystem::ChangeStone(number, v); }};
  // Gifts count ships from 1 and ShipIndex from 0. The first three share the listed item of ship
  // 4: "UnlockShip-2" unlocks index 1 and is listed as "ship_4".
  if (kind == "UnlockShip" && isShip)
    return {numbered("ship_", std::max(number, kFirstShipListed)),
            [=] { ShipDataManager::SetShipUnlock(ShipIndex(number - 1)); }};
  // Here v is the level to set, not an amount, and the gift is not listed.
  if (kind == "LevelShip" && isShip)
    return {.grant = [=] { ShipDataManager::SetShipLv(ShipIndex(number - 1), v); }};
  if (kind == "LevelCampaign") return {.grant = [=] { progress::LevelDataRuntime::SetPassToLevel(v); }};
  return {};
}

// Set among the account's texts with the code's gifts: the server tells them again if it is asked again.
std::string MarkOf(const std::string& code) { return "giftCode " + code; }

const OrderKind<protocol::UseGiftCode> giftCodes(
    "giftCode", {.what = OrderFor::Claim, .done = [](const auto& order) {
                   // Without a reply nothing is marked, so the code is not used up by a failed
                   // order.
                   if (!order.reply || IsGiftCodeUsed(order.asked.c)) return;
                   // Marked before the gifts are granted, so that another reply for the same code
                   // stops at the check above.
                   DataManager::SendSetDataStringAsync(MarkOf(order.asked.c), "used");
                   GetAllRewardHandle(order.reply->g);
                   rewards::Arrivals::Add({.counted = ListedRewards(order.reply->g), .items = {}});
                 }});

}  // namespace

bool IsGiftCodeUsed(const std::string& giftCode) {
  // A code counts as used as soon as it is on order, before its gifts have come.
  return !DataManager::GetDataString(MarkOf(giftCode)).empty() || IsOrdered(giftCode);
}

Asked<protocol::UseGiftCode> UseGiftCodeReq(const std::string& giftCode) {
  const protocol::UseGiftCode request{giftCode};
  // Offline it is not kept for later: it may be no code at all.
  return WebSocketManager::Get().ConnectReady() ? giftCodes.Place(request) : NotAsked(request);
}

void GetAllRewardHandle(const std::vector<protocol::GiftElementReq>& gifts) {
  // Each call grants anew, so the caller has to make sure that a reply is handled once.
  for (const auto& gift : gifts) ReadCodeGift(gift).grant();
}

rewards::Rewards ListedRewards(const std::vector<protocol::GiftElementReq>& gifts) {
  rewards::Rewards listed;
  for (const auto& gift : gifts) {
    // Keeps the reply's order and leaves out gifts without an item, such as ship levels.
    if (const auto item = ReadCodeGift(gift).listedAs) listed.push_back({*item, gift.v});
  }
  return listed;
}

}  // namespace game::social
