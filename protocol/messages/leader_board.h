// The campaign leaderboard, as it answers a LeaderBoardReq.
#pragma once

#include "protocol/messages/profile.h"

namespace protocol {

struct LeaderBoardElem {
  std::string cc;              // country
  int str = 0, sc = 0, a = 0;  // stars, score, avatar
  int64_t ti = 0;              // unused
  int w = 0, lv = 0;           // the next stage to play, account level
  std::string id;              // the account's
  int cp = 0, fS = 0;          // combat power, the favorite ship's index
  std::vector<int> sp;         // every ship's level
  std::string n;               // name
  FIELDS(cc, str, sc, a, ti, w, lv, id, cp, fS, sp, n);
};

struct LeaderBoardContent {
  std::vector<LeaderBoardElem> arr;  // best first
  int rank = 0, sc = 0;              // rank and score of whoever asked
  FIELDS(arr, rank, sc);
};

}  // namespace protocol
