/*
 * Runs a day's track of watched videos and claims, kept as JSON in the account's data. Init loads
 * it after a short delay, and a missing or outdated track gives way to a fresh one built from the
 * slot table. WatchVideo shows an ad, whose callback counts the video for its slot and for the
 * day's milestones; claims are marked by separate calls. Videos and claims both end in Save, which
 * writes the whole track, tells the listeners and renews the home's badge.
 */
#include "game/state/shop/free/daily_video_manager.h"

#include "engine/object/game.h"
#include "game/core/time/network_clock.h"
#include "game/data/account/data_manager.h"
#include "game/services/ads/ads_manager.h"
#include "game/state/progress/home/home_hub.h"
#include "game/state/shop/store/shop_deeds.h"

namespace game::shop {

DESCRIBE(DailyVideoElem, id, rewardTime, limitRewardTime, videoLimitDay, videoReq, videoWatchedByDay,
         videoWatchedTimeLine, timeCountDownLimit, timeCountDownCurrent, dayRefresh, lastTimeRewarded);
DESCRIBE(DailyVideo, day, videoWatched, claimAvail, claimeds, dictDailyVideos, dayStamp);

namespace {

constexpr char kDailyVideoKey[] = "dailyvideo";

DailyVideo FreshVideoTrack() {
  DailyVideo track;
  for (const VideoSlot& slot : DailyVideoManager::Slots()) {
    DailyVideoElem& elem = track.dictDailyVideos[slot.id];
    elem.id = slot.id;
    elem.limitRewardTime = slot.claims;
    elem.videoReq = slot.videosPerClaim;
    elem.videoLimitDay = slot.claims * slot.videosPerClaim;
  }
  return track;
}

// None if it is missing, unreadable, incomplete or another day's.
std::optional<DailyVideo> StoredVideoTrack() {
  const std::string text = DataManager::GetDataString(kDailyVideoKey);
  if (text.empty()) return {};
  DailyVideo track;
  try {
    engine::ReadKindly(track, engine::Json::Parse(text));
  } catch (const std::exception& error) {
    engine::LogWarning(std::string("the daily videos start over: ") + error.what());
    return {};
  }
  if (track.day != 0 || track.dayStamp != DayStamp()) return {};
  // The map is rebuilt in the table's order, which drops unknown ids. One missing id starts the
  // whole track over, so renaming a slot costs the players that day's progress. The length of the
  // cool-down comes from the code, not from what was stored.
  const auto stored = std::exchange(track.dictDailyVideos, {});
  for (const VideoSlot& slot : DailyVideoManager::Slots()) {
    const DailyVideoElem* elem = stored.Find(slot.id);
    if (!elem) return {};
    track.dictDailyVideos[slot.id] = *elem;
    track.dictDailyVideos[slot.id].timeCountDownLimit = DailyVideoElem().timeCountDownLimit;
  }
  return track;
}

engine::Routine KeepVideoBadge() {
  constexpr float kBetweenChecks = 251 / 60.f;
  for (;;) {
    DailyVideoManager::Instance()->CheckVideoAvail();
    co_await engine::RealSeconds(kBetweenChecks);
  }
}
const home::AtMoment videoBadge(home::Moment::Listening,
                                [](home::Hub& hub) { hub.Owner().Run(KeepVideoBadge()); });

}  // namespace

int DailyVideoElem::GetSecondsRemain() const {
  return TimeFromToGoogle::Instance()->PauseLeftUntil(lastTimeRewarded, timeCountDownLimit);
}

void DailyVideoElem::AddVideoCurrent() {
  ++videoWatchedByDay, ++videoWatchedTimeLine;
  timeCountDownCurrent = timeCountDownLimit;
  // The end of the cool-down is stored, not the time of the video: one watched at 12:00 gives
  // 12:05.
  lastTimeRewarded = TimeFromToGoogle::Instance()->TimeGoogle() + TimeSpan::Seconds(timeCountDownLimit);
}

rewards::Rewards VideoSlot::Draw() const {
  rewards::Rewards prize = least;
  // With an empty most, the amounts of least stand. Otherwise both lists must have the same kinds
  // in the same order: dvid1 gives 5 to 20 gems. Amounts are settled before DrawPrize, so dvid5
  // first draws how many recipes, then which.
  for (size_t i = 0; i < most.size(); ++i)
    prize[i].amount = engine::App().random.Within(least[i].amount, most[i].amount);
  return DrawPrize(prize, StoneOdds::Weighted, RecipeKinds::All);
}

const std::vector<VideoSlot>& DailyVideoManager::Slots() {
  using enum RewardItem;
  using Place = services::VideoPosOls;
  // The position here is the slot number that the methods take, while the id is the key in the
  // stored track.
  static const std::vector<VideoSlot> slots{
      {"dvid1",
       5,
       1,
       Place::DailyVideoHandOfMidas,
       {{Gem, 5}, {Gold, 1500}},
       {{Gem, 20}, {Gold, 3000}},
       ConsumeGemPos::ADS_DAILY_REWARD},
      {"dvid2", 1, 2, Place::DailyVideoBooster, {{ReviveItem, 1}}, {}},
      {"dvid3", 3, 1, Place::DailyVideoStone, {{StoneRandom, 1}}, {}},
      {"dvid4", 3, 1, Place::DailyVideoLuckyEquip, {{CommonItemRandom, 1}}, {}},
      {"dvid5", 3, 1, Place::DailyVideoRecipe, {{RecipeRandom, 1}}, {{RecipeRandom, 3}}},
      {"dvid6", 3, 1, Place::DailyVideoDgear, {{D_Gear, 1}}, {}}};
  return slots;
}

// The next account must not see this one's track, nor save it as its own.
void DailyVideoManager::UserLogOutEvent() {
  // Init may have left a Load waiting; run after the logout, it would set isDailyVideoAvail again.
  Cancel(&DailyVideoManager::Load);
  isDailyVideoAvail = false;
  dailyVideo = {};
}

void DailyVideoManager::Load() {
  dailyVideo = StoredVideoTrack().value_or(FreshVideoTrack());
  dailyVideo.dayStamp = DayStamp();
  isDailyVideoAvail = true;
  changed.Raise();
  CheckVideoAvail();
}

void DailyVideoManager::Save() {
  DataManager::SendSetDataStringAsync(kDailyVideoKey, engine::ToJson(dailyVideo).Write());
  changed.Raise();
  CheckVideoAvail();
}

bool DailyVideoManager::isGetWatchAvail() const {
  for (const auto& [id, elem] : dailyVideo.dictDailyVideos) {
    if (elem.rewardTime < elem.limitRewardTime && !elem.IsCoolingDown()) return true;
  }
  return false;
}

void DailyVideoManager::CheckVideoAvail() {
  home::SetBadge(home::Entry::Video, isGetWatchAvail());
  handleDailyVideoWatchAvail.Raise(isGetWatchAvail());
}

void DailyVideoManager::WatchVideo(int slot) {
  if (Elem(slot).IsFinished() || Elem(slot).IsCoolingDown() || Elem(slot).IsClaimDue()) return;
  services::AdsManager::Instance()->ShowVideoAds(Slots()[slot].placement,
                                                 {this, [=, this] { AddVideoWatched(slot); }});
}

void DailyVideoManager::AddVideoWatched(int slot) {
  if (!isDailyVideoAvail) return;
  if (dailyVideo.dayStamp != DayStamp()) Load();  // it has run over midnight: it counts for the new day
  ++dailyVideo.videoWatched;
  for (int index = 0; index < std::ssize(DailyVideo::kMilestones); ++index) {
    // The count rises by one, so equality puts a milestone on the list once, at the 3rd, 6th or
    // 10th video.
    if (dailyVideo.videoWatched == DailyVideo::kMilestones[index].need)
      dailyVideo.claimAvail.push_back(index);
  }
  // The slot is looked up only now, as Load may have replaced the track.
  Elem(slot).AddVideoCurrent();
  Save();
  deeds::Raise(deeds::DailyVideoWatched());
}

void DailyVideoManager::onClaim(int slot) {
  DailyVideoElem& elem = Elem(slot);
  ++elem.rewardTime;
  // After its fourth video and claim, dvid1 goes back to 0 for the next one. After the fifth it
  // has 5 of 5 watched, so it stays at 1.
  if (elem.videoWatchedByDay < elem.videoLimitDay) elem.videoWatchedTimeLine = 0;  // the last one stays full
  Save();
}

void DailyVideoManager::ClaimProgress(int milestone) {
  dailyVideo.claimeds.push_back(milestone);
  Save();
}

DESCRIBE(DailyVideoManager);

}  // namespace game::shop
