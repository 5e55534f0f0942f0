// The chapter mode's videos: the ads of AdsManager, under its own placements and reported to its own
// analytics.
//
//   ChapterAdsManager::Instance()->ShowVideoAds(VideoPos::RerollSkill, {this, &Offer::Reroll});
#pragma once

#include "game/services/ads/ads_manager.h"

namespace game::services {

class ChapterAdsManager : public TSingleton<ChapterAdsManager> {
 public:
  void ShowVideoAds(VideoPos placement, engine::Callback<> action);
  bool IsRewardVideoAvailable() const { return AdsManager::Instance()->IsRewardVideoAvailable(); }
  bool ShowingAd() const { return AdsManager::Instance()->ShowingAd(); }
  engine::Event<>& handleVideoAvail() const { return AdsManager::Instance()->handleVideoAvail; }

  void Start() override { AdsManager::Instance(); }  // so that ads are loaded before the first is asked for
};

}  // namespace game::services
