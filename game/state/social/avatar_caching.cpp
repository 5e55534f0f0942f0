#include "game/state/social/avatar_caching.h"

#include "game/net/login/social_sign_in.h"
#include "game/state/rewards/runtime_data.h"
#include "game/state/social/avatars.h"

namespace game::social {

void KtAvatarCaching::Get(const std::string& userId, int avatarIndex,
                          engine::Callback<engine::PictureRef> then) {
  const KtGetRequestHttp::Then fetched(then.Owner(), [then](const engine::Picture* picture) {
    engine::PictureRef face;
    if (picture) face.Set(*picture);
    then(face);
  });
  switch (avatarIndex) {
    case kFacebookAvatar:
      return KtFacebookExtension::GetAvatarByID(userId, fetched);
    case kGoogleAvatar:
      return KtGoogleExtension::GetAvatarByID(userId, fetched);
    case kAppleAvatar:
      return then({});
    default:
      return then(rewards::KtRuntimeManager::GetAvatarSprite(avatarIndex));
  }
}

}  // namespace game::social
