// The chat's messages to and from the server, and the histories last received. Names and texts of other
// players have passed CleanText when they get here.
#pragma once

#include <map>

#include "engine/event/event.h"
#include "protocol/messages/chat.h"

namespace game::social {

using protocol::ChatUserData;

enum class ChatType { NONE, GLOBAL, COUNTRY, CLAN, FRIEND };

// The chat of the open account.
struct ChatState {
  ChatType chatType = ChatType::NONE;  // the channel whose panel is open
  std::string idFriendShare;           // the friend whose private chat is open
  int64_t askedAt = 0;                 // when a history was last asked for, in Unix milliseconds
  std::vector<ChatUserData> chatGlobalDatas, chatCountryDatas;
  std::map<std::string, std::vector<ChatUserData>> chatFriendDatas;

  const std::vector<ChatUserData>& Current();  // the open channel's history
};
ChatState& Chat();

struct ChatEvents {
  // These two are raised only for the open channel; in private chats only for the open friend's.
  engine::Event<const ChatUserData&> onReceiveMsg;
  engine::Event<> onGetAllChat;
  engine::Event<int> onChatNotification;
};
ChatEvents& ChatNews();

namespace ChatWSExtension {

bool SendChatMessage(const std::string& json);  // false if the socket is not open
template <class Message>
bool Send(const Message& message) {
  return SendChatMessage(protocol::Frame(message));
}

ChatUserData OwnMessage(const std::string& body, int type);  // as of now

// A post joins its channel's history even if it can't be sent.
bool SendGlobalMsg(const std::string& body, int type, bool isCache);
bool SendCountryMsg(const std::string& body, int type);
bool SendFriendMsg(const std::string& body, int type);
bool SendToCurrentChannel(const std::string& body, int type);  // false also if there is none
bool SendGlobalPrivateJoinPvPRoom(const std::string& roomID);

void SendGetCurrentHistory();
void SendGetNotification();
void JoinChat();
void LeaveChat();

}  // namespace ChatWSExtension
}  // namespace game::social
