// Players' public profiles and the leaderboard.
#pragma once

#include "protocol/message.h"

namespace protocol {

struct RequestPushProfiler {
  int lv = 0, w = 0, str = 0, cp = 0;   // account level, the next stage, stars, always 0
  std::vector<int> sp;                  // every ship's level
  int a = 0, fS = 0;                    // avatar, the favorite ship's index
  std::optional<std::vector<int>> cpS;  // never sent
  std::vector<int> dr, drE;             // every drone's level; the drones equipped on each ship
  REQUEST("@", kFlat, Nothing, lv, w, str, cp, sp, a, fS, cpS, dr, drE);
};

struct ReadProfileResp {
  std::string cc, str, sc;  // country; stars and score, as text like all numbers of this record but `a`, `fS`
  int a = 0;                // avatar
  std::string ti, w, rank, lv;   // unused, the next stage, rank in the world, account level
  std::string id, cp, n, rankC;  // account id, combat power, name, rank in the country
  int fS = 0;                    // the favorite ship's index
  std::vector<int> sp, cpS;      // each ship's level and combat power
  std::vector<int> dr, drE;      // as in RequestPushProfiler
  FIELDS(cc, str, sc, a, ti, w, rank, lv, id, cp, n, rankC, fS, sp, cpS, dr, drE);
};
struct ReadProfileReq {
  std::string k;  // whose
  REQUEST("$", kFlat, ReadProfileResp, k);
};

// The leaderboard's dialog reads the reply itself.
struct LeaderBoardReq {
  std::optional<std::string> cc;  // of one country; without it, of the world
  REQUEST("#", kFlat, Json, cc);
};

}  // namespace protocol
