/*
 * Counts the seconds that the game runs in an account's day and remembers which tiers were
 * claimed. Init starts the count at a login or a new day, and a timer then adds to it each second
 * until the logout. Seconds go to the account's data as differences, so those of several devices
 * add up, while the claims go as one JSON text. Draw only picks a prize; whoever pays it must call
 * MarkClaimed as well.
 */
#include "game/state/shop/free/online_reward_time_manager.h"

#include "game/data/account/data_manager.h"
#include "game/data/keys.h"
#include "game/state/progress/home/home_hub.h"

namespace game::shop {

DESCRIBE(OnlineTimeRewardData, indexsClaimNormal, indexsClaimVideo);

// A claim is stored as an index into this table, so a new order would move claims to other tiers.
// The times must rise, since GetProgress stops at the first one not reached.
const std::array<OnlineTimeConfig, 9> OnlineRewardTimeManager::onlineTimeConfigs{{
    {600, 0.103f, {RewardItem::Gold, 500}, {RewardItem::Gold, 2500}},
    {1200, 0.216f, {RewardItem::Gem, 10}, {RewardItem::RecipeRandom, 2}},
    {1800, 0.329f, {RewardItem::Gold, 1000}, {RewardItem::SpinTicket, 1}},
    {3000, 0.442f, {RewardItem::Gem, 15}, {RewardItem::Gem, 30}},
    {4200, 0.557f, {RewardItem::Gold, 2000}, {RewardItem::D_Gear, 1}},
    {6000, 0.67f, {RewardItem::Gem, 20}, {RewardItem::StoneRandom, 1}},
    {8400, 0.783f, {RewardItem::Gold, 3000}, {RewardItem::ReviveItem, 1}},
    {10800, 0.896f, {RewardItem::Gold, 30}, {RewardItem::KeyMyth, 1}},
    {20000, 1, {RewardItem::Gold, 0}, {RewardItem::Gold, 0}},
}};

void OnlineRewardTimeManager::Init() {
  const int today = DayStamp();
  // On the same day the count is kept, as it may hold seconds that are not saved yet;
  // TakeStoredSeconds carries them over.
  if (std::exchange(countedDay, today) != today) secondsOnlineTime = storedSeconds = 0;
  onlineTimeRewardData = {};
  if (DataManager::GetDataInt(Const::keyDayOnlineTimeReward) != today) {
    DataManager::SendSetDataAsync(
        Numbers{{Const::keyDayOnlineTimeReward, double(today)}, {Const::keySecondsOnlineTime, 0}});
    ResetIndexOnlineClaimed();
  }
  TakeStoredSeconds();
  try {
    const std::string claims = DataManager::GetDataString(Const::keyIndexSecondsOnlineTimeNew);
    if (!claims.empty()) engine::ReadKindly(onlineTimeRewardData, engine::Json::Parse(claims));
  } catch (const std::exception& error) {
    engine::LogWarning(std::string("the online rewards' claims can't be read: ") + error.what());
  }
  // The home's clock stops when it reads 0.
  home::SecondsOnlineTime() = [] { return std::max(1, Instance()->secondsOnlineTime); };
  CalculatorShowNoti();
  changed.Raise();
  engine::LogInfo("==Init OnlineRewardTimeManager Done==");
}

void OnlineRewardTimeManager::UserLogOutEvent() {
  countedDay = secondsOnlineTime = storedSeconds = 0;
  onlineTimeRewardData = {};
}

void OnlineRewardTimeManager::TakeStoredSeconds() {
  // With 95 counted, 90 of them stored, and the account now at 150, the count becomes 155.
  const int unsaved = secondsOnlineTime - storedSeconds;
  storedSeconds = DataManager::GetDataInt(Const::keySecondsOnlineTime);
  secondsOnlineTime = storedSeconds + unsaved;
}

void OnlineRewardTimeManager::CountSecond() {
  if (countedDay == 0) return;
  TakeStoredSeconds();
  ++secondsOnlineTime;
  if (secondsOnlineTime % 30 == 0) SaveTimeOnlineReward();
  if (secondsOnlineTime % 5 == 0) CalculatorShowNoti();
  changed.Raise();
}

void OnlineRewardTimeManager::CalculatorShowNoti() const {
  static constexpr std::array kSecondsTarget{300, 600, 1200, 2400, 3600, 4800, 6000, 7200};  // not the tiers'
  // The number of targets at or below the count: 3 at 1300 seconds, so the badge shows while fewer
  // than three free claims are marked. Video claims don't matter here.
  const auto reached = std::ranges::upper_bound(kSecondsTarget, secondsOnlineTime) - kSecondsTarget.begin();
  home::SetBadge(home::Entry::OnlineReward, std::ssize(onlineTimeRewardData.indexsClaimNormal) < reached);
}

float OnlineRewardTimeManager::GetProgress() const {
  float start = 0, fillStart = 0;
  for (const OnlineTimeConfig& tier : onlineTimeConfigs) {
    // 900 seconds lie halfway between 600 and 1200, so the bar is halfway between 0.103 and 0.216,
    // at about 0.16.
    if (secondsOnlineTime < tier.targetSeconds)
      return std::lerp(fillStart, tier.fillTarget,
                       (secondsOnlineTime - start) / (tier.targetSeconds - start));
    start = tier.targetSeconds, fillStart = tier.fillTarget;
  }
  return 1;
}

bool OnlineRewardTimeManager::IsClaimed(int tier, Way way) const {
  const auto& [normal, video] = onlineTimeRewardData;
  return std::ranges::count(way == Way::Normal ? normal : video, tier) > 0;
}

rewards::Rewards OnlineRewardTimeManager::Draw(int tier, Way way) {
  const OnlineTimeConfig& config = onlineTimeConfigs.at(tier);
  return DrawPrize({way == Way::Normal ? config.reward : config.rewardVideo}, StoneOdds::Supplies,
                   RecipeKinds::WithoutWing);
}

void OnlineRewardTimeManager::MarkClaimed(int tier, Way way) {
  auto& [normal, video] = onlineTimeRewardData;
  (way == Way::Normal ? normal : video).push_back(tier);
  // Sent along with the claim, so that the stored seconds don't lag behind the tier until the next
  // regular save.
  SaveTimeOnlineReward();
  SaveClaims();
  CalculatorShowNoti();
  changed.Raise();
}

void OnlineRewardTimeManager::ResetIndexOnlineClaimed() {
  onlineTimeRewardData = {};
  SaveClaims();
}

void OnlineRewardTimeManager::SaveTimeOnlineReward() {
  if (countedDay == 0) return;
  // At 120 with 90 stored, 30 are sent. storedSeconds moves up in the same step, so they aren't
  // sent twice.
  const int unsaved = secondsOnlineTime - std::exchange(storedSeconds, secondsOnlineTime);
  DataManager::SendChangeDataAsync(Const::keySecondsOnlineTime, unsaved);
}

void OnlineRewardTimeManager::SaveClaims() const {
  DataManager::SendSetDataStringAsync(Const::keyIndexSecondsOnlineTimeNew,
                                      engine::ToJson(onlineTimeRewardData).Write());
}

DESCRIBE(OnlineRewardTimeManager);

}  // namespace game::shop
