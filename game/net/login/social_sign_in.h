// Facebook, Google and Play Games as the game uses them, over the platform's sign-in.
#pragma once

#include "engine/platform/sign_in.h"
#include "game/net/web_pictures.h"

namespace game {

namespace KtFacebookExtension {

void Init();
// Shows Facebook's own screen, unless the player is signed in already. `result.in` is false if it failed or
// was canceled.
engine::Routine Login(engine::SignedIn& result);
void LogoutFB();

const std::string& UserName();
const engine::PictureRef& Avatar();
// Both become the account's too, so the gate must have accepted the player first.
void GetUserName();
void GetAvatar();
engine::Event<const engine::PictureRef&>& OnGetAvatarDoneAction();  // with none if it did not come

bool CheckPackageAppIsPresent(const std::string& package);
void GetAvatarByID(const std::string& facebookId, KtGetRequestHttp::Then then);

}  // namespace KtFacebookExtension

namespace KtGoogleExtension {

engine::Routine Login(engine::SignedIn& result);
inline void GetAvatarByID(const std::string& googleID, KtGetRequestHttp::Then then) {
  KtGetRequestHttp::GetGoogleTexture(googleID, std::move(then));
}

}  // namespace KtGoogleExtension

namespace GooglePlayServices {

enum class VerifyStatus { UnVerify, Success, Fail };

VerifyStatus Verify();
inline bool IsAuthAndVerifyDone() { return Verify() != VerifyStatus::UnVerify; }
std::string UserID();
std::string Token();
void Check();       // asks the platform, unless that is done or under way
void RenewToken();  // the token is not used again before the next Check

}  // namespace GooglePlayServices

}  // namespace game
