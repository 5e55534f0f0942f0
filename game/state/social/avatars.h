// Players' faces: a built-in picture of assets/config/VelmRes/SO/AvatarSO.json, or the picture of a social
// account.
//
//   face->picture = AvatarManager::GetAvatarCurrent();
//   AvatarManager::GetAvatarOther(row.id, row.a, {this, &Row::ShowFace});
#pragma once

#include "engine/draw/picture.h"
#include "engine/event/event.h"
#include "game/data/account/account_information.h"
#include "game/data/ship_id.h"

namespace game::social {

// Avatar ids. 0 means that none was chosen.
constexpr int kDefaultAvatar = 10;
using AccountInfomation::kAppleAvatar, AccountInfomation::kFacebookAvatar, AccountInfomation::kGoogleAvatar;

enum class AvatarType { Ship, Boss, Other };
ENUM_NAMES(AvatarType, Ship, Boss, Other);

// What unlocks an avatar.
struct AvatarDefedency {
  AvatarType avatarType = AvatarType::Other;
  int avatarLevel = 0;  // for Boss the campaign level to pass, else the index of the ship to own

  bool isAvaAvail() const;
  bool isAvaUnlocFirstTimePassCampaign() const;  // its level is the highest that is passed
  bool isAvaUnlockFirstTimeWithShip(ShipIndex ship) const;
};

struct AvatarConf {
  AvatarDefedency avatarDefedency;
  engine::PictureRef sprAva;
  int idAva = 0;
};

namespace AvatarManager {

// The account's social picture first, if it has one; that is the default avatar until it has been fetched.
std::vector<AvatarConf> avatarConfs();

int avaID();
// Stores the choice and sends it with the public profile, if need be at the next login. False for an avatar
// that is locked or unknown.
bool Choose(int id);
engine::Event<>& changed();  // the player's own picture has changed

engine::PictureRef GetAvatarCurrent();        // the default one if the chosen picture is of another login
engine::PictureRef GetAvatarDefault(int id);  // a built-in one; the default avatar for an unknown id
// Answers at once for a built-in avatar. The default one for a social picture that can't be had.
void GetAvatarOther(const std::string& userId, int id, engine::Callback<engine::PictureRef> then);

// The campaign has unlocked an avatar, and the player has not looked at the choice since.
bool HasUnlockNotice();
void ClearUnlockNotice();
void NoteNewShip(ShipIndex ship);  // sets the notice if an avatar belongs to this ship, which is owned by now

}  // namespace AvatarManager
}  // namespace game::social
