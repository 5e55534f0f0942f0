// Values of the account that begin anew each day, on whichever device the day is played first.
//
// Each is set when its day begins, and counted by changes from then on. So a day that two devices have begun
// has the counts of both: the second beginning is dropped, and what was counted after it stays.
#pragma once

#include "engine/event/event.h"
#include "engine/value/date_time.h"
#include "game/data/account/changes.h"

namespace game {

// The day that the account plays: the last one that was begun, on any device, as long as it goes on.
engine::DateTime AccountDay();

// What a day begins with.
inline constexpr int kSweepsADay = 5;  // and as many for a video
inline constexpr int kEndGameSpinsADay = 10;

bool IsDaily(const Change& change);

// Changes what is left of a day's allowance. A missing number stands for all of it.
void ChangeAllowance(const std::string& key, int change, int allowance);

// Whether no reset begins this value anew: the day for which it counts is noted with it. Once that day is
// over, it counts for nothing, and may differ from the server's.
bool NotesItsDay(std::string_view key);
// Forgets such values that the server has not confirmed, as their day is over. Told now, they would replace
// what another device has used today. The other daily values are dropped by JoinDay().
void DropWhatNotesItsDay();

// Another device has begun a later day. What this one has counted and not told is dropped next.
engine::Event<>& DayOverElsewhere();

// The server has told these values, which the account takes over next. What this device has counted and not
// told is fitted to them.
void JoinDay(const Json& numbers, const Json& texts);

}  // namespace game
