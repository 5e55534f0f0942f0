// The login that this device keeps, so that the next start logs in again without asking.
#pragma once

#include "game/net/login/gate.h"

namespace game {

void KeepLogin(const GateReply& reply);
void ForgetLogin();
// Whether a guest's login on this device would lead to the same account again.
bool IsLoginOfGuest();
bool HasMakerLogin();                   // whether this device knows a maker account of the open account
void NoteMaker(const std::string& id);  // whom a maker account has led to
bool IsLoginOfAnotherPlayGamesUser();   // than the one who is signed in now

}  // namespace game
