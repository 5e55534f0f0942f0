#include "game/services/ads/video_notices.h"

#include "game/core/time/network_clock.h"
#include "game/data/account/data_manager.h"
#include "game/services/ads/ads_manager.h"

namespace game::services {

bool isGetNotiDailyVideo() { return AdsManager::Instance()->IsRewardVideoAvailable(); }

bool isGetNotiGoldShop() {
  return AdsManager::Instance()->IsRewardVideoAvailable() &&
         DataManager::GetDataInt(kGoldVideoDay, -1) != TimeFromToGoogle::Instance()->Today().DayOfYear();
}

bool isGetNotiInAppResource() { return isGetNotiDailyVideo() || isGetNotiGoldShop(); }

}  // namespace game::services
