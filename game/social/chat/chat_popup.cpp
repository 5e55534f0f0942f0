// The chat's screen with its three tabs, and its button on the fleet's home.
#include "game/core/ui/ui_extension.h"
#include "game/data/account/account_information.h"
#include "game/net/login/login.h"
#include "game/social/friends/chat_friend_content_ui.h"
#include "game/state/progress/home/home_hub.h"
#include "game/state/social/flags.h"
#include "game/ui/kit/widgets.h"
#include "game/ui/popups/canvas_popup.h"

namespace game::social {
namespace {

// Any nonzero status lights the badge on the home, negative values included; 0 clears it.
void ShowNoti(int status) { home::SetBadge(home::Entry::Chat, status != 0); }

// While the chat is open, the home screen is hidden.
void ShowHomeUI(bool on) {
  // Now() can be null, as when the chat closes while no home is there; then there is nothing to
  // fade.
  if (const auto& hub = home::Hub::Now()) hub->Owner().object->GetOrAdd<engine::FadeGroup>().Show(on);
}

// Expects a home to exist, since Now() is dereferenced without a test; the caller is a click on
// the hub. Showing and closing are a pair: what the first callback hides, the second brings back.
void ShowChatPopupEvent() {
  if (!RequireOnline()) return;
  const auto shown = [](BasePopupUI*) {
    ShowNoti(0);
    ShowHomeUI(false);
  };
  engine::Component* home = &home::Hub::Now()->Owner();
  CanvasPopup::instance()->Show("ShowChatPopup",
                                {.shown = {home, shown}, .closed = {home, [] { ShowHomeUI(true); }}});
}

// Asks at once and then after each pause of 30 seconds. An offline turn is skipped without ending
// the loop, so asking resumes at the next turn after the connection is back.
engine::Routine SendGetNotiLoop() {
  while (true) {
    if (Login::Get().IsOnline()) ChatWSExtension::SendGetNotification();
    co_await engine::Seconds(30);
  }
}

// Wires each home as it opens: the click, the badge and the asking loop all belong to that home's
// component, so a new home needs its own set.
const home::AtMoment chatHomeBtnNoti(home::Moment::Opened, [](home::Hub& hub) {
  engine::Component* home = &hub.Owner();
  hub.OnClick(home::Entry::Chat, {home, [] { ShowChatPopupEvent(); }});
  ChatNews().onChatNotification.Add(home, &ShowNoti);
  home->Run(SendGetNotiLoop());
  if (CanvasPopup::Exists()) CanvasPopup::instance()->LoadPopupBehind(true, "chatPopup", false, {});
});

}  // namespace

class ChatPopup : public BasePopupUI {
 public:
  enum Tabs { World, Country, Friends };

  Ref<kit::Tabs> tabs;
  Ref<ChatContentUI> chatContent;
  Ref<ChatFriendContentUI> friendContent;
  Ref<engine::FadeGroup> countryIconCG;

  void Created() override {
    friendContent->chatContent = chatContent, chatContent->countryIconCG = countryIconCG;
  }
  // The badges are cleared before the server is asked again, so that the answer, which arrives
  // through SetNoti, has the last word.
  void Opened() override {
    ShowCountry();
    ChatWSExtension::JoinChat();
    DisableNoti();
    ChatWSExtension::SendGetNotification();
    ChatNews().onChatNotification.RemoveOwner(this);  // it may be opened again while it fades
    ChatNews().onChatNotification.Add(this, &ChatPopup::SetNoti);
    // visit tests false on the first opening and again once the home it referred to is gone.
    // Reopened on the same home, the chat returns to the chosen tab, for example 2 for Friends; on
    // a new home it starts at World, 0.
    const bool isNewVisit = !visit;
    if (const auto& hub = home::Hub::Now()) visit = &hub->Owner();
    if (isNewVisit) friendContent->ForgetTab();
    tabs->Choose(isNewVisit ? World : tabs->Chosen());
  }
  // The screen's arrow does what the back key does: it closes the emoji and leaves a private chat first.
  void CloseByBackSystem() override { BackSystem::Instance()->Pop(ClosedBy::Player); }
  void Disabled() override {
    // A screen that is merely hidden leaves the chat; one that is being destroyed skips the call.
    if (!object->Dying()) ChatWSExtension::LeaveChat();
    ChatNews().onChatNotification.RemoveOwner(this);
    BasePopupUI::Disabled();
  }

  void SetCountryIcon(engine::PictureRef flag) {
    kit::View(object).Get<engine::Image>("Country/Icon").picture = flag;
  }

  // The Friends tab hands everything to friendContent and returns early. For the other two,
  // HideFriendTab has to come first: it ends a private chat, after which the shared chatContent is
  // set up for the world or the country.
  void Active(int tab) {
    if (tab == Friends) {
      Chat().chatType = ChatType::FRIEND;
      UIExtension::HideCanvas(countryIconCG.Get());
      return friendContent->ShowFriendTab();
    }
    friendContent->HideFriendTab();
    chatContent->SetShowContentUIByTab(false);
    tab == World ? chatContent->SetChatGlobalEvent() : chatContent->SetChatCountryEvent();
  }

  // Values 1 to 7 are read as flags, anything else as none. The badge on the Friends tab tests
  // status itself, so a status of 8 lights that badge but neither of the two inside the tab.
  void SetNoti(int status) {
    const int flags = status > 0 && status < 8 ? status : 0;
    kit::View(tabs->object).Get<kit::Badge>("Friends/Badge").Show(status != 0);
    friendContent->SetNoti(flags & protocol::ChatStatusStruct::kUnread,
                           flags & protocol::ChatStatusStruct::kRequests);
  }
  void DisableNoti() { SetNoti(0); }

 private:
  void ShowCountry() {
    const engine::PictureRef flag = FlagManager::GetCountryFlag(AccountInfomation::Country());
    // With no flag for the player's country the tab's icon takes a substitute, while the separate
    // CountryIcon/Flag is hidden.
    SetCountryIcon(flag ? flag : FlagManager::GetCountryFlag(""));
    const kit::View view(object);
    view.Get<engine::Image>("CountryIcon/Flag").picture = flag;
    view.Show("CountryIcon/Flag", static_cast<bool>(flag));
  }

  Ref<engine::Component> visit;  // the home it was last opened on; on the next one it begins anew
};
DESCRIBE(ChatPopup, tabs, chatContent, friendContent, countryIconCG, Active, SetNoti, DisableNoti);

}  // namespace game::social
