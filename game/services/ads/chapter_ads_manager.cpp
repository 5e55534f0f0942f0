/*
 * Passes the chapter mode's requests to AdsManager and reports the click, the kind of ad shown and
 * the kind that earned its reward.
 */
#include "game/services/ads/chapter_ads_manager.h"

#include "game/services/analytics/chapter_tracking_manager.h"

namespace game::services {

DESCRIBE(ChapterAdsManager);

void ChapterAdsManager::ShowVideoAds(VideoPos placement, engine::Callback<> action) {
  using engine::AdKind;
  const engine::Ref<ChapterTrackingManager> tracking = ChapterTrackingManager::Instance();
  const auto watched = [tracking, placement](AdKind kind) {
    kind == AdKind::Rewarded ? tracking->Video_Watched(placement) : tracking->Inter_Watched(placement);
  };
  tracking->Video_Click(placement);
  const std::optional<AdKind> shown = AdsManager::Instance()->Show(
      {.placement = engine::NameOf(placement), .action = std::move(action), .watched = {this, watched}});
  // Show returns nothing if the request was dropped, found no ad or was granted through NoAds;
  // then the click alone is reported.
  if (shown == AdKind::Rewarded) tracking->Video_Show(placement);
  if (shown == AdKind::Interstitial) tracking->Inter_Show(placement);
}

}  // namespace game::services
