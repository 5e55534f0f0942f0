// The campaign leaderboard, as it answers a LeaderBoardReq.
#pragma once

#include "protocol/messages/profile.h"

namespace protocol {

struct LeaderBoardElem {
  std::string cc;
  int str = 0, sc = 0, a = 0;  // stars, score, avatar
  int64_t ti = 0;
  int w = 0, lv = 0;  // the next stage to play, account level
  std::string id;
  int cp = 0, fS = 0;
  std::vector<int> sp;
  std::string n;
  FIELDS(cc, str, sc, a, ti, w, lv, id, cp, fS, sp, n);
};

struct LeaderBoardContent {
  std::vector<LeaderBoardElem> arr;  // best first
  int rank = 0, sc = 0;              // of whoever asked
  FIELDS(arr, rank, sc);
};

}  // namespace protocol
