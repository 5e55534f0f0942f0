/*
 * Signs the player in with Facebook, Google or Play Games through the engine's SignIn service, and
 * holds Facebook's name and picture for the account. The Facebook and Google logins are routines
 * that write their outcome into the caller's SignedIn. Name and picture are fetched by separate
 * calls afterwards, kept in one app-wide state and passed on to AccountInfomation. Play Games runs
 * apart from this: Check starts a background query, Verify and Token report on it, and RenewToken
 * voids the token until another check has ended.
 */
#include "game/net/login/social_sign_in.h"

#include "engine/object/game.h"
#include "engine/platform/analytics.h"
#include "engine/platform/device.h"
#include "engine/value/log.h"
#include "engine/value/text.h"
#include "game/data/account/account_information.h"
#include "game/data/settings.h"
#include "game/net/pellar_log.h"

namespace game {
namespace {

using engine::SignedIn;
using engine::SignIn;

constexpr char kFacebookService[] = "Facebook", kGoogleService[] = "Google", kPlayGamesService[] = "GPS";

// Referable, because the picture's callback and the Play Games routine are bound to it.
struct SocialState : engine::Referable {
  bool isFacebookStarted = false;
  std::string facebookName;
  engine::PictureRef facebookPicture;
  engine::Event<const engine::PictureRef&> pictureCame;

  bool isPlayGamesChecked = false, isPlayGamesTokenSpent = false;
  engine::RunningRoutine playGamesCheck;
};
engine::Scoped<SocialState> socialState(engine::Scope::App);

// The result is written only after the answer has come, so the caller's object must outlive the
// routine. An answer that fails leaves a reason, which the Facebook login logs as an error and not
// as a cancelled one.
engine::Routine AskService(const char* service, std::vector<std::string> permissions, SignedIn& result) {
  const engine::Answer<SignedIn> answer = SignIn::Get().Ask(service, permissions);
  result = co_await answer ? *answer : SignedIn{.reason = "no answer"};
}

// Every login waits for it, and it may never be answered.
engine::Routine CheckPlayGames() {
  constexpr int kLongest = 600;  // ticks, since a phone may stop the game meanwhile
  const int64_t due = engine::Time().tick + kLongest;
  const engine::Answer<SignedIn> answer = SignIn::Get().Check(kPlayGamesService);
  // Begun at tick 1000, this gives up at tick 1601. The flags are set either way, so Verify stops
  // saying UnVerify even when nothing was answered.
  co_await engine::Until([&] { return answer.Ended() || engine::Time().tick > due; });
  socialState->isPlayGamesChecked = true;
  socialState->isPlayGamesTokenSpent = false;
}

}  // namespace

namespace KtFacebookExtension {

void Init() {
  // The exchange returns the old value: false on the first call, which goes on, and true on later
  // ones. So the activation event is sent once, though Login calls this each time.
  if (std::exchange(socialState->isFacebookStarted, true)) return;
  engine::Analytics::Get().Send({.event = "fb_mobile_activate_app"});
  if (SignIn::Get().State(kFacebookService).in) engine::LogInfo("FB login success!");
}

engine::Routine Login(SignedIn& result) {
  Init();
  result = SignIn::Get().State(kFacebookService);
  const std::vector<std::string> permissions{"public_profile", "email"};
  // A player whom the service still knows is taken as he is, without being asked again.
  if (!result.in) co_await AskService(kFacebookService, permissions, result);
  if (result.in) co_return;
  const bool isError = !result.reason.empty() && result.reason != "cancelled";
  engine::LogInfo(isError ? "Error when login with FB, " + result.reason : "FB login failed");
}

// The cached name and picture must go too: GetUserName fills only an empty name and GetAvatar
// prefers a picture it holds, so the next player would get the former one's.
void LogoutFB() {
  SignIn::Get().Leave(kFacebookService);
  socialState->facebookName.clear();
  socialState->facebookPicture = {};
}

const std::string& UserName() { return socialState->facebookName; }
const engine::PictureRef& Avatar() { return socialState->facebookPicture; }
engine::Event<const engine::PictureRef&>& OnGetAvatarDoneAction() { return socialState->pictureCame; }

void GetUserName() {
  const SignedIn& player = SignIn::Get().State(kFacebookService);
  if (!player.in) return engine::LogWarning("Error when get username from FB! Nobody is signed in");
  if (UserName().empty()) socialState->facebookName = player.name;
  PellarLog::LogSuccess("FB Username: " + UserName());
  AccountInfomation::SetUsername(UserName());
}

void GetAvatar() {
  // A picture already held is handed over at once, and OnGetAvatarDoneAction is not raised.
  if (Avatar()) {
    AccountInfomation::Avatar() = Avatar();
    return;
  }
  const std::string id = SignIn::Get().State(kFacebookService).id;
  // The id is captured by value and compared when the download ends, since the player may have
  // changed meanwhile; such a picture is dropped. The event is raised even then and after a
  // failure, so listeners must expect an empty picture.
  GetAvatarByID(id, {&*socialState, [id](const engine::Picture* picture) {
                       if (picture && SignIn::Get().State(kFacebookService).id == id) {  // still that player
                         socialState->facebookPicture.Set(*picture);
                         AccountInfomation::Avatar() = Avatar();
                       }
                       OnGetAvatarDoneAction().Raise(Avatar());
                     }});
}

bool CheckPackageAppIsPresent(const std::string& package) { return engine::Device::Get().HasApp(package); }

void GetAvatarByID(const std::string& facebookId, KtGetRequestHttp::Then then) {
  const std::string& graph = TheSettings().facebookGraph;
  // Without a configured address the callback runs at once, before this function returns, with
  // null as for a missing picture.
  if (graph.empty()) return then(nullptr);
  KtGetRequestHttp::GetTexture(
      graph + engine::UrlEscape(facebookId) + "/picture?width=128&height=128&type=square&redirect=true",
      std::move(then));
}

}  // namespace KtFacebookExtension

// Not a coroutine itself: it logs when called and hands back AskService's routine. Unlike
// Facebook's login it asks every time, without looking at the present state.
engine::Routine KtGoogleExtension::Login(SignedIn& result) {
  engine::LogInfo("Google Calling SignIn");
  return AskService(kGoogleService, {}, result);
}

namespace GooglePlayServices {

VerifyStatus Verify() {
  // Tested first, as the player may still be signed in while his token is spent. Success comes
  // next, so a sign-in that arrives after the check timed out still counts; Fail needs a check
  // that has ended.
  if (socialState->isPlayGamesTokenSpent) return VerifyStatus::UnVerify;
  if (SignIn::Get().State(kPlayGamesService).in) return VerifyStatus::Success;
  return socialState->isPlayGamesChecked ? VerifyStatus::Fail : VerifyStatus::UnVerify;
}

std::string UserID() { return SignIn::Get().State(kPlayGamesService).id; }
std::string Token() {
  return socialState->isPlayGamesTokenSpent ? "" : SignIn::Get().State(kPlayGamesService).token;
}

void Check() {
  SocialState& state = *socialState;
  // A second call during a check starts nothing, so one query runs at a time.
  if (IsAuthAndVerifyDone() || state.playGamesCheck.Running()) return;
  state.playGamesCheck = engine::Routines::Get().Start(CheckPlayGames(), &state, engine::Lasts::Program);
}

// Only marks the token: Token is empty and Verify says UnVerify until CheckPlayGames ends and
// clears the mark.
void RenewToken() { socialState->isPlayGamesTokenSpent = true; }

}  // namespace GooglePlayServices

}  // namespace game
