// More energy for the fleet: for gems, or for a video every five minutes.
#pragma once

namespace game::shop::EnergyRefill {

constexpr int kByGems = 100, kByVideo = 20;
constexpr int kVideoPause = 300;  // seconds

bool BuyWithGems(int price);  // false, and nothing changes, with too few
void GrantForVideo();
bool HasWatchedVideo();
int SecondsToVideo();  // 0 or less: the pause is over

}  // namespace game::shop::EnergyRefill
