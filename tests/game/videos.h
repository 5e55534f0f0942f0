// Watching a rewarded video in a test by touch.
#pragma once

#include "game/services/ads/ads_manager.h"
#include "tests/game/driver.h"

namespace game {

// Taps the button once a video is loaded, and waits until that has played.
inline void WatchVideo(Driver& ui, const std::string& button,
                       Driver::Where where = Driver::Where::current()) {
  const services::AdsManager& ads = *services::AdsManager::Instance();
  ASSERT_TRUE(ui.Until([&] { return ads.IsRewardVideoAvailable(); }));
  ui.Tap(button, where);
  ASSERT_TRUE(ui.Until([&] { return !ads.ShowingAd(); }, 20));
  ui.Seconds(0.2f);
}

}  // namespace game
