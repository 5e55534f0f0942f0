// The chat's history and texts, and what the stand-in refuses.
#include "game/core/time/time_texts.h"
#include "game/state/social/chat/chat_history_queue.h"
#include "game/state/social/chat/player_texts.h"
#include "game/state/social/friends/friend_messages.h"
#include "standin/server/messages/friends.h"
#include "tests/game/expected_errors.h"
#include "tests/game/online.h"

namespace game::social {
namespace {

struct Chatting : OnlineTest {
  static ChatUserData Said(int secondsAgo, int type = protocol::kChatText) {
    // The time is in milliseconds, so an age in seconds is multiplied by 1000: Said(80) lies 80000
    // before now.
    return {.i = type, .u = "7", .m = "x", .t = TimeExtension::GetUnixTimeCurrent() - secondsAgo * 1000};
  }
  std::string TimeRows() const {
    std::string rows;
    for (const auto& line : queue.Lines()) rows += line.IsInvitation() ? 'I' : line.time.empty() ? '-' : 'T';
    return rows;
  }
  // Makes the account first, because the circle is keyed by the id that Make returns. Only the
  // player's own circle is written here, not that of the new friend.
  std::string Friend(const std::string& key) {
    std::string id;
    server.With([&](standin::Accounts& accounts) { id = accounts.Make(key).id; });
    server.AsPlayer([&](standin::Context& c) { c.Kept<standin::FriendCircle>().friends[id] = {}; });
    return id;
  }
  void Gives(const std::string& id) {
    server.AsPlayer([&](standin::Context& c) { standin::FriendshipWith(c, id).giftWaits = true; });
  }
  ChatHistoryQueue queue;
};

TEST_F(Chatting, AHistoryHasTimeRowsFreshInvitationsAndALimit) {
  // The same three messages get one time row when loaded as a history, but two when they come one
  // by one. In the live case the third is 80 seconds after the first and 50 after the second.
  const std::vector three{Said(80), Said(50), Said(0)};
  queue.LoadChatHistory(three);
  EXPECT_EQ(TimeRows(), "T--");
  queue.Clear();
  for (const ChatUserData& live : three) queue.Enqueue(live);
  EXPECT_EQ(TimeRows(), "T-T");
  // Loading replaces what the queue held, so no Clear is needed before it. Six entries go in and
  // two lines come out, an invitation and then a line with a time, so loading also drops entries.
  queue.LoadChatHistory({Said(300, 1), Said(299, 1), Said(9, 2), Said(8), {}, Said(0)});
  EXPECT_EQ(TimeRows(), "IT");

  // Live posts alone stop at 201 lines, so 49 of the 250 are not kept. A loaded history of 300 is
  // not cut down to that, but the 250 posts after it do not make it longer either.
  for (const auto& [loaded, kept] : {std::pair{0u, 201u}, {300u, 300u}}) {
    queue.LoadChatHistory(std::vector(loaded, Said(0)));
    for (int i = 0; i < 250; ++i) queue.Enqueue(Said(0));
    EXPECT_EQ(queue.Lines().size(), kept);
  }
}

TEST(PlayerTexts, AreCutAtWholeCharactersAndLoseControls) {
  const engine::Game game;
  // The limit of 4 counts characters, not bytes: four of the Japanese ones take 12 bytes in UTF-8.
  // Controls and the direction mark vanish, while a byte that is not valid UTF-8 becomes the
  // replacement character. The literal after \xff is split because the b would otherwise be read
  // as another hex digit.
  const std::pair<const char*, const char*> cases[] = {{"日本語のテキスト", "日本語の"},
                                                       {"a\n\x1b\u202e"
                                                        "b",
                                                        "ab"},
                                                       {"a\xff"
                                                        "b",
                                                        "a\ufffd"
                                                        "b"}};
  for (const auto& [written, shown] : cases) EXPECT_EQ(CleanText(written, 4), shown);
  // Each of these names has nothing to see in it, so the name is built from "user" and the first
  // five characters of the id.
  for (const char* unseen : {"\x1b \u202e", "\u00a0\u3000", "\u200b\ufeff", "\u3164", "\u034f\u180b",
                             "\ufffb\U0001d173", "\U000e0020"})
    EXPECT_EQ(PlayerName(unseen, "1234567"), "user12345");
  // A unit that is not known, or none at all, gives the plain text instead of a wrong time.
  for (const auto& [time, shown] : {std::pair{"3-h", "Offline 3h ago"}, {"9-a", "Offline"}, {"3", "Offline"}})
    EXPECT_EQ(FriendInfomation::OfflineText(time), shown);
}

TEST_F(Chatting, NobodyWritesAsAnotherOrBefriendsAndReachesAStranger) {
  const Refusals expected;
  ASSERT_TRUE(GoOnline());
  std::string stranger;
  server.With([&](standin::Accounts& accounts) { stranger = accounts.Make("user stranger").id; });
  // Written by hand so that the message can name the stranger as its sender. The text must arrive,
  // but under the id of the player who is logged in.
  ChatWSExtension::SendChatMessage(R"({"c":"&","d":{"m":"forged","i":0,"u":")" + stranger + R"(","n":"X"}})");
  // The stranger never asked for friendship, so there is nothing to accept. The last check looks
  // at the stranger's own circle, which must stay empty.
  ChatWSExtension::SendAcceptFriendRequest(stranger);
  ChatWSExtension::Send(protocol::FriendMsg{stranger, "psst"});
  ChatWSExtension::Send(protocol::GetGlobalChatHistory{});
  ASSERT_TRUE(Settle());
  EXPECT_EQ(Chat().chatGlobalDatas.back().m, "forged");
  EXPECT_EQ(Chat().chatGlobalDatas.back().u, AccountData::Now().id);
  server.As(stranger,
            [](standin::Context& c) { EXPECT_EQ(c.Kept<standin::FriendCircle>().friends.Size(), 0); });
}

TEST_F(Chatting, AHistoryOnItsWayDoesNotHideANewPost) {
  ASSERT_TRUE(GoOnline());
  Chat().chatType = ChatType::GLOBAL;
  // The delay keeps the history's answer back while the new post is sent, so that answer may know
  // nothing of the post.
  server.Behave({.seconds = 0.5f});
  ChatWSExtension::SendGetCurrentHistory();
  game->Tick();
  ASSERT_TRUE(ChatWSExtension::SendToCurrentChannel("new", protocol::kChatText));
  // The first turn takes in the delayed history, the second one that was asked for after the post.
  // The count must be exactly 1 both times: 0 would mean the history wiped the post out, 2 that it
  // was added again. The size check shows that a history did come.
  for (const char* when : {"on its way", "later"}) {
    ASSERT_TRUE(Settle());
    EXPECT_GT(Chat().Current().size(), 1u) << when;
    EXPECT_EQ(std::ranges::count(Chat().Current(), "new", &ChatUserData::m), 1) << when;
    ChatWSExtension::SendGetCurrentHistory();
  }
}

TEST_F(Chatting, AListOnItsWayDoesNotOfferATakenGiftAgain) {
  ASSERT_TRUE(GoOnline());
  ChatWSExtension::SendInvite("90001");
  Ask(protocol::GetFriendList{});
  ASSERT_TRUE(Settle());
  ASSERT_EQ(FriendInfomation::GetAllEnergy(), 2);
  // This list is asked for before the gift is taken, so its answer can still show the gift as
  // waiting. It must not bring the 2 energy back.
  Ask(protocol::GetFriendList{});
  ChatWSExtension::SendAndRecvAllEnergyRequest();
  ASSERT_TRUE(Settle());
  EXPECT_EQ(FriendInfomation::GetAllEnergy(), 0);
}

TEST_F(Chatting, AGiftThatComesWhileTheListIsOpenIsNotTakenUnpaid) {
  ASSERT_TRUE(GoOnline());
  const std::string giver = Friend("user giver");
  Ask(protocol::GetFriendList{});
  ASSERT_TRUE(Settle());
  // The gift comes after the list was read, so the game cannot pay for it. If collecting all took
  // it on the server nevertheless, the next list would show 0 and the energy would be gone.
  Gives(giver);
  ChatWSExtension::SendAndRecvAllEnergyRequest();
  ASSERT_TRUE(Settle());
  Ask(protocol::GetFriendList{});
  ASSERT_TRUE(Settle());
  EXPECT_EQ(FriendInfomation::GetAllEnergy(), kEnergyOfGift);

  for (const bool isReportLost : {false, true}) {
    server.Guide([isReportLost](const std::string& code) {
      // Only the report of a taken gift is lost, and only in the second turn. That turn also
      // restarts the game, so the taken gift has to be remembered across a start.
      return standin::Passage{.arrives = !isReportLost || code != protocol::ReceiveEnergy::kCode};
    });
    ChatWSExtension::SendReceiveEnergyRequest(giver);
    ASSERT_TRUE(Settle());
    server.Guide({});
    if (isReportLost) Restart();
    ASSERT_TRUE(GoOnline() && Settle());
    EXPECT_EQ(FriendInfomation::GetAllEnergy(), 0);
    Gives(giver);  // he gives once a day, and the last gift was yesterday's
    Ask(protocol::GetFriendList{});
    ASSERT_TRUE(Settle());
    EXPECT_EQ(FriendInfomation::GetAllEnergy(), kEnergyOfGift) << isReportLost;
  }
}

TEST_F(Chatting, AGiftPaysOnceThoughItsReportIsLostBeforeMidnight) {
  // The clock is set back three seconds from where PassMidnight leaves it, so the gift is taken
  // before the day turns. With 0 the login follows on the same day, with 60 on the next. Each turn
  // has a giver of its own, so nothing is left over from the turn before.
  for (const float secondsTillLogin : {0, 60}) {
    ASSERT_TRUE(GoOnline() && Settle());
    const std::string giver = Friend("user " + std::to_string(secondsTillLogin));
    Gives(giver);
    ChatWSExtension::SendGetFriendList();
    ASSERT_TRUE(TickUntil([] { return FriendInfomation::GetAllEnergy() == kEnergyOfGift; }));
    PassMidnight();
    PassTime(engine::TimeSpan::Seconds(-3));
    server.Ignore(protocol::ReceiveEnergy::kCode);
    ChatWSExtension::SendReceiveEnergyRequest(giver);
    // Reports of the earlier turn are still counted, so the wait is for the number to grow and not
    // for a first report.
    const size_t told = server.Heard(protocol::ReceiveEnergy::kCode).size();
    ASSERT_TRUE(TickUntil([&] { return server.Heard(protocol::ReceiveEnergy::kCode).size() > told; }));
    GoOffline();
    server.Ignore(protocol::ReceiveEnergy::kCode, false);
    PassTime(engine::TimeSpan::Seconds(secondsTillLogin));
    ASSERT_TRUE(GoOnline() && Settle());
    EXPECT_EQ(FriendInfomation::GetAllEnergy(), 0) << secondsTillLogin;
  }
}

TEST_F(Chatting, AGiftWhoseReportComesADayLateTakesNoOtherOne) {
  ASSERT_TRUE(GoOnline());
  ChatWSExtension::SendInvite("90001");  // gives every day
  Ask(protocol::GetFriendList{});
  ASSERT_TRUE(Settle());
  // The line is cut right after this call, so the report reaches the server a day later, when the
  // same friend has given again. It may only settle yesterday's gift; today's must still be
  // offered.
  ChatWSExtension::SendReceiveEnergyRequest("90001");
  GoOffline();
  PassTime(engine::TimeSpan::Days(1));
  ASSERT_TRUE(GoOnline() && Settle());
  EXPECT_EQ(FriendInfomation::GetAllEnergy(), kEnergyOfGift);
}

TEST_F(Chatting, AGiftInAListOnItsWayIsNotTakenUnpaid) {
  ASSERT_TRUE(GoOnline() && Settle());
  const std::string giver = Friend("user giver");
  Gives(giver);
  // The request for the list gets no answer while this holds, so the gift waits on the server but
  // is unknown to the game when all gifts are collected.
  server.Guide([](const std::string& code) {
    return standin::Passage{.isAnswered = code != protocol::GetFriendList::kCode};
  });
  ChatWSExtension::SendGetFriendList();
  ASSERT_TRUE(Settle());
  ChatWSExtension::SendAndRecvAllEnergyRequest();
  ASSERT_TRUE(Settle());
  server.Guide({});
  EXPECT_TRUE(TickUntil([] { return FriendInfomation::GetAllEnergy() == kEnergyOfGift; }));
}

TEST_F(Chatting, AListOnItsWayDoesNotOfferToGiveAgain) {
  ASSERT_TRUE(GoOnline());
  for (const bool toAll : {false, true}) {
    const std::string taker = Friend(toAll ? "user other" : "user taker");
    ChatWSExtension::SendGetFriendList();
    ASSERT_TRUE(TickUntil([&] { return FriendInfomation::Find(taker); }));
    std::atomic<bool> isAsked = false;
    server.Guide([&](const std::string& code) {
      const bool isList = code == protocol::GetFriendList::kCode;
      isAsked = isAsked || isList;
      return standin::Passage{.seconds = isList ? 0.2f : 0};
    });
    ChatWSExtension::SendGetFriendList();
    ASSERT_TRUE(TickUntil([&] { return isAsked.load(); }));
    // Both arms of the conditional must be void, so the second call is cast.
    toAll ? ChatWSExtension::SendAndRecvAllEnergyRequest()
          : void(ChatWSExtension::SendGiftEnergyRequest(taker));
    ASSERT_TRUE(Settle());
    EXPECT_TRUE(FriendInfomation::Find(taker)->se) << toAll;
    // The callback holds a reference to isAsked, which ends with this turn, so it must be taken
    // away first.
    server.Guide({});
  }
}

TEST_F(Chatting, AListOfYesterdayKeepsNoFriendFromHisGift) {
  ASSERT_TRUE(GoOnline());
  ChatWSExtension::SendInvite("90001");
  Ask(protocol::GetFriendList{});
  ASSERT_TRUE(Settle());
  // The test asks for the list once, on the first day. On the second day the friend must get his
  // gift all the same, although that list knows him as one who already got it.
  for (int day = 0; day < 2; ++day) {
    ChatWSExtension::SendAndRecvAllEnergyRequest();
    ASSERT_TRUE(Settle());
    server.AsPlayer(
        [](standin::Context& c) { EXPECT_EQ(standin::FriendshipWith(c, "90001").giftedOn, c.Today()); });
    PassTime(engine::TimeSpan::Days(1));
  }
}

TEST_F(Chatting, WhatOthersGaveWhileTheLineWasBrokenIsNotTakenWithTheCollectedGifts) {
  ASSERT_TRUE(GoOnline());
  Gives(Friend("user early"));
  Ask(protocol::GetFriendList{});
  ASSERT_TRUE(Settle());
  server.Guide([](const std::string& code) {
    return standin::Passage{.arrives = code != protocol::ReceiveEnergy::kCode};
  });
  ChatWSExtension::SendAndRecvAllEnergyRequest();
  ASSERT_TRUE(Settle());
  server.Guide({});
  // This gift comes after the collecting whose report was lost. When the claim is settled after
  // the restart, it may cover the early giver only, so one gift is left, both at login and after a
  // fresh list.
  Gives(Friend("user late"));
  Restart();
  ASSERT_TRUE(GoOnline() && Settle());
  EXPECT_EQ(FriendInfomation::GetAllEnergy(), kEnergyOfGift);
  Ask(protocol::GetFriendList{});
  ASSERT_TRUE(Settle());
  EXPECT_EQ(FriendInfomation::GetAllEnergy(), kEnergyOfGift);
}

}  // namespace
}  // namespace game::social
