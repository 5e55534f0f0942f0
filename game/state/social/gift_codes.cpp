#include "game/state/social/gift_codes.h"

#include "engine/value/text.h"
#include "game/data/currency/booster_data.h"
#include "game/data/currency/currency_data.h"
#include "game/state/progress/level_data_runtime.h"
#include "game/state/ships/ship_data_manager.h"

namespace game::social {
namespace {

struct CodeGift {
  std::optional<RewardItem> listedAs = {};
  std::function<void()> grant = [] {};
};

CodeGift ReadCodeGift(const protocol::GiftElementReq& gift) {
  using enum RewardItem;
  constexpr int kStones = 10, kFirstShipListed = 4;
  static const std::map<std::string, RewardItem> currencies{
      {"Gold", Gold}, {"Gem", Gem}, {"Energy", Energy}, {"Spin", SpinTicket}};
  static const std::map<std::string, std::pair<RewardItem, BoosterType>> boosters{
      {"Power", {Power, BoosterType::Power}},
      {"Super", {Super, BoosterType::Super}},
      {"Bomb", {Bomb, BoosterType::Bomb}},
      {"Shield", {Shield, BoosterType::Shield}}};

  const std::vector<std::string> parts = engine::Split(gift.n, "-");
  const std::string kind = parts.empty() ? "" : parts[0];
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
  if (kind == "UnlockShip" && isShip)
    return {numbered("ship_", std::max(number, kFirstShipListed)),
            [=] { ShipDataManager::SetShipUnlock(ShipIndex(number - 1)); }};
  if (kind == "LevelShip" && isShip)
    return {.grant = [=] { ShipDataManager::SetShipLv(ShipIndex(number - 1), v); }};
  if (kind == "LevelCampaign") return {.grant = [=] { progress::LevelDataRuntime::SetPassToLevel(v); }};
  return {};
}

const OnReply<protocol::UseGiftCode> grantGiftCode([](const auto&, const protocol::GiftCodeReq& reply) {
  GetAllRewardHandle(reply.g);
});

}  // namespace

Asked<protocol::UseGiftCode> UseGiftCodeReq(const std::string& giftCode) {
  return Ask(protocol::UseGiftCode{giftCode}, Overlay::Shown);
}

void GetAllRewardHandle(const std::vector<protocol::GiftElementReq>& gifts) {
  for (const auto& gift : gifts) ReadCodeGift(gift).grant();
}

rewards::Rewards ListedRewards(const std::vector<protocol::GiftElementReq>& gifts) {
  rewards::Rewards listed;
  for (const auto& gift : gifts) {
    if (const auto item = ReadCodeGift(gift).listedAs) listed.push_back({*item, gift.v});
  }
  return listed;
}

}  // namespace game::social
