// The arena's rooms, as the session and tests see them.
//
// Two players, a countdown, five minutes. Whoever loses the last ship, leaves, or stays away for 30 seconds
// has lost; at the clock's end the higher wave wins, then more health. In a public room to which nobody else
// comes, a scripted opponent plays.
#pragma once

#include "protocol/messages/pvp_match.h"
#include "standin/server/context.h"

namespace standin::arena {

// In seconds.
inline constexpr double kWaitForPlayers = 4, kCountdown = 4, kReady = 1, kMatch = 303, kLongestAbsence = 30;

// These refuse with RoomFailure where there is no such room.
void Join(Context& c, const protocol::JoinPvPRoom& join);
void CreatePrivate(Context& c, const protocol::JoinPvPRoom& join);
void Command(Context& c, const protocol::PvPCommand& command);

void LoseConnection(Context& c);  // the player is away until they say "rc"
bool IsInBattle(Context& c);      // or has yet to hear how it ended

}  // namespace standin::arena
