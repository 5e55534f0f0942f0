// The chat's channels. The sender of a message is always the account of the session that posts it.
#include "standin/server/handlers.h"
#include "standin/server/messages/friends.h"

namespace standin {
namespace {
using protocol::ChatUserData;
using ChatLines = std::vector<ChatUserData>;

struct ChatRooms {
  ChatLines world;
  engine::OrderedMap<std::string, ChatLines> countries;
  KEPT("chat", world, countries);
};
struct ChatPresence {
  bool listens = false;  // the chat is open
  // The same name as the rooms' does not clash: this is kept with each account, the rooms in the
  // server's shared data.
  KEPT("chat", listens);
};

// A channel that nobody has opened yet begins with a talk of made-up players.
ChatLines& ChatRoom(Context& c, bool ofCountry) {
  static const std::vector<const char*> inWorld{
      "Finally cleared stage 40 on hard :D",
      "Congrats! Which ship did you take?",
      "The third one, with the shield drone. Save your bomb for the last wave ;)",
      "I keep flying into those lasers :'(",
      "Watch the warning lanes, and move late",
      "Looking for friends who send energy every day (heart)",
      "Add me, I always send back (energy)"};
  static const std::vector<const char*> inCountry{"Good to see pilots from home :)",
                                                  "Let's push our flag up the board (trophy)",
                                                  "Three stars on every stage first (star)"};
  ChatRooms& rooms = c.Shared<ChatRooms>();
  ChatLines& lines = ofCountry ? rooms.countries[c.account.country] : rooms.world;
  // Lines are added but not emptied out again, so a room gets its opening talk once.
  if (!lines.empty()) return lines;
  const std::vector<MadeUpPlayer> players = MadeUpPlayers(c);
  const auto& talk = ofCountry ? inCountry : inWorld;
  for (int i = 0; i < std::ssize(talk); ++i) {
    // The world's speakers are players 0, 5, 0, 15, 20, 25 and 30, the third line being the first
    // speaker's answer; a country's are 1, 4 and 7. MadeUpPlayers must therefore give at least 31.
    const MadeUpPlayer& who = players[ofCountry ? 1 + 3 * i : i == 2 ? 0 : 5 * i];
    // Lines come in threes, 25 seconds apart with a longer pause between the groups: 1500, 1475,
    // 1450, then 1025, 1000, 975, then 550 seconds ago.
    const int64_t secondsAgo = 1500 - i / 3 * 400 - i * 25;
    lines.push_back(
        {protocol::kChatText, who.id, who.name, who.avatar, talk[i], UnixNow(c) - secondsAgo * 1000});
  }
  return lines;
}

template <class Post>
ChatUserData SignedPost(const Context& c, const Post& post) {
  // A code point takes at most four bytes in UTF-8.
  constexpr size_t kMostBytes = 4 * protocol::kLongestChatText;
  Require(post.i == protocol::kChatText || post.i == protocol::kChatInvitation, Status::InvalidParam);
  const std::string text = FirstCharacters(post.m, protocol::kLongestChatText);
  Require(!text.empty() && text.size() <= kMostBytes, Status::InvalidParam);
  // The name and picture come from the account; of the post, only the kind and the text are used.
  const PublicPlayer who = PublicFace(c.account);
  return {post.i, who.id, who.name, who.avatar, text, UnixNow(c)};
}

void AddChatLine(ChatLines& lines, const ChatUserData& line) {
  constexpr size_t kLinesKept = 300;
  lines.push_back(line);
  // The 301st line pushes out the oldest.
  if (lines.size() > kLinesKept) lines.erase(lines.begin());
}

template <class Post>
void Broadcast(Context& c, const Post& post, bool ofCountry) {
  const ChatUserData line = SignedPost(c, post);
  // ChatRoom comes first, so a new room has its opening talk before this line.
  AddChatLine(ChatRoom(c, ofCountry), line);
  for (const auto& [id, other] : c.Everybody().All()) {
    if (id == c.account.id || (ofCountry && other.country != c.account.country)) continue;
    // Peek reads without opening a copy to be changed, so a post does not touch the account of
    // each listener.
    if (Context::Peek<ChatPresence>(other).listens) c.Push<Post>(id, line);
  }
}

const Answer<protocol::JoinChat> chatJoined([](Context& c, const auto&) {
  c.Kept<ChatPresence>().listens = true;
});
const Answer<protocol::LeaveChat> chatLeft([](Context& c, const auto&) {
  c.Kept<ChatPresence>().listens = false;
});

const Answer<protocol::GetGlobalChatHistory> worldHistory([](Context& c, const auto&) {
  // Reading can also change something: the first reader of an empty room fills it.
  return protocol::GetAllChat{ChatRoom(c, false)};
});
const Answer<protocol::GetCountryChatHistory> countryHistory([](Context& c, const auto&) {
  return protocol::GetAllChat{ChatRoom(c, true)};
});
const Answer<protocol::GetFriendChatHistory> friendHistory([](Context& c, const auto& asked) {
  Friendship& own = FriendshipWith(c, asked.u);
  // Asking for the history counts as having read it.
  own.unread = false;
  return protocol::GetAllChatFriend{own.messages, asked.u};
});

const Answer<protocol::GlobalMsg> worldPost([](Context& c, const auto& post) { Broadcast(c, post, false); });
const Answer<protocol::CountryMsg> countryPost([](Context& c, const auto& post) {
  Broadcast(c, post, true);
});
const Answer<protocol::FriendMsg> friendPost([](Context& c, const auto& post) {
  const ChatUserData line = SignedPost(c, post);
  Friendship& own = FriendshipWith(c, post.u);
  // Each side of a friendship has its own list with its own limit, so the line is added to both.
  AddChatLine(own.messages, line);
  own.unread = false;
  // Without a record on the other side, the line stays in the sender's list and nothing is pushed.
  if (Friendship* theirs = FriendsSide(c, post.u)) {
    AddChatLine(theirs->messages, line);
    theirs->unread = true;
    c.Push<protocol::FriendMsg>(post.u, line);
  }
});

}  // namespace
}  // namespace standin
