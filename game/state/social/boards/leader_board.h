// The campaign leaderboard of the world or of the player's country, ready to be shown.
#pragma once

#include "game/net/session/ask.h"
#include "protocol/messages/leader_board.h"

namespace game::social {

struct BoardRow {
  std::string id, name, country;
  int rank = 0, level = 0, stage = 0, stars = 0, score = 0, avatar = 0;
  bool isMe = false;
};

struct LeaderBoard {
  std::vector<BoardRow> rows;
  BoardRow own;  // from the rows, or else from the account
  bool isMeOnList = false;
};

Asked<protocol::LeaderBoardReq> CreateReadLB(Overlay overlay = Overlay::Shown);
Asked<protocol::LeaderBoardReq> CreateReadLBByCC(Overlay overlay = Overlay::Shown);
LeaderBoard BoardFrom(const engine::Json& reply);  // a row that can't be read is dropped

}  // namespace game::social
