// The daily videos: six slots that pay for videos, and milestones over all videos of the day.
// A screen pays what is due through the claim flow, and marks it here as taken.
#pragma once

#include "engine/value/ordered_map.h"
#include "game/data/currency/consume_gem_pos.h"
#include "game/services/ads/placements.h"
#include "game/state/shop/free/day_keeper.h"
#include "game/state/shop/free/prizes.h"

namespace game::shop {

struct DailyVideoElem {
  std::string id;
  int rewardTime = 0, limitRewardTime = 0;  // claims today, and allowed
  int videoLimitDay = 0;
  int videoReq = 1;  // videos for one claim
  int videoWatchedByDay = 0;
  int videoWatchedTimeLine = 0;                  // videos towards the next claim
  int timeCountDownLimit = 300;                  // seconds of cool-down after each video
  int timeCountDownCurrent = 0, dayRefresh = 1;  // only stored
  engine::DateTime lastTimeRewarded;             // when the cool-down ends

  bool IsFinished() const { return rewardTime >= limitRewardTime || videoWatchedByDay >= videoLimitDay; }
  bool IsClaimDue() const { return videoWatchedTimeLine >= videoReq && rewardTime < limitRewardTime; }
  int GetSecondsRemain() const;  // of the cool-down; 0: it is over
  bool IsCoolingDown() const { return GetSecondsRemain() >= 1; }
  void AddVideoCurrent();  // another video was watched
};

struct DailyVideo {
  static constexpr std::array<Milestone, 3> kMilestones{
      {{3, {RewardItem::Gem, 20}}, {6, {RewardItem::KeyRare, 1}}, {10, {RewardItem::KeyMyth, 1}}}};

  int day = 0;  // the server makes the track start over by setting it
  int videoWatched = 0;
  std::vector<int> claimAvail, claimeds;  // milestones: reached, and claimed
  engine::OrderedMap<std::string, DailyVideoElem> dictDailyVideos;
  int dayStamp = 0;  // of the day that it belongs to
};

// What never changes about a slot.
struct VideoSlot {
  const char* id;
  int claims, videosPerClaim;
  services::VideoPosOls placement;
  rewards::Rewards least, most;  // the amounts are drawn between the two
  ConsumeGemPos reason = ConsumeGemPos::NONE;

  rewards::Rewards Draw() const;
};

class DailyVideoManager : public DayKeeper<DailyVideoManager> {
 public:
  DailyVideo dailyVideo;
  bool isDailyVideoAvail = false;  // the state is loaded
  engine::Event<bool> handleDailyVideoWatchAvail;
  engine::Event<> changed;

  static const std::vector<VideoSlot>& Slots();
  DailyVideoElem& Elem(int slot) { return dailyVideo.dictDailyVideos[Slots().at(slot).id]; }
  int GetSecondsRemain(int slot) { return Elem(slot).GetSecondsRemain(); }
  int GetVideoWatchedTimeLine(int slot) { return Elem(slot).videoWatchedTimeLine; }
  int GetCurrentRewardTime(int slot) { return Elem(slot).rewardTime; }
  int GetLimitRewardTime(int slot) { return Elem(slot).limitRewardTime; }
  int GetLimitVideoByDay(int slot) { return Elem(slot).videoLimitDay; }
  int GetVideoWatchedByDay(int slot) { return Elem(slot).videoWatchedByDay; }
  int GetVideoReq(int slot) { return Elem(slot).videoReq; }
  bool isGetWatchAvail() const;  // some slot can be watched now, if there is an ad

  void WatchVideo(int slot);
  void AddVideoWatched(int slot);
  void onClaim(int slot);
  void ClaimProgress(int milestone);

  void Init() override { After(0.2f, &DailyVideoManager::Load); }
  void Load();
  void UserLogOutEvent() override;
  void CheckVideoAvail();

 private:
  void Save();
};

}  // namespace game::shop
