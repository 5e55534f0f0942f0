/*
 * Takes one reward request at a time through an ad. Show stores the request in pending and starts
 * the ad; the service's news arrives in Told, which hands it on by kind, and ShowFailed or Closed
 * leads to Finish, where the request is paid or dropped. The retry counts set the waits between
 * loads and also tell whether the other kind is loaded. Loading begins once Open has had a good
 * answer.
 */
#include "game/services/ads/ads_manager.h"

#include "engine/platform/device.h"
#include "engine/sound/sounds.h"
#include "game/data/account/data_manager.h"
#include "game/data/deeds.h"
#include "game/data/settings.h"

namespace game::services {

using engine::AdKind;
using engine::AdNews;
using engine::Ads;
using engine::TimeKind;

DESCRIBE(AdsManager);

namespace {

// Doubles with each try up to a ceiling: 1 try gives 2 seconds, 3 give 8, and 6 or more give 64.
float BackOffSeconds(int tries) { return static_cast<float>(1 << std::min(6, tries)); }

void GrantReward(const AdsManager::Request& request) {
  // The action runs first, so whoever hears the deed finds the reward already given.
  request.action();
  deeds::Raise(deeds::VideoWatched{request.placement});
}

}  // namespace

// --- Loading ---

engine::Routine AdsManager::Open() {
  const Settings& settings = TheSettings();
  const engine::Answer<bool> opened = Ads::Get().Open({.key = settings.adsKey,
                                                       .rewardedUnit = settings.adsRVId,
                                                       .interstitialUnit = settings.adsIntId,
                                                       .userId = engine::Device::Get().id});
  engine::LogInfo("==Init AdsManager Done==");
  if (!co_await opened || !*opened) co_return;
  engine::LogInfo("ADS:Initialized");
  // Listening starts before the first loads, so that their news is not missed.
  Ads::Get().told.Add(this, &AdsManager::Told);
  LoadRewarded();
  LoadInterstitial();
}

void AdsManager::LoadRewarded() {
  ++retryLoadVid;
  Ads::Get().Load(AdKind::Rewarded);
}

void AdsManager::LoadInterstitial() {
  ++retryLoadInt;
  Ads::Get().Load(AdKind::Interstitial);
}

static bool HasBoughtNoAds() { return DataManager::GetDataInt("NoAds") != 0; }

bool AdsManager::IsRewardVideoAvailable() const {
  return HasBoughtNoAds() || Ads::Get().IsLoaded(AdKind::Rewarded) ||
         Ads::Get().IsLoaded(AdKind::Interstitial);
}

// --- Showing ---

void AdsManager::ShowVideoAds(VideoPosOls placement, engine::Callback<> action) {
  Show({.placement = engine::NameOf(placement), .action = std::move(action)});
}

std::optional<AdKind> AdsManager::Show(Request request) {
  if (showingAd) return {};
  if (HasBoughtNoAds()) {
    GrantReward(request);
    return {};
  }
  if (!IsRewardVideoAvailable()) {
    engine::LogInfo("ADS:Show not avail! " + request.placement);
    lacking.Raise();
    return {};
  }
  const AdKind kind = Ads::Get().IsLoaded(AdKind::Rewarded) ? AdKind::Rewarded : AdKind::Interstitial;
  pending = std::move(request);
  // The state is set before the ad starts, since its news relies on pending and showingAd.
  showingAd = true;
  isRewarded = false;
  // Real time, because the ad stops the game's clock. Running out frees the game but leaves
  // pending, so a late Closed can still pay.
  After(kLongestAd, &AdsManager::EndShowing, TimeKind::Real);
  Ads::Get().Show(kind, pending->placement);
  return kind;
}

void AdsManager::EndShowing() {
  // Otherwise this ad's timer could cut short the next one.
  Cancel(&AdsManager::EndShowing);
  showingAd = false;
  freeze.End();
  silence.End();
}

void AdsManager::Finish(AdKind kind, bool isEarned) {
  EndShowing();
  // Emptying pending before the action runs lets that action ask for another ad, and keeps a
  // second Closed from paying twice.
  if (const std::optional<Request> request = std::exchange(pending, {}); request && isEarned) {
    request->watched(kind);
    GrantReward(*request);
    engine::LogInfo("ADS:Show ADS DONE! " + request->placement);
  }
  handleVideoAvail.Raise();
}

// --- What the ad service tells ---

void AdsManager::Told(AdKind kind, AdNews news) {
  if (news == AdNews::Shown && showingAd) freeze = engine::Time().scale.Ask(0);
  kind == AdKind::Rewarded ? ToldOfRewarded(news) : ToldOfInterstitial(news);
}

void AdsManager::ToldOfRewarded(AdNews news) {
  switch (news) {
    case AdNews::Loaded:
      retryLoadVid = 0;
      // A nonzero count means that no interstitial is loaded, so availability has just changed.
      if (retryLoadInt != 0) handleVideoAvail.Raise();
      break;
    case AdNews::LoadFailed:
      // The count rises at the request and again here, so from a fresh start the waits are 4, 16
      // and then 64 seconds.
      After(BackOffSeconds(++retryLoadVid), &AdsManager::LoadRewarded, TimeKind::Real);
      handleVideoAvail.Raise();
      break;
    case AdNews::Shown:
      isRewarded = false;
      engine::LogInfo("ADS:RewardedVideoAdOpenedEvent");
      break;
    case AdNews::Rewarded:
    case AdNews::RevenuePaid:  // the game was paid for it, so the player is too
      isRewarded = true;
      break;
    case AdNews::ShowFailed:
    case AdNews::Closed:
      LoadRewarded();
      Finish(AdKind::Rewarded, news == AdNews::Closed && isRewarded);
      break;
  }
}

void AdsManager::ToldOfInterstitial(AdNews news) {
  switch (news) {
    case AdNews::Loaded:
      retryLoadInt = 0;
      if (retryLoadVid != 0) handleVideoAvail.Raise();
      break;
    case AdNews::LoadFailed:
      ++retryLoadInt;
      After(1, &AdsManager::LoadInterstitial, TimeKind::Real);
      break;
    case AdNews::Shown:
      if (showingAd) silence = engine::Sounds::Made().paused.Ask();
      break;
    case AdNews::Rewarded:
    case AdNews::RevenuePaid:
      break;
    case AdNews::ShowFailed:
      // Loading had set the count back to 0, so this wait is normally 1 second.
      After(BackOffSeconds(retryLoadInt), &AdsManager::LoadInterstitial, TimeKind::Real);
      Finish(AdKind::Interstitial, false);
      break;
    case AdNews::Closed:  // it earns the reward however soon it was closed
      LoadInterstitial();
      Finish(AdKind::Interstitial, true);
      break;
  }
}

}  // namespace game::services
