// Friend requests, the friend list and gifts of energy. Made-up players accept at once and give daily.
#include "standin/server/messages/friends.h"

#include "standin/server/handlers.h"

namespace standin {

int64_t UnixNow(const Context& c) { return c.now.ToUnix() * 1000; }

// Returns a reference into the kept record, so changes made through it stay.
Friendship& FriendshipWith(Context& c, const std::string& id) {
  Friendship* found = c.Kept<FriendCircle>().friends.Find(id);
  Require(found, Status::PermissionDenied);
  return *found;
}

// The account is looked up first, so that no record is asked for under the id of a made-up player.
// The result is also null if the other side has no such friendship.
Friendship* FriendsSide(Context& c, const std::string& id) {
  return c.Everybody().Find(id) ? c.Kept<FriendCircle>(id).friends.Find(c.account.id) : nullptr;
}

namespace {
using protocol::Relation;

// Looks at the player's own record first, then at the other's requests. Friendship comes before
// any request, and if each has asked the other, HasInvited wins. A made-up player has no account,
// so he can never be Invited.
Relation RelationTo(const Context& c, const std::string& id) {
  const FriendCircle own = Context::Peek<FriendCircle>(c.account);
  if (own.friends.Find(id)) return Relation::Friends;
  if (std::ranges::count(own.requests, id)) return Relation::HasInvited;
  const Account* other = c.Everybody().Find(id);
  const bool isAsked =
      other && std::ranges::count(Context::Peek<FriendCircle>(*other).requests, c.account.id);
  return isAsked ? Relation::Invited : Relation::None;
}

// Writes both sides and drops the requests between them. It starts each friendship empty, so
// calling it for existing friends would wipe their messages and gift days; callers check
// RelationTo first.
void Befriend(Context& c, const std::string& id) {
  const auto add = [](FriendCircle& circle, const std::string& other) {
    std::erase(circle.requests, other);
    circle.friends[other] = {};
  };
  add(c.Kept<FriendCircle>(), id);
  if (c.Everybody().Find(id)) add(c.Kept<FriendCircle>(id), c.account.id);
}

std::string OfflineTime(const Context& c, const std::string& id) {
  constexpr int kHour = 60, kDay = 24 * kHour, kLongAgo = 30 * kDay;
  int64_t minutes = 0;
  // Made-up players with an odd index are online, shown by an empty text. The others were here
  // index squared minutes ago: 6 gives 36-m, and 40 gives 1600 minutes, so 1-d.
  if (const auto madeUp = FindMadeUp(c, id)) {
    if (madeUp->index % 2) return "";
    minutes = madeUp->index * madeUp->index;
  } else {
    if (c.IsOnline(id)) return "";
    // The other player must have an account here; friendList makes sure of it by skipping those
    // whom FindPlayer does not know. Somebody never seen has 0 and so counts as long gone.
    minutes = (UnixNow(c) - Context::Peek<FriendCircle>(*c.Everybody().Find(id)).seen) / 60'000;
  }
  // From the longest span down, each rounded down: 90 minutes give 1-h. Less than a minute still
  // shows as 1-m.
  if (minutes >= kLongAgo) return "1-a";
  if (minutes >= kDay) return std::to_string(minutes / kDay) + "-d";
  if (minutes >= kHour) return std::to_string(minutes / kHour) + "-h";
  return std::to_string(std::max<int64_t>(minutes, 1)) + "-m";
}

const Answer<protocol::GetFriendList> friendList([](Context& c, const auto&) {
  FriendCircle& circle = c.Kept<FriendCircle>();
  circle.seen = UnixNow(c);
  protocol::FriendInfoArray list;
  for (auto& [id, own] : circle.friends) {
    const std::optional<PublicPlayer> who = FindPlayer(c, id);
    if (!who) continue;
    // Made-up friends give when the list is first read on a day. Noting the day at once keeps a
    // gift that was taken from coming back before tomorrow.
    if (FindMadeUp(c, id) && std::exchange(own.receivedOn, c.Today()) != c.Today()) own.giftWaits = true;
    list.arr.push_back({.a = who->avatar,
                        .se = own.giftedOn == c.Today(),
                        .re = !own.giftWaits,
                        .t = OfflineTime(c, id),
                        .u = id,
                        .n = who->name,
                        .l = who->level,
                        .nm = own.unread});
  }
  return list;
});

const Answer<protocol::GetFriendRequestList> friendRequests([](Context& c, const auto&) {
  protocol::FriendRequestInfoArray list;
  for (const std::string& id : c.Kept<FriendCircle>().requests) {
    if (const auto who = FindPlayer(c, id)) list.arr.push_back({id, who->name, who->avatar, who->level});
  }
  return list;
});

const Answer<protocol::GetChatNotification> chatNotice([](Context& c, const auto&) {
  FriendCircle& circle = c.Kept<FriendCircle>();
  circle.seen = UnixNow(c);
  // Requests from players who are gone are removed, or the notice would stay lit for a request
  // that the list leaves out.
  std::erase_if(circle.requests, [&](const std::string& id) { return !FindPlayer(c, id); });
  protocol::ChatStatusStruct status{circle.requests.empty() ? 0 : protocol::ChatStatusStruct::kRequests};
  for (const auto& [id, own] : circle.friends) {
    if (own.unread && FindPlayer(c, id)) status.s |= protocol::ChatStatusStruct::kUnread;
  }
  return status;
});

const Answer<protocol::GetProfileUserByID> friendSearch([](Context& c, const auto& asked) {
  const std::optional<PublicPlayer> who = FindPlayer(c, asked.u);
  Require(who && asked.u != c.account.id, Status::InvalidParam);
  protocol::SearchUserInfo found{.p = {}, .s = RelationTo(c, asked.u)};
  found.p.id = who->id, found.p.n = who->name, found.p.cc = who->country;
  found.p.a = who->avatar, found.p.lv = who->level;
  return found;
});

const Answer<protocol::InviteFriend> friendInvited([](Context& c, const auto& told) {
  Require(told.u != c.account.id && FindPlayer(c, told.u), Status::InvalidParam);
  const Relation relation = RelationTo(c, told.u);
  // Asking again changes nothing and is no error, so the other player never holds the same request
  // twice.
  if (relation == Relation::Friends || relation == Relation::Invited) return;
  // If the other has already asked, the two requests meet and make a friendship without an
  // acceptance.
  if (relation == Relation::HasInvited || FindMadeUp(c, told.u)) return Befriend(c, told.u);
  // The request is kept on the receiver's side only; RelationTo finds it there when the sender
  // asks.
  c.Kept<FriendCircle>(told.u).requests.push_back(c.account.id);
});
const Answer<protocol::AcceptFriendRequest> friendAccepted([](Context& c, const auto& told) {
  // Without a waiting request there is nothing to accept, so nobody can make himself a friend
  // unasked.
  Require(RelationTo(c, told.u) == Relation::HasInvited);
  Befriend(c, told.u);
});
const Answer<protocol::RejectFriendRequest> friendRejected([](Context& c, const auto& told) {
  // Rejecting a request that is not there does nothing. The sender's relation falls back to None,
  // so he may ask again.
  std::erase(c.Kept<FriendCircle>().requests, told.u);
});

const Answer<protocol::GiftEnergy> energyGiven([](Context& c, const auto& told) {
  // One gift a day for each friend; a second one on the same day is answered but has no effect.
  if (std::exchange(FriendshipWith(c, told.u).giftedOn, c.Today()) == c.Today()) return;
  // The gift is a flag and not a count, so gifts of two days that were not taken are worth one.
  // Made-up friends have no side to mark.
  if (Friendship* theirs = FriendsSide(c, told.u)) theirs->giftWaits = true;
});
const Answer<protocol::ReceiveEnergy> energyTaken([](Context& c, const auto& told) {
  FriendshipWith(c, told.u).giftWaits = false;
});

}  // namespace
}  // namespace standin
