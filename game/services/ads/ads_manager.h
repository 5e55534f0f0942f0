// Videos for rewards. One rewarded ad is kept loaded, and one interstitial to stand in for it.
//
//   AdsManager::Instance()->ShowVideoAds(VideoPosOls::Spin, {this, &Wheel::SpinForFree});
//
// The action runs once, after the ad has closed and the game goes on; not at all if no ad was loaded or a
// rewarded one was broken off. Whoever has bought "NoAds" gets it at once. Nobody is told that no ad was
// loaded: a button greys itself or has words for it. The chapter mode asks through ChapterAdsManager.
#pragma once

#include "engine/event/token.h"
#include "engine/platform/ads.h"
#include "game/core/singletons.h"
#include "game/services/ads/placements.h"

namespace game::services {

class AdsManager : public TSingleton<AdsManager> {
 public:
  static constexpr float kLongestAd = 120;  // real seconds, after which a silent ad stops holding the game

  engine::Event<> handleVideoAvail;       // IsRewardVideoAvailable may have changed
  engine::Event<> handleWatchDailyVideo;  // never raised
  engine::Event<> lacking;                // a video was asked for, and none is loaded

  void ShowVideoAds(VideoPosOls placement, engine::Callback<> action = {});
  bool IsRewardVideoAvailable() const;  // an ad is loaded, or none is needed
  bool ShowingAd() const { return showingAd; }

  struct Request {
    std::string placement;
    engine::Callback<> action;
    engine::Callback<engine::AdKind> watched = {};  // before the action, if there was an ad
  };
  // Returns the kind of ad that it shows. A request while an ad is on the screen is dropped.
  std::optional<engine::AdKind> Show(Request request);

  void Start() override { Run(Open()); }

 private:
  engine::Routine Open();
  void LoadRewarded();
  void LoadInterstitial();
  void Told(engine::AdKind kind, engine::AdNews news);
  void ToldOfRewarded(engine::AdNews news);
  void ToldOfInterstitial(engine::AdNews news);
  void EndShowing();
  void Finish(engine::AdKind kind, bool isEarned);

  std::optional<Request> pending;
  bool showingAd = false, isRewarded = false;
  int retryLoadVid = 0, retryLoadInt = 0;  // requests and failures since the last ad that loaded
  engine::Token freeze, silence;
};

}  // namespace game::services
