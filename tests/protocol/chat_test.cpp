/*
 * Pins the exact text of chat and friend messages, so that a changed code, field name or field
 * order shows up as a failure.
 */
#include "protocol/messages/chat.h"

#include "tests/protocol/pinned.h"

namespace protocol {

TEST(Messages, OfChatAndFriends) {
  Pin(GetGlobalChatHistory{}, R"({"c":"-"})", R"({"arr":[{"i":0,"u":"7","n":"A","a":10,"m":"hi","t":5}]})");
  Pin(GetFriendChatHistory{"7"}, R"({"c":"=","d":{"u":"7"}})", R"({"arr":[],"u":"7"})");
  Pin(GetFriendList{}, R"({"c":"{"})",
      R"({"arr":[{"a":1,"se":true,"re":false,"t":"3-h","u":"7","n":"A","l":2,"nm":true}]})");
  Pin(GetFriendRequestList{}, R"({"c":","})", R"({"arr":[{"u":"7","n":"A","a":1,"l":2}]})");
  Pin(GetChatNotification{}, R"({"c":"ed"})", R"({"s":5})");
  // These requests are compared as whole frames. One without fields has no "d" at all, while an
  // index left unset is still written as 0. The friend message needs the R"-( delimiter, because
  // its code is a closing bracket followed by a quote, which would end a plain raw string early.
  const std::pair<std::string, const char*> frames[] = {
      {Frame(GetCountryChatHistory{}), R"({"c":"_"})"},
      {Frame(GlobalMsg{"x"}), R"({"c":"&","d":{"m":"x","i":0}})"},
      {Frame(CountryMsg{"x"}), R"({"c":"*","d":{"m":"x","i":0}})"},
      {Frame(FriendMsg{"7", "r", 1}), R"-({"c":")","d":{"u":"7","m":"r","i":1}})-"},
      {Frame(GetProfileUserByID{"7"}), R"({"c":"ea","d":{"u":"7"}})"},
      {Frame(AcceptFriendRequest{"7"}), R"({"c":"<","d":{"u":"7"}})"},
      {Frame(RejectFriendRequest{"7"}), R"({"c":"?","d":{"u":"7"}})"},
      {Frame(InviteFriend{"7"}), R"({"c":".","d":{"u":"7"}})"},
      {Frame(GiftEnergy{"7"}), R"({"c":"}","d":{"u":"7"}})"},
      {Frame(ReceiveEnergy{"7"}), R"({"c":"|","d":{"u":"7"}})"},
      {Frame(JoinChat{}), R"({"c":"%"})"},
      {Frame(LeaveChat{}), R"({"c":"^"})"}};
  for (const auto& [written, pinned] : frames) EXPECT_EQ(written, pinned);
}

}  // namespace protocol
