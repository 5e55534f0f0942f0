/*
 * Gives a row's avatar a picture at once, the player's own or the default, and replaces the
 * default when the other user's arrives.
 */
#include "game/social/chat/player_face.h"

#include "game/data/account/account_information.h"
#include "game/state/social/avatars.h"
#include "game/ui/kit/profile/open_profile.h"

namespace game::social {

void PlayerFace::Setup(const std::string& userId, int avatar) {
  // Stored before show runs: show compares it with the captured userId and would drop even the
  // first picture otherwise.
  id = userId;
  const auto show = [this, userId](engine::PictureRef picture) {
    if (id == userId) kit::View(object).Get<engine::Image>("Avatar").picture = picture;
  };
  if (id == AccountInfomation::CurrentID()) return show(AvatarManager::GetAvatarCurrent());
  show(AvatarManager::GetAvatarDefault(kDefaultAvatar));
  AvatarManager::GetAvatarOther(id, avatar, {this, show});
}

void PlayerFace::ShowProfile() { CreateRequestReadProfile(id); }

DESCRIBE(PlayerFace, ShowProfile);

}  // namespace game::social
