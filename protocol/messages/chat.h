// Chat and friends. No message has a request id. What its screen asks for again every few seconds is heard
// like a push, so such a message also names its reply as its Payload.
#pragma once

#include "protocol/message.h"

#define HEARD_REQUEST(Code, Form, ReplyRecord, ...) \
  using Payload = ReplyRecord;                      \
  REQUEST(Code, Form, ReplyRecord, __VA_ARGS__)

namespace protocol {

// --- Chat ---

constexpr int kChatText = 0, kChatInvitation = 1;
constexpr size_t kLongestChatText = 200;  // characters

struct ChatUserData {
  int i = kChatText;  // or kChatInvitation
  std::string u, n;   // the sender's id and name
  int a = 0;          // avatar
  std::string m;      // the text, or the id of a PvP room
  int64_t t = 0;      // Unix milliseconds
  FIELDS(i, u, n, a, m, t);
  bool operator==(const ChatUserData&) const = default;
};
struct GetAllChat {
  std::vector<ChatUserData> arr;
  FIELDS(arr);
};
struct GetAllChatFriend {
  std::vector<ChatUserData> arr;
  std::string u;  // the friend's id
  FIELDS(arr, u);
};

struct GetGlobalChatHistory {
  HEARD_REQUEST("-", kFlat, GetAllChat);
};
struct GetCountryChatHistory {
  HEARD_REQUEST("_", kFlat, GetAllChat);
};
struct GetFriendChatHistory {
  std::string u;  // the friend's id
  HEARD_REQUEST("=", kData, GetAllChatFriend, u);
};

// The others get a post under the same code. The reply to its sender is empty. `m` and `i` are those of
// ChatUserData, `u` is a friend's id.
struct GlobalMsg {
  using Payload = ChatUserData;
  std::string m;
  int i = kChatText;
  REPORT("&", kData, m, i);
};
struct CountryMsg {
  using Payload = ChatUserData;
  std::string m;
  int i = kChatText;
  REPORT("*", kData, m, i);
};
struct FriendMsg {
  using Payload = ChatUserData;
  std::string u, m;
  int i = kChatText;
  REPORT(")", kData, u, m, i);
};

struct JoinChat {
  REPORT("%", kFlat);
};
struct LeaveChat {
  REPORT("^", kFlat);
};

struct ChatStatusStruct {
  static constexpr int kRequests = 1, kUnread = 4;  // flags of `s`
  int s = 0;
  FIELDS(s);
};
struct GetChatNotification {
  HEARD_REQUEST("ed", kFlat, ChatStatusStruct);
};

// --- Friends ---

struct FriendInfo {
  int a = 0;         // avatar
  bool se = false;   // can't be given energy any more
  bool re = false;   // false while a gift of theirs waits
  std::string t;     // empty if online, else like "3-h"; the unit "a" is long ago
  std::string u, n;  // id and name
  int l = 0;         // account level
  bool nm = false;   // has unread messages
  FIELDS(a, se, re, t, u, n, l, nm);
};
struct FriendInfoArray {
  std::vector<FriendInfo> arr;
  FIELDS(arr);
};
struct GetFriendList {
  REQUEST("{", kFlat, FriendInfoArray);
};

struct FriendRequestInfo {
  std::string u, n;  // id and name
  int a = 0, l = 0;  // avatar, account level
  FIELDS(u, n, a, l);
};
struct FriendRequestInfoArray {
  std::vector<FriendRequestInfo> arr;
  FIELDS(arr);
};
struct GetFriendRequestList {
  REQUEST(",", kFlat, FriendRequestInfoArray);
};

struct UserProfileInfo {  // its fields mean what they do in ReadProfileResp
  std::string cc;
  int a = 0, rankC = 0, lv = 0, cp = 0, fS = 0;
  std::string n;
  int str = 0, sc = 0;
  int64_t ti = 0;
  int w = 0, rank = 0;
  std::string id;
  std::vector<int> sp;
  int status = 0;  // unused
  FIELDS(cc, a, rankC, lv, cp, fS, n, str, sc, ti, w, rank, id, sp, status);
};
enum class Relation { None, Invited, HasInvited, Friends };
struct SearchUserInfo {
  UserProfileInfo p;  // who was found
  Relation s = Relation::None;
  FIELDS(p, s);
};
struct GetProfileUserByID {
  std::string u;
  REQUEST("ea", kData, SearchUserInfo, u);
};

// In these messages `u` is the other player's id.
struct InviteFriend {
  std::string u;
  REPORT(".", kData, u);
};
struct AcceptFriendRequest {
  std::string u;
  REPORT("<", kData, u);
};
struct RejectFriendRequest {
  std::string u;
  REPORT("?", kData, u);
};
struct GiftEnergy {
  std::string u;
  REPORT("}", kData, u);
};
struct ReceiveEnergy {
  static constexpr bool kIsListed = true;
  std::string u;
  REPORT("|", kData, u);
};

}  // namespace protocol
