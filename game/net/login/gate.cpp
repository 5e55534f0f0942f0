/*
 * Builds the login forms, posts them to the gate and turns its answers into GateReply values.
 * Login makes a form with one of the functions below, awaits the call from PostToGate and passes
 * the result to ReadGateReply. A refusal by the gate comes back as its status alone. A reply that
 * did not arrive or can't be read leaves the status Unknown and puts a text for the player in
 * `trouble`.
 */
#include "game/net/login/gate.h"

#include "engine/platform/device.h"
#include "engine/text/texts.h"
#include "engine/value/log.h"
#include "engine/value/text.h"
#include "game/data/account/account_information.h"
#include "game/data/settings.h"
#include "game/net/app_facts.h"
#include "game/net/login/social_sign_in.h"
#include "game/net/session/replies.h"

namespace game {
namespace {

constexpr int64_t kLongestGateReply = 64 * 1024;  // bytes

// Some gates write their numbers as texts.
int NumberFrom(const Json& json) {
  // The text "3" and the number 3 both give 3.
  return json.IsText() ? engine::ParseInt(json.Text()).value() : json.Int();
}

// Forms hold tokens and passwords, so they travel encrypted or stay on this machine.
bool IsSafeGate(const std::string& url) {
  return engine::Lower(url).starts_with("https://") || engine::IsOnThisMachine(url);
}

}  // namespace

engine::HttpCall PostToGate(Form form, float timeLimit) {
  const bool isSafe = IsSafeGate(TheSettings().gate);
  if (!isSafe) engine::LogWarning("The gate's address must begin with https://");
  // Send is called in both cases, so the caller has a call to await and meets a bad address in
  // ReadGateReply, as it would a broken connection.
  return engine::Send({.url = isSafe ? TheSettings().gate : "",  // without an address the call fails
                       .form = std::move(form),
                       .timeLimit = timeLimit,
                       .sizeLimit = kLongestGateReply});
}

GateReply ReadGateReply(const engine::HttpReply& reply) {
  if (!reply.Ok()) {
    const std::string why = ForLog(reply.error);
    engine::LogError("The gate can't be reached: " + why);
    return {.trouble = engine::Texts::Of("login-gate-failed", reply.code, why)};
  }
  try {
    const Json json = WithoutNulls(Json::Parse(reply.body));
    // A number that the enum does not name survives the cast. It differs from Success, so it is
    // returned as a refusal, for which Login has no text.
    const auto status = static_cast<GateStatus>(NumberFrom(json.At("status")));
    // Returns before `data` is read, so a refusal need not carry that field.
    if (status != GateStatus::Success) return {.status = status};
    const Json& data = json.At("data");
    // KeepLogin stores `text` as the login data and casts `connect` to a ConnectStatus, so both
    // are handed on as they came.
    return {.status = status,
            .text = reply.body,
            .id = AccountInfomation::IdIn(reply.body),
            .name = data.TextOr("name", ""),
            .connect = NumberFrom(data.At("aT"))};
  } catch (const std::exception&) {  // its message might quote the token
    return {.trouble = engine::Texts::Of("login-gate-unread")};
  }
}

}  // namespace game

namespace game::KtPostRequestHttp {
namespace {

constexpr char kPlatform[] = "1";  // phones; a desktop stands for one

// Adds what the gate is told about the app and the device. It writes last, so these three keys win
// over equal ones in the form.
Form With(Form form) {
  form["platformId"] = kPlatform;
  form["appVer"] = std::to_string(theApp.version());
  form["device"] = engine::Device::Get().id;
  return form;
}

// Ids are public, so whoever links an account proves that it is theirs.
Form WithAccount(Form form) {
  // This has a key of its own because "token" is taken in the Play Games form, where it holds that
  // service's token.
  form["accountToken"] = AccountInfomation::Token();
  return With(std::move(form));
}

}  // namespace

using AccountInfomation::CurrentID;
using AccountInfomation::ForceNewToken;

Form CreateGuestLoginForm() {
  // A verified Play Games user is preferred to the device id, so "guest" can lead to the account
  // of that user. Login therefore waits for Play Games before it asks for this form.
  if (GooglePlayServices::Verify() == GooglePlayServices::VerifyStatus::Success) return CreateGPSLoginForm();
  return With({{"command", "quickPlay"}, {"id", engine::Device::Get().id}});
}
Form CreateGPSLoginForm() {
  return With({{"command", "loginGPGS"},
               {"id", GooglePlayServices::UserID()},
               {"token", GooglePlayServices::Token()}});
}
Form CreateReloginForm() {
  // Logs in again to the current account by its id and token, without asking any outside service.
  return With({{"command", "login"}, {"id", CurrentID()}, {"token", ForceNewToken()}});
}
Form CreateFBLoginForm(const std::string& fbToken, const std::string& fbID) {
  return With({{"command", "loginFb"}, {"id", fbID}, {"fbToken", fbToken}});
}
Form CreateGGLoginForm(const std::string& ggToken, const std::string& ggID) {
  return With({{"command", "loginGoogle"}, {"id", ggID}, {"googleToken", ggToken}});
}
Form CreateSyncFBForm(const std::string& fbToken, const std::string& fbID) {
  return WithAccount({{"command", "syncFb"}, {"id", CurrentID()}, {"fbId", fbID}, {"fbToken", fbToken}});
}
Form CreateSyncGGForm(const std::string& ggToken, const std::string& ggId) {
  return WithAccount(
      {{"command", "syncGoogle"}, {"id", CurrentID()}, {"googleId", ggId}, {"googleToken", ggToken}});
}
Form CreateSyncGPSForm() {
  // "id" is the game account and "gId" the Play Games user who is to be linked to it.
  return WithAccount({{"command", "syncGPGS"},
                      {"id", CurrentID()},
                      {"gId", GooglePlayServices::UserID()},
                      {"token", GooglePlayServices::Token()}});
}
Form CreateRegisterKovoAccountForm(const std::string& username, const std::string& password,
                                   const std::string& id, const std::string& token) {
  Form form{{"command", "reg"}, {"user", username}, {"pass", password}};
  // Empty values are left out altogether, so the gate gets no "id" or "token" field that is blank.
  if (!id.empty()) form["id"] = id;
  if (!token.empty()) form["token"] = token;
  return With(std::move(form));
}
Form LinkKovoAccountForm(const std::string& username, const std::string& password, const std::string& id,
                         const std::string& token) {
  // The command is the same as for registering, but id and token are always sent, even when empty.
  return With({{"command", "reg"}, {"user", username}, {"pass", password}, {"id", id}, {"token", token}});
}
#if STARVEIL_DEV
// Does not pass through With, so it carries the command and the account id and nothing else.
Form CreateRemoveDataUser() { return {{"command", TheSettings().deletionWord}, {"id", CurrentID()}}; }
#endif

}  // namespace game::KtPostRequestHttp
