// The messages that the chat panel lists, oldest first, and which of them have a time row above them.
#pragma once

#include <deque>

#include "game/state/social/chat/chat_messages.h"

namespace game::social {

class ChatHistoryQueue {
 public:
  static constexpr size_t kMaxChat = 200;  // above it, a new message takes the oldest one's place
  static constexpr int64_t kMaxDurationShowTime = 60'000, kInvitationLasts = 5 * 60'000;

  struct Line {
    ChatUserData data;
    std::string time = {};  // of a text's time row, if it has one; an invitation shows it itself
    bool IsInvitation() const { return data.i == protocol::kChatInvitation; }
    bool operator==(const Line&) const = default;
  };

  const std::deque<Line>& Lines() const { return chatHistory; }

  void LoadChatHistory(const std::vector<ChatUserData>& history);  // whole, however long
  void Enqueue(const ChatUserData& message);                       // one of an unknown type is ignored
  void Enqueue(Line line);
  void Clear();

 private:
  bool IsTimeDue(int64_t t) const { return lastTimeChat == 0 || t - lastTimeChat > kMaxDurationShowTime; }

  std::deque<Line> chatHistory;
  int64_t lastTimeChat = 0;
};

}  // namespace game::social
