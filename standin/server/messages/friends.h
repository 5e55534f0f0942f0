// What the server keeps of a player's friends.
#pragma once

#include "protocol/messages/chat.h"
#include "standin/server/messages/players.h"

namespace standin {

// One side of a friendship. Days are those of Context::Today.
struct Friendship {
  int giftedOn = 0, receivedOn = 0;
  bool giftWaits = false, unread = false;
  std::vector<protocol::ChatUserData> messages;  // each side has a copy, so nobody reads another's record
  FIELDS(giftedOn, receivedOn, giftWaits, unread, messages);
};

struct FriendCircle {
  engine::OrderedMap<std::string, Friendship> friends;              // by id
  std::vector<std::string> requests = {"90014", "90027", "90035"};  // at first, of made-up players
  int64_t seen = 0;                                                 // last time here, in Unix milliseconds
  KEPT("friends", friends, requests, seen);
};

int64_t UnixNow(const Context& c);  // milliseconds
// The asking player's side; refuses the request if that is no friend.
Friendship& FriendshipWith(Context& c, const std::string& id);
// The friend's side; none if that is a made-up player or an account that is gone.
Friendship* FriendsSide(Context& c, const std::string& id);

}  // namespace standin
