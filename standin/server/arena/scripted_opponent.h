// The opponent who plays when nobody else comes. It fights no enemies: it speaks to the room as a player of
// middling skill would, who gets through some eighteen waves and loses a ship or two. It has the second seat.
#pragma once

#include "standin/server/arena/room.h"

namespace standin::arena {

Seat ScriptedSeat(Context& c, const Seat& against);  // about as strong
void StartScript(Context& c, Room& room);
void HitScriptWithCard(Context& c, Room& room, const std::string& card);  // a buff does nothing to it

}  // namespace standin::arena
