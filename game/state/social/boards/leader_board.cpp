/*
 * Asks the server for the leader board, of everyone or of the player's country, and turns the
 * reply into rows for display. BoardFrom reads each row separately and finds the player's own row
 * among them, or builds one from local progress and the rank and score in the reply.
 */
#include "game/state/social/boards/leader_board.h"

#include "game/data/account/account_information.h"
#include "game/state/progress/level_data_runtime.h"
#include "game/state/progress/player_level.h"
#include "game/state/social/chat/player_texts.h"
#include "game/state/social/profile/player_profile.h"

namespace game::social {
namespace {

// The reply with its rows left unread, so that a bad one does not cost the whole board.
struct RawBoard {
  std::vector<Json> arr;
  // The player's own rank and score, used when `arr` has no row of his.
  int rank = 0, sc = 0;
  FIELDS(arr, rank, sc);
};

// Empty if the JSON does not fit the record; the reason is logged, and the caller goes on without
// it.
template <class Record>
std::optional<Record> ReadOfBoard(const Json& json) {
  try {
    return protocol::Read<Record>(json);
  } catch (const engine::JsonError& why) {
    LogUnreadable(protocol::LeaderBoardReq::kCode, why);
    return {};
  }
}

// Asks for one character more than fits, to learn whether anything was cut. A name of exactly
// kLongestName characters stays whole; a longer one is cut to that length and gets the dots.
std::string NameOnBoard(const std::string& name, const std::string& id) {
  const std::string whole = PlayerName(name, id, kLongestName + 1), cut = CleanText(whole, kLongestName);
  return cut == whole ? cut : cut + "...";
}

// Negative numbers from the server become 0, and texts are cleaned before they are shown.
BoardRow BoardRowOf(const protocol::LeaderBoardElem& entry, int rank) {
  return {.id = entry.id,
          .name = NameOnBoard(entry.n, entry.id),
          .country = CleanText(entry.cc),
          .rank = std::max(rank, 0),
          .level = std::max(entry.lv, 0),
          .stage = StagesPassedBefore(entry.w),
          .stars = std::max(entry.str, 0),
          .score = std::max(entry.sc, 0),
          .avatar = entry.a,
          .isMe = entry.id == AccountInfomation::CurrentID()};
}

protocol::LeaderBoardElem OwnBoardEntry(int score) {
  protocol::LeaderBoardElem own;
  own.id = AccountInfomation::CurrentID();
  own.n = AccountInfomation::Username();
  own.cc = AccountInfomation::Country();
  own.lv = progress::PlayerLevelAndExpManager::GetCurrentLevel();
  own.w = progress::LevelDataRuntime::MaxLevelNormal();
  own.str = progress::LevelDataRuntime::StarTotal();
  own.sc = score;
  return own;
}

}  // namespace

Asked<protocol::LeaderBoardReq> CreateReadLB(Overlay overlay) {
  return Ask(protocol::LeaderBoardReq{}, overlay);
}

Asked<protocol::LeaderBoardReq> CreateReadLBByCC(Overlay overlay) {
  return Ask(protocol::LeaderBoardReq{AccountInfomation::Country()}, overlay);
}

LeaderBoard BoardFrom(const Json& reply) {
  // An unreadable reply counts as an empty board, with rank 0 and score 0 for the player.
  const RawBoard raw = ReadOfBoard<RawBoard>(reply).value_or(RawBoard());
  LeaderBoard board;
  // The rank is the place in the reply, counted before bad rows are dropped. If the second of
  // three can't be read, the others keep ranks 1 and 3.
  for (int place = 0; place < std::ssize(raw.arr); ++place) {
    if (const auto entry = ReadOfBoard<protocol::LeaderBoardElem>(raw.arr[place]))
      board.rows.push_back(BoardRowOf(*entry, place + 1));
  }
  const auto listed = std::ranges::find(board.rows, true, &BoardRow::isMe);
  board.isMeOnList = listed != board.rows.end();
  // A listed player gets a copy of his row. Otherwise, with rank 250 and score 900 in the reply,
  // his row shows those two, and level, stage and stars come from this device.
  board.own = board.isMeOnList ? *listed : BoardRowOf(OwnBoardEntry(raw.sc), raw.rank);
  return board;
}

}  // namespace game::social
