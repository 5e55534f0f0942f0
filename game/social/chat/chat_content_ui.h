// The chat panel: the open channel's messages, the input with its emoji, and the buttons that post.
#pragma once

#include "engine/ui/button.h"
#include "engine/ui/fade_group.h"
#include "engine/ui/input_field.h"
#include "game/app/back_system.h"
#include "game/social/chat/chat_list.h"

namespace game::social {

class ChatSendMsgBtnUI : public engine::Component {
 public:
  bool canSendChat = true;

  void SendAction();      // begins the channel's cool-down
  void ActiveSendChat();  // ends it
  void Created() override;
  void Enabled() override { ActiveSendChat(); }

 private:
  void LogFocus(bool hasFocus);
  void ShowCoolingDown(bool on);
  engine::Routine TimePlay();

  engine::RunningRoutine coolDown;
};

// While its emoji are shown, back closes them.
class ChatContentUI : public engine::Component, public Closable {
 public:
  engine::Ref<engine::InputField> inputText;
  engine::Ref<engine::Button> challengeBtn;
  engine::Ref<ChatSendMsgBtnUI> sendBtn;
  engine::Ref<ChatList> list;
  engine::Ref<engine::FadeGroup> contentCG, countryIconCG, mainCG, emojiCG;

  void SetChatGlobalEvent();
  void SetChatCountryEvent();
  void SetChatContentByType(ChatType type);
  void SetShowContentUIByTab(bool belowFriendHeader);
  void HideContentUI();

  void ShowChatHistory();  // the open channel's, as last received
  void ShowChatMsg(const ChatUserData& message);
  void ShowMsgReceive(const ChatUserData& message) { msgDataQueue.push_back(message); }  // within 20 ticks
  void ShowSendMsg(const std::string& text);                                             // as it was typed
  void ShowInviteBattlePvP(const std::string& roomId);

  void SetShowEmoji() { ShowEmoji(!isShowEmoji); }
  void Close(ClosedBy by) override;
  void AddEmojiString(std::string emojiName);
  void FindHotkeyChat();
  void EditingEnded();
  void TypingChatDone();
  void SendChatMsg();
  void SendInviteJoinPvPBattle();
  void UpdatePosKeyboard() { timeUpdateKeyboard = 1.5f; }  // keeps above the keyboard while that moves
  void SetKeyboardPos();

  void Enabled() override;
  void Disabled() override;
  void Update() override;
  void LateUpdate() override;

 private:
  void ShowLines();
  void ShowEmoji(bool on);
  bool Post(const std::string& body, int type, const char* failure);

  ChatHistoryQueue history;
  std::vector<ChatUserData> msgDataQueue;
  float timeUpdateKeyboard = 0, timeBlockScroll = 0;
  size_t lastInputTextLength = 0;
  bool isShowEmoji = false, wasEditing = false;
};

}  // namespace game::social
