/*
 * Holds the goods of the mystic products and hands them over, whether they were paid for, earned
 * by watching videos or unlocked as a milestone. A purchase comes in through mysticGrant and
 * GrantPurchase, a video through WatchVideo and Watched; both change the MysticShop state and meet
 * in AddItem, which claims the goods. Store saves the state and raises changed, so a change to
 * mysticShop has to end in it. Meanwhile a routine on the home hub keeps asking CanWatch to set
 * the market's badge.
 */
#include "game/state/shop/mystic/mystic_shop_manager.h"

#include "game/data/account/daily_values.h"
#include "game/net/login/login.h"
#include "game/services/ads/ads_manager.h"
#include "game/state/progress/home/home_hub.h"
#include "game/state/progress/level_data_runtime.h"
#include "game/state/rewards/arrivals.h"
#include "game/state/shop/store/in_app_manager.h"

namespace game::shop {

namespace {

struct MysticGoods {
  ConsumeGemPos reason;
  rewards::Rewards goods;
};

// Built on the first call, so that mysticGrant can list the products while static objects are
// still being set up.
const std::map<ShopID, MysticGoods>& MysticCatalogue() {
  using enum RewardItem;
  using Id = ShopID;
  using Why = ConsumeGemPos;
  static const std::map<ShopID, MysticGoods> all{
      {Id::ndailysale0, {Why::N_DAILY_SALE_0, {{Gem, 20}, {Gold, 2000}, {Energy, 20}}}},
      {Id::ndailysale1, {Why::N_DAILY_SALE_1, {{Gem, 150}, {Gold, 10000}, {RecipeRandom, 10}}}},
      {Id::ndailysale2, {Why::N_DAILY_SALE_2, {{Gem, 250}, {Gold, 15000}, {ReviveItem, 2}}}},
      {Id::ndailysale3, {Why::N_DAILY_SALE_3, {{D_Gear, 5}, {Gem, 500}, {Gold, 30000}}}},
      {Id::ndailysale4, {Why::N_DAILY_SALE_4, {{Gem, 500}, {Gold, 30000}, {StoneRandom, 5}}}},
      {Id::ndailysale5, {Why::N_DAILY_SALE_5, {{Gem, 1000}, {Gold, 50000}, {KeyMyth, 3}}}},
      {Id::nweeklysale0, {Why::N_WEEKLY_SALE_0, {{KeyRare, 1}, {Gem, 50}, {StoneRandom, 1}}}},
      {Id::nweeklysale1, {Why::N_WEEKLY_SALE_1, {{Gem, 320}, {Gold, 30000}, {TalentCore, 1}}}},
      {Id::nweeklysale2, {Why::N_WEEKLY_SALE_2, {{Gem, 900}, {Gold, 60000}, {ReviveItem, 3}}}},
      {Id::nweeklysale3, {Why::N_WEEKLY_SALE_3, {{Gem, 1600}, {Gold, 100000}, {StoneRandom, 10}}}},
      {Id::nweeklysale4, {Why::N_WEEKLY_SALE_4, {{Gem, 3400}, {Gold, 200000}, {TalentCore, 3}}}},
      {Id::nweeklysale5, {Why::N_WEEKLY_SALE_5, {{Gem, 3000}, {Gold, 150000}, {KeyMyth, 10}}}},
      {Id::nmonthlysale0, {Why::N_MONTHLY_SALE_0, {{KeyMyth, 1}, {Gem, 100}, {StoneRandom, 3}}}},
      {Id::nmonthlysale1, {Why::N_MONTHLY_SALE_1, {{Gem, 500}, {Gold, 50000}, {StoneRandom, 10}}}},
      {Id::nmonthlysale2, {Why::N_MONTHLY_SALE_2, {{Gem, 2000}, {Gold, 130000}, {KeyMyth, 5}}}},
      {Id::nmonthlysale3, {Why::N_MONTHLY_SALE_3, {{EpicItemRandom, 2}, {Gem, 4000}, {Gold, 200000}}}},
      {Id::nmonthlysale4, {Why::N_MONTHLY_SALE_4, {{MythItemRandom, 1}, {Gem, 6000}, {Gold, 100000}}}},
      {Id::nmonthlysale5, {Why::N_MONTHLY_SALE_5, {{MythItemRandomS, 1}, {Gem, 6000}, {Gold, 100000}}}},
      {Id::neventpack1, {Why::NONE, {{NoelSock, 100}}}},
      {Id::neventpack2, {Why::NONE, {{NoelSock, 550}}}},
      {Id::neventpack3, {Why::NONE, {{NoelSock, 1200}}}}};
  return all;
}

bool IsMysticVideo(ShopID product) { return std::ranges::count(MysticShopManager::kVideoProducts, product); }

std::vector<ShopID> MysticProductsForMoney() {
  std::vector<ShopID> products;
  for (const auto& [product, goods] : MysticCatalogue()) {
    if (!IsMysticVideo(product)) products.push_back(product);
  }
  return products;
}

const ProductGrant mysticGrant(MysticProductsForMoney(),
                               [](ShopID product) { MysticShopManager::Instance()->GrantPurchase(product); });

void SetNotiMysticShop() {
  const auto canWatch = [](ShopID product) { return MysticShopManager::Instance()->CanWatch(product); };
  home::SetBadge(home::Entry::BlackMarket,
                 Login::Get().IsOnline() && std::ranges::any_of(MysticShopManager::kVideoProducts, canWatch));
}
engine::Routine KeepMarketBadge() {
  // Polled, because CanWatch also depends on the clock and on a loaded video, which can change
  // without a Store.
  for (;;) {
    SetNotiMysticShop();
    co_await engine::RealSeconds(0.1f);
  }
}
engine::Scoped<engine::RunningRoutine> marketPoll(engine::Scope::App);
void StartMarketPoll(home::Hub& hub) {
  // The poll can be started from both moments below; stopping the old one keeps a single routine
  // running.
  marketPoll->Stop();
  *marketPoll = hub.Owner().Run(KeepMarketBadge());
}
const home::AtMoment marketBadgeOnVideo(home::Moment::Created, [](home::Hub& hub) {
  services::AdsManager::Instance()->handleVideoAvail.Add(&hub.Owner(), [&hub] { StartMarketPoll(hub); });
});
const home::AtMoment marketBadge(home::Moment::MysticShop, &StartMarketPoll);

}  // namespace

bool MysticShopManager::IsOpen() { return progress::LevelDataRuntime::GetLevelPassNormal() >= 10; }

void MysticShopManager::Init() {
  mysticShop = MysticShop::Load();
  mysticShop.Refresh(AccountDay());
  Store();
}

void MysticShopManager::InitIfNeeded() {
  // Load stocks six daily products whatever was saved, so an empty line means that nothing is
  // loaded. Logging out empties it again.
  if (mysticShop.mysticShopDaily.empty()) Init();
}

void MysticShopManager::Store() {
  mysticShop.Save();
  changed.Raise();
}

const rewards::Rewards& MysticShopManager::GoodsOf(ShopID product) {
  // at throws for a product that is not in the catalogue, so ask only for mystic products.
  return MysticCatalogue().at(product).goods;
}

bool MysticShopManager::CanWatch(ShopID videoProduct) const {
  return mysticShop.IsVideoAvail(videoProduct) && services::AdsManager::Instance()->IsRewardVideoAvailable();
}

void MysticShopManager::WatchVideo(ShopID videoProduct) {
  using Place = services::VideoPosOls;
  if (!mysticShop.IsVideoAvail(videoProduct)) return;
  const Place placement = videoProduct == ShopID::ndailysale0    ? Place::MysticDaily
                          : videoProduct == ShopID::nweeklysale0 ? Place::MysticWeekly
                                                                 : Place::MysticMonthly;
  services::AdsManager::Instance()->ShowVideoAds(placement, {this, [=, this] { Watched(videoProduct); }});
}

void MysticShopManager::Watched(ShopID videoProduct) {
  // Asked again because the state can change while the video plays: after a logout the lines are
  // empty, and no reward is given.
  if (!mysticShop.IsVideoAvail(videoProduct)) return;
  mysticShop.Buy(videoProduct);
  // The first two watches of the weekly video are only stored; the third reaches its limit of 3
  // and brings the goods. The daily video needs one watch, the monthly one seven.
  mysticShop.IsObtained(videoProduct) ? AddItem(videoProduct) : Store();
}

void MysticShopManager::GrantPurchase(ShopID product) {
  // Must come before the counting: a load afterwards would replace mysticShop and lose the
  // purchase just noted.
  InitIfNeeded();
  mysticShop.mysticShopLine.AddBuy();
  mysticShop.Buy(product);
  AddItem(product);
}

void MysticShopManager::AddItem(ShopID product) {
  const auto found = MysticCatalogue().find(product);
  if (found == MysticCatalogue().end()) return;
  InitIfNeeded();
  const auto& [reason, goods] = found->second;
  const StoneOdds odds = IsMysticVideo(product) ? StoneOdds::Weighted : StoneOdds::Even;
  // Claimed items go to Arrivals; when there are none, the counted goods are shown instead. Store
  // below does not depend on this callback, so the purchase is saved whatever the claim reports.
  rewards::Claim(DrawPrize(goods, odds, RecipeKinds::All), reason,
                 {this, [](const rewards::Claimed& came) {
                    came.items.empty() ? InAppManager::Events().showGoods.Raise(came.counted)
                                       : rewards::Arrivals::Add(came);
                  }});
  Store();
}

void MysticShopManager::ClaimProgress(int milestone) {
  MysticShopLine& line = mysticShop.mysticShopLine;
  if (!std::ranges::count(line.claimedAvail, milestone) || std::ranges::count(line.claimedIndex, milestone))
    return;
  const rewards::Rewards prize{MysticShopLine::kMilestones.at(milestone).prize};
  // Noted and stored before the claim, so a second tap is turned away by the check above.
  line.claimedIndex.push_back(milestone);
  Store();
  rewards::Claim(prize, ConsumeGemPos::MYSTIC_PROGRESS);
  InAppManager::Events().showGoods.Raise(prize);
}

#if STARVEIL_DEV
void MysticShopManager::CheatOneDay(int days) {
  // Refreshes as if that many days had passed. The stored day then differs from the real one, so
  // the next ordinary Refresh clears the daily entries again.
  mysticShop.Refresh(AccountDay() + engine::TimeSpan::Days(days));
  Store();
}
#endif

DESCRIBE(MysticShopManager);

}  // namespace game::shop
