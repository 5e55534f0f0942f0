// Two games, a process each, meet on one stand-in. They wait for each other only through the server.
#include <sys/wait.h>

#include "game/state/social/boards/leader_board.h"
#include "game/state/social/friends/friend_messages.h"
#include "game/state/social/profile/player_profile.h"
#include "tests/game/net/player.h"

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

void MeetTheOther(const std::string& folder, const std::string& gate) {
  Player player(folder, gate, 0, getpid());  // with one seed both would be the same guest
  ASSERT_TRUE(player.GoOnline());
  ASSERT_TRUE(Rename("Ace " + AccountData::Now().id) && Settle());
  JoinChat();
  const std::string other = Exchange(ChatType::GLOBAL, "Grüße, pilot");
  EXPECT_EQ(Exchange(ChatType::COUNTRY, "مرحبا بكم"), other);

  // The older account invites; the other accepts once the request is there.
  const bool invites = AccountData::Now().id < other;
  if (invites) SendInvite(other);
  FriendNews().onRequestFriendList.Add(&Login::Get(),
                                       [&](const std::vector<protocol::FriendRequestInfo>& all) {
                                         if (std::ranges::count(all, other, &protocol::FriendRequestInfo::u))
                                           SendAcceptFriendRequest(other);
                                       });
  ASSERT_TRUE(AskUntil([] { SendGetFriendRequestList(), SendGetFriendList(); },
                       [&] { return FriendInfomation::IsFriend(other); }));
  Chat().idFriendShare = other;
  Exchange(ChatType::FRIEND, "こんにちは");

  SendGiftEnergyRequest(other);
  ASSERT_TRUE(AskUntil(SendGetFriendList, [] { return FriendInfomation::GetAllEnergy() == 2; }));
  SendReceiveEnergyRequest(other);
  SendGiftEnergyRequest(other);  // a second one on the same day is not delivered
  Exchange(ChatType::FRIEND, "thanks");
  SendGetFriendList();
  ASSERT_TRUE(Settle());
  EXPECT_EQ(FriendInfomation::GetAllEnergy(), 0);
  SeeProfileAndRank(other);
}

TEST(TwoGames, ChatBecomeFriendsGiveEnergyAndSeeEachOther) {
  const TestFolder folders[] = {TestFolder("first"), TestFolder("second")};
  std::vector<std::pair<pid_t, int>> games;  // with the pipe that tells each the gate
  for (const TestFolder& folder : folders) {
    int ends[2];
    ASSERT_EQ(pipe(ends), 0);
    std::fflush(stdout);
    const pid_t child = fork();  // before the server has a thread
    if (child == 0) {
      char gate[200] = {};
      if (read(ends[0], gate, sizeof gate - 1) > 0) MeetTheOther(folder.path, gate);
      std::fflush(stdout);
      _exit(HasFailure());
    }
    close(ends[0]);
    games.emplace_back(child, ends[1]);
  }
  standin::StandIn server({});
  const std::string gate = server.Gate();
  for (const auto& [child, tell] : games) {
    EXPECT_EQ(write(tell, gate.data(), gate.size()), std::ssize(gate));
    close(tell);
  }
  for (const auto& [child, tell] : games) {
    int status = -1;
    waitpid(child, &status, 0);
    EXPECT_EQ(status, 0);
  }
}

}  // namespace
