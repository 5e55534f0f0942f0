// Two games, a process each, meet on one stand-in. They wait for each other only through the server.
#include "tests/game/two_games.h"

#include "game/state/social/boards/leader_board.h"
#include "game/state/social/friends/friend_messages.h"
#include "game/state/social/profile/player_profile.h"

using namespace game;
using namespace game::social;
using namespace ChatWSExtension;

namespace {

// Asks again and again until it is so.
bool AskUntil(const std::function<void()>& ask, const std::function<bool()>& condition) {
  int ticks = 0;
  return TickUntil([&] {
    if (ticks++ % 20 == 0) ask();
    return condition();
  });
}

// Posts to the channel, and gives the id of the other player once they have posted the same.
// Both are in the channel then, so a second post must reach each of them live.
std::string Exchange(ChatType channel, const std::string& text) {
  Chat().chatType = channel;
  std::string heardLive;
  ChatNews().onReceiveMsg.Add(&Login::Get(), [&](const ChatUserData& message) {
    if (message.m == text + "!") heardLive = message.u;
  });
  EXPECT_TRUE(SendToCurrentChannel(text, protocol::kChatText));
  std::string other;
  EXPECT_TRUE(AskUntil(SendGetCurrentHistory, [&] {
    for (const ChatUserData& message : Chat().Current()) {
      if (message.m == text && message.u != AccountData::Now().id) other = message.u;
    }
    return !other.empty();
  })) << text;
  SendToCurrentChannel(text + "!", protocol::kChatText);
  EXPECT_TRUE(TickUntil([&] { return heardLive == other; })) << text;
  ChatNews().onReceiveMsg.RemoveOwner(&Login::Get());
  return other;
}

void SeeProfileAndRank(const std::string& other) {
  const auto profile = Ask(protocol::ReadProfileReq{other});
  const auto board = CreateReadLB();
  ASSERT_TRUE(TickUntil([&] { return profile && board; }));
  const PlayerProfile seen = ProfileFrom(*profile);
  EXPECT_EQ(seen.name, "Ace " + other);
  EXPECT_EQ(BoardFrom(*board).rows.at(seen.globalRank - 1).id, other);
}

void MeetTheOther(OneOfTwo& /*one*/) {
  ASSERT_TRUE(GoOnline());
  ASSERT_TRUE(Rename("Ace " + AccountData::Now().id) && Settle());
  JoinChat();
  const std::string other = Exchange(ChatType::GLOBAL, "Grüße, pilot");
  EXPECT_EQ(Exchange(ChatType::COUNTRY, "مرحبا بكم"), other);

  // The older account invites; the other accepts once the request is there.
  const bool invites = AccountData::Now().id < other;
  if (invites) SendInvite(other);
  FriendNews().onRequestFriendListAction.Add(
      &Login::Get(), [&](const std::vector<protocol::FriendRequestInfo>& all) {
        if (std::ranges::count(all, other, &protocol::FriendRequestInfo::u)) SendAcceptFriendRequest(other);
      });
  ASSERT_TRUE(AskUntil([] { Ask(protocol::GetFriendRequestList{}), Ask(protocol::GetFriendList{}); },
                       [&] { return FriendInfomation::IsFriend(other); }));
  Chat().idFriendShare = other;
  Exchange(ChatType::FRIEND, "こんにちは");

  SendGiftEnergyRequest(other);
  ASSERT_TRUE(
      AskUntil([] { Ask(protocol::GetFriendList{}); }, [] { return FriendInfomation::GetAllEnergy() == 2; }));
  SendReceiveEnergyRequest(other);
  SendGiftEnergyRequest(other);  // a second one on the same day is not delivered
  Exchange(ChatType::FRIEND, "thanks");
  Ask(protocol::GetFriendList{});
  ASSERT_TRUE(Settle());
  EXPECT_EQ(FriendInfomation::GetAllEnergy(), 0);
  SeeProfileAndRank(other);
}

TEST(TwoGames, ChatBecomeFriendsGiveEnergyAndSeeEachOther) { PlayTwoGames(&MeetTheOther); }

}  // namespace
