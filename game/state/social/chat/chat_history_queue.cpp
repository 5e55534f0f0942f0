/*
 * Turns chat messages into the panel's lines and decides which texts get a time. A loaded history
 * starts from nothing and live messages are added behind it, but both go by lastTimeChat, so the
 * first live text is measured against the history.
 */
#include "game/state/social/chat/chat_history_queue.h"

#include "game/core/time/time_texts.h"

namespace game::social {

using TimeExtension::ConvertToLocalTimeByFormat;

void ChatHistoryQueue::LoadChatHistory(const std::vector<ChatUserData>& history) {
  Clear();
  const int64_t now = TimeExtension::GetUnixTimeCurrent();
  for (const ChatUserData& message : history) {
    if (message.u.empty()) break;
    if (message.i == protocol::kChatInvitation && now - message.t < kInvitationLasts) {
      chatHistory.push_back({message, ConvertToLocalTimeByFormat(message.t)});
    } else if (message.i == protocol::kChatText) {
      chatHistory.push_back({message, IsTimeDue(message.t) ? ConvertToLocalTimeByFormat(message.t) : ""});
      lastTimeChat = message.t;
    }
  }
}

void ChatHistoryQueue::Enqueue(const ChatUserData& message) {
  if (message.u.empty()) return;
  if (message.i == protocol::kChatInvitation)
    return Enqueue(Line{message, ConvertToLocalTimeByFormat(message.t)});
  if (message.i != protocol::kChatText) return;
  if (!IsTimeDue(message.t)) return Enqueue(Line{message});
  // After a text timed at T, one at T + 40 s gets no time and leaves this alone, so one at T + 70
  // s gets its own.
  lastTimeChat = message.t;
  Enqueue(Line{message, ConvertToLocalTimeByFormat(message.t)});
}

void ChatHistoryQueue::Enqueue(Line line) {
  // One line goes for one that comes, so a loaded history of 300 stays at 300.
  if (chatHistory.size() > kMaxChat) chatHistory.pop_front();
  chatHistory.push_back(std::move(line));
}

void ChatHistoryQueue::Clear() {
  lastTimeChat = 0;
  chatHistory.clear();
}

}  // namespace game::social
