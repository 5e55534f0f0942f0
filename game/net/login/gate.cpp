#include "game/net/login/gate.h"

#include "engine/platform/device.h"
#include "engine/platform/sign_in.h"
#include "game/data/account/account_information.h"
#include "game/data/settings.h"

namespace game::KtPostRequestHttp {
namespace {

constexpr char kPlatform[] = "1";  // phones; a desktop stands for one
constexpr char kAppVersion[] = "1";

const engine::SignedIn& PlayGames() { return engine::SignIn::Get().State("GPS"); }

Form With(Form form) {
  form["platformId"] = kPlatform;
  form["appVer"] = kAppVersion;
  form["device"] = engine::Device::Get().id;
  return form;
}

}  // namespace

using AccountInfomation::ConnectStatus;
using AccountInfomation::CurrentID;
using AccountInfomation::Token;

Form CreateGuestLoginForm() {
  if (const engine::SignedIn& games = PlayGames(); games.in)
    return With({{"command", "loginGPGS"}, {"id", games.id}, {"token", games.token}});
  return With({{"command", "quickPlay"}, {"id", engine::Device::Get().id}});
}
Form CreateReloginForm() {
  if (PlayGames().in && AccountInfomation::GetConnectStatus() != ConnectStatus::GPS)
    return CreateSyncGPSForm();
  return With({{"command", "login"}, {"id", CurrentID()}, {"token", Token()}});
}
Form CreateFBLoginForm(const std::string& fbToken, const std::string& fbID) {
  return With({{"command", "loginFb"}, {"id", fbID}, {"fbToken", fbToken}});
}
Form CreateGGLoginForm(const std::string& ggToken, const std::string& ggID) {
  return With({{"command", "loginGoogle"}, {"id", ggID}, {"googleToken", ggToken}});
}
Form CreateSyncFBForm(const std::string& fbToken, const std::string& fbID) {
  return With({{"command", "syncFb"}, {"id", CurrentID()}, {"fbId", fbID}, {"fbToken", fbToken}});
}
Form CreateSyncGGForm(const std::string& ggToken, const std::string& ggId) {
  return With({{"command", "syncGoogle"}, {"id", CurrentID()}, {"googleId", ggId}, {"googleToken", ggToken}});
}
Form CreateSyncGPSForm() {
  const engine::SignedIn& games = PlayGames();
  return With({{"command", "syncGPGS"}, {"id", CurrentID()}, {"gId", games.id}, {"token", games.token}});
}
Form CreateRegisterKovoAccountForm(const std::string& username, const std::string& password,
                                   const std::string& id, const std::string& token) {
  Form form{{"command", "reg"}, {"user", username}, {"pass", password}};
  if (!id.empty()) form["id"] = id;
  if (!token.empty()) form["token"] = token;
  return With(std::move(form));
}
Form LinkKovoAccountForm(const std::string& username, const std::string& password, const std::string& id,
                         const std::string& token) {
  return With({{"command", "reg"}, {"user", username}, {"pass", password}, {"id", id}, {"token", token}});
}
#if STARVEIL_DEV
Form CreateRemoveDataUser() { return {{"command", TheSettings().deletionWord}, {"id", CurrentID()}}; }
#endif

}  // namespace game::KtPostRequestHttp
