// Who the player is: how the account is connected, the last login's answer, name and country. Persistent
// values are stored in the preferences, which only this app can read.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/draw/picture.h"
#include "engine/time/routine.h"
#include "engine/value/enum_names.h"

namespace game::AccountInfomation {

enum class ConnectStatus { Facebook = 1, Google, Apple, Guest, GPS };
ENUM_NAMES(ConnectStatus, Facebook, Google, Apple, Guest, GPS);

// The gate's answer to the last login, with id, token and the servers' addresses.
bool HaveLoginData();
std::optional<std::string> GetLoginData();
std::string IdIn(const std::string& loginData);   // throws if it is not complete
void SetLoginData(const std::string& loginData);  // throws, and changes nothing, if it can't be read
void RemoveLoginData();
void RefreshUserData();  // id, token and addresses are read from it anew

void SetConnect(ConnectStatus connect);
int GetConnect();  // -1: there is none
ConnectStatus GetConnectStatus();
std::string GetConnectStr();
void RemoveConnectInfo();

// The account that is logged in. Before the first login: the sign-in service's, else this device's. It stays
// until a login is stored or forgotten.
std::string CurrentID();
// The account that is played here. If nobody is logged in, it is the last one to which a guest's login led.
// Before the first of them it is this device's id, as the sign-in service does not answer in every run.
std::string PlayedID();
// The name of the played account's save. That of the device's id becomes the first guest's, if he is new.
std::string SaveID();
bool IsGuest(const std::string& id);  // whether a guest's login has last led to this account
void NoteGuest(const std::string& id);
void NoteFirstGuest(const std::string& id);  // whose save the device's is; empty: nobody's
std::string Token();
std::string ForceNewToken();  // read anew from the stored login
std::vector<std::string> Urls();

std::string Username();
void SetUsername(const std::string& name);

// The country code in lower case; empty until it is known, and then asking for it starts a look-up.
std::string Country();
int Timezone();  // UTC offset in whole hours
void SetCountryAndTimezone(const std::string& country, int timezone);
// Looks them up, also if they are known, and stores them; true if that went well.
engine::Outcome GetAndSetCountryAndTimezone();

engine::PictureRef& Avatar();  // the player's own picture; none before a login has set it
// Avatar ids that stand for a connected service's picture. All others are built-in pictures.
constexpr int kFacebookAvatar = 1000, kGoogleAvatar = 1001, kAppleAvatar = 1002;
int GetAvatarIndex();  // the connected service's, or 0

}  // namespace game::AccountInfomation
