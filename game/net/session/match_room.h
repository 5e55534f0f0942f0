// What the session and the scene router ask of the arena above them, which sets these once.
#pragma once

namespace game {

struct MatchRoom {
  // While the player is in a room, its ping replaces the session's ping and check for silence.
  bool (*isActive)() = [] { return false; };
  void (*tick)() = [] {};  // every tick, while that is so and the session is ready
  // Leads back into the battle that the login has reported; false in a program without the arena.
  bool (*rejoin)() = [] { return false; };
};

inline constinit MatchRoom theMatchRoom;

}  // namespace game
