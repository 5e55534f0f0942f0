/*
 * Runs the chat panel from typing to posting and display. Messages that arrive wait in
 * msgDataQueue until Update moves them into the history in one batch, while the player's own are
 * added as soon as they are sent; both end in ShowLines, which hands the history to the list. A
 * channel's full history replaces what was there, queue included. The send button runs its own
 * cool-down, and its canSendChat decides whether finished typing is posted.
 */
#include "game/social/chat/chat_content_ui.h"

#include "engine/input/input.h"
#include "engine/time/clock.h"
#include "engine/value/log.h"
#include "game/core/time/time_texts.h"
#include "game/core/ui/ui_extension.h"
#include "game/core/util/objects.h"
#include "game/net/login/login.h"
#include "game/state/pvp/match/pvp_ws_extension.h"
#include "game/ui/notices/second_tap.h"
#include "game/ui/notices/toasts.h"

namespace game::social {

using UIExtension::HideCanvas;
using UIExtension::ShowCanvas;

// Shows emoji while they are typed.
class ChatInputField : public engine::InputField {
 public:
  void Created() override {
    InputField::Created();
    label->rich = true;
  }
};
DESCRIBE(ChatInputField);

// --- The send button ---

void ChatSendMsgBtnUI::Created() { engine::Input::Get().focused.Add(this, &ChatSendMsgBtnUI::LogFocus); }

// Tells what takes the touches once the keyboard has given the focus back.
void ChatSendMsgBtnUI::LogFocus(bool hasFocus) {
  if (!hasFocus || !On()) return;
  engine::LogInfo("========== focus: true");
  for (const engine::Finger& finger : engine::Input::Get().Fingers()) {
    for (const engine::SceneObject* under : engine::Touches::Get().Under(finger.Pixels()))
      engine::LogInfo(under->Describe());
  }
}

void ChatSendMsgBtnUI::ShowCoolingDown(bool on) {
  const kit::View view(object);
  view.Show("Count", on);
  view.Show("Icon", !on);
  view.Get<engine::Button>().SetInteractable(!on);
}

// Also called when the button is enabled, so a cool-down that was cut short by hiding the panel
// does not leave the button locked.
void ChatSendMsgBtnUI::ActiveSendChat() {
  coolDown.Stop();
  ShowCoolingDown(false);
  canSendChat = true;
}

void ChatSendMsgBtnUI::SendAction() {
  kit::View(object).SetText("Count", "");
  ShowCoolingDown(true);
  coolDown.Stop();
  coolDown = Run(TimePlay());
}

engine::Routine ChatSendMsgBtnUI::TimePlay() {
  using enum ChatType;
  co_await engine::Seconds(0.1f);
  canSendChat = false;
  // The channel is read once, so switching during the cool-down does not change its length. GLOBAL
  // counts 6, 5, 4, 3, 2, 1 with a second for each; a channel not named here gets 0 and skips the
  // loop.
  const ChatType channel = Chat().chatType;
  for (int count = channel == GLOBAL    ? 6
                   : channel == COUNTRY ? 4
                   : channel == CLAN    ? 2
                                        : 0;
       count >= 1; --count) {
    kit::View(object).SetText("Count", std::to_string(count));
    co_await engine::Seconds(1);
  }
  ActiveSendChat();
}

DESCRIBE(ChatSendMsgBtnUI);

// --- Channels ---

void ChatContentUI::Enabled() {
  ChatNews().onReceiveMsg.Add(this, &ChatContentUI::ShowMsgReceive);
  ChatNews().onGetAllChat.Add(this, &ChatContentUI::ShowChatHistory);
  Login::Get().ended.Add(this, [](bool isOnline) {  // an AfterLogin would ask while the chat is closed too
    if (isOnline) ChatWSExtension::SendGetCurrentHistory();
  });
  // Without a private room there is nothing to invite to. This is checked on enabling only.
  challengeBtn->SetInteractable(!pvp::PvPWSExtension::PrivateRoom().empty());
}

// Takes back the subscriptions made in Enabled, and the back key's entry in case the emoji were
// still open.
void ChatContentUI::Disabled() {
  ChatNews().onReceiveMsg.RemoveOwner(this);
  ChatNews().onGetAllChat.RemoveOwner(this);
  Login::Get().ended.RemoveOwner(this);
  BackSystem::Remove(*this);
}

void ChatContentUI::SetChatGlobalEvent() {
  HideCanvas(countryIconCG.Get());
  SetChatContentByType(ChatType::GLOBAL);
}

void ChatContentUI::SetChatCountryEvent() {
  ShowCanvas(countryIconCG.Get());
  SetChatContentByType(ChatType::COUNTRY);
}

void ChatContentUI::SetChatContentByType(ChatType type) {
  // Has to come first, since Current() below must already mean the new channel.
  Chat().chatType = type;
  HideCanvas(contentCG.Get());  // until there is something to read
  const bool isCached = !Chat().Current().empty();
  // A country channel with cached messages is not asked for again here; the regular request in
  // LateUpdate still renews it.
  if (type != ChatType::COUNTRY || !isCached) ChatWSExtension::SendGetCurrentHistory();
  if (isCached) ShowChatHistory();
}

void ChatContentUI::SetShowContentUIByTab(bool belowFriendHeader) {
  MGExtensionMethods::SetTop(*Get<engine::Frame>(), belowFriendHeader ? 170 : 0);
  ShowCanvas(mainCG.Get());
  ShowEmoji(false);
  // Waiting messages are dropped together with the history, or the next Update would put them into
  // the emptied list.
  msgDataQueue.clear();
  history.Clear();
  list->Show(history.Lines());
}

void ChatContentUI::HideContentUI() {
  HideCanvas(mainCG.Get());
  ShowEmoji(false);
}

void ChatContentUI::ShowChatHistory() {
  msgDataQueue.clear();  // the history has them
  history.LoadChatHistory(Chat().Current());
  ShowLines();
}

void ChatContentUI::ShowLines() {
  ShowCanvas(contentCG.Get());
  list->Show(history.Lines());
}

void ChatContentUI::ShowChatMsg(const ChatUserData& message) {
  history.Enqueue(message);
  ShowLines();
}

// The typed text goes through WithKeys first, because the list runs the text of own and received
// messages alike through ReplaceLightReceiveStr.
void ChatContentUI::ShowSendMsg(const std::string& text) {
  ShowChatMsg(ChatWSExtension::OwnMessage(WithKeys(list->hotkeyChat, text), protocol::kChatText));
}

void ChatContentUI::ShowInviteBattlePvP(const std::string& roomId) {
  // An invitation carries the room's id as its message text; the Join button in the list reads it
  // from there.
  history.Enqueue(ChatList::Line{ChatWSExtension::OwnMessage(roomId, protocol::kChatInvitation),
                                 TimeExtension::GetLocalTimeByFormat("hh:mm:ss tt")});
  ShowLines();
}

void ChatContentUI::Update() {
  const engine::Clock& time = engine::Time();
  // Batching lets a burst of messages cost one layout instead of one each. The exchange empties
  // the queue as it hands the messages over, so none is added twice.
  if (time.tick % 20 == 0 && !msgDataQueue.empty()) {
    for (const ChatUserData& message : std::exchange(msgDataQueue, {})) history.Enqueue(message);
    ShowLines();
  }
  // Stores the new state and compares it with the old one, so both the start and the end of
  // editing set off the 1.5 seconds of following the keyboard.
  if (std::exchange(wasEditing, inputText->Editing()) != inputText->Editing()) UpdatePosKeyboard();
  if (timeUpdateKeyboard > 0) timeUpdateKeyboard -= time.delta, SetKeyboardPos();
  // Holds the list still for a quarter of a second after typing ends, against any speed it has
  // left.
  if (timeBlockScroll > 0) timeBlockScroll -= time.delta, list->Get<engine::ScrollView>()->velocity = {};
}

void ChatContentUI::LateUpdate() {
  if (engine::Time().tick % 600 == 0) ChatWSExtension::SendGetCurrentHistory();
  // An empty list counts as really empty only when online and with contentCG fully faded in, which
  // ShowLines brings about. In any other case an empty list shows Messages/Offline.
  const bool isEmpty = history.Lines().empty(), isTold = Login::Get().IsOnline() && contentCG->alpha == 1;
  const kit::View view(object);
  view.Show("Messages/Empty", isEmpty && isTold);
  view.Show("Messages/Offline", isEmpty && !isTold);
}

// --- Typing ---

void ChatContentUI::SetKeyboardPos() {
  engine::Frame& panel = *Get<engine::Frame>();
  const float inset = engine::Input::Get().KeyboardHeight() + 0.25f;
  // Differences below 1 are ignored to spare the panel needless layouts. The scroll below runs
  // regardless, so the latest message stays in sight while the panel shrinks.
  if (std::abs(panel.LowerOffset().y - inset) >= 1) MGExtensionMethods::SetBottom(panel, inset);
  list->ScrollToEnd();
}

// Pairs the emoji's visibility with the entry in BackSystem, so back reaches Close only while they
// are shown. Many callers pass false without knowing whether they are open.
void ChatContentUI::ShowEmoji(bool on) {
  isShowEmoji = on;
  on ? ShowCanvas(emojiCG.Get()) : HideCanvas(emojiCG.Get());
  on ? BackSystem::Instance()->Push(*this) : BackSystem::Remove(*this);
}

void ChatContentUI::Close(ClosedBy) {
  ShowEmoji(false);
  ExpectSecondTap();  // it would close the chat
}

void ChatContentUI::AddEmojiString(std::string emojiName) {
  inputText->SetText(inputText->text + "<sprite name=" + emojiName + ">");
  // Brings lastInputTextLength up to date with the added tag, so that the next edit is compared
  // with the right length.
  FindHotkeyChat();
}

void ChatContentUI::FindHotkeyChat() {
  constexpr size_t kLongestInput = 1000;
  if (!IsBlank(inputText->text)) {
    const std::string text = CleanText(inputText->text, kLongestInput);
    // A shorter text is taken for a deletion: going from 5 bytes to 4 calls WithoutBrokenForm,
    // while an equal or greater length calls WithDisplayForms. The length is stored after the
    // replacement, since that may change it.
    inputText->SetText(text.size() < lastInputTextLength ? WithoutBrokenForm(list->hotkeyChat, text)
                                                         : WithDisplayForms(list->hotkeyChat, text));
  }
  lastInputTextLength = inputText->text.size();
}

// Enter posts. A touch beside the field, on the emoji button for instance, does not.
void ChatContentUI::EditingEnded() {
  if (std::ranges::none_of(engine::Input::Get().Fingers(), &engine::Finger::wentDown)) TypingChatDone();
}

// While the cool-down runs, or with a blank field, nothing is posted and the text stays in the
// field.
void ChatContentUI::TypingChatDone() {
  UpdatePosKeyboard();
  if (sendBtn->canSendChat && !IsBlank(inputText->text)) {
    SendChatMsg();
    sendBtn->SendAction();
  }
  timeBlockScroll = 0.25f;
}

// --- Posting ---

bool ChatContentUI::Post(const std::string& body, int type, const char* failure) {
  ShowEmoji(false);
  if (ChatWSExtension::SendToCurrentChannel(body, type)) return true;
  engine::LogWarning(failure);
  ToastManager::Refuse(failure);
  return false;
}

void ChatContentUI::SendChatMsg() {
  if (IsBlank(inputText->text)) return ShowEmoji(false);
  const std::string body = ReplaceLightSendStr(list->hotkeyChat, inputText->text);
  // A failed post leaves the input as it was, so the player can try again.
  if (!Post(body, protocol::kChatText, "Error when send chat msg!")) return;
  ShowSendMsg(inputText->text);
  inputText->SetText("");
  // Without this, the first letter typed after a message of 12 bytes would look like a deletion,
  // as 1 is less than 12.
  lastInputTextLength = 0;
}

void ChatContentUI::SendInviteJoinPvPBattle() {
  const std::string room = pvp::PvPWSExtension::PrivateRoom();
  if (Post(room, protocol::kChatInvitation, "Error when send battle pvp msg!")) ShowInviteBattlePvP(room);
}

DESCRIBE(ChatContentUI, inputText, challengeBtn, sendBtn, list, contentCG, countryIconCG, mainCG, emojiCG,
         SetShowEmoji, AddEmojiString, FindHotkeyChat, EditingEnded, TypingChatDone, SendInviteJoinPvPBattle);

}  // namespace game::social
