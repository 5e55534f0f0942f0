// The service menu: the account's id and links, gifts and mail, settings, and the ways to the makers.
#include "engine/platform/device.h"
#include "engine/value/text.h"
#include "game/core/util/motion.h"
#include "game/data/account/account_data.h"
#include "game/data/account/account_information.h"
#include "game/data/settings.h"
#include "game/home/hub/new_home_controller.h"
#include "game/net/login/kept_login.h"
#include "game/net/login/login.h"
#include "game/net/login/social_sign_in.h"
#include "game/net/pellar_log.h"
#include "game/net/session/replies.h"
#include "game/net/session/web_socket_manager.h"
#include "game/state/liveops/daily/daily_gift_manager.h"
#include "game/ui/kit/widgets.h"
#include "game/ui/notices/toasts.h"
#include "game/ui/notices/waiting.h"
#include "game/ui/popups/canvas_popup.h"

namespace game::home {

// Backs the buttons of the service menu and redraws its id, badges and links when it opens. Gifts,
// mail, codes and linking first pass RequireOnline, while outside pages open through the device.
// The longest path is linking a sign-in: ConnectWith starts Link, which waits for the network's
// sign-in, hands the token to Sync and then refreshes the menu if it still exists. As that routine
// may outlast the menu, Link and Sync are static and work on their own copies of what they need.
class UIService : public BasePopupUI {
 public:
  Ref<kit::Badge> notiDailyGift, notiMail;
  Ref<engine::Label> idText;

  void ClickDailyGift() {
    if (RequireOnline()) Keep(OpenAfterBlink("ShowDailyGiftPopUp"));
  }
  void OnBtnMailClick() {
    if (RequireOnline()) Keep(OpenPrepared(Need::Mail, "ShowMailPopUp"));
  }
  void ClickGiftCode() {
    if (RequireOnline()) CanvasPopup::instance()->Show("ShowGiftCodePopup");
  }
  void ClickSetting() { CanvasPopup::instance()->ShowSettingHome(); }

  // --- Outside the game ---
  void ClickFeedback() {
    if (!RequireOnline()) return;
    const std::string subject = "Feedback for Starveil (Android) version (" + Phone().appVersion + ") - " +
                                Phone().model + " - " + Phone().system;
    // The subject has spaces, which a mailto address can't hold as they are: "Feedback for" is
    // sent as "Feedback%20for". The empty body leaves the text to the player.
    Phone().Open("mailto:" + TheSettings().supportMail + "?subject=" + MyEscapeURL(subject) + "&body=");
  }
  void ClickSocial() {
    const Settings& settings = TheSettings();
    const bool hasApp = KtFacebookExtension::CheckPackageAppIsPresent(settings.communityPackage);
    // The app's own address needs both its package on the device and an entry in the settings; if
    // either is lacking, the plain link opens instead.
    Phone().Open(hasApp && !settings.communityApp.empty() ? settings.communityApp : settings.communityLink);
  }
  void ClickRate() { Phone().Open(TheSettings().storePage); }
  void ClickYoutube() { Phone().Open(TheSettings().videoChannel); }
  void ClickTwitter() { Keep(OpenTwitter()); }

  // --- The account ---
  void ConnectWithFB() { ConnectWith(kFacebook); }
  void ConnectWithGG() { ConnectWith(kGoogle); }
  // Closing the Kovo dialog runs SetupUIStatus, as the login may have changed there and the Kovo
  // entry depends on HasMakerLogin.
  void ConnectWithKovo() {
    if (RequireOnline())
      CanvasPopup::instance()->Show("ShowKovoAccount", {.closed = {this, &UIService::SetupUIStatus}});
  }
  void DisconnectEvent() { LogOutPlayer(); }
  void OnCheatBtnClick() { DeveloperToolsAsked().Raise(AccountInfomation::CurrentID()); }
  void CopyIdToClipBoard() {
    ToastManager::Show(engine::Texts::Of("kit-copied"));
    ClipboardExtension::CopyToClipboard(AccountInfomation::CurrentID());
  }

  void Start() override {
    BadgeChanged().Add(this, [this](Entry) { ShowBadges(); });
    engine::App().paused.Add(this, [this](bool) { mIsAppLeft = true; });
  }
  void Opened() override {
    SetupUIStatus();
    ShowBadges();
    const Settings& settings = TheSettings();
    bool hasLinks = false;
    // An entry without an address is hidden, so that no button leads nowhere. The common "Links"
    // part stays as long as one address is set: with just a storePage, "Rate" and "Links" show and
    // the other four are hidden.
    for (const auto& [entry, address] : {std::pair{"Feedback", settings.supportMail},
                                         {"Community", settings.communityLink},
                                         {"Rate", settings.storePage},
                                         {"Videos", settings.videoChannel},
                                         {"News", settings.twitterLink}}) {
      kit::View(object).Show(entry, !address.empty());
      hasLinks |= !address.empty();
    }
    kit::View(object).Show("Links", hasLinks);
  }

  void SetupUIStatus() {
    idText->SetText(engine::Wording::Key("service-id", AccountInfomation::CurrentID()));
    kit::View(object).Show("Kovo", !HasMakerLogin());
  }

 private:
  // A sign-in service that an account can be linked with.
  struct Network {
    // Fills in the SignedIn it is given by reference, so that object must live until the awaited
    // routine ends; Link keeps it as a local of its own.
    engine::Routine (*signIn)(engine::SignedIn&);
    Form (*form)(const std::string& token, const std::string& userId);
    AccountInfomation::ConnectStatus connect;
    const char *name, *title, *logName, *takenLogName;
  };
  static constexpr Network kFacebook{&KtFacebookExtension::Login,
                                     &KtPostRequestHttp::CreateSyncFBForm,
                                     AccountInfomation::ConnectStatus::Facebook,
                                     "facebook",
                                     "Facebook",
                                     "SyncFB",
                                     "facebook"};
  static constexpr Network kGoogle{&KtGoogleExtension::Login,
                                   &KtPostRequestHttp::CreateSyncGGForm,
                                   AccountInfomation::ConnectStatus::Google,
                                   "google",
                                   "Google",
                                   "SyncGG",
                                   "gg"};

  static engine::Device& Phone() { return engine::Device::Get(); }
  // A blank becomes %20.
  static std::string MyEscapeURL(const std::string& text) { return engine::UrlEscape(text); }

  void ShowBadges() {
    notiDailyGift->Show(!liveops::DailyGiftManager::Get().isReceived);
    notiMail->Show(HasBadge(Entry::Mail));
  }

  // If the app is there, it has paused the game a second later.
  engine::Routine OpenTwitter() {
    if (!TheSettings().twitterApp.empty()) Phone().Open(TheSettings().twitterApp);
    co_await engine::Seconds(1);
    if (!std::exchange(mIsAppLeft, false)) Phone().Open(TheSettings().twitterLink);
  }

  void ConnectWith(const Network& network) {
    if (!RequireOnline()) return;
    const engine::RunningRoutine linking =
        engine::Routines::Get().Start(Link(this, network), &AccountData::Now(), engine::Lasts::Program);
    // The waiting sign goes by whether the linking still runs, not by how it ends. The lambda
    // holds its own copy of the handle, since it can be asked after this method has returned.
    WebSocketManager::Get().ShowWaitingWhile([linking] { return linking.Running(); });
  }

  // It outlives the menu, as the gate's reply holds the account's new token, but not the account. The service
  // may never answer.
  static engine::Routine Link(Ref<UIService> menu, Network network) {
    engine::SignedIn player;
    co_await network.signIn(player);
    // Without a sign-in there is no token to send, so it ends here with a message and the gate
    // isn't asked.
    if (!player.in) co_return OnFailSync();
    co_await Sync(network, player.token, player.id);
    // The menu may have been destroyed during the waits, so the reference is tested before use.
    // The refresh follows a failed Sync too.
    if (menu) menu->SetupUIStatus();
  }

  static engine::Routine Sync(Network network, std::string token, std::string userId) {
    constexpr float kTimeLimit = 15;
    // Remembered before the wait, to be compared with the account that is current when the reply
    // arrives.
    const std::string asking = AccountInfomation::CurrentID(), name = network.name;
    const engine::HttpCall call = PostToGate(network.form(token, userId), kTimeLimit);
    // A call that fails is logged here. If the error text is empty, the HTTP code stands in for
    // it: code 503 gives "HTTP 503".
    if (!co_await call)
      co_return engine::LogError(
          "error when sync with " + name + ": " +
          ForLog(call->error.empty() ? "HTTP " + std::to_string(call->code) : call->error));
    const GateReply reply = ReadGateReply(*call);
    // A reply for an account that is no longer current must not be stored: its token would
    // overwrite the login of the account now playing. Nothing is shown in that case, nor when
    // ReadGateReply reports trouble.
    if (!reply.trouble.empty() || asking != AccountInfomation::CurrentID()) co_return;
    if (reply.status == GateStatus::Success) {
      PellarLog::LogSuccess(std::string(network.logName) + " success!");
      ToastManager::Show(engine::Texts::Of("login-linked", name));
      AccountInfomation::SetLoginData(reply.text);
      AccountInfomation::SetConnect(network.connect);
      if (network.connect == AccountInfomation::ConnectStatus::Facebook) {
        KtFacebookExtension::GetUserName();
        KtFacebookExtension::GetAvatar();
      }
    } else if (reply.status == GateStatus::UserExisted) {
      engine::LogInfo(std::string("error when sync with ") + network.takenLogName);
      ToastManager::Refuse(engine::Texts::Of("login-link-taken", network.title));
    } else {
      engine::LogInfo(
          engine::Format("error when sync with {0}: status {1}", name, static_cast<int>(reply.status)));
      ToastManager::Refuse(engine::Texts::Of("login-link-failed", name, static_cast<int>(reply.status)));
    }
  }

  static void OnFailSync() { ToastManager::Refuse(engine::Texts::Of("login-link-broken")); }

  bool mIsAppLeft = false;
};
DESCRIBE(UIService, notiDailyGift, notiMail, idText, ClickDailyGift, OnBtnMailClick, ClickGiftCode,
         ClickSetting, ClickFeedback, ClickSocial, ClickRate, ClickYoutube, ClickTwitter, ConnectWithFB,
         ConnectWithGG, ConnectWithKovo, DisconnectEvent, OnCheatBtnClick, CopyIdToClipBoard, SetupUIStatus);

}  // namespace game::home
