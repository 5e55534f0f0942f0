// Whether a menu should show a badge because a video with a reward is waiting.
#pragma once

namespace game::services {

// The account's number for the day of the year on which the gold shop's video was last watched.
inline constexpr char kGoldVideoDay[] = "ltwvggs";

bool isGetNotiDailyVideo();
bool isGetNotiGoldShop();       // once a day
bool isGetNotiInAppResource();  // either of them

}  // namespace game::services
