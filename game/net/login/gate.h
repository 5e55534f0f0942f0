// The gate: where players log in over HTTP, and the forms that it takes.
#pragma once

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

namespace KtPostRequestHttp {

Form CreateGuestLoginForm();
Form CreateReloginForm();
Form CreateFBLoginForm(const std::string& fbToken, const std::string& fbID);
Form CreateGGLoginForm(const std::string& ggToken, const std::string& ggID);
// Link a service to the account that is logged in.
Form CreateSyncFBForm(const std::string& fbToken, const std::string& fbID);
Form CreateSyncGGForm(const std::string& ggToken, const std::string& ggId);
Form CreateSyncGPSForm();
// A new account of the makers' own; the last two may be empty.
Form CreateRegisterKovoAccountForm(const std::string& username, const std::string& password,
                                   const std::string& id, const std::string& token);
// The same for the account that is logged in.
Form LinkKovoAccountForm(const std::string& username, const std::string& password, const std::string& id,
                         const std::string& token);
#if STARVEIL_DEV
Form CreateRemoveDataUser();  // deletes the account on the server
#endif

}  // namespace KtPostRequestHttp

}  // namespace game
