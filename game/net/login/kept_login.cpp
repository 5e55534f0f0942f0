/*
 * Writes a successful gate reply down as this device's login, removes it again, and answers whose
 * login it is. The login itself lives in AccountInfomation, while preferences remember the Play
 * Games user and the maker's account id.
 */
#include "game/net/login/kept_login.h"

#include "engine/file/preferences.h"
#include "engine/value/log.h"
#include "game/data/account/account_information.h"
#include "game/net/login/social_sign_in.h"

namespace game {

using AccountInfomation::ConnectStatus;

static constexpr char kPlayGamesUser[] = "_playGamesUser";  // whose login this device has kept
static constexpr char kMaker[] = "_makerId";

// Neither of the two preferences above is touched here.
void ForgetLogin() {
  engine::LogInfo("Remove Login DataS!!!!!!!!!!!!!!! of " + AccountInfomation::CurrentID());
  AccountInfomation::RemoveLoginData();
  AccountInfomation::RemoveConnectInfo();
  GooglePlayServices::RenewToken();
}

bool IsLoginOfGuest() { return AccountInfomation::IsGuest(AccountInfomation::CurrentID()); }

bool HasMakerLogin() { return engine::Prefs().Text(kMaker) == AccountInfomation::CurrentID(); }
void NoteMaker(const std::string& id) { engine::Prefs().Set(kMaker, id); }

// Account ids are the server's own, so the kept login remembers the Play Games user who made it.
bool IsLoginOfAnotherPlayGamesUser() {
  // If no user was noted or none is verified now, the answer is false and Login keeps the login.
  return AccountInfomation::GetConnectStatus() == ConnectStatus::GPS && engine::Prefs().Has(kPlayGamesUser) &&
         GooglePlayServices::Verify() == GooglePlayServices::VerifyStatus::Success &&
         GooglePlayServices::UserID() != engine::Prefs().Text(kPlayGamesUser);
}

void KeepLogin(const GateReply& reply) {
  // Has to be worked out before the setters below overwrite the values it compares with.
  const bool isNew =
      reply.id != AccountInfomation::CurrentID() || reply.connect != AccountInfomation::GetConnect();
  // A repeated login with equal id and connect leaves the noted user alone, so a different user
  // who signs in later can still be told apart.
  if (isNew && reply.connect == static_cast<int>(ConnectStatus::GPS))
    engine::Prefs().Set(kPlayGamesUser, GooglePlayServices::UserID());
  AccountInfomation::SetConnect(static_cast<ConnectStatus>(reply.connect));
  AccountInfomation::SetLoginData(reply.text);
  AccountInfomation::SetUsername(reply.name);
}

}  // namespace game
