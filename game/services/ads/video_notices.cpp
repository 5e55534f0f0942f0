/*
 * Decides on the badges from ad availability and the account's day note.
 */
#include "game/services/ads/video_notices.h"

#include "game/data/account/account_helpers.h"
#include "game/services/ads/ads_manager.h"

namespace game::services {

bool isGetNotiDailyVideo() { return AdsManager::Instance()->IsRewardVideoAvailable(); }

// Once today is noted under kGoldVideoDay, a loaded video no longer brings the badge.
bool isGetNotiGoldShop() {
  return AdsManager::Instance()->IsRewardVideoAvailable() && !TimeExtension::IsNotedToday(kGoldVideoDay);
}

bool isGetNotiInAppResource() { return isGetNotiDailyVideo() || isGetNotiGoldShop(); }

}  // namespace game::services
