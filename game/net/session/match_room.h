// What the session and the scene router ask of the arena above them, which sets these once somebody has
// logged in.
#pragma once

namespace game {

struct MatchRoom {
  // While the player is in a room, its ping replaces the session's ping and check for silence.
  bool (*isActive)() = [] { return false; };
  bool (*isUndecided)() = [] { return false; };  // the room has yet to tell the result of its match
  void (*tick)() = nullptr;                      // every tick, while that is so and the session is ready
  void (*rejoin)() = nullptr;                    // leads back into the battle that the login has reported
  void (*leaveLobby)() = [] {};                  // before each change of scene but that into the battle
};

inline constinit MatchRoom theMatchRoom;

}  // namespace game
