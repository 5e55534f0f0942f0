// Gives the running game's account a past in the arena.
#pragma once

#include "standin/server/messages/arena_season.h"
#include "tests/game/online.h"

// The wins come first.
inline void PlayArena(TestServer& server, int wins, int losses) {
  server.AsPlayer([&](standin::Context& c) {
    for (int match = 0; match < wins + losses; ++match)
      standin::RecordArenaResult(c, c.account.id, match < wins, c.now);
  });
}
