// Values of the account that begin anew each day, on whichever device the day is played first.
#pragma once

#include "game/data/account/changes.h"

namespace game {

// What a day begins with.
inline constexpr int kSweepsADay = 5;  // and as many for a video
inline constexpr int kEndGameSpinsADay = 10;

bool IsDaily(const Change& change);

// The server has told these values. If another device has begun today too, what was counted here comes on top
// of its counts. If it has begun a later day, what was counted here is over.
void JoinDay(const Json& numbers, const Json& texts);

}  // namespace game
