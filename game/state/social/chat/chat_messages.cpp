/*
 * Carries chat between the server and the panel and keeps the account's histories. A history from
 * the server is cleaned and merged into its channel's cache, a live message is cleaned and only
 * raised as an event, and the player's own post is cached before it is sent. The open channel in
 * Chat() decides which events are raised. SendGetCurrentHistory has to stamp askedAt before the
 * reply comes, because the merge uses it to tell newer posts from those that the reply covers.
 */
#include "game/state/social/chat/chat_messages.h"

#include "engine/object/scoped.h"
#include "engine/value/log.h"
#include "game/core/event_names.h"
#include "game/core/game_event_manager.h"
#include "game/core/time/time_texts.h"
#include "game/data/account/account_information.h"
#include "game/net/login/login.h"
#include "game/net/session/ask.h"
#include "game/state/social/chat/player_texts.h"

namespace game::social {
namespace {

engine::Scoped<ChatState> chatState(engine::Scope::Account);
engine::Scoped<ChatEvents> chatEvents(engine::Scope::App);

ChatUserData CleanMessage(ChatUserData message) {
  constexpr int64_t kLatest = 200'000'000'000'000;                 // still a date in every time zone
  const bool isOwn = message.u == AccountInfomation::CurrentID();  // without a name it is shown under the own
  // An own name that is blank stays blank, while another player's becomes "user" and the start of
  // his id.
  message.n = isOwn ? CleanText(message.n) : PlayerName(message.n, message.u);
  message.m = CleanText(message.m, protocol::kLongestChatText);
  // A negative time becomes 0. The bounds also keep the difference of two times far from overflow.
  message.t = std::clamp<int64_t>(message.t, 0, kLatest);
  return message;
}

// A history lacks what the player has posted since it was asked for.
void TakeHistory(std::vector<ChatUserData>& cache, const std::vector<ChatUserData>& arr, bool isOpen) {
  const std::string own = AccountInfomation::CurrentID();
  // Only own posts later than the request stay. If it was made at 1000, an own post of 900 goes,
  // as the reply covers that time, and one of 1200 stays. This must run before the insertion, or
  // it would also filter the new history.
  std::erase_if(cache,
                [&](const ChatUserData& known) { return known.u != own || known.t <= Chat().askedAt; });
  std::vector<ChatUserData> history;
  for (const ChatUserData& message : arr) history.push_back(CleanMessage(message));
  // In front, because the posts that were kept are newer and the list runs from oldest to newest.
  cache.insert(cache.begin(), history.begin(), history.end());
  if (isOpen) ChatNews().onGetAllChat.Raise();
}
void TakeLive(const ChatUserData& message, bool isOpen) {
  // A live message does not enter the cache here; with its channel closed it is dropped, and the
  // next history has to bring it.
  if (isOpen && !message.u.empty()) ChatNews().onReceiveMsg.Raise(CleanMessage(message));
}
bool IsChatWith(const std::string& id) {
  return Chat().chatType == ChatType::FRIEND && Chat().idFriendShare == id;
}

const OnPush<protocol::GetGlobalChatHistory> getAllChatGlobalRes([](const auto& all) {
  TakeHistory(Chat().chatGlobalDatas, all.arr, Chat().chatType == ChatType::GLOBAL);
});
const OnPush<protocol::GetCountryChatHistory> getAllChatCountryRes([](const auto& all) {
  TakeHistory(Chat().chatCountryDatas, all.arr, Chat().chatType == ChatType::COUNTRY);
});
const OnPush<protocol::GetFriendChatHistory> getAllChatFriendRes([](const auto& all) {
  // The reply names its friend, so a late one lands in his cache even if another chat is open by
  // then. An empty reply changes no cache, but an open private chat still hears that the answer
  // has come.
  if (!all.arr.empty() && !all.u.empty())
    TakeHistory(Chat().chatFriendDatas[all.u], all.arr, IsChatWith(all.u));
  else if (Chat().chatType == ChatType::FRIEND)
    ChatNews().onGetAllChat.Raise();  // the two have not talked yet
});

const OnPush<protocol::GlobalMsg> chatGlobalReceive([](const auto& message) {
  TakeLive(message, Chat().chatType == ChatType::GLOBAL);
});
const OnPush<protocol::CountryMsg> chatCountryReceive([](const auto& message) {
  TakeLive(message, Chat().chatType == ChatType::COUNTRY);
});
const OnPush<protocol::FriendMsg> chatFriendReceive([](const auto& message) {
  if (message.u.empty()) return;
  // Raised whether or not this friend's chat is open, unlike the panel's event below.
  GameEventManager::TriggerStringEvent(EventString::FriendChat, message.u);
  TakeLive(message, IsChatWith(message.u));
});

const OnPush<protocol::GetChatNotification> getNotificationRes([](const auto& status) {
  ChatNews().onChatNotification.Raise(status.s);
});

}  // namespace

ChatState& Chat() { return *chatState; }
ChatEvents& ChatNews() { return *chatEvents; }

const std::vector<ChatUserData>& ChatState::Current() {
  // The lookup adds an empty history for a friend who has none, which is why this method is not
  // const.
  if (chatType == ChatType::FRIEND) return chatFriendDatas[idFriendShare];
  // NONE and CLAN have no history of their own and get the global one.
  return chatType == ChatType::COUNTRY ? chatCountryDatas : chatGlobalDatas;
}

namespace ChatWSExtension {

bool SendChatMessage(const std::string& json) {
  if (Requests::Get().Send(json)) return true;
  // A failure while offline is expected and stays silent; only one during a login that counts as
  // online is logged.
  if (Login::Get().IsOnline()) engine::LogError("Error when send chat message: " + ForLog(json));
  return false;
}

// The time comes from the same clock as askedAt, so TakeHistory can compare the two.
ChatUserData OwnMessage(const std::string& body, int type) {
  return {.i = type,
          .u = AccountInfomation::CurrentID(),
          .n = CleanText(AccountInfomation::Username()),
          .a = AccountInfomation::GetAvatarIndex(),
          .m = body,
          .t = TimeExtension::GetUnixTimeCurrent()};
}

bool SendGlobalMsg(const std::string& body, int type, bool isCache) {
  if (isCache) Chat().chatGlobalDatas.push_back(OwnMessage(body, type));
  return Send(protocol::GlobalMsg{body, type});
}

bool SendCountryMsg(const std::string& body, int type) {
  Chat().chatCountryDatas.push_back(OwnMessage(body, type));
  return Send(protocol::CountryMsg{body, type});
}

bool SendFriendMsg(const std::string& body, int type) {
  Chat().chatFriendDatas[Chat().idFriendShare].push_back(OwnMessage(body, type));
  return Send(protocol::FriendMsg{Chat().idFriendShare, body, type});
}

bool SendToCurrentChannel(const std::string& body, int type) {
  const ChatType channel = Chat().chatType;
  if (channel == ChatType::GLOBAL) return SendGlobalMsg(body, type, true);
  if (channel == ChatType::COUNTRY) return SendCountryMsg(body, type);
  // NONE and CLAN end here with false, and nothing is cached or sent.
  return channel == ChatType::FRIEND && SendFriendMsg(body, type);
}

bool SendGlobalPrivateJoinPvPRoom(const std::string& roomID) {
  // Not cached, so the player's own history does not show the invitation from here.
  return SendGlobalMsg(roomID, protocol::kChatInvitation, false);
}

void SendGetCurrentHistory() {
  ChatState& chat = Chat();
  // Stamped before sending, so that a post made while the reply is on its way counts as newer and
  // survives the merge.
  chat.askedAt = TimeExtension::GetUnixTimeCurrent();
  if (chat.chatType == ChatType::GLOBAL) Send(protocol::GetGlobalChatHistory{});
  if (chat.chatType == ChatType::COUNTRY) Send(protocol::GetCountryChatHistory{});
  if (chat.chatType == ChatType::FRIEND && !chat.idFriendShare.empty())
    Send(protocol::GetFriendChatHistory{chat.idFriendShare});
}

void SendGetNotification() { Send(protocol::GetChatNotification{}); }
void JoinChat() { Send(protocol::JoinChat{}); }
void LeaveChat() { Send(protocol::LeaveChat{}); }

}  // namespace ChatWSExtension
}  // namespace game::social
