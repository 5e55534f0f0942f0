// The gate: the HTTP login server, and the forms that it takes.
#pragma once

#include "engine/net/http.h"
#include "engine/value/json.h"
#include "engine/value/ordered_map.h"

namespace game {

using Form = engine::OrderedMap<std::string, std::string>;

// What the gate answers.
enum class GateStatus {
  Unknown = -1,
  Success,
  Error,
  UserNotFound,
  TokenInvalid,
  AuthenticationFail,
  VersionOutdate,
  Forbidden,
  UserExisted,
  ActionInvalid,
  ServerMaintain,
};

struct GateReply {
  GateStatus status = GateStatus::Unknown;
  std::string trouble = {};  // for the player, if no answer came or it can't be read
  // Set on success. `text` is the whole reply, including the token: never log it.
  std::string text = {}, id = {}, name = {};
  int connect = 0;
};

engine::HttpCall PostToGate(Form form, float timeLimit);
GateReply ReadGateReply(const engine::HttpReply& reply);

namespace KtPostRequestHttp {

Form CreateGuestLoginForm();
Form CreateGPSLoginForm();
Form CreateReloginForm();
Form CreateFBLoginForm(const std::string& fbToken, const std::string& fbID);
Form CreateGGLoginForm(const std::string& ggToken, const std::string& ggID);
// Link a service to the account that is logged in.
Form CreateSyncFBForm(const std::string& fbToken, const std::string& fbID);
Form CreateSyncGGForm(const std::string& ggToken, const std::string& ggId);
Form CreateSyncGPSForm();
// Registers a username-and-password account; `id` and `token` may be empty.
Form CreateRegisterKovoAccountForm(const std::string& username, const std::string& password,
                                   const std::string& id, const std::string& token);
// Links a username and password to the account that is logged in.
Form LinkKovoAccountForm(const std::string& username, const std::string& password, const std::string& id,
                         const std::string& token);
#if STARVEIL_DEV
Form CreateRemoveDataUser();  // deletes the account on the server
#endif

}  // namespace KtPostRequestHttp

}  // namespace game
